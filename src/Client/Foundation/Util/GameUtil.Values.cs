using System;
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

public static partial class GameUtil
{
    public static Quaternion LookRotation(Vector3 dir) => Rotations.Look(dir);

    public static Quaternion LookRotation_DirUp(Vector3 dir, Vector3 up) => Rotations.Look(dir, up);

    public static int Divide(int a, int b) => a / b;

    /// <summary>Divides and rounds up. Can be wrong for negative results: -7 / 2 gives -2 instead of -3.</summary>
    public static int DivideCeil(int a, int b) => a / b + (a % b != 0 ? 1 : 0);

    /// <summary>
    /// Converts a widget's rectangle from UI units to window pixels. (posX, posY) is the widget's centre, relative to the centre of the
    /// screen.
    /// </summary>
    public static Rect GetUIRect(float posX, float posY, float width, float height)
    {
        Vector2 size = new Vector2(width, height) * DesignSpace.Scale;
        Vector2 corner = DesignSpace.ToWindow(new Vector2(posX, posY)) - size / 2;
        return new Rect(corner.X, corner.Y, size.X, size.Y);
    }

    public static ObjectDictionary CopyFrom(ObjectDictionary src) => src.Copy();

    /// <summary>Adds all entries of one dictionary to another, replacing existing ones. Both then share the same value objects.</summary>
    public static void CopyFromTo(ObjectDictionary? src, ObjectDictionary? dst)
    {
        if (src == null || dst == null) return;
        foreach ((string key, object? value) in src) dst[key] = value;
    }

    public static string GenerateGUID() => Guid.NewGuid().ToString();

    public static string ConvertBase64(string str) => Convert.ToBase64String(Encoding.UTF8.GetBytes(str));

    /// <summary>Returns the current call stack, with a line break before each call.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static string GetStackTrace()
    {
        StringBuilder text = new();
        foreach (StackFrame frame in new StackTrace(true).GetFrames())
        {
            MethodBase? method = frame.GetMethod();
            text.Append(CultureInfo.InvariantCulture,
                $"\r\n FileName={frame.GetFileName()} fullname={method?.DeclaringType?.FullName} function={method?.Name} FileLineNumber={frame.GetFileLineNumber()}");
        }
        return text.ToString();
    }
}

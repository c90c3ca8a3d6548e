/*
 * Compiles a widget shader on first use, keeps it in the shader's Uploaded field, and prepares it
 * for one paint command at a time. The shader's source must define Widget(), which the appended
 * main calls for the output colour.
 */
using System.Numerics;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>A shader from the game's content that masks or colours a widget's image.</summary>
internal sealed class WidgetProgram : GpuProgram
{
    private readonly Shader _shader;
    private readonly int[] _properties;
    private readonly int _screen, _part, _whole;

    private WidgetProgram(Shader shader)
        : base(shader.File, Read("Screen.vert"), $"{Read("Widget.frag")}\n#line 1\n{shader.Source}\nvoid main() {{ shown = Widget(); }}")
    {
        _shader = shader;
        _properties = PropertiesOf(shader);
        _screen = Find("screen");
        _part = Find("part");
        _whole = Find("whole");
    }

    public static WidgetProgram Of(Shader shader) => (WidgetProgram)(shader.Uploaded ??= new WidgetProgram(shader));

    /// <summary>
    /// The command must have a material, although the property is nullable.
    /// </summary>
    public void Begin(in PaintCommand command, Vector4 screen)
    {
        Use();
        Set(_screen, screen);
        Set(_part, new Vector4(command.Uv.X, command.Uv.Y, command.Uv.Width, command.Uv.Height));
        Set(_whole, new Vector4(command.Inside.X, command.Inside.Y, command.Inside.Width, command.Inside.Height));
        // Replaces the material's main texture with the command's image. This has to precede Take,
        // which is handed the material.
        command.Material!.MainTexture = command.Texture;
        Take(command.Material, _shader, _properties);
    }
}

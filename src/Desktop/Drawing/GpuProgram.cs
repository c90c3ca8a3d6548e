using System;
using System.IO;
using System.Numerics;
using System.Text;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>A compiled shader program. Its uniforms can only be set while it is in use.</summary>
internal unsafe class GpuProgram : GpuObject
{
    private readonly uint _id;

    public GpuProgram(string name, string vertex, string fragment)
    {
        fixed (byte* vertexText = Terminated(vertex), fragmentText = Terminated(fragment))
        {
            _id = Rlgl.LoadShaderCode((sbyte*)vertexText, (sbyte*)fragmentText);
        }
        // If the shader doesn't compile, Raylib returns 0 or its own default shader, which must not be freed.
        if (_id != 0 && _id != Rlgl.GetShaderIdDefault()) return;
        EngineLog.Write(LogKind.Error, $"The shader {name} doesn't compile. See the messages above.");
        GC.SuppressFinalize(this);
    }

    /// <summary>Returns the source code of a shader that is embedded in the assembly.</summary>
    public static string Read(string file)
    {
        using var reader = new StreamReader(typeof(GpuProgram).Assembly.GetManifestResourceStream(file)!);
        return reader.ReadToEnd();
    }

    public void Use() => Rlgl.EnableShader(_id);

    public int Find(string uniform)
    {
        fixed (byte* text = Terminated(uniform)) return Rlgl.GetLocationUniform(_id, (sbyte*)text);
    }

    public static void Set(int place, in Matrix4x4 value) => Rlgl.SetUniformMatrix(place, value);
    public static void Set(int place, Vector4 value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Vec4, 1);
    public static void Set(int place, float value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Float, 1);
    public static void Set(int place, int value) => Rlgl.SetUniform(place, &value, (int)ShaderUniformDataType.Int, 1);

    /// <summary>Returns the locations of the uniforms for the shader's properties, in the same order as the properties.</summary>
    protected int[] PropertiesOf(Shader shader)
    {
        int[] places = new int[shader.Properties.Count];
        for (int i = 0; i < places.Length; i++) places[i] = Find(shader.Properties[i].Name);
        return places;
    }

    /// <summary>Sets the shader's properties to the values of a material.</summary>
    protected static void Take(Material material, Shader shader, int[] places)
    {
        int slot = 0;
        for (int i = 0; i < places.Length; i++)
        {
            ShaderProperty property = shader.Properties[i];
            switch (property.Kind)
            {
                case ShaderPropertyKind.Texture:
                    GpuTexture.Use(material.GetTexture(property.Id), slot);
                    Set(places[i], slot++);
                    break;
                case ShaderPropertyKind.Int: Set(places[i], material.GetInt(property.Id)); break;
                case ShaderPropertyKind.Float: Set(places[i], material.GetFloat(property.Id)); break;
                default: Set(places[i], material.GetVector(property.Id)); break;
            }
        }
    }

    protected override void Free() => Rlgl.UnloadShaderProgram(_id);

    private static byte[] Terminated(string text) => Encoding.UTF8.GetBytes(text + '\0');
}

/*
 * Builds a material by letting its shader decide how each value is read. Decode parses the file at
 * once, and the function it returns creates a new material on each call. Read passes the lines
 * other than "shader" and "queue" to SetProperty, which asks KindOf for the property's kind and
 * has a FieldReader convert the value to match.
 */
using System;
using System.Linq;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Zorva.Engine;

/// <summary>
/// Reads ".mat" files: a "shader" line, an optional "queue" line that overrides the shader's render queue, and then the values of the
/// shader's properties.
/// </summary>
internal static class MaterialReader
{
    public static Func<EngineObject> Decode(AssetFile file)
    {
        ContentLine lines = file.Parse();
        return () => Read(file, lines);
    }

    private static Material Read(AssetFile file, ContentLine lines)
    {
        FieldReader values = new(file);
        // The kinds of the properties depend on the shader, so its line is looked up first,
        // wherever it stands in the file.
        Material material = new(lines.Find("shader") is { } shader ? values.Value<Shader>(shader) : null);
        foreach (ContentLine line in lines.Below)
        {
            if (line.Key == "queue") material.RenderQueue = values.Value<int>(line);
            else if (line.Key != "shader") SetProperty(material, line, values);
        }
        return material;
    }

    private static void SetProperty(Material material, ContentLine line, FieldReader values)
    {
        switch (KindOf(material.Shader, line.Key))
        {
            case ShaderPropertyKind.Texture: material.SetTexture(line.Key, values.Value<Texture>(line)); break;
            // A space tells numbers from a colour: "1 0 0 1" is read as a Vector4, "FF0000" as a
            // colour.
            case ShaderPropertyKind.Vector when line.Value.Contains(' '): material.SetVector(line.Key, values.Value<Vector4>(line)); break;
            case ShaderPropertyKind.Vector: material.SetColor(line.Key, values.Value<Color>(line)); break;
            // The shader's source has a uniform of this name that isn't among its properties, so
            // the error quotes the declaration, up to the end of its line, instead of suggesting
            // another name.
            case null when Regex.Match(material.Shader?.Source ?? "", $@"\buniform\s+\w+\s+{Regex.Escape(line.Key)}\b.*") is { Success: true } found:
                throw line.Error($"invalid property \"{found}\" in {material.Shader!.File}: it must be a float, int, vec4 or sampler2D, and end with \";\"");
            case null: throw line.Error($"the shader has no property \"{line.Key}\"{NearestName.Offer(line.Key, material.Shader?.Properties.Select(property => property.Name) ?? [])}");
            default: material.SetFloat(line.Key, values.Value<float>(line)); break;
        }
    }

    private static ShaderPropertyKind? KindOf(Shader? shader, string name)
    {
        if (shader == null) return name switch { "_MainTex" => ShaderPropertyKind.Texture, "_Color" => ShaderPropertyKind.Vector, _ => null };
        foreach (ShaderProperty property in shader.Properties)
        {
            if (property.Name == name) return property.Kind;
        }
        return null;
    }
}

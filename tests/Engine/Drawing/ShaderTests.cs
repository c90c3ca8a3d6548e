using System.Linq;
using System.Numerics;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ShaderTests
{
    [Fact]
    public void A_material_uses_the_default_values_of_its_shader_until_it_sets_its_own()
    {
        var shader = new Shader("Test", """
            #pragma blend add
            #pragma depth off
            uniform sampler2D _MainTex;
            uniform vec4 _Color = vec4(1, 0.5, 0.25, 1);
            uniform vec4 _White = vec4(1);
            uniform float _Alpha = 0.75;
            uniform int _Steps = 3;
            vec4 Surface() { return _Color; }
            """);
        var material = new Material(shader);

        Assert.Equal((Shader.TransparentQueue, Blend.Add, false), (material.RenderQueue, shader.Blend, shader.WritesDepth));
        Assert.Equal(["_MainTex", "_Color", "_White", "_Alpha", "_Steps"], shader.Properties.Select(property => property.Name));
        // The alpha of 1 in the source matches the default alpha of Color.
        Assert.Equal(new Color(1, 0.5f, 0.25f), material.Color);
        // As in GLSL, vec4(1) fills all four parts.
        Assert.Equal(Vector4.One, material.GetVector("_White"));
        Assert.Equal((0.75f, 3), (material.GetFloat("_Alpha"), material.GetInt("_Steps")));

        // Setting by id and reading by name must reach the same property, and Copy must carry the
        // override along.
        material.SetFloat(Shader.PropertyId("_Alpha"), 0.1f);
        Assert.Equal((0.1f, 0.1f), (material.GetFloat("_Alpha"), material.Copy().GetFloat("_Alpha")));
    }
}

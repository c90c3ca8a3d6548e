// Most of what stands in the scene: its texture and colours in the light of the sun.
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

vec4 Surface()
{
    return Lit(texture(_MainTex, uv) * _Color * colour);
}

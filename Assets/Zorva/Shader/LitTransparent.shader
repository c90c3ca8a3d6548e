// Transparent objects. Drawn after the marks on the ground, which they would otherwise hide.
#pragma blend alpha
#pragma queue 3015
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

vec4 Surface()
{
    return Lit(texture(_MainTex, uv) * _Color * colour);
}

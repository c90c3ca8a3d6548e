// Particles: unlit and without depth writes. Only the alpha channel of the texture is used.
#pragma blend alpha
#pragma depth off
#pragma sides both
#pragma edges faded
#pragma queue 3020
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

vec4 Surface()
{
    vec4 plain = _Color * colour;
    return vec4(plain.rgb, plain.a * texture(_MainTex, uv).a);
}

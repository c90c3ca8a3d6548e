#pragma blend alpha
#pragma depth off
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);

vec4 Surface()
{
    return texture(_MainTex, uv) * _Color * colour;
}

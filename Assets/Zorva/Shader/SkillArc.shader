// The dashed trajectory of a throw, clipped at its start and end.
#pragma blend alpha
#pragma depth off
#pragma sides both
uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);
uniform float _ClipTopZ = 0;
uniform float _ClipTailZ = 10000;

vec4 Surface()
{
    vec4 band = texture(_MainTex, uv) * _Color * colour;
    float shown = step(_ClipTopZ, ownPlace.z) * step(ownPlace.z, _ClipTailZ) * step(0.45, fract(uv.y * 0.5));
    return vec4(band.rgb, band.a * shown);
}

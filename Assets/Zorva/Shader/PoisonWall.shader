// A poison wall along one side of the safe square. The wall is clipped at the corners of the square.
#pragma blend alpha
#pragma depth off
uniform vec4 _Color = vec4(1);
uniform vec4 _Middle = vec4(20);
uniform float _SolidHalf = 20;

vec4 Surface()
{
    vec2 away = abs(place.xz - _Middle.xz);
    return vec4(_Color.rgb, max(away.x, away.y) > _SolidHalf + 0.05 ? 0.0 : colour.a);
}

// Colours the poisoned ground, which is everything outside the safe square.
#pragma blend alpha
#pragma depth off
uniform vec4 _Color = vec4(1);
uniform vec4 _Middle = vec4(20);
uniform float _HollowHalf = 20;

vec4 Surface()
{
    vec2 away = abs(place.xz - _Middle.xz);
    return vec4(_Color.rgb, max(away.x, away.y) < _HollowHalf ? 0.0 : 0.5);
}

// Colours the poisoned ground, which is everything outside the safe square.
#pragma blend alpha
#pragma depth off
uniform vec4 _Color = vec4(1);
uniform float _HollowHalf = 20;

vec4 Surface()
{
    // The mesh is centred on the map.
    vec2 away = abs(ownPlace.xz);
    return vec4(_Color.rgb, max(away.x, away.y) < _HollowHalf ? 0.0 : 0.5);
}

// Colours the poisoned ground, which is everything outside the safe rectangle.
#pragma blend alpha
#pragma depth off
uniform vec4 _Color = vec4(1);
uniform vec4 _HollowHalf = vec4(20);

vec4 Surface()
{
    // The mesh is centred on the map.
    bool isSafe = all(lessThan(abs(ownPlace.xz), _HollowHalf.xz));
    return vec4(_Color.rgb, isSafe ? 0.0 : 0.5);
}

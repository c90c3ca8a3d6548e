// Dissolves the object into grains. _DissolveAmount ranges from 0 (intact) to 1 (invisible).
#pragma sides both
uniform vec4 _Color = vec4(1);
uniform float _DissolveAmount = 0;

float Grain(vec3 at) { return fract(sin(dot(floor(at), vec3(12.9898, 78.233, 37.719))) * 43758.5453); }

vec4 Surface()
{
    float left = Grain(place * 14.0) - _DissolveAmount;
    if (left < 0.0) discard;
    // Grains glow before they vanish.
    float glow = clamp(1.0 - left * 8.0, 0.0, 1.0) * step(0.001, _DissolveAmount);
    return vec4(mix(Lit(_Color * colour).rgb, vec3(1, 0.75, 0.35), glow), 1);
}

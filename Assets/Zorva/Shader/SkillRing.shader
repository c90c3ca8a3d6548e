// Rings that move outwards over an aiming indicator. Their own mesh is a square in the xy plane, from -1 to 1.
#pragma blend alpha
#pragma depth off
#pragma queue 3001
uniform sampler2D _AlphaMask;
uniform vec4 _RingColor = vec4(1);
uniform vec4 _CircleCenter = vec4(0.5);
uniform vec4 _CircleScale = vec4(1);
uniform float _RingWidth = 0.2;
uniform float _RingOffset1 = -1;
uniform float _RingOffset2 = -1;
uniform float _RingOffset3 = -1;

// A ring that fades behind its front edge and towards the border. A negative offset disables it.
float Band(float at, float offset)
{
    float behind = (offset - at) / _RingWidth;
    return offset < 0.0 || behind < 0.0 ? 0.0 : max(0.0, 1.0 - behind) * (1.0 - at);
}

vec4 Surface()
{
    vec2 part = ownPlace.xy * 0.5 + 0.5;
    float at = length((part - _CircleCenter.xy) * 2.0 / _CircleScale.xy);
    float shown = at > 1.0 ? 0.0 : max(Band(at, _RingOffset1), max(Band(at, _RingOffset2), Band(at, _RingOffset3)));
    return vec4(_RingColor.rgb, _RingColor.a * shown * texture(_AlphaMask, part).a);
}

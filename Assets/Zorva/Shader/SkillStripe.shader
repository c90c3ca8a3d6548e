// Stripes that move over an aiming indicator. Their own mesh is a square in the xy plane, from -0.5 to 0.5.
#pragma blend alpha
#pragma depth off
#pragma queue 3001
uniform sampler2D _AlphaMask;
uniform vec4 _StripeColor = vec4(1);
uniform int _TurnToY = 1;
uniform float _StripeWidth = 0.2;
uniform float _StripeOffset1 = -1;
uniform float _StripeOffset2 = -1;
uniform float _StripeOffset3 = -1;

// A stripe that fades behind its front edge and towards the end. A negative offset disables it.
float Band(float at, float offset)
{
    float behind = (offset - at) / _StripeWidth;
    return offset < 0.0 || behind < 0.0 ? 0.0 : max(0.0, 1.0 - behind) * (1.0 - at);
}

vec4 Surface()
{
    vec2 part = ownPlace.xy + 0.5;
    float at = _TurnToY == 1 ? part.y : part.x;
    float shown = max(Band(at, _StripeOffset1), max(Band(at, _StripeOffset2), Band(at, _StripeOffset3)));
    return vec4(_StripeColor.rgb, _StripeColor.a * shown * texture(_AlphaMask, part).a);
}

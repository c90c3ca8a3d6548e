// A poison wall along one side of the safe rectangle. The wall is clipped at the corners of the rectangle.
#pragma blend alpha
#pragma depth off
uniform vec4 _Color = vec4(1);
uniform float _SolidHalf = 20;

vec4 Surface()
{
    return vec4(_Color.rgb, abs(ownPlace.x) > _SolidHalf + 0.05 ? 0.0 : colour.a);
}

// The glowing place of a team: its colour, brighter where the mesh is less seen through.
#pragma blend alpha
#pragma depth off
uniform vec4 _MainColor = vec4(1);
uniform vec4 _EmissionColor = vec4(0);

vec4 Surface()
{
    return vec4(mix(_MainColor.rgb, min(_EmissionColor.rgb * 1.4 + 0.12, 1.0), colour.a), colour.a);
}

// A team's glowing base. The opacity comes from the mesh; less opaque parts are paler.
#pragma blend alpha
#pragma depth off
uniform vec4 _MainColor = vec4(1);
uniform vec4 _EmissionColor = vec4(0);

vec4 Surface()
{
    vec3 glow = mix(_MainColor.rgb, _EmissionColor.rgb, colour.a);
    return vec4(mix(vec3(1), glow, 0.72 + 0.28 * colour.a), colour.a);
}

#version 330
// Matrices have the engine's layout, so vectors stand on the left in multiplications.
layout(location = 0) in vec3 cornerPlace;
layout(location = 1) in vec3 cornerNormal;
layout(location = 2) in vec2 cornerUv;
layout(location = 3) in vec4 cornerColour;

uniform mat4 world;
uniform mat4 viewProjection;
uniform mat4 toShadows;
uniform vec4 toSun;
uniform vec4 sunColour;
uniform vec4 skyColour;
uniform vec4 groundColour;
uniform float shadowPixelSize;

out vec3 place;
out vec3 ownPlace; // position in the mesh
out vec3 normal;
out vec2 uv;
out vec4 colour;
out vec3 ambient;
out vec3 sunlight;
out vec3 shadowPlace;

void main()
{
    vec4 at = vec4(cornerPlace, 1) * world;
    vec3 squaredScale = world[0].xyz * world[0].xyz + world[1].xyz * world[1].xyz + world[2].xyz * world[2].xyz;
    normal = normalize(cornerNormal / squaredScale * mat3(world));
    place = at.xyz;
    ownPlace = cornerPlace;
    uv = cornerUv;
    colour = cornerColour;
    ambient = mix(groundColour.rgb, skyColour.rgb, normal.y * 0.5 + 0.5);
    sunlight = sunColour.rgb * max(0.0, dot(normal, toSun.xyz));
    // Use a point slightly above the surface, so that the surface doesn't cast shadows on itself.
    shadowPlace = (vec4(place + normal * shadowPixelSize * 2.0, 1) * toShadows).xyz * 0.5 + 0.5;
    gl_Position = at * viewProjection;
}

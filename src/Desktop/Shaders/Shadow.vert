#version 330
layout(location = 0) in vec3 cornerPlace;

uniform mat4 world;
uniform mat4 viewProjection;

void main()
{
    gl_Position = vec4(cornerPlace, 1) * world * viewProjection;
}

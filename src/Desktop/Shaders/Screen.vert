#version 330
layout(location = 0) in vec2 cornerPlace;
layout(location = 1) in vec2 cornerUv;
layout(location = 2) in vec4 cornerColour;

uniform vec4 screen; // xy: the window's size in pixels

out vec2 uv;
out vec4 colour;

void main()
{
    uv = cornerUv;
    colour = cornerColour;
    gl_Position = vec4(cornerPlace.x / screen.x * 2.0 - 1.0, 1.0 - cornerPlace.y / screen.y * 2.0, 0, 1);
}

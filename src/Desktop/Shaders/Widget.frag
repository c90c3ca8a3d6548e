#version 330
in vec2 uv;
in vec4 colour;

uniform vec4 part; // of the texture: where it begins, and its size
uniform vec4 whole; // what the widget takes that part for

out vec4 shown;

// Where in the widget a point lies, from 0, 0 at its top left to 1, 1.
vec2 Inside()
{
    return whole.xy + (uv - part.xy) / part.zw * whole.zw;
}

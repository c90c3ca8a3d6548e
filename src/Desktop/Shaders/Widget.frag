#version 330
in vec2 uv;
in vec4 colour;

uniform vec4 part; // position and size of the displayed part of the texture
uniform vec4 whole; // position and size of that part within the widget

out vec4 shown;

// Returns the position within the widget, from (0, 0) at the top left to (1, 1) at the bottom right.
vec2 Inside()
{
    return whole.xy + (uv - part.xy) / part.zw * whole.zw;
}

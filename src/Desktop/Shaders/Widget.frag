#version 330
in vec2 uv;
in vec4 colour;

uniform vec4 part; // the part of the texture that is displayed: position and size
uniform vec4 whole; // position and size of the sprite that the widget displays

out vec4 shown;

// Position within the widget, from (0, 0) at the top left to (1, 1).
vec2 Inside()
{
    return whole.xy + (uv - part.xy) / part.zw * whole.zw;
}

#version 330
uniform float upwards; // 1 for render textures, whose first row is the top one; -1 for the window

out vec2 uv;

// Draws a single triangle that covers the whole render target.
void main()
{
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    vec2 at = uv * 2.0 - 1.0;
    gl_Position = vec4(at.x, at.y * upwards, 0, 1);
}

#version 330
uniform float upwards; // 1 where the first row is the upper one, -1 in the window

out vec2 uv;

// One triangle that is large enough to cover everything.
void main()
{
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    vec2 at = uv * 2.0 - 1.0;
    gl_Position = vec4(at.x, at.y * upwards, 0, 1);
}

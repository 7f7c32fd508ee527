#version 330
in vec4 colour; in float facing;
out vec4 result;
// only the edge between light and shade is calculated for each pixel, because scenery fills the screen
void main() { result = vec4(colour.rgb * mix(vec3(0.76, 0.73, 0.88), vec3(1.0), smoothstep(0.0, 0.24, facing)), colour.a); }

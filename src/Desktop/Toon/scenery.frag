#version 330
in vec4 colour; in float facing;
out vec4 result;
// only the border between light and shade is worked out for each pixel: scenery fills the screen
void main() { result = vec4(colour.rgb * mix(vec3(0.76, 0.73, 0.88), vec3(1.0), smoothstep(0.0, 0.24, facing)), colour.a); }

#version 330
in vec3 normal; in vec3 worldPosition; in vec4 colour;
uniform vec3 eye; uniform vec3 light;
uniform vec4 flash;     // a colour blended over everything, by its alpha
uniform int style;      // 0 vinyl, 1 matte, 2 outline, 3 unshaded, 4 sky
out vec4 result;
void main() {
    if (style == 3) { result = colour; return; }
    if (style == 4) { result = vec4(mix(flash.rgb, colour.rgb, colour.a), 1.0); return; } // flash is the colour of the horizon
    if (style == 2) { result = vec4(colour.rgb * 0.30 + vec3(0.03, 0.02, 0.08), colour.a); return; }
    vec3 n = normalize(normal), view = normalize(eye - worldPosition);
    float lit = smoothstep(-0.08, 0.12, dot(n, light));                       // two tones with a soft border
    vec3 c = colour.rgb * mix(vec3(0.73, 0.69, 0.87), vec3(1.0), lit);        // shaded areas turn violet
    c *= mix(vec3(0.92, 0.89, 0.96), vec3(1.05, 1.04, 1.0), 0.5 + 0.5 * n.y); // brighter where it faces the sky
    if (style == 1) { result = vec4(mix(c, flash.rgb, flash.a), colour.a); return; }
    float away = 1.0 - max(dot(n, view), 0.0);
    float edge = away * away * away * smoothstep(0.0, 0.4, n.y + 0.3);
    float shine = smoothstep(0.955, 0.975, dot(n, normalize(light + view)));  // one crisp highlight, like vinyl
    c += edge * 0.30 * vec3(1.0, 0.95, 0.85) + shine * 0.16;
    result = vec4(mix(c, flash.rgb, flash.a), colour.a);
}

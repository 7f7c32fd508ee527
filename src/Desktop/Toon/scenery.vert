#version 330
in vec3 vertexPosition; in vec4 vertexNormal; in vec4 vertexColor; // the normal's w is how far the wind moves it
uniform mat4 world; uniform mat4 viewProjection;
uniform vec3 eye; uniform vec3 light; uniform vec3 tint; uniform vec3 haze;
uniform float time;
out vec4 colour; out float facing;
void main() {
    vec3 worldPosition = (world * vec4(vertexPosition, 1.0)).xyz;
    float gust = sin(time * 1.5 + worldPosition.x * 0.11 + worldPosition.z * 0.07) * vertexNormal.w;
    worldPosition.xz += gust * vec2(0.24, 0.12);
    float far = 0.42 * smoothstep(50.0, 520.0, distance(worldPosition.xz, eye.xz));
    vec3 c = vertexColor.rgb * mix(vec3(0.92, 0.89, 0.96), vec3(1.03, 1.02, 1.0), 0.5 + 0.5 * vertexNormal.y);
    colour = vec4(mix(c * tint, haze, far), vertexColor.a);
    facing = dot(vertexNormal.xyz, light);
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

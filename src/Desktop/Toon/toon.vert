#version 330
in vec3 vertexPosition; in vec3 vertexNormal; in vec4 vertexColor;
uniform mat4 world; uniform mat4 viewProjection; // from the world to the screen
uniform float grow;                    // how far the outline is outside the model; 0 for the model itself
uniform vec4 tint;
out vec3 normal; out vec3 worldPosition; out vec4 colour;
void main() {
    normal = normalize(mat3(world) * vertexNormal);
    worldPosition = (world * vec4(vertexPosition, 1.0)).xyz + normal * grow;
    colour = vertexColor * tint;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

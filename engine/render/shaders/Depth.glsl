// The shadow boxes, and near houses before they are painted. Only leaves pay for a look at their holes.
#include "Frame.glsl"
#include "Model.glsl"

#ifdef PLANT
VARYING vec2 vUv;
flat VARYING float vSolid;
#endif

#ifdef VERTEX
uniform mat4 uProjection;
uniform vec4 uDirection;  // w: 1 leaves out lamp posts, which may give way to what the eye follows

void main() {
#ifdef CARDS
    if (!TurnCard(-normalize(vec3(uProjection[0].z, uProjection[1].z, uProjection[2].z)))) {
        gl_Position = vec4(0, 0, 2, 1);
        return;
    }
#endif
    vec3 world, normal;
    gl_Position = uProjection * vec4(Place(world, normal), 1.0);
#ifdef SOLID
    if (uDirection.w * aUv.x > LAMP_POST - 99.0) gl_Position = vec4(0, 0, 2, 1);
#endif
#ifdef PLANT
    vUv = LeafUv();
    vSolid = int(aMade) == MADE_LEAF ? 0.0 : 1.0;
#endif
}
#else
uniform sampler2D uGreenery;

void main() {
#ifdef PLANT
    if (texture(uGreenery, vUv).g + vSolid < 0.4) discard;
#endif
}
#endif

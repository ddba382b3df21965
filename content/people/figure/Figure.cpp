/*
 * Builds a person as one mesh in modelled units and scales it to the true height at the end. The
 * clothes go in first, then the head, which is cast in its own space and moved to the eyes' place.
 * Light is baked over both together, and a last pass brightens the eyes, lays out the cloth's
 * pattern and applies the scale.
 */
#include "content/people/figure/Figure.h"

namespace content::people {
namespace {

// Blood shows where the skin is thin: nose, cheeks and ears.
vec3 Blush(vec3 p) {
    const float nose = 0.75f * Smooth(0.030f, 0.008f, glm::distance(p, vec3(0, -0.034f, 0.108f)));
    const float cheek = 0.55f * Smooth(0.040f, 0.010f, glm::distance(p, vec3(0.046f, -0.034f, 0.074f)));
    const float ear = 0.7f * Smooth(0.080f, 0.090f, p.x);
    // The strongest of the three counts, so overlapping areas don't add up. In the middle of the
    // nose's spot green is multiplied by 1 - 0.75 * 0.20 = 0.85.
    return mix(vec3(1), vec3(1.02f, 0.80f, 0.76f), std::max({nose, cheek, ear}));
}

// Negative inside: y from -0.115 up to -0.040 + rise, with z above -0.012. The upper line climbs
// towards the ears: at x 0.06 and z 0 the rise is 0.0135 + 0.0075, which puts it at -0.019.
float StubbleArea(vec3 p) {
    const float rise = 0.30f * std::max(0.f, 0.045f - p.z) + 0.25f * std::clamp(std::abs(p.x) - 0.03f, 0.f, 0.03f);
    return std::max({p.y + 0.040f - rise, -0.115f - p.y, -0.012f - p.z});
}

Mesh BuildHead(const Form& form, Fineness fineness, const Expression& expression) {
    const vec3 skin = Hex(form.who.colors.skin);
    const vec3 shaved = mix(skin, mix(Hex(form.who.colors.hair), vec3(0.05f), 0.5f), 0.28f);
    std::vector<Dye> dyes;
    if (form.who.beard == Beard::Stubble) dyes.push_back({StubbleArea, {shaved, Made::Skin}});
    const Mould mould{{{-0.11f, -0.19f, -0.13f}, {0.11f, 0.145f, 0.145f}},
                      fineness.Choose(0.014f, 0.005f, 0.003f),
                      fineness.Triangles(90, 820)};
    Mesh head;
    Cast(head, [&](vec3 p) { return form.FaceAndThroat(Folded(p)); }, mould, {skin, Made::Skin}, dyes);
    // This must come before the hair, hat and eyes are added, or they would blush too.
    for (MeshPoint& point : head.vertices) point.color *= Blush(Folded(point.position));

    AddHair(head, form, fineness);
    AddBeard(head, form, fineness);
    AddHatAndGlasses(head, form, fineness);
    AddEyesAndMouth(head, form, fineness, expression);
    return head;
}

// Shade in their hollows would put the eyes out.
void BrightenEyes(MeshPoint& point, const Form& form) {
    const vec3 inHead = Folded(point.position - form.eyes) / form.headSize;
    const float nearness = Smooth(0.042f, 0.018f, glm::distance(inHead, vec3(0.033f, -0.004f, 0.082f)));
    point.light = mix(point.light, 0.96f, 0.75f * nearness);
}

// A cloth's pattern runs round the body or the arm, and along it.
vec2 PlaceInCloth(const MeshPoint& point, const Form& form) {
    const vec3 p = Folded(point.position);
    // Plaid points arrive with a mark in uv.x that tells arm from body, so it has to be read
    // before uv is overwritten.
    const bool onArm = point.made == Made::Plaid ? point.uv.x > 0.5f : p.y > 0.9f && form.Arm(p) < form.Torso(p);
    if (!onArm) return {std::atan2(p.x, p.z) * 0.15f, p.y};
    const vec3 way = p - form.shoulder;
    return {std::abs(std::atan2(way.z, glm::dot(way, BackOfHand))) * 0.055f, form.FromShoulder(p) + 0.25f};
}

}  // namespace

Mesh BuildFigure(const Person& person, Detail detail, const Expression& expression) {
    const Form form(person);
    Mesh mesh;
    AddClothes(mesh, form, {detail});
    mesh.Add(BuildHead(form, {detail}, expression), At(form.eyes) * Scaled(vec3(form.headSize)));
    mesh.BakeLight(0.9f, false);
    for (MeshPoint& point : mesh.vertices) {
        // The eyes and the cloth are measured in modelled units, so both come before the scaling.
        BrightenEyes(point, form);
        if (point.uv.x != OnLid) point.uv = PlaceInCloth(point, form);
        point.position *= form.scale;
    }
    return mesh;
}

}  // namespace content::people

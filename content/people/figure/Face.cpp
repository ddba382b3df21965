// Eyes, lids, brows and lips: small sheets laid on the face.
#include "content/people/figure/Figure.h"

namespace content::people {
namespace {

using Sheet = std::function<vec3(float u, float v)>;
using Tint = std::function<vec3(float u, float v)>;

Tint Evenly(vec3 color) {
    return [color](float, float) { return color; };
}

// One in the middle, falling to 0 at -1 and 1. Beyond them the clamp keeps std::pow from a
// negative base, which would give no number. A power below 1 makes a fuller curve.
float Bow(float across, float power) { return std::pow(std::max(0.f, 1 - across * across), power); }

// It faces away from `behind`.
void AddSheet(Mesh& mesh, glm::ivec2 size, const Sheet& sheet, const Tint& tint, Made made, const Sheet& behind) {
    // The step in u and v for the slopes. At the border it is clamped, so the slope is taken from
    // one side only and the sheet is not asked for points beyond its edge.
    constexpr float Step = 0.01f;
    // A row of size.x quads has size.x + 1 points, and the indices below rely on the points being
    // added row by row.
    const uint32_t first = uint32_t(mesh.Mark()), stride = uint32_t(size.x + 1);
    for (float v : Steps(0, 1, size.y))
        for (float u : Steps(0, 1, size.x)) {
            const vec3 outward = sheet(u, v) - behind(u, v);
            vec3 normal = glm::cross(sheet(Clamp01(u + Step), v) - sheet(Clamp01(u - Step), v),
                                     sheet(u, Clamp01(v + Step)) - sheet(u, Clamp01(v - Step)));
            // Where a side of the sheet shrinks to a point, as in the middle of the pupil, the
            // cross product vanishes and the outward direction stands in for it.
            normal = glm::normalize(glm::dot(normal, normal) > 1e-20f ? normal : outward);
            mesh.Point(sheet(u, v), glm::dot(normal, outward) < 0 ? -normal : normal, {tint(u, v), made});
        }
    for (int row = 0; row < size.y; row++)
        for (int column = 0; column < size.x; column++) {
            const uint32_t corner = first + uint32_t(row) * stride + uint32_t(column);
            mesh.Quad(corner, corner + 1, corner + stride + 1, corner + stride);
        }
}

// Lids, lashes and brow are made for the right side and mirrored. Eyeballs are made one by one,
// and the mouth spans both sides.
class FacePainter {
public:
    FacePainter(Mesh& mesh, const Form& form, Fineness fineness, const Expression& expression)
        : mesh(mesh),
          who(form.who),
          mood(expression),
          surface([&form](vec3 p) { return form.Face(Folded(p)); }),
          fine(fineness.IsPortrait() ? 2 : 1),
          skin(Hex(who.colors.skin)),
          eyeRadius(0.0172f + 0.0014f * who.face.eye + (who.body.woman ? 0.0011f : 0)),
          eyeCentre(form.EyeCentre()) {}

    void AddAll() {
        // The order matters. LetBlink marks all points since `first`, so the upper lid and its
        // lashes have to be there already, and the lower lid and the brow must not. Mirror then
        // copies the marks to the left side as well.
        const size_t first = mesh.Mark();
        AddLid(true);
        AddLashes();
        LetBlink(first);
        AddLid(false);
        AddBrow();
        mesh.Mirror(first);
        // Not mirrored, because the gaze turns both eyes the same way; a mirrored gaze would make
        // them squint.
        for (float side : {-1.f, 1.f}) AddEyeball(side);
        AddLips();
    }

    // From afar two dark spots are a face.
    void AddSpots() {
        // One depth serves for the whole spot, which is a flat quad held 4 mm ahead of the face.
        const float z = FrontAt(surface, {0.033f, 0.003f}) + 0.004f;
        const size_t first = mesh.Mark();
        const auto spot = [z](float u, float v) { return vec3(0.02f + 0.026f * u, 0.016f * v - 0.005f, z); };
        AddSheet(mesh, {1, 1}, spot, Evenly({0.03f, 0.02f, 0.02f}), Made::Fabric, Evenly(vec3(0)));
        mesh.Mirror(first);
    }

private:
    static constexpr float EyeHalfWidth = 0.98f, LidEnd = 1.45f, LidOverlap = 0.04f;  // radians round the ball

    // Zero for both angles is straight ahead. `lift` is in metres above the ball, and the small
    // differences between lids, lashes and spark decide which covers which.
    vec3 OnEye(float outwards, float up, float lift) const {
        const vec3 way(std::sin(outwards) * std::cos(up), std::sin(up), std::cos(outwards) * std::cos(up));
        return eyeCentre + way * (eyeRadius + lift);
    }
    vec3 OnFace(vec2 place, float lift) const { return {place, FrontAt(surface, place) + lift}; }

    void AddEyeball(float side) {
        struct Ring {
            float from, to;  // radians from the gaze
            vec3 inner, outer;
        };
        const vec3 iris = Hex(who.colors.eyes), white(0.80f, 0.77f, 0.73f), pupil(0.004f);
        // Each ring is a sheet of its own, so colours do not blend across a border. A ring starts
        // at the angle where the one before it ends, which leaves no gap.
        const Ring rings[] = {{0, 0.20f, pupil, pupil},
                              {0.20f, 0.42f, iris * 1.5f, iris * 0.85f},
                              {0.42f, 0.47f, iris * 0.22f, iris * 0.2f},
                              {0.47f, 0.75f, white, white},
                              {0.75f, 1.5f, white, white * 0.8f}};
        const vec3 centre = eyeCentre * vec3(side, 1, 1);
        // Apart from the gaze, the 0.02 radians turn the two eyes slightly towards each other.
        const Quat aim = glm::angleAxis(mood.gaze - side * 0.02f, Axis::Up);
        for (const Ring& ring : rings) {
            const auto ball = [&](float u, float v) {
                const float off = mix(ring.from, ring.to, v), round = 2 * Pi * u;
                return centre +
                       aim * vec3(std::sin(off) * vec2(std::cos(round), std::sin(round)), std::cos(off)) * eyeRadius;
            };
            const size_t first = mesh.Mark();
            const auto tint = [&](float, float v) { return mix(ring.inner, ring.outer, v); };
            AddSheet(mesh, {fine == 2 ? 24 : 10, 1}, ball, tint, Made::Eye, Evenly(centre));
            // The exact normals of the ball replace those from AddSheet, whose one-sided slopes
            // would show a seam at the start of each ring and between rings.
            for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
                point.normal = glm::normalize(point.position - centre);
        }
        // Placed on the right eye and then moved, neither mirrored nor turned with the gaze: a
        // reflected light sits on the same side of both eyes.
        const auto spark = [&](float u, float v) {
            return OnEye(0.10f + u * 0.14f, 0.12f + v * 0.14f, 0.0005f) - eyeCentre + centre;
        };
        AddSheet(mesh, {1, 1}, spark, Evenly(vec3(1)), Made::Spark, Evenly(centre));
    }

    // The upper lid covers the top of the iris: a whole iris is a stare.
    float LidEdge(float outwards, bool upper) const {
        const float across = Clamp(outwards / EyeHalfWidth, -1.f, 1.f), bow = Bow(across, 0.62f);
        const float wideOpen = upper ? (0.41f + 0.05f * who.face.eye) * (1 - 0.10f * across)
                                     : (0.12f * mood.smile - 0.37f) * (1 + 0.10f * across);
        // At 0 both lids come to the same line, 0.30 below the middle; at 1 they are wide open.
        // Age lets them sink: for an `age` of 1 and an `eye` of 0 the upper one stands at -0.30 +
        // 0.71 * 0.85, or about 0.30 instead of 0.41.
        const float open = mood.lids * (1 - 0.15f * who.body.age);
        return (0.07f + 0.10f * who.face.slant) * across + bow * mix(-0.30f, wideOpen, open);
    }

    // The edge of the upper lid has to come down over the lower one; its top stays where it is.
    void LetBlink(size_t first) {
        for (MeshPoint& point : std::span(mesh.vertices).subspan(first)) {
            const vec3 way = glm::normalize(point.position - eyeCentre);
            // Undoes OnEye: the angles come back from the direction alone, whatever the lift.
            const float outwards = std::atan2(way.x, way.z), up = std::asin(way.y), edge = LidEdge(outwards, true);
            // The edge moves the whole way and LidEnd not at all. With the edges at 0.41 and
            // -0.37, the upper one goes down by 0.78 + 0.04 to -0.41, just past the lower.
            const float shut = up - (edge - LidEdge(outwards, false) + LidOverlap) * InverseLerp(LidEnd, edge, up);
            // The blink is a turn round the x axis, so both directions are compared as seen from
            // the side; the cosine is needed for points away from the middle. The result is stored
            // as a share of BlinkAngle.
            const float turn = std::atan2(way.y, way.z) - std::atan2(std::tan(shut), std::cos(outwards));
            point.uv = {OnLid, turn / BlinkAngle};
        }
    }

    void AddLid(bool upper) {
        const auto lid = [&](float u, float v) {
            const float outwards = mix(-1.5f, 1.5f, u);
            // The power crowds the rows near the edge, where the lid curves and its colour changes
            // most.
            const float up = mix(LidEdge(outwards, upper), upper ? LidEnd : -LidEnd, std::pow(v, 1.6f));
            // Rises quickly from 0.7 mm to give the edge some thickness, then sinks until the far
            // border lies 0.1 mm inside the ball and does not stand off.
            return OnEye(outwards, up, 0.0007f + 0.0012f * Smooth(0, 0.10f, v) - 0.002f * v);
        };
        const vec3 edge = skin * vec3(0.93f, 0.88f, 0.86f) * (upper ? 0.74f : 1);
        const auto tint = [&](float, float v) { return mix(edge, skin, Smooth(0, 0.7f, v)); };
        AddSheet(mesh, fine == 2 ? glm::ivec2(24, 6) : glm::ivec2(10, upper ? 4 : 2), lid, tint, Made::Skin,
                 Evenly(eyeCentre));
    }

    void AddLashes() {
        const bool woman = who.body.woman;
        const auto line = [&](float u, float v) {
            const float outwards = EyeHalfWidth * mix(-0.96f, woman ? 1.1f : 1.f, u);
            const float edge = LidEdge(outwards, true) + (woman ? 0.10f * Smooth(0.75f, 1, u) : 0);
            const float thick = (woman ? 0.15f : 0.095f) * (0.3f + 0.7f * Smooth(0, 0.5f, u));
            // A quarter of the line hangs below the edge of the lid and the rest lies on it. The
            // larger lift keeps it in front of the skin.
            return OnEye(outwards, edge + (v - 0.25f) * thick, 0.003f - 0.0006f * v);
        };
        const vec3 color = mix(vec3(0.012f, 0.009f, 0.008f), Hex(who.colors.hair) * 0.3f, woman ? 0.1f : 0.35f);
        AddSheet(mesh, {10 * fine, 1}, line, Evenly(color), Made::Fabric, Evenly(eyeCentre));
    }

    void AddBrow() {
        // The line on the face round which `roll` wraps a tube. It ignores v, so it also serves as
        // `behind`, and the normals point away from the middle of the brow.
        const auto core = [&](float u, float) {
            const float arch = (0.0055f + 0.0035f * who.face.arch) * std::sin(Pi * std::pow(u, 0.85f));
            const float raised = 0.0085f * mood.browsUp * (0.7f + 0.3f * std::sin(Pi * u));
            const float height = 0.0235f + 0.001f * who.face.eye + arch - 0.0035f * u * u + raised;
            return OnFace({mix(0.0135f, 0.053f, u), height}, 0.001f);
        };
        const float thick = (who.body.woman ? 0.003f : 0.0046f) * (1 + 0.35f * who.face.brow);
        const auto roll = [&](float u, float v) {
            // Tapers to 28% towards the outer end.
            const float swell = (0.8f + 0.35f * std::sin(Pi * Clamp01(u * 1.5f))) * (1 - 0.72f * Smooth(0.55f, 1, u));
            return core(u, v) + vec3(0, std::sin(2 * Pi * v), -0.55f * std::cos(2 * Pi * v)) * thick * swell;
        };
        const vec3 hair = Hex(who.colors.hair);
        // Fair hair is darkened more than dark hair, so that a pale brow still stands out from the
        // skin.
        const vec3 color = hair * mix(0.85f, 0.42f, Smooth(0.1f, 0.6f, hair.g));
        AddSheet(mesh, fine == 2 ? glm::ivec2(16, 8) : glm::ivec2(6, 5), roll, Evenly(color), Made::Hair, core);
    }

    // `across` runs from -1 to 1.
    vec2 LipEdge(float across, bool upper) const {
        const float half = 0.0262f + 0.0035f * who.face.mouth + 0.0055f * mood.smile;
        // A smile lifts the corners and lowers the middle: at 1 by 8.75 mm and 3.75 mm.
        const float shut = -0.0665f + mood.smile * 0.0125f * (across * across - 0.3f) + 0.001f * std::abs(across);
        // The bow is 0 at the corners, so the lips stay joined there however far the mouth opens.
        // The lower lip does most of the moving.
        return {across * half, shut + Bow(across, 1) * mood.open * (upper ? 0.0045f : -0.0125f)};
    }

    void AddLips() {
        const bool woman = who.body.woman;
        const float full = (woman ? 0.0078f : 0.0058f) * (1 + 0.3f * who.face.lips);
        const vec3 rose = mix(skin * vec3(0.82f, 0.52f, 0.48f), vec3(0.42f, 0.08f, 0.07f),
                              woman ? 0.30f + 0.15f * who.face.lips : 0.08f);
        // A fixed point inside the head, from which lips and gap face outwards.
        const Sheet throat = Evenly({0, -0.066f, 0});
        for (bool upper : {true, false}) {
            const auto lip = [&](float u, float v) {
                const float across = u * 2 - 1, taper = Bow(across, upper ? 0.55f : 0.75f);
                // The upper lip has a dip of 22% in the middle. The negative height makes the
                // lower one grow downwards from its edge.
                const float height = upper ? 0.82f * (1 - 0.22f * std::exp(-across * across * 90)) : -1.1f;
                const float pout = (upper ? 0.003f : 0.004f) * std::sin(Pi * (v * 0.85f + 0.15f)) * taper;
                // Height and pout both taper to nothing at the corners, where the lip ends 0.8 mm
                // under the skin instead of with a visible step.
                return OnFace(LipEdge(across, upper) + vec2(0, v * full * height * taper), pout - 0.0008f);
            };
            const auto tint = [&](float, float v) { return mix(rose * (upper ? 0.86f : 1), skin, 0.35f * v); };
            AddSheet(mesh, {10 * fine, 2 * fine}, lip, tint, Made::Skin, throat);
        }
        const auto gap = [&](float u, float v) {
            const float across = u * 2 - 1;
            // The gap reaches up to 1 mm under each lip, so no skin shows between, and a closed
            // mouth still has a dark line.
            const vec2 line(0, 0.001f - 0.0005f * across * across);
            const vec2 place = mix(LipEdge(across, true) + line, LipEdge(across, false) - line, v);
            return OnFace(place * vec2(1.04f, 1), 0.0014f - 0.001f * mood.open);
        };
        const auto inside = [&](float u, float v) {
            // Teeth show only in a mouth more than a quarter open, in the upper half and away from
            // the corners. The colour is chosen for each point, so the grid decides how sharp
            // their outline is.
            const bool teeth = mood.open > 0.25f && v > 0.05f && v < 0.55f && std::abs(u - 0.5f) < 0.38f;
            return teeth ? vec3(0.78f, 0.75f, 0.70f) : mix(vec3(0.055f, 0.014f, 0.012f), skin * 0.18f, 0.3f);
        };
        AddSheet(mesh, {10 * fine, 4 * fine}, gap, inside, Made::Fabric, throat);
    }

    Mesh& mesh;
    const Person& who;
    const Expression& mood;
    Distance surface;
    int fine;
    vec3 skin;
    float eyeRadius;
    vec3 eyeCentre;
};

}  // namespace

// The painter keeps only references to what it is given, so it lives no longer than this call.
void AddEyesAndMouth(Mesh& mesh, const Form& form, Fineness fineness, const Expression& expression) {
    FacePainter painter(mesh, form, fineness, expression);
    fineness.IsFar() ? painter.AddSpots() : painter.AddAll();
}

}  // namespace content::people

/*
 * Builds the meshes of military, aviation and rocket loads, with +z as the front. The public
 * functions append to the caller's mesh and mostly add the straps or chains that tie the load
 * down. Bigger machines are first built around the origin in a mesh of their own and then moved,
 * so positions inside a builder are local, while tie-downs use the caller's space. The tanks share
 * one builder and so do the helicopters. Order matters: blotches find points by exact paint
 * colour, and wrecks are cut apart, rearranged and then damaged.
 */
#include "content/fleet/Palette.h"
#include "content/fleet/Wheels.h"
#include "content/fleet/trailers/Loads.h"
#include "content/kit/Trimmings.h"

namespace content::loads {
using namespace palette;
namespace {

const Look Olive = Plastic(0x555E3C);
const Look Desert = Plastic(0xAD9868);
const Look Overcast = Plastic(0x8A939C);
const Look Canopy{Hex(0x1B2A33), Made::Window};

// `count` fins around an axis along z. Their outline is (z, distance from the axis).
void AddFins(Mesh& mesh, const Look& look, vec3 axis, const Line2& outline, int count, float first = 45) {
    // Built once and copied round in equal steps: `count` 4 and `first` 45 give 45, 135, 225 and
    // 315 degrees.
    Mesh fin;
    fin.Prism(look, outline, -0.02f, 0.02f, 0.012f);
    for (int i = 0; i < count; i++)
        mesh.Add(fin, At(axis) * Turned(first + 360.f * float(i) / float(count), {0, 0, 1}));
}

// The outline runs from the closed muzzle back to the breech. The breech cone has a fixed length
// while the sleeve scales, so `length` must stay above 1, or the point at `length` * 0.4 drops
// behind the one at 0.4.
void AddGun(Mesh& mesh, const Look& look, vec3 breech, float length, float radius) {
    mesh.Lathe(look,
               {{length, 0},
                {length, radius * 1.4f},
                {length - 0.25f, radius * 1.4f},
                {length - 0.27f, radius},
                {length * 0.55f, radius},
                {length * 0.53f, radius * 1.6f},
                {length * 0.42f, radius * 1.6f},
                {length * 0.4f, radius * 1.2f},
                {0.4f, radius * 1.4f},
                {0, radius * 3}},
               10, At(breech) * Forward);
}

// Blotches of two more shades over everything of that paint.
void Camouflage(Mesh& mesh, const Look& paint) {
    // Matching is by exact colour, so tinted parts stay plain. Noise is read at mesh positions,
    // which carries the pattern across neighbouring parts; 0.2 halves the colour, -0.3 brightens
    // it by a quarter, 0 leaves it.
    for (MeshPoint& point : mesh.vertices) {
        const float blotch = Noise({point.position.z * 0.9f + point.position.x * 0.6f, point.position.y * 1.4f});
        if (point.color == paint.color) point.color *= blotch > 0.15f ? 0.5f : blotch < -0.25f ? 1.25f : 1;
    }
}

// What hangs on the tail of a hull, which is all that the chase camera sees of it.
void AddStowage(Mesh& mesh, const Look& look, vec3 middle) {
    for (float side : {-1.f, 1.f}) {
        mesh.Box(Black, middle + vec3(side * 1.06f, 0.08f, 0), {0.2f, 0.14f, 0.14f}, 0);
        mesh.Box(RedLamp, middle + vec3(side * 1.06f, 0.08f, -0.07f), {0.14f, 0.08f, 0.02f}, 0);
        // The darker shade also keeps Camouflage off the box, as it no longer equals the paint.
        mesh.Box({look.color * 0.6f, look.made}, middle + vec3(side * 0.72f, -0.02f, -0.06f), {0.32f, 0.44f, 0.2f},
                 0.03f);
        mesh.Box(Dark, middle + vec3(side * 0.72f, 0, -0.06f), {0.34f, 0.04f, 0.22f}, 0);
    }
}

// Built around its foot at the origin, then scaled, then moved, so `size` scales the gun and
// basket but not `foot`: at 0.78 the 3.4 gun becomes 2.65 long.
void AddTurret(Mesh& mesh, const Look& look, vec3 foot, float size, float boxiness) {
    Mesh turret;
    turret.Loft(look, {Section(-1.7f, 0.8f, 0.2f, 0.66f, boxiness), Section(-0.7f, 1.02f, 0, 0.74f, boxiness),
                       Section(0.6f, 1.02f, 0, 0.72f, boxiness), Section(1.45f, 0.45f, 0.15f, 0.5f, boxiness)});
    for (float x : {-0.42f, 0.42f})
        turret.Lathe(look, {{0.14f, 0}, {0.12f, 0.24f}, {-0.1f, 0.28f}}, 12, At({x, 0.74f, -0.3f}) * Upright);
    for (float side : {-1.f, 1.f})
        for (float z : {0.f, 0.16f, 0.32f})
            turret.Tube(Black, {{side * 1, 0.35f, z}, {side * 1.12f, 0.58f, z + 0.1f}}, 0.045f, 6);
    turret.Tube(Black, {{0.42f, 1, -0.4f}, {0.42f, 1.03f, 0.5f}}, 0.025f, 5);
    turret.Box(Canopy, {-0.45f, 0.78f, 0.5f}, {0.3f, 0.16f, 0.25f}, 0.02f);
    turret.Box(Gunmetal, {0.42f, 0.93f, -0.2f}, {0.08f, 0.18f, 0.3f}, 0);
    // A basket behind it, with cans, a chest and a rolled tarpaulin.
    const Look canvas = Matt(0x7A7258);
    for (float y : {0.3f, 0.62f})
        turret.Tube(Black, {{-0.85f, y, -1.3f}, {-0.8f, y, -2.1f}, {0.8f, y, -2.1f}, {0.85f, y, -1.3f}}, 0.022f, 4);
    for (float x : Steps(-0.8f, 0.8f, 4)) turret.Tube(Black, {{x, 0.3f, -2.1f}, {x, 0.62f, -2.1f}}, 0.018f, 4);
    for (float x : {-0.62f, -0.4f, -0.18f}) turret.Box(Matt(0x4A5040), {x, 0.48f, -1.86f}, {0.18f, 0.4f, 0.34f}, 0.03f);
    turret.Box(Matt(0x5C4A34), {0.38f, 0.46f, -1.86f}, {0.72f, 0.34f, 0.36f}, 0.02f);
    turret.Tube(canvas, {{-0.74f, 0.78f, -1.8f}, {0.74f, 0.78f, -1.8f}}, 0.14f, 8);
    for (float x : {-0.45f, 0.45f}) turret.Tube(Dark, {{x - 0.03f, 0.78f, -1.8f}, {x + 0.03f, 0.78f, -1.8f}}, 0.15f, 8);
    AddGun(turret, look, {0, 0.34f, 1.3f}, 3.4f, 0.075f);
    mesh.Add(turret, At(foot) * Scaled(vec3(size)));
}

// Hull parts follow `length` through `end`; widths and heights are fixed. Camouflage comes last so
// that it covers hull, turret and stowage together.
Mesh TrackedTank(const Look& look, float length, float turret, float boxiness, bool skirts) {
    const float end = length / 2;
    Mesh tank;
    AddTracks(tank, length - 0.2f, 0.9f, look);
    tank.Box(look, {0, 0.65f, 0}, {1.5f, 0.6f, length - 0.7f}, 0.1f);
    tank.Prism(look, {{end + 0.05f, 0.95f}, {end - 1.2f, 1.35f}, {0.1f - end, 1.42f}, {-end, 0.95f}}, -1.25f, 1.25f,
               0.05f);
    for (float z : Steps(0.35f - end, 1.15f - end, 5)) tank.Box(Dark, {0, 1.415f, z}, {1.6f, 0.02f, 0.08f}, 0);
    for (float side : {-1.f, 1.f}) {
        tank.Box(WhiteLamp, {side * 0.95f, 1.1f, end - 0.25f}, {0.16f, 0.12f, 0.14f}, 0.03f);
        tank.Text(White, "214", Facing({side * 1.25f, 1.17f, -1.2f}, {side, 0, 0}), {0, 0}, 0.22f);
        // Without `skirts` the condition fails at once and no plate is added. Plates 1.02 long in
        // steps of 1.05 leave gaps of 0.03; a `length` of 7.2 gives six, from -3 to 2.25.
        for (float z = 0.6f - end; skirts && z < end - 0.5f; z += 1.05f)
            tank.Box(look, {side * 1.26f, 0.76f, z}, {0.04f, 0.42f, 1.02f});
    }
    AddTurret(tank, look, {0, 1.36f, -0.1f}, turret, boxiness);
    AddStowage(tank, look, {0, 1.14f, 0.04f - end});
    // 0.21 is the slope of the hull's tail plate, 0.1 / 0.47, so the slats follow it: 0.02 ahead
    // of the end at height 1.04, 0.07 at 1.28.
    for (float y : Steps(1.04f, 1.28f, 3)) tank.Box(Dark, {0, y, (y - 0.95f) * 0.21f - end}, {0.9f, 0.04f, 0.03f}, 0);
    Camouflage(tank, look);
    return tank;
}

// `length` must match the one the machine was built with. The machine moves back by 0.4 but the
// chains do not: for 7.2 it spans 3.2 to -4, and the chains sit at 3 and -3.6, inside both ends.
void AddChained(Mesh& mesh, const Mesh& machine, float length) {
    mesh.Add(machine, At({0, 0, -0.4f}));
    for (float z : {length / 2 - 0.6f, -length / 2}) AddChains(mesh, {-0.6f, 0.8f, z});
}

// Leaves out the main blades so that callers can pose them. The hub stands at z 1 and reaches a
// height of 3; AddFoldedBlade relies on that with its fixed root at 2.92.
Mesh HelicopterBody(const Look& look) {
    Mesh mesh;
    mesh.Loft(look, {Section(4.5f, 0.08f, 0.85f, 1), Section(4.3f, 0.5f, 0.6f, 1.25f),
                     Section(3.6f, 0.9f, 0.42f, 1.55f, 2.4f), Section(2.5f, 1.02f, 0.38f, 2.15f, 2.8f),
                     Section(0.2f, 1.02f, 0.38f, 2.2f, 2.8f), Section(-0.8f, 0.72f, 0.85f, 2.15f, 2.4f),
                     Section(-1.6f, 0.3f, 1.45f, 2.08f), Section(-4.6f, 0.13f, 1.78f, 2.08f)});
    mesh.Loft(Canopy, {Section(4.05f, 0.3f, 1.1f, 1.3f), Section(3.6f, 0.8f, 1, 1.76f, 2.4f),
                       Section(2.9f, 0.98f, 1, 2.1f, 2.8f), Section(2.5f, 1.01f, 1, 2.17f, 3)});
    mesh.Loft(look, {Section(2.2f, 0.2f, 2.1f, 2.25f), Section(1.5f, 0.6f, 2, 2.62f, 3),
                     Section(-0.3f, 0.6f, 2, 2.58f, 3), Section(-1.2f, 0.15f, 2, 2.15f)});
    mesh.Prism(look, {{-3.9f, 1.9f}, {-4.5f, 2.95f}, {-4.8f, 2.95f}, {-4.6f, 1.35f}, {-4.4f, 1.35f}}, -0.05f, 0.05f,
               0.03f);
    mesh.Box(look, {0, 1.92f, -3.5f}, {1.9f, 0.05f, 0.4f}, 0.02f);
    mesh.Lathe(Gunmetal, {{0.45f, 0}, {0.42f, 0.3f}, {0.3f, 0.3f}, {0.28f, 0.09f}, {0, 0.1f}}, 10,
               At({0, 2.55f, 1}) * Upright);
    for (float angle : {25.f, 115.f})
        mesh.Box(Black, {-0.12f, 2.45f, -4.5f}, {0.02f, 1.2f, 0.1f}, 0, mat3(Turned(angle, {1, 0, 0})));
    for (float side : {-1.f, 1.f}) {
        mesh.Tube(Black,
                  Bend({{side * 1.1f, 0.06f, -0.2f}, {side * 1.1f, 0.06f, 3.1f}, {side * 1.1f, 0.3f, 3.5f}}, 0.2f),
                  0.05f, 6);
        for (float z : {0.4f, 2.4f}) mesh.Tube(Black, {{side * 1.1f, 0.06f, z}, {side * 0.8f, 0.6f, z}}, 0.04f, 6);
        for (float z : {0.75f, 1.7f}) mesh.Box(Canopy, {side * 0.99f, 1.5f, z}, {0.07f, 0.5f, 0.7f}, 0.03f);
        mesh.Text(White, "H-12", Facing({side * 0.3f, 1.8f, -2.2f}, {side, 0, -0.05f}), {0, 0}, 0.2f);
        mesh.Tube(Dark, {{side * 0.45f, 2.35f, -0.2f}, {side * 0.6f, 2.38f, -0.75f}}, 0.14f, 8);
    }
    return mesh;
}

// The centre lies half a length behind the root and turns with the box, so the root stays on the
// hub at any angle. Droop acts first, then yaw. A blade of 5 with a droop of 2 lowers its tip by
// 0.17.
void AddFoldedBlade(Mesh& mesh, float yaw, float length, float droop) {
    const mat3 turn(Turned(yaw, {0, 1, 0}) * Turned(-droop, {1, 0, 0}));
    mesh.Box(Black, vec3(0, 2.92f, 1) + turn * vec3(0, 0, -length / 2), {0.26f, 0.035f, length}, 0.012f, turn);
}

Mesh JetEngine() {
    const mat4 axis = At({0, 1.35f, 0}) * Forward;
    Mesh engine;
    engine.Lathe(Chrome, {{1.95f, 0.94f}, {2.1f, 1.0f}, {2.05f, 1.07f}, {1.9f, 1.11f}}, 24, axis);
    engine.Lathe(Gunmetal, {{1.3f, 0.94f}, {1.95f, 0.94f}}, 24, axis);
    engine.Lathe(Lacquer(0xE8EAEC), {{1.9f, 1.11f}, {1.2f, 1.18f}, {0.3f, 1.15f}, {-0.5f, 1.0f}}, 24, axis);
    engine.Lathe(Dark, {{1.3f, 0}, {1.3f, 0.95f}, {-0.5f, 1.0f}, {-0.45f, 0}}, 24, axis);
    engine.Lathe(Alu, {{-0.3f, 0.74f}, {-1.1f, 0.66f}, {-1.7f, 0.46f}, {-1.65f, 0.3f}, {-2.3f, 0}}, 18, axis);
    engine.Lathe(Alu, {{1.85f, 0}, {1.65f, 0.18f}, {1.35f, 0.28f}}, 12, axis);
    // Twenty blades 18 degrees apart close the circle. The pitch of 40 is applied before the turn
    // into place, so they are all twisted alike.
    for (int blade = 0; blade < 20; blade++) {
        const mat3 turn(Turned(float(blade) * 18, {0, 0, 1}));
        engine.Box(Alu, vec3(0, 1.35f, 1.45f) + turn * vec3(0, 0.6f, 0), {0.22f, 0.68f, 0.012f}, 0,
                   turn * mat3(Turned(40, {0, 1, 0})));
    }
    AddRoundStrap(engine, 1.1f, 1.35f, 1.18f);
    AddRoundStrap(engine, -1, 1.35f, 0.68f);
    return engine;
}

}  // namespace

void BallisticMissile(Mesh& mesh) {
    constexpr float Radius = 0.78f;
    const vec3 axis(0, 1.3f, 1.6f);
    const mat4 place = At(axis) * Forward;
    mesh.Lathe(Plastic(0x8C2A22), {{6.1f, 0}, {5.8f, 0.17f}, {5.2f, 0.4f}}, 24, place);
    mesh.Lathe(Olive, {{5.2f, 0.4f}, {4.4f, 0.62f}, {3.4f, Radius}, {-5.6f, Radius}, {-5.6f, 0.4f}}, 24, place);
    for (float z : {3.2f, 0.2f, -3.f})
        mesh.Lathe(White, {{z + 0.1f, Radius + 0.006f}, {z - 0.1f, Radius + 0.006f}}, 24, place);
    mesh.Lathe(Gunmetal, {{-5.5f, 0.35f}, {-6.2f, 0.58f}, {-6.2f, 0.52f}, {-5.6f, 0}}, 18, place);
    AddFins(mesh, Olive, axis, {{-4, Radius - 0.05f}, {-5.1f, 1.6f}, {-5.7f, 1.6f}, {-5.6f, Radius - 0.05f}}, 4);
    // Strap positions are in mesh space, 1.6 ahead of the outline's: -1.9 is -3.5 along the axis.
    // All three lie where the body has its full `Radius`.
    for (float z : {-1.9f, 1.f, 4.f}) AddRoundStrap(mesh, z, axis.y, Radius);
}

void RocketEngine(Mesh& mesh) {
    const vec3 axis(0, 1.45f, 0);
    const mat4 place = At(axis) * Forward;
    const Line2 bell{{0.6f, 0.34f}, {0, 0.55f}, {-1, 0.88f}, {-2.2f, 1.1f}, {-3.6f, 1.22f}};
    mesh.Lathe(Metal(0x6A625C), bell, 28, place);
    mesh.Lathe(Matt(0x2B2420), {{-3.6f, 1.22f}, {-3.6f, 1.16f}, {-1, 0.8f}, {0.4f, 0}}, 28, place);
    for (vec2 hoop : bell) mesh.Lathe(Alu, Arc(hoop, 0.05f, 0, 180, 3), 28, place);
    mesh.Lathe(Metal(0xC0804E), {{2.4f, 0}, {2.3f, 0.4f}, {2, 0.56f}, {1.1f, 0.56f}, {0.6f, 0.34f}}, 18, place);
    for (int i = 0; i < 5; i++) {
        Mesh plumbing;
        plumbing.Tube(
            i % 2 ? Chrome : Metal(0xD9A93C),
            Bend({{0, 0.85f, -0.8f}, {0, 1, 0.4f}, {0.2f, 0.95f, 2.7f}, {0, 0.2f, 2.9f}, {0, 0.1f, 2.3f}}, 0.3f), 0.07f,
            7);
        plumbing.Ball(Alu, {0.1f, 0.9f, 1.5f}, {0.24f, 0.24f, 0.4f}, 10);
        // The corner and the end of this pipe lie about 72 degrees apart round the axis, so each
        // end meets the corner of the next copy and the five make a closed ring. Another number of
        // copies would break it.
        plumbing.Tube(White, {{0.4f, 0.4f, 2}, {0.6f, 0.8f, 3.8f}, {-0.55f, 0.83f, 3.8f}}, 0.04f, 5);
        mesh.Add(plumbing, At(axis) * Turned(float(i) * 72, {0, 0, 1}));
    }
    AddRoundStrap(mesh, -2.4f, axis.y, 1.13f);
    for (float side : {-1.f, 1.f})
        mesh.Tube(Plastic(0xF2C230), {{side * 1.1f, 0, 1.2f}, {side * 0.5f, 1.2f, 2}, {side * 1.1f, 0, 3.6f}}, 0.07f,
                  6);
}

void Fighter(Mesh& mesh) {
    Mesh jet;
    jet.Loft(Overcast, {Section(4.6f, 0.36f, 0.85f, 1.5f), Section(3.2f, 0.5f, 0.72f, 1.72f),
                        Section(1.5f, 0.62f, 0.6f, 1.85f, 2.4f), Section(-1, 0.85f, 0.58f, 1.75f, 3),
                        Section(-4, 0.7f, 0.7f, 1.62f, 2.6f), Section(-5.2f, 0.5f, 0.75f, 1.58f)});
    jet.Loft(Grey,
             {Section(6.2f, 0.01f, 1.06f, 1.08f), Section(5.5f, 0.2f, 0.95f, 1.3f), Section(4.6f, 0.36f, 0.85f, 1.5f)});
    jet.Ball(Canopy, {0, 1.68f, 2.8f}, {0.36f, 0.48f, 1.45f}, 16);
    jet.Lathe(Gunmetal, {{0, 0.46f}, {-0.7f, 0.36f}, {-0.7f, 0.32f}, {0, 0}}, 14, At({0, 1.16f, -5.2f}) * Forward);
    // From here to Mirror come the parts of one side. The body stays before the mark, or it would
    // be doubled, and the numbers follow Mirror, since mirrored text would read backwards.
    const size_t first = jet.Mark();
    jet.Box(Overcast, {0.72f, 1.02f, 0.4f}, {0.5f, 0.62f, 2.6f}, 0.12f);
    jet.Box(Dark, {0.73f, 1.02f, 1.69f}, {0.34f, 0.46f, 0.04f}, 0.015f);
    Mesh wing, fin, tailplane;
    wing.Prism(Overcast, {{1, 0}, {-2.1f, 1.75f}, {-3, 1.75f}, {-3.1f, 0}}, -0.04f, 0.04f, 0.03f);
    jet.Add(wing, At({1.15f, 1.3f, 0}) * Turned(4, {0, 0, 1}));  // folded up
    jet.Box(Overcast, {0.9f, 1.3f, -1.05f}, {0.56f, 0.1f, 4.1f}, 0.04f);
    fin.Prism(Overcast, {{-3.3f, 0}, {-4.8f, 1.45f}, {-5.4f, 1.45f}, {-5.1f, 0}}, -0.035f, 0.035f, 0.025f);
    jet.Add(fin, At({0.42f, 1.5f, 0}) * Turned(-14, {0, 0, 1}));
    tailplane.Prism(Overcast, {{-4, 0}, {-5.2f, 0.75f}, {-5.7f, 0.75f}, {-5.4f, 0}}, -0.025f, 0.025f);
    jet.Add(tailplane, At({0.5f, 1.15f, 0}) * Turned(-90, {0, 0, 1}));
    // The wheel radius equals the height of its centre, 0.26, so the wheels rest at height 0. The
    // nose leg at x 0.1 becomes a twin wheel when mirrored.
    for (vec3 leg : {vec3(0.75f, 0.26f, -1.8f), vec3(0.1f, 0.26f, 2.4f)}) {
        jet.Tube(Alu, {leg, leg + vec3(-0.08f, 0.55f, 0)}, 0.05f, 6);
        jet.Tube(Rubber, {leg, leg + vec3(0.16f, 0, 0)}, 0.26f, 12);
    }
    jet.Mirror(first);
    for (float side : {-1.f, 1.f})
        jet.Text(Dark, "07", Facing({side * 1.16f, 1.9f, -1.9f}, {side, 0.07f, 0}), {0, 0}, 0.5f, 0.01f);
    mesh.Add(jet, At({0, 0, 1.3f}));
    // These are in mesh space, after the jet moved 1.3 ahead: 3.6 and -0.6 are 2.3 and -1.9 on the
    // jet, next to its legs.
    for (float z : {3.6f, -0.6f}) AddChains(mesh, {-0.4f, 0.7f, z});
}

void Helicopter(Mesh& mesh) {
    mesh.Add(HelicopterBody(Olive));
    Camouflage(mesh, Olive);
    for (float yaw : {-9.f, -3.f, 3.f, 9.f}) AddFoldedBlade(mesh, yaw, 5, 2);
    for (float z : {2.6f, -0.1f}) AddChains(mesh, {-0.9f, 0.7f, z});
}

void DamagedHelicopter(Mesh& mesh) {
    Mesh wreck = HelicopterBody(Desert);
    // Cuts off the boom behind z -1.7 so that it can go back in 1.3 lower and askew. The blades
    // must come after the cut, as the longer one reaches back to about z -2.1. Wreck comes last,
    // to work on the finished arrangement.
    const Mesh tail = Take(wreck, [](const MeshPoint&, vec3 at) { return at.z < -1.7f; });
    wreck.Add(tail, At({0.2f, -1.3f, 0.1f}, 6) * Turned(8, {0, 0, 1}));
    AddFoldedBlade(wreck, 12, 3.2f, 10);
    AddFoldedBlade(wreck, -25, 1.6f, 16);
    Wreck(wreck, {-0.8f, 1.6f, 2.6f}, 2.8f);
    mesh.Add(wreck);
    for (float z : {2.6f, -0.1f}) AddChains(mesh, {-0.8f, 0.7f, z});
    // Holds the loose tail: the boom's top at 2.08, less the drop of 1.3, gives 0.78.
    AddStrap(mesh, -3, 0.3f, 0.78f);
}

void HeavyTank(Mesh& mesh) { AddChained(mesh, TrackedTank(Desert, 7.2f, 1.12f, 6, true), 7.2f); }

void LightTank(Mesh& mesh) { AddChained(mesh, TrackedTank(Olive, 5.2f, 0.78f, 2.6f, false), 5.2f); }

void DamagedTank(Mesh& mesh) {
    Mesh tank = TrackedTank(Olive, 6.4f, 1, 3, true);
    // 1.43 is just above the deck at 1.42 and its grilles at 1.425, so the cut takes the turret
    // and leaves the hull whole. A higher deck in TrackedTank needs a new value here.
    const Mesh turret = Take(tank, [](const MeshPoint&, vec3 at) { return at.y > 1.43f; });
    tank.Add(turret, At({0, 0.03f, 0}, 11) * Turned(5, {1, 0, 0}));
    Wreck(tank, {-1.1f, 1.3f, 1.2f}, 3.2f);
    AddChained(mesh, tank, 6.4f);
}

void ArmouredCar(Mesh& mesh) {
    const Look look = Plastic(0x47524A);
    Mesh car;
    car.Prism(look, {{3.5f, 1.25f}, {2, 1.9f}, {-3.3f, 1.95f}, {-3.4f, 1.15f}}, -1.24f, 1.24f, 0.16f);
    car.Prism(look, {{3.45f, 1.25f}, {-3.3f, 1.2f}, {-3.1f, 0.5f}, {2.7f, 0.5f}}, -0.85f, 0.85f, 0.05f);
    const Mesh wheel = BuildWheel(RimStyle::Workhorse, Axle::Front, look.color, 14);
    for (float z : {2.1f, 0.8f, -1.f, -2.3f}) AddWheelPair(car, wheel, {-1.05f, 0.57f, z}, 1.14f);
    for (float side : {-1.f, 1.f})
        for (float z : {-2.4f, -1.4f, 0.9f}) car.Box(Olive, {side * 1.24f, 1.55f, z}, {0.08f, 0.36f, 0.8f}, 0.025f);
    AddTurret(car, look, {0, 1.92f, -0.3f}, 0.7f, 5);
    // Follows the hull's tail edge, from height 1.15 at z -3.4 to 1.95 at -3.3, so panels on it
    // lie flush with the slope.
    const Surface tail = Flat({0, 1.15f, -3.4f}, {1, 0, 0}, glm::normalize(vec3(0, 0.8f, 0.1f)));
    car.Panel(Olive, tail, Rect({0, 0.38f}, {0.9f, 0.62f}, 0.08f, 2), 0.05f, 0.02f);
    car.Panel(Canopy, tail, Rect({0, 0.54f}, {0.3f, 0.1f}, 0), 0.055f, 0);
    AddStowage(car, look, {0, 1.5f, -3.36f});
    AddChained(mesh, car, 6.8f);
}

void GuidedMissiles(Mesh& mesh) {
    Mesh missile;
    missile.Lathe(Grey, {{2.8f, 0}, {2.55f, 0.11f}, {2.1f, 0.2f}}, 12, Forward);
    missile.Lathe(White, {{2.1f, 0.2f}, {-2.7f, 0.2f}, {-2.8f, 0.15f}, {-2.7f, 0}}, 12, Forward);
    missile.Lathe(Plastic(0xF2C230), {{1.8f, 0.204f}, {1.65f, 0.204f}}, 12, Forward);
    // At 45 degrees a fin of 0.52 reaches 0.37 sideways, so missiles 0.78 apart do not touch.
    AddFins(missile, Overcast, {}, {{-2, 0.18f}, {-2.5f, 0.52f}, {-2.75f, 0.52f}, {-2.7f, 0.18f}}, 4);
    AddFins(missile, Overcast, {}, {{1, 0.18f}, {0.5f, 0.4f}, {0.4f, 0.18f}}, 4);
    for (float z : {-3.2f, 3.2f})
        for (float y : {0.55f, 1.4f}) {
            for (float x : {-0.78f, 0.f, 0.78f}) mesh.Add(missile, At({x, y, z}));
            for (float shift : {-1.3f, 1.3f}) {
                mesh.Box(Olive, {0, y - 0.24f, z + shift}, {2.4f, 0.12f, 0.14f});
                // A post runs from `y` - 0.55 to `y` + 0.31, so the lower tier's spans 0 to 0.86
                // and the upper one starts at 0.85, on top of it.
                for (float x : {-1.17f, 1.17f}) mesh.Box(Olive, {x, y - 0.12f, z + shift}, {0.09f, 0.86f, 0.14f});
            }
        }
}

void JetEngines(Mesh& mesh) {
    // An engine spans -2.3 to 2.1 along z, which leaves 0.35 between the two.
    for (float z : {-2.3f, 2.45f}) mesh.Add(JetEngine(), At({0, 0, z}));
}

}  // namespace content::loads

// The outside of the doors with their mirrors, and the glass of a cab.
#include "content/fleet/Palette.h"
#include "content/fleet/trucks/Pieces.h"

namespace content {
using namespace palette;
namespace {

// The part of the door that reaches down over the steps.
void AddStepCover(Mesh& mesh, const TruckLayout& truck) {
    const Shell& lower = truck.bumper;
    const float bottom = truck.shape.side.entry == Entry::Hidden ? 0.5f : 0.76f;
    const float top = truck.floor - 0.02f;
    const Line2 outline{{lower.Side(), bottom},
                        {lower.AroundAt(0.68f, 0.6f), bottom},
                        {lower.AroundAt(0.6f, 0.9f), 0.86f},
                        {lower.AroundAt(0.34f, 0.9f), top},
                        {lower.Side(), top}};
    mesh.Panel(Paint, lower.Outside(), outline, 0.016f, 0.008f);
    mesh.Panel(Black, Reversed(lower.Outside()), outline, -0.002f, 0);
    mesh.Seam(lower.Outside(), Closed(outline), 0.016f);
    AddBead(mesh, truck.Brightwork(), Lift(lower.Outside(), 0.016f),
            {outline[0] + vec2(0.04f, 0.07f), outline[1] + vec2(-0.04f, 0.07f)}, 0.035f, 0.008f);
}

void AddMirror(Mesh& mesh, const TruckLayout& truck, float side) {
    const bool polished =
        truck.shape.style.cabin == Cabin::Classic || (!truck.CabOver() && truck.AtLeast(Grade::Flagship));
    const mat4 place = MirrorPlace(truck, side);
    AddCushion(mesh,
               polished                        ? Chrome
               : truck.AtLeast(Grade::Premium) ? Paint
                                               : Black,
               place * At({0, -0.085f, -0.07f}), {0.25f, 0.715f, 0.12f}, 0.058f);
    Mesh frame;
    frame.Box(Black, {0, -0.085f, -0.016f}, {0.245f, 0.705f, 0.03f}, 0.012f);
    mesh.Add(frame, place);
    for (float height : {-0.42f, 0.25f}) {
        const vec3 to = Placed(place, {0, height, -0.07f});
        const float clear = to.y + std::copysign(0.06f, height);  // of the glass, as the driver sees it
        const vec3 from = truck.cab.At({-side * (truck.door.x + 0.02f), clear});
        mesh.Tube(polished ? Chrome : Black, Bend({from, {to.x, clear, to.z}, to}, 0.05f, 2),
                  polished ? 0.012f : 0.019f, 6);
    }
}

Mesh BuildLeftDoor(const TruckLayout& truck) {
    const Surface skin = truck.cab.Outside();
    const std::vector<float> rows = truck.cab.Rows();
    Mesh mesh;
    for (const Line2& around : Without(truck.door, truck.windowCut)) {
        const Line2 piece = Overlap(around, truck.doorCut);
        AddFacets(mesh, Paint, skin, piece, rows);
        for (const Line2& stripe : Stripes(truck)) AddFacets(mesh, Second, skin, Overlap(stripe, piece), rows, 0.0025f);
    }
    AddJamb(mesh, truck, truck.doorCut, true);
    mesh.Seam(skin, Closed(truck.doorCut));
    mesh.Rim(Black, skin, Round(Shrink(truck.windowCut, -0.03f), 0.08f, 2, 0.3f), 0.05f);
    if (truck.AtLeast(Grade::Premium))
        AddBead(mesh, truck.Brightwork(), skin, Closed(Round(Shrink(truck.windowCut, -0.036f), 0.08f, 2, 0.3f)), 0.022f,
                0.012f);
    mesh.Panel(Dark, skin, Rect(truck.Handle(), {0.22f, 0.1f}, 0.04f, 1), 0.005f, 0);
    mesh.Panel(truck.Brightwork(), skin, Rect(truck.Handle() + vec2(0, 0.012f), {0.2f, 0.04f}, 0), 0.03f, 0.01f);
    if (truck.shape.side.entry >= Entry::Covered) AddStepCover(mesh, truck);
    return mesh;
}

}  // namespace

void AddJamb(Mesh& mesh, const TruckLayout& truck, const Line2& outline, bool ofDoor) {
    const Surface skin = truck.cab.Outside();
    const Line2 edge = Closed(outline);
    const vec3 middle = skin.at(Middle(outline));
    for (size_t side = 0; side + 1 < edge.size(); side++) {
        const vec3 from = skin.at(edge[side]), along = Normalise(skin.at(edge[side + 1]) - from);
        const vec3 inwards = Normalise(ProjectOnPlane(middle - from, along) * vec3(0, 1, 1));
        const auto base = uint32_t(mesh.Mark());
        for (vec2 p : Divided({edge[side], edge[side + 1]}, 0.25f)) {
            const uint32_t outer = mesh.Point(skin.Above(p, -0.002f), ofDoor ? -inwards : inwards, Rubber);
            mesh.Point(skin.Above(p, -WallThickness - 0.006f), ofDoor ? -inwards : inwards, Rubber);
            if (outer > base) mesh.Quad(outer - 2, outer - 1, outer + 1, outer);
        }
    }
}

Mesh BuildDoor(const TruckLayout& truck, float side) {
    Mesh door;
    door.Add(BuildLeftDoor(truck), Scaled({-side, 1, 1}));
    AddMirror(door, truck, side);
    const bool stripedFoot = truck.shape.style.livery == Livery::Sweep || truck.shape.style.livery == Livery::Cap;
    const vec2 place(-side * (truck.door.x + 0.3f), stripedFoot ? truck.shape.cab.sill - 0.3f : truck.door.y + 0.12f);
    door.Text(Matt(0x8E949B), truck.shape.model, truck.cab.Outside(), place,
              FittingHeight(truck.shape.model, 0.44f, 0.065f));
    return door;
}

mat4 MirrorPlace(const TruckLayout& truck, float side) {
    const vec3 post = truck.cab.At({truck.cab.Side(), truck.shape.cab.sill + 0.44f});
    const vec3 middle(side * (truck.shape.cab.half + 0.22f), post.y,
                      std::min(post.z + 0.02f, truck.shape.cab.front - 0.32f));
    // The far one stands further back and turns further in, or the pillar would hide it from the driver.
    return side < 0 ? At(middle, 163) : At(middle - vec3(0, 0, 0.17f), 210);
}

Mesh BuildPane(const TruckLayout& truck, vec4 rectangle, const Look& look, float depth, float pitch) {
    const auto pieces = [=](float from, float to) { return std::max(2, int(std::ceil((to - from) / pitch))); };
    std::vector<float> columns = truck.cab.Columns();
    for (float u : truck.cab.Columns()) columns.push_back(-u);
    std::ranges::copy(Steps(rectangle.x, rectangle.z, pieces(rectangle.x, rectangle.z)), std::back_inserter(columns));
    Mesh pane;
    pane.Skin(look, Lift(truck.cab.Outside(), -depth), LinesBetween(columns, rectangle.x, rectangle.z),
              Steps(rectangle.y, rectangle.w, pieces(rectangle.y, rectangle.w)));
    const vec2 low(rectangle.x, rectangle.y);
    for (MeshPoint& vertex : pane.vertices) vertex.uv = (vertex.uv - low) / (vec2(rectangle.z, rectangle.w) - low);
    return pane;
}

}  // namespace content

#include "engine/render/effects/Lines.h"

#include "engine/render/effects/SpriteLook.h"

namespace engine {

REGISTER_COMPONENT(LineRenderer);
REGISTER_COMPONENT(Trail);

void Ribbon::SetWidths(float start, float end) { width.keys.assign({{0, start}, {1, end}}); }

void Ribbon::SetColors(Color start, Color end) {
    color.colors.assign({{0, start}, {1, end}});
    color.alphas.assign({{0, start.a}, {1, end.a}});
}

bool Ribbon::TakesPartIn(const View& view, DrawList::Options& options) const {
    return view.kind != View::Kind::Shadow && Renderer::TakesPartIn(view, options);
}

void Ribbon::AddRibbon(std::span<const Vec3> path, const View& view, DrawList& list) const {
    float length = 0;
    for (size_t i = 1; i < path.size(); ++i) length += glm::distance(path[i - 1], path[i]);
    if (length == 0) return;

    const SpriteLook look(SharedMaterial());
    list.BeginSprites(path[path.size() / 2], look.texture);
    SpriteVertex lastLeft, lastRight;
    float covered = 0;
    for (size_t i = 0; i < path.size(); ++i) {
        const Vec3 arriving = i > 0 ? path[i] - path[i - 1] : Vec3(0);
        const Vec3 leaving = i + 1 < path.size() ? path[i + 1] - path[i] : Vec3(0);
        covered += glm::length(arriving);
        const float share = covered / length;
        const float half = widthMultiplier * (width.keys.empty() ? 1 : width.Evaluate(share)) / 2;

        // In a corner the band is wider, so that both of its arms keep their width.
        const Vec3 along = Normalise(Normalise(arriving) + Normalise(leaving));
        const float mitre = 1 / std::max(0.5f, glm::dot(along, Normalise(i > 0 ? arriving : leaving)));
        const Vec3 aside =
            Normalise(glm::cross(along, view.orthographic ? view.forward : path[i] - view.eye)) * half * mitre;

        const Vec4 tint = look.Premultiplied(color.Evaluate(share).Rgba());
        const float v = pictureLength > 0 ? (length - covered) / pictureLength : share;
        const SpriteVertex left{path[i] - aside, {0, v}, tint, -softness};
        const SpriteVertex right{path[i] + aside, {1, v}, tint, -softness};
        if (i > 0 && view.frustum.Touches(path[i], glm::length(arriving) + 2 * half))
            list.AddQuad(lastLeft, lastRight, right, left);
        lastLeft = left;
        lastRight = right;
    }
}

void LineRenderer::Collect(const View& view, DrawList& list) {
    if (worldSpace) return AddRibbon(points, view, list);
    inWorld.clear();
    for (const Vec3& point : points) inWorld.push_back(Owner().PointToWorld(point));
    AddRibbon(inWorld, view, list);
}

void Trail::FrameEnd() {
    std::erase_if(marks, [this](const Mark& mark) { return Time::Now() - mark.time > lifetime; });
    const Vec3 here = Owner().Position();
    if (emitting && (marks.empty() || glm::distance(marks.back().position, here) >= spacing))
        marks.push_back({here, Time::Now()});
}

void Trail::Disabled() {
    Ribbon::Disabled();
    Clear();
}

void Trail::Collect(const View& view, DrawList& list) {
    inWorld.clear();
    if (emitting && !marks.empty() && marks.back().position != Owner().Position())
        inWorld.push_back(Owner().Position());
    for (const Mark& mark : marks | std::views::reverse) inWorld.push_back(mark.position);
    AddRibbon(inWorld, view, list);
}

}  // namespace engine

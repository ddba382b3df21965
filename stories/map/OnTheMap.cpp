#include "stories/map/OnTheMap.h"

#include "engine/assets/Texts.h"
#include "game/map/MapPanel.h"
#include "game/map/SceneMap.h"

namespace stories {

using namespace game;

namespace {

constexpr int StrokeFrames = 15;

MapPanel& View() { return *Ref<MapPanel>(SceneMap::Instance->ShownPanel()); }

Vec2 PixelAt(Vec2 share) {
    const Element& view = View().OwnElement();
    return view.OwnCanvas()->ToScreen(view.AreaOnCanvas().At(share));
}

Vec2 ShareOf(Vec3 point) { return 0.5f + View().WorldToScreenSpace(point) * Vec2(1, -1) / View().OwnElement().Size(); }

/// Each finger goes from its first point to its second.
Routine Stroke(std::vector<std::pair<Vec2, Vec2>> fingers) {
    for (int step = 0; step <= StrokeFrames + 1; step++) {
        for (int id = 0; const auto& [from, to] : fingers) {
            if (step == 0) Service<Hand>().TouchDown(from, id);
            if (step > 0 && step <= StrokeFrames)
                Service<Hand>().TouchMove(Lerp(from, to, float(step) / StrokeFrames), id);
            if (step > StrokeFrames) Service<Hand>().TouchUp(id);
            id++;
        }
        co_await Frames(2);
    }
}

}  // namespace

Vec2 FromLists(Vec2 share) { return {Service<Texts>().IsRightToLeft() ? 1 - share.x : share.x, share.y}; }
MapSight MapEye() { return MapSight(*SceneMap::Instance->minimapWorldCamera); }
Vec3 PlaceOnMap(std::string_view placeId) { return MapWorld::PlaceOf(placeId).value(); }
Vec2 PixelOnMap(Vec3 point) { return PixelAt(ShareOf(point)); }
bool IsInMapView(Vec3 point) { return Area{Vec2(0), Vec2(1)}.Contains(ShareOf(point)); }

Routine AwaitMap(Robot& robot) {
    constexpr float RestSeconds = 0.4f;
    Vec3 eye = MapEye().eye;
    double restsSince = Time::RealNow();
    co_await robot.Await("the map rests", [&] {
        if (std::exchange(eye, MapEye().eye) != MapEye().eye || !SceneMap::Instance->ShownPanel())
            restsSince = Time::RealNow();
        return Time::RealNow() - restsSince > RestSeconds;
    });
}

Routine TouchMap(Vec3 point, float seconds) {
    Service<Hand>().TouchDown(PixelOnMap(point));
    co_await RealSeconds(seconds);
    Service<Hand>().TouchUp();
    co_await Frames(3);
}

// In several strokes, all within the part of the view that no button covers.
Routine PanMap(Vec3 point, Vec2 share) {
    constexpr Vec2 Longest{0.2f, 0.25f};
    constexpr int MostStrokes = 40;
    const Vec2 grip = FromLists({0.7f, 0.5f});
    for (int n = 0; n < MostStrokes && glm::distance(ShareOf(point), share) > 0.002f; n++) {
        const Vec2 way = glm::clamp(share - ShareOf(point), -Longest, Longest);
        co_await Stroke({{PixelAt(grip), PixelAt(grip + way)}});
    }
}

Routine TapCity(Robot& robot, std::string city, std::string offer) {
    co_await AwaitMap(robot);
    co_await PanMap(PlaceOnMap(city), {0.5f, 0.4f});
    co_await TouchMap(PlaceOnMap(city), 0.15f);
    co_await robot.See(offer + "/acceptButton");
}

Routine PinchMap(float ratio) {
    const Vec2 middle(0.5f), apart(0.2f / std::max(ratio, 1.f), 0);
    co_await Stroke({{PixelAt(middle - apart), PixelAt(middle - apart * ratio)},
                     {PixelAt(middle + apart), PixelAt(middle + apart * ratio)}});
}

}  // namespace stories

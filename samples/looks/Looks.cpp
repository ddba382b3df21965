#include "samples/looks/Looks.h"

#include <map>

#include "content/stills/Vehicles.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/device/Input.h"
#include "engine/object/Scene.h"
#include "engine/render/Rendering.h"
#include "samples/cells/visit/CellVisit.h"
#include "samples/looks/PassBudgets.h"

namespace samples {
namespace {

std::map<std::string, ViewBuilder>& Views() {
    static std::map<std::string, ViewBuilder> views;
    return views;
}

std::vector<std::string> ChosenViews() {
    const char* wanted = std::getenv("RIGWAY_VIEWS");
    std::vector<std::string> names;
    for (const auto& [name, build] : Views())
        if (!wanted || std::ranges::count(SplitAtCommas(wanted), name) > 0) names.push_back(name);
    if (names.empty()) throw InputError("RIGWAY_VIEWS names no view");
    return names;
}

class Looks final : public Playable {
    Routine Build() override {
        names = ChosenViews();
        co_await Show(0);
    }

    // Every view builds; at the size that the budgets are made for, they are measured too.
    Routine Trials() override {
        const bool measuring = Service<Session>().reporting && Rendering::ScreenSize() == glm::ivec2(1280, 720);
        for (size_t view = 0; view < names.size(); view++) {
            if (view != shown) co_await Show(view);
            co_await NextFrame();
            if (measuring && HasPassBudget(names[view])) ReportPassShares(names[view]);
        }
    }

    Routine Tour() override {
        for (size_t view = 0; view < names.size(); view++) {
            if (view != shown) co_await Show(view);
            co_await Picture(names[view]);
        }
    }

    void Frame() override {
        const Input& input = Service<Input>();
        if (building) return;
        if (input.WasPressed(Key::Right)) Start(Show((shown + 1) % names.size()));
        if (input.WasPressed(Key::Left)) Start(Show((shown + names.size() - 1) % names.size()));
    }

    Routine Show(size_t view) {
        building = true;
        shown = view;
        Owner().DestroyChildren();
        Service<Scenes>().RemoveAllBut(&Service<Scenes>().Active());
        Service<Rendering>().surroundings = {};

        Object& root = Owner().AddChild(names[view]);
        Object& eye = root.AddChild("Camera");
        eye.tag = "MainCamera";
        stage.emplace(LookStage{root, eye.Add<Camera>(), root.AddChild("Sky").Add<Sky>()});
        co_await Views().at(names[view])(*stage);
        co_await CellVisit::Settle();
        co_await Until([] { return !Service<Assets>().IsLoading(); });
        building = false;
    }

    std::vector<std::string> names;
    std::optional<LookStage> stage;
    size_t shown = 0;
    bool building = true;
};

PLAYABLE(Looks, "looks", "How the game looks, view by view; the arrow keys step through them");

}  // namespace

bool AddLookView(std::string name, ViewBuilder build) {
    return Views().emplace(std::move(name), std::move(build)).second;
}

void LookStage::Aim(Vec3 eye, Vec3 target, float fieldOfView) {
    camera.Owner().SetPosition(eye);
    camera.Owner().SetRotation(LookRotation(target - eye));
    camera.fieldOfView = fieldOfView;
}

Object& LookStage::Put(std::string_view key, Vec3 position, float yaw, Object* parent) {
    return content::Put(parent ? *parent : root, key, position, yaw);
}

}  // namespace samples

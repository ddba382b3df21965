#include "game/online/bots/BotDetail.h"

#include "engine/render/Camera.h"

namespace game {
namespace {

constexpr float NearWithin = 40;    // m
constexpr float LooksEvery = 0.5f;  // seconds; rims and driver come later than the truck

constexpr std::string_view NeverSeen[] = {
    "card",     "leftMirrorGlass", "rightMirrorGlass", "speedArrow",          "rpmArrow", "neon", "wiper",
    "SunWisor", "LWindow",         "RWindow",          "highIntSteeringWheel"};
constexpr std::string_view SeenFromNear[] = {"Sitting", "RimPicture", "windscreen", "highInterior"};
constexpr std::string_view CastsShadowFromNear[] = {"MainBody", "Frame"};

}  // namespace

void BotDetail::Frame() {
    const Camera* camera = Camera::Main();
    if ((looksAgainIn -= Time::Delta()) > 0 || !camera) return;
    looksAgainIn = LooksEvery;
    Show(glm::distance(camera->Owner().Position(), Owner().Position()) < NearWithin);
}

void BotDetail::Show(bool isNear) const {
    for (Renderer* part : Owner().GetAllInChildren<Renderer>()) {
        const auto isAmong = [part](const auto& names) { return std::ranges::count(names, part->Owner().name) > 0; };
        if (isAmong(NeverSeen)) part->SetEnabled(false);
        if (isAmong(SeenFromNear)) part->SetEnabled(isNear);
        part->shadows = isNear && isAmong(CastsShadowFromNear) ? ShadowCasting::TwoSided : ShadowCasting::Off;
    }
}

}  // namespace game

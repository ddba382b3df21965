#include "game/cameras/RenderManager.h"

#include "content/fleet/Rows.h"
#include "content/tables/Layers.h"
#include "engine/assets/Template.h"
#include "engine/assets/Texts.h"
#include "engine/device/Input.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Rendering.h"
#include "game/core/events/VantScene.h"
#include "game/spawn/SpawnHelper.h"
#include "game/spawn/look/SpawnCustomizeHelper.h"
#include "game/vehicle/assembly/Assembly.h"
#include "records/player/InventoryTruck.h"
#include "records/player/MissionOffers.h"

namespace game {

REGISTER_COMPONENT(RenderManager);

namespace {

constexpr char StageKey[] = "TrailerPreviewStage";
constexpr Vec3 StagePlace{0, -2000, 0};      // out of everybody's sight
constexpr glm::ivec2 SmallPixels{384, 288};  // the largest that a list shows
constexpr int LargeHeight = 512;             // pixels
constexpr Vec2 DegreesPerDrag{1.25f, -0.6f};
constexpr float HighestPitch = 60;
constexpr float TurnRate = 5;  // a second

std::string WheelKeyOf(const content::TrailerRow& row) { return Concat("TrailerWheels/", row.wheelValue - 1); }

/// Kept for as long as the trailer is to be made. Empty if it fails.
Task<std::vector<Handle<Template>>> LoadTrailer(std::string itemId) {
    const content::TrailerRow* row = content::FindRow(content::TrailerRows, itemId);
    if (!row) co_return {};
    std::vector<Handle<Template>> parts{Handle<Template>(itemId), Handle<Template>(WheelKeyOf(*row))};
    for (Handle<Template>& part : parts)
        if (!co_await part) co_return {};
    co_return parts;
}

constexpr float Margin = 1.04f;

Bounds BoundsOf(const Object& trailer) {
    Bounds whole;
    trailer.ForEachInChildren<MeshRenderer>([&](const MeshRenderer& part) { whole.Add(part.WorldBounds()); });
    return whole;
}

/// The degrees from bottom to top at which it fills a picture of that shape as seen from there.
float TightFieldOfView(const Bounds& whole, const Object& eye, float aspect) {
    float reach = 0;
    for (int corner = 0; corner < 8; ++corner) {
        const Vec3 point(corner & 1 ? whole.max.x : whole.min.x, corner & 2 ? whole.max.y : whole.min.y,
                         corner & 4 ? whole.max.z : whole.min.z);
        const Vec3 seen = glm::inverse(eye.Rotation()) * (point - eye.Position());
        reach = std::max({reach, std::abs(seen.y) / seen.z, std::abs(seen.x) / seen.z / aspect});
    }
    return glm::degrees(2 * std::atan(Margin * reach));
}

/// The same, but so that it stays whole however it is turned.
float FieldOfViewFor(const Object& trailer, float distance, float aspect) {
    const Bounds whole = BoundsOf(trailer);
    const Vec3 centre = trailer.FindBelow("COM")->Position();
    const Vec3 reach = glm::max(whole.max - centre, centre - whole.min);
    const float halfWidth = Margin * std::tan(std::asin(Clamp01(glm::length(Vec2(reach.x, reach.z)) / distance)));
    return glm::degrees(2 * std::atan(halfWidth / aspect));
}

}  // namespace

void RenderManager::Enabled() { Listen<&RenderManager::Hide>(Vant::Events::VantScene::SceneLoadStarted); }

Task<bool> RenderManager::SetUpStage() {
    const Handle<Template> set = co_await Handle<Template>(StageKey);
    if (stage || !set) co_return bool(stage);
    stage = set->Make({.position = StagePlace, .parent = Owner()});
    stage->SetActive(false);
    trailersParent = stage->Find("trailersParent");
    renderPositionTransform = stage->Find("renderPositionTransform");

    Object& eye = *stage->Find("renderCamera");
    renderCamera = eye.Add<Camera>();
    renderCamera->SetEnabled(false);
    renderCamera->farClip = 100;
    renderCamera->clear = Clear::Color;
    renderCamera->order = -1;
    renderCamera->fog = false;
    renderCamera->layers = ~MaskOf(content::Layer::TransparentFX);  // the weather follows every camera
    eye.SetActive(true);
    cameraStartRotation = eye.Rotation();
    cameraDistance = glm::distance(eye.Position(), StagePlace);
    co_return true;
}

// The bare model: an assembled trailer would wait for the player's truck.
Object* RenderManager::PutOnStage(const std::string& itemId) {
    Object* trailer = InstantiateNow(
        itemId, {renderPositionTransform->Position(), renderPositionTransform->Rotation(), trailersParent});
    const std::string wheel = WheelKeyOf(*content::FindRow(content::TrailerRows, itemId));
    for (Object* hub : trailer->FindBelow("wheelsPositions")->Children())
        InstantiateNow(wheel, {.parent = hub})->SetLocalEuler({0, hub->LocalPosition().x < 0 ? 180 : 0, 0});
    return trailer;
}

void RenderManager::Orbit(Vec3 centre, Quat rotation) {
    renderCamera->Owner().SetPose(centre - rotation * Axis::Forward * cameraDistance, rotation);
}

// Small pictures

RoutineHandle RenderManager::Request(Image& image, Routine showing) {
    std::erase_if(requests, [&image](Waiting& request) {
        if (request.image.Get() == &image) request.routine.Stop();
        return !request.routine.IsRunning();
    });
    const RoutineHandle routine = Start(std::move(showing));
    requests.push_back({image, routine});
    return routine;
}

RoutineHandle RenderManager::SetRenderAsync(const MissionData& missionData, Image& image, WeatherCondition) {
    return Request(image, ShowSmall(missionData.TrailerItemId, image));
}

Routine RenderManager::ShowSmall(std::string itemId, Ref<Image> image) {
    const auto find = [&] { return std::ranges::find(renderPoolList, itemId, &RenderPool::ItemId); };
    if (find() == renderPoolList.end()) {
        const std::vector<Handle<Template>> parts = co_await LoadTrailer(itemId);
        if (parts.empty() || !co_await SetUpStage()) co_return;
        // One a frame, so that a list opens without a jolt.
        while (lastPhotograph == Time::FrameCount()) co_await NextFrame();
        if (find() == renderPoolList.end())
            renderPoolList.push_back({itemId, Photograph([&] { return PutOnStage(itemId); })});
    }
    if (image) image->SetPicture(AsTexture(find()->renderTexture));
}

RoutineHandle RenderManager::SetRenderOfTruck(const InventoryTruck& truck, Image& image) {
    const TruckLook look = OwnedLook(truck);
    const std::string instance = Concat(truck.ItemInstanceId, ' ');
    std::string key = instance;
    for (const auto& [slot, part] : look) key += Concat(part.ItemId, part.ColorHexCode, ' ');
    if (std::ranges::count(renderPoolList, key, &RenderPool::ItemId) == 0) {
        std::erase_if(renderPoolList, [&](const RenderPool& old) { return old.ItemId.starts_with(instance); });
        renderPoolList.push_back({key});
        Start(PhotographTruck(key, truck.ItemId, look));
    }
    image.Load(truck.ItemId);
    return Request(image, ShowTruck(key, image));
}

Routine RenderManager::ShowTruck(std::string key, Ref<Image> image) {
    const auto find = [&] { return std::ranges::find(renderPoolList, key, &RenderPool::ItemId); };
    co_await Until([&] { return !image || find() == renderPoolList.end() || find()->renderTexture; });
    if (image && find() != renderPoolList.end()) image->SetPicture(AsTexture(find()->renderTexture));
}

// It is dressed out of sight, and stands on the stage for a single moment.
Routine RenderManager::PhotographTruck(std::string key, std::string itemId, TruckLook look) {
    constexpr int FramesToDress = 3;
    co_await Until([this] { return !std::exchange(isTruckInStudio, true); });
    const Shared<TruckPool> truck = co_await SetUpStage()
                                        ? co_await SpawnTruck(itemId, StagePlace, Quat(1, 0, 0, 0), TruckDriver::Script)
                                        : nullptr;
    if (truck) {
        truck->SetActive(false);
        CurrentParts worn;
        SpawnHelper parts;
        SpawnCustomizeHelper wardrobe(worn, parts);
        co_await wardrobe.Dress(truck, look);
        for (int frame = 0; frame < FramesToDress || lastPhotograph == Time::FrameCount(); ++frame)
            co_await NextFrame();
    }
    isTruckInStudio = false;
    const auto record = std::ranges::find(renderPoolList, key, &RenderPool::ItemId);
    Object* model = truck ? truck->Root() : nullptr;
    if (record == renderPoolList.end()) {
        if (model) Destroy(*model);
        co_return;
    }
    // Its scene may have gone meanwhile. The next who asks has it taken anew.
    if (!model) co_return void(renderPoolList.erase(record));
    record->renderTexture = Photograph([&] {
        const Object& place = *renderPositionTransform;
        truck->SetPoint(place.Position() - Axis::Up * content::CouplingHeight, place.Rotation());
        truck->SetActive(true);
        return model;
    });
}

void RenderManager::ShowStudio(bool isShown) {
    for (const char* hall : {"Walls", "Floor"}) stage->FindBelow(hall)->SetActive(!isShown);
    stage->FindBelow("studio")->SetActive(isShown);
}

// The large picture's trailer steps aside for the moment.
Handle<RenderTexture> RenderManager::Photograph(const std::function<Object*()>& enter) {
    lastPhotograph = Time::FrameCount();
    Object* shown = trailersParent->Child(0);
    if (shown) shown->SetActive(false);
    stage->SetActive(true);
    ShowStudio(true);

    Object& model = *enter();
    const Bounds whole = BoundsOf(model);
    Orbit(whole.Centre(), cameraStartRotation);
    const auto picture = std::make_shared<RenderTexture>(SmallPixels.x, SmallPixels.y, Refresh::WhenAsked);
    const float lens = TightFieldOfView(whole, renderCamera->Owner(), float(SmallPixels.x) / SmallPixels.y);
    const float largeLens = std::exchange(renderCamera->fieldOfView, lens);
    renderCamera->RenderNow(*picture);
    renderCamera->fieldOfView = largeLens;
    Destroy(model);

    ShowStudio(false);
    stage->SetActive(shown != nullptr);
    if (shown) shown->SetActive(true);
    return picture;
}

// The large picture

void RenderManager::SetRenderForTrailer(const MissionData& missionData, Image& image, WeatherCondition) {
    largeImage = image;
    Restart(largeRequest, ShowLarge(missionData.TrailerItemId));
}

Routine RenderManager::ShowLarge(std::string itemId) {
    const std::vector<Handle<Template>> parts = co_await LoadTrailer(itemId);
    if (!co_await SetUpStage()) co_return;
    co_await NextFrame();               // by then the image has been laid out
    trailersParent->DestroyChildren();  // also if this one has failed: the last would pass for it
    if (parts.empty() || !largeImage) co_return;
    stage->SetActive(true);
    truckCenterTransform = PutOnStage(itemId)->FindBelow("COM");
    renderCamera->target = {};
    TakeShapeOfImage();
    renderCamera->SetEnabled(true);
    currentRotation = cameraStartRotation;
    xRotate = EulerAngles(currentRotation).y;
    yRotate = EulerAngles(currentRotation).x;
}

void RenderManager::TakeShapeOfImage() {
    const Vec2 size = largeImage->OwnElement().Size();
    const float aspect = size.x > 0 && size.y > 0 ? Clamp(size.x / size.y, 0.5f, 3) : 1;
    const glm::ivec2 pixels(Truncate(LargeHeight * aspect), LargeHeight);
    if (renderCamera->target && renderCamera->target->Size() == pixels) return;
    renderCamera->target = std::make_shared<RenderTexture>(pixels.x, pixels.y);
    renderCamera->fieldOfView = FieldOfViewFor(*trailersParent->Child(0), cameraDistance, std::min(aspect, 1.0f));
    largeImage->SetPicture(AsTexture(renderCamera->target));
}

void RenderManager::Hide() {
    largeRequest.Stop();
    if (!stage) return;
    trailersParent->DestroyChildren();
    renderCamera->SetEnabled(false);
    renderCamera->target = {};
    stage->SetActive(false);
}

void RenderManager::Frame() {
    if (!truckCenterTransform) return;
    if (!largeImage) return Hide();
    TakeShapeOfImage();
    const PrimaryPointer& pointer = Service<Input>().Pointer();
    const bool isOnLeftHalf = pointer.position.x <= float(Rendering::ScreenSize().x / 2);
    const bool isBesideList = isOnLeftHalf != Service<Texts>().IsRightToLeft();
    canRotate = (canRotate || pointer.pressedNow) && !pointer.releasedNow && isBesideList;
}

void RenderManager::FrameEnd() {
    if (!truckCenterTransform) return;
    if (canRotate) {
        xRotate += Service<Input>().Axis("Mouse X") * DegreesPerDrag.x;
        yRotate = Clamp(yRotate + Service<Input>().Axis("Mouse Y") * DegreesPerDrag.y, 0, HighestPitch);
    }
    currentRotation = Slerp(currentRotation, Euler(yRotate, xRotate, 0), Time::SmoothDelta() * TurnRate);
    Orbit(truckCenterTransform->Position() + Axis::Up * 0.2f, currentRotation);
}

}  // namespace game

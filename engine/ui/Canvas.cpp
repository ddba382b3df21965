#include "engine/ui/Canvas.h"

#include "engine/assets/Texts.h"
#include "engine/device/Device.h"
#include "engine/render/Camera.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/draw/UiRenderer.h"
#include "engine/ui/widgets/Text.h"

namespace engine {

REGISTER_COMPONENT(Canvas);
REGISTER_COMPONENT(WorldCanvas);

namespace {

constexpr float SideMargin = 64;
constexpr float CutOutClearance = 24;
constexpr Vec2 nowhere(-1e6f);

}  // namespace

void Canvas::Enabled() { Service<Canvases>().live.push_back(this); }

void Canvas::Disabled() { std::erase(Service<Canvases>().live, this); }

float Canvas::PixelsPerUnit() const {
    const Vec2 scale = Device::ScreenSize() / glm::max(referenceSize, 1.0f);
    return std::max(std::min(scale.x, scale.y), 0.001f);
}

Vec2 Canvas::SizeOf(Element&) const { return Device::ScreenSize() / PixelsPerUnit(); }

std::optional<Mat4> Canvas::ToClipSpace() const {
    const Vec2 size = Device::ScreenSize() / PixelsPerUnit();
    return glm::ortho(0.0f, size.x, size.y, 0.0f);
}

Vec2 Canvas::FromScreen(Vec2 pixel) const {
    const std::optional<Mat4> matrix = ToClipSpace();
    if (!matrix) return nowhere;
    // Without depth, the way from the plane to the screen is a 3 x 3 matrix that can be turned round.
    const auto flat = [&](int column) { return Vec3((*matrix)[column].x, (*matrix)[column].y, (*matrix)[column].w); };
    const Vec2 screen = (pixel / Device::ScreenSize() * 2.0f - 1.0f) * Vec2(1, -1);
    const Vec3 point = glm::inverse(glm::mat3(flat(0), flat(1), flat(3))) * Vec3(screen, 1);
    return point.z > 0 ? Vec2(point) / point.z : nowhere;
}

Vec2 Canvas::ToScreen(Vec2 point) const {
    const Vec4 clip = ToClipSpace().value_or(Mat4(0)) * Vec4(point, 0, 1);
    return clip.w > 0 ? (Vec2(clip.x, -clip.y) / clip.w + 1.0f) / 2.0f * Device::ScreenSize() : nowhere;
}

float Canvas::SafeMargin() const {
    const Vec4 cutOut = Service<Device>().cutOut;
    if (PixelsPerUnit() == 0) return 0;
    return std::max(SideMargin, std::max(cutOut.x, cutOut.z) / PixelsPerUnit() + CutOutClearance);
}

void Canvas::Update() {
    static const StyleName mirrored = ":mirrored";
    Element& root = OwnElement();
    if (const std::string& present = Service<Texts>().Language(); present != language) {
        if (!language.empty()) Owner().ForEachInChildren<Text>([](Text& text) { text.FollowLanguage(); }, Among::All);
        language = present;
        root.Set(mirrored, Service<Texts>().IsRightToLeft());
    }
    if (const float margin = SafeMargin(); std::exchange(safeMargin, margin) != margin)
        Owner().ForEachInChildren<Element>([](Element& element) { element.AskForLayout(); }, Among::All);
    if (std::exchange(treeVersion, Object::TreeVersion()) != Object::TreeVersion()) root.FollowWholeTree();

    root.UpdateStyles({}, root.Has(mirrored), false);
    Layout(safeMargin).Arrange(root, {{0, 0}, SizeOf(root)});
}

Vec2 WorldCanvas::SizeOf(Element& root) const { return Layout(0).NaturalSize(root); }

std::optional<Mat4> WorldCanvas::ToClipSpace() const {
    const Camera* camera = Camera::Main();
    if (!camera) return std::nullopt;

    Quat rotation = facing == Facing::Fixed ? Owner().Rotation() : camera->Owner().Rotation();
    if (facing == Facing::CameraUpright) rotation = Euler(0, EulerAngles(rotation).y, 0);
    const Vec3 scale = Owner().WorldScale() * Vec3(metresPerUnit, -metresPerUnit, 1);
    const Vec2 pivot = OwnElement().Size() * OwnElement().CurrentStyle().box.pivot;
    return camera->ViewProjection() * glm::translate(Compose(Owner().Position(), rotation, scale), Vec3(-pivot, 0));
}

Canvases::Canvases() {
    Service<Pointers>();
    Service<UiRenderer>();
}

std::span<Canvas* const> Canvases::Sorted() {
    const auto rank = [](const Canvas* canvas) { return std::pair(canvas->PixelsPerUnit() > 0, canvas->order); };
    if (!std::ranges::is_sorted(live, {}, rank)) std::ranges::stable_sort(live, {}, rank);
    return live;
}

void Canvases::Run(Stage stage) {
    if (stage != Stage::Layout) return;
    for (Canvas* canvas : live) canvas->Update();
}

}  // namespace engine

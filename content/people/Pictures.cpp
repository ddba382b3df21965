// Portraits of the characters and the company's drivers, and the pictures of the two guides.
#include <algorithm>

#include "content/fleet/Items.h"
#include "content/kit/Studio.h"
#include "content/people/Cast.h"
#include "content/people/Names.h"
#include "content/people/Props.h"
#include "content/people/figure/Figure.h"
#include "content/people/moves/Moves.h"
#include "engine/object/Jobs.h"

namespace content::people {
namespace {

constexpr float ViewerAngle = -0.3f;  // radians from straight ahead

struct Framing {
    int width, height;
    vec3 middle;   // of the picture, on the average figure
    float metres;  // from its top to its bottom
};

vec3 Plaid(vec3 color, vec2 uv) {
    const vec2 band = glm::abs(glm::fract(uv / 0.078f) - 0.5f);
    const vec2 dark = 1.f - 0.42f * glm::step(band, vec2(0.16f));
    const bool isThread = std::abs(band.x - 0.34f) < 0.025f || std::abs(band.y - 0.34f) < 0.025f;
    return mix(color * dark.x * dark.y, vec3(0.72f, 0.66f, 0.52f), isThread ? 0.3f : 0);
}

// The studio is lit for paint and knows no cloth: this makes a person up for it.
void MakeUp(MeshPoint& point) {
    if (point.made == Made::Skin) point.color *= vec3(0.80f, 0.72f, 0.68f);
    if (point.made == Made::Spark) point.made = Made::Screen;
    if (point.made != Made::Plaid) return;
    point.made = Made::Paint;
    point.color = vec3(1);
}

// The studio shows the whole of a mesh. So the figure is cut to a cube, whose corners it is given to frame.
ImageData Shoot(Mesh figure, const Person& person, const Framing& framing) {
    constexpr float FieldOfView = 20;
    const float scale = Form(person).scale, half = framing.metres * 0.74f;
    figure.Move(0, At(-framing.middle) * Scaled(vec3(1 / scale)) * At(vec3(0), Degrees(-ViewerAngle)));
    Mesh seen = Take(figure, [&](const MeshPoint&, vec3 middle) {
        return glm::all(glm::lessThan(glm::abs(middle), vec3(half * 0.88f)));
    });
    std::ranges::for_each(seen.vertices, MakeUp);
    for (int corner = 0; corner < 8; corner++)
        seen.Point((vec3(corner & 1, corner >> 1 & 1, corner >> 2) * 2.f - 1.f) * half, Axis::Up, {});

    const float distance = std::sqrt(3.f) * half / std::tan(Radians(FieldOfView) / 2);
    const float cubeSeen = 2 * half * distance / (distance - half);
    const float shorterSide = framing.metres * float(std::min(framing.width, framing.height)) / float(framing.height);
    const vec3 cloth = Hex(person.wears.color);
    return Photograph(seen, {.width = framing.width,
                             .height = framing.height,
                             .from = Axis::Forward,
                             .fieldOfView = FieldOfView,
                             .fill = cubeSeen / shorterSide,
                             .gloss = 0,
                             .shadowBlur = 3.5f,
                             .wrap = [cloth](vec2 uv) { return Plaid(cloth, uv); }});
}

Posture FacingViewer(Posture pose) {
    pose.LookAt(Yaw(ViewerAngle) * vec3(0, 1.6f, 3), 0.15f, 0.4f);
    return pose;
}

Expression Posing(const Person& person) {
    return {.smile = person.face.smile, .open = person.face.smile > 0.75f ? 0.32f : 0, .gaze = ViewerAngle * 0.45f};
}

ImageData Portrait(const Mesh& figure, const Person& person, int size) {
    return Shoot(Posed(figure, person, FacingViewer(Idle(0)).local), person, {size, size, {0.012f, 1.625f, 0}, 0.56f});
}

void AddCharacter(Baking& baking, const Person& person, size_t number) {
    constexpr Posture (*stances[])(float) = {HandOnHip, ThumbUp, ShiftWeight};
    const Mesh figure = BuildFigure(person, Detail::Portrait, Posing(person));
    const Posture stance = FacingViewer(stances[number % std::size(stances)](2));
    baking.Add(person.id, Portrait(figure, person, 384));
    baking.Add(Concat(person.id, "_fullbody"),
               Shoot(Posed(figure, person, stance.local), person, {384, 704, {0.04f, 0.95f, 0}, 2.0f}));
}

void AddGuide(Baking& baking, const char* key, const Person& guide, const Mesh& tool, Posture pose) {
    pose.Hold(Left, pose.InFigure(Chest).position + vec3(-0.10f, -0.04f, 0.25f),
              HandAxes({0.8f, 0, 0.6f}, {-0.25f, 1, 0.15f}), {-0.25f, -1, -0.4f});
    pose = FacingViewer(pose);
    const Expression glad{.smile = 0.85f, .open = 0.45f, .browsUp = 0.4f, .gaze = ViewerAngle * 0.45f};
    const Skeleton skeleton = BuildSkeleton(guide);
    const JointPose hand = JointsOf(skeleton, pose.local)[JointOf(Hand, Left)];
    const JointPose fist = hand * JointPose{OnSide(Left, Fist) * skeleton.size};

    Mesh figure = Posed(BuildFigure(guide, Detail::Portrait, glad), guide, pose.local);
    figure.Add(tool, Compose(fist.position, fist.rotation));
    baking.Add(key, Shoot(figure, guide, {538, 800, {0.04f, 1.36f, 0}, 1.14f}));
}

void BakeCharacters(Baking& baking) {
    const std::span<const Person> characters = Characters();
    ParallelFor(int(characters.size()), [&](int i) { AddCharacter(baking, characters[size_t(i)], size_t(i)); });
    AddGuide(baking, ManagerPicture, Manager(), Clipboard(), Talk(0.55f));
    AddGuide(baking, MechanicPicture, Mechanic(), Spanner(), ThumbUp(0));
}

void BakeCompanyDrivers(Baking& baking) {
    ForEachItem("person", [&](const ItemRow& row) {
        if (row["class"] != "CompanyDriver") return;
        const Person driver =
            Stranger(uint32_t(NumberOf(row)), row["GenderType"] == "Female", row.Number("Age"), int(row.Number("kin")));
        baking.Add(row["picture"], Portrait(BuildFigure(driver, Detail::Bust, Posing(driver)), driver, 256));
    });
}

std::vector<std::string> PictureSources(std::vector<std::string> more = {}) {
    more.insert(more.end(), {"content/people/Pictures.cpp", "content/people/figure", "content/people/moves",
                             "engine/animation/Skeleton.cpp"});
    return WithKitSources(std::move(more));
}

RECIPE({.pack = "people-pictures", .sources = PictureSources(), .bake = BakeCharacters});
RECIPE({.pack = "company-drivers",
        .sources = PictureSources(ItemSources({"drivers.csv"})),
        .bake = BakeCompanyDrivers});

}  // namespace
}  // namespace content::people

// Bakes the cow with its three moves, which "idleId" and "walking" choose between.
#include "content/extras/cow/Cow.h"
#include "content/kit/ModelAssets.h"
#include "content/people/Names.h"
#include "engine/animation/AnimatorStates.h"

namespace content::cow {
namespace {

constexpr const char* Key = "Animals/Cow";
constexpr float FarFrom = 35;  // metres

MeshData Skinned(bool isFar) {
    MeshData data = ToMeshData(BuildBody(isFar));
    for (const Vertex& vertex : data.vertices) data.skin.push_back(WeightsAt(vertex.position));
    return data;
}

void BakeMoves(Baking& baking, const Skeleton& skeleton) {
    using enum AnimatorStates::Test;
    struct Move {
        const char* name;
        float seconds;
        void (*perform)(float, std::span<JointPose>);
        std::vector<AnimatorStates::Condition> when;
    };
    const Move moves[] = {{"gaze", 8, Gaze, {{"walking", IsClear}, {"idleId", Equal, 0}}},
                          {"graze", 8, Graze, {{"walking", IsClear}, {"idleId", Equal, 1}}},
                          {"walk", Stride / WalkingSpeed, Walk, {{"walking", IsSet}}}};
    AnimatorStates states{.parameters = {{"idleId"}, {"walking"}}};
    AnimatorStates::Layer& layer = states.layers.emplace_back();
    for (const Move& move : moves) {
        const std::string clip = Concat(Key, '/', move.name);
        baking.Add(clip,
                   AnimationClip::Record(skeleton, move.seconds, true, [&](float at, std::span<JointPose> joints) {
                       move.perform(at / move.seconds, joints);
                       return JointPose();
                   }));
        layer.states.push_back({move.name, {{clip}}});
        layer.transitions.push_back({.to = move.name, .conditions = move.when, .seconds = 0.7f});
    }
    baking.Add(Key, states);
}

void BakeCow(Baking& baking) {
    MeshData mesh = Skinned(false);
    mesh.AddLevel(Skinned(true), FarFrom);
    baking.AddBytes({MeshData::assetType, Key}, mesh.Encode(1.f / 4096));
    const Skeleton skeleton = BuildSkeleton();
    baking.Add(Key, skeleton);
    BakeMoves(baking, skeleton);

    TemplateObject cow{"Cow"};
    cow.Add("Animator").SetKey<Skeleton>("skeleton", Key).SetKey<AnimatorStates>("states", Key);
    cow.Add("SkinnedRenderer")
        .SetKey<MeshData>("mesh", Key)
        .Set("materials", std::vector<std::string>{people::PersonMaterial});
    cow.AddChild("Head");
    TemplateObject& shade = cow.AddChild("Shade");
    shade.basedOn = people::ShadeKey;
    shade.scale = {1.3f, 1, 2.8f};
    baking.Add(Key, Template(cow));
}

RECIPE({.pack = "animals",
        .sources = WithKitSources({"content/extras/cow", "content/people/figure/Clay.h",
                                   "content/people/figure/Clay.cpp", "content/people/Names.h", "engine/animation"}),
        .bake = BakeCow});

}  // namespace
}  // namespace content::cow

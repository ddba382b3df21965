#include "content/extras/cow/Cow.h"

#include "tests/support/TestEngine.h"

namespace content::cow {
namespace {

/// On the ground that passes below the cow.
Vec3 HoofAt(int leg, void (*move)(float, std::span<JointPose>), float played, float stride) {
    const Skeleton skeleton = BuildSkeleton();
    std::array<JointPose, JointCount> local, inFigure;
    std::ranges::transform(skeleton.joints, local.begin(), &Skeleton::Joint::rest);
    move(played, local);
    skeleton.ToFigure(local, inFigure);
    const JointPose hoof{LegNumber(leg).hoof - LegNumber(leg).middle};
    return (inFigure[size_t(FirstLeg + 2 * leg + 1)] * hoof).position + Axis::Forward * stride * played;
}

TEST(Cows, StandOnTwoHoovesAtLeastAndNoneOfThemSlides) {
    constexpr float Step = 0.01f, OnTheGround = 0.001f;
    for (const auto& [move, stride] : {std::pair(&Gaze, 0.f), {&Graze, 0.f}, {&Walk, Stride}}) {
        for (float played = 0; played < 1; played += Step) {
            int standing = 0;
            for (int leg = 0; leg < 4; ++leg) {
                const Vec3 now = HoofAt(leg, move, played, stride), next = HoofAt(leg, move, played + Step, stride);
                ASSERT_GT(now.y, -OnTheGround);
                if (std::max(now.y, next.y) > OnTheGround) continue;
                ASSERT_LT(glm::distance(now, next), 0.002f) << "leg " << leg << " at " << played;
                standing++;
            }
            ASSERT_GE(standing, 2) << played;
        }
    }
}

}  // namespace
}  // namespace content::cow

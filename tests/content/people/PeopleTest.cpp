#include "content/catalogue/items/ItemRows.h"
#include "content/people/Names.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Texture.h"
#include "tests/support/TestEngine.h"

namespace content::people {
namespace {

using namespace engine;

class PeopleTest : public testing::Test {
protected:
    template <class Asset>
    static bool IsBaked(const std::string& key) {
        return std::ranges::count(Service<Assets>().Keys<Asset>(key), key) == 1;
    }

    TestEngine engine;
};

TEST_F(PeopleTest, EverybodyInTheCatalogueHasModelAndPictures) {
    for (const ItemRow& row : ItemRowsOfClass("CompanyDriver"))
        EXPECT_TRUE(IsBaked<Texture>(row["picture"])) << row.where;
    for (const ItemRow& row : ItemRowsOfClass("Character")) {
        EXPECT_TRUE(IsBaked<Texture>(row["picture"])) << row.where;
        EXPECT_TRUE(IsBaked<Texture>(row["picture"] + "_fullbody")) << row.where;
        EXPECT_TRUE(row["recipe"] != "person" || IsBaked<Template>(row["id"])) << row.where;
    }
}

TEST_F(PeopleTest, EverybodyBlinksNowAndThenWhateverTheyDo) {
    for (const char* states :
         {OnFootStates, DrivingStates, PassengerStates, RoadsideStates, WorkerStates, GuideStates}) {
        Animator& animator = *InstantiateNow(FigureKey("character_keiko_006"))->Get<Animator>();
        animator.states = Service<Assets>().LoadNow<AnimatorStates>(states);
        const auto lids = [&] {
            return Angle(animator.JointInWorld("Head").rotation, animator.JointInWorld("Lids").rotation);
        };
        for (int blink = 0; blink < 2; blink++) {
            const double open = Time::Now();
            ASSERT_TRUE(engine.RunUntil([&] { return lids() > 50; })) << states;
            EXPECT_NEAR(Time::Now() - open, 4, 2) << states;
            engine.RunSeconds(0.25f);
            EXPECT_LT(lids(), 1) << states;
        }
    }
}

TEST_F(PeopleTest, AStandingFootDoesNotSlide) {
    struct Case {
        const char* id;
        bool runs;
        float from, to;  // phases between which the ball of the right foot is down
    };
    for (const Case& row : {Case{"character_keiko_006", false, 0.15f, 0.45f},
                            {"character_viktor_011", false, 0.15f, 0.45f},
                            {"character_keiko_006", true, 0.08f, 0.25f}}) {
        Animator& animator = *InstantiateNow(FigureKey(row.id))->Get<Animator>();
        animator.applyRootMotion = true;
        animator.SetFloat("Speed", 1);
        animator.SetBool("isSprinting", row.runs);
        ASSERT_TRUE(engine.RunUntil([&] { return animator.StatePhase() > 1 + row.from; }));
        const Vec3 ball = animator.JointInWorld("RightToes").position;
        ASSERT_TRUE(engine.RunUntil([&] { return animator.StatePhase() > 1 + row.to; }));
        EXPECT_GT(ball.z, 1) << row.id;
        EXPECT_NEAR(animator.JointInWorld("RightToes").position.z, ball.z, 0.015f) << row.id;
    }
}

}  // namespace
}  // namespace content::people

#include "game/economy/PF_Content.h"
#include "samples/backend/PF_Serializer.h"
#include "tests/game/support/RunningGame.h"

namespace game {
namespace {

TEST(Authoring, PrintsWhatTheLoaderReadsAndWritesEveryCareerMission) {
    RunningGame game;
    game.PlayUntilMenu();

    PF_Serializer::Run("ContentTalentTest");
    const std::string line = game.log.lines.back();
    PF_Content loader;
    loader.MapTitleData({{"Talent", line.substr(line.find('{'))}});
    EXPECT_EQ(loader.contentTalent->talentList.size(), 6u);
    EXPECT_EQ(loader.contentTalent->talentList[0]->bonusTalentList[5]->PriceBonus, 0.2f);

    const TemporaryFolder folder;
    PF_Serializer::ContentAllCareerMissionTest(folder.path / "missions.txt");
    ProfileCareerMission written;
    std::string text;
    std::getline(std::ifstream(folder.path / "missions.txt"), text);
    ASSERT_TRUE(FromJson(text, written));
    ASSERT_EQ(written.careerMissionList.size(), 37'206u);
    EXPECT_EQ(written.careerMissionList.front()->MissionId, "career_mission_moscow_bucharest_0");
    EXPECT_EQ(written.careerMissionList.back()->MissionId, "career_mission_istanbul_strasbourg_0");
    EXPECT_THROW(PF_Serializer::ContentAllCareerMissionTest(folder.path / "nowhere" / "missions.txt"), InputError);
}

}  // namespace
}  // namespace game

#include "server/rules/Profile.h"

#include "records/rules/Needs.h"
#include "records/rules/PlainText.h"
#include "server/rules/Driving.h"
#include "server/rules/Grants.h"
#include "server/rules/Rewards.h"
#include "server/rules/Trucks.h"

namespace server {

using namespace std::chrono;

namespace {

constexpr size_t LongestNewsText = 64;
constexpr size_t MostNewsValues = 8;
constexpr int MostNewsPerMinute = 30;
constexpr size_t NewsKept = 200;

Owned& GrantUnlessOwned(Call& call, const Goods& goods) {
    Owned* owned = call.player.FindItem(goods.ItemId);
    return owned ? *owned : GrantItem(call, goods);
}

/// The record of an owned item, as the client would build it.
template <class Record>
Shared<Record> RecordOf(const Owned& item) {
    return New<Record>(item.ItemId(), item.Id(), item->DisplayName, item->CustomData);
}

int PointsSpent(const Player& player) {
    int spent = 0;
    for (const auto& talent : player.talents->talentList) spent += talent->TalentLevel;
    return spent;
}

void WearLogo(Player& player, const Owned& logo) {
    player.general.Edit().CompanyLogoId = logo.Id();
    player.company.Edit() = {player.general->CompanyName, logo.Id()};
}

void CheckChoices(Call& call, const ProfileDataDefaultRequest& request) {
    const Content& content = call.content;
    Require(content.PriceIn("store_create_character", request.CharacterItemId).has_value(), Why::Unknown);
    Require(HasLengthOfName(PlainText(request.profileGeneral->CompanyName, LongestName)), Why::Limit);
    const Place& home = content.CityOfOffice(request.CompanyOfficeItemId);
    Require(home.city == request.profileGame->CurrentCity, Why::State);
    const TruckModel& favourite = content.TruckOf(request.profileGeneral->FavoriteTuckId);
    Require(&favourite == &content.StarterTruck(home.region) || call.player.FindItem(favourite.id), Why::NotOwned);
}

void WriteStartingRecords(Call& call, const ProfileDataDefaultRequest& request, const Place& home) {
    Player& player = call.player;
    ProfileGeneral& general = player.general.Edit() = *request.profileGeneral;
    general.ProfileState = ProfileState::Tutorial;
    general.TutorialState = TutorialState::QuickMission;
    general.CompanyName = PlainText(general.CompanyName, LongestName);

    ProfileGame& game = player.game.Edit() = *request.profileGame;
    for (const NeedRule& need : NeedRules) game.*need.level = 0;
    game.spawnPointData = SoundPoses(*game.spawnPointData, {});
    if (!call.content.IsCellOrNone(game.CurrentPart)) game.CurrentPart = home.cell;
    if (game.CurrentGarage == CityType::None) game.CurrentGarage = home.city;

    player.time.Edit().vantTimeData = Share(call.content.economy.startingGameTime);
    player.talents.Edit() = StartingTalents(call.Title());
    player.achievements.Edit() = {};
    player.exploredMap.Edit() = {};
    player.dailyLogin.Edit();
    player.vip.Edit();
    player.ads.Edit();
    player.follows.Edit();
    player.news.Edit();
    player.bundles.Edit();
    player.notes.Edit().homeCity = home.city;
}

void FoundCompany(Call& call, const ProfileDataDefaultRequest& request) {
    Player& player = call.player;
    const Content& content = call.content;
    const Place& home = content.CityOfOffice(request.CompanyOfficeItemId);
    WriteStartingRecords(call, request, home);

    ProfileGeneral& general = player.general.Edit();
    general.CharacterId = GrantUnlessOwned(call, content.GoodsOf(request.CharacterItemId, ItemClass::Character)).Id();
    general.SelectedTruckInstanceId = GrantUnlessOwned(call, content.GoodsOf(general.FavoriteTuckId)).Id();
    WearLogo(player, GrantItem(call, content.GoodsOf(request.CompanyLogoItemId, ItemClass::CompanyLogo)));
    GrantUnlessOwned(call, content.OfficeIn(home.city));
    GrantUnlessOwned(call, content.TicketFor(home.region));

    for (const VantCurrency& money : content.economy.startingMoney) player.Credit(money);
    for (const Stat stat : ValuesOf<Stat>()) player.Count(stat, 0);
    // The starting talent's point comes on top of the first level's.
    player.Count(Stat::SkillPoint,
                 PointsSpent(player) + AtLevel(call.Title().ExperienceRule.skillPointRuleList, 1).Value);
}

ProfileDataResponse ProfileReply(Call& call) {
    Player& player = call.player;
    const Place& home = call.content.City(player.notes->homeCity);
    const Owned& character = player.Own(player.general->CharacterId, ItemClass::Character);
    return {player.general->ProfileState,
            Share(*player.time),
            Share(*player.talents),
            Share(*player.achievements),
            New<ProfileStatistics>(player.Statistic(Stat::Experience), player.Statistic(Stat::PassExperience),
                                   player.Statistic(Stat::SkillPoint), player.Statistic(Stat::VIPLevel)),
            Share(TruckReply(call, player.Own(player.general->SelectedTruckInstanceId, ItemClass::Truck))),
            Share(*player.vip),
            Share(*player.dailyLogin),
            New<InventoryCharacter>(character.ItemId(), character.Id()),
            RecordOf<InventoryCompanyLogo>(player.Own(player.general->CompanyLogoId, ItemClass::CompanyLogo)),
            RecordOf<InventoryCompanyOffice>(*player.FindItem(call.content.OfficeIn(home.city).ItemId)),
            RecordOf<InventoryRegionTicket>(*player.FindItem(call.content.TicketFor(home.region).ItemId))};
}

std::string NewsKey(std::string_view key) {
    Require(key.starts_with("news_") && key == PlainText(key, LongestNewsText), Why::Limit);
    return std::string(key);
}

}  // namespace

ProfileTalent StartingTalents(const TitleData& title) {
    ProfileTalent talents;
    for (const auto& talent : title.Talent.talentList)
        talents.talentList.push_back(New<ProfileTalentData>(talent->talentType, StartingLevel(talent->talentType)));
    return talents;
}

void CreateSeededPlayer(Call& call, const SeededPlayer& seeded) {
    Player& player = call.player;
    player.EditAccount().displayName = seeded.name;
    player.Count(Stat::Experience, seeded.experience);
    Owned& truck = GrantItem(call, call.content.GoodsOf(seeded.truck));
    for (const std::string& part : seeded.parts) FitNewPart(call, truck, call.content.GoodsOf(part), seeded.rimColour);
    const Owned& character = GrantItem(call, call.content.GoodsOf(seeded.character));
    GrantItem(call, call.content.GoodsOf(seeded.office));
    player.general.Edit() = {ProfileState::Done, TutorialState::Done, character.Id(), seeded.truck, truck.Id(), "",
                             seeded.name};
}

OnLoginDataResponse OnLogin(Call& call, const OnLoginDataRequest&) {
    if (call.player.dailyLogin.CanEdit()) call.player.dailyLogin.Edit().lastLoginTime = VantTimeData::From(call.now);
    SettleGoods(call);
    RemoveStaleBoosts(call);
    call.player.receipts.RemoveIf(
        [&](auto&, const Receipt& receipt) { return call.now - receipt.time > ReceiptLifetime; });
    call.player.drives.RemoveIf(
        [&](auto&, const Drive& drive) { return drive.left && call.now - *drive.left > ReceiptLifetime; });
    return {Share(*call.player.dailyLogin)};
}

ProfileDataResponse CreateProfile(Call& call, const ProfileDataDefaultRequest& request) {
    if (!call.player.HasProfile()) {
        CheckChoices(call, request);
        FoundCompany(call, request);
        SettleGoods(call);
    }
    return ProfileReply(call);
}

ProfileDataResponse AddNews(Call& call, const NewsDataRequest& request) {
    const auto isRecent = [&](const Shared<VantNews>& news) {
        return abs(call.now - news->TimeData->ToDateTime()) < minutes(1);
    };
    Require(std::ranges::count_if(call.player.news->newsList, isRecent) < MostNewsPerMinute, Why::Limit);
    Require(request.CustomData.size() <= MostNewsValues, Why::Limit);

    VantNews news{"news_" + call.directory.NewInstanceId(),
                  NewsKey(request.TitleId),
                  NewsKey(request.MessageId),
                  NewsKey(request.SenderId),
                  NewsState::Unread,
                  VantTimeData::From(call.now)};
    for (const auto& [key, value] : request.CustomData) {
        Require(Utf16Length(key) <= LongestNewsText && Utf16Length(value) <= LongestNewsText, Why::Limit);
        news.CustomData[PlainText(key)] = PlainText(value);
    }
    auto& inbox = call.player.news.Edit().newsList;
    inbox.push_back(Share(std::move(news)));
    if (inbox.size() > NewsKept) inbox.erase(inbox.begin(), inbox.end() - NewsKept);
    return {};
}

ProfileDataResponse ReadNews(Call& call, const NewsDataReadRequest& request) {
    const std::set<String> read(request.readList.begin(), request.readList.end());
    for (const Shared<VantNews>& news : call.player.news.Edit().newsList)
        if (read.contains(news->NewsId)) news->NewsState = NewsState::Read;
    return {};
}

FollowUsDataResponse FollowUs(Call& call, const FollowUsDataRequest& request) {
    const auto isThatPlatform = [&](const auto& entry) { return entry.SocialMediaType == request.SocialMediaType; };
    const auto& rule = Found(FirstWhere(call.Title().SocialMediaFollow.socialMediaFollowRuleList, isThatPlatform));
    if (!FirstWhere(call.player.follows->ProfileSocialMediaDataList, isThatPlatform)) {
        call.player.follows.Edit().ProfileSocialMediaDataList.push_back(
            New<ProfileSocialMediaData>(rule.SocialMediaType, true));
        for (const auto& money : rule.prizeList) call.player.Credit(*money);
    }
    return {{}, call.player.follows->ProfileSocialMediaDataList};
}

ProfileTalentResponse RaiseTalent(Call& call, const ProfileTalentLevelUpgradeRequest& request) {
    Player& player = call.player;
    const ContentTalentData& rule =
        call.content.Talent(ParseEnum<TalentType>(request.TalentId).value_or(TalentType::None));
    const int level = player.TalentLevel(rule.talentType) + 1;
    Require(level <= rule.MaxLevel, Why::HighestTalent);
    Require(
        player.Statistic(Stat::SkillPoint) - PointsSpent(player) >= AtLevel(rule.upgradeTalentList, level).SkillPoint,
        Why::Points);
    const auto isThatTalent = [&](const ProfileTalentData& each) { return each.TalentType == rule.talentType; };
    Found(FirstWhere(player.talents.Edit().talentList, isThatTalent)).TalentLevel = level;
    return {Share(*player.talents)};
}

ProfileTalentResponse SelectCharacter(Call& call, const ProfileTalentLevelUpgradeRequest& request) {
    const Owned& character = call.player.Own(request.TalentId, ItemClass::Character);
    call.player.general.Edit().CharacterId = character.Id();
    return {Share(*call.player.talents)};
}

ProfileCompanyLogoSelectResponse SelectLogo(Call& call, const ProfileCompanyLogoSelectRequest& request) {
    const Goods& chosen = call.content.GoodsOf(request.ItemId, ItemClass::CompanyLogo);
    const std::string oldId = call.player.general->CompanyLogoId;
    call.player.Remove(Found(call.player.Find(oldId, ItemClass::CompanyLogo), Why::State));
    const Owned& logo = GrantItem(call, chosen);
    WearLogo(call.player, logo);
    return {RecordOf<InventoryCompanyLogo>(logo), oldId};
}

ProfileDailyLoginDataResponse GetDailyLogin(Call& call, const DailyLoginDataRequest&) {
    return {call.player.dailyLogin->DailyLoginCount, call.player.dailyLogin->lastLoginTime};
}

DeleteAccountDataResponse DeleteAccount(Call& call, const DeleteAccountDataRequest& request) {
    Require(request.ClientSessionTicket == call.ticket, Why::Session);
    call.player.deleted = true;
    return {call.player.id};
}

}  // namespace server

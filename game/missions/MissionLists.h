// The three lists of offers, each beside the map.
//
// game/missions holds the screens from the choice of a load to its pay:
//
//   ModeSelection.h        the ways to play, and the special roads
//   MissionLists.h         these; MissionRow is their row, MissionWords.h their wording
//   StoredMissionPopUps.h  going on with a mission that is under way, or giving it up
//   TravelMaps.h           free drive and fast travel; TravelPopUps.h and TruckChoice.h are what they ask
//   TowPopUps.h            the two tows
//   TravelDeliveryPanel    how to park
//   MissionCompletePanel   the pay slip; MissionCompleteAnimations brings it in
//
// They show the profile's caches and raise events. What these set going is in game/backend/Routes.cpp.
#pragma once

#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Pages.h"
#include "records/player/MissionOffers.h"

namespace game {

class CareerMissionFastTravelPopUpPanel;
class ContinueMissionPopUpPanel;
class MapPanel;

class MissionListPanel : public VantPanel {
protected:
    using Offers = List<Shared<MissionData>>;

    /// What sets one list apart from the others.
    struct Kind {
        MissionType type;
        Event<>& show;
        Event<Shared<MissionData>>& select;
        Event<>& clearMap;
        bool choosesFirst;  // by itself, in the menu
    };

    explicit MissionListPanel(Kind kind) : kind(kind) {}

    void Enabled() override;
    void Frame() override;
    virtual const Offers& Cached() const = 0;
    virtual void Open();
    virtual void Refresh();
    /// The offer that is lit now, or none.
    virtual void Take() {}
    /// With an offer chosen, and no mission in the way.
    virtual void StartMission() = 0;
    virtual void Leave();
    void Rebuild();

    Ref<MapPanel> mapPanel;
    Ref<ListView> offerList;
    Ref<Button> backButton, startButton, refreshMissionButton;
    Ref<Text> currentDayText, currentTimeText;
    Ref<Text> lockedNote;
    Ref<ContinueMissionPopUpPanel> continueMissionPopUpPanel;
    FIELDS(MissionListPanel, mapPanel, offerList, backButton, startButton, refreshMissionButton, currentDayText,
           currentTimeText, lockedNote, continueMissionPopUpPanel)

    Shared<MissionData> selectedMissionData;
    bool refreshingMissionList = false;

private:
    void FollowTime();
    bool IsLocked(const MissionData& offer) const;
    void SelectThisMission(int row);
    void Back();

    const Kind kind;
    Offers listed;  // as the rows show them: the cache may change first
    std::string shownTime;
    bool isOpen = false;
};

class QuickMissionPanel final : public MissionListPanel {
public:
    QuickMissionPanel();

private:
    const Offers& Cached() const override;
    void Open() override;
    void StartMission() override;
};

/// For the player's own truck: the chosen offer is shown as its route or as its trailer.
class OwnTruckMissionPanel : public MissionListPanel {
protected:
    using MissionListPanel::MissionListPanel;

    void Enabled() override;
    void Open() override;
    void Refresh() override;
    void Take() override;
    void Leave() override;

    Ref<TabBar> views;
    Ref<Toggle> trailerBtn;
    Ref<Image> trailerRawImage;
    MORE_FIELDS(OwnTruckMissionPanel, MissionListPanel, views, trailerBtn, trailerRawImage)

private:
    void ShowView();
};

class CareerMissionPanel final : public OwnTruckMissionPanel {
public:
    CareerMissionPanel();

private:
    const Offers& Cached() const override;
    void Open() override;
    void Take() override;
    void StartMission() override;

    Ref<CareerMissionFastTravelPopUpPanel> careerMissionFastTravelPopUpPanel;
    MORE_FIELDS(CareerMissionPanel, OwnTruckMissionPanel, careerMissionFastTravelPopUpPanel)
};

class SpecialMissionPanel final : public OwnTruckMissionPanel {
public:
    SpecialMissionPanel();

private:
    const Offers& Cached() const override;
    void Open() override;
    void StartMission() override;
};

}  // namespace game

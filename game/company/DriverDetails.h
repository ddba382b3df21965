// One hired driver, and the five pages that lead from there: office, truck, training, firing and life story.
#pragma once

#include "engine/ui/widgets/Bar.h"
#include "game/company/CompanyPieces.h"
#include "game/ui/ScreenRoot.h"

namespace game {

/// The pages, of which one is shown at a time.
class CompanyDriversRootPanel : public ScreenRoot {
protected:
    Ref<UIGroup> detailsPanel, changePanel, firedPanel, upgradePanel, trucksSelectPanel, historyPanel;
    FIELDS(CompanyDriversRootPanel, detailsPanel, changePanel, firedPanel, upgradePanel, trucksSelectPanel,
           historyPanel)
};

class CompanyDriversDetailsPanel final : public CompanyDriversRootPanel {
    void Enabled() override;
    void ShowCompanyDriversDetailsPanel(const Company::Driver& shown);
    void ShowPerson(const EconomyCompanyDriver& entry);
    void ShowWork();
    void Turn(const Ref<UIGroup>& page);
    /// To the next thing that a job wants, and then to the jobs.
    Routine LeadOn();
    void Back();

    Ref<Object> leftPanel, ageField, leftWageField, upgradedImage;
    Ref<Element> driverBackground;
    Ref<Image> driverImage, truckImage;
    Ref<DriverClassChip> classText;
    Ref<Text> nameText, ageText, totalDistanceText, officeText, truckText, statusText;
    Ref<PriceTag> leftWageText;
    Ref<PriceLine> wageText;
    Ref<Bar> performanceBar;
    Ref<Button> backButton, changeButton, upgradeButton, selectButton, firedButton, historyButton;
    MORE_FIELDS(CompanyDriversDetailsPanel, CompanyDriversRootPanel, leftPanel, ageField, leftWageField, upgradedImage,
                driverBackground, driverImage, truckImage, classText, nameText, ageText, totalDistanceText, officeText,
                truckText, statusText, leftWageText, wageText, performanceBar, backButton, changeButton, upgradeButton,
                selectButton, firedButton, historyButton)

    Company::Driver driver;
    bool isForJob = false;  // the page came up for a driver who lacks something, and not by its button
    RoutineHandle leadingOn;
};

class CompanyDriversOfficeChangePanel final : public VantPanel {
    void Enabled() override;
    void ShowCompanyDriversOfficeChangePanel(const Company::Driver& shown);
    void ShowChosenOffice();
    void Confirm();

    Ref<OfficeChoice> garagesDropdown;
    Ref<Image> officeImage;
    Ref<Button> confirmButton;
    FIELDS(CompanyDriversOfficeChangePanel, garagesDropdown, officeImage, confirmButton)

    Company::Driver driver;
};

/// No truck, or one of the driver's office that nobody drives. A tap sends at once.
class CompanyDriversTrucksPanel final : public VantPanel {
    void Enabled() override;
    void ShowCompanyDriversTrucksPanel(const Company::Driver& shown);
    void CompanyDriverTruckSelect(const std::string& driverInstanceId, const std::string& truckInstanceId);

    Ref<RowList> tiles;
    Ref<Text> noneFreeText;
    FIELDS(CompanyDriversTrucksPanel, tiles, noneFreeText)

    Company::Driver driver;
};

/// One bonus, now and at the next level.
class CompanyDriverSkillPrefab final : public Widget {
public:
    void Set(const CompanyDriverBonusData& current, const CompanyDriverBonusData& next, int index);

private:
    Ref<Text> skillNameText, oldSkillPercentText, newSkillPercentText;
    FIELDS(CompanyDriverSkillPrefab, skillNameText, oldSkillPercentText, newSkillPercentText)
};

class CompanyDriversUpgradePanel final : public PaidQuestion {
    void Enabled() override;
    void ShowCompanyDriversUpgradePanel(const Company::Driver& shown);
    void ShowBonuses();
    bool Confirm(const VantCurrency& price) override;
    void Cancel() override;

    Ref<Text> headerNameText;
    Ref<DriverClassChip> headerClassText;
    Ref<RowList> bonuses;
    MORE_FIELDS(CompanyDriversUpgradePanel, PaidQuestion, headerNameText, headerClassText, bonuses)

    Company::Driver driver;
};

class CompanyDriversFiredPanel final : public VantPanel {
    void Enabled() override;
    void ShowCompanyDriversFiredPanel(const Company::Driver& shown);

    Ref<Text> headerNameText;
    Ref<DriverClassChip> headerClassText;
    Ref<Button> confirmButton, cancelButton;
    FIELDS(CompanyDriversFiredPanel, headerNameText, headerClassText, confirmButton, cancelButton)

    Company::Driver driver;
};

class CompanyDriversHistoryPanel final : public VantPanel {
    void Enabled() override;
    void ShowCompanyDriversHistoryPanel(const Company::Driver& driver);

    Ref<Element> driverBackground;
    Ref<Image> driverImage;
    Ref<Text> driverFirstNameText, driverLastNameText, driverBirthText, driverPhoneText, driverMailText,
        driverExperienceText, driverEducationText, driverSkillsText;
    FIELDS(CompanyDriversHistoryPanel, driverBackground, driverImage, driverFirstNameText, driverLastNameText,
           driverBirthText, driverPhoneText, driverMailText, driverExperienceText, driverEducationText,
           driverSkillsText)
};

}  // namespace game

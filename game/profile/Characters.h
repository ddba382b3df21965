// The shop's tab of drivers: a card for each, which turns over to its skills, and the turned one at full height.
#pragma once

#include "engine/ui/widgets/RowList.h"
#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Money.h"
#include "records/catalogue/Catalogue.h"

namespace game {

/// A class has its name and its colour. The screen holds the colours, and shows white for any other class.
struct CharacterClassColorHelper {
    static void ShowClass(CharacterClassType shown, Element& coloured, Text& name);
};

class CharacterSkillPrefab final : public Component {
public:
    void Set(const CharacterSkill& skill);

private:
    Ref<Image> skillImage;
    Ref<Text> skillNameText, skillBoostPercentage;
    std::string wording;  // what the key of the name ends in
    FIELDS(CharacterSkillPrefab, skillImage, skillNameText, skillBoostPercentage, wording)
};

/// Its element is :on while it shows its back.
class CharacterButton final : public Widget {
public:
    void Set(const EconomyCharacter& character);
    /// Half way it asks for its character to be shown.
    void TurnOver() { Restart(turning, Turn(true)); }
    void TurnBack() { Restart(turning, Turn(false)); }
    bool IsTurning() const { return turning.IsRunning(); }
    /// At once.
    void Lay(bool turnedOver);

    std::string ItemId;

private:
    void SetActiveBackground(bool back) { OwnElement().Set(state::on, back); }
    Routine Turn(bool over);

    Ref<Object> card;
    Ref<Image> frontCharacterImage, backCharacterImage;
    Ref<Text> characterLevelText, characterNameText;
    Ref<RowList> characterSkillContentParent;
    FIELDS(CharacterButton, card, characterLevelText, frontCharacterImage, characterNameText, backCharacterImage,
           characterSkillContentParent)

    RoutineHandle turning;
};

class CharacterPanel final : public VantPanel {
    void Enabled() override;
    void ShowCharacterPanel();
    void Pick(int index);
    void SetCharacterVisual(const std::string& itemId);
    void ShowDetails(const EconomyItem<EconomyCharacter>& entry);
    void ShowAction();
    void SetPreviousCharacterButton();
    void Buy();
    void Select(const std::string& itemId);
    void CheckOwnedCharacters();

    Ref<RowList> characterContentParent, skillDetails;
    Ref<Image> characterImage;
    Ref<Text> shownNameText, characterBirthDateText, characterStoryText, characterBadgeText;
    Ref<Element> characterBadgeImage;
    Ref<PriceLine> characterPriceText;
    Ref<Button> buyButton, _selectButton;
    Ref<Object> _activeText;
    float scaleValue = 1;
    float scaleDuration = 0.3f;  // seconds
    FIELDS(CharacterPanel, characterContentParent, skillDetails, characterImage, shownNameText, characterBirthDateText,
           characterStoryText, characterBadgeText, characterBadgeImage, characterPriceText, buyButton, _selectButton,
           _activeText, scaleValue, scaleDuration)

    Ref<CharacterButton> previousCharacterButton;  // the one that is turned over
    std::string _selectedCharacterItemId;
    std::string wantedItemId;  // Buy was pressed for it; it takes the wheel once it is owned
    bool _isBuyingCharacter = false;
};

}  // namespace game

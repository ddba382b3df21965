// The inbox, unread letters first. Those that were opened are reported to the backend when it closes.
#pragma once

#include "game/ui/VantPanel.h"
#include "game/ui/widgets/Pages.h"
#include "records/player/Profile.h"

namespace game {

class MailSelectionButton final : public Widget {
public:
    void Set(const VantNews& news, bool isOpen);

private:
    Ref<Toggle> selectButton;
    Ref<Text> mailSubject, mailSender;
    FIELDS(MailSelectionButton, selectButton, mailSubject, mailSender)
};

class MailPanel final : public VantPanel {
    void Enabled() override;

    void ShowMailPanel();
    void SelectMail(const Shared<VantNews>& news);
    void FillList(const Shared<VantNews>& open);
    void Close();

    Ref<Button> backButton;
    Ref<ListView> mails;
    Ref<Object> letter, noLetter;
    Ref<Text> senderText, subjectText, messageText;
    FIELDS(MailPanel, backButton, mails, letter, noLetter, senderText, subjectText, messageText)

    std::vector<Shared<VantNews>> listed;
    List<String> readList;  // opened in this visit, and unread before
};

}  // namespace game

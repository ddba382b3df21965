#include "game/ui/widgets/Pages.h"

namespace game {

REGISTER_COMPONENT(TabBar);
REGISTER_COMPONENT(ListView);

void TabBar::Enabled() {
    Listen<&TabBar::Switch>(tabs->chosen);
    if (Open() >= 0) switcher.JumpTo(pages.at(Open()));
}

void TabBar::Switch(int index) {
    switcher.SwitchTo(pages.at(index));
    opened.Raise(index);
}

void ListView::ShowLoading() {
    rows->Resize(0);
    Show(true);
}

void ListView::Show(bool loading) {
    whileLoading->SetActive(loading);
    whileEmpty->SetActive(!loading && rows->Count() == 0);
}

}  // namespace game

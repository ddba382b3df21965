// The proving ground's switches for lights and cab. They raise the events of a real drive, and show the truck's state.
#include "content/sky/Weathers.h"
#include "engine/device/Input.h"
#include "engine/ui/Ui.h"
#include "game/core/events/GamePlay.h"
#include "game/core/events/UIGamePlay.h"
#include "game/gameplay/GameplayManager.h"
#include "game/vehicle/Circumstances.h"
#include "game/vehicle/cab/InteriorSystem.h"
#include "game/vehicle/lights/LightsController.h"
#include "game/vehicle/physics/MTC_CarControllerV3.h"
#include "game/world/EnvironmentManagerGame.h"
#include "game/world/HitchHikingPerson.h"

namespace game {

using namespace Vant::Events;

namespace {

constexpr WeatherCondition Weathers[] = {WeatherCondition::Sunny, WeatherCondition::Rainy, WeatherCondition::Snowy,
                                         WeatherCondition::Foggy};
constexpr Color Moods[] = {InteriorSystem::NoLight, Color::Hex(0xFFB060), Color::Hex(0x3C8CFF), Color::Hex(0xFF3040),
                           Color::Hex(0x40E0A0)};
constexpr Vec2 MirrorAims[] = {{0, 0}, {-0.7f, 0}, {0, -0.9f}, {0.7f, 0}};
constexpr Vec2 SeatHeights[] = {{0, 0}, {0, 0.4f}, {0, -0.4f}};
constexpr float Dirts[] = {0, 0.5f, 2, 4};

/// Gives the next of its values at each call, from the second on and round again.
auto Cycle(const auto& values, auto use) {
    return [&values, use, next = size_t(0)]() mutable { use(values[++next % std::size(values)]); };
}

template <class T>
T* OnTruck() {
    return PlayerTruck() ? PlayerTruck()->Owner().Get<T>() : nullptr;
}

void PressHazard() {
    const auto* lights = OnTruck<LightsController>();
    UIGamePlay::SignalHazardOnOff.Raise(lights && lights->tempSignalStatus == SignalLightStatus::on);
    UIGamePlay::SignalOnOff.Raise(SignalLightStatus::off);
}

void AnnounceWeather() { GamePlay::WeatherChanged.Raise(EnvironmentManagerGame::Instance->currentWeatherCondition); }

void SetWeather(WeatherCondition weather) {
    EnvironmentManagerGame& environment = *EnvironmentManagerGame::Instance;
    environment.currentWeatherCondition = weather;
    content::ShowWeather(*environment.skyMain, NameOf(weather));
    AnnounceWeather();
}

}  // namespace

class CabSwitches final : public Component {
    struct Switch {
        Key key;
        Ref<Button> button;
        std::function<void()> press;
    };

    void Created() override;
    void Enabled() override { Listen<&CabSwitches::RenewRain>(UIGamePlay::ChangedCamera); }
    void Frame() override;

    std::vector<Switch> MakeSwitches();
    void Show(const LightsController& lights, const InteriorSystem& cab) const;
    /// The cab looks at the camera only when the weather changes, and here it never does by itself.
    void RenewRain() { AnnounceWeather(); }
    Routine Wash();
    void SwitchPassenger();

    Ref<Button> leftButton, hazardButton, rightButton, lightButton, flashButton, wiperButton, weatherButton;
    Ref<Button> drawerButton, leftWindowButton, rightWindowButton, blindButton, moodButton, washerButton;
    Ref<Button> leftMirrorButton, rightMirrorButton, seatButton, passengerButton, dirtButton;
    Ref<Object> drawer;
    FIELDS(CabSwitches, leftButton, hazardButton, rightButton, lightButton, flashButton, wiperButton, weatherButton,
           drawerButton, leftWindowButton, rightWindowButton, blindButton, moodButton, washerButton, leftMirrorButton,
           rightMirrorButton, seatButton, passengerButton, dirtButton, drawer)

    std::vector<Switch> switches;
    RoutineHandle washing;
    int passengers = 0;
};

REGISTER_COMPONENT(CabSwitches);

std::vector<CabSwitches::Switch> CabSwitches::MakeSwitches() {
    using namespace UIGamePlay;
    return {
        {Key::Q, leftButton, [] { SignalLeft.Raise(SignalLightStatus::left); }},
        {Key::H, hazardButton, PressHazard},
        {Key::X, rightButton, [] { SignalRight.Raise(SignalLightStatus::right); }},
        {Key::L, lightButton, [] { ShortLight.Raise(); }},
        {Key::F, flashButton, [] { Blink.Raise(); }},
        {Key::V, wiperButton, [] { WiperStartStop.Raise(); }},
        {Key::Y, weatherButton, Cycle(Weathers, SetWeather)},
        {Key::O, drawerButton, [this] { drawer->SetActive(!drawer->IsActiveSelf()); }},
        {Key::B, washerButton, [this] { Restart(washing, Wash()); }},
        {Key::Digit1, leftWindowButton, [] { LeftWindow.Raise(); }},
        {Key::Digit2, rightWindowButton, [] { RightWindow.Raise(); }},
        {Key::Digit3, blindButton, [] { SunVisor.Raise(); }},
        {Key::Digit4, moodButton, Cycle(Moods, [](Color color) { RGBLight.Raise(color); })},
        {Key::Digit5, leftMirrorButton, Cycle(MirrorAims, [](Vec2 aim) { lMirrorRotate.Raise(aim); })},
        {Key::Digit6, rightMirrorButton, Cycle(MirrorAims, [](Vec2 aim) { rMirrorRotate.Raise(aim); })},
        {Key::Digit7, seatButton, Cycle(SeatHeights, [](Vec2 height) { seatPosition.Raise(height); })},
        {Key::Digit8, passengerButton, [this] { SwitchPassenger(); }},
        {Key::Digit9, dirtButton, Cycle(Dirts, [](float dirt) { GameplayManager::Instance->dirt = dirt; })},
    };
}

void CabSwitches::Created() {
    switches = MakeSwitches();
    for (Switch& one : switches) one.button->onClick.Replace([&one] { one.press(); });
}

void CabSwitches::Frame() {
    const auto* lights = OnTruck<LightsController>();
    const auto* cab = OnTruck<InteriorSystem>();
    if (!lights || !cab) return;
    for (const Switch& one : switches)
        if (Service<Input>().WasPressed(one.key)) one.press();
    Show(*lights, *cab);
}

void CabSwitches::Show(const LightsController& lights, const InteriorSystem& cab) const {
    const std::pair<const Ref<Button>&, bool> states[] = {
        {leftButton, lights.tempSignalStatus == SignalLightStatus::left},
        {hazardButton, lights.tempSignalStatus == SignalLightStatus::on},
        {rightButton, lights.tempSignalStatus == SignalLightStatus::right},
        {lightButton, lights.status != FrontLightStatus::offLight},
        {flashButton, lights.status == FrontLightStatus::longLight},
        {wiperButton, cab.started},
        {drawerButton, drawer->IsActiveSelf()},
        {washerButton, washing.IsRunning()},
        {leftWindowButton, cab.lWindow},
        {rightWindowButton, cab.rWindow},
        {blindButton, cab.sunvisor},
        {passengerButton, bool(cab.tmpHitchPrefab)}};
    for (const auto& [button, isOn] : states) button->OwnElement().Set(state::on, isOn);
}

Routine CabSwitches::Wash() {
    UIGamePlay::WiperWaterStartStop.Raise(true);
    co_await Seconds(1);
    UIGamePlay::WiperWaterStartStop.Raise(false);
}

void CabSwitches::SwitchPassenger() {
    const auto* cab = OnTruck<InteriorSystem>();
    if (cab && cab->tmpHitchPrefab) return GamePlay::HitchhikingExit.Raise(int(cab->tmpHitchPrefab->personID));
    const auto figures = int(EnvironmentManagerGame::Instance->hitchHikingSittingPersons.size());
    GamePlay::HitchhikingEnter.Raise(passengers++ % figures + 1);
}

}  // namespace game

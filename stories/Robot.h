// A player made of code. It sees only what is drawn, and acts only by fingers and keys.
//
//   Robot                       what a story says; begin here
//   Story, Script               the two ways to tell one: in C++, in a folder of its area, or as a text file
//   Hand                        its fingers: in a browser real ones
//   monkey/                     a player who means no good, for hours on end
//   Target, Sight, Inspection   how things on the screen are named, found and judged; Layers: what lies behind them
//   Calm                        what must be quiet whenever a drive is, in all stories
//   Wiretap, Books              calls that fail on demand; the backend's word against the caches
//   driving/                    the half that walks and drives; Rig.h has its map
//   Playthrough                 carries a story over restarts, and watches the log
//
// Every wait has a deadline, in seconds of the game's own clock. A step that can't be done throws a Miss, which ends
// the story and tells the line, the shown panels and what stood in the way.
#pragma once

#include "engine/object/LogWatch.h"
#include "engine/object/Session.h"
#include "stories/Hand.h"
#include "stories/Target.h"
#include "stories/Wiretap.h"

namespace engine {
class Element;
}

namespace stories {

using namespace engine;

class Steersman;

class Miss : public std::runtime_error {
public:
    /// Adds what the screen shows.
    Miss(const Target& step, std::string_view verb, std::string_view why);

    std::source_location place;
};

class Robot {
public:
    static constexpr float Patience = 30;  // seconds

    // Fingers and keys. Each waits until exactly one such control is enabled, uncovered and at rest, and scrolls it
    // into view if need be.

    Routine Tap(Target target, float seconds = Patience);
    /// 0..1 from its top left, or right in a language that begins there: for sliders, maps and pads.
    Routine TapAt(Target target, Vec2 share);
    Routine Hold(Target target, float seconds);
    /// In canvas units, y down. The finger rests before it lifts, so nothing glides on.
    Routine Drag(Target target, Vec2 by);
    /// Puts a finger down and leaves it there while the story goes on. The robot's other steps use finger 0.
    Routine Press(Target target, int finger);
    Routine Lift(int finger);
    /// At once and without a look at what moves or lies there, as a player in haste would. A finger that finds nothing
    /// of that name stays up.
    Routine Poke(Target target, Vec2 by = Vec2(0));
    /// Into the field that has the focus.
    Routine Type(std::string text);
    /// Taps the field, clears it, types, and ends with Enter.
    Routine Type(Target field, std::string text);
    Routine Key(engine::Key key, float heldSeconds = 0);
    /// Turns the phone or drags the window's edge, in pixels, whatever is shown or held.
    Routine Resize(glm::ivec2 screen, std::source_location place = std::source_location::current());

    // Eyes

    enum class When { Settled, Now };

    /// Until it has faded in and no loading screen, overlay or error lies over it. Then its layout is inspected.
    Routine See(Target target, float seconds = Patience);
    Routine Gone(Target target, float seconds = Patience);
    /// Inspects the layout of everything in sight.
    Routine LookOver();
    /// Waits for an error pop-up, closes it with OK or No, and gives its words. One that is left open fails the story.
    Task<std::string> CloseError(std::source_location place = std::source_location::current());
    /// For what has no place on the screen: `co_await robot.Await("the truck stands", [&] { return … });`
    Routine Await(Target what, std::function<bool()> holds, float seconds = Patience);
    /// Saved in a tour; elsewhere it only waits as long, so both runs are the same.
    /// By default it lets fades end and pictures arrive first.
    Routine Picture(std::string name, When when = When::Settled);

    bool Shows(const Target& target) const { return Count(target) > 0; }
    int Count(const Target& target) const;
    /// A finger could use it now.
    bool CanTap(const Target& target) const;
    /// The one shown element of that name.
    Element& Find(const Target& target) const;
    /// All texts in it, joined by spaces.
    std::string TextOf(const Target& target) const;
    /// The same say that in English, whatever language is shown; * stands for any letters.
    bool Says(const Target& target, std::string_view words) const;
    /// The first whole number in it: -1250 for "-1,250 KM".
    int64_t AmountOf(const Target& target) const;

    // On foot and at the wheel, by the sticks, wheel and pedals on the screen. Points are in the present cell's frame.

    Routine WalkTo(Vec3 point, std::source_location place = std::source_location::current());
    /// Has another hold the wheel from now on.
    void Seat(std::shared_ptr<Steersman> other) { steersman = std::move(other); }
    std::shared_ptr<Steersman> AtTheWheel() const;
    /// Walks to the truck, gets in and starts it.
    Routine Board(std::source_location place = std::source_location::current());
    /// Backs under the trailer that waits on this yard.
    Routine Couple(std::source_location place = std::source_location::current());
    /// Follows the game's route, lawfully and over borders: to the trailer's yard, into the cargo area, or into the bay
    /// if that is marked from the start. It stops at the first screen that wants an answer, or as soon as `until`
    /// holds; call it again to go on.
    Routine Drive(std::function<bool()> until = {}, std::source_location place = std::source_location::current());
    /// Until the front axle stands on the point, with that heading in degrees. Beyond the cell's edge: into the next.
    Routine DriveTo(Vec3 point, std::optional<float> heading = {},
                    std::source_location place = std::source_location::current());
    /// In the way that has been chosen, until the trailer is released.
    Routine Park(std::source_location place = std::source_location::current());

    // The backend and the device

    /// Strikes the next call of that name. One that is never made fails the story. "*" is whatever is called next.
    void Fail(std::string call, Mishap mishap = Mishap::LostCall);
    /// How many of that name have been sent since the game last started.
    int Calls(std::string_view call) const;
    /// Until every call has been answered.
    Routine Settle(std::source_location place = std::source_location::current());
    /// Judges whether balances, statistics and items are the same in the caches and in the backend.
    Routine CheckBooks(std::source_location place = std::source_location::current());
    /// Another app comes in front, and the player returns.
    void LookAway();
    /// Moves the calendar of game and backend; no frame runs meanwhile.
    void SkipHours(double hours);
    /// Until the start-up is over and the loading screen has lifted from the menu.
    Routine ReachMenu(std::source_location place = std::source_location::current());

    enum class Then { ReachMenu, GoOn };
    /// Ends the game without warning and starts it in a new engine on the same saves. Only plain values of the story
    /// survive that: no Ref, pointer or handle. A player without a profile always goes on at the splash.
    Routine Restart(Then then = Then::ReachMenu, std::source_location place = std::source_location::current());

    /// Closes what the hub opens by itself: achievements, offers, calendar. A Tap or See of something else does so too.
    Routine CloseOffers();

    /// Errors in the log, missing texts and faults of layout fail the story, unless they contain such words.
    void Tolerate(std::string words) { tolerated.push_back(std::move(words)); }
    /// Nothing has fallen short so far, and the log holds no error.
    bool IsWell();

private:
    friend class Playthrough;

    /// Where a finger can go down on it.
    Task<Vec2> Reach(Target target, std::string verb, float seconds = Patience);
    /// One that stands between the player and the target, if there is one.
    Routine CloseOfferBefore(Target target);
    Routine ScrollTowards(Element& control, Element& view);
    Routine Stroke(Vec2 from, Vec2 to);
    Routine Inspect(Ref<Element> screen);
    /// A SHORT line, once.
    void Complain(const std::string& fault);

    std::shared_ptr<Steersman> steersman;  // null: the robot itself
    Ref<Wiretap> wire;
    LogWatch log;
    bool wasWell = true;  // before the last restart
    std::vector<std::string> tolerated;
    std::set<std::string> shrunkLabels;  // that were told
    std::coroutine_handle<> awaitingRestart;
};

}  // namespace stories

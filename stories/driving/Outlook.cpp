#include "stories/driving/Outlook.h"

#include "game/vehicle/Rig.h"
#include "stories/driving/Itinerary.h"

namespace stories {

namespace {

constexpr int MostBlocks = 3;        // in one place, before he pushes on
constexpr float GentlyAside = 0.1f;  // m between two looks

/// The wheels answer late, and turn slowly.
struct Steering {
    static constexpr float Answers = 0.5f, Turns = 0.75f;         // seconds, radians a second
    static constexpr float FullLock = 0.7f, Sharpest = 1 / 8.0f;  // radians, 1/m

    float Bend() const { return Clamp(std::tan(wheels) / wheelbase, -Sharpest, Sharpest); }
    void TurnTowards(Vec2 way, const Stance& stance, float seconds) {
        const float wanted = std::atan2(2 * wheelbase * glm::dot(way, RightOf(stance.truck)), glm::dot(way, way));
        wheels = MoveToward(wheels, Clamp(wanted, -FullLock, FullLock), Turns * seconds);
    }

    float wheelbase, wheels;  // m, radians
};

}  // namespace

Outlook::Sweep Outlook::Imagine(const Rig& rig, const Line& line, float left, float misjudged) {
    constexpr float Nearest = 32, Aim = 6;                                    // m
    constexpr float Slowest = 1.5f, FurthestSeconds = 3, NextSeconds = 2.5f;  // m/s
    const float speed = std::max(game::FromKmh(rig.Speed()), Slowest),
                reach = std::max(Nearest, speed * FurthestSeconds);
    Steering steering{game::WheelbaseOf(*rig.truck), Radians(rig.truck->_steerInput * rig.truck->steerAngle)};
    Stance at = rig.Now();
    at.hitch += RightOf(at.truck) * misjudged;
    Sweep sweep{.berth = left};
    float along = 0;
    for (float metres = 1; metres <= reach && sweep.clear == Far; ++metres) {
        const Vec2 front = rig.measures.FrontOf(at);
        while (along < reach && glm::dot(front - line(along, left), line(along + 1, left) - line(along, left)) > 0)
            ++along;
        if (metres > speed * Steering::Answers) steering.TurnTowards(line(along + Aim, left) - front, at, 1 / speed);
        at = surroundings->Roll(at, steering.Bend(), 1);
        const float room = surroundings->RoomFor(at);
        if (metres < speed * NextSeconds) sweep.room = std::min(sweep.room, room);
        if (room < touching) sweep.clear = metres;
        sweep.cost += 8 * std::pow(std::max(Easy - room, 0.0f), 2.0f);
    }
    constexpr float OwnSide = 0.4f, Touch = 100, EarlyTouch = 5;  // m; the dearer, the sooner
    if (sweep.clear < Far) sweep.cost += Touch + EarlyTouch * (reach - sweep.clear);
    sweep.cost += 2 * std::abs(left) + 4 * std::max(left - OwnSide, 0.0f) + std::abs(left - berth);
    return sweep;
}

void Outlook::Look(const Rig& rig, const Line& line, float misjudged) {
    constexpr float Known = 120;                      // m
    constexpr float Touching = 1.5f, Closer = 0.05f;  // m from the middle line, for a rig has corners
    constexpr float Slow = 20;                        // km/h, at which he moves over at once
    constexpr double MayHaveGone = 2;                 // seconds
    const Vec2 here = Flat(rig.Front());
    const bool looksAgain = ahead.clear < Far && Time::Now() > seenAt + MayHaveGone;  // a barrier rises
    if (!surroundings || PresentCell() != cell || glm::distance(here, middle) > Known || looksAgain) {
        surroundings.emplace(rig);
        seenAt = Time::Now();
        cell = PresentCell();
        middle = here;
    }
    // It may have stood closer.
    const float room = std::min(Touching, surroundings->RoomFor(rig.Now()) - Closer);
    touching = std::abs(rig.Speed()) < 1 ? room : std::max(touching, room);

    ahead = Imagine(rig, line, 0, misjudged);
    if (ahead.cost > 0.5f || berth != 0)
        for (const float left : {0.4f, -0.4f, 0.8f, -0.8f, 1.3f, -1.3f, 1.9f, -1.9f, 2.6f, -2.6f})
            if (const Sweep other = Imagine(rig, line, left, misjudged); other.cost < ahead.cost) ahead = other;
    berth = rig.Speed() < Slow ? ahead.berth : MoveToward(berth, ahead.berth, GentlyAside);
    NoteBlock(rig);
}

void Outlook::NoteBlock(const Rig& rig) {
    constexpr float Close = 4, SamePlace = 15;  // m
    const Vec2 here = Flat(rig.Front());
    if (glm::distance(here, lastBlock) > SamePlace) blocksThere = 0;
    isBlocked = false;
    if (ahead.clear > Close || std::abs(rig.Speed()) > 1) return;
    lastBlock = here;
    isBlocked = ++blocksThere <= MostBlocks;
}

void Outlook::LookAway() {
    ahead = {};
    berth = MoveToward(berth, 0, GentlyAside);
    isBlocked = false;
}

float Outlook::KmhWithin(float kmh) const {
    constexpr float Narrow = 1.7f, Creeping = 5, KmhAMetre = 50;  // m from the middle line, km/h
    constexpr float Short = 2, Braking = 0.7f;                    // m, m/s²
    if (ahead.room < Easy) kmh = std::min(kmh, Creeping + KmhAMetre * std::max(ahead.room - Narrow, 0.0f));
    if (blocksThere > MostBlocks) return kmh;
    kmh = std::min(kmh, game::ToKmh(std::sqrt(2 * Braking * std::max(ahead.clear - Short, 0.0f))));
    return kmh < 1 ? 0 : kmh;
}

}  // namespace stories

#include "stories/driving/Newcomer.h"

#include "game/vehicle/Rig.h"

namespace stories {

namespace {

constexpr float Foresight = 0.4f;     // seconds by which he sees where the truck is going
constexpr float ShortestTap = 0.07f;  // seconds

float MetresIn(float seconds, const Rig& rig) { return game::FromKmh(rig.Speed()) * seconds; }

}  // namespace

float Newcomer::Error() {
    constexpr int Throws = 12;  // whose sum is spread like most errors are
    float sum = 0;
    for (int i = 0; i < Throws; ++i) sum += dice.Value();
    return sum - Throws / 2;
}

Newcomer::Sight Newcomer::Look(Sight now) {
    constexpr float LooksAway = 1;                             // seconds
    constexpr float PlaceSeconds = 2, WaySeconds = SeesAfter;  // for which he stays with a judgement
    if (!sights.empty() && (now.at < sights.back().at || now.at > sights.back().at + LooksAway)) sights.clear();
    const float passed = sights.empty() ? 0 : float(now.at - sights.back().at);
    const auto wander = [&](float& error, float spread, float seconds) {
        const float kept = std::exp(-passed / seconds);
        error = error * kept + spread * std::sqrt(1 - kept * kept) * Error();
    };
    wander(placeError, PlaceSpread, PlaceSeconds);
    wander(wayError, WaySpread, WaySeconds);
    sights.push_back(now);
    while (sights.size() > 1 && sights[1].at <= now.at - SeesAfter) sights.pop_front();
    return sights.front();
}

void Newcomer::LookAhead(const Rig& rig, const Outlook::Line& line) {
    constexpr float InTown = 60;  // km/h; where one drives faster, nothing stands beside the lane
    const double now = Time::Now();
    if (now < looksAt && now > looksAt - 1) return;
    looksAt = now + DecidesEvery;
    rig.Speed() < InTown ? outlook.Look(rig, line, placeError) : outlook.LookAway();
}

float Newcomer::KmhOver(const Rig& rig, const Way& way, size_t at) {
    constexpr float Careful = 9;
    return outlook.KmhWithin(std::min(Careful, Steersman::KmhOver(rig, way, at)));
}

float Newcomer::WheelsOver(const Rig& rig, const Way& way, size_t at) {
    constexpr float Nearest = 4.5f, Preview = 1.6f;  // m, seconds
    const float left = float(way.size() - 1 - at);
    const Outlook::Line line = [&](float metres, float aside) {
        const Stance& stance = way[std::min(at + size_t(metres), way.size() - 1)];
        return rig.measures.FrontOf(stance) + Towards(stance.truck) * std::max(metres - left, 0.0f) -
               RightOf(stance.truck) * aside;
    };
    LookAhead(rig, line);
    const Vec2 unseen = Flat(rig.truck->rigid->Velocity()) * Foresight;
    const Vec2 aim = line(std::max(Nearest, MetresIn(Preview, rig)) + glm::length(unseen), Berth()) - unseen;
    return game::WheelsTowards(*rig.truck, {aim.x, rig.Front().y, aim.y});
}

namespace {

/// There he steers for a point, and slows down.
bool IsRoundCorner(const Leg& leg, float along) {
    constexpr float Arc = 24, Corner = 0.6f;  // m, radians
    return std::abs(TurnBetween(HeadingOf(leg.WayAt(along - Arc / 2)), HeadingOf(leg.WayAt(along + Arc / 2)))) > Corner;
}

}  // namespace

float Newcomer::KmhOn(const Rig& rig, const Leg& leg, float along) {
    constexpr float Stride = 6, Sight = 60, CornerKmh = 10;  // m
    float kmh = Steersman::KmhOn(rig, leg, along);
    for (float ahead = -2 * Stride; ahead < Sight; ahead += Stride)
        if (IsRoundCorner(leg, along + ahead)) kmh = std::min(kmh, leg.KmhBefore(CornerKmh, ahead - Stride));
    return outlook.KmhWithin(kmh);
}

float Newcomer::WheelsOn(const Rig& rig, const Leg& leg, float along, float aside) {
    constexpr float Answers = 0.2f;  // seconds that he knows the truck to take
    LookAhead(rig, [&](float metres, float left) { return Flat(leg.Beside(along + metres, aside + left)); });
    aside += outlook.Berth();
    if (!IsRoundCorner(leg, along)) return WheelsAlongRoad(rig, leg, along, aside);
    const Vec3 unseen = rig.truck->rigid->Velocity() * (Foresight + Answers);
    const float ahead = AimAhead(leg, along, rig.Speed());
    const float misjudged = placeError + ahead * wayError;
    const Vec3 aim = leg.Beside(along + ahead + glm::length(unseen), aside + misjudged) - unseen;
    return game::WheelsTowards(*rig.truck, aim);
}

/// He turns as the road does where he will be by the time his thumb has answered, and mends what he is off.
float Newcomer::WheelsAlongRoad(const Rig& rig, const Leg& leg, float along, float aside) {
    constexpr float Preview = 1.6f, Answers = SeesAfter + DecidesEvery / 2 + 0.2f, Feels = 2;  // seconds
    constexpr float Nearest = 7, Arc = 16, Slowest = 3;                                        // m, m/s
    const float speed = game::FromKmh(rig.Speed()), yaw = Radians(rig.truck->rigid->AngularVelocity().y);
    const auto bendOver = [&](float from, float metres) {
        return TurnBetween(HeadingOf(leg.WayAt(from)), HeadingOf(leg.WayAt(from + metres))) / metres;
    };
    const float heading = HeadingOf(leg.WayAt(along));
    const float going = TurnBetween(heading, rig.Now().truck) - wayError;
    const float soon = going + (yaw - speed * bendOver(along, Arc)) * Foresight;
    const float off = glm::dot(Flat(rig.Front() - leg.PointAt(along)), RightOf(heading)) + aside - placeError +
                      speed * std::sin((going + soon) / 2) * Foresight;
    const float metres = std::max(Nearest, speed * Preview), arc = std::max(Arc, speed * 1.5f);
    const float mending = -2 * (off + metres * std::sin(soon)) / (metres * metres);

    const float wheelbase = game::WheelbaseOf(*rig.truck);
    const float held = std::tan(Radians(rig.truck->_steerInput * rig.truck->steerAngle)) / wheelbase;
    if (speed > Slowest) runsWide += (held - yaw / speed - runsWide) * std::min(1.0f, Time::Delta() / Feels);
    const float bend = bendOver(along + speed * Answers - arc / 2, arc);
    return Degrees(std::atan(wheelbase * (mending + bend + runsWide)));
}

Hands Newcomer::Work(const Rig& rig, float wheelDegrees, float kmh, const Hands& before) {
    constexpr float DegreesASecond = 300;  // of the wheel on the screen
    if (rig.truck->direction() < 0) {
        outlook.LookAway();
        looksAt = 0;
        return Steersman::Work(rig, wheelDegrees, kmh, before);
    }
    const double now = Time::Now();
    const Sight seen = Look({now, wheelDegrees, kmh, rig.Speed()});
    if (now >= decidesAt || now < decidesAt - 1) {
        decidesAt = now + DecidesEvery;
        const float wanted = Clamp(seen.wheels / rig.truck->steerAngle, -1, 1);
        Turn(wanted);
        HoldArrow(rig, wanted);
        Press(seen);
    }
    return {lock, now < arrowUntil ? arrow : Key::None, now < gasUntil, now < brakeUntil, DegreesASecond};
}

void Newcomer::Turn(float wanted) {
    constexpr float Full = 270, Unfelt = 4, Least = 2.5f, Share = 0.08f;  // degrees of the wheel on the screen
    const float change = std::abs(wanted - lock) * Full;
    if (change > Unfelt) lock = Clamp(wanted + Error() * std::max(Least, change * Share) / Full, -1, 1);
}

/// He has learned for how long an arrow must be held until the truck has turned so far, and that it answers late.
void Newcomer::HoldArrow(const Rig& rig, float wanted) {
    constexpr float Step = 0.02f, Rise = 4, Fall = 5;  // seconds, full locks a second
    constexpr float ErrsBy = 0.02f, Share = 0.15f;     // seconds
    constexpr float Leads = 0.3f;
    const float outwards = 70 / (rig.truck->speed + 35), back = 123 / (rig.truck->speed / 3 + 45);  // likewise
    const float way = wanted > 0 ? 1 : -1;
    const auto missedBy = [&](float held) {
        float input = 0, turned = rig.truck->_steerInput * way, sum = 0;
        for (float at = 0; at < DecidesEvery; at += Step) {
            input = Clamp01(input + (at < held ? Rise : -Fall) * Step);
            turned = MoveToward(turned, input, ((input - turned) * turned < 0 ? back : outwards) * Step);
            sum += turned * Step;
        }
        return std::abs(sum / DecidesEvery * (1 + Leads) - turned * Leads - std::abs(wanted));
    };
    float best = 0;
    for (float held = 0; held < DecidesEvery + Step; held += Step)
        if (missedBy(held) < missedBy(best)) best = held;
    const bool stays = best > DecidesEvery - Step;
    if (best > 0 && !stays) best = std::max(ShortestTap, best + Error() * (best * Share + ErrsBy));
    arrow = best == 0 ? Key::None : wanted > 0 ? Key::D : Key::A;
    arrowUntil = Time::Now() + (stays ? 1 : best);
}

void Newcomer::Press(const Sight& seen) {
    constexpr float Unfelt = 4, Enough = 1;          // km/h
    constexpr float GasBrings = 9, BrakeTakes = 18;  // km/h a second
    constexpr float Standing = 3, LongestPress = 1;  // km/h, seconds
    // He waits to see what the last press has brought.
    const bool hasToStop = seen.kmh <= 0 && !slowsDown;
    if (Time::Now() < std::max(gasUntil, brakeUntil) + SeesAfter - DecidesEvery && !hasToStop) return;
    const float missing = seen.kmh - seen.speed;
    speedsUp = seen.kmh > 0 && missing > (speedsUp ? Enough : std::min(Unfelt, seen.kmh / 2));
    slowsDown = seen.kmh <= 0 || missing < (slowsDown ? -Enough : -Unfelt);
    const auto press = [&](bool wants, float change) {
        return wants ? Time::Now() + Clamp(std::abs(missing) / change, ShortestTap, LongestPress) : 0;
    };
    gasUntil = press(speedsUp, GasBrings);
    brakeUntil = seen.kmh <= 0 && seen.speed < Standing ? Time::Now() + LongestPress : press(slowsDown, BrakeTakes);
}

}  // namespace stories

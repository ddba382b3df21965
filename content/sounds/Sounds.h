// Every sound of the game is computed here; nothing is recorded. Each family ends in a table of keys.
//
//   Interface   clicks, rewards, the lucky wheel, fitting parts       Horns      one for each horn item
//   Truck       brakes, gears, doors, coupling, fuel, wash            Cab        switches and small motors
//   Road        tyres and crashes                                     Roadside   trains, ferries, the law
//   Weather     rain, wind, thunder                                   Ambience   the land by day and night
//   Driver      steps and needs                                       Music      menu, pause, result
//   Engines     five diesels, outside and in the cab                  Radio      three channels
//
// Track holds the tools, Elements the small things made with them, Diesel the engine, Instruments and Song the band.
// Loudness is baked in, so that the game can play everything at full volume and get a sound mix.
//
// What keeps it believable: events have an order (knob, air, brake shoes), since one layer alone sounds like a toy;
// no two repeats are alike; squeal and wind are noise through a narrow, wandering band, never a clean sine; and no
// steady noise lies over an engine, where it would fill the gaps between the firings.
#pragma once

#include <string>

#include "content/sounds/Track.h"
#include "engine/sound/AudioClip.h"

namespace content::sounds {

struct Sound {
    std::string key;
    double lufs;
    std::function<Take()> recipe;
    double lastsSeconds = 0;  // a ring that the game fires only once goes round for at least so long

    /// At its loudness.
    Take Render() const;
    /// Long rings are streamed.
    engine::AudioClip ToClip() const;
};

std::vector<Sound> InterfaceSounds();
std::vector<Sound> Horns();
std::vector<Sound> TruckSounds();
std::vector<Sound> CabSounds();
std::vector<Sound> RoadSounds();
std::vector<Sound> RoadsideSounds();
std::vector<Sound> WeatherSounds();
std::vector<Sound> DriverSounds();
std::vector<Sound> LandSounds();  // in Ambience.cpp
std::vector<Sound> Ambience();
std::vector<Sound> Music();
std::vector<Sound> Radio();

/// All but ambience, music and radio.
std::vector<Sound> Effects();

}  // namespace content::sounds

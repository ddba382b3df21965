// Masses one above the other, joined by springs, that sway sideways: a tornado's funnel, the floors of a building.
//
// game/world/weather holds the storms. Nothing in the game starts them; a scene that wants one places it:
//
//   Tornado       a swaying skeleton that wanders after a target. Its template is "Tornado"
//   TornadoDust   lays particles on circles round it: funnel, junk, cloud, and the dust at its foot
//   Debris        bodies that it sucks in, with the forces of TornadoData
//   StormCamera   what a camera needs to draw the cloud that turns above it
//   Lightning     bolts, and the point from which they strike
#pragma once

#include "engine/object/Object.h"
#include "records/Record.h"

namespace game {

using ChainLinks = std::vector<Ref<Object>>;  // from the bottom up

class SpringChain : public Component {
public:
    std::vector<Vec3> posNew, posOld, velArray;
    float m = 1;  // kg a link
    float k = 0;  // N/m between neighbours
    float c = 0;  // N s/m. The steps gain energy unless it lies between k / 10 and 100 m
    FIELDS(SpringChain, m, k, c)

protected:
    /// With fewer than two links or without mass it logs why and switches itself off.
    bool CanSway(int linkCount);
    void RestAt(const ChainLinks& links);
    /// One step. The links keep their heights.
    void Sway(const ChainLinks& links);

    Vec3 PullOn(size_t link, Vec3 anchor) const { return k * (anchor - posOld[link]); }

private:
    virtual Vec3 ForceOn(size_t link) const = 0;
};

}  // namespace game

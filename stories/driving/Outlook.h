// Where a rig is going to sweep, as its driver sees it: he swings out in time, keeps clear of what stands beside his
// lane, and stops before he touches it.
#pragma once

#include "stories/driving/Manoeuvres.h"

namespace stories {

class Outlook {
public:
    /// What he drives along: the point so many metres on, and so many to the left.
    using Line = std::function<Vec2(float metres, float left)>;

    /// Several times a second. He takes himself to be that far to the right of where he is.
    void Look(const Rig& rig, const Line& line, float misjudged);
    /// Nothing stands near, or he looks back.
    void LookAway();

    /// Metres to the left of his line that he chooses to drive, so that the whole rig comes by.
    float Berth() const { return berth; }
    /// Slower past what is near, and to a stop before what he would touch.
    float KmhWithin(float kmh) const;
    /// He stands before something, and has to back off. Where that doesn't help he pushes on.
    bool IsBlocked() const { return isBlocked; }

private:
    static constexpr float Easy = 2.3f;  // m from the middle line, with which he drives on without a thought
    static constexpr float Far = 1000;   // m

    struct Sweep {
        float berth = 0, cost = 0;
        float room = Easy;  // the least of the next seconds, from the middle line
        float clear = Far;  // m until it would touch something
    };
    Sweep Imagine(const Rig& rig, const Line& line, float left, float misjudged);
    void NoteBlock(const Rig& rig);

    std::optional<Manoeuvres> surroundings;
    glm::ivec2 cell{0};
    Vec2 middle{0};  // from which he knows them
    double seenAt = 0;

    Sweep ahead;
    float berth = 0, touching = 0;  // m, the last from the middle line
    bool isBlocked = false;
    Vec2 lastBlock{0};
    int blocksThere = 0;
};

}  // namespace stories

// The areas that a trigger box is in.
#pragma once

#include "engine/physics/Collider.h"
#include "records/Record.h"

namespace game {

/// Entering and leaving are the difference between two steps. So they come in pairs, whatever ends a stay: the way out,
/// a jump elsewhere, or a cell that takes its areas along.
class AreaSet {
public:
    /// What the end of a stay undoes, if anything.
    using Leave = std::function<void()>;

    void Touch(const OtherCollider& other) { touched.push_back(other.collider); }
    void Part(const OtherCollider& other) { std::erase(touched, other.collider); }
    /// A box that is switched off hears of nobody, and of everybody anew once it is on.
    void LoseTouch() { touched.clear(); }

    /// Tells what has changed since the last call. An area that doesn't count at the moment is as good as left.
    void Compare(const std::function<bool(const Collider&)>& counts, const std::function<Leave(Collider&)>& enter);
    /// Without a word.
    void Forget() { stays.clear(); }

    /// The one with that tag that was entered last, or null.
    Collider* Find(std::string_view tag) const;
    std::vector<Ref<Collider>> All() const;

private:
    struct Stay {
        Ref<Collider> area;
        Leave leave;
    };

    Stay* StayIn(const Collider& area);

    std::vector<Ref<Collider>> touched;
    std::vector<Stay> stays;
};

}  // namespace game

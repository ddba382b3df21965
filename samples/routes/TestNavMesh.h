// A tool for the map's authors: measures and draws the way from its object to a target once a second. Where the way
// ends short of the target, a copy goes on from there.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "engine/render/effects/Lines.h"
#include "records/Record.h"

namespace game {

class TestNavMesh final : public Component {
public:
    void SetTarget(Ref<Object> t) { target = t; }
    /// Puts a copy at the end of the path.
    Routine IcreateHelper();

    Ref<Object> target;
    Ref<LineRenderer> ln;  // a template, until the start puts a copy of its own here
    Ref<Object> cubee;     // the template of the copies, which carries a TestNavMesh
    bool ishelper = false;
    int minDistance = 0;  // from the target, at which the way has arrived
    FIELDS(TestNavMesh, target, ln, cubee, ishelper, minDistance)

    NavPath path;
    float Distance = 0;

private:
    void Started() override;
    void Frame() override;
    void ReportFirstPath();

    float elapsed = 0;
    bool once = true;
};

}  // namespace game

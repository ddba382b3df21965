#include "samples/routes/TestNavMesh.h"

#include "engine/navigation/Navigation.h"

namespace game {

REGISTER_COMPONENT(TestNavMesh);

void TestNavMesh::Started() {
    if (!ln) return;
    ln = ln->Owner().Copy(&Owner()).Get<LineRenderer>();
    ln->Owner().SetActive(true);
}

void TestNavMesh::Frame() {
    if (!target) return;
    elapsed += Time::Delta();
    if (elapsed <= 1) return;
    elapsed -= 1;
    path = Service<Navigation>().FindPath(Owner().Position(), target->Position());
    Distance = path.Length();
    if (ln) ln->points = path.corners;
    if (path.corners.size() > 1 && std::exchange(once, false)) ReportFirstPath();
}

void TestNavMesh::ReportFirstPath() {
    LOG_INFO(Owner().name, " -> ", target->name, " :  ", Distance);
    const auto toTarget = [this](Vec3 place) { return glm::distance(place, target->Position()); };
    // Or a target that can't be reached would have copies made for ever.
    const bool gotNearer = toTarget(path.corners.back()) < toTarget(path.corners.front());
    if (ishelper) Owner().SetPosition(path.corners.back());
    if (cubee && gotNearer && toTarget(Owner().Position()) > float(minDistance)) Start(IcreateHelper());
}

Routine TestNavMesh::IcreateHelper() {
    Object& copy = cubee->Copy(Owner().Parent());
    copy.SetPosition(path.corners.back());
    const Ref<TestNavMesh> helper = copy.Get<TestNavMesh>();
    co_await EndOfFrame();
    if (!helper) co_return;
    helper->ishelper = true;
    helper->SetTarget(target);
    helper->SetEnabled(true);
    helper->Owner().SetActive(true);
}

}  // namespace game

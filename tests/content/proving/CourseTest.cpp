#include "content/proving/Course.h"

#include <gtest/gtest.h>

#include "content/world/surfaces/Paving.h"

namespace content::proving {
namespace {

// The ground's shader paints the lines by the uv, and shows bare asphalt where there is none.
TEST(ProvingCourse, ItsRoadsKnowWhereTheirLinesRun) {
    Bounds marked;
    for (const MeshPoint& point : LayOutCourse().asphalt.vertices)
        if (point.made == RoadWith(EdgePlus | EdgeMinus | DashedMiddle)) marked.Add(vec3(point.uv, 0));
    EXPECT_LT(marked.min.x, -world::HalfLanePair);
    EXPECT_GT(marked.max.x, world::HalfLanePair);
    EXPECT_GT(marked.max.y, 100);
}

}  // namespace
}  // namespace content::proving

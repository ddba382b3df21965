#include "content/world/surfaces/Foam.h"

#include "content/world/plan/Plane.h"

namespace content::world {

void AddFoam(Mesh& mesh, const Line3& line, float width) {
    constexpr float AboveWater = 0.04f;
    const Look white{Vec3(0.9f, 0.95f, 1), Made::Shade};
    Dice dice("foam", int(line.front().x * 7), int(line.front().z * 7));
    const auto first = uint32_t(mesh.Mark());
    for (size_t i = 0; i < line.size(); i++) {
        const Vec3 along = line[std::min(i + 1, line.size() - 1)] - line[i - (i > 0)];
        const Vec3 out = AtHeight(RightOf(normalize(OnMap(along))) * width * dice.Between(0.7f, 1.3f), 0);
        const float thin = dice.Between(0.84f, 0.94f);  // as the shade of vehicles fades towards uv.y = 1
        mesh.Point(line[i] + Up * AboveWater, Up, white, {0, thin});
        mesh.Point(line[i] + out + Up * AboveWater, Up, white, {1, thin});
    }
    for (uint32_t i = first; i + 2 < mesh.Mark(); i += 2) mesh.Quad(i, i + 1, i + 3, i + 2);
}

}  // namespace content::world

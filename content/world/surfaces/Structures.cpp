#include "content/world/surfaces/Structures.h"

#include "content/world/plan/country/Ground.h"
#include "content/world/surfaces/Paving.h"

namespace content::world {
namespace {

constexpr int ArchPoints = 13;

glm::mat3 Along(const Sample& sample) { return glm::mat3(At(Vec3(0), YawOf(sample.ahead))); }

float TunnelHeight(const Way& way, const Sample& sample) { return way.Outer(sample, Right) > 8 ? 8.6f : 6.9f; }

Vec3 ArchPoint(const Way& way, const Sample& sample, int index, float grow = 0) {
    const float angle = Pi * float(index) / (ArchPoints - 1), half = way.Outer(sample, Right) + 1 + grow;
    const float rise = std::pow(std::max(0.f, std::sin(angle)), 0.62f);
    return sample.Aside(std::cos(angle) * half, rise * (TunnelHeight(way, sample) + grow) - 0.3f);
}

void Darken(Mesh& mesh, size_t first) {
    for (MeshPoint& vertex : std::span(mesh.vertices).subspan(first)) vertex.light = InTunnel;
}

void AddPortal(const Way& way, const Sample& sample, Vec3 outwards, Mesh& mesh) {
    const float half = way.Outer(sample, Right) + 9, height = 12.5f;
    const auto outline = [&](int index) {
        const float angle = Pi * float(index) / (ArchPoints - 1);
        const Vec2 ray(std::cos(angle), std::sin(angle));
        const Vec2 point = index == 2 || index == 10 ? Vec2(glm::sign(ray.x) * half, height)
                                                     : ray * std::min(half / std::max(0.01f, std::abs(ray.x)),
                                                                      height / std::max(0.01f, ray.y));
        return sample.Aside(point.x, point.y - 0.8f) + outwards * 0.6f;
    };
    for (int i = 0; i + 1 < ArchPoints; i++) {
        const Vec3 a = ArchPoint(way, sample, i), b = ArchPoint(way, sample, i + 1), front = outwards * 1.4f;
        const Vec3 wideA = ArchPoint(way, sample, i, 0.9f), wideB = ArchPoint(way, sample, i + 1, 0.9f);
        const Look stone{Hex(i % 2 ? 0xB8B2A6 : 0xA8A296), Made::Wall};
        AddFace(mesh, {Hex(0x8E887C), Made::Wall},
                {a + outwards * 0.6f, b + outwards * 0.6f, outline(i + 1), outline(i)}, outwards);
        AddFace(mesh, stone, {a + front, b + front, wideB + front, wideA + front}, outwards);
        AddFace(mesh, stone, {wideA, wideB, wideB + front, wideA + front}, wideA - sample.position);
        AddFace(mesh, stone, {a, b, b + front, a + front}, sample.position - a);
    }
    mesh.Box(Concrete, sample.Aside(0, height - 0.7f) - outwards * 5.f, {half * 2 + 0.8f, 0.8f, 12.4f}, 0,
             Along(sample));
}

void AddPiers(const Cell& cell, const Way& way, const Sample& sample, Mesh& mesh) {
    for (int side : BothSides) {
        const Vec3 top = sample.Aside(float(side) * way.Outer(sample, side) * 0.55f, -1.2f);
        const float height = top.y - GroundHeight(cell, OnMap(top), 4) + 3;
        if (height > 4) mesh.Box(Concrete, top - Up * height / 2.f, {1.7f, height, 1.7f}, 0, Along(sample));
    }
}

void AddPylon(const Way& way, int index, Fineness fineness, Mesh& mesh) {
    constexpr float Height = 62;
    const Sample& sample = way.samples[index];
    const Look white{Hex(0xD9DAD6), Made::Plastic};
    for (int side : BothSides) {
        const Vec3 foot = way.Beside(sample, side, 1.9f);
        mesh.Box(white, foot + Up * (Height - sample.position.y - 8) / 2.f, {2, Height + sample.position.y + 8, 3}, 0,
                 Along(sample));
        for (int stay = -6; stay <= 6 && fineness.Shows(3); stay++) {
            if (stay != 0)
                mesh.Tube(white,
                          {foot + Up * (Height - 20 + 3.f * float(std::abs(stay))),
                           way.Beside(way.samples[index + stay * 6], side, 0.3f, 0.8f)},
                          0.09f * float(1 + fineness.level), 3);
        }
    }
    for (float up : {Height * 0.55f, Height - 3})
        mesh.Box(white, sample.Aside(0, up), {2 * way.Outer(sample, Right) + 3, 2.4f, 2}, 0, Along(sample));
}

}  // namespace

void AddBridgeDeck(const Way& way, int from, int to, int side, Fineness fineness, Mesh& mesh) {
    const float pavement = way.samples[from].town ? way.Pavement() : 0;
    const auto section = [&](int index) {
        const Sample& sample = way.samples[index];
        return Section{way.Beside(sample, side, pavement), AtHeight(sample.Side(side), 0)};
    };
    const float toMiddle = way.Outer(way.samples[from], side) + pavement;
    const Vec2 profile[] = {{0, 0}, {0.05f, 0.9f}, {0.4f, 0.9f}, {0.5f, -1}, {-2, -1.6f}, {-toMiddle, -1.6f}};
    if (fineness.collision)
        AddBarrier(mesh, section(from).origin, section(to).origin, 1.6f);
    else
        AddSwept(mesh, Concrete, section(from), section(to), profile);
}

void AddTunnelTube(const Way& way, int from, int to, Fineness fineness, Mesh& mesh) {
    const Sample &near = way.samples[from], &far = way.samples[to];
    const size_t first = mesh.Mark();
    for (int i = 0; i + 1 < ArchPoints; i++) {
        const bool tiled = i == 0 || i == ArchPoints - 2;
        const Vec3 corner = ArchPoint(way, near, i);
        AddFace(mesh, {Hex(tiled ? 0xC9C2B0 : 0x6A665E), Made::Plastic},
                {corner, ArchPoint(way, near, i + 1), ArchPoint(way, far, i + 1), ArchPoint(way, far, i)},
                near.position + Up - corner);
    }
    for (int side : BothSides) {
        AddFace(mesh, Concrete,
                {way.Beside(near, side, 0), way.Beside(near, side, 1.1f, 0.1f), way.Beside(far, side, 1.1f, 0.1f),
                 way.Beside(far, side, 0)});
        for (int i = from + from % 2; i < to && fineness.Shows(2); i += 2) {
            const float aside = float(side) * way.Outer(near, side) * 0.4f, up = TunnelHeight(way, near) - 1.1f;
            const Sample &a = way.samples[i], &b = way.samples[i + 1];
            AddFace(mesh, {Hex(0xFFE2B0), Made::Screen},
                    {a.Aside(aside - 0.2f, up), a.Aside(aside + 0.2f, up), b.Aside(aside + 0.2f, up),
                     b.Aside(aside - 0.2f, up)},
                    -Up);
        }
    }
    Darken(mesh, first);
}

void AddRails(const Way& way, int from, int to, Fineness fineness, Mesh& mesh) {
    constexpr Vec2 Rail[] = {{-0.05f, 0}, {-0.04f, 0.14f}, {0.04f, 0.14f}, {0.05f, 0}};
    const Vec3 right = AtHeight(RightOf(way.samples[from].ahead), 0);
    for (float aside : {-0.75f, 0.75f})
        AddSwept(mesh, {Hex(0x7C7F82), Made::Metal}, {way.samples[from].Aside(aside), right},
                 {way.samples[to].Aside(aside), right}, Rail);
    for (float along = float(from) * Way::Step; along < float(to) * Way::Step && fineness.Shows(0); along += 0.8f)
        AddPaint(mesh, way.At(along).Aside(-1.25f), way.At(along).Aside(1.25f), 0.26f, {Hex(0x4A4038), Made::Matt});
}

void AddSupportsAndPortals(const Cell& cell, const Way& way, int index, Fineness fineness, Mesh& mesh) {
    constexpr int PylonEvery = 80, Span = 36;
    const Sample& sample = way.samples[index];
    const auto isBridge = [&](int at) { return at >= 0 && at < way.Count() && way.samples[at].bridge; };
    if (sample.bridge && index % 10 == 0 && fineness.Shows(3)) AddPiers(cell, way, sample, mesh);
    if (sample.bridge && index % PylonEvery == 0 && isBridge(index - Span) && isBridge(index + Span) &&
        !fineness.collision)
        AddPylon(way, index, fineness, mesh);
    if (index == 0 || sample.tunnel == way.samples[index - 1].tunnel) return;
    AddPortal(way, sample, AtHeight(sample.tunnel ? -sample.ahead : sample.ahead, 0), mesh);
}

}  // namespace content::world

// Churches and mosques.
#include "content/world/models/towns/landmarks/Mason.h"

namespace content::world {
namespace {

using enum Opening;

void Church(Mason& mason) {
    mason.Nave({0, 0, -3}, {11, 8, 20}, mason.cap == Cap::Spire ? Pointed : Round, 4.4f, true);
    mason.Tower({0, 0, 9}, 5.5f, mason.height, mason.cap);
    mason.Portal({0, 0, 11.75f}, {3.6f, 4.8f});
    if (mason.height > 15) mason.Clocks({0, mason.height - 8.4f, 9}, 5.5f, 1.4f);
}

void RoseWindow(Mason& mason, Vec3 middle, float radius) {
    mason.prop.Disc(mason.dressed, middle + Vec3(0, 0, 0.3f), radius * 1.2f);
    mason.prop.Disc({Hex(0x34406A), Made::LampSign}, middle + Vec3(0, 0, 0.45f), radius);
    for (int spoke = 0; spoke < 6 && !mason.prop.IsFar(); spoke++) {
        const Vec3 arm(Heading(float(spoke) * 30) * radius, 0), wide = Vec3(arm.y, -arm.x, 0) * 0.04f;
        const Vec3 hub = middle + Vec3(0, 0, 0.55f);
        mason.prop.Face(mason.dressed, {hub - arm - wide, hub - arm + wide, hub + arm + wide, hub + arm - wide},
                        {0, 0, 1});
    }
}

void PinnacledFront(Mason& mason) {
    for (float x : {-18.f, -9.f, 0.f, 9.f, 18.f}) {
        const float tall = 36 - std::abs(x) * 0.85f;
        mason.Body({x, 0, 1}, {9, tall, 36 - std::abs(x) * 0.1f}, Pointed, {4.5f, 11});
        mason.Portal({x, 0, 19}, {7, x == 0 ? 12 : 9}, PointedArch);
        for (float z : Steps(-16, 18.6f, mason.prop.IsFar() ? 2 : 5))
            for (float hand : Hands) mason.Pinnacle({x + hand * 4.2f, tall - 1, z}, 1.7f, 11);
    }
    mason.Drum({0, 36, -6}, 4, mason.height - 30, PointedArch, Cap::Spire);
}

void Cathedral(Mason& mason) {
    if (mason.count == 0) return PinnacledFront(mason);
    const float eaves = std::min(24.f, mason.height * 0.52f);
    const Opening windows = mason.cap == Cap::Dome || mason.cap == Cap::Baroque ? Round : Pointed;
    mason.Nave({0, 0, -3}, {14, eaves, 38}, windows, 5.5f, true, 0.7f);
    mason.Nave({0, 0, -10}, {44, eaves, 13}, windows, 5.5f, false, 0.7f);
    mason.Body({0, 0, 0}, {26, eaves * 0.5f, 28}, windows, {5.5f, eaves});
    mason.prop.Taper(mason.roof, {0, eaves + 7, -10}, Vec2(3), Vec2(0), 20);
    for (float z : Steps(-1, 9, 2)) {
        for (float hand : Hands) {
            if (mason.prop.IsFar()) continue;
            mason.prop.Block(mason.stone, {hand * 13.6f, 0, z}, {2.2f, eaves * 0.62f, 1.2f});
            mason.Pinnacle({hand * 13.6f, eaves * 0.62f, z}, 1.6f, 6);
        }
    }
    if (mason.count == 1) {
        mason.Tower({0, 0, 15}, 12, mason.height, mason.cap);
        mason.Portal({0, 0, 21}, {8, 12}, PointedArch);
        return RoseWindow(mason, {0, 17, 21}, 3.2f);
    }
    for (float hand : Hands) {
        mason.Tower({hand * 10.5f, 0, 15}, 10.5f, mason.height, mason.cap);
        mason.Portal({hand * 10.5f, 0, 20.25f}, {7, 9}, PointedArch);
    }
    mason.Body({0, 0, 17}, {10.5f, eaves + 6, 5}, PointedArch, {2.2f, (eaves + 6) / 5});
    mason.prop.Plate(mason.stone, {0, eaves / 2, 19.6f}, {10.5f, eaves});
    mason.Portal({0, 0, 19.6f}, {8.5f, eaves * 0.5f}, PointedArch);
    RoseWindow(mason, {0, eaves * 0.76f, 19.6f}, eaves * 0.16f);
}

void Basilica(Mason& mason) {
    const float eaves = mason.height * 0.55f, radius = 5 + mason.height * 0.19f;
    mason.Nave({0, 0, -2}, {22, eaves, 38}, Round, 6, true, 0.22f);
    mason.Nave({0, 0, -6}, {48, eaves, 20}, Round, 6, false, 0.22f);
    mason.Drum({0, eaves, -6}, radius, mason.height - eaves, Round, mason.cap);
    mason.Portico({0, 0, 20.5f}, 22, eaves * 0.68f, 6);
    mason.Portal({0, 1.2f, 17}, {6, 9});
    if (mason.count == 1) return mason.Tower({24, 0, 14}, 9, mason.height * 1.45f, Cap::Battlements);
    for (float hand : Hands) {
        if (mason.count == 2)
            mason.Tower({hand * 16, 0, 13}, 8, mason.height * 0.95f, mason.cap == Cap::Dome ? Cap::Baroque : mason.cap);
        else
            mason.Drum({hand * 18, eaves, 0}, 4, 7, Arch, mason.cap);
    }
}

// With more than six domes each has a colour of its own.
void OnionChurch(Mason& mason) {
    constexpr uint32_t Motley[] = {0x2E6E4A, 0xD8D4C8, 0xA83226, 0xD0A438, 0x30589C};
    const float eaves = mason.height * 0.42f;
    mason.Body({0, 0, 0}, {40, eaves * 0.55f, 32}, Arch, {4.4f, eaves});
    mason.prop.Taper(mason.tiles, {0, eaves * 0.55f + 0.3f, 0}, {41, 33}, {26, 20}, 2.5f);
    mason.Body({0, eaves * 0.55f, 0}, {26, eaves * 0.7f, 20}, Round, {4.2f, eaves});
    mason.Drum({0, eaves, 0}, 5.6f, mason.height - eaves, Round, mason.cap);
    mason.Portal({0, 0, 16}, {7, eaves * 0.7f});
    for (int dome = 0; dome < mason.count; dome++) {
        const Vec2 place = Heading(360 * (float(dome) + 0.5f) / float(mason.count)) * Vec2(16, 12);
        if (mason.count > 6) mason.roof = {Hex(Motley[size_t(dome) % std::size(Motley)]), Made::Wall};
        mason.Drum(AtHeight(place, eaves * 0.5f), 3.2f, mason.height * (dome % 2 ? 0.62f : 0.46f), Round,
                   mason.cap == Cap::Cone ? Cap::Cone : Cap::Onion);
    }
}

// The first stands to the right of the front, the others follow in pairs.
void Minarets(Mason& mason, Vec2 corner, Cap cap) {
    const Vec2 places[] = {corner, {corner.x * 0.85f, -corner.y}, {corner.x * 1.2f, 0}};
    for (int i = 0; i < mason.count; i++)
        mason.Minaret(AtHeight(places[i / 2] * Vec2(Hands[1 - i % 2], 1), 0), mason.height * (i < 4 ? 1 : 0.84f), cap);
}

void DomedMosque(Mason& mason) {
    const bool grand = mason.height > 32;
    const float size = grand ? std::min(1.f, mason.height / 56) : 0.45f, eaves = 5 + 6 * size;
    mason.Body({0, 0, -1}, {42 * size, eaves, 36 * size}, Pointed, {4.2f, eaves / 2});
    mason.Portal({0, 0, 18 * size - 1}, {4 + 5 * size, eaves + 1}, PointedArch);
    Minarets(mason, Vec2(25, 19) * size + 0.5f, mason.cap == Cap::Pointed ? Cap::Onion : Cap::Spire);
    if (!grand) return mason.Drum({0, eaves, -1}, 6.4f, 2.4f, Round, mason.cap);

    const float shoulder = eaves + 9 * size;
    mason.Body({0, eaves, -1}, Vec3(23, 9, 23) * size, Round, {3, 9});
    mason.Drum({0, shoulder, -1}, 11 * size, 4 * size, Round, mason.cap);
    for (Vec3 out : Compass) {
        mason.Drum(Vec3(0, eaves, -1) + out * 11.f * size, 6.6f * size, 2.6f * size, Round, Cap::Shallow);
        mason.Crown(Cap::Shallow, Vec3(0, eaves + 0.3f, -1) + (out + cross(out, Up)) * Vec3(16.5f, 0, 13.8f) * size,
                    3.8f * size);
    }
}

void PortalMosque(Mason& mason) {
    const float tall = mason.height * 0.58f, width = tall * 0.85f;
    mason.Body({0, 0, -1}, {58, 11, 30}, PointedArch, {5.2f, 5.5f});
    mason.Drum({0, 11, -5}, 9.5f, tall - 8, Pointed, mason.cap);
    mason.prop.Wall(mason.stone, {0, 0, 15}, {width, tall, 6});
    mason.prop.Plate({Hex(0x2C6494), Made::Wall}, {0, tall / 2, 18.1f}, Vec2(width, tall) - 1.6f);  // glazed tiles
    mason.Portal({0, 0, 18}, {width - 5, tall - 3.4f}, PointedArch);
    for (int i = 0; i < mason.count; i++)
        mason.Minaret({Hands[i % 2] * (i < 2 ? width / 2 + 1 : 29), 0, 16}, mason.height * (i < 2 ? 1.1f : 0.85f),
                      Cap::Pointed);
}

void CourtMosque(Mason& mason) {
    mason.Body({0, 0, 0}, {50, 8, 36}, PointedArch, {4.6f, 8});
    mason.Battlements({0, 9, 0}, {51, 37});
    mason.Body({0, 8, -4}, {20, 7, 20}, Pointed, {3.4f, 7});
    mason.Drum({0, 15, -4}, 8.4f, 4, Pointed, mason.cap);
    for (float hand : Hands) mason.Drum({hand * 17, 8, 4}, 4.4f, 3.5f, Pointed, mason.cap);
    mason.prop.Wall(mason.stone, {0, 0, 18.5f}, {11, 13, 3});
    mason.Portal({0, 0, 20}, {9, 12}, PointedArch);
    if (mason.count == 1) return mason.Tower({27, 0, 17}, 6, mason.height, Cap::Pointed);
    Minarets(mason, {25.5f, 19.5f}, Cap::Onion);
}

void TentMosque(Mason& mason) {
    const Vec3 peak(0, 34, 0);
    mason.prop.Obstacle(Vec3(0), {40, 8, 40});
    for (Vec3 out : Compass) {
        const Vec3 gable = out * 18.f + Up * 19.f, along = cross(out, Up) * 20.f;
        for (float hand : Hands) mason.prop.Face(mason.stone, {peak, gable, out * 20.f + along * hand}, out + Up);
        mason.prop.Face(mason.dressed, {gable, out * 20.f + along, out * 20.f - along}, out);
        mason.prop.Face({Hex(0x4A5460), Made::Window},
                        {out * 18.7f + Up * 15.f, out * 20.3f + along * 0.7f, out * 20.3f - along * 0.7f}, out);
    }
    Minarets(mason, {27, 20}, Cap::Spire);
}

void SpiralTower(Mason& mason) {
    constexpr int Turns = 5;
    const int steps = Turns * mason.prop.Sides(24);
    const auto edge = [&](int step) {
        const float share = float(step) / float(steps);
        return AtHeight(Heading(share * Turns * 360) * glm::mix(16.f, 3.f, share),
                        glm::mix(5.f, mason.height * 0.88f, share));
    };
    mason.Body({0, 0, 0}, {40, 6, 36}, PointedArch, {4, 6});
    for (int step = 0; step < steps; step++) {
        const Vec3 from = edge(step), to = edge(step + 1), down = Up * (mason.height / Turns + 1);
        mason.prop.Face(mason.stone, {max(from - down, Vec3(-99, 0, -99)), max(to - down, Vec3(-99, 0, -99)), to, from},
                        from * Vec3(1, 0, 1));
        mason.prop.Face(mason.dressed, {from, to, Up * to.y}, Up);
    }
    mason.Drum(Up * mason.height * 0.75f, 2.8f, mason.height * 0.25f, Arch, Cap::Shallow);
}

}  // namespace

bool BuildSacred(Mason& mason, Form form) {
    switch (form) {
        case Form::Church: Church(mason); break;
        case Form::Cathedral: Cathedral(mason); break;
        case Form::Basilica: Basilica(mason); break;
        case Form::OnionChurch: OnionChurch(mason); break;
        case Form::DomedMosque: DomedMosque(mason); break;
        case Form::PortalMosque: PortalMosque(mason); break;
        case Form::CourtMosque: CourtMosque(mason); break;
        case Form::TentMosque: TentMosque(mason); break;
        case Form::SpiralTower: SpiralTower(mason); break;
        default: return false;
    }
    return true;
}

}  // namespace content::world

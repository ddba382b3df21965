// Haircuts and beards.
#include "content/people/figure/Figure.h"

namespace content::people {
namespace {

// 0 between small round locks, 1 on top of them.
float Locks(vec3 p, float size) {
    p /= size;
    // Picks the eight cells whose centres surround the point. Taking half a cell off before
    // rounding down is what centres the choice.
    const glm::ivec3 first(glm::floor(p - 0.5f));
    float nearest = 4;
    for (int corner = 0; corner < 8; corner++) {
        // The three bits of the corner are its steps along x, y and z: corner 5 gives (1, 0, 1).
        const glm::ivec3 cell = first + glm::ivec3(corner & 1, corner >> 1 & 1, corner >> 2);
        // Mixes the cell's coordinates into bits that place its lock. The same cell gives the same
        // bits from whichever point it is seen, so neighbouring points agree on the lock. Unsigned
        // numbers make overflow and negative cells well defined.
        const uint32_t bits =
            uint32_t(cell.x) * 73856093u ^ uint32_t(cell.y) * 19349663u ^ uint32_t(cell.z) * 83492791u;
        const vec3 shift = vec3(bits & 255, bits >> 8 & 255, bits >> 16 & 255) / 255.f - 0.5f;
        const vec3 way = vec3(cell) + 0.5f + 0.45f * shift - p;
        nearest = std::min(nearest, glm::dot(way, way));
    }
    // The nearest distance is squared and measured in cells. Half a cell away gives 1 - 0.25 * 1.5
    // = 0.625, and from about 0.82 of a cell on the result is 0.
    return 1 - std::min(1.f, nearest * 1.5f);
}

// The hair as seen from one point.
class Haircut {
public:
    // Made anew for each sampled point, with both the point itself and its folded twin. Shapes
    // built on the folded one come out alike on both sides, while those built on p may lean to
    // one. For men above age 0.7 the main part of the free face moves up by 0.010, which raises
    // the hairline.
    Haircut(const Form& form, vec3 point) : form(form), p(point), folded(Folded(point)) {
        const float receded = form.who.body.age > 0.7f && !form.who.body.woman ? 0.010f : 0;
        face = Melt(Egg(folded, {0, receded - 0.042f, 0.086f}, {0.0625f, 0.102f, 0.070f}),
                    Egg(folded, {0.045f, -0.050f, 0.045f}, {0.035f, 0.055f, 0.050f}), 0.02f);
    }

    float Shape() const {
        switch (form.who.hair) {
            // A distance of 1 is outside everywhere, so it leaves no surface.
            case Hair::None: return 1;
            case Hair::Buzz: return Short(0.0035f, 0.005f);
            case Hair::Crop: return Crop();
            case Hair::Quiff: return Quiff();
            case Hair::Slick: return Slick();
            // Subtracting the locks pushes the surface out by up to 0.0075 on top of each.
            case Hair::Curls: return Short(0.019f + 0.006f * Smooth(0, 0.1f, p.y), 0.014f) - 0.0075f * Locks(p, 0.019f);
            case Hair::Afro: return Afro();
            case Hair::Bob: return Bob();
            case Hair::Long: return Parted(Waves());
            case Hair::Braid: return Braid();
            case Hair::Tail: return TiedUp(Tail(), 0.012f);
            case Hair::Bun: return TiedUp(Bun(), 0.008f);
            case Hair::Buns: return TiedUp(Buns(), 0.006f);
            case Hair::Ring: return Ring();
        }
        return 1;
    }

private:
    float Nape() const { return Slab(folded, {0, -0.15f, -0.02f}, {0.2f, 0.090f, 0.2f}, 0.01f); }
    // A shell of the given thickness around the skull with the face cut out. It ignores the ears,
    // which Short goes on to clear.
    float OverEars(float thick, float soft = 0.008f) const { return Carve(form.Skull(folded) - thick, face, soft); }
    float Short(float thick, float soft = 0.010f) const {
        const float ear = Egg(folded, {0.084f, -0.016f, 0}, {0.022f, 0.033f, 0.024f});
        return Carve(Carve(OverEars(thick, soft), ear, 0.008f), Nape(), 0.02f);
    }
    // Uses the unfolded point, so a forelock can sit off centre. Cutting the face out keeps it off
    // the brow.
    float Forelock(vec3 centre, vec3 radii) const { return Carve(Egg(p, centre, radii), face, 0.006f); }

    // Grooves that run away from a whorl.
    float Strands(vec3 whorl, float count) const {
        const vec3 way = p - whorl;
        // The count must be a whole number, or the grooves would break where the angle jumps from
        // pi to -pi. The length term bends them into spirals.
        const float groove = std::sin(std::atan2(way.x, way.z) * count + 14 * glm::length(way));
        // Fades the grooves near the whorl's axis, where they would crowd too closely for the
        // mesh.
        return 0.0016f * groove * Smooth(0.01f, 0.05f, std::hypot(way.x, way.z));
    }

    float Crop() const {
        const float cap = Short(0.0075f + 0.006f * Smooth(0.04f, 0.10f, p.y));
        return Melt(cap, Forelock({0.004f, 0.098f, 0.036f}, {0.064f, 0.034f, 0.058f}), 0.02f) +
               Strands({0.01f, 0.13f, -0.05f}, 17);
    }

    float Quiff() const {
        // Unlike a forelock, these two lumps aren't cut by the face, so they can stand out over
        // the forehead.
        float d = Melt(Short(0.0065f), Egg(p, {0.006f, 0.113f, 0.052f}, {0.060f, 0.031f, 0.044f}), 0.022f);
        d = Melt(d, Egg(p, {-0.012f, 0.128f, 0.068f}, {0.040f, 0.022f, 0.026f}), 0.016f);
        return d + 0.0022f * std::sin((p.x + 0.35f * p.z) * 260);
    }

    float Slick() const {
        float d = Short(0.0085f + 0.007f * Smooth(0.05f, 0.11f, p.y));
        d = Melt(d, Forelock({0, 0.098f, 0.030f}, {0.062f, 0.036f, 0.062f}), 0.02f);
        // This lump at the back is added after Short has trimmed the nape, so the trimming doesn't
        // touch it.
        d = Melt(d, Egg(p, {0, -0.030f, -0.092f}, {0.052f, 0.045f, 0.024f}), 0.02f);
        return d + 0.0016f * std::sin(p.x * 330);
    }

    float Afro() const {
        // Widens the free area downwards and to the sides, since the large ball would otherwise
        // close in around the jaw.
        const float free = Melt(face, Egg(folded, {0, -0.10f, 0.10f}, {0.10f, 0.14f, 0.09f}), 0.02f);
        const float ball = Egg(p, {0, 0.052f, -0.026f}, {0.128f, 0.122f, 0.126f});
        return Carve(Carve(ball, free, 0.018f), Nape(), 0.03f) - 0.0085f * Locks(p, 0.0205f);
    }

    float Bob() const {
        // The slab that trims the ends grows taller towards the back: its y size is 0.0455 at z
        // 0.05 and 0.083 at z -0.1. So the bob is shorter behind than beside the chin.
        const float cut = Slab(folded, {0, -0.16f, 0}, {0.3f, 0.058f - 0.25f * Clamp(p.z, -0.1f, 0.05f), 0.3f}, 0.01f);
        float hang = Carve(Egg(folded, {0, -0.010f, -0.020f}, {0.101f, 0.128f, 0.106f}), cut, 0.014f);
        hang = Carve(hang, Egg(folded, {0, -0.055f, 0.090f}, {0.072f, 0.130f, 0.086f}), 0.010f);
        const float fringe = Common(Egg(p, {0, 0.050f, 0.004f}, {0.084f, 0.090f, 0.098f}),
                                    Egg(p, {0.012f, 0.082f, 0.062f}, {0.066f, 0.046f, 0.050f}), 0.006f);
        return Melt(Melt(OverEars(0.0135f), hang, 0.012f), fringe, 0.008f) + Strands({0.018f, 0.14f, 0}, 20);
    }

    float Waves() const {
        // Bends the point instead of the locks. The wave is nothing above y 0 and full from -0.06
        // down, so the hair leaves the head smoothly.
        const float wave = 0.008f * std::sin(p.y * 52) * Smooth(0, -0.06f, p.y);
        const vec3 waved = folded + vec3(wave, 0, 0.6f * wave);
        const float sides = Limb(waved, {0.058f, 0.020f, -0.034f}, {0.070f, -0.140f, -0.040f}, 0.043f, 0.022f);
        const float back = Limb(waved, {0, 0, -0.060f}, {0, -0.175f, -0.076f}, 0.060f, 0.036f);
        return Melt(sides, back, 0.05f) + 0.0022f * std::sin(std::atan2(p.x, p.z + 0.02f) * 17 + p.y * 30);
    }

    float Parted(float fall) const {
        // Clears the face from the falling hair before the cap and the sweep are melted on, so
        // that this cut leaves them whole.
        fall = Carve(fall, Egg(folded, {0, -0.060f, 0.060f}, {0.070f, 0.135f, 0.075f}), 0.014f);
        const float sweep = Forelock({0.022f, 0.090f, 0.045f}, {0.062f, 0.036f, 0.055f});
        return Melt(Melt(OverEars(0.0125f), fall, 0.02f), sweep, 0.016f) + Strands({-0.020f, 0.135f, 0.030f}, 19);
    }

    // Two rows of locks over the shoulder, one half a step behind the other.
    float Braid() const {
        constexpr vec3 root(0.040f, -0.050f, -0.070f), bend(0.100f, -0.120f, 0.010f), end(0.070f, -0.265f, 0.128f);
        constexpr vec3 lean(0, 0.008f, 0);
        float d = Parted(Egg(folded, {0, -0.030f, -0.070f}, {0.065f, 0.050f, 0.045f}));
        for (int lock = 0; lock < 26; lock++) {
            // Dividing by 25 lets the 26 locks run from exactly 0 to 1, while their size falls
            // from 1 to 0.65.
            const float along = float(lock) / 25, size = 1 - 0.35f * along;
            // The sign changes with each lock, which puts even and odd ones on opposite sides of
            // the braid.
            const vec3 across = vec3(0.86f, 0, -0.51f) * (lock % 2 ? 0.01f : -0.01f);
            // The nested mixes follow a quadratic curve that starts at root, ends at end and is
            // only drawn towards bend. Halfway along, x is 0.0775 and not the 0.100 of bend.
            const vec3 place = mix(mix(root, bend, along), mix(bend, end, along), along) + across * size;
            d = Melt(d, Limb(p, place + lean, place - across - lean, 0.0135f * size, 0.0095f * size), 0.003f);
        }
        return Melt(d, Limb(p, end, end - vec3(0, 0.030f, 0), 0.010f, 0.003f), 0.004f);
    }

    float TiedUp(float knot, float soft) const {
        // Parted at one side and combed back over the ears.
        const float parting = 0.004f * Smooth(0.007f, 0, std::abs(p.x + 0.024f)) * Smooth(-0.03f, 0.02f, p.z);
        const float combed = 0.0013f * std::sin(std::atan2(p.x + 0.024f, p.y + 0.45f * p.z - 0.02f) * 30);
        const float cap =
            Melt(Short(0.0095f, 0.008f), Forelock({0.018f, 0.082f, 0.038f}, {0.056f, 0.034f, 0.052f}), 0.018f);
        // The knot joins after the combing and the parting, so neither marks it.
        return Melt(cap + combed + parting * Smooth(0.03f, 0.05f, p.y), knot, soft);
    }

    float Tail() const {
        // It hangs to the side from which portraits are taken.
        constexpr vec3 knot(-0.024f, 0.084f, -0.096f), top(-0.058f, 0.100f, -0.128f);
        constexpr vec3 middle(-0.106f, 0.012f, -0.116f), end(-0.112f, -0.140f, -0.060f);
        const float tail = Melt(Limb(p, top, middle, 0.029f, 0.033f), Limb(p, middle, end, 0.033f, 0.006f), 0.02f);
        return Melt(Limb(p, knot, knot + vec3(-0.014f, 0.014f, -0.020f), 0.017f, 0.020f),
                    tail + 0.0016f * std::sin(std::atan2(p.x + 0.09f, p.z + 0.11f) * 11), 0.012f);
    }

    // A ring of hair whose strands run in towards its middle. The point is given from there, with y along its axis.
    static float Knot(vec3 at, float radius) {
        // The tube's radius of 0.66 is larger than the ring's 0.38, so the hole closes to a
        // dimple: the distance at the centre is -0.28 of the radius. The whole reaches 1.04 radii
        // outwards.
        const float ring = std::hypot(std::hypot(at.x, at.z) - 0.38f * radius, at.y) - 0.66f * radius;
        return ring + 0.0012f * std::sin(std::atan2(at.x, at.z) * 13 + at.y * 90);
    }

    float Bun() const { return Knot(Euler(38, 0, 0) * (p - vec3(0, 0.128f, -0.070f)), 0.048f); }
    // The folded point makes two buns out of one, each tilted outwards.
    float Buns() const { return Knot(Euler(10, 0, 34) * (folded - vec3(0.062f, 0.120f, -0.030f)), 0.037f); }

    float Ring() const {
        const float bald = Egg(p, {0, 0.120f, 0.010f}, {0.085f, 0.078f, 0.125f});
        return Carve(Short(0.009f), bald, 0.012f) + 0.0014f * std::sin(p.y * 300 + p.z * 120);
    }

    const Form& form;
    vec3 p, folded;
    float face;  // what stays free
};

// A tapering line as seen from ahead.
float Stroke(vec3 p, vec2 from, vec2 to, float fromRadius, float toRadius) {
    // Dropping z makes the stroke endless from front to back, so callers must limit it in depth
    // themselves.
    return Limb({p.x, p.y, 0}, {from, 0}, {to, 0}, fromRadius, toRadius);
}

float Moustache(const Form& form, vec3 p) {
    constexpr vec2 bend(0.034f, -0.069f);
    const float outline = Melt(Stroke(p, {0.004f, -0.0585f}, bend, 0.0105f, 0.0085f),
                               Stroke(p, bend, {0.050f, -0.061f}, 0.0085f, 0.003f), 0.004f);
    // Keeps the part of a thickened face that lies behind the outline. The limit at z 0.03 stops
    // the stroke from coming out at the back of the head as well.
    return Common(form.Face(p) - 0.0125f, std::max(outline, 0.03f - p.z), 0.010f);
}

float Whiskers(const Form& form, vec3 p) {
    const bool full = form.who.beard == Beard::Full;
    const float face = form.Face(p);
    // The upper edge falls from y 0.010 beside the ear to -0.055 near the mouth.
    const float cheekLine = mix(0.010f, -0.055f, Smooth(0.012f, 0.050f, p.z));
    const float area = form.who.beard == Beard::Goatee
                           ? Egg(p, {0, -0.088f, 0.08f}, {0.028f, 0.030f, 0.05f})
                           : std::max((p.y - cheekLine) * 0.7f, 0.002f - p.z - 0.5f * std::max(0.f, -0.05f - p.y));
    float d = Common(face - 0.005f - (full ? 0.010f * Smooth(-0.05f, -0.10f, p.y) : 0), area, 0.008f);
    if (full) d = Melt(d, Egg(p, {0, -0.118f, 0.052f}, {0.040f, 0.030f, 0.032f}), 0.02f);

    const float overLip = Stroke(p, {0.002f, -0.0515f}, {0.033f, -0.0655f}, 0.007f, 0.0055f);
    const float lips = std::max(Stroke(p, {0, -0.0672f}, {0.022f, -0.0655f}, 0.0078f, 0.004f), -p.z);
    d = Melt(d, Common(face - 0.006f, std::max(overLip, 0.03f - p.z), 0.005f), 0.006f);
    // The lips are cut out last, or the hair over the upper lip would melt across them.
    return Carve(d, lips, 0.005f);
}

Look HairLook(const Form& form) { return {Hex(form.who.colors.hair), Made::Hair}; }

}  // namespace

void AddHair(Mesh& mesh, const Form& form, Fineness fineness) {
    const Hair hair = form.who.hair;
    const Hat hat = form.who.wears.hat;
    if (hair == Hair::None) return;
    // Relies on the order of the hats: those from Cap to Helmet hide the crown. Moving an entry in
    // that list changes which hair is cut.
    const bool isCovered = hat >= Hat::Cap && hat <= Hat::Helmet;
    const bool isLumpy = hair == Hair::Afro || hair == Hair::Curls || hair == Hair::Braid;
    const auto shape = [&](vec3 p) {
        const float d = Haircut(form, p).Shape();
        // Drops the hair above a plane that slopes down to the front, at y 0.057 for z -0.1 and
        // 0.033 for z 0.1, so it can't poke through the hat.
        return isCovered ? Common(d, p.y - 0.045f + 0.12f * p.z, 0.006f) : d;
    };
    // The box has to hold the longest cuts. The braid's tip reaches below y -0.29, and a longer
    // one would need more room than -0.33.
    const Mould mould{{{-0.17f, -0.33f, -0.21f}, {0.17f, 0.21f, 0.17f}},
                      fineness.Choose(0.015f, 0.0055f, 0.0034f),
                      fineness.Triangles(80, isLumpy ? 800 : 600)};
    Cast(mesh, shape, mould, HairLook(form));
}

void AddBeard(Mesh& mesh, const Form& form, Fineness fineness) {
    // Relies on Stubble coming before the grown beards in the list. It needs no shape, as
    // BuildHead dyes it into the skin.
    if (form.who.beard <= Beard::Stubble) return;
    const auto shape = [&](vec3 p) {
        const float d = form.who.beard == Beard::Moustache ? Moustache(form, Folded(p)) : Whiskers(form, Folded(p));
        // The grain uses the unfolded x, so the two halves of the beard don't mirror each other.
        return d + 0.0009f * std::sin(p.x * 420 + 2 * std::sin(p.y * 160));
    };
    const Mould mould{{{-0.10f, -0.17f, -0.05f}, {0.10f, 0.03f, 0.13f}},
                      fineness.Choose(0.007f, 0.0045f, 0.0028f),
                      fineness.Triangles(24, 260)};
    Cast(mesh, shape, mould, HairLook(form));
}

}  // namespace content::people

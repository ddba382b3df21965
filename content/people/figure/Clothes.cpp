// A garment is the body's own field, only thicker: whatever the build, it fits.
#include "content/people/figure/Figure.h"

namespace content::people {
namespace {

Look Cloth(vec3 color) { return {color, Made::Fabric}; }
// The look can stay empty because a guide never becomes the dye of a facet.
Dye Guide(Distance line) { return {std::move(line), {}, Dye::Guide}; }
float Middle(vec3 p) { return p.x; }
// A height that follows the neckline, which is lower ahead.
float UpTheNeck(vec3 p) { return p.y + 0.42f * p.z; }
// From the middle of the neckline, level with it.
vec3 InNeckline(vec3 p) { return glm::angleAxis(-0.42f, Axis::Right) * (p - vec3(0, 1.470f, -0.016f)); }
// Used as a weight for extra thickness, with a soft rim 6 mm wide. The slab spans z from 0.04 to
// 0.20, so the back of the garment gets no pocket.
float Pocket(vec3 p, vec2 centre, vec2 half) {
    return Smooth(0.003f, -0.003f, Slab(p, {centre, 0.12f}, {half, 0.08f}, 0.006f));
}

// Lengths are in metres. The sleeve is measured like Form::FromShoulder, and heights are those of
// the body's own space.
struct Pattern {
    float thick;
    float hem;               // height
    float sleeve = 0.512f;   // length
    float opensFrom = 0;     // the height at which its front parts; 0: it is closed
    bool isBlouson = false;  // puffed, with ribbed hem and cuffs, and a zip
    Made made = Made::Fabric;
};

// Leather leaves the switch for the last return, so every value of `top` gets a pattern. What a
// case leaves out keeps the default, such as the long sleeve.
Pattern PatternOf(Top top) {
    switch (top) {
        case Top::Jacket: return {.thick = 0.013f, .hem = 0.895f, .opensFrom = 1.235f, .isBlouson = true};
        case Top::Hoodie: return {.thick = 0.014f, .hem = 0.895f, .isBlouson = true};
        case Top::Shirt: return {.thick = 0.010f, .hem = 0.895f, .made = Made::Plaid};
        case Top::Tee: return {.thick = 0.007f, .hem = 0.895f, .sleeve = 0.175f};
        case Top::Dungarees: return {.thick = 0.009f, .hem = 0.95f};
        case Top::Blazer: return {.thick = 0.011f, .hem = 0.880f, .opensFrom = 1.10f};
        case Top::Leather: break;
    }
    return {.thick = 0.012f, .hem = 0.895f, .opensFrom = 1.14f, .isBlouson = true, .made = Made::Leather};
}

// Each garment is a field over the body, and Sew casts it into the mesh. The fields expect the
// right side, x >= 0, while their dyes are given points from both sides.
class Tailor {
public:
    // The order of the fields at the end of the class matters: `pattern` and `color` are made from
    // `wears`, and `cell` from `fineness`.
    Tailor(Mesh& mesh, const Form& form, Fineness fineness)
        : mesh(mesh),
          form(form),
          wears(form.who.wears),
          pattern(PatternOf(wears.top)),
          fineness(fineness),
          cell(fineness.Choose(0.022f, 0.011f, 0.0058f)),
          color(Hex(wears.color)) {}

    void Dress() {
        if (fineness.detail != Detail::Bust) {
            AddTrousers();
            AddBoots();
        }
        // A bust still needs its bare arms when the sleeves are short.
        if (fineness.detail != Detail::Bust || HasShortSleeves()) AddHands();
        // The box reaches 3 cm below the hem, so that the coat closes inside the grid instead of
        // being cut open by its border.
        Sew(&Tailor::Coat, {{-0.62f, pattern.hem - 0.03f, -0.22f}, {0.62f, 1.53f, 0.26f}}, cell,
            fineness.Triangles(140, wears.vest ? 520 : 860), {color, pattern.made}, CoatDyes());
        if (wears.vest) AddVest();
        if (wears.top == Top::Dungarees) AddBib();
        if (!fineness.IsFar()) AddNeckwear();
    }

private:
    using Garment = float (Tailor::*)(vec3) const;

    // Only the garment is folded here. Dyes get the point as it is, so a dye for both sides has to
    // take std::abs(p.x) or fold by itself, as Yoke does.
    void Sew(Garment garment, const Bounds& box, float detail, int triangles, const Look& look,
             const std::vector<Dye>& dyes = {}) {
        Cast(mesh, [&](vec3 p) { return (this->*garment)(Folded(p)); }, {box, detail, triangles}, look, dyes);
    }

    bool HasShortSleeves() const { return pattern.sleeve < 0.3f; }
    bool IsTuckedIn() const { return wears.top == Top::Dungarees; }

    float Trousers(vec3 p) const {
        // Folds gather at the knee, at a height of 0.47, and towards the ankle. They are waves
        // about 7 cm long, as 2 * Pi / 88 is 0.071, and at most a few millimetres deep.
        const float creased = 0.6f * Smooth(0.10f, 0, std::abs(p.y - 0.47f)) + 1.3f * Smooth(0.30f, 0.13f, p.y);
        const float folds = 0.0026f * std::sin(p.y * 88 + 26 * p.z + 14 * p.x) * creased;
        // A straight tube from knee to ankle, melted into the leg, makes the trousers hang instead
        // of following the calf.
        const float straight = Limb(p, form.knee, form.ankle + vec3(0, 0.03f, 0), 0.056f, 0.052f);
        const float leg = Melt(form.Leg(p), straight, 0.02f) - mix(0.011f, 0.006f, Smooth(0.72f, 0.86f, p.y)) + folds;
        const float d = Melt(leg, Common(form.Torso(p) - 0.006f, p.y - 1, 0.01f), 0.035f);
        // Cut flat at the waist, and at 0.118 above the boots' soles. The boot shaft goes up to
        // 0.15, so the two overlap.
        return Common(Common(d, p.y - 0.990f, 0.008f), 0.118f - p.y, 0.010f);
    }

    void AddTrousers() {
        std::vector<Dye> dyes;
        // Cuts away what the top hides and leaves 3 cm of overlap above its hem: with a hem at
        // 0.895 the trousers end at 0.925. Dungarees keep theirs whole, as the bib goes on from
        // there.
        if (!IsTuckedIn()) dyes.push_back({[this](vec3 p) { return pattern.hem + 0.03f - p.y; }, {}, Dye::Hole});
        // No finer than 8 mm, even where `cell` is 5.8 mm.
        Sew(&Tailor::Trousers, {{-0.30f, 0.07f, -0.22f}, {0.30f, 1.03f, 0.24f}}, std::max(cell, 0.008f),
            fineness.Triangles(100, 560), Cloth(Hex(wears.trousers)), dyes);
    }

    float Boot(vec3 p) const {
        float d = Limb(p, {0.102f, 0.050f, -0.048f}, {0.114f, 0.036f, 0.130f}, 0.045f, 0.043f);
        d = Melt(d, Ball(p, {0.108f, 0.046f, 0.105f}, 0.049f), 0.03f);
        d = Melt(d, Limb(p, form.ankle, form.ankle + vec3(0, 0.095f, 0), 0.052f, 0.054f), 0.045f);
        // The sole stands out by 4.5 mm up to a height of about 0.03, which is where the rubber
        // dye below ends.
        const float welt = 0.0045f * Smooth(0.031f, 0.028f, p.y);
        // Flat on the ground at y = 0 and open to the trouser leg at 0.15.
        return Common(Common(d - welt, -p.y, 0.006f), p.y - 0.15f, 0.01f);
    }

    void AddBoots() {
        // The box holds the right boot alone; everything added since `first` is then mirrored. The
        // same goes for the hands.
        const size_t first = mesh.Mark();
        Sew(&Tailor::Boot, {{0.01f, -0.03f, -0.13f}, {0.20f, 0.20f, 0.21f}}, cell * 0.8f, fineness.Triangles(24, 150),
            {Hex(wears.shoes), Made::Leather}, {{[](vec3 p) { return p.y - 0.030f; }, {Hex(0x1B1A19), Made::Rubber}}});
        mesh.Mirror(first);
    }

    float BareArm(vec3 p) const {
        const float d = HasShortSleeves() ? Melt(form.Hand(p), form.Arm(p), 0.02f) : form.Hand(p);
        // The skin starts 4 cm before the sleeve ends, so no gap shows at the cuff: at 0.472 for a
        // long sleeve of 0.512, and at 0.135 for a tee.
        return Common(d, pattern.sleeve - 0.04f - form.FromShoulder(p), 0.004f);
    }

    void AddHands() {
        // The box starts at the cuff and not at the shoulder, so a short sleeve makes it grow up
        // the arm by itself.
        const vec3 cuff = form.shoulder + DownTheArm * pattern.sleeve;
        const Bounds box{{cuff.x - 0.11f, form.wrist.y - 0.2f, -0.1f}, {form.wrist.x + 0.2f, cuff.y + 0.11f, 0.1f}};
        const size_t first = mesh.Mark();
        Sew(&Tailor::BareArm, box, fineness.Choose(0.012f, 0.0045f, 0.0036f),
            fineness.Triangles(26, HasShortSleeves() ? 520 : 440),
            wears.gloves ? Cloth(Hex(0x8A6A42)) : Look{Hex(form.who.colors.skin), Made::Skin});
        mesh.Mirror(first);
    }

    // Negative between the edges of an open front.
    float Opening(vec3 p) const {
        // The half width grows with the height: 0.1 above the start it is 0.3 * 0.1 * 0.91, or 27
        // mm. Below the start it is negative, so the front stays closed there. The -p.z keeps the
        // opening off the back.
        const float above = p.y - pattern.opensFrom;
        return std::max(std::abs(p.x) - 0.3f * above * (1 - 0.9f * above), -p.z);
    }

    float CoatThickness(vec3 p) const {
        float thick = pattern.thick;
        if (pattern.opensFrom > 0) {
            const float opening = Opening(p);
            // A strip beside the opening, fading in over the first centimetre and out at about 5
            // cm, and only above the point where the front parts.
            const float lapel = Smooth(0.002f, 0.010f, opening) *
                                Smooth(0.056f, 0.044f, opening + 0.1f * (p.y - 1.35f)) *
                                Smooth(-0.02f, 0.02f, p.y - pattern.opensFrom);
            // Within the opening the cloth thins to 5 mm, so the part that CoatDyes colours as a
            // shirt lies deeper than the coat. A Jacket has no raised lapel.
            thick =
                mix(0.005f, thick, Smooth(-0.007f, 0.005f, opening)) + (wears.top == Top::Jacket ? 0 : 0.005f * lapel);
        }
        if (wears.top == Top::Jacket || wears.top == Top::Shirt)
            thick += 0.004f * Pocket(p, {0.088f, 1.262f}, {0.038f, 0.042f});
        if (wears.top == Top::Hoodie)
            thick += 0.0065f * Pocket(p, {0, 1.005f}, {0.098f - 0.3f * std::max(0.f, p.y - 1), 0.056f});
        // The lowest 11 cm flare towards the hem, to stand clear of the trousers.
        if (!IsTuckedIn()) thick += 0.008f * Smooth(0.11f, 0.03f, p.y - pattern.hem);
        // The extra 5 mm start just above the ribbed band, so the band looks drawn in. CoatDyes
        // colours the ribs up to 0.043 above the hem, within this step.
        return thick + (pattern.isBlouson ? 0.005f * Smooth(0.04f, 0.05f, p.y - pattern.hem) : 0);
    }

    float Puffed(float torso, vec3 p) const {
        // The egg grows with the belly and the girth, so the puffed front stays outside the torso
        // of any build.
        const vec3 radii = vec3(0.130f, 0.165f, 0.102f + 0.03f * form.who.body.belly) + form.girth;
        return Melt(torso, Egg(p, {0, 1.02f, 0.004f}, radii), 0.05f);
    }

    float Sleeve(vec3 p) const {
        // `left` is what remains of the sleeve before the cuff; it is negative beyond the end,
        // where the last line cuts the sleeve off.
        const float along = form.FromShoulder(p), left = pattern.sleeve - along;
        float d = form.Arm(p) - pattern.thick - 0.003f;
        if (!HasShortSleeves()) {
            // Zero over the last 4 cm, which keeps the cuff free of folds.
            const float loose = Smooth(0.04f, 0.05f, left);
            const float creased = Smooth(0.085f, 0.02f, std::abs(along - 0.275f)) + 0.8f * Smooth(0.12f, 0.05f, left);
            d += 0.003f * std::sin(along * 105 + p.z * 55) * creased * loose;
            // Ribbed cuffs are drawn in by 5 mm and the rest of the sleeve is puffed out by 4 mm.
            if (pattern.isBlouson) d += mix(0.005f, -0.004f, loose);
        }
        return Common(d, -left, 0.007f);
    }

    float Coat(vec3 p) const {
        float torso = form.Torso(p);
        // Fills out the hip, so that the coat falls over it instead of clinging to the waist.
        if (!IsTuckedIn()) torso = Melt(torso, Ball(p, {0.086f, 0.908f, -0.003f}, 0.081f + form.girth), 0.05f);
        if (pattern.isBlouson) torso = Puffed(torso, p);
        // The folds stay between the band at the hem and a height of 1.14, which leaves the chest
        // smooth.
        const float creased = Smooth(1.14f, 1.05f, p.y) * Smooth(0.04f, 0.07f, p.y - pattern.hem);
        float d = Melt(torso - CoatThickness(p), Sleeve(p), 0.030f) + 0.0022f * std::sin(p.y * 70 + 18 * p.x) * creased;
        d = Common(d, pattern.hem - p.y, 0.008f);
        // The cut slopes with the neckline: at z = 0.1 the coat ends at 1.43, at z = -0.1 at
        // 1.514.
        return Common(d, UpTheNeck(p) - 1.472f, 0.007f);
    }

    // Above 1.325 on the chest and the first 10.5 cm of the arm, blended at the shoulder so that
    // the seam runs on from one to the other.
    float Yoke(vec3 p) const {
        p = Folded(p);
        return mix(1.325f - p.y, form.FromShoulder(p) - 0.105f, Smooth(-0.05f, 0.04f, p.x - form.shoulder.x));
    }

    // Later dyes paint over earlier ones. So the opening comes after yoke, ribs and trimmings, and
    // shows the shirt wherever they meet.
    std::vector<Dye> CoatDyes() const {
        std::vector<Dye> dyes;
        if (wears.top == Top::Jacket) dyes.push_back({[this](vec3 p) { return Yoke(p); }, Cloth(Hex(wears.second))});
        if (pattern.isBlouson) {
            const Look ribs = Cloth(color * 0.42f);
            dyes.push_back({[this](vec3 p) { return p.y - pattern.hem - 0.043f; }, ribs});
            dyes.push_back({[this](vec3 p) { return pattern.sleeve - 0.045f - form.FromShoulder(Folded(p)); }, ribs});
        }
        if (!fineness.IsFar()) AddTrimmings(dyes);
        if (pattern.opensFrom > 0) {
            // The opening narrows to a point at the bottom, where no corner of a triangle might
            // fall inside it. A cut along the middle puts corners there.
            dyes.push_back(Guide(Middle));
            dyes.push_back({[this](vec3 p) { return Opening(p); }, Cloth(Hex(wears.shirt))});
        }
        if (wears.top == Top::Shirt) {
            // Negative where the arm is nearer than the torso by more than 1 cm.
            const auto arm = [this](vec3 p) { return form.Arm(Folded(p)) - form.Torso(Folded(p)) + 0.01f; };
            dyes.push_back({arm, {color, Made::Plaid}, Dye::Sleeve});
        }
        return dyes;
    }

    void AddTrimmings(std::vector<Dye>& dyes) const {
        if (wears.top == Top::Jacket)
            dyes.push_back({[this](vec3 p) { return Band(Yoke(p), 0.003f, 0.0055f); }, Cloth({0.62f, 0.64f, 0.62f})});
        if (wears.top == Top::Tee) dyes.push_back({[](vec3 p) { return 1.460f - UpTheNeck(p); }, Cloth(color * 0.7f)});
        // The zip is only 9 mm wide and so needs the guide first. Under a vest it is left out.
        if (pattern.isBlouson && !wears.vest) {
            dyes.push_back(Guide(Middle));
            dyes.push_back(
                {[](vec3 p) { return std::max(Band(p.x, 0, 0.0045f), -p.z); }, Cloth({0.30f, 0.29f, 0.27f})});
        }
        if (wears.top != Top::Blazer) return;
        for (float height : {1.065f, 0.985f}) {
            // The height is captured by value, because the dyes are used after the loop has ended.
            const auto button = [height](vec3 p) { return std::max(std::hypot(p.x, p.y - height) - 0.0085f, -p.z); };
            // A button has a radius of 8.5 mm and could slip between the corners of a triangle
            // unseen. The two guides cross at its centre, which puts a point there for the dye to
            // grow from.
            dyes.push_back(Guide([height](vec3 p) { return std::max(p.y - height, -p.z); }));
            dyes.push_back(Guide(Middle));
            dyes.push_back({button, {color * 0.25f, Made::Plastic}});
        }
    }

    float Hood(vec3 p) const {
        const vec3 q = InNeckline(p);
        // Runs from 0 ahead to 1 at the back and thickens the roll from a radius of 13.5 mm to 30
        // mm.
        const float behind = Smooth(0.07f, -0.08f, q.z);
        const float round = std::hypot(q.x * 0.95f, q.z * 0.92f - 0.006f);
        const float roll =
            std::hypot(round - 0.084f, (q.y + 0.004f - 0.012f * behind) * 0.8f) - mix(0.0135f, 0.03f, behind);
        // The bag is hollowed by a smaller egg set higher up, so it looks open at the top.
        const float bag = Carve(Egg(p, {0, 1.400f, -0.128f}, {0.105f, 0.085f, 0.046f}),
                                Egg(p, {0, 1.475f, -0.085f}, {0.060f, 0.050f, 0.045f}), 0.02f);
        const float cord = Limb(p, {0.030f, 1.440f, 0.088f}, {0.036f, 1.340f, 0.125f}, 0.0042f, 0.0046f);
        // The roll is parted by 12 mm to each side at the front. The cord is joined by a hard
        // minimum, as a soft seam would drown it in the cloth.
        return std::min(Melt(Carve(roll, std::max(q.x - 0.012f, -q.z), 0.012f), bag, 0.03f), cord);
    }

    float StandingCollar(vec3 p) const {
        const float above = UpTheNeck(p) - 1.466f;
        // The collar is a shell 13 mm thick round the torso, which leans outwards by up to 4 mm
        // over its height of 46 mm.
        const float away = pattern.thick + 0.006f + 0.004f * Clamp01(above / 0.046f);
        const float d = Common(Band(form.Torso(p), away, 0.0065f), Band(above, 0.023f, 0.023f), 0.009f);
        // The gap in front widens upwards, from 20 mm to about 27 mm on each side.
        return Carve(d, std::max(p.x - 0.020f - 0.16f * above, -p.z), 0.005f);
    }

    float LyingCollar(vec3 p) const {
        const float above = UpTheNeck(p) - 1.440f;
        // The lower edge stands 6 mm further out than the top, so the collar lies sloping like a
        // folded one.
        const float away = pattern.thick + mix(0.009f, 0.003f, Clamp01(above / 0.063f));
        const float outline = std::hypot(p.x, p.z + 0.015f) - 0.100f - 0.024f * Smooth(0, 0.07f, p.z);
        const float d = Common(Band(form.Torso(p), away, 0.0065f), std::max(above - 0.063f, outline), 0.009f);
        // An open collar ends where the lapel does: tips that hung over the shirt would look torn.
        const float gap = 0.004f + 0.42f * std::max(0.f, 0.038f - above);
        // On an open front the collar reaches 6 mm into the opening. On a closed one the gap
        // widens downwards, from 4 mm to 20 mm at the lower edge, which makes the two tips.
        return Carve(d, pattern.opensFrom > 0 ? Opening(p) + 0.006f : std::max(p.x - gap, -p.z), 0.005f);
    }

    float Scarf(vec3 p) const {
        const vec3 q = InNeckline(p);
        // Slanting ridges, nine to a full turn. The fold mirrors them on the left side.
        const float twist = 0.0025f * std::sin(std::atan2(q.x, q.z) * 9 + q.y * 140);
        const float ring = std::hypot(std::hypot(q.x, q.z) - 0.074f, (q.y - 0.006f) * 0.75f) - 0.0175f + twist;
        const float knot = Ball(p, {0, 1.440f, 0.078f}, 0.018f);
        // Written once, and seen twice: the fold gives the scarf a second end on the left.
        const float end = Limb(p, {0.006f, 1.425f, 0.088f}, {0.026f, 1.372f, 0.118f}, 0.015f, 0.006f);
        return Melt(ring, Melt(knot, end, 0.004f), 0.006f);
    }

    void AddNeckwear() {
        const Bounds box{{-0.16f, 1.29f, -0.21f}, {0.16f, 1.57f, 0.16f}};
        const float detail = fineness.IsPortrait() ? 0.0036f : 0.005f;
        const Garment collar = wears.top == Top::Hoodie   ? &Tailor::Hood
                               : wears.top == Top::Jacket ? &Tailor::StandingCollar
                                                          : &Tailor::LyingCollar;
        const Look look{color * 0.93f, wears.top == Top::Leather ? Made::Leather : Made::Fabric};
        if (wears.top != Top::Tee) Sew(collar, box, detail, fineness.Triangles(0, 240), look);
        if (wears.scarf) Sew(&Tailor::Scarf, box, detail, fineness.Triangles(0, 240), Cloth(Hex(wears.hatColor)));
    }

    float Vest(vec3 p) const {
        // Lies 21 mm outside the coat's own thickness, and up to 18 mm more towards the hem.
        float d = Puffed(form.Torso(p), p) - pattern.thick - 0.021f - 0.018f * Smooth(1.08f, 0.97f, p.y);
        // The armhole is cut 15 mm wider than the surface that Sleeve starts from, so the sleeve
        // comes through with room to spare.
        d = Carve(d, form.Arm(p) - pattern.thick - 0.018f, 0.012f);
        d = Common(d, 0.925f - p.y, 0.008f);
        d = Carve(d, std::max(p.x - 0.35f * (p.y - 1.26f), -p.z), 0.006f);
        return Common(d, UpTheNeck(p) - 1.464f, 0.007f);
    }

    void AddVest() {
        const Look silver = Cloth({0.66f, 0.69f, 0.70f});
        // Guides come first and run along the middle of each stripe, so that the coloured dyes
        // after them find corners inside. The silver strips start at 1.08, just inside the belt
        // round 1.065.
        std::vector<Dye> dyes{
            Guide(Middle),
            Guide([](vec3 p) { return std::abs(p.x) - 0.105f; }),
            Guide([](vec3 p) { return p.y - 1.065f; }),
            {[](vec3 p) { return std::max(Band(std::abs(p.x), 0.105f, 0.02f), 1.08f - p.y); }, silver},
            {[](vec3 p) { return Band(p.y, 1.065f, 0.024f); }, silver},
            {[](vec3 p) { return std::max(Band(p.x, 0, 0.004f), -p.z); }, Cloth(vec3(0.05f))}};
        // From afar the stripes are dropped, and with them the triangles that their cuts would
        // add.
        if (fineness.IsFar()) dyes.clear();
        Sew(&Tailor::Vest, {{-0.30f, 0.89f, -0.24f}, {0.30f, 1.53f, 0.29f}}, cell, fineness.Triangles(60, 320),
            Cloth(Hex(wears.second)), dyes);
    }

    float Bib(vec3 p) const {
        const bool behind = p.z < 0;
        const float front = std::max({p.x - 0.105f, p.y - 1.300f, -p.z});
        // The straps run nearly straight down ahead and draw together at the back: 20 cm below
        // 1.42 their middle is at 0.081 ahead and at 0.062 behind.
        const float strap = Band(p.x, 0.078f + (1.42f - p.y) * (behind ? -0.08f : 0.015f), 0.017f);
        const float waist = p.y - (behind ? 1.09f : 1.06f);
        // Plate, strap and waist only say where there is cloth; the thickened torso gives the
        // surface. Its 9 mm keep the bib outside the top beneath.
        float d = Common(form.Torso(p) - pattern.thick - 0.009f, Melt(Melt(front, strap, 0.01f), waist, 0.02f), 0.006f);
        d -= 0.004f * Pocket(p, {0, 1.200f}, {0.060f, 0.050f});
        return Common(Common(d, 0.93f - p.y, 0.008f), UpTheNeck(p) - 1.452f, 0.006f);
    }

    void AddBib() {
        Sew(&Tailor::Bib, {{-0.30f, 0.90f, -0.22f}, {0.30f, 1.53f, 0.25f}}, std::min(cell, 0.009f),
            fineness.Triangles(70, 520), Cloth(Hex(wears.trousers)));
        if (fineness.IsFar()) return;
        // On the strap, just below the upper edge of the bib at 1.300.
        constexpr vec2 place(0.079f, 1.282f);
        // FrontAt starts at z = 0.14, which may lie inside a big build. Shifting the field by 0.08
        // lets the search start at 0.22, and the shift is added back to the result.
        const float z = 0.08f + FrontAt([this](vec3 p) { return Bib(p + vec3(0, 0, 0.08f)); }, place);
        for (float side : {-1.f, 1.f})
            mesh.Ball({{0.75f, 0.6f, 0.3f}, Made::Metal}, {side * place.x, place.y, z}, {0.011f, 0.011f, 0.005f}, 8);
    }

    Mesh& mesh;
    const Form& form;
    const Outfit& wears;
    Pattern pattern;
    Fineness fineness;
    float cell;
    vec3 color;
};

}  // namespace

void AddClothes(Mesh& mesh, const Form& form, Fineness fineness) { Tailor(mesh, form, fineness).Dress(); }

}  // namespace content::people

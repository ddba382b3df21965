// Letters laid on a Surface.
#include <algorithm>

#include "content/kit/Mesh.h"
#include "engine/render/Letters.h"

namespace content {
namespace {

// A letter is cut into strips where its surface bends.
int StripsBetween(const Surface& surface, vec2 from, vec2 to) {
    // The middle of the straight chord is held against the surface's own middle. A gap of more
    // than 2 mm asks for five strips, anything flatter gets one.
    const vec3 straight = (surface.at(from) + surface.at(to)) * 0.5f;
    return glm::distance(straight, surface.at((from + to) * 0.5f)) > 0.002f ? 5 : 1;
}

void AddLetter(Mesh& mesh, const Look& ink, const Surface& surface, const Letter& letter, vec2 low, vec2 high) {
    const vec2 middle = (low + high) * 0.5f;
    const int columns = StripsBetween(surface, {low.x, middle.y}, {high.x, middle.y});
    const int rows = StripsBetween(surface, {middle.x, low.y}, {middle.x, high.y});
    const size_t first = mesh.Mark();
    mesh.Skin(ink, surface, Steps(low.x, high.x, columns), Steps(low.y, high.y, rows));
    // The lower edge of the letter takes uv1.y and the upper edge uv0.y, because v in the picture
    // runs against the surface's upward axis.
    const vec2 uvLow(letter.uv0.x, letter.uv1.y);
    const vec2 uvHigh(letter.uv1.x, letter.uv0.y);
    // Skin has to leave each point's flat position in uv for this to work. Starting at first keeps
    // letters laid earlier from being mapped again.
    for (MeshPoint& point : std::span(mesh.vertices).subspan(first))
        point.uv = glm::mix(uvLow, uvHigh, (point.uv - low) / (high - low));
}

}  // namespace

float TextWidth(std::string_view text, float height) {
    float ems = 0;
    for (const Letter& letter : LettersOf(text)) ems += letter.advance;
    return ems * height / CapitalHeight;
}

float FittingHeight(std::string_view text, float width, float height) {
    // Width grows in step with height, so text that is 4 wide at height 1 fits a width of 2 at
    // 0.5. Empty text has no width to divide by.
    return text.empty() ? height : std::min(height, width / TextWidth(text, 1));
}

void Mesh::Text(const Look& look, std::string_view text, const Surface& surface, vec2 center, float height,
                float lift) {
    const Look ink{look.color, look.made == Made::LampSign ? Made::Neon : Made::Decal};
    const Surface lifted = Lift(surface, lift);
    const float em = height / CapitalHeight;
    vec2 pen = center - vec2(TextWidth(text, height), height) * 0.5f;
    for (const Letter& letter : LettersOf(text)) {
        const vec2 low = pen + letter.offset * em;
        // A blank has no size and adds no points, but still moves the pen.
        if (letter.size.x > 0) AddLetter(*this, ink, lifted, letter, low, low + letter.size * em);
        pen.x += letter.advance * em;
    }
}

}  // namespace content

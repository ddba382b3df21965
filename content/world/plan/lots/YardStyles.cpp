// The paving and the fences of a company's yards, by which one tells the land.
#include "content/world/plan/lots/LotLayouts.h"
#include "content/world/plan/towns/Styles.h"

namespace content::world {
namespace {

struct YardStyle {
    std::optional<FloorKind> surface;
    uint32_t paving;
    std::string_view fence, streetFence;
};

// In the order of Architecture.
constexpr YardStyle YardStyles[] = {
    {FloorKind::Flags, 0x6C6760, "mesh fence", "bar fence"},  // setts
    {FloorKind::Concrete, 0x7A786F, "panel fence", "bar fence"},
    {{}, 0x4C4F53, "board fence", "rail fence"},
    {FloorKind::Flags, 0x7C5C4C, "hedge fence", "bar fence"},  // clinker
    {{}, 0x55575A, "brick wall", "bar fence"},
    {{}, 0x6E6B64, "plaster wall", "bar fence"},
    {FloorKind::Flags, 0x8C7A64, "plaster wall", "bar fence"},
    {FloorKind::Flags, 0x827A72, "plaster wall", "mesh fence"},
    {FloorKind::Concrete, 0xA2917A, "plaster wall", "plaster wall"},
    {FloorKind::Concrete, 0x8A8881, "mesh fence", "mesh fence"},
    {{}, 0x5E5F60, "board fence", "mesh fence"},
    {FloorKind::Concrete, 0xA6A49A, "plaster wall", "hedge fence"},
};

}  // namespace

void LotLayout::BuildAsIn(const Place& place) {
    const Style style = StyleOf(place);
    const YardStyle& yard = YardStyles[size_t(style.architecture)];
    surface = yard.surface;
    paving = yard.paving;
    fence = yard.fence;
    streetFence = yard.streetFence;
    fencePaint = style.palette->walls[place.number % 2];
}

}  // namespace content::world

#include "engine/sound/LoopSet.h"

#include "engine/sound/Samples.h"

namespace engine {
namespace {

bool IsPlayable(const Loop& loop) { return loop.centre > 0 && loop.sampleRate > 0 && loop.samples.size() >= 4; }

void WriteLoop(ByteWriter& writer, const Loop& loop) {
    writer.Write(loop.centre, loop.onLoad, loop.sampleRate, PackSamples(loop.samples));
}

Loop ReadLoop(ByteReader& reader) {
    Loop loop;
    reader.Read(loop.centre, loop.onLoad, loop.sampleRate);
    loop.samples = UnpackSamples(reader.Get<Bytes>());
    return loop;
}

}  // namespace

LoopSet::LoopSet(std::vector<Loop> layers, Whines whines) {
    std::ranges::sort(layers, {}, [](const Loop& loop) { return std::pair(loop.onLoad, loop.centre); });
    if (layers.empty() || layers.front().onLoad || !layers.back().onLoad)
        throw InputError("it needs loops both on and off load");
    const auto isEmptyOrPlayable = [](const Loop& whine) { return whine.samples.empty() || IsPlayable(whine); };
    if (!std::ranges::all_of(layers, IsPlayable) || !std::ranges::all_of(whines, isEmptyOrPlayable))
        throw InputError("a loop is empty or has no centre");
    loops = std::make_shared<const Loops>(Loops{std::move(layers), std::move(whines)});
}

void LoopSet::Encode(ByteWriter& writer) const {
    for (const Loop& whine : loops->whines) WriteLoop(writer, whine);
    for (const Loop& layer : loops->layers) WriteLoop(writer, layer);
}

LoopSet LoopSet::Decode(ByteReader& reader) {
    Whines whines;
    for (Loop& whine : whines) whine = ReadLoop(reader);
    std::vector<Loop> layers;
    while (reader.Remaining() > 0) layers.push_back(ReadLoop(reader));
    return LoopSet(std::move(layers), std::move(whines));
}

}  // namespace engine

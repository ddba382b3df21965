// A cell of 5,000 objects: loading it against reading its bare bytes, and the longest frame while it arrives.
#include "bench/support/Ratio.h"
#include "engine/assets/Assets.h"
#include "engine/assets/SceneLoader.h"
#include "engine/assets/Template.h"
#include "engine/object/ThreadTime.h"

namespace engine {
namespace {

constexpr int Areas = 50, ObjectsInArea = 100;
constexpr AssetName CellName{SceneFile::assetType, "Cell"};

struct Roadside : Component {
    Vec3 size;
    std::string material;
    Ref<Object> area;
    Handle<Data> model;
    FIELDS(Roadside, size, material, area, model)
};
REGISTER_COMPONENT(Roadside);

class BakedCell {
public:
    BakedCell() {
        PackWriter writer;
        TemplateObject cell;
        Random random(1);
        for (int i = 0; i < Areas; ++i) {
            const std::string model = Concat("model", i);
            writer.Add(model, Data{std::string(1000, 'x')});
            TemplateObject& area = cell.AddChild(Concat("Area", i));
            for (int k = 0; k < ObjectsInArea; ++k) {
                const Vec3 place(random.Range(-7000.f, 7000.f), 0, random.Range(-7000.f, 7000.f));
                TemplateComponent& thing = area.AddChild(Concat("Thing", k), place).Add("Roadside");
                thing.Set("size", Vec3(k, 2, i)).Set("material", "Asphalt").Set("area", "..").Set("model", model);
            }
        }
        writer.Add(CellName.key, SceneFile(cell));
        writer.Save(file);
    }
    ~BakedCell() { std::filesystem::remove_all(file.parent_path()); }

    const std::filesystem::path file =
        std::filesystem::temp_directory_path() / Concat("rigway-bench-", getpid()) / "cell.pack";
};

void LoadCell(benchmark::State& state) {
    const BakedCell cell;
    Engine engine({.assetFolder = cell.file.parent_path()});
    SceneLoader& loader = Service<SceneLoader>();
    loader.secondsPerFrame = SceneLoader::UsualSecondsPerFrame;
    std::chrono::duration<double, std::milli> longestFrame{0};
    for (auto _ : state) {
        loader.Load(std::string(CellName.key), LoadMode::Single);
        while (loader.IsBusy()) {
            const auto start = engine::ThreadTime();
            engine.RunFrame(Time::PhysicsStep);
            longestFrame = std::max<decltype(longestFrame)>(longestFrame, engine::ThreadTime() - start);
        }
        Service<Assets>().DropUnused();
        engine.RunFrame(Time::PhysicsStep);
    }
    state.counters["longest frame ms"] = longestFrame.count();
}
BENCHMARK(LoadCell)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

void ReadCellBytes(benchmark::State& state) {
    const BakedCell cell;
    for (auto _ : state) benchmark::DoNotOptimize(Pack(cell.file).Read(CellName));
}
BENCHMARK(ReadCellBytes)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

RATIO(LoadCell, ReadCellBytes);

}  // namespace
}  // namespace engine

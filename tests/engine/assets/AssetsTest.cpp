#include "engine/assets/Files.h"
#include "engine/assets/PackBytes.h"
#include "tests/engine/assets/Fixtures.h"

namespace engine {
namespace {

using testing::ElementsAre;

TEST_F(AssetsTest, OneLoadIsSharedCountedAndKeptInTheCache) {
    assets.AddBaked("a", Note{"first"});
    Handle<Note> one = assets.Load<Note>("a"), two = assets.Load<Note>("a");
    EXPECT_EQ(one.Status(), LoadStatus::Loading);
    EXPECT_FALSE(one);
    EXPECT_EQ(assets.References<Note>("a"), 2);

    engine.RunFrames();
    ASSERT_TRUE(one);
    EXPECT_EQ(one->text, "first");
    EXPECT_EQ(one.Get(), two.Get());
    EXPECT_EQ(one.Progress(), 1);

    one.Release();
    one.Release();
    EXPECT_EQ(assets.References<Note>("a"), 1);
    two = {};
    engine.RunFrames();
    EXPECT_EQ(assets.References<Note>("a"), 0);
    EXPECT_TRUE(assets.Load<Note>("a")) << "from the cache, at once";
    EXPECT_EQ(CountAllocations([&] { engine.RunFrames(3); }), 0);
}

TEST_F(AssetsTest, TheCacheLetsGoOfTheLongestUnusedAndNeverOfWhatIsHeld) {
    for (const char* key : {"old", "new", "held"}) assets.AddBaked(key, Note{std::string(10'000, 'x')});
    assets.AddBaked("holder", Note{"", "new"});
    const Handle<Note> held = assets.LoadNow<Note>("held");
    for (const char* key : {"old", "holder"}) {
        assets.LoadNow<Note>(key);
        engine.RunFrames(2);
    }
    assets.SetCacheLimit(5'000);
    engine.RunFrames();
    EXPECT_EQ(assets.References<Note>("old"), std::nullopt);
    EXPECT_EQ(assets.References<Note>("new"), 1);

    assets.DropUnused();
    engine.RunFrames(3);
    EXPECT_EQ(assets.References<Note>("new"), std::nullopt);
    EXPECT_EQ(assets.References<Note>("held"), 1);
}

/// Small in its pack.
struct Balloon {
    static constexpr std::string_view assetType = "balloon";
    void Encode(ByteWriter& writer) const { writer.Write(bytes); }
    static Balloon Decode(ByteReader& reader) { return {reader.Get<uint32_t>()}; }
    size_t MemorySize() const { return bytes; }

    uint32_t bytes = 0;
};

TEST_F(AssetsTest, TheCacheCountsWhatAssetsTakeInMemory) {
    assets.SetCacheLimit(8'000);
    for (const char* key : {"old", "new"}) {
        assets.AddBaked(key, Balloon{5'000});
        assets.LoadNow<Balloon>(key);
        engine.RunFrames(2);
    }
    EXPECT_EQ(assets.References<Balloon>("old"), std::nullopt);
    EXPECT_EQ(assets.References<Balloon>("new"), 0);
}

TEST_F(AssetsTest, AFailedLoadIsToldOnceEndsItsWaitersAndCanBeTriedAgain) {
    assets.AddBytes({"note", "torn"}, {200, 0, 0, 0});
    for (const std::string key : {"missing", "torn"}) {
        std::vector<LoadStatus> results;
        const auto wait = [&]() -> Routine { results.push_back((co_await assets.Load<Note>(key)).Status()); };
        StartRoutine(wait());
        StartRoutine(wait());
        engine.RunFrames();
        EXPECT_THAT(results, ElementsAre(LoadStatus::Failed, LoadStatus::Failed));
        EXPECT_EQ(log.Count("Cannot load note \"" + key), 1);

        assets.AddBaked(key, Note{"mended"});
        EXPECT_TRUE(assets.LoadNow<Note>(key));
    }
}

TEST_F(AssetsTest, AnAssetArrivesWithWhatItNeedsEvenIfThatLeadsBackToIt) {
    assets.AddBaked("a", Note{"", "b"});
    assets.AddBaked("b", Note{"slow", "a"});
    assets.SetDelay("b", 5);
    const Handle<Note> a = assets.Load<Note>("a");
    engine.RunFrames(4);
    EXPECT_FALSE(a.IsDone());
    ASSERT_TRUE(engine.RunUntil([&] { return a.IsDone(); }, 1));
    EXPECT_EQ(a->following->text, "slow");
    a->following = {};
}

TEST_F(AssetsTest, AReusedRowShowsItsNewestPictureWhicheverEndsLast) {
    std::vector<std::string> shown;
    NewestRequest row;
    const auto ask = [&](const char* key, int frames) {
        assets.AddBaked(key, Note{key});
        assets.SetDelay(key, frames);
        row.Load<Note>(key, [&](const Handle<Note>& note) { shown.push_back(note->text); });
    };
    ask("first", 9);
    ask("second", 6);
    ask("third", 3);
    engine.RunFrames(10);
    ask("overtaken", 2);
    row.Cancel();
    engine.RunFrames(3);
    EXPECT_THAT(shown, ElementsAre("third"));
    for (const char* key : {"first", "second", "third", "overtaken"}) EXPECT_EQ(assets.References<Note>(key), 0) << key;
}

TEST_F(AssetsTest, BuiltInAssetsAndFoldersAreThereAtOnce) {
    PackWriter writer;
    for (const char* key : {"Wheels/10", "Wheels/2", "Other", "Wheels/1"}) writer.Add(key, Note{key});
    writer.Add("Wheels/3", Data{"of another type"});
    writer.Save(folder.path / "Later" / "wheels.pack");
    EXPECT_FALSE(assets.LoadNow<Note>("Other"));
    ASSERT_TRUE(assets.Mount(folder.path / "Later"));

    std::vector<std::string> texts;
    for (const Handle<Note>& note : assets.LoadFolderNow<Note>("Wheels/")) texts.push_back(note->text);
    EXPECT_THAT(texts, ElementsAre("Wheels/1", "Wheels/2", "Wheels/10"));
    EXPECT_THAT(log.lines, testing::IsEmpty());
}

/// A pack as a browser has it: its bytes come some time, and once they may be damaged.
struct FetchedBytes final : PackBytes {
    static inline bool areHere = true;
    static inline int damagedReads = 0;

    explicit FetchedBytes(const std::filesystem::path& path) : file(OpenHere(path)) {}
    uint64_t Size() const override { return file->Size(); }
    bool AreHere(uint64_t, uint64_t) const override { return areHere; }
    bool Forget(uint64_t, uint64_t) const override { return damagedReads-- > 0; }
    Bytes Read(uint64_t offset, uint64_t size) const override {
        Bytes bytes = file->Read(offset, size);
        if (damagedReads > 0) bytes.back() ^= 1;
        return bytes;
    }

    std::unique_ptr<PackBytes> file;
};

TEST_F(AssetsTest, ALoadWaitsForItsBytesWhileFramesGoOnAndDamagedOnesAreFetchedAgain) {
    PackWriter writer;
    for (const char* key : {"a", "now", "damaged"}) writer.Add(key, Note{key});
    writer.Save(folder.path / "Later" / "notes.pack");
    PackBytes::open = [](const auto& path) -> std::unique_ptr<PackBytes> {
        return std::make_unique<FetchedBytes>(path);
    };
    ASSERT_TRUE(assets.Mount(folder.path / "Later"));
    PackBytes::open = PackBytes::OpenHere;

    FetchedBytes::areHere = false;
    const Handle<Note> a = assets.Load<Note>("a");
    engine.RunFrames(3);
    EXPECT_EQ(a.Status(), LoadStatus::Loading);
    EXPECT_TRUE(assets.LoadNow<Note>("now")) << "is read inside the call";
    EXPECT_EQ(a.Status(), LoadStatus::Loading);

    FetchedBytes::areHere = true;
    engine.RunFrames(2);
    EXPECT_TRUE(a);

    FetchedBytes::damagedReads = 1;
    EXPECT_TRUE(assets.LoadNow<Note>("damaged"));
    EXPECT_THAT(log.lines, testing::IsEmpty());
}

TEST_F(AssetsTest, ADamagedPackIsRefusedWithItsName) {
    PackWriter writer;
    writer.Add("a", Note{"Something long enough to be damaged in the middle"});
    writer.Save(folder.path / "whole.bin");
    const std::string whole = ReadFile(folder.path / "whole.bin");
    const auto flipped = [&](size_t at) { return whole.substr(0, at) + char(~whole[at]) + whole.substr(at + 1); };

    const std::pair<std::string, std::string> cases[] = {
        {"empty", ""},           {"cut", whole.substr(0, whole.size() - 1)},
        {"foreign", flipped(0)}, {"version", flipped(4)},
        {"offset", flipped(15)}, {"index", flipped(whole.size() - 8)},
        {"asset", flipped(50)},
    };
    for (const auto& [name, content] : cases) {
        ReplaceFile(folder.path / name / (name + ".pack"), AsBytes(content));
        assets.Mount(folder.path / name);
        EXPECT_FALSE(assets.LoadNow<Note>("a")) << name;
        EXPECT_EQ(log.Count(name + ".pack"), 1) << name;
    }
}

}  // namespace
}  // namespace engine

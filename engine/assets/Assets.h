// Everything that is loaded by key.
//
//   Handle, Assets, Pack   counted loads out of the packs that `bake` wrote
//   Template               trees of objects with their components: described in recipes, made at run time
//   SceneLoader            scenes by key, in the order of asking, spread over frames
//   Texts, Culture         the player's language and the way they write numbers
//   Preferences            small values and secrets that outlast the run
//
//     Handle<Mesh> mesh = co_await Service<Assets>().Load<Mesh>("Gate");   // tests false if it failed
//     Ref<Object> sign = co_await Instantiate("TownSign", position, rotation);
//
// Any class becomes an asset type by these members:
//
//     struct Horn {
//         static constexpr std::string_view assetType = "horn";  // its name in packs
//         void Encode(ByteWriter&) const;                        // for `bake`; may stand in another class of that name
//         static Horn Decode(ByteReader&);                       // on a worker: no objects, handles or events here
//         void Prepare();                                        // optional, on the main thread
//         void Finish();                                         // optional, when the loads of Prepare are done
//         size_t MemorySize() const;                             // optional: bytes, if packs hold it much smaller
//     };
//
// An asset arrives only when every load that Prepare and Finish began is done. Any of the steps may throw InputError.
// Where packs are fetched while the game runs, as in a browser, a load waits for its bytes and the frames go on; only
// LoadNow and Complete hold them up. A failed load logs one line, leaves its handles empty and is tried anew when asked
// for again. Assets are destroyed on the main thread, possibly after the system that they belong to: ask
// ExistingService there.
#pragma once

#include <map>

#include "engine/assets/Handle.h"
#include "engine/assets/Pack.h"
#include "engine/object/Curve.h"
#include "engine/object/Engine.h"

namespace engine {

struct AssetSource;

/// Bytes as they were given: JSON, a table, a font file.
struct Data {
    static constexpr std::string_view assetType = "data";
    void Encode(ByteWriter& writer) const { writer.WriteRaw(text.data(), text.size()); }
    static Data Decode(ByteReader& reader) { return {std::string(AsText(reader.ReadRaw(reader.Remaining())))}; }

    std::string text;
};

struct CurveAsset : Curve {
    static constexpr std::string_view assetType = "curve";
    void Encode(ByteWriter& writer) const { writer.Write(keys); }
    static CurveAsset Decode(ByteReader& reader) { return {{reader.Get<std::vector<Key>>()}}; }
};

class Assets final : public System {
public:
    /// Opens the packs of the engine's asset folder.
    Assets();
    ~Assets() override;

    /// One load for each key, shared while it runs and for as long as the asset is kept.
    template <class T>
    Handle<T> Load(std::string_view key) {
        return Handle<T>(key);
    }
    /// For built-in assets: done on return. A missing one gives an empty handle and no log line.
    template <class T>
    Handle<T> LoadNow(std::string_view key) {
        Handle<T> handle = Exists<T>(key) ? Handle<T>(key) : Handle<T>();
        Complete(handle);
        return handle;
    }
    /// All whose key begins so ("TrailerWheels/"), in the order of Keys.
    template <class T>
    std::vector<Handle<T>> LoadFolderNow(std::string_view folder) {
        std::vector<Handle<T>> handles;
        for (const std::string& key : Keys<T>(folder)) handles.push_back(LoadNow<T>(key));
        return handles;
    }
    /// Does the rest of a load inside the call.
    void Complete(const AnyHandle& handle);

    template <class T>
    bool Exists(std::string_view key) const {
        return Exists(assetTypeOf<T>, key);
    }
    /// Sorted, with numbers by their value: "Wheel2" before "Wheel10".
    template <class T>
    std::vector<std::string> Keys(std::string_view beginning = {}) const {
        return Keys(assetTypeOf<T>, beginning);
    }

    /// Opens the packs of a folder that was delivered later. False if one is refused or there is none.
    bool Mount(const std::filesystem::path& folder);
    /// For scenes and tools that don't wait for a delivery: every group that lies in the asset folder.
    void MountDeliveredGroups();

    /// Gives a key to something made at run time. It is there at once and stays.
    template <class T>
    void Add(std::string_view key, std::shared_ptr<T> asset) {
        AddLoaded(assetTypeOf<T>, key, std::move(asset));
    }
    /// As if it lay in a pack, before all real ones.
    template <class T>
    void AddBaked(std::string_view key, const T& asset) {
        AddBytes({T::assetType, key}, Encoded(asset));
    }
    void AddBytes(AssetName name, Bytes bytes);
    /// For tests: loads of this key that begin from now on take so many frames.
    void SetDelay(std::string key, int frames) { delays[std::move(key)] = frames; }

    /// Assets without a handle are kept up to this size; the application chooses it by the memory of the device.
    void SetCacheLimit(size_t bytes);
    /// Lets go of all assets without a handle, a few in each frame.
    void DropUnused() { droppingUnused = true; }

    /// How many handles there are; none if the asset is not in memory.
    template <class T>
    std::optional<int> References(std::string_view key) const {
        return References(assetTypeOf<T>, key);
    }
    bool IsLoading() const { return !loading.empty(); }

    /// Runs the operation and gives the loads that it asked for.
    std::vector<AnyHandle> LoadsOf(const std::function<void()>& operation);

private:
    friend class AnyHandle;

    using Entry = std::shared_ptr<AssetEntry>;
    using EntryName = std::pair<const AssetType*, std::string_view>;  // the key is the entry's own

    void Run(Stage stage) override;

    bool Exists(const AssetType& type, std::string_view key) const;
    std::vector<std::string> Keys(const AssetType& type, std::string_view beginning) const;
    std::optional<int> References(const AssetType& type, std::string_view key) const;
    void AddLoaded(const AssetType& type, std::string_view key, std::shared_ptr<void> asset);
    AssetSource FindSource(AssetName name) const;

    AnyHandle Request(const AssetType& type, std::string_view key);
    Entry BeginLoad(const AssetType& type, std::string_view key);
    void DecodeWhatIsHere();
    void Decode(const Entry& entry);
    void AdvanceLoads();
    bool Advance(AssetEntry& entry);
    void RunOwnStep(AssetEntry& entry, void (*step)(void*));
    void TakeDecoded(AssetEntry& entry);
    void End(AssetEntry& entry);
    void TellWaiters();
    static bool WaitsFor(const AssetEntry& entry, const AssetEntry& other);
    void TrimCache(size_t limit, int mostDrops);

    std::vector<std::shared_ptr<const Pack>> packs;
    std::map<std::pair<std::string, std::string>, Bytes> unpacked;  // by type and key
    std::map<std::string, int, std::less<>> delays;

    std::map<EntryName, Entry> entries;
    std::vector<AnyHandle> loading;  // until their waiters are told
    std::vector<AnyHandle>* begunLoads = nullptr;

    size_t cacheLimit = size_t(64) << 20;
    bool cacheChanged = false;
    bool droppingUnused = false;
};

}  // namespace engine

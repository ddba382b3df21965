// Counted references to assets. Assets.h tells how a class becomes an asset type.
#pragma once

#include <functional>
#include <memory>

#include "engine/assets/Bytes.h"
#include "engine/object/Routine.h"

namespace engine {

struct AssetEntry;

enum class LoadStatus { None, Loading, Succeeded, Failed };

/// What the engine knows of one class of assets.
struct AssetType {
    std::string_view name;
    std::shared_ptr<void> (*decode)(ByteReader&);
    void (*prepare)(void*);
    void (*finish)(void*);
    size_t (*memorySize)(const void*);
};

template <class T>
inline constexpr AssetType assetTypeOf{T::assetType,
                                       [](ByteReader& reader) -> std::shared_ptr<void> {
                                           if constexpr (requires { T::Decode(reader); }) {
                                               return std::shared_ptr<T>(new T(T::Decode(reader)));
                                           } else {
                                               throw InputError("assets of this type cannot be baked");
                                           }
                                       },
                                       [](void* asset) {
                                           if constexpr (requires(T& typed) { typed.Prepare(); })
                                               static_cast<T*>(asset)->Prepare();
                                       },
                                       [](void* asset) {
                                           if constexpr (requires(T& typed) { typed.Finish(); })
                                               static_cast<T*>(asset)->Finish();
                                       },
                                       [](const void* asset) -> size_t {
                                           if constexpr (requires(const T& typed) { typed.MemorySize(); })
                                               return static_cast<const T*>(asset)->MemorySize();
                                           return 0;
                                       }};

/// A handle of any type. Copies count; the last one to go gives the asset back. Main thread only.
class AnyHandle : public Wait {
public:
    AnyHandle() = default;
    AnyHandle(const AnyHandle& other) : AnyHandle(other.entry) {}
    AnyHandle(AnyHandle&& other) noexcept : entry(std::move(other.entry)) {}
    AnyHandle& operator=(AnyHandle other) noexcept {
        entry.swap(other.entry);
        return *this;
    }
    virtual ~AnyHandle() { Release(); }

    LoadStatus Status() const;
    bool IsDone() const { return Status() != LoadStatus::Loading; }
    float Progress() const;
    const std::string& Key() const;
    /// Why it failed.
    const std::string& Error() const;
    /// True once the asset is there.
    explicit operator bool() const { return Asset() != nullptr; }
    bool operator==(const AnyHandle& other) const { return entry == other.entry; }

    /// Leaves the handle empty. Again: nothing happens.
    void Release();
    /// Inside the call if the load is done already; never if the owner has died by then. The load is kept until then.
    void WhenDone(Life owner, std::function<void()> operation) const;

    bool IsOver() override { return IsDone(); }

protected:
    explicit AnyHandle(std::shared_ptr<AssetEntry> entry);
    static AnyHandle Load(const AssetType& type, std::string_view key);
    static AnyHandle Wrap(std::shared_ptr<void> asset);
    void* Asset() const;

private:
    friend class Assets;

    std::shared_ptr<AssetEntry> entry;
};

/// As a field of a component it is written as the key, and its template or scene arrives only with the asset.
template <class T>
class Handle : public AnyHandle {
public:
    Handle() = default;
    /// Begins the load.
    explicit Handle(std::string_view key) : AnyHandle(Load(assetTypeOf<T>, key)) {}
    /// Something made at run time, without a key.
    Handle(std::shared_ptr<T> asset) : AnyHandle(Wrap(std::move(asset))) {}

    /// Null until it is there, and after a failure.
    T* Get() const { return static_cast<T*>(Asset()); }
    T* operator->() const { return &**this; }
    T& operator*() const {
        ASSERT(Get(), "the asset \"", Key(), "\" is not there");
        return *Get();
    }

    /// `co_await` gives the handle again, which tests false after a failure.
    Handle await_resume() const { return *this; }

    std::string ToText() const { return Key(); }
    bool FromText(std::string_view key) {
        *this = key.empty() ? Handle() : Handle(key);
        return true;
    }
};

/// A field that names an asset without loading it.
template <class T>
struct AssetKey {
    Handle<T> Load() const { return key.empty() ? Handle<T>() : Handle<T>(key); }

    std::string ToText() const { return key; }
    bool FromText(std::string_view text) {
        key = text;
        return true;
    }

    std::string key;
};

/// The one load that a target is waiting for: a newer request, Cancel or the target's end drops an older one.
class NewestRequest {
public:
    NewestRequest() = default;
    NewestRequest(const NewestRequest&) {}
    ~NewestRequest() { Cancel(); }

    /// `apply` gets the handle, also a failed one; inside the call if the asset is there already.
    template <class T>
    void Load(std::string_view key, std::type_identity_t<std::function<void(Handle<T>)>> apply) {
        const Handle<T> handle(key);
        Cancel();
        request = Life::Begin();
        handle.WhenDone(request, [this, handle, apply = std::move(apply)] {
            Cancel();
            apply(handle);
        });
    }
    /// For whoever sets the target directly.
    void Cancel() {
        if (IsPending()) std::exchange(request, Life()).End();
    }
    bool IsPending() const { return !request.IsEndless(); }

private:
    Life request;
};

}  // namespace engine

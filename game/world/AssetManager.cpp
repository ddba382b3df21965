#include "game/world/AssetManager.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/effects/WorldSprites.h"
#include "game/core/events/VantScene.h"
#include "game/world/SceneRoot.h"

namespace game {

using namespace Vant::Events;

REGISTER_COMPONENT(AssetManager);

namespace {

bool CheckPicture(std::string_view key) {
    const bool exists = Service<Assets>().Exists<Texture>(key);
    if (!exists) LOG_ERROR("There is no picture \"", key, "\".");
    return exists;
}

}  // namespace

void AssetManager::Enabled() {
    Listen<&AssetManager::OnSceneLoadStarted>(VantScene::SceneLoadStarted);
    Listen<&AssetManager::OnSceneLoadCompleted>(VantScene::SceneLoadCompleted);
}

Handle<AudioClip> AssetManager::LoadAudioClipAsync(const std::string& itemId) {
    return clips[itemId] = Handle<AudioClip>(itemId);
}

Handle<AudioClip> AssetManager::LoadAudioClipAsync(const AssetKey<AudioClip>& assetReference) {
    return LoadAudioClipAsync(assetReference.key);
}

void AssetManager::SetImageSpriteRendererAsync(std::string_view key, SpriteRenderer& image) {
    if (CheckPicture(key)) image.LoadSprite(key);
}

void AssetManager::SetTruckTextureAsync(std::string_view key, Handle<Material> material, PropertyId texName) {
    if (!CheckPicture(key)) return;
    material->LoadTexture(texName, key);
    const Handle<Texture> texture = LoadTextureAsync(key);
    texture.WhenDone(Lifetime(), [material, texName, texture] {
        if (texture && material->GetTexture(texName) == texture) material->SetColor("_Color", Color{1, 1, 1, 1});
    });
}

Task<Ref<Object>> AssetManager::InstantiateAsync(std::string itemId, Vec3 position, Quat rotation, Ref<Object> parent) {
    return Instantiate(std::move(itemId), position, rotation, parent ? parent : Ref<Object>(SceneRoot::Current()));
}

Component& AssetManager::CopyWithOwner(const Component& component, Vec3 position, Quat rotation, Object* parent) {
    const auto siblings = component.Owner().Components();
    const auto place = std::ranges::find(siblings, &component) - siblings.begin();
    Object& copy = InstantiateObject(component.Owner(), position, rotation, parent ? parent : SceneRoot::Current());
    return *copy.Components()[place];
}

Object& AssetManager::InstantiateObject(const Object& source, Vec3 position, Quat rotation, Object* parent) {
    Object& copy = source.Copy(parent);
    copy.SetPose(position, rotation);
    return copy;
}

Object& AssetManager::InstantiateObject(const Object& source, Object* parent) {
    return InstantiateObject(source, Vec3(0), Unturned, parent);
}

void AssetManager::ReleaseAndDestroy(Ref<Object> object) { Release(object); }

}  // namespace game

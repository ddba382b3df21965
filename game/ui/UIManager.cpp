#include "game/ui/UIManager.h"

#include "engine/render/Camera.h"
#include "engine/ui/Pointers.h"
#include "game/core/events/UIMenu.h"
#include "game/core/events/VantScene.h"
#include "game/ui/Consent.h"
#include "game/ui/Figures.h"

namespace game {

REGISTER_COMPONENT(UIManager);

namespace {

void SetFromPool(std::vector<UIPoolReference>& pool, std::string_view key, Image& image) {
    image.tint = Color();
    auto reference = std::ranges::find(pool, key, &UIPoolReference::Key);
    if (reference == pool.end()) reference = pool.insert(reference, {std::string(key), {}});
    if (!reference->Sprite) reference->Sprite = Handle<Texture>(key);
    image.Load(key, [&image] { image.Owner().SetActive(true); });
}

}  // namespace

void UIManager::Created() {
    ManagerOf::Created();
    Consent::TellKits();
    LoadScreen("layers/all", &Owner());
}

void UIManager::Enabled() {
    Listen<&UIManager::OnSceneLoadStarted>(Vant::Events::VantScene::SceneLoadStarted);
    Listen<&UIManager::Click>(Service<Pointers>().controlUsed);
    Listen<&UIManager::OnStoreReady>(Service<Kits>().store->ready);
}

void UIManager::Init() {
    uiPopupDailyLoginFirst = true;
    Manager::Init();
}

void UIManager::Click() { Vant::Events::UIMenu::ButtonClick.Raise(); }

void UIManager::SetImageSpriteAsync(std::string_view key, Image& image) {
    SetFromPool(uiPoolReferenceList, key, image);
}

// Each takes as much memory as the screen, so the pool only remembers them: they stay while an image shows them.
void UIManager::SetLoadingImageSpriteAsync(std::string_view key, Image& image) {
    SetFromPool(uiLoadingPoolReferenceList, key, image);
    for (UIPoolReference& reference : uiLoadingPoolReferenceList) reference.Sprite.Release();
}

void UIManager::SetCurrencySpriteAsync(CurrencyCode currencyCode, Image& image) {
    if (currencyCode != CurrencyCode::RM) return SetFromPool(uiCurrencyPoolReferenceList, NameOf(currencyCode), image);
    image.tint = Color();
    image.SetPicture({});
    image.Owner().SetActive(false);
}

void UIManager::SetRawImageCameraAsync(std::string_view key, Camera& camera) {
    const Handle<RenderTexture> texture(key);
    texture.WhenDone(camera.Lifetime(), [&camera, texture] {
        if (texture) camera.target = texture;
    });
}

void UIManager::SetCurrencyText(std::string_view purchaseItemId, const VantCurrency& vantCurrency, Text& text) {
    text.SetText(Figures::Price(vantCurrency, purchaseItemId));
    switch (vantCurrency.CurrencyCode) {
        case CurrencyCode::CM: return text.SetColor(cashColor);
        case CurrencyCode::DM: return text.SetColor(diamondColor);
        case CurrencyCode::TC: return text.SetColor(truckCoinColor);
        case CurrencyCode::RM: return text.SetColor(realMoneyColor);
        case CurrencyCode::None: return;
    }
}

const StoreProduct* UIManager::FindProduct(std::string_view id) const {
    const auto found = std::ranges::find(products, id, &StoreProduct::id);
    return found != products.end() && found->available ? &*found : nullptr;
}

void CreateProfileTimeHelper::SetBackgroundImage(Image& image) {
    using namespace std::chrono;
    const auto hour = floor<hours>(Time::Utc() + Time::LocalOffset()).time_since_epoch().count() % 24;
    const char* key = hour < 6 || hour >= 20 ? "loading_night" : hour < 17 ? "loading_sunny_day" : "loading_sunset";
    UIManager::Instance->SetLoadingImageSpriteAsync(key, image);
}

}  // namespace game

// The cards of the shop: a pack of money, a bundle, a boost.
#pragma once

#include "engine/ui/widgets/Effects.h"
#include "engine/ui/widgets/RowList.h"
#include "game/store/Goods.h"
#include "records/catalogue/Catalogue.h"

namespace game {

/// Name and price. What the player has already reads "Owned", and can't be pressed; without a store, which knows the
/// price in real money, it reads "Buy".
class ProductCard : public Widget {
protected:
    void ShowEntry(const StoreEntry& entry, std::string_view nameKey);

    Ref<Text> title, insteadOfPrice;
    Ref<PriceLine> price;
    Ref<Button> buyButton;
    FIELDS(ProductCard, title, insteadOfPrice, price, buyButton)
};

/// Cash or diamonds.
class ProductPrefab final : public ProductCard {
public:
    void Set(const EconomyBundle<EconomyCash>& pack) { Show(pack, CurrencyCode::CM); }
    void Set(const EconomyBundle<EconomyDiamond>& pack) { Show(pack, CurrencyCode::DM); }

private:
    void Enabled() override { Start(Effect()); }
    template <class Money>
    void Show(const EconomyBundle<Money>& pack, CurrencyCode currency);
    Routine Effect();

    Ref<Image> productImage;
    Ref<PriceLine> productGivenValueText;
    Ref<Shine> productBackground;
    MORE_FIELDS(ProductPrefab, ProductCard, productImage, productGivenValueText, productBackground)
};

/// One thing in a bundle.
class BundleProduct final : public GoodsView {
public:
    void SetProperties(const Shared<IEconomyItem>& content);

private:
    Ref<Element> driverClass;
    Ref<Text> driverClassText;
    MORE_FIELDS(BundleProduct, GoodsView, driverClass, driverClassText)
};

class BundlePrefab final : public ProductCard {
public:
    void Set(const EconomyBundle<IEconomyItem>& bundle);

private:
    Ref<RowList> bundleProductList;
    MORE_FIELDS(BundlePrefab, ProductCard, bundleProductList)
};

class BoostPrefab final : public ProductCard {
public:
    void Set(const EconomyItem<IEconomyItem>& entry);

private:
    void Frame() override;

    Ref<Image> productImage;
    Ref<Text> effectText, productDetailsText;
    MORE_FIELDS(BoostPrefab, ProductCard, productImage, effectText, productDetailsText)

    std::optional<DateTime> availableTime;  // while the player's boosts of this kind run
};

}  // namespace game

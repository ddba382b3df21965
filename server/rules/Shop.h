// The catalogue, its stores, and buying from them.
#pragma once

#include "server/rules/Call.h"

namespace server {

/// Offers that were bought come back when their pause is over.
void ReopenBundles(Call& call);

wire::ItemsReply GetInventory(Call& call, const wire::Nothing& request);
wire::CatalogReply GetCatalog(Call& call, const wire::CatalogRequest& request);
wire::StoreReply GetStore(Call& call, const wire::CatalogRequest& request);
wire::ItemsReply PurchaseItem(Call& call, const wire::PurchaseRequest& request);
/// The only way to real-money goods.
wire::ItemsReply RedeemPurchase(Call& call, const wire::RedeemRequest& request);

}  // namespace server

// Receipts for real-money goods: the stand-in store signs them, the backend checks them with the same key.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

namespace server {

std::string NewStoreKey();
/// The key in this file, which is made at the first start and readable for its owner alone. One that cannot be written
/// serves for this run.
std::string StoreKeyAt(const std::filesystem::path& file);

/// A new receipt for one purchase.
std::string SignReceipt(std::string_view key, std::string_view productId);
/// The receipt's id, if it is a true one for this product.
std::optional<std::string> VerifyReceipt(std::string_view key, std::string_view productId, std::string_view receipt);

}  // namespace server

// What every cloud function answers with, and the two shapes of request that many of them share.
#pragma once

namespace records {

ENUM(AzureFunctionErrorType, NONE, UNKNOW, NULL_ERROR, SESSION_ERROR, NOT_ALLOWED);

struct AzureFunctionError {
    AzureFunctionErrorType ErrorType = AzureFunctionErrorType::UNKNOW;
    String Message = "";
    FIELDS(AzureFunctionError, ErrorType, Message)
};

/// A call failed when Error is set, whatever FunctionArgument holds.
template <class T>
struct FunctionResponseContext {
    Shared<T> FunctionArgument;
    Shared<AzureFunctionError> Error;
    FIELDS(FunctionResponseContext, FunctionArgument, Error)
};

/// The base of most replies: the item that changed and the balances afterwards, in one flat object with the rest.
struct AzureResponse {
    String ItemInstanceId = "";
    Map<int> inventoryVirtualCurrency;  // by currency code: "CM", "DM", "TC"
    FIELDS(AzureResponse, ItemInstanceId, inventoryVirtualCurrency)
};

/// Names one owned item.
struct OwnedItemRequest {
    String ItemInstanceId = "";
    FIELDS(OwnedItemRequest, ItemInstanceId)
};

/// Names an item that was just bought or granted.
struct NewItemRequest {
    String ItemInstanceId = "";
    String ItemId = "";
    FIELDS(NewItemRequest, ItemInstanceId, ItemId)
};

}  // namespace records

#include "server/Endpoint.h"

namespace server {

void RequireFewKeys(JsonValue json) {
    constexpr size_t MostKeys = 256;
    if (!json.IsObject() && !json.IsList()) return;
    Require(!json.IsObject() || json.Count() <= MostKeys, Why::TooMuch);
    for (size_t i = 0; i < json.Count(); ++i) RequireFewKeys(json.At(i));
}

}  // namespace server

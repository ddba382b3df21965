#include "engine/ui/style/StyleName.h"

#include <map>
#include <string>

namespace engine {

StyleName::StyleName(std::string_view text) {
    static std::map<std::string, uint16_t, std::less<>> numbers;
    auto found = numbers.find(text);
    if (found == numbers.end()) found = numbers.emplace(text, uint16_t(numbers.size())).first;
    number = found->second;
}

}  // namespace engine

// A plate in the corner of the screen: what a scene shows at the moment, and which keys work in it.
#pragma once

#include "engine/ui/Screens.h"
#include "engine/ui/widgets/Text.h"

namespace samples {

using namespace engine;

class Notice final : public Component {
public:
    static Notice& Load(Object& parent) { return LoadScreen<Notice>("samples/notice", &parent); }
    void Show(std::string_view state, std::string_view hints);

private:
    Ref<Text> headline, keys;
    FIELDS(Notice, headline, keys)
};

}  // namespace samples

#include "samples/cells/Notice.h"

namespace samples {

REGISTER_COMPONENT(Notice);

void Notice::Show(std::string_view state, std::string_view hints) {
    headline->SetText(state);
    keys->SetText(hints);
}

}  // namespace samples

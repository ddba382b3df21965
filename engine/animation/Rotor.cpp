#include "engine/animation/Rotor.h"

#include "engine/object/Time.h"

namespace engine {

REGISTER_COMPONENT(Rotor);

void Rotor::Frame() {
    Owner().SetLocalRotation(glm::normalize(Owner().LocalRotation() * Euler(degreesPerSecond * Time::Delta())));
}

}  // namespace engine

// A driver's model: one body that walks and one that sits.
//
// game/vehicle/driver:
//
//   CharacterPrefab       the root of every character's template, whose key is the item id
//   CharacterController   on the walking body: sticks, doors and the areas that it walks into
//   CharacterManager      getting in and out, and which of the bodies each camera sees
//   Posing.h              hands on the wheel, on a nozzle, on anything
//
// The cab seats a copy of the whole model at the truck's `driverTransform`, and switches its walking body off.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/AudioSource.h"
#include "game/vehicle/driver/CharacterController.h"

namespace game {

class CharacterPrefab final : public Component {
public:
    Ref<CharacterController> character;
    Ref<Animator> sittingCharacter;  // its object also carries the IKControl
    Ref<AudioSource> charWalkingSrc, charRunningSrc;
    Ref<CapsuleCollider> characterCollider;
    FIELDS(CharacterPrefab, character, sittingCharacter, charWalkingSrc, charRunningSrc, characterCollider)
};

}  // namespace game

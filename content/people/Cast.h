// Everybody in the game.
#pragma once

#include <span>

#include "content/people/figure/Person.h"

namespace content::people {

std::span<const Person> Characters();  // those that players choose from
const Person& Manager();
const Person& Mechanic();
const Person& Officer();

// Anybody, and always the same one for the same seed. `kin` chooses skin, hair and eyes, which belong together.
Person Stranger(uint32_t seed, bool woman, float years, int kin);
Person HitchHiker(int personID);
Person RoadWorker(int number);

}  // namespace content::people

#pragma once

#include "engine/Engine.h"
#include "integration/casino/PetPowerUpType.h"

// What a spin brings the pet and the pet brings the spin, as the player sees it fly. The pet is given by its place in
// the world.
namespace Vorq::Casino::PetStreams {

void BringExperience(const std::string& petId, std::int64_t experience, const Rect& pet);
// To where it counts. Bingo balls have ways of their own.
void SendContribution(PetPowerUpType powerUp, std::int64_t amount, const Rect& pet);

}  // namespace Vorq::Casino::PetStreams

#pragma once

#include "base/ServerRequest.h"
#include "integration/casino/PetPowerUpType.h"

namespace Integration {

// The player spends his supplies on power-ups of a pet: so many on each.
struct PetPowerUpAllocateRequest : ServerRequest {
  using Allocations = std::vector<std::pair<Vorq::Casino::PetPowerUpType, int>>;
  PetPowerUpAllocateRequest(std::string petId, const Allocations& allocations);
};

}  // namespace Integration

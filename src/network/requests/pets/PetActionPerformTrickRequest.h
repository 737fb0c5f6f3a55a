#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"

namespace Integration {

// Has a pet perform a trick.
struct PetActionPerformTrickRequest : ServerRequest {
  PetActionPerformTrickRequest(std::string petId, std::string trickId)
      : ServerRequest(ServerCommands::PetActionPerformTrick,
                      {StringData("petId", std::move(petId)), StringData("trickId", std::move(trickId))}) {}
};

}  // namespace Integration

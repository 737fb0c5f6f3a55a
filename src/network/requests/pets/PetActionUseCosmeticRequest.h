#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"

namespace Integration {

// What a pet wears.
struct PetActionUseCosmeticRequest : ServerRequest {
  PetActionUseCosmeticRequest(std::string petId, std::vector<std::string> inUse)
      : ServerRequest(ServerCommands::PetActionUseCosmetic,
                      {StringData("petId", std::move(petId)), StringArrayData("inUse", std::move(inUse))}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"

namespace Integration {

// Switches a perk of a pet on or off.
struct PetActionUsePerkRequest : ServerRequest {
  PetActionUsePerkRequest(std::string petId, std::string perkType, bool inUse)
      : ServerRequest(ServerCommands::PetActionUsePerk,
                      {StringData("petId", std::move(petId)), StringData("perkType", std::move(perkType)),
                       BoolData("inUse", inUse)}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"

namespace Integration {

// The time of a perk is up.
struct PetPerkExpiredRequest : ServerRequest {
  PetPerkExpiredRequest(std::string petId, std::string perkType)
      : ServerRequest(ServerCommands::PetPerkExpired,
                      {StringData("petId", std::move(petId)), StringData("perkType", std::move(perkType))}) {}
};

}  // namespace Integration

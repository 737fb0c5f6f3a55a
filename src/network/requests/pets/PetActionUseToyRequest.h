#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"

namespace Integration {

// Gives a pet a toy.
struct PetActionUseToyRequest : ServerRequest {
  PetActionUseToyRequest(std::string petId, std::string toyId)
      : ServerRequest(ServerCommands::PetActionUseToy,
                      {StringData("petId", std::move(petId)), StringData("toyId", std::move(toyId))}) {}
};

}  // namespace Integration

#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"
#include "integration/casino/PetPowerUpType.h"

namespace Integration {

// Something that a pet does, or one of its power-ups.
struct PetRequest : ServerRequest {
  using PowerUp = Vorq::Casino::PetPowerUpType;

 protected:
  PetRequest(std::string command, std::optional<std::string> petId)
      : ServerRequest(std::move(command), {StringData("petId", std::move(petId)), StringData("powerUpType", "")}) {}
  PetRequest(std::string command, std::string petId, PowerUp powerUpType)
      : ServerRequest(
            std::move(command),
            {StringData("petId", std::move(petId)),
             StringData("powerUpType", Vorq::Casino::PetPowerUpTypes::ConvertPetPowerUpEnumToString(powerUpType))}) {}
};

struct PetActionActivateRequest : PetRequest {
  explicit PetActionActivateRequest(std::string petId)
      : PetRequest(ServerCommands::PetActionActivate, std::move(petId)) {}
};
struct PetActionFallAsleepRequest : PetRequest {
  explicit PetActionFallAsleepRequest(std::string petId)
      : PetRequest(ServerCommands::PetActionFallAsleep, std::move(petId)) {}
};
struct PetActionFeedRequest : PetRequest {
  explicit PetActionFeedRequest(std::string petId) : PetRequest(ServerCommands::PetActionFeed, std::move(petId)) {}
};
struct PetActionLoveRequest : PetRequest {
  explicit PetActionLoveRequest(std::string petId) : PetRequest(ServerCommands::PetActionLove, std::move(petId)) {}
};
// Wakes whichever pet sleeps.
struct PetActionWhistleRequest : PetRequest {
  PetActionWhistleRequest() : PetRequest(ServerCommands::PetActionWhistle, std::nullopt) {}
};

struct PetPowerUpActivateRequest : PetRequest {
  PetPowerUpActivateRequest(std::string petId, PowerUp powerUpType)
      : PetRequest(ServerCommands::PetPowerUpActivate, std::move(petId), powerUpType) {}
};
struct PetPowerUpExpiredRequest : PetRequest {
  PetPowerUpExpiredRequest(std::string petId, PowerUp powerUpType)
      : PetRequest(ServerCommands::PetPowerUpExpired, std::move(petId), powerUpType) {}
};
struct PetPowerUpLevelUpRequest : PetRequest {
  PetPowerUpLevelUpRequest(std::string petId, PowerUp powerUpType)
      : PetRequest(ServerCommands::PetPowerUpLevelUp, std::move(petId), powerUpType) {}
};
struct PetPowerUpPauseRequest : PetRequest {
  PetPowerUpPauseRequest(std::string petId, PowerUp powerUpType)
      : PetRequest(ServerCommands::PetPowerUpPause, std::move(petId), powerUpType) {}
};

}  // namespace Integration

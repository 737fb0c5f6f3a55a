#pragma once

#include "base/ServerRequest.h"
#include "base/commands/play/Pets.h"
#include "integration/casino/PetStates.h"

namespace Integration {

// What the player has chosen for the pet.
struct PetSaveSettingsRequest : ServerRequest {
  explicit PetSaveSettingsRequest(const Vorq::Casino::PetSettingsData& settings)
      : ServerRequest(ServerCommands::PetSaveSettings, {BoolData("hidePetDash", settings.HidePetDashModule),
                                                        BoolData("playSounds", !settings.MutePetAudio),
                                                        BoolData("snoozeMode", settings.SnoozeModeActive)}) {}
};

}  // namespace Integration

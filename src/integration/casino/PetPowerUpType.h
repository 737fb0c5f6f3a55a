#pragma once

#include <string>
#include <string_view>

namespace Vorq::Casino {

// What a pet can boost for a while.
enum class PetPowerUpType {
  ExtraBingoBalls,
  ExtraVIPExperience,
  IncreasedPlayerExperience,
  IncreasedTournamentPoints,
  IncreasedWins,
  Unassigned
};

struct PetPowerUpTypes {
  static PetPowerUpType ConvertTypeStringToEnum(std::string_view type);
  static std::string ConvertPetPowerUpEnumToString(PetPowerUpType type);
  // As the player reads it.
  static std::string ConvertPetPowerUpEnumToNamedString(PetPowerUpType type);
};

}  // namespace Vorq::Casino

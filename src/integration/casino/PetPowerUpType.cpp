#include "PetPowerUpType.h"

#include "base/ServerTexts.h"

namespace Vorq::Casino {

using namespace Integration;

static constexpr std::string_view types[] = {"ExtraBingoBalls", "ExtraVIPXP", "IncreasedPlayerXP",
                                             "IncreasedTournamentPoints", "IncreasedWins"};
static constexpr std::string_view names[] = {"Extra Bingo Balls", "Extra VIP XP", "Increased Player XP",
                                             "Increased Tournament Points", "Increased Wins"};

PetPowerUpType PetPowerUpTypes::ConvertTypeStringToEnum(std::string_view type) {
  return FromServerText(types, type, PetPowerUpType::Unassigned);
}
std::string PetPowerUpTypes::ConvertPetPowerUpEnumToString(PetPowerUpType type) {
  return ToServerText(types, type, "Unassigned");
}
std::string PetPowerUpTypes::ConvertPetPowerUpEnumToNamedString(PetPowerUpType type) {
  return ToServerText(names, type);
}

}  // namespace Vorq::Casino

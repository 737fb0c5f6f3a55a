#pragma once

#include <string>

#include "integration/casino/PetPowerUpType.h"
#include "platform/LowerCase.h"

namespace Vorq::Network {

// How the templates are called that the bundles of a game, a pet or an album contain.
class CasinoPrefabs {
 public:
  static std::string GetGameLoadingScreenId(const std::string& gameId) { return "LoadingSlate_" + gameId; }
  static std::string GetTournamentCarouselGameId(const std::string& gameId) {
    return "Carousel_TournamentGame_" + Platform::LowerCase(gameId);
  }

  // Sets and cards are counted from 0 here, and from 1 in the names.
  static std::string GetCardCollectPopupSetId(int setIndex) { return Set(setIndex) + "_SetView"; }
  static std::string GetCardCollectPopupSetThumbnailId(int setIndex) { return Set(setIndex) + "_Thumbnail"; }
  static std::string GetCardCollectCardImageId(int setIndex, int cardIndex) {
    return Set(setIndex) + "_Card" + std::to_string(cardIndex + 1);
  }
  static std::string GetCardCollectPopupAlbumThumbnailId(const std::string& albumId) { return "AlbumItem_" + albumId; }

  static std::string GetPetExperienceStreamAnimationId(const std::string& petId, bool unlocked, bool popupLayer) {
    return !unlocked ? "Pet_MysteryCrate_XP_Stream" : "Pet_" + petId + "_XP_Stream" + (popupLayer ? "_Popup" : "");
  }
  static std::string GetAwardAnimationPetExperienceId(const std::string& petId) {
    return "ItemCelebration_PetXP_" + petId;
  }
  static std::string GetPetCarouselItemId(const std::string& petId, bool locked) {
    return "Pet_" + petId + (locked ? "_Locked" : "_Unlocked");
  }
  static std::string GetPetDashModuleId(const std::string& petId) { return petId + "_DashModule"; }
  static std::string GetPetLevelxperienceMeterId(const std::string& petId) { return "Pet_MeterLevelUp_" + petId; }
  static std::string GetPetPowerUpExperienceMeterId(const std::string& petId) { return "Pet_Meter_" + petId; }
  static std::string GetPetAnimatorId(const std::string& petId) { return "Pet_" + petId + "_Animator"; }
  static std::string GetPetPanelBackgroundId(const std::string& petId) { return "Pet_" + petId + "_Background"; }
  static std::string GetPetMenuIconId(const std::string& petId) { return "Pet_Avatar_" + petId; }
  static std::string GetPetPerkId(const std::string& petId, const std::string& perk) {
    return "Icon_Perk_" + perk + "_" + petId;
  }
  static std::string GetPetPopupPerkModuleId(const std::string& petId, const std::string& perkId) {
    return "Pet_" + petId + "_Perk_" + perkId;
  }
  static std::string GetPetPowerUpIconId(Casino::PetPowerUpType type) {
    return "Icon_PowerUp_" + Casino::PetPowerUpTypes::ConvertPetPowerUpEnumToString(type);
  }
  static std::string GetSwitchPetButtonPrefabId(const std::string& petId) { return "Pet_Select_" + petId; }
  static std::string GetPurchaseExperienceId(const std::string& petId) { return "Pet_IconXP_" + petId; }
  static std::string GetStorePurchaseExperienceId(const std::string& petId) { return "Icon_XPBar_" + petId; }

 private:
  static std::string Set(int index) { return "Set" + std::to_string(index + 1); }
};

}  // namespace Vorq::Network

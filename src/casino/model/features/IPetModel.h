#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "casino/store/ProductData.h"
#include "integration/casino/PetPowerUpType.h"
#include "integration/casino/PetStates.h"

namespace Vorq::Casino {

// What a pet has just done, or what was done to it.
enum class PetActionType { ApplyCosmetic, FallAsleep, Feed, Love, PerformTrick, UseToy, Whistle };

enum class PetItemType { Cosmetic, Perk, Toy, Trick };

enum class PetPowerUpPauseReason {
  UserInitiated,
  InvalidBet,
  InvalidGameType,
  InvalidTournamentState,
  DeliverableAtMaximum
};

// The pictures of a pet. Those of a pet that the player has not got yet come in a bundle of their own.
struct PetAssetList {
  using AssetData = Integration::AssetData;

  AssetData DashModule;
  AssetData LockedCarouselItem;
  AssetData MenuIcon;
  AssetData PetAnimator;
  AssetData PetPanelBackground;
  AssetData PowerUpExperienceMeter;
  AssetData PurchaseExperience;
  AssetData StorePurchaseExperience;
  AssetData SwitchPetMenuButton;
  AssetData UnlockedCarouselItem;
};

// Times here and below are the server's, in milliseconds.

// Something for a pet to wear, to play with or to learn, or a perk that it brings its player.
struct PetItemData {
  std::string Description;
  bool Enabled = false;                        // worn now; a perk: at work now
  std::optional<std::int64_t> ExpirationTime;  // of a perk
  std::string Id;                              // of a perk: its kind
  PetItemType ItemType = PetItemType::Cosmetic;
  std::string Name;
  bool PermanentlyActivated = false;  // a perk that need not be switched on
  std::string Price;                  // as the player reads it
  std::string ProductKey;             // of its pattern among the products
  Integration::AssetData ThumbnailAssetData;
  bool Unlocked = false;  // the player owns it
};

// One of the rewards that a pet can raise for a while.
struct PetPowerUpData {
  bool AssignedToPet = false;  // it is running, or paused with time left
  int AvailableCount = 0;      // uses that the player may still give to a pet
  int CurrentExperience = 0;   // within its level
  std::string Description;
  std::int64_t ExpirationTime = 0;   // while it is running
  std::int64_t LastUpdatedTime = 0;  // when the server told of it
  int Level = 0;
  int MaxLevel = 0;
  std::string Name;
  int NextLevelExperience = 0;
  bool Paused = false;
  PetPowerUpPauseReason PauseReason = PetPowerUpPauseReason::UserInitiated;
  std::int64_t StartingDuration = 0;
  Integration::AssetData ThumbnailAssetData;
  std::int64_t TimePerUse = 0;
  std::int64_t TimeRemaining = 0;  // while it is paused
  PetPowerUpType PowerUpType = PetPowerUpType::Unassigned;
};

// How full a pet is of food or love. It grows less by itself.
struct PetResourceData {
  int AvailableCount = 0;            // food that the player has in store
  std::int64_t ExpirationTime = 0;   // when nothing is left
  std::int64_t LastUpdatedTime = 0;  // when the server told of it
  float ReplenishThreshold = 0;      // the pet takes more once it is this full or less, 0 to 1
  float StartingPercentage = 0;      // how full it was when the server told of it, 0 to 1
  std::int64_t ReminderTimeAnimation = 0;
  std::int64_t ReminderTimeTooltip = 0;
  std::int64_t TimeRemaining = 0;  // while it does not grow less
};

struct PetData {
  bool Active = false;  // the one that accompanies the player
  PetAssetList AssetList;
  bool Awake = false;
  bool ComingSoon = false;
  int CurrentLevel = 0;
  std::int64_t CurrentLevelExperience = 0;
  std::optional<PetPowerUpData> CurrentPowerUp;  // running or paused
  std::int64_t CurrentPowerUpExperience = 0;     // to be spent on the levels of power-ups
  std::string Desciption;                        // its kind: "Red panda"
  PetResourceData FoodData;
  std::string Id;
  PetResourceData LoveData;
  std::string Name;
  std::int64_t NextLevelExperience = 0;
  bool Unlocked = false;
  int UnlockLevel = 0;                    // of the player
  std::vector<std::string> ExpiredPerks;  // of which the player was not told yet
  std::vector<PetItemData> CosmeticItemsData, PerkItemsData, ToyItemsData, TrickItemsData;
  std::vector<PetPowerUpData> PowerUpsData;  // one of each type, in the server's order

  // Nullptr when the pet has no such power-up.
  const PetPowerUpData* FindPowerUp(PetPowerUpType type) const {
    const auto found = std::ranges::find(PowerUpsData, type, &PetPowerUpData::PowerUpType);
    return found == PowerUpsData.end() ? nullptr : &*found;
  }
};

// The player's pets, what he has for them, and what they bring him.
class IPetModel : public virtual IDataUpdateModel {
 public:
  // A record without an id while there is no such pet.
  virtual PetData CurrentPetData() const { return {}; }
  virtual PetData GetPetDataById(const std::string& petId) const { return {}; }
  virtual std::vector<PetData> PetDataList() const { return {}; }

  virtual bool Unlocked() const { return false; }
  virtual std::optional<int> UnlockLevel() const { return {}; }  // empty until the server has told it
  virtual bool PetUnlockPresentationQueued() const { return false; }
  // Who comes out of the basket then. That is the player's companion, unless the server has named another.
  virtual PetData NewPetData() const { return CurrentPetData(); }
  virtual void MarkPetUnlockPresentationAsComplete() {}
  // Has everybody look again whether there are pets.
  virtual void UpdatePetLockedState() {}

  // The whistle wakes a pet, and rests until then. The super whistle, which can be bought, always wakes it.
  virtual std::optional<std::int64_t> WhistleAvailableTime() const { return {}; }
  virtual ProductData PetSuperWhsitleProductData() const { return {}; }

  virtual PetSettingsData Settings() const { return {}; }
  virtual void UpdateSettingsData(const PetSettingsData& settings) {}
  virtual PetTutorialStateData TutorialState() const { return {}; }
  // Only what the server is told lasts longer than this run.
  virtual void UpdateTutorialStateData(const PetTutorialStateData& tutorial, bool writeToServer) {}

  // A toy or trick that the player has just got, for the pet to show. Handed out once.
  virtual std::optional<PetItemData> GetQueuedPetToyOrTrickPresentationId() { return {}; }
  virtual void ClearExpiredPerkFromCurrentPet(const std::string& perkId) {}

  virtual bool CheckIfResourceCanBeReplenished(const PetResourceData& resource) const { return false; }
  // How long so many uses of a power-up last, in milliseconds.
  virtual std::int64_t ConvertPetPowerUpCountToTime(std::int64_t count) const { return 0; }

  // Of most things for pets the server sends only a pattern. This is what is bought: a certain thing for a certain pet.
  // Empty when the server sells no such thing.
  virtual std::optional<ProductData> GetPetItemPurchaseProductData(const std::string& petId,
                                                                   const PetItemData& item) const {
    return {};
  }
  virtual ProductData GetPowerUpPurchaseProductData(const ProductData& pattern, PetPowerUpType powerUp) const {
    return pattern;
  }
  virtual ProductData GetPetExperiencePurchaseProductData(const ProductData& pattern, const std::string& petId) const {
    return pattern;
  }

  Event<const PetData&> ActivePetChangedEvent;
  // Begun, paused, gone on or run out.
  Event<const PetPowerUpData&> ActivePetPowerUpStateChangedEvent;
  Event<PetActionType, const std::string& /*trick or toy*/> PetActionCompleteEvent;
  Event<const std::string& /*pet*/, std::int64_t /*experience*/> PetExperienceEarnedEvent;
  Event<bool /*look again in any case*/> PetLockedStateChangedEvent;
  Event<const std::string& /*pet*/, const PetItemData& /*perk*/> PetPerkStateChangedEvent;
  // A spin has brought more because of it.
  Event<PetPowerUpType, std::int64_t /*amount*/> PetPowerUpContributeEvent;
  Event<const std::string& /*pet*/> PetPowerUpLevelIncreasedEvent;
  Event<> PetPowerUpsAllocatedEvent;
  // The pet gets hungry, or wants to be loved.
  Event<> PetResourceWarningThresholdMetEvent;
  Event<> PetSettingsStateChangedEvent;
  Event<> UnlockedPetPresentationCompleteEvent;
};

}  // namespace Vorq::Casino

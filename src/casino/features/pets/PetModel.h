#pragma once

#include "casino/features/Feature.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// Knows the player's pets as the server last told of them. It watches the clock for them: when one gets hungry or falls
// asleep, when a power-up or a perk has run out. And it has a power-up wait while the player earns nothing with it.
class PetModel : public DataExpirationModel, public virtual IPetModel {
 public:
  // PetModel.cpp: what others ask and ask for

  PetData CurrentPetData() const override;
  PetData GetPetDataById(const std::string& petId) const override;
  std::vector<PetData> PetDataList() const override { return account.pets; }
  bool Unlocked() const override { return account.unlocked; }
  std::optional<int> UnlockLevel() const override { return unlockLevel; }
  bool PetUnlockPresentationQueued() const override { return account.petUnlockPresentationQueued; }
  PetData NewPetData() const override;
  void MarkPetUnlockPresentationAsComplete() override;
  void UpdatePetLockedState() override { PetLockedStateChangedEvent(true); }
  std::optional<std::int64_t> WhistleAvailableTime() const override { return account.whistleAvailableTime; }
  ProductData PetSuperWhsitleProductData() const override { return petSuperWhistleProductData; }
  PetSettingsData Settings() const override { return account.settings; }
  void UpdateSettingsData(const PetSettingsData& updated) override;
  PetTutorialStateData TutorialState() const override { return account.tutorialState; }
  void UpdateTutorialStateData(const PetTutorialStateData& tutorial, bool writeToServer) override;
  std::optional<PetItemData> GetQueuedPetToyOrTrickPresentationId() override;
  void ClearExpiredPerkFromCurrentPet(const std::string& perkId) override;
  bool CheckIfResourceCanBeReplenished(const PetResourceData& resource) const override;
  std::int64_t ConvertPetPowerUpCountToTime(std::int64_t count) const override;
  std::optional<ProductData> GetPetItemPurchaseProductData(const std::string& petId,
                                                           const PetItemData& item) const override;
  ProductData GetPowerUpPurchaseProductData(const ProductData& pattern, PetPowerUpType powerUp) const override;
  ProductData GetPetExperiencePurchaseProductData(const ProductData& pattern, const std::string& petId) const override;

  // PetModelUpdates.cpp: what the server tells
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override {
    account = {};
    dataExpiryTime.reset();
  }

  // PetReading.cpp: how it tells it

  // The pets that another message carries, by their ids.
  static std::map<std::string, PetData> SetPetData(const INetworkData& pets, const INetworkData& supplies);

 protected:
  // PetModelTimes.cpp
  void OnStarted() override;
  void HandleDataExpiration() override;
  void OnApplicationFocus(bool focused) override;
  void OnApplicationQuit() override;

 private:
  PetData* Find(const std::string& petId);
  PetData* Current() { return Find(account.currentPetId); }
  PetPowerUpData* CurrentPowerUp();

  // PetReading.cpp
  static void ConvertPetNetworkDataToPetData(const INetworkData& data, PetData& pet);
  static void ConvertPetItemNetworkDataToPetItemData(const std::string& petId, const INetworkData& data,
                                                     PetItemData& item);
  static PetPowerUpData ConvertPetPowerUpNetworkDataToPetPowerUpData(const INetworkData& data);
  static void ConvertPetResourceNetworkDataToPetResourceData(const INetworkData& data, PetResourceData& resource);
  static std::map<PetPowerUpType, int> ReadPowerUpCounts(const INetworkData& supplies);
  static void TakePrice(PetItemData& item);  // the shop's
  static bool IsPerkAtWork(const PetItemData& perk);
  static void ReadTutorial(const INetworkData& flags, PetTutorialStateData& seen);

  // PetModelUpdates.cpp
  Routine WaitForNews();
  void TakeEarlyAnswers();
  void Take(const INetworkData& message);
  void TakeConfiguration(const std::string& command, const INetworkData& data);
  void SkipTourOfOldFriends();
  void TakePets(const INetworkData& data);
  void AnnounceNews() const;
  void TakeSupplies(const INetworkData& supplies);
  void AddGlobalResourceCountsToPetData(PetData& pet) const;
  void TakeSettings(const INetworkData& userSettings);
  void TakeTutorial(const INetworkData& data);
  void LoadPictures(bool petIsNew);
  void TakeInventory(const INetworkData& petStore);
  void TakeReply(const std::string& command, const INetworkData& data);
  void TakePowerUpReply(const std::string& command, const INetworkData& data);
  void TakeEvent(const std::string& command, const INetworkData& data);
  void PowerUpActivated(const INetworkData& data);
  void PetFed();
  void PetLoved();
  void TakePerk(const std::string& command, const INetworkData& data);
  void TakeExpiredPerks(const INetworkData& perks);
  void QueueToyOrTrick(const INetworkData& data);
  void TellOfPowerUp();

  // PetModelTimes.cpp
  std::optional<std::int64_t> CalculateNextDataExpirationTime();
  bool ReportExpiredPerks(PetData& pet, std::int64_t now);
  void WatchPet(PetData& pet, std::int64_t now);
  void CheckCurrentPowerUpPauseReason();
  PetPowerUpPauseReason ReasonToPause(PetPowerUpType type) const;
  bool CanPausePowerUp();
  void PausePowerUp();
  void PausePowerUp(PetPowerUpType type);  // when it is of that type
  void RestartInactivityTimer();
  Routine PausePowerUpAfterInactivity();
  void BingoBallAwardedHandler(int bingoBalls, int powerUpBalls);
  void BingoBallRewardOddsChangedHandler(const BingoBetStopData& odds);
  void TournamentEnteredIntermissionHandler() { PausePowerUp(PetPowerUpType::IncreasedTournamentPoints); }
  void GameLoadedHandler(const std::string&);

  // How full of food or love a pet is when it asks for more, and when the player is told. In single precision, which
  // makes them a little larger.
  static constexpr float animationReminder = 0.1f, tooltipReminder = 0.05f;

  // The same for all pets, and for those that other messages carry.
  static inline std::int64_t timePerPowerUp = 0;                  // milliseconds
  static inline std::map<std::string, ProductData> itemPatterns;  // of things for pets, by their product keys

  // All of it is the player's, and goes with him.
  struct Account {
    std::vector<PetData> pets;  // in the server's order; none ever leaves
    std::string currentPetId;
    bool unlocked = false;
    bool petUnlockPresentationQueued = false;
    std::string newPetId;  // empty when the server has not said whom it means
    std::optional<PetItemData> queuedPetToyOrTrickItem;

    // What all pets share
    int foodAvailable = 0;
    std::map<PetPowerUpType, int> availablePowerUpCounts;
    std::optional<std::int64_t> whistleAvailableTime;

    PetSettingsData settings;
    PetTutorialStateData tutorialState;

    std::optional<PetPowerUpData> expiredPowerUpData;  // the server was told, and has not answered yet
    bool outboundPausePowerUpRequest = false;          // the same
    bool hasSignedIn = false;                          // and the server has not told of his pets

    std::int64_t toldAt = 0;                 // when the server last spoke of the pets
    std::vector<INetworkData> earlyAnswers;  // to what it has not spoken of yet
    bool owesNews = false;                   // the player has seen such an answer without them
    double caredAt = -100;                   // when one was last fed or stroked, by the engine's clock
  };
  Account account;

  std::optional<int> unlockLevel;
  ProductData petSuperWhistleProductData;
  bool petsMayBeOthers = false;  // somebody has signed in, and the server has not told of them
  RoutineHandle inactivity, patience;
};

}  // namespace Vorq::Casino

#include "PetModel.h"
#include "base/ReadEach.h"
#include "base/commands/Session.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Levels.h"
#include "base/commands/play/Machines.h"
#include "base/commands/play/Pets.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/rewards/AwardSequenceEvent.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "integration/games/IGameLayer.h"

namespace Vorq::Casino {

using namespace ServerCommands;

// The pet shows these as soon as the server agrees.
static bool IsShownAtOnce(const std::string& command) {
  return command == PetActionFeed || command == PetActionLove || command == PetActionPerformTrick ||
         command == PetActionUsePerk || command == PetActionUseToy || command == PetActionFallAsleep ||
         command == PetSaveSettings;
}

// With an answer the server tells what has become of the pet, and not always before it. Other answers wait until that
// is known.
void PetModel::UpdateData(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const std::int64_t time = ValueOr(message["data"]["serverTime"], ICasinoModel::Instance()->ServerTime());
  if (command == PetUpdate) {
    account.toldAt = time;
    const auto state = [this] { return std::pair(NewPetData().Unlocked, CurrentPetData().Awake); };
    const auto before = state();
    Take(message);
    TakeEarlyAnswers();
    const bool isSurprise = state() != before;  // it has moved in, say, and the player stands at its door already
    const bool isLate = std::exchange(account.owesNews, false) || Clock::RealNow() < account.caredAt + 5;
    if (isSurprise || isLate) DispatchDataUpdateEvent();
  } else if (command.starts_with("pet/action/") && !IsShownAtOnce(command) && time > account.toldAt + 1000) {
    account.earlyAnswers.push_back(message);
    if (!patience) patience = StartRoutine(WaitForNews());
  } else {
    if (command == PetActionFeed || command == PetActionLove) account.caredAt = Clock::RealNow();
    Take(message);
  }
}

Routine PetModel::WaitForNews() {
  co_await RealSeconds(3);
  account.owesNews = true;
  TakeEarlyAnswers();
}

void PetModel::TakeEarlyAnswers() {
  patience.Stop();
  for (const INetworkData& answer : std::exchange(account.earlyAnswers, {}))
    Guard(*this, "UpdateData", [&] { Take(answer); });
}

void PetModel::Take(const INetworkData& message) {
  const std::string command = TextOf(message["command"]);
  const INetworkData data = message["data"];
  if (Integration::IsLogin(command) || command == AuthenticateUser || command == AccountConfigUpdate) {
    TakeConfiguration(command, data);
  } else if (command == PetUpdate) {
    TakePets(data);
  } else if (command == StoreInventory) {
    TakeInventory(data["petStore"]);
  } else if (command == PetPerkExpired || command == PetActionUsePerk) {
    TakePerk(command, data);
  } else if (command.starts_with("pet/action/powerUp/")) {
    TakePowerUpReply(command, data);
  } else if (command.starts_with("pet/action/")) {
    TakeReply(command, data);
  } else if (Integration::IsSpin(command)) {
    RestartInactivityTimer();
  } else {
    TakeEvent(command, data);
  }
}

// What holds for the account

void PetModel::TakeConfiguration(const std::string& command, const INetworkData& data) {
  if (command != AccountConfigUpdate) {
    petsMayBeOthers = true;
    account.outboundPausePowerUpRequest = false;  // it may have got lost with the line
  }
  if (const INetworkData level = data["petFeatureUnlockLevel"]) {
    unlockLevel = level.GetIntData();
    account.unlocked = ICasinoModel::Instance()->PlayerModel()->Level() >= *unlockLevel;
    account.hasSignedIn |= account.unlocked && command != AccountConfigUpdate;
  }
  if (TakeValue(data["petPowerUpUnit"], timePerPowerUp)) {
    for (PetData& pet : account.pets) {
      for (PetPowerUpData& powerUp : pet.PowerUpsData) powerUp.TimePerUse = timePerPowerUp;
    }
  }
  DispatchDataUpdateEvent();
}

// Whoever has had pets for long needs no tour of their home. What he has seen of it comes with them, after the sign-in.
void PetModel::SkipTourOfOldFriends() {
  if (!std::exchange(account.hasSignedIn, false)) return;
  PetTutorialStateData seen = account.tutorialState;
  const bool isTourOpen = !seen.PetPopupTutorialSequenceStarted && !seen.PetPopupTutorialSequenceSkipped;
  const auto queue = ICasinoModel::Instance()->EventQueueModel();
  if (!isTourOpen || queue->CheckEventQueueForType(TriggerPetFeatureUnlockedPopup)) return;
  seen.PetPopupTutorialSequenceSkipped = true;
  UpdateTutorialStateData(seen, true);
}

// The pets

void PetModel::TakePets(const INetworkData& data) {
  const std::optional<PetPowerUpData> before = CurrentPetData().CurrentPowerUp;
  const bool wasPaused = before && before->Paused;
  const std::string previousPetId = account.currentPetId;
  TakeValue(data["activePet"], account.currentPetId);
  if (data["supplies"]) TakeSupplies(data["supplies"]);
  const INetworkData level = data["level"];  // one for all pets
  Integration::ReadEach(data["pets"], [&](const INetworkData& child) {
    const std::string id = child["petId"].GetStringData();
    PetData* const known = Find(id);
    PetData& pet = known ? *known : account.pets.emplace_back();
    pet.Id = id;
    ConvertPetNetworkDataToPetData(child, pet);
    TakeValue(level["index"], pet.CurrentLevel);
    TakeValue(level["points"], pet.CurrentLevelExperience);
    TakeValue(level["maximum"], pet.NextLevelExperience);
  });
  if (!Find(account.currentPetId) && !account.pets.empty()) account.currentPetId = account.pets.front().Id;
  for (PetData& pet : account.pets) {
    pet.Active = pet.Id == account.currentPetId;
    AddGlobalResourceCountsToPetData(pet);
  }
  dataExpiryTime = CalculateNextDataExpirationTime();
  TakeSettings(data["userSettings"]);
  TakeTutorial(data);
  LoadPictures(account.currentPetId != previousPetId);
  PetPowerUpData* const resting = CurrentPowerUp();
  const bool stillRests = wasPaused && resting && resting->PowerUpType == before->PowerUpType;
  if (stillRests) resting->PauseReason = before->PauseReason;  // of which the server knows nothing
  CheckCurrentPowerUpPauseReason();
  if (const PetPowerUpData* const powerUp = CurrentPowerUp(); wasPaused && powerUp && !powerUp->Paused) {
    const auto games = Integration::IGameLayer::Instance();
    inactivity.Stop();
    if (games && games->Loaded()) RestartInactivityTimer();
    TellOfPowerUp();
  }
  // The server's clock may be a little ahead of the one that watches the power-up.
  const bool hasEnded = before && !wasPaused && !CurrentPowerUp() && account.currentPetId == previousPetId;
  if (hasEnded && !account.expiredPowerUpData && !petsMayBeOthers) ActivePetPowerUpStateChangedEvent(*before);
  // What the server has done meanwhile, and could not answer, or those of another player.
  if (!std::exchange(petsMayBeOthers, false)) return;
  AnnounceNews();
  DispatchDataUpdateEvent();
}

void PetModel::AnnounceNews() const {
  const PetTutorialStateData& seen = account.tutorialState;
  const bool hasSeenAll = seen.PetStoreCosmeticsPageShown && seen.ToyMenuShown && seen.TrickMenuShown;
  if (seen.DailySessionsSinceFeatureUnlock < 1 || hasSeenAll) return;
  ICasinoModel::Instance()->WidgetModel()->AddWidgetTooltipToQueue(WidgetType::Pet, false);
}

void PetModel::TakeSupplies(const INetworkData& supplies) {
  account.whistleAvailableTime = ValueOr(supplies["whistle"]["inactiveUntil"], std::int64_t{0});
  TakeValue(supplies["food"], account.foodAvailable);
  account.availablePowerUpCounts = ReadPowerUpCounts(supplies);
}

void PetModel::AddGlobalResourceCountsToPetData(PetData& pet) const {
  pet.FoodData.AvailableCount = account.foodAvailable;
  for (PetPowerUpData& powerUp : pet.PowerUpsData) {
    const auto count = account.availablePowerUpCounts.find(powerUp.PowerUpType);
    if (count != account.availablePowerUpCounts.end()) powerUp.AvailableCount = count->second;
    if (pet.CurrentPowerUp && pet.CurrentPowerUp->PowerUpType == powerUp.PowerUpType) pet.CurrentPowerUp = powerUp;
  }
}

void PetModel::TakeSettings(const INetworkData& userSettings) {
  if (!userSettings) return;
  const bool wasSnoozing = account.settings.SnoozeModeActive;
  account.settings.HidePetDashModule = ValueOr(userSettings["hidePetDash"], false);
  account.settings.MutePetAudio = !ValueOr(userSettings["playSounds"], true);
  TakeValue(userSettings["snoozeMode"], account.settings.SnoozeModeActive);
  if (wasSnoozing && !account.settings.SnoozeModeActive) PetSettingsStateChangedEvent();
}

void PetModel::TakeTutorial(const INetworkData& data) {
  PetTutorialStateData seen = account.tutorialState;
  if (const INetworkData flags = data["tutorialState"]["powerHitData"]) ReadTutorial(flags, seen);
  if (const PetData* const pet = Current()) {
    seen.FreeItemCollected |= std::ranges::any_of(pet->CosmeticItemsData, &PetItemData::Unlocked);
  }
  TakeValue(data["accountTracking"]["dailySessionsSinceFeatureUnlocked"], seen.DailySessionsSinceFeatureUnlock);
  UpdateTutorialStateData(seen, false);
  SkipTourOfOldFriends();
}

void PetModel::LoadPictures(bool petIsNew) {
  using enum Integration::AssetBundleStatus;
  const PetData* const pet = Current();
  if (!pet) return;
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  const std::string& bundle = pet->AssetList.PetAnimator.BundleId;
  const auto status = bundles->CheckBundleLoadedStatus(bundle);
  const bool isMissing = status == Cached || status == RequiresDownload;
  const bool isPlaying = ICasinoModel::Instance()->ApplicationStateModel()->CurrentScene() == ApplicationScene::Game;
  if ((pet->Unlocked && isMissing) || (isPlaying && petIsNew)) bundles->ImmediatelyLoadAssetBundle(bundle);
}

void PetModel::TakeInventory(const INetworkData& petStore) {
  for (const INetworkData& tab : ChildrenOf(petStore["tabs"])) {
    const std::string name = ValueOr(tab["tab"], tab.Name());  // they may come as a list
    const bool isOfItems = name == "PetCosmetic" || name == "PetPerk" || name == "PetToy" || name == "PetTrick";
    if (!isOfItems && name != "PetSpecial") continue;
    Integration::ReadEach(tab["inventory"], [&](const INetworkData& child) {
      const ProductData product = ProductData::FromServer(child);
      if (isOfItems && !product.ProductKey.empty()) itemPatterns[product.ProductKey] = product;
      if (product.Deliverables.contains(ProductDeliverableType::PetSuperWhistle)) petSuperWhistleProductData = product;
    });
  }
  for (PetData& pet : account.pets) {
    for (auto* const items : {&pet.CosmeticItemsData, &pet.PerkItemsData, &pet.ToyItemsData, &pet.TrickItemsData}) {
      for (PetItemData& item : *items) TakePrice(item);
    }
  }
}

// Answers to what the player wanted of a pet

void PetModel::TakeReply(const std::string& command, const INetworkData& data) {
  if (command == PetActionActivate) ActivePetChangedEvent(CurrentPetData());
  if (command == PetActionFeed) PetFed();
  if (command == PetActionLove) PetLoved();
  if (command == PetActionFallAsleep) PetActionCompleteEvent(PetActionType::FallAsleep, "");
  if (command == PetActionUseCosmetic) PetActionCompleteEvent(PetActionType::ApplyCosmetic, "");
  if (command == PetActionWhistle) PetActionCompleteEvent(PetActionType::Whistle, "");
  if (command == PetActionPerformTrick) PetActionCompleteEvent(PetActionType::PerformTrick, TextOf(data["trickId"]));
  if (command == PetActionUseToy) PetActionCompleteEvent(PetActionType::UseToy, TextOf(data["toyId"]));
  if (command == PetSaveSettings) PetSettingsStateChangedEvent();
  if (command == PetAllocateSupplies && data["powerUp"]) PetPowerUpsAllocatedEvent();
}

// Once there is enough again, the pet may ask anew.
void PetModel::PetFed() {
  const float food = CurrentPetData().FoodData.StartingPercentage;
  if (food >= animationReminder) account.tutorialState.SessionAskForFoodAnimationShown = false;
  if (food >= tooltipReminder) account.tutorialState.SessionFoodTooltipShown = false;
  PetActionCompleteEvent(PetActionType::Feed, "");
}

void PetModel::PetLoved() {
  const float love = CurrentPetData().LoveData.StartingPercentage;
  if (love >= animationReminder) account.tutorialState.SessionAskForLoveAnimationShown = false;
  if (love >= tooltipReminder) account.tutorialState.SessionLoveTooltipShown = false;
  PetActionCompleteEvent(PetActionType::Love, "");
}

void PetModel::TakePowerUpReply(const std::string& command, const INetworkData& data) {
  if (command == PetPowerUpActivate) {
    PowerUpActivated(data);
  } else if (command == PetPowerUpPause) {
    inactivity.Stop();
    account.outboundPausePowerUpRequest = false;
    CheckCurrentPowerUpPauseReason();
    TellOfPowerUp();
  } else if (command == PetPowerUpExpired) {
    const auto expired = std::exchange(account.expiredPowerUpData, std::nullopt);
    dataExpiryTime = CalculateNextDataExpirationTime();
    if (expired) ActivePetPowerUpStateChangedEvent(*expired);
  } else if (command == PetPowerUpLevelUp) {
    PetPowerUpLevelIncreasedEvent(TextOf(data["petId"]));
  }
}

void PetModel::PowerUpActivated(const INetworkData& data) {
  account.expiredPowerUpData.reset();  // whatever the server has said to the end of the one before
  dataExpiryTime = CalculateNextDataExpirationTime();
  CheckCurrentPowerUpPauseReason();
  RestartInactivityTimer();  // the player may never spin with it
  if (!account.tutorialState.FirstPowerUpActivated) {
    PetTutorialStateData seen = account.tutorialState;
    seen.FirstPowerUpActivated = true;
    UpdateTutorialStateData(seen, true);
  }
  if (ValueOr(data["awakenPet"], false)) PetActionCompleteEvent(PetActionType::Whistle, "");
  // What the server has said of the pet was damaged. To whoever waits for the power-up that is a refusal.
  if (!CurrentPowerUp()) throw Integration::NetworkDataError("The power-up that has started is unknown");
  TellOfPowerUp();
}

void PetModel::TellOfPowerUp() {
  const PetPowerUpData* const powerUp = CurrentPowerUp();
  if (powerUp) ActivePetPowerUpStateChangedEvent(PetPowerUpData(*powerUp));
}

// Perks

void PetModel::TakePerk(const std::string& command, const INetworkData& data) {
  const std::string petId = TextOf(data["petId"]), type = TextOf(data["perkType"]);
  PetData* const pet = Find(petId);
  if (!pet) return;
  if (command == PetPerkExpired) {
    pet->ExpiredPerks.push_back(type);
    std::erase(account.tutorialState.SessionPerkPurchasePromptsShown, type);
  }
  const auto perk = std::ranges::find(pet->PerkItemsData, type, &PetItemData::Id);
  if (perk != pet->PerkItemsData.end()) {
    TakeValue(data["inUse"], perk->Enabled);
    perk->Enabled = IsPerkAtWork(*perk);
  }
  if (command == PetPerkExpired) dataExpiryTime = CalculateNextDataExpirationTime();
  if (perk != pet->PerkItemsData.end()) PetPerkStateChangedEvent(petId, PetItemData(*perk));
}

// Those that ran out while the player was away.
void PetModel::TakeExpiredPerks(const INetworkData& perks) {
  PetData* const pet = Current();
  if (!pet) return;
  for (const INetworkData& perk : ChildrenOf(perks)) {
    const std::string type = TextOf(perk["type"]);
    if (std::ranges::find(pet->ExpiredPerks, type) == pet->ExpiredPerks.end()) pet->ExpiredPerks.push_back(type);
  }
}

// What has happened

void PetModel::TakeEvent(const std::string& command, const INetworkData& data) {
  if (command == PetAutoFeedComplete) {
    PetFed();
  } else if (command == TriggerPetPerkExpiredEvent) {
    TakeExpiredPerks(data["perks"]);
  } else if (command == TriggerPetRewardedExperience) {
    PetExperienceEarnedEvent(TextOf(data["petId"]), ValueOr(data["petXP"], std::int64_t{0}));
  } else if (command == TriggerPetPowerUpContribute) {
    PetPowerUpContributeEvent(PetPowerUpTypes::ConvertTypeStringToEnum(TextOf(data["powerUsed"])),
                              ValueOr(data["amountEarned"], std::int64_t{0}));
  } else if (command == TriggerPetUnlockedPopup) {
    account.petUnlockPresentationQueued = true;
    account.newPetId = TextOf(data["petId"]);
  } else if (command == ServerCommands::TriggerAwardSequencePresentationEvent) {
    QueueToyOrTrick(data);
  } else if (command == LevelUp) {
    const bool before = account.unlocked;
    account.unlocked = unlockLevel && ICasinoModel::Instance()->PlayerModel()->Level() >= *unlockLevel;
    if (account.unlocked != before) PetLockedStateChangedEvent(false);
  }
}

// The pet wants to show what it has just got.
void PetModel::QueueToyOrTrick(const INetworkData& data) {
  using enum ProductDeliverableType;
  Casino::TriggerAwardSequencePresentationEvent award;
  award.ParseData(data);
  const PetData* const pet = Current();
  const auto goods = std::ranges::find_if(award.Deliverables, [](const ProductDeliverableData& deliverable) {
    return deliverable.Type == PetToy || deliverable.Type == PetTrick;
  });
  if (!pet || goods == award.Deliverables.end()) return;
  const std::vector<PetItemData>& items = goods->Type == PetToy ? pet->ToyItemsData : pet->TrickItemsData;
  const std::string itemId = goods->Id.substr(goods->Id.rfind('|') + 1);  // "Maple|Ball"
  const auto item = std::ranges::find(items, itemId, &PetItemData::Id);
  if (item != items.end()) account.queuedPetToyOrTrickItem = *item;
}

}  // namespace Vorq::Casino

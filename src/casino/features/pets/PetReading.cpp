#include "PetModel.h"
#include "base/ReadEach.h"
#include "casino/features/pets/common/PetNap.h"
#include "network/bundles/CasinoAssetBundles.h"
#include "network/bundles/CasinoPrefabs.h"

namespace Vorq::Casino {

using Integration::AssetData;
using Integration::ReadEach;
using Network::CasinoAssetBundles;
using Network::CasinoPrefabs;

static std::int64_t Now() { return ICasinoModel::Instance()->ServerTime(); }

static PetAssetList PicturesOf(const std::string& petId) {
  const std::string unlocked = CasinoAssetBundles::GetPetBundleId(petId, true);
  const std::string locked = CasinoAssetBundles::GetPetBundleId(petId, false);
  const std::string shared = CasinoAssetBundles::Pet;
  return {.DashModule = {unlocked, CasinoPrefabs::GetPetDashModuleId(petId)},
          .LockedCarouselItem = {locked, CasinoPrefabs::GetPetCarouselItemId(petId, true)},
          .MenuIcon = {shared, CasinoPrefabs::GetPetMenuIconId(petId)},
          .PetAnimator = {unlocked, CasinoPrefabs::GetPetAnimatorId(petId)},
          .PetPanelBackground = {unlocked, CasinoPrefabs::GetPetPanelBackgroundId(petId)},
          .PowerUpExperienceMeter = {unlocked, CasinoPrefabs::GetPetPowerUpExperienceMeterId(petId)},
          .PurchaseExperience = {unlocked, CasinoPrefabs::GetPurchaseExperienceId(petId)},
          .StorePurchaseExperience = {shared, CasinoPrefabs::GetStorePurchaseExperienceId(petId)},
          .SwitchPetMenuButton = {shared, CasinoPrefabs::GetSwitchPetButtonPrefabId(petId)},
          .UnlockedCarouselItem = {unlocked, CasinoPrefabs::GetPetCarouselItemId(petId, false)}};
}

static AssetData IconOf(PetPowerUpType type) {
  return {CasinoAssetBundles::Pet, CasinoPrefabs::GetPetPowerUpIconId(type)};
}

// Pets

void PetModel::ConvertPetNetworkDataToPetData(const INetworkData& data, PetData& pet) {
  pet.Id = data["petId"].GetStringData();
  TakeValue(data["petName"], pet.Name);
  TakeValue(data["petKind"], pet.Desciption);
  TakeValue(data["petXP"], pet.CurrentPowerUpExperience);
  TakeValue(data["unlockLevel"], pet.UnlockLevel);
  if (const INetworkData status = data["status"]) {
    pet.ComingSoon = TextOf(status) == "ComingSoon";
    pet.Unlocked = TextOf(status) == "Playable";
  }
  const INetworkData resources = data["resources"];
  if (resources["food"]) ConvertPetResourceNetworkDataToPetResourceData(resources["food"], pet.FoodData);
  if (resources["love"]) ConvertPetResourceNetworkDataToPetResourceData(resources["love"], pet.LoveData);

  // Things at the end that a shorter list no longer has are kept.
  const auto readItems = [&](const INetworkData& list, PetItemType type, std::vector<PetItemData>& items) {
    if (static_cast<int>(items.size()) < list.ChildCount()) items.assign(list.ChildCount(), {});
    size_t next = 0;
    ReadEach(list, [&](const INetworkData& child) {
      PetItemData& item = items[next++];
      item.ItemType = type;
      ConvertPetItemNetworkDataToPetItemData(pet.Id, child, item);
    });
  };
  if (data["cosmetics"]) readItems(data["cosmetics"], PetItemType::Cosmetic, pet.CosmeticItemsData);
  if (data["perks"]) readItems(data["perks"], PetItemType::Perk, pet.PerkItemsData);
  if (data["toys"]) readItems(data["toys"], PetItemType::Toy, pet.ToyItemsData);
  if (data["tricks"]) readItems(data["tricks"], PetItemType::Trick, pet.TrickItemsData);

  if (const INetworkData powerUps = data["powerUpState"]) {
    pet.CurrentPowerUp.reset();
    if (static_cast<int>(pet.PowerUpsData.size()) < powerUps.ChildCount()) pet.PowerUpsData.clear();
    ReadEach(powerUps, [&](const INetworkData& child) {
      const PetPowerUpData powerUp = ConvertPetPowerUpNetworkDataToPetPowerUpData(child);
      if (powerUp.AssignedToPet) pet.CurrentPowerUp = powerUp;
      const auto known = std::ranges::find(pet.PowerUpsData, powerUp.PowerUpType, &PetPowerUpData::PowerUpType);
      if (known == pet.PowerUpsData.end())
        pet.PowerUpsData.push_back(powerUp);
      else
        *known = powerUp;
    });
  }
  pet.AssetList = PicturesOf(pet.Id);
  pet.Awake = pet.FoodData.StartingPercentage > 0 && pet.LoveData.StartingPercentage > 0;
}

void PetModel::ConvertPetItemNetworkDataToPetItemData(const std::string& petId, const INetworkData& data,
                                                      PetItemData& item) {
  const bool isPerk = item.ItemType == PetItemType::Perk;
  item.Id = isPerk ? data["type"].GetStringData() : TextOf(data["id"]);
  item.Name = data["name"].GetStringData();
  item.Description = ValueOr(data["description"], "This is a placeholder description for " + TextOf(data["id"]));
  item.Enabled = ValueOr(data["inUse"], false);
  item.Unlocked = ValueOr(data["unlocked"], false);
  item.ProductKey = TextOf(data["productId"]);
  TakePrice(item);
  item.ThumbnailAssetData = {CasinoAssetBundles::GetPetBundleId(petId, true), item.Id};
  if (!isPerk) return;
  item.ThumbnailAssetData = {CasinoAssetBundles::Pet, CasinoPrefabs::GetPetPerkId(petId, item.Id)};
  item.PermanentlyActivated = ValueOr(data["permanent"], false);
  item.ExpirationTime.reset();
  if (const INetworkData end = data["expiryTime"]) item.ExpirationTime = end.GetLongData();
  item.Enabled = IsPerkAtWork(item);
}

void PetModel::TakePrice(PetItemData& item) {
  const auto pattern = itemPatterns.find(item.ProductKey);
  if (pattern != itemPatterns.end()) item.Price = pattern->second.Price;
}

bool PetModel::IsPerkAtWork(const PetItemData& perk) {
  return (perk.Enabled || perk.PermanentlyActivated) && perk.ExpirationTime && Now() < *perk.ExpirationTime;
}

PetPowerUpData PetModel::ConvertPetPowerUpNetworkDataToPetPowerUpData(const INetworkData& data) {
  PetPowerUpData powerUp;
  powerUp.PowerUpType = PetPowerUpTypes::ConvertTypeStringToEnum(data["type"].GetStringData());
  powerUp.Description = data["description"].GetStringData();
  powerUp.Level = data["level"].GetIntData();
  powerUp.MaxLevel = data["maxLevel"].GetIntData();
  powerUp.Name = data["name"].GetStringData();
  TakeValue(data["levelXP"], powerUp.CurrentExperience);
  TakeValue(data["terminalXP"], powerUp.NextLevelExperience);
  TakeValue(data["expiryTime"], powerUp.ExpirationTime);
  TakeValue(data["startingDuration"], powerUp.StartingDuration);
  TakeValue(data["timeLeftWhenPaused"], powerUp.TimeRemaining);
  powerUp.ThumbnailAssetData = IconOf(powerUp.PowerUpType);
  powerUp.LastUpdatedTime = Now();
  powerUp.TimePerUse = timePerPowerUp;
  powerUp.Paused = powerUp.TimeRemaining > 0;
  powerUp.AssignedToPet = powerUp.Paused || Now() < powerUp.ExpirationTime;
  return powerUp;
}

// Food and love

void PetModel::ConvertPetResourceNetworkDataToPetResourceData(const INetworkData& data, PetResourceData& resource) {
  const double balance = ValueOr(data["balancePercent"], 0.0) / 100;
  const double lostPerHour = ValueOr(data["depletionRate"], 0.0) / 100;
  const std::int64_t now = Now();
  const auto whenDownTo = [&](double rest) {
    static constexpr double hour = 60 * 60 * 1000, never = static_cast<double>(neverNeeded);
    if (balance <= 0) return now;
    if (lostPerHour <= 0) return neverNeeded;
    return static_cast<std::int64_t>(std::min(never, (balance - rest) / lostPerHour * hour + static_cast<double>(now)));
  };
  static constexpr std::int64_t grace = 1500;  // in which the server notices it, too
  resource.StartingPercentage = static_cast<float>(balance);
  resource.LastUpdatedTime = now;
  resource.ExpirationTime = whenDownTo(0) + (lostPerHour > 0 && balance > 0 ? grace : 0);
  resource.ReminderTimeAnimation = whenDownTo(animationReminder);
  resource.ReminderTimeTooltip = whenDownTo(tooltipReminder);
  TakeValue(data["timeLeftWhenPaused"], resource.TimeRemaining);
  if (TakeValue(data["replenishThreshold"], resource.ReplenishThreshold)) resource.ReplenishThreshold /= 100;
}

// Supplies

std::map<PetPowerUpType, int> PetModel::ReadPowerUpCounts(const INetworkData& supplies) {
  std::map<PetPowerUpType, int> counts;
  ReadEach(supplies["powerUp"], [&](const INetworkData& count) {
    const PetPowerUpType type = PetPowerUpTypes::ConvertTypeStringToEnum(count.Name());
    if (type != PetPowerUpType::Unassigned) counts[type] = count.GetIntData();
  });
  return counts;
}

std::map<std::string, PetData> PetModel::SetPetData(const INetworkData& pets, const INetworkData& supplies) {
  std::map<std::string, PetData> read;
  ReadEach(pets, [&](const INetworkData& child) {
    PetData pet;
    ConvertPetNetworkDataToPetData(child, pet);
    pet.FoodData.AvailableCount = ValueOr(supplies["food"], 0);
    pet.PowerUpsData.clear();
    for (const auto& [type, count] : ReadPowerUpCounts(supplies)) {
      PetPowerUpData& powerUp = pet.PowerUpsData.emplace_back();
      powerUp.AvailableCount = count;
      powerUp.ThumbnailAssetData = IconOf(type);
      powerUp.PowerUpType = type;
    }
    read[pet.Id] = std::move(pet);
  });
  return read;
}

// What the player has seen

void PetModel::ReadTutorial(const INetworkData& flags, PetTutorialStateData& seen) {
  using Flags = PetTutorialStateData;
  static constexpr std::pair<const char*, bool Flags::*> names[] = {
      {"foodTooltipAccepted", &Flags::FoodTooltipAccepted},
      {"loveTooltipAccepted", &Flags::LoveTooltipAccepted},
      {"levelUpPowerUpTooltipShown", &Flags::LevelUpPowerUpTooltipShown},
      {"firstPowerUpActivated", &Flags::FirstPowerUpActivated},
      {"freeItemCollected", &Flags::FreeItemCollected},
      {"powerUpTooltipAccepted", &Flags::PowerUpTooltipAccepted},
      {"petPopupCarouselTooltipShown", &Flags::PetPopupCarouselTooltipShown},
      {"petPopupTutorialSequenceSkipped", &Flags::PetPopupTutorialSequenceSkipped},
      {"petPopupTutorialSequenceStarted", &Flags::PetPopupTutorialSequenceStarted},
      {"petStoreCosmeticsPageShown", &Flags::PetStoreCosmeticsPageShown},
      {"petStoreExperiencePageShown", &Flags::PetStoreExperiencePageShown},
      {"petStoreFoodPageShown", &Flags::PetStoreFoodPageShown},
      {"petStorePerksPageShown", &Flags::PetStorePerksPageShown},
      {"petStorePowerUpsPageShown", &Flags::PetStorePowerUpsPageShown},
      {"petStoreToysPageShown", &Flags::PetStoreToysPageShown},
      {"petStoreTricksPageShown", &Flags::PetStoreTricksPageShown},
      {"petWidgetPanelShownAfterFeatureUnlocked", &Flags::PetWidgetPanelShownAfterFeatureUnlocked},
      {"toyMenuShown", &Flags::ToyMenuShown},
      {"toyPurchaseMenuShown", &Flags::ToyPurchaseMenuShown},
      {"trickMenuShown", &Flags::TrickMenuShown},
      {"trickPurchaseMenuShown", &Flags::TrickPurchaseMenuShown}};
  for (const auto& [name, flag] : names) seen.*flag = ValueOr(flags[name], false);
  seen.LastDailySessionSwitchPetTooltipShown = ValueOr(flags["lastDailySessionSwitchPetTooltipShown"], 0);
}

}  // namespace Vorq::Casino

/*
 * Builds two complete pets, Maple awake and active and Bubbles inactive, and gives tests the real
 * prefabs and pictures to show them with. The constructor loads the content archives, wraps each
 * in a bundle and fills the model of the base fixture. Tests then take prefabs out of those
 * bundles with Copy, feed them pets and packs, and can save the screen as a picture. Archive and
 * picture paths are relative, so the tests depend on the directory they are run from.
 */
#pragma once

#include <filesystem>
#include <list>

#include "PetViewsTest.h"
#include "casino/TestFit.h"
#include "casino/lobby/ContentBundles.h"
#include "engine/drawing/Picture.h"
#include "platform/bundles/BundleArchive.h"

namespace Vorq::Casino {

// The pets as players see them, with the pictures of the practice content.
class PetContentTest : public PetViewsTest {
 protected:
  // The base constructor has already installed its small test bundles. This one runs after it, so
  // its bundle manager is the one that stays in use.
  PetContentTest() {
    Integration::ICasinoAssetBundleManager::Use<ContentBundles>();
    for (const char* name :
         {"settings", "application", "casino_shared_sprites", "casino_shared_audio", "casino_shared_fonts",
          "casino_shared_prefabs", "casino_widgets", "casino_shared_animation", "casino_store_shared", "casino_offers",
          "casino_pet", "casino_pet_maple_unlocked", "casino_pet_bubbles_unlocked", "casino_store_pet",
          "casino_awardsequence"}) {
      archives.push_back(Platform::BundleArchive::Load("practice/content/" + std::string(name)));
      bundles.emplace_back(name, archives.back()->Contents(), archives.back());
    }
    // The first entry is what the model calls the current pet, so Maple has to stay in front.
    Pets().pets = {MakePet("Maple"), MakePet("Bubbles")};
    // Pet() makes every pet active, so the second one has to be switched off by hand.
    Pets().pets[1].Active = false;
  }

  // As the model makes it of what the server sends: awake, a little hungry, and with one thing of each kind.
  static PetData MakePet(const std::string& id) {
    // The id in small letters gives the bundle name: "Maple" becomes "casino_pet_maple_unlocked",
    // which has to be among the archives loaded above.
    std::string lower = id;
    std::ranges::transform(lower, lower.begin(), [](char letter) { return static_cast<char>(std::tolower(letter)); });
    const std::string own = "casino_pet_" + lower + "_unlocked";
    const std::int64_t now = TestPetCasino::now, hour = 3'600'000;
    PetData pet = Pet(id);
    pet.AssetList.PetAnimator = {own, "Pet_" + id + "_Animator"};
    pet.AssetList.PetPanelBackground = {own, "Pet_" + id + "_Background"};
    pet.AssetList.MenuIcon = {"casino_pet", "Pet_Avatar_" + id};
    pet.AssetList.PurchaseExperience = {own, "Pet_IconXP_" + id};
    pet.AssetList.PowerUpExperienceMeter = {own, "Pet_Meter_" + id};
    pet.AssetList.StorePurchaseExperience = {"casino_pet", "Icon_XPBar_" + id};
    // Times are in milliseconds and count from the test clock. At 0.6 the food lies below the
    // threshold of 0.9, so it can be refilled, while its reminders are four hours off and stay
    // quiet unless a test moves them.
    pet.FoodData = {.AvailableCount = 3,
                    .ExpirationTime = now + 5 * hour,
                    .LastUpdatedTime = now,
                    .ReplenishThreshold = 0.9f,
                    .StartingPercentage = 0.6f,
                    .ReminderTimeAnimation = now + 4 * hour,
                    .ReminderTimeTooltip = now + 4 * hour + 1};
    // Love shares the count, times and threshold of food. At 0.8 it can be refilled too.
    pet.LoveData = pet.FoodData;
    pet.LoveData.StartingPercentage = 0.8f;
    pet.CurrentPowerUpExperience = 240;
    pet.CurrentLevel = 3, pet.CurrentLevelExperience = 40, pet.NextLevelExperience = 100;
    // Levels run from 1 to 5, so the last power-up is already at its highest.
    int level = 0;
    for (const PetPowerUpType type :
         {PetPowerUpType::IncreasedWins, PetPowerUpType::ExtraVIPExperience, PetPowerUpType::IncreasedPlayerExperience,
          PetPowerUpType::ExtraBingoBalls, PetPowerUpType::IncreasedTournamentPoints}) {
      PetPowerUpData powerUp;
      powerUp.PowerUpType = type;
      powerUp.Name = PetPowerUpTypes::ConvertPetPowerUpEnumToNamedString(type);
      powerUp.Description = "Adds coins to every win of yours.";
      powerUp.ThumbnailAssetData = {"casino_pet",
                                    "Icon_PowerUp_" + PetPowerUpTypes::ConvertPetPowerUpEnumToString(type)};
      powerUp.Level = ++level, powerUp.MaxLevel = 5, powerUp.CurrentExperience = 30, powerUp.NextLevelExperience = 100;
      // The remainder gives counts of 1, 2, 0, 1 and 2. Tests rely on the third having none left.
      // The level has to be raised before this line.
      powerUp.AvailableCount = level % 3, powerUp.TimePerUse = 900'000;
      pet.PowerUpsData.push_back(powerUp);
    }
    // Id and product key are the same text, which also names the thumbnail in the pet's own
    // bundle.
    const auto item = [&](PetItemType type, const char* itemId, const char* name, bool owned) {
      PetItemData made;
      made.ItemType = type, made.Id = made.ProductKey = itemId, made.Name = name, made.Unlocked = owned;
      made.Description = "It has always wanted one of these.";
      made.Price = "20";
      made.ThumbnailAssetData = {own, itemId};
      return made;
    };
    pet.ToyItemsData = {item(PetItemType::Toy, "ToyBall", "Ball", true),
                        item(PetItemType::Toy, "ToyPinwheel", "Pinwheel", false)};
    pet.TrickItemsData = {item(PetItemType::Trick, "TrickTwirl", "Twirl", true),
                          item(PetItemType::Trick, "TrickFlip", "Flip", false)};
    pet.CosmeticItemsData = {item(PetItemType::Cosmetic, "CosmeticBowTie", "Bow Tie", true),
                             item(PetItemType::Cosmetic, "CosmeticPartyHat", "Party Hat", false),
                             item(PetItemType::Cosmetic, "CosmeticSunglasses", "Sunglasses", false),
                             item(PetItemType::Cosmetic, "CosmeticBeanie", "Beanie", false),
                             item(PetItemType::Cosmetic, "CosmeticCrown", "Crown", false)};
    pet.PerkItemsData = {item(PetItemType::Perk, "FoodDish", "Food Dish", false)};
    // Of the cosmetics only the bow tie is worn from the start, and it is also the only one owned.
    pet.CosmeticItemsData[0].Enabled = true;
    return pet;
  }

  // As the practice server sells them.
  static std::vector<ProductData> Packs(ProductDeliverableType type, std::initializer_list<std::int64_t> sizes) {
    std::vector<ProductData> packs;
    for (const std::int64_t size : sizes) {
      ProductData pack;
      pack.ProductId = std::to_string(size), pack.Price = std::to_string(3 * size);
      pack.Deliverables[type].Type = type, pack.Deliverables[type].Value = size;
      packs.push_back(pack);
    }
    packs.front().ValueFlag = "BestValue";
    return packs;
  }

  // To be looked at: build/figures/Pet_*.png
  static void Save(const std::string& name) {
    std::filesystem::create_directories("build/figures");
    Picture::OfScreen().Save("build/figures/Pet_" + name + ".png");
  }

  // The bundle has to be one of those loaded in the constructor and the prefab has to be in it,
  // since neither lookup is checked. The copy is switched on before it is returned.
  SceneObject& Copy(const char* prefab, SceneObject& below, const char* bundleName = "casino_pet") {
    const auto found = std::ranges::find(bundles, bundleName, &Bundle::Name);
    SceneObject& made = found->Template(prefab)->Copy(below);
    made.SetActive(true);
    return made;
  }

  // Declared before the bundles, so that the archives are destroyed after them.
  std::vector<std::shared_ptr<const Platform::BundleArchive>> archives;
  // A list keeps its elements where they are while more are added, so references to a bundle stay
  // good.
  std::list<Bundle> bundles;
};

}  // namespace Vorq::Casino

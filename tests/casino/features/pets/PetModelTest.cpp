#include "FromJson.h"
#include "PetsTest.h"
#include "casino/features/pets/PetModel.h"
#include "network/requests/pets/PetActionPerformTrickRequest.h"
#include "network/requests/pets/PetActionUsePerkRequest.h"
#include "network/requests/pets/PetPowerUpAllocateRequest.h"
#include "network/requests/pets/PetRequest.h"
#include "practice/server/Feature.h"

using namespace Vorq::Casino;

namespace {

class PetModelTest : public PetsTest {
 protected:
  PetModelTest() {
    IPetModel& pets = Pets();
    pets.PetActionCompleteEvent.Add({&stage, [this](PetActionType action, const std::string& item) {
                                       told += std::string(NameOf(action)) + (item.empty() ? " " : "(" + item + ") ");
                                     }});
    pets.ActivePetPowerUpStateChangedEvent.Add({&stage, [this](const PetPowerUpData& powerUp) {
                                                  const bool isOver = !Pet().CurrentPowerUp;
                                                  told += isOver ? "over " : powerUp.Paused ? "paused " : "running ";
                                                }});
    pets.PetResourceWarningThresholdMetEvent.Add({&stage, [this] { told += "wish "; }});
    pets.PetPerkStateChangedEvent.Add({&stage, [this](const std::string& pet, const PetItemData& perk) {
                                         told += pet + "'s " + perk.Id + (perk.Enabled ? " on " : " off ");
                                       }});
    pets.PetExperienceEarnedEvent.Add(
        {&stage, [this](const std::string&, std::int64_t points) { told += std::to_string(points) + " points "; }});
  }
  std::string Do(const Integration::INetworkData& request) {
    Integration::INetworkManager::Send(request);
    Talk();
    return std::exchange(told, "");
  }
  // As the reminders do it, so that each comes once.
  void SeeTheWishes() {
    PetTutorialStateData seen = Pets().TutorialState();
    seen.SessionAskForFoodAnimationShown = seen.SessionFoodTooltipShown = true;
    seen.SessionAskForLoveAnimationShown = seen.SessionLoveTooltipShown = true;
    Pets().UpdateTutorialStateData(seen, false);
  }

  SceneObject& stage = World::Instance().Root();
  std::string told;
};

}  // namespace

TEST_F(PetModelTest, KnowsThePetsOfTheServer) {
  EXPECT_TRUE(Pets().Unlocked());
  ASSERT_EQ(Pets().PetDataList().size(), 3u);
  const PetData pet = Pet();
  EXPECT_EQ(pet.Id, "Maple");
  EXPECT_TRUE(pet.Active && pet.Awake && pet.Unlocked);
  EXPECT_EQ(pet.FoodData.AvailableCount, 3);
  EXPECT_EQ(pet.AssetList.PetAnimator.AssetId(), "casino_pet_maple_unlocked/Pet_Maple_Animator");
  EXPECT_EQ(pet.FindPowerUp(PetPowerUpType::IncreasedWins)->AvailableCount, 2);
  EXPECT_EQ(Pets().ConvertPetPowerUpCountToTime(2), 30 * 60 * 1000);
  const PetItemData& ball = pet.ToyItemsData.at(0);
  EXPECT_TRUE(ball.Unlocked);
  EXPECT_EQ(Pets().GetPetItemPurchaseProductData(pet.Id, pet.ToyItemsData.at(1))->ProductId,
            "pet_ToyPinwheel|Maple|ToyPinwheel");
  EXPECT_FALSE(Pets().GetPetItemPurchaseProductData(pet.Id, PetItemData())) << "never sent";
  EXPECT_EQ(Pets().GetPetDataById("Nobody").Id, "");
}

// A pet that is left alone asks, is asleep after a day and some hours, and a whistle wakes it.
TEST_F(PetModelTest, GrowsHungryAndFallsAsleep) {
  const float food = Pet().FoodData.StartingPercentage;
  EXPECT_EQ(Do(Integration::PetActionFeedRequest("Maple")), "Feed ");
  EXPECT_GT(Pet().FoodData.StartingPercentage, food);
  EXPECT_EQ(Pet().FoodData.AvailableCount, 2);
  EXPECT_FALSE(Pets().CheckIfResourceCanBeReplenished(Pet().FoodData));
  PassTime(26);  // of love it has now less than a tenth
  EXPECT_EQ(std::exchange(told, ""), "wish ");
  SeeTheWishes();
  EXPECT_TRUE(Pet().Awake);
  EXPECT_EQ(PassTime(5), "pet/action/sleep");
  EXPECT_EQ(std::exchange(told, ""), "FallAsleep ");
  EXPECT_FALSE(Pet().Awake);
  EXPECT_EQ(PassTime(24), "") << "it sleeps on, and needs nothing";
  EXPECT_EQ(Do(Integration::PetActionPerformTrickRequest("Maple", "TrickTwirl")), "") << "not asleep";

  EXPECT_EQ(Do(Integration::PetActionWhistleRequest()), "Whistle ");
  EXPECT_TRUE(Pet().Awake);
  EXPECT_GT(Pets().WhistleAvailableTime().value(), Casino().ServerTime());
  EXPECT_EQ(Do(Integration::PetActionPerformTrickRequest("Maple", "TrickTwirl")), "PerformTrick(TrickTwirl) ");
  EXPECT_EQ(Do(Integration::PetActionLoveRequest("Maple")), "Love ");
  EXPECT_FALSE(Pets().TutorialState().SessionLoveTooltipShown) << "it may ask again";
}

TEST_F(PetModelTest, TellsWhatHasChangedAlsoWhenTheAnswerComesFirst) {
  answersFirst = true;
  float shown = Pet().FoodData.StartingPercentage;
  Pets().DataUpdateEvent.Add({&stage, [&] { shown = Pet().FoodData.StartingPercentage; }});
  PassTime(0.01);
  EXPECT_EQ(Do(Integration::PetActionFeedRequest("Maple")), "Feed ") << "at once";
  Frames(1);
  EXPECT_EQ(shown, Pet().FoodData.StartingPercentage);
  PassTime(0.01);
  EXPECT_EQ(Do(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::IncreasedWins)), "running ");
  PassTime(0.0005);
  EXPECT_EQ(Do(Integration::PetPowerUpPauseRequest("Maple", PetPowerUpType::IncreasedWins)), "paused ");

  // The news may have got lost.
  PassTime(0.01);
  Casino().NetworkDataReceivedHandler(FromJson(R"({"type": "RESPONSE", "command": "pet/action/whistle", "data": {}})"));
  EXPECT_EQ(told, "");
  Frames(4, 1);
  EXPECT_EQ(std::exchange(told, ""), "Whistle ");
  Frames(4, 1);
  Casino().NetworkDataReceivedHandler(FromJson(R"({"type": "UPDATE", "command": "PetCarouselUpdate",
      "data": {"pets": [{"petId": "Maple", "resources": {"food": {"balancePercent": 31}}}]}})"));
  Frames(1);
  EXPECT_FLOAT_EQ(shown, 0.31f) << "they have only been late";
  Casino().NetworkDataReceivedHandler(FromJson(R"({"type": "RESPONSE", "command": "pet/action/sleep", "data": {}})"));
  EXPECT_EQ(std::exchange(told, ""), "FallAsleep ") << "the app knows that it sleeps";
  Casino().NetworkDataReceivedHandler(FromJson(R"({"type": "RESPONSE", "command": "pet/action/use/perk",
      "data": {"petId": "Maple", "perkType": "FoodDish", "inUse": false}})"));
  EXPECT_EQ(told, "Maple's FoodDish off ") << "it needs no news";
}

// A pet that takes a nap needs nothing, and stays as it is.
TEST_F(PetModelTest, NeedsNothingWhileItSnoozes) {
  const float food = Pet().FoodData.StartingPercentage;
  PetSettingsData settings = Pets().Settings();
  settings.SnoozeModeActive = true;
  Pets().UpdateSettingsData(settings);
  EXPECT_EQ(Talk(), "pet/action/user/settings");
  EXPECT_EQ(PassTime(24), "");
  EXPECT_TRUE(Pet().Awake);
  EXPECT_EQ(told, "");
  EXPECT_EQ(Do(Integration::PetActionLoveRequest("Maple")), "Love ");
  EXPECT_EQ(Pet().FoodData.StartingPercentage, food);

  settings.SnoozeModeActive = false;
  Pets().UpdateSettingsData(settings);
  Talk();
  EXPECT_EQ(PassTime(48), "pet/action/sleep") << "it is hungry again";
}

// Its time stands still while the player does not spin.
TEST_F(PetModelTest, RaisesRewardsWhileThePlayerSpins) {
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  EXPECT_EQ(Do(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::ExtraVIPExperience)), "running ");
  EXPECT_EQ(Pet().FindPowerUp(PetPowerUpType::ExtraVIPExperience)->AvailableCount, 0);
  EXPECT_TRUE(Pets().TutorialState().FirstPowerUpActivated);
  const std::int64_t points = Me().Has("VIPXP");
  Spin();
  EXPECT_GT(Me().Has("VIPXP"), points);

  Frames(30, 1);
  EXPECT_EQ(Talk(), "");
  Spin();
  Frames(59, 1);
  EXPECT_EQ(Talk(), "");
  Frames(2, 1);
  EXPECT_EQ(Talk(), "pet/action/powerUp/pause");
  EXPECT_EQ(std::exchange(told, ""), "paused ");
  PassTime(1);
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused);

  Spin();
  EXPECT_EQ(std::exchange(told, ""), "running ");
  EXPECT_FALSE(Pet().CurrentPowerUp->Paused) << "it goes on with its player";
  PassTime(0.3);
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused) << "his device has slept";
  told.clear();
  Me()["pets"]["all"]["Maple"]["powerUps"]["ExtraVIPXP"]["left"] = 5000;
  Spin();
  EXPECT_EQ(std::exchange(told, ""), "running ");
  EXPECT_EQ(PassTime(0.002), "pet/action/powerUp/expired");
  EXPECT_EQ(told, "over ");
  EXPECT_FALSE(Pet().CurrentPowerUp);
}

// He reads something first, or is shown a long win.
TEST_F(PetModelTest, TakesNoTimeFromWhoDoesNotSpin) {
  constexpr double second = 1 / 3600.0;
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  Do(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::IncreasedWins));
  PassTime(5 * second);
  ASSERT_TRUE(Pet().CurrentPowerUp->Paused);
  EXPECT_EQ(Pet().CurrentPowerUp->TimeRemaining, 15 * 60 * 1000);
  Spin();
  PassTime(5 * second);
  EXPECT_FALSE(Pet().CurrentPowerUp->Paused) << "between two spins";
  PassTime(6 * second);
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused);
  const std::int64_t coins = Me().Has("Coins");
  server.Tell([this](Practice::Feature& feature) { feature.WonInBonus(Me(), 1000, 100); });
  EXPECT_GT(Me().Has("Coins"), coins) << "the spin that has led to it was with the power-up";
}

// There it would run out for nothing.
TEST_F(PetModelTest, RestsWhereItsPowerUpAddsNothing) {
  using enum PetPowerUpType;
  Me()["pets"]["powerUps"] = {{"IncreasedTournamentPoints", 1}, {"ExtraVIPXP", 1}};
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  EXPECT_EQ(Do(Integration::PetPowerUpActivateRequest("Maple", IncreasedTournamentPoints)), "running ");
  for (int spin = 0; spin < 2; ++spin) {
    PassTime(0.1);
    Spin();
    EXPECT_EQ(std::exchange(told, "").starts_with("paused "), spin == 0) << "in no contest";
  }
  Ask("machine/info", {{"machineId", "KlVnr_5R"}, {"extraMachineInfoRequestParams", {{"tournamentId", "Default"}}}});
  Spin();
  EXPECT_EQ(std::exchange(told, ""), "running ");
  server.PassTime(5 * 60 + 20);  // the next contest has yet to begin
  Spin();
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused) << "between two of them";

  Do(Integration::PetPowerUpActivateRequest("Maple", ExtraVIPExperience));
  Me()["pets"]["all"]["Maple"]["love"] = 0.0;
  Spin();
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused) << "it is asleep";
}

TEST_F(PetModelTest, HearsFromTheServerThatAPowerUpIsOver) {
  Do(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::ExtraVIPExperience));
  Me()["pets"]["all"]["Maple"]["powerUps"]["ExtraVIPXP"]["until"] = 0;
  Me().Give({{"PetFood", {{"amount", 1}}}});
  Talk();
  EXPECT_EQ(told, "over ");
}

TEST_F(PetModelTest, KeepsAPowerUpForWhoDoesNotSpinYet) {
  Do(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::ExtraVIPExperience));
  Frames(61, 1);
  EXPECT_EQ(Talk(), "pet/action/powerUp/pause");
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused);
}

TEST_F(PetModelTest, StopsTheTimeAgainWhenTheServerHasNotDoneIt) {
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  Do(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::ExtraVIPExperience));
  const auto spinAndRest = [&] {
    Spin();
    Frames(61, 1);
    return Server().TakeRequests();
  };
  EXPECT_EQ(spinAndRest(), "pet/action/powerUp/pause");
  Casino().NetworkErrorReceivedHandler(FromJson(R"({"command": "pet/action/powerUp/pause", "success": false})"));
  EXPECT_EQ(spinAndRest(), "pet/action/powerUp/pause");
  Casino().NetworkDataReceivedHandler(FromJson(R"({"command": "account/authenticate", "data": {}})"));
  EXPECT_EQ(spinAndRest(), "pet/action/powerUp/pause") << "it got lost with the line";
}

TEST_F(PetModelTest, TellsOfThePetOfWhoeverSignsIn) {
  std::string seen;
  Pets().DataUpdateEvent.Add({&stage, [&] { seen = Pet().Id; }});
  Casino().NetworkDataReceivedHandler(FromJson(R"({"command": "account/login/email", "data": {}})"));
  Frames(1);
  Casino().NetworkDataReceivedHandler(
      FromJson(R"({"command": "PetCarouselUpdate", "data": {"activePet": "Bubbles"}})"));
  Frames(1);
  EXPECT_EQ(seen, "Bubbles");
}

TEST_F(PetModelTest, LearnsByWatchingAndBringsPresents) {
  Ask("machine/info", {{"machineId", "KlVnr_5R"}});
  const int food = Pet().FoodData.AvailableCount;
  Me().Give({{"Coins", {{"amount", 1'000'000}}}});
  Spin(9);
  EXPECT_EQ(told, "");
  Spin(1);
  EXPECT_EQ(std::exchange(told, ""), "40 points ");
  EXPECT_EQ(Pet().CurrentPowerUpExperience, 40);
  EXPECT_EQ(Pet().CurrentLevelExperience, 40);
  Spin(60);
  EXPECT_EQ(Pet().CurrentLevel, 2);
  const int uses = static_cast<int>(Me().Has("PetPowerUp"));
  EXPECT_GT(Pet().FoodData.AvailableCount + uses, food);

  Do(Integration::PetPowerUpAllocateRequest("Maple", {{PetPowerUpType::IncreasedWins, uses}}));
  EXPECT_EQ(Pet().FindPowerUp(PetPowerUpType::IncreasedWins)->AvailableCount, 2 + uses);
  Do(Integration::PetPowerUpLevelUpRequest("Maple", PetPowerUpType::IncreasedWins));
  EXPECT_EQ(Pet().FindPowerUp(PetPowerUpType::IncreasedWins)->Level, 2);
  EXPECT_EQ(Pet().CurrentPowerUpExperience, 180) << "of 280 points the lesson took 100";
}

// A day later the dish has fed it, and a month later the dish is gone.
TEST_F(PetModelTest, PerksRunOut) {
  Me().Give({{"Diamonds", {{"amount", 1000}}}, {"PetFood", {{"amount", 20}}}});
  const ProductData dish = *Pets().GetPetItemPurchaseProductData("Maple", Pet().PerkItemsData.at(0));
  EXPECT_EQ(dish.ProductId, "pet_FoodDish|Maple|FoodDish");
  Ask("ecommerce/ingame/purchase", {{"productId", dish.ProductId}});
  Talk();
  EXPECT_TRUE(Pet().PerkItemsData.at(0).Enabled);
  EXPECT_EQ(Do(Integration::PetActionUsePerkRequest("Maple", "FoodDish", false)), "Maple's FoodDish off ");
  EXPECT_EQ(Do(Integration::PetActionUsePerkRequest("Maple", "FoodDish", true)), "Maple's FoodDish on ");

  Me()["pets"]["all"]["Maple"]["food"] = 1.0;
  PassTime(1);
  EXPECT_EQ(std::exchange(told, ""), "Feed ") << "from the dish";
  EXPECT_EQ(Pet().FoodData.AvailableCount, 22);

  SeeTheWishes();
  EXPECT_EQ(PassTime(24 * 31).find("pet/event/expired/perk"), 0u);
  EXPECT_EQ(Pet().ExpiredPerks, std::vector<std::string>{"FoodDish"});
  EXPECT_NE(told.find("Maple's FoodDish off "), told.npos);
  Pets().ClearExpiredPerkFromCurrentPet("FoodDish");
  EXPECT_TRUE(Pet().ExpiredPerks.empty());
}

TEST_F(PetModelTest, ANewPetComesAtALevelOfItsOwn) {
  EXPECT_FALSE(Pets().GetPetDataById("Bubbles").Unlocked);
  server.PassTime(5);
  Me()["pets"]["isKnown"] = true;
  Me().Give({{"PlayerLevel", {{"amount", 9}}}});
  Me().BeginVisit();  // he has heard of other things before
  Me().Give({{"PlayerLevel", {{"amount", 1}}}});
  Talk();
  EXPECT_TRUE(Pets().PetUnlockPresentationQueued());
  EXPECT_EQ(Pets().NewPetData().Id, "Bubbles");
  EXPECT_EQ(Pet().Id, "Maple") << "until the player has chosen the other";
  Casino().NetworkDataReceivedHandler(FromJson(R"({"command": "TriggerPetUnlocked", "data": {}})"));
  EXPECT_EQ(Pets().NewPetData().Id, "Maple") << "a server that names nobody means the companion";
  EXPECT_EQ(Do(Integration::PetActionActivateRequest("Pebble")), "");
  EXPECT_EQ(Pet().Id, "Maple");
  Do(Integration::PetActionActivateRequest("Bubbles"));
  EXPECT_EQ(Pet().Id, "Bubbles");
  EXPECT_FALSE(Pets().GetPetDataById("Maple").Active);
}

// Both know the toy. Only one has it.
TEST_F(PetModelTest, ATapBringsOutOnlyToysOfThePetItself) {
  Me()["pets"]["isKnown"] = true;
  Me().Give({{"PlayerLevel", {{"amount", 10}}}, {"Diamonds", {{"amount", 1000}}}});
  Talk();
  const ProductData toy = *Pets().GetPetItemPurchaseProductData("Maple", Pet().ToyItemsData.at(1));
  Casino().NetworkDataReceivedHandler(FromJson(R"({"command": "TriggerAwardSequencePresentationEvent", "type": "EVENT",
      "requestId": "coins", "data": {"deliverables": [{"type": "Coins", "amount": 5}]}})"));
  Ask("ecommerce/ingame/purchase", {{"productId", toy.ProductId}});
  Talk();
  Do(Integration::PetActionActivateRequest("Bubbles"));
  EXPECT_FALSE(Pets().GetQueuedPetToyOrTrickPresentationId());
  Do(Integration::PetActionActivateRequest("Maple"));
  const auto gift = Pets().GetQueuedPetToyOrTrickPresentationId();
  EXPECT_TRUE(gift && gift->Id == "ToyPinwheel");
}

TEST_F(PetModelTest, ThingsCostWhatTheShopSaysNow) {
  Casino().NetworkDataReceivedHandler(FromJson(R"({
    "command": "StoreInventoryUpdate", "data": { "petStore": { "tabs": { "PetToy": { "inventory": [
      { "id": "pet_ToyPinwheel|%petId%|%productId%", "productId": "ToyPinwheel", "storeId": "",
        "priceList": { "Diamonds": { "amount": 7 } }, "deliverables": { "PetToy": { "amount": 1 } } } ] } } } } })"));
  EXPECT_EQ(Pet().ToyItemsData.at(1).Price, "7");
  Casino().NetworkDataReceivedHandler(FromJson(R"({
    "command": "StoreInventoryUpdate", "data": { "petStore": { "tabs": [ { "tab": "PetToy", "inventory": [
      { "id": "pet_ToyPinwheel|%petId%|%productId%", "productId": "ToyPinwheel", "storeId": "",
        "priceList": { "Diamonds": { "amount": 9 } }, "deliverables": { "PetToy": { "amount": 1 } } } ] } ] } } })"));
  EXPECT_EQ(Pet().ToyItemsData.at(1).Price, "9") << "the pages have come as a list";
}

// What is half a pet costs the player none of the others.
TEST_F(PetModelTest, LeavesOutWhatIsDamaged) {
  Casino().NetworkDataReceivedHandler(FromJson(R"({
    "command": "PetCarouselUpdate", "data": { "activePet": "Comet", "pets": [ { "petName": "Nobody" },
      { "petId": "Comet", "resources": { "food": { "balancePercent": 50, "depletionRate": 1e-300 } },
        "toys": [ { "id": "NoName" }, { "id": "Bone", "name": "Bone" } ], "powerUpState": [ { "type": "IncreasedWins" } ] }
    ] } })"));
  EXPECT_EQ(Pets().PetDataList().size(), 4u);
  EXPECT_EQ(Pet().Id, "Comet");
  EXPECT_EQ(Pet().ToyItemsData.at(1).Description, "This is a placeholder description for Bone");
  EXPECT_FALSE(Pet().Awake) << "without love";
  TakeLog();
}

/*
 * Plays the casino client from login to the pet's panel, dash, popups and store, and checks what
 * the player would see there. The fixture's constructor brings each test into a game with the pet
 * beside it. From there a test acts by tapping scene objects by path, by sending requests straight
 * to the server, or by handing the client a message that the server never sent. Results are read
 * from the pet model, from the scene and from the server's own balance. Answers and animations
 * take time, so most steps wait or let frames pass before the next one, and whatever shapes an
 * answer has to be arranged before the tap that asks for it.
 */
#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/features/pets/animator/PetAnimator.h"
#include "casino/features/pets/common/PetThumbnails.h"
#include "casino/features/pets/panel/PetWidgetPanel.h"
#include "casino/features/pets/store/CasinoStoreThumbnailPet.h"
#include "casino/model/features/IPetModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetRequest.h"
#include "network/requests/purchases/InGamePurchaseRequest.h"

using namespace Vorq::Casino;

// A pet beside the games: what its player does for it there, and what it does for him. Pictures are in build/road.
class PetTest : public AppTest {
 protected:
  // The distortion waits for the next CasinoWidgetPanelUpdate, so it has to be registered before
  // Start. The popups are closed before the game is opened, as the tests expect to begin with
  // nothing lying over it.
  PetTest() {
    // Some servers name what stands beside the games with the lobby.
    server.DistortNext("CasinoWidgetPanelUpdate", "data.sidePanel", R"([
      { "name": "Pet", "assetId": "casino_widgets/Side_Pet", "panelAssetId": "casino_pet/Panel_Pet" } ])");
    Start();
    EnterTheLobby();
    CloseAllPopups();
    OpenTheGame();
    // The buttons lie over it until they have said what is new.
    const bool isSeen =
        player->WaitUntil([&] { return player->Find("Panel_Pet(Clone)") && !player->Find("MiniIcon_Panel(Clone)"); });
    // A constructor cannot use ASSERT, which returns. With EXPECT the failure is recorded, but the
    // body of the test still runs, so the picture taken here shows the first cause of what fails
    // later.
    if (!isSeen) Look("no pet");
    EXPECT_TRUE(isSeen);
  }

  // Its time runs only while the player spins.
  void UseUpAPowerUp() {
    // The request goes out directly, without the popup and its lesson. Then 100 rounds of one
    // counted spin and 9.5 seconds make 950 seconds of play. The time is cut into small steps
    // because a single leap would hold no spins to let it run.
    Integration::INetworkManager::Send(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::IncreasedWins));
    player->Watch(1);
    for (int spins = 0; spins < 100; ++spins) {
      server.CountSpins("IvrKss_5R", 1, 0);
      server.PassTime(9.5);
    }
  }

  // Returns a copy, which does not follow later news. Conditions that wait for a change therefore
  // call Pet() anew at each try instead of keeping its result.
  static PetData Pet() { return ICasinoModel::Instance()->PetModel()->CurrentPetData(); }

  // As if the server said it.
  static void Hear(const std::string& message) {
    // Raises the event on the proxy of the game server, so the client handles the message as if it
    // had come over the line. The practice server knows nothing of it: coins, supplies and prices
    // there stay as they were, and a test that needs both sides to agree has to change the server
    // too.
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(message));
  }
  // Waits for the object, taps it and gives the client a moment to react. When it does not come,
  // the picture is named after the last part of the path: "Panel_Pet(Clone)/Marquee/Power" gives
  // "no Power". An ASSERT in here leaves only this method, and the test goes on with its next
  // line.
  void Touch(const std::string& path) {
    const bool isThere = player->WaitUntil([&] { return player->Find(path) != nullptr; }, 10);
    if (!isThere) Look("no " + std::filesystem::path(path).filename().string());
    ASSERT_TRUE(isThere) << path;
    ASSERT_TRUE(player->Tap(*player->Find(path))) << path;
    player->Watch(1);
  }
  // In the store, from the unfolded panel.
  void AskForToy(const std::string& toy) {
    Touch("Panel_Pet(Clone)/Buttons/Store");
    Touch("StoreSection_Pet(Clone)/Menu/Toys");
    for (auto* tile : player->FindAll<CasinoStoreThumbnailPet>()) {
      if (tile->PetItemData.Id == toy) player->Tap(tile->Owner());
    }
    player->Watch(1);
    ASSERT_TRUE(player->Find("PetOfferSheet(Clone)")) << toy;
  }
  // On a phone and on a tablet.
  void LookOnEveryScreen(const std::string& name) {
    Look("pet " + name);
    Screen::Set({1024, 768});
    player->Watch(0.5f);
    Look("pet " + name + " on a tablet");
    Screen::Set({1334, 750});
    player->Watch(0.5f);
  }
};

// Follows one power-up through its life: switched on in the popup, adding to a win, standing by at
// a big win, resting in the lobby and running again. Each part needs the power-up of the first, so
// their order matters.
TEST_F(PetTest, HelpsItsPlayerToWin) {
  LookOnEveryScreen("beside the game");
  Touch("Panel_Pet(Clone)/Marquee/Power");
  Touch("Popup_Pet_Progress(Clone)/Activate");
  EXPECT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUp.has_value(); }));
  player->Watch(1);
  LookOnEveryScreen("power-ups");
  EXPECT_TRUE(player->Find("Tour/Active"));
  Touch("Popup_Pet_Progress(Clone)/Return");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Pet_Progress(Clone)"); }, 5)) << "in mid-lesson";
  // Taken before the spin, as the stake leaves the balance too. The sum below is 208 more than
  // this: 200 paid for the spin, 400 won and 8 that the pet adds.
  const std::int64_t before = server.Coins();
  Hear(R"({"command": "TriggerPetRewardedXP", "data": {"petId": "Maple", "petXP": 20}})");
  // The outcome has to be laid ready before the tap, because the server deals it when the spin is
  // asked for.
  server.DealNext({"win"});
  ASSERT_TRUE(player->Tap("Spin"));
  EXPECT_TRUE(player->WaitFor("Pet_Maple_XP_Stream(Clone)")) << "it learns by watching";
  AwaitTheEndOfTheSpin();
  EXPECT_EQ(server.Coins(), before - 200 + 400 + 8);
  ExpectTheBalanceOfTheServer();

  server.DealNext({"huge win"});
  player->Tap("Spin");
  ASSERT_TRUE(player->WaitFor("WinEvent_MassiveWin(Clone)"));
  player->Watch(1.6f);
  LookOnEveryScreen("celebrates");
  EXPECT_TRUE(player->Find("WinEvent_MassiveWin(Clone)/Pet_Maple_Animator(Clone)"));
  EXPECT_TRUE(player->Tap("CollectWin"));
  AwaitTheEndOfTheSpin();

  player->Tap("Home");
  // Reads through CurrentPowerUp without asking whether there is one, which holds only while the
  // power-up from the beginning of the test has time left.
  EXPECT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUp->Paused; })) << "its time runs in the lobby";
  player->WaitFor("Footer_Pet(Clone)");
  CloseAllPopups();
  OpenTheGame();
  // Coming back into the game is not enough to show that time runs again; a spin has to be played,
  // and a losing one keeps further celebrations out of the way.
  Spin("loss");
  EXPECT_TRUE(player->WaitUntil([] { return !Pet().CurrentPowerUp->Paused; })) << "it rests for ever";
}

// A free game that loses after one that has won brings nothing, and nothing flies. When the pet learns something in the
// game in which it adds something, both are seen.
TEST_F(PetTest, ShowsOnceWhatItAddsToAWin) {
  using namespace Integration;
  INetworkManager::Send(PetPowerUpActivateRequest("Maple", PetPowerUpType::IncreasedWins));
  std::int64_t added = 0, shown = 0;
  std::string text;
  bool hasLearnt = false;
  // Adds up what the model reports. At the first contribution of a round, while the sum is still
  // 0, it also lets the pet learn something, so that both animations are asked for at the same
  // moment.
  ICasinoModel::Instance()->PetModel()->PetPowerUpContributeEvent.Add(
      {&world->Root(), [&](PetPowerUpType, std::int64_t coins) {
         if (added == 0) Hear(R"({"command": "TriggerPetRewardedXP", "data": {"petId": "Maple", "petXP": 20}})");
         added += coins;
       }});
  // Looks at the label at each frame and counts its number only when the text has changed. A label
  // that reads 8 for thirty frames adds 8 once; if it vanished and came back with 8, it would add
  // 8 again and the sums would differ.
  world->ReadyToDraw.Add({&world->Root(), [&] {
                            hasLearnt |= player->Find("Pet_Maple_XP_Stream(Clone)") != nullptr;
                            const std::string before = std::exchange(text, TextOf("IncreasedWins/Text"));
                            if (text != before) shown += CoinUtils::ConvertCoinStringToNumber(text);
                          }});
  // The first round is played with the panel in view. The tap at the end of a round turns to the
  // widget beside it, so the second round has to show the same on the dash.
  for (const char* place : {"on its panel", "on the dash"}) {
    // The sum must go back to 0 for another reason too: the listener sends its news of learning
    // only while it is 0, and without that the second round would wait in vain for hasLearnt.
    added = shown = 0;
    hasLearnt = false;
    PlayToTheEnd("free games");
    // One more spin without a win. Had the pet shown its last contribution again, it would now be
    // counted in shown but not in added.
    Spin("loss");
    EXPECT_GT(added, 0);
    EXPECT_EQ(shown, added) << place;
    EXPECT_TRUE(hasLearnt) << place;
    ASSERT_TRUE(TapBeside("Side_Jackpots(Clone)"));
  }

  // He may look away meanwhile.
  PetAnimator& pet = *player->FindAll<PetAnimator>().at(0);
  // Started by hand, so that it can be cut short at a known moment, half a second in.
  pet.PlayPowerUpContributeAnimation(PetPowerUpType::IncreasedWins, 160, true);
  player->Watch(0.5f);
  EXPECT_TRUE(player->Find("IncreasedWins"));
  // Hiding the pet interrupts the animation in the middle, and showing it again must not leave the
  // label behind where nothing would take it away.
  for (const bool isSeen : {false, true}) {
    pet.Owner().SetActive(isSeen);
    player->Watch(0.5f);
  }
  EXPECT_FALSE(player->Find("IncreasedWins")) << "it hangs over the pet";
}

// They fly to a button that games have no room for. It is there until then, in the place of the one that leads home.
TEST_F(PetTest, BringsPointsForVips) {
  Integration::INetworkManager::Send(
      Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::ExtraVIPExperience));
  player->Watch(1);
  server.DealNext({"loss"});
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("PowerUp_ExtraVIPXP_Stream(Clone)"));
  // The button for VIPs takes the place of Home only for the flight. Home has to be back before
  // GoHome can use it, which is why the test waits for both in turn.
  EXPECT_TRUE(player->WaitUntil([&] { return player->Find("TopHud(Clone)/Vip") != nullptr; }, 5));
  Look("pet brings vip points");
  AwaitTheEndOfTheSpin();
  EXPECT_TRUE(player->WaitUntil([&] { return player->Find("TopHud(Clone)/Home") != nullptr; }, 5));
  GoHome();
}

TEST_F(PetTest, IsSpoilt) {
  Touch("Panel_Pet(Clone)/Unfold");
  LookOnEveryScreen("care");
  Touch("Panel_Pet(Clone)/Clothes");
  player->Watch(1);
  // The tap on another tab is meant to have no effect: while the pet's present is waiting, its
  // section must stay open.
  Touch("Store_Default(Clone)/CoinTab");
  ASSERT_TRUE(player->Find("StoreSection_Pet(Clone)")) << "elsewhere nothing would say why he cannot leave";
  const auto things = player->FindAll<CasinoStoreThumbnailPet>();
  ASSERT_GE(things.size(), 5);
  for (int taps = 0; taps < 2; ++taps) {  // the first thing is a present, and has to be taken
    player->Tap(things[0]->Owner());
    player->Watch(1);
  }
  Touch("StoreSection_Pet(Clone)/Buy");
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("StoreSection_Pet(Clone)/CollectedHint") != nullptr; }));
  player->Watch(1);
  // These tiles were found before the present was taken and are used again here, so the test also
  // relies on the store keeping the same objects after a purchase.
  player->Tap(things[0]->Owner());
  player->Watch(1);
  player->Tap(things[1]->Owner());
  player->Watch(1);
  LookOnEveryScreen("in the store");
  Touch("StoreSection_Pet(Clone)/Buy");
  player->Watch(1);
  Look("pet has a hat");
  // Entry 1 belongs to the second tile, the one just bought. The model is asked afresh at each
  // call, so the same condition still works after the restart below.
  const auto wearsHat = [] { return Pet().CosmeticItemsData[1].Enabled; };
  EXPECT_TRUE(player->WaitUntil(wearsHat));
  EXPECT_EQ(Player()->DiamondBalance(), 35);

  // A new client knows nothing of the old one's model. If the hat is on again, it was kept beyond
  // the session and not just shown.
  Kill();
  Start();
  EnterTheLobby();
  EXPECT_TRUE(player->WaitUntil(wearsHat)) << "also tomorrow";
}

// From its panel, and with the toy that it thinks of.
TEST_F(PetTest, PlaysBesideTheGame) {
  // There can be more than one pet on the screen, on the panel and on the dash, so it is enough
  // that one of them plays the animation.
  const auto plays = [&](const std::string& thing) {
    return player->WaitUntil(
        [&] { return std::ranges::count(player->FindAll<PetAnimator>(), thing, &PetAnimator::CurrentAnimation) > 0; },
        3);
  };
  Touch("Panel_Pet(Clone)/Unfold");
  // One word leads to both places: "Toys" is the button "Panel_Pet(Clone)/Buttons/Toys" and the
  // list "Dash_Pet(Clone)/Toys", whose first item must play ToyBall. Going back closes the dash,
  // so that the next button can be reached.
  for (const auto& [things, own] : {std::pair("Toys", "ToyBall"), {"Tricks", "TrickTwirl"}}) {
    Touch(std::string("Panel_Pet(Clone)/Buttons/") + things);
    player->Tap(player->Find(std::string("Dash_Pet(Clone)/") + things)->AllBelow<PetItemThumbnail>()[0]->Owner());
    EXPECT_TRUE(plays(own));
    player->Watch(6);
    player->GoBack();
    player->Watch(1);
  }
  ASSERT_TRUE(player->Tap("Panel_Pet(Clone)/Bubble"));
  EXPECT_TRUE(plays("ToyBall"));
}

// Its player sees that he was heard.
TEST_F(PetTest, WakesAtTheWhistle) {
  // Two days, 172800 seconds. The wait below asks for both the model and the whistle, since the
  // news has to reach the panel as well.
  server.PassTime(48 * 60 * 60);
  ASSERT_TRUE(player->WaitUntil([&] { return !Pet().Awake && player->Find("Panel_Pet(Clone)/Whistle"); }));
  player->Watch(3);
  Look("pet asleep beside the game");
  Touch("Panel_Pet(Clone)/Whistle");
  Look("pet hears the whistle");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Panel_Pet(Clone)/Whistle"); }, 10));
  player->Watch(1);
  Look("pet awake beside the game");
}

// Of which nobody hears.
TEST_F(PetTest, LetsThePlayerGoWhenNewsOfItIsDamaged) {
  Touch("Panel_Pet(Clone)/Marquee/Power");
  // Set between opening the popup and the tap, so that it strikes the answer to the activation and
  // not an earlier update. A word stands where a time is expected, and the message cannot be read.
  server.DistortNext("PetCarouselUpdate", "data.supplies.whistle.inactiveUntil", R"("soon")");
  Touch("Popup_Pet_Progress(Clone)/Activate");
  // Proves that the damage did reach the client; otherwise closing the popup would prove nothing.
  EXPECT_NE(TakeCaught(), "");
  Touch("Popup_Pet_Progress(Clone)/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Pet_Progress(Clone)"); }, 5));
}

// Who has just shared out new ones is asked which it shall use next.
TEST_F(PetTest, OffersThePowerUpsThatItHasNow) {
  ASSERT_TRUE(player->Tap("Spin"));
  UseUpAPowerUp();
  ASSERT_TRUE(player->WaitUntil([] { return !Pet().CurrentPowerUp; }, 5));
  // The server must really own the five, because sharing them out is a request to it. The message
  // after this only opens the popup in the client.
  server.Give("PetPowerUp", 5);
  Hear(
      R"({ "command": "TriggerPetResourceAllocation", "type": "EVENT", "requestId": "1", "data": { "assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": 5 } })");
  ASSERT_TRUE(player->WaitFor("Popup_PowerUpSelect(Clone)"));
  player->Watch(1);
  Touch("Popup_PowerUpSelect(Clone)/Evenly");
  Touch("Popup_PowerUpSelect(Clone)/Share");
  ASSERT_TRUE(player->WaitFor("Dash_Pet(Clone)/PetPowerUpTile(Clone)", 5));
  std::string offered;
  for (const auto* tile : player->FindAll<PetResourceThumbnail>()) {
    if (tile->PetPowerUpData()) offered += std::to_string(tile->PetPowerUpData()->AvailableCount) + " ";
  }
  // The counts in the order of the tiles. Five shared evenly give each kind one, on top of the 1 1
  // 0 0 0 left before: seven in all. Thumbnails without a power-up are passed over.
  EXPECT_EQ(offered, "2 2 1 1 1 ");
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*player->Find("Dash_Pet(Clone)/PowerUps/Tiles")->Children()[0]));
  EXPECT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUp.has_value(); }, 5));
}

// Also when something else is celebrated with it.
TEST_F(PetTest, UsesThePowerUpThatWasBoughtOnTheDash) {
  UseUpAPowerUp();
  ASSERT_TRUE(player->WaitFor("Dash_Pet(Clone)/PetPowerUpTile(Clone)", 5));
  player->Watch(1);
  SceneObject& tile = *player->Find("Dash_Pet(Clone)/PowerUps/Tiles")->Children()[2];  // of which there is none
  for (int taps = 0; taps < 2; ++taps) ASSERT_TRUE(player->Tap(tile));                 // as many do
  player->Watch(1);
  // The same place in the list as the empty tile above, so that what is bought is the kind that
  // the player asked for.
  ASSERT_TRUE(player->Tap(*player->Find("Dash_Pet(Clone)/BuyPowerUp/Tiles")->Children()[2]));
  const auto has = [] { return Pet().FindPowerUp(PetPowerUpType::IncreasedPlayerExperience)->AvailableCount > 0; };
  ASSERT_TRUE(player->WaitUntil(has));
  // Comes after the purchase has arrived and before the power-up is in use. Nobody taps again
  // after this: the client itself has to remember what it was about to switch on.
  Hear(
      R"({ "command": "TriggerAwardSequencePresentationEvent", "type": "EVENT", "requestId": "1", "data": { "deliverables": [ { "type": "Coins", "amount": 100 } ] } })");
  EXPECT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUp.has_value(); }));
}

// The practice casino has no sales for pets. In this one a trick stands in for the toy, so that it shows what was sold.
TEST_F(PetTest, GetsThingsAtThePriceOfASale) {
  server.Give("PetFood", -3);
  Touch("Panel_Pet(Clone)/Unfold");
  Touch("Panel_Pet(Clone)/Meters/Food");
  // Gives an empty text when there is no price to be found, so that a tile that is just being
  // rebuilt counts as not ready yet and the wait goes on.
  const auto costs = [&](const std::string& offer) {
    SceneObject* const price = player->Find(offer + "/Price");
    return price ? price->GetBelow<Label>()->text : "";
  };
  EXPECT_EQ(costs("Dash_Pet(Clone)/PetFoodTile(Clone)"), "25");
  Hear(R"({ "command": "StoreInventoryUpdate", "data": { "petStore": { "isSaleOn": true, "tabs": {
    "PetFood": { "tab": "PetFood", "inventory": [ { "id": "pet_food_20", "productId": "pet_food_20", "storeId": "",
      "priceList": { "Diamonds": { "amount": 9 } }, "deliverables": { "PetFood": { "amount": 20 } } } ] },
    "PetToy": { "tab": "PetToy", "inventory": [ { "id": "pet_TrickFlip|%petId%|TrickFlip", "productId": "ToyPinwheel", "storeId": "",
      "priceList": { "Diamonds": { "amount": 5 } }, "deliverables": { "PetToy": { "amount": 1 } } } ] } } } } })");
  EXPECT_TRUE(player->WaitUntil([&] { return costs("Dash_Pet(Clone)/PetFoodTile(Clone)") == "9"; }, 1));
  player->GoBack();
  AskForToy("ToyPinwheel");
  Look("pet sale");
  EXPECT_EQ(costs("PetOfferSheet(Clone)/Buy"), "5");
  Touch("PetOfferSheet(Clone)/Buy");
  // The offer was opened as ToyPinwheel, but the product on sale delivers TrickFlip. Only if the
  // id from the sale was sent to the server does a trick open instead of the toy.
  EXPECT_TRUE(player->WaitUntil([] { return Pet().TrickItemsData[1].Unlocked; }));
}

// Also when no sale has begun.
TEST_F(PetTest, ItsStoreFollowsThePrices) {
  Touch("Panel_Pet(Clone)/Unfold");
  Touch("Panel_Pet(Clone)/Buttons/Store");
  Touch("StoreSection_Pet(Clone)/Menu/Food");
  Hear(R"({ "command": "StoreInventoryUpdate", "data": { "petStore": { "tabs": { "PetFood": { "tab": "PetFood",
    "inventory": [ { "id": "pet_food_20", "productId": "pet_food_20", "storeId": "",
      "priceList": { "Diamonds": { "amount": 30 } }, "deliverables": { "PetFood": { "amount": 20 } } } ] } } } } })");
  // A single frame, with no waiting: the open store has to take over the new price at once.
  player->Frame();
  std::string prices;
  for (const auto* tile : player->FindAll<CasinoStoreThumbnailPet>()) prices += tile->ProductData().Price + " ";
  // The list now holds one product, so one price is expected. A tile left over from before would
  // add a second.
  EXPECT_EQ(prices, "30 ");
}

// Its offer lay over the whole store.
TEST_F(PetTest, LetsGoOfAToyThatNobodySells) {
  // Gives the client a toy with a name but no price. The offer can be opened, but buying has
  // nothing to send for.
  Hear(
      R"({ "command": "PetCarouselUpdate", "data": { "pets": [ { "petId": "Maple", "toys": [ { "id": "ToyPinwheel", "name": "Pinwheel" } ] } ] } })");
  Touch("Panel_Pet(Clone)/Unfold");
  AskForToy("ToyPinwheel");
  Touch("PetOfferSheet(Clone)/Buy");
  Touch("StoreSection_Pet(Clone)/Menu/Tricks");
  EXPECT_FALSE(player->Find("PetOfferSheet(Clone)"));
}

// Its popup has no other way out.
TEST_F(PetTest, ClosesAPresentThatTheServerTakesBack) {
  // An amount to share out and one below nothing. Neither was given to the server, which is told
  // to refuse the sharing in both cases; the popup has to go each time, or the second round would
  // find the first one still open.
  for (const char* powerUps : {"2", "-3"}) {
    Hear(
        R"({ "command": "TriggerPetResourceAllocation", "type": "EVENT", "requestId": "1", "data": { "assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": )" +
        std::string(powerUps) + " } }");
    const std::string present = "Popup_PowerUpSelect(Clone)";
    ASSERT_TRUE(player->WaitFor(present));
    player->Watch(1);
    Touch(present + "/Evenly");
    Look("pet present");
    server.RefuseNext("pet/action/supplies/allocate");
    Touch(present + "/Share");
    EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(present); }, 5)) << powerUps;
  }
}

TEST_F(PetTest, IsPutAsideStepByStepByTheBackKey) {
  Touch("Panel_Pet(Clone)/Unfold");
  Touch("Panel_Pet(Clone)/Buttons/Toys");
  const auto isMenuOpen = [&] { return player->Find("Dash_Pet(Clone)/Toys") != nullptr; };
  // Asks the panel itself, as it stays in the scene when folded and finding it would tell nothing.
  const auto isUnfolded = [&] { return player->FindAll<PetWidgetPanel>().at(0)->ExpandedState(); };
  EXPECT_TRUE(isMenuOpen() && isUnfolded());
  player->GoBack();
  player->Watch(1);
  EXPECT_TRUE(!isMenuOpen() && isUnfolded());
  player->GoBack();
  player->Watch(1);
  EXPECT_FALSE(isUnfolded());
  EXPECT_FALSE(player->Find("Cancel")) << "nobody has asked to leave the game";
  // The third press, with dash and panel already put aside, is the first that concerns the game,
  // and only now may the question with Cancel appear.
  player->GoBack();
  player->Watch(1);
  EXPECT_TRUE(player->Find("Cancel"));
}

// The lesson speaks of a button that is no longer there.
TEST_F(PetTest, ExplainsAPowerUpOfTheHighestLevel) {
  using namespace Integration;
  server.Give("Diamonds", 400);
  for (int portion = 0; portion < 5; ++portion) INetworkManager::Send(InGamePurchaseRequest("pet_xp_1000|Maple"));
  // Nine steps lead from level 1 to level 10. They are sent without waiting for each answer, and
  // the wait below sees whether the last has been reached.
  for (int level = 1; level < 10; ++level) {
    INetworkManager::Send(PetPowerUpLevelUpRequest("Maple", PetPowerUpType::IncreasedWins));
  }
  ASSERT_TRUE(player->WaitUntil([] { return Pet().FindPowerUp(PetPowerUpType::IncreasedWins)->Level == 10; }));
  CloseAllPopups();
  TakeLog();  // nothing flies to what was bought without a button
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  Touch("Panel_Pet(Clone)/Marquee/Power");
  Touch(powerUps + "/Activate");
  // Taps through the lesson without checking the taps, since what matters is that the popup can be
  // closed afterwards.
  for (int lesson = 0; lesson < 2; ++lesson) {
    player->Tap("Anywhere");
    player->Watch(1);
  }
  Look("pet power-up of the highest level");
  Touch(powerUps + "/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(powerUps); }, 5));
}

// The server has raised it, but the line breaks before its answer: there is nothing left to raise it with.
TEST_F(PetTest, LetsGoOfWhoeverLosesTheLineInALesson) {
  using namespace Integration;
  server.Give("Diamonds", 100);
  INetworkManager::Send(InGamePurchaseRequest("pet_xp_300|Maple"));
  ASSERT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUpExperience > 0; }));
  CloseAllPopups();
  TakeLog();  // nothing flies to what was bought without a button
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  Touch("Panel_Pet(Clone)/Marquee/Power");
  Touch(powerUps + "/Activate");
  player->WaitUntil([&] { return player->Find("Tour/Active") != nullptr; });
  player->Watch(1);
  player->Tap("Anywhere");
  player->Watch(1);
  ASSERT_TRUE(player->Find("Tour/LevelUp"));
  // The order makes the case: silent first, so that the request arrives but its answer is held
  // back; then the line is cut; then the server speaks again, so that the client can return.
  // Cutting the line before the tap would leave the power-up as it was.
  server.SetSilent(true);
  Touch(powerUps + "/Page/LevelUp");
  server.DropConnections();
  server.SetSilent(false);
  player->Watch(5);
  Look("pet lesson after a lost line");
  Touch(powerUps + "/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(powerUps); }, 5));
}

// The casino offers more to those who have won the most.
TEST_F(PetTest, LeavesRoomForAnOffer) {
  Hear(
      R"({ "command": "BigWinEvent", "type": "EVENT", "requestId": "1", "data": { "type": "ColossalWinEvent", "amountWon": 30000, "powerUp": {
        "assetId": "casino_winevents/PowerUp", "product": { "id": "deal", "productId": "deal", "storeId": "practice.deal", "priceList": { "USD": { "currency": "USD", "amount": "$4.99" } },
        "deliverables": { "Coins": { "amount": 180000, "totalAmount": 288000 }, "VIPXP": { "amount": 50 } } } } } })");
  ASSERT_TRUE(player->WaitFor("WinEvent_ColossalWin(Clone)"));
  player->Watch(2);
  // Too early on purpose. The win must stay on the screen, since its offer comes only when the
  // counting is over.
  player->Tap("CollectWin");
  player->Watch(0.5f);
  EXPECT_TRUE(player->Find("WinEvent_ColossalWin(Clone)")) << "it is still being counted";
  ASSERT_TRUE(player->WaitUntil([&] { return player->Find("WinEvent_ColossalWin(Clone)/More") != nullptr; }, 20));
  player->Watch(2);
  LookOnEveryScreen("offer after a win");
  // Read when the offer is already there. The win was only told to the client, so from here the
  // server's coins would change only through a purchase.
  const std::int64_t coins = server.Coins();
  player->Tap("CollectWin");
  player->Watch(2);
  EXPECT_EQ(server.Coins(), coins) << "he has bought something in his impatience";
  // The offer has to be declined first; only then does CollectWin close the win.
  Touch("WinEvent_ColossalWin(Clone)/More/No");
  Touch("WinEvent_ColossalWin(Clone)/CollectWin");
  player->Watch(2);
  EXPECT_FALSE(player->Find("WinEvent_ColossalWin(Clone)"));
}

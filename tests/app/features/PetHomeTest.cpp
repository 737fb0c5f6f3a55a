/*
 * Drives the whole casino client against a test server and plays the pet's home through as a
 * player would: by taps, swipes, the back key and waiting. Each test starts from the lobby with
 * the popups put away, sets up what it needs through the server, the pet model or a message fed
 * straight into the client, and then goes to the pet. What is on the screen is looked up by popup
 * name and path, while the model tells what the client believes. Timing matters throughout, since
 * popups move and answers arrive late, so nearly each touch is followed by a wait before the next
 * one.
 */
#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/features/pets/animator/PetAnimator.h"
#include "casino/features/pets/common/PetThumbnails.h"
#include "casino/features/pets/panel/PetWidgetPanel.h"
#include "casino/model/features/IPetModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetRequest.h"
#include "network/requests/purchases/InGamePurchaseRequest.h"

using namespace Vorq::Casino;

// What a player does in the home of his pets, and with the one that sits on the dash while he plays. Pictures are in
// build/road.
class PetHomeTest : public AppTest {
 protected:
  // Each test thus begins in the lobby. One that kills the client has to come back by itself,
  // through StartInTheLobby or its parts.
  PetHomeTest() { StartInTheLobby(); }

  void StartInTheLobby() {
    Start();
    EnterTheLobby();
    CloseAllPopups();
  }
  // Either sight ends the wait: the buttons on the left for a player who has done with the tour,
  // or the welcome for one who is new. A failed ASSERT here or in the other helpers leaves only
  // the helper, and the test that called it goes on.
  void VisitThePet() {
    ASSERT_TRUE(player->Tap("Footer_Pet(Clone)"));
    ASSERT_TRUE(player->WaitUntil([&] { return Home("Body/Left/Body") || Home("Body/Tour/Welcome"); }));
    player->Watch(0.5f);
  }
  // They are explained to whoever comes for the first time.
  void KnowThePowerUps() {
    // The state is read, changed in one flag and written back whole, so that what the player has
    // learnt otherwise stays as it was.
    PetTutorialStateData tour = ICasinoModel::Instance()->PetModel()->TutorialState();
    tour.FirstPowerUpActivated = true;
    ICasinoModel::Instance()->PetModel()->UpdateTutorialStateData(tour, true);
  }
  // Whoever has been there often is told nothing any more.
  void KnowItsHome() {
    // With these flags set no welcome comes up, so the tests that call this go straight to the
    // buttons without touching Skip. It has to be called before VisitThePet.
    PetTutorialStateData seen = ICasinoModel::Instance()->PetModel()->TutorialState();
    seen.PetPopupTutorialSequenceSkipped = seen.PetStoreCosmeticsPageShown = seen.PetPopupCarouselTooltipShown = true;
    seen.ToyMenuShown = seen.TrickMenuShown = seen.FirstPowerUpActivated = true;
    seen.SessionFoodTooltipShown = seen.SessionLoveTooltipShown = seen.SessionWakePetTooltipShown = true;
    ICasinoModel::Instance()->PetModel()->UpdateTutorialStateData(seen, true);
  }
  // What is switched on there.
  SceneObject* Home(const std::string& path) { return In("Popup_Pet(Clone)", path); }
  // Goes down one child for each part of the path: "Body/Tour/Welcome" is Body below the popup,
  // then Tour, then Welcome. Null means that the popup or a part is missing, or that the last one
  // is there but not active. A negated call is therefore also true when the popup itself has gone.
  // An empty path gives the popup.
  SceneObject* In(const std::string& popup, const std::string& path) {
    SceneObject* found = player->Find(popup);
    std::stringstream names(path);
    for (std::string name; found && std::getline(names, name, '/');) found = found->Child(name);
    return found && found->ActiveInScene() ? found : nullptr;
  }
  void Touch(const std::string& path) { TouchIn("Popup_Pet(Clone)", path); }
  // The picture is taken before the assertion leaves the function, and is named after the last
  // part of the path: a missing "Body/Left/Body/Food" gives "no Food".
  void TouchIn(const std::string& popup, const std::string& path) {
    SceneObject* const object = In(popup, path);
    if (!object) Look("no " + std::filesystem::path(path).filename().string());
    ASSERT_TRUE(object) << path;
    ASSERT_TRUE(player->Tap(*object)) << path;
  }
  // What the tour says next.
  void AwaitTheNote(const std::string& note, const std::string& popup = "Popup_Pet(Clone)",
                    const std::string& place = "Body/Tour") {
    // An empty place looks for the note directly under the popup, as the store needs it:
    // "OutfitHint" stays "OutfitHint", while by default "Love1" becomes "Body/Tour/Love1". The
    // result is kept and asserted only after the picture, so a note that never came leaves one
    // too.
    const std::string path = place.empty() ? note : place + "/" + note;
    const bool isThere = player->WaitUntil([&] { return In(popup, path) != nullptr; }, 15);
    player->Watch(1);
    Look("pet tour " + note);
    ASSERT_TRUE(isThere) << note;
  }
  void StrokeItAsTheTourSays() {
    AwaitTheNote("Love2");
    // Body/Touch has to be active here, as the pointer is followed without a check.
    SceneObject& pet = *Home("Body/Touch");
    // Strokes in pairs with a pause after each, until the tour is content or ten pairs have been
    // tried. Without the limit a tour that never goes on would hang the test.
    for (int times = 0; times < 10 && !Home("Body/Tour/Love3"); ++times) {
      for (int taps = 0; taps < 2; ++taps) player->Tap(pet, 0.05f);  // as quickly as fingers are
      player->Watch(1);
    }
    AwaitTheNote("Love3");
    Touch("Body/Tour/Click");
  }
  // The store of the pets, up to the offer that the first one gets for nothing.
  void GoToThePresent() {
    // The tour has to be at the point where it leads to the store, or to have been skipped. Both
    // hints end with a tap on the outfit, and the second tap opens the offer sheet.
    Touch("Body/Right/Body/Clothes");
    for (const char* note : {"OutfitHint", "FreeHint"}) {
      AwaitTheNote(note, store, "");
      // The string_view makes this compare the text. Two plain char pointers would be compared by
      // address.
      if (note == std::string_view("FreeHint")) {
        player->Tap("Store_Default(Clone)/Close");  // he has to know why he can't
        player->Watch(1);
        // The attempt to close must leave the store open with its hint still showing.
        EXPECT_TRUE(In(store, note));
      }
      player->Tap("PetThing(Clone)");
    }
    AwaitTheNote("FreeLesson", store, "Offers/PetOfferSheet(Clone)");
    // Neither another tap on the outfit nor the close button may take the sheet away while the
    // present is waiting.
    for (const char* impatient : {"PetThing(Clone)", "Store_Default(Clone)/Close"}) {
      player->Tap(impatient);
      player->Watch(1);
    }
    EXPECT_TRUE(In(store, "Offers/PetOfferSheet(Clone)")) << "it waits until he has taken it";
  }

  static constexpr char store[] = "StoreSection_Pet(Clone)";
  // Returns a copy of the state at this moment. A condition that waits for a change has to call it
  // again each time, and a kept value serves as the "before" of a comparison.
  static PetData Pet() { return ICasinoModel::Instance()->PetModel()->CurrentPetData(); }
  bool IsOnTheDash() { return player->Find("PetModule") != nullptr; }
};

TEST_F(PetHomeTest, GoesOnWhereThePlayerHasLeftIt) {
  VisitThePet();
  Look("pet home");
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Top/Body/Settings");
  player->Watch(1);
  // The same button is touched twice: the first touch must bring the love meter's animator to
  // Paused, the second back to Active.
  for (const char* needs : {"Paused", "Active"}) {
    Touch("Body/Settings/Snooze");
    player->Watch(1);
    EXPECT_EQ(Home("Body/Left/Body/Love")->Get<Animator>()->CurrentState().name, NameHash(needs)) << needs;
  }
  Touch("Body/Touch");  // closes them
  player->Watch(1);
  EXPECT_FALSE(Home("Body/Settings"));

  // The wait below taps and checks in one expression: the comma drops the result of the tap, so
  // only the running toy animation ends it, and a tap that came too early is simply repeated.
  const auto* const pet = player->FindAll<PetAnimator>().at(0);
  // A bubble that still grows or shrinks takes no tap.
  EXPECT_TRUE(player->WaitUntil([&] { return player->Tap("Bubble"), pet->ToyAnimationPlaying(); }));
  // Only the next request for love is refused. The feeding after it must still get through, so a
  // refusal may not leave the pet blocked.
  server.RefuseNext("pet/action/love");
  Touch("Body/Left/Body/Love");
  player->Watch(1);
  // It takes nothing else before the server has answered.
  for (int taps = 0; taps < 20 && Pet().FoodData.AvailableCount == 3; ++taps) {
    Touch("Body/Left/Body/Food");
    player->Watch(1);
  }
  // Exactly one portion may be gone, 3 - 1 = 2, however many taps the loop needed.
  EXPECT_EQ(Pet().FoodData.AvailableCount, 2);
  Touch("Body/Right/Body/Toys");
  player->Watch(1);
  Look("pet toys");
  // Taken before the stroke, so that the wait below can see the love rise above it.
  const float love = Pet().LoveData.StartingPercentage;
  Touch("Body/Touch");  // closes them
  player->Watch(1);
  Touch("Body/Touch");
  EXPECT_TRUE(player->WaitUntil([&] { return Pet().LoveData.StartingPercentage > love; }));

  // After a new start both the skipped tour and the eaten portion must still be known.
  Kill();
  StartInTheLobby();
  VisitThePet();
  EXPECT_FALSE(Home("Body/Tour/Welcome")) << "the tour is offered once";
  EXPECT_EQ(Pet().FoodData.AvailableCount, 2);

  // Two days in seconds, 172800. The wait then asks for both the model and the popup, since the
  // pet may be asleep in the one before the other shows the whistle.
  server.PassTime(48 * 60 * 60);
  EXPECT_TRUE(player->WaitUntil([&] { return !Pet().Awake && Home("Body/Left/Body/Whistle"); }));
  player->Watch(6);
  Look("pet asleep");
  Touch("Body/Left/Body/Whistle");
  EXPECT_TRUE(player->WaitUntil([&] { return Pet().Awake && !Home("Body/Left/Body/Whistle"); }));
  player->Watch(2);
  Look("pet awake");
}

TEST_F(PetHomeTest, LeavesInPeaceWhoWantsNoTour) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  // Skipping the welcome still leaves a hint with a Skip of its own. Here it is left untouched,
  // and the popup must close all the same.
  ASSERT_TRUE(player->WaitUntil([&] { return Home("Body/Tour/Hints/Skip") != nullptr; }));
  player->Watch(1);
  Look("pet without a tour");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  OpenTheGame();
  player->Watch(3);
  EXPECT_FALSE(player->FindAll<PetWidgetPanel>().at(0)->ExpandedState()) << "it would lie over the reels";
}

// The server may say at the door from which level on there are pets, and what the player knows of them only later.
TEST_F(PetHomeTest, TeachesNothingTwice) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Right/Body/Toys");
  // Asks the model anew at each call, which matters because the client, and its model with it, is
  // started again in the loop.
  const auto knowsToys = [] { return ICasinoModel::Instance()->PetModel()->TutorialState().ToyMenuShown; };
  // The flag is looked at three times, with a new start between one look and the next: first after
  // the toys were opened, then twice when nobody has opened them again. Only a flag that was kept
  // beyond the client passes the later looks.
  for (int days = 0; days < 2; ++days) {
    EXPECT_TRUE(player->WaitUntil(knowsToys, 3)) << days;
    player->Watch(0.5f);
    Kill();
    // Has to be set before Start, because it changes the next answer to the login. No popups are
    // closed afterwards, as only the model is read.
    server.DistortNext("account/login/auto", "data.petFeatureUnlockLevel", "5");
    Start();
    EnterTheLobby();
  }
  EXPECT_TRUE(player->WaitUntil(knowsToys, 3));
}

// The news of a new pet can be put away. Then the others take power-ups as before.
TEST_F(PetHomeTest, ANewPetLeftInItsBasketKeepsNobodyWaiting) {
  // The level brings the news of another pet, which CloseAllPopups puts away without following it.
  // The power-up must then still get as far as its Active note.
  server.Give("PlayerLevel", 12);
  player->Watch(1);
  CloseAllPopups();
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Left/Body/Power");
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  AwaitTheNote("Activate", powerUps, "Tour");
  TouchIn(powerUps, "Page/Activate");
  AwaitTheNote("Active", powerUps, "Tour");
}

// Whatever becomes of the answer.
TEST_F(PetHomeTest, APowerUpIsShownAsItIs) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Left/Body/Power");
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  AwaitTheNote("Activate", powerUps, "Tour");
  // Has to come before the touch, as it spoils the next answer to an activation. The page must
  // find its way to the right state without that answer.
  server.DamageNextAnswer("pet/action/powerUp/activate");
  TouchIn(powerUps, "Page/Activate");
  // GoOn lies on the button while the power-up is paused, as the last check on the model confirms.
  const auto rests = [&] { return In(powerUps, "Page/Activate/GoOn") != nullptr; };
  EXPECT_TRUE(player->WaitUntil(rests, 12)) << "as nobody spins";
  TakeLog();  // it tells of the damage
  TouchIn(powerUps, "Tour/Anywhere");
  player->Watch(1);

  // A touch on this button switches between running and resting. Starting from a pause, one touch
  // gives running; if the second counted as well, it would be paused again and Rest would never
  // show.
  for (int tap = 0; tap < 2; ++tap) TouchIn(powerUps, "Page/Activate");  // as many do
  EXPECT_TRUE(player->WaitUntil([&] { return In(powerUps, "Page/Activate/Rest") != nullptr; }, 5));
  player->Watch(1);

  // The order makes the request get lost on its way: the server falls silent, the player touches,
  // the line breaks, and only then does the server speak again. The page has to end up with what
  // is true, without a second touch.
  server.SetSilent(true);
  TouchIn(powerUps, "Page/Activate");
  player->Watch(0.5f);
  server.DropConnections();
  player->Watch(1);
  server.SetSilent(false);
  EXPECT_TRUE(player->WaitUntil(rests, 40));
  EXPECT_TRUE(Pet().CurrentPowerUp->Paused);
}

// The server may bring it when the purchase is over.
TEST_F(PetHomeTest, CelebratesWhatWasBoughtWhereThePlayerHasBoughtIt) {
  // Otherwise the first visit to the power-ups would start their lesson, and the second
  // celebration would come in the midst of it.
  KnowThePowerUps();
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  // The loop runs the same award in two places: first in the home, then on the power-ups page that
  // the first round opens at its end. The id also serves as the request id, so the second message
  // isn't a repetition of the first.
  for (const char* id : {"at home", "among the power-ups"}) {
    SCOPED_TRACE(id);
    gameServer->ServerMessageEvent(FromJson(R"({"type": "EVENT", "command": "TriggerAwardSequencePresentationEvent",
        "requestId": ")" + std::string(id) + R"(", "data": {"deliverables": [{"type": "PetFood", "amount": 8}]}})"));
    EXPECT_TRUE(player->WaitFor("ItemCelebration_PetFood(Clone)", 3));
    // The celebration has to go away by itself before the player moves on.
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("ItemCelebration_PetFood(Clone)"); }));
    player->Watch(1);
    if (Home("Body/Left/Body/Power")) Touch("Body/Left/Body/Power");
    player->Watch(2);
  }
}

TEST_F(PetHomeTest, CelebratesOutsideWhatComesJustAsThePlayerLeaves) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  // The short tap leaves the popup still closing when the award arrives. The celebration must
  // neither be lost with the popup nor keep it open.
  ASSERT_TRUE(player->Tap("Close", 0.02f));
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(FromJson(R"({"type": "EVENT", "command": "TriggerAwardSequencePresentationEvent",
      "requestId": "late", "data": {"deliverables": [{"type": "PetFood", "amount": 8}]}})"));
  player->Watch(1);
  EXPECT_FALSE(player->Find("Popup_Pet(Clone)"));
  EXPECT_TRUE(player->Find("ItemCelebration_PetFood(Clone)"));
}

// He has come for time with a power-up, and still wants it when he has the diamonds.
TEST_F(PetHomeTest, SellsPowerUpsToWhoHasToBuyDiamondsFirst) {
  // Takes diamonds away, so that the tile chosen below costs more than is left and the dialog for
  // diamonds comes up.
  server.Give("Diamonds", -45);
  KnowThePowerUps();
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Left/Body/Power");
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  ASSERT_TRUE(player->WaitFor(powerUps));
  player->Watch(1);
  // The children count from zero, so this is the third entry of the menu. The third tile is taken
  // below in the same way.
  ASSERT_TRUE(player->Tap(*In(powerUps, "Menu")->Children()[2]));
  player->Watch(1);
  TouchIn(powerUps, "Page/Activate");
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*In(powerUps, "BuyPowerUp/Tiles")->Children()[2]));
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*player->Find("Bundles")->Children()[0]->Child("Buy")));
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Dialog_DiamondQuickPurchase(Clone)"); }));
  // Long enough for whatever follows the purchase to end. The list must have outlasted it, and the
  // same tile is then tapped again, this time with enough to pay for it.
  player->Watch(10);
  ASSERT_TRUE(In(powerUps, "BuyPowerUp")) << "the player is still shown what he has come for";
  ASSERT_TRUE(player->Tap(*In(powerUps, "BuyPowerUp/Tiles")->Children()[2]));
  player->Watch(8);
  EXPECT_FALSE(In(powerUps, "BuyPowerUp"));
}

// Goes through the tour from the first note to the last. Each note is awaited before the touch
// that answers it, because the next step opens only then. The way leads from love to food, to the
// power-ups, back home, to the store and home again.
TEST_F(PetHomeTest, IsShownToWhoeverIsNew) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Start");
  AwaitTheNote("Love1");
  Touch("Body/Left/Body/Love");
  StrokeItAsTheTourSays();
  AwaitTheNote("Food1");
  Touch("Body/Left/Body/Food");
  AwaitTheNote("Food3");  // one portion is enough
  Touch("Body/Tour/Click");
  AwaitTheNote("Power");

  Touch("Body/Left/Body/Power");
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  AwaitTheNote("Activate", powerUps, "Tour");
  TouchIn(powerUps, "Page/Activate");
  AwaitTheNote("Active", powerUps, "Tour");
  TouchIn(powerUps, "Tour/Anywhere");
  // Not asserted, unlike the touch before it: the first may already have put the note away, and
  // then there is nothing left to tap.
  player->Tap("Tour/Anywhere");  // as many do
  AwaitTheNote("Back", powerUps, "Tour");
  EXPECT_TRUE(Pet().CurrentPowerUp);
  const auto* const play = In(powerUps, "Pet/Return")->Get<Foundation::AnalyticButton>();
  // The button that leads from the power-ups back to playing must be off during the tour. Close is
  // the way on.
  EXPECT_FALSE(play->EnabledState()) << "he would miss the rest";
  TouchIn(powerUps, "Close");
  AwaitTheNote("Store");

  GoToThePresent();
  TouchIn(store, "Offers/PetOfferSheet(Clone)/Buy");
  // The wait is meant to run out: a stream of diamonds within that time would mean that the
  // present was charged.
  EXPECT_FALSE(player->WaitFor("Diamond_Stream(Clone)", 2)) << "it costs nothing";
  AwaitTheNote("CollectedHint", store, "");
  // The present is not only owned now but worn, which the two taps further down rely on.
  EXPECT_TRUE(Pet().CosmeticItemsData[0].Enabled);
  player->Tap("PetThing(Clone)");
  AwaitTheNote("CloseHint", store, "");
  TouchIn("Store_Default(Clone)", "Body/Close");
  AwaitTheNote("End");
  Touch("Body/Tour/Click");
  EXPECT_TRUE(player->WaitUntil([&] { return !Home("Body/Tour/End"); }));
  player->Watch(2);
  Look("pet tour over");
  EXPECT_FALSE(Home("Body/Previous")) << "there is nobody before the first";
  Touch("Body/Right/Body/Clothes");
  ASSERT_TRUE(player->WaitFor("PetThing(Clone)"));
  player->Watch(2);
  // A tap on an owned outfit switches it. It is worn at this point, so one tap takes it off; if
  // both counted, it would be on again and the check below would fail.
  for (int tap = 0; tap < 2; ++tap) player->Tap("PetThing(Clone)");  // as many do
  player->Watch(1);
  EXPECT_FALSE(Pet().CosmeticItemsData[0].Enabled);
  TouchIn("Store_Default(Clone)", "Body/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(store); }, 5));
  player->Watch(1);
  Touch("Body/Right/Body/Toys");
  EXPECT_TRUE(player->WaitUntil([&] { return Home("Body/Menus/Toys") != nullptr; }, 3));

  Kill();
  StartInTheLobby();
  VisitThePet();
  player->Watch(2);
  EXPECT_FALSE(Home("Body/Tour/Welcome")) << "the tour is offered once";
  Look("pet after the tour");
}

// Before he goes there, and again when he does.
TEST_F(PetHomeTest, IsShownThoughTheLineBreaksAtTheDoor) {
  // The line breaks twice, once in the lobby and once shortly after the tap that opens the home.
  // The welcome must still appear within the wait of AwaitTheNote.
  server.DropConnections();
  player->Watch(3);
  ASSERT_TRUE(player->Tap("Footer_Pet(Clone)"));
  player->Watch(1);
  server.DropConnections();
  AwaitTheNote("Welcome");
}

// The store lets nobody go without it.
TEST_F(PetHomeTest, APresentThatIsRefusedKeepsNobodyInTheStore) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  GoToThePresent();
  // Set only now, so that it meets the purchase of the present and nothing before it.
  // GoToThePresent has just shown that the store could not be closed; after the refusal it must be
  // possible.
  server.RefuseNext("ecommerce/ingame/purchase");
  TouchIn(store, "Offers/PetOfferSheet(Clone)/Buy");
  player->Watch(3);
  TouchIn("Store_Default(Clone)", "Body/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(store); }, 5));
  player->Watch(1);
  Look("pet without a present");
}

// The server may have no present for the first pet.
TEST_F(PetHomeTest, NobodyHasToBuyAnOutfit) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  // Puts an inventory in place that holds a single outfit for 20 diamonds and nothing for free. It
  // has to arrive before the store is opened, so that the lesson starts from it.
  gameServer->ServerMessageEvent(FromJson(R"({"type": "UPDATE", "command": "StoreInventoryUpdate", "data": {"petStore":
      {"tabs": {"PetCosmetic": {"tab": "PetCosmetic", "inventory": [{"id": "pet_CosmeticBowTie|%petId%|%productId%",
        "productId": "CosmeticBowTie", "storeId": "", "deliverables": {"PetCosmetic": {"amount": 1}},
        "priceList": {"Diamonds": {"currency": "Diamonds", "amount": 20}}}]}}}}})"));
  Touch("Body/Right/Body/Clothes");
  AwaitTheNote("OutfitHint", store, "");
  // Looking at the outfit is enough. The store must close afterwards though nothing was bought.
  player->Tap("PetThing(Clone)");
  player->Watch(1);
  Look("pet outfit that costs");
  TouchIn("Store_Default(Clone)", "Body/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(store); }, 5));
}

TEST_F(PetHomeTest, IsLeftStepByStepByTheBackKey) {
  // Keeps the lesson on power-ups out of the way, as the back key is to close the sheets there and
  // not meet a note.
  KnowThePowerUps();
  VisitThePet();
  ASSERT_TRUE(Home("Body/Tour/Welcome"));
  // The first step back ends only the welcome: the popup stays, and its buttons come up.
  player->GoBack();
  ASSERT_TRUE(player->WaitUntil([&] { return Home("Body/Top/Body/Settings") && !Home("Body/Tour/Welcome"); }, 5));
  // The first entry is spelled out as a pair because the type of the list is deduced from it; the
  // others can then be written in braces alone.
  for (const auto& [button, opened] : {std::pair("Body/Top/Body/Settings", "Body/Settings"),
                                       {"Body/Right/Body/Toys", "Body/Menus/Toys"},
                                       {"Body/Top/Body/Info", "Help"}}) {
    player->Watch(1);
    Touch(button);
    EXPECT_TRUE(player->WaitUntil([&] { return Home(opened) != nullptr; }, 3)) << opened;
    player->Watch(1);
    player->GoBack();
    EXPECT_TRUE(player->WaitUntil([&] { return !Home(opened); }, 3)) << opened;
  }
  // Expects the sheet to be open already. One step back must close it and nothing more, so the
  // popup beneath is looked for again after a pause, when a popup that was closing as well would
  // be gone.
  const auto closesOnly = [&](const std::string& popup, const std::string& offer) {
    player->Watch(1);
    EXPECT_TRUE(In(popup, offer)) << offer;
    player->GoBack();
    EXPECT_TRUE(player->WaitUntil([&] { return !In(popup, offer); }, 3)) << offer;
    player->Watch(1);
    EXPECT_TRUE(player->Find(popup)) << offer;
  };
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  Touch("Body/Left/Body/Power");
  player->Watch(2);
  TouchIn(powerUps, "Page/LevelUp");
  closesOnly(powerUps, "BuyExperience");
  // With its sheet gone, the next step back closes the popup itself. The store further down
  // follows the same order.
  player->GoBack();
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(powerUps); }, 3));
  player->Watch(1);
  Touch("Body/Right/Body/Store");
  ASSERT_TRUE(player->WaitFor(store));
  player->Watch(1);
  TouchIn(store, "Menu/Perks");
  player->Watch(1);
  player->Tap("PetPerkThing(Clone)");
  closesOnly(store, "Offers/PetOfferSheet(Clone)");
  player->GoBack();
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(store); }, 3));
  player->Watch(1);
  // The home must have stayed open under all of this, and only the last step back leaves it.
  EXPECT_TRUE(Home("Body"));
  player->GoBack();
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Pet(Clone)"); }, 3));
}

// The player has cared for it beside the games already.
TEST_F(PetHomeTest, ShowsAPetThatHasAllItNeeds) {
  using Integration::INetworkManager;
  INetworkManager::Send(Integration::PetActionFeedRequest("Maple"));
  // One meal and two strokes are sent without the popup, before the player goes there. That is why
  // the tour goes from Love1 straight to Love3 here, with no stroking asked for in between.
  for (int times = 0; times < 2; ++times) INetworkManager::Send(Integration::PetActionLoveRequest("Maple"));
  VisitThePet();
  Touch("Body/Tour/Welcome/Start");
  AwaitTheNote("Love1");
  Touch("Body/Left/Body/Love");
  AwaitTheNote("Love3");
  Touch("Body/Tour/Click");
  AwaitTheNote("Food1");
  Touch("Body/Left/Body/Food");
  AwaitTheNote("Food3");
  Touch("Body/Tour/Click");
  AwaitTheNote("Power");
  Touch("Body/Top/Body/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_Pet(Clone)"); }, 3)) << "nobody has to see it all";
}

// He comes for the first time two days later, and has given all the food away.
TEST_F(PetHomeTest, ShowsAPetThatIsAsleep) {
  // Takes the three portions that the pet starts with, so there is nothing left to feed it.
  server.Give("PetFood", -3);
  server.PassTime(48 * 60 * 60);
  const auto isWelcome = [&] { return Home("Body/Tour/Welcome") != nullptr; };
  // VisitThePet would not do, as news may lie over the button after two days. Each round waits for
  // the welcome, then puts one piece of news aside, and taps the button only if there was none.
  // Thirty rounds are the limit.
  for (int news = 0; news < 30 && !player->WaitUntil(isWelcome, 2); ++news) {
    if (!Practice::PutsAside(*player)) player->Tap("Footer_Pet(Clone)");
  }
  Touch("Body/Tour/Welcome/Start");
  AwaitTheNote("Love1");
  Touch("Body/Left/Body/Love");
  player->Watch(1);
  Look("pet tour asleep");
  // Love asked for during sleep does not help the tour on; the whistle has to wake the pet before
  // the stroking can begin. With no food left, Power then follows directly on Love3.
  Touch("Body/Left/Body/Whistle");
  StrokeItAsTheTourSays();
  AwaitTheNote("Power");
}

// Whoever knows his way about there is still told what it needs.
TEST_F(PetHomeTest, SaysThatItIsHungry) {
  // Sets fewer flags than KnowItsHome: the tooltips of the session stay unseen, for a hint about
  // food is what is awaited here.
  PetTutorialStateData seen = ICasinoModel::Instance()->PetModel()->TutorialState();
  seen.PetPopupTutorialSequenceSkipped = seen.PetStoreCosmeticsPageShown = seen.PetPopupCarouselTooltipShown = true;
  seen.ToyMenuShown = seen.TrickMenuShown = true;
  ICasinoModel::Instance()->PetModel()->UpdateTutorialStateData(seen, false);
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  // Brings the food down to 4 percent before the visit, so that the pet is already hungry when the
  // home opens.
  gameServer->ServerMessageEvent(FromJson(R"({"type": "UPDATE", "command": "PetCarouselUpdate", "data": {"pets": [
      {"petId": "Maple", "resources": {"food": {"balancePercent": 4, "depletionRate": 8}}}]}})"));
  VisitThePet();
  AwaitTheNote("Food", "Popup_Pet(Clone)", "Body/Tour/Hints");
}

TEST_F(PetHomeTest, OneThatMovesInComesOutAlsoWhenThatIsToldLate) {
  KnowItsHome();
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  // Only the unlocking is told here, nothing about the status. The pet must therefore still be
  // shown as locked when the home opens.
  gameServer->ServerMessageEvent(
      FromJson(R"({"type": "EVENT", "command": "TriggerPetUnlocked", "data": {"petId": "Bubbles"}})"));
  ASSERT_TRUE(player->WaitFor("Popup_Onboarding_AdditionalPet(Clone)", 10));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_Onboarding_AdditionalPet(Clone)/Button"));
  ASSERT_TRUE(player->WaitFor("Pet_Bubbles_Locked(Clone)", 10));
  player->Watch(6);
  // The status follows late, with the locked pet already on the screen. The playable one must then
  // take its place without the player leaving.
  gameServer->ServerMessageEvent(FromJson(
      R"({"type": "UPDATE", "command": "PetCarouselUpdate", "data": {"pets": [{"petId": "Bubbles", "status": "Playable"}]}})"));
  EXPECT_TRUE(player->WaitFor("Pet_Bubbles_Animator(Clone)", 10));
}

TEST_F(PetHomeTest, OthersWaitForThePlayer) {
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Next");
  player->Watch(3);
  SceneObject* const other = player->Find("Pet_Bubbles_Locked(Clone)");
  // The lock is searched below the other pet only, so that the tap can't land on something else of
  // that name.
  ASSERT_TRUE(other && player->Tap(*player->Find(*other, "Lock")));
  player->Watch(0.7f);
  EXPECT_TRUE(Home("Body/Top/Body/Active/Next")) << "when it comes";
  Look("pet locked");
  // A pet that isn't there yet can't be fed, so its buttons are missing.
  EXPECT_FALSE(Home("Body/Left/Body/Food"));
  player->Watch(5);
  Touch("Body/Top/Body/Active");
  player->Watch(1);
  // The second in the list, the locked one. Choosing it must say when it comes and not make it the
  // companion.
  ASSERT_TRUE(player->Tap(*Home("Body/Choice/Pets")->Children()[1]));
  player->Watch(0.7f);
  EXPECT_TRUE(Home("Body/Top/Body/Active/Next")) << "also among those to choose from";
  Touch("Body/Previous");
  player->Watch(1);
  // Looks below the object kept from before: once the player has gone back, the other pet's lock
  // may not be left standing over his own.
  EXPECT_FALSE(player->Find(*other, "Lock")) << "over the player's own pet";
  Touch("Body/Top/Body/Close");
  player->Watch(2);

  // The level that brings the second pet. Its news may lie behind others, which CloseUntil clears
  // away.
  server.Give("PlayerLevel", 10);
  ASSERT_TRUE(CloseUntil("Popup_Onboarding_AdditionalPet(Clone)"));
  player->Watch(1);
  Look("pet new");
  player->Tap("Button");
  ASSERT_TRUE(player->WaitFor("Popup_Pet(Clone)"));
  player->Watch(1);
  Look("pet comes");
  EXPECT_EQ(Pet().Id, "Maple") << "until he has chosen the other";
  EXPECT_TRUE(player->WaitUntil([&] { return player->Find("Pet_Bubbles_Animator(Clone)") != nullptr; }));
  player->Watch(3);
  Look("pet came");

  // The first pet is led to a present in the store, and nobody leaves before he has it. Another one is not.
  Integration::INetworkManager::Send(Integration::PetActionActivateRequest("Maple"));
  // Makes the first pet the companion again and waits for the model and the screen to agree, so
  // that Next leads to the second one. Its store must then close at once, with no present taken.
  ASSERT_TRUE(player->WaitUntil([&] { return Pet().Id == "Maple" && Home("Body/Next"); }));
  player->Watch(1);
  Touch("Body/Next");
  player->Watch(2);
  Touch("Body/Right/Body/Clothes");
  ASSERT_TRUE(player->WaitFor("StoreSection_Pet(Clone)"));
  player->Watch(1);
  TouchIn("Store_Default(Clone)", "Body/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("StoreSection_Pet(Clone)"); }, 5));
}

// The first pet has a present for him, and lets him go when he has it. Beside another one he would wait in vain.
TEST_F(PetHomeTest, StaysWithThePetThatHasAPresent) {
  server.Give("PlayerLevel", 10);
  CloseAllPopups();
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Right/Body/Clothes");
  AwaitTheNote("OutfitHint", store, "");
  // During the lesson this button must have no effect: the name stays Maple. The same touch after
  // the present is collected has to lead to Bubbles.
  TouchIn(store, "Home/Select/Right");
  player->Watch(1);
  Look("pet store lesson");
  EXPECT_EQ(In(store, "Home/Name")->GetBelow<Label>()->text, "Maple");
  // One tap for each of the two hints, after which the offer sheet is open.
  for (int taps = 0; taps < 2; ++taps) {
    player->Tap("PetThing(Clone)");
    player->Watch(1);
  }
  TouchIn(store, "Offers/PetOfferSheet(Clone)/Buy");
  AwaitTheNote("CollectedHint", store, "");
  player->Tap("PetThing(Clone)");
  player->Watch(1);
  TouchIn(store, "Home/Select/Right");
  player->Watch(1);
  EXPECT_EQ(In(store, "Home/Name")->GetBelow<Label>()->text, "Bubbles");
  TouchIn("Store_Default(Clone)", "Body/Close");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(store); }, 5));
}

// The whistle calls only the one that the player has with him.
TEST_F(PetHomeTest, OneThatSleepsAtHomeHasToComeAlongToBeWoken) {
  server.Give("PlayerLevel", 10);
  CloseAllPopups();
  // The order matters: Maple is the companion while the two days pass and falls asleep, and only
  // then does Bubbles take over. So the sleeper is not the one who is with the player.
  Integration::INetworkManager::Send(Integration::PetActionActivateRequest("Maple"));
  player->Watch(1);
  server.PassTime(48 * 60 * 60);
  player->Watch(3);
  CloseAllPopups();
  Integration::INetworkManager::Send(Integration::PetActionActivateRequest("Bubbles"));
  player->Watch(1);
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Previous");
  player->Watch(10);
  const auto hint = [&] { return Home("Body/Top/Body/Active/New") != nullptr; };
  Touch("Body/Touch");  // he has read who is with him
  player->Watch(1);
  // The hint has to be gone before the whistle is touched, or its appearance afterwards would
  // prove nothing.
  ASSERT_FALSE(hint());
  Touch("Body/Left/Body/Whistle");
  player->Watch(1);
  Look("pet asleep at home");
  EXPECT_TRUE(hint()) << "where he can take it along";
}

TEST_F(PetHomeTest, EachHasPerksOfItsOwn) {
  server.Give("PlayerLevel", 10);
  server.Give("Diamonds", 100);
  CloseAllPopups();
  Integration::INetworkManager::Send(Integration::PetActionActivateRequest("Maple"));
  const auto pets = ICasinoModel::Instance()->PetModel();
  // Reads the first perk of the given pet anew at each call, so that the checks after a purchase
  // or a tap see the present state.
  const auto dish = [&](const char* pet) { return pets->GetPetDataById(pet).PerkItemsData.at(0); };
  EXPECT_NE(dish("Maple").Description.find("30 days"), std::string::npos) << "and not for ever";
  for (const char* pet : {"Maple", "Bubbles"}) {
    // The product is asked for with the pet's id: the same dish is bought once for Maple and once
    // for Bubbles.
    const ProductData product = *pets->GetPetItemPurchaseProductData(pet, dish(pet));
    Integration::INetworkManager::Send(Integration::InGamePurchaseRequest(product.ProductId));
  }
  player->Watch(1);
  CloseAllPopups();
  TakeLog();  // no button was pressed from which diamonds could fly
  EXPECT_TRUE(dish("Maple").Enabled && dish("Bubbles").Enabled);
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Next");
  player->Watch(3);
  // The dish is in use after the purchase, so one tap puts it away and a second that counted would
  // bring it back. Maple's dish must not follow it.
  for (int tap = 0; tap < 2; ++tap) ASSERT_TRUE(player->Tap("Pet_Bubbles_Perk_FoodDish(Clone)"));  // as many do
  player->Watch(1);
  EXPECT_TRUE(dish("Maple").Enabled && !dish("Bubbles").Enabled);
}

// Each further purchase would be for the companion otherwise.
TEST_F(PetHomeTest, GoesOnWithThePetThatSomethingWasBoughtFor) {
  server.Give("PlayerLevel", 10);
  server.Give("Diamonds", 500);
  KnowThePowerUps();
  CloseAllPopups();
  // Maple is the companion while the player shops for Bubbles. If the store or the power-ups fell
  // back on the companion, the names checked below would change.
  Integration::INetworkManager::Send(Integration::PetActionActivateRequest("Maple"));
  VisitThePet();
  Touch("Body/Tour/Welcome/Skip");
  player->Watch(1);
  Touch("Body/Next");
  player->Watch(2);
  Touch("Body/Right/Body/Clothes");
  ASSERT_TRUE(player->WaitFor(store));
  player->Watch(1);
  const auto name = [&] { return In(store, "Home/Name")->GetBelow<Label>()->text; };
  ASSERT_EQ(name(), "Bubbles");
  ASSERT_TRUE(player->Tap("PetThing(Clone)"));
  player->Watch(1);
  TouchIn(store, "Offers/PetOfferSheet(Clone)/Buy");
  player->Watch(4);
  player->Tap("Collect");
  player->Watch(2);
  Look("pet store for another");
  EXPECT_EQ(name(), "Bubbles");
  // Goes to the diamonds and back, since returning to the tab must not choose the pet anew.
  for (const char* tab : {"DiamondTab", "PetTab"}) {
    TouchIn("Store_Default(Clone)", std::string("Body/Tabs/") + tab);
    player->Watch(1);
  }
  EXPECT_EQ(name(), "Bubbles");
  TouchIn("Store_Default(Clone)", "Body/Close");
  player->Watch(3);

  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  Touch("Body/Left/Body/Power");
  ASSERT_TRUE(player->WaitFor(powerUps));
  player->Watch(2);
  TouchIn(powerUps, "Page/LevelUp");
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*In(powerUps, "BuyExperience/Tiles")->Children()[2]));
  player->Watch(8);
  // Buying experience must leave the page with the pet it was bought for, as the outfit did in the
  // store.
  EXPECT_EQ(In(powerUps, "Pet/Name")->GetBelow<Label>()->text, "Bubbles");
}

TEST_F(PetHomeTest, WatchesTheReelsFromTheDash) {
  OpenTheGame();
  player->Watch(3);
  EXPECT_FALSE(IsOnTheDash()) << "it has gone over into its panel";
  // Switching snooze on and off again must not put a second pet on the dash while the panel is
  // still open.
  for (const bool snoozes : {true, false}) {
    ICasinoModel::Instance()->PetModel()->UpdateSettingsData({.SnoozeModeActive = snoozes});
    player->Watch(1);
  }
  EXPECT_FALSE(IsOnTheDash()) << "there would be two";
  player->Tap("Hide");
  // Only when the panel is hidden does the pet move to the dash. The tap on it at the end must
  // lead the other way.
  EXPECT_TRUE(player->WaitUntil([&] { return IsOnTheDash(); }));
  for (int i = 0; i < 10; ++i) Spin("line");
  Look("pet on the dash");
  // The ten spins must leave exactly this much experience, and the client's balance has to agree
  // with the server's.
  EXPECT_EQ(Pet().CurrentPowerUpExperience, 40);
  ExpectTheBalanceOfTheServer();
  player->Tap("PetModule");
  EXPECT_TRUE(player->WaitUntil([&] { return !IsOnTheDash() && player->Find("Panel_Pet(Clone)"); }));
}

// A tap on a thing that it has is a wish; on another, a purchase.
TEST_F(PetHomeTest, PlaysWithWhatItHasAndWithWhatIsBought) {
  KnowItsHome();
  player->Watch(0.5f);
  VisitThePet();
  player->Watch(1);
  const auto* const pet = player->FindAll<PetAnimator>().at(0);
  // The first tile of each menu is a thing that the pet has, the second one still has to be
  // bought.
  for (const auto& [things, own] : {std::pair("Toys", "ToyBall"), {"Tricks", "TrickTwirl"}}) {
    SCOPED_TRACE(things);
    const std::string menu = std::string("Body/Menus/") + things;
    // Looks the tiles up again at each call and keeps none. The menu has to be open, because it is
    // used without a check.
    const auto tile = [&](size_t place) -> PetItemThumbnail& {
      return *Home(menu)->AllBelow<PetItemThumbnail>()[place];
    };
    Touch(std::string("Body/Right/Body/") + things);
    player->Watch(1);
    player->Tap(tile(0).Owner());
    // The name bound by the loop is copied into the lambda by hand, as C++17 does not let a lambda
    // capture a structured binding directly.
    EXPECT_TRUE(player->WaitUntil([&, own = own] { return pet->CurrentAnimation() == own; }, 3));
    player->Watch(6);
    player->Tap(tile(1).Owner());
    player->Watch(1);
    Touch("Body/Menus/BuyThing/Buy");
    // The menu is tested first, because tile would follow a null pointer while it is closed. Its
    // return and the unlocked tile together mean that the purchase is over.
    EXPECT_TRUE(player->WaitUntil([&] { return Home(menu) && tile(1).PetItemData.Unlocked; }, 15));
    player->Watch(1);
    Touch("Body/Touch");  // closes them
    player->Watch(1);
  }
  EXPECT_EQ(Player()->DiamondBalance(), 10);
}

TEST_F(PetHomeTest, SellsFoodToWhoHasNone) {
  // With the three portions gone, the Food button must open the offer where it would otherwise
  // feed the pet.
  server.Give("PetFood", -3);
  KnowItsHome();
  player->Watch(0.5f);
  VisitThePet();
  player->Watch(1);
  Touch("Body/Left/Body/Food");
  player->Watch(1);
  ASSERT_TRUE(Home("Body/Menus/BuyFood"));
  ASSERT_TRUE(player->Tap(*Home("Body/Menus/BuyFood/Tiles")->Children()[2]));
  // From none to three: the count in the model shows that the portions have arrived.
  EXPECT_TRUE(player->WaitUntil([] { return Pet().FoodData.AvailableCount == 3; }, 10));
}

// The pet is asleep again, and the player's own whistle still rests.
TEST_F(PetHomeTest, SellsAWhistleToWhoCannotWait) {
  server.PassTime(48 * 60 * 60);
  player->Watch(3);
  CloseAllPopups();
  KnowItsHome();
  player->Watch(0.5f);
  VisitThePet();
  player->Watch(6);
  // Uses up the player's own whistle, so that it rests when the pet falls asleep again.
  Touch("Body/Left/Body/Whistle");
  ASSERT_TRUE(player->WaitUntil([] { return Pet().Awake; }));
  player->Watch(2);
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  // Puts the pet back to sleep by a message, with food and love at 0, and not by letting time
  // pass, in which the whistle could recover.
  gameServer->ServerMessageEvent(FromJson(R"({"type": "UPDATE", "command": "PetCarouselUpdate", "data": {"pets": [
      {"petId": "Maple", "awake": false, "resources": {
        "food": {"balancePercent": 0, "depletionRate": 8}, "love": {"balancePercent": 0, "depletionRate": 8}}}]}})"));
  player->Watch(8);
  Touch("Body/Left/Body/Whistle");
  ASSERT_TRUE(player->WaitFor("Popup_SuperWhistleOffer(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_SuperWhistleOffer(Clone)/Button"));
  // The model must wake first, and the offer then has to close without another tap.
  EXPECT_TRUE(player->WaitUntil([] { return Pet().Awake; }, 15));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_SuperWhistleOffer(Clone)"); }, 5));
}

TEST_F(PetHomeTest, RaisesAPowerUpWithWhatThePetHasLearnt) {
  server.Give("Diamonds", 100);
  KnowItsHome();
  player->Watch(0.5f);
  VisitThePet();
  Touch("Body/Left/Body/Power");
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  ASSERT_TRUE(player->WaitFor(powerUps));
  player->Watch(2);
  TouchIn(powerUps, "Page/LevelUp");
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*In(powerUps, "BuyExperience/Tiles")->Children()[0]));
  // The experience has to be there before the same button is used again: without it the touch
  // opens the purchase, with it the level rises.
  ASSERT_TRUE(player->WaitUntil([] { return Pet().CurrentPowerUpExperience >= 1000; }, 10));
  player->Watch(10);
  // Kept from before the touch, so that the check asks for exactly one level more, whatever the
  // pet started with.
  const int level = Pet().PowerUpsData[0].Level;
  TouchIn(powerUps, "Page/LevelUp");
  player->Watch(0.7f);
  Look("pet power-up rises");
  EXPECT_TRUE(player->WaitUntil(
      [&] {
        // Both are needed: the level may rise in the model while the button is still held back by
        // the animation, and the player must be able to use it again.
        return Pet().PowerUpsData[0].Level == level + 1 &&
               In(powerUps, "Page/LevelUp")->Get<Foundation::AnalyticButton>()->EnabledState();
      },
      10));
}

// From a list, by a swipe, or with the power-up that it has.
TEST_F(PetHomeTest, ThePlayerChoosesWhoComesAlong) {
  server.Give("PlayerLevel", 10);
  CloseAllPopups();
  Integration::INetworkManager::Send(Integration::PetActionActivateRequest("Maple"));
  player->Watch(1);
  KnowItsHome();
  player->Watch(0.5f);
  VisitThePet();
  player->Watch(1);
  Touch("Body/Top/Body/Active");
  player->Watch(1);
  ASSERT_TRUE(player->Tap(*Home("Body/Choice/Pets")->Children()[1]));
  EXPECT_TRUE(player->WaitUntil([] { return Pet().Id == "Bubbles"; }, 5));
  player->Watch(3);
  // The swipe goes 250 to the right in ten steps of 25, from (667, 400) to (917, 400), and is
  // released where the last step ended. A frame runs after each step, so that the client sees a
  // movement and not a jump.
  const glm::vec2 middle = {667, 400};
  Input::Press(0, middle);
  for (int step = 1; step <= 10; ++step) {
    Input::Move(0, middle + glm::vec2(25 * step, 0));
    player->Frame();
  }
  Input::Release(0, middle + glm::vec2(250, 0));
  player->Watch(3);
  Touch("Body/Left/Body/Power");
  const std::string powerUps = "Popup_Pet_Progress(Clone)";
  ASSERT_TRUE(player->WaitFor(powerUps));
  player->Watch(2);
  TouchIn(powerUps, "Page/Activate");
  // Bubbles was the companion until now. That Maple is afterwards shows both that the swipe led to
  // her and that activating a power-up takes its pet along.
  EXPECT_TRUE(player->WaitUntil([] { return Pet().Id == "Maple" && Pet().CurrentPowerUp; }, 5));
  player->Watch(1);
  // Returning to the game closes the power-ups and the home beneath them in one step.
  TouchIn(powerUps, "Pet/Return");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find(powerUps) && !player->Find("Popup_Pet(Clone)"); }, 5));
}

// On its last day, and once more when it has gone.
TEST_F(PetHomeTest, SaysWhenAPerkRunsOut) {
  static constexpr double day = 24 * 60 * 60;
  const auto pets = ICasinoModel::Instance()->PetModel();
  const ProductData product = *pets->GetPetItemPurchaseProductData("Maple", Pet().PerkItemsData.at(0));
  Integration::INetworkManager::Send(Integration::InGamePurchaseRequest(product.ProductId));
  player->Watch(1);
  CloseAllPopups();
  TakeLog();  // no button was pressed from which diamonds could fly
  // The perk lasts 30 days, so after 29.5 it has half a day left and is on its last.
  server.PassTime(29.5 * day);
  player->Watch(3);
  CloseAllPopups();
  KnowItsHome();
  player->Watch(0.5f);
  VisitThePet();
  const auto isOffered = [&] { return Home("Body/Menus/BuyThing") != nullptr; };
  EXPECT_TRUE(player->WaitUntil(isOffered, 10));
  player->Watch(1);
  Look("pet perk runs out");
  player->GoBack();
  player->Watch(2);
  // The offer has to be gone here, or the wait below would be content with the first one.
  EXPECT_FALSE(isOffered());
  // Together 30.5 days, half a day beyond the end. The offer must come once more while the home
  // stays open, and the perk must no longer be in use.
  server.PassTime(day);
  EXPECT_TRUE(player->WaitUntil(isOffered, 10));
  EXPECT_FALSE(Pet().PerkItemsData.at(0).Enabled);
}

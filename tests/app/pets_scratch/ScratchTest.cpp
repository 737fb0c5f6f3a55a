/*
 * Drives the app through the screens for pets and leaves printed lines and pictures to be judged
 * by eye, with few assertions. The constructor brings each test into the lobby with its popups
 * closed, and PetsScratch3 goes on from there into the game. Tests change the player's holdings
 * through the server and use Hear for messages that the app gets unasked, then tap their way with
 * Touch or the player. Offers and Menu print what is on sale at that moment. Nearly every step is
 * followed by a Watch, because the app needs frames to show its effect before the next step.
 */
#include "FromJson.h"
#include "app/AppTest.h"
#include "casino/features/pets/animator/PetAnimator.h"
#include "casino/features/pets/common/PetMenu.h"
#include "casino/features/pets/store/CasinoStoreThumbnailPet.h"
#include "casino/model/features/IPetModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetRequest.h"
#include "practice/server/Json.h"

using namespace Vorq::Casino;
using Practice::Json;

class PetsScratch : public AppTest {
 protected:
  PetsScratch() {
    Start();
    EnterTheLobby();
    CloseAllPopups();
  }
  // Gives a copy, so it has to be called again after each Watch to see what has changed.
  static PetData Pet() { return ICasinoModel::Instance()->PetModel()->CurrentPetData(); }
  // Raises the event on the app's own proxy, so the message comes in without any request before
  // it. It does not touch the holdings of the test's server, which is why some tests call
  // server.Give first.
  static void Hear(const std::string& message) {
    const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
    gameServer->ServerMessageEvent(FromJson(message));
  }
  static Json Product(const std::string& id, const std::string& key, int price, const char* goods, int amount) {
    return {{"id", id}, {"productId", key}, {"storeId", ""},
            {"priceList", {{"Diamonds", {{"currency", "Diamonds"}, {"amount", price}}}}},
            {"deliverables", {{goods, {{"amount", amount}}}}}};
  }
  // Everything in the shop costs 1 more diamond than a unit, and is another product.
  void Sale() {
    Json tabs = Json::Object();
    const auto tab = [&](const char* name, std::vector<Json> products) {
      tabs[name] = Json{{"tab", name}, {"inventory", products}};
    };
    // The prices run from 1 to 8 and none comes twice, so a printed price tells which product it
    // belongs to.
    tab("PetFood", {Product("pet_food_8", "pet_food_8", 1, "PetFood", 8), Product("pet_food_3", "pet_food_3", 2, "PetFood", 3)});
    // The parts between percent signs are sent as they stand. Nothing here fills them in.
    tab("PetPowerUp", {Product("pet_powerup_4|%powerUpType%", "pet_powerup_4", 3, "PetPowerUp", 4)});
    tab("PetXP", {Product("pet_xp_80|%petId%", "pet_xp_80", 4, "PetXP", 80)});
    // The toy is sold under an id that names the trick TrickFlip, while its productId is
    // ToyPinwheel. The trick itself is another product, at 6 instead of 5.
    tab("PetToy", {Product("pet_TrickFlip|%petId%|TrickFlip", "ToyPinwheel", 5, "PetToy", 1)});
    tab("PetTrick", {Product("pet_TrickFlip|%petId%|%productId%", "TrickFlip", 6, "PetTrick", 1)});
    tab("PetCosmetic", {Product("pet_CosmeticCrown|%petId%|%productId%", "CosmeticCrown", 7, "PetCosmetic", 1)});
    tab("PetPerk", {Product("pet_FoodDish|%petId%|%productId%", "FoodDish", 8, "PetPerk", 1)});
    Json message = {{"command", "StoreInventoryUpdate"}, {"type", "UPDATE"},
                    {"data", {{"petStore", {{"defaultTab", "PetFood"}, {"isSaleOn", true}, {"tabs", tabs}}}}}};
    Hear(message.Write());
  }
  // Lists each visible tile as product=price and passes over those without product data, so an
  // empty list means that nothing visible had a price.
  std::string Offers(const char* where) {
    std::string all;
    for (auto* tile : player->FindAll<PetResourceThumbnail>()) {
      if (tile->Owner().ActiveInScene() && tile->ProductData()) all += tile->ProductData()->ProductId + "=" + tile->ProductData()->Price + " ";
    }
    std::printf("%s: %s\n", where, all.c_str());
    return all;
  }
  // An empty list means that no purchase menu is open, which is how the tests tell whether a tap
  // has closed one.
  std::string Menu(const char* where) {
    std::string all;
    for (auto* menu : player->FindAll<PetItemPurchaseMenu>()) {
      if (menu->ShownOrShowing()) all += menu->CurrentItem().Id + "=" + menu->CurrentItem().Price + " ";
    }
    std::printf("%s: %s\n", where, all.c_str());
    return all;
  }
  // For "A/B/C" it looks for A anywhere, then for B among the children of A and for C among those
  // of B. One name that is not found makes the rest null, and so does a last object that is not
  // active in the scene.
  SceneObject* In(const std::string& path) {
    std::stringstream names(path);
    SceneObject* found = nullptr;
    bool first = true;
    for (std::string name; std::getline(names, name, '/'); first = false) {
      found = first ? player->Find(name) : found ? found->Child(name) : nullptr;
    }
    return found && found->ActiveInScene() ? found : nullptr;
  }
  // Waits up to ten seconds for the path. A failed ASSERT leaves only this method, so the test
  // itself goes on with its next line.
  void Touch(const std::string& path) {
    player->WaitUntil([&] { return In(path) != nullptr; }, 10);
    // The result of the wait is not used, so the path is looked up again here before it is
    // dereferenced.
    ASSERT_TRUE(In(path)) << path;
    ASSERT_TRUE(player->Tap(*In(path))) << path;
    player->Watch(1.2f);
  }
  // Goes from the lobby into the pets' popup and skips the tour. The Skip button must appear, or
  // Touch fails after its ten seconds.
  void Visit() {
    ASSERT_TRUE(player->Tap("Footer_Pet(Clone)"));
    ASSERT_TRUE(player->WaitFor("Popup_Pet(Clone)"));
    Touch("Popup_Pet(Clone)/Body/Tour/Welcome/Skip");
    player->Watch(12);
  }
};

// home open while a sale begins
TEST_F(PetsScratch, SaleAtHome) {
  server.Give("PetFood", -3);
  server.Give("Diamonds", 200);
  player->Watch(1);
  CloseAllPopups();
  Visit();
  // The popup is already open. From now on food costs 1 or 2 and the toy 5, so the printed prices
  // tell whether the popup has taken up the news.
  Sale();
  player->Watch(0.5f);
  Touch("Popup_Pet(Clone)/Body/Left/Body/Food");
  Offers("home food");
  Look("scratch home food");
  Touch("Popup_Pet(Clone)/Body/Touch");
  Touch("Popup_Pet(Clone)/Body/Right/Body/Toys");
  // Tiles are told apart by their item. If none fits, nothing is tapped and Menu prints an empty
  // list.
  for (auto* tile : player->FindAll<PetItemThumbnail>()) {
    if (tile->Owner().ActiveInScene() && tile->PetItemData.Id == "ToyPinwheel") player->Tap(tile->Owner());
  }
  player->Watch(1);
  Menu("home toy");
  Look("scratch home toy");
}

// the store open while a sale begins
TEST_F(PetsScratch, SaleInStore) {
  server.Give("Diamonds", 200);
  Visit();
  Touch("Popup_Pet(Clone)/Body/Right/Body/Clothes");
  player->Watch(2);
  // take the present
  for (int i = 0; i < 3; ++i) { player->Tap("PetThing(Clone)"); player->Watch(1); }
  // The offer need not be there. Touch alone would wait for it and then fail the test.
  if (In("StoreSection_Pet(Clone)/Offers/PetOfferSheet(Clone)/Buy")) Touch("StoreSection_Pet(Clone)/Offers/PetOfferSheet(Clone)/Buy");
  player->Watch(8);
  for (int i = 0; i < 3; ++i) { player->Tap("PetThing(Clone)"); player->Watch(1); }
  Look("scratch store before");
  Sale();
  player->Watch(1);
  Look("scratch store sale");
  std::string tiles;
  // Tiles out of sight are listed as well, unlike in the list after the page of toys was opened.
  for (auto* tile : player->FindAll<CasinoStoreThumbnailPet>()) tiles += tile->PetItemData.Id + "/" + tile->ProductData().ProductId + "=" + tile->ProductData().Price + " ";
  std::printf("tiles: %s\n", tiles.c_str());
  // Searches for the tab only below the pets' section, which must be open by then. A tab that
  // cannot be tapped is printed as 0 and does not fail the test.
  const auto openPage = [&](const char* name) {
    SceneObject* const tab = player->Find(*player->Find("StoreSection_Pet(Clone)"), name);
    const bool ok = tab && player->Tap(*tab);
    std::printf("tab %s %d\n", name, ok);
    player->Watch(1);
  };
  player->Watch(6);
  openPage("Toys");
  tiles.clear();
  for (auto* tile : player->FindAll<CasinoStoreThumbnailPet>()) {
    if (!tile->Owner().ActiveInScene()) continue;
    tiles += tile->PetItemData.Id + "/" + tile->ProductData().ProductId + "=" + tile->ProductData().Price + " ";
    if (tile->PetItemData.Id == "ToyPinwheel") player->Tap(tile->Owner());
  }
  std::printf("tiles: %s\n", tiles.c_str());
  player->Watch(1);
  Menu("store toy");
  Look("scratch store toy");
  // Read before Buy is tapped, so that the fall in the balance is what was paid: 5, if the sale's
  // price for the toy holds.
  const auto before = Player()->DiamondBalance();
  for (auto* menu : player->FindAll<PetItemPurchaseMenu>()) {
    if (menu->ShownOrShowing()) player->Tap(*menu->Owner().Child("Buy"));
  }
  player->Watch(8);
  Look("scratch store bought");
  std::printf("paid %lld, toy %d trick %d\n", static_cast<long long>(before - Player()->DiamondBalance()), Pet().ToyItemsData[1].Unlocked, Pet().TrickItemsData[1].Unlocked);
}

// A refused purchase in the pets' store
TEST_F(PetsScratch, Refused) {
  server.Give("Diamonds", 200);
  PetTutorialStateData tour = ICasinoModel::Instance()->PetModel()->TutorialState();
  // The whole state is read, changed and handed back, so the other flags keep their values.
  tour.FreeItemCollected = true;
  ICasinoModel::Instance()->PetModel()->UpdateTutorialStateData(tour, true);
  Visit();
  Touch("Popup_Pet(Clone)/Body/Right/Body/Clothes");
  player->Watch(2);
  for (int i = 0; i < 3; ++i) { player->Tap("PetThing(Clone)"); player->Watch(1); }
  Look("scratch refuse 0");
  player->Tap(*player->Find(*player->Find("StoreSection_Pet(Clone)"), "Toys"));
  player->Watch(1);
  const auto open = [&](const char* id) {
    for (auto* tile : player->FindAll<CasinoStoreThumbnailPet>()) {
      if (tile->Owner().ActiveInScene() && tile->PetItemData.Id == id) player->Tap(tile->Owner());
    }
    player->Watch(1);
  };
  open("ToyPinwheel");
  Menu("before");
  // Comes after the menu was opened and right before Buy, so that the refusal meets this purchase
  // and the menu is already there to react to it.
  server.RefuseNext("ecommerce/ingame/purchase");
  for (auto* menu : player->FindAll<PetItemPurchaseMenu>()) {
    if (menu->ShownOrShowing()) player->Tap(*menu->Owner().Child("Buy"));
  }
  player->Watch(4);
  Menu("refused");
  Look("scratch refuse 1");
  // The menu is printed before the refusal, after it and after this tap, which shows at which step
  // it closes.
  player->Tap(*In("StoreSection_Pet(Clone)/Home"));
  player->Watch(2);
  Menu("tapped beside");
  Look("scratch refuse 2");
}

// two presents at once
TEST_F(PetsScratch, TwoPresents) {
  for (const char* n : {"2", "3"}) {
    // The number is kept as text because it also goes into the message. The server gets the
    // power-ups first, then the app hears of them. No Watch lies between the two rounds, so the
    // second present is announced before the first is dealt with.
    server.Give("PetPowerUp", std::atoi(n));
    Hear(R"({ "command": "TriggerPetResourceAllocation", "type": "EVENT", "requestId": "1", "data": { "assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": )" + std::string(n) + " } }");
  }
  for (int i = 0; i < 2; ++i) {
    const bool is = player->WaitFor("Popup_PowerUpSelect(Clone)", 5);
    player->Watch(1);
    std::printf("present %d: %d\n", i, is);
    // Without a further popup the loop ends, and the total is still printed.
    if (!is) break;
    Look("scratch present " + std::to_string(i));
    player->Tap("Evenly");
    player->Watch(0.5f);
    player->Tap("Share");
    player->Watch(3);
  }
  // With 3 at the start and presents of 2 and 3, the sum is 8 when nothing gets lost.
  int total = 0;
  for (const auto& p : Pet().PowerUpsData) total += p.AvailableCount;
  std::printf("power-ups %d (had 3)\n", total);
}

// A login that says from which level on there are pets
class PetsScratch2 : public PetsScratch, public testing::WithParamInterface<const char*> {};
// The parameter is the request whose answer gets the additional level. The tutorial flags are set,
// the app is ended and started twice, and each run prints the flags, so a lost one shows as 0.
TEST_P(PetsScratch2, LoginKeepsTutorial) {
  const auto pets = [] { return ICasinoModel::Instance()->PetModel(); };
  PetTutorialStateData tour = pets()->TutorialState();
  tour.ToyMenuShown = tour.TrickMenuShown = tour.FirstPowerUpActivated = tour.PetPopupTutorialSequenceStarted = tour.PetStoreCosmeticsPageShown = true;
  pets()->UpdateTutorialStateData(tour, true);
  player->Watch(1);
  Kill();
  // Called once and before the loop, while the app is not running, so that the login of the first
  // start is the one to meet it.
  server.DistortNext(GetParam(), "data.petFeatureUnlockLevel", "5");
  for (int i = 0; i < 2; ++i) {
    Start();
    EnterTheLobby();
    player->Watch(2);
    const auto s = pets()->TutorialState();
    std::printf("%s run %d: toy %d trick %d first %d started %d skipped %d cosmetics %d\n", GetParam(), i, s.ToyMenuShown, s.TrickMenuShown, s.FirstPowerUpActivated, s.PetPopupTutorialSequenceStarted, s.PetPopupTutorialSequenceSkipped, s.PetStoreCosmeticsPageShown);
    // Each round has to end the app, as the next one begins with Start.
    Kill();
  }
  TakeLog();
}
INSTANTIATE_TEST_SUITE_P(All, PetsScratch2, testing::Values("account/login/auto", "account/login/guest"));

// Continues where the constructor of PetsScratch ends, in the lobby. Tests may begin once the
// panel for the pet is there and the small icon is gone.
class PetsScratch3 : public PetsScratch {
 protected:
  PetsScratch3() {
    OpenTheGame();
    player->WaitUntil([&] { return player->Find("Panel_Pet(Clone)") && !player->Find("MiniIcon_Panel(Clone)"); });
  }
};
// The server's clock is ahead: the power-up is over before the app has noticed
TEST_F(PetsScratch3, EndsByTheServer) {
  // Sent as a request instead of by taps, so no popup has to be opened and closed over the game.
  Integration::INetworkManager::Send(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::IncreasedWins));
  player->Watch(2);
  Spin("loss");
  // Prints 1 only for a power-up that is there and not paused. The message that follows lists
  // IncreasedWins with its level but nothing of a running one, so "current 0" means that the app
  // took it as over.
  std::printf("running %d\n", Pet().CurrentPowerUp && !Pet().CurrentPowerUp->Paused);
  Hear(R"({"command":"PetCarouselUpdate","type":"UPDATE","data":{"activePet":"Maple","pets":[{"petId":"Maple","powerUpState":[{"type":"IncreasedWins","name":"Increased Wins","description":"x","level":1,"maxLevel":10}]}]}})");
  player->Watch(3);
  std::printf("current %d\n", Pet().CurrentPowerUp.has_value());
  Look("scratch ended by server");
  Spin("loss");
  Look("scratch ended by server, spun");
}
// Ends during a spin that brings new uses
TEST_F(PetsScratch3, StaleCounts) {
  // Prints the counts as the tiles have them. The line "real" at the end has those of the model,
  // and a tile that was not refreshed shows by the difference.
  const auto counts = [&](const char* w) {
    std::string all;
    for (auto* tile : player->FindAll<PetResourceThumbnail>()) {
      if (tile->Owner().ActiveInScene() && tile->PetPowerUpData()) all += std::to_string(tile->PetPowerUpData()->AvailableCount) + " ";
    }
    std::printf("%s: %s\n", w, all.c_str());
  };
  Integration::INetworkManager::Send(Integration::PetPowerUpActivateRequest("Maple", PetPowerUpType::IncreasedWins));
  player->Watch(2);
  std::printf("running %d\n", Pet().CurrentPowerUp && !Pet().CurrentPowerUp->Paused);
  Spin("loss");
  server.DealNext({"loss"});
  // Tapped directly rather than through Spin, so that the test can act 0.3 seconds into the spin.
  ASSERT_TRUE(player->Tap("Spin"));
  player->Watch(0.3f);
  // The server's clock jumps by 16 * 60 = 960 seconds during the spin. The wait after it ends as
  // soon as the model has no power-up left, or after five seconds.
  server.PassTime(16 * 60);
  player->WaitUntil([&] { return !Pet().CurrentPowerUp; }, 5);
  server.Give("PetPowerUp", 5);
  Hear(R"({ "command": "TriggerPetResourceAllocation", "type": "EVENT", "requestId": "1", "data": { "assetId": "casino_pet/Popup_PowerUpSelect", "powerUp": 5 } })");
  player->WaitFor("Popup_PowerUpSelect(Clone)", 10);
  player->Watch(1);
  Look("scratch counts 0");
  player->Tap("Evenly");
  player->Watch(0.5f);
  player->Tap("Share");
  player->Watch(4);
  Look("scratch counts 1");
  counts("after sharing");
  std::string real;
  for (const auto& p : Pet().PowerUpsData) real += std::to_string(p.AvailableCount) + " ";
  std::printf("real: %s\n", real.c_str());
}

// The celebration comes before the news of the pets, and carries them itself
TEST_F(PetsScratch, AwardFirst) {
  // Puts the goods into a message whose other holdings are the same each time. The server is given
  // nothing, so the new amounts can come from this message alone.
  const auto award = [&](const char* goods, const char* name) {
    Hear(std::string(R"({ "command": "TriggerAwardSequencePresentationEvent", "type": "EVENT", "requestId": "1", "data": { "deliverables": [ )") + goods +
      R"( ], "otherHoldings": { "petSupplies": { "food": 11, "powerUp": { "IncreasedWins": 14, "ExtraVIPXP": 1 } }, "petState": [ { "petId": "Maple", "petXP": 300, "resources": { "food": { "balancePercent": 50 } } } ] } } })");
    player->Watch(2);
    std::string texts;
    for (const Label* label : player->FindAll<Label>()) if (label->Owner().ActiveInScene()) texts += label->text + "|";
    Look(std::string("scratch award ") + name);
    // Time for the celebration to run out. Popups are closed after it, so that the next award does
    // not begin under the last one.
    player->Watch(6);
    CloseAllPopups();
  };
  award(R"({ "type": "PetFood", "amount": 8 })", "food");
  award(R"({ "type": "PetPowerUp", "id": "IncreasedWins", "amount": 12 })", "power");
  award(R"({ "type": "PetXP", "id": "Maple", "amount": 300 })", "xp");
}

// A toy that is not for sale
TEST_F(PetsScratch3, NotForSale) {
  PetTutorialStateData seen = ICasinoModel::Instance()->PetModel()->TutorialState();
  // Set before the store is opened, so that the page of toys already counts as shown when it is
  // entered.
  seen.PetStoreToysPageShown = true;
  ICasinoModel::Instance()->PetModel()->UpdateTutorialStateData(seen, true);
  player->Tap("Unfold");
  player->Watch(1);
  player->Tap(*player->Find("Panel_Pet(Clone)/Buttons/Store"));
  player->Watch(2);
  // it arrives with the pets
  Hear(R"({"command":"PetCarouselUpdate","type":"UPDATE","data":{"pets":[{"petId":"Maple","toys":[{"id":"ToyBall","name":"Ball","unlocked":true,"productId":"ToyBall"},{"id":"ToyPinwheel","name":"Pinwheel"}]}]}})");
  // Over to the coins and back, so that the pets' section is entered again after the news has
  // come.
  player->Tap(*player->Find("Store_Default(Clone)/CoinTab"));
  player->Watch(1);
  player->Tap(*player->Find("Store_Default(Clone)/PetTab"));
  player->Watch(1);
  player->Tap(*player->Find("StoreSection_Pet(Clone)/Menu/Toys"));
  player->Watch(1);
  Look("scratch unsold 0");
  // The message above gave ToyBall a productId and ToyPinwheel none, so this is the tile to try.
  for (auto* tile : player->FindAll<CasinoStoreThumbnailPet>()) {
    if (tile->PetItemData.Id == "ToyPinwheel") player->Tap(tile->Owner());
  }
  player->Watch(1);
  Menu("open");
  Look("scratch unsold 1");
  // Buy is tapped only if there is one, and the test goes on either way.
  if (SceneObject* const buy = player->Find("PetOfferSheet(Clone)/Buy")) player->Tap(*buy);
  player->Watch(1);
  // Menu is printed after this tap and once more on the page of tricks, to show whether a menu
  // stays behind.
  player->Tap(*player->Find("StoreSection_Pet(Clone)/Home"));
  player->Watch(1);
  Menu("after a tap beside");
  player->Tap(*player->Find("StoreSection_Pet(Clone)/Menu/Tricks"));
  player->Watch(1);
  Menu("on another page");
  Look("scratch unsold 2");
}

/*
 * Plays the store through as a simulated player against a test server: opening it, paying or
 * cancelling, sales that begin and end, and running out of diamonds or coins. Each test signs in
 * first and then works through taps and waits on named objects of the scene. Sales are started and
 * ended by passing time on the server, and some news is handed straight to the network proxy.
 * Balances are read from the server, and the helpers also compare them with what the player sees.
 */
#include "FromJson.h"
#include "Interpreter.h"
#include "app/AppTest.h"
#include "casino/TestFit.h"
#include "casino/events/ClientEvents.h"
#include "casino/model/IDialogController.h"
#include "integration/INetworkManager.h"
#include "platform/services/local/LocalRewardedAds.h"

using namespace Vorq::Casino;

// The store as a player meets it, with the sheet on which an app store asks for the money. Pictures are in build/road.
class StoreTest : public AppTest {
 protected:
  void SignIn() {
    // Has to be set before Start, so that the payment sheet is in force from the beginning.
    asksForPayment = true;
    Start();
    EnterTheLobby();
    player->Watch(1);
  }
  // A failed ASSERT in a helper leaves only the helper, not the test that called it.
  void OpenStore(const char* meter = "Coins") {
    ASSERT_TRUE(player->Tap(meter));
    ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
    player->Watch(1);
  }
  void CloseStore() {
    ASSERT_TRUE(player->Tap("Close"));
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Store_Default(Clone)"); }));
  }
  // A new player reads nothing of it. Here he does, as on later days.
  void AwaitASale() {
    // The sale begins 15 minutes on. Its popup does not open by itself here, which is checked
    // first, so the server's message is handed in by hand.
    server.PassTime(15 * 60);
    player->Watch(1);
    Look("store-sale-lobby");
    EXPECT_FALSE(player->Find("Popup_BonusSale(Clone)"));
    Integration::INetworkManager::Instance()
        ->SelectProxy(Integration::ServerProxy::RGS)
        ->ServerMessageEvent(FromJson(
            R"({"type": "EVENT", "command": "TriggerSalePopup", "requestId": "sale",
                "data": {"assetId": "casino_offers/Popup_BonusSale", "promoText": "50% more coins"}})"));
    ASSERT_TRUE(player->WaitFor("Popup_BonusSale(Clone)"));
    player->Watch(1);
  }
  // Until the sheet asks for the money.
  void Touch(const std::string& pack) {
    ASSERT_TRUE(player->Tap(pack));
    ASSERT_TRUE(player->WaitFor("Sheet"));
    player->Watch(0.2f);
  }
  // The number is the whole balance of the server, not the gain. The balance on the screen is
  // compared only after the celebration has gone.
  void AwaitCoins(std::int64_t coins) {
    ASSERT_TRUE(player->WaitFor("ItemCelebration_Coins(Clone)"));
    player->Watch(1.2f);
    Look("store-award");
    EXPECT_EQ(server.Coins(), coins);
    ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("ItemCelebration_Coins(Clone)"); }));
    ExpectTheBalanceOfTheServer();
  }
  // "3,500,000 for $49.99"
  std::string Offered(const std::string& pack) {
    SceneObject* const tile = player->Find(pack);
    // An empty text for a missing pack lets a test poll this while the shelves are being changed.
    if (!tile) return "";
    const std::string price = tile->Child("Price")->Child("Text")->Get<Label>()->text;
    // The price may carry markup, and only what follows the last '>' counts: "<b>$49.99" gives
    // "$49.99". Without a '>' rfind gives npos, which plus 1 wraps to 0, and the whole text is
    // kept.
    return tile->Child("Amount")->Get<Label>()->text + " for " + price.substr(price.rfind('>') + 1);
  }
};

TEST_F(StoreTest, FitsEveryScreen) {
  SignIn();
  OpenStore();
  // From nearly square to very wide: about 1.78, 1.33 and 2.06 to 1. The screen changes while the
  // store is open, so its layout has to follow.
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    const std::string name = std::to_string(size.x) + "x" + std::to_string(size.y);
    Screen::Set(size);
    for (const char* section : {"CoinTab", "DiamondTab"}) {
      player->Tap(section);
      player->Watch(1);
      Look("store-" + std::string(section) + "-" + name);
      ExpectToFit(*player->Find("Store_Default(Clone)/Body"));
    }
    player->Tap("CoinTab");
    player->Watch(1);
    player->Tap("HighRoller");
    player->Watch(1);
    Look("store-high roller-" + name);
    EXPECT_EQ(Offered("CoinsBest(Clone)"), "18,000,000 for $199.99");
    std::string amounts;
    for (const auto& pack : player->Find("Packs")->Children()) {
      // Packs that are not shown stay among the children and must not count. The order is that of
      // the children, so this checks the sorting as well as the amounts.
      if (pack->Active()) amounts += pack->Child("Amount")->Get<Label>()->text + " ";
    }
    EXPECT_EQ(amounts, "14,000,000 11,000,000 8,000,000 6,000,000 5,100,000 4,300,000 ") << name;
    // Leaves the high roller page, so that the next size has to open it anew.
    player->Tap("Treasures");
    player->Watch(0.5f);
  }
  CloseStore();
  EXPECT_TRUE(player->Tap("Settings")) << "the lobby is the player's again";
}

TEST_F(StoreTest, SellsOnlyToWhoPays) {
  SignIn();
  OpenStore();
  Touch("Coins3(Clone)");
  Look("store-sheet");
  EXPECT_EQ(TextOf("Product"), "450,000 Coins");
  player->Tap("Cancel");
  // The purchase has to be given up completely before the same pack is touched again.
  ASSERT_TRUE(player->WaitUntil([] { return IDialogController::Instance()->CurrentDialog() == DialogType::None; }));
  EXPECT_EQ(server.Coins(), 100'000);
  player->Watch(1);
  Touch("Coins3(Clone)");
  player->Tap("Pay");
  // 100,000 to begin with and 450,000 from the pack. The cancelled try adds nothing.
  AwaitCoins(550'000);
  EXPECT_TRUE(player->Find("Store_Default(Clone)")) << "there may be more to buy";
  EXPECT_TRUE(player->WaitFor("Later")) << "a pack of cards has come along";
  player->Watch(1);
  player->Tap("Later");
  CloseAllPopups();
  ExpectTheBalanceOfTheServer();
}

// Changes messages on their way while it lives: the constructor puts it on the line and the
// destructor takes it off. The quotes belong to the search, so "coinStore" is renamed but
// "coinStoreDefault" is not. The client then finds no coin store under the name it knows.
class SellsNothing final : public Interpreter {
 public:
  SellsNothing() { onTheLine = this; }
  ~SellsNothing() override { onTheLine = nullptr; }
  std::string Retell(const std::string& text) override { return ReplaceAll(text, "\"coinStore\"", "\"noStore\""); }
};

TEST_F(StoreTest, ThatIsNotThereIsOfferedNowhere) {
  // Has to exist before the sign-in, or the inventory could arrive unchanged.
  const SellsNothing storeKeeper;
  SignIn();
  const struct {
    const char *door, *popup, *other, *offer;
  } cases[] = {{"Vip", "Popup_VipRewards(Clone)", "Buttons/Benefits", "Buttons/Coins"},
               {"Footer_Gifting(Clone)", "Popup_Gifting(Clone)", "Buttons/All", "Buttons/Store"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.popup);
    ASSERT_TRUE(player->Tap(c.door));
    ASSERT_TRUE(player->WaitFor(c.popup));
    player->Watch(1);
    Look("store-none-" + std::string(c.door));
    // The other button shows that the popup has been built, so the missing offer is not just late.
    EXPECT_TRUE(player->Find(c.other));
    EXPECT_FALSE(player->Find(c.offer));
    ASSERT_TRUE(player->Tap("Close"));
    player->Watch(1);
  }
}

// The shelves change, but not the price of what the player has in his hands.
TEST_F(StoreTest, ASaleEndsWhileTheStoreIsOpen) {
  SignIn();
  AwaitASale();
  ASSERT_TRUE(player->Tap("Button")) << "it leads to the shelves";
  ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
  player->Watch(1);
  Look("store-sale");
  // Half as many again as the usual 450,000, for the same price.
  EXPECT_EQ(Offered("Sale3(Clone)"), "675,000 for $9.99");
  Touch("Sale3(Clone)");
  // The sheet is still open for the sale pack while the three hours end the sale behind it.
  server.PassTime(3 * 60 * 60);
  ASSERT_TRUE(player->WaitUntil([&] { return !player->Find("Sale3(Clone)"); }));
  EXPECT_EQ(Offered("Coins3(Clone)"), "450,000 for $9.99");
  EXPECT_FALSE(player->Find("SaleMarquee(Clone)"));
  player->Tap("Pay");
  // 100,000 and the 675,000 of the sale, although the shelf already offers 450,000 again.
  AwaitCoins(775'000);
}

// He may come back to it hours later.
TEST_F(StoreTest, TheNewsOfASaleGoesWithIt) {
  SignIn();
  AwaitASale();
  server.PassTime(3 * 60 * 60);
  // Nobody taps here: the popup has to close by itself when its sale is over.
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_BonusSale(Clone)"); }, 5));
}

// Whoever reads of it buys at once.
TEST_F(StoreTest, ASaleBeginsWhileTheStoreIsOpen) {
  SignIn();
  OpenStore();
  EXPECT_EQ(Offered("Coins3(Clone)"), "450,000 for $9.99");
  server.PassTime(15 * 60);
  // While the shelves change there may be no such pack; Offered then gives an empty text and the
  // wait goes on.
  EXPECT_TRUE(player->WaitUntil([&] { return Offered("Sale3(Clone)") == "675,000 for $9.99"; }, 5));
  player->Watch(1);
  Look("store-sale-begins");
  EXPECT_FALSE(player->Find("Popup_BonusSale(Clone)"));
  ASSERT_TRUE(player->Tap("SaleMarquee(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_BonusSale(Clone)")) << "the banner tells more";
  player->Watch(1);
  Look("store-sale-banner");
  // The store is already open beneath, so the button has only to close the popup and leave the
  // store standing.
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_BonusSale(Clone)"); }, 5));
  EXPECT_TRUE(player->Find("Store_Default(Clone)"));

  player->Watch(1);
  CloseStore();
  OpenTheGame();
  // A second promotion is running before the store opens. The banner in the store still has to
  // lead to the popup of the sale and not to this one's.
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerMessageEvent(FromJson(
          R"({"type": "UPDATE", "command": "CardCollectPromoActivatedEvent",
              "data": {"promoType": "DoublePrize", "assetId": "casino_cardcollect/Popup_DoublePrize_Activated"}})"));
  OpenStore();
  ASSERT_TRUE(player->Tap("SaleMarquee(Clone)"));
  EXPECT_TRUE(player->WaitFor("Popup_BonusSale(Clone)", 5)) << "in a game, too, and while sets of cards pay double";
}

TEST_F(StoreTest, BeginsOnItsFirstPageWhenASaleHasEnded) {
  SignIn();
  AwaitASale();
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
  player->Watch(1);
  player->Tap("HighRoller");
  player->Watch(1);
  server.PassTime(3 * 60 * 60);
  // This is the best pack of the first page; that of the high roller page costs $199.99. The end
  // of the sale has thus led away from the page the player had chosen.
  ASSERT_TRUE(player->WaitUntil([&] { return Offered("CoinsBest(Clone)") == "3,500,000 for $49.99"; }));
  player->Watch(0.5f);
  Look("store-after the sale");
  // If the menu still took the high roller page for the current one, this tap would change
  // nothing.
  player->Tap("HighRoller");
  EXPECT_TRUE(player->WaitUntil([&] { return Offered("CoinsBest(Clone)") == "18,000,000 for $199.99"; }, 3))
      << "the menu has gone to the first page, too";
}

TEST_F(StoreTest, OffersDiamondsToWhoHasTooFew) {
  SignIn();
  // Leaves fewer diamonds than Coins1 costs, a pack paid for in diamonds and not on the sheet.
  server.Give("Diamonds", -45);
  OpenStore();
  ASSERT_TRUE(player->Tap("Coins1(Clone)"));
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)"));
  player->Watch(1);
  Look("store-diamond shortage");
  EXPECT_EQ(server.Coins(), 100'000);
  ExpectToFit(*player->Find("Bundles"));
  // The store is open already, so this has to turn to the diamonds in it and close the dialog.
  player->Tap("More");
  ASSERT_TRUE(player->WaitFor("DiamondsBest(Clone)")) << "in the same store";
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Dialog_DiamondQuickPurchase(Clone)"); }));

  player->Watch(1);
  ASSERT_TRUE(player->Tap("CoinTab"));
  player->Watch(1);
  // This time the purchase is refused, and the reason follows as an event of its own, without any
  // products. The dialog still has to open, and its button still has to close it.
  server.RefuseNext("ecommerce/ingame/purchase");
  ASSERT_TRUE(player->Tap("Coins1(Clone)"));
  player->Watch(3);
  Integration::INetworkManager::Instance()
      ->SelectProxy(Integration::ServerProxy::RGS)
      ->ServerMessageEvent(FromJson(
          R"({"type": "EVENT", "command": "TriggerDiamondCrashout", "requestId": "1", "data": {"products": []}})"));
  ASSERT_TRUE(player->WaitFor("Dialog_DiamondQuickPurchase(Clone)")) << "that is why, says the server now";
  player->Watch(1);
  player->Tap("More");
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Dialog_DiamondQuickPurchase(Clone)"); }));
}

// Before the first is paid, the player touches a second and a third.
TEST_F(StoreTest, WaitsForNoPurchaseThatHasGivenWayToAnother) {
  SignIn();
  OpenStore();
  ASSERT_TRUE(player->Tap("Coins1(Clone)"));
  ASSERT_TRUE(player->WaitFor("Dialog_Processing_PurchaseDiamonds(Clone)"));
  player->Watch(0.3f);
  // Two more purchases follow while the first is still being processed, the last for the same pack
  // as the first.
  ASSERT_TRUE(player->Tap("Coins2(Clone)", 0.02f));
  ASSERT_TRUE(player->Tap("Coins1(Clone)", 0.02f));
  const auto dialogs = IDialogController::Instance();
  EXPECT_TRUE(player->WaitUntil([&] { return !dialogs->DialogShown(); }, 20));
  // A dialog left waiting for one of the earlier purchases could come up again after the first
  // moment without any, so a second look follows.
  player->Watch(1);
  EXPECT_FALSE(dialogs->DialogShown());
}

// Else an impatient player pays twice.
TEST_F(StoreTest, ShowsThatAPurchaseIsOnItsWayAlsoAfterALostLine) {
  SignIn();
  OpenStore();
  const std::int64_t before = server.Coins();
  const auto dialog = [] { return IDialogController::Instance()->CurrentDialog(); };
  // Waits for the reconnecting dialog to come before it waits for it to go. Without the first wait
  // the second would be over at once, before the client has noticed the loss.
  const auto loseTheLine = [&] {
    server.DropConnections();
    ASSERT_TRUE(player->WaitUntil([&] { return dialog() == DialogType::Reconnecting; }, 5));
    ASSERT_TRUE(player->WaitUntil([&] { return dialog() != DialogType::Reconnecting; }, 40));
  };
  Touch("Coins3(Clone)");
  loseTheLine();
  // The purchase is still open on the sheet, so the processing dialog has to come back once the
  // line does.
  EXPECT_EQ(dialog(), DialogType::PurchaseProcessing);
  player->Tap("Cancel");
  EXPECT_TRUE(player->WaitUntil([&] { return dialog() == DialogType::None; }, 5));
  // The same loss after cancelling: a dialog that returned now would stand for a purchase that no
  // longer exists.
  loseTheLine();
  EXPECT_EQ(dialog(), DialogType::None);
  EXPECT_EQ(server.Coins(), before);
}

TEST_F(StoreTest, OffersCoinsToWhoIsOutOfThem) {
  SignIn();
  // Too few coins for a spin, so the tap brings the popup instead of turning the reels.
  server.SetCoins(50);
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Popup_CrashOut(Clone)"));
  for (const glm::ivec2 size : {glm::ivec2(2048, 1536), {1334, 750}}) {
    Screen::Set(size);
    player->Watch(1);
    Look("store-crashout-" + std::to_string(size.x));
  }
  ExpectToFit(*player->Find("Popup_CrashOut(Clone)")->Child("Panel"));
  ASSERT_TRUE(player->Tap("AskFriends"));
  ASSERT_TRUE(player->WaitFor("Popup_Gifting(Clone)"));
  player->Watch(1.5f);
  Look("store-crashout friends");
  ASSERT_TRUE(player->Tap("Close"));
  player->Watch(1);
  // Closing the gifts leads back to the game, and the next try has to bring the popup again.
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Popup_CrashOut(Clone)"));
  player->Watch(1);
  player->Tap("Store");
  ASSERT_TRUE(player->WaitFor("Store_Default(Clone)"));
}

TEST_F(StoreTest, AFilmPaysForWhoIsOutOfCoins) {
  SignIn();
  // Passes a watched film on to the test server, which then pays for it under the name of its
  // placement.
  Platform::LocalRewardedAds::tellServer = [this](const std::string& placement, const auto&) {
    server.AdWatched(placement, "");
  };
  server.SetCoins(50);
  OpenTheGame();
  ASSERT_TRUE(player->Tap("Spin"));
  ASSERT_TRUE(player->WaitFor("Popup_CrashOut(Clone)"));
  player->Watch(1);
  Look("store-crashout film");
  ASSERT_TRUE(player->Tap("Watch"));
  ASSERT_TRUE(player->WaitFor("Popup_IntegratedRewardsAds_Reward(Clone)", 60));
  player->Watch(1);
  Look("store-crashout film seen");
  CloseAllPopups();
  // The 50 coins that were left and 10,000 for the film.
  EXPECT_EQ(server.Coins(), 10'050);
  // With these coins the reels turn again, and the balance shown has to follow the server through
  // the stake.
  Spin("loss");
  ExpectTheBalanceOfTheServer();
}

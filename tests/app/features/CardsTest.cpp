#include "FromJson.h"
#include "app/AppTest.h"
#include "base/TakeValue.h"
#include "casino/model/features/ICardCollectModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/cards/CardCollectRequests.h"

using namespace Vorq::Casino;

// The player's cards, from the first pack to the first set that is paid. Pictures are in build/road.
class CardsTest : public AppTest {
 protected:
  static Ref<ICardCollectModel> Cards() { return ICasinoModel::Instance()->CardCollectModel(); }

  // With the first packs, and nothing in the album yet.
  void OpenTheAlbum() {
    Start();
    EnterTheLobby();
    server.Give("PlayerLevel", 1);
    ASSERT_TRUE(player->WaitFor("Popup_CardCollect_FeatureUnlocked(Clone)"));
    Quit();
    Start();
    EnterTheLobby();
    ASSERT_TRUE(player->WaitUntil([&] { return player->Tap("NotNow"); }));
    player->Watch(2);
    ASSERT_TRUE(player->Tap("Footer_CardCollect(Clone)"));
    ASSERT_TRUE(player->WaitFor("Popup_CardCollect(Clone)"));
    player->Watch(1.5f);
  }
  void Complete(int cardSet) {
    server.Give("CardCollectWildCard", 6);
    for (int card = 0; card < 6; ++card) {
      Integration::INetworkManager::Send(Integration::CardCollectUseWildcardRequest("Menagerie", cardSet, card));
    }
    ASSERT_TRUE(player->WaitFor("Popup_SetCompleted(Clone)"));
    player->Watch(1);
  }
  // With the three cards of a small pack.
  void FillTheFirstPlaces() {
    ASSERT_TRUE(player->Tap("Packs"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Small/Open"));
    player->Watch(1.5f);
    OpenPack();
  }
  void HearThatTheAnswerIsLost() {
    ASSERT_TRUE(player->WaitFor("Dialog_Message_AnswerLost(Clone)", 40));
    player->Watch(1);
    Look("answer lost");
    ASSERT_TRUE(player->Tap("Accept"));
    player->Watch(1);
  }
  // The first opens by itself: the player has chosen it on the shelf.
  void OpenPack() {
    player->Tap("OpenNow");
    ASSERT_TRUE(player->WaitFor("Dismiss"));
    player->Watch(0.5f);
    ASSERT_TRUE(player->Tap("Dismiss"));
    player->Watch(1.5f);
  }
};

TEST_F(CardsTest, PacksFillAnAlbum) {
  OpenTheAlbum();
  Look("cards album");
  ASSERT_TRUE(player->Tap("Packs"));
  player->Watch(1);
  Look("cards packs");
  ASSERT_TRUE(player->Tap("Small/Open"));
  player->Watch(1.5f);
  Look("cards pack");
  OpenPack();
  OpenPack();
  ASSERT_TRUE(player->Tap("Medium/Open"));
  player->Watch(1.5f);
  OpenPack();
  EXPECT_EQ(Cards()->CurrentAlbumData().DuplicateCardCount, 2);
  player->GoBack();
  player->Watch(1);
  EXPECT_EQ(TextOf("Collected"), "5 of 6") << "the album is still open";
  Look("cards album filled");

  ASSERT_TRUE(player->Tap("Set1_Thumbnail(Clone)"));
  player->Watch(1);
  Look("cards set");
  ASSERT_TRUE(player->Tap("Card01/Card(Clone)"));
  player->Watch(1);
  Look("cards detail");
  player->GoBack();
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Card21/Card(Clone)")) << "the other cards of the set are still there";
  player->Watch(1);
  Look("cards wildcard offer");
  ASSERT_TRUE(player->Tap("Use"));
  ASSERT_TRUE(player->WaitFor("ItemCelebration_WildCard(Clone)/Collect"));
  player->Watch(2);
  Look("cards wildcard used");
  player->GoBack();
  ASSERT_TRUE(player->WaitFor("Popup_SetCompleted(Clone)"));
  EXPECT_TRUE(player->Find("Popup_CardCollect(Clone)"));
  player->Watch(2);
  Look("cards set complete");
  const std::int64_t coins = server.Coins();
  server.RefuseNext("cardcollect/collect/setreward");
  for (int i = 0; i < 3; ++i) player->Tap("Popup_SetCompleted(Clone)/Button");  // the first in vain, the last too much
  player->Watch(1.5f);
  Look("cards set paid");
  player->Watch(4);
  EXPECT_EQ(server.Coins(), coins + 40'000);

  ASSERT_TRUE(player->Tap("Trade"));
  player->Watch(1);
  Look("cards trade");
  server.RefuseNext("cardcollect/tradein/duplicates");
  ASSERT_TRUE(player->Tap("Convert"));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Convert"));
  player->Watch(1.2f);
  Look("cards trading");
  ASSERT_TRUE(player->Tap("Pile"));
  player->Watch(0.3f);
  Look("cards traded");
  EXPECT_TRUE(player->Find("ItemCelebration_DuplicateCards(Clone)/Collect")) << "a tap ends the counting";
  player->Watch(4);
  player->GoBack();
  player->Watch(6);
  EXPECT_EQ(server.Coins(), coins + 40'000 + 60);
  EXPECT_FALSE(player->Find("Convert")) << "it takes a while until the next trade";
  ASSERT_TRUE(player->Tap("Market/Close"));
  player->Watch(1);

  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Albums"));
  player->Watch(1);
  Look("cards albums");
  ASSERT_TRUE(player->Tap("AlbumItem_Treasures(Clone)"));
  ASSERT_TRUE(player->WaitFor("Over"));
  player->Watch(1);
  Look("cards old album");
  ASSERT_TRUE(player->Tap("Set1_Thumbnail(Clone)"));
  player->Watch(1);
  Look("cards old set");
  const std::string had = TextOf("Collected");
  Cards()->SetCollectedEvent(Cards()->CurrentAlbumData().AlbumSets[0]);  // a pack has completed it
  EXPECT_EQ(TextOf("Collected"), had);
  player->GoBack();
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Albums"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("AlbumItem_Menagerie(Clone)"));
  player->Watch(1);
  EXPECT_EQ(TextOf("Collected"), "6 of 6") << "as he has left it";
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  ASSERT_TRUE(player->WaitFor("Popup_DoublePrize_Activated(Clone)"));
  player->Watch(1);
  Look("cards pay double");
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitFor("Popup_CardCollect(Clone)"));
  player->Watch(1);
  Look("cards promotion");
  ASSERT_TRUE(player->Tap("Packs"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Large/Open"));
  ASSERT_TRUE(player->WaitFor("Marquee_DoublePrize(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Marquee_DoublePrize(Clone)"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Popup_DoublePrize_Activated(Clone)/Button"));
  player->Watch(2);
  EXPECT_FALSE(player->Find("Store_Default(Clone)")) << "it leads back to the album below";
  ASSERT_TRUE(player->Tap("Set2_Thumbnail(Clone)"));
  player->Watch(1);
  Look("cards set pays double");
  player->GoBack();
  player->Watch(1);
  const CardCollectAlbumSetData next = Cards()->CurrentAlbumData().AlbumSets[1];
  EXPECT_EQ(next.CoinAward + next.CoinAwardBonus, 2 * 60'000);
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  player->Watch(2);
  ExpectTheBalanceOfTheServer();
  ASSERT_TRUE(player->Tap("Buy"));
  player->Watch(2);
  Look("cards promotion in the store");
  ASSERT_TRUE(player->Tap("Store_Default(Clone)/Close"));
  player->Watch(1);
  OpenTheGame();
  ASSERT_TRUE(TapBeside("Side_DoublePrize(Clone)"));
  ASSERT_TRUE(player->WaitFor("Panel_DoublePrize(Clone)"));
  player->Watch(1);
  Spin("loss");  // with it go the tooltips
  player->Watch(2);
  Look("cards promotion beside the game");
  EXPECT_TRUE(player->Find("Panel_DoublePrize(Clone)/Content/Text"));
  server.PassTime(2 * 60 * 60);
  player->Watch(2);
  Look("cards promotion is over beside the game");
  EXPECT_FALSE(player->Find("Panel_DoublePrize(Clone)/Content/Text")) << "they pay no more than usual";
  ICasinoModel::Instance()->NetworkDataReceivedHandler(FromJson(
      R"({"command": "CardCollectPromoActivatedEvent", "type": "UPDATE", "data": {"promoType": "DoublePrize"}})"));
  player->Watch(1);
  EXPECT_TRUE(player->Find("Panel_DoublePrize(Clone)/Content/Text")) << "the next one has no end";
  ASSERT_TRUE(player->Tap("Body/Hide"));
  player->Watch(1);
  EXPECT_TRUE(player->Find("Side_DoublePrize(Clone)"));
  EXPECT_FALSE(player->Find("Side_DoublePrize(Clone)/Look/Lock"));
}

// The season may have ended meanwhile.
TEST_F(CardsTest, APackThatCannotBeOpenedKeepsNobody) {
  OpenTheAlbum();
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  player->Watch(1);
  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  gameServer->ServerMessageEvent(FromJson(R"({"type": "EVENT", "command": "TriggerAwardSequencePresentationEvent",
      "requestId": "1", "data": {"deliverables": [
        {"type": "CardCollectBoosterPackSmall", "amount": 1, "forced": true}]}})"));
  ASSERT_TRUE(player->WaitFor("OpenNow"));
  player->Watch(1);
  EXPECT_FALSE(player->Find("Later")) << "it is to be opened at once";
  server.RefuseNext("cardcollect/open/cardpack");
  ASSERT_TRUE(player->Tap("OpenNow"));
  player->Watch(1);
  Look("cards pack refused");
  ASSERT_TRUE(player->Tap("Later"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("ItemCelebration_CardBooster(Clone)"); }, 5));
}

// Whatever becomes of an answer, each reward comes once, and the player can go on.
TEST_F(CardsTest, OpensEachPackOnce) {
  OpenTheAlbum();
  const auto packs = [] {
    return Cards()->AvailableBoosterPacks().at(ProductDeliverableType::CardCollectBoosterPackSmall);
  };
  server.Give("CardCollectBoosterPackSmall", 1);
  ASSERT_TRUE(player->Tap("Packs"));
  player->Watch(1);
  server.RefuseNext("cardcollect/open/cardpack");
  ASSERT_TRUE(player->Tap("Small/Open"));
  player->Watch(2);
  EXPECT_EQ(packs(), 3);
  EXPECT_FALSE(player->Find("Dismiss"));

  const auto gameServer = Integration::INetworkManager::Instance()->SelectProxy(Integration::ServerProxy::RGS);
  INetworkData answer;
  Object ear;
  gameServer->ServerMessageEvent.Add({&ear, [&](const INetworkData& message) {
                                        const std::string command = Integration::TextOf(message["command"]);
                                        if (command == "cardcollect/open/cardpack") answer = message;
                                      }});
  ASSERT_TRUE(player->Tap("ItemCelebration_CardBooster(Clone)/Area")) << "on the pack itself";
  player->Tap("OpenNow");  // impatient
  ASSERT_TRUE(player->WaitFor("Dismiss"));
  gameServer->ServerMessageEvent(answer);
  player->Watch(1);
  EXPECT_EQ(packs(), 2);
  ASSERT_TRUE(player->Tap("Dismiss"));
  player->Watch(1.5f);

  server.DamageNextAnswer("cardcollect/open/cardpack");
  ASSERT_TRUE(player->Tap("OpenNow"));
  HearThatTheAnswerIsLost();
  EXPECT_EQ(packs(), 1) << "the server has opened it, once";

  server.SetSilent(true);
  ASSERT_TRUE(player->Tap("OpenNow"));
  player->Watch(0.5f);
  player->Tap("Later");  // too late
  server.DropConnections();
  server.SetSilent(false);
  HearThatTheAnswerIsLost();
  EXPECT_EQ(packs(), 0);
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("ItemCelebration_CardBooster(Clone)"); }));
  EXPECT_EQ(Cards()->AvailableWildcards(), 1);
  Look("cards no packs");
  ASSERT_TRUE(player->Tap("PackShelf/Close"));
  TakeLog();  // it says what was lost
}

TEST_F(CardsTest, ASetIsPaidThoughNobodyHasHeardOfItsLastCard) {
  OpenTheAlbum();
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  player->Watch(1);
  const std::int64_t coins = server.Coins();
  server.Give("CardCollectWildCard", 6);
  server.SetSilent(true);
  for (int card = 0; card < 6; ++card) {
    Integration::INetworkManager::Send(Integration::CardCollectUseWildcardRequest("Menagerie", 0, card));
  }
  player->Watch(0.5f);
  server.DropConnections();
  server.SetSilent(false);
  HearThatTheAnswerIsLost();
  ASSERT_TRUE(player->WaitFor("Popup_SetCompleted(Clone)"));
  player->Watch(1);
  player->Tap("Popup_SetCompleted(Clone)/Button");
  EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins + 40'000; }, 10));
  TakeLog();  // it says what was lost
}

TEST_F(CardsTest, ASeasonEndsAndAnotherBegins) {
  OpenTheAlbum();
  FillTheFirstPlaces();
  Quit();
  const std::int64_t coins = server.Coins();
  server.PassTime(31 * 24 * 60 * 60);
  Start();
  EnterTheLobby();
  ASSERT_TRUE(player->WaitFor("Popup_AlbumEnded_Prize(Clone)"));
  player->Watch(1);
  Look("cards season over");
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")), coins) << "he has not seen more yet";
  ASSERT_TRUE(player->Tap("Button", 0.02f));
  player->Tap("Button");
  ASSERT_TRUE(player->WaitFor("Popup_NewAlbumStarted(Clone)"));
  player->Watch(1);
  Look("cards new album");
  EXPECT_EQ(server.Coins(), coins + 3 * 500);
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitFor("Popup_CardCollect(Clone)"));
  EXPECT_EQ(Cards()->CurrentAlbumData().Id, "Treasures");
  player->Watch(1);
  Look("cards next season");
}

// What the server said then never arrived. The prize is paid once, and shown when he is back.
TEST_F(CardsTest, ASeasonThatEndsAsTheLineBreaksIsToldOfLater) {
  OpenTheAlbum();
  FillTheFirstPlaces();
  const std::int64_t coins = server.Coins();
  server.PassTime(31 * 24 * 60 * 60);
  ASSERT_TRUE(player->WaitUntil([&] { return server.Coins() > coins; }, 60));
  EXPECT_FALSE(player->Find("Popup_AlbumEnded_Prize(Clone)"));
  Kill();
  Start();
  EnterTheLobby();
  ASSERT_TRUE(player->WaitFor("Popup_AlbumEnded_Prize(Clone)"));
  player->Watch(1);
  EXPECT_EQ(Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Coins")), coins) << "he has not seen more yet";
  ASSERT_TRUE(player->Tap("Button"));
  ASSERT_TRUE(player->WaitFor("Popup_NewAlbumStarted(Clone)"));
  EXPECT_EQ(server.Coins(), coins + 3 * 500);
}

// What tells of the prize has no other way out than the button that collects it.
TEST_F(CardsTest, ASeasonEndsAlsoForWhoIsRefusedItsPrize) {
  OpenTheAlbum();
  FillTheFirstPlaces();
  Quit();
  server.PassTime(31 * 24 * 60 * 60);
  Start();
  EnterTheLobby();
  ASSERT_TRUE(player->WaitFor("Popup_AlbumEnded_Prize(Clone)"));
  player->Watch(1);
  server.RefuseNext(ServerCommands::CardCollectExpiredAlbumCollect);
  ASSERT_TRUE(player->Tap("Button"));
  EXPECT_TRUE(player->WaitUntil([&] { return !player->Find("Popup_AlbumEnded_Prize(Clone)"); }, 5));
}

// However he leaves what tells him of it, and whatever becomes of the answer.
TEST_F(CardsTest, PayForACompleteSetAndAlbum) {
  OpenTheAlbum();
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  std::int64_t coins = server.Coins();
  const auto isPaid = [&] { return !player->Find("Popup_SetCompleted(Clone)"); };
  Complete(0);
  ASSERT_TRUE(player->Tap("Popup_SetCompleted(Clone)/Close"));
  ASSERT_TRUE(player->WaitUntil(isPaid, 5));
  player->Watch(1);
  EXPECT_EQ(server.Coins(), coins += 40'000);
  CloseAllPopups();

  Complete(1);
  const auto isAwake = [&] {
    return player->Find("Popup_SetCompleted(Clone)/Button")->Get<Foundation::AnalyticButton>()->EnabledState();
  };
  EXPECT_TRUE(isAwake());
  server.SetSilent(true);
  player->Tap("Popup_SetCompleted(Clone)/Button");
  player->Watch(1);
  EXPECT_FALSE(isAwake()) << "his tap has counted, however far away the server is";
  server.SetSilent(false);
  server.DropConnections();
  player->Watch(5);
  player->Tap("Popup_SetCompleted(Clone)/Button");
  EXPECT_TRUE(player->WaitUntil(isPaid, 5)) << "he has it already";
  EXPECT_EQ(server.Coins(), coins += 2 * 60'000);

  for (const int last : {2, 3}) {
    CloseAllPopups();
    Complete(last);
    player->Watch(3);  // it counts up
    const std::string promise = TextOf("Popup_SetCompleted(Clone)/Coins");
    server.PassTime(3 * 60 * 60);  // sets no longer pay double then, but he has seen what this one is worth
    player->Tap("Popup_SetCompleted(Clone)/Button");
    ASSERT_TRUE(player->WaitUntil(isPaid, 5));
    coins += Integration::CoinUtils::ConvertCoinStringToNumber(promise);
    EXPECT_TRUE(player->WaitUntil([&] { return server.Coins() == coins; }, 5)) << promise;
  }
  ASSERT_TRUE(player->WaitFor("Popup_AlbumCompleted(Clone)"));
  player->Watch(2);
  Look("cards album complete");
  player->Tap("Popup_AlbumCompleted(Clone)/Button");
  player->Watch(5);
  CloseAllPopups();
  EXPECT_EQ(Cards()->CurrentAlbumData().CollectCount, 1);
  ASSERT_TRUE(player->Tap("Footer_CardCollect(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_CardCollect(Clone)"));
  player->Watch(1.5f);
  Look("cards album paid");
  ExpectTheBalanceOfTheServer();
}

TEST_F(CardsTest, ASeasonTakesNoPrizeAway) {
  OpenTheAlbum();
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  Complete(0);
  const std::int64_t coins = server.Coins();
  Kill();
  server.PassTime(31 * 24 * 60 * 60);
  Start();
  EnterTheLobby();
  EXPECT_GE(server.Coins(), coins + 40'000 + 6 * 500);
}

TEST_F(CardsTest, StandBesideTheReels) {
  OpenTheAlbum();
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  player->Watch(1);
  OpenTheGame();
  Look("cards beside the game");
  ASSERT_TRUE(TapBeside("Side_CardCollect(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_CardCollect(Clone)"));
  player->Watch(1);
  Look("cards in the game");
  ASSERT_TRUE(player->Tap("Popup_CardCollect(Clone)/Close"));
  player->Watch(1);
  Spin("loss");
}

TEST_F(CardsTest, StickersComeWithPurchases) {
  Start();
  EnterTheLobby();
  server.Give("VIPXP", 500);  // or the packs would bring him a new tier, too
  CloseAllPopups();
  const auto buy = [&] {
    ASSERT_TRUE(player->Tap("CoinsBest(Clone)"));
    ASSERT_TRUE(player->WaitFor("Dialog_Success_Purchase(Clone)"));
    ASSERT_TRUE(player->WaitFor("Later"));
    player->Watch(1);
    ASSERT_TRUE(player->Tap("Later"));
    player->Watch(1.5f);
  };
  player->Tap("Buy");
  player->Watch(2);
  ASSERT_TRUE(player->Tap("Stickers"));
  player->Watch(1.5f);
  Look("stickers none");
  ASSERT_TRUE(player->Tap("Popup_StickerCard(Clone)/Close"));
  player->Watch(1);
  buy();
  Look("stickers store");
  ASSERT_TRUE(player->Tap("Stickers"));
  player->Watch(2.4f);
  Look("stickers coming");
  player->Watch(3);
  Look("stickers come");
  ASSERT_TRUE(player->Tap("Popup_StickerCard(Clone)/Close"));
  player->Watch(1);
  buy();
  ASSERT_TRUE(player->WaitFor("Popup_StickerCard(Clone)"));
  ASSERT_TRUE(player->WaitFor("Complete"));
  player->Watch(1);
  Look("stickers full");
  const std::int64_t coins = server.Coins();
  server.RefuseNext("account/login/collect");
  player->Tap("Complete");
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Stickers"));
  ASSERT_TRUE(player->WaitFor("Complete"));
  player->Watch(1);
  player->Tap("Complete", 0.02f);
  player->Tap("Complete");
  player->Watch(5);
  Look("stickers next card");
  EXPECT_EQ(server.Coins(), coins + 400'000);
}

// In the coin store, once a day, however often the player closes the app.
TEST_F(CardsTest, StickersAreSpokenOfOnceADay) {
  const auto isSpokenOf = [&] {
    EXPECT_TRUE(player->Tap("Buy"));
    EXPECT_TRUE(player->WaitFor("StoreSection_Coins(Clone)"));
    player->Watch(1.5f);
    const bool isShown = player->Find("Stickers/Reminder/Tooltip") != nullptr;
    player->GoBack();
    player->Watch(1.5f);
    return isShown;
  };
  const auto comeBack = [&] {
    Quit();
    Start();
    EnterTheLobby();
    CloseAllPopups();
  };
  Start();
  EnterTheLobby();
  CloseAllPopups();
  EXPECT_FALSE(isSpokenOf()) << "he has none";
  ASSERT_TRUE(player->Tap("Buy"));
  player->Watch(2);
  ASSERT_TRUE(player->Tap("CoinsBest(Clone)"));
  ASSERT_TRUE(player->WaitFor("Dialog_Success_Purchase(Clone)"));
  ASSERT_TRUE(player->WaitFor("Later"));
  comeBack();
  EXPECT_TRUE(isSpokenOf());
  EXPECT_FALSE(isSpokenOf());
  comeBack();
  EXPECT_FALSE(isSpokenOf());
  for (const int days : {1, 8}) {  // in the end the card is lost
    Quit();
    server.PassTime(days * 24 * 60 * 60);
    Start();
    EnterTheLobby();
    CloseAllPopups();
    EXPECT_TRUE(isSpokenOf()) << days;
  }
}

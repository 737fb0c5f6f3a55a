#include "AppTest.h"
#include "casino/model/features/ICardCollectModel.h"

// The player's cards, from the first pack to the first set that is paid. Pictures are in build/road.
class CardsTest : public AppTest {
 protected:
  static Ref<Vorq::Casino::ICardCollectModel> Cards() {
    return Vorq::Casino::ICasinoModel::Instance()->CardCollectModel();
  }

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
  // Taps on something that has the name of others.
  bool TapIn(std::string_view place, std::string_view name) {
    SceneObject* const object = player->Find(place);
    const auto all = object ? object->AllBelow<RectTransform>() : std::vector<RectTransform*>();
    const auto found = std::ranges::find_if(all, [&](const auto* rect) { return rect->Owner().name == name; });
    return found != all.end() && player->Tap((*found)->Owner());
  }
  void OpenPack() {
    ASSERT_TRUE(player->Tap("OpenNow"));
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
  ASSERT_TRUE(TapIn("Small", "Open"));
  player->Watch(1.5f);
  OpenPack();
  OpenPack();
  ASSERT_TRUE(TapIn("Medium", "Open"));
  player->Watch(1.5f);
  OpenPack();
  ASSERT_TRUE(TapIn("PackShelf", "Close"));
  player->Watch(1);
  Look("cards album filled");
  ASSERT_TRUE(player->Tap("Set1_Thumbnail(Clone)"));
  player->Watch(1);
  Look("cards set");
  ASSERT_TRUE(TapIn("Card01", "Card(Clone)"));
  player->Watch(1);
  Look("cards detail");
  ASSERT_TRUE(TapIn("Detail", "Panel"));
  player->Watch(1);
  ASSERT_TRUE(TapIn("Card21", "Card(Clone)"));
  player->Watch(1);
  Look("cards wildcard offer");
  ASSERT_TRUE(player->Tap("Use"));
  player->Watch(2);
  Look("cards wildcard used");
  ASSERT_TRUE(TapIn("ItemCelebration_WildCard(Clone)", "Collect"));
  player->Watch(2);
  Look("cards set complete");
  ASSERT_TRUE(TapIn("Popup_SetCompleted(Clone)", "Button"));
  player->Watch(1.5f);
  Look("cards set paid");
  player->Watch(4);
  Look("cards after the set");
  ASSERT_TRUE(player->Tap("Trade"));
  player->Watch(1);
  Look("cards trade");
  ASSERT_TRUE(player->Tap("Convert"));
  player->Watch(1.8f);
  Look("cards trading");
  player->Watch(4);
  Look("cards traded");
  ASSERT_TRUE(TapIn("ItemCelebration_DuplicateCards(Clone)", "Collect"));
  player->Watch(6);
  Look("cards no trade");
  ASSERT_TRUE(TapIn("Market", "Close"));
  player->Watch(1);
  ASSERT_TRUE(TapIn("Popup_CardCollect(Clone)", "Albums"));
  player->Watch(1);
  Look("cards albums");
  ASSERT_TRUE(player->Tap("AlbumItem_Treasures(Clone)"));
  player->Watch(2);
  Look("cards old album");
  ASSERT_TRUE(player->Tap("Set1_Thumbnail(Clone)"));
  player->Watch(1);
  Look("cards old set");
}

TEST_F(CardsTest, StickersComeWithPurchases) {
  Start();
  EnterTheLobby();
  CloseAllPopups();
  player->Tap("Buy");
  player->Watch(2);
  Look("stickers store");
  ASSERT_TRUE(player->Tap("Stickers"));
  player->Watch(1.5f);
  Look("stickers none");
  ASSERT_TRUE(TapIn("Popup_StickerCard(Clone)", "Close"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("CoinsBest(Clone)"));
  for (int i = 0; i < 10; ++i) {
    player->Watch(1.5f);
    Look("stickers buying " + std::to_string(i));
  }
}

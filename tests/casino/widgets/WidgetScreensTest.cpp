#include "WidgetsTest.h"
#include "app/AppTest.h"
#include "casino/TestFit.h"
#include "network/bundles/CasinoAssetBundleManager.h"

namespace Vorq::Casino {
namespace {

// The app's own bundles, and those of features that are not built yet.
class BundlesWithFeatures : public Network::CasinoAssetBundleManager {
 public:
  Integration::AssetBundleStatus CheckBundleLoadedStatus(const std::string& bundleId) const override {
    if (IsOfFeature(bundleId)) return Integration::AssetBundleStatus::Loaded;
    return CasinoAssetBundleManager::CheckBundleLoadedStatus(bundleId);
  }
  Ref<SceneObject> LoadPrefabFromBundle(const Integration::AssetData& assetData) const override {
    if (IsOfFeature(assetData.BundleId)) return Bundle::Loaded(assetData.BundleId)->Template(assetData.PrefabName);
    return CasinoAssetBundleManager::LoadPrefabFromBundle(assetData);
  }

 private:
  static bool IsOfFeature(const std::string& bundleId) {
    return bundleId == "test_widgets" || bundleId == "casino_dailymysteryprize";
  }
};

}  // namespace

// The whole app with widgets, to be looked at: build/widgets-lobby-1334x750.png and its sisters.
class WidgetScreensTest : public AppTest {
 protected:
  WidgetScreensTest() {
    world.emplace();
    app.emplace(App::CasinoApp::Options{.data = folder.path, .gameServer = server.Url()});
    Integration::ICasinoAssetBundleManager::Use<BundlesWithFeatures>();
    player.emplace(*world);
    app->Start();
    features.emplace();
    EnterTheLobby();
    player->Watch(1);
  }
  ~WidgetScreensTest() override { features.reset(); }

  void Offer(const std::string& footer, const std::string& side, bool forLobby) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(WidgetUpdate(footer, side, forLobby));
    player->Watch(0.5f);
  }
  // All around the lobby or the game, on screens of three shapes, after a tap on each of them.
  void Look(const std::string& name, const char* tapped = nullptr) {
    for (const glm::ivec2 size : {glm::ivec2(2048, 1536), {2960, 1440}, {1334, 750}}) {
      Screen::Set(size);
      player->Watch(0.3f);
      if (tapped && player->Tap(tapped)) player->Watch(0.3f);
      Picture::OfScreen().Save("build/widgets-" + name + "-" + std::to_string(size.x) + "x" + std::to_string(size.y) +
                               ".png");
      for (const char* place : {"Screen/Top", "Screen/Right", "Screen/Bottom"}) ExpectToFit(*player->Find(place));
    }
  }

  std::optional<TestWidgets> features;
};

TEST_F(WidgetScreensTest, FitTheLobbyAndTheGames) {
  Look("lobby");
  Offer("Bingo Cards Bonus Quests! Gifts", "Bingo Cards Bonus Quests! Gifts /Jackpot", true);
  ASSERT_TRUE(player->Tap("Open"));
  Look("lobby-open");

  OpenTheGame();
  Look("game");
  Look("game-scrolled", "Down");
  ASSERT_TRUE(TapBeside("Side_Bingo(Clone)"));
  Look("game-panel");
}

TEST_F(WidgetScreensTest, LeadToTheFeatures) {
  const Bundle prize("casino_dailymysteryprize", {{"Popup_DailyMysteryPrize.prefab.json", R"({
      "rect": { "sizeDelta": [720, 430] },
      "components": [ { "Engine.Animator": { "controller": "application/Pop" } },
                      { "Vorq.Casino.PopupCTAComponent": { "ComponentAnimator": "." } } ],
      "children": [ { "name": "Panel", "template": "application/Notice" } ] })"}});
  Offer("Prize Quests!", "", true);
  ASSERT_TRUE(player->Tap("Footer_Quests(Clone)"));
  ASSERT_TRUE(player->WaitFor("Popup_UnderMaintenance(Clone)", 2));
  player->Watch(0.5f);
  ASSERT_TRUE(player->Tap("Okay"));
  player->Watch(1);
  ASSERT_TRUE(player->Tap("Footer_Prize(Clone)"));
  EXPECT_TRUE(player->WaitFor("Popup_DailyMysteryPrize(Clone)", 2));
}

}  // namespace Vorq::Casino

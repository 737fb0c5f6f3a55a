#include "WidgetsTest.h"
#include "app/CasinoApp.h"
#include "network/bundles/CasinoAssetBundleManager.h"
#include "practice/session/PracticePlayer.h"

namespace Vorq::Casino {
namespace {

// The app's own bundles, and one with features that are not built yet.
class BundlesWithFeatures : public Network::CasinoAssetBundleManager {
 public:
  Integration::AssetBundleStatus CheckBundleLoadedStatus(const std::string& bundleId) const override {
    if (bundleId == "test_widgets") return Integration::AssetBundleStatus::Loaded;
    return CasinoAssetBundleManager::CheckBundleLoadedStatus(bundleId);
  }
  Ref<SceneObject> LoadPrefabFromBundle(const Integration::AssetData& assetData) const override {
    if (assetData.BundleId == "test_widgets") return Bundle::Loaded("test_widgets")->Template(assetData.PrefabName);
    return CasinoAssetBundleManager::LoadPrefabFromBundle(assetData);
  }
};

}  // namespace

// The whole app with widgets, to be looked at: build/widgets-lobby-1334x750.png and its sisters.
class WidgetScreensTest : public WorldTest {
 protected:
  WidgetScreensTest() {
    Platform::Background::isInstant = false;
    Integration::ICasinoAssetBundleManager::Use<BundlesWithFeatures>();
    app.Start();
  }
  static void Offer(const std::string& footer, const std::string& side, bool forLobby) {
    ICasinoModel::Instance()->NetworkDataReceivedHandler(WidgetUpdate(footer, side, forLobby));
  }
  // On screens of three shapes, after a tap on each of them.
  void Look(const std::string& name, const char* tapped = nullptr) {
    for (const glm::ivec2 size : {glm::ivec2(2048, 1536), {2960, 1440}, {1334, 750}}) {
      Screen::Set(size);
      player.Watch(0.3f);
      if (tapped && player.Tap(tapped)) player.Watch(0.3f);
      Picture::OfScreen().Save("build/widgets-" + name + "-" + std::to_string(size.x) + "x" + std::to_string(size.y) +
                               ".png");
    }
  }

  App::CasinoApp app{{}};
  const TestWidgets features;
  Practice::PracticePlayer player{World::Instance()};
};

TEST_F(WidgetScreensTest, FitsTheLobbyAndTheGames) {
  ASSERT_TRUE(player.WaitFor("TopHud(Clone)"));
  ASSERT_TRUE(player.WaitUntil([&] { return player.Find("LoadingScreen") == nullptr; }));
  player.Watch(1);
  Offer("Bingo Cards Bonus Quests! Gifts", "Bingo Cards Bonus Quests! Gifts /Jackpot", true);
  player.Watch(1);
  Look("lobby");
  ASSERT_TRUE(player.Tap("Open"));
  player.Watch(0.5f);
  Look("lobby-open");

  ASSERT_TRUE(player.Tap("Carousel_Game_IvrKss_5R(Clone)"));
  ASSERT_TRUE(player.WaitUntil([] { return Integration::IGameLayer::Instance()->Loaded(); }));
  player.Watch(2);
  Look("game");
  Look("game-scrolled", "Down");
  Offer("", "Gifts /Jackpot", false);
  player.Watch(0.5f);
  Look("game-fewer");
  ASSERT_TRUE(player.Tap("Side_Jackpot(Clone)"));
  player.Watch(0.5f);
  Look("game-panel");
}

}  // namespace Vorq::Casino

/*
 * Checks the two ways in which CasinoAssetBundleManager loads bundles: at once, or from a
 * background queue that has to be started. TestBundles stands in for the loader, so a test can
 * hold a bundle back or let it fail. Each way has its own event, and the diary shows which of them
 * fired, in what order and with what result.
 */
#include "TestBundles.h"
#include "WorldTest.h"
#include "network/bundles/CasinoAssetBundleManager.h"
#include "network/bundles/CasinoAssetBundles.h"

namespace Vorq::Network {
namespace {

using Integration::IAssetBundleManager;

// Its events are written down: "now" for what somebody needed at once, "later" for the background.
class CasinoAssetBundleManagerTest : public WorldTest {
 protected:
  CasinoAssetBundleManagerTest() {
    IAssetBundleManager::Use<TestBundles>();
    manager.ImmediateAssetBundleLoadCompleteEvent.Add({&manager, Note("now ")});
    manager.BackgroundAssetBundleLoadCompleteEvent.Add({&manager, Note("later ")});
  }
  std::function<void(const std::string&, bool)> Note(const char* when) {
    return [this, when](const std::string& bundle, bool success) {
      // Other bundles are left out of the diary. The prefix has 13 letters, so "casino_games_a" is
      // noted as "a".
      if (!bundle.starts_with("casino_games_")) return;
      diary += when + bundle.substr(13) + (success ? " + " : " - ");
    };
  }
  std::string Diary() { return std::exchange(diary, ""); }
  static TestBundles& Server() { return dynamic_cast<TestBundles&>(*IAssetBundleManager::Instance()); }

  CasinoAssetBundleManager& manager = stage.Add<CasinoAssetBundleManager>();

 private:
  std::string diary;
};

}  // namespace

TEST_F(CasinoAssetBundleManagerTest, EverybodyHearsOfABundleThatOthersNeedToo) {
  Server().heldBack = {"casino_games_a", "casino_games_b"};
  manager.AddAssetBundleToBackgroundLoadQueue("casino_games_a");
  manager.AddAssetBundleToBackgroundLoadQueue("casino_games_b");
  manager.ImmediatelyLoadAssetBundle("casino_games_a");  // while it still waits
  // One finished load answers both who asked at once and the queue, although the queue has not
  // been started yet.
  Server().Finish("casino_games_a");
  EXPECT_EQ(Diary(), "now a + later a + ");
  manager.StartBackgroundLoadQueue();
  manager.ImmediatelyLoadAssetBundle("casino_games_b");  // while it is on its way
  Server().Finish("casino_games_b");
  EXPECT_EQ(Diary(), "now b + later b + ");
}

TEST_F(CasinoAssetBundleManagerTest, TriesAgainWhatTheLobbyIsWaitingFor) {
  manager.AddAssetBundleToBackgroundLoadQueue("casino_games_a");
  Server().failing = {"casino_games_a"};
  manager.StartBackgroundLoadQueue();
  EXPECT_EQ(Diary(), "later a - ");
  // The test never clears the failure, yet the next try succeeds within these 40 frames without
  // anybody asking again.
  Frames(40, 1);
  EXPECT_EQ(Diary(), "later a + ");
}

}  // namespace Vorq::Network

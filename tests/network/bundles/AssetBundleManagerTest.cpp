/*
 * Loads asset bundles through the real AssetBundleManager and NetworkManager from a practice
 * server into a temporary cache folder. The Witness is the callback for the loads and writes each
 * result into a diary; UntilTold() steps frames until enough results are there, and Diary() reads
 * and empties it. The tests follow how bundles are shared, held, released and tried again after a
 * failure.
 */
#include <thread>

#include "FromJson.h"
#include "TemporaryFolder.h"
#include "WorldTest.h"
#include "base/AppSettings.h"
#include "integration/INetworkManager.h"
#include "network/NetworkManager.h"
#include "network/bundles/AssetBundleManager.h"
#include "platform/storage/Folders.h"
#include "practice/server/PracticeServer.h"

using namespace Integration;

namespace Vorq::Network {
namespace {

// The whole way from the game server's asset map to bundles in memory, on the practice server.
class AssetBundleManagerTest : public WorldTest {
 protected:
  AssetBundleManagerTest() {
    // The members are built before this body runs, so the server's address and the folder's path
    // are known. Both must be set before Init() starts the network.
    AppSettings::deployment.GameServer = server.Url();
    Platform::Folders::cache = cache.path;
    INetworkManager::Use<NetworkManager>();
    IAssetBundleManager::Use<AssetBundleManager>();
    INetworkManager::Instance()->Init();
  }

  struct Witness : Object {
    void Loaded(const std::string& name, bool success) { diary += name + (success ? " + " : " - "); }
    std::string diary;
  };

  IAssetBundleManager& Bundles() { return *IAssetBundleManager::Instance(); }
  IAssetBundleManager::Loaded Tell() { return {&witness, &Witness::Loaded}; }
  std::string Diary() { return std::exchange(witness.diary, ""); }
  void UntilTold(int times = 1) {
    // Counts the marks since Diary() was last read, so results not yet read count as well. This
    // works because no bundle or group name used here contains a plus or a minus.
    for (int frame = 0; std::count_if(witness.diary.begin(), witness.diary.end(),
                                      [](char each) { return each == '+' || each == '-'; }) < times;
         ++frame) {
      ASSERT_LT(frame, 3000) << "it never happened: " << witness.diary;
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }

  TemporaryFolder cache;
  Practice::PracticeServer server;
  Witness witness;
};

}  // namespace

TEST_F(AssetBundleManagerTest, LoadsWhatIsAskedForEvenBeforeTheMapIsThere) {
  // A group reports once, under its own name, and an unknown member doesn't spoil it: three names,
  // one of them unknown, still end in "Core + ".
  Bundles().LoadAssetBundleGroup("Core", {"casino_shared_sprites", "unknown", "casino_shared_audio"}, Tell());
  UntilTold();
  EXPECT_EQ(Diary(), "Core + ");
  EXPECT_EQ(Bundles().GetAssetBundleStatus("casino_shared_audio"), AssetBundleStatus::Loaded);
  EXPECT_TRUE(Bundles().FetchAssetBundle("casino_shared_sprites")->Contains("coin"));
  EXPECT_EQ(Bundles().GetAssetBundleLoadProgress("casino_shared_audio"), 1);
  EXPECT_EQ(Bundles().GetAssetBundleStatus("casino_carousel"), AssetBundleStatus::RequiresDownload);
  EXPECT_EQ(Bundles().GetAssetBundleStatus("unknown"), AssetBundleStatus::Unknown);

  EXPECT_LT(Bundles().GetAssetBundleLoadSize("casino_shared_audio"), 1 << 20) << "its own size, not a guess";
  // The refusal is raised by hand on the proxy's event, when the map has long been used.
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerErrorEvent(FromJson(R"({"command":"application/assetMap","success":false})"));
  EXPECT_TRUE(Bundles().FetchAssetBundle("casino_shared_audio")) << "a late refusal takes nothing away";

  Bundles().LoadAssetBundle("casino_shared_audio", Tell());
  EXPECT_EQ(Diary(), "casino_shared_audio + ");  // before the call returned
  // The bundle is held twice, by the group and by the single load above, so the first unload
  // leaves it in memory and the second takes it out. Its file stays on disk, hence Cached.
  // FetchAssetBundle doesn't count as a hold.
  Bundles().UnloadAssetBundle("casino_shared_audio");
  EXPECT_TRUE(Bundles().FetchAssetBundle("casino_shared_audio"));
  Bundles().UnloadAssetBundle("casino_shared_audio");
  EXPECT_FALSE(Bundles().FetchAssetBundle("casino_shared_audio"));
  EXPECT_EQ(Bundles().GetAssetBundleStatus("casino_shared_audio"), AssetBundleStatus::Cached);

  // Unlike a loaded bundle, an unknown one is answered a frame later and not inside the call.
  Bundles().LoadAssetBundle("unknown", Tell());
  EXPECT_EQ(Diary(), "");
  Frames(1);
  EXPECT_EQ(Diary(), "unknown - ");
}

TEST_F(AssetBundleManagerTest, KeepsWhatBothGroupsNeedAndLoadsAgainWhatHasFailed) {
  Bundles().LoadAssetBundleGroup("A", {"casino_shared_sprites", "casino_shared_audio"}, Tell());
  UntilTold();
  const auto shared = Bundles().FetchAssetBundle("casino_shared_sprites");
  server.FailNextDownload("casino_carousel");
  // The second list is what may go. The sprites are in both lists and stay, so the handle taken
  // before remains good; the audio goes, even though B fails.
  Bundles().CrossLoadAssetBundleGroup("B", {"casino_shared_sprites", "casino_carousel"},
                                      {"casino_shared_sprites", "casino_shared_audio"}, Tell());
  // "A + " has not been read yet, so B's result is the second mark.
  UntilTold(2);
  EXPECT_EQ(Diary(), "A + B - ");
  EXPECT_TRUE(TakeLog().ends_with("/casino_carousel can't be loaded: the server answers with 500\n"));
  EXPECT_TRUE(shared);
  EXPECT_FALSE(Bundles().FetchAssetBundle("casino_shared_audio"));
  // Only one download was told to fail, so asking again succeeds.
  Bundles().LoadAssetBundle("casino_carousel", Tell());
  UntilTold();
  EXPECT_EQ(Diary(), "casino_carousel + ");
}

}  // namespace Vorq::Network

#include <sstream>

#include "FromJson.h"
#include "TestBundles.h"
#include "casino/manager/CasinoStartUp.h"
#include "casino/services/IdleServices.h"
#include "games/core/GameTest.h"
#include "integration/games/IAvailableGames.h"

namespace Vorq::Casino {

using namespace Integration;

class TestLoader : public Object, public virtual ICasinoLoader {
 public:
  void SetState(CasinoLoadingState state) override { isAsking |= state == CasinoLoadingState::AppAssetsFailedToLoad; }
  void SetMarketingTexts(const INetworkData&) override {}
  void SetThemedSkinAssetId(const std::string&) override {}
  void ShowThemedSkin() override {}
  void SetForcedUpdatePopup(const INetworkData&) override { isTurnedAway = true; }
  void StartAnalytics() override {}
  void StopAnalytics() override {}
  void Hide() override {}
  void SetActive(bool) override {}
  void Destroy() override {}

  bool isAsking = false;  // whether to try again
  bool isTurnedAway = false;
};

// Knows nobody from last time, so that everybody comes as a guest.
class TestServices : public IdleServices {
 public:
  void AttemptAutoLogin() override { AutoLoginAttemptedEvent(false); }
  void GuestLogin(bool) override { ++logins; }

  int logins = 0;
};

class TestGames : public Object, public virtual IAvailableGames {
 public:
  void Init(const Event<>& readyEvent) override { waiting = readyEvent; }
  bool IsReady() const override { return ready; }
  std::vector<AvailableGame> AllGames() const override { return {game}; }
  const AvailableGame* Find(const std::string& name) const override {
    return ready && name == game.WorkingName ? &game : nullptr;
  }
  void Answer(bool success) {
    ready = success;
    (success ? waiting : Error)();
  }

 private:
  Event<> waiting;
  AvailableGame game{"IVRKSS_5R", "", {}};
  bool ready = false;
};

class SlowCabinet : public CabinetInterface::TestCabinet {
 public:
  bool IsInitialized() const override { return isInitialized; }
  void Answer(bool success) {
    isInitialized = success;
    (success ? CabinetManagerInitializedEvent : CabinetManagerInitializationFailedEvent)();
  }

 private:
  bool isInitialized = false;
};

class CasinoStartUpTest : public Games::Shared::GameTest {
 protected:
  CasinoStartUpTest() {
    CabinetInterface::ICabinetManager::Use<SlowCabinet>();
    IExternalServicesManager::Use<TestServices>();
    IAvailableGames::Use<TestGames>();
    IAssetBundleManager::Use<TestBundles>();
  }

  template <class T, class Contract = T>
  static T& The() {
    return dynamic_cast<T&>(*Contract::Instance());
  }

  void Begin() {
    startUp = &stage.AddChild("StartUp").Add<CasinoStartUp>();
    startUp->CompletedEvent.Add({&*startUp, [this] { ++completed; }});
    Bundles().heldBack = {"CoreCasinoAssetsBundles", "InitialGamesAssetBundles", "PromotionAssetsBundles",
                          "SplashScreenAssetsBundles"};
    startUp->Begin(&loader);
  }
  static TestBundles& Bundles() { return The<TestBundles, IAssetBundleManager>(); }

  // One thing that happens; "!" before it says that it fails.
  void Happen(std::string step) {
    const bool success = !step.starts_with('!');
    if (!success) step.erase(0, 1);
    const auto receive = [&](const char* text) { startUp->MessageReceived(FromJson(text)); };
    if (step == "hello") receive(R"({"command": "SplashScreenEvent", "data": {}})");
    if (step == "holidays") receive(R"({"command": "SplashScreenEvent", "data": {"assetId": "casino_xmas/Snow"}})");
    if (step == "snow") Bundles().Finish("SplashScreenAssetsBundles", success);
    if (step == "later") Frames(10, 2);
    if (step == "login" && success) receive(R"({"command": "account/login/guest", "data": {"accountId": "7"}})");
    if (step == "login" && !success) {
      startUp->RequestFailed(FromJson(R"({"command": "account/login/guest"})"));
    }
    if (step == "session") {  // the line was lost, and the server does not know who is back
      startUp->RequestFailed(FromJson(R"({"command": "account/authenticate"})"));
    }
    if (step == "damaged") {
      receive(R"({"command": "account/login/guest", "data": {"preloadIds": 5, "carouselData": {"rooms": [
                  5, {"type": {}}, {"type": "lobby", "slots": [7, {"type": "Slot", "assetId": {}},
                                                               {"type": "Slot", "assetId": "tile/A"}]}]}}})");
    }
    if (step == "resume") {
      receive(R"({"command": "account/login/guest", "data": {"preloadIds": ["IVRKSS_5R"]}})");
    }
    if (step == "carousel") receive(R"({"command": "CarouselUpdate", "data": {"rooms": []}})");
    if (step == "offer") receive(R"({"command": "PreloadAssets", "data": {"assetIds": ["casino_promo_xmas"]}})");
    if (step == "games") The<TestGames, IAvailableGames>().Answer(success);
    if (step == "core") Bundles().Finish("CoreCasinoAssetsBundles", success);
    if (step == "tiles") Bundles().Finish("InitialGamesAssetBundles", success);
    if (step == "promotion") Bundles().Finish("PromotionAssetsBundles", success);
    if (step == "cabinet") The<SlowCabinet, CabinetInterface::ICabinetManager>().Answer(success);
    if (step == "map") IAssetBundleManager::Instance()->AssetMapLoadError("");
    if (step == "game") IGameLayer::Instance()->FinishedLoading("IVRKSS_5R");
    if (step == "again") {
      EXPECT_TRUE(std::exchange(loader.isAsking, false));
      loader.AssetsFailedPopupConfirm();
      loader.AssetsFailedPopupHidden();
    }
    Frames(2, 2);
  }

  TestLoader loader;
  Ref<CasinoStartUp> startUp;
  int completed = 0;
};

TEST_F(CasinoStartUpTest, ThePlayerArrivesInWhateverOrderThingsCome) {
  const char* const orders[] = {
      "hello games login carousel core tiles cabinet",
      "hello cabinet core login carousel games tiles",
      "games cabinet hello core carousel tiles login",
      "hello login core cabinet games carousel tiles",
      "hello login carousel games tiles cabinet core",
      "hello carousel login cabinet core games tiles",
      // A promotion that has to be there, and a game to which the player comes back.
      "hello offer games login carousel promotion core tiles cabinet",
      "hello games resume carousel core tiles game cabinet",
      "hello resume carousel core cabinet games game tiles",
      // A themed loading screen. Nobody stays outside for the want of it.
      "holidays snow games login carousel core tiles cabinet",
      "holidays !snow games login carousel core tiles cabinet",
      "holidays later games login carousel core tiles cabinet",
      // Each fails once.
      "hello games !login login carousel core tiles cabinet",
      "hello !games games login carousel core tiles cabinet",
      "hello games login carousel !core tiles again core cabinet",
      "hello games login carousel core !tiles again tiles cabinet",
      "hello games login carousel core tiles !cabinet cabinet",
      "hello games login carousel core tiles !cabinet !cabinet !cabinet !cabinet !cabinet again cabinet",
      "hello offer games login carousel !promotion core !tiles again tiles promotion cabinet",
      // A tile or an offer cannot be had, and the player has tried again.
      "hello games login carousel core !tiles again !tiles cabinet",
      "hello offer games login carousel core tiles cabinet !promotion again !promotion",
      "hello games login carousel tiles !core again !core again core cabinet",
      // Two small failures with a long download between them are nothing to worry about.
      "hello !login login later !games games carousel later !cabinet core tiles cabinet",
      // Nothing can be loaded for a while. Whatever comes after that, the player is asked first.
      "hello login !map !map !map !map !map again carousel games core tiles cabinet",
      "hello login !games !games !games !games !games carousel games core tiles cabinet again",
      "hello !login !login !login !login !login login carousel games core tiles cabinet again",
      // The line breaks and the server says hello again.
      "hello games login carousel core !session tiles cabinet login",
      "hello games hello login carousel core hello tiles cabinet",
  };
  for (const char* order : orders) {
    SCOPED_TRACE(order);
    completed = 0;
    IExternalServicesManager::Use<TestServices>();
    IAvailableGames::Use<TestGames>();
    IAssetBundleManager::Use<TestBundles>();
    CabinetInterface::ICabinetManager::Use<SlowCabinet>();
    Begin();
    std::istringstream steps(order);
    for (std::string step; steps >> step;) {
      EXPECT_EQ(completed, 0) << "before " << step;
      Happen(step);
    }
    EXPECT_EQ(completed, 1);
    startUp->Owner().Destroy();
    Frames(1);
  }
}

TEST_F(CasinoStartUpTest, ADamagedTileKeepsNobodyOut) {
  Begin();
  for (const char* step : {"hello", "games", "damaged", "core", "tiles", "cabinet"}) Happen(step);
  EXPECT_EQ(completed, 1);
  EXPECT_TRUE(Bundles().inMemory.contains("tile")) << "the others are there";
  EXPECT_NE(TakeLog(), "");
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(CasinoStartUpTest, TheServerMayTurnAnAppAway) {
  Begin();
  startUp->MessageReceived(
      FromJson(R"({"command": "TriggerUserMessagePopup", "data": {"terminate": true, "message": "Please update"}})"));
  EXPECT_TRUE(loader.isTurnedAway);
  for (const char* step : {"hello", "games", "login", "carousel", "cabinet"}) Happen(step);
  EXPECT_EQ(completed, 0);
  EXPECT_EQ((The<TestServices, IExternalServicesManager>().logins), 0);
}

// The line broke, and its successor swallowed the greeting.
TEST_F(CasinoStartUpTest, ALoginWithoutAnAnswerIsTriedAgain) {
  Begin();
  for (const char* step : {"hello", "core", "later"}) Happen(step);
  EXPECT_GT((The<TestServices, IExternalServicesManager>().logins), 1);
}

// A server that refuses everybody must not be flooded. Whoever taps on TRY AGAIN need not wait for the next time.
TEST_F(CasinoStartUpTest, ARefusedLoginIsTriedAgainAfterLongerAndLongerPauses) {
  Begin();
  Happen("hello");
  const int& logins = The<TestServices, IExternalServicesManager>().logins;
  for (int i = 0; i < 50; ++i) {
    const int before = logins;
    startUp->RequestFailed(FromJson(R"({"command": "account/login/guest"})"));
    Frames(1);
    EXPECT_LE(logins, before + (i > 5 ? 0 : 1));
  }
  int before = 0;
  do {
    before = logins;
    Happen("!login");
  } while (logins > before);
  Happen("again");
  EXPECT_GT(logins, before);
}

}  // namespace Vorq::Casino

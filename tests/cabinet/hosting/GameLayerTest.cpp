#include "TestBundles.h"
#include "TestCabinet.h"
#include "TestGameServer.h"
#include "WorldTest.h"
#include "cabinet/hosting/GameLayer.h"
#include "integration/games/IAvailableGames.h"

using namespace Integration;

namespace Vorq::Cabinet {
namespace {

class TestGames : public Object, public virtual IAvailableGames {
 public:
  void Init(const Event<>&) override {}
  bool IsReady() const override { return true; }
  std::vector<AvailableGame> AllGames() const override { return games; }
  const AvailableGame* Find(const std::string& name) const override {
    for (const AvailableGame& game : games) {
      if (game.WorkingName == name) return &game;
    }
    return nullptr;
  }
  std::vector<AvailableGame> games = {{"Roses", "BaseGame", {"shared", "roses"}},
                                      {"Pearls", "BaseGame", {"shared", "pearls"}},
                                      {"Empty", "Nowhere", {"shared"}},
                                      {"Damaged", "Damaged", {"shared"}}};
};

// A game of one scene that is loaded as soon as it has been handed its scenes, or waits for a server.
class TestGame : public Component, public virtual IGameController, public virtual IScene {
 public:
  bool RegisterGameScenes(const std::map<std::string, Ref<IScene>>& scenes,
                          const std::vector<INetworkData>& parameters) override {
    given = std::to_string(scenes.size()) + " scenes, " + std::to_string(parameters.size()) + " parameters";
    if (!waits) FinishedLoading(GameName());
    return true;
  }
  bool HasFinishedLoading() const override { return true; }
  std::string GameName() const override { return name; }
  void Unload() override {
    if (sceneName.empty()) throw std::runtime_error("lost its scene");
    AllScenesUnloaded(sceneName);
  }
  bool AwaitsPlay() const override { return true; }
  bool PerformPlay(const CabinetInterface::DashConfiguration&, bool) override { return true; }
  void ShowCurrentScene(bool) override {}
  void SetGameLocation(const std::string&, const std::string&) override {}
  bool TransitionToNextLocation() override { return true; }
  bool LeadsHome() const override { return true; }
  bool HasControl() const override { return true; }
  void TakeControl(const std::vector<GameControlReason>&) override {}
  void ReleaseControl(GameControlReason) override {}
  bool AllowGameExit() const override { return false; }
  std::string SceneName() const override { return sceneName; }
  void ShowScene() override {}
  void HideScene() override {}

  static inline std::string name = "Roses", sceneName = "BaseGame";
  static inline std::string given;
  static inline bool waits = false;

 protected:
  void OnStarted() override {
    IGameLayer::Instance()->RegisterLoadingScene(*this);
    IGameLayer::Instance()->RegisterLoadingGame(*this, 1);
  }
};
const Registered<TestGame> registeredTestGame;

class GameLayerTest : public WorldTest {
 protected:
  GameLayerTest() {
    IAssetBundleManager::Use<TestBundles>();
    CabinetInterface::ICabinetManager::Use<CabinetInterface::TestCabinet>();
    IAvailableGames::Use<TestGames>();
    INetworkManager::Use<TestNetwork>();
    IGameLayer::Use<GameLayer>();
    const auto layer = IGameLayer::Instance();
    layer->FinishedLoading.Add(&witness, &Witness::Loaded);
    layer->ErrorLoading.Add(&witness, &Witness::Failed);
    layer->FinishedUnloading.Add(&witness, &Witness::Unloaded);
  }
  struct Witness : Object {
    void Loaded(const std::string& game) { diary += "loaded " + game + " "; }
    void Failed(const std::string& game) { diary += "failed " + game + " "; }
    void Unloaded(const std::string& game) { diary += "unloaded " + game + " "; }
    std::string diary;
  };
  std::string Diary() { return std::exchange(witness.diary, ""); }

  Witness witness;
  const Bundle scenes{
      "roses",
      {{"BaseGame.scene.json", R"({ "components": [ { "Vorq.Cabinet.(anonymous namespace).TestGame": {} } ] })"},
       {"Damaged.scene.json", R"({ "components": [] })"}}};
  TestGameServer& Server() { return dynamic_cast<TestNetwork&>(*INetworkManager::Instance()).gameServer; }
  IGameLayer& games() { return *IGameLayer::Instance(); }
  TestBundles& Bundles() { return *IAssetBundleManager::Instance().As<TestBundles>(); }
};

}  // namespace

TEST_F(GameLayerTest, OpensAGameClosesItAndOpensAnother) {
  EXPECT_TRUE(games().AllowGameExit());
  EXPECT_TRUE(games().Load("Roses", {StringData("roomId", "lobby")}));
  EXPECT_FALSE(games().Load("Pearls", {}));
  EXPECT_FALSE(games().Unload());
  Frames(3);
  EXPECT_EQ(TestGame::given, "1 scenes, 1 parameters");
  EXPECT_EQ(games().GameName(), "Roses");
  EXPECT_TRUE(games().PerformPlay({}, false));
  EXPECT_FALSE(games().AllowGameExit());
  EXPECT_TRUE(games().Load("Roses", {}));
  EXPECT_EQ(Diary(), "loaded Roses loaded Roses ");
  EXPECT_TRUE(games().Unload());
  EXPECT_EQ(games().GameName(), "");
  Frames(3);
  EXPECT_EQ(Diary(), "unloaded Roses ");
  EXPECT_TRUE(Bundles().inMemory.contains("roses"));
  TestGame::name = "Pearls";
  EXPECT_TRUE(games().Load("Pearls", {}));
  Frames(3);
  EXPECT_FALSE(Bundles().inMemory.contains("roses"));
  EXPECT_EQ(Diary(), "loaded Pearls ");
}

// No other game opens before it is gone.
TEST_F(GameLayerTest, ClosesAGameThatDoesNotKnowItsMainScene) {
  for (const char* const name : {"Garden", ""}) {
    TestGame::sceneName = name;
    games().Load("Roses", {});
    Frames(3);
    games().Unload();
    Frames(3);
    EXPECT_EQ(Diary(), "loaded Roses unloaded Roses ") << name;
    EXPECT_EQ(Scenes::Instance().Find("BaseGame"), nullptr);
  }
  EXPECT_NE(TakeCaught(), "");
}

TEST_F(GameLayerTest, SaysWhatCannotBeOpenedAndCanBeAskedAgain) {
  EXPECT_FALSE(games().Load("Unknown", {}));
  EXPECT_EQ(Diary(), "failed Unknown ");
  Bundles().failing.insert("Roses");
  EXPECT_TRUE(games().Load("Roses", {}));
  EXPECT_EQ(Diary(), "unloaded Roses failed Roses ");
  EXPECT_EQ(TakeLog(), "ERROR LOADING Roses\n");
  games().Load("Empty", {});
  EXPECT_EQ(Diary(), "unloaded Empty failed Empty ");
  EXPECT_EQ(TakeLog(), "ERROR LOADING Empty\n");
  TestGame::name = "Roses";
  EXPECT_TRUE(games().Load("Roses", {}));
  Frames(3);
  EXPECT_EQ(Diary(), "loaded Roses ");
}

TEST_F(GameLayerTest, GivesUpAGameThatNeverGetsReady) {
  games().Load("Damaged", {});
  Frames(20);
  EXPECT_EQ(Diary(), "unloaded Damaged failed Damaged ");

  TestGame::waits = true;
  games().Load("Roses", {});
  Frames(20);
  EXPECT_EQ(Diary(), "");
  Server().Refuse(R"({"command":"machine/info","success":false})");
  EXPECT_EQ(Diary(), "unloaded Roses failed Roses ");
  Frames(2);
  EXPECT_EQ(Scenes::Instance().Find("BaseGame"), nullptr);

  games().Load("Roses", {});
  Frames(40, 1);
  EXPECT_EQ(Diary(), "unloaded Roses failed Roses ");
  Server().Send(R"({"command":"machine/info","data":{"machineId":"Roses"}})");
  EXPECT_EQ(Server().TakeRequests(), "machine/exit") << "nobody is in the game that opens too late";

  games().Load("Roses", {});
  Frames(3);
  Server().Send(R"({"command":"machine/info","data":{"machineId":"Roses"}})");
  Frames(40, 1);
  EXPECT_EQ(Diary(), "unloaded Roses failed Roses ") << "one of its scenes has failed over the description";

  TestGame::waits = false;
  games().Load("Roses", {});
  Frames(3);
  EXPECT_EQ(Diary(), "loaded Roses ");
  Frames(40, 1);
  EXPECT_EQ(Diary(), "");
  EXPECT_EQ(TakeLog(), "ERROR LOADING Damaged\nERROR LOADING Roses\nERROR LOADING Roses\nERROR LOADING Roses\n");
}

TEST_F(GameLayerTest, GivesNoGameUpForASceneThatItHasNotNamed) {
  struct Guest : Object, virtual IScene {
    std::string SceneName() const override { return "Guest"; }
    void ShowScene() override {}
    void HideScene() override {}
  } guest;
  TestGame::waits = true;
  games().Load("Roses", {});
  Frames(3);
  games().RegisterLoadingScene(guest);
  Frames(20);
  EXPECT_TRUE(games().Loading());
  EXPECT_EQ(Diary(), "");
}

TEST_F(GameLayerTest, BringsBundlesInWithoutOpeningTheGame) {
  EXPECT_FALSE(games().AreAssetsAvailable("Roses"));
  EXPECT_TRUE(games().Preload("Roses"));
  EXPECT_EQ(Diary(), "loaded Roses ");
  EXPECT_FALSE(games().Loaded());
  EXPECT_TRUE(games().AreAssetsAvailable("Roses"));
}

}  // namespace Vorq::Cabinet

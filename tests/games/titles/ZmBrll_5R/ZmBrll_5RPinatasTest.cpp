#include <fmt/format.h>

#include "TestSounds.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/ZmBrll_5R/pinatas/ZBRPinataPickController.h"
#include "games/titles/ZmBrll_5R/pinatas/ZBRPinataRollupMeter.h"
#include "games/titles/ZmBrll_5R/walk/ZBRDimmerController.h"

namespace Games::ZmBrll_5R {
namespace {

// A round with twelve piñatas, and nobody who shows them.
class ZmBrll_5RPinatasTest : public TouchedButtons {
 protected:
  ZmBrll_5RPinatasTest() {
    Open();
    AddButtons<PickButton>(12);
    SceneObject& object = stage.AddChild("Hits", false);
    round = &object.Add<ZBRPinataPickController>();
    round->featureName = "Hits";
    round->pickButtons = container;
    round->powerhitRNG = &object.Add<PowerhitRNG>();
    round->powerhitRNG->SetSeed();
    round->OnPresentationComplete.Add({&writer, [this](IPickController&) { isOver = true; }});
    object.SetActive(true);
  }
  void Begin(const char* data) {
    isOver = false;
    round->Cleanup();
    round->Initialize();
    round->HandleServerData(FromJson(data));
    round->Play();
  }
  // Hits piñatas until there is no swing left.
  void HitAll() {
    for (int i = 0; i < 12 && !isOver; ++i) {
      if (IsOpen(i)) Touch(i);
    }
  }

  Ref<ZBRPinataPickController> round;
  bool isOver = false;
};

// A prize that is counted for half a second, with a sound that lasts longer.
class ZmBrll_5RPrizeTest : public GameTest {
 protected:
  ZmBrll_5RPrizeTest() {
    sounds.rollups = {{0, &AddSound(), &AddSound()}};
    for (auto* each : {&meter, &other}) {
      each->rollupAudioController = &sounds;
      each->rollupTime = 0.5f;
    }
    Frames(2);
  }
  AudioHolder& AddSound() {
    auto& sound = stage.AddChild("Sound", false).Add<AudioHolder>();
    sound.clip = &*clip;
    sound.loadOnEnable = true;
    sound.Owner().SetActive(true);
    return sound;
  }

  const std::string file = SoundFileOf(2);
  const Owned<AudioClip> clip = Make<AudioClip>(file);
  ZBRPinataRollupAudioController& sounds = stage.AddChild("Sounds").Add<ZBRPinataRollupAudioController>();
  ZBRPinataRollupMeter& meter = stage.AddChild("Prize").Add<ZBRPinataRollupMeter>();
  ZBRPinataRollupMeter& other = stage.AddChild("Other").Add<ZBRPinataRollupMeter>();
};

}  // namespace

// What has been won says how many times the round pays, and what comes behind it follows.
TEST_F(ZmBrll_5RPinatasTest, CountCoinsOnceTheyHaveBeenPicked) {
  Begin(R"({"PicksPerCycle":3,"AvailablePicks":[{"PickValue":5,"PickType":"Credit"},
      {"PickType":"CoinGame","BonusTotal":{"Multiplier":2},"SubBonusData":{"CoinGamePicks":{"CoinValue":[40,10],"GoldCoin":[true,false]}}},
      {"PickValue":7}]})");
  std::vector<std::int64_t> sums;
  round->OnAwardUpdated.Add({&writer, [&](IPickController&) { sums.push_back(round->TotalPickSum()); }});
  HitAll();
  EXPECT_TRUE(isOver);
  EXPECT_EQ(sums, (std::vector<std::int64_t>{5, 5, 85, 99}));
}

// Two fall by themselves, whenever that is, and pay as well. Nothing comes out of them twice.
TEST_F(ZmBrll_5RPinatasTest, FallByThemselves) {
  for (int times = 0; times < 10; ++times) {
    Begin(R"({"PicksPerCycle":3,"AvailablePicks":[{"PickValue":1},{"PickValue":2},{"PickValue":4},{"PickValue":100},
        {"PickValue":8,"PinataFell":true},{"PickValue":16,"PinataFell":true}]})");
    HitAll();
    ASSERT_TRUE(isOver);
    EXPECT_EQ(round->TotalPickSum(), 31);
    const INetworkData saved = round->PowerhitData();
    EXPECT_EQ(saved["PickedPinataFallIndices"].GetIntArrayData().size(), 2);
    EXPECT_EQ(std::ranges::count(saved["ShakesToFall"].GetBoolArrayData(), true), 2);
  }
}

// The app is closed after the first swing. What had fallen lies there, and the other swings are still to come.
TEST_F(ZmBrll_5RPinatasTest, AreFoundAgain) {
  const char* const data = R"({"PicksPerCycle":2,"AvailablePicks":[{"PickValue":1},{"PickValue":2},{"PickValue":100},
      {"PickValue":8,"PinataFell":true},{"PickValue":16,"PinataFell":true}]})";
  for (int times = 0; times < 10; ++times) {
    Begin(data);
    INetworkData saved;
    round->OnPowerhitDataChanged.Add({&writer, [&](IPickController&) {
                                        if (!saved) saved = round->PowerhitData();
                                      }});
    Touch(5);
    round->Cleanup();
    isOver = false;
    round->Initialize();
    round->HandleServerData(FromJson(data));
    round->HandlePowerhitData(saved);
    round->OnActivePowerhitLoad();
    round->OnActivePowerhitControl();
    EXPECT_FALSE(isOver);
    HitAll();
    EXPECT_TRUE(isOver);
    EXPECT_EQ(round->TotalPickSum(), 27);
  }
}

// The most valuable ones are greeted most loudly, wherever they stand in the reply.
TEST_F(ZmBrll_5RPinatasTest, AreRankedByWhatTheyHold) {
  Begin(R"({"PicksPerCycle":3,"AvailablePicks":[{"PickValue":50},{"PickValue":1},{"PickValue":9}]})");
  HitAll();
  std::string ranks;
  for (int i = 0; i < 12; ++i) {
    if (const auto prize = round->GetPickValue(i).As<ZBRPinataPickValue>()) {
      ranks += fmt::format("{}:{} ", prize->Value, prize->PickValueRank);
    }
  }
  EXPECT_EQ(ranks, "50:2 1:0 9:1 ");
}

// All piñatas are told of each change, and share their sounds.
TEST_F(ZmBrll_5RPrizeTest, FallsSilentWhenItsCountIsCutShort) {
  meter.ChangeValue(100);
  meter.RollupToChangedValue();
  Frames(3);
  other.SetValue(7);
  EXPECT_TRUE(sounds.rollups[0].rollup->isPlaying);
  meter.SetValue(100);
  EXPECT_FALSE(sounds.rollups[0].rollup->isPlaying);
  EXPECT_TRUE(sounds.rollups[0].terminator->isPlaying);
}

class ZmBrll_5RDimmersTest : public StepTest {};

// The window stays as the last win has left it while the game moves on to the piñatas.
TEST_F(ZmBrll_5RDimmersTest, LeaveTheWinningCellsLit) {
  auto& cells = stage.AddChild("Cells").Add<ZBRDimmerController>();
  for (int i = 0; i < 15; ++i) cells.dimmers.emplace_back(&cells.Owner().AddChild("Cell").Add<ClipPlayer>());
  auto& location = stage.AddChild("Location").Add<GameLocationManager>();
  const auto lit = [&] {
    std::string places;
    for (size_t i = 0; i < cells.dimmers.size(); ++i) {
      if (!cells.dimmers[i]->Owner().Active()) places += std::to_string(i) + " ";
    }
    return places;
  };
  const auto show = [&](const char* name) {
    const auto win = MakeCounted<IWinData>();
    win->WinName = name;
    win->SymbolLocations = {{0, 1}, {4, 2}};
    cells.Display(win, {&caller, [](auto&, const auto&) { TestStep::diary += "."; }});
    return Diary() + lit();
  };
  EXPECT_EQ(show("M1"), ".1 14 ");
  for (const auto& [next, left] : {std::pair("PinataBonus", "1 14 "), {"BaseGame", ""}}) {
    location.SetGameLocation("BaseGame", "BaseGame", std::string(next));
    cells.Stop({});
    EXPECT_EQ(lit(), left) << next;
  }

  auto& step = stage.AddChild("Step").Add<ZBRDelayedFadeXandorDimmers>();
  step.dimmerController = &cells;
  step.fadeIn = false;
  step.snap = true;
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary() + lit(), ".0 1 2 3 4 5 6 7 8 9 10 11 12 13 14 ");
  EXPECT_EQ(show("B1"), ".1 14 ") << "the others get dark";
}

}  // namespace Games::ZmBrll_5R

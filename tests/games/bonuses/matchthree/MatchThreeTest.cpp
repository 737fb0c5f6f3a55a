/*
 * Checks the match-three bonus from the chips on the reels to the round of picks. ChipDataTest
 * feeds a forwarder with symbols, presences and orbs, and reads back the cells it has chosen.
 * ChipTest drives a single chip through spawning, shrinking and growing, and compares the diary
 * that its steps write. ThreeEqualChipsTest plays rounds in which the server's picks are dealt out
 * in the order of the touches, whichever chips are touched, until three are equal. The last
 * fixture looks at the references to reel containers that two objects share, and at a step that
 * keeps reels spinning.
 */
#include "games/bonuses/matchthree/BaseGameReferences.h"
#include "games/bonuses/matchthree/ChipData.h"
#include "games/bonuses/matchthree/ChipSteps.h"
#include "games/bonuses/matchthree/PickController.h"
#include "games/bonuses/overlays/OverlaySymbol.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

// What the server says of the chips on five reels, and of what else lies there.
class ChipDataTest : public WorldTest {
 protected:
  struct Window : Component, virtual IDataReceived<SymbolNames> {};
  struct Orbs : OverlayDataForwarderBase {
    Counted<IOverlayDataParameters> ExtractData(const INetworkData&) override { return {}; }
  };

  // Builds a forwarder for this call alone, plays one reply through it and gives the chips as
  // "column,row " pairs. "none" means that no positions were announced, and an empty string that
  // they were announced without a chip.
  template <class Forwarder>
  std::string Places(const std::string& presence, std::vector<std::pair<int, int>> orbs = {}) {
    SceneObject& object = stage.AddChild("Chips", false);
    auto& chips = object.Add<Forwarder>();
    chips.symbolPriorities = {"A", "B"};
    chips.symbolWindowForwarder = &window;
    chips.baseGameOverlayForwarders = {&others};
    // The test is made at compile time, so the line is dropped for a forwarder of the other type,
    // which then needs no such field.
    if constexpr (std::same_as<Forwarder, Match3IndividualReelsOverlayDataForwarder>)
      chips.columnHeights = {3, 3, 3, 3, 3};
    object.SetActive(true);
    Frames(1);
    std::string places = "none";
    chips.OverlayPositionsCalculated.Add({&chips, [&](const Counted<IOverlayDataParameters>& all) {
                                            // Each announcement replaces the one before, so the
                                            // string shows the last one.
                                            places.clear();
                                            for (const auto& chip : all->OverlaySymbols) {
                                              places +=
                                                  std::to_string(chip->Column) + "," + std::to_string(chip->Row) + " ";
                                            }
                                          }});
    chips.PreDataForwarded("machine/spin");
    window.DataReceived({{"A", "B", "A"}, {"B", "B", "A"}, {"C", "C", "C"}, {"A", "A", "A"}, {"B", "C", "B"}});
    chips.ForwardData(FromJson(R"({"Presence":)" + presence + "}")["Presence"]);
    const auto taken = MakeCounted<IOverlayDataParameters>();
    for (const auto& [reel, row] : orbs) {
      taken->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, row, "Orb"));
    }
    // The orbs come after the presences, and are sent even when there are none. A chip must
    // therefore make way for an orb that it hears of last.
    others.OverlayPositionsCalculated(taken);
    object.Destroy();
    return places;
  }

  Window& window = stage.Add<Window>();
  Orbs& others = stage.AddChild("Orbs").Add<Orbs>();
};

// One chip, whose steps write down what happens to it.
class ChipTest : public StepTest {
 protected:
  struct Everywhere : Match3MultiplierOverride {
    bool Multiplies(const SceneObject&) const override { return true; }
  };

  ChipTest() {
    chip.jackpotAvailability = &available;
    chip.shrinkDelay = &Step('S');
    chip.shrinkDimDelay = &Step('D');
    chip.growDelay = &Step('G');
    chip.litDelay = &Step('l');
    chip.dimDelay = &Step('d');
    available.SetPasses(true);
    // The chip is available before it spawns, and what the spawn writes is thrown away: reading
    // the diary empties it, so each test sees only its own steps.
    chip.OnSpawn(stage, "Match3", true, false);
    Diary();
  }

  SetableCondition& available = stage.AddChild("Available").Add<SetableCondition>();
  SceneObject& object = stage.AddChild("Chip");
  Match3OverlayChip& chip = object.Add<Match3OverlayChip>();
};

// Twelve chips, face down. The player is asked for nothing but taps.
class ThreeEqualChipsTest : public TouchedButtons {
 protected:
  ThreeEqualChipsTest() {
    Open();
    AddButtons<Match3ChipPresentation>(8);
    SceneObject& object = stage.AddChild("Bonus", false);
    bonus = &object.Add<Match3PickController>();
    bonus->featureName = "PickThreeBonus";
    bonus->pickButtons = container;
    bonus->winPickEndPoints = {&stage, &stage, &stage};
    bonus->summaryCelebrations = {{0, &stage.AddChild("Great").Add<SetableCondition>(), {}},
                                  {2, &stage.AddChild("Small").Add<SetableCondition>(), {}}};
    bonus->OnPresentationComplete.Add({&writer, [this](IPickController&) { isOver = true; }});
    object.SetActive(true);
    Begin();
  }
  // Starts a round afresh, with the server's picks coming last. It doesn't reset isOver, so it is
  // of use only before a round has ended.
  void Begin() {
    bonus->Cleanup();
    bonus->Initialize();
    bonus->Play();
    bonus->HandleServerData(data);
  }

  Ref<Match3PickController> bonus;
  const INetworkData data = FromJson(R"({"Picks":[2,0,2,3,2,1,3,0],"TotalBonusWin":5000})");
  bool isOver = false;
};

class ReelsOfAllScenesTest : public SpinningReels {};

}  // namespace

TEST_F(ChipDataTest, LieOnTheBestFreeSymbol) {
  using Chips = Match3OverlayDataForwarder;
  EXPECT_EQ(Places<Chips>("[1,1,0,0,1]"), "0,0 1,2 4,0 ") << "an A is better than a B above it";
  // With A at rows 0 and 2, reel 0 moves from the orb's row 0 to row 2. Reel 1 has its only A
  // under an orb and falls back on the B at row 0.
  EXPECT_EQ(Places<Chips>("[1,1,0,0,1]", {{0, 0}, {1, 2}}), "0,2 1,0 4,0 ") << "an orb was there first";
  EXPECT_EQ(Places<Chips>("[0,0,2,0,0]"), "2,-1 ") << "there is no symbol for it";
  EXPECT_EQ(Places<Chips>("[0,0,0,0,0]"), "");
  EXPECT_EQ(Places<Chips>(R"("none")"), "none");
  // Six presences for five reels: the first is dropped, so entries 1 and 4 become reels 0 and 3.
  // That is silent while the dropped one is 0, but six ones are logged.
  EXPECT_EQ(Places<Chips>("[0,1,0,0,1,0]"), "0,0 3,0 ") << "a reel that the game doesn't show";
  EXPECT_EQ(TakeLog(), "");
  Places<Chips>("[1,1,1,1,1,1]");
  EXPECT_NE(TakeLog().find("does not match the reel count"), std::string::npos);
}

TEST_F(ChipDataTest, LieInCellsThatTurnByThemselves) {
  // Every cell is a reel with the single row 0, counted down the columns. With three cells in
  // each, reel 1 row 2 is 1 * 3 + 2 = 5, and reel 4 row 0 is 12.
  EXPECT_EQ(Places<Match3IndividualReelsOverlayDataForwarder>("[0,1,0,0,1]"), "5,0 12,0 ");
}

TEST_F(ChipTest, AnswersWhoeverWaitsForIt) {
  chip.ShrinkChip(Done());
  EXPECT_EQ(Diary(), "S");
  // Whoever waits for the shrinking is answered at once when availability is lost, though the step
  // never finishes. Otherwise the flow that asked for it would hang.
  available.SetPasses(false);
  EXPECT_EQ(Diary(), "S/.D/") << "it is dim now, and nobody waits for what has been broken off";
  chip.ShrinkChip(Done());
  EXPECT_EQ(Diary(), ".") << "it is small already";
  available.SetPasses(true);
  chip.GrowChip(Done());
  EXPECT_EQ(Diary(), "S/G");
  // Growing is answered only when its step finishes, unlike the shrinking of a chip that is small
  // already.
  Step('G').Finish();
  EXPECT_EQ(Diary(), ".");
}

// It is lit before it falls. What comes later on the same object would end the fall.
TEST_F(ChipTest, FallsOnItsSymbol) {
  chip.onSpawnFlow = &Step('F');
  chip.OnRemoval(true);
  Diary();
  chip.OnSpawn(stage, "Match3", false, false);
  EXPECT_EQ(Diary(), "l/F");
}

TEST_F(ChipTest, GivesWayToAMultiplier) {
  // The override is added after the chip has spawned, so the first shrinking still uses the chip's
  // own step. It takes effect only after the chip has been removed and spawned again.
  auto& other = object.Add<Everywhere>();
  other.multiplierShrinkFlow = &Step('M');
  chip.ShrinkChip(Done());
  EXPECT_EQ(Diary(), "S") << "the game hasn't seen on what it lies";
  chip.OnRemoval(true);
  chip.OnSpawn(stage, "Match3", true, false);
  Diary();
  chip.ShrinkChip(Done());
  EXPECT_EQ(Diary(), "M");
  Step('M').Finish();
  EXPECT_EQ(Diary(), ".");
  chip.GrowChip(Done());
  EXPECT_EQ(Diary(), "G") << "the game has nothing for that";
}

// Whichever are touched.
TEST_F(ThreeEqualChipsTest, EndWithTheThirdOfAKind) {
  container->Item(7).As<Match3ChipPresentation>()->idleFlow = &stage.AddChild("beckons").Add<TestStep>();
  // The picks 2, 0, 2 and 3 go to chips 7, 3, 0 and 5. The fifth touch brings the third 2.
  for (const int chip : {7, 3, 0, 5}) {
    Touch(chip);
    EXPECT_FALSE(bonus->FinalPickSelected());
  }
  EXPECT_EQ(TestStep::diary, "") << "one that is turned over lies still";
  EXPECT_FALSE(isOver);
  Touch(1);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(bonus->TotalPickSum(), 5000);
  // Entry 1 of the celebrations is the one for level 2: the won level is looked up in the entries
  // and is not their index.
  EXPECT_TRUE(bonus->summaryCelebrations[1].progressiveWonCondition->Passes());
  EXPECT_FALSE(bonus->summaryCelebrations[0].progressiveWonCondition->Passes());
  const auto levelOf = [&](int chip) { return container->Item(chip).As<Match3ChipPresentation>()->ProgressiveIndex(); };
  EXPECT_EQ(levelOf(7), 2);
  EXPECT_EQ(levelOf(3), 0);
  EXPECT_EQ(levelOf(2), Match3ChipPresentation::unrevealed);
}

TEST_F(ThreeEqualChipsTest, AreFoundAgainAsTheyLay) {
  Touch(6);
  Touch(2);
  const INetworkData saved = bonus->PowerhitData();
  ASSERT_EQ(saved.Name(), "PickThreeBonus");
  Begin();
  // The saved picks are handed over after the round has begun and has its server data, then
  // loaded, and only then does the player get control. Chips 6 and 2 took the picks 2 and 0, so
  // the next three touches bring 2, 3 and 2, and the round ends as if it had never stopped.
  bonus->HandlePowerhitData(saved);
  bonus->OnActivePowerhitLoad();
  bonus->OnActivePowerhitControl();
  EXPECT_FALSE(IsOpen(6));
  for (const int chip : {0, 1, 3}) Touch(chip);
  EXPECT_TRUE(isOver);
}

TEST_F(ThreeEqualChipsTest, TakeNoMorePicksThanThereWere) {
  Begin();
  bonus->HandlePowerhitData(FromJson(R"({"PickedIndices":[0,1,2,3,4,5]})"));
  // The limit follows from the picks: 2, 0, 2, 3, 2 has its third 2 at the fifth place, so a
  // record of six can't belong to this round.
  EXPECT_NE(TakeLog().find("Power hit count: 6.  Max this round: 5"), std::string::npos);
  bonus->OnActivePowerhitControl();
  for (const int chip : {0, 1, 2, 3, 4}) Touch(chip);
  EXPECT_TRUE(isOver);
}

TEST_F(ThreeEqualChipsTest, BelieveTheJackpotThatTheServerHasNamed) {
  bonus->Cleanup();
  // The jackpot comes before Initialize, and the later data doesn't name it again, so it has to
  // survive the start of the round. The fifth pick is the third 3, which must not end it; the
  // sixth is the third 1, which must.
  bonus->HandleServerData(FromJson(R"({"ProgWon":1})"));
  bonus->Initialize();
  bonus->Play();
  bonus->HandleServerData(FromJson(R"({"Picks":[1,3,1,3,3,1],"TotalBonusWin":1})"));
  for (const int chip : {0, 1, 2, 3, 4}) Touch(chip);
  EXPECT_FALSE(isOver);
  Touch(5);
  EXPECT_TRUE(isOver);
}

// The reels of the free games, too, are known to whoever looks for them.
TEST_F(ReelsOfAllScenesTest, AreKnownToTheChips) {
  Begin();
  auto& first = stage.AddChild("First", false);
  first.Add<Match3BaseGameReferences>().reelContainers = {&reels};
  first.SetActive(true);
  auto& second = stage.AddChild("Second", false);
  auto& others = second.AddChild("Reels", false).Add<ReelContainer>();
  second.Add<Match3BaseGameReferences>().reelContainers = {&others};
  second.SetActive(true);
  // By now the second object has handed its container to the shared references and its own
  // component is gone. Its reels are inactive, so the first container stays the active one.
  Frames(2);
  const auto known = Match3BaseGameReferences::Shared();
  EXPECT_EQ(known->reelContainers.size(), 2u);
  EXPECT_FALSE(second.Get<Match3BaseGameReferences>());
  EXPECT_EQ(known->ActiveReelContainer(), Ref<IReelContainer>(&reels));

  auto& longer = parts.Add<Match3PrecogDelay>();
  longer.precogDuration = 3;
  StartSpin();
  reels.SetReelStops({0, 0, 0, 0});
  // The stops are known before the step begins, so the reels could land. The step has to hold them
  // for 3 seconds, and the loop looks after 2.
  longer.PerformDelayAction({});
  for (const double begin = Clock::Now(); Clock::Now() < begin + 2;) Frames(1);
  EXPECT_TRUE(ReelAt(0).IsSpinning());
  WaitForAll();
}

}  // namespace Games::Shared

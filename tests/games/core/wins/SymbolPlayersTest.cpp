/*
 * Checks the players that animate one symbol and the steps that animate or move groups of them.
 * The tests work on a row of three symbols, A, B and C, one to a reel, with test players in place
 * of real animations. Such a player writes the symbol's name when it starts and the name with a
 * slash when it is stopped, and unless it is quick it stays busy until Finish is called. Ends
 * arrive through callbacks that fill done or a counter, so the two records together show order,
 * waiting and silence after a stop.
 */
#include "WinPresentationTest.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/reels/symbols/DynamicMultiplierSymbol.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/symbols/MultiSymbolAnimationPlayer.h"
#include "games/core/wins/symbols/SymbolAnimationSteps.h"
#include "games/core/wins/symbols/SymbolPlayers.h"
#include "games/core/wins/symbols/WinningSymbols.h"

namespace Games::Shared {

class SymbolPlayersTest : public SymbolRowTest {
 protected:
  TestPlayer& Player() { return stage.AddChild("Player").Add<TestPlayer>(); }

  Symbol& symbol = *row.cells[0].symbol;
};

TEST_F(SymbolPlayersTest, PutsAnAnimationTogetherFromOthers) {
  TestPlayer &first = Player(), &second = Player(), &third = Player();
  auto& multi = stage.Add<MultiSymbolAnimationPlayer>();
  // The flag makes the whole wait for that entry before it goes on, so first plays alone, while
  // second and third start together.
  multi.animationPlayers = {{&first, true}, {&second}, {&third}};
  multi.PerformAnimation(symbol, Done());
  EXPECT_EQ(first.diary + second.diary, "A") << "the second one waits for the first";
  first.Finish();
  EXPECT_EQ(second.diary + third.diary, "AA") << "and these two play together";
  // Asked again while it is busy, it starts nothing new but keeps the second callback as well, so
  // done gets one A for each request when the last player ends.
  multi.PerformAnimation(symbol, Done());
  third.Finish();
  EXPECT_EQ(done, "");
  second.Finish();
  EXPECT_EQ(done, "AA") << "once for each who has asked";
  EXPECT_EQ(first.diary, "A") << "but it has played once";

  multi.PerformAnimation(symbol, Done());
  multi.Cleanup();
  first.Finish();
  // The first diary is AAA/, two starts and a stop. The second is AA/, its one start from the
  // round before and a stop, because finishing first after the cleanup must not start the others.
  EXPECT_EQ(first.diary + second.diary, "AAA/AA/") << "all are put to rest, and nothing goes on";
  EXPECT_EQ(done, "AA");

  first.isQuick = second.isQuick = third.isQuick = true;
  multi.PerformAnimation(symbol, Done());
  EXPECT_EQ(done, "AAA");

  first.diary.clear();
  // The players are quick, so this callback stops the whole from within the call that started it.
  // The stop still has to reach first, and only once.
  multi.PerformAnimation(symbol, {&stage, [](ISymbolAnimationPlayer& whole, Symbol& ended) {
                                    whole.StopAnimation(ended);  // as wins do
                                  }});
  EXPECT_EQ(first.diary, "AA/") << "it is put to rest, also when it has ended by itself";
}

TEST_F(SymbolPlayersTest, InterruptsSymbolsOnlyWhereTheyMayRest) {
  TestPlayer &jump = Player(), &wave = Player();
  auto& multi = stage.Add<InterMultiSymbolAnimationPlayer>();
  // The second flag says whether an entry may be cut short: jump may not, wave may.
  multi.animationPlayers = {{&jump, true, false}, {&wave, true, true}};
  multi.PerformAnimation(symbol, Done());
  EXPECT_FALSE(multi.Interrupt(symbol)) << "it has to land first";
  EXPECT_EQ(jump.diary, "A");
  jump.Finish();
  // The refused request is remembered. When jump ends, both players are stopped and wave never
  // starts, which is why its diary has A/ without an A before it.
  EXPECT_EQ(jump.diary + wave.diary, "AA/A/");
  EXPECT_EQ(done, "A") << "who has been told to wait hears of it";

  multi.Cleanup();
  multi.PerformAnimation(symbol, Done());
  jump.Finish();
  // Now wave is playing, so the interruption takes effect at once and returns true instead of
  // reporting.
  EXPECT_TRUE(multi.Interrupt(symbol));
  EXPECT_EQ(done, "A") << "who has interrupted it knows";
}

TEST_F(SymbolPlayersTest, ServesOtherKindsOfSymbols) {
  struct Switch : ConditionalBase {};
  auto& condition = stage.Add<Switch>();
  TestPlayer& inner = Player();
  inner.isQuick = true;
  auto& conditional = stage.Add<ConditionalSymbolAnimationPlayer>();
  conditional.playCondition = &condition;
  conditional.symbolAnimationPlayer = &inner;
  conditional.PerformAnimation(symbol, Done());
  EXPECT_EQ(inner.diary + done, "A");
  condition.SetPasses(true);
  conditional.PerformAnimation(symbol, Done());
  EXPECT_EQ(inner.diary + done, "AAA");

  auto& delay = stage.Add<SymbolTimedDelay>();
  delay.waitTime = 0.5f;
  delay.PerformAnimation(symbol, Done());
  // At 60 frames a second the delay needs 30 frames. Stopped after 10, it has to stay silent for
  // the 60 that follow; started afresh, it ends within 40.
  Frames(10);
  delay.StopAnimation(symbol);
  Frames(60);
  EXPECT_EQ(done, "AA");
  delay.PerformAnimation(symbol, Done());
  Frames(40);
  EXPECT_EQ(done, "AAA");

  auto& hiding = stage.Add<SymbolActivationPlayer>();
  hiding.PerformAnimation(symbol, Done());
  EXPECT_FALSE(symbol.Owner().Active());
  hiding.StopAnimation(symbol);
  EXPECT_TRUE(symbol.Owner().Active());
}

TEST_F(SymbolPlayersTest, ChoosesByTheMultiplierThatASymbolWears) {
  TestPlayer &plain = Player(), &triple = Player();
  auto& player = stage.Add<MultiplierSymbolAnimationPlayer>();
  player.defaultPlayer = &plain;
  player.multiplierAnimationMappings = {{3, &triple}};
  auto& wild = stage.AddChild("W").Add<DynamicMultiplierSymbol>();
  wild.symbolName = "W";
  wild.CurrentMultiplier = 3;
  player.PerformAnimation(wild, Done());
  player.PerformAnimation(symbol, Done());
  // The multiplier changes while the animation runs. The stop has to reach the player that was
  // started, not the one that the new value would choose.
  wild.CurrentMultiplier = 0;
  player.StopAnimation(wild);
  player.StopAnimation(symbol);
  EXPECT_EQ(triple.diary, "WW/");
  EXPECT_EQ(plain.diary, "AA/");
}

TEST_F(SymbolPlayersTest, PerformsTheStepsThatASymbolBringsAlong) {
  TestStep::diary = "";
  auto &play = stage.AddChild("P").Add<TestStep>(), &reset = stage.AddChild("R").Add<TestStep>();
  auto& steps = symbol.Owner().Add<DelayAccessor>();
  steps.delayMappings = {{"Play", &play}, {"Reset", &reset}};
  auto& player = stage.Add<SymbolDelayPlayer>();
  player.playSequence = "Play";
  player.resetSequence = "Reset";
  player.PerformAnimation(symbol, Done());
  play.Finish();
  EXPECT_EQ(done, "A");
  player.PerformAnimation(symbol, Done());
  player.StopAnimation(symbol);
  play.Finish();
  EXPECT_EQ(done, "A");
  // Two starts, then P/ and R: the stop interrupts the running step before it performs the reset
  // step.
  EXPECT_EQ(TestStep::diary, "PPP/R");
  player.PerformAnimation(*row.cells[1].symbol, Done());
  EXPECT_EQ(done, "AB") << "that symbol has no such step";
}

TEST_F(SymbolPlayersTest, AnimatesTheSymbolsOfOneReelOrAll) {
  auto& holder = stage.Add<SymbolAnimationHolder>();
  TestPlayer& player = Player();
  holder.applicableSymbolNames = {"A", "C"};
  holder.animationPlayer = &player;
  auto& step = stage.Add<DelayedAnimateSymbols>();
  step.reelContainer = &row;
  step.symbolAnimationHolders = {&holder};
  int ends = 0;
  const DelayCallback ended{&stage, [&](IDelayElement&) { ++ends; }};
  step.PerformDelayAction(ended);
  EXPECT_EQ(player.diary, "AC");
  EXPECT_EQ(ends, 0);
  player.Finish();
  EXPECT_EQ(ends, 1);
  step.reelIndexToAnimate = 2;
  step.PerformDelayAction(ended);
  step.InterruptReset(false);
  player.Finish();
  // After AC come the C of reel 2 and the C/ of its interruption. The late Finish doesn't count as
  // an end.
  EXPECT_EQ(player.diary, "ACCC/");
  EXPECT_EQ(ends, 1);
  step.reelIndexToAnimate = 1;
  step.PerformDelayAction(ended);
  EXPECT_EQ(ends, 2) << "nothing moves there";
}

TEST_F(SymbolPlayersTest, BringsWinningSymbolsToTheFront) {
  auto& forwarder = stage.Add<WinsForwarder>();
  auto& winning = stage.Add<WinningSymbols>();
  winning.reelContainer = &row;
  winning.winsForwarder = &forwarder;
  auto& step = stage.Add<DelayedWinningSymbolZ>();
  step.winningSymbols = &winning;
  // The first entry fits wins of two symbols, the second those with a C, whatever their count. A
  // and B are in two such wins and get -0.5 twice, C gets 1, and the win on reel 7 finds no
  // symbol.
  step.winsToUpdate = {{"", "", 2, -0.5f}, {"", "C", -1, 1}};
  Frames(1);
  forwarder.ForwardWins({Win(1, {0, 1}), Win(2, {1, 0}), Win(3, {2}), Win(4, {7})});
  const auto depths = [&] {
    std::vector<float> all;
    for (const Cell& cell : row.cells) all.push_back(cell.symbol->Owner().localPosition.z);
    return all;
  };
  step.PerformDelayAction({});
  // Performing it again must not add the offsets to those already there.
  step.PerformDelayAction({});
  EXPECT_EQ(depths(), (std::vector<float>{-1, -1, 1})) << "those of two wins move twice";
  step.Cleanup();
  EXPECT_EQ(depths(), (std::vector<float>{0, 0, 0}));
}

TEST_F(SymbolPlayersTest, MovesAllSymbolsOfCertainNames) {
  // The clip climbs from 0 to 60 in a second, so 30 frames bring a symbol to about 30, give or
  // take the 3 that expectAt allows.
  const Bundle clips("jumps", {{"Jump.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 0], [1, 60] ] } } })"}});
  for (const Cell& cell : row.cells) cell.symbol->Owner().Add<ClipPlayer>().Add(clips.Get<Clip>("Jump"));
  auto& step = stage.Add<DelayedSymbolAnimations>();
  step.symbols = {"A", "C"};
  step.animationClip = clips.Get<Clip>("Jump");
  step.reelContainer = &row;
  int ends = 0;
  const DelayCallback ended{&stage, [&](IDelayElement&) { ++ends; }};
  const auto expectAt = [&](float height) {
    for (int reel = 0; reel < 3; ++reel) {
      EXPECT_NEAR(row.cells[reel].symbol->Owner().localPosition.y, reel == 1 ? 0 : height, 3) << reel;
    }
  };
  step.PerformDelayAction(ended);
  Frames(30);
  expectAt(30);
  EXPECT_EQ(ends, 0);
  Frames(35);
  expectAt(60);
  EXPECT_EQ(ends, 1);
  step.PerformDelayAction(ended);
  Frames(30);
  step.InterruptReset(true);
  Frames(30);
  expectAt(60);
  EXPECT_EQ(ends, 2);
  step.symbols = {"D"};
  step.PerformDelayAction(ended);
  EXPECT_EQ(ends, 3) << "there is none";
}

}  // namespace Games::Shared

/*
 * Checks stacks, which are neighbouring reels filled with one symbol, from the data of a spin to
 * the celebration. KingStackTest feeds a controller with a window and wins, and asks what it found
 * and how conditions, filters, symbol animations and anticipation patterns use that.
 * KingStacksTest works with real reels: strips that get stacks inserted, covers that hide them,
 * and the show with its clips. The last tests let whole sets of reels spin and compare when they
 * land. Where a test is not about finding the stack, a small subclass of the controller lets it
 * write the stack directly.
 */
#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/kingstacks/KingStackAnticipation.h"
#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/bonuses/kingstacks/KingStackPresentation.h"
#include "games/bonuses/kingstacks/KingStackShow.h"
#include "games/bonuses/kingstacks/MysteryKingStacks.h"
#include "games/core/anticipation/patterns/ScatterPattern.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/WinPresentationTest.h"

namespace Games::Shared {

namespace {

// Network data is ignored, so the tests raise SymbolWindowChanged themselves with the window they
// want.
struct StackWindow : Component, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

std::string Join(const std::vector<std::string>& names) {
  std::string joined;
  for (const std::string& name : names) joined += (joined.empty() ? "" : " ") + name;
  return joined;
}

}  // namespace

// A controller that is told the window of each spin, and on which reels it has won.
class KingStackTest : public WorldTest {
 protected:
  // The controller's object was added inactive, so that it meets its forwarders and wild symbols
  // when it is switched on in the last line.
  KingStackTest() {
    controller.symbolWindowForwarder = &window;
    controller.winsForwarder = &wins;
    controller.kingStackForwarder = &data;
    controller.wildSymbolNames = {"W1", "W2"};
    controller.Owner().SetActive(true);
  }

  // Reels with blanks between them. Tells the stack as "M1 0-2".
  std::string Evaluate(const std::string& reels, const std::vector<int>& winning) {
    // There is one open reel from the start, and a blank opens the next. Symbols are two
    // characters long: "H1H1 L2L2" becomes {H1, H1} and {L2, L2}.
    SymbolNames names(1);
    for (size_t i = 0; i < reels.size();) {
      if (reels[i] == ' ') {
        names.emplace_back();
        ++i;
      } else {
        names.back().push_back(reels.substr(i, 2));
        i += 2;
      }
    }
    const auto win = MakeCounted<IWinData>();
    for (const int reel : winning) win->SymbolLocations.push_back({reel, 0});
    // The window, the wins and the stack data come first, as in a reply. The controller's answer
    // is read only after AllDataForwarded, when it has the whole spin.
    window.SymbolWindowChanged(names, false);
    wins.ForwardWins({win});
    data.onDataReceived({});
    controller.AllDataForwarded(ServerCommands::GetSpinResult);
    const KingStackInfo& info = controller.GetKingStackInfo();
    if (!info.Exists()) return "";
    return info.stackedSymbol + " " + std::to_string(info.stackFirstReel) + "-" + std::to_string(info.stackLastReel);
  }

  StackWindow& window = stage.Add<StackWindow>();
  WinsForwarder& wins = stage.Add<WinsForwarder>();
  GenericDataForwarder& data = stage.Add<GenericDataForwarder>();
  KingStackController& controller = stage.AddChild("Controller", false).Add<KingStackController>();
};

TEST_F(KingStackTest, FindsReelsThatAreFilledWithOneSymbol) {
  const struct {
    const char* reels;
    std::vector<int> winning;
    const char* stack;
  } cases[] = {
      {"H1H1 H1H1 H1H1 L2L2 L3L3", {0, 1, 2}, "H1 0-2"},    {"H1H1 H1H1 H1H1 L2L2 L3L3", {}, ""},
      {"W1W1 H1H1 H1W2 H1H1 L2L2", {0, 1, 2, 3}, "H1 0-3"}, {"H1H1 H1L2 H1H1 L2L2 L3L3", {0, 1, 2}, ""},
      {"D1D1 M1M1 D1M1 L2L2 L3L3", {0, 1, 2}, "D1 0-2"},    {"H1H1 D1D1 H1H1 L2L2 L3L3", {0, 1, 2}, ""},
      {"W2W2 W1W1 W2W2 L1L2 L3L3", {0, 1, 2}, "W2 0-2"},    {"H1H1 H1H1 L1L2 L3L4 L1L2", {0, 1}, ""},
      {"L1L1 H1H1 H1H1 H1H1 H1H1", {1, 2, 3, 4}, "H1 1-4"},
  };
  // A stack needs filled reels that also win: the same three reels of H1 count with wins on 0 to 2
  // and give nothing without them. Wilds fit in, so W1W1 H1H1 H1W2 H1H1 is H1 on 0-3. D1 and M1 go
  // together and are told as D1, but D1 does not go with H1. One L2 in the middle reel breaks the
  // stack, and two reels are too few.
  for (const auto& each : cases) EXPECT_EQ(Evaluate(each.reels, each.winning), each.stack) << each.reels;

  struct Switch : ConditionalBase {};
  auto& wildsFirst = stage.Add<Switch>();
  wildsFirst.SetPasses(true);
  // With this condition passing, the same reels that gave W2 before are told as W1, the first wild
  // in the list.
  controller.wildStackPriority = &wildsFirst;
  EXPECT_EQ(Evaluate("W2W2 W1W1 W2W2 L1L2 L3L3", {0, 1, 2}), "W1 0-2");
  EXPECT_EQ(controller.GetKingStackInfo().wildStackCount, 3);
}

TEST_F(KingStackTest, AnswersFlowsAndFilters) {
  auto& condition = stage.Add<KingStackConditional>();
  condition.kingStackController = &controller;
  condition.checkType = KingStackConditional::CheckStackType::CheckStackAndReels;
  condition.stackSymbols = {"H1"};
  // The symbol and both ends have to match, so H1 on 0-2 passes and H1 on 0-3 does not.
  condition.stackFirstReel = 0;
  condition.stackLastReel = 2;
  auto& filter = stage.Add<KingStackWinFilter>();
  filter.kingStackController = &controller;
  Frames(1);
  const auto stacked = MakeCounted<IWinData>(), other = MakeCounted<IWinData>();
  stacked->WinName = "H1";
  other->WinName = "L2";
  Evaluate("H1H1 H1H1 H1H1 L2L2 L3L3", {0, 1, 2});
  EXPECT_TRUE(condition.Passes());
  EXPECT_EQ(filter.AdjustWinsList({other, stacked}), WinList{stacked});
  Evaluate("H1H1 H1H1 H1H1 H1H1 L3L3", {0, 1, 2, 3});
  EXPECT_FALSE(condition.Passes()) << "it covers another reel";
  Evaluate("H1L2 H1H1 H1H1 L2L2 L3L3", {0, 1, 2});
  // Without a stack the filter lets no win through, not even the one named H1.
  EXPECT_TRUE(filter.AdjustWinsList({other, stacked}).empty());
}

TEST_F(KingStackTest, MovesItsSymbolsApartFromOthers) {
  Row row;
  SceneObject& object = stage.AddChild("Symbols");
  auto& rule = object.Add<SymbolAnimationHolder>();
  auto& player = object.Add<TestPlayer>();
  rule.animationPlayer = &player;
  for (int reel = 0; reel < 3; ++reel) {
    auto& symbol = object.AddChild("Symbol").Add<Symbol>();
    // The symbols are called A, B and C by reel, so the player's diary tells which reels have
    // moved.
    symbol.symbolName = std::string(1, static_cast<char>('A' + reel));
    rule.applicableSymbolNames.push_back(symbol.symbolName);
    row.cells[reel].symbol = &symbol;
  }
  auto& symbols = object.Add<KingStackSymbolAnimationController>();
  symbols.reelContainer = &row;
  symbols.symbolAnimations = {&rule};
  symbols.kingStackController = &controller;
  const auto win = MakeCounted<IWinData>();
  win->SymbolLocations = {{0, 0}, {1, 0}, {2, 0}};
  using enum KingStackSymbolAnimationController::ElementsToPlay;
  const auto moving = [&](KingStackSymbolAnimationController::ElementsToPlay elements) {
    player.diary = "";
    symbols.elementsToPlay = elements;
    symbols.Display(win, {});
    // The diary is copied before Stop, so that it holds only what Display has started.
    const std::string moved = player.diary;
    symbols.Stop(win);
    return moved;
  };
  EXPECT_EQ(Evaluate("L1L1 H1H1 H1H1 H1H1 L3L2", {1, 2, 3}), "H1 1-3");
  // The stack covers reels 1 to 3 and the row has reels 0 to 2, which leaves B and C inside and A
  // outside. C++ does not fix the order in which these calls run, but each one empties the diary
  // and stops its own win, so the order does not matter.
  EXPECT_EQ(moving(All) + " " + moving(Stacked) + " " + moving(NonStacked), "ABC BC A");
  EXPECT_EQ(Evaluate("L1L1 H1H1 H1L2 H1H1 L3L2", {1, 2, 3}), "");
  // Without a stack there is nothing to divide, and both choices move the whole row.
  EXPECT_EQ(moving(Stacked) + " " + moving(NonStacked), "ABC ABC");
}

// The first two reels are stacked, as the server has said already, and they land one after another.
TEST_F(KingStackTest, AnticipatesAnotherStackedReel) {
  Evaluate("H1H1 H1H1 L1L2 H1H1 L3L3", {0, 1, 2});
  const auto anticipated = [&](EvalType type, int hits) {
    auto& pattern = stage.AddChild("Pattern").Add<KingStackAnticipationPattern>();
    pattern.evalType = type;
    pattern.minHitsForWin = hits;
    pattern.winningSymbols = {"H1"};
    pattern.kingStackController = &controller;
    // The names are blank, so the pattern can learn of stacks only from the controller. The window
    // gives it just the number of reels and rows.
    pattern.UpdateSymbolWindow({{"", ""}, {"", ""}, {"", ""}, {"", ""}, {"", ""}});
    const auto landed = MakeCounted<std::vector<bool>>(5);
    std::string reels;
    for (int reel = 0; reel < 5; ++reel) {
      (*landed)[reel] = true;
      pattern.UpdateStoppedReels(landed, reel);
      // A reel is worth waiting for when at most one hit is missing and the next reel can still
      // bring it. The string collects the indexes of those next reels, so "2" stands for the third
      // reel.
      const bool isNear = pattern[reel].HitsAwayFromWin() <= 1;
      if (isNear && pattern[reel].CanContribute(reel + 1)) reels += std::to_string(reel + 1);
    }
    return reels;
  };
  // Two stacked reels have landed when index 2 is next. Then L1L2 breaks the row, and neither
  // LeftToRight nor Adjacent can still reach three hits. Scatter does not care about gaps, so it
  // also waits for 3 and 4.
  EXPECT_EQ(anticipated(EvalType::LeftToRight, 3), "2");
  EXPECT_EQ(anticipated(EvalType::Adjacent, 3), "2");
  EXPECT_EQ(anticipated(EvalType::Scatter, 3), "234");
}

class KingStacksTest : public ReelArea {};

// Its spin is stopped as it begins, and only the next one forgets it.
TEST_F(KingStacksTest, KeepsTheStackThatTheReplyHasBrought) {
  struct Stacks : KingStackController {
    void Find() { kingStackInfo = {0, 2, 0, "A"}; }
  };
  auto& reel = AddReel<KingStackReel>(0);
  // No frame passes between the start and the slam, so this delay cannot have run out when the
  // reel is stopped.
  reel.startDelay = 0.2f;
  reel.Initialize(0, pool, strip, false);
  auto& stacks = stage.AddChild("Stacks", false).Add<Stacks>();
  stacks.reels = {&reel};
  stacks.Owner().SetActive(true);
  reel.PrepareSpin();
  reel.StartSpinProcess();
  // The stack is written after the spin has started, as a reply would bring it. The start of the
  // next spin is what clears it.
  stacks.Find();
  reel.SetReelStop(2);
  reel.SlamSpin(false, false, true);
  Frames(10);
  EXPECT_TRUE(stacks.GetKingStackInfo().Exists());
  reel.PrepareSpin();
  reel.StartSpinProcess();
  Frames(30);
  EXPECT_FALSE(stacks.GetKingStackInfo().Exists());
}

// Reels whose strips have stacks in them for one spin.
TEST_F(KingStacksTest, PutsKingStacksIntoAStrip) {
  auto& reel = AddReel<KingStackReel>(1);
  reel.Initialize(0, pool, strip, false);
  reel.DefaultReelStrip = {"A", "B", "C", "D"};
  const auto update = [&](const char* stacks) {
    ForwarderData data;
    // The key ends in the number that was given to AddReel.
    data.AddData("KingStacksReel1", FromJson(stacks)["x"].GetObjectArrayData());
    reel.UpdateKingStacks(data);
    return Join(reel.ReelStrip());
  };
  EXPECT_EQ(update(R"({"x":[{"Symbol":"G","Index":2,"Amount":3}]})"), "A B G G G C D");
  // The default strip is the base again, so the three G of the last call are gone. Two G at 1 give
  // A G G B C D, then one F at 1 gives A F G G B C D, and an amount of 0 adds nothing.
  EXPECT_EQ(update(R"({"x":[{"Symbol":"G","Index":1,"Amount":2},{"Symbol":"F","Index":1,"Amount":1},
                            {"Amount":0}]})"),
            "A F G G B C D")
      << "each counts with those before it, and none stays from the last spin";
  auto& reset = stage.Add<ResetKingStackDelay>();
  reset.kingStackReels = {&reel};
  reset.PerformDelayAction({});
  EXPECT_EQ(Join(reel.ReelStrip()), "A B C D");
}

TEST_F(KingStacksTest, TellsTheWindowOfStripsWithKingStacks) {
  auto& sender = stage.AddChild("Sender", false).Add<KingStackSymbolWindowDataSender>();
  auto& strips = stage.Add<ReelStripsDataForwarder>();
  auto& stops = stage.Add<ReelStopsDataForwarder>();
  auto& stacks = stage.Add<KingStackInsertionsDataForwarder>();
  sender.reelStripsForwarder = &strips;
  sender.reelStopsForwarder = &stops;
  sender.kingStackInsertionsForwarder = &stacks;
  sender.Owner().SetActive(true);
  SymbolNames window;
  sender.DataReceived.Add({&stage, [&](const SymbolNames& told) { window = told; }});
  strips.ForwardData(FromJson(R"({"Rows":2,"Strips":{"0":["A","B","C"],"1":["D","E","F"]}})"));
  const auto spin = [&](const char* insertions) {
    // This comes before the new stops, and the insertions of the last spin must not outlive it: a
    // reply without any has to show the plain strip.
    sender.PreDataForwarded(ServerCommands::GetSpinResult);
    stops.ForwardData(FromJson(R"({"x":[2,2]})")["x"]);
    if (insertions) stacks.ForwardData(FromJson(insertions));
    sender.AllDataForwarded(ServerCommands::GetSpinResult);
    return Join(window.at(0)) + ", " + Join(window.at(1));
  };
  // The first strip becomes A B G G C, and two rows from stop 2 are G G. The second has no
  // insertion: it shows F at 2 and then wraps round to D. Without insertions the first strip wraps
  // in the same way, from C to A.
  EXPECT_EQ(spin(R"({"0":[{"Symbol":"G","Index":2,"Amount":2}],"1":[]})"), "G G, F D");
  EXPECT_EQ(spin(nullptr), "C A, F D");
}

// A cover lies over what is in a stack and over the place behind it.
TEST_F(KingStacksTest, HidesMysteryStacksUntilTheyAreRevealed) {
  SceneObject& covered = stage.AddChild("Covered", false);
  auto& list = covered.Add<SymbolList>();
  auto& coveredPool = covered.Add<SymbolPool>();
  coveredPool.symbolList = &list;
  for (const std::string& name : strip) {
    auto& symbol = covered.AddChild(name).Add<AnimationMysteryKingStackSymbol>();
    symbol.symbolName = name;
    symbol.mysteryObject = &symbol.Owner().AddChild("Cover", false);
    list.allSymbolReferences.push_back(&symbol);
  }
  // The pool's object is switched on only when the list holds its symbols.
  covered.SetActive(true);
  Reel& reel = AddReel(0);
  auto& data = stage.Add<GenericDataForwarder>();
  auto& controller = stage.Add<MysteryKingStacksController>();
  controller.reels = {&reel};
  controller.kingStackForwarder = &data;
  Frames(1);
  reel.Initialize(0, coveredPool, strip, false);
  ForwarderData stacks;
  // One symbol at index 2 of the strip is covered, and with it index 3. The reel stops at 1 and
  // shows B, C and D, so only B can be read.
  stacks.AddData("KingStacksReel0", FromJson(R"({"x":[{"Index":2,"Amount":1}]})")["x"].GetObjectArrayData());
  data.onDataReceived(stacks);

  reel.PrepareSpin();
  reel.StartSpinProcess();
  reel.AdjustSpinDurationForSplice();
  reel.TrackSpinTime(true, true);
  Frames(30);
  reel.SetReelStop(1);
  Frames(120);
  const auto seen = [&] {
    std::string symbols;
    for (const auto& symbol : reel.DisplayingSymbols()) {
      symbols += symbol->Owner().Child("Cover")->Active() ? "?" : symbol->symbolName;
    }
    return symbols;
  };
  EXPECT_EQ(seen(), "B??");
  EXPECT_TRUE(controller.Passes());
  int ends = 0;
  // Revealing takes the covers away and reports its end once, within this call. Until then the
  // controller passes as a condition.
  controller.PerformDelayAction({&stage, [&](IDelayElement&) { ++ends; }});
  EXPECT_EQ(seen(), "BCD");
  EXPECT_EQ(ends, 1);
  reel.PrepareSpin();
  reel.StartSpinProcess();
  Frames(2);
  EXPECT_FALSE(controller.Passes());
}

TEST_F(KingStacksTest, UncoversAtOnceASymbolThatHasNothingToPlay) {
  auto& symbol = stage.AddChild("Symbol").Add<MysteryKingStackSymbol>();
  symbol.HideValue();
  int told = 0;
  // No frame runs before the check, so the callback has to come from within RevealValue.
  symbol.RevealValue({&stage, [&] { ++told; }});
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(symbol.ValueHidden());
}

// Its clip, its symbol's picture and what it multiplies, until the last of them has ended.
TEST_F(KingStacksTest, CelebratesAKingStackByItsWidthAndSide) {
  // OnCreated does nothing here, so the controller needs no forwarders, and the test writes the
  // stack itself.
  struct Stack : KingStackController {
    using KingStackController::kingStackInfo;
    void OnCreated() override {}
  };
  struct Show : KingStackShow {
    std::string KindOf(const std::string& symbol) const override { return symbol[0] == 'F' ? "Low" : ""; }
    std::int64_t MultiplierOf(const KingStackInfo& stack) const override { return stack.wildStackCount; }
  };
  auto& stack = stage.Add<Stack>();
  auto& show = stage.AddChild("Show").Add<Show>();
  show.kingStackController = &stack;
  const struct {
    KingStackInfo stack;
    const char* name;
  } cases[] = {{{0, 2, 0, "M1"}, "KS_3Stack_Left"},      {{1, 3, 0, "M1"}, "KS_3Stack_Center"},
               {{2, 4, 0, "F1"}, "KS_3Stack_Low_Right"}, {{0, 3, 0, "M1"}, "KS_4Stack_Left"},
               {{1, 4, 0, "M1"}, "KS_4Stack_Right"},     {{0, 4, 0, "F1"}, "KS_5Stack_Low"}};
  // The name is put together from width, kind and side. F1 on reels 2 to 4 is 4 - 2 + 1 = 3 wide,
  // is of the kind "Low" and ends at the last reel, hence KS_3Stack_Low_Right. Only a width of
  // three has a centre, and five reels have no side.
  for (const auto& each : cases) EXPECT_EQ(show.GetAnimationName(each.stack), each.name);

  const Bundle clips("test_shows", {{"KS_4Stack_Left.clip.json", R"({ "length": 0.5, "loops": true })"},
                                    {"Wave.clip.json", R"({ "length": 2 })"},
                                    {"Pop.clip.json", R"({ "length": 0.1 })"}});
  const auto add = [&](SceneObject& parent, const char* name, const char* clip) {
    SceneObject* const object = &parent.AddChild(name, false);
    object->Add<ClipPlayer>().Add(clips.Get<Clip>(clip));
    return object;
  };
  SceneObject* const reels = add(stage, "Reels", "KS_4Stack_Left");
  SceneObject& pictures = stage.AddChild("Pictures");
  SceneObject* const picture = add(pictures, "M1", "Wave");
  SceneObject* const badge = add(stage, "Badge", "Pop");
  show.kingStackAnimation = reels->Get<ClipPlayer>();
  show.kingStackMovies = {{"", &pictures, clips.Get<Clip>("Wave"), &stage.AddChild("sound").Add<TestStep>()}};
  // The badge belongs to a multiplier of 2, which Show takes from the two wilds in the stack
  // below.
  show.multipliers = {{2, badge, clips.Get<Clip>("Pop")}};
  stack.kingStackInfo = {0, 3, 2, "M1"};
  bool isOver = false;
  show.PerformDelayAction({&stage, [&](IDelayElement&) { isOver = true; }});
  EXPECT_EQ(std::exchange(TestStep::diary, ""), "sound");
  Frames(20);  // a third of a second
  EXPECT_FALSE(isOver);
  EXPECT_TRUE(reels->Active() && picture->Active() && badge->Active());
  // Forty frames are two thirds of a second. That is past the 0.5 of the reels' clip, which ends
  // the show although it loops, and the 2 seconds of Wave are not waited for.
  Frames(20);
  EXPECT_TRUE(isOver);
  EXPECT_FALSE(reels->Active() || picture->Active() || badge->Active());
  EXPECT_EQ(TestStep::diary, "sound/");
}

TEST_F(KingStacksTest, WaitsForNoKingStackThatIsHidden) {
  struct Stack : KingStackController {
    using KingStackController::kingStackInfo;
    void OnCreated() override {}
  };
  SceneObject& hidden = stage.AddChild("Hidden", false);
  auto& stack = hidden.Add<Stack>();
  stack.kingStackInfo = {0, 3, 0, "A"};
  auto& show = hidden.Add<KingStackShow>();
  show.kingStackController = &stack;
  auto& symbol = hidden.Add<AnimationMysteryKingStackSymbol>();
  symbol.mysteryObject = &hidden.AddChild("Cover");
  int told = 0;
  // Both callbacks have to come at once, with no frame between. A flow that waited for clips on an
  // inactive object could be stuck.
  show.PerformDelayAction({&stage, [&](IDelayElement&) { ++told; }});
  symbol.RevealValue({&stage, [&] { ++told; }});
  EXPECT_EQ(told, 2);
  EXPECT_FALSE(symbol.mysteryObject->Active());
}

// In games of the older kind the last reel runs on when all the others are one stack.
TEST_F(SpinningReels, LetsTheLastReelRunOnBesideAKingStack) {
  struct Stack : KingStackController {
    using KingStackController::kingStackInfo;
    void OnCreated() override {}
  };
  auto& stack = parts.Add<Stack>();
  auto& window = parts.Add<StackWindow>();
  auto& controller = parts.Add<KingStackAnticipationController>();
  controller.reelContainer = &reels;
  controller.symbolWindowForwarder = &window;
  controller.kingStackController = &stack;
  controller.kingStackAnticipationSymbols = {"M1"};
  controller.kingStackAnticipationReelIndex = 3;
  controller.anticipationPatterns.emplace_back().patternId = "KingStack";
  auto& runOn = parts.Add<KingStackReelAnticipation>();
  runOn.anticipationController = &controller;
  runOn.reelContainer = &reels;
  runOn.patternId = "KingStack";
  runOn.requiredAnticipationHits = 1;
  const auto step = [&](const char* name) {
    auto& added = stage.AddChild(name).Add<TestStep>();
    added.finishesAtOnce = true;
    return &added;
  };
  runOn.kingStackStartAnticipationDelay = step("start ");
  runOn.kingStackEndAnticipationDelay = step("end ");
  runOn.kingStackCleanupAnticipation = step("slam ");
  std::map<int, double> landed;
  reels.ReelBounced.Add({&stage, [&](int reel) { landed[reel] = Clock::Now(); }});
  Begin();
  const auto spin = [&](const KingStackInfo& info) {
    TestStep::diary.clear();
    StartSpin();
    // The stack arrives while the reels already turn, and before their stops.
    stack.kingStackInfo = info;
    reels.SetReelStops({0, 0, 0, 2});
  };
  const struct {
    KingStackInfo stack;
    const char* steps;
  } cases[] = {{{0, 2, 0, "M1"}, "start end "}, {{0, 3, 0, "M1"}, "start end "}, {{1, 2, 0, "M1"}, ""},
               {{0, 1, 0, "M1"}, ""},           {{0, 2, 0, "M2"}, ""},           {{}, ""}};
  // The steps play only if the stack starts at reel 0, reaches at least reel 2 and is of a listed
  // symbol. So 1-2 and 0-1 of M1 do nothing, and neither does 0-2 of M2.
  for (const auto& each : cases) {
    spin(each.stack);
    WaitForAll();
    EXPECT_EQ(TestStep::diary, each.steps) << each.stack.stackFirstReel << each.stack.stackedSymbol;
    // The last reel lands more than 2.5 seconds after its neighbour exactly when steps are
    // expected, that is when the text is not empty.
    EXPECT_EQ(landed[3] - landed[2] > 2.5, *each.steps != 0);
  }
  // The slam has to come after the start step and before the end step. The diary then shows the
  // cleanup in place of "end ".
  spin(cases[0].stack);
  while (TestStep::diary.empty()) Frames(1);
  reels.Slam();
  Frames(2);
  EXPECT_EQ(TestStep::diary, "start slam ");
  EXPECT_EQ(reels.State(), ReelState::Stopped);
}

// Near wins tell nothing of what is covered.
TEST_F(SpinningReels, AnticipatesWhatPlayersSee) {
  auto& window = stage.Add<StackWindow>();
  auto& stacks = parts.Add<MysteryKingStacksController>();
  auto& pattern = parts.Add<ScatterPattern>();
  pattern.minHitsForWin = 3;
  pattern.winningSymbols = {"A"};
  auto& anticipation = parts.Add<MysteryKingStacksAnticipationController>();
  anticipation.reelContainer = &reels;
  anticipation.symbolWindowForwarder = &window;
  anticipation.mysteryKingStacksController = &stacks;
  anticipation.allAnticipationPatterns = {&pattern};
  Begin();
  // In the covered window the A of the second reel is told as MS, while the stops are the same in
  // both spins.
  const SymbolNames covered{{"A"}, {"MS"}, {"B"}, {"B"}}, real{{"A"}, {"A"}, {"B"}, {"B"}};
  for (const SymbolNames& seen : {covered, real}) {
    StartSpin();
    // The mystery window is told before the real one, and the hits must follow the first of them.
    stacks.MysterySymbolWindowCalculated(seen);
    window.SymbolWindowChanged(real, false);
    reels.SetReelStops({0, 0, 2, 2});
    while (ReelAt(1).State() != ReelState::Stopped) Frames(1);
    // With two reels down, the real window has two A and the covered one has only that of the
    // first reel.
    EXPECT_EQ(pattern[1].HitsOccurred(), seen == real ? 2 : 1);
    WaitForAll();
  }
}

}  // namespace Games::Shared

/*
 * Follows overlays from the server's reply to the reels. The first tests feed a window and a reply
 * to OverlayDataForwarder and read the places it tells, then let the win forwarders and conditions
 * build on them. One test clears cells out of the way and times it. The tests on reels run a
 * controller with a pool through spins, slams and reopening, and read what lies on the symbols and
 * which flows ran. The last test plays an animation on an overlay in place of its symbol.
 */
#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/overlays/DelayedOverlayControllerAction.h"
#include "games/bonuses/overlays/OutOfTheWay.h"
#include "games/bonuses/overlays/OverlayConditions.h"
#include "games/bonuses/overlays/OverlayControllerWithSmartSounds.h"
#include "games/bonuses/overlays/OverlaySymbolAnimations.h"
#include "games/bonuses/overlays/OverlayWinForwarders.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

// Has no behaviour of its own: tests call DataReceived on it to say which symbols have landed.
class WindowSource : public Component, public virtual IDataReceived<SymbolNames> {};

// What a reply says of overlays, and what comes of it: "reel.row name".
class OverlayDataTest : public WorldTest {
 protected:
  // The window is set before the first frame, in which the forwarder starts. Each list that
  // arrives ends with a bar, so an empty list reads "|" while no list at all reads "".
  OverlayDataTest() {
    forwarder.symbolWindowForwarder = &window;
    forwarder.OverlayPositionsCalculated.Add({&writer, [this](const Counted<IOverlayDataParameters>& overlays) {
                                                for (const auto& each : overlays->OverlaySymbols) {
                                                  told += std::to_string(each->Column) + "." +
                                                          std::to_string(each->Row) + each->OverlayName + " ";
                                                }
                                                told += "|";
                                              }});
    Frames(1);
  }
  // Empties the text, so that each check sees only what was told since the one before.
  std::string Told() { return std::exchange(told, ""); }

  WindowSource& window = stage.Add<WindowSource>();
  OverlayDataForwarder& forwarder = stage.Add<OverlayDataForwarder>();
  Object writer;
  std::string told;
};

}  // namespace

TEST_F(OverlayDataTest, TakesTheRowsThatTheServerNames) {
  forwarder.mathDeterminedPositions = true;
  // The index in a reel's list is the row: [[],["Orb"],["Orb","Chip"]] on reel 0 gives 0.1, 0.2
  // and 0.2 again. A bare name in place of a list has no row and gets -1. PresentationPosition is
  // ignored in this mode. A reel that is no number is logged and dropped, but an overlay off the
  // window is logged and still told.
  const struct {
    const char* overlays;
    const char* told;
    const char* log = "";
  } replies[] = {
      {R"({"MathPosition":{"0":[[],["Orb"],["Orb","Chip"]],"2":["Orb"]}})", "0.1Orb 0.2Orb 0.2Chip 2.-1Orb |"},
      {R"({"MathPosition":{},"PresentationPosition":{"1":["Orb"]}})", "|"},
      {"{}", "|"},
      {R"({"MathPosition":{"x":[["Orb"]],"1":[["Orb"]]}})", "1.0Orb |",
       "The server names overlays for a reel \"x\", which is no number.\n"},
      {R"({"MathPosition":{"1":[[],[],[],["Orb"]],"7":[["Orb"]],"2":[["Orb"]]}})", "1.3Orb 7.0Orb 2.0Orb |",
       "The overlay \"Orb\" lies off the symbol window, on reel 1, row 3.\n"
       "The overlay \"Orb\" lies off the symbol window, on reel 7, row 0.\n"},
  };
  for (const auto& [overlays, expected, log] : replies) {
    SCOPED_TRACE(overlays);
    forwarder.PreDataForwarded("machine/spin");
    window.DataReceived({{"A", "B", "C"}, {"A", "B", "C"}, {"A", "B", "C"}});
    forwarder.ForwardData(FromJson(std::string(R"({"Overlays":)") + overlays + "}"));
    EXPECT_EQ(Told(), expected);
    EXPECT_EQ(TakeLog(), log);
  }
  forwarder.PreDataForwarded("machine/spin");
  window.DataReceived({{"A"}});
  forwarder.ForwardData(FromJson("{}"));  // nothing is not an empty list
  EXPECT_EQ(Told(), "");
  // Reel 7 was named by the last reply of the table. A reply without overlays thus leaves the
  // former list in place, even after PreDataForwarded.
  EXPECT_TRUE(forwarder.ReelContainsOverlay(7));
}

TEST_F(OverlayDataTest, ChoosesTheBestSymbolsForTheOthers) {
  // Names in one string are equally good, and among equals the upper row goes first: "A B" on X,
  // B, A gives rows 1 and 2. As two strings, A beats B, so B, A, A gives 1, 2 and then 0. An
  // overlay for which no listed symbol is left gets row -1.
  const struct {
    std::vector<std::string> priorities;
    std::vector<std::string> reel;
    const char* told;
  } cases[] = {{{"A B"}, {"X", "B", "A"}, "0.1Orb 0.2Orb 0.-1Orb |"},
               {{"A", "B"}, {"B", "A", "A"}, "0.1Orb 0.2Orb 0.0Orb |"},
               {{}, {"A", "A", "A"}, "0.-1Orb 0.-1Orb 0.-1Orb |"}};
  for (const auto& [priorities, reel, expected] : cases) {
    forwarder.symbolPriorities = priorities;
    forwarder.PreDataForwarded("machine/spin");
    forwarder.ForwardData(FromJson(R"({"Overlays":{"PresentationPosition":{"0":["Orb","Orb","Orb"]}}})"));
    EXPECT_EQ(Told(), "");  // the window may come later
    window.DataReceived({reel});
    EXPECT_EQ(Told(), expected);
  }
}

TEST_F(OverlayDataTest, ShowsOverlayWinsWhereTheOverlaysAre) {
  forwarder.mathDeterminedPositions = true;
  auto& single = stage.Add<OverlayWinForwarder>();
  single.overlayDataForwarder = &forwarder;
  auto& several = stage.Add<MultiOverlayWinForwarder>();
  several.overlayDataForwarders = {&forwarder};
  // From the overlay's name to that of its win. It lets the second forwarder tell Chip overlays
  // from Orb ones; the first has no such map.
  several.overlayWinMap = {{"Chip", "Chips"}};
  auto& onReel = stage.Add<OverlayLocationCondition>();
  onReel.overlayDataForwarder = &forwarder;
  onReel.reelIndex = 2;
  auto& wins = stage.Add<OverlayWinLocationCondition>();
  wins.winsForwarder = &single;
  wins.reelIndex = 1;
  wins.symbolIndex = 2;
  Frames(1);

  std::string shown;
  const auto write = [&](const WinList& list) {
    for (const auto& win : list) {
      shown += win->WinName;
      for (const auto& place : win->SymbolLocations) {
        shown += " " + std::to_string(place.reel) + "." + std::to_string(place.row);
      }
      shown += ", ";
    }
  };
  single.ForwardWins.Add({&writer, write});
  several.ForwardWins.Add({&writer, write});
  // Orbs lie at 1.0, Chips at 1.2 and 2.0. The two locations on reel 1 move to the overlays there,
  // 1.0 and 1.2, while the one on reel 0 stays, as no overlay lies there. The win without
  // locations gets the places of the overlays: all three from the first forwarder, but only 1.2
  // and 2.0 from the one with the map. The payline is left as it was.
  const INetworkData reply = FromJson(R"({"SpinResult":{
      "Overlays":{"MathPosition":{"1":[["Orb"],[],["Chip"]],"2":[["Chip"]]}},
      "Winnings":{"PaylineWins":{"0":{"WinType":2,"WinName":"Line","Locations":[[1,1]]}},
                  "OverlayWins":{"0":{"WinType":4,"WinName":"Orbs","Locations":[[1,1],[1,1],[0,1]]},
                                 "1":{"WinType":4,"WinName":"Chips"}}}}})");
  // One forwarder at a time gets the wins, so that the text comes from it alone, although both
  // listen to the same overlays.
  for (WinsForwarder* each : {static_cast<WinsForwarder*>(&single), static_cast<WinsForwarder*>(&several)}) {
    dynamic_cast<IPreDataForwardedListener*>(each)->PreDataForwarded("machine/spin");
    forwarder.PreDataForwarded("machine/spin");
    each->ForwardData(reply);
    EXPECT_EQ(shown, "");  // they wait
    window.DataReceived({{"A", "A", "A"}, {"A", "A", "A"}, {"A", "A", "A"}});
    forwarder.ForwardData(reply["SpinResult"]);
    const bool isSingle = each == &single;
    EXPECT_EQ(std::exchange(shown, ""), isSingle ? "Line 1.1, Orbs 1.0 1.2 0.1, Chips 1.0 1.2 2.0, "
                                                 : "Line 1.1, Orbs 1.0 1.2 0.1, Chips 1.2 2.0, ");
    // Makes it forget its wins before the other's round raises the overlays again.
    dynamic_cast<IPreDataForwardedListener*>(each)->PreDataForwarded("machine/spin");
  }
  EXPECT_TRUE(onReel.Passes());
  // Place 1.2 belongs to the wins of the first round. The condition still knows it, though
  // PreDataForwarded has been called since.
  EXPECT_TRUE(wins.Passes());
}

// What gets out of the way: which cells, and how long it takes.
TEST_F(SpinningReels, ClearsTheSymbolsThatSomethingElseNeeds) {
  struct Clear : OutOfTheWay {
    // Notes the cell and takes 0.1 seconds per reel number, so the slowest cell decides when the
    // whole action is over.
    float Move(Symbol&, const SymbolLocation& cell) override {
      cleared += std::to_string(cell.reel) + "." + std::to_string(cell.row) + " ";
      return 0.1f * static_cast<float>(cell.reel);
    }
    std::string cleared;
  };
  // Opens the field to the test, and skips the controller's own setup, so that the stack is just
  // what is written below.
  struct Stack : KingStackController {
    using KingStackController::kingStackInfo;
    void OnCreated() override {}
  };
  using enum OutOfTheWay::FadeBehavior;
  auto& stack = parts.Add<Stack>();
  auto& wins = parts.Add<WinsForwarder>();
  auto& clear = parts.Add<Clear>();
  clear.reelContainer = &reels;
  clear.kingStackController = &stack;
  clear.winsForwarder = &wins;
  clear.reelsToFadeOn = {3};
  Begin();
  stack.kingStackInfo = {1, 2, 0, "A"};
  const auto win = MakeCounted<IWinData>();
  // Given out of order and one of them twice, in two wins that are the same. Each cell must still
  // be cleared once, in the order of the reels.
  win->SymbolLocations = {{2, 0}, {0, 1}, {2, 0}};
  wins.ForwardWins({win, win});
  // At 60 frames a second the slowest reel gives the length: reel 3 takes 0.3 seconds or 18
  // frames, reel 2 takes 0.2 seconds or 12. The checks lie two frames before and two after.
  const struct {
    OutOfTheWay::FadeBehavior which;
    const char* cleared;
    int frames;
  } cases[] = {{All, "0.0 0.1 0.2 1.0 1.1 1.2 2.0 2.1 2.2 3.0 3.1 3.2 ", 18},
               {Reels, "3.0 3.1 3.2 ", 18},
               {KingStacks, "1.0 1.1 1.2 2.0 2.1 2.2 ", 12},
               {Wins, "0.1 2.0 ", 12}};
  for (const auto& [which, cleared, frames] : cases) {
    bool isOver = false;
    clear.fadeBehavior = which;
    clear.PerformDelayAction({&stage, [&](IDelayElement&) { isOver = true; }});
    EXPECT_EQ(std::exchange(clear.cleared, ""), cleared);
    Frames(frames - 2);
    EXPECT_FALSE(isOver);
    Frames(4);
    EXPECT_TRUE(isOver);
  }
}

// On the reels

namespace {

// Two reels whose symbols carry overlays, and a pool of them.
class OverlaysOnReelsTest : public ReelArea {
 protected:
  template <class Controller = OverlayController>
  Controller& Begin(OverlayController::PlaceTime placeTime = OverlayController::PlaceTime::OnReelStopped) {
    // Done before the reels are initialized, so that the symbols they take from the pool can carry
    // overlays.
    for (const auto& symbol : pool.symbolList->allSymbolReferences) symbol->Owner().template Add<OverlaySymbol>();
    SceneObject& original = stage.AddChild("Overlay", false);
    auto& overlay = original.Add<Overlay>();
    // The steps write their names to the diary, and the blank at the end keeps the entries apart.
    // Finish looks the children up by the same names, blank included.
    for (const char* flow : {"In ", "Slam ", "Out "}) original.AddChild(flow).Add<TestStep>();
    overlay.onSpawnFlow = original.Child("In ")->Get<TestStep>();
    overlay.onSpawnSlammedFlow = original.Child("Slam ")->Get<TestStep>();
    overlay.onRemovalFlow = original.Child("Out ")->Get<TestStep>();
    overlays.overlayToClone = &overlay;

    for (int i = 0; i < 2; ++i) reels.reels.push_back(&AddReel(i));
    reels.symbolPool = &pool;
    reels.allowSlamQueue = true;
    reels.Owner().SetActive(true);
    forwarder.symbolWindowForwarder = &window;
    forwarder.mathDeterminedPositions = true;
    auto& controller = stage.Add<Controller>();
    controller.reelContainer = &reels;
    controller.overlayDataForwarder = &forwarder;
    controller.overlayPool = &overlays;
    controller.placeTime = placeTime;
    for (const auto& reel : reels.reels) controller.overlayReels.push_back(reel);
    Frames(1);
    reels.Initialize(3, {strip, strip}, {}, {0, 0});
    return controller;
  }

  void StartSpin() {
    reels.PrepareSpin();
    reels.Spin();
  }
  void Answer(int stop, const std::string& positions) {
    forwarder.PreDataForwarded("machine/spin");
    window.DataReceived(SymbolNames(2, {"", "", ""}));
    forwarder.ForwardData(FromJson(R"({"Overlays":{"MathPosition":)" + positions + "}}"));
    // Reels that stand still get no stops. That lets a test deliver overlays without a spin, as
    // when a game opens.
    if (reels.State() != ReelState::Stopped) reels.SetReelStops({stop, stop});
  }

  // The overlays that are seen: "reel.row name".
  std::string Seen() {
    // Goes reel by reel through the mount points, so the order of the text follows the places and
    // not the time of placing.
    std::string seen;
    for (int reel = 0; reel < reels.ReelCount(); ++reel) {
      for (const auto& mount : reels.reels[reel]->symbolMounts) {
        for (const Overlay* overlay : mount.mountPoint->AllBelow<Overlay>()) {
          seen += std::to_string(reel) + "." + std::to_string(mount.mountIndex) + overlay->OverlayName() + " ";
        }
      }
    }
    return seen;
  }
  // The diary is static and shared by the steps of all overlays. Reading it empties it.
  std::string Diary() { return std::exchange(TestStep::diary, ""); }
  // Lets a flow of every overlay come to its end.
  void Finish(const char* flow) {
    for (Overlay* overlay : stage.AllBelow<Overlay>(true)) overlay->Owner().Child(flow)->Get<TestStep>()->Finish();
  }

  WindowSource& window = stage.Add<WindowSource>();
  OverlayDataForwarder& forwarder = stage.Add<OverlayDataForwarder>();
  OverlayPool& overlays = stage.AddChild("Pool").Add<OverlayPool>();
  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
};

}  // namespace

TEST_F(OverlaysOnReelsTest, LieOnTheirSymbolsFromStopToSpin) {
  auto& controller = Begin();
  StartSpin();
  Frames(5);
  Answer(3, R"({"0":[[],["Orb"],["Orb","Chip"]],"1":[["Orb"]]})");
  while (reels.reels[0]->IsSpinning()) Frames(1);
  // Reel 1 still turns, so its overlay must not be there yet: each reel gets its own when it
  // stops.
  EXPECT_TRUE(reels.reels[1]->IsSpinning());
  EXPECT_EQ(Seen(), "0.1Orb 0.2Orb 0.2Chip ");
  Frames(120);
  EXPECT_EQ(Seen(), "0.1Orb 0.2Orb 0.2Chip 1.0Orb ");
  EXPECT_EQ(Diary(), "In In In In ");

  // Hidden while a feature plays. Whatever arrived just then is there.
  stage.SetActive(false);
  stage.SetActive(true);
  EXPECT_EQ(Seen(), "0.1Orb 0.2Orb 0.2Chip 1.0Orb ");
  EXPECT_EQ(Diary(), "In /In /In /In /");

  // They go with the next spin, and don't come back with the symbols that they leave on.
  StartSpin();
  EXPECT_EQ(Diary(), "Out Out Out Out ");
  EXPECT_TRUE(controller.SlammedReels().empty());
  Frames(5);
  Answer(3, "{}");
  Frames(120);
  EXPECT_EQ(Seen(), "");
  // Counts the hidden ones, too. The next spin again needs four, so the pool must manage without a
  // new clone.
  const size_t made = stage.AllBelow<Overlay>(true).size();
  StartSpin();
  Answer(4, R"({"0":[["Orb"],["Orb"]],"1":[["Orb"],["Orb"]]})");
  Frames(120);
  EXPECT_EQ(Seen(), "0.0Orb 0.1Orb 1.0Orb 1.1Orb ");
  EXPECT_EQ(stage.AllBelow<Overlay>(true).size(), made);  // the same ones
  Diary();
}

TEST_F(OverlaysOnReelsTest, StayThroughASlam) {
  for (const bool early : {false, true}) {
    SCOPED_TRACE(early);
    // Only the first round sets up the reels. The second goes on with them, so that overlays of
    // the round before still lie there when it starts.
    if (!early) Begin();
    // The last spin's overlay is still there when these reels land at once.
    if (early) reels.reels[1]->startDelay = 1;
    StartSpin();
    Answer(3, R"({"0":[[],["Orb"]],"1":[["Orb"]]})");
    if (!early) Frames(3);
    reels.Slam();
    Frames(120);
    // The leaving overlays stay until their flow ends, and would otherwise be seen among the new
    // ones.
    Finish("Out ");
    EXPECT_EQ(Seen(), "0.1Orb 1.0Orb ");
    EXPECT_NE(Diary().find("Slam Slam "), std::string::npos);
  }
}

TEST_F(OverlaysOnReelsTest, ScrollInWithTheirSymbols) {
  auto& controller = Begin(OverlayController::PlaceTime::OnSymbolSpawn);
  for (const bool slammed : {false, true}) {
    SCOPED_TRACE(slammed);
    StartSpin();
    Frames(5);
    // The overlay in row 3 of reel 1 lies off the three rows. It is logged, which TakeLog clears
    // away, and is not seen, yet the controller's data below still counts it as the third.
    Answer(4, R"({"0":[[],["Orb"]],"1":[["Orb"],[],[],["Orb"]]})");
    TakeLog();
    if (slammed) reels.Slam();
    while (!slammed && reels.reels[0]->State() != ReelState::Splicing) Frames(1);
    Frames(120);
    EXPECT_EQ(Seen(), "0.1Orb 1.0Orb ");
    EXPECT_EQ(Diary().find_first_of("IS"), std::string::npos);  // without a show of their own
  }
  EXPECT_EQ(controller.OverlayData()->OverlaySymbols.size(), 3);
}

TEST_F(OverlaysOnReelsTest, ComeBackWhenTheGameOpens) {
  auto& controller = Begin();
  // The reels stand still, so nothing is placed by this. Row 3 and reel 5 don't exist here and
  // only reach the log.
  Answer(0, R"({"0":[["Orb"],[],[],["Orb"]],"5":[["Orb"]]})");
  EXPECT_NE(TakeLog(), "");
  controller.manualOverlayZIndexTiming = OverlayController::SetOverlayZIndexTiming::OnReelStopped;
  controller.manualOverlayZIndexObjectName = "In ";
  // After a spin the overlays are left to the stopping reels, and none has stopped. Only the reply
  // that opens the game places them at once.
  controller.AllDataForwarded("machine/spin");
  EXPECT_EQ(Seen(), "");
  controller.AllDataForwarded(ServerCommands::GetMachineInfo);
  EXPECT_EQ(Seen(), "0.0Orb ");
  // The depth is set on the child that was named above, not on the overlay itself.
  EXPECT_EQ(reels.reels[0]->GetSymbol(0)->Owner().GetBelow<Overlay>()->Owner().Child("In ")->localPosition.z, -1);
  auto& action = stage.Add<DelayedOverlayControllerAction>();
  action.overlayController = &controller;
  action.action = DelayedOverlayControllerAction::Actions::InstantRemoveOverlaysFromReels;
  action.PerformDelayAction({});
  EXPECT_EQ(Seen(), "");
  action.action = DelayedOverlayControllerAction::Actions::InstantAddOverlaysToReels;
  action.PerformDelayAction({});
  EXPECT_EQ(Seen(), "0.0Orb ");
  // The cell is taken already. The old overlay has to go first, or two would lie on one symbol.
  controller.PlaceOverlayOnReel(0, 0, "Orb", true, false);
  EXPECT_EQ(Seen(), "0.0Orb ");
  EXPECT_EQ(TakeLog(),
            "WARNING - Overlay Orb already placed on this symbol.  Original overlay forcibly removed before placing "
            "new one.\n");
  Diary();
}

class OverlaysTest : public WorldTest {};

TEST_F(OverlaysTest, MovesWhatLiesOnASymbolInPlaceOfTheSymbol) {
  Sprite picture;
  auto& book = stage.Add<SpriteSequence>();
  book.sequenceName = "Shine";
  book.sprites = {&picture, &picture};
  const auto addPlayer = [&](SceneObject& object) -> SpriteSequencePlayer& {
    object.Add<SpriteRenderer>();
    return object.Add<SpriteSequencePlayer>();
  };
  auto& symbol = stage.AddChild("A").Add<Symbol>();
  auto& place = symbol.Owner().Add<OverlaySymbol>();
  const auto& own = addPlayer(symbol.Owner());
  auto& orb = stage.AddChild("Orb").Add<Overlay>();
  auto& shine = addPlayer(orb.Owner());
  orb.spriteSequencePlayer = &shine;
  auto& player = stage.Add<OverlaySymbolSpriteSequencePlayer>();
  player.spriteSequence = &book;
  int ends = 0;
  const SymbolAnimationCallback ended{&stage, [&](ISymbolAnimationPlayer&, Symbol&) { ++ends; }};
  // Nothing lies on the symbol yet, so neither player starts, and the end is reported all the
  // same. That is the first of the two ends counted below.
  player.PerformAnimation(symbol, ended);
  EXPECT_FALSE(own.IsPlaying() || shine.IsPlaying());
  place.PlaceOverlayOnSymbol(orb, "Orb", true, false);
  player.PerformAnimation(symbol, ended);
  EXPECT_TRUE(shine.IsPlaying());
  EXPECT_FALSE(own.IsPlaying());
  Frames(30);
  EXPECT_EQ(ends, 2) << "nobody waits for a symbol without one";
}

}  // namespace Games::Shared

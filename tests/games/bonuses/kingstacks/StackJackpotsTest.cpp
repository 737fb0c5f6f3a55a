/*
 * Checks stacks that carry jackpots: which ones count, what colour they bring, how they are
 * celebrated and how reels and wilds look meanwhile. The main fixture tells a controller the
 * window and wins of a spin, and the controller sets two conditions and the colour of a meter.
 * Further tests give the same wins forwarder to the jackpot's own controller, or the same stacks
 * to an animation controller. Smaller fixtures follow for anticipation beside wilds, for frames
 * around wilds and for the depths of rows on a real reel.
 */
#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/kingstacks/progressives/StackCelebration.h"
#include "games/bonuses/kingstacks/progressives/StackReel.h"
#include "games/bonuses/kingstacks/progressives/WildFrames.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/WinPresentationTest.h"

namespace Games::Shared {
namespace {

// The window comes from the tests through SymbolWindowChanged, so network data is ignored.
struct ToldWindow : Component, virtual ISymbolWindowForwarder {
  void ForwardData(const INetworkData&) override {}
};

// Five reels with four rows, of which the stacks have their colours and jackpots.
class StackJackpotsTest : public StepTest {
 protected:
  // The controller's object is inactive until the last line, so it is switched on with its
  // forwarders, conditions and colours in place.
  StackJackpotsTest() {
    stacks.symbolWindowForwarder = &window;
    stacks.winsForwarder = &wins;
    stacks.kingStackForwarder = &data;
    stacks.wildSymbolNames = {"WM"};
    stacks.isFullyStackedCondition = &full;
    stacks.hasKingStackCondition = &any;
    stacks.progressiveColorController = &colors;
    colors.progressiveColors = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {1, 1, 0}, {0, 1, 1}};
    colors.progMeter = &meter;
    stacks.Owner().SetActive(true);
  }

  // What fills each reel. A reel of two symbols has the second one in its last row.
  void Show(const std::string& reels, int winning = 5) {
    SymbolNames names;
    for (const std::string& reel : Split(reels)) {
      // "M1" fills the four rows with M1, while "M1M2" gives M1 M1 M1 M2.
      const std::string first = reel.substr(0, 2), last = reel.size() > 2 ? reel.substr(2) : first;
      names.push_back({first, first, first, last});
    }
    const auto win = MakeCounted<IWinData>();
    // The wins lie on the first reels only, so 3 means reels 0 to 2.
    for (int reel = 0; reel < winning; ++reel) win->SymbolLocations.push_back({reel, 0});
    window.SymbolWindowChanged(names, false);
    wins.ForwardWins({win});
    data.onDataReceived({});
    stacks.AllDataForwarded(ServerCommands::GetSpinResult);
  }
  static std::vector<std::string> Split(const std::string& text) {
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
  }

  ToldWindow& window = stage.Add<ToldWindow>();
  DrvProgWinsForwarder& wins = stage.Add<DrvProgWinsForwarder>();
  GenericDataForwarder& data = stage.Add<GenericDataForwarder>();
  SetableCondition& full = stage.AddChild("Full").Add<SetableCondition>();
  SetableCondition& any = stage.AddChild("Any").Add<SetableCondition>();
  SpriteRenderer& meter = stage.AddChild("Meter").Add<SpriteRenderer>();
  DrvProgProgressiveColorController& colors = stage.Add<DrvProgProgressiveColorController>();
  DrvProgKingStackController& stacks = stage.AddChild("Stacks", false).Add<DrvProgKingStackController>();
};

}  // namespace

TEST_F(StackJackpotsTest, KnowsWhichStacksCount) {
  const struct {
    const char* reels;
    int winning;
    const char* stack;
    bool any, full;
    Color color;  // white for those without one
  } cases[] = {
      {"M2 M2 M2 M2 M2", 5, "M2", true, true, {0, 1, 0}},    {"M2 M2 M2 F1 F2", 3, "M2", true, false, {0, 1, 0}},
      {"D5 D5 D5 D5 D5", 5, "D5", true, true, {0, 1, 1}},    {"M3 WM M3 M3 D3", 5, "D3", true, true, {0, 0, 1}},
      {"F1 F1 F1 F1 F1", 5, "F1", true, false, {1, 1, 1}},   {"F1 F1 F1WM F2 F3", 3, "", false, false, {1, 1, 1}},
      {"F1 WM F1 F1 F1", 5, "", false, false, {1, 1, 1}},    {"WM WM WM F2F3 F3", 3, "WM", false, false, {1, 1, 1}},
      {"M1 M1M2 M1 M1 M1", 5, "M1", true, false, {1, 0, 0}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.reels);
    // The meter goes back to white first. Otherwise a case without a colour would still show the
    // one of the case before.
    colors.ResetProgressiveColors();
    Show(each.reels, each.winning);
    // The digit picks the colour: M2 and D2 would take the second one, and D5 takes the fifth.
    // Five reels of M2 are full, three are a stack but not full. F1 stacks have no colour and are
    // never full here, and a wild among them leaves no stack. Three reels of wilds are named WM,
    // yet neither condition passes. A single M2 in a reel of M1 keeps the stack but not its
    // fullness.
    EXPECT_EQ(stacks.GetKingStackInfo().stackedSymbol, each.stack);
    EXPECT_EQ(any.Passes(), each.any);
    EXPECT_EQ(full.Passes(), each.full);
    EXPECT_EQ(meter.color, each.color);
  }
}

TEST_F(StackJackpotsTest, ReadsJackpotsBeforeWhatOverlaysWin) {
  auto& jackpot = stage.AddChild("Jackpot", false).Add<DrvProgProgressiveDataController>();
  jackpot.winsForwarder = &wins;
  jackpot.Owner().SetActive(true);
  std::string names;
  wins.ForwardWins.Add({&stage, [&](const WinList& all) {
                          for (const auto& win : all) names += win->WinName;
                        }});
  wins.ForwardData(FromJson(R"({ "SpinResult": { "Winnings": { "Total": 9,
      "OverlayWins": { "0": { "WinName": "o" } }, "WaysWins": { "0": { "WinName": "w" } },
      "ProgressiveWins": { "0": { "WinName": "p", "Amount": 5000000000, "ProgressiveLevelName": "Herd3" },
                           "1": { "WinName": "q", "Amount": 7, "ProgressiveLevelName": "Herd1" } } } } })"));
  // The overlay win stands first in the data but is told last, after the jackpots.
  EXPECT_EQ(names, "wpqo");
  // Herd3 becomes index 2, as the index counts from zero.
  EXPECT_EQ(jackpot.ProgressiveIndex, 2) << "the first one counts";
  // Five billion does not fit into 32 bits, so the amount must stay 64 bits wide on its way to the
  // label.
  EXPECT_EQ(jackpot.ProgressiveAmount, 5000000000);

  auto& celebration = stage.Add<DrvProgProgressiveWinCelebrationController>();
  celebration.progressiveDataController = &jackpot;
  for (int i = 0; i < 5; ++i) {
    celebration.progressiveTextMeters.push_back(&stage.AddChild("Coins", false).Add<Label>());
  }
  celebration.PerformDelayAction(Done());
  // The step is over at once, but the meter stays visible until Cleanup.
  EXPECT_EQ(Diary(), ".");
  EXPECT_EQ(celebration.progressiveTextMeters[2]->text, "5,000,000,000");
  EXPECT_TRUE(celebration.progressiveTextMeters[2]->Owner().Active());
  celebration.Cleanup();
  EXPECT_FALSE(celebration.progressiveTextMeters[2]->Owner().Active());

  wins.ForwardWins({});
  // Wins without a jackpot set the index to -1. The celebration then has no meter to show, and
  // must still finish so that the flow goes on.
  EXPECT_EQ(jackpot.ProgressiveIndex, -1);
  celebration.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".");
}

// What comes later is as transparent as the last particles, but clouds stay as they are.
TEST_F(StackJackpotsTest, ColorsWhatAnnouncesAStack) {
  auto& storm = stage.Add<JorvaneSafariAnticipationColorController>();
  auto& dim = stage.AddChild("Dim").Add<ParticleSystem>();
  auto& bright = stage.AddChild("Bright").Add<ParticleSystem>();
  auto& cloud = stage.AddChild("Cloud").Add<ParticleSystem>();
  auto& line = stage.AddChild("Line").Add<LineRenderer>();
  dim.startColors = {{1, 1, 1, 0.5f}};
  bright.startColors = {{1, 1, 1, 0.2f}, {1, 1, 1, 0.8f}};
  cloud.startColors = {{1, 1, 1, 0.3f}};
  storm.startColorObjects = {&dim, &bright};
  storm.lineRenderers = {&line};
  storm.colorChangeObjects = {&meter};
  storm.cloudParticleSystems = {&cloud};
  // Both lists have two colours, so 0 and 1 are the valid indexes below.
  storm.progressiveColors = storm.cloudParticleColor = {{1, 0, 0}, {0, 0, 1}};
  storm.UpdateProgressiveColors(1);
  // The new colour keeps the old transparency: 0.5 for the only colour of dim, 0.8 for the second
  // one of bright and 0.3 for the cloud. The meter has none of its own to keep and takes the 0.8
  // of bright, the last in the list.
  EXPECT_EQ(dim.startColors[0], Color(0, 0, 1, 0.5f));
  EXPECT_EQ(bright.startColors[0], Color(1, 1, 1, 0.2f)) << "the first of two stays";
  EXPECT_EQ(bright.startColors[1], Color(0, 0, 1, 0.8f));
  EXPECT_EQ(meter.color, Color(0, 0, 1, 0.8f));
  EXPECT_EQ(cloud.startColors[0], Color(0, 0, 1, 0.3f));
  EXPECT_EQ(line.startColor, Color(0, 0, 1));
  // Indexes outside the list change nothing.
  storm.UpdateProgressiveColors(5);
  storm.UpdateProgressiveColors(-1);
  EXPECT_EQ(cloud.startColors[0], Color(0, 0, 1, 0.3f));
  static_cast<DrvProgProgressiveColorController&>(storm).ResetProgressiveColors();  // as the stacks do it
  EXPECT_EQ(line.startColor, Color(1, 1, 1));
  EXPECT_EQ(cloud.startColors[0], Color(0, 0, 1, 0.3f)) << "clouds wait for the next stack";
}

// Each object has a clip of a second for each width.
TEST_F(StackJackpotsTest, CelebratesByWidthAndWilds) {
  auto& show = stage.AddChild("Show", false).Add<DrvProgKingStackAnimationController>();
  show.kingStackController = &stacks;
  const std::string second = R"({ "length": 1 })";
  const Bundle clips(
      "test_herds",
      {{"M1_4Stack.clip.json", second}, {"KS_4Stack_Left.clip.json", second}, {"KS_Multiplier.clip.json", second}});
  // The return type is written out because a lambda would otherwise return the object by value and
  // not by reference.
  const auto add = [&](const std::string& name, const char* clip) -> SceneObject& {
    SceneObject& object = stage.AddChild(name, false);
    object.Add<ClipPlayer>().Add(clips.Get<Clip>(clip));
    return object;
  };
  SceneObject& lion = add("M1", "M1_4Stack");
  SceneObject& one = add("One", "KS_Multiplier");
  SceneObject& two = add("Two", "KS_Multiplier");
  SceneObject& reels = add("Reels", "KS_4Stack_Left");
  show.highSymbols = {&lion};
  show.multiplierAnimations = {one.Get<ClipPlayer>(), two.Get<ClipPlayer>()};
  show.kingStackAnimation = reels.Get<ClipPlayer>();
  show.Owner().SetActive(true);

  // M1 reaches over reels 0 to 3 with two reels of wilds in it. That makes the clips for a width
  // of four and the second multiplier, so "One" stays dark.
  Show("M1 WM WM M1 F2F3", 4);
  show.PerformDelayAction(Done());
  EXPECT_TRUE(lion.Get<ClipPlayer>()->IsPlaying("M1_4Stack"));
  EXPECT_TRUE(reels.Get<ClipPlayer>()->IsPlaying("KS_4Stack_Left"));
  EXPECT_TRUE(two.Active());
  EXPECT_FALSE(one.Active());
  EXPECT_EQ(Diary(), "");
  // The clips last a second, which is sixty frames, and two more let the end be noticed.
  Frames(62);
  EXPECT_EQ(Diary(), ".");
  EXPECT_FALSE(lion.Active() || two.Active() || reels.Active());

  // Wilds alone, a stack of F1 and no stack at all have nothing to show here, so the step ends at
  // once.
  for (const char* const nothing : {"WM WM WM F1F2 F3", "F1 F1 F1 F2F3 F3", "F1F2 F1 F3 F2 F3"}) {
    Show(nothing, 3);
    show.PerformDelayAction(Done());
    EXPECT_EQ(Diary(), ".") << nothing;
  }
}

namespace {

// A reel of wilds has landed.
class WildStackTest : public SpinningReels {
 protected:
  struct Controller : DrvProgWildAnticipationController {
    Controller() {
      // The list of active patterns gets one place, to match the single pattern. After then asks
      // for the status once the given reel has landed.
      anticipationPatterns.emplace_back().patternId = "WildStack";
      activeAnticipationPatterns.resize(1);
    }
    using DrvProgWildAnticipationController::SymbolWindowChanged;
    AnticipationStatus After(int reel) {
      AnticipationStatus status;
      CheckWildAnticipationStatus(reel, anticipationPatterns[0], status);
      return status;
    }
  };
};

}  // namespace

TEST_F(WildStackTest, IsWorthWaitingForTheNextReel) {
  auto& controller = stage.AddChild("Wilds", false).Add<Controller>();
  const std::vector<std::string> clouds(4, "WM"), others = {"WM", "WM", "WM", "F1"}, low(3, "WM");
  // Reel 0 has a foreign symbol in its last row, and reel 1 is full of wilds but only three high.
  // Reels 2 and 4 have the four wilds that it takes.
  controller.SymbolWindowChanged({others, low, clouds, others, clouds}, false);
  EXPECT_EQ(controller.After(0).anticipationHitCount, 0);
  EXPECT_EQ(controller.After(1).anticipationHitCount, 0) << "it takes four of them";
  EXPECT_EQ(controller.After(2).nextEligibleReel, 3);
  EXPECT_EQ(controller.After(2).eligibleReelsSpinning->size(), 5u);
  // After the last reel the answer is 0 and not 5, so 0 must not be read as a reel to wait for.
  EXPECT_EQ(controller.After(4).nextEligibleReel, 0) << "there is no next one";
}

namespace {

// One wild and two other symbols.
class WildFramesTest : public SymbolRowTest {
 protected:
  struct Lines : DrvProgPaylineContainer {
    using DrvProgPaylineContainer::DisplayWildBoxes;
  };

  WildFramesTest() {
    // The boxes start inactive, so one that is active later was switched on by the container.
    lines.reelHeight = 1;
    for (int reel = 0; reel < 3; ++reel) {
      boxes[reel] = &stage.AddChild("Box", false);
      lines.winBoxes.push_back(&boxes[reel]->Add<LineRenderer>());
    }
    lines.reelContainer = &row;
  }

  SceneObject* boxes[3] = {};
  Lines& lines = stage.Add<Lines>();
};

}  // namespace

TEST_F(WildFramesTest, FramesWildsWithWhatTheyBringAlong) {
  SceneObject& wild = row.cells[1].symbol->Owner();
  row.cells[1].symbol->symbolName = "WM";
  wild.Ensure<SpriteRenderer>();
  // The frame is a child of the wild symbol itself. It takes the place of the line's box on that
  // reel, so the box there stays hidden.
  auto& frame = wild.AddChild("Frame", false).Add<SpriteRenderer>();  // without a flip-book
  lines.ShowWinBoxes(0, {{0, 0}, {1, 0}, {2, 0}}, false);
  EXPECT_TRUE(frame.Owner().Active());
  EXPECT_TRUE(boxes[0]->Active() && !boxes[1]->Active() && boxes[2]->Active());
  lines.HideAllWinBoxes();
  EXPECT_FALSE(frame.Owner().Active());
  EXPECT_FALSE(boxes[0]->Active());
  // There is no reel 7 in this row, and such a place has to be passed over.
  lines.DisplayWildBoxes(0, {{0, 0}, {1, 0}, {7, 0}}, false, false);
  EXPECT_TRUE(frame.Owner().Active() && !boxes[0]->Active()) << "the line has frames for the others";
}

class StackJackpotsOnReelsTest : public ReelArea {};

// The upper row lies in front, wherever the reel has turned to. Orbs have depths of their own.
TEST_F(StackJackpotsOnReelsTest, KeepsTheRowsOfKingStacksApart) {
  auto& reel = AddReel<DrvProgKingStackReel>(0);
  reel.customSymbolZDepth = {-1, -2, -3, -4, -5};
  SceneObject& last = reel.Owner().AddChild("Last");
  last.localPosition.y = HeightOf(4);
  // One more mount is added below the others, so that index 4 is checked too.
  reel.symbolMounts.push_back({4, &last, {}, -1, false});
  const auto expectDepths = [&] {
    for (const auto& mount : reel.symbolMounts) {
      // The list starts with index -1, hence the + 1 below. From index 0 on the depth is (index -
      // 4) / 2: -2 for the upper row, then half a step back for each row down to 0.
      const float depths[] = {0, -2, -1.5f, -1, -0.5f, 0};
      EXPECT_EQ(mount.mountPoint->localPosition.z, depths[mount.mountIndex + 1]) << mount.mountIndex;
    }
  };
  reel.Initialize(0, pool, strip, true);
  expectDepths();
  // The depths of the orbs also count from the row above the window, so row 2 reads the fourth
  // entry, -4.
  EXPECT_EQ(reel.GetZIndex(2), -4);
  EXPECT_EQ(reel.GetZIndex(last), 0) << "nothing is said of it";

  auto& orb = stage.AddChild("Orb").Add<DrvProgGVROverlay>();
  SceneObject& second = *reel.symbolMounts[2].mountPoint;
  second.name = "Second";
  orb.overlayLocalPosition = {7, 8, 9};
  orb.OnSpawn(reel.GetSymbol(1)->Owner(), "", true, false);
  EXPECT_EQ(orb.Owner().localPosition.z, 9);
  orb.adjustZIndex = true;
  orb.OnSpawn(reel.GetSymbol(1)->Owner(), "", true, false);
  // Only the depth is replaced, by the third entry for row 1. Without adjustZIndex the orb keeps
  // its own 9.
  EXPECT_EQ(orb.Owner().localPosition, glm::vec3(7, 8, -3));

  reel.PrepareSpin();
  reel.StartSpinProcess();
  // The mounts have moved on by now, and the depth must fit the index that each one has at this
  // moment.
  Frames(40);
  expectDepths();
}

// It has made room for a win, and goes back to its pool like that.
TEST_F(StackJackpotsTest, OrbsComeBackAsLargeAsEver) {
  const Bundle clips("test_orbs",
                     {{"Grow.clip.json", R"({ "tracks": { ".": { "scale": [ [ 0.2, [1, 1, 1] ] ] } } })"}});
  SceneObject& object = stage.AddChild("Orb");
  object.Add<ClipPlayer>().Add(clips.Get<Clip>("Grow"));
  object.Add<DrvProgHoldAndRespinOrbSymbol>().resetAnimation = clips.Get<Clip>("Grow");
  object.localScale = glm::vec3(0.5f);
  // No frame runs after this, so the last pose of the reset clip has to be applied while the
  // object is switched off.
  object.SetActive(false);
  EXPECT_EQ(object.localScale.x, 1);
}

// The animal that two of them are timed like.
TEST_F(StackJackpotsTest, MovesTwoForAsLongAsOne) {
  auto& symbols = stage.Add<DrvProgSymbolAnimationController>();
  const Bundle clips("test_herds", {{"Roar.clip.json", R"({ "length": 2.5 })"}});
  symbols.symbolAnimationEntries.resize(2);
  symbols.symbolAnimationEntries[0].symbolName = "M4";
  symbols.symbolAnimationEntries[0].winAnimation = clips.Get<Clip>("Roar");
  symbols.symbolAnimationEntries[1].symbolName = "M1";
  // There is no entry for DM4, so it takes the length of M4. An entry without a clip gives -1.
  EXPECT_EQ(symbols.GetSymbolAnimationDuration("DM4", 3, "DM4"), 2.5f);
  EXPECT_EQ(symbols.GetSymbolAnimationDuration("M4", 3, "M4"), 2.5f);
  EXPECT_EQ(symbols.GetSymbolAnimationDuration("M1", 3, "M1"), -1);
}

}  // namespace Games::Shared

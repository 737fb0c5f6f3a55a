/*
 * Spins three reels, feeds them a server reply and checks when a delay lets them stop and where
 * the wilds end up. The base fixture wires reels, forwarder, wild container and spin delay; a test
 * begins a spin, replies, lets frames pass and reads the scene back as short strings. The diary
 * gains "over " whenever a delay calls back, so it shows both whether and how often that happened.
 * A second fixture adds the reveal delay, which runs after the reels have landed and needs no real
 * spin. The last tests ask the finished state directly, for the reel of a wild and the clip of a
 * king stack.
 */
#include "FromJson.h"
#include "games/bonuses/wilds/crashing/AroundCrashingWilds.h"
#include "games/bonuses/wilds/crashing/CrashingWildReveal.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {
namespace {

// Three reels, one runner for each, and a single wild. Its intro takes half a second, the run a whole one.
class CrashingWildsTest : public ReelArea {
 protected:
  CrashingWildsTest() {
    for (int i = 0; i < 3; ++i) reels.reels.push_back(&AddReel(i));
    reels.symbolPool = &pool;
    reels.allowSlamQueue = true;
    // The reels object is created inactive and wakes only once its pool and reels are set. It gets
    // one frame before it is initialized.
    reels.Owner().SetActive(true);
    Frames(1);
    reels.Initialize(3, {strip, strip, strip}, {}, {0, 0, 0});

    // Created inactive, so that nothing below it runs until container, runners, cells and delay
    // refer to each other. SetActive(true) at the end of the constructor starts them together.
    SceneObject& object = stage.AddChild("Wilds", false);
    wilds = &object.Add<QRLCollidingWildObjectContainer>();
    wilds->crashingWildsForwarder = &forwarder;
    wilds->parentAnimationComponent = &object.AddChild("Wild", false).Add<ClipPlayer>();
    wilds->wildStackAssets.buffaloRunAnimationClip = clips.Get<Clip>("Run");
    for (int reel = 0; reel < 3; ++reel) {
      auto& runner = object.AddChild("Runner").Add<QRLCollidingWildReel>();
      runner.buffaloRunAnimationComponent = &runner.Owner().AddChild("Run", false).Add<ClipPlayer>();
      runner.stackedWildStaticObject = &runner.Owner().AddChild("Stack", false);
      wilds->wildStackAssets.reelsOrdered.push_back(&runner);
      wilds->singleWildAssets.singleWildIntroClipsOrdered.push_back(clips.Get<Clip>("Intro"));
      auto& column = wilds->singleWildAssets.wildLocationReels.emplace_back();
      for (int row = 0; row < 3; ++row) {
        SceneObject& cell = object.AddChild("Cell");
        // Cells lie 100 apart from reel to reel, which lets Wild() turn a position back into a
        // cell: reel 2, row 0 has x = 200 and reads as "2,0".
        cell.localPosition = {100 * reel, HeightOf(row), 0};
        column.reelLocation.push_back(&cell);
      }
    }
    course = &object.Add<QRLCrashingWildReelSpinDelay>();
    course->reelContainer = &reels;
    course->container = wilds;
    object.SetActive(true);
    Frames(1);
  }

  void Begin() {
    reels.PrepareSpin();
    reels.Spin();
  }
  // Takes the bare parameters object and wraps it as the server would. The order matters: the
  // forwarder knows of the crash before the stops are set, and the delay, which decides whether to
  // hold the reels, comes last.
  void Reply(const std::string& said) {
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"CrashingWildParameters":)" + said + "}}"));
    reels.SetReelStops({5, 5, 5});
    course->PerformDelayAction({&writer, [this](IDelayElement&) { diary += "over "; }});
  }
  bool Rest() { return Is(reels.State(), ReelState::Stopped); }
  // Gives "reel,row", or "none" while the wild is inactive. Rounding allows for small deviations
  // of the position, and the row comes out right as long as HeightOf grows in proportion to it.
  std::string Wild() {
    const SceneObject& wild = wilds->parentAnimationComponent->Owner();
    if (!wild.Active()) return "none";
    return std::to_string(std::lround(wild.localPosition.x / 100)) + "," +
           std::to_string(std::lround(wild.localPosition.y / HeightOf(1)));
  }
  bool IsFull(int reel) { return wilds->wildStackAssets.reelsOrdered[reel]->stackedWildStaticObject->Active(); }

  // The single wild starts in cell 1,1 and belongs in 2,0 after the crash, while reel 1 becomes
  // full. As start and end differ, a test can tell from the position alone whether the run has
  // happened.
  static constexpr char crash[] =
      R"({"WasTriggered":true,"FullReel":1,"Mult":3,"SingleWild":{"Reel":1,"Row":1},"WildOverlayPos":{"Reel":2,"Row":0}})";
  const Bundle clips{"clips", {{"Intro.clip.json", R"({ "length": 0.5 })"}, {"Run.clip.json", R"({ "length": 1 })"}}};
  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
  CrashingWildsForwarder& forwarder = stage.AddChild("Forwarder").Add<CrashingWildsForwarder>();
  Ref<QRLCollidingWildObjectContainer> wilds;
  Ref<QRLCrashingWildReelSpinDelay> course;
};

}  // namespace

TEST_F(CrashingWildsTest, ReelsWaitUntilTheRunIsOver) {
  Begin();
  // Two seconds without a reply: the reels have no stops yet and must go on turning.
  Frames(120);
  EXPECT_FALSE(Rest());
  Reply(crash);
  // At 60 frames a second the intro takes 30 frames, so after 20 the wild is still in its first
  // cell.
  Frames(20);
  EXPECT_EQ(Wild(), "1,1");
  // Now 80 frames have passed since the reply, but intro and run need 30 + 60 = 90. Neither the
  // callback nor the full reel may have come yet.
  Frames(60);
  EXPECT_EQ(diary, "");
  EXPECT_FALSE(IsFull(1));
  Frames(200);
  EXPECT_EQ(diary, "over ");
  EXPECT_EQ(Wild(), "2,0");
  EXPECT_TRUE(IsFull(1) && Rest());

  // Nobody runs.
  course->UnregisterAndDeactivateBuffaloReels();
  EXPECT_FALSE(IsFull(1));
  // The full reel of the last spin has been cleared above, so a full reel at the end could only
  // come from the next reply.
  Begin();
  // The reply names a full reel although nothing was triggered, which shows that the flag decides
  // and not the number.
  Reply(R"({"WasTriggered":false,"FullReel":1})");
  Frames(200);
  // The delay has to call back even when there is nothing to show. The diary is not cleared within
  // this test, so the entries add up.
  EXPECT_EQ(diary, "over over ");
  EXPECT_TRUE(Rest() && !IsFull(1));

  // What comes before a spin may take longer than the reply.
  reels.PrepareSpin();
  // Here the stops arrive between PrepareSpin and Spin, before any reel turns. They must not get
  // lost.
  Reply(R"({"WasTriggered":false,"FullReel":1})");
  reels.Spin();
  Frames(200);
  EXPECT_EQ(diary, "over over over ");
  EXPECT_TRUE(Rest());
}

// Whoever stops the reels before the reply, with it or later has the same wilds, and not those of the last spin.
TEST_F(CrashingWildsTest, ShowWhatTheServerSaysWheneverThePlayerStopsTheReels) {
  // With 0 the player stops the reels before the reply and again right after it. 1 and 20 fall
  // into the intro, 50 and 80 into the run, which lasts from frame 30 to 90, and 100 lies behind
  // both.
  for (const int frames : {0, 1, 20, 50, 80, 100}) {
    SCOPED_TRACE(frames);
    // Diary, full reel and wild outlive a round, so they are put back before the next one;
    // otherwise the checks could pass on what the last round left.
    diary.clear();
    course->UnregisterAndDeactivateBuffaloReels();
    wilds->ShowWild(false);
    Begin();
    if (frames == 0) reels.Slam();
    Frames(1);
    // The wild of the last spin must stay hidden until the new reply has come.
    EXPECT_EQ(Wild(), "none");
    Reply(crash);
    Frames(frames);
    reels.Slam();
    // In the rounds with 0, 1 and 20 this ends 60, 61 and 80 frames after the reply, less than the
    // 90 of intro and run. They pass only if the slam cuts the show short.
    Frames(60);
    EXPECT_TRUE(Rest() && IsFull(1));
    EXPECT_EQ(Wild(), "2,0");
    // Exactly one entry: the slam and the regular end must not both call back.
    EXPECT_EQ(diary, "over ");
  }
}

// A game may hide them before the reels turn, or behind that.
TEST_F(CrashingWildsTest, HoldNoReelsWhereNobodySeesThem) {
  // 0 hides the wilds in the very frame in which the spin begins, 60 a second later. Either way
  // the reply finds them inactive, and the delay must still end.
  for (const int frames : {0, 60}) {
    SCOPED_TRACE(frames);
    diary.clear();
    // The round before has left the object inactive.
    wilds->Owner().SetActive(true);
    Begin();
    Frames(frames);
    wilds->Owner().SetActive(false);
    Reply(crash);
    Frames(200);
    EXPECT_TRUE(Rest());
    EXPECT_EQ(diary, "over ");
  }
}

// In most games what the single wild has become opens at once.
class CrashingWildRevealTest : public CrashingWildsTest {
 protected:
  // Adds what the reveal needs to the scene of the base fixture. The clips are shared: "Intro"
  // lets the ball fade for half a second, "Run" serves both the flash of the number and the
  // scaling of a wild without a crash. The reveal's own object wakes last, when its references are
  // set.
  CrashingWildRevealTest() {
    window.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
    wilds->winCycleAssets.multiplierTextParentObject = times;
    for (int i = 0; i < 2; ++i) {
      // The list holds the players of the inner objects, but Seen() looks at the outer "Number"
      // objects, which start inactive. So the code under test has to switch on the parent of the
      // player it was given.
      wilds->winCycleAssets.multiplierTextsOrdered.push_back(
          &times->AddChild("Number", false).AddChild("Look").Add<ClipPlayer>());
    }
    wilds->winCycleAssets.multiplierFlashIntroAnimationClip = clips.Get<Clip>("Run");
    wilds->singleWildAssets.energyBallAnimation = &stage.AddChild("Ball").Add<ClipPlayer>();
    wilds->singleWildAssets.energyBallFadeOutAnimation = clips.Get<Clip>("Intro");
    wilds->singleWildAssets.scatterOnlyScaleInAnimationClip = clips.Get<Clip>("Run");
    SceneObject& runner = wilds->wildStackAssets.reelsOrdered[1]->Owner();
    // Only reel 1 gets overlays, as it is the full reel in both replies used here.
    for (int row = 0; row < 3; ++row) {
      wilds->wildStackAssets.reelsOrdered[1]->bonusOverlaysOrdered.push_back(&runner.AddChild("Bonus", false));
      wilds->wildStackAssets.reelsOrdered[1]->scatterOverlaysOrdered.push_back(&runner.AddChild("Scatter", false));
    }
    reveal.reelContainer = &reels;
    reveal.container = wilds;
    reveal.symbolWindowForwarder = &window;
    reveal.Owner().SetActive(true);
  }

  // Puts the outcome in place without a spin: first the wilds, then the symbols, then word of
  // every reel's stop. The symbols have to be known by then, because the overlays are checked
  // right after this call.
  void Land(const std::string& said, const std::string& symbols) {
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"CrashingWildParameters":)" + said + "}}"));
    window.ForwardData(FromJson(R"({"SpinResult":{"SymbolWindow":)" + symbols + "}}"));
    for (int reel = 0; reel < 3; ++reel) reels.ReelStopped(reel);
  }
  // Hides the Begin() of the base fixture, which would start the reels. In these tests it starts
  // the reveal.
  void Begin() {
    reveal.PerformDelayAction({&writer, [this](IDelayElement&) { diary += "over "; }});
  }
  // The number, in brackets while it is hidden, and which rows of the full reel are something else, too.
  std::string Seen() {
    // An index stands for a number two higher, so "Mult":3 lights the second object and reads
    // "3x". With the parent still inactive and a bonus in the top row, the whole becomes
    // "(3x)B--".
    std::string seen;
    for (int i = 0; i < 2; ++i) {
      if (times->Children()[i]->Active()) seen += std::to_string(i + 2) + "x";
    }
    if (!times->Active()) seen = "(" + seen + ")";
    const auto& full = *wilds->wildStackAssets.reelsOrdered[1];
    for (int row = 0; row < 3; ++row) {
      // A row with both overlays would read as B, since the bonus is asked first.
      seen += full.bonusOverlaysOrdered[row]->Active() ? 'B' : full.scatterOverlaysOrdered[row]->Active() ? 'S' : '-';
    }
    return seen;
  }

  SceneObject* const times = &stage.AddChild("Times", false);
  SymbolWindowForwarder& window = stage.AddChild("Window").Add<SymbolWindowForwarder>();
  QRLCrashingWildRevealDelay& reveal = stage.AddChild("Reveal", false).Add<QRLCrashingWildRevealDelay>();
};

TEST_F(CrashingWildRevealTest, TellsHowManyTimesItPaysBehindACrash) {
  // On the full reel "FBW" gives B, "WW" nothing and "FSW" S. The "SW" on reel 2 leaves no trace
  // in Seen(), which reads the full reel only.
  Land(crash, R"({"0":["A","A","A"],"1":["FBW","WW","FSW"],"2":["WW","A","SW"]})");
  EXPECT_EQ(Seen(), "()B-S");
  EXPECT_EQ(Wild(), "none") << "it is still to open";
  Begin();
  // The ball fades for 30 frames. At 20 the number is chosen but its parent is hidden; at 40 it is
  // visible while its flash runs on to frame 90, so the callback has come by frame 100.
  Frames(20);
  EXPECT_EQ(Seen(), "(3x)B-S") << "the ball goes first";
  Frames(20);
  EXPECT_EQ(Seen(), "3xB-S");
  EXPECT_EQ(diary, "");
  Frames(60);
  EXPECT_EQ(diary, "over ");

  // Hidden again by hand, so that the interrupted reveal has to bring the number back itself.
  times->SetActive(false);
  Begin();
  // No frame passes between start and check: the interrupt alone must skip ball and flash, leave
  // the number visible and call back.
  reveal.InterruptReset(true);
  EXPECT_EQ(Seen() + diary, "3xB-Sover over ") << "a player in a hurry";
}

TEST_F(CrashingWildRevealTest, ShowsWithoutACrashWhatElseTheWildIs) {
  // Without "WildOverlayPos" and "Mult" the wild stays in cell 2,0, where the window has "SW".
  // Landing is enough to show it and to start its scaling clip, the one called "Run" here.
  Land(R"({"WasTriggered":true,"FullReel":1,"SingleWild":{"Reel":2,"Row":0}})",
       R"({"0":["A","A","A"],"1":["WW","WW","WW"],"2":["SW","A","A"]})");
  EXPECT_NE(Wild(), "none");
  EXPECT_TRUE(wilds->parentAnimationComponent->IsPlaying("Run"));
  Begin();
  // With no number to show, the reveal ends within the call itself.
  EXPECT_EQ(Seen() + diary, "()---over ");
}

TEST_F(CrashingWildsTest, AreAskedWhereTheyAre) {
  auto& condition = stage.Add<QRLWildLocationCondition>();
  condition.container = wilds;
  // Asks the same condition about reels 0 to 2 in turn and collects the numbers of those that
  // pass, so "" means none. The loop counts in the condition's own field.
  const auto reelsWith = [&](QRLWildLocationCondition::WildType type, bool afterCrash) {
    std::string found;
    condition.wildType = type;
    condition.usePostCrashIfAvailable = afterCrash;
    for (condition.reelToMatch = 0; condition.reelToMatch < 3; ++condition.reelToMatch) {
      if (condition.Passes()) found += std::to_string(condition.reelToMatch);
    }
    return found;
  };
  using enum QRLWildLocationCondition::WildType;
  EXPECT_EQ(reelsWith(STACKED_WILD, false) + reelsWith(SINGLE_WILD, true), "");
  Reply(crash);
  EXPECT_EQ(reelsWith(STACKED_WILD, false), "1");
  EXPECT_EQ(reelsWith(SINGLE_WILD, false), "1");
  // After the crash the position comes from "WildOverlayPos", reel 2, and no longer from
  // "SingleWild", reel 1.
  EXPECT_EQ(reelsWith(SINGLE_WILD, true), "2");
}

// A game may have clips for each kind of symbol and for some by their names, or only for these and all others.
TEST_F(CrashingWildsTest, KnowTheClipOfAKingStack) {
  // The size in the name comes from the first two numbers of a stack, both ends included: 1 to 4
  // gives 4. The overrides change the rest. With the short pattern M1 and M4 stand in place of the
  // kind; with the long one they come in front of High, and M2, which is not listed, turns from
  // High to Low. A stack of five has no side.
  auto& show = stage.Add<QRLKingStackAnimationController>();
  show.symbolOverridesList = {"M1", "M4"};
  const struct {
    KingStackInfo stack;
    const char *byKind, *byName;
  } cases[] = {{{0, 2, 0, "M1"}, "KS_3Stack_M1_Left", "KS_3Stack_FG_M1_High_Left"},
               {{1, 3, 0, "M4"}, "KS_3Stack_M4_Center", "KS_3Stack_M4_High_Center"},
               {{1, 4, 0, "M2"}, "KS_4Stack_High_Right", "KS_4Stack_Low_Right"},
               {{0, 4, 0, "BN"}, "KS_5Stack_Low", "KS_5Stack_Low"}};
  for (const auto& each : cases) {
    show.kingStackAnimationString = "KS_{0}Stack_{1}{2}";
    EXPECT_EQ(show.GetAnimationName(each.stack), each.byKind);
    show.kingStackAnimationString = "KS_{0}Stack_{5}{4}{1}{2}";
    EXPECT_EQ(show.GetAnimationName(each.stack), each.byName);
  }
}

}  // namespace Games::Shared

#include "TestSounds.h"
#include "games/core/anticipation/legacy/AnticipationIncreaseSpinTime.h"
#include "games/core/anticipation/legacy/AnticipationReelParticles.h"
#include "games/core/anticipation/legacy/AnticipationSmartAnimation.h"
#include "games/core/anticipation/legacy/AnticipationSounds.h"
#include "games/core/reels/SpinningReels.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

namespace {

struct ReelsAsTheyWillStop : Object, virtual ISymbolWindowForwarder {
  void ForwardData(const Integration::INetworkData&) override {}
};

// Three of four reels have to show an A. A reel shows it when it stops at 0 or 6, and not at 2.
class LegacyAnticipationTest : public SpinningReels {
 protected:
  LegacyAnticipationTest() {
    controller.reelContainer = &reels;
    controller.symbolWindowForwarder = &window;
    LegacyAnticipationPattern& pattern = controller.anticipationPatterns.emplace_back();
    pattern.patternId = "A";
    pattern.requiredAnticipationHits = 3;
    pattern.anticipationSymbols.resize(4, {{"A"}});
    runOn.anticipationController = &controller;
    runOn.reelContainer = &reels;
    runOn.patternId = "A";
    runOn.requiredAnticipationHits = 2;
    runOn.increasedSpinTime = 2;
    reels.ReelBounced.Add({&window, [this](int reel) { landed[reel] = Clock::Now(); }});
    controller.EligibleReelBounced.Add({&window, [this](const AnticipationStatus& status) {
                                          diary += std::to_string(status.anticipationHitCount) + "/" +
                                                   std::to_string(status.potentialHitCount) + " ";
                                        }});
  }

  void StartSpinTo(const std::vector<int>& stops) {
    diary.clear();
    StartSpin();
    SymbolNames shown;
    for (const int stop : stops) shown.push_back({strip[stop], strip[(stop + 1) % 7], strip[(stop + 2) % 7]});
    window.SymbolWindowChanged(shown, false);
    reels.SetReelStops(stops);
  }
  double Wait(int reel) { return landed[reel] - landed[reel - 1]; }

  ReelsAsTheyWillStop window;
  std::string diary;
  std::map<int, double> landed;
  LegacyAnticipationController& controller = parts.Add<LegacyAnticipationController>();
  AnticipationIncreaseSpinTime& runOn = parts.Add<AnticipationIncreaseSpinTime>();
};

}  // namespace

TEST_F(LegacyAnticipationTest, CountsHitsAndWhatMayStillCome) {
  Begin();
  StartSpinTo({0, 2, 0, 6});
  WaitForAll();
  EXPECT_EQ(diary, "1/4 1/3 2/3 3/3 ");
  StartSpinTo({0, 2, 2, 6});  // hopeless after the third
  WaitForAll();
  EXPECT_EQ(diary, "1/4 1/3 1/1 ");
  StartSpinTo({2, 2, 2, 2});
  WaitForAll();
  EXPECT_EQ(diary, "");
}

TEST_F(LegacyAnticipationTest, LetsReelsRunOnOneAfterAnother) {
  Begin();
  StartSpinTo({0, 0, 2, 2});
  WaitForAll();
  EXPECT_LT(Wait(1), 1);
  EXPECT_GT(Wait(2), 2);
  EXPECT_GT(Wait(3), 2);
  StartSpinTo({0, 0, 0, 2});  // the third ends it all, and the last one is not forgotten
  WaitForAll();
  EXPECT_GT(Wait(2), 2);
  StartSpinTo({0, 0, 2, 2});
  while (ReelAt(1).State() != ReelState::Stopped) Frames(1);
  reels.Slam();
  Frames(2);
  EXPECT_EQ(reels.State(), ReelState::Stopped);
}

// The third has landed by the time that the second rests.
TEST_F(LegacyAnticipationTest, LetsTheLastReelRunOnAlsoWhenReelsLandFasterThanTheyBounce) {
  const Bundle clips("bounces", {{"ReelBounce.clip.json", R"({ "length": 1.5 })"}});
  for (const int reel : {1, 2}) ReelAt(reel).Owner().Add<ClipPlayer>().Add(clips.Get<Clip>("ReelBounce"));
  runOn.waitForReelStopToPlay = runOn.onlyAnticipateEligible = true;
  Begin();
  StartSpinTo({0, 0, 2, 2});
  while (ReelAt(1).State() != ReelState::Stopped) Frames(1);
  EXPECT_EQ(ReelAt(2).State(), ReelState::Bouncing);
  WaitForAll();
  EXPECT_GT(Wait(3), 2);
}

TEST_F(LegacyAnticipationTest, HoldsNoReelForNothing) {
  Begin();
  StartSpinTo({0, 0, 2, 2});
  ReelAt(0).OnColliderDown();  // a slam ends all run-on, also one that has yet to begin
  WaitForAll();
  LegacyAnticipationPattern& pattern = controller.anticipationPatterns[0];
  pattern.requiredAnticipationHits = 4;
  StartSpinTo({0, 2, 0, 2});  // hopeless before the symbol lands for which the last reel waits
  WaitForAll();
  pattern.requiredAnticipationHits = 2;
  pattern.reelIndexesToSkip = {2, 3};
  StartSpinTo({0, 0, 2, 2});  // no other reel counts
  WaitForAll();
  EXPECT_LT(Wait(3), 1);
  pattern.reelIndexesToSkip = {2};
  pattern.requiredAnticipationHits = 3;
  StartSpinTo({0, 0, 2, 2});  // the last one may bring it, and has to wait for the one that doesn't count
  WaitForAll();
}

TEST_F(LegacyAnticipationTest, LetsReelsGoWhenItIsHidden) {
  Begin();
  StartSpinTo({0, 0, 2, 2});
  while (ReelAt(1).State() != ReelState::Stopped) Frames(1);
  parts.SetActive(false);
  WaitForAll();
  EXPECT_LT(Wait(3), 1);
  StartSpinTo({0, 0, 2, 2});
  WaitForAll();
  EXPECT_LT(Wait(3), 1);
}

TEST_F(LegacyAnticipationTest, EndsEachSoundWithAnother) {
  auto& sound = parts.Add<AnticipationSpinSound>();
  sound.anticipationController = &controller;
  sound.reelContainer = &reels;
  sound.patternId = "A";
  sound.requiredAnticipationHits = 2;
  sound.anticipationDelay = &stage.AddChild(" hope").Add<TestStep>();
  sound.anticipationTerminator = &stage.AddChild(" end").Add<TestStep>();
  Begin();
  StartSpinTo({0, 0, 2, 2});
  TestStep::diary.clear();
  WaitForAll();
  EXPECT_EQ(TestStep::diary, " end/ hope hope/ end/ hope hope/ end/ hope hope/ end");
}

TEST_F(LegacyAnticipationTest, SoundsAgainForAPlayerWhoDoesNotWaitForTheEndOfTheLastSound) {
  const std::string file = SoundFileOf(20);
  AudioClip clip(file);
  auto& lights = parts.Add<AnticipationReelParticles>();
  lights.anticipationController = &controller;
  lights.reelContainer = &reels;
  lights.patternId = "A";
  lights.requiredAnticipationHits = 2;
  lights.anticipationSound.clip = &clip;
  lights.anticipationSoundFadeTimeIfPresent = 4;
  Begin();
  for (int spin = 0; spin < 3; ++spin) {
    StartSpinTo({0, 0, 2, 2});
    while (ReelAt(1).State() != ReelState::Stopped) Frames(1);
    EXPECT_TRUE(lights.anticipationSound.IsPlaying()) << spin;
    WaitForAll();
  }
}

TEST_F(LegacyAnticipationTest, KeepsSymbolsMovingUntilTheNextSpin) {
  for (const std::string& name : strip) {
    auto& clips = symbols.Child(name)->Add<ClipPlayer>();
    clips.Add(TestClips().Get<Clip>("ReelWind"));
    clips.Add(TestClips().Get<Clip>("ReelBounce"));
  }
  auto& looping = parts.Add<AnticipationLoopingSmartAnimation>();
  looping.anticipationController = &controller;
  looping.reelContainer = &reels;
  looping.smartAnimation = {"A", {"A"}, TestClips().Get<Clip>("ReelWind"), TestClips().Get<Clip>("ReelBounce"), {}};
  auto& once = parts.Add<AnticipationSmartAnimation>();
  once.anticipationController = &controller;
  once.reelContainer = &reels;
  once.patternId = "A";
  once.smartAnimationClips = {{"A", {}}};  // these symbols have no move for the first one
  Begin();
  StartSpinTo({0, 2, 2, 6});
  while (ReelAt(0).State() != ReelState::Stopped) Frames(1);
  const auto& clips = *ReelAt(0).GetSymbol(0)->Get<ClipPlayer>();
  EXPECT_TRUE(clips.IsPlaying("ReelWind"));
  Frames(31);
  EXPECT_TRUE(clips.IsPlaying("ReelBounce"));
  WaitForAll();
  int ends = 0;
  const DelayCallback isOver{&window, [&](IDelayElement&) { ++ends; }};
  looping.PerformDelayAction(isOver);
  EXPECT_EQ(ends, 1);
  StartSpinTo({0, 2, 2, 2});
  while (ReelAt(0).State() != ReelState::Stopped) Frames(1);
  looping.InterruptReset(false);  // and the intro never comes to its end
  WaitForAll();
  looping.PerformDelayAction(isOver);
  EXPECT_EQ(ends, 2);
  StartSpin();
  EXPECT_FALSE(clips.IsPlaying());
}

TEST_F(LegacyAnticipationTest, WaitsOnlyForMovesThatEnd) {
  const Bundle clips(
      "moves", {{"Once.clip.json", R"({ "length": 1 })"}, {"Round.clip.json", R"({ "length": 1, "loops": true })"}});
  for (const std::string& name : strip) {
    auto& player = symbols.Child(name)->Add<ClipPlayer>();
    for (const char* clip : {"Once", "Round"}) player.Add(clips.Get<Clip>(clip));
  }
  auto& moves = parts.Add<AnticipationSmartAnimation>();
  moves.anticipationController = &controller;
  moves.reelContainer = &reels;
  moves.patternId = "A";
  moves.smartAnimationClips = {{"A", {clips.Get<Clip>("Round"), clips.Get<Clip>("Once")}}};
  controller.anticipationPatterns[0].requiredAnticipationHits = 2;
  Begin();
  StartSpinTo({0, 2, 2, 0});
  WaitForAll();
  EXPECT_TRUE(ReelAt(0).GetSymbol(0)->Get<ClipPlayer>()->IsPlaying("Round"));
  EXPECT_TRUE(ReelAt(3).GetSymbol(0)->Get<ClipPlayer>()->IsPlaying("Once"));
  bool isOver = false;
  moves.PerformDelayAction({&window, [&](IDelayElement&) { isOver = true; }});
  EXPECT_FALSE(isOver);
  Frames(70);
  EXPECT_TRUE(isOver);
}

TEST_F(LegacyAnticipationTest, FollowsLines) {
  LegacyAnticipationPattern& pattern = controller.anticipationPatterns[0];
  pattern.eligiblePaylines = {1};
  AnticipationStatus status;
  const PaylinePatterns lines{{0, 0, 0, 0}, {0, 1, 1, 0}};
  EXPECT_TRUE(pattern.SetupAnticipationState({{"A", "B"}, {"B", "A"}, {"A", "B"}, {"A", "B"}}, lines));
  EXPECT_EQ(pattern.ReelHits(), (std::vector<int>{0, 1, -1, 0}));
  EXPECT_TRUE(pattern.ValidateAnticipationContinues(0, status));
  EXPECT_TRUE(pattern.ValidateAnticipationContinues(1, status));
  EXPECT_FALSE(pattern.ValidateAnticipationContinues(2, status));  // the line is broken
  EXPECT_EQ(status.nextEligibleReel, -1);
  EXPECT_TRUE(pattern.SetupAnticipationState({{"A", "B"}, {"B", "A"}, {"B", "A"}, {"B", "B"}}, lines));
  EXPECT_TRUE(pattern.ValidateAnticipationContinues(3, status));  // the player has stopped that one first
  EXPECT_TRUE(pattern.ValidateAnticipationContinues(0, status));
  EXPECT_TRUE(status.reelStopWasHit);
}

TEST_F(LegacyAnticipationTest, OpensAnotherFlipBookForEachHit) {
  Sprite picture;
  std::vector<Ref<SpriteSequence>> books;
  for (const char* name : {"First", "Second"}) {
    auto& book = stage.AddChild(name).Add<SpriteSequence>();
    book.sequenceName = name;
    book.frameRate = 0.1f;
    book.sprites = {&picture, &picture};
    books.push_back(&book);
  }
  for (const std::string& name : strip) {
    symbols.Child(name)->Add<SpriteRenderer>();
    symbols.Child(name)->Add<SpriteSequencePlayer>().spriteSequences = books;
  }
  auto& moves = parts.Add<MultipleAnticipationSmartSpriteSequence>();
  moves.anticipationController = &controller;
  moves.reelContainer = &reels;
  moves.patternId = "A";
  moves.smartSequences = {{"A", {"First", "Second"}}};
  Begin();
  StartSpinTo({0, 2, 6, 2});
  WaitForAll();
  const auto playing = [&](int reel) {
    std::string names;
    for (const auto& symbol : ReelAt(reel).DisplayingSymbols()) {
      const auto& player = *symbol->Get<SpriteSequencePlayer>();
      names += player.IsPlaying() ? player.currentSequence->sequenceName : "-";
    }
    return names;
  };
  EXPECT_EQ(playing(0) + " " + playing(1) + " " + playing(2), "First-- --- -Second-");
  const auto& first = *ReelAt(0).GetSymbol(0)->Get<SpriteSequencePlayer>();
  StartSpin();
  EXPECT_FALSE(first.IsPlaying());
}

}  // namespace Games::Shared

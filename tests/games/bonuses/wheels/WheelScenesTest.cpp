#include "TestSounds.h"
#include "games/bonuses/wheels/Wheel.h"
#include "games/bonuses/wheels/WheelMusic.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {
namespace {

// Where a wheel bonus meets the base game: on the way there it brings its music along, and on the way back its wedge.
class WheelScenesTest : public PlayedGame {
 protected:
  WheelScenesTest() { Open(); }

  // In the base game, after the wheel has stopped on the second of three.
  WheelBonusPresentationElements& AddWedges() {
    SceneObject& object = stage.AddChild("Wedges", false);
    auto& elements = object.Add<WheelBonusPresentationElements>();
    auto& forwarder = object.Add<WheelBonusParametersForwarder>();
    elements.bonusParametersForwarder = &forwarder;
    for (int i = 0; i < 3; ++i) elements.bonusWedgesForBaseGame.push_back(&object.AddChild("Wedge", false));
    object.SetActive(true);
    Frames(1);
    IWheelBonusParameters wheel;
    wheel.WheelStopIndex = 1;
    forwarder.DataReceived(wheel);
    return elements;
  }
  static std::string Wedges(const WheelBonusPresentationElements& elements) {
    std::string seen;
    for (const auto& wedge : elements.bonusWedgesForBaseGame) seen += wedge->Active() ? "x" : ".";
    return seen;
  }
  static Ref<IScene> SceneOf(const char* name) { return Scenes::Instance().Find(name)->Child(name)->Get<IScene>(); }
  DelayCallback Done() {
    return {&stage, [](IDelayElement&) { TestStep::diary += "."; }};
  }
  static bool IsHeard(const AudioClip& clip) { return GameLayerAudio::Grouping().IsClipPlaying(clip.SoundId()); }

  const std::string file = SoundFileOf(2);
  AudioClip clip{file}, bell{file};
};

class WheelThatCannotCount final : public Wheel {
  Routine HandleWheelSummary(bool) override {
    co_await NextFrame();
    throw std::runtime_error("no numbers");
  }
};

}  // namespace

TEST_F(WheelScenesTest, ShowTheWedgeForAStepOfAFlow) {
  auto& elements = AddWedges();
  auto& step = stage.Add<Delayed_WB_BG_Transition>();
  step.wheelBonusPresentationElements = &elements;
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary() + Wedges(elements), "..x.");
  step.Cleanup();
  EXPECT_EQ(Wedges(elements), "...");
}

TEST_F(WheelScenesTest, GoOnWithoutASummary) {
  auto& wheel = stage.Add<WheelThatCannotCount>();
  int ends = 0;
  wheel.WheelSummaryComplete.Add({&stage, [&] { ++ends; }});
  wheel.StartPowerhitSummary();
  Frames(3);
  EXPECT_EQ(ends, 1);
  TakeCaught();
}

TEST_F(WheelScenesTest, ShowTheWedgeUntilThePlayerIsBack) {
  auto& way = stage.Add<WheelBonusTransitionController>();
  way.wheelBonusScene = "FreeGames";
  way.bonusReturnScene = "BaseGame";
  auto& elements = AddWedges();
  way.wheelPresentationElements = &elements;
  for (const auto& [from, to, wedges] :
       {std::tuple("BaseGame", "FreeGames", "..."), {"FreeGames", "BaseGame", ".x."}}) {
    way.PrepareForTransition(SceneOf(from), SceneOf(to), {}, {});
    way.PerformTransition();
    Flow("outro ", from).Finish();
    EXPECT_EQ(Wedges(elements), wedges) << to;
    Flow("intro ", to).Finish();
    EXPECT_EQ(Wedges(elements), "...");
  }
  Diary();
}

// It rises behind the last second of the bell.
TEST_F(WheelScenesTest, HearTheMusicOfTheWheelComing) {
  auto& wins = stage.Add<WinsForwarder>();
  SceneObject& object = stage.AddChild("Music", false);
  auto& step = object.Add<DelayedWheelMusic>();
  step.winsForwarder = &wins;
  step.winAudioEntries = {{"Wheel", &clip, WinType::ScatterWin}};
  step.bonusBell = &bell;
  step.musicFadeInSpeed = 1;
  object.SetActive(true);
  const auto win = MakeCounted<IWinData>();
  win->WinName = "Wheel";
  wins.ForwardWins({win});
  step.PerformDelayAction(Done());
  Frames(3);
  EXPECT_EQ(Diary(), ".") << "a line has won";
  EXPECT_FALSE(WheelMusicController::CheckForIsPlaying());
  for (const bool isPatient : {true, false}) {
    win->WinType = WinType::ScatterWin;
    wins.ForwardWins({win});
    step.PerformDelayAction(Done());
    Frames(50);
    EXPECT_TRUE(IsHeard(clip));
    EXPECT_EQ(WheelMusicController::GetCurrentVolume(), 0);
    if (!isPatient) step.InterruptReset(true);
    Frames(40);
    EXPECT_NEAR(WheelMusicController::GetCurrentVolume(), 0.5f, 0.1f);
    EXPECT_EQ(Diary(), isPatient ? "" : ".");
    Frames(40);
    EXPECT_EQ(WheelMusicController::GetCurrentVolume(), 1);
    EXPECT_EQ(Diary(), isPatient ? "." : "");
    step.Cleanup();
    Frames(2);
    EXPECT_FALSE(IsHeard(clip));
  }
}

TEST_F(WheelScenesTest, HearTheSummaryToItsEndUnlessThePlayerGoes) {
  SceneObject& object = stage.AddChild("BaseGame", false);
  object.Add<WheelSummaryMusicUnloader>().summaryMusic = &clip;
  for (const bool goes : {false, true}) {
    HeldClips wheel;
    wheel.Hold(&clip);
    Frames(3);
    GameLayerAudio::Grouping().PlayClip(clip.SoundId());
    object.SetActive(true);
    wheel.ReleaseAll();
    Frames(60);
    EXPECT_TRUE(IsHeard(clip));
    if (goes) object.SetActive(false);
    Frames(goes ? 2 : 70);
    EXPECT_FALSE(IsHeard(clip));
    EXPECT_FALSE(Foundation::AudioGrouping::IsClipLoaded(clip.SoundId()));
    object.SetActive(false);
  }
}

}  // namespace Games::Shared

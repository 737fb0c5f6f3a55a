#include <fmt/format.h>

#include "FromJson.h"
#include "TestSounds.h"
#include "games/core/conditions/SetableCondition.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/WelMarrow/BlurringReels.h"
#include "games/titles/WelMarrow/CrossSceneMusic.h"
#include "games/titles/WelMarrow/RandomAudio.h"
#include "games/titles/WelMarrow/WelMarrowSteps.h"
#include "games/titles/WelMarrow/WelMarrowVolcanoValueController.h"
#include "games/titles/WelMarrow/zaps/SplenVarMultiplierController.h"

namespace Games::WelMarrow {
namespace {

// Reels that clips turn, and whose symbols have two pictures.
class WelMarrowBlurTest : public ReelArea {
 protected:
  WelMarrowBlurTest() {
    SceneObject& object = twofold.Owner();
    auto& list = object.Add<SymbolList>();
    twofold.symbolList = &list;
    for (const std::string& name : strip) {
      SceneObject& symbolObject = object.AddChild(name);
      symbolObject.Add<SpriteRenderer>();
      auto& symbol = symbolObject.Add<SymbolWithAlternateImage>();
      symbol.symbolName = name;
      symbol.defaultImage = &sharp;
      symbol.alternateImage = &blurred;
      list.allSymbolReferences.push_back(&symbol);
    }
    object.SetActive(true);
    for (int i = 0; i < 3; ++i) {
      SceneObject& reelObject = stage.AddChild("Reel");
      reelObject.Add<ClipPlayer>();
      auto& reel = reelObject.Add<BlurringReel>();
      for (int place = 0; place < 5; ++place) reel.symbolMountPoints.push_back(&reel.Owner().AddChild("Place"));
      LegacyReel::SpinSettings settings;
      settings.spinAnimation = clips.Get<Clip>("Ring");
      reel.SetSpinSettings(settings);
      reels.push_back(&reel);
    }
    Frames(1);
  }
  // All of them show new symbols. Of each, how many are blurred.
  std::string Blurred() {
    std::string all;
    for (const auto& reel : reels) {
      reel->Initialize(twofold, 3, strip, ++stop % 7, 1, SpinDirection::FORWARD);
      all += std::to_string(std::ranges::count_if(reel->symbolMountPoints, [&](const auto& place) {
        return place->template GetBelow<SpriteRenderer>()->sprite.Get() == &blurred;
      }));
    }
    return all;
  }

  const Bundle clips{"ring", {{"Ring.clip.json", R"({ "length": 0.5, "loops": true })"}}};
  Sprite sharp, blurred;
  SymbolPool& twofold = stage.AddChild("Twofold", false).Add<SymbolPool>();
  std::vector<Ref<BlurringReel>> reels;
  int stop = 0;
};

class WelMarrowSoundsTest : public PlayedGame {
 protected:
  WelMarrowSoundsTest() { Open(); }

  template <class T>
  T& Add(const std::function<void(T&)>& prepare) {
    SceneObject& object = stage.AddChild("Sound", false);
    T& step = object.Add<T>();
    prepare(step);
    object.SetActive(true);
    Frames(3);
    return step;
  }
  int Playing() const {
    return static_cast<int>(GameLayerAudio::Grouping().GetPlaybackInstances(clip.SoundId()).size());
  }
  DelayCallback Done() {
    return {&stage, [this](IDelayElement&) { ++done; }};
  }

  const std::string file = SoundFileOf(1);
  AudioClip clip{file};
  int done = 0;
};

class WelMarrowLavaTest : public GameTest {};

}  // namespace

// Only what comes in at the top is blurred: the rest would change before the eyes of the player.
TEST_F(WelMarrowBlurTest, BlursOneReelAfterAnother) {
  auto& container = stage.AddChild("Reels").Add<TestReels>();
  auto& fast = stage.Add<SetableCondition>();
  SceneObject& object = stage.AddChild("Blur", false);
  auto& blur = object.Add<ReelBlurController>();
  blur.reelsStartedBlurring = &fast;
  blur.reelContainer = &container;
  blur.reels = reels;
  object.SetActive(true);
  EXPECT_EQ(Blurred(), "000");
  fast.SetPasses(true);
  EXPECT_EQ(Blurred(), "100");
  Frames(2, 0.21f);
  EXPECT_EQ(Blurred(), "111");
  container.ReelBounced(1);
  container.Slammed(0);
  EXPECT_EQ(Blurred(), "101");
  container.Slammed(-1);
  EXPECT_EQ(Blurred(), "000");
}

// The one with the laser doesn't count, and there are seven levels above the ground.
TEST_F(WelMarrowLavaTest, RisesWithEveryNiceGhost) {
  auto& forwarder = stage.Add<WelMarrowDataForwarder>();
  SceneObject& object = stage.AddChild("Volcano", false);
  auto& lava = object.Add<WelMarrowVolcanoValueController>();
  lava.welMarrowDataForwarder = &forwarder;
  auto& text = stage.AddChild("Text").Add<Label>();
  for (int level = 0; level < 8; ++level) {
    lava.volcanoDataList.push_back({"", &object.AddChild("Level", false), level + 1, {}});
  }
  lava.volcanoDataList[4].valueTexts = {&text};
  object.SetActive(true);
  const auto levelWith = [&](int picks, bool hasLaser) {
    std::string names, ends;
    for (int pick = 1; pick <= picks; ++pick) {
      names += (pick > 1 ? R"(,"G")" : R"("G")");
      ends += fmt::format(R"({}{{"EndsPhase":{}}})", pick > 1 ? "," : "", hasLaser && pick == picks);
    }
    forwarder.ForwardData(FromJson(
        R"({"SpinResult":{"WelMarrowBonusParameters":{"PickToBonusInitiatingValue":40000,"FinalPick":false,"PickName":"G","TotalWelMarrowBonusWin":1,"Picks":[)" +
        names + R"(],"AvailablePicks":[)" + ends + "]}}}"));
    lava.PerformDelayAction({});
    std::string lit;
    for (int level = 0; level < 8; ++level) {
      if (lava.volcanoDataList[level].valueObject->Active()) lit += std::to_string(level);
    }
    return lit;
  };
  EXPECT_EQ(levelWith(0, false), "0");
  EXPECT_EQ(levelWith(3, false), "3");
  EXPECT_EQ(levelWith(3, true), "2");
  EXPECT_EQ(levelWith(8, true), "7");
  EXPECT_EQ(levelWith(9, false), "7");
  levelWith(4, false);
  EXPECT_EQ(text.text, "1");  // as the server says
  lava.InitializeVolcanoTextData();
  EXPECT_EQ(text.text, "200K");
}

TEST_F(WelMarrowSoundsTest, GigglesUntilItIsTold) {
  const auto prepare = [&](RandomAudioBase& audio) { audio.audioClips = {&clip}; };
  auto& brief = Add<DelayedOneShotRandomAudio>(prepare);
  auto& waits = Add<DelayedRandomAudio>(prepare);
  auto& goesRound = Add<DelayedRandomAudio>([&](DelayedRandomAudio& audio) {
    prepare(audio);
    audio.loop = true;
  });
  brief.PerformDelayAction(Done());
  EXPECT_EQ(done, 1);
  EXPECT_EQ(Playing(), 1);
  waits.PerformDelayAction(Done());
  waits.PerformDelayAction(Done());
  EXPECT_EQ(Playing(), 2);
  Frames(30);
  EXPECT_EQ(done, 1);
  Frames(40);
  EXPECT_EQ(done, 3);
  EXPECT_EQ(Playing(), 0);

  goesRound.PerformDelayAction(Done());
  goesRound.PerformDelayAction({});
  EXPECT_EQ(done, 4);
  Frames(90);
  EXPECT_EQ(Playing(), 1);
  goesRound.Cleanup();
  Frames(2);
  EXPECT_EQ(Playing(), 0);
}

TEST_F(WelMarrowSoundsTest, GoesOnWithoutADamagedGiggle) {
  std::string bytes = SoundFileOf(1);
  AudioClip damaged(bytes);
  bytes.replace(0, bytes.size(), bytes.size(), ' ');
  auto& waits = Add<DelayedRandomAudio>([&](DelayedRandomAudio& audio) { audio.audioClips = {&damaged}; });
  waits.PerformDelayAction(Done());
  Frames(70);
  EXPECT_EQ(done, 1);
  EXPECT_NE(TakeCaught(), "");
}

// It outlives the step that has begun it, and is there once although two scenes ask for it.
TEST_F(WelMarrowSoundsTest, PlaysOnInTheNextScene) {
  auto& begins = Add<DelayedWMRAudio>([&](DelayedWMRAudio& audio) { audio.audioClip = &clip; });
  begins.PerformDelayAction(Done());
  Frames(3);
  EXPECT_EQ(done, 1);
  EXPECT_TRUE(CrossSceneMusicController::CheckForIsPlaying());
  begins.Owner().SetActive(false);
  Frames(90);
  EXPECT_EQ(Playing(), 1);

  auto& fade = Add<DelayedWMRAudioFade>([](DelayedWMRAudioFade& step) {
    step.fadeLength = 1;
    step.startVolume = -1;
  });
  fade.PerformDelayAction(Done());
  EXPECT_EQ(done, 2);
  Frames(30);
  EXPECT_NEAR(CrossSceneMusicController::GetCurrentVolume(), 0.5f, 0.1f);
  Frames(40);
  EXPECT_FALSE(CrossSceneMusicController::CheckForIsPlaying());
  EXPECT_EQ(Playing(), 0);

  CrossSceneMusicController::PlayMusic(&clip, true, 1);
  CrossSceneMusicController::PlayMusic(&clip, true, 1);
  Frames(3);
  EXPECT_EQ(Playing(), 1);
  CrossSceneMusicController::StopMusic();
}

}  // namespace Games::WelMarrow

/*
 * Plays short clips on a stage, frame by frame, and checks which sound a win gets, how long the
 * win is held for it, and what happens when wins overlap or are stopped. A test displays wins on a
 * controller, lets frames pass, and then compares two things: the names of the holders that can be
 * heard, and the wins reported as finished. The frame counts are chosen around the length of the
 * clips, so changing a clip's length means changing them too.
 */
#include "TestSounds.h"
#include "WorldTest.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/sounds/SymbolSoundController.h"

namespace Games::Shared {

namespace {

class Window : public Object, public virtual ISymbolWindowForwarder {
 public:
  void ForwardData(const INetworkData&) override {}
};

class WinSoundsTest : public WorldTest {
 protected:
  // The child starts inactive and is activated only once it has its clip. Each holder gets a clip
  // of its own, although most come from the same file, so that Heard can tell them apart by their
  // sound ids.
  AudioHolder& AddSound(const std::string& name) {
    auto& holder = stage.AddChild(name, false).Add<AudioHolder>();
    holder.clip = &*clips.emplace_back(Make<AudioClip>(file));
    holder.Owner().SetActive(true);
    return holder;
  }
  static Counted<IWinData> Win(const std::string& name, int symbols) {
    const auto win = MakeCounted<IWinData>();
    win->WinName = name;
    // The win covers the reels from the left: 3 symbols are on reels 0, 1 and 2.
    for (int reel = 0; reel < symbols; ++reel) win->SymbolLocations.push_back({reel, 0});
    return win;
  }
  std::string Heard() {
    std::string heard;
    // The names come in the order of the stage's children, not in the order in which the sounds
    // began.
    for (const auto& child : stage.Children()) {
      const auto holder = child->Get<AudioHolder>();
      if (holder && holder->clip && GameLayerAudio::Grouping().IsClipPlaying(holder->clip->SoundId()))
        heard += child->name;
    }
    return heard;
  }

  const std::string file = SoundFileOf(1);
  std::vector<Owned<AudioClip>> clips;
  std::string reports;
  const WinCyclePresentationCallback shown{
      &stage, [this](IWinCyclePresentationElement&, const Counted<IWinData>& win) { reports += win->WinName; }};
};

}  // namespace

TEST_F(WinSoundsTest, TellsByEarHowManySymbolsAWinHas) {
  Window window;
  auto& controller = stage.Add<SymbolSoundController>();
  controller.symbolWindowForwarder = &window;
  controller.winSounds = {{"SC", 3, &AddSound("scatter ")},
                          {"", 3, &AddSound("three ")},
                          {"", 4, &AddSound("four ")},
                          {"BAR", 4, &AddSound("bars ")}};
  Frames(1);
  // SC2 is on reel 1 and BAR on reel 4, so a win of three takes in the first, and only a win of
  // five reaches the second. With four symbols the entries for 4 beat the scatter's 3.
  window.SymbolWindowChanged({{"F1"}, {"SC2"}, {"F1"}, {"F1"}, {"BAR"}}, false);
  const auto hear = [&](int symbols) {
    const auto win = Win("a", symbols);
    controller.Display(win, shown);
    Frames(3);
    const std::string heard = Heard();
    // Each round ends in silence, so that no sound is still heard in the next one.
    controller.Stop(win);
    Frames(2);
    EXPECT_EQ(Heard(), "");
    return heard;
  };
  EXPECT_EQ(hear(2), "");
  EXPECT_EQ(hear(3), "scatter ");
  EXPECT_EQ(hear(4), "four ");
  EXPECT_EQ(hear(5), "four ") << "of equals the first one counts";
}

TEST_F(WinSoundsTest, HoldsAWinUntilItsSoundIsOver) {
  auto& controller = stage.Add<WinSoundsController>();
  controller.winSounds = {{"a", &AddSound("a")}, {"broken", &AddSound("broken")}};
  controller.winSounds[1].audio->clip = {};
  std::string diary;
  controller.OnWinSoundStarted.Add({&stage, [&](AudioHolder&) { diary += "started "; }});
  controller.OnWinSoundComplete.Add({&stage, [&](AudioHolder&) { diary += "over "; }});
  const auto win = Win("a", 3);
  controller.Display(win, shown);
  // After 50 frames the sound still holds the win, and by 70 it is over.
  Frames(50);
  EXPECT_EQ(reports, "");
  Frames(20);
  EXPECT_EQ(reports, "a");
  EXPECT_EQ(diary, "started over ");
  EXPECT_FALSE(controller.winSounds[0].audio->IsClipLoaded()) << "nobody keeps it";

  controller.fadeOnStop = true;
  controller.Display(win, shown);
  Frames(10);
  controller.Stop(win);
  EXPECT_EQ(Heard(), "a");
  // That is 10 + 40 = 50 frames after the start, when the unstopped sound above had not ended yet,
  // so the silence comes from the fade.
  Frames(40);
  EXPECT_EQ(Heard(), "");

  reports = "";
  controller.Display(Win("other", 3), shown);
  EXPECT_EQ(reports, "other") << "a win without a sound waits for none";
  controller.Display(Win("broken", 3), shown);
  Frames(5);
  EXPECT_EQ(reports, "otherbroken") << "nor does one whose sound is missing";
}

TEST_F(WinSoundsTest, LetsWinsThatAreShownTogetherShareASound) {
  auto& controller = stage.Add<WinSoundsController>();
  controller.winSounds = {{"a", &AddSound("a")}};
  for (const bool fades : {false, true}) {
    controller.fadeOnStop = fades;
    reports = "";
    controller.Display(Win("a", 3), shown);
    controller.Display(Win("a", 4), shown);
    Frames(5);
    EXPECT_EQ(Heard(), "a");
    Frames(100);
    EXPECT_EQ(reports, "aa");
  }

  // The loop has left fadeOnStop on, so this stop fades. Without a new start there would be
  // silence 50 frames after it, as the test above finds it after 40.
  const auto win = Win("a", 3);
  controller.Display(win, shown);
  Frames(10);
  controller.Stop(win);
  Frames(10);
  controller.Display(Win("a", 3), shown);
  Frames(40);
  EXPECT_EQ(Heard(), "a") << "the next win starts it anew while it fades";
}

TEST_F(WinSoundsTest, SoundsByTheGrandestOfSeveralWins) {
  // The longer clip makes "five" the grandest. It also sets the two reports apart: "three" comes
  // within 10 frames, "five" only later.
  const std::string longFile = SoundFileOf(2);
  auto& controller = stage.Add<WinSoundsController>();
  auto& ofTriggers = stage.Add<WinSoundsController>();
  controller.onlyLongest = ofTriggers.onlyLongest = true;
  controller.winSounds = {{"three", &AddSound("three")}, {"five", &AddSound("five")}};
  controller.winSounds[1].audio->clip = &*clips.emplace_back(Make<AudioClip>(longFile));
  for (const auto& sound : controller.winSounds) {
    sound.audio->loadOnStart = true;  // it is kept
    sound.audio->Load(false);
  }
  Frames(5);
  for (const bool grandestFirst : {true, false}) {
    reports = "";
    controller.Display(Win(grandestFirst ? "five" : "three", 3), shown);
    controller.Display(Win(grandestFirst ? "three" : "five", 3), shown);
    Frames(10);
    EXPECT_EQ(Heard(), "five");
    EXPECT_EQ(reports, "three") << "nobody waits for it";
    Frames(130);
    EXPECT_EQ(reports, "threefive");
  }
  // The copied entry points to the same holder. This controller knows nothing of "five", and still
  // its own sound gives way to it.
  ofTriggers.winSounds = {controller.winSounds[0]};
  controller.Display(Win("five", 3), shown);
  ofTriggers.Display(Win("three", 3), shown);
  Frames(10);
  EXPECT_EQ(Heard(), "five") << "also of those that belong together in another way";
}

TEST_F(WinSoundsTest, LeadsStepsByTheSoundsOfWins) {
  auto& controller = stage.Add<WinSoundsController>();
  controller.winSounds = {{"a", &AddSound("a")}};
  auto& steps = stage.Add<WinSoundEventDelays>();
  steps.winSoundController = &controller;
  steps.onWinSoundStartedDelay = &stage.AddChild("hush ").Add<TestStep>();
  steps.onWinSoundCompleteDelay = &stage.AddChild("loud ").Add<TestStep>();
  Frames(1);
  // The diary is shared by the steps, and is cleared so that it holds only what the win brings
  // about.
  TestStep::diary = "";
  controller.Display(Win("a", 3), shown);
  Frames(30);
  EXPECT_EQ(TestStep::diary, "hush ");
  Frames(40);
  EXPECT_EQ(TestStep::diary, "hush loud ");
}

}  // namespace Games::Shared

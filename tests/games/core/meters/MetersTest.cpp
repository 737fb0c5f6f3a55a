#include "TestSounds.h"
#include "games/core/GameTest.h"
#include "games/core/meters/RollupMeterSequentialSoundController.h"
#include "games/core/meters/TextMeters.h"

namespace Games::Shared {

namespace {

class MetersTest : public GameTest {
 protected:
  template <class T>
  T& Meter() {
    SceneObject& object = stage.AddChild("Meter");
    object.EnsureRect();
    label = &object.Add<Label>();
    return object.Add<T>();
  }
  DelayCallback Done() {
    return {&caller, [this](IDelayElement&) { ++done; }};
  }
  // What is read at the end of each tenth of a second.
  std::string Watch(int tenths) {
    std::string seen;
    for (int i = 0; i < tenths; ++i) {
      Frames(1, 0.1f);
      seen += label->text + " ";
    }
    return seen;
  }

  Ref<Label> label;
  Object caller;
  int done = 0;
};

// A game's own, for spins that are left.
class DownwardMeter : public RichTextRollupMeter {
 protected:
  Routine Rollup(float rollupDuration) override {
    rollingUp = true;
    const auto steps = static_cast<float>(-DeltaRollup());
    while (CurrentDisplayValue() > displayEndValue) {
      co_await Seconds(rollupDuration / steps);
      ShowNext(CurrentDisplayValue() - 1);
    }
    InterruptReset(true);
  }
};

}  // namespace

TEST_F(MetersTest, CountUpToTheirNewValue) {
  auto& meter = Meter<RichTextRollupMeter>();
  meter.rollupTime = 0.4f;
  meter.useCommaSeparation = true;
  meter.ChangeValue(4000);
  EXPECT_EQ(label->text, "0") << "it has not been told to roll";
  meter.PerformDelayAction(Done());
  EXPECT_EQ(Watch(3), "1,000 2,000 3,000 ");
  EXPECT_TRUE(meter.RollingUp());
  EXPECT_EQ(done, 0);
  Frames(2, 0.1f);
  EXPECT_EQ(label->text, "4,000");
  EXPECT_EQ(done, 1);

  meter.ChangeValue(8000);
  meter.PerformDelayAction(Done());
  Frames(1, 0.1f);
  meter.InterruptReset(true);
  EXPECT_EQ(label->text, "8,000");
  meter.ChangeValue(50);
  meter.PerformDelayAction(Done());
  EXPECT_EQ(label->text, "50") << "there is nothing to count";
  EXPECT_EQ(done, 3);

  meter.Owner().SetActive(false);
  meter.ChangeValue(100);
  meter.PerformDelayAction(Done());
  EXPECT_EQ(done, 4) << "nobody waits for what cannot be seen";
}

TEST_F(MetersTest, KeepTheirLengthWhileTheyCountInShort) {
  auto& meter = Meter<PlainTextRollupMeter>();
  meter.useNumberAbbreviation = meter.keepZerosDuringRollup = true;
  meter.useIncrementTime = true;
  meter.rollupTime = 0.0001f;  // for each coin
  meter.ChangeValue(5000);
  EXPECT_FLOAT_EQ(meter.RollupToChangedValue(), 0.5f);
  meter.SetValue(0);
  meter.ChangeValue(3'030'303);
  meter.RollupToChangedValue(0.3f);
  EXPECT_EQ(Watch(4), "1.0M 2.0M 3M 3M ");
}

TEST_F(MetersTest, CountInSteps) {
  auto& meter = Meter<RichTextIncrementalRollupMeter>();
  meter.fixedIncrementAmount = 3;
  meter.rollupTime = 2;
  meter.ChangeValue(10);
  meter.PerformDelayAction(Done());
  std::string seen = label->text;
  for (int i = 0; i < 4; ++i) {
    Frames(31);
    seen += " " + label->text;
  }
  EXPECT_EQ(seen, "3 6 9 10 10");
  EXPECT_EQ(done, 1);

  meter.SetValue(0);
  meter.rollupTime = 0;
  meter.ChangeValue(7);
  meter.PerformDelayAction(Done());
  EXPECT_EQ(label->text, "3") << "one step each time";
  meter.InterruptReset(false);
  EXPECT_EQ(label->text, "6") << "also when the flow passes over it";
  meter.PerformDelayAction(Done());
  EXPECT_EQ(label->text, "7");
}

TEST_F(MetersTest, CountInTheWayOfTheirGame) {
  auto& meter = Meter<DownwardMeter>();
  meter.SetValue(3);
  meter.rollupTime = 0.6f;
  meter.ChangeValue(0);
  meter.PerformDelayAction(Done());
  EXPECT_EQ(Watch(3), "3 2 2 ");
  EXPECT_TRUE(meter.RollingUp());
  Frames(5, 0.1f);
  EXPECT_EQ(label->text, "0");
  EXPECT_FALSE(meter.RollingUp());
  EXPECT_EQ(done, 1);
}

TEST_F(MetersTest, SoundHigherWithEachValue) {
  const std::string file = SoundFileOf(0.05f);
  AudioClip clips[] = {AudioClip(file), AudioClip(file)};
  auto& meter = Meter<RichTextRollupMeter>();
  SceneObject& object = stage.AddChild("Sounds", false);
  auto& sounds = object.Add<RollupMeterSequentialSoundController>();
  sounds.rollupMeter = &meter;
  for (AudioClip& clip : clips) {
    auto& holder = stage.AddChild("Sound", false).Add<AudioHolder>();
    holder.clip = &clip;
    holder.loadOnEnable = true;
    holder.Owner().SetActive(true);
    sounds.rollupStepSounds.push_back(&holder);
  }
  object.SetActive(true);
  Frames(3);
  const auto playing = [&] {
    std::string names;
    for (size_t i = 0; i < 2; ++i) {
      if (GameLayerAudio::Grouping().IsClipPlaying(clips[i].SoundId())) names += std::to_string(i);
    }
    return names;
  };
  meter.ChangeValue(3);
  meter.RollupToChangedValue(0.9f);
  std::string heard;
  for (int i = 0; i < 3; ++i) {
    Frames(3, 0.1f);
    heard += playing() + " ";
    Frames(1, 0.01f);
  }
  EXPECT_EQ(heard.substr(0, 4), "0 1 ");
}

}  // namespace Games::Shared

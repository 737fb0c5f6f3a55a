/*
 * Checks the parts of a bonus with three rings: what stands on them, the meter for their sum, the
 * glow of their segments, a film and a random voice. The fixture first sends the machine info with
 * the texts of each ring for three wheel types; a spin then names a type and its stops, which are
 * read against those lists. The meter asks the same forwarder. The rest works on scene objects
 * alone, and the voice needs a game that has been opened.
 */
#include "FromJson.h"
#include "TestSounds.h"
#include "games/bonuses/wheels/rings/QVXWinMeter.h"
#include "games/bonuses/wheels/rings/VideoPlayerUtility.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/media/steps/ObjectSteps.h"

namespace Games::SharedBonuses::QVX {

using enum WheelRingValues;

class RingsTest : public Shared::GameTest {
 protected:
  RingsTest() {
    forwarder.ForwardData(FromJson(R"({"machineInfo":{"QVX":{
        "AddSegmentValues":{"0":["2","1"],"1":["3","1"],"2":["5","1"]},
        "BuildSegmentValues":{"0":["9"],"1":["9"],"2":["9"]},
        "Add&MultiplySegmentValues":{"0":["20","5x"],"1":["6"],"2":["4"]}}}})"));
  }
  void Spin(const std::string& parameters) {
    forwarder.ForwardData(FromJson(R"({"spinResult":{"SpinResult":{"QVXParameters":)" + parameters + "}}}"));
  }

  QVXParametersForwarder& forwarder = stage.Add<QVXParametersForwarder>();
};

TEST_F(RingsTest, ReadsWhatStandsOnThem) {
  Spin(R"({"WheelType":"Add&Multiply","WheelStops":[1,0,0],"TotalQVXWin":9000000000})");
  const IQVXParameters& read = forwarder.CurrentData();
  EXPECT_EQ(read.WheelType, WheelType::AddAndMultiply);
  EXPECT_EQ(read.TotalBonusWin, 9'000'000'000);
  // The second argument is a place on the ring and not a distance from the stop: the outer ring
  // stopped at 1, and 0 still gives 20.
  EXPECT_EQ(read.TextOf(OuterWheelRing, 0), "20");
  EXPECT_EQ(read.TextOf(OuterWheelRing, 1), "5x");
  EXPECT_EQ(read.ValueOf(MiddleWheelRing), 6);
  EXPECT_EQ(read.ValueOf(InnerWheelRing), 4);

  forwarder.ForwardData(FromJson(R"({"lastSpin":{"SpinResult":{"QVXParameters":{"WheelType":"Add"}}}})"));
  EXPECT_EQ(read.WheelType, WheelType::Add) << "the game opens again after the choice";
  EXPECT_EQ(read[OuterWheelRing].StopIndex, -1);
  // The type is spelled with a capital, and three rings need three stops. A reply that is refused
  // must leave the old data whole, so Build may not be seen after it.
  for (const char* wrong : {R"({"WheelType":"add"})", R"({"WheelType":"Build","WheelStops":[1,2]})"}) {
    EXPECT_THROW(Spin(wrong), std::exception) << wrong;
    EXPECT_EQ(read.WheelType, WheelType::Add);
  }
}

// As wide as what the rings can bring at most.
TEST_F(RingsTest, GivesTheMeterRoomForAllThatMayCome) {
  auto& meter = stage.AddChild("Meter", false).Add<QVXWinMeterController>();
  auto& numbers = stage.AddChild("Numbers", false).Add<QVXDropNumbers>();
  SceneObject &sum = stage.AddChild("Sum"), &digits = stage.AddChild("Digits"), &glow = stage.AddChild("Glow");
  meter.qvxParametersForwarder = &forwarder;
  meter.dropNumbers = &numbers;
  meter.meterBackground = &stage.AddChild("Back");
  meter.rollupMeter = &sum.Add<QVXRollupMeter>();
  meter.buildValueTextField = &digits.Add<Label>();
  meter.winMeterGlow = &glow.Add<QVXWinMeterGlow>();
  // The most that can come is 2 + 3 + 5 = 10, then five times 6 + 4 = 50, which is more than 20 +
  // 6 + 4, and last 9, 9, 9 side by side.
  const std::pair<const char*, int> sizes[] = {{"Add", 1}, {"Add&Multiply", 2}, {"Build", 3}};  // 10, 50, 999
  for (const auto& [type, size] : sizes) {
    Spin(std::string(R"({"WheelType":")") + type + "\"}");
    meter.ActivateWinMeter();
    EXPECT_EQ(numbers.meterSize, size) << type;
  }
}

TEST_F(RingsTest, CountsGreatSumsLonger) {
  auto& meter = stage.AddChild("Sum").Add<QVXRollupMeter>();
  meter.rollupTime = 9;
  // The limits need no order. The smallest that is not below the sum applies: 50 falls under 100,
  // and 10 just under its own. Above all of them the rollupTime is taken.
  meter.rollupSettings = {{100, 1}, {1000, 2}, {10, 0.5f}};
  EXPECT_EQ(meter.GetRollupDuration(50), 1);
  EXPECT_EQ(meter.GetRollupDuration(10), 0.5f);
  EXPECT_EQ(meter.GetRollupDuration(5000), 9);
}

// Each piece alone, though all are made of the same.
TEST_F(RingsTest, DimsAndLightsItsGlass) {
  auto gold = Make<Material>();
  gold->color = {0.8f, 0.6f, 0.4f};
  gold->name = "Gold";
  SceneObject &one = stage.AddChild("One", false), &other = stage.AddChild("Other");
  for (SceneObject* each : {&one, &other}) each->Add<SpriteRenderer>().material = gold.get();
  auto& light = one.Add<QVXSegmentBrightnessAdjuster>();
  one.SetActive(true);
  const auto red = [](const SceneObject& object) { return object.Get<SpriteRenderer>()->material->color.r; };
  // Half of 0.8. The adjuster has to give this object a material of its own, or the other one
  // would darken too.
  light.SetBrightness(SegmentBrightness::FullyDim);
  EXPECT_FLOAT_EQ(red(one), 0.4f);
  EXPECT_FLOAT_EQ(red(other), 0.8f) << "the others have the same material";
  // Halfway from 0.8 to 1, so 0.9.
  light.InterpolateSegmentOverBright(2);
  EXPECT_FLOAT_EQ(red(one), 0.9f);
  light.BlinkSegmentThreeTimes(2, 0.5f);
  Frames(70);
  EXPECT_FLOAT_EQ(red(one), 0.8f);

  // Who changes the material itself has the common ones again.
  auto blue = Make<Material>();
  blue->color = {0.1f, 0.2f, 0.9f};
  auto& rotator = one.Add<MaterialRotator>();
  rotator.materialList = {gold.get(), blue.get()};
  VorqSharedMaterialManager::CreateMaterialInstance(one)->color.r = 0.3f;
  EXPECT_FLOAT_EQ(red(one), 0.3f);
  // With two in the list one step back from gold gives blue, and one step on gives gold again, at
  // 0.8 and not at the 0.3 of the changed copy.
  rotator.PreviousMaterial();
  EXPECT_FLOAT_EQ(red(one), 0.1f);
  rotator.NextMaterial();
  EXPECT_FLOAT_EQ(red(one), 0.8f);
  rotator.PreviousMaterial();
  rotator.SetMaterial("Gold");
  EXPECT_FLOAT_EQ(red(one), 0.8f);
}

TEST_F(RingsTest, ShowsAFilmOnceOrOverAndOver) {
  SceneObject& screen = stage.AddChild("Screen", false);
  screen.Add<SpriteRenderer>();
  auto& film = screen.Add<Shared::SpriteSequence>();
  film.sprites.resize(12);  // half a second
  auto& player = screen.Add<Shared::SpriteSequencePlayer>();
  player.spriteSequences = {&film};
  auto& start = stage.Add<Shared::DelayedInvokeEvent>();
  start.function = {{&screen.Add<VideoPlayerUtility>(), "Play", ""}};
  screen.SetActive(true);
  for (const bool loops : {false, true}) {
    start.function[0].argument = loops ? "true" : "false";
    start.PerformDelayAction({});
    EXPECT_TRUE(player.IsPlaying());
    // A second is twice the film, so by now only the looping one still runs.
    Frames(60);
    EXPECT_EQ(player.IsPlaying(), loops);
  }
}

class RingVoiceTest : public Shared::PlayedGame {};

// A flow waits until it has said what it has to say.
TEST_F(RingVoiceTest, SaysNothingTwiceInARow) {
  const std::string file = SoundFileOf(1);
  // One file, but three clips with sound ids of their own, by which they are told apart.
  AudioClip clips[] = {AudioClip{file}, AudioClip{file}, AudioClip{file}};
  auto& voice = stage.AddChild("Voice", false).Add<QVXDelayedRandomAudio>();
  voice.noRepeats = true;
  for (AudioClip& clip : clips) voice.audioClips.emplace_back(&clip);
  voice.Owner().SetActive(true);
  int ends = 0;
  const auto speak = [&] {
    voice.PerformDelayAction({&stage, [&](Shared::IDelayElement&) { ++ends; }});
    Frames(2);
    std::string heard;
    for (const AudioClip& clip : clips)
      heard += Shared::GameLayerAudio::Grouping().IsClipPlaying(clip.SoundId()) ? '!' : '.';
    return heard;
  };
  EXPECT_EQ(speak(), "...") << "the game is still loading";
  EXPECT_EQ(ends, 1);
  Open();
  Frames(2);
  std::string before;
  for (int i = 1; i < 9; ++i) {
    const std::string heard = speak();
    EXPECT_EQ(std::ranges::count(heard, '!'), 1) << heard;
    EXPECT_NE(heard, std::exchange(before, heard));
    // The step has begun but not ended: 62 more frames pass the end of the clip, and then the
    // count rises by one.
    EXPECT_EQ(ends, i);
    Frames(62);
    EXPECT_EQ(ends, i + 1);
  }
  speak();
  voice.InterruptReset(false);
  Frames(62);
  EXPECT_EQ(ends, 9) << "cut short, it has nothing to tell";
}

}  // namespace Games::SharedBonuses::QVX

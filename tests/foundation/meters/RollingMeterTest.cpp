/*
 * Checks the rolling odometer: how its wheels turn, where they stop, and how meters share one
 * scale. Most tests use ReadMeter, which replaces the drawing with fixed measures and turns the
 * state of the wheels into text or a number. SetMeter puts an amount there at once, ChangeMeter
 * lets the wheels run towards it at a given growth, and Frames moves them. The last test uses the
 * meter of the practice content and also saves a picture.
 */
#include "PictureSheet.h"
#include "TestBundles.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "foundation/meters/MeterScaleController.h"
#include "foundation/meters/OdoRollupMeter.h"
#include "foundation/meters/SimpleProgressiveMeter.h"

namespace Integration::ProgressiveInterface {

namespace {

// An odometer that is read instead of seen.
class ReadMeter : public RollingMeter {
 public:
  // The wheels from the left; one that is about to turn in brackets.
  std::string Read() const {
    std::string text;
    for (size_t i = 0; i < wheels.size(); ++i) {
      const std::string numeral = std::to_string(wheels[i].numeral);
      text += wheels[i].turned > 0 ? "(" + numeral + ")" : numeral;
      if (HasSeparatorAfter(i)) text += ",";
    }
    return text;
  }
  // As far as the wheels can be read.
  double Shown(size_t whirling) const {
    // The lowest wheels that whirl too fast are left out, and the turn of the last readable one is
    // the fraction. Wheels 1, 2, 3 with one whirling and the 2 half turned give (12 + 0.5) * 10 =
    // 125. There must be more wheels than whirling ones.
    double shown = 0;
    for (size_t i = 0; i + whirling < wheels.size(); ++i) shown = 10 * shown + wheels[i].numeral;
    return (shown + wheels[wheels.size() - 1 - whirling].turned) * std::pow(10, whirling);
  }
  void Separate() { useCommaSeparation = true; }

  // Tests narrow this to make the meter scale itself down.
  float room = 1000;

 protected:
  bool CanShow() override { return true; }
  float Room() const override { return room; }
  // Fixed widths make the scale predictable: five wheels without separators need 50.
  float WheelWidth() const override { return 10; }
  float SeparatorWidth() const override { return 5; }
  void PlaceWheels() override {}
  void ShowWheels() override {}
};
const Registered<ReadMeter> registered;

class RollingMeterTest : public WorldTest {
 protected:
  ReadMeter& meter = stage.AddChild("Meter").Add<ReadMeter>();
};

}  // namespace

// As long as the jackpot grows, whatever the frames are like.
TEST_F(RollingMeterTest, NeverRunsBackwardsOrShowsMoreThanThereIs) {
  // Growth per second, with the number of low wheels that turn too fast to be read at that speed.
  for (const auto& [growth, whirling] :
       {std::pair(0.3f, 0), {1.0f, 0}, {7.0f, 0}, {10.0f, 0}, {50.0f, 1}, {12345.0f, 4}}) {
    SCOPED_TRACE(growth);
    // Close below 100,000, so that the faster runs pass the carry into a sixth wheel: at 7 a
    // second the 28 seconds add about 197.
    meter.SetMeter(99'950);
    double before = 0, held = 99'950;
    const double step = std::pow(10, whirling);
    for (int frame = 0; frame < 1200; ++frame) {
      // Every hundredth frame hangs for 0.7 seconds, as uneven frames are what could make the
      // wheels jump back or ahead.
      const float seconds = frame % 100 ? 1 / 60.0f : 0.7f;
      held += growth * seconds;
      meter.ChangeMeter(static_cast<std::int64_t>(held), growth, -1);
      Frames(1, seconds);
      const double shown = meter.Shown(whirling);
      // The tolerance is a thousandth of the lowest readable wheel and allows for rounding. Apart
      // from it the wheels may lag behind by less than 2, but never lead.
      ASSERT_GE(shown, before - 0.001 * step) << frame;
      ASSERT_LE(shown, held + 0.001 * step) << frame;
      ASSERT_GT(shown, held - 2 - 0.001 * step) << frame;
      before = shown;
    }
  }
}

TEST_F(RollingMeterTest, TakesTheWheelsAlongFromNineToNought) {
  meter.Separate();
  meter.SetMeter(1'999);
  Frames(1);
  EXPECT_EQ(meter.Read(), "1,999");
  meter.ChangeMeter(2'000, 1, -1);
  Frames(30);
  // The last 9 takes the other nines and the 1 along, so the four wheels are turning at the same
  // time.
  EXPECT_EQ(meter.Read(), "(1),(9)(9)(9)");
  Frames(31);
  EXPECT_EQ(meter.Read(), "2,000");
  meter.SetMeter(999'999);
  meter.ChangeMeter(1'000'000, 0.1f, -1);
  Frames(30);
  EXPECT_EQ(meter.Read(), "(0),(9)(9)(9),(9)(9)(9)") << "a new wheel comes with the carry";
  Frames(31);
  EXPECT_EQ(meter.Read(), "1,000,000");
  // Setting the amount also takes wheels away again, down to a single 0.
  meter.SetMeter(0);
  Frames(1);
  EXPECT_EQ(meter.Read(), "0");
}

// The player's hit: the wheels stop at what he has won.
TEST_F(RollingMeterTest, StopsAtWhatItHolds) {
  // However fast the wheels ran before, a growth of 0 brings them to the exact amount within 61
  // frames. From the second round on, 50,000 is less than what they show at the start.
  for (const float growth : {3.0f, 500.0f, 1e6f}) {
    meter.ChangeMeter(50'000, growth, -1);
    Frames(20);
    meter.ChangeMeter(50'123, 0, -1);
    Frames(61);
    EXPECT_EQ(meter.Read(), "50123") << growth;
  }
  meter.ChangeMeter(9'000'000'000'000'000, 0, -1);
  Frames(61);
  EXPECT_EQ(meter.Read(), "9000000000000000");
}

TEST_F(RollingMeterTest, ForgetsTheJackpotOfTheLastGame) {
  meter.SetProgressive("First", "Major");
  meter.SetMeter(50'123);
  // Only the first name differs, and that is enough to drop the amount.
  meter.SetProgressive("Second", "Major");
  Frames(1);
  EXPECT_EQ(meter.Read(), "0");
}

TEST_F(RollingMeterTest, MetersThatStandTogetherHaveOneSize) {
  auto& other = stage.AddChild("Other").Add<ReadMeter>();
  // Stays inactive until the controller has its list of meters.
  SceneObject& group = stage.AddChild("Group", false);
  group.Add<MeterScaleController>().rollupMeters = {{{&meter, &other}}};
  group.SetActive(true);
  std::string scales;
  const auto note = [&](RollingMeter&, float scale) { scales += FormatNumber(scale, "0.##") + " "; };
  meter.ScalingAdjusted.Add({&stage, note});
  other.ScalingAdjusted.Add({&stage, note});
  meter.room = 40;
  meter.SetMeter(12'345);
  other.SetMeter(12);
  Frames(1);
  // Each meter reports the scale it needs by itself: 40 / 50 = 0.8, and 1 for the two wheels with
  // plenty of room. The controller then gives both the smaller one.
  EXPECT_EQ(scales, "0.8 1 ");
  EXPECT_FLOAT_EQ(meter.Scale(), 0.8f);
  EXPECT_FLOAT_EQ(other.Scale(), 0.8f);
  meter.room = 1000;
  Frames(1);
  EXPECT_FLOAT_EQ(other.Scale(), 1);
}

// In build/meters: the odometers of the practice content while they turn.
TEST_F(RollingMeterTest, LooksLikeAnOdometer) {
  IAssetBundleManager::Use<TestBundles>();
  auto& bundles = dynamic_cast<TestBundles&>(*IAssetBundleManager::Instance());
  const auto files = Platform::BundleArchive::Load("practice/content/progressives");
  bundles.bundles["progressives"] = Make<Bundle>("progressives", files->Contents(), files);
  const Bundle shared = LoadContent("games_shared");
  stage.AddChild("Camera").Add<Camera>();
  SceneObject& canvas = stage.AddChild("Canvas");
  canvas.Add<Canvas>();
  Screen::Set({600, 120});
  SceneObject& jackpot = shared.Template("Jackpot")->Copy(canvas);
  TakeCaught();  // there is no game whose bet could be too low for it
  jackpot.SetActive(true);
  auto& odometer = *jackpot.GetBelow<OdoRollupMeter>();
  Frames(1);
  EXPECT_EQ(jackpot.AllBelow<OdoTextController>().size(), 0u) << "nobody knows yet what it holds";
  // One step is left to finish in 90 frames, and the next is caught in the middle after 20, so
  // that the picture shows turning wheels.
  odometer.SetMeter(98'998);
  odometer.ChangeMeter(98'999, 1, -1);
  Frames(90);
  odometer.ChangeMeter(99'000, 1, -1);
  Frames(20);
  std::filesystem::create_directories("build/meters");
  Picture::OfScreen().Save("build/meters/odometer.png");
  int wheels = 0;
  // Counts the wheels whose first text is 8. The old amount 98,999 has exactly one, which must not
  // have moved on to 9 yet.
  for (const auto* wheel : jackpot.AllBelow<OdoTextController>()) wheels += wheel->textObjects[0]->text == "8";
  EXPECT_EQ(wheels, 1) << "98,999 on its way to 99,000";
}

}  // namespace Integration::ProgressiveInterface

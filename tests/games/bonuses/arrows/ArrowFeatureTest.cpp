/*
 * Feeds arrows as JSON through a forwarder to the feature, which shoots them at nine targets and
 * shows a multiplier on each target hit. The tests read three things: the numbers on the targets,
 * the lists the feature has worked out, and the diary, in which each delay leaves its letter and
 * the finished action a dot. Reading the diary empties it. Arrows must be told before
 * PerformDelayAction, and Cleanup or InterruptReset ends a round before the next.
 */
#include "FromJson.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/GrandaVelo/GVLDelayedArrowFeature.h"

namespace Games::Shared {

namespace {

// Opens the worked out lists to the tests and catches the total instead of showing it.
class OpenArrowFeature : public DelayedArrowFeaturePresentation {
 public:
  using DelayedArrowFeaturePresentation::multipliers;
  using DelayedArrowFeaturePresentation::reelsToPlayOn;
  void SetWithTotalMultiplier(int value) override { total = value; }
  int total = 0;
};

class OpenFlights : public GrandaVelo::GVLDelayedArrowFeature {
 public:
  using GVLDelayedArrowFeature::reelsToPlayOn;
};

// Nine targets, three places with one archer each, and clips that take as long as their names say.
class ArrowFeatureTest : public StepTest {
 protected:
  // The object is inactive while its references are filled in, and is switched on when they are
  // complete. Cleanup then hides the numbers, and the diary is emptied so that a test reads just
  // what it caused itself.
  template <class Feature>
  Feature& Make() {
    auto& feature = stage.AddChild("Feature", false).Add<Feature>();
    feature.arrowFeatureForwarder = &forwarder;
    for (int i = 0; i < 9; ++i) {
      SceneObject& target = stage.AddChild("Target");
      target.Add<ClipPlayer>();
      feature.targetObjectsOrdered.push_back(&target);
      auto& number = target.AddChild("Number").Add<VoQMultiplierObject>();
      // The list starts with the number 2, so index 0 is 2 and index 6 is 8, the highest number a
      // target can show.
      for (int n = 2; n < 9; ++n) {
        auto& clipsOfNumber = number.Owner().AddChild(std::to_string(n)).Add<ClipPlayer>();
        for (const char* clip : {"Multiplier_In", "Multiplier_Increment", "Multiplier_Loop"}) {
          clipsOfNumber.Add(clips.Get<Clip>(clip));
        }
        number.multiplierNumbersOrdered.push_back(&clipsOfNumber);
      }
      feature.multiplierObjectsOrdered.push_back(&number);
    }
    feature.bowsReelObjects.resize(3);
    for (auto& place : feature.bowsReelObjects) {
      auto& bow = stage.AddChild("Bow").Add<ClipPlayer>();
      for (const char* clip : {"Enter", "Shot", "Exit"}) bow.Add(clips.Get<Clip>(clip));
      // Each bow has nine shot clips, one for each target, here the same clip nine times.
      place.bowObjectsOrdered = {{&bow, {}, std::vector<Ref<Clip>>(9, clips.Get<Clip>("Shot"))}};
    }
    feature.bowEnterAnimationClip = clips.Get<Clip>("Enter");
    feature.bowExitAnimationClip = clips.Get<Clip>("Exit");
    // The letters tell in the diary which delay has run, and in what order.
    feature.reel2BowSmartDelay = &Step('a');
    feature.reel3BowSmartDelay = &Step('b');
    feature.reel4BowSmartDelay = &Step('c');
    feature.totalMultiplierPlayDelay = &Step('t');
    feature.slamSoundDelay = &Step('s');
    auto& input = stage.AddChild("Slams").Add<MultiSlamInputDetector>();
    feature.slamInputDetector = &input;
    feature.Owner().SetActive(true);
    feature.Cleanup();
    Diary();
    return feature;
  }
  void Tell(const std::string& arrows) {
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"FreeGamesParameters":{)" + arrows + "}}}"));
  }
  // The number that each target shows.
  static std::string Shown(const DelayedArrowFeaturePresentation& feature) {
    std::string shown;
    for (const auto& number : feature.multiplierObjectsOrdered) {
      std::string seen;
      for (const auto& each : number->multiplierNumbersOrdered) {
        // Two numbers left on at one target are both written, which makes the text longer than
        // nine characters and fails the comparison.
        if (each->Owner().ActiveInScene()) seen += each->Owner().name;
      }
      shown += seen.empty() ? "-" : seen;
    }
    return shown;
  }
  void Slam(const DelayedArrowFeaturePresentation& feature) { feature.slamInputDetector->SlamInputReceived(); }

  const Bundle clips{"clips",
                     {{"Enter.clip.json", R"({ "length": 0.5 })"},
                      {"Shot.clip.json", R"({ "length": 2 })"},
                      {"Exit.clip.json", R"({ "length": 0.25 })"},
                      {"Multiplier_In.clip.json", R"({ "length": 0.5 })"},
                      {"Multiplier_Increment.clip.json", R"({ "length": 0.5 })"},
                      {"Multiplier_Loop.clip.json", R"({ "length": 0.5, "loops": true })"}}};
  ArrowFeatureForwarder& forwarder = stage.Add<ArrowFeatureForwarder>();
};

std::string Written(const std::vector<int>& numbers) {
  std::string written;
  for (const int number : numbers) written += std::to_string(number) + " ";
  return written;
}

}  // namespace

TEST_F(ArrowFeatureTest, ReadsArrowsUntilOneIsMissing) {
  IArrowFeatureParameters told;
  int times = 0;
  forwarder.DataReceived.Add({&caller, [&](const IArrowFeatureParameters& data) {
                                told = data;
                                ++times;
                              }});
  // Three targets are written first, then their three multipliers, with -1 where there is no
  // arrow.
  const auto read = [&](const std::string& arrows) {
    Tell(arrows);
    return Written(*told.TargetIDs) + Written(*told.TargetMultipliers);
  };
  // Arrow2 is missing, so Arrow3 is not read although it is there.
  EXPECT_EQ(read(R"("Arrow1":{"7":2},"Arrow3":{"1":4})"), "7 -1 -1 2 -1 -1 ");
  // Arrow1 names two targets, and the first one counts.
  EXPECT_EQ(read(R"("Arrow1":{"3":2,"4":9},"Arrow2":{"5":6},"Arrow3":{"5":8})"), "3 5 5 2 6 8 ");
  EXPECT_EQ(read(R"("Arrow1":{"10":2})"), "-1 -1 -1 -1 -1 -1 ") << "there are nine targets";
  EXPECT_EQ(read(R"("Arrow1":{"x":2})"), "-1 -1 -1 -1 -1 -1 ");
  // Data without a usable arrow is passed on as well, so four tellings make four events.
  EXPECT_EQ(times, 4);
  forwarder.ForwardData(FromJson(R"({"SpinResult":{}})"));
  EXPECT_EQ(times, 4) << "nobody has said anything about free games";
}

TEST_F(ArrowFeatureTest, GivesEachArrowItsNumberAndItsPlace) {
  auto& feature = Make<OpenArrowFeature>();
  auto& flights = Make<OpenFlights>();
  struct Case {
    const char *arrows, *numbers, *places, *globes;
    int total;
  };
  for (const Case& each : {
           // The multipliers told are running totals, and the numbers on the targets multiply up
           // to them. In the first case 6 / 2 gives 3 for target 5, then 8 / 2 gives 4 in its
           // place. In the third, target 3 grows to 9 / 3 = 3. In the seventh, 3 / 2 is cut to 1,
           // and there alone the two classes choose different places. The last case uses place 1
           // twice.
           Case{R"("Arrow1":{"3":2},"Arrow2":{"5":6},"Arrow3":{"5":8})", "2 3 4 ", "2 0 1 ", "2 0 1 ", 8},
           Case{R"("Arrow1":{"9":2},"Arrow2":{"1":4},"Arrow3":{"2":12})", "2 2 3 ", "0 1 2 ", "0 1 2 ", 12},
           Case{R"("Arrow1":{"3":2},"Arrow2":{"5":6},"Arrow3":{"3":9})", "2 3 3 ", "1 0 2 ", "1 0 2 ", 9},
           Case{R"("Arrow1":{"5":3})", "3 -1 -1 ", "0 -1 -1 ", "0 -1 -1 ", 3},
           Case{R"("Arrow1":{"4":3})", "3 -1 -1 ", "1 -1 -1 ", "1 -1 -1 ", 3},
           Case{R"("Arrow1":{"1":2},"Arrow2":{"4":4})", "2 2 -1 ", "1 2 -1 ", "1 2 -1 ", 4},
           Case{R"("Arrow1":{"1":2},"Arrow2":{"6":3})", "2 1 -1 ", "1 0 -1 ", "1 1 -1 ", 3},
           Case{R"("Arrow1":{"1":2},"Arrow2":{"2":4},"Arrow3":{"3":8})", "2 2 2 ", "1 2 1 ", "1 2 1 ", 8},
       }) {
    Tell(each.arrows);
    // The lists are read without a frame between, so they must be ready when the call returns.
    feature.PerformDelayAction({});
    flights.PerformDelayAction({});
    EXPECT_EQ(Written({feature.multipliers.begin(), feature.multipliers.end()}), each.numbers) << each.arrows;
    EXPECT_EQ(Written({feature.reelsToPlayOn.begin(), feature.reelsToPlayOn.end()}), each.places) << each.arrows;
    EXPECT_EQ(Written({flights.reelsToPlayOn.begin(), flights.reelsToPlayOn.end()}), each.globes) << each.arrows;
    EXPECT_EQ(feature.total, each.total);
    // Stops the shots just begun, so that the next case starts afresh.
    feature.InterruptReset(false);
    flights.InterruptReset(false);
  }
}

TEST_F(ArrowFeatureTest, ShootsOneArrowAfterAnotherAndGrowsWhatIsHitAgain) {
  auto& feature = Make<DelayedArrowFeaturePresentation>();
  feature.PerformDelayAction(Done());
  EXPECT_EQ(Diary(), ".") << "there are no arrows";
  Tell(R"("Arrow1":{"3":2},"Arrow2":{"3":3})");
  feature.PerformDelayAction(Done());
  // These 2.7 seconds cover the entry of 0.5 and the shot of 2, so the first arrow has hit and the
  // second has not.
  Frames(60 * 27 / 10);
  EXPECT_EQ(Shown(feature), "--2------");
  EXPECT_EQ(Diary(), "a");
  Frames(60 * 4);
  // The second hit replaces the 2 on the same target; it does not add another number beside it.
  EXPECT_EQ(Shown(feature), "--3------");
  EXPECT_EQ(Diary(), "bt.") << "only the last one tells the total";
  feature.Cleanup();
  EXPECT_EQ(Shown(feature), "---------");
}

TEST_F(ArrowFeatureTest, LetsASlamEndOnlyTheShotThatIsSeen) {
  auto& feature = Make<DelayedArrowFeaturePresentation>();
  Tell(R"("Arrow1":{"3":2},"Arrow2":{"5":6},"Arrow3":{"5":8})");
  feature.PerformDelayAction(Done());
  Slam(feature);
  // One slam brings one hit forward, and the other arrows still have to fly.
  EXPECT_EQ(Shown(feature), "--2------");
  Slam(feature);
  EXPECT_EQ(Shown(feature), "--2-3----");
  // Emptied here, so that the next reading shows whether the second of waiting adds anything.
  Diary();
  Frames(60);
  EXPECT_EQ(Diary(), "") << "the third one is still under way";
  Slam(feature);
  // Target 5 is hit again and goes from 3 to 8 / 2 = 4.
  EXPECT_EQ(Shown(feature), "--2-4----");
  // The dot is searched for, not compared, as letters of delays may stand around it.
  EXPECT_NE(Diary().find('.'), std::string::npos);
  Slam(feature);
  EXPECT_EQ(Diary(), "") << "nobody listens any more";
}

TEST_F(ArrowFeatureTest, BringsAllGlobesBeforeTheFirstFlightAndPutsDifferentTargetsTogether) {
  auto& flights = Make<GrandaVelo::GVLDelayedArrowFeature>();
  flights.framesIntoFireToPlayTargetHit = 24;
  auto& total = stage.AddChild("Total").Add<Label>();
  flights.totalMultiplierTextAreas = {&total};
  const auto fly = [&](const char* arrows) {
    Tell(arrows);
    flights.PerformDelayAction(Done());
    Frames(70);
    const std::string before = Diary();
    Frames(60 * 5);
    // The bar parts what happened in the first 70 frames from the rest: both globes come before
    // it, the sum and the end after it. The text of the total follows the dot.
    const std::string told = before + "|" + Diary() + total.text;
    flights.Cleanup();
    return told;
  };
  EXPECT_EQ(fly(R"("Arrow1":{"7":2},"Arrow2":{"3":4})"), "ab|t.4x");
  EXPECT_EQ(fly(R"("Arrow1":{"2":3})"), "a|.3x") << "one number needs no sum";
  Tell(R"("Arrow1":{"7":2},"Arrow2":{"3":4})");
  flights.PerformDelayAction(Done());
  for (int i = 0; i < 3; ++i) Slam(flights);  // the globes, and both flights
  // Target 7 has its 2, and target 3 has 4 / 2 = 2.
  EXPECT_EQ(Shown(flights), "--2---2--");
  Diary();
  // A fourth slam is needed, because the sum is a step of its own after the flights.
  Slam(flights);
  EXPECT_NE(Diary().find('.'), std::string::npos) << "the sum";
}

}  // namespace Games::Shared

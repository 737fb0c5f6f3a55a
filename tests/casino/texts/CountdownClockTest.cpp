#include "WorldTest.h"
#include "casino/model/ICasinoModel.h"
#include "casino/texts/CountdownClock.h"
#include "foundation/texts/CasinoTextFields.h"

using namespace Vorq::Casino;

namespace {

class ServerClock : public Object, public virtual ICasinoModel {
 public:
  std::int64_t ServerTime() const override { return time; }
  static inline std::int64_t time = 1'000'000;
};

class CountdownClockTest : public WorldTest {
 protected:
  CountdownClockTest() { ICasinoModel::Use<ServerClock>(); }

  CountdownClock& Load(const std::string& settings) {
    SceneObject& object = stage.AddChild("Clock");
    object.Load(R"({ "components": [ { "Engine.Label": { "color": "#00F" }, "Vorq.Casino.CasinoTextFieldTMP": {} },
                                     { "Vorq.Casino.CountdownClock": { )" +
                settings + " } } ] }");
    label = object.Get<Label>();
    return *object.Get<CountdownClock>();
  }
  void Pass(double seconds) {
    ServerClock::time += static_cast<std::int64_t>(seconds * 1000);
    Frames(1);
  }

  Ref<Label> label;
};

}  // namespace

TEST_F(CountdownClockTest, WritesTimes) {
  struct Case {
    double armed, passed;
    const char *padded, *unpadded;
  };
  auto& padded = Load("");
  const Ref<Label> paddedLabel = label;
  auto& unpadded = Load(R"("RemovePadding": true)");
  padded.StartCountdown();
  unpadded.StartCountdown();
  for (const auto& [armed, passed, expected, expectedUnpadded] : std::initializer_list<Case>{
           {65, 0, "01:05", "1:05"},
           {65, 64.5, "00:00", "0:00"},
           {65, 65, "00:00", "0:00"},
           {3725, 0, "01:02:05", "1:02:05"},
           {3725, 3126, "09:59", "09:59"},
           {3725, 3725, "00:00:00", "0:00:00"},
           {86399, 0, "23:59:59", "23:59:59"},
           {86400, 0, "01:00:00:00", "1:00:00:00"},
           {90061, 0, "01:01:01:01", "1:01:01:01"},
           {90061, 90070, "00:00:00:00", "0:00:00:00"},
       }) {
    for (CountdownClock* clock : {&padded, &unpadded}) {
      clock->SetExpirationTime(ServerClock::time + static_cast<std::int64_t>(armed * 1000));
      clock->StartCountdown();
    }
    Pass(passed);
    EXPECT_EQ(paddedLabel->text, expected);
    EXPECT_EQ(label->text, expectedUnpadded);
  }
}

TEST_F(CountdownClockTest, IsEmptyWithoutAnEnd) {
  const Ref<CountdownClock> clock(&Load(""));
  for (int again = 0; again < 2; ++again) {
    CountDown(clock, ServerClock::time + 65'000);
    Frames(1);
    EXPECT_EQ(label->text, "01:05");
    CountDown(clock, {});
    Pass(1);
    EXPECT_EQ(label->text, "");
  }
}

TEST_F(CountdownClockTest, ChangesInItsLastSeconds) {
  auto& clock = Load(
      R"("CountdownEnabled": true, "CountdownThreshold": 10, "CountdownTextColor": "#F00", "ClockTextPrefix": "Ends in ")");
  int expirations = 0;
  clock.TimeExpiredEvent.Add({&clock, [&] { ++expirations; }});
  clock.SetExpirationTime(ServerClock::time + 11'500);
  clock.StartCountdown();
  Pass(0);
  EXPECT_EQ(label->text, "Ends in 00:11");
  EXPECT_EQ(label->color, Color(0, 0, 1, 1));
  Pass(0.6);
  EXPECT_EQ(label->color, Color(1, 0, 0, 1));
  Pass(11);
  EXPECT_EQ(label->color, Color(0, 0, 1, 1));
  EXPECT_EQ(clock.CurrentState(), CountdownClock::ClockState::Expired);
  Pass(1);
  EXPECT_EQ(expirations, 1);
}

TEST_F(CountdownClockTest, DoesNotTremble) {
  auto& clock = Load("");
  const std::int64_t end = ServerClock::time + 100'000;
  clock.SetExpirationTime(end);
  clock.StartCountdown();
  const struct {
    const char* then;
    double passed;
    const char* shown;
  } cases[] = {{"time passes", 2.5, "01:37"},
               {"a message sets the clock back a little", -0.8, "01:37"},
               {"it catches up", 0.8, "01:37"},
               {"and goes on", 0.6, "01:36"},
               {"it was wrong by a minute", -60, "02:36"}};
  for (const auto& c : cases) {
    Pass(c.passed);
    clock.SetExpirationTime(end);  // as with every message
    Frames(1);
    EXPECT_EQ(label->text, c.shown) << c.then;
  }
}

TEST_F(CountdownClockTest, TellsWhenThresholdsAreReached) {
  auto& clock = Load(R"("CountdownEnabled": true, "CountdownThreshold": 50, "ThresholdNotifications": [60, 30, 10])");
  std::string marks;
  clock.OnThreshold.Add({&clock, [&](int mark) { marks += std::to_string(mark) + " "; }});
  clock.StartCountdown();
  clock.SetExpirationTime(ServerClock::time + 45'000);
  Pass(14);
  EXPECT_EQ(marks, "");
  Pass(1);
  EXPECT_EQ(marks, "30 ");
  clock.SetExpirationTime(ServerClock::time + 120'000);  // too early to wait for any
  Pass(115);
  EXPECT_EQ(marks, "30 ");
}

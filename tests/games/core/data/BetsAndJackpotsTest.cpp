#include <fmt/format.h>

#include "FromJson.h"
#include "games/core/GameTest.h"
#include "games/core/data/BetInfoForwarder.h"
#include "games/core/data/ReplyValueForwarders.h"
#include "games/core/data/generic/GenericLongSender.h"
#include "games/core/data/progressives/ProgressiveController.h"
#include "games/core/flow/forwarding/BasicDataUpdater.h"

namespace Games::Shared {
namespace {

// Writes down what it shows: "=5" at once, ">5" on its way there.
class WrittenMeter : public RollupMeterBase {
 public:
  void SetValue(std::int64_t value) override { shown += fmt::format("={} ", value); }
  void ChangeValue(std::int64_t value) override { shown += fmt::format(">{} ", value); }
  float RollupToChangedValue() override { return 1; }
  float RollupToChangedValue(float rollupDuration) override {
    shown += fmt::format("in {} s ", rollupDuration);
    return rollupDuration;
  }

  std::string shown;

 protected:
  void OnEnabled() override {}
};

class BetsAndJackpotsTest : public GameTest {
 protected:
  std::string Told() { return std::exchange(told, ""); }

  std::string told;
  Object writer;
};

}  // namespace

TEST_F(BetsAndJackpotsTest, TellTheBet) {
  auto& forwarder = stage.Add<BetInfoForwarder>();
  forwarder.ForwardBetInfo.Add({&writer, [this](const IBetInfo& bet) {
                                  told += fmt::format("{}/{} {}x{}={} ", bet.CurrentBetStop, bet.DefaultBetStop,
                                                      bet.LinesPlayed, bet.CreditsPerLine, bet.TotalWager);
                                }});
  const INetworkData machine = FromJson(R"({"DefaultBetStop":4})");
  const INetworkData spin = FromJson(
      R"({"BetInformation":{"LinesPlayed":20,"CreditsPerLine":5000000000,"TotalWager":100000000000,"BetStopIndex":6}})");
  forwarder.ForwardData(machine);
  EXPECT_EQ(Told(), "4/4 0x0=0 ");
  forwarder.ForwardData(spin);
  EXPECT_EQ(Told(), "6/4 20x5000000000=100000000000 ");
  forwarder.ForwardData(machine);  // described anew
  EXPECT_EQ(Told(), "");
  forwarder.ForwardData(spin);
  Cabinet().BetIndexChangedEvent(7, false);
  EXPECT_EQ(Told(), "6/4 20x5000000000=100000000000 7/4 20x5000000000=100000000000 ");
  stage.SetActive(false);
  forwarder.ForwardData(spin);
  forwarder.ForwardData({});
  EXPECT_EQ(Told(), "");

  auto& stops = stage.Add<BetStopsForwarder>();
  stops.ForwardData(FromJson(R"({"BetStops":[{"perLine":1},{"other":2},{"perLine":10}]})")["BetStops"]);
  EXPECT_EQ(stops.BetMultipliers, (std::vector{1, 10}));
}

TEST_F(BetsAndJackpotsTest, ShowJackpots) {
  auto& forwarder = stage.Add<ProgressiveWinDataForwarder>();
  SceneObject& object = stage.AddChild("Jackpots", false);
  auto& jackpots = object.Add<ProgressiveController>();
  auto& mini = object.Add<WrittenMeter>();
  auto& grand = object.Add<WrittenMeter>();
  jackpots.progressiveMeters = {{&mini, "Mini"}, {&grand, "Grand"}, {&grand, "Unknown"}};
  jackpots.progressiveSource = &forwarder;
  object.SetActive(true);
  Frames(1);
  forwarder.ForwardData(FromJson(R"({"Progressives":{"CasinoTriggered":{"Mini":{"Amount":1,"Triggered":true}}}})"));
  EXPECT_EQ(mini.shown, "");
  forwarder.ForwardData(FromJson(
      R"({"Progressives":{"GameTriggered":{"Mini":{"Amount":500,"Triggered":true},"Grand":{"Amount":9,"Triggered":false}}}})"));
  EXPECT_EQ(mini.shown, "=500 ");
  EXPECT_EQ(grand.shown, ">0 ");
  Cabinet().BetIndexChangedEvent(1, false);
  EXPECT_EQ(mini.shown, "=500 =0 ");
  jackpots.ProcessProgressives({{.BaseAmount = 1000, .LevelName = "Mini", .GrowthPerHour = 60, .Increment = 5}});
  EXPECT_EQ(mini.shown, "=500 =0 =1000 >1065 in 3600 s ");
}

TEST_F(BetsAndJackpotsTest, UpdateForwardersDirectly) {
  auto& level = stage.Add<PlayerLevelDataForwarder>();
  auto& meter = stage.Add<WrittenMeter>();
  auto& meters = stage.Add<MeterDataForwarder>();
  meters.meters = {&meter};
  auto& generic = stage.AddChild("Generic").Add<GenericDataForwarder>();
  generic.dataPieces = {{.name = "Win", .paths = {"Win"}, .type = DataType::Int, .use64Bit = true}};
  auto& sender = stage.AddChild("Sender", false).Add<GenericLongSender>();
  sender.genericDataForwarder = &generic;
  sender.dataName = "Win";
  sender.Owner().SetActive(true);
  auto& updater = stage.Add<BasicDataUpdater>();
  updater.sceneName = "FreeGames";
  updater.spinResultDataForwarders = {&generic};
  updater.machineInfoDataForwarders = {&meters, &level};

  updater.UpdateData(FromJson(R"({"command":"machine/info","data":{"machineInfo":{"FreeGames":7}}})"));
  EXPECT_EQ(meter.shown, ">7 ");
  const auto spin = [&](const char* next, int win) {
    updater.UpdateData(FromJson(fmt::format(R"({{"command":"machine/spin","data":{{"spinResult":{{"Win":{},
        "Location":{{"Scene":"BaseGame"}},"NextLocation":{{"Scene":"{}"}}}}}}}})",
                                            win, next)));
    return sender.Data();
  };
  EXPECT_EQ(spin("FreeGames", 5), 5);
  EXPECT_EQ(spin("BaseGame", 6), 5);
  sender.PreDataForwarded("machine/spin");
  EXPECT_EQ(sender.Data(), 0);
}

}  // namespace Games::Shared

#include "DiaryCabinet.h"
#include "FromJson.h"
#include "games/core/dash/DashDataUpdater.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {

namespace {

class DashDataUpdaterTest : public PlayedGame {
 protected:
  DashDataUpdaterTest() { ICabinetManager::Use<DiaryCabinet>(); }

  static INetworkData Data(const std::string& json) { return FromJson(R"({"node":)" + json + "}")["node"]; }
  std::string Told() { return std::exchange(dynamic_cast<DiaryCabinet&>(Cabinet()).diary, ""); }
};

}  // namespace

TEST_F(DashDataUpdaterTest, TellsTheDashWhatASpinHasWon) {
  auto& feature = stage.Add<GenericDataForwarder>();
  DataPiece won{"won", {"won"}, DataType::Int}, before{"before", {"before"}, DataType::Int, true};
  feature.dataPieces = {won, before};
  auto& updater = stage.Add<DashDataUpdater>();
  updater.customDataList = {{"CurrentWinMeterValue", &feature, {"won", "missing", "before"}}};
  const auto spin = Data(R"({"SpinResult":{"Winnings":{"Total":1500}},"BetInformation":{"BetStopIndex":3}})");
  updater.ForwardData(spin);
  updater.AllDataForwarded("machine/spin");
  EXPECT_EQ(Told(), "") << "the game isn't there yet";
  Open();
  Told();

  feature.ForwardData(Data(R"({"won":1500,"before":38500})"));
  updater.ForwardData(spin);
  updater.AllDataForwarded("machine/info");
  EXPECT_EQ(Told(), "");
  updater.AllDataForwarded("machine/spin");
  EXPECT_EQ(Told(), "1500/40000 all ");
  updater.ForwardData(Data(R"({"BetInformation":{"BetStopIndex":4}})"));
  updater.AllDataForwarded("machine/spin/cheat");
  EXPECT_EQ(Told(), "1500/40000 all ");

  updater.freePlay = true;
  updater.OnPowerHitGameLoaded("FreeGames", {}, {});
  EXPECT_EQ(Told(), "40000/40000 bet4 ") << "free games go on at the bet that opened them";
}

}  // namespace Games::Shared

/*
 * Checks which win, total and bet the updaters tell the dash after a reply, and how many coins
 * they withhold from the balance. Replies are built from JSON and handed over in two calls:
 * ForwardData stores the numbers, and AllDataForwarded with a spin's address passes them on. The
 * dash's words are read from a DiaryCabinet as "win/total", and reading empties them.
 */
#include "DiaryCabinet.h"
#include "FromJson.h"
#include "games/core/dash/returns/PaidBonusDashDataUpdater.h"
#include "games/core/flow/PlayedGame.h"

namespace Games::Shared {

namespace {

class DashDataUpdaterTest : public PlayedGame {
 protected:
  DashDataUpdaterTest() { ICabinetManager::Use<DiaryCabinet>(); }

  // Wraps the JSON in an outer object and returns the inner node, so an updater gets a part of a
  // larger reply and not its root.
  static INetworkData Data(const std::string& json) { return FromJson(R"({"node":)" + json + "}")["node"]; }
  std::string Told() { return std::exchange(dynamic_cast<DiaryCabinet&>(Cabinet()).diary, ""); }
};

}  // namespace

TEST_F(DashDataUpdaterTest, TellsTheDashWhatASpinHasWon) {
  auto& feature = stage.Add<GenericDataForwarder>();
  DataPiece won{"won", {"won"}, DataType::Int}, before{"before", {"before"}, DataType::Int, true};
  feature.dataPieces = {won, before};
  auto& updater = stage.Add<DashDataUpdater>();
  // The values found under these names are added up: 1500 + 38500 = 40000. A name that the
  // forwarder doesn't know adds nothing.
  updater.customDataList = {{"CurrentWinMeterValue", &feature, {"won", "missing", "before"}}};
  const auto spin = Data(R"({"SpinResult":{"Winnings":{"Total":1500}},"BetInformation":{"BetStopIndex":3}})");
  updater.ForwardData(spin);
  updater.AllDataForwarded("machine/spin");
  EXPECT_EQ(Told(), "") << "the game isn't there yet";
  Open();
  Told();

  feature.ForwardData(Data(R"({"won":1500,"before":38500})"));
  updater.ForwardData(spin);
  // The numbers are there, but this address isn't that of a spin, so nothing is told until the
  // next call.
  updater.AllDataForwarded("machine/info");
  EXPECT_EQ(Told(), "");
  updater.AllDataForwarded("machine/spin");
  EXPECT_EQ(Told(), "1500/40000 all ");
  updater.ForwardData(Data(R"({"BetInformation":{"BetStopIndex":4}})"));
  // A longer address that begins with the spin's counts as a spin too. The reply has no winnings,
  // so 1500/40000 stays, while the bet moves to 4.
  updater.AllDataForwarded("machine/spin/cheat");
  EXPECT_EQ(Told(), "1500/40000 all ");

  updater.freePlay = true;
  updater.OnPowerHitGameLoaded("FreeGames", {}, {});
  EXPECT_EQ(Told(), "40000/40000 bet4 ") << "free games go on at the bet that opened them";

  updater.customDataList.clear();
  // Without a source for the total, the spin's own win is used for it.
  updater.incrementWinMeter = true;
  updater.ForwardData(spin);
  updater.AllDataForwarded("machine/spin");
  EXPECT_EQ(Told(), "1500/1500 all ") << "nobody tells the total";
}

// They count his prize already. Of the bonus that lies between them he has yet to see it.
TEST_F(DashDataUpdaterTest, ShowsWhoeverComesBackIntoABonusWhatFreeGamesHaveWonBefore) {
  auto& updater = stage.Add<PaidBonusDashDataUpdater>();
  updater.incrementWinMeter = true;
  updater.ForwardData(Data(R"({"Location":{"Game":"Fight"},"SpinResult":{"Winnings":{"Total":700},
      "Fight":{"TotalBaseGameWin":0,"TotalBonusWin":700},
      "FreeGamesParameters":{"TotalBaseGameWin":0,"TotalFreeGamesWin":1000}}})"));
  Open();
  Told();
  updater.OnPowerHitGameLoaded("Fight", {}, {});
  // Free games hold 1000 and the fight's 700 is part of it, so 1000 - 700 = 300 is shown as
  // counted before 700/1000 is told. The search allows for other words around these.
  EXPECT_NE(Told().find("300/300 slam 700/1000 "), std::string::npos);
}

// The game opens at home where the last spin leads nowhere, or to a place that only other versions have.
TEST_F(DashDataUpdaterTest, HoldsBackAPrizeOnlyWhereTheGameGoesOnToIt) {
  Load();
  auto& forwarder = *Scenes::Instance().Find("BaseGame")->Child("Game")->Get<FeatureNameDataForwarder>();
  auto& updater = stage.Add<DashDataUpdater>();
  // Names the prize by its path, with a backslash between the levels. When the path leads to a
  // value, that value is what is withheld.
  updater.settledWinPaths = {"SpinResult\\Presents\\Prize"};
  const auto withheld = [&](const std::string& next, const std::string& presents = R"({"Prize":500})") {
    const auto info = FromJson(R"({"command":"machine/info","data":{"machineInfo":{"PowerHitData":{}},"lastSpin":{
        "SpinResult":{"Winnings":{"Total":900,"PaylineWins":{"3":{"Amount":250},"7":{"Amount":50}}},"Presents":)" +
                               presents + R"(},"Location":{"Game":"Base"},"NextLocation":)" + next + "}}}");
    // Starts from 0 each time, so a result can't be left over from the call before.
    Casino().withheldCoins = 0;
    forwarder.ForwardData(info);
    updater.ForwardData(info["data"]["lastSpin"]);
    return Casino().withheldCoins;
  };
  EXPECT_EQ(withheld("{}"), 0);
  EXPECT_EQ(withheld(R"({"Game":"Moon"})"), 0);
  EXPECT_EQ(withheld(R"({"Game":"Base"})"), 0);
  EXPECT_EQ(withheld(R"({"Game":"FreeGames"})"), 500);
  // Without a prize in the reply, the paylines are taken off the total: 900 - (250 + 50) = 600.
  EXPECT_EQ(withheld(R"({"Game":"FreeGames"})", "{}"), 600) << "the server leaves it to us to add up what they hold";
  EXPECT_EQ(withheld(R"({"Game":"FreeGames"})", "null"), 0) << "free games have yet to win theirs";
  // Takes the log that the calls above are expected to fill, and requires that there is something
  // in it.
  EXPECT_NE(TakeLog(), "") << "it says what the game lacks";
}

}  // namespace Games::Shared

/*
 * Sends the dash updater the three parts of a spin in all six orders and reads from the cabinet's
 * diary what it has reported. After that it checks the bet reported when free games are loaded.
 */
#include "FromJson.h"
#include "games/core/dash/DiaryCabinet.h"
#include "games/core/flow/PlayedGame.h"
#include "games/titles/DZB7/FreeGamesWins.h"

namespace Games::DZB7 {

class DZB7DashTest : public Shared::PlayedGame {
 protected:
  DZB7DashTest() { Shared::ICabinetManager::Use<Shared::DiaryCabinet>(); }
  // Reading empties the diary, so a check sees just what was told since the last one.
  std::string Told() { return std::exchange(dynamic_cast<Shared::DiaryCabinet&>(Cabinet()).diary, ""); }
};

// Outcome, total and wins belong together. Whichever comes last, the dash hears of the spin, and once.
TEST_F(DZB7DashTest, HearsOfASpinWhenAllOfItIsThere) {
  auto& total = stage.Add<Shared::GenericDataForwarder>();
  total.dataPieces = {{"won", {"won"}, Shared::DataType::Int}};
  SceneObject& object = stage.AddChild("Dash", false);
  auto& dash = object.Add<DZB7DashDataUpdater>();
  dash.customDataList = {{"CurrentWinMeterValue", &total, {"won"}}};
  dash.winsForwarder = &stage.Add<Shared::WinsForwarder>();
  object.SetActive(true);
  Open();
  const std::function<void()> parts[] = {
      [&] { dash.ForwardData(FromJson(R"({"SpinResult":{"Winnings":{"Total":20}}})")); },
      [&] { total.ForwardData(FromJson(R"({"won":70})")); },
      [&] { dash.winsForwarder->ForwardWins({}); },
  };
  // Has to start in ascending order: next_permutation says false once it wraps around to this one,
  // which ends the loop after six rounds.
  std::vector<int> order{0, 1, 2};
  do {
    Told();
    parts[order[0]]();
    parts[order[1]]();
    EXPECT_EQ(Told().find("all"), std::string::npos);
    parts[order[2]]();
    // The 20 is the total of the spin's outcome, the 70 comes from the separate forwarder through
    // customDataList.
    EXPECT_TRUE(Told().ends_with("20/70 all ")) << order[0] << order[1] << order[2];
  } while (std::ranges::next_permutation(order).found);

  dash.freePlay = true;
  dash.ForwardData(FromJson(R"({"BetInformation":{"BetStopIndex":4}})"));
  dash.OnPowerHitGameLoaded("FreeGames", {}, {});
  EXPECT_TRUE(Told().ends_with("bet4 ")) << "free games go on at the bet that opened them";
}

}  // namespace Games::DZB7

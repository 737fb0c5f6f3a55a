#include <fmt/format.h>

#include "games/bonuses/picks/TouchedButtons.h"
#include "games/titles/GmbRll_2_5R_1024W/Gimbo2Buckets.h"

namespace Games::GmbRll_2_5R_1024W {
namespace {

struct Order : Component, PresentingPickListener {
  std::string Text() const {
    std::string text;
    for (const PresentingPick& pick : presentingPicks) {
      text += fmt::format("{}:{}/{} ", pick.holder, pick.amount, pick.total);
    }
    return text;
  }
};

}  // namespace

class GmbRll_2_5R_1024WBucketsTest : public TouchedButtons {};

// It comes behind all coins, and stands on the table in the place of the last pile.
TEST_F(GmbRll_2_5R_1024WBucketsTest, KeepTheTrophyForTheEnd) {
  Open();
  SceneObject& object = stage.AddChild("Picks", false);
  auto& holder = object.Add<BobberBonusPickDataHolder>();
  holder.pickValueDataHolder = &holder;
  auto& sender = object.Add<BucketBonusDataSender>();
  holder.dataSender = &sender;
  sender.pickValueDataHolder = &holder;
  sender.allListeners = {&object};
  auto& order = object.Add<Order>();
  auto& trophy = stage.AddChild("Trophy").Add<ShrimpPile>();
  auto& piles = object.Add<Gimbo2PileController>();
  piles.pickDataHolder = &holder;
  piles.subBonusPairings = {{BucketSubBonus::PlayAgain, &trophy}};
  object.SetActive(true);
  holder.SetAvailablePickIndices({0, 1, 2}, -1);
  const auto hear = [&](const char* round) {
    holder.ForwardData(FromJson(R"({"Rounds":{"0":)" + std::string(round) + "}}"));
    holder.AllDataForwarded("machine/spin");
  };
  hear(R"({"PicksPerCycle":2})");
  for (const int bucket : {2, 0}) {
    holder.SavePickedIndex(bucket);
    holder.RequestPickData();
  }
  hear(R"({"PicksPerCycle":2,"AvailablePicks":[[50,-1,50],[50],[-1]]})");
  EXPECT_TRUE(order.Text().ends_with("2:0/100 ")) << order.Text();

  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(trophy.State(), ShrimpPileState::Disabled);
    holder.StartPickReveal(i);
    piles.PlayCurrentSequenceIntro({});
  }
  EXPECT_EQ(trophy.State(), ShrimpPileState::Idle);
  EXPECT_EQ(holder.CalculateTotalWin(), 150);
}

}  // namespace Games::GmbRll_2_5R_1024W

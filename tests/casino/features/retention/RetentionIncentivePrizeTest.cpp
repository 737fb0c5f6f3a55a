/*
 * Loads a stage with three inactive text fields, hands a prize two lists of rewards in turn and
 * compares the fields that are active afterwards. Both lists go to the same stage, so the second
 * one also has to hide what the first has shown.
 */
#include "WorldTest.h"
#include "casino/features/retention/RetentionIncentivePrize.h"
#include "casino/model/features/IRetentionIncentiveModel.h"

namespace Vorq::Casino {

class RetentionIncentivePrizeTest : public WorldTest {};

// The button in the footer shows one tomorrow after the other.
TEST_F(RetentionIncentivePrizeTest, APrizeShowsWhatItsDayBringsAndNothingElse) {
  // All three fields begin inactive, so one that turns up in the result was switched on by
  // SetRewards.
  const std::string text =
      R"("active": false, "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
      { "Vorq.Casino.PlaceholderText": { "textfield": ".", "initialText": "%DT%" } } ])";
  stage.Load(R"({ "components": [ { "Vorq.Casino.RetentionIncentivePrize": {
        "CoinAmountText": "Coins", "DiamondAmountText": "Diamonds", "PetXpText": "PetXp" } } ],
      "children": [ { "name": "Coins", )" +
             text + R"( }, { "name": "Diamonds", )" + text + R"( }, { "name": "PetXp", )" + text + " } ] }");
  const auto seen = [&](const std::vector<ProductDeliverableData>& rewards) {
    stage.Get<RetentionIncentivePrize>()->SetRewards({.ActionType = "", .RewardDeliverables = rewards});
    std::string shown;
    for (const auto& child : stage.Children()) {
      if (child->Active()) shown += child->name + "=" + child->Get<Label>()->text + " ";
    }
    return shown;
  };
  using enum ProductDeliverableType;
  const auto make = [](ProductDeliverableType type, std::int64_t value, const char* id = "") {
    return ProductDeliverableData{.Type = type, .Id = id, .Value = value, .ValueRegular = {}};
  };
  EXPECT_EQ(seen({make(Coins, 1'500'000), make(PetExperience, 1000, "Lucky")}), "Coins=1,500,000 PetXp=L1,000 ");
  // Coins and PetXp are still on from the line above and have to go off again, as these rewards do
  // not name them.
  EXPECT_EQ(seen({make(Diamonds, 5)}), "Diamonds=5 ");
}

}  // namespace Vorq::Casino

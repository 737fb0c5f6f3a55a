#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "base/commands/play/Jackpots.h"
#include "casino/hub/CasinoModel.h"
#include "casino/popups/PopupController.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {

class BetSelectorTest : public Games::Shared::GameTest {
 protected:
  BetSelectorTest() {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
  }
};

// A higher bet that can win the jackpot costs a premium. What is not open yet is not offered.
TEST_F(BetSelectorTest, OffersTheBetsWithTheirPremium) {
  SceneObject& view = World::Instance().Root().AddChild("Popup");
  view.Load(R"({ "components": [ { "Vorq.Casino.ProgressiveBetSelectorPopup": {
                     "componentType": "ProgressiveBetSelectorPopup", "progressiveBetSelectors": [ "Bet*" ] } } ],
                 "children": [ { "name": "Bet", "copies": 4, "components": [
                     { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} },
                     { "Vorq.Casino.ProgressiveBetSelector": { "betAmountText": ".", "originalBetAmountText": "%DT%" } } ] } ] })");
  const auto casino = ICasinoModel::Instance();
  casino->ApplicationStateModel()->SetCurrentScene(ApplicationScene::Game);
  casino->NetworkDataReceivedHandler(FromJson(
      R"({"type": "EVENT", "command": "TriggerProgressiveBetSelectorPopup", "requestId": "1", "data": {
            "bonusBetPremium": 1.1, "defaultBetStop": 1, "betStops": [ {"index": 0, "totalWager": 1000},
            {"index": 3, "totalWager": 2010}, {"index": -1, "totalWager": 5000} ]}})"));
  const auto event =
      casino->EventQueueModel()->GetQueuedEventByType(ServerCommands::TriggerProgressiveBetSelectorPopup, true);
  ASSERT_TRUE(event);
  const auto controller = PopupController::CreatePopupComponentController(
      Ref<IPopupLayerComponent>(view.Get<PopupLayerComponent>()), true, event);
  std::string offered;
  for (const auto& bet : view.Children()) offered += (bet->Active() ? bet->Get<Label>()->text : "-") + " ";
  EXPECT_EQ(offered, "1,000 2,211 - - ");
}

}  // namespace Vorq::Casino

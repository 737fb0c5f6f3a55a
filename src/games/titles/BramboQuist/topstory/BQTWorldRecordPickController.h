#pragma once

#include "BQTWorldRecordRound.h"

namespace Games::BramboQuist {

struct BQTWorldRecordPickValue {
  std::int64_t PickValue = 0;
  std::string PickType;
};

// A record in eating burgers: one pick in each round, until the cow comes. What would have come then is shown, too.
class BQTWorldRecordPickController final : public MultiRoundPickController {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  void Initialize() override {}
  void Play() override;
  void HandleServerData(const INetworkData& node) override;
  void HandlePowerhitData(const INetworkData& node) override;
  void OnActivePowerhitLoad() override;
  void Cleanup() override;

  void InvokePreviousRoundPickSave(IPickController& pickController);
  void SummaryRevealAnimation(int revealIndex) const;

  Ref<Label> roundTotalWinText, finalCreditsText;
  std::vector<Ref<SceneObject>> powerhitRoundControllers;           // of all rounds
  std::vector<Ref<IPickController>> postRoundControllerInterfaces;  // of all but the first
  std::vector<Ref<BQTWorldRecordRoundRevealFlow>> roundRevealControllers;
  DelayObject DimButtonsFlow;
  float waitBetweenRollups = 0.5f;  // some scenes set it, and nothing waits for it

 protected:
  Ref<IPickController> SingleRoundController() const override;
  void OnSubPresentationComplete(IPickController& pickController) override;

 private:
  BQTWorldRecordSingleRoundController* RoundController(int round) const;
  INetworkData RoundNode(int round) const { return At(serverData, round); }
  void TellRecord(int round) const;

  std::vector<int> previousPicks;  // the button of each round
  bool isPlaying = false;
};

}  // namespace Games::BramboQuist

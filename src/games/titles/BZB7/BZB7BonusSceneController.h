#pragma once

#include "BZB7BonusPresentation.h"
#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/flow/scenes/SceneControllerBase.h"

namespace Games::BZB7 {

// The scene with the ring of prizes. Who left after his spin finds what it has paid on the dash, and is home at once.
class BZB7BonusSceneController : public Shared::SceneControllerBase, public virtual Shared::IPowerhitListener {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PerformSceneOutro(Ref<Shared::IScene> nextScene, const Event<>& transitionFinished) override;
  void AllDataForwarded(const std::string& command) override;

  void OnPowerHitGameLoaded(const std::string& featureName, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string&, const INetworkData&, const INetworkData&) override {}

  Ref<BZB7BonusPresentation> bonusPresentationController;
  Ref<BZB7BonusPowerHitController> powerHitController;
  Shared::DelayObject summaryFlow;

 protected:
  void ProcessError(const INetworkData& error) override;
  void OnTransitionOutFlowComplete(Shared::IDelayElement& step) override;

  virtual void OnBonusPresentationComplete();

 private:
  void OnSummaryComplete(Shared::IDelayElement&) { InvokeAllPlayElementsFinished(); }
  void SetButton(BZB7ButtonStates state) const;
};

}  // namespace Games::BZB7

#pragma once

#include "PickControllerBase.h"
#include "games/bonuses/picks/buttons/IPickButton.h"

namespace Games::Shared {

// The player picks one of several things at once, and goes where it leads when the server has answered and the others
// have shown what they hid.
class ChoiceController : public Component, public virtual IPickController {
 public:
  void Describe(Fields& fields) override;

  std::string FeatureName() const override { return featureName; }
  INetworkData PowerhitData() const override { return {}; }
  bool HasRequiredData() const override { return hasRequiredData; }
  bool FinalPickSelected() const override { return false; }
  std::int64_t TotalPickSum() const override { return 0; }
  bool IsActiveOnFeature(const std::string& feature) const override { return feature == featureName; }

  void Initialize() override;
  void Play() override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData&) override {}
  void OnActivePowerhitLoad() override { powerhitLoadedFlow->PerformDelayAction({}); }
  void OnActivePowerhitControl() override { EnterIdle(); }
  void Cleanup() override;

  std::string featureName;
  Ref<IPickButtonContainer> pickButtons;
  DelayObject introFlow, outroFlow, idleFlow, powerhitLoadedFlow;

 protected:
  void OnStarted() override;

 private:
  void OnIntroComplete(IDelayElement&) { EnterIdle(); }
  void EnterIdle();
  void PickSelected(IPickButton& button);
  void PickSelectedFlowComplete(IPickButton& button);
  void UnpickedRevealFlowComplete(IPickButton& button);
  void PlayOutro() { outroFlow->PerformDelayAction({this, &ChoiceController::OnOutroFlowComplete}); }
  void OnOutroFlowComplete(IDelayElement&);
  void CompleteWhenBothAreThere();  // outro and answer

  bool outroComplete = false;
  bool hasRequiredData = false;
};

}  // namespace Games::Shared

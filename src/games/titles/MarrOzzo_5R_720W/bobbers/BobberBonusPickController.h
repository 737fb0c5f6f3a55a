#pragma once

#include "MRZ2BobberRevealController.h"
#include "games/bonuses/picks/rounds/PickControllerWithIdleButtonsBase.h"
#include "games/core/data/generic/GenericDataForwarder.h"

namespace Games::MarrOzzo_5R_720W {

// A row of floats, of which the player picks as many as his lure has said. Fish bite at them, and each is worth coins.
class BobberBonusPickController final : public PickControllerWithIdleButtonsBase<std::vector<std::int64_t>> {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override;
  bool FinalPickSelected() const override;
  void Initialize() override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  Ref<GenericDataForwarderBase> pickCountForwarder;  // knows it before the floats are there
  Ref<ISlamInputDetector> slamInputDetector;         // while Ozzo gets ready
  Ref<MRZ2BobberRevealController> bobberRevealController;
  Ref<OzzoController> ozzoController;
  DelayObject pickSelectedAudioDelay;
  std::vector<Ref<BobberPickDisplay>> bobberDisplays;  // by pick index
  Ref<SceneObject> picksLeftGameObject;
  std::vector<Ref<Label>> picksLeftTextAreas, totalBonusWinTextAreas;
  // Where several ways have led here: what one of them has won, and how many they were.
  Ref<Label> bobberBonusValueText, initiationsValueText;

 protected:
  void OnStarted() override;
  void OnPickSelected(IPickButton& button) override;
  void OnPickButtonFlowComplete(IPickButton&) override {}
  void CalculateWin() override {}

 private:
  void PickCountReceived(const ForwarderData& data);
  void TellPicksLeft();
  Routine ShowSelection();
  void ListenForOzzo(bool listen);
  void BeginReveals();
  void Reveal();
  MRZ2BobberRevealController::BobberValues SetupBobberReveals() const;
  void OnPickRevealsComplete();
  void PowerhitControlComplete(IDelayElement&);
  Routine GoOnWithData();

  bool revealsCompleted = false;
  int pickCount = 0;
};

}  // namespace Games::MarrOzzo_5R_720W

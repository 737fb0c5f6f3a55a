#pragma once

#include "ZBRCoinPickController.h"
#include "ZBRPinataCharacterController.h"
#include "games/core/dash/slams/SlamInput.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"

namespace Games::ZmBrll_5R {

// One round of piñatas. The guest hits the one that the player picks; two others shake, and some of them fall by
// themselves. There may be coins to pick in one, and in another one more round.
class ZBRPinataPickController final : public SinglePickController {
 public:
  void Describe(Fields& fields) override;

  INetworkData PowerhitData() const override;
  bool FinalPickSelected() const override;
  void HandleServerData(const INetworkData& data) override;
  void HandlePowerhitData(const INetworkData& data) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  Ref<PowerhitRNG> powerhitRNG;
  Ref<IPickController> coinPickController;
  Ref<ZBRPinataCharacterController> characterController;
  Ref<ZBRPinataTextController> textController;
  SlamInput slam;
  Ref<ZBRPinataPickValueDisplay> pickValueDisplay;

 protected:
  void AssignPickValues() override;
  void CalculateWin() override;
  void OnPickSelected(IPickButton& pick) override;
  void OnPickButtonFlowComplete(IPickButton& pick) override;
  void EnterIdle() override;
  Routine RevealUncpickedValues() override;

 private:
  // What shakes after a pick, and whether it falls.
  struct ShakingPinata {
    int pickIndex = -1;
    bool falls = false;
  };

  std::vector<int> AllPickedIndices() const;
  std::vector<Ref<IPickButton>> UntouchedPinatas() const;
  bool AllHaveFallen() const { return pickedPinataIndices.size() >= availablePinataFallPicks.size(); }
  bool PickTriggeredCoinBonus() const;
  void ReadPrizes(const std::vector<INetworkData>& prizes);
  void RankPrizes() const;
  void TellPicks() const;
  void Say(ZBRPinataTextController::ZBRPinataTextType text) const;
  void Changed();

  void ChooseShakes(size_t pick);
  void OnCharacterHitStarted();
  void CheckPinataShake();
  void AddPinataFallPick(int pickIndex, bool slammed);
  void CheckRoundComplete();
  void StartCoinBonus();
  void OnCoinBonusComplete(IPickController& controller);
  void StartCharacterWatch();
  void OnCharacterStartWatchComplete();
  void OnNextRoundTriggeredComplete();
  void StartOutroFlow() { outroDelay->PerformDelayAction({this, &ZBRPinataPickController::RoundShown}); }
  void RoundShown(IDelayElement&) { OnOutroComplete(); }

  void NoteNextPick();
  void OnPickRevealSlammed();
  void OnPinataShakeSlammed();
  void OnCharacterWatchSlammed();
  void OnUnpickedRevealsSlammed();
  void OnFlagPresentationSlammed();

  int pickCount = -1;
  std::vector<Counted<BasicPickValue>> availablePinataFallPicks;
  std::vector<int> pickedPinataIndices;  // that have fallen, in order
  std::vector<bool> shakesToFall;        // two for each pick
  std::vector<ShakingPinata> pinatasToShake;
  int pickShakeIndex = -1;
  Ref<IPickButton> nextPick;  // that the player has tapped before its turn
  bool coinBonusComplete = false;
  bool nextRoundTriggered = false;
};

}  // namespace Games::ZmBrll_5R

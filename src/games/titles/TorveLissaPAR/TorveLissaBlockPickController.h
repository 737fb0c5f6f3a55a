#pragma once

#include "TorveLissaBlockPickButton.h"

namespace Games::TorveLissaPAR {

class TorveLissaDoorPickController;

// The player breaks some of the blocks that wall up a room. They open one after another; whoever taps faster lets them
// queue. Then he sees what he has missed, and unless this is the last room, the wall is gone and his keys fly up.
class TorveLissaBlockPickController : public PickControllerWithIdleButtonsBase<TorveLissaBlockPickValue> {
 public:
  void Describe(Fields& fields) override;

  void SetBlockPickContainer(const Ref<IPickButtonContainer>& container);
  Ref<IPickButtonContainer> GetBlockPickContainer() const { return pickButtons; }

  INetworkData PowerhitData() const override;
  bool HasRequiredData() const override;
  bool FinalPickSelected() const override;
  void Initialize() override;
  void HandleServerData(const INetworkData& round) override;
  void HandlePowerhitData(const INetworkData& record) override;
  void OnActivePowerhitLoad() override;
  void OnActivePowerhitControl() override;
  void Cleanup() override;

  float unpickedKeyRevealTiming = 0.5f;  // seconds between two keys that he has missed
  float waitBetweenUnpickedKeysCredits = 1;
  Ref<TorveLissaDoorPickController> doorPickController;
  Ref<SetableCondition> isFinalRoundCondition;
  Ref<Label> picksRemainingText;

 protected:
  void OnStarted() override { FindHelper(); }
  void OnIntroComplete() override;
  void EnterIdle() override;
  void PlayOutro() override;
  void OnPickSelected(IPickButton& pick) override;
  void OnPickButtonFlowComplete(IPickButton&) override {}
  void AssignPickValues() override;
  void CalculateWin() override {}  // the server says what it comes to
  Routine RevealUncpickedValues() override;

 private:
  using Block = TorveLissaBlockPickButton;

  Ref<TorveLissaBlockPickHelper> FindHelper();
  std::vector<Ref<Block>> Blocks() const;
  void TellPicksLeft();
  void PlayPickButtonReveal(const Ref<Block>& block);
  void OnPickRevealComplete();
  void PlayQueuedPickButtonReveal();
  void RevealOver() { PlayOutro(); }
  void OnUnpickedRevealSlammed();
  void PlayOutroStep();
  void StartBlockFadeOut(IDelayElement&);
  Routine WaitForBLockFadeOut(float waitTime);

  int currentMultiplier = 1;
  int totalPicks = 0;
  std::vector<Ref<Block>> queuedPicks;
  Ref<Block> currentPlayingButtonReveal;
  Ref<TorveLissaBlockPickHelper> blockHelper;
};

}  // namespace Games::TorveLissaPAR

#pragma once

#include "RespinController.h"
#include "games/core/dash/returns/LegacyDashDataUpdaters.h"
#include "games/core/media/HeldClips.h"
#include "games/core/wins/legacy/WinCycleController.h"

namespace Games::Shared {

// The lines of a respin are others than the usual ones. The frames are the same.
class RespinPaylineContainer : public LegacyPaylineContainer {
 public:
  void Describe(Fields& fields) override;

  bool ShowPayline(int paylineNumber, const std::vector<SymbolLocation>& winIndexes) override;
  bool ShowAllPaylines() override;
  bool HidePayline(int paylineNumber) override;
  bool HideAllPaylines(bool hideAllWinBoxes) override;
  Color GetPaylineColor(int paylineNumber) const override;

  Ref<RespinController> respinController;
  Ref<LegacyPaylineContainer> respinPaylineContainer;

 protected:
  void OnStarted() override;

 private:
  bool InRespin() const { return respinController->IsPlaying() && respinPaylineContainer; }
};

// The first line that a respin wins has a sound of its own.
class RespinWinCycleController : public WinCycleController {
 public:
  void Describe(Fields& fields) override;

  bool StartWinCycle() override;
  void StopWinCycle() override;

  Ref<RespinController> respinController;
  Ref<AudioClip> respinLineWinSound;

 protected:
  void OnEnabled() override { heldClips.Hold(respinLineWinSound); }
  void OnDisabled() override;

  virtual void PaylineContainer_PaylineShown(int paylineIndex);
  virtual void PaylineContainer_PaylineHidden(int paylineIndex);

 private:
  HeldClips heldClips;
  bool playSoundOnFirstPayline = false;
  int savedPaylineIndex = -1;
};

// A respin costs nothing, as the reply to the spin before it says, and adds to what that has won.
class RespinDashDataUpdater : public LegacyDashDataUpdater {
 public:
  void ForwardData(const INetworkData& resultData) override;

 protected:
  double WonInAll() const override;

 private:
  double wonSoFar = 0;
};

}  // namespace Games::Shared

#pragma once

#include <deque>
#include <optional>

#include "engine/Contains.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/steps/Step.h"

namespace Games::VantorLund {

using namespace Shared;

// Cells of the window, column by column: 0 to 2 stand in the first column, from the top, and 14 is the last cell of
// all.
using Cells = std::vector<int>;

// Knows who has the hiccups, and who therefore sings again:
//
//   { "OverlayLocations": [4, 7], "ReelsToSpin": [4, 7] }
//
// Each reply may announce one respin. They are played in that order. As a step it ends the one that is being played.
class VantorRespinDataForwarder : public Step, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& node) override;

  // A spin begins, and is the next respin, if there is one.
  void SetupForNextSpin();
  // The spin was refused: its respin is still to come.
  void SpinRefused();
  // Nothing when none waits.
  std::optional<Cells> CheckNextInQueue() const;
  bool ReelsInQueue() const { return !reelsToSpinQueue.empty(); }

  Cells OverlayLocations;  // the marked cells
  Cells ReelsToSpin;       // those of this respin; none in an ordinary free game
  Event<const Cells&> RespinOverlayDataReceived;
  Event<const Cells&, const Cells&> RespinNextSpinSetup;  // the marked cells, and those that will spin

 protected:
  void Perform() override { Finish(); }
  void Rest() override { ReelsToSpin.clear(); }

  virtual void InvokeOverlayDataReceived() { RespinOverlayDataReceived(OverlayLocations); }
  virtual void InvokeRespinNextSpinSetup() { RespinNextSpinSetup(OverlayLocations, ReelsToSpin); }

 private:
  std::deque<Cells> reelsToSpinQueue;
};

// Whether a cell is marked, or any.
class VantorOverlayConditional : public ConditionalBase {
 public:
  void Describe(Fields& fields) override { fields(NAMED(RespinDataForwarder, ReelIndex)); }

  Ref<VantorRespinDataForwarder> RespinDataForwarder;
  int ReelIndex = -1;  // any

 protected:
  void OnStarted() override;

 private:
  void RespinOverlayDataReceived(const Cells& marked);
};

}  // namespace Games::VantorLund

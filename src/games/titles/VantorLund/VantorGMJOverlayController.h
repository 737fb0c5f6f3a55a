#pragma once

#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotOverlayController.h"
#include "games/core/data/reels/ISymbolWindowForwarder.h"

namespace Games::VantorLund {

using namespace Shared;

// The marks of the shared jackpots, where each cell is a reel. The server names a column; its mark waits until the cell
// has landed on which it will lie.
class VantorGMJOverlayController : public LegacyGrommundJackpotOverlayController {
 public:
  void Describe(Fields& fields) override;

  int rowCount = 3;
  Ref<ISymbolWindowForwarder> symbolWindowForwarder;

 protected:
  void OnStarted() override;
  void OnReelBounceStarted(int cell) override;
  void OnReelSpinStarted() override { dataFromMachineInfo = false; }
  int ColumnOf(int cell) const override { return cell / rowCount; }
  // Of a game that opens: all its cells stand already.
  void ApplyOverlay(OverlayPlacement placement, int columnIndex, bool playSmarts) override;
  virtual void ApplyOverlay(OverlayPlacement placement, int columnIndex, int rowIndex, bool playSmarts);
  void ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) override;
  using LegacyGrommundJackpotOverlayController::GetSymbolMountPoint;
  Ref<SceneObject> GetSymbolMountPoint(int column, const std::string& symbolName, Ref<JackpotMark>& overlay) override;

 private:
  void OnSymbolWindowchanged(const SymbolNames& window, bool) { symbolWindow = window; }
  void OnFirstReelStarted();

  std::map<int, Ref<JackpotMark>> queuedOverlays;  // by column, once they have a place
};

}  // namespace Games::VantorLund

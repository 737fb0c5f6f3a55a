#pragma once

#include "VantorFreeGamesReelSceneController.h"
#include "VantorReel.h"
#include "games/core/reels/IndividualReelContainer.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"

namespace Games::VantorLund {

// The cells of the free games, each a reel. There are two sets of them: the grid, which spins as a whole, and those of
// the respins, which lie over it and of which only the marked ones spin.
class VantorRespinReelContainer : public IndividualReelContainer {
 public:
  void Describe(Fields& fields) override;

  void Spin() override;
  void SetReelStops(const std::vector<int>& stops) override;
  void PrepareSpin() override;
  // Shows or hides a cell of the respins, with all that belongs to it.
  void EnableReelParent(int reelIndex, bool enable);

  Ref<VantorRespinDataForwarder> respinDataForwarder;
  bool respinReelContainer = false;
  Ref<AudioClip> respinSubsymbolSmartSound;  // somebody has the hiccups
  Ref<VantorFreeGamesReelSceneController> reelSceneController;
  // For how many seconds the first cell of a respin turns, and after how many more each of the others lands. Below 0
  // the reels themselves say so.
  float firstCellTime = -1, nextCellTime = -1;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  void InvokeSlam(int reelIndex) override;
  void IndividualReelStartedHandler(int reelIndex) override;
  void IndividualReelStoppedHandler(int reelIndex) override;
  void StartNextReelTime(int stoppedReelIndex) override;

 private:
  const Cells& ReelsToSpin() const { return respinDataForwarder->ReelsToSpin; }
  void OnPowerhitDataRecieved(const CellStates& cells);

  int ClipId = -1;  // of the sound, while it is loaded
  bool allReelsSlammed = false;
  bool slammedSmartSoundPlayed = false;
};

// The last reply may have stopped only some of the cells.
class VantorRespinReelController : public ReelController {
 public:
  void Describe(Fields& fields) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<VantorRespinDataForwarder> respinDataForwarder;

 protected:
  // Where the reels stand before the first spin. Nothing when that doesn't matter.
  virtual std::optional<std::vector<int>> GetColdReelStops() const;
};

// In a win moves who is seen: where a cell sings again, not the one below.
class VantorRespinSymbolAnimationController : public SymbolAnimationController {
 public:
  void Describe(Fields& fields) override;

  Ref<VantorRespinReelContainer> respinReelContainer;
  int numberOfRows = 3;

 protected:
  Ref<Symbol> GetSymbol(const SymbolLocation& location) const override;
};

}  // namespace Games::VantorLund

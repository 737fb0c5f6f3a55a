#pragma once

#include "MassiveWaysSymbol.h"
#include "games/core/reels/Reel.h"

namespace Games::Shared {

// A reel that has another number of rows with each spin, in a window that stays as large as it is: with two rows its
// symbols are tall, with seven they are flat. The new ones come in from above while the old ones still scroll out.
// Between two spins some symbols may be taken away; those above fall down, and others come after them.
//
// It has more places for symbols than rows. Those that it doesn't need now are parked, switched off. It always turns
// downwards.
class MassiveWaysReel : public Reel {
 public:
  static constexpr int UNUSED_MOUNT_INDEX = -100;  // parked
  static constexpr int QUEUED_MOUNT_INDEX = -200;  // about to receive a symbol, above the others
  static constexpr int NOT_VISIBLE_MOUNT_COUNT = 2;

  void Describe(Fields& fields) override;

  // Says how large the window is, and shows so many rows at once.
  virtual void InitializeReelHeights(int newHeight, float windowHeight, float topPosition,
                                     int reelHeightForSpeedCalculation);
  // The rows with which this spin ends.
  virtual void SetNewReelHeights(int newHeight);

  // Takes these rows away, and lets fall what is above them. The window is the one that is there afterwards.
  virtual void PerformCascade(const std::vector<std::string>& newSymbolWindow, const std::vector<int>& removedSymbols,
                              float cascadeDuration, float cascadeDelayTime);
  // Everything lies where it falls to.
  void SlamCascade();

  // That of the last spin, until the next one has landed.
  int ReelHeight() const override { return previousReelHeight >= 1 ? previousReelHeight : visibleReelHeight; }
  float SpinSpeed() const override;
  float GetSpliceDuration() const override;
  std::vector<Ref<Symbol>> DisplayingSymbolsWithHalfStops() const override;
  // The offset counts from where the reel has landed, whatever has fallen since.
  void SnapSymbolWindow(const std::vector<std::string>& symbolWindow, int aboveReelStopOffset) override;

  void StartSpinProcess() override;
  void SetReelStop(int stopIndex) override;
  void CancelSpin() override;

  std::vector<Ref<Clip>> cascadeCompleteAnimations;  // how a symbol lands: on a reel with one row, with two, and so on
  // How long the last symbols take to come in, whatever their size, so that the reels land in an even beat. At 0 they
  // come in as fast as the others.
  float landingDuration = 0;

 protected:
  struct CascadePositionData {
    Ref<SceneObject> mountTransform;
    glm::vec3 startPosition, endPosition;
  };

  void OnCreated() override;
  void OnDisabled() override { SetFinalSymbolPositions(); }

  void InitializeMountPoints() override;
  void IncrementSymbolPositions() override;
  void AdjustInvalidMountPoints(const std::vector<MountedSymbol*>& mounts, const MountedSymbol* validMount) override;
  void SpawnSpinningSymbol(MountedSymbol& mount) override;
  using Reel::SpawnSymbol;
  void SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) override;
  void StartReelSplice() override;
  using Reel::SnapToStop;
  void SnapToStop(int stopIndex) override;
  virtual void SetReelsToFinalHeight(int reelHeight);
  virtual void SetFinalSymbolPositions();

  float RowCenter(int row, float size) const { return reelTopPosition - (static_cast<float>(row) + 0.5f) * size; }
  static bool IsInUse(const MountedSymbol& mount) { return mount.mountIndex > UNUSED_MOUNT_INDEX; }

  int remainingOldSizedSymbols = -1;  // that have yet to leave after a change; -1 when there was none
  int previousReelHeight = -1;        // while the reel turns
  float reelWindowHeight = 0;
  float reelTopPosition = 0;
  float newSymbolSize = 0;
  bool forceOldSymbolSize = false;  // until the first symbol of the new size has come in
  float defaultSpinSpeed = 0;       // units in a second, negative because they go down
  std::vector<CascadePositionData> cascadePositions;

 private:
  void Park(MountedSymbol& mount);
  // The first parked place, switched on; null when all are in use.
  MountedSymbol* TakeParked(int mountIndex);
  void PlaceRows(float size);
  void ShowByIndex(MountedSymbol& mount, int symbolReelStripIndex);
  void ShowByName(MountedSymbol& mount, const std::string& symbolName);
  float SpawnTrigger() const { return reelTopPosition - (forceOldSymbolSize ? symbolSize : newSymbolSize) / 2; }
  Routine Drop(float duration, float delay);
  void PlayLandingClip(const SceneObject& mount) const;

  float landingPace = 1;                // times as fast as the spin
  int landedStop = 0;                   // before anything has fallen
  std::vector<std::string> lastWindow;  // that the strip alone does not tell, because symbols have fallen
};

}  // namespace Games::Shared

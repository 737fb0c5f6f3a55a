#pragma once

#include "engine/input/IColliderHandler.h"
#include "games/core/reels/ReelBase.h"
#include "games/core/reels/symbols/SymbolPool.h"

namespace Games::Shared {

// A reel that a clip turns. The clip moves a ring of places through all their positions, one step after another and
// from its end to its start again. So its time says where the reel is on its strip, and its speed how fast it turns.
// The reel only hangs the right symbols on the places. Its container says when it starts and lands.
//
// Position 0 is the topmost, where symbols come in, and where the first place stands at the start of the clip.
class LegacyReel : public ReelBase, public virtual IColliderHandler {
 public:
  // What a container sets for each of its reels.
  struct SpinSettings {
    float startDelay = 0;  // after the reel before it
    float stopDelay = 0;
    Ref<Clip> spinAnimation;
    Ref<Clip> windAnimation;
    Ref<Clip> backwardsWindAnimation;
    Ref<Clip> bounceAnimation;
    Ref<Clip> backwardsBounceAnimation;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  // Gives the reel its strip and shows the stop. Without a strip it keeps the one it has.
  virtual void Initialize(SymbolPool& pool, int height, const std::vector<std::string>& newReelStrip,
                          int initialReelStop, float newStandardSpinSpeed, Shared::SpinDirection direction);
  void SetSpinSettings(const SpinSettings& settings);
  virtual void SetupSpinAnimation();

  // A spin: start, give the stop, land. It turns on until it is told to land.
  void Spin(float spinSpeed) { Spin(spinSpeed, spinDirection); }
  virtual void Spin(float spinSpeed, Shared::SpinDirection direction);
  void SetReelStop(int reelStop) override;
  virtual void SpinToStop();
  // Lands at once, or when it is told to and knows where.
  virtual void SlamToStop();
  void SpinForever(bool spinForever) override;
  void ModifySpinSpeed(float modifier, float modifiedBounceSpeed) override;
  void CancelSpin() override;
  // Forgets the spin, wherever the reel is.
  void ClearSpin();

  int ReelIndex() const override { return reelIndex; }
  int ReelHeight() const override { return reelHeight; }
  ReelState State() const override { return reelState; }
  // Also while its last symbols come in: it may still be held, and then turns on.
  bool IsSpinning() const override {
    return HasAny(reelState, ReelState::Spinning | ReelState::SpinForever | ReelState::Splicing);
  }
  bool KnowsItsStop() const { return spinStopSet; }
  Shared::SpinDirection SpinDirection() const override { return spinDirection; }
  void SetSpinDirection(Shared::SpinDirection direction) override { spinDirection = direction; }
  int MountPoints() const override { return static_cast<int>(symbolMountPoints.size()); }
  Ref<Symbol> GetSymbol(int row) const override;
  std::vector<Ref<Symbol>> DisplayingSymbols() const override;
  std::vector<Ref<Symbol>> DisplayingSymbolsWithHalfStops() const override;
  std::vector<std::string> ReelStopStrip() const;
  const std::vector<std::string>& ReelStrip() const { return reelStrip; }
  // These reels cannot: it only warns.
  void SnapSymbolWindow(const std::vector<std::string>& symbolWindow, int aboveReelStopOffset) override;

  void OnColliderDown() override;

  Event<int, bool> SpinForeverChanged;  // the reel, and whether it does

  int reelIndex = 0;
  std::vector<Ref<SceneObject>> symbolMountPoints;  // in the order of their positions at the start of the clip
  int symbolMountStopIndex = 0;                     // the position that shows the reel's place on the strip
  int reelOffset = 0;                               // how far below it the window begins
  bool allowSlamQueue = false;                      // a slam that comes before the stop is known is not forgotten
  bool PreventIndividualSlam = false;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;
  void SetState(ReelState state) override { reelState = state; }

  // Which flags mean what, for reels that know more states.
  virtual ReelState SpecialStates_DefaultState() const { return ReelState::Stopped; }
  virtual ReelState SpecialStates_CanSpinState() const { return ReelState::Stopped; }
  virtual ReelState SpecialStates_StoppingConditions() const { return ReelState::Stopped | ReelState::Bouncing; }
  virtual ReelState SpecialStates_DoneSpinningConditions() const {
    return SpecialStates_StoppingConditions() | ReelState::Splicing;
  }

  virtual void SetSlammingState();
  // Hangs the symbols on the places for where the clip is now.
  virtual void ApplyReelLocation(bool setReelSplice);
  virtual void SetupReelLocationParameters();
  virtual void FinalizeReelLocation();
  // False when it has its symbol already. So many of the final symbols have come in.
  virtual bool UpdateSymbolInstance(int mountIndex, int finalSymbols, int location, int position);
  virtual void SetReelSpliceStop(int location);
  void SetReelLocation();

  bool Forward() const { return spinDirection == Shared::SpinDirection::FORWARD; }
  const std::string& OnStrip(int index) const;
  // On the strip, the place that shows the stop.
  int AdjustedReelStop() const;
  // Whether it has its clip and places for symbols. Otherwise it stands still, and its spins end all the same.
  bool CanTurn() const { return spinAnimation && !symbolMountPoints.empty(); }

  Ref<ClipState> spinAnimation;
  ReelState reelState = ReelState::None;
  SpinSettings spinSettings;
  Ref<SymbolPool> symbolPool;
  std::vector<std::string> reelStrip;
  std::vector<Ref<Symbol>> reelSymbols;  // by place
  int reelHeight = 0;

  int reelStopIndex = -1;  // as the server counts
  // While the final symbols come in: what the ring will show, where and when it began, and what would have come before.
  std::vector<std::string> splicedReelSymbols;
  int reelSpliceStop = -1;
  double reelSpliceStartTime = -1;
  std::string firstSpliceSymbolSkipped;

 private:
  Routine Wind();
  Routine Bounce();
  void Land();
  void StopWindClip();
  Ref<Clip> WindClip() const { return Forward() ? spinSettings.windAnimation : spinSettings.backwardsWindAnimation; }
  void SetClipSpeed(float speed) const;
  void TakeAwaySymbol(int mountIndex);

  int Step() const { return Forward() ? 1 : -1; }
  int MountAt(int position, int steps) const;
  int FinalSymbols() const;

  Shared::SpinDirection spinDirection = Shared::SpinDirection::FORWARD;
  float standardSpinSpeed = 0;
  float lastSpinSpeed = 1;
  float bounceSpeedOverride = -1;

  bool spinStopSet = false;
  int travelledSteps = 0;
  int currentReelStop = -1;
};

}  // namespace Games::Shared

#pragma once

#include "JackpotMark.h"
#include "MarkData.h"
#include "games/bonuses/progressives/JackpotAvailability.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/reels/SpinMoments.h"
#include "games/core/rules/GameRulesController.h"

namespace Games::Shared {

// Lays the marks on the reels as those land, has them celebrate when they have won, and takes them away with the next
// spin. When the game opens, those of the last spin are back, in silence. They are dim as long as the bet is too low.
//
// Games derive their own from it, which lay marks elsewhere or make more of a win.
class JackpotMarkController : public Component, public virtual IAllDataForwardedListener {
 public:
  void Describe(Fields& fields) override;

  void AllDataForwarded(const std::string& command) override;
  // They have won.
  virtual void Play();
  virtual void Stop();
  virtual void StopLoopAnimations();
  // The mark that lies there for all to see.
  Ref<JackpotMark> GetOverlayOnReelIndex(int reelIndex) const;

  Ref<JackpotMarkData> dataForwarder;
  Ref<JackpotAvailability> availabilityMonitor;
  bool allowOverlaysOnGhosts = true;  // a place without a symbol will do, too

  Ref<IReelContainer> reelContainer;
  Ref<GameRulesController> gameRulesController;
  int lastEligibleIndexOverride = -1;  // no first mark from this reel on; -1: from the last one on

 protected:
  // Once the reels are known.
  void Listen();
  void OnDestroyed() override { RemoveRollupSounds(); }

  virtual void OnAvailabilityUpdated(bool available);
  virtual void OnReelBounceStarted(int reelIndex);
  virtual void OnReelSpinStarted();
  virtual void OnCabinetRollupComplete(bool interrupted) { RemoveRollupSounds(); }
  virtual void AddRollupSounds() = 0;
  virtual void RemoveRollupSounds() = 0;
  virtual void PlayVoiceOver() = 0;

  // An override may take another mark. Without one there is nothing to lay down.
  virtual void ApplyOverlay(OverlayPlacement placement, int reelIndex, bool playSmarts);
  virtual void ApplyOverlayPosition(OverlayPlacement placement, Ref<JackpotMark>& overlay) = 0;
  virtual void PlayOverlaySmartSound(Ref<JackpotMark>& overlay);
  virtual void PlayOverlaySmartAnimation(Ref<JackpotMark>& overlay) { overlay->PlaySmartAnimation(); }
  virtual Ref<JackpotMark> GetMatchingOverlay(int reelIndex);
  virtual bool IsFirstReel(int reelIndex) const;
  // Where marks lie is told by columns. Each may be made of several reels; -1 for one that never carries a mark.
  virtual int ColumnOf(int reelIndex) const { return reelIndex; }
  // All that there are, the one of level 0 among them.
  virtual std::vector<Ref<JackpotMark>> AllMarks() const = 0;
  void LieOn(const Ref<SceneObject>& place, OverlayPlacement placement, JackpotMark& overlay) const;
  bool Celebrates() const { return dataForwarder && dataForwarder->Win() && !dataFromMachineInfo; }

  std::vector<Ref<JackpotMark>> overlaysOnReels;
  bool dataFromMachineInfo = false;

 private:
  void ToldOfMarks() { isTold = true; }
  void BounceHandler(int reelIndex) { OnReelBounceStarted(reelIndex); }
  void ReelStartedHandler(int reelIndex);
  void SpinStartedHandler() { OnReelSpinStarted(); }
  void ReplyHandler();
  void AvailabilityHandler(bool available) { OnAvailabilityUpdated(available); }
  void RollupHandler(bool interrupted) { OnCabinetRollupComplete(interrupted); }
  void RulesOpenedHandler() { StopLoopAnimations(); }

  bool isTold = false;  // of marks, by the reply that is just coming
  const Owned<SpinMoments> spin = Make<SpinMoments>();
};

}  // namespace Games::Shared

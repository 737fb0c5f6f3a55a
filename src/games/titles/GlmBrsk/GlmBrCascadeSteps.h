#pragma once

#include "GlmBrOverlays.h"
#include "games/bonuses/cascades/CascadingWinController.h"
#include "games/core/media/sounds/AudioHolderSteps.h"
#include "games/core/steps/TimedStep.h"

// What the player sees and hears while the mountain comes down.
namespace Games::GlmBrsk {

// The coins, bells or stones that have won leap up, one after another.
class GlmBrDelayedPresentOverlayWins : public TimedStep, public virtual IManualUpdateWinsListener {
 public:
  enum class OverlayWinType { Bonus, Progressive, Credit };

  void Describe(Fields& fields) override;
  void UpdateWinsList(const WinList& newWins) override { winData = newWins; }

  Ref<GlmBrOverlayController> overlayController;
  Ref<WinsForwarder> winsForwarder;
  Ref<IReelContainer> reelContainer;
  // The first condition that passes says which kind of win is shown; when none does, any is.
  std::vector<Ref<IConditional>> overlayConditions;
  std::vector<OverlayWinType> overlayPriority = {OverlayWinType::Bonus, OverlayWinType::Progressive,
                                                 OverlayWinType::Credit};
  Ref<Clip> bounceAnimationClip;
  std::vector<Ref<AudioHolder>> audioHolders;  // for the first one, the second and so on; the last for all beyond
  float waitBetweenOverlayAnimations = 0;      // seconds

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  Counted<IWinData> WinToShow() const;
  Ref<ClipPlayer> PlayerAt(const SymbolLocation& location) const;

  WinList winData;
  Ref<ClipPlayer> currentOverlayPlayer;
};

// Symbols that are swept away leave a cloud of dust, of the size that they had.
class GlmBrRemoveCascadeSymbolsPresentation : public TimedStep {
 public:
  // On a reel with so many rows, from the top down.
  struct SymbolRemovalAnimationHolder {
    std::vector<Ref<ClipPlayer>> particleAnimations;
    void Describe(Fields& fields) { fields(NAMED(particleAnimations)); }
  };
  // With one row, with two, and so on.
  struct SymbolRemovalHolder {
    std::vector<SymbolRemovalAnimationHolder> animationHolders;
    void Describe(Fields& fields) { fields(NAMED(animationHolders)); }
  };

  void Describe(Fields& fields) override;

  Ref<CascadingWinController> cascadingWinController;
  std::vector<SymbolRemovalHolder> symbolRemovalHolders;  // reel by reel
  std::string animationName = "CR_ParticleBurst_";        // and the number of rows behind it

 protected:
  void Perform() override;
  Routine DelayForTime() override;
  void Rest() override;

 private:
  float Burst(size_t reel, size_t height, int row);

  std::vector<Ref<ClipPlayer>> playingAnimations;
};

// Each fall rumbles louder than the one before.
class GlmBrCascadingAudioPlayer : public DelayedPlayAudio {
 public:
  void Describe(Fields& fields) override;
  void Cleanup() override;
  void StopAllClips();

  Ref<CascadingWinController> cascadingWinController;
  std::vector<Ref<AudioHolder>> cascadingAudioHolders;  // the last one stands for all beyond

 protected:
  void Perform() override;

 private:
  bool SetupAudioClip();
};

}  // namespace Games::GlmBrsk

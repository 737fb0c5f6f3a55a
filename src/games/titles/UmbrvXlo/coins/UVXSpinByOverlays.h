#pragma once

#include "../UVXConstants.h"
#include "games/core/media/AudioHolder.h"

// Coins that ride past on the symbols while the reels turn. They promise what might have been, and never land; the
// server knows nothing of them.
namespace Games::UmbrvXlo {

using namespace Shared;

class UVXOverlayController;

// Decides where one rides past, and what it promises. Both sections share it.
class UVXSpinByOverlayLogicController : public Component {
 public:
  struct ProbabilityHolder {
    int weight = 0;
    std::string value;  // a coin's name, or "Progressive" for any of the jackpots
    void Describe(Fields& fields) { fields(NAMED(weight, value)); }
  };
  using Probabilities = std::vector<ProbabilityHolder>;

  // A slot is a reel: those of the zozidu come first.
  static int SlotOf(UVXConstants::ReelSection section, int reel) {
    return reel + (section == UVXConstants::ReelSection::DUVOD ? slots / 2 : 0);
  }

  void Describe(Fields& fields) override;

  // Whether one rides past on the symbol that has just come in: once a spin, with the reel's chance.
  bool ShowSpinByOverlay(int slot);
  // Never one that has landed in this spin.
  std::string GetSpinByOverlayName() const;
  // The reels have started.
  void ResetAllowSpinByOverlays();

  std::vector<Ref<UVXOverlayController>> overlayControllers;
  std::vector<int> spinByProbabilityChance;  // for each slot: one in so many symbols
  // The weights are thresholds: what is drawn, from 0 to their sum, takes the last one that it reaches.
  Probabilities OverlayNameWeights, ProgressiveTypeWeights;

 protected:
  void OnStarted() override;

  static std::string GetWeightedSelection(const Probabilities& list);

 private:
  static constexpr int slots = 8;
  void OnOverlayLanded(const std::string& overlayName);

  Probabilities AvailibleOverlays, AvailibleProgressives;  // in this spin
  std::array<bool, slots> allowSpinByOverlay{};
};

// The sparks and the sound with which one rides past.
class UVXSpinByOverlayParticleController : public Component {
 public:
  void Describe(Fields& fields) override;

  void PlayParticleAnimation(UVXConstants::ReelSection section, int reelIndex);
  void ResetAllAnimations();

  std::vector<Ref<ClipPlayer>> zoziduReelParticles, duvodReelParticles;
  Ref<Clip> ParticleAnimation, ResetParticleAnimation;
  Ref<AudioHolder> SpinByAudioClip;

 private:
  Routine WaitForAnimFinishThenPlayReset(Ref<ClipPlayer> particles, float timeToWait);
  void Reset(const Ref<ClipPlayer>& particles) const;
};

}  // namespace Games::UmbrvXlo

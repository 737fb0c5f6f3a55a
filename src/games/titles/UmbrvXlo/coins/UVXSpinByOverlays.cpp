/*
 * Draws whether a coin rides past on a reel and which name it bears, and plays the particles and
 * sound for it. The logic controller works on copies of the weighted lists, from which landed
 * coins are struck out until the next reset. The particle controller is independent of it and
 * returns a reel's particles to their reset clip once the animation's length has passed.
 */
#include "UVXSpinByOverlays.h"

#include <numeric>

#include "UVXOverlayController.h"

namespace Games::UmbrvXlo {

static const Registered<UVXSpinByOverlayLogicController> registeredUVXSpinByOverlayLogicController;
static const Registered<UVXSpinByOverlayParticleController> registeredUVXSpinByOverlayParticleController;

// Which coin, and where

void UVXSpinByOverlayLogicController::Describe(Fields& fields) {
  fields(NAMED(overlayControllers, spinByProbabilityChance, OverlayNameWeights, ProgressiveTypeWeights));
}

void UVXSpinByOverlayLogicController::OnStarted() {
  for (const auto& controller : overlayControllers) {
    if (controller) controller->OnOverlayLanded.Add(this, &UVXSpinByOverlayLogicController::OnOverlayLanded);
  }
}

// Needed before the first spin too: until then no slot is allowed a coin and both working lists
// are empty.
void UVXSpinByOverlayLogicController::ResetAllowSpinByOverlays() {
  allowSpinByOverlay.fill(true);
  AvailibleOverlays = OverlayNameWeights;
  AvailibleProgressives = ProgressiveTypeWeights;
}

bool UVXSpinByOverlayLogicController::ShowSpinByOverlay(int slot) {
  // A chance of 5 draws from 0 to 4, and only 0 hits. The list needs an entry for every slot, as
  // at() throws otherwise.
  const bool isDrawn = Random::Shared().Range(0, spinByProbabilityChance.at(slot)) == 0;
  // The permission is used up only by a hit; after a miss the next symbol may try again.
  return isDrawn && std::exchange(allowSpinByOverlay.at(slot), false);
}

std::string UVXSpinByOverlayLogicController::GetSpinByOverlayName() const {
  const std::string name = GetWeightedSelection(AvailibleOverlays);
  return name == "Progressive" ? GetWeightedSelection(AvailibleProgressives) : name;
}

std::string UVXSpinByOverlayLogicController::GetWeightedSelection(const Probabilities& list) {
  const int sum = std::accumulate(list.begin(), list.end(), 0,
                                  [](int total, const ProbabilityHolder& each) { return total + each.weight; });
  const int drawn = Random::Shared().Range(0, sum + 1);
  std::string selection;
  // The loop doesn't stop at a match, so the order of the list matters. With weights 10, 20 and
  // 30, a draw of 25 takes the second and 60 the third, while 5 reaches none and gives an empty
  // name.
  for (const ProbabilityHolder& each : list) {
    if (each.weight <= drawn) selection = each.value;
  }
  return selection;
}

void UVXSpinByOverlayLogicController::OnOverlayLanded(const std::string& overlayName) {
  // A jackpot's own name stands in the second list, so both are searched.
  for (Probabilities* const list : {&AvailibleOverlays, &AvailibleProgressives}) {
    const auto found = std::ranges::find(*list, overlayName, &ProbabilityHolder::value);
    if (found != list->end()) list->erase(found);
  }
}

// The sparks

void UVXSpinByOverlayParticleController::Describe(Fields& fields) {
  fields(NAMED(zoziduReelParticles, duvodReelParticles, ParticleAnimation, ResetParticleAnimation, SpinByAudioClip));
}

void UVXSpinByOverlayParticleController::PlayParticleAnimation(UVXConstants::ReelSection section, int reelIndex) {
  const auto& reels = section == UVXConstants::ReelSection::ZOZIDU ? zoziduReelParticles : duvodReelParticles;
  // The sound comes first and plays even if the reel has no particles.
  if (SpinByAudioClip) SpinByAudioClip->Play();
  const Ref<ClipPlayer> particles = reels.at(reelIndex);
  if (!particles || !ParticleAnimation) return;
  particles->Play(ParticleAnimation->name);
  StartRoutine(WaitForAnimFinishThenPlayReset(particles, ParticleAnimation->length));
}

// The particles are taken by value, because the routine goes on after its caller has returned.
Routine UVXSpinByOverlayParticleController::WaitForAnimFinishThenPlayReset(Ref<ClipPlayer> particles,
                                                                           float timeToWait) {
  co_await Seconds(timeToWait);
  Reset(particles);
}

void UVXSpinByOverlayParticleController::ResetAllAnimations() {
  for (const auto& particles : zoziduReelParticles) Reset(particles);
  for (const auto& particles : duvodReelParticles) Reset(particles);
}

void UVXSpinByOverlayParticleController::Reset(const Ref<ClipPlayer>& particles) const {
  if (particles && ResetParticleAnimation) particles->Play(ResetParticleAnimation->name);
}

}  // namespace Games::UmbrvXlo

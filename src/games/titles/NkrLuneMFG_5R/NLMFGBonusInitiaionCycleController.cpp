#include "NLMFGBonusInitiaionCycleController.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::NkrLuneMFG_5R {

static const Registered<NLMFGBonusInitiaionCycleController> registeredNLMFGBonusInitiaionCycleController;
static const Registered<NLMFGDelayedAppendMultiplierX> registeredNLMFGDelayedAppendMultiplierX;

void NLMFGBonusInitiaionCycleController::Describe(Fields& fields) {
  fields(NAMED(conditional43, drumAnimation, screenShake, drumParticles, freeGamesValue, drumSound8, drumSound10,
               drumSound15));
}

const char* NLMFGBonusInitiaionCycleController::DrumClip() const {
  return conditional43.Passes() ? "FreeGames_Counter_Bounce" : "FreeGames_Counter_Bounce_Wide";
}

// It goes on by itself, so nobody has to wait.
void NLMFGBonusInitiaionCycleController::Display(const Counted<IWinData>& win,
                                                 const WinCyclePresentationCallback& complete) {
  if (drumAnimation) drumAnimation->Play(DrumClip());
  for (const auto& particles : drumParticles) {
    if (!particles) continue;
    particles->Owner().SetActive(true);
    particles->Play();
  }
  if (screenShake) screenShake->Play("ScreenShake");
  const size_t scatters = win->SymbolLocations.size();
  const char* const games = scatters == 5 ? "15" : scatters == 4 ? "10" : scatters == 3 ? "8" : nullptr;
  if (games) {
    if (const auto& sound = scatters == 5 ? drumSound15 : scatters == 4 ? drumSound10 : drumSound8) {
      sound->PerformDelayAction({});
    }
    if (freeGamesValue) {
      freeGamesValue->text = games;
      freeGamesValue->Owner().SetActive(true);
    }
  }
  complete(*this, win);
}

void NLMFGBonusInitiaionCycleController::Stop(const Counted<IWinData>&) {
  for (const auto& particles : drumParticles) {
    if (particles) particles->Pause();
  }
  for (const auto& sound : {drumSound8, drumSound10, drumSound15}) {
    if (sound) sound->InterruptReset(true);
  }
  if (screenShake) screenShake->Play("ScreenShake_Reset");
  AnimationExtensions::SampleAnimationWithoutPlaying(drumAnimation, DrumClip(), 0);
}

void NLMFGDelayedAppendMultiplierX::Perform() {
  if (multiplierText) multiplierText->text += "x";
  Finish();
}

}  // namespace Games::NkrLuneMFG_5R

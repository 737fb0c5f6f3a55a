/*
 * Plays one blossom's flight to a cell with a clip chosen by reel and row, and reports its stages
 * as events. FloatToLocation starts the clip and a routine that waits for its end, performs the
 * landing and fires LandStarted, then ReadyToSwap after a further wait; FloatComplete comes from
 * the landing step itself. While currentFloatClip holds a clip the blossom counts as busy, and
 * both the landing and a slam clear it.
 */
#include "FloatingWildController.h"

#include <fmt/format.h>

#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/CallStack.h"
#include "platform/Log.h"

namespace Games::YorrinDl_5R {

using namespace AnimationExtensions;

static const Registered<FloatingWildController> registeredFloatingWildController;

static constexpr int rows = 3;

void FloatingWildController::Describe(Fields& fields) {
  fields(NAMED(floatAnimation, multiplierFallAnimation, multiplierLandAnimation, onSlam, non43Condtiion, floatClips,
               waitTimeForSwapWild));
}

void FloatingWildController::UpdateCurrentFloatClip(int reel, int row) {
  // Reel 2, row 1 is cell 7. A cell outside the list gets empty timings, and the null clip then
  // tells the callers that there is no way.
  const auto cell = static_cast<size_t>(reel * rows + row);
  const bool isThere = reel >= 0 && row >= 0 && row < rows && cell < floatClips.size();
  const FloatAnimationTimings timings = isThere ? floatClips[cell] : FloatAnimationTimings();
  currentFloatClip = {timings.clip, non43Condtiion.Passes() ? timings.wideTiming : 0};
}

bool FloatingWildController::FloatToLocation(int reel, int row) {
  if (currentFloatClip.first) return true;
  multiplierFallAnimation->PerformDelayAction({});
  UpdateCurrentFloatClip(reel, row);
  const auto [clip, startTime] = currentFloatClip;
  if (!clip) ReportMissingClip(reel, row);
  if (!Running() || !EnsureClip(floatAnimation, clip)) {
    currentFloatClip = {};
    return false;
  }
  StopRoutines();  // the last one may still wait for its swap
  floatAnimation->State(clip->name)->time = startTime;
  floatAnimation->Play(clip->name);
  // A clip that starts later also ends sooner: 3 seconds begun at 1 leave 2 to wait.
  StartRoutine(WaitForFloat(clip->length - startTime));
  return true;
}

void FloatingWildController::ReportMissingClip(int reel, int row) const {
  const SceneObject* top = &Owner();
  while (top->Parent()) top = top->Parent();
  Platform::Log::Error(
      fmt::format("Yorrin Dell - Floating wild clip not found. Parent Object - {}. Using 4:3 - {}. Reel - {}. Row - {}"
                  "\n\nStackTrace: {}",
                  top->name, non43Condtiion.Passes() ? "False" : "True", reel, row, Platform::CallStack()));
}

Routine FloatingWildController::WaitForFloat(float animationDuration) {
  co_await Seconds(animationDuration);
  // The landing step and the wait below run side by side, so FloatComplete may fire before
  // ReadyToSwap if the step is short. Listeners must cope with both orders.
  multiplierLandAnimation->PerformDelayAction({this, &FloatingWildController::LandAnimationFinished});
  FireLandStarted();
  co_await Seconds(waitTimeForSwapWild);
  FireReadyToSwap();
}

void FloatingWildController::LandAnimationFinished(IDelayElement&) {
  // Cleared before the event, because a listener may send this same blossom off again at once, and
  // FloatToLocation would take a set clip for a running flight.
  currentFloatClip = {};
  FloatComplete();
}

void FloatingWildController::SnapToLocation(int reel, int row) {
  // Chosen anew so that Slam has a clip to work with even if no flight was under way.
  UpdateCurrentFloatClip(reel, row);
  Slam();
}

void FloatingWildController::Slam() {
  StopRoutines();
  multiplierLandAnimation->InterruptReset(false);
  const auto clip = std::exchange(currentFloatClip, {}).first;
  // Without a flight there is nothing to slam, and onSlam stays silent.
  if (!clip) return;
  if (EnsureClip(floatAnimation, clip)) SampleAnimationWithoutPlaying(floatAnimation, clip);
  onSlam->PerformDelayAction({});
}

void FloatingWildController::ResetFloatAnimation() {
  // The first frame of the first cell's clip serves as the resting pose for all cells.
  if (floatClips.empty() || !EnsureClip(floatAnimation, floatClips.front().clip)) return;
  floatAnimation->Stop();
  SampleAnimationWithoutPlaying(floatAnimation, floatClips.front().clip, 0);
}

}  // namespace Games::YorrinDl_5R

/*
 * Swaps the animator's controller to suit the shape of the screen: OnCreated sorts the records
 * once by ratio, and Apply, run again at each change of the rect, relies on that order.
 */
#include "AspectRatioAnimatorAdjuster.h"

namespace Foundation {

static const Registered<AspectRatioAnimatorAdjuster> registeredAspectRatioAnimatorAdjuster;

void AspectRatioAnimatorAdjuster::AspectRatioAnimator::Describe(Fields& fields) {
  fields("AspectRatio", aspectRatio);
  fields("Animator", animator);
}

void AspectRatioAnimatorAdjuster::OnCreated() {
  std::stable_sort(aspectRatioAnimators.begin(), aspectRatioAnimators.end(), [](const auto& one, const auto& other) {
    return one.CalculatedAspectRatio() < other.CalculatedAspectRatio();
  });
  Apply();
}

// The widest record also serves the screens that are wider still.
void AspectRatioAnimatorAdjuster::Apply() {
  if (!animator || aspectRatioAnimators.empty()) return;
  const float screen = Screen::AspectRatio() - 0.0001f;  // 1024 by 768 is 4:3, however it is rounded
  const auto fits = [screen](const AspectRatioAnimator& each) { return each.CalculatedAspectRatio() >= screen; };
  // With records for 4:3 and 16:9, a 16:10 screen gets 16:9, the first that is not narrower.
  auto picked = std::find_if(aspectRatioAnimators.begin(), aspectRatioAnimators.end(), fits);
  if (picked == aspectRatioAnimators.end()) --picked;
  if (animator->Controller() == picked->animator) return;
  // Read before the swap, so that the new controller can take up the state of the same name at the
  // same point.
  const Animator::StateInfo state = animator->CurrentState();
  animator->SetController(picked->animator);
  animator->Play(state.name, state.normalizedTime);
  animator->Advance(Clock::FrameTime());
}

}  // namespace Foundation

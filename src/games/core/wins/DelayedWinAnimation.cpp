#include "DelayedWinAnimation.h"

namespace Games::Shared {

static const Registered<DelayedWinAnimation> registeredDelayedWinAnimation;

void DelayedWinAnimation::Describe(Fields& fields) {
  DelayedAnimation::Describe(fields);
  fields(NAMED(outroClip, winsForwarder, winType, winName));
}

void DelayedWinAnimation::OnCreated() {
  if (EnsureAnimationPresent()) {
    introClip = animationClip;
    introAnimationName = animationClip->name;
  }
  animationClip = outroClip;
  animationClipName.clear();
  if (EnsureAnimationPresent()) outroAnimationName = animationClipName;
  SetAnimation({});
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &DelayedWinAnimation::ProcessWins);
}

void DelayedWinAnimation::SetAnimation(std::optional<bool> useIntroClip) {
  animationClip = !useIntroClip ? nullptr : *useIntroClip ? introClip : outroClip;
  animationClipName = !useIntroClip ? "" : *useIntroClip ? introAnimationName : outroAnimationName;
  SetAnimationPresent(!animationClipName.empty());
}

void DelayedWinAnimation::ProcessWins(const WinList& winList) {
  const auto isMeant = [this](const auto& win) { return win->WinType == winType && win->WinName == winName; };
  if (std::none_of(winList.begin(), winList.end(), isMeant)) {
    SetAnimation({});
  } else if (!introAnimationName.empty()) {
    SetAnimation(true);
  } else if (!outroAnimationName.empty()) {
    SetAnimation(false);
  }
}

void DelayedWinAnimation::InterruptReset(bool callDelayFinished) {
  DelayedAnimation::InterruptReset(callDelayFinished);
  if (!AnimationPresent()) return;
  const bool wasIntro = !introAnimationName.empty() && animationClipName == introAnimationName;
  SetAnimation(wasIntro ? std::optional(false) : std::nullopt);
}

}  // namespace Games::Shared

/*
 * Shows the level that opens something, and plays the lock's shaking and opening. The opening ends
 * in UnlockAnimationComplete, registered by name in Describe, which switches the lock off.
 */
#include "LockIcon.h"

namespace Vorq::Casino {

static const Registered<LockIcon> registeredLockIcon;

void LockIcon::Describe(Fields& fields) {
  fields(NAMED(animator, levelField, tooltipField, tooltip, levelTooltipText));
  fields("AudioLocked", audioLocked.clip);
  fields("UnlockAnimationComplete", &LockIcon::UnlockAnimationComplete);
}

void LockIcon::SetLevel(const std::string& level) {
  if (levelField) levelField->text = level;
  if (!tooltipField || levelTooltipText.empty()) return;
  // Works on a copy, so the token is still there for the next level.
  std::string text = levelTooltipText;
  if (const size_t token = text.find("%DT%"); token != std::string::npos) text.replace(token, 4, level);
  tooltipField->text = text;
}

void LockIcon::PlayLockedAnimation() {
  audioLocked.Play();
  if (animator) animator->Play("Shake");
  if (tooltip) tooltip->Show(true);
}

void LockIcon::PlayUnlockAnimation() {
  if (animator) {
    animator->Play("Unlock");
  } else {
    // Without an animator the lock vanishes at once.
    UnlockAnimationComplete();
  }
}

}  // namespace Vorq::Casino

/*
 * Shows the state of one buoy: its outlines, its clips, and its value in one of two displays. A
 * picked buoy has the rolling meter, any other the dim label, and Picked() decides anew at each
 * call. Setting a value does not make it visible; DisplayValue() does that, and Cleanup() hides
 * both displays and goes back to the idle clip.
 */
#include "BuoyBonusBuoy.h"

#include "engine/scenes/Switch.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SkelliMore {

using Integration::NumberAbbreviationUtility;

static const Registered<BuoyBonusBuoy> registeredBuoyBonusBuoy;

void BuoyBonusBuoy::Describe(Fields& fields) {
  fields(NAMED(pickButton, animation, outline, pulldownOutline, displayValue, dimDisplayValue, idleClip, dimClip,
               pullDownClip, silhouetteClip, mask, RollupDelay));
}

void BuoyBonusBuoy::OnCreated() {
  // Play() starts clips by name, so the player has to know all of them beforehand.
  for (const Ref<Clip>& clip : {idleClip, dimClip, pullDownClip, silhouetteClip}) {
    AnimationExtensions::EnsureClip(animation, clip);
  }
}

void BuoyBonusBuoy::EnableOutline(bool enable) {
  Switch(outline, enable);
  Switch(pulldownOutline, enable);
}

void BuoyBonusBuoy::UpdateValue(std::int64_t value) {
  // Only the meter is told. The dim label gets its text from SetTotalValue().
  if (displayValue) displayValue->ChangeValue(value);
}

void BuoyBonusBuoy::SetTotalValue(std::int64_t totalValue) {
  if (Picked()) {
    if (displayValue) displayValue->SetValue(totalValue);
  } else if (dimDisplayValue) {
    dimDisplayValue->text = ShortCoins(totalValue);
  }
}

void BuoyBonusBuoy::DisplayValue() {
  // The pick has to be settled before SetTotalValue() is called, or the value goes to the display
  // that is hidden here.
  if (displayValue) displayValue->Owner().SetActive(Picked());
  if (dimDisplayValue) dimDisplayValue->Owner().SetActive(!Picked());
  Switch(mask, true);
}

void BuoyBonusBuoy::Play(const Ref<Clip>& clip) {
  if (animation && clip) animation->Play(clip->name);
}

float BuoyBonusBuoy::PlayAnimation(BuoyAnimationClipType clipType, bool snap) {
  switch (clipType) {
    case BuoyAnimationClipType::Idle:
      Play(idleClip);
      break;
    case BuoyAnimationClipType::Dim: {
      // It goes on bobbing where it was.
      const auto idle = animation && idleClip ? animation->State(idleClip->name) : nullptr;
      // Read before the dim clip starts, as that may end the idle one. If idle is 1.3 seconds in,
      // dim begins at 1.3; if idle isn't playing, at 0.
      const double time = idle && idle->IsPlaying() ? idle->time : 0;
      Play(dimClip);
      if (const auto dim = animation && dimClip ? animation->State(dimClip->name) : nullptr) dim->time = time;
      break;
    }
    case BuoyAnimationClipType::PullDown:
      if (snap) {
        // Takes on the pose without playing, and the 0 returned below tells the caller that there
        // is nothing to wait for.
        AnimationExtensions::SampleAnimationWithoutPlaying(animation, pullDownClip);
        break;
      }
      Play(pullDownClip);
      // The one case with a time to wait. Without a clip it is 0, and the caller can go on at
      // once.
      return pullDownClip ? pullDownClip->length : 0;
    case BuoyAnimationClipType::Silhouette:
      Play(silhouetteClip);
      break;
  }
  return 0;
}

void BuoyBonusBuoy::Cleanup() {
  Switch(outline, false);
  Switch(mask, false);
  PlayAnimation(BuoyAnimationClipType::Idle, false);
  if (displayValue) {
    // Set back while the buoy is put away, so that the meter doesn't show the old catch when it
    // appears again.
    displayValue->SetValue(0);
    displayValue->Owner().SetActive(false);
  }
  if (dimDisplayValue) dimDisplayValue->Owner().SetActive(false);
}

}  // namespace Games::SkelliMore

#include "LockIcon.h"

namespace Vorq::Casino {

static const Registered<LockIcon> registeredLockIcon;

void LockIcon::Describe(Fields& fields) {
  fields(NAMED(animator));
  fields("AudioLocked", audioLocked.clip);
  fields("Tooltip, TooltipField, LevelField, VipIcon", tooltip, tooltipField, levelField, vipIcon);
  fields("LevelLock, ShowLevelTooltip, LevelTooltipText", level.view, level.showsTooltip, level.tooltipText);
  fields("VipLevelLock, ShowVipLevelTooltip, VipLevelTooltipText", vipLevel.view, vipLevel.showsTooltip,
         vipLevel.tooltipText);
  fields("UnlockAnimationComplete", &LockIcon::UnlockAnimationComplete);
}

void LockIcon::SetLockType(LockType type) {
  lockType = type;
  if (level.view) level.view->SetActive(type == LockType::Level);
  if (vipLevel.view) vipLevel.view->SetActive(type == LockType::VipLevel);
}

void LockIcon::SetLevel(const std::string& text) {
  const std::string& tooltipText = CurrentKind().tooltipText;
  const std::string name = text == "BlackDiamond" ? "Black Diamond" : text;  // as players read it
  if (tooltipField && !tooltipText.empty()) tooltipField->text = ReplaceAll(tooltipText, "%DT%", name);
  if (lockType == LockType::VipLevel) {
    if (vipIcon) vipIcon->SetVipLevel(text);
  } else if (levelField) {
    levelField->text = text;
  }
}

void LockIcon::Play(const char* animation) {
  animator->Play(animation);
  animator->Advance(Clock::FrameTime());
}

void LockIcon::PlayLockedAnimation() {
  audioLocked.Play();
  if (animator) Play("Shake");
  if (tooltip && CurrentKind().showsTooltip) tooltip->Show(true);
}

void LockIcon::PlayUnlockAnimation() {
  if (animator) {
    Play("Unlock");
  } else {
    UnlockAnimationComplete();
  }
}

}  // namespace Vorq::Casino

/*
 * Shows a tile as open, locked or closed for a while, according to the State in its record.
 * ResetState does the work whenever a record is set or the tile is enabled, and ShowUnlocking
 * wraps it to add the opening of the lock.
 */
#include "LockableItem.h"

namespace Vorq::Casino {

void LockableItem::Part::Show(SceneObject& below, bool shown) {
  // Hiding a part that was never shown creates nothing.
  if (shown && !object && prefab) object = &prefab->Copy(below);
  if (object) object->SetActive(shown);
}

void LockableItem::Describe(Fields& fields) {
  CarouselItem::Describe(fields);
  fields("StateAnimator, LockIconContainer, LockIconPrefab, UnderMaintenanceIconPrefab", stateAnimator,
         lockIconContainer, lockIcon.prefab, underMaintenanceIcon.prefab);
  // as the games of a tournament are written
  fields.Formerly("stateAnimator", stateAnimator);
  fields.Formerly("iconContainer", lockIconContainer);
  fields.Formerly("lockIconPrefab", lockIcon.prefab);
  fields.Formerly("underMaintenanceIconPrefab", underMaintenanceIcon.prefab);
}

void LockableItem::ScaleMarks(float scale) const {
  for (const Part* const mark : {&lockIcon, &underMaintenanceIcon}) {
    // Marks not yet made are skipped, and do not get the scale later by themselves.
    if (mark->object) mark->object->localScale = {scale, scale, 1};
  }
}

void LockableItem::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  CarouselItem::SetDataModel(dataModel);
  ResetState();
}

void LockableItem::OnEnabled() {
  CarouselItem::OnEnabled();
  // ResetState skips the animator while the tile is not running, so the state is played when it is
  // enabled again.
  if (CarouselItemData()) ResetState();
}

void LockableItem::ResetState() {
  const auto record = Record();
  if (!record) return;
  const bool isLocked = record->State == CarouselLockableItemData::StateLocked;
  const bool isClosed = record->State == CarouselLockableItemData::StateUnderMaintenance;
  if (stateAnimator && Running()) stateAnimator->Play(isClosed ? "Disabled" : "Enabled");
  underMaintenanceIcon.Show(Owner(), isClosed);
  lockIcon.Show(LockPlace(), isLocked);
  const auto lock = isLocked ? Lock() : nullptr;
  if (!lock) return;
  // A record with a VipLevel shows that in place of its UnlockLevel.
  const bool isForVips = !record->VipLevel.empty();
  lock->SetLockType(isForVips ? LockIcon::LockType::VipLevel : LockIcon::LockType::Level);
  lock->SetLevel(isForVips ? record->VipLevel : std::to_string(record->UnlockLevel));
}

void LockableItem::ShowUnlocking() {
  const auto lock = Lock();
  // Has to be read before ResetState, which hides the lock of an opened record.
  const bool wasLocked = lock && lock->Owner().Active();
  ResetState();
  if (!wasLocked || lock->Owner().Active()) return;
  // Brought back for the animation, at whose end the lock switches itself off.
  lockIcon.Show(LockPlace(), true);
  lock->PlayUnlockAnimation();
}

// A locked tile answers with its lock. Who hears of the tap knows that it is locked.
bool LockableItem::OnItemClick() {
  const auto record = Record();
  if (!record || record->State != CarouselLockableItemData::StateLocked) return CarouselItem::OnItemClick();
  if (const auto lock = Lock()) lock->PlayLockedAnimation();
  SendClick();
  // True lets the list report the selection of a locked tile too.
  return true;
}

}  // namespace Vorq::Casino

#pragma once

#include "CarouselItem.h"
#include "casino/icons/LockIcon.h"

namespace Vorq::Casino {

// A tile that opens when the player has come far enough, and may be closed for a while.
class LockableItem : public CarouselItem {
 public:
  void Describe(Fields& fields) override;

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override;
  bool OnItemClick() override;

  // Shows what the tile's record says.
  virtual void ResetState();
  // The same, and the lock springs open when the record is no longer locked.
  void ShowUnlocking();

 protected:
  // A part that most tiles never need. It is made from its template when it is first shown.
  struct Part {
    Ref<SceneObject> prefab, object;
    void Show(SceneObject& below, bool shown);
  };

  void OnEnabled() override;
  // The lock, and what says that it is closed for a while.
  void ScaleMarks(float scale) const;
  // Below which the lock stands.
  SceneObject& LockPlace() const { return lockIconContainer ? *lockIconContainer : Owner(); }

 private:
  Counted<CarouselLockableItemData> Record() const { return CarouselItemData().As<CarouselLockableItemData>(); }
  Ref<LockIcon> Lock() const { return lockIcon.object ? lockIcon.object->Get<LockIcon>() : nullptr; }

  Ref<Animator> stateAnimator;
  Ref<SceneObject> lockIconContainer;
  Part lockIcon, underMaintenanceIcon;
};

}  // namespace Vorq::Casino

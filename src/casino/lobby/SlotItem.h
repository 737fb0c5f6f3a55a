#pragma once

#include "CarouselItem.h"
#include "casino/icons/LockIcon.h"

namespace Vorq::Casino {

// The tile of a game. It shows whether the game can be played, what is special about it, and how it is loaded.
class SlotItem final : public CarouselItem {
 public:
  void Describe(Fields& fields) override;

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override;
  bool OnItemClick() override;

  // Shows the state, and notes it in the tile's record.
  void SetState(const std::string& state);
  void ResetState();
  void Unlock();
  // Opens a game that this player has reached.
  void Unlock(int userLevel);
  void ShowLoadingAnimation();
  void FinalizeLoadingAnimation();

 protected:
  void OnEnabled() override;
  bool ReactsToPointer() const override;

 private:
  // A part that most tiles never need. It is made from its template when it is first shown.
  struct Part {
    Ref<SceneObject> prefab, object;
    void Show(SceneObject& below, bool shown);
  };

  Counted<CarouselSlotItemData> Game() const { return CarouselItemData().As<CarouselSlotItemData>(); }
  Part* BorderOf(const CarouselSlotItemData& game);
  void ShowBorder();
  void ShowSash();

  Ref<Animator> stateAnimator;
  Part lockIcon, underMaintenanceIcon;
  Part featuredGameBorder, lastPlayedBorder, newGameBorder, openToAllBorder;
  Ref<SceneObject> downloadStateIcon, loadingAnimation;
  Ref<SceneObject> earlyAccessIcon, newGameIcon, openToAllIcon;
};

// One tile with several games, each in a place of its own.
class SlotItemCollection final : public CarouselItem {
 public:
  void Describe(Fields& fields) override;
  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override;
  void Activate() override;
  void Deactivate() override;
  // Taps land on the games.
  bool OnItemClick() override { return false; }

 private:
  std::vector<Ref<SceneObject>> containers;
};

}  // namespace Vorq::Casino

#pragma once

#include "LockableItem.h"

namespace Vorq::Casino {

// The tile of a game. It shows whether the game can be played, what is special about it, and how it is loaded.
class SlotItem final : public LockableItem {
 public:
  void Describe(Fields& fields) override;

  void ResetState() override;
  void ShowLoadingAnimation();
  void FinalizeLoadingAnimation();

 protected:
  bool ReactsToPointer() const override;

 private:
  Counted<CarouselSlotItemData> Game() const { return CarouselItemData().As<CarouselSlotItemData>(); }
  Part* BorderOf(const CarouselSlotItemData& game);
  void ShowBorder();
  void ShowSash();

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

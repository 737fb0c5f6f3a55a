#pragma once

#include "LockableItem.h"
#include "casino/services/proxies/IntegratedAdsUtils.h"
#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// On the tile of a locked game: an advert opens it. Afterwards it shows for how long.
class WatchAdIcon final : public Component {
 public:
  // The first button below it, and "Content_Timer" with its clock.
  void FindParts();
  void Offer();
  void CountDown(std::int64_t end);

  Ref<Foundation::AnalyticButton> button;

 private:
  Ref<SceneObject> timer;
};

// The tile of a game. It shows whether the game can be played, what is special about it, and how it is loaded.
class SlotItem : public LockableItem {
 public:
  void Describe(Fields& fields) override;

  void ResetState() override;
  void ShowLoadingAnimation();
  void FinalizeLoadingAnimation();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  bool ReactsToPointer() const override;

  Part specialAccessBorder, watchAdIcon;

 private:
  // Which advert would open the game.
  AdType AdvertType() const { return Game()->VipLevel.empty() ? AdType::GameUnlock : AdType::GameEarlyAccess; }
  void ShowAdvert();
  void WatchAdHandler(Foundation::IAnalyticButton&);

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

#pragma once

#include "CardCollectThumbnails.h"
#include "casino/menus/ScrollingMenu.h"
#include "casino/texts/CountdownClock.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// The page of an album: its sets in a row, what it is worth, and how long it lasts.
class CardCollectPopupAlbum final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetData(const CardCollectAlbumData& album);
  const CardCollectAlbumData& Data() const { return data; }
  void SetActivePromotion(std::optional<CardCollectPromoType> type, std::optional<std::int64_t> end);

  Event<int /*setIndex*/> SetSelectedEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void ShowPrize();
  void ShowSet(const CardCollectAlbumSetData& cardSet);
  void SetClickHandler(Foundation::IAnalyticButton& button);

  Ref<SceneObject> albumCompleteTooltipActiveState, albumCompleteTooltipArchivedState, setContainer;
  Ref<CountdownClock> expirationClock, promoClock;
  Ref<NotificationCount> collectCount;
  Ref<HorizontalScrollingMenu> setMenu;
  KeptState prizeState, promoState;
  Ref<Foundation::TextFieldWrapper> coinAwardText;

  CardCollectAlbumData data;
  std::string promotion;                            // its name, empty without one
  std::vector<Ref<CardCollectSetThumbnail>> tiles;  // by the index of the set
};

}  // namespace Vorq::Casino

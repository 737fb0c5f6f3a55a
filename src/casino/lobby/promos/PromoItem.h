#pragma once

#include "casino/lobby/CarouselItem.h"
#include "casino/texts/CountdownClock.h"

namespace Vorq::Casino {

// A tile that advertises something. It takes turns with others on one place of the lobby, and its template has the
// states "Show", "Hide" and "Idle" for that. What it says may run out.
class PromoItem : public CarouselItem {
 public:
  void Describe(Fields& fields) override;

  void SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) override;
  float DisplayTime() const { return displayTime; }  // in seconds, until the next one has its turn
  // In milliseconds of the server's clock.
  void UpdateExpirationTime(std::int64_t expirationTime);

  void Idle();
  void Show();
  void Hide();
  // While the tile comes or goes, a tap selects nothing.
  bool OnItemClick() override;

  Event<PromoItem&> PromoTimeExpiredEvent;
  Event<PromoItem&> ShowAnimationCompleteEvent;

 protected:
  Counted<CarouselPromoItemData> Promo() const { return CarouselItemData().As<CarouselPromoItemData>(); }
  // That of the tile's record.
  INetworkData ServerData() const { return CarouselItemData()->Data; }

  Ref<CountdownClock> timerClock;

 private:
  void Play(const char* state);
  void ShowAnimationComplete();
  void HideAnimationComplete();
  void TimeExpiredHandler() { PromoTimeExpiredEvent(*this); }

  Ref<Animator> componentAnimator;
  Ref<Foundation::TextFieldWrapper> promoText;
  std::string initialPromoString;  // "%DT%" in it stands for the server's words
  float displayTime = 3;
  bool animating = false;
};

// Shows whether a promotion that the player takes part in runs already.
class PromoTimedActivatedItem final : public PromoItem {
 public:
  void Describe(Fields& fields) override;
  // It need not have an end.
  void UpdateValues(bool isActive, std::optional<std::int64_t> expirationTime);

 protected:
  void OnEnabled() override;

 private:
  Ref<Animator> stateAnimator;
  std::string animationToPlay = "Deactivated";
};

}  // namespace Vorq::Casino

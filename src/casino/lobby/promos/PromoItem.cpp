/*
 * Runs the life of a promotion's tile: it fills in words and clock from the record, plays the
 * states in which the tile comes, rests and goes, and tells listeners when it has come or its time
 * is up. Show and Hide set the animating flag, and the completion handlers, bound by name in
 * Describe, clear it. The timed variant adds a second animator for being active or not.
 */
#include "PromoItem.h"

#include "casino/texts/FilledText.h"

namespace Vorq::Casino {

static const Registered<PromoItem> registeredPromoItem;
static const Registered<PromoTimedActivatedItem> registeredPromoTimedActivatedItem;

void PromoItem::Describe(Fields& fields) {
  CarouselItem::Describe(fields);
  fields("ComponentAnimator, PromoText, TimerClock", componentAnimator, promoText, timerClock);
  fields("InitialPromoString", initialPromoString);
  fields(NAMED(displayTime));
  fields("ShowAnimationComplete", &PromoItem::ShowAnimationComplete);
  fields("HideAnimationComplete", &PromoItem::HideAnimationComplete);
}

void PromoItem::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  CarouselItem::SetDataModel(dataModel);
  const auto promo = Promo();
  if (!promo) return;
  // Without a template text the field shows the server's words alone. With "Win %DT%", the words
  // "500" become "Win 500".
  if (initialPromoString.empty()) initialPromoString = "%DT%";
  if (!promo->PromoText.empty()) Write(promoText, initialPromoString, promo->PromoText);
  if (promo->ExpiryTime) UpdateExpirationTime(*promo->ExpiryTime);
}

void PromoItem::UpdateExpirationTime(std::int64_t expirationTime) {
  if (!timerClock) return;
  timerClock->TimeExpiredEvent.AddUnique(this, &PromoItem::TimeExpiredHandler);
  CountDown(timerClock, expirationTime);
}

void PromoItem::Play(const char* state) {
  // HideAnimationComplete may have switched the object off, so it must be on again before Running
  // is asked.
  Owner().SetActive(true);
  if (!componentAnimator || !Running()) return;
  componentAnimator->Play(state);
  componentAnimator->Evaluate();
}

void PromoItem::Idle() {
  animating = false;
  Play("Idle");
}

void PromoItem::Show() {
  animating = true;
  Play("Show");
}

void PromoItem::Hide() {
  animating = true;
  Play("Hide");
}

void PromoItem::ShowAnimationComplete() {
  animating = false;
  ShowAnimationCompleteEvent(*this);
}

void PromoItem::HideAnimationComplete() {
  animating = false;
  // Waits for the end of the animation; done in Hide, it would cut the animation off.
  Owner().SetActive(false);
}

bool PromoItem::OnItemClick() { return CarouselItem::OnItemClick() && !animating; }

void PromoTimedActivatedItem::Describe(Fields& fields) {
  PromoItem::Describe(fields);
  fields(NAMED(stateAnimator));
}

void PromoTimedActivatedItem::UpdateValues(bool isActive, std::optional<std::int64_t> expirationTime) {
  // Remembered even if nothing can play yet, because OnEnabled starts the state from here.
  animationToPlay = isActive ? "Activated" : "Deactivated";
  if (expirationTime) UpdateExpirationTime(*expirationTime);
  if (stateAnimator && Running()) stateAnimator->Play(animationToPlay);
}

void PromoTimedActivatedItem::OnEnabled() {
  PromoItem::OnEnabled();
  if (stateAnimator) stateAnimator->Play(animationToPlay);
}

}  // namespace Vorq::Casino

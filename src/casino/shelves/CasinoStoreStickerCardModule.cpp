#include "CasinoStoreStickerCardModule.h"

#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

static const Registered<CasinoStoreStickerCardModule> registeredCasinoStoreStickerCardModule;

void CasinoStoreStickerCardModule::Describe(Fields& fields) {
  fields(NAMED(countdownClock, countdownClockContainer, highlightAnimation, tooltip, tooltipText));
  fields(NAMED(checkProgressText, fourStickersRemainingText, threeStickersRemainingText, twoStickersRemainingText));
  fields(NAMED(oneStickersRemainingText, timeExpiringText, lastChanceText, expiredText));
}

// The clock runs while there is something to fill up.
void CasinoStoreStickerCardModule::SetData(const StickerCardData& data) {
  stickerCardData = data;
  if (!countdownClock) return;
  countdownClock->SetExpirationTime(data.ExpirationTime);
  const bool isRunning = data.StickerCount > 0 && data.StickerCount < data.RequiredStickersToComplete;
  if (isRunning && data.ExpirationTime > 0) countdownClock->StartCountdown();
}

void CasinoStoreStickerCardModule::ShowHighlightAnimation(bool show) {
  if (highlightAnimation) highlightAnimation->SetActive(show);
}

const std::string& CasinoStoreStickerCardModule::ChooseText(bool& hasClock) const {
  constexpr std::int64_t fiveMinutes = 300'000, threeDays = 259'200'000;
  const std::string* const few[] = {&oneStickersRemainingText, &twoStickersRemainingText, &threeStickersRemainingText,
                                    &fourStickersRemainingText};
  const std::int64_t timeLeft = stickerCardData.ExpirationTime - ICasinoModel::Instance()->ServerTime();
  hasClock = stickerCardData.ExpirationTime > 0;  // not every card has an end
  if (hasClock && timeLeft < fiveMinutes) return lastChanceText;
  if (hasClock && timeLeft < threeDays) return timeExpiringText;
  const int missing = stickerCardData.RequiredStickersToComplete - stickerCardData.StickerCount;
  if (missing >= 1 && missing <= 4) return *few[missing - 1];
  hasClock = false;
  return checkProgressText;
}

void CasinoStoreStickerCardModule::ShowTooltip() {
  const bool hasBegun = stickerCardData.StickerCount > 0;
  bool hasClock = false;
  const std::string& text = hasBegun ? ChooseText(hasClock) : expiredText;
  if (hasBegun) ShowHighlightAnimation(true);
  if (countdownClockContainer) countdownClockContainer->SetActive(hasClock);
  if (tooltipText) tooltipText->SetText(text);
  if (tooltip) tooltip->Show();
}

}  // namespace Vorq::Casino

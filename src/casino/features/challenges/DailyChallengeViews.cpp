#include "DailyChallengeViews.h"

#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/views/Switch.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;
using Integration::AssetData;
using Integration::ICasinoAssetBundleManager;

static const Registered<DailyChallengeItem> registeredDailyChallengeItem;
static const Registered<DailyChallengeStreak> registeredDailyChallengeStreak;
static const Registered<DailyChallengesProgressChest> registeredDailyChallengesProgressChest;
static const Registered<DailyChallengesProgressCompleteMessage> registeredDailyChallengesProgressCompleteMessage;

// One challenge

void DailyChallengeItem::Describe(Fields& fields) {
  fields("Animator, CollectButton, CoinAmountText, DescriptionText", animator, collectButton, coinAmountText,
         descriptionText);
  fields("IconContainer, PlayButton, PlayButtonContainer, PlayButtonLoader", iconContainer, playButton,
         playButtonContainer, playButtonLoader);
  fields("VisitButton, VisitButtonContainer, VisitButtonLoader", visitButton, visitButtonContainer, visitButtonLoader);
  fields("SkipButton, SkipAmountText, WatchAdButton, WatchAdContainer", skipButton, skipAmountText, watchAdButton,
         watchAdContainer);
  fields("ProgressBar, ProgressText", progressBar, progressText);
  fields("EnableCollectButton", &DailyChallengeItem::EnableCollectButton);
}

void DailyChallengeItem::OnCreated() {
  const auto listen = [this](const Ref<Foundation::AnalyticButton>& button,
                             void (DailyChallengeItem::*handler)(Button&)) {
    if (button) button->ClickEvent.Add(this, handler);
  };
  listen(collectButton, &DailyChallengeItem::CollectHandler);
  listen(playButton, &DailyChallengeItem::PlayHandler);
  listen(visitButton, &DailyChallengeItem::VisitHandler);
  listen(skipButton, &DailyChallengeItem::SkipHandler);
  listen(watchAdButton, &DailyChallengeItem::WatchAdHandler);
  if (const auto adverts = IIntegratedAdsProxy::Instance()) {
    adverts->AdAvailabilityChanged.Add(this, &DailyChallengeItem::OnAdAvailabilityChanged);
  }
}

void DailyChallengeItem::OnEnabled() {
  shownStatus.reset();  // an animator that was switched off has forgotten it
  if (std::exchange(initialized, true)) PlayStatus();
}

void DailyChallengeItem::Init(const DailyChallenge& challenge, int index) {
  dailyChallengeIndex = index;
  Owner().SetActive(true);
  UpdateView(challenge);
}

void DailyChallengeItem::UpdateView(const DailyChallenge& challenge) {
  dailyChallenge = challenge;
  initialized = true;
  PlayStatus();
  if (coinAmountText) coinAmountText->SetText(challenge.CoinAmount);
  if (descriptionText) descriptionText->SetText(challenge.Description);
  ShowIcon();
  if (skipAmountText && challenge.SkipProduct) skipAmountText->SetText(challenge.SkipProduct->Price);
  if (skipButton) skipButton->SetActive(challenge.SkipProduct && !challenge.Completed);
  Switch(playButtonContainer, !challenge.GameId.empty() && !challenge.Completed);
  Switch(visitButtonContainer, challenge.LocationToVisit != DailyChallengeVisitLocation::None && !challenge.Completed);
  if (progressBar) progressBar->fillAmount = challenge.PercentCompleted;
  if (progressText) progressText->SetText(challenge.Progress);
}

void DailyChallengeItem::ShowIcon() {
  if (!iconContainer) return;
  if (icon) icon->Destroy();
  const auto bundles = ICasinoAssetBundleManager::Instance();
  for (const AssetData& view : {dailyChallenge.Icon, AssetData{"casino_dailychallenges", "Icon_TaskBet"}}) {
    const auto picture = bundles->LoadPrefabFromBundle(view);
    if (!picture) continue;
    icon = &picture->Copy(*iconContainer);
    return;
  }
}

void DailyChallengeItem::PlayStatus() {
  using enum DailyChallengeStatus;
  dailyChallengeStatus = !dailyChallenge.Completed  ? InProgress
                         : dailyChallenge.Collected ? Collected
                                                    : CollectAvailable;
  EnableCollectButton(dailyChallengeStatus == CollectAvailable);
  OnAdAvailabilityChanged();
  if (!Running() || !animator || std::exchange(shownStatus, dailyChallengeStatus) == dailyChallengeStatus) return;
  animator->Play(std::string(EnumNames<DailyChallengeStatus>()[static_cast<size_t>(dailyChallengeStatus)]));
  animator->Evaluate();
}

void DailyChallengeItem::EnableCollectButton(bool enable) { Allow(collectButton, enable); }

void DailyChallengeItem::OnAdAvailabilityChanged() {
  const bool isOffered = dailyChallenge.AdWatch && dailyChallengeStatus == DailyChallengeStatus::InProgress;
  Switch(watchAdContainer, isOffered && IIntegratedAdsProxy::Offers(AdType::DailyChallenge));
}

void DailyChallengeItem::CollectHandler(Button&) { OnCollect(std::string(DailyChallengeId()), *this); }

void DailyChallengeItem::PlayHandler(Button&) {
  if (!OnPlayGame) return;
  playButton->Disable();
  Switch(playButtonLoader, true);
  OnPlayGame(std::string(dailyChallenge.GameId));
}

void DailyChallengeItem::VisitHandler(Button&) {
  if (dailyChallenge.LocationToVisit == DailyChallengeVisitLocation::None || !OnVisitLocation) return;
  visitButton->Disable();
  Switch(visitButtonLoader, true);
  OnVisitLocation(dailyChallenge.LocationToVisit);
}

void DailyChallengeItem::SkipHandler(Button&) {
  if (dailyChallenge.SkipProduct) SkipChallenge(ProductData(*dailyChallenge.SkipProduct), *this);
}

void DailyChallengeItem::WatchAdHandler(Button&) {
  IIntegratedAdsProxy::Instance()->ShowRewardAd(AdType::DailyChallenge);
}

// The days in a row

void DailyChallengeStreak::Describe(Fields& fields) {
  fields("InfoButton, Location, StreakCountText, TooltipText", infoButton, location, streakCountText, tooltipText);
  fields("StreakDefaultContainer, StreakDefaultDefaultContainer, StreakDefaultSecuredContainer", streakDefaultContainer,
         streakDefaultDefaultContainer, streakDefaultSecuredContainer);
  fields("StreakOnFireContainer, StreakOnFireDefaultContainer, StreakOnFireSecuredContainer", streakOnFireContainer,
         streakOnFireDefaultContainer, streakOnFireSecuredContainer);
  auto& [one, two, three, four, five, six, seven, eight, nine] = tooltips;
  fields("Tooltip1, Tooltip2, Tooltip3, Tooltip4, Tooltip5, Tooltip6, Tooltip7, Tooltip8, Tooltip9", one, two, three,
         four, five, six, seven, eight, nine);
}

void DailyChallengeStreak::OnCreated() {
  if (infoButton) infoButton->ClickEvent.Add(this, &DailyChallengeStreak::InfoHandler);
}

static std::string PluralOf(int count) { return count == 1 ? "" : "s"; }

void DailyChallengeStreak::SetData(const IDailyChallengesModel& model) {
  set = model.Set();
  const int streak = set.StreakCount;
  if (streakCountText) {
    streakCountText->SetText("%DT%", std::to_string(streak), true);
    streakCountText->SetText("%DT2%", PluralOf(streak));
  }
  for (const auto& text : tooltipText) {
    if (!text) continue;
    text->SetText("%DT%", std::to_string(streak), true);
    text->SetText("%DT2%", PluralOf(streak));
    text->SetText("%DT3%", std::to_string(set.Size()));
    text->SetText("%DT4%", std::to_string(set.RemainingExtraChallenges));
    text->SetText("%DT5%", PluralOf(set.Size()));
    text->SetText("%DT6%", PluralOf(set.RemainingExtraChallenges));
    text->SetText("%DT7%", std::to_string(set.TotalChallengesCompleted));
    text->SetText("%DT8%", PluralOf(set.TotalChallengesCompleted));
  }
  SetLocation(model.StreakLocation());
  Switch(streakDefaultContainer, !set.HotStreak);
  Switch(streakOnFireContainer, set.HotStreak);
  for (const auto& container : {streakDefaultDefaultContainer, streakOnFireDefaultContainer}) {
    Switch(container, !set.IsAdditional());
  }
  for (const auto& container : {streakDefaultSecuredContainer, streakOnFireSecuredContainer}) {
    Switch(container, set.IsAdditional());
  }
}

// By place: without a streak, with one, and on fire.
void DailyChallengeStreak::SetLocation(DailyChallengeStreakLocation newLocation) {
  static constexpr size_t places[][3] = {{5, 5, 5}, {0, 1, 2}, {3, 3, 4}, {6, 7, 8}};
  location = newLocation;
  currentTooltip = tooltips[places[static_cast<size_t>(location)][set.HotStreak ? 2 : set.StreakCount < 1 ? 0 : 1]];
}

void DailyChallengeStreak::ShowTooltip() {
  if (currentTooltip && Running()) currentTooltip->Show(true);
}

void DailyChallengeStreak::InfoHandler(IAnalyticButton&) {
  if (currentTooltip && !currentTooltip->ShownOrShowing()) currentTooltip->Show(true);
}

// Chest and message

static void CountDownTo(const Ref<CountdownClock>& clock, std::int64_t time) {
  if (clock && clock->ExpirationTime() != time) CountDown(clock, time);
}

void DailyChallengesProgressChest::Describe(Fields& fields) {
  fields("ChestAnimator, CountdownClock, TallyMeter", chestAnimator, countdownClock, tallyMeter);
  fields(NAMED(stars, wonStars, hint));
}

void DailyChallengesProgressChest::PlayChestAnimation(const std::string& stateName) {
  if (!Running() || !chestAnimator) return;
  chestAnimator->Play(stateName);
  chestAnimator->Evaluate();
}

void DailyChallengesProgressChest::ShowHint(bool show) {
  if (!hint) return;
  hint->SetActive(show);
  Switch(tallyMeter, !show);
}

void DailyChallengesProgressChest::SetBalance(std::int64_t coinAmount) {
  ShowHint(false);
  if (tallyMeter) tallyMeter->SetBalance(coinAmount, true, true);
}

void DailyChallengesProgressChest::SetCollected(int challenges, int ofAll) {
  const auto light = [](const auto& row, int count) {
    for (size_t i = 0; i < row.size(); ++i) Switch(row[i], static_cast<int>(i) < count);
  };
  light(stars, ofAll);
  light(wonStars, challenges);
  ShowHint(challenges < ofAll);
  if (std::exchange(collected, challenges) != challenges) ShowCollected();
}

void DailyChallengesProgressChest::SetExpirationTime(std::int64_t expiryTime) {
  CountDownTo(countdownClock, expiryTime);
}

void DailyChallengesProgressCompleteMessage::Describe(Fields& fields) {
  fields("CountdownClock, CompletedMessage, NotFinishedMessage, OkButton", countdownClock, completedMessage,
         notFinishedMessage, okButton);
}

void DailyChallengesProgressCompleteMessage::OnCreated() {
  if (okButton) okButton->ClickEvent.Add(this, &DailyChallengesProgressCompleteMessage::OkHandler);
}

void DailyChallengesProgressCompleteMessage::SetExpirationTime(std::int64_t expiryTime) {
  CountDownTo(countdownClock, expiryTime);
}

void DailyChallengesProgressCompleteMessage::ShowCompleteMessage(bool collected) {
  Switch(completedMessage, collected);
  Switch(notFinishedMessage, !collected);
}

void DailyChallengesProgressCompleteMessage::OkHandler(IAnalyticButton&) {
  if (std::exchange(isOkEnabled, false)) OnOk();
}

}  // namespace Vorq::Casino

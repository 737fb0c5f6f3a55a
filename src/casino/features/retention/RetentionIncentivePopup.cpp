#include "RetentionIncentivePopup.h"

#include "base/commands/rewards/Retention.h"
#include "casino/features/Feature.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/CollectRewardRequest.h"

namespace Vorq::Casino {

static const Registered<RetentionIncentivePrizeAnimator> registeredRetentionIncentivePrizeAnimator;
static const Registered<RetentionIncentivePopup> registeredRetentionIncentivePopup;

// The days

void RetentionIncentivePrizeAnimator::Describe(Fields& fields) {
  fields("PrizesAnimator", prizesAnimator);
  fields("ShowRotatingMessages", &RetentionIncentivePrizeAnimator::ShowRotatingMessages);
  fields("DisablePrizesAnimator", &RetentionIncentivePrizeAnimator::DisablePrizesAnimator);
}

void RetentionIncentivePrizeAnimator::Play(const std::string& stateName) {
  prizesAnimator->SwitchOn(true);
  animationToPlay = stateName;
  WaitIfNeeded();
}

void RetentionIncentivePrizeAnimator::WaitIfNeeded() {
  waiting.Stop();
  if (prizesAnimator && prizesAnimator->Running() && !animationToPlay.empty()) {
    prizesAnimator->Play(std::exchange(animationToPlay, ""));
  } else if (Running() && !animationToPlay.empty()) {
    waiting = StartRoutine(PlayWhenSeen());
  }
}

Routine RetentionIncentivePrizeAnimator::PlayWhenSeen() {
  do {
    co_await EndOfFrame();
  } while (!prizesAnimator->Running());
  prizesAnimator->Play(std::exchange(animationToPlay, ""));
}

// The popup

void RetentionIncentivePopup::Describe(Fields& fields) {
  PopupCTAComponent::Describe(fields);
  fields("Days, BigPrizeMessages, TomorrowRewardMessage", days, bigPrizeMessages, tomorrowRewardMessage);
  fields("CollectButton, FastForwardButton, PrizesAnimator, RotatingMessageAnimator", collectButton, fastForwardButton,
         prizesAnimator, rotatingMessageAnimator);
  fields("WelcomeContainer, WelcomeBackContainer", welcomeContainer, welcomeBackContainer);
}

void RetentionIncentivePopup::OnCreated() {
  if (collectButton) collectButton->ClickEvent.Add(this, &RetentionIncentivePopup::CollectClickHandler);
  if (fastForwardButton) fastForwardButton->ClickEvent.Add(this, &RetentionIncentivePopup::FastForwardClickHandler);
  if (prizesAnimator) {
    prizesAnimator->ShowRotatingMessagesEvent.Add(this, &RetentionIncentivePopup::ShowRotatingMessages);
  }
  PopupCTAComponent::OnCreated();
}

void RetentionIncentivePopup::SetData(const IRetentionIncentiveModel& model) {
  consecutiveDays = model.ConsecutiveDays();
  if (const auto analytic = CloseAnalytic()) analytic->parameters.Value = std::to_string(consecutiveDays);
  const bool isFirstVisit = model.IsNewPlayer() && consecutiveDays == 1;
  if (welcomeContainer) welcomeContainer->SetActive(isFirstVisit);
  if (welcomeBackContainer) welcomeBackContainer->SetActive(!isFirstVisit);

  const std::vector<PlayerReward> rewards = model.PlayerRewards();
  for (size_t i = 0; i < std::min(days.size(), rewards.size()); ++i) days[i]->SetRewards(rewards[i]);
  if (rewards.size() == 7) {
    for (const auto& message : bigPrizeMessages) message->SetRewards(rewards.back());
  }
  const auto tomorrow = static_cast<size_t>(consecutiveDays);
  if (tomorrowRewardMessage && tomorrow < rewards.size()) tomorrowRewardMessage->SetRewards(rewards[tomorrow]);
}

void RetentionIncentivePopup::ComponentShown() {
  PopupCTAComponent::ComponentShown();
  if (consecutiveDays < 1) return Hide();  // its days got lost on the way, and there is nothing to collect
  intro.Stop();
  if (!prizesAnimationPlayed) intro = StartRoutine(PlayIntro());
}

Routine RetentionIncentivePopup::PlayIntro() {
  while (!prizesAnimationPlayed) {
    co_await EndOfFrame();
    PlayPrizesAnimation(DayAnimationState::Show);
  }
}

void RetentionIncentivePopup::PlayPrizesAnimation(DayAnimationState state) {
  if (!Running() || consecutiveDays < 1 || std::exchange(prizesAnimationPlayed, true)) return;
  PlayDay(state == DayAnimationState::Show ? "Show" : "FastForward");
}

void RetentionIncentivePopup::PlayDay(const char* state) {
  if (prizesAnimator) prizesAnimator->Play("Day" + std::to_string(consecutiveDays) + "_" + state);
}

void RetentionIncentivePopup::ShowRotatingMessages() {
  if (!rotatingMessageAnimator) return;
  rotatingMessageAnimator->Play(consecutiveDays == 7 ? "Day7" : consecutiveDays == 6 ? "Day6" : "Day1To5");
}

void RetentionIncentivePopup::CollectClickHandler(Foundation::IAnalyticButton&) {
  collectButton->Disable();
  if (welcomeContainer) welcomeContainer->SetActive(false);
  if (welcomeBackContainer) welcomeBackContainer->SetActive(false);
  PlayDay("Collect");
  CollectRewards();
}

void RetentionIncentivePopup::FastForwardClickHandler(Foundation::IAnalyticButton&) {
  prizesAnimationPlayed = false;
  PlayPrizesAnimation(DayAnimationState::FastForward);
}

void RetentionIncentivePopup::GoToNextDay() {
  if (collectButton) collectButton->SetActive(false);
  if (CTAButton) CTAButton->SetActive(true);
  if (consecutiveDays <= 6) return PlayDay("End");
  if (CTAButton) PopupCTAComponent::CTAClickHandler(*CTAButton);
}

// Collects, and shows over the calendar what that has brought.
class RetentionIncentivePoupupController final : public CTAPopupController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    CTAPopupController::Init(popupComponent, rootLevelPopup, eventData);
    calendar = popupComponent.As<RetentionIncentivePopup>();
    if (!calendar) return;
    view = eventData->AssetData();
    calendar->CollectRewards.Add(this, &RetentionIncentivePoupupController::CollectRewards);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &RetentionIncentivePoupupController::RefusedHandler);
    if (!Model()) return;
    calendar->SetData(*Model());
    shownDay = Model()->ConsecutiveDays();
    Model()->DataUpdateEvent.Add(this, &RetentionIncentivePoupupController::DayHandler);
    // The controller goes before the popup does. Another day may have begun meanwhile, whose calendar needs its model.
    calendar->ComponentHiddenEvent.Add(
        {Model().As<DataUpdateModel>().Get(), [day = shownDay](Foundation::IVisualComponent&) {
           if (Model() && Model()->ConsecutiveDays() == day) Model()->CheckIfPromotionEnded();
         }});
    Model()->CollectRewardEvent.Add(this, &RetentionIncentivePoupupController::CollectRewardHandler);
  }

 protected:
  std::vector<std::string> EventsProcessedAsChildPopups() const override {
    return {ServerCommands::TriggerAwardSequencePresentationEvent};
  }
  void ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& shown) override {
    CTAPopupController::ChildEventPopupQueueExhausted(shown);
    if (calendar && isCollected) calendar->GoToNextDay();
  }

 private:
  static Ref<IRetentionIncentiveModel> Model() { return ICasinoModel::Instance()->RetentionIncentiveModel(); }

  // Another day may have begun meanwhile, and its calendar may wait. It would have nothing more to give.
  void CollectRewards() {
    isAsked = true;
    ICasinoModel::Instance()->EventQueueModel()->RemoveEventsOfType(ServerCommands::TriggerRetentionIncentivePopup);
    Integration::INetworkManager::Send(Integration::CollectRewardRequest(RewardedActionType::Retention));
  }
  // At midnight another present takes the place of the one that it shows. It comes with a calendar of its own, unless
  // the server has opened this one for it before it told of the day.
  void DayHandler() {
    if (isAsked || Model()->ConsecutiveDays() == shownDay) return;
    calendar->Hide();
    const char* const next = ServerCommands::TriggerRetentionIncentivePopup;
    const bool isQueued = ICasinoModel::Instance()->EventQueueModel()->CheckEventQueueForType(next);
    if (!isQueued) Queue(MakeCounted<LaunchPopupEvent>(next, view));
  }
  // Nobody has to stay here.
  void RefusedHandler(const INetworkData& message) {
    if (isAsked && TextOf(message["command"]) == ServerCommands::CollectReward) calendar->GoToNextDay();
  }
  void CollectRewardHandler() {
    if (!isAsked) return;  // it is for a present that the player has closed before
    isCollected = true;
    const bool isMoreToSee = CheckForAndShowNextQueuedEvent();
    if (!isMoreToSee && !OverlayContainer()) calendar->GoToNextDay();
  }

  Ref<RetentionIncentivePopup> calendar;
  std::optional<Integration::AssetData> view;
  int shownDay = 0;
  bool isAsked = false, isCollected = false;
};
static const PopupControllerFor<RetentionIncentivePoupupController> controller(
    PopupLayerComponentType::RetentionIncentive);

// The same calendar to look at.
static const PopupContent<> look(PopupLayerComponentType::RetentionIncentiveInfo, [](PopupCTAComponent& popup) {
  const auto model = ICasinoModel::Instance()->RetentionIncentiveModel();
  const auto calendar = dynamic_cast<RetentionIncentivePopup*>(&popup);
  if (model && calendar) calendar->SetData(*model);
});
static const PopupRoute close(PopupLayerComponentType::RetentionIncentiveInfo, [](CasinoHub&) {});

}  // namespace Vorq::Casino

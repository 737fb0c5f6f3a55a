#include "casino/features/Feature.h"
#include "casino/icons/NotificationCount.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// How far the player is with one set of challenges.
class DailyChallengesWidgetPage final : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(tooltip, tooltipMessage, tooltipCountdown, completedCheckMark, notificationCount));
    fields(NAMED(stateAnimator, countdownClocks));
  }

  bool HasTooltip() const { return bool(tooltip); }
  bool TooltipShowing() const { return tooltip && tooltip->ShownOrShowing(); }
  void ShowTooltip(const std::string& message, bool showCountdown) {
    if (tooltipMessage) tooltipMessage->SetText(message);
    if (tooltipCountdown) tooltipCountdown->SetActive(showCountdown);
    if (tooltip) tooltip->Show(true);
  }
  void HideTooltip() {
    if (tooltip && tooltip->ShownOrShowing()) tooltip->Hide();
  }

  void Show(const IDailyChallengesModel& model) {
    if (completedCheckMark) completedCheckMark->SetActive(model.Completed() && model.Collected());
    if (notificationCount)
      notificationCount->SetCount(model.DailyChallengesCompleted() - model.DailyChallengesCollected());
    for (const auto& clock : countdownClocks) {
      if (!model.ExpiryTime()) break;
      clock->SetExpirationTime(*model.ExpiryTime());
      clock->StartCountdown();
    }
    static constexpr const char* states[] = {"State_Active", "State_CollectAvailable", "State_Complete"};
    if (stateAnimator) stateAnimator->Play(states[static_cast<int>(model.State())]);
  }

  Event<> TooltipHiddenEvent;

 protected:
  void OnCreated() override {
    if (!tooltip) return;
    tooltip->SetActive(false);
    tooltip->ComponentHiddenEvent.Add(this, &DailyChallengesWidgetPage::TooltipHiddenHandler);
  }

 private:
  void TooltipHiddenHandler(Foundation::IVisualComponent&) { TooltipHiddenEvent(); }

  Ref<Foundation::SelfClosingAnimatedComponent> tooltip;
  Ref<Foundation::TextFieldWrapper> tooltipMessage;
  Ref<SceneObject> tooltipCountdown, completedCheckMark;
  Ref<NotificationCount> notificationCount;
  Ref<Animator> stateAnimator;
  std::vector<Ref<CountdownClock>> countdownClocks;
};
static const Registered<DailyChallengesWidgetPage> registeredDailyChallengesWidgetPage;

// Shows the set that is open: that of the day, or a further one.
class DailyChallengesWidgetButton final : public ModelWidget<CasinoWidgetButton, IDailyChallengesModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields("DefaultChallenges, ExtraChallenges", defaultChallenges, extraChallenges);
  }

  bool HasTooltip() const override { return currentChallenges && currentChallenges->HasTooltip(); }
  bool TooltipShowing() const override { return currentChallenges && currentChallenges->TooltipShowing(); }
  void ShowTooltip() override {
    if (!model || !currentChallenges) return TooltipHiddenEvent(*this);  // the next one has its turn
    currentChallenges->ShowTooltip(model->Message(), model->ShowCountdown());
  }
  void HideTooltip() override {
    for (const auto& page : {defaultChallenges, extraChallenges}) {
      if (page) page->HideTooltip();
    }
  }

 protected:
  void ModelUpdateHandler() override {
    const bool isExtra = model->SetType() == DailyChallengeSetType::Additional;
    currentChallenges = isExtra ? extraChallenges : defaultChallenges;
    for (const auto& page : {defaultChallenges, extraChallenges}) {
      if (!page) continue;
      page->Owner().SetActive(page == currentChallenges);
      page->TooltipHiddenEvent.AddUnique(this, &DailyChallengesWidgetButton::PageTooltipHiddenHandler);
      if (page == currentChallenges) page->Show(*model);
    }
  }

 private:
  void PageTooltipHiddenHandler() { TooltipHiddenEvent(*this); }

  Ref<DailyChallengesWidgetPage> defaultChallenges, extraChallenges, currentChallenges;
};
static const Registered<DailyChallengesWidgetButton> registeredDailyChallengesWidgetButton;

}  // namespace Vorq::Casino

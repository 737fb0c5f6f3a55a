#include "DailyChallengesWidgetPage.h"
#include "casino/features/Feature.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// Shows the set that is open: that of the day, or a further one.
class DailyChallengesWidgetButton final : public ModelWidget<CasinoWidgetButton, IDailyChallengesModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields("DefaultChallenges, ExtraChallenges", defaultChallenges, extraChallenges);
  }

  bool HasTooltip() const override { return CurrentPage() && CurrentPage()->HasTooltip(); }
  bool TooltipShowing() const override { return CurrentPage() && CurrentPage()->TooltipShowing(); }
  void ShowTooltip() override {
    const auto page = CurrentPage();
    if (!page) return TooltipHiddenEvent(*this);  // the next one has its turn
    page->SetTooltipMessage(model->Message());
    page->ShowTooltip(model->ShowCountdown());
  }
  void HideTooltip() override {
    for (const auto& page : {defaultChallenges, extraChallenges}) {
      if (page) page->HideTooltip();
    }
  }

 protected:
  void ModelUpdateHandler() override {
    const DailyChallengeSet& set = model->Set();
    const int unclaimed = set.DailyChallengesCompleted - set.DailyChallengesCollected;
    const bool isCollected = !set.IsUnclaimed() && model->State() == DailyChallengeStatus::CollectAvailable;
    for (const auto& page : {defaultChallenges, extraChallenges}) {
      if (!page) continue;
      page->TooltipHiddenEvent.AddUnique(this, &DailyChallengesWidgetButton::PageTooltipHiddenHandler);
      page->ShowCompletedCheckMark(set.Completed && set.Collected);
      page->SetNotificationCount(unclaimed);
      page->ShowNotificationCount(unclaimed > 0);
      page->SetCountdownClock(model->ExpiryTime());
      page->SetState(isCollected ? DailyChallengeStatus::InProgress : model->State());
      page->Owner().SetActive(page == CurrentPage());
    }
  }

 private:
  Ref<DailyChallengesWidgetPage> CurrentPage() const {
    if (!model) return {};
    return model->Set().IsAdditional() ? extraChallenges : defaultChallenges;
  }
  void PageTooltipHiddenHandler() { TooltipHiddenEvent(*this); }

  Ref<DailyChallengesWidgetPage> defaultChallenges, extraChallenges;
};
static const Registered<DailyChallengesWidgetButton> registeredDailyChallengesWidgetButton;

}  // namespace Vorq::Casino

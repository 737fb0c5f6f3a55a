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

  bool HasTooltip() const override { return currentChallenges && currentChallenges->HasTooltip(); }
  bool TooltipShowing() const override { return currentChallenges && currentChallenges->TooltipShowing(); }
  void ShowTooltip() override {
    if (!model || !currentChallenges) return TooltipHiddenEvent(*this);  // the next one has its turn
    currentChallenges->SetTooltipMessage(model->Message());
    currentChallenges->ShowTooltip(model->ShowCountdown());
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
    const bool chestWaits = set.Completed && !set.Collected;
    const bool isCollected = unclaimed == 0 && !chestWaits && model->State() == DailyChallengeStatus::CollectAvailable;
    currentChallenges = set.IsAdditional() ? extraChallenges : defaultChallenges;
    for (const auto& page : {defaultChallenges, extraChallenges}) {
      if (!page) continue;
      page->TooltipHiddenEvent.AddUnique(this, &DailyChallengesWidgetButton::PageTooltipHiddenHandler);
      page->ShowCompletedCheckMark(set.Completed && set.Collected);
      page->SetNotificationCount(unclaimed);
      page->ShowNotificationCount(unclaimed > 0);
      page->SetCountdownClock(model->ExpiryTime());
      page->SetState(isCollected ? DailyChallengeStatus::InProgress : model->State());
      page->Owner().SetActive(page == currentChallenges);
    }
  }

 private:
  void PageTooltipHiddenHandler() { TooltipHiddenEvent(*this); }

  Ref<DailyChallengesWidgetPage> defaultChallenges, extraChallenges, currentChallenges;
};
static const Registered<DailyChallengesWidgetButton> registeredDailyChallengesWidgetButton;

}  // namespace Vorq::Casino

#include "RetentionIncentivePrize.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IRetentionIncentiveModel.h"
#include "casino/widgets/CasinoWidgetButton.h"
#include "casino/widgets/ModelWidget.h"

namespace Vorq::Casino {

// What tomorrow brings, and how long it is until then.
class RetentionIncentiveWidgetButton final : public ModelWidget<CasinoWidgetButton, IRetentionIncentiveModel> {
 public:
  void Describe(Fields& fields) override {
    CasinoWidgetButton::Describe(fields);
    fields("Rewards", rewards);
  }

  // On the last day of a calendar nobody knows of tomorrow.
  void ShowTooltip() override {
    if (!model || Tomorrow() >= model->PlayerRewards().size()) return TooltipHiddenEvent(*this);
    CasinoWidgetButton::ShowTooltip();
  }

 protected:
  void ModelUpdateHandler() override {
    CountDown(countdownClock, model->NextCollectTime());
    const std::vector<PlayerReward> days = model->PlayerRewards();
    if (rewards && Tomorrow() < days.size()) rewards->SetRewards(days[Tomorrow()]);
  }

 private:
  size_t Tomorrow() const { return static_cast<size_t>(model->ConsecutiveDays()); }

  Ref<RetentionIncentivePrize> rewards;
};
static const Registered<RetentionIncentiveWidgetButton> registeredRetentionIncentiveWidgetButton;

}  // namespace Vorq::Casino

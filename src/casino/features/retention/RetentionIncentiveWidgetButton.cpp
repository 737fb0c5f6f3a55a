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

 protected:
  void ModelUpdateHandler() override {
    CountDown(countdownClock, model->NextCollectTime());
    const std::vector<PlayerReward> days = model->PlayerRewards();
    const auto tomorrow = static_cast<size_t>(model->ConsecutiveDays());
    if (rewards && tomorrow < days.size()) rewards->SetRewards(days[tomorrow]);
  }

 private:
  Ref<RetentionIncentivePrize> rewards;
};
static const Registered<RetentionIncentiveWidgetButton> registeredRetentionIncentiveWidgetButton;

}  // namespace Vorq::Casino

#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// The end of a bonus in one screen, which has something else to say where nothing has been won.
class TotalWinSummary : public Step, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override;
  void UpdateData(const ForwarderData& data) override;

  std::string totalWinDataName = "TotalWin";
  Ref<SceneObject> noWinSummaryObject, defaultSummaryObject;
  DelayObject sharedFlow;  // plays either of them
  std::vector<Ref<Label>> summaryAmountTextAreas;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void SharedFlowFinished(IDelayElement&);

  std::int64_t summaryAmount = 0;
  bool playingSummary = false;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// The end of a bonus: it shows what the bonus has paid, and then congratulates the winner or, when it has paid nothing,
// just ends.
class SummaryScreenControllerBase : public Component, public virtual IDelayElement {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  DelayObject creditWinnerMono;
  DelayObject bonusCompleteMono;
  Ref<Label> totalWinText;
  std::vector<Ref<Label>> multipleTotalWinTexts;

 protected:
  void OnDisabled() override { currentDelayElement = {}; }

  virtual std::int64_t GetWinAmount() const = 0;
  virtual std::string Written(std::int64_t amount) const { return FormatNumber(amount, "n0"); }
  virtual void OnCurrentDelayFinished(IDelayElement&);

  Ref<IDelayElement> currentDelayElement;
  DelayCallback waiting;
};

// Takes the total from a reply of the server, by the name that a forwarder gives it.
class GenericSummaryScreenController : public SummaryScreenControllerBase, public virtual IDataListener<ForwarderData> {
 public:
  void Describe(Fields& fields) override;

  void UpdateData(const ForwarderData& data) override;

  Ref<GenericDataForwarderBase> winForwarder;
  std::string dataName;

 protected:
  void OnStarted() override;
  std::int64_t GetWinAmount() const override { return winAmount; }

 private:
  std::int64_t winAmount = 0;
};

}  // namespace Games::Shared

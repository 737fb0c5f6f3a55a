#pragma once

#include "games/bonuses/wilds/ArrivingWilds.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarderPathSettings.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::YorrinDl_5R {

using namespace Shared;

// A blossom that floats down to its cell.
using IFloatingWildData = ArrivingWild;

// Knows which blossoms fall with the last spin, in their order.
class FloatingWildsDataForwarder : public Component,
                                   public virtual IDataForwarder,
                                   public virtual IDataForwarderPathSettings,
                                   public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(forwardingCondition)); }

  std::vector<DataForwardingSetting> ForwarderSettings() const override;
  void ForwardData(const INetworkData& node) override;
  void PreDataForwarded(const std::string& command) override;

  const std::vector<IFloatingWildData>& FloatingWildsData() const { return floatingWildsData; }

  Event<const std::vector<IFloatingWildData>&> FloatingWildsDataReceived;

  ConditionObject forwardingCondition;  // the spins of other scenes bring blossoms there

 private:
  void InvokeFloatingWildsDataReceived() { FloatingWildsDataReceived(floatingWildsData); }

  std::vector<IFloatingWildData> floatingWildsData;
};

// Performs a step for each blossom that falls, and then once more: so somebody sneezes whose nose is not done yet.
class DelayPerFloatingWild : public Step, public virtual IPreDataForwardedListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(floatingWildsDataForwarder, perWildDelay)); }

  void PreDataForwarded(const std::string& command) override;

  Ref<FloatingWildsDataForwarder> floatingWildsDataForwarder;
  DelayObject perWildDelay;

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;

 private:
  void WildsReceived(const std::vector<IFloatingWildData>& wilds) {
    wildsLeftToPresent = static_cast<int>(wilds.size());
  }
  void PerformDelaysRecursively(bool hasRun);
  void RunFinished(IDelayElement&) { PerformDelaysRecursively(true); }

  bool delayExecuting = false;
  int wildsLeftToPresent = 0;
};

}  // namespace Games::YorrinDl_5R

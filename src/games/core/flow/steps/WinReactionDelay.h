#pragma once

#include "RandomDelayElement.h"
#include "games/core/data/IDataReceived.h"
#include "games/core/steps/IParameterizedDelayElement.h"

namespace Games::Shared {

// Somebody reacts to a win, and makes the more of it the larger it is. For each size there are several reactions, and
// the same one never comes twice in a row if there is another.
class WinReactionDelay : public Step, public virtual IParameterizedDelayElement<std::int64_t> {
 public:
  using WeightedDelay = WeightedRandomDelayElement::WeightedElement;

  struct ThresholdGroup {
    void Describe(Fields& fields) { fields(NAMED(threshold, delays)); }
    void Initialize();
    std::vector<DelayObject> AllDelays() const;
    DelayObject GetRandomDelay(const DelayObject& lastDelay) const;

    float threshold = 0;  // in bets on a line
    std::vector<WeightedDelay> delays;
  };

  void Describe(Fields& fields) override { fields(NAMED(delayThresholds, winSender)); }

  void SetParameter(std::int64_t value) override { currentWin = value; }

  std::vector<ThresholdGroup> delayThresholds;
  Ref<IDataReceived<std::int64_t>> winSender;  // tells the win, where nobody else does

 protected:
  void OnCreated() override;
  void Perform() override;
  void Rest() override;
  // Nothing for wins that are not worth a word.
  virtual DelayObject GetDelayForThreshold();

  std::int64_t currentWin = 0;
  DelayObject lastDelay;

 private:
  void ReactionOver(IDelayElement&);

  DelayObject currentDelay;
};

}  // namespace Games::Shared

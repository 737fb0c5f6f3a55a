#pragma once

#include "BobberPresentationHelper.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/steps/DelayObject.h"

namespace Games::MarrelOzzo {

// A step for each size of win, in bets on a line. The greatest that the win reaches counts.
struct WinThreshold {
  void Describe(Fields& fields) { fields(NAMED(name, threshold, delay)); }

  std::string name;
  float threshold = 0;
  DelayObject delay;
};
// Nullptr for a win that is not worth a step.
const WinThreshold* Reached(const std::vector<WinThreshold>& thresholds, float win);

// The angler pulls up what has bitten. Small fish now and then bite his fingers, but never twice in a row.
class MarrelOzzoAnimationController final : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<IBetInfoForwarder> betForwarder;
  Ref<BobberPresentationHelper> bobberHelper;
  DelayObject bonusDelay, smallFingerBiteDelay, mediumFingerBiteDelay;
  std::vector<WinThreshold> fishAnimationThresholds;

 protected:
  void OnCreated() override;
  void OnDisabled() override { lastDelayBite = false; }
  void Perform() override;
  void Rest() override { std::exchange(lastDelay, {})->InterruptReset(false); }

 private:
  void BetReceived(const IBetInfo& info) { betMultiplier = info.CreditsPerLine; }
  void FishIsUp(IDelayElement&);
  DelayObject GetFishDelay();
  DelayObject CheckSwapWithFingerBite(const WinThreshold& fish);

  std::int64_t betMultiplier = 0;
  bool lastDelayBite = false;
  DelayObject lastDelay;
};

}  // namespace Games::MarrelOzzo

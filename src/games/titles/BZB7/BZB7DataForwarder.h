#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/data/IDataForwarder.h"

namespace Games::BZB7 {

using Shared::INetworkData;

// What the server says of the ring of prizes. What a reply lacks stays as it was.
class BZB7DataForwarder : public Component, public virtual Shared::IDataForwarder {
 public:
  // Takes a whole reply, its spin or the result of that.
  void ForwardData(const INetworkData& networkData) override;

  Event<> BonusParametersReceivedEvent;

  int NumPicks = 0;
  std::vector<int> PickList;    // what the stops pay, in their order
  int PrizeIndex = 0;           // the stop on which the light comes to rest
  std::int64_t PrizeValue = 0;  // so many times the line bet, or the coins of the jackpot
  std::int64_t TotalBonusWin = 0;
  std::int64_t TotalBaseGameWin = 0;
  std::int64_t BetMultiplier = 0;  // the line bet

 protected:
  virtual void ExtractSpinResult(const INetworkData& spinResult);
};

// Passes when the light has found the jackpot.
class BZB7BonusProgressiveHitCondition : public Component, public virtual Shared::IConditional {
 public:
  static constexpr int PROGRESSIVE_WIN_INDEX = 3;

  void Describe(Fields& fields) override { fields(NAMED(dataForwarder)); }

  bool Passes() const override { return passes; }
  void SetPasses(bool value) { passes = value; }

  Ref<BZB7DataForwarder> dataForwarder;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void BonusParametersReceivedHandler() { SetPasses(dataForwarder->PrizeIndex == PROGRESSIVE_WIN_INDEX); }

  bool passes = false;
};

}  // namespace Games::BZB7

#pragma once

#include "ZazedazBuoyBonusPickController.h"
#include "games/bonuses/picks/reveals/DelayedForEach.h"

// How the flows of the bonus rule its buoys.
namespace Games::SkelliMore {

enum class BuoyActionType { Rollup, DisplayTotalValue, PlayPullDown, PlayDim, PlaySilhouette, Cleanup };

// One buoy, which the step is told: the one whose catch comes up.
class DelayedBuoyAction final : public Step, public virtual IParameterizedDelayElement<Ref<BuoyBonusBuoy>> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(buoyAction)); }
  void SetParameter(Ref<BuoyBonusBuoy> value) override { buoy = value; }

  BuoyActionType buoyAction = BuoyActionType::Rollup;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void RolledUp(IDelayElement&);

  Ref<BuoyBonusBuoy> buoy;
  DelayObject currentDelay;
};

// All of them, those that the player has picked, or the others.
class DelayedAllBuoyAction final : public DelayedForEach<BuoyBonusBuoy> {
 public:
  enum class BuoySelection { All, Selected, Unselected };

  void Describe(Fields& fields) override { fields(NAMED(pickController, buoyAction, buoySelection)); }

  Ref<ZazedazBuoyBonusPickController> pickController;
  BuoyActionType buoyAction = BuoyActionType::Rollup;
  BuoySelection buoySelection = BuoySelection::All;

 protected:
  std::vector<Ref<BuoyBonusBuoy>> Chosen() const override;
  void Begin(BuoyBonusBuoy& buoy, const DelayCallback& finished) override;
  void End(BuoyBonusBuoy& buoy) override;
  WaitsFor Awaited() const override { return WaitsFor::First; }
  void Rest() override;

 private:
  Routine Wait(float seconds, DelayCallback finished);
};

}  // namespace Games::SkelliMore

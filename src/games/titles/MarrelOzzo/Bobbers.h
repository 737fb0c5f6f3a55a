#pragma once

#include "BobberPresentationHelper.h"
#include "PickedThings.h"
#include "games/core/media/AudioHolder.h"
#include "games/core/meters/TextMeters.h"

// The bobbers on a lake.
namespace Games::MarrelOzzo {

// Counts what has bitten, and sounds like it.
class BobberMeter final : public TextRollupMeter {
 public:
  void Describe(Fields& fields) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<AudioHolder> rollupLoop, rollupTerm;

 protected:
  Routine Rollup(float rollupDuration) override;
};

enum class BobberState {
  PickStatus,
  Snap,  // all that it has brought, at once
  Reveal,
  Selected,
  Unselected,
  CleanUp,
  PostSubBonusReveal,  // the animals have paid for its trophy
  Slam,
  PowerhitSlam,  // what the player has seen before he left
  PicksComplete
};

class Bobber final : public PickedThing<BobberState> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(bobberIndex, bobberHelper, bobberMeter, bobberStates)); }

  int bobberIndex = -1;
  Ref<BobberPresentationHelper> bobberHelper;
  Ref<MeterBase> bobberMeter;
  std::vector<StateDelay<BobberState>> bobberStates;

 protected:
  void OnCreated() override { SetFlows(bobberStates); }
  void Enter(BobberState state, bool atOnce) override;
};

class BobberHolder final : public PickedThingHolder<Bobber>, public virtual IPickPresentationOrderListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickPresentationOrder(const std::vector<PresentingPick>& picks) override { pickOrder = picks; }
  Things Get(ButtonStatus status) const override;

  Ref<BobberPresentationHelper> bobberHelper;

 private:
  std::vector<PresentingPick> pickOrder;
};

class BobberProxyDelay final : public PickedThingProxyDelay<BobberHolder, Bobber> {
 public:
  void Describe(Fields& fields) override {
    fields("bobberState, bobbers, buttonStatus, bobberIndex", state, holder, buttonStatus, index);
  }
};

}  // namespace Games::MarrelOzzo

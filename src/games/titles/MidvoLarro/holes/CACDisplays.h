#pragma once

#include "engine/text/Label.h"
#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/core/steps/Step.h"

namespace Games::MidvoLarro {

// Tells how many holes the player may still dig up.
class SetPickHolesMeterDisplay : public Component, public virtual Shared::IPicksRemainingListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(textAreas)); }

  void UpdatePicksRemaining(int picksRemaining) override;

  std::vector<Ref<Label>> textAreas;
};

// What the player has brought from the rounds before this one, also when he comes back after a night.
class PowerHitWinAmountDelay : public Shared::Step,
                               public virtual Shared::IPickCycleWinAmountListener,
                               public virtual Shared::ICurrentPickCycleIndexDataListener {
 public:
  struct TextAreaInfo {
    Ref<Label> textArea;
    bool useFormattedString = false;  // its text says where the number goes

    void Describe(Fields& fields) { fields(NAMED(textArea, useFormattedString)); }
  };

  void Describe(Fields& fields) override { fields(NAMED(textAreas)); }

  void UpdatePickCycleWinAmount(const std::vector<std::int64_t>& cycleWinAmounts) override {
    winAmounts = cycleWinAmounts;
  }
  void UpdataCurrentCycleIndex(int cycle) override { currentCycle = cycle; }

  std::vector<TextAreaInfo> textAreas;

 protected:
  void Perform() override;

 private:
  void SetWinAmount();

  std::vector<std::int64_t> winAmounts;
  int currentCycle = -1;
  std::vector<std::string> formats;  // as the texts were before the first number
};

}  // namespace Games::MidvoLarro

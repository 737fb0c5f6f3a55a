#pragma once

#include "games/core/flow/powerhit/IPowerhitListener.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/Step.h"

namespace Games::ZnKra_5R {

using namespace Shared;

// The bells that lead to the wheel. They ring when three of them are there, once more when the player comes back from
// the wheel, and lie still before the next spin.
class ZenKoraBonusSymbolController : public Component, public virtual IPowerhitListener {
 public:
  enum class BonusSequence { BonusTriggered, ReturnFromBonus, PreSpin };

  void Describe(Fields& fields) override;

  void PlaySequence(BonusSequence sequence);
  void InvokeSequenceComplete() { SequenceComplete(); }
  // On the reels that count, from the left and from the top.
  std::vector<Ref<Symbol>> GetBonusSymbols() const;

  void OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) override {}
  void OnPowerHitGameReceivedControl(const std::string& featureName, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  Event<> SequenceComplete;  // may come once for each bell

  Ref<IReelContainer> reelContainer;
  Ref<Clip> intro, loop, reset;
  std::vector<std::string> applicableSymbols = {"B1"};
  std::vector<int> applicableReelIndices = {0, 1, 2};

 private:
  std::vector<Ref<ClipPlayer>> FindAnimations() const;
  void BonusTriggered();
  void ReturnFromBonus();
  void PreSpin();
  Routine Ring(Ref<ClipPlayer> bell);
  Routine CompleteAfterLoop();

  std::vector<Ref<ClipPlayer>> bonusAnimationComponents;  // from the trigger to the next spin
};

// Plays one of the sequences as a step.
class ZenKoraBonusSymbolUpdateDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(symbolController, sequence)); }

  Ref<ZenKoraBonusSymbolController> symbolController;
  ZenKoraBonusSymbolController::BonusSequence sequence = ZenKoraBonusSymbolController::BonusSequence::BonusTriggered;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void OnSequenceComplete() { Finish(); }
};

}  // namespace Games::ZnKra_5R

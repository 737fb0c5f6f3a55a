#pragma once

#include "HoroscopeSteps.h"
#include "games/bonuses/picks/cycles/PickBonusHosts.h"
#include "games/bonuses/picks/flows/PickBonusPresentation.h"

namespace Games::BramboQuist {

// What the stars have answered: all turns of the ring at once.
class HoroscopePickBonusDataForwarder final : public PickBonusDataForwarder {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickAnimationController)); }

  void ForwardData(const INetworkData& node) override;

  Ref<HoroscopePickAnimationController> pickAnimationController;
};

// The player picks his sign, only once, and the ring turns as often as that sign says.
class HoroscopePickBonusPresentation final : public PickBonusPresentation {
 public:
  void Describe(Fields& fields) override;

  void Cleanup() override;
  void HandlePowerHitData(const INetworkData& powerHitData) override;
  void AllDataForwarded(const std::string& command) override;

  Ref<HoroscopePickAnimationController> horoscopePresentationController;
  Ref<HoroscopePresentationLoopDelay> powerhitLoopDelay, powerhitLoopDelay2;
  DelayObject powerhitIntroFlow;  // for who has left before he picked

 protected:
  void OnPickSelected(IPickButton& button) override;
  // All signs share one flow.
  void PlayPickSelected(int) override { PickBonusPresentation::PlayPickSelected(0); }
  bool PlayPickReveal(int) override { return PickBonusPresentation::PlayPickReveal(0); }
  bool AllPicksMade() const override { return pickData && horoscopePresentationController->playerSelectedIndex != -1; }
  void OnPowerHitControlFlowComplete(IDelayElement& step) override;
  // Each turn of the ring listens for itself. This would end them all.
  void OnSlamInput() override;

 private:
  void TurnsShown(IDelayElement&) { AllPicksComplete(); }
  void IntroShownAgain(IDelayElement&) { StartPickSelectionProcess(); }
};

// The page with the horoscope.
class HoroscopeBonusSceneController final : public PickBonusSceneController {
 protected:
  // The ring pays while it turns.
  bool DisableCoinMeterRollup() const override { return false; }
};

}  // namespace Games::BramboQuist

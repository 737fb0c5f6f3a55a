/*
 * Declares a pick bonus played in rounds, with a value type that adds to BasicPickValue whether
 * the pick ends the bonus. The controller supplies its own steps to BQTTop5PickController, and
 * roundsPicks links them: parsing fills it, and searching, assigning and restoring read it.
 */
#pragma once

#include "BQTTop5PickController.h"

namespace Games::BramboQuist {

struct BQTPaparazziPickValue : BasicPickValue {
  BQTPaparazziPickValue(std::int64_t value, bool isMultiplier, bool endsBonus)
      : BasicPickValue(value, isMultiplier), EndsBonus(endsBonus) {}

  const bool EndsBonus;  // the paparazzi look there
};

// The player hides from the paparazzi. After each pick they search what is left, and in the end they find him.
class BQTPaparazziPickController final : public BQTTop5PickController {
 public:
  void Describe(Fields& fields) override;

  void Initialize() override;
  void HandlePowerhitData(const INetworkData& node) override;
  void OnActivePowerhitLoad() override;
  void Cleanup() override;

  Ref<AudioHolder> buttonPressed, caughtCamera;
  Ref<SetableCondition> MultiplierGreaterThan1X, FirstPickMadeCondition;
  Ref<Label> baseCreditsText, creditsWonText, multiplierText, finalCreditsText, finalCreditsTextNoMult;
  // In seconds, used for up to two waits in Search: once while the teased buttons show, and once
  // before the targets play their clip.
  float waitBetweenPaparazziSearches = 0.5f;
  Ref<Clip> buttonIdleClip, buttonSelectGreenStarClip, buttonSelectPurpleStarLitClip, buttonSelectPurpleStarDimClip;
  Ref<Clip> buttonPaparazziSearchClip, buttonPaparazziCaughtClip, buttonDimClip, buttonResetClip;

 protected:
  void PlayOutro() override;
  void OnPickSelected(IPickButton& button) override;
  // Left empty because the routine started in OnPickSelected moves the game on.
  void OnPickButtonFlowComplete(IPickButton&) override {}
  void AssignPickValues() override;
  void EnterIdle() override;
  Routine RevealUncpickedValues() override;
  void ParseBonusData(const INetworkData& node) override;

 private:
  using Value = BQTPaparazziPickValue;

  const Value* RoundValue(size_t round, size_t entry) const;
  void OnPickAnimationComplete();
  Routine WaitAndCall(float seconds, void (BQTPaparazziPickController::*next)());
  Routine Search();
  void OnPararazziSearchSlammed();
  void OnPaparazziSearchComplete();
  void Caught() { PlayOutro(); }
  void OnUnpickedRevealsSlammed();

  // By round, then by entry. Entry 0 is what the player's pick gives, and the entries after it
  // follow the order of the buttons still available.
  std::vector<std::vector<Counted<BasicPickValue>>> roundsPicks;
  std::vector<std::int64_t> pickValues;  // coins, one round after another
  std::int64_t currentTotalWin = 0;
};

}  // namespace Games::BramboQuist

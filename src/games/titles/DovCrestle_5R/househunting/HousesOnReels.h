#pragma once

#include "HouseReveal.h"
#include "games/bonuses/picks/buttons/PickButtonSteps.h"
#include "games/bonuses/picks/cycles/PickBonusPresentationBase.h"
#include "games/bonuses/picks/symbols/SymbolLocations.h"

// The symbols that have opened the bonus become houses. Before each pick they are dealt anew.
namespace Games::DovCrestle_5R {

class HHSymbolLocationsController : public SymbolLocationsController {
 public:
  HHSymbolLocationsController() : SymbolLocationsController("B2") {}
};

// Lays the buttons on the houses, and lets each write above its reel.
class HouseHuntingBonusDelayedMovePickButtons : public DelayedMovePickButtons {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<ClipPlayer>> meterAnimations;              // by reel
  std::vector<Ref<HHDelayedUpdatePickedMeter>> meterDelays;  // by button

 protected:
  void SetButtonPosition(int buttonIndex, SymbolLocation symbolLocation) override;

 private:
  void ShowMeter(size_t button, size_t reel) const;
};

// All houses in play flip, and come back as others. No two are alike. The last one that is left is the player's without
// a touch.
class DelayedDisplayPickHouses : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;
  void Cleanup() override;
  int CountActivePickButtons() const;

  std::vector<Ref<HouseSymbolHolder>> OverlayHouses;  // by button
  std::vector<Ref<SceneObject>> PickButtonValues;
  std::vector<Ref<SceneObject>> PickButtonOR_Dims;  // by button
  Ref<SequentialPickBonusPresentation> pickBonusPresentation;
  Ref<HouseHuntingBonusDelayedRevealPick> revealPickDelay;
  Ref<IPickButtonContainer> pickButtonContainer;
  Ref<DelayedPickButtonEnabler> enablePickButtons;
  std::string houseIntroAnimation = "HH_House_Intro";
  std::string houseIdleAnimation = "HH_House_Idle";

 private:
  Routine Respin();
  void RespinHouse(size_t house);
  void ShowAsRejected(size_t house) const;
  void CallForPick(const char* clip) const;
  void TakeLastHouse();
  void BringBackHouses() const;
  std::vector<int>::iterator DrawHouse();
  size_t Houses() const;
  bool InPlay(size_t house) const;
  // One that the player can see and pick.
  bool Counts(size_t house) const;

  std::vector<int> availableHouses;
  size_t houseRespunIndex = 0;  // the first one that has not come back yet
  bool interrupt = false;       // the respin goes on
  bool pickLastInterrupt = false;
  DelayCallback waiting;
};

}  // namespace Games::DovCrestle_5R

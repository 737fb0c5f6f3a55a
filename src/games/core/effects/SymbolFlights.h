#pragma once

#include "games/core/media/animation/ProgramaticAnimation.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Symbols of one name fly somewhere, one after another, reel by reel: coins into a jar, points to their meter. What has
// arrived does something there before the next one sets off.
//
// What flies is the object of the flight, which is active only meanwhile. Without a sprite of its own it looks like the
// symbol.
class SymbolFlights : public Step {
 public:
  void Describe(Fields& fields) override;

  Ref<ReelContainerBase> reelContainer;
  std::string symbolName;
  bool oneOfEachReel = false;  // else all of them
  Ref<ProgramaticAnimationBase> flight;
  Ref<SceneObject> destination;
  DelayObject arrivalFlow;

 protected:
  void OnStarted() override;
  void Perform() override;
  void Rest() override;

  virtual void SetOff(const Symbol& symbol) const;
  // It has arrived. Calls back when the next one may set off.
  virtual void Arrive(const DelayCallback& done) { arrivalFlow->PerformDelayAction(done); }
  virtual void InterruptArrival() { arrivalFlow->InterruptReset(false); }

 private:
  Routine FlyAll();
  std::vector<Ref<Symbol>> Symbols() const;

  bool hasOwnSprite = false;
  float depth = 0;      // its distance from the player, so that it flies before the reels
  bool isBusy = false;  // at the destination
};

}  // namespace Games::Shared

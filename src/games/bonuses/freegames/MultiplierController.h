#pragma once

#include "FreeGamesParametersForwarder.h"
#include "games/core/steps/Step.h"
#include "games/core/summary/BonusCoinWithholderBase.h"

namespace Games::Shared {

// Shows by how much the wins are multiplied: a text, a flame, the music.
class IMultiplierDisplayElement {
 public:
  virtual ~IMultiplierDisplayElement() = default;
  virtual void SetMultiplier(int multiplier) = 0;
};

// Writes it: "3x".
class MultiplierText : public Component, public virtual IMultiplierDisplayElement {
 public:
  void SetMultiplier(int multiplier) override;
};

// Tells the displays of a game by how much this free game multiplies its wins. As a step it tells them of the next one,
// before that begins.
class MultiplierController : public Step {
 public:
  void Describe(Fields& fields) override;

  virtual int CurrentMultiplier() const { return currentMultiplier; }
  virtual int NextMultiplier() const { return nextMultiplier; }

  Ref<MultiplierForwarder> multiplierForwarder;
  std::vector<int> multiplierSequence;  // by how many games have been played before, if the server keeps to one
  std::vector<Ref<IMultiplierDisplayElement>> multiplierDisplayObjects;
  bool updateDisplayElementsOnMultiplierReceived = false;  // else the displays change only by the step

 protected:
  void OnCreated() override;
  // The reply may have come before, and the scene have been hidden since.
  void OnEnabled() override {
    if (!multiplierForwarder) return;
    currentMultiplier = multiplierForwarder->CurrentMultiplier();
    FreeGamesParametersRecieved(multiplierForwarder->CurrentData());
  }
  void OnDisabled() override { currentMultiplier = nextMultiplier = 0; }
  void Perform() override;

  virtual void UpdateDisplayElements(bool useNextMultiplier);
  virtual void MultiplierRecieved(int multiplier);
  virtual void FreeGamesParametersRecieved(const IFreeGamesParameters& parameters);

  int currentMultiplier = 0;
  int nextMultiplier = 0;
};

// Games say in what is derived from it which coins of the free games are held back from the balance.
class FreeGamesCoinWithholder : public BonusCoinWithholderBase<IFreeGamesParameters> {};

}  // namespace Games::Shared

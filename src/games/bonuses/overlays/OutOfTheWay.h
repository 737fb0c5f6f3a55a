#pragma once

#include "games/bonuses/kingstacks/KingStackController.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

// What lies on symbols gets out of the way of something that the player wants to see, or comes back afterwards: orbs
// shrink on winning symbols, a jackpot's mark fades where a king stack dances. A subclass says what happens to one
// symbol; this one knows which, and waits until the last is done.
class OutOfTheWay : public TimedStep {
 public:
  enum class FadeBehavior { All, Reels, KingStacks, Wins };

  void Describe(Fields& fields) override;

  Ref<IReelContainer> reelContainer;
  FadeBehavior fadeBehavior = FadeBehavior::All;
  std::vector<int> reelsToFadeOn;
  Ref<KingStackController> kingStackController;
  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;  // which wins count
  bool waitForAnimation = true;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;

  virtual std::vector<Ref<IReelContainer>> Areas() const { return {reelContainer}; }
  // Tells how many seconds it takes.
  virtual float Move(Symbol& symbol, const SymbolLocation& location) = 0;
  // Whether it is about what lies there.
  virtual bool Concerns(const SymbolLocation& location) const;
  // Whether a win is one that needs the room.
  virtual bool Counts(const IWinData&) const { return true; }
  // The cells of the last spin's wins, each once.
  virtual std::vector<SymbolLocation> WinningCells() const;

 private:
  WinList wins;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/reels/ReelBase.h"
#include "games/core/reels/ReelContainerBase.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

// Steps that change how symbols stand on the reels. A list of symbols that is empty means all.
namespace Games::Shared {

// Puts symbols, and the frames and lines of wins, before or behind others.
class DelayedSetSymbolSortingOrder : public Step {
 public:
  void Describe(Fields& fields) override;

  int sortingOrder = 0;
  std::vector<std::string> applicableSymbols;
  std::vector<Ref<ReelBase>> reels;
  std::vector<Ref<LineRenderer>> winBoxes;
  std::vector<Ref<LineRenderer>> paylines;

 protected:
  void Perform() override;
};

// Moves symbols nearer to the player or farther away, until it is cleaned up.
class DelayedSetSymbolZ : public Component, public virtual IDelayElement, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override;
  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool) override {}
  void Cleanup() override;

  float zValue = 0;
  bool offsetCurrentZ = false;  // by that much; else to there
  std::vector<std::string> applicableSymbols;
  std::vector<Ref<ReelBase>> reels;
  bool displayingWindowOnly = false;  // not those that only peep in

 private:
  std::vector<std::pair<Ref<SceneObject>, glm::vec3>> originalPositions;
};

// Lets the player touch symbols, or not.
class DelayedEnableSymbolColliders : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, applicableSymbolNames, enable)); }

  Ref<ReelContainerBase> reelContainer;
  std::vector<std::string> applicableSymbolNames;
  bool enable = true;

 protected:
  void Perform() override;
  virtual void EnableColliders(bool newEnabled);
};

}  // namespace Games::Shared

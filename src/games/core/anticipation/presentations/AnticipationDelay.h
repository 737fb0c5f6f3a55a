#pragma once

#include "games/core/anticipation/IAnticipationPattern.h"
#include "games/core/anticipation/IAnticipationPresentation.h"
#include "games/core/conditions/ConditionObject.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Runs a step for each reel that lands with symbols that count.
class AnticipationDelay : public Component, public virtual IAnticipationPresentation {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override {}

  std::vector<DelayObject> delayPerReel;
  std::vector<Ref<IAnticipationPattern>> applicablePatterns;
  bool performOnAllReelsSlammed = false;
};

// Another presentation, while a condition passes.
class ConditionalAnticipationPresentation : public Component, public virtual IAnticipationPresentation {
 public:
  void Describe(Fields& fields) override;
  bool Perform(int stoppedReel, bool allReelsSlammed, bool lastReel) override;
  void Cleanup() override;

  Ref<IAnticipationPresentation> presentation;
  ConditionObject condition;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/flow/powerhit/PowerhitRNG.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"

namespace Games::Shared {

// Runs one of several steps by chance, so that a presentation doesn't become dull.
class RandomDelayElementBase : public Step, public virtual ICleanup {
 public:
  // Forgets what it has played.
  void Cleanup() override;

 protected:
  void Perform() override;
  void Rest() override;

  // Nothing when none may run.
  virtual DelayObject Choose() = 0;
  // Whether that counts as played. An entry that leads nowhere is one like the others.
  virtual bool HasItsTurn(const DelayObject& chosen) const { return true; }
  bool PlayedRecently(const DelayObject& delay) const;

  std::optional<DelayObject> lastPlayedDelay;  // none at first, which is not the same as an entry that leads nowhere
  std::vector<DelayObject> recentlyPlayedDelays;

 private:
  void DelayFinished(IDelayElement& step);

  DelayObject playingDelay;
};

// All steps have the same chance.
class RandomDelayElement : public RandomDelayElementBase {
 public:
  void Describe(Fields& fields) override;

  bool allowRepeat = false;       // the same twice in a row
  bool exhaustAllDelays = false;  // each has its turn before any comes again
  Ref<PowerhitRNG> powerhitRNG;   // chooses the same again in a resumed feature
  std::vector<DelayObject> availableDelays;

 protected:
  DelayObject Choose() override;
};

// Some are likelier than others, and some have conditions.
class WeightedRandomDelayElement : public RandomDelayElementBase {
 public:
  struct WeightedElement {
    ConditionObject condition;
    DelayObject delay;
    float weight = 1;
    void Describe(Fields& fields) { fields(NAMED(condition, delay, weight)); }
  };

  void Describe(Fields& fields) override;

  bool allowRepeat = true;
  bool exhaustAllDelays = false;
  Ref<PowerhitRNG> powerhitRng;
  std::vector<WeightedElement> availableDelays;

 protected:
  void OnCreated() override;
  DelayObject Choose() override;
  bool HasItsTurn(const DelayObject& chosen) const override { return bool(chosen); }
};

}  // namespace Games::Shared

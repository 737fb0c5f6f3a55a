#pragma once

#include "games/core/steps/Step.h"

namespace Games::Shared {

// Lets several things of a bonus do the same at once: all buoys, the baskets that the player has picked, the wolf whose
// turn it is. A game says which they are, and what each of them does. Without any, the step is over at once.
template <class T>
class DelayedForEach : public Step {
 public:
  enum class WaitsFor { First, Last };

 protected:
  // Asked anew whenever the step begins or ends.
  virtual std::vector<Ref<T>> Chosen() const = 0;
  virtual void Begin(T& thing, const DelayCallback& finished) = 0;
  // Ends what it still does, and leaves it as it has to stand behind the step.
  virtual void End(T& thing) = 0;
  virtual WaitsFor Awaited() const { return WaitsFor::Last; }
  // Whether the others end with the one that is awaited. Else they go on to their own end.
  virtual bool EndTogether() const { return true; }

  void Perform() override {
    const std::vector<Ref<T>> things = Chosen();
    if (things.empty()) return Finish();
    const size_t awaited = Awaited() == WaitsFor::First ? 0 : things.size() - 1;
    for (size_t i = things.size(); i-- > 0;) {  // whoever is awaited may be done at once, and begins behind the others
      if (i != awaited && things[i]) Begin(*things[i], {});
    }
    things[awaited] ? Begin(*things[awaited], {this, &DelayedForEach::AwaitedOver}) : Finish();
  }
  void Rest() override {
    if (std::exchange(othersGoOn, false)) return;
    for (const Ref<T>& thing : Chosen()) {
      if (thing) End(*thing);
    }
  }

 private:
  void AwaitedOver(IDelayElement&) {
    othersGoOn = !EndTogether();
    Finish();
  }

  bool othersGoOn = false;
};

}  // namespace Games::Shared

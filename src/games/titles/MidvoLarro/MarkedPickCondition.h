#pragma once

#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/core/conditions/ConditionalBase.h"

namespace Games::MidvoLarro {

// Whether there is more than coins behind one of the picks. What that is, a subclass knows.
template <class T>
class MarkedPickCondition : public Shared::ConditionalBase, public virtual Shared::IPickValueDataListener<T> {
 public:
  using Picks = Shared::IPickValueDataListener<T>::Picks;

  void Describe(Fields& fields) override { fields(NAMED(pickIndex)); }

  void UpdatePickValueData(const Picks& picksData) override {
    const auto* const button = Owner().template GetAbove<Shared::IPickButton>();
    const int watched = pickIndex < 0 && button ? button->PickIndex() : std::max(pickIndex, 0);
    SetPasses(std::ranges::any_of(picksData,
                                  [&](const auto& pick) { return pick.first == watched && IsMarked(pick.second); }));
  }

  int pickIndex = -1;  // that of the button above it, when nothing is set

 protected:
  virtual bool IsMarked(const T& value) const = 0;
};

}  // namespace Games::MidvoLarro

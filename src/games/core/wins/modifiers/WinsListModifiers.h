#pragma once

#include "games/core/conditions/ConditionObject.h"
#include "games/core/data/wins/IWinsListModifier.h"

namespace Games::Shared {

// One after another: only line wins, the best first, no more than three.
class MultiWinsListModifiers : public Component, public virtual IWinsListModifier {
 public:
  void Describe(Fields& fields) override { fields(NAMED(filters)); }
  WinList AdjustWinsList(const WinList& wins) override;

  std::vector<Ref<IWinsListModifier>> filters;
};

// Leaves the list alone unless its condition passes.
class ConditionalWinsListModifier : public Component, public virtual IWinsListModifier {
 public:
  void Describe(Fields& fields) override;
  WinList AdjustWinsList(const WinList& wins) override;

  ConditionObject condition;
  Ref<IWinsListModifier> winsListModifier;
};

}  // namespace Games::Shared

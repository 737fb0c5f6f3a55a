#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/conditions/CountCondition.h"
#include "games/core/data/wins/IManualUpdateWinsListener.h"
#include "games/core/data/wins/IWinsListModifier.h"
#include "games/core/data/wins/WinsForwarder.h"

// Conditions on the list of wins. They answer as soon as a list arrives.
namespace Games::Shared {

// Passes when one of certain wins is among them.
class WinCondition : public ConditionalBase, public virtual IManualUpdateWinsListener {
 public:
  struct Win {
    std::string winName;
    WinType winType = WinType::Unknown;
    int numRequiredSymbols = -1;  // -1: any number
    void Describe(Fields& fields) { fields(NAMED(winName, winType, numRequiredSymbols)); }
  };

  void Describe(Fields& fields) override;

  void UpdateWinsList(const WinList& newWins) override { ProcessWins(newWins); }

  Ref<WinsForwarder> winsForwarder;
  std::vector<Win> wins;
  bool anyWinPresent = false;      // without a list: pass on any win at all
  bool checkFirstWinOnly = false;  // the others count only when the first is one to ignore
  std::vector<WinType> firstWinTypesToIgnore;
  Ref<IWinsListModifier> winsSorter;

 protected:
  void OnCreated() override;
  virtual void ProcessWins(const WinList& list);
  virtual bool WinMatch(const IWinData& win) const;
};

// Counts them.
class WinCountConditional : public ConditionalBase, public virtual IManualUpdateWinsListener {
 public:
  void Describe(Fields& fields) override;

  void UpdateWinsList(const WinList& newWins) override { ProcessWins(newWins); }

  Ref<WinsForwarder> winsForwarder;
  Ref<IWinsListModifier> winsListModifier;
  Shared::CountCondition countCondition = CountCondition::Equals;
  int count = 0;

 protected:
  void OnCreated() override;
  virtual void ProcessWins(const WinList& list);
};

}  // namespace Games::Shared

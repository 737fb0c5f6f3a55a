#pragma once

#include "../UVXWinEntry.h"
#include "games/core/data/reels/SymbolWindowForwarder.h"
#include "games/core/wins/modifiers/WinFilters.h"
#include "games/core/wins/modifiers/WinSorters.h"

// Judge each win by the symbols of its own section.
namespace Games::UmbrvXlo {

using namespace Shared;

// Adds to a filter or sorter of symbols that there are two windows with them.
template <class Modifier>
class WithSectionWindows : public Modifier {
 public:
  void Describe(Fields& fields) override {
    Modifier::Describe(fields);
    fields(NAMED(zoziduSymbolWindowForwarder, duvodSymbolWindowForwarder));
  }

  Ref<SymbolWindowForwarder> zoziduSymbolWindowForwarder, duvodSymbolWindowForwarder;

 protected:
  // Nothing for a win that belongs to no section.
  SymbolNames ShownSymbolsFor(const IWinData& win) const override {
    const auto entry = dynamic_cast<const UVXWinEntry*>(&win);
    const bool isZozidu = entry && entry->ReelSection == "Zozidu", isDuvod = entry && entry->ReelSection == "Duvod";
    const auto& forwarder = isZozidu ? zoziduSymbolWindowForwarder : duvodSymbolWindowForwarder;
    return (isZozidu || isDuvod) && forwarder ? forwarder->SymbolWindow() : SymbolNames();
  }
};

class UVXPriorityPaySorter : public WithSectionWindows<WinSymbolsPrioritiesSorter> {};
class UVXWinSymbolsFilter : public WithSectionWindows<WinSymbolsFilter> {};

}  // namespace Games::UmbrvXlo

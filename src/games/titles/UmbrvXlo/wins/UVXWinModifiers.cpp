/*
 * Registers the sorter and the filter that read symbols by section.
 */
#include "UVXWinModifiers.h"

namespace Games::UmbrvXlo {

static const Registered<UVXPriorityPaySorter> registeredUVXPriorityPaySorter;
static const Registered<UVXWinSymbolsFilter> registeredUVXWinSymbolsFilter;

}  // namespace Games::UmbrvXlo

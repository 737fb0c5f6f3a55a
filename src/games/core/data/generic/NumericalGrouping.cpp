/*
 * Registers LongGrouping, the whole-number form of the grouping template, through a static object.
 */
#include "NumericalGrouping.h"

namespace Games::Shared {

static const Registered<LongGrouping> registeredLongGrouping;

}  // namespace Games::Shared

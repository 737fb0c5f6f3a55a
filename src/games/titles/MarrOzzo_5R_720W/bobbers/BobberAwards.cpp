/*
 * Adds up what one float has brought, in a single pass over its values. Coins and extra games are
 * summed, multipliers multiplied and wild places collected.
 */
#include "BobberAwards.h"

namespace Games::MarrOzzo_5R_720W {

std::int64_t CreditsOf(const Counted<MRZ2PickValue>& value) {
  const auto coins = value.As<MRZ2LongPickValue>();
  return coins ? coins->PickValue : 0;
}

MRZ2TotalBobberValue::MRZ2TotalBobberValue(int bobberIndex, Values values)
    : BobberIndex(bobberIndex), IndividualValues(std::move(values)) {
  // Reads the member, since the parameter has been moved from.
  for (const auto& each : IndividualValues) {
    TotalCredits += CreditsOf(each);
    if (const auto stack = each.As<MRZ2KingStackPickValue>()) KingStack = stack->StackSymbol;
    if (const auto wild = each.As<MRZ2SingleWildPickValue>()) IndividualWildPositions.push_back(wild->WildLocation);
    const auto number = each.As<MRZ2IntPickValue>();
    if (!number) continue;
    // Starts from 1, so 2 and 3 make 6. Type tells apart the three meanings of an int value.
    if (number->Type == MRZ2PickValueType::Multiplier) Multiplier *= number->PickValue;
    if (number->Type == MRZ2PickValueType::FreeSpins) ExtraSpins += number->PickValue;
    if (number->Type == MRZ2PickValueType::WildStack) WildStackPositions.push_back(number->PickValue);
  }
}

}  // namespace Games::MarrOzzo_5R_720W

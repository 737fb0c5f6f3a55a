/*
 * Looks up the total win of a bonus by its name in a list of data sources, and gives 0 when no
 * entry or no number is found.
 */
#include "ZenKoraDashDataUpdater.h"

#include "games/core/data/generic/NumberOf.h"

namespace Games::ZnKra_5R {

static const Registered<ZenKoraDashDataUpdater> registeredZenKoraDashDataUpdater;

void ZenKoraDashDataUpdater::Describe(Fields& fields) {
  BonusCompleteDashDataUpdater::Describe(fields);
  fields("__customDataList", zenKoraCustomDataList);
}

double ZenKoraDashDataUpdater::GetBonusTotalWin(const std::string& bonusWinName) const {
  for (const ZenKoraGenericDataOrganizer& each : zenKoraCustomDataList) {
    if (each.name == bonusWinName) return each.GetDoubleTotal();
  }
  return 0;
}

double ZenKoraDashDataUpdater::ZenKoraGenericDataOrganizer::GetDoubleTotal() const {
  for (const std::string& item : itemValueNames) {
    // Only an item without a number leads on to the next name. A total of 0 counts as found and
    // ends the search.
    const auto value = customData ? NumberOf(customData->LastData()[item]) : std::nullopt;
    if (value) return *value;
  }
  return 0;
}

}  // namespace Games::ZnKra_5R

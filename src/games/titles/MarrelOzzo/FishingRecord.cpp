/*
 * Turns the saved state of the bonuses into a record and back, and offers helpers for the
 * initiation count and for short amounts. The constructor reads the game data by path and
 * NetworkData writes the same names, so a renamed or added field has to change in both. The
 * current record sits in a static member that is emptied when its controller component is created
 * or destroyed, and DataOrNew fills it on demand.
 */
#include "FishingRecord.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::MarrelOzzo {

using namespace DataForwarderUtility;
using namespace Integration;

static const Registered<MarrelOzzoPowerHitDataController> registeredMarrelOzzoPowerHitDataController;

MarrelOzzoPowerHitData::MarrelOzzoPowerHitData(const INetworkData& gameData) {
  // A path that isn't found gives an empty list, so a game without a saved bonus still yields a
  // usable record.
  const auto ints = [&](const char* path) {
    const INetworkData found = Find(gameData, path, DataType::IntArray);
    return found ? found.GetIntArrayData() : std::vector<int>();
  };
  // Looked up as an int array but read as 64-bit values, the type in which the record keeps and
  // writes them.
  const INetworkData values = Find(gameData, "MainBonus\\PickValues", DataType::IntArray);
  const INetworkData summary = Find(gameData, "MainBonus\\StartSummary", DataType::Bool);
  MainBonusPickedIndices = ints("MainBonus\\PickedIndices");
  if (values) MainBonusBobberValues = values.GetLongArrayData();
  // The fallback of -1 equals the member's default and keeps "nothing saved" apart from 0 picks
  // revealed.
  MainBonusPickRevealCount = static_cast<int>(LongAt(gameData, "MainBonus\\PicksRevealed", -1));
  StartSummary = summary && summary.GetBoolData();
  RandomSeed = static_cast<int>(LongAt(gameData, "MainBonus\\RandomSeed"));
  SubBonusPickedIndices = ints("SubBonus\\PickedIndices");
  Location = TextAt(gameData, "Location");
  NextLocation = TextAt(gameData, "NextLocation");
}

PowerHitFlows::Items MarrelOzzoPowerHitData::NetworkData() const {
  return {ObjectData("MainBonus", {IntArrayData("PickedIndices", MainBonusPickedIndices),
                                   LongArrayData("PickValues", MainBonusBobberValues),
                                   IntData("PicksRevealed", MainBonusPickRevealCount),
                                   BoolData("StartSummary", StartSummary), IntData("RandomSeed", RandomSeed)}),
          ObjectData("SubBonus", {IntArrayData("PickedIndices", SubBonusPickedIndices)}),
          StringData("Location", Location), StringData("NextLocation", NextLocation)};
}

void MarrelOzzoPowerHitDataController::CleanupData() {
  Data = nullptr;
  PowerhitInSubBonus = false;
}

MarrelOzzoPowerHitData& MarrelOzzoPowerHitDataController::DataOrNew() {
  // The reference belongs to the record held in Data, so don't keep it across CleanupData or a new
  // assignment to Data.
  if (!Data) Data = MakeCounted<MarrelOzzoPowerHitData>();
  return *Data;
}

int NumInitiationsIn(const INetworkData& parameters) {
  // A missing count, 0 and negative numbers all become 1, because callers divide by the result.
  return static_cast<int>(std::max<std::int64_t>(1, LongAt(parameters, "NumInitiations", 1)));
}

std::string InShort(std::int64_t amount, bool shortIdentifier) {
  return NumberAbbreviationUtility::GetAbbreviatedNumber(amount, 4, shortIdentifier, "0.#");
}

std::string InShortCapitals(std::int64_t amount, bool shortIdentifier) {
  std::string text = InShort(amount, shortIdentifier);
  // The parameter is an unsigned char because std::toupper is undefined for negative values other
  // than EOF.
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::toupper(letter); });
  return text;
}

}  // namespace Games::MarrelOzzo

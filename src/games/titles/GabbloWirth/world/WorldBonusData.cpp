/*
 * Turns the server's table of texts, one row for each spin and one text for each telephone, into
 * result types, amounts and running totals, and hands the result to the listeners of DataReceived.
 * Converting comes first, since the totals are added up from the converted amounts. Apart from
 * that, it keeps the index of the current spin, which is read when a game is loaded again and
 * saved whenever it moves on.
 */
#include "WorldBonusData.h"

#include <charconv>

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::GabbloWirth {

using namespace DataForwarderUtility;

static const Registered<WorldBonusParametersForwarder> registeredWorldBonusParametersForwarder;
static const Registered<CurrentSpinData> registeredCurrentSpinData;

void WorldBonusParametersForwarder::ForwardData(const INetworkData& node) {
  InvokeForwardWorldBonusParameters(ExtractData(node));
}

std::optional<IWorldBonusParameters> WorldBonusParametersForwarder::ExtractData(const INetworkData& node) const {
  const INetworkData values = Find(node, "SpinResult\\WorldBonusParameters\\SymbolValues");
  // An empty optional makes InvokeForwardWorldBonusParameters stay silent, so listeners keep what
  // they had.
  if (!values) return {};
  std::vector<std::vector<std::string>> table;
  for (const INetworkData& spin : values.ChildData()) table.push_back(spin.GetStringArrayData());
  WorldBonusParameters parameters;
  ConvertSymbolValues(table, parameters);
  CalculateTotals(parameters);
  return parameters;
}

// Who hasn't answered once takes no further part.
void WorldBonusParametersForwarder::ConvertSymbolValues(const std::vector<std::vector<std::string>>& table,
                                                        WorldBonusParameters& parameters) const {
  static constexpr char REDIAL_INDICATOR[] = "R", NO_ANSWER_INDICATOR[] = "N";
  std::vector<bool> hasHungUp;
  for (const auto& spin : table) {
    auto& types = parameters.ResultTypes.emplace_back();
    auto& values = parameters.SymbolValues.emplace_back();
    // Rows may differ in length. This only ever grows, so what is known of a telephone outlasts a
    // shorter row.
    hasHungUp.resize(std::max(hasHungUp.size(), spin.size()));
    for (size_t phone = 0; phone < spin.size(); ++phone) {
      using enum WorldBonusResultType;
      const std::string& said = spin[phone];
      values.push_back(0);
      if (said == REDIAL_INDICATOR) {
        types.push_back(Redial);
      } else if (said == NO_ANSWER_INDICATOR) {
        // Only the first "N" of a telephone is shown as such: "R", "N", "N" in three spins become
        // Redial, NoAnswer, NoResult.
        types.push_back(hasHungUp[phone] ? NoResult : NoAnswer);
        hasHungUp[phone] = true;
      } else {
        types.push_back(Credit);
        // Writes into the 0 pushed above. from_chars leaves it alone where the text doesn't start
        // with a number, so that call is a Credit of 0.
        std::from_chars(said.data(), said.data() + said.size(), values.back());
      }
    }
  }
}

void WorldBonusParametersForwarder::CalculateTotals(WorldBonusParameters& parameters) const {
  std::vector<std::int64_t> totals;
  for (const auto& values : parameters.SymbolValues) {
    totals.resize(std::max(totals.size(), values.size()));
    for (size_t phone = 0; phone < values.size(); ++phone) {
      totals[phone] += values[phone];
      parameters.TotalWorldBonusWin += values[phone];
    }
    // A copy for each spin, including this one: amounts {250, 0} and then {100, 50} give {250, 0}
    // and {350, 50}, with 400 as the total win.
    parameters.RunningTotals.push_back(totals);
  }
}

void CurrentSpinData::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData, const INetworkData&) {
  CurrentSpinIndex = static_cast<int>(LongAt(powerhitData, "GameData\\CurrentSpin", CurrentSpinIndex));
}

void CurrentSpinData::IncrementCurrentSpin() {
  ++CurrentSpinIndex;
  // Saved after counting up, so the server holds the spin that comes next, not the last one shown.
  PowerHitFlows::Save({Integration::IntData("CurrentSpin", CurrentSpinIndex)});
}

}  // namespace Games::GabbloWirth

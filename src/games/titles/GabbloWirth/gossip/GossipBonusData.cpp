/*
 * Turns the reply to a pick into awards and a number of calls, then keeps the place and the
 * running total while those calls are shown. ForwardData reads the reply into one set of
 * parameters and hands it to the listeners, of which CurrentCallData can be one. Its UpdateData
 * starts the count at 0, so a saved count has to be loaded afterwards. GossipThresholdValues
 * stands apart and turns an amount into a counting time.
 */
#include "GossipBonusData.h"

#include <charconv>
#include <numeric>

#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"

namespace Games::GabbloWirth {

using namespace DataForwarderUtility;

static const Registered<GossipBonusParametersForwarder> registeredGossipBonusParametersForwarder;
static const Registered<CurrentCallData> registeredCurrentCallData;
static const Registered<GossipThresholdValues> registeredGossipThresholdValues;

// Nobody listens to more of them.
static int CallsIn(std::int64_t told) { return static_cast<int>(std::clamp<std::int64_t>(told, 0, 1000)); }

// From the reply

void GossipBonusParametersForwarder::Describe(Fields& fields) { fields("dataListenerMonos", dataListeners); }

void GossipBonusParametersForwarder::ForwardData(const INetworkData& node) {
  const auto parameters = ExtractData(node);
  if (!parameters) return;
  TellEach(dataListeners, "UpdateData", [&](auto& listener) { listener.UpdateData(*parameters); });
}

std::optional<IGossipBonusParameters> GossipBonusParametersForwarder::ExtractData(const INetworkData& node) const {
  const INetworkData told = Find(node, "SpinResult\\GossipBonusParameters", DataType::Object);
  const INetworkData picked = Find(told, "PickedIndex", DataType::Int);
  const INetworkData callValues = told["CallValues"];
  if (!picked || !callValues) return {};
  GossipBonusParameters parameters;
  parameters.PickedIndex = picked.GetIntData();
  parameters.TotalGossipBonusWin = LongAt(told, "TotalGossipBonusWin", LongAt(told, "TotalBonusWin"));
  const auto values = callValues.GetStringArrayData();
  // An empty list fails here too, so UpdateTotalCalls can rely on the picked neighbour being
  // there.
  if (parameters.PickedIndex < 0 || parameters.PickedIndex >= static_cast<int>(values.size())) return {};
  UpdateInternalData(CallsIn(LongAt(told, "InitialCalls")), values, parameters);
  return parameters;
}

// Where the number ends; 0 when there is none.
static std::pair<std::int64_t, size_t> NumberAt(std::string_view text, size_t from = 0) {
  std::int64_t number = 0;
  // Without digits the number stays 0. The start is held within the text, so "500_" reads an empty
  // rest and adds no calls.
  const auto [end, error] =
      std::from_chars(text.data() + std::min(from, text.size()), text.data() + text.size(), number);
  return {number, static_cast<size_t>(end - text.data())};
}

void GossipBonusParametersForwarder::UpdateInternalData(int initialCalls, const std::vector<std::string>& callValues,
                                                        GossipBonusParameters& parameters) const {
  static constexpr char MULTIPLIER_INDICATOR = 'X', CREDIT_AND_CALL_SEPARATOR = '_';
  for (const std::string& value : callValues) {
    using enum GossipBonusAwardType;
    const auto [award, end] = NumberAt(value);
    const size_t separator = value.find(CREDIT_AND_CALL_SEPARATOR);
    // "500" ends at 3, its whole length, and is Credits; "3X" ends at 1 and has the X, so it is a
    // Multiplier of 3; "500_2" is neither and gives 500 coins and 2 calls. Each pass appends to
    // all three lists, which keeps their indices in step.
    const bool isPlain = !value.empty() && end == value.size();
    const bool multiplies = value.find(MULTIPLIER_INDICATOR) != value.npos;
    parameters.AwardTypes.push_back(isPlain ? Credits : multiplies ? Multiplier : CallsAndCredits);
    parameters.CharacterAwardValues.push_back(award);
    const bool addsCalls = parameters.AwardTypes.back() == CallsAndCredits && separator != value.npos;
    parameters.ExtraCalls.push_back(addsCalls ? CallsIn(NumberAt(value, separator + 1).first) : 0);
  }
  UpdateTotalCalls(initialCalls, parameters);
}

// Whoever is called again adds his calls again. Where they all add as many as one round takes, they would never stop:
// then they add them only once.
void GossipBonusParametersForwarder::UpdateTotalCalls(int initialCalls, GossipBonusParameters& parameters) const {
  const auto& extra = parameters.ExtraCalls;
  // With four neighbours of whom the second adds 2, a round takes 4 calls and gives back 2, so it
  // runs out: from 4 calls, with the first neighbour picked, the total becomes 6 at call 1 and 8
  // at call 5, and stays there.
  const bool neverEnds = std::accumulate(extra.begin(), extra.end(), 0) >= parameters.Characters();
  parameters.TotalCalls = initialCalls;
  int caller = parameters.PickedIndex;
  for (int call = 0; call < parameters.TotalCalls; ++call) {
    if (!neverEnds || call < parameters.Characters()) {
      // The loop's own limit grows here; CallsIn holds it at 1000, which bounds the loop too.
      parameters.TotalCalls = CallsIn(parameters.TotalCalls + extra[static_cast<size_t>(caller)]);
    }
    caller = GossipBonusUtilities::GetNextCharacterIndex(caller, parameters.Characters());
  }
}

// Call by call

void CurrentCallData::UpdateData(const IGossipBonusParameters& data) {
  iteration = 0;
  initialCallIndex = data.PickedIndex;
  numberOfCharacterSlots = data.Characters();
  callTotalBonusValues.clear();
  std::int64_t total = 0;
  for (int call = 0; call < data.TotalCalls; ++call) {
    const auto caller = static_cast<size_t>(data.CallerOf(call));
    // A multiplier adds no coins but still gets an entry, the total so far, so that the list can
    // be read by call number: 500, 3X and 200 give 500, 500 and 700.
    if (data.AwardTypes[caller] != GossipBonusAwardType::Multiplier) total += data.CharacterAwardValues[caller];
    callTotalBonusValues.push_back(total);
  }
}

void CurrentCallData::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData, const INetworkData&) {
  const std::int64_t saved = LongAt(powerhitData, "GameData\\Iteration", -1);
  if (saved >= 0) iteration = CallsIn(saved);
}

int CurrentCallData::CurrentCallIndex() const {
  // The last test also keeps the remainder below from dividing by 0. With 4 slots, 2 picked and 3
  // calls shown, it is slot 1.
  if (iteration == -1 || initialCallIndex == -1 || numberOfCharacterSlots == 0) return -1;
  return (iteration + initialCallIndex) % numberOfCharacterSlots;
}

std::int64_t CurrentCallData::TotalAfter(int call) const {
  if (call < 0 || callTotalBonusValues.empty()) return 0;
  return callTotalBonusValues[std::min(static_cast<size_t>(call), callTotalBonusValues.size() - 1)];
}

void CurrentCallData::IncrementCurrentCall() {
  // Counted before it is saved, so that the saved number includes the call just shown.
  ++iteration;
  PowerHitFlows::Save({Integration::IntData("Iteration", iteration)});
}

// How long they are counted

void GossipThresholdValues::OnCreated() {
  if (betInfoForwarder) {
    betInfoForwarder->ForwardBetInfo.Add(this, &GossipThresholdValues::BetInfoForwarder_ForwardBetInfo);
  }
  // FindRollupDuration falls back on the front entry, which this makes the smallest. Among equal
  // values the one listed first is found.
  std::ranges::stable_sort(thresholdValues, {}, &ThresholdInspectorValues::baseCreditValue);
}

float GossipThresholdValues::FindRollupDuration(std::int64_t awardAmount) const {
  if (thresholdValues.empty()) return 0;
  // Whole bets only: 250 coins at a wager of 100 are 2 bets and need an entry of exactly 2. Until
  // a wager is known, an award counts as 0 bets.
  const std::int64_t bets = totalWager == 0 ? 0 : awardAmount / totalWager;
  const auto found = std::ranges::find(thresholdValues, bets, &ThresholdInspectorValues::baseCreditValue);
  return (found == thresholdValues.end() ? thresholdValues.front() : *found).rollupDuration;
}

}  // namespace Games::GabbloWirth

/*
 * Takes the wheel's numbers out of the server's replies and hands them to listeners, wedge labels
 * and conditions. The result of a spin comes in two parts by separate ways, and whichever is last
 * sets off the telling. The populator keeps the wedge values, and the bet forwarder has them
 * written again with its multiplier. Activated multipliers are joined to one word, which the
 * conditions compare with their own type.
 */
#include "WheelBonusData.h"

#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"
#include "games/core/media/VerticalText.h"
#include "platform/Log.h"

namespace Games::ZnKra_5R {

using namespace DataForwarderUtility;
using Integration::NumberAbbreviationUtility;

static const Registered<ZnkWheelBonusParametersForwarder> registeredZnkWheelBonusParametersForwarder;
static const Registered<WheelBonusValuePopulator> registeredWheelBonusValuePopulator;
static const Registered<ZenKoraBetMultiplierDataForwarder> registeredZenKoraBetMultiplierDataForwarder;
static const Registered<ActiveMultiplierTypeCondition> registeredActiveMultiplierTypeCondition;
static const Registered<ActiveMultiplierTypeForwarder> registeredActiveMultiplierTypeForwarder;

// What a spin has won

void ZnkWheelBonusParametersForwarder::OnCreated() {
  if (!wheelBonusParametersForwarder) return;
  wheelBonusParametersForwarder->DataReceived.Add(this, &ZnkWheelBonusParametersForwarder::WheelParametersReceived);
}

void ZnkWheelBonusParametersForwarder::PreDataForwarded(const std::string&) {
  // Half of an earlier reply must not be paired with the other half of this one.
  wheelBonusParameters.reset();
  initiatingFreeGameWin.reset();
}

void ZnkWheelBonusParametersForwarder::WheelParametersReceived(const IWheelBonusParameters& parameters) {
  wheelBonusParameters = parameters;
  TellWhenComplete();
}

void ZnkWheelBonusParametersForwarder::ForwardData(const INetworkData& reply) {
  if (!Running() && !operateIfInactive) return;
  for (const char* spin : {"SpinResult", "lastSpin"}) {
    const INetworkData parameters = reply[spin]["WheelBonusParameters"];
    // lastSpin is read second and has the last word, but keeps the value from SpinResult if it
    // lacks the field. Parameters that don't name the win give -1, which still counts as read.
    if (parameters)
      initiatingFreeGameWin = LongAt(parameters, "InitiatingFreeGameWin", initiatingFreeGameWin.value_or(-1));
  }
  TellWhenComplete();
}

void ZnkWheelBonusParametersForwarder::TellWhenComplete() {
  if (wheelBonusParameters && initiatingFreeGameWin) DataReceived({*wheelBonusParameters, *initiatingFreeGameWin});
}

// What the wedges are worth

void WheelBonusValuePopulator::ForwardData(const INetworkData& wheels) {
  static constexpr int creditWedge = 4;
  if (wheels) wedgeValues.resize(6);
  const INetworkData wedges = wheels[0];
  size_t index = 0;
  for (const INetworkData& wedge : wedges ? wedges.ChildData() : std::vector<INetworkData>()) {
    // Only credit wedges take a place: types 4, 2, 4 worth 50, 9, 100 put 50 and 100 into the
    // first two. Places not reached keep their old value, 0 at first.
    if (LongAt(wedge, "Type") != creditWedge || index == wedgeValues.size()) continue;
    wedgeValues[index++] = static_cast<int>(LongAt(wedge, "Value"));
  }
  SetWedgeValues(-1);
}

void WheelBonusValuePopulator::SetWedgeValues(std::int64_t multiplier) {
  if (creditWedges.empty() || wedgeValues.empty()) return;
  // wedgeValues holds six once wheels have come, so creditWedges needs six entries or no label is
  // written.
  if (creditWedges.size() != wedgeValues.size()) {
    return Platform::Log::Warning("Amount of wedges to populate does not match the number of credit values");
  }
  for (size_t i = 0; i < creditWedges.size(); ++i) {
    // A wedge of 50 comes to 1000 coins at a multiplier of 20, and stays 50 at -1, which means
    // that none is given.
    const std::int64_t coins = (multiplier == -1 ? 1 : multiplier) * wedgeValues[i];
    const std::string text = ShortCoins(coins);
    for (const auto& textArea : creditWedges[i].textAreas) TextAreaUtility::SetText(textArea, text);
  }
}

void ZenKoraBetMultiplierDataForwarder::ForwardData(const INetworkData& betInformation) {
  // The multiplier isn't kept: wheels forwarded later write the bare values again, so the bet has
  // to follow them.
  if (betInformation) wedgePopulator->SetWedgeValues(LongAt(betInformation, "CreditsPerLine", -1));
}

// Which multipliers a spin has set off

void ActiveMultiplierTypeForwarder::ForwardData(const INetworkData& spinResult) {
  if (!spinResult) return;
  std::string symbols;
  if (const INetworkData activated = Find(spinResult, "ActivatedMultipliers", DataType::StringArray)) {
    // The order counts: M1 and then F4 make M1F4, a name of the enum, while F4 and then M1 don't.
    for (const std::string& symbol : activated.GetStringArrayData()) symbols += symbol;
  }
  TellEach(conditions, "UpdateWedgeType", [&](auto& condition) { condition.UpdateWedgeType(symbols); });
}

void ActiveMultiplierTypeCondition::UpdateWedgeType(const std::string& activatedMultipliers) {
  // Stays All for a word that names no pair, such as M1M2; an empty word passes nowhere, not even
  // for All.
  auto activated = ActiveMultiplierWedgeTypes::All;
  FromName(activatedMultipliers, activated);
  SetPasses(!activatedMultipliers.empty() && activated == amWedgeType);
}

}  // namespace Games::ZnKra_5R

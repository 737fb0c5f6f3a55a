#include "NumberForEachBet.h"

#include "base/commands/play/Machines.h"
#include "games/core/GameLoadUtility.h"
#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<NumberForEachBet> registeredNumberForEachBet;

void NumberForEachBet::Describe(Fields& fields) {
  KeptForEachBet::Describe(fields);
  fields(NAMED(dataName, dataListeners, betShownDelay));
}

void NumberForEachBet::OnCreated() {
  KeptForEachBet::OnCreated();
  StateDataReceived.Add(this, &NumberForEachBet::StatesReceived);
}

std::vector<DataForwardingSetting> NumberForEachBet::ForwarderSettings() const {
  const std::string path = "data\\spinResult\\SpinEffects\\SavedStates";
  return {{ServerCommands::GetSpinResult, path}, {ServerCommands::GetCheatSpinResult, path}};
}

// Bonuses and free games say nothing of it.
void NumberForEachBet::ForwardData(const INetworkData& savedStates) {
  const auto number = ReadState(savedStates);
  if (!number) return;
  Keep(*number);
  Tell();
}

std::optional<int> NumberForEachBet::ReadState(const INetworkData& savedState) const {
  const INetworkData number = Find(savedState, dataName, DataType::Int);
  return number ? std::optional(number.GetIntData()) : std::nullopt;
}

void NumberForEachBet::StatesReceived(const States&) {
  Tell();
  GameLoadUtility::RunAfterGameLoaded({this, &NumberForEachBet::ShowBet});
}

void NumberForEachBet::BetChosen() {
  Tell();
  if (GameLoadUtility::GameLoaded()) ShowBet();
}

void NumberForEachBet::Tell() const {
  ForwarderData data;
  data.AddData(dataName, Number());
  TellEach(dataListeners, "UpdateData", [&](auto& listener) { listener.UpdateData(data); });
}

void NumberForEachBet::ShowBet() {
  betShownDelay->PerformDelayAction({});
  BetShown(Number());
}

}  // namespace Games::Shared

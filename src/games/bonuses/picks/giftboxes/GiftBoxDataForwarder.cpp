#include "GiftBoxDataForwarder.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<GiftBoxDataForwarder> registeredGiftBoxDataForwarder;

bool GiftBoxData::WinHasMultipliers() const {
  return std::any_of(Wins.begin(), Wins.end(),
                     [](const std::string& win) { return win.find_first_of("xX") != std::string::npos; });
}

void GiftBoxDataForwarder::ForwardData(const INetworkData& networkData) {
  ReadGiftBoxes(networkData["machineInfo"]["GiftBoxBonus"]);
  INetworkData spin = networkData["SpinResult"];
  if (!spin) spin = networkData["lastSpin"]["SpinResult"];
  ReadParameters((spin ? spin : networkData)["GiftBoxParameters"]);
}

void GiftBoxDataForwarder::ReadGiftBoxes(const INetworkData& bonus) {
  data.MaxReplays = static_cast<int>(LongAt(bonus, "MaxReplays", data.MaxReplays));
  const INetworkData boxes = bonus["GiftBoxes"];
  if (!boxes) return;
  const INetworkData multipliers = boxes["MultiplierList"];
  if (const INetworkData picks = boxes["PickList"]) data.PickList = picks.GetStringArrayData();
  if (multipliers) data.MultiplierList = multipliers.GetStringArrayData();
  // A game without such boxes doesn't list them.
  const bool areMissing = multipliers && data.MultiplierList.empty();
  if (!data.PickList.empty() && !areMissing) MachineInfoReceivedEvent();
}

void GiftBoxDataForwarder::ReadParameters(const INetworkData& parameters) {
  if (!parameters) return;
  if (const INetworkData wins = parameters["Wins"]) {
    data.Wins = wins.GetStringArrayData();
    winsKnown = true;
  }
  if (const INetworkData offers = Find(parameters, "OfferHistory", DataType::IntArray)) {
    data.OfferHistory = offers.GetIntArrayData();
  }
  if (const INetworkData complete = Find(parameters, "BonusComplete", DataType::Bool)) {
    data.BonusComplete = complete.GetBoolData();
  }
  data.NumPicksWon = static_cast<int>(LongAt(parameters, "NumPicksWon", data.NumPicksWon));
  data.BetMultiplier = LongAt(parameters, "BetMultiplier", data.BetMultiplier);
  data.CurrentOffer = LongAt(parameters, "CurrentOffer", data.CurrentOffer);
  data.ReplaysUsed = static_cast<int>(LongAt(parameters, "ReplaysUsed", data.ReplaysUsed));
  if (!winsKnown) return;
  dataReceived = true;
  GiftBoxParametersReceivedEvent();
}

void GiftBoxDataForwarder::RequestNewData(const std::string& message) {
  Integration::ICasinoManager::Instance()->PauseTournamentPanelUpdates(true);
  dataReceived = false;
  GameController::Instance()->RequestManager().SendPick(message);
}

}  // namespace Games::Shared

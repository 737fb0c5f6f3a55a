#include "BetInfoForwarder.h"

#include "DataForwarderUtility.h"
#include "base/commands/play/Machines.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<BetInfoForwarder> registeredBetInfoForwarder;
static const Registered<BetStopsForwarder> registeredBetStopsForwarder;

void BetInfoForwarder::OnCreated() {
  Integration::CabinetInterface::ICabinetManager::Instance()->BetIndexChangedEvent.Add(
      this, &BetInfoForwarder::BetIndexChanged);
}

std::vector<DataForwardingSetting> BetInfoForwarder::ForwarderSettings() const {
  std::vector<DataForwardingSetting> settings = SpinOutcomeSettings();
  settings.insert(settings.begin(), {ServerCommands::GetMachineInfo, "data\\machineInfo"});
  return settings;
}

void BetInfoForwarder::ForwardData(const INetworkData& networkData) {
  if (!Running()) return;
  bool isNews = false;
  if (const INetworkData bet = Find(networkData, "BetInformation", DataType::Object)) {
    currentBetInfo.LinesPlayed = int(LongAt(bet, "LinesPlayed"));
    currentBetInfo.CreditsPerLine = LongAt(bet, "CreditsPerLine");
    currentBetInfo.TotalWager = LongAt(bet, "TotalWager");
    currentBetInfo.CurrentBetStop = int(LongAt(bet, "BetStopIndex"));
    isNews = !std::exchange(spinInfoProcessed, true);
  }
  if (const INetworkData defaultStop = Find(networkData, "DefaultBetStop", DataType::Int)) {
    currentBetInfo.DefaultBetStop = currentBetInfo.CurrentBetStop = defaultStop.GetIntData();
    isNews = !std::exchange(machineInfoProcessed, true);
  }
  if (!isNews) return;
  spinInfoProcessed = false;
  ForwardBetInfo(currentBetInfo);
}

void BetInfoForwarder::ForwardParsedData(const IBetInfo& parsedData) {
  currentBetInfo = parsedData;
  ForwardBetInfo(parsedData);
}

void BetInfoForwarder::BetIndexChanged(int newStopIndex, bool) {
  currentBetInfo.CurrentBetStop = newStopIndex;
  ForwardBetInfo(currentBetInfo);
}

void BetStopsForwarder::ForwardData(const INetworkData& networkData) {
  if (!networkData) return;
  BetMultipliers.clear();
  if (!Is(networkData, DataType::ObjectArray)) return;
  for (const INetworkData& stop : networkData.ChildData()) {
    if (const INetworkData perLine = Find(stop, "perLine", DataType::Int))
      BetMultipliers.push_back(perLine.GetIntData());
  }
  BetStopsReceived(BetMultipliers);
}

}  // namespace Games::Shared

#include "CrashOutModel.h"

#include "base/ReadEach.h"
#include "base/ServerTexts.h"
#include "base/commands/offers/Store.h"
#include "base/commands/play/Machines.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "integration/cabinet/BetPremium.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Vorq::Casino {

using Integration::TextOf;

static const ModelFor<ICrashOutModel, CrashOutModel> model;

static FreeSpinType FreeSpinTypeOf(const INetworkData& data) {
  return FreeSpinTypes::ConvertStringToEnum(TextOf(data["freeSpinType"]));
}

bool CrashOutModel::AllowAdWatch() const {
  const auto dash = Integration::CabinetInterface::ICabinetManager::Instance()->GetCurrentDashConfiguration();
  return dash.TotalWager < ICasinoModel::Instance()->IntegratedAdsModel()->CrashoutBetCap();
}

void CrashOutModel::UpdateData(const INetworkData& message) {
  const INetworkData data = message["data"];
  Integration::TakeValue(data["player"]["coins"], coinBalance);
  const std::string command = TextOf(message["command"]);
  if (command == ServerCommands::GetMachineInfo) return TakeMachineInfo(data);
  if (command == ServerCommands::MaxBetStopUpdate) {
    for (const INetworkData& game : ChildrenOf(data["casinoMinBetIndices"])) {
      progressiveQualifyingBetLookup[game.Name()] = game.GetIntData();
    }
  } else if (command == ServerCommands::BetStopsUpdate) {
    freeSpinType = FreeSpinTypeOf(data);
    const bool isNewBet = TakeLowestBet(data["BetStops"]);
    if (isNewBet && !currentGameId.empty() && casinoProgressiveActive) AddPremium();
  } else if (command == ServerCommands::StoreInventory) {
    if (const INetworkData offer = data["crashoutPopup"]) TakeOffer(offer["products"]);
    DispatchDataUpdateEvent();
  }
}

// The first product says for all of them what the offer is.
void CrashOutModel::TakeOffer(const INetworkData& products) {
  productList.clear();
  Integration::ReadEach(products, [&](const INetworkData& child) {
    const ProductData product = ProductData::FromServer(child);
    if (product.ProductId.empty()) return;
    if (productList.empty()) {
      const std::string type = TextOf(child["assetIdType"]);
      crashOutType = Integration::FromServerText(type, Casino::CrashOutType::Default);
    }
    productList.push_back(product);
  });
}

void CrashOutModel::TakeMachineInfo(const INetworkData& data) {
  freeSpinType = FreeSpinTypeOf(data);
  TakeLowestBet(data["machineInfo"]["BetStops"]);
  currentGameId = TextOf(data["machineId"]);
  casinoProgressiveActive =
      ValueOr(data["casinoProgressiveActive"], false) && progressiveQualifyingBetLookup.contains(currentGameId);
  if (!casinoProgressiveActive) return;
  progressiveBetMultiplier = ValueOr(data["machineInfo"]["bonusBetPremium"], 1.0f);
  AddPremium();
}

bool CrashOutModel::TakeLowestBet(const INetworkData& betStops) {
  const std::vector<INetworkData> stops = ChildrenOf(betStops);
  return !stops.empty() && Integration::TakeValue(stops[0]["totalWager"], totalWager);
}

void CrashOutModel::AddPremium() {
  if (progressiveQualifyingBetLookup[currentGameId] > 0) return;
  totalWager = Integration::CabinetInterface::WithBetPremium(totalWager, progressiveBetMultiplier);
}

}  // namespace Vorq::Casino

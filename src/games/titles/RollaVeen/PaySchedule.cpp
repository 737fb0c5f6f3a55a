/*
 * Keeps the pay schedule beside the dice in step with the bet. The forwarder reads base pays and
 * bet stops from the server's data and announces each by its own event. The controller gets its
 * bet per line either from those stops or from the dash when the bet index changes. Both ways end
 * in SetCurrentBetPerLine, which redraws the bet labels and the pays together.
 */
#include "PaySchedule.h"

#include "foundation/formats/NumberAbbreviationUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::RollaVeen {

using namespace Shared::DataForwarderUtility;
using Integration::DataType;
using Integration::INetworkData;
using Integration::CabinetInterface::ICabinetManager;

static const Registered<RollaVeenPaysForwarder> registeredRollaVeenPaysForwarder{
    "Games.RollaVeen.BaseGame.Control.RollaVeenPaysForwarder"};
static const Registered<RollaVeenPaysController> registeredRollaVeenPaysController{
    "Games.RollaVeen.BaseGame.Control.RollaVeenPaysController"};

void RollaVeenPaysForwarder::ForwardData(const INetworkData& networkData) {
  if (const INetworkData pays = Find(networkData, "PokerPaysTable")) {
    for (const INetworkData& hand : pays.ChildData()) {
      // Hands are added or overwritten and never removed, so a table with only some hands leaves
      // the others as they were. The bet stops below are replaced as a whole.
      if (Is(hand, DataType::Int) && !hand.Name().empty()) pokerPayTable[hand.Name()] = hand.GetIntData();
    }
    PokerPaysBaseValuesUpdated(pokerPayTable);
  }
  if (const INetworkData stops = Find(networkData, "BetStops")) {
    betStops.clear();
    for (const INetworkData& stop : stops.ChildData()) {
      if (const INetworkData bet = stop["perLine"]) betStops.push_back(bet.GetLongData());
    }
    BetStopsUpdated(betStops);
  }
}

void RollaVeenPaysController::OnCreated() {
  ICabinetManager::Instance()->BetIndexChangedEvent.Add(this, &RollaVeenPaysController::Instance_BetIndexChangedEvent);
  if (!rollaVeenPaysForwarder) return;
  rollaVeenPaysForwarder->PokerPaysBaseValuesUpdated.Add(
      this, &RollaVeenPaysController::RollaVeenPaysForwarder_PokerPaysBaseValuesUpdated);
  rollaVeenPaysForwarder->BetStopsUpdated.Add(this, &RollaVeenPaysController::BetStopDataReceived);
}

void RollaVeenPaysController::BetStopDataReceived(const std::vector<std::int64_t>& betStopData) {
  // With stops of 1, 5 and 10, index 1 bets 5 per line. An index outside the list leaves the bet
  // and all labels as they are.
  if (betIndex >= 0 && betIndex < static_cast<int>(betStopData.size()))
    SetCurrentBetPerLine(betStopData[static_cast<size_t>(betIndex)]);
}

// Only the dash knows what there is to bet by now: the server may have changed that.
void RollaVeenPaysController::Instance_BetIndexChangedEvent(int index, bool) {
  betIndex = index;
  SetCurrentBetPerLine(ICabinetManager::Instance()->GetCurrentDashConfiguration().WagerPerLine);
}

void RollaVeenPaysController::SetCurrentBetPerLine(std::int64_t coins) {
  // Has to be set first, since both calls below read it.
  currentBetPerLine = coins;
  SetBetAmountChiclets();
  SetRollaVeenPaySchedule();
}

void RollaVeenPaysController::SetBetAmountChiclets() {
  using Integration::NumberAbbreviationUtility;
  for (const auto& chiclet : betAmountChiclets)
    chiclet->text = NumberAbbreviationUtility::GetAbbreviatedNumber(currentBetPerLine, 3, true, "0.#", true, false);
}

void RollaVeenPaysController::SetRollaVeenPaySchedule() {
  for (RollaVeenPay& pay : rollaVeenPays) {
    const auto hand = pokerPayTable.find(pay.name);
    // A base pay of 40 at 5 coins per line shows 200. A hand that the table doesn't know keeps the
    // value it has.
    if (hand != pokerPayTable.end()) pay.SetPayValue(currentBetPerLine * hand->second);
  }
}

}  // namespace Games::RollaVeen

#include "PowerHitFlows.h"

#include "games/core/flow/GameController.h"

namespace Games::Shared {

static GameLayerRequestManager& Requests() { return GameController::Instance()->RequestManager(); }

INetworkData PowerHitFlows::WithNextId(Items state) {
  return PowerHitServerRequestData::PowerHitData(Requests().GetPowerhitIndex(true), std::move(state));
}

void PowerHitFlows::SendSpin(Items state, const INetworkData& persistentData) {
  Requests().SendSpin(WithNextId(std::move(state)), persistentData);
}

void PowerHitFlows::SendPick(std::string pick, Items state) {
  SendPick(Items{Integration::StringData("pick", std::move(pick))}, std::move(state));
}

void PowerHitFlows::SendPick(const Items& pickInfo, Items state) {
  Requests().SendPick(pickInfo, WithNextId(std::move(state)));
}

void PowerHitFlows::Save(Items state) { Requests().SendPowerhitRequest(std::move(state)); }

void PowerHitFlows::Forget() { Requests().SendClearPowerhitRequest(); }

}  // namespace Games::Shared

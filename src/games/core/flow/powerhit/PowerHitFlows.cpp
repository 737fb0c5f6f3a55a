#include "PowerHitFlows.h"

#include "games/core/flow/GameController.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

static GameLayerRequestManager& Requests() { return GameController::Instance()->RequestManager(); }
static std::string GameName() { return Integration::IGameLayer::Instance()->GameName(); }

INetworkData PowerHitFlows::WithNextId(Items state) {
  return PowerHitServerRequestData::PowerHitData(Requests().GetPowerhitIndex(true), std::move(state));
}

void PowerHitFlows::SendSpin(Items state, const INetworkData& persistentData) {
  Requests().SendGameRequest(GameSpinRequest(GameName(), WithNextId(std::move(state)), persistentData));
}

void PowerHitFlows::SendPick(std::string pick, Items state) {
  SendPick(Items{Integration::StringData("pick", std::move(pick))}, std::move(state));
}

void PowerHitFlows::SendPick(Items pickInfo, Items state) {
  Requests().SendGameRequest(GamePickRequest(GameName(), std::move(pickInfo), WithNextId(std::move(state))));
}

void PowerHitFlows::Save(Items state) { Requests().SendPowerhitRequest(std::move(state)); }

void PowerHitFlows::Forget() { Requests().SendClearPowerhitRequest(); }

}  // namespace Games::Shared

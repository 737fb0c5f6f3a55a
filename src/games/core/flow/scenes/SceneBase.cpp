#include "SceneBase.h"

#include "integration/games/IGameLayer.h"

namespace Games::Shared {

void SceneBase::Describe(Fields& fields) { fields(NAMED(sceneName)); }

void SceneBase::OnStarted() { Integration::IGameLayer::Instance()->RegisterLoadingScene(*this); }

}  // namespace Games::Shared

/*
 * Reports the scene to the game layer when it starts, and hides it by setting its object aside
 * behind the rules or else switching it off.
 */
#include "SceneBase.h"

#include "games/core/rules/GameRulesController.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared {

void SceneBase::Describe(Fields& fields) { fields(NAMED(sceneName)); }

void SceneBase::OnStarted() { Integration::IGameLayer::Instance()->RegisterLoadingScene(*this); }

void SceneBase::HideScene() { GameRulesController::AnyShowing() ? Owner().SetAside() : Owner().SetActive(false); }

}  // namespace Games::Shared

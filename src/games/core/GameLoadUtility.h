#pragma once

#include "engine/Engine.h"

// For what has to wait until the game stands, or until it may act.
//
//   GameLoadUtility::RunAfterGameReceivesControl({this, &FreeGamesGameplayController::StartFeature});
namespace Games::Shared::GameLoadUtility {

bool GameLoaded();
bool GameHasControl();
// Whether the object is part of the scene with which the game begins.
bool IsInFirstScene(const SceneObject& object);

// Runs the action once: now, or as soon as it is so. It is dropped when the game closes before.
void RunAfterGameLoaded(const Event<>& action);
void RunAfterGameReceivesControl(const Event<>& action);

}  // namespace Games::Shared::GameLoadUtility

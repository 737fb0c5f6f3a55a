#include "AutomatedPlay.h"

#include "UnitTestUtility.h"
#include "casino/model/ICasinoModel.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"

namespace Games::Shared::UnitTesting {

static const Registered<AutomatedPlay> registeredAutomatedPlay;

void AutomatedPlay::Update() {
  sinceTouch += Clock::FrameTime();
  if (sinceTouch < pause || !Integration::IGameLayer::Instance()->Loaded()) return;
  const bool hasTouched = UnitTestUtility::PutPopupAside(popupButtons) || UnitTestUtility::TakeOffer();
  if (hasTouched || CanSpin()) sinceTouch = 0;
  if (!hasTouched && CanSpin()) UnitTestUtility::HandleSpin();
}

bool AutomatedPlay::CanSpin() {
  const auto state = Vorq::Casino::ICasinoModel::Instance()->ApplicationStateModel();
  const auto game = Integration::IGameLayer::Instance();
  const auto casino = Integration::ICasinoManager::Instance();
  return game->GameHasControl() && game->AllowGameExit() && !state->SpinActive() && !state->GameSuppressingPopups() &&
         !casino->PopupActive() && !casino->PopupQueued();
}

}  // namespace Games::Shared::UnitTesting

/*
 * Acts once the pause since the last touch is over and a game is loaded. Popups and offers come
 * before a spin, and each touch starts the pause anew; when nothing can be done, it tries again in
 * the next frame.
 */
#include "AutomatedPlay.h"

#include "UnitTestUtility.h"
#include "casino/model/ICasinoModel.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"
#include "integration/games/IOutcomeChooser.h"

namespace Games::Shared::UnitTesting {

static const Registered<AutomatedPlay> registeredAutomatedPlay;

void AutomatedPlay::OnEnabled() {
  hadChosen = false;
  if (button) button->SetData("Stop Playing", "Automation");
}

void AutomatedPlay::OnDisabled() {
  if (button) button->SetData("Automate Play", "Automation");
}

void AutomatedPlay::Update() {
  sinceTouch += Clock::FrameTime();
  if (sinceTouch < pause || !Integration::IGameLayer::Instance()->Loaded()) return;
  if (UnitTestUtility::PutPopupAside(popupButtons) || UnitTestUtility::TakeOffer()) {
    sinceTouch = 0;
  } else if (CanSpin()) {
    sinceTouch = 0;
    const auto outcomes = Integration::IOutcomeChooser::instance;
    const bool hasChosen = outcomes && outcomes->HasChosen();
    // Compares with what was seen before the last spin: true, true, false ends at the third look,
    // without another spin. If no outcome was ever chosen, or there is no chooser, it plays on.
    if (std::exchange(hadChosen, hasChosen) && !hasChosen) return Owner().SetActive(false);
    UnitTestUtility::HandleSpin();
  }
}

bool AutomatedPlay::CanSpin() {
  const auto state = Vorq::Casino::ICasinoModel::Instance()->ApplicationStateModel();
  const auto game = Integration::IGameLayer::Instance();
  const auto casino = Integration::ICasinoManager::Instance();
  return game->GameHasControl() && game->AllowGameExit() && !state->SpinActive() && !state->GameSuppressingPopups() &&
         !casino->PopupActive() && !casino->PopupQueued();
}

}  // namespace Games::Shared::UnitTesting

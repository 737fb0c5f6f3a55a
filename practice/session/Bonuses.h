#pragma once

#include "PracticePlayer.h"
#include "casino/model/ICasinoModel.h"
#include "games/bonuses/picks/buttons/IPickButton.h"
#include "integration/casino/ICasinoManager.h"
#include "integration/games/IGameLayer.h"

namespace Practice {

using Games::Shared::IPickButton;

// What the player may pick now.
inline std::vector<IPickButton*> OpenPicks(PracticePlayer& player) {
  auto buttons = player.FindAll<IPickButton>();
  std::erase_if(buttons, [](const IPickButton* button) { return !button->Enabled(); });
  return buttons;
}

// Pets may bring a present that has to be shared out before anything else. True when there was one.
inline bool SharesOut(PracticePlayer& player) {
  if (!player.Find("Popup_PowerUpSelect(Clone)")) return false;
  player.Watch(0.5f);  // its buttons answer when it has come in
  player.Tap("Evenly");
  player.Tap("Share");
  player.Watch(1);
  return true;
}

// Presents, offers and news that have opened over the casino. False when there is nothing that can be closed.
inline bool PutsAside(PracticePlayer& player) {
  player.Tap("DailyBonus(Clone)/Turn");  // a wheel waits for a minute, and has to be turned first
  return SharesOut(player) || player.TapTop("NotNow") || player.TapTop("GiveUp") || player.TapTop("Close") ||
         player.TapTop("Button");
}

// A great win stays on the screen until the player collects it. There may be an offer before.
inline bool HasCollected(PracticePlayer& player) {
  if (SharesOut(player)) return false;
  if (player.Find("CollectWin")) {
    if (!player.Tap("More/No")) player.Tap("CollectWin");
    return false;
  }
  const auto casino = Integration::ICasinoManager::Instance();
  return casino->PopupActive() || !casino->PopupQueued();
}

// Touches the first thing that the game waits for: something to pick, a wheel, an offer to take.
inline void TakesWhatIsOffered(PracticePlayer& player) {
  for (const auto* offer : Games::Shared::IOffer::AllWaiting()) {
    SceneObject* const object = offer->WhatToTouch();
    if (object && player.Tap(*object)) return;
  }
}

// Plays on until the game is back where the player may spin or leave: free games run by themselves, and he takes
// whatever he is offered.
inline bool ComeHome(PracticePlayer& player, float seconds = 200) {
  const auto state = Vorq::Casino::ICasinoModel::Instance()->ApplicationStateModel();
  return player.WaitUntil(
      [&] {
        TakesWhatIsOffered(player);
        // Where a spin has several wins to count, one after another, popups have to wait for the last.
        return HasCollected(player) && !state->SpinActive() && !state->GameSuppressingPopups() &&
               Integration::IGameLayer::Instance()->AllowGameExit();
      },
      seconds, 0.25f);
}

}  // namespace Practice

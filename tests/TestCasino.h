#pragma once

#include "integration/casino/ICasinoManager.h"

namespace Integration {

// A casino around a game that is tested on its own: it says whether a popup is in the way and remembers what it was
// told.
class TestCasino : public Object, public virtual ICasinoManager {
 public:
  std::string CurrentRoomId() const override { return "lobby"; }
  bool PopupActive() const override { return popupActive; }
  bool PopupQueued() const override { return popupQueued; }
  void AllowPopups(bool allow, bool) override { popupsAllowed = allow; }
  bool UIOverlayingGameWindow() const override { return false; }
  void ConfigureInterfaceForGameLocation(GameLocation) override {}
  void EnableCasinoHud(bool enable, bool) override { hudEnabled = enable; }
  void EnableWidgetInteraction(bool) override {}
  void PauseTournamentPanelUpdates(bool pause) override { tournamentPaused = pause; }
  void WithholdCoinsFromPlayerBalance(std::int64_t coins) override { withheldCoins = coins; }
  void EnableCoinMeterRollup(bool) override {}
  bool CoinStreamActive() const override { return false; }
  Ref<SceneObject> ShowProgressiveIcon(ProgressivePanelType) override { return {}; }
  void ShowProgressivePanel(std::optional<ProgressivePanelType>) override {}

  // A popup opens, or the last one has closed.
  void SetPopup(bool active) {
    popupActive = active;
    (active ? PopupOpenedEvent : PopupQueueFinishedEvent)();
  }

  bool popupActive = false;
  bool popupQueued = false;
  bool popupsAllowed = true;
  bool hudEnabled = true;
  bool tournamentPaused = false;
  std::int64_t withheldCoins = 0;
};

}  // namespace Integration

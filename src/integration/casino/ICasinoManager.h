#pragma once

#include "ProgressivePanelType.h"
#include "engine/Engine.h"
#include "integration/games/GameLocation.h"

namespace Integration {

// The casino around the loaded game, as the game sees it.
class ICasinoManager : public Single<ICasinoManager> {
 public:
  virtual ~ICasinoManager() = default;

  // The room of the lobby from which the game was opened: "lobby", "high_roller", ...
  virtual std::string CurrentRoomId() const = 0;

  virtual bool PopupActive() const = 0;
  virtual bool PopupQueued() const = 0;
  // While a game presents something of its own, no popup opens. It may also say that its spin is over.
  virtual void AllowPopups(bool allow, bool markSpinAsComplete) = 0;

  // What lies over the game's window, such as an opened side panel.
  virtual bool UIOverlayingGameWindow() const = 0;
  virtual void ConfigureInterfaceForGameLocation(GameLocation gameLocation) = 0;
  // With retainState the casino itself does not switch it on again meanwhile.
  virtual void EnableCasinoHud(bool enable, bool retainState) = 0;
  virtual void EnableWidgetInteraction(bool enable) = 0;
  virtual void PauseTournamentPanelUpdates(bool pause) = 0;

  // Coins that the server has credited already, but the game shows later.
  virtual void WithholdCoinsFromPlayerBalance(std::int64_t coins) = 0;
  virtual void EnableCoinMeterRollup(bool enable) = 0;
  virtual bool CoinStreamActive() const = 0;

  // The jackpots beside the game. Returns where their icon stands.
  virtual Ref<SceneObject> ShowProgressiveIcon(ProgressivePanelType type) = 0;
  virtual void ShowProgressivePanel(std::optional<ProgressivePanelType> type) = 0;

  Event<> PopupOpenedEvent;
  Event<> PopupQueueFinishedEvent;
  Event<> CoinStreamEndPointReachedEvent;
};

}  // namespace Integration

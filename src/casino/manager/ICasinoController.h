#pragma once

#include "base/INetworkData.h"
#include "engine/Engine.h"
#include "integration/casino/ProgressivePanelType.h"
#include "integration/games/GameLocation.h"

namespace Vorq::Casino {

using Integration::INetworkData;

// The casino hub: the screens around the games and what moves between them. The casino manager asks it; what the hub
// wants of the others it says in its events.
class ICasinoController {
 public:
  virtual ~ICasinoController() = default;

  virtual void Init() = 0;
  virtual bool IsInitialized() const = 0;
  virtual void TransitionFromLoadingScreenToCasino() = 0;
  virtual void AccountLoginFailed() = 0;
  virtual void ShowConnectingDialog() = 0;

  // Presents what waits in the event queue, as far as nothing stands in the way.
  virtual void ProcessEventQueue() = 0;
  virtual bool IsPopupShowing() const = 0;

  // A spin
  virtual bool CheckSpinCanBePerformed(std::int64_t spinWager, bool freeGames) = 0;
  virtual void SpinSequenceStarted(std::int64_t spinWager, bool freeGames) = 0;
  virtual void SpinSequenceComplete(bool enableInterface) = 0;
  virtual void ProcessSpinAwards() = 0;
  virtual void QueueWinMeterCoinStreamAnimation(float duration, std::int64_t coinsRollingUp) = 0;
  virtual void UpdateCoinBalance(float duration) = 0;
  virtual void UpdateExperience() = 0;
  virtual void EnableCoinMeterRollup(bool enable) = 0;
  virtual void WitholdCoinsFromPlayerBalance(std::int64_t coins) = 0;

  // A game
  virtual void GameLoaded(const std::string& gameId) = 0;
  virtual void GameUnloaded(const std::string& gameId) = 0;
  virtual void HandleGameLoadError(const std::string& gameId) = 0;
  // True when something waits to be presented.
  virtual bool GameTransitionComplete() = 0;
  virtual void ConfigureInterfaceForGameLocation(Integration::GameLocation gameLocation) = 0;

  // The panels around it
  virtual void EnableTopHud() = 0;
  virtual void DisableTopHud() = 0;
  virtual void EnableWidgetPanel() = 0;
  virtual void DisableWidgetPanel() = 0;
  virtual bool IsUiOverlayingGameWindow() const = 0;
  virtual void PauseTournamentPanelUpdates(bool pause) = 0;
  virtual void ShowProgressivePanel(std::optional<Integration::ProgressivePanelType> type) = 0;
  virtual Ref<SceneObject> ShowProgressiveIconForGameLayerAnimation(Integration::ProgressivePanelType type) = 0;

  virtual void HandleTransactionFailure(const std::string& productId, const std::string& error) = 0;
  virtual void HandleAdFail() = 0;

  Event<> CloseGameEvent;
  Event<bool> FacebookConnectEvent;  // whether permissions are asked for again
  Event<const std::vector<std::string>&> FacebookLoginWithPermissionsEvent;
  Event<> FacebookLogoutEvent;
  Event<> FacebookRedeemGiftCardEvent;
  Event<int> RateAppEvent;
  Event<const std::string&, const std::string&> PurchaseRequestEvent;  // product and store id
  Event<const INetworkData&> SendServerRequestEvent;
  Event<> UserInitiatedReconnectEvent;
  Event<> PopupOpenedEvent;
  Event<> PopupQueueFinishedEvent;
};

}  // namespace Vorq::Casino

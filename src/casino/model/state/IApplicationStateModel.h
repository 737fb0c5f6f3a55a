#pragma once

#include "casino/model/IDataUpdateModel.h"
#include "integration/casino/ProductTypes.h"

namespace Vorq::Casino {

class IAnimationOverlayController;
class IDialogController;

enum class ApplicationScene { Game, Lobby, Login };
enum class GameScene { BaseGame, BonusGame };

// One tier of a jackpot that the casino adds to the loaded game.
struct CasinoProgressiveIdLookup {
  std::string BrandedId, ProgressiveId;
};

// What the casino knows of the loaded game.
struct MachineState {
  bool CasinoProgressiveActive = false;
  std::vector<CasinoProgressiveIdLookup> CasinoProgressiveTiers;
  bool CasinoProgressiveUnlocked = false;
  int CasinoProgressiveUnlockLevel = 0;
  std::optional<GameScene> CurrentScene, NextScene;  // the next one is where the last spin leads

  // Or on the way into one. Until the next spin also when the game has come home from it; IGameLayer::AllowGameExit()
  // tells whether it has.
  bool IsInBonus() const { return CurrentScene == GameScene::BonusGame || NextScene == GameScene::BonusGame; }
};

// Where the player is, what a spin has under way, and who holds the interface.
class IApplicationStateModel : public virtual IDataUpdateModel {
 public:
  virtual ApplicationScene CurrentScene() const { return ApplicationScene::Login; }
  virtual void SetCurrentScene(ApplicationScene scene) {}
  virtual std::string CurrentGameId() const { return {}; }  // empty while no game is open
  virtual std::string PreviousGameId() const { return {}; }
  virtual MachineState CurrentGameState() const { return {}; }
  virtual std::string CurrentGameCasinoTriggeredProgressive() const { return {}; }

  virtual bool SpinActive() const { return {}; }
  virtual void SetSpinActive(bool active) {}

  // Coins that the player's balance includes or lacks already, while the screen does not show it yet.
  virtual std::int64_t CoinsFromActiveSpin() const { return {}; }
  virtual void SetCoinsFromActiveSpin(std::int64_t coins) {}
  virtual std::int64_t CoinsFromOutboundWager() const { return {}; }
  virtual void SetCoinsFromOutboundWager(std::int64_t coins) {}
  virtual std::int64_t CoinsWitheldByGame() const { return {}; }
  virtual void SetCoinsWitheldByGame(std::int64_t coins) {}
  virtual std::int64_t CoinsFromActiveAnimationOverlays() const { return {}; }

  virtual bool GameSuppressingPopups() const { return {}; }
  virtual void SetGameSuppressingPopups(bool suppressing) {}
  virtual bool GameSuppressingCoinMeterRollups() const { return {}; }
  virtual void SetGameSuppressingCoinMeterRollups(bool suppressing) {}
  virtual bool GameDisabledCasinoHud() const { return {}; }
  virtual void SetGameDisabledCasinoHud(bool disabled) {}
  // A game has been left, in the middle of whatever it was. What it did not get to show belongs to the player.
  virtual void TakeBackFromGame() {}

  virtual bool DialogShowing() const { return {}; }
  // An animation that has to end before anything else is presented.
  virtual bool BlockingAnimationPlaying() const { return {}; }
  virtual void SetBlockingAnimationPlayingFlag(bool playing) {}
  virtual void SetAnimationOverlayControllerReference(Ref<IAnimationOverlayController> controller) {}
  virtual void SetDialogControllerReference(Ref<IDialogController> controller) {}

  virtual void SendReturnToLobbyNetworkRequest() {}
  virtual bool ReturnToLobbyRequestOutbound() const { return {}; }

  Event<> BlockingAnimationFinishedEvent;
  Event<> ConcurrencyErrorEvent;  // the account is playing elsewhere
  Event<> ForcedToLobbyEvent;
  Event<> IdleErrorEvent;
  Event<> ReturnToLobbyEvent;
  Event<ProductCurrencyType> PurchaseSuccessEvent;
  Event<ProductCurrencyType> PurchaseFailedEvent;
};

}  // namespace Vorq::Casino

#pragma once

#include "casino/panels/ICasinoComponentController.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

enum class TopHudButtonType { CoinBalance, Deal, DiamondBalance, Home, LevelUp, PiggyBank, Settings, Store, Vip };

// The bar at the upper edge of the screen: balances, level and the way home.
class ITopHudController : public virtual ICasinoComponentController, public Single<ITopHudController> {
 public:
  // Counts to the new balance in that time. True when the player can see it count.
  virtual bool SetBalance(std::int64_t balance, float duration, bool playSounds, bool showOverlay) = 0;
  bool SetBalance(std::int64_t balance, float duration = 0) {
    return SetBalance(balance, duration, duration > 0, true);
  }
  // Coins are on their way: the balance counts as long as they fly.
  virtual void AdjustActiveBalanceRollup(float duration, std::int64_t wagerValue) = 0;
  virtual bool CheckNewBalanceWillTriggerRollup(std::int64_t balance) const = 0;
  virtual void EnableCoinMeterRollup(bool enable) = 0;
  virtual void SetDiamondBalance(std::int64_t balance, float duration = 0) = 0;
  virtual void SetLevel(int level) = 0;
  virtual void SetLevelProgress(float progress, float duration) = 0;

  virtual void SetLobbyState() = 0;
  virtual void SetInGameState() = 0;
  virtual void EnableButton(const std::vector<TopHudButtonType>& buttons) = 0;
  virtual void DisableButton(const std::vector<TopHudButtonType>& buttons) = 0;
  virtual void PlayPiggyBankAnimation() = 0;
  virtual void ResumeAnimation() = 0;
  // Where the first diamonds are counted.
  virtual void ShowDiamondOnboardingTooltip(const Event<>& closed) = 0;
  virtual bool MenuIsOpen() const = 0;
  // False when none is open.
  virtual bool CloseMenu() = 0;

  Event<> ReturnToLobbyEvent;
};

}  // namespace Vorq::Casino

#pragma once

#include "casino/texts/CountdownClock.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/AnimatedComponent.h"

// Buttons of the top HUD that say how things stand.
namespace Vorq::Casino {

// Opens the coin store, and looks different as long as that has a sale.
class BuyCoinsButton : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class BuyCoinsButtonSkin { BuyCoins, Sale };
  void SetButtonSkin(BuyCoinsButtonSkin skin);
  // In the server's time, in milliseconds. Without one the sale lasts until somebody ends it.
  void SetSaleExpirationTime(std::optional<std::int64_t> time) { saleExpirationTime = time; }

 protected:
  void Update() override;

 private:
  ButtonSkin saleSkin;
  std::optional<std::int64_t> saleExpirationTime;
};

// An offer that runs out. Shortly before, it says so.
class DealButton : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  enum class DealButtonSkin { Untimed, Timed };
  void SetButtonSkin(DealButtonSkin skin);
  void SetCountdownExpiration(std::int64_t endTime);

  Event<> DealExpiredEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Update() override;

 private:
  void TimeExpiredHandler();

  ButtonSkin timedSkin;
  Ref<CountdownClock> offerCountdownClock;
  int timeExpiringTooltipMinThreshold = 0;  // the tooltip comes with so many seconds left,
  int timeExpiringTooltipMaxThreshold = 0;  // but not with less than these
  Ref<Foundation::AnimatedComponent> timeExpiringTooltip;
  bool timeExpiringTooltipShown = false;
};

// Coins drop into it with each spin, until it is full.
class PiggyBankButton : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  void SetPiggyBankFull(bool full);
  void PlayAddAnimation();

 protected:
  void OnEnabled() override;

 private:
  void ShowState();
  void Play(const char* state);

  ButtonSkin piggyBankFullSkin;
  Ref<Animator> piggyBankAnims;
  std::optional<bool> piggyBankFull;
};

}  // namespace Vorq::Casino

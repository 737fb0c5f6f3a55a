#pragma once

#include "foundation/meters/UvOdoRollupMeter.h"

namespace Vorq::Casino {

// A jackpot in the casino around the games: on a tile of the lobby, in a panel. It is grey while the player's bets are
// too low for it.
class CasinoOdoRollupMeter : public Integration::ProgressiveInterface::UvOdoRollupMeter {
 public:
  void Describe(Fields& fields) override;

  void SetAvailability(bool available) override;
  Event<bool> SetAvailabilityEvent;

  void SetAlpha(float alpha);
  void SetProgressiveIds(const std::string& gameId) { SetProgressive(gameId, ProgressiveName()); }
  void SetProgressiveIds(const std::string& gameId, const std::string& progressiveId) {
    SetProgressive(gameId, progressiveId);
  }

 protected:
  void OnEnabled() override;

 private:
  Ref<SceneObject> availabilityOverlay;  // shown while it cannot be won
  Ref<SceneObject> scaleReference;       // into whose rectangle the meter is fitted
  Color activeColor, disabledColor;
};

// Has the clips of a tile fade its jackpot.
class CarouselProgressiveMeter : public Component {
 public:
  void Describe(Fields& fields) override;

 protected:
  void OnAnimated() override;

 private:
  Ref<CasinoOdoRollupMeter> progressiveOdometer;
  float odometerAlpha = 1;
};

}  // namespace Vorq::Casino

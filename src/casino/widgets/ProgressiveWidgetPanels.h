#pragma once

#include "CasinoWidgetPanel.h"
#include "ModelWidget.h"
#include "casino/buttons/Tooltips.h"
#include "casino/icons/LockIcon.h"
#include "casino/meters/CasinoOdoRollupMeter.h"
#include "casino/model/state/IApplicationStateModel.h"
#include "casino/views/GameLocationContextualComponent.h"

namespace Vorq::Casino {

// The jackpots of the open game.
class ProgressiveWidgetPanel : public CasinoWidgetPanel {
 public:
  void Describe(Fields& fields) override;

  // The player cannot ask about them while he has to pick.
  void ConfigureForGameLocation(Integration::GameLocation location) override;
  // To which a game lets its own jackpot fly.
  Ref<SceneObject> ProgressiveIconTransform() const { return progressiveIcon ? progressiveIcon : &Owner(); }

 protected:
  void OnCreated() override;
  void OnAnimated() override;

  std::vector<Ref<CasinoOdoRollupMeter>> progressiveOdometers;

 private:
  void SetAvailabilityHandler(bool available);

  float odometerAlpha = 1;  // moved by the clips of the panel
  Ref<CasinoOdoRollupMeter> availabilityOdometerListener;
  Ref<SceneObject> disabledOverlayBackground, progressiveIcon;
  Ref<GameLocationContextualComponent> tooltipStates;
  Ref<ButtonTriggeredTooltip> tooltipButton;
};

// Those that the casino adds to many games. They open at a level of their own.
class SharedProgressiveWidgetPanel : public ModelWidget<ProgressiveWidgetPanel, IApplicationStateModel> {
 public:
  void Describe(Fields& fields) override;

 protected:
  void ModelUpdateHandler() override;
  // Another game was opened. False while its jackpots are not known yet.
  virtual bool ShowJackpotsOf(const std::string& gameId);
  // Nothing is behind them. A closed lock shakes.
  void OnPointerClick(const PointerEvent& event) override;

 private:
  Ref<LockIcon> lockIcon;
  std::string currentGameId;
};

// Up to five of them, from "Grand" to "Mini". Each game has some.
class GrommundJackpotWidgetPanel final : public SharedProgressiveWidgetPanel {
 public:
  void Describe(Fields& fields) override;

 protected:
  bool ShowJackpotsOf(const std::string& gameId) override;

 private:
  static constexpr size_t tierCount = 5;

  std::array<Ref<SceneObject>, tierCount> containers;  // from the grand one on
  std::array<Ref<SceneObject>, tierCount> tooltips;    // for one tier, for two, …
  Ref<SceneObject> spaceFller01, spaceFller02;         // in the place of missing ones
};

}  // namespace Vorq::Casino

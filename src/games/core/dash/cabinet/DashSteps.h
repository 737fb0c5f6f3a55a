#pragma once

#include "games/core/dash/ButtonSkinner.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/Step.h"
#include "integration/cabinet/PanelRemotes.h"

// What flows ask of the cabinet. Each step does one thing and is done.
namespace Games::Shared {

class DelayedEnableDash final : public Step {
 public:
  void Describe(Fields& fields) override;

  bool enableDash = true;
  bool allowSpinStart = true;
  DelayObject disableNonSpinButtonsDelay;  // follows, unless a popup is open

 protected:
  void Perform() override;
};

class DelayedDisableNonSpinButtons final : public Step {
 protected:
  void Perform() override;
};

// Tells the dash that the game is on its way to another scene.
class DelayedDashTransition final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(transitioning)); }

  bool transitioning = true;

 protected:
  void Perform() override;
};

// The game spins by itself, as in free games.
class DelayedEnableAutoPlay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableAutoPlay)); }

  bool enableAutoPlay = true;

 protected:
  void Perform() override;
};

class DelayedStopPlayerAutoPlay final : public Step {
 protected:
  void Perform() override;
};

// Another look for the spin button, until the clean-up.
class DelayedForceSpinButtonTexture final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(forcedSpinButtonTexture, updateTexture)); }
  void Cleanup() override { Force(""); }

  std::string forcedSpinButtonTexture;
  bool updateTexture = true;

 protected:
  void Perform() override;

 private:
  void Force(const std::string& texture) const;
};

// Whether a button of the game looks disabled when it is.
class DelayedAllowDisabledButtonSkin final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(buttonSkinner, allowDisplayingDisabled)); }

  Ref<ButtonSkinnerBase> buttonSkinner;
  bool allowDisplayingDisabled = true;

 protected:
  void Perform() override;
};

class DelayedShowFauxCabinet final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableFauxCabinet)); }

  bool enableFauxCabinet = false;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;
};

// Moves content of the game onto a panel of the cabinet, in front of everything or behind it, until the clean-up.
class DelayedPanelControl final : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(panelName, content)); }
  void Cleanup() override;

  std::string panelName = "Fullscreen_FrontOfUI";
  std::vector<Ref<SceneObject>> content;

 protected:
  void OnStarted() override { TakeContent(); }
  void OnDestroyed() override;
  void Perform() override;

 private:
  void TakeContent();
  void PoweredOnHandler() { Finish(); }

  Ref<Integration::CabinetInterface::IPanelRemote> panelRemote;
};

// Runs a step whenever the player changes his bet.
class BetStopChangedDelay : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(onBetIndexChangedDelay)); }

  DelayObject onBetIndexChangedDelay;

 protected:
  void OnCreated() override;

 private:
  void BetIndexChangedHandler(int, bool) { onBetIndexChangedDelay->PerformDelayAction({}); }
};

}  // namespace Games::Shared

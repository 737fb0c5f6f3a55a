#pragma once

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/dash/Button.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/Step.h"

namespace Games::WelMarrow {

using namespace Shared;

class GhostActivationDelayController;

// One of the ghosts at the volcano. Until the player picks it, nobody knows whether it has the laser.
class Ghost : public Component {
 public:
  void Describe(Fields& fields) override;

  // What the server calls it: its object's name, unless it has one of its own.
  const std::string& Name() const { return name.empty() ? Owner().name : name; }
  void SetEnabled(bool buttonEnabled, bool colliderEnabled);
  void Show(bool show);
  void SetWin(std::int64_t coins);
  void PlayGhostLoop();
  // The one that leaves when this one has its say.
  void UpdateGhostToDeactivate(const Ref<Ghost>& ghost);

  void WinningGhostReceived(const DelayCallback& callback);
  void LosingGhostReceived(const DelayCallback& callback) { laserGhostPickedDelay->PerformDelayAction(callback); }
  void LosingGhostNotPicked(const DelayCallback& callback) { laserGhostNotPickedDelay->PerformDelayAction(callback); }
  // Cuts short how it shows its coins.
  void SlamWinningGhostInProgress();

  Event<Ghost&> GhostPressedEvent;
  Event<Ghost&> GhostPressFinishedEvent;

  std::string name;
  Ref<Button> button;
  Ref<ClipPlayer> animationPlayer;
  Ref<Clip> loopAnimation;
  Ref<Label> winText;
  DelayObject ghostPressedDelay;
  DelayObject winningGhostDelay;
  DelayObject laserGhostPickedDelay;
  DelayObject laserGhostNotPickedDelay;  // it was the last one, and nobody had to pick it
  Ref<GhostActivationDelayController> pickedGhostActivationDelayController;

 protected:
  void OnCreated() override;

 private:
  void InvokeGhostPressedEvent(const std::string& buttonAction);
  void OnGhostPressedComplete(IDelayElement&) { GhostPressFinishedEvent(*this); }
  void WinningGhostDelayFinished(IDelayElement& step);

  bool slammable = false;
  DelayCallback winSeen;
};

// Lets a ghost appear or leave.
class GhostActivationDelayController : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(enableGameObject)); }

  void UpdatedSelectedGhosts(const Ref<Ghost>& ghostToDisable) { ghost = ghostToDisable; }

  bool enableGameObject = false;

 protected:
  void Perform() override { Finish(); }
  void Rest() override;

 private:
  Ref<Ghost> ghost;
};

// Tells which ghosts the player has picked before the one that he picks now.
class PreviousGhostPickedController : public Component {
 public:
  void UpdatePreviouslyPickedGhost(const std::vector<Ref<Ghost>>& ghosts) { PreviousGhostPickUpdated(ghosts); }

  Event<const std::vector<Ref<Ghost>>&> PreviousGhostPickUpdated;
};

// Passes until a ghost of that name is among them.
class GhostLoopResetCondition : public ConditionalBase {
 public:
  GhostLoopResetCondition() { passes = true; }

  void Describe(Fields& fields) override { fields(NAMED(previousGhostPickedController, ghostName)); }

  Ref<PreviousGhostPickedController> previousGhostPickedController;
  std::string ghostName;

 protected:
  void OnCreated() override;

 private:
  void PreviousGhostPickUpdated(const std::vector<Ref<Ghost>>& ghosts);
};

}  // namespace Games::WelMarrow

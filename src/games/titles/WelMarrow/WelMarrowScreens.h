#pragma once

#include "PickToBonusDataForwarder.h"
#include "WelMarrowDataForwarder.h"
#include "games/core/media/sprites/SpriteSequencePlayer.h"
#include "games/core/steps/CleanupElement.h"

// What the player reads before and after the ghosts.
namespace Games::WelMarrow {

// What he brings, and what three friendly ghosts make of it.
class WelMarrowIntroScreenController : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<PickToBonusDataForwarder> pickToBonusDataForwarder;
  Ref<Label> bonusWinsValueText, totalCreditsValueText;

 protected:
  void OnCreated() override;

 private:
  void PickInfoReceived(const PickToBonusDataForwarder::PickToBonusPickInfo& info);
};

class WelMarrowSummaryScreenController : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(welMarrowDataForwarder, totalCreditsValueText)); }

  Ref<WelMarrowDataForwarder> welMarrowDataForwarder;
  Ref<Label> totalCreditsValueText;

 protected:
  void OnCreated() override;

 private:
  void PickInfoReceived(const WelMarrowDataForwarder::WelMarrowPickInfo& info);
};

// Shows one of several messages.
class WelMarrowMessageController : public Step, public virtual ICleanup {
 public:
  void Describe(Fields& fields) override { fields(NAMED(collectMessages)); }
  void Cleanup() override { ShowOnly(-1); }

  std::vector<Ref<SceneObject>> collectMessages;

 protected:
  void Perform() override;

 private:
  void ShowOnly(int message);
};

// Makes a flip-book the one that the player of it goes on with, and then cleans up.
class DelayedMultiSpriteSequenceCleanup : public CleanupElement {
 public:
  void Describe(Fields& fields) override;

  Ref<SpriteSequencePlayer> spritePlayer;
  Ref<SpriteSequence> spriteSequence;

 protected:
  void Perform() override;
};

}  // namespace Games::WelMarrow

#pragma once

#include "PettiGrollePickController.h"
#include "engine/text/Label.h"
#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/core/steps/Step.h"

namespace Games::PttGrolle_6R {

class EnvelopePickConstants;

// What the player reads in an envelope: a thing and its price, a card for what is special, or what that has brought.
class PettiGrollePickValueDisplay final : public Component, public virtual ICleanup {
 public:
  using Value = Counted<PettiGrollePickValue>;

  void Describe(Fields& fields) override;

  void SetupPickedDisplay(const Value& value, const Ref<EnvelopePickConstants>& item);
  void SetupPostSubBonusDisplay(const Value& value, const Ref<EnvelopePickConstants>& item);
  void StartTypoIdle() const;  // the amount shines in turning colours until it is sure
  void Cleanup() override;

  Ref<SceneObject> notCovered, wrongBill, xRay, eyeExam;
  Ref<SceneObject> typo;  // may be missing: then it is written
  Ref<SceneObject> textParent;
  Ref<Label> itemText;
  std::vector<Ref<Label>> valueText;
  Ref<ClipPlayer> valueTextAnimationPlayer, nameTextAnimationPlayer;  // their colours

 private:
  void ShowText(const std::string& itemName, const std::string& pickValue, const char* nameColor) const;
  static void SampleTextAnimation(const Ref<ClipPlayer>& player, const char* clip);
};

// Shows what was in the envelopes that nobody has opened, one after another.
class PettiGrolleDelayedDisplayUnpicked final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(pickButtons, timeBetweenReveals)); }
  // Those that are still closed open at once.
  void InterruptReset(bool callDelayFinished) override;

  std::vector<Ref<PickButtonPresentation>> pickButtons;
  float timeBetweenReveals = 0.25f;  // seconds

 protected:
  void Perform() override;

 private:
  Routine PlayUnselectedFlows();
};

}  // namespace Games::PttGrolle_6R

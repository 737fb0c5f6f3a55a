#pragma once

#include "HospitalChargesSceneConstants.h"
#include "PettiGrollePickValueDisplay.h"
#include "games/core/media/AudioHolder.h"

namespace Games::PttGrolle_6R {

enum class PettiGrolleEnvelopeType { Default, XRay, EyeExam, Typo, WrongBill, NotCovered };

// What kind of envelope holds it.
PettiGrolleEnvelopeType KindOfEnvelope(const PettiGrollePickValue& value);

// Something that the hospital charges for, and what the nurse has to say about it: one more pillow.
class EnvelopePickConstants final : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(pickIndex, itemSound, envelopeText, meterText, nurseReaction));
  }

  int pickIndex = 0;  // the envelope in which it may be
  Ref<AudioHolder> itemSound;
  std::string envelopeText;
  std::string meterText;  // the same when it is empty
  DelayObject nurseReaction;
};

// How the envelopes are written on, and all that may be charged.
class EnvelopeConstants final : public Component {
 public:
  struct NonDefaultNurseReaction {
    void Describe(Fields& fields) { fields(NAMED(type, flow)); }

    PettiGrolleEnvelopeType type = PettiGrolleEnvelopeType::Default;
    DelayObject flow;
  };

  void Describe(Fields& fields) override;

  // Several things take turns in an envelope. The same number finds the same one.
  Ref<EnvelopePickConstants> GetEnvelopeDisplay(int pickIndex, int randomNumber) const;
  DelayObject GetNurseReaction(PettiGrolleEnvelopeType type) const;

  std::string xRayEnvelopeValueFormat = "{0}x";
  std::string typoEnvelopeName = "TYPO";
  std::string eyeExamEnvelopeName = "EYE EXAM";
  std::string eyeExamMeterDisplay = "EYE EXAM";
  std::string xRayEnvelopeName = "X-RAY";
  std::string notCoveredEnvelopeName = "Not Covered";
  Ref<AudioHolder> envelopeOpenAudio;
  std::vector<Ref<EnvelopePickConstants>> envelopeConstants;
  std::vector<NonDefaultNurseReaction> otherNurseReactions;
};

// One of the envelopes. It opens, shows what is in it, and lets the nurse, the thing itself and Joe have their say.
class EnvelopePresentation final : public Component {
 public:
  void Describe(Fields& fields) override;

  bool IsRevealing() const { return isRevealing; }
  void PlayReveal(const Event<>& callback);
  void SlamReveal();
  void InterruptReveal();
  void PlayReset(bool animate);
  void DisplayPowerhitPick();
  void UpdateSubBonusDisplay();  // to what has been won there
  void PlayDim();

  int pickIndex = 0;
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> openAnimation, dimAnimation, resetAnimation;
  Ref<SceneObject> closedEnvelope, openEnvelope, dimEnvelope;
  Ref<PettiGrollePickValueDisplay> valueDisplay, dimValueDisplay;

 private:
  Counted<PettiGrollePickValue> Value() const;
  Ref<EnvelopePickConstants> Item() const;
  void StayOpen() const;
  void Show(const Ref<SceneObject>& look) const;
  Routine Open();
  void OnEnvelopeOpen(bool slammed);
  void NurseIsDone(IDelayElement&) { OnNurseRevealComplete(); }
  void OnNurseRevealComplete();
  void OnItemSoundLoaded(AudioHolder& audioToPlay);
  void OnItemSoundComplete(AudioHolder& audio);
  void PlayCharacterReactions();
  void OnCharacterReactionComplete();
  void CleanupReveal();

  Event<> revealCallback;
  bool isRevealing = false;
  bool performingCharacterReactions = false;
  Ref<AudioHolder> activeAudio;
  DelayObject activeChararcterDelay;
};

// Lets the flows of a button do something with its envelope.
class DelayedEnvelopePresentation final : public Component, public virtual IDelayElement {
 public:
  enum class EnvelopePresentationType { Selected, Reset, PowerhitSelected, UnpickedReveal, UpdateSubBonusDisplay };

  void Describe(Fields& fields) override { fields(NAMED(envelope, type)); }

  void PerformDelayAction(const DelayCallback& delayFinished) override;
  void InterruptReset(bool callDelayFinished) override;

  Ref<EnvelopePresentation> envelope;
  EnvelopePresentationType type = EnvelopePresentationType::Selected;

 private:
  void Revealed() { InterruptReset(true); }

  DelayCallback waiting;
};

}  // namespace Games::PttGrolle_6R

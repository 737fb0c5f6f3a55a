/*
 * Declares what the eye exam's rounds share and how each one is shown. EyeExamConstants holds the
 * texts, clips and buttons common to all rounds, and each EyeExamRoundPresentation reads them by
 * its roundIndex and asks the pick controller what was chosen. EyeExamIdleController runs apart
 * from both, as a cycle of hints that goes on until its Cleanup. The presentations and the hints
 * remember the step that is under way, so that it can be interrupted.
 */
#pragma once

#include "EyeExamPickController.h"
#include "engine/text/Label.h"
#include "games/core/steps/DelayObject.h"
#include "games/core/steps/ICleanup.h"

namespace Games::PttGrolle_6R {

// What the eye exam asks, and how the chart and its two buttons move.
class EyeExamConstants final : public Component {
 public:
  struct EyeExamOption {
    void Describe(Fields& fields) { fields(NAMED(preLeftDisplay, leftOption, preRightDisplay, rightOption)); }

    // The article stands apart from the letter because it depends on it: "IS IT AN" goes with "X",
    // "IS IT A" with "Y".
    std::string preLeftDisplay, leftOption, preRightDisplay, rightOption;
  };

  void Describe(Fields& fields) override;

  // Throws std::out_of_range when examOptions has no entry for the round.
  void SetButtonText(int round) const;
  void PlayButtonIdle() const { PlayOnButtons(buttonsIdleAnimation); }
  void HideButtons() const { PlayOnButtons(buttonsOffAnimation); }
  void ResetButtons() const { PlayOnButtons(buttonsResetAnimation); }

  float creditRevealTiming = 0;  // seconds before each letter that was read wrongly
  // The rounds get their EyeExamValue through this, so it must be set before one of them is read
  // or shows its amount.
  Ref<EyeExamPickController> pickController;
  Ref<Clip> successLeftPickAnimation, successRightPickAnimation, failPickAnimation;
  Ref<Clip> introAnimation, idleAnimation, cleanupAnimation;
  Ref<Clip> successCreditRevealAnimation, failCreditRevealAnimation;
  // The position is the round: six entries serve rounds 0 to 5, and a further round needs a
  // further entry.
  std::vector<EyeExamOption> examOptions = {// by the round
                                            {"IS IT AN", "M", "IS IT AN", "N"}, {"IS IT AN", "X", "IS IT A", "Y"},
                                            {"IS IT A", "B", "IS IT A", "P"},   {"IS IT A", "C", "IS IT A", "G"},
                                            {"IS IT AN", "I", "IS IT AN", "L"}, {"IS IT AN", "E", "IS IT AN", "F"}};
  Ref<ClipPlayer> buttonsAnimationPlayer;
  Ref<Clip> buttonsIdleAnimation, buttonsResetAnimation, buttonsOffAnimation;
  std::vector<Ref<Label>> preLeftButtonTextAreas, leftButtonTextAreas, preRightButtonTextAreas, rightButtonTextAreas;

 private:
  void PlayOnButtons(const Ref<Clip>& clip) const;
};

// One letter of the chart: it comes up, is read, and shows what that was worth. Each can be cut short by a tap.
class EyeExamRoundPresentation final : public Component {
 public:
  void Describe(Fields& fields) override;

  // With slam the callback runs before this returns; otherwise after the clip or a tap, whichever
  // comes first.
  void PlayIntro(const Event<>& callback, bool slam);
  void SlamIntro();
  void PlayIdle() const;
  // The controller must know the pressed button by now, as the choice of flows depends on
  // PickIndex.
  void PlayReveal(const Event<>& callback);
  void SlamReveal();
  bool RevealSlammed() const { return revealSlammed; }
  void PlayOutro(const Event<>& callback);
  // The callback comes when the sound for the amount has ended, unless SlamCreditAmount drops it.
  void ShowCreditAmount(const DelayCallback& callback);
  void SlamCreditAmount();
  void PresentPowerhitPick(const EyeExamValue& pick);
  void SetupAfterPowerhit(bool pickSelected);
  void Cleanup();

  // Picks both the controller's value and the entry of examOptions, so the two lists must be in
  // the same order.
  int roundIndex = 0;
  bool invertChoice = false;                         // the left button stands for what is on the right of the chart
  DelayObject leftSeletionFlow, rightSelectionFlow;  // of the button
  DelayObject leftPickFlow, rightPickFlow;           // on the chart
  DelayObject correctPickReactions, wrongLeftPickReactions, wrongRightPickReactions;
  Ref<ClipPlayer> lettersAnimationPlayer;
  std::vector<Ref<Label>> valueTextAreas;
  DelayObject successRevealAmountAudio, failRevealAmountAudio;

 private:
  const EyeExamConstants& Constants() const;
  Counted<EyeExamValue> PickValue() const;
  bool LeftButtonPicked() const { return PickValue()->PickIndex == 0; }
  // Without invertChoice button 0 means the left of the chart, with it button 1 does. A PickIndex
  // of -1 counts as right in either case, so this means something only after a pick.
  bool LeftChartOptionPicked() const { return PickValue()->PickIndex == (invertChoice ? 1 : 0); }
  const Ref<Clip>& PickClip(bool successful) const;
  const Ref<Clip>& CreditClip() const;
  void PlayOnLetters(const Ref<Clip>& clip) const;
  void PoseLetters(const Ref<Clip>& clip) const;

  Routine Intro();
  void CleanupIntro();
  // Runs one step and calls next when it is done; a slam interrupts it through activeRevealDelay.
  void PerformRevealStep(const DelayObject& step, void (EyeExamRoundPresentation::*next)(IDelayElement&));
  void ButtonSelected(IDelayElement&);
  void OptionPicked(IDelayElement&);
  Routine ShowAnswer();
  void Reacted(IDelayElement&);
  void CleanupReveal();
  void WriteAmount() const;
  void AmountShown(IDelayElement& step);

  // Each is emptied when it is called, so that it cannot run twice.
  Event<> revealCallback, introCallback;
  DelayCallback summaryRevealCallback;
  // The step that is under way, for a slam to interrupt; cleared when it is over.
  DelayObject activeRevealDelay, activeSummaryDelay;
  bool revealSlammed = false;
};

// While the player hesitates somebody points at the letter and says something, about it and in general, in turn.
class EyeExamIdleController final : public Component, public virtual ICleanup {
 public:
  struct RoundIdleFlows {
    void Describe(Fields& fields) { fields(NAMED(genericIdleFlow, letterIdleFlow)); }

    DelayObject genericIdleFlow, letterIdleFlow;
  };

  void Describe(Fields& fields) override;

  // While the hints already run, this only changes the round they are about.
  void StartIdle(int round);
  void Cleanup() override;

  // Counted from the end of one hint, after the pointing has been taken back, to the start of the
  // next.
  float timeBetween = 5;  // seconds
  DelayObject pointIntro, pointOutro, idleCleanup;
  DelayObject touchScreenInput, touchScreenInputCleanup;
  std::vector<RoundIdleFlows> roundFlows;

 private:
  void Perform(const DelayObject& step, void (EyeExamIdleController::*next)(IDelayElement&));
  // The cycle is PlayElement, Speak, PointAway, Rest, PlayNextLater and back to PlayElement.
  void PlayElement() { Perform(pointIntro, &EyeExamIdleController::Speak); }
  void Speak(IDelayElement&);
  void PointAway(IDelayElement&) { Perform(pointOutro, &EyeExamIdleController::Rest); }
  void Rest(IDelayElement&);
  Routine PlayNextLater();

  int currentRound = 0;
  bool playGenericNext = false;
  DelayObject activeDelay;
  // Keeps a second StartIdle from starting a second cycle beside the first.
  bool isIdleActive = false;
};

}  // namespace Games::PttGrolle_6R

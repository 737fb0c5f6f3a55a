#pragma once

#include "TalentShowData.h"
#include "games/core/steps/ICleanup.h"

namespace Games::MrSld_5R {

// Says how many trainers the player may still pick, and lets the next one wait for his turn.
class TalentShowPickPromptSignController : public Step, public virtual ICleanup, public virtual IPicksPerCycleListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePicksPerCycle(int count) override { picksPerCycle = count; }
  void Cleanup() override;

  Event<> ShowBonusRoundText;            // a round of a single pick
  Event<> BonusRoundShowDefaultMessage;  // and its end

  int numberOfPicks = 3;  // in the others
  Ref<ClipPlayer> animationComponent;
  Ref<Clip> flashAnimationClip;
  std::vector<Ref<SceneObject>> pickPromptObjects;  // by the picks that are left
  Ref<SceneObject> bonusRoundObject, defaultMessageObject;
  Ref<TalentShowPickDataHolder> pickDataHolder;
  Ref<ClipPlayer> chairPickAnimationParent;
  std::vector<Ref<SceneObject>> chairPickMessages;  // likewise
  std::vector<DelayObject> pickWaitDelays;          // likewise

 protected:
  void OnCreated() override { picksLeft = numberOfPicks; }
  void Perform() override;

 private:
  void TurnOffAllMessages() const;
  void Flash(const Ref<ClipPlayer>& sign) const;
  void InterruptTrainerWaitDelays(int index) const;  // -1: all

  int picksLeft = 3;
  int picksPerCycle = 3;
};

// What the show has paid, and for how many lines.
class TalentShowSummaryScreenController : public Step {
 public:
  void Describe(Fields& fields) override;

  DelayObject creditWinnerMono, multiLinesCreditWinnerMono, bonusCompleteMono;
  Ref<GenericDataForwarderBase> initiatingLinesGenericForwarder, totalWinGenericForwarder;
  std::string initiatingLinesDataName = "InitiatingLines";
  std::string totalWinDataName = "TotalWin";
  float initiatingLinesRollupStepDuration = 0.5f;
  std::vector<Ref<TextRollupMeter>> initiatingLinesText;
  std::vector<Ref<Label>> totalWinTexts;
  Ref<Label> bonusWinText;  // of one line

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void CurrentDelayFinished(IDelayElement&);

  DelayObject currentDelayElement;
};

}  // namespace Games::MrSld_5R

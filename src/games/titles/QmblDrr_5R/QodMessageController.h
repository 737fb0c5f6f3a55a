#pragma once

#include "QodMultiplierDataForwarder.h"
#include "QodMultiplierDisplay.h"
#include "games/bonuses/freegames/FreeGamesParametersForwarder.h"
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/conditions/WinThresholdConditions.h"
#include "games/core/messages/MessageCycleManager.h"
#include "games/core/steps/TimedStep.h"

namespace Games::QmblDrr_5R {

// What the crier promises: that a multiplier comes with the next spin, that the next win has it, and that all wins have
// had it. As a condition it passes while he promises nothing.
class QodMessageController final : public ConditionalBase {
 public:
  void Describe(Fields& fields) override;

  // The reels stand.
  void PostSpinUpdate();
  void SnapUpdate();

  Ref<QodMultiplierDataForwarder> multiplierDataForwarder;
  Ref<WinsForwarder> winsForwarder;
  Ref<FreeGamesParametersForwarder> freeGamesParametersForwarder;
  Ref<MessageCycleManager> messageCycleManager;  // shown otherwise, unless there is a default message
  Ref<SceneObject> defaultMessage;
  Ref<QodMultiplierSprites> multiplierSprites;
  Ref<QodMultiplierDisplay> allWinMultiplierDisplay, nextWinMultiplierDisplay, guaranteedMultiplierDisplay;
  Ref<ClipPlayer> allWinsMessage, nextWinMessage, guaranteedMessage;
  Ref<Clip> fadeInClip, fadeOutClip, winIntroClip, winLoopClip;
  DelayObject flyingCash;

 protected:
  void OnCreated() override;
  void OnEnabled() override { SetPasses(true); }
  void OnDisabled() override { Snap({}, {}); }

 private:
  using Message = Ref<ClipPlayer>;
  using Display = Ref<QodMultiplierDisplay>;

  void OnMultiplierDataReceivedEvent();
  void WinsForwarderOnForwardWins(const WinList& wins) { hasWins = !wins.empty(); }
  const MultiplierData* Guaranteed() const;
  // The message fades in after the last one. Without one he is silent.
  void Say(const Message& message, const Display& display, bool celebrates = false);
  Routine SayNext(Message message, Display display, bool celebrates);
  void Snap(const Message& message, const Display& display);
  void HideAllBut(const Message& message) const;
  void ShowDefaultMessage(bool show) const;
  void SetMultiplierSprite(const Display& display) const;

  Message currentMessage;  // also while it fades in
  bool hasWins = false;
  std::optional<MultiplierData> storedData;  // of which he speaks
};

// What the crier says aloud after a spin: the value of the multiplier with which it has won, or, when there has been
// none for long, that of the next one.
class QodDelayedMultiplierVoiceOver final : public Step {
 public:
  void Describe(Fields& fields) override;

  DelayObject guaranteedPrefix, guaranteedSuffix, allWinsPrefix, allWinsSuffix;
  std::vector<DelayObject> guaranteedMultipliers, allWinsMultipliers;  // from 3 on
  DelayObject quimbleDarroVoiceOverDelay;                              // for great wins
  Ref<QodMultiplierDataForwarder> multiplierForwarder;
  ConditionObject winCondtion50x, winCondtion5x;

 protected:
  void OnCreated() override;
  void Perform() override;

 private:
  static constexpr int longTime = 10;  // spins

  void OnMultiplierDataReceived();
  void Speak(std::vector<DelayObject> words);
  void SpeakNext(IDelayElement&);

  bool playAllWinsMultiplier = false, playGuaranteedMultiplier = false;
  int noMultiplierSpins = longTime;
  std::vector<DelayObject> toSay;  // the next word last
  DelayObject activeAudio;
};

}  // namespace Games::QmblDrr_5R

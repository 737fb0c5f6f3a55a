/*
 * Chooses one of three messages from the multiplier data and fades between them, and separately
 * strings together the spoken words for the same data. New data selects the message for an active
 * or an imminent multiplier; PostSpinUpdate then turns to the message for all wins if the
 * multiplier was applied and there were wins. Say does this with a routine and SnapUpdate at once,
 * and both keep currentMessage and the condition's result in line. The voice-over notes at each
 * arrival of data what may be said, and Perform later says it word by word.
 */
#include "QodMessageController.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::QmblDrr_5R {

using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<QodMessageController> registeredQodMessageController;
static const Registered<QodDelayedMultiplierVoiceOver> registeredQodDelayedMultiplierVoiceOver;

void QodMessageController::Describe(Fields& fields) {
  fields(NAMED(multiplierDataForwarder, winsForwarder, freeGamesParametersForwarder, messageCycleManager,
               defaultMessage, multiplierSprites, allWinMultiplierDisplay, nextWinMultiplierDisplay,
               guaranteedMultiplierDisplay, allWinsMessage, nextWinMessage, guaranteedMessage, fadeInClip, fadeOutClip,
               winIntroClip, winLoopClip, flyingCash));
}

void QodMessageController::OnCreated() {
  winsForwarder->ForwardWins.Add(this, &QodMessageController::WinsForwarderOnForwardWins);
  multiplierDataForwarder->MultiplierDataReceivedEvent.Add(this, &QodMessageController::OnMultiplierDataReceivedEvent);
}

// What he speaks of

// The one that comes with the next spin, also while its reply is still to be shown.
const MultiplierData* QodMessageController::Guaranteed() const {
  const auto waitsFor = [](int spins) {
    return [spins](const MultiplierData& data) { return !data.active && data.spinsRemaining == spins; };
  };
  // The current list is asked first, for one with 1 spin remaining. Failing that, the previous
  // list is asked for one with 2, which is the same multiplier seen one spin earlier.
  const MultiplierData* const next = FirstOf(multiplierDataForwarder->Multipliers(), waitsFor(1));
  return next ? next : FirstOf(multiplierDataForwarder->PreviousMultipliers(), waitsFor(2));
}

void QodMessageController::OnMultiplierDataReceivedEvent() {
  if (!Running()) return;
  if (const MultiplierData* const active = multiplierDataForwarder->ActiveMultiplier()) {
    // A copy is kept, so the displays don't depend on the forwarder's list staying as it is.
    storedData = *active;
    // A message that is already up isn't faded in a second time; its number alone is refreshed.
    if (currentMessage == nextWinMessage) {
      ShowDefaultMessage(false);                      // another one may have come meanwhile
      SetMultiplierSprite(nextWinMultiplierDisplay);  // it may have grown
    } else {
      Say(nextWinMessage, nextWinMultiplierDisplay);
    }
  } else if (const MultiplierData* const next = Guaranteed()) {
    storedData = *next;
    if (currentMessage == guaranteedMessage) {
      SetMultiplierSprite(guaranteedMultiplierDisplay);
    } else {
      Say(guaranteedMessage, guaranteedMultiplierDisplay);
    }
  } else {
    Say({}, {});
  }
}

void QodMessageController::PostSpinUpdate() {
  // Without an applied multiplier the message chosen when the data came simply stays.
  if (!multiplierDataForwarder->MultiplierApplied()) return;
  hasWins ? Say(allWinsMessage, allWinMultiplierDisplay, true) : Say({}, {});
}

void QodMessageController::SnapUpdate() {
  if (!Running()) return;
  // The flight may have been started by a celebration in SayNext, which the snap below cuts off.
  flyingCash->InterruptReset(false);
  if (const MultiplierData* const active = multiplierDataForwarder->ActiveMultiplier()) {
    storedData = *active;
    active->applied ? Snap(allWinsMessage, allWinMultiplierDisplay) : Snap(nextWinMessage, nextWinMultiplierDisplay);
    // Snap has just sampled the fade-in, so the pose of the win loop has to be laid over it
    // afterwards.
    if (active->applied) SampleAnimationWithoutPlaying(allWinsMessage, winLoopClip);
  } else if (const MultiplierData* const next = Guaranteed()) {
    storedData = *next;
    Snap(guaranteedMessage, guaranteedMultiplierDisplay);
  } else {
    Snap({}, {});
  }
}

// How he says it

void QodMessageController::HideAllBut(const Message& message) const {
  for (const Message& each : {allWinsMessage, nextWinMessage, guaranteedMessage}) {
    if (each && each != message) each->Owner().SetActive(false);
  }
}

void QodMessageController::ShowDefaultMessage(bool show) const {
  // The default message has precedence; the cycle manager is used only when there is none, and
  // with neither nothing happens.
  if (defaultMessage) {
    defaultMessage->SetActive(show);
  } else if (messageCycleManager) {
    show ? messageCycleManager->SnapOnCurrentMessage() : messageCycleManager->SnapOffCurrentMessage();
  }
}

void QodMessageController::SetMultiplierSprite(const Display& display) const {
  if (!display || !storedData) return;
  const std::int64_t used =
      freeGamesParametersForwarder ? freeGamesParametersForwarder->CurrentData().FreeGamesUsed : -1;
  // The last argument is true before any free game is used, or when spinsActive is one more than
  // the games used: with 4 used, 5 gives true and 2 gives false. Without a forwarder used is -1,
  // so it takes a spinsActive of 0.
  display->Show(*multiplierSprites, storedData->currentMultiplier, storedData->startingMultiplier,
                used == 0 || used + 1 == storedData->spinsActive);
}

void QodMessageController::Snap(const Message& message, const Display& display) {
  // A SayNext that went on would fade or activate messages over the snapped state.
  StopRoutines();
  HideAllBut(message);
  currentMessage = message;
  ShowDefaultMessage(!message);
  if (message) {
    SetMultiplierSprite(display);
    message->Owner().SetActive(true);
    SampleAnimationWithoutPlaying(message, fadeInClip);
  }
  // The condition passes exactly when there is no message. OnDisabled comes through here with an
  // empty one, so the component is silent when it is enabled again.
  SetPasses(!message);
}

void QodMessageController::Say(const Message& message, const Display& display, bool celebrates) {
  if (!Running()) return;
  StopRoutines();
  // The stopped routine may have left an older message halfway through its fade-out. That one is
  // switched off now, and currentMessage stays on so that SayNext can fade it out.
  HideAllBut(currentMessage);
  // The default message gives way before the fade begins, but comes back only after the last
  // message has faded, at the end of SayNext.
  if (message) ShowDefaultMessage(false);
  StartRoutine(SayNext(message, display, celebrates));
  SetPasses(!message);
}

// The arguments are taken by value because the routine outlives the call, and Say({}, {}) hands
// over temporaries.
Routine QodMessageController::SayNext(Message message, Display display, bool celebrates) {
  // currentMessage names the new message even while the last one is still fading, so data that
  // arrives meanwhile is compared with the new one.
  const Message last = std::exchange(currentMessage, message);
  if (last && last != message) {
    last->Play(fadeOutClip->name);
    co_await Seconds(fadeOutClip->length);
    last->Owner().SetActive(false);
  }
  if (!message) {
    ShowDefaultMessage(true);
    co_return;
  }
  SetMultiplierSprite(display);
  message->Owner().SetActive(true);
  message->Play(fadeInClip->name);
  co_await Seconds(fadeInClip->length);
  if (!celebrates) co_return;
  flyingCash->PerformDelayAction({});
  message->Play(winIntroClip->name);
  co_await Seconds(winIntroClip->length);
  message->Play(winLoopClip->name);
}

// Aloud

void QodDelayedMultiplierVoiceOver::Describe(Fields& fields) {
  fields(NAMED(guaranteedPrefix, guaranteedSuffix, allWinsPrefix, allWinsSuffix, guaranteedMultipliers,
               allWinsMultipliers, quimbleDarroVoiceOverDelay, multiplierForwarder, winCondtion50x, winCondtion5x));
}

void QodDelayedMultiplierVoiceOver::OnCreated() {
  multiplierForwarder->MultiplierDataReceivedEvent.Add(this, &QodDelayedMultiplierVoiceOver::OnMultiplierDataReceived);
}

void QodDelayedMultiplierVoiceOver::OnMultiplierDataReceived() {
  playAllWinsMultiplier = multiplierForwarder->IsMultiplierActive();
  // Counts the arrivals without an active multiplier and stops at longTime. After an active one
  // has set it to 0, the tenth arrival without one reaches 10. It starts at 10, so the first
  // multiplier ahead can be announced without that wait.
  noMultiplierSpins = playAllWinsMultiplier ? 0 : std::min(noMultiplierSpins + 1, longTime);
  playGuaranteedMultiplier = noMultiplierSpins >= longTime && multiplierForwarder->MultiplierActivatesNextSpin();
}

// Nothing for values that nobody has recorded.
static DelayObject ValueOf(const MultiplierData* data, const std::vector<DelayObject>& values) {
  // The recordings begin with 3, so a multiplier of 5 takes index 2, while 2 gives -1 and yields
  // an empty DelayObject.
  const int index = data ? data->currentMultiplier - 3 : 0;
  return index >= 0 && index < static_cast<int>(values.size()) ? values[static_cast<size_t>(index)] : DelayObject();
}

void QodDelayedMultiplierVoiceOver::Perform() {
  // The order matters: if both conditions pass, this branch alone speaks. If a multiplier is
  // active and neither passes, the step finishes without a word.
  if (playAllWinsMultiplier && winCondtion50x.Passes()) {
    Speak({quimbleDarroVoiceOverDelay});
  } else if (playAllWinsMultiplier && winCondtion5x.Passes()) {
    Speak({allWinsPrefix, ValueOf(multiplierForwarder->ActiveMultiplier(), allWinsMultipliers), allWinsSuffix});
  } else if (!playAllWinsMultiplier && playGuaranteedMultiplier) {
    const auto isNext = [](const MultiplierData& data) { return data.spinsRemaining == 1; };
    const MultiplierData* const next = FirstOf(multiplierForwarder->Multipliers(), isNext);
    Speak({guaranteedPrefix, ValueOf(next, guaranteedMultipliers), guaranteedSuffix});
  } else {
    Finish();
  }
}

void QodDelayedMultiplierVoiceOver::Speak(std::vector<DelayObject> words) {
  activeAudio->InterruptReset(false);
  // Stored backwards so that pop_back takes the next word: prefix, value, suffix is kept as
  // suffix, value, prefix.
  toSay.assign(words.rbegin(), words.rend());
  SpeakNext(*this);
}

void QodDelayedMultiplierVoiceOver::SpeakNext(IDelayElement&) {
  activeAudio = {};
  if (toSay.empty()) return Finish();
  activeAudio = toSay.back();
  // The word leaves the list before it is spoken, so the callback finds the one after it.
  toSay.pop_back();
  // The call goes through a copy, because SpeakNext replaces activeAudio when it is called back,
  // possibly while this call is still running.
  DelayObject(activeAudio)->PerformDelayAction({this, &QodDelayedMultiplierVoiceOver::SpeakNext});
}

}  // namespace Games::QmblDrr_5R

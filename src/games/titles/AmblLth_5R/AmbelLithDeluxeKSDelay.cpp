/*
 * Runs the wheel beside a winning king stack as one step of the flow, a chain in which each stage
 * starts the next from its callback. The stack fades in, SetupWheel brings up the face, a button
 * press spins it, and the award and the wheel's outro follow. Then the stack either grows or,
 * after the last spin, is celebrated and faded out. currentSpinIndex says which spin is on. The
 * step ends when both wheelSpinComplete and presentationComplete are true, whichever comes last.
 */
#include "AmbelLithDeluxeKSDelay.h"

#include "base/commands/play/Machines.h"
#include "engine/animation/Skeleton.h"
#include "engine/scenes/Switch.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/steps/FlowUtility.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"

namespace Games::AmblLth_5R {

using namespace Integration;
using AnimationExtensions::EnsureClip;
using AnimationExtensions::Play;
using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<AmbelLithDeluxeKSDelay> registeredAmbelLithDeluxeKSDelay;

void AmbelLithDeluxeKSDelay::Describe(Fields& fields) {
  fields(NAMED(reelContainer, kingStackController, overlayController, wheelDataForwarder, winsForwarder,
               _slamInputDetector));
  fields(NAMED(Wheel_6WedgeInfo, Wheel_7WedgeInfo, Wheel_8WedgeInfo, Wheel_9WedgeInfo, kingStackObjects,
               wheelSetupFlow_Left, wheelSetupFlow_Left_4Stack, wheelSetupFlow_Mid, wheelSetupFlow_Right,
               wheelSetupFlow_Right_4Stack));
  fields(NAMED(wheelIdleFlow, spinStartFlow, wheelOutroFlow, wheelOutroNoWinFlow, spinSpeed, spinDuration,
               fullExpandSpinDuration, fullSpeedDuration, wheelSpinScript, spinButton));
  fields(NAMED(wheelAwardAnimation, wheelAwardAnimationClips, multiplierIntroClip, multiplierFadeClips,
               multiplierObjectsOrdered, kingStackAnimationComponent, kingStackString, fadeKingStackInDelay,
               fadeKingStackOutDelay, kingStackMovieFinishedDelay));
  fields(NAMED(startFeatureMusic, endFeatureMusic, playWheelSpinAudio, playWheelWinAudio_A, playWheelWinAudio_B,
               playWheelWinAudio_C));
  fields(NAMED(expandingReelAnticipationParent, expandLeftAnimationComponent, expandRightAnimationComponent,
               expandTransitionAnimationComponent, ExpandAnimationString, ExpandTransitionAnimationString,
               playSingleAnticipation, playExpandTransition));
  fields(NAMED(reelMultiplierSpriteRenderers, reelMutliplierMasks, reelMultiplierSprites, reelMultiplierObjects));
}

void AmbelLithDeluxeKSDelay::OnCreated() { CreateWheelInfoMap(); }

void AmbelLithDeluxeKSDelay::OnStarted() {
  if (wheelDataForwarder) {
    wheelDataForwarder->DataReceived.Add(this, &AmbelLithDeluxeKSDelay::WheelDataForwarderOnOnDataReceived);
  }
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &AmbelLithDeluxeKSDelay::WinsForwarderOnForwardWins);
  if (reelContainer) reelContainer->FirstReelStarted.Add(this, &AmbelLithDeluxeKSDelay::ReelsStart);
  INetworkManager::Instance()
      ->SelectProxy(ServerProxy::RGS)
      ->ServerErrorEvent.Add(this, &AmbelLithDeluxeKSDelay::ServerRefused);
}

// Each new list of wins replaces the answer, so one without line wins clears it.
void AmbelLithDeluxeKSDelay::WinsForwarderOnForwardWins(const WinList& wins) {
  hasLineWins = std::ranges::any_of(wins, [](const auto& win) { return win->WinType == WinType::LineWin; });
}

// A king stack on winning reels isn't enough: without a line win among the forwarded wins the
// wheel stays away. kingStackController has to be set.
bool AmbelLithDeluxeKSDelay::WinsWithStack() const {
  return !kingStackController->GetReelsWithWins().empty() && hasLineWins;
}

// Multipliers shown over the reels stay after the step has ended, so the start of the next spin
// has to hide them.
void AmbelLithDeluxeKSDelay::ReelsStart() {
  for (const auto& object : reelMultiplierObjects) {
    if (object) object->SetActive(false);
  }
}

// The step

void AmbelLithDeluxeKSDelay::PerformDelayAction(const DelayCallback& delayFinished) {
  DelayFinished.Add(delayFinished);
  // Without a wheel the step ends at once and sends no request. The count may be 0 or, after
  // ResetData, -1.
  if (featureData.numSpins < 1) return FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, true);
  // Both flags must be down before anything is reported. The two branches below that skip the
  // wheel set wheelSpinComplete before they report, so that the server's answer alone can end the
  // step.
  presentationComplete = wheelSpinComplete = false;
  if (!WinsWithStack()) {
    wheelSpinComplete = true;
    return ReportPresentation();
  }
  // A player who has come back keeps his currentSpinIndex. A fresh fitting starts at -1, because
  // SetupWheel raises the index before using it.
  if (wasPowerhit) {
    SetupWheelInfos();
  } else {
    currentSpinIndex = -1;
    SetupFeatureData();
  }
  // What can't be shown as a wheel is put on the reels as a finished result, and the server is
  // still told, since its answer is what ends the step.
  if (!CanBeShown()) {
    wasPowerhit = false;
    ShowFinishedFeature();
    wheelSpinComplete = true;
    return ReportPresentation();
  }
  CabinetInterface::ICabinetManager::Instance()->DisableDash();
  // InterruptReset gives the HUD back. The branches above return before it is taken away.
  ICasinoManager::Instance()->EnableCasinoHud(false, false);
  if (_slamInputDetector) _slamInputDetector->Initialize();
  startFeatureMusic->PerformDelayAction({});
  // wasPowerhit may only be cleared afterwards: ShowKingStackStill reads it to decide on the
  // fade-in that leads to SetupWheel. Someone who comes back with index 0 gets the stack as it
  // stands before spin 1; with the flag already down there would be no fade-in and the wheel would
  // never come up.
  ShowKingStackStill(!wasPowerhit || currentSpinIndex < 0);
  wasPowerhit = false;
}

// A game that asks while it still awaits a reply is told so; this one waits for its turn.
void AmbelLithDeluxeKSDelay::ReportPresentation() {
  GameController::Instance()->RequestManager().SendPresentationCompleteRequest();
}

// On the last spin the request goes out with the button press, so the answer may come while the
// wheel still turns. It is then only noted, and the end of the fade-out closes the step.
void AmbelLithDeluxeKSDelay::AllDataForwarded(const std::string& command) {
  if (command != ServerCommands::PresentationComplete) return;
  presentationComplete = true;
  if (wheelSpinComplete) InterruptReset(true);
}

// What the server doesn't want to hear doesn't hold up the player. He has seen it, so it must not come back.
void AmbelLithDeluxeKSDelay::ServerRefused(const INetworkData& error) {
  const std::string command = DataForwarderUtility::TextAt(error, "command");
  // When nobody waits on this step, or another command was refused, the error is left alone.
  if (!DelayFinished || command != ServerCommands::PresentationComplete) return;
  GameController::Instance()->RequestManager().SendClearPowerhitRequest();
  AllDataForwarded(command);
}

void AmbelLithDeluxeKSDelay::InterruptReset(bool callDelayFinished) {
  // An early call does nothing at all, not even switch off the slam input. So the fade-out may
  // call this before the server has answered; AllDataForwarded calls it again later.
  if (!presentationComplete) return;
  if (_slamInputDetector) {
    _slamInputDetector->Enable(false);
    _slamInputDetector->Cleanup();
  }
  // Asked before DelayFinished is handed on below; the HUD comes back only if somebody was waiting
  // for the step.
  if (DelayFinished) ICasinoManager::Instance()->EnableCasinoHud(true, true);
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

// The stack before a spin

std::string AmbelLithDeluxeKSDelay::StillName(const KingStackInfo& info) const {
  // The symbol is that of the fully grown stack, while width and side come from info. For M1 on
  // three reels the default format gives "M1_3Stack" followed by the side.
  return Format(kingStackString, StackedSymbol(), info.Width(), info.Side());
}

void AmbelLithDeluxeKSDelay::ShowKingStackStill(bool beforeExpand) {
  // Entry n is the stack before spin n. After spin 0 the index is still 0, so entry 1 is shown; an
  // index past the last entry makes at() throw.
  const KingStackInfo& info = customKingstackInfo.at(static_cast<size_t>(beforeExpand ? 0 : currentSpinIndex + 1));
  const Ref<SceneObject> parent = currentKingStackObject ? currentKingStackObject->stackParentObject : nullptr;
  Switch(parent, true);
  if (kingStackAnimationComponent) kingStackAnimationComponent->Play(StillName(info));
  Skeleton* const figure = parent ? parent->GetBelow<Skeleton>() : nullptr;
  // Figures of these two symbols are posed by width, such as "M1_4Stack". A timeScale of 0 keeps
  // the animation from running, so the stack stands still.
  if (figure && (StackedSymbol() == "M1" || StackedSymbol() == "M2")) {
    figure->ClearTracks();
    const std::string pose = Format("{0}_{1}Stack", StackedSymbol(), info.Width());
    figure->SetAnimation(0, figure->FindAnimation(pose), false).timeScale = 0;
    figure->Advance(0);
  }
  if (beforeExpand || wasPowerhit) {
    fadeKingStackInDelay->PerformDelayAction({this, &AmbelLithDeluxeKSDelay::KingStackFadeInFinished});
  }
}

// A spin of the wheel

void AmbelLithDeluxeKSDelay::SetupWheel() {
  // Raised first, so that all that follows is about the new spin: -1 becomes 0 for a fresh
  // fitting, and 0 becomes 1 for the second spin or for a player who comes back after the first.
  ++currentSpinIndex;
  const WheelWedgeInfo& face = *CurrentWheelInfo();
  const DelayObject setup = IsFullExpand(face) ? face.fullExpandSetupFlow : face.wedgeSetupFlow;
  setup->PerformDelayAction({});
  if (wheelSpinScript) {
    wheelSpinScript->Snap(0.0f);
    wheelSpinScript->wedgeCount = face.numberWedges;
  }
  GetWheelSetupFlow()->PerformDelayAction({this, &AmbelLithDeluxeKSDelay::WheelSetupCompleted});
}

void AmbelLithDeluxeKSDelay::WheelSetupCompleted(IDelayElement&) {
  wheelIdleFlow->PerformDelayAction({});
  spinButton->ButtonPressEvent.AddUnique(this, &AmbelLithDeluxeKSDelay::SpinButtonOnButtonPressEvent);
  spinButton->SwitchOn(true);
}

void AmbelLithDeluxeKSDelay::SpinButtonOnButtonPressEvent(const SpinButtonPressedEventArgs& e) {
  const WheelRotation direction = e.WheelRotation;
  wheelIdleFlow->InterruptReset(false);
  spinStartFlow->PerformDelayAction({});
  // Unhooked and switched off before anything is sent, so that a second press can't start the same
  // spin again. WheelSetupCompleted hooks it up for the next one.
  spinButton->ButtonPressEvent.Remove(this, &AmbelLithDeluxeKSDelay::SpinButtonOnButtonPressEvent);
  spinButton->SwitchOn(false);
  // With three spins, the presses for 0 and 1 send a powerhit with that index as "KSD", and the
  // press for 2 reports the presentation as complete. The request goes out before the wheel turns,
  // so the result doesn't wait for it.
  if (IsMultiplierSpin()) {
    ReportPresentation();
  } else {
    GameController::Instance()->RequestManager().SendPowerhitRequest({IntData("KSD", currentSpinIndex)});
  }
  StartWheelSpin(direction);
}

void AmbelLithDeluxeKSDelay::StartWheelSpin(WheelRotation direction) {
  wheelSpinScript->WheelSpinComplete.AddUnique(this, &AmbelLithDeluxeKSDelay::WheelSpinComplete);
  const std::vector<int> wedges = StopWedges(currentSpinIndex);
  // The wheel gets bare pointers to these profiles, so they are kept in members that live on after
  // this method returns.
  spinForeverProfile = GetSpinForeverProfile(direction);
  spinToStopProfile = GetSpinToStopProfile(direction);
  wheelSpinScript->SpinWithoutStop(&*spinForeverProfile, nullptr, &*spinToStopProfile);
  // Chance picks only among the wedges that StopWedges gives for this spin; it doesn't decide the
  // outcome. The list must not be empty, or at() throws.
  wheelSpinScript->SetWheelStop(
      wedges.at(static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(wedges.size())))));
  playWheelSpinAudio->PerformDelayAction({});
  EnableSlam(true, &AmbelLithDeluxeKSDelay::WheelSpinSlammed);
}

static Owned<WheelSpinProfile> ProfileOf(std::shared_ptr<const IWheelSpinElement> element, WheelRotation direction) {
  return Make<WheelSpinProfile>(WheelSpinProfile::Elements{std::move(element)}, direction == WheelRotation::Clockwise);
}

Owned<WheelSpinProfile> AmbelLithDeluxeKSDelay::GetSpinForeverProfile(WheelRotation direction) const {
  const auto element = ConstantSpeedElement::WithSpeedAndDuration(spinSpeed, fullSpeedDuration);
  return ProfileOf(std::make_shared<ConstantSpeedElement>(element), direction);
}

Owned<WheelSpinProfile> AmbelLithDeluxeKSDelay::GetSpinToStopProfile(WheelRotation direction) const {
  // The time at full speed is part of the whole. By default the wheel slows from 1000 to 0 in 2 -
  // 0.75 = 1.25 seconds, or in 1.5 - 0.75 = 0.75 on a full expand face, so both durations must be
  // longer than fullSpeedDuration.
  const float seconds = IsFullExpand(*CurrentWheelInfo()) ? fullExpandSpinDuration : spinDuration;
  const auto element = VariableSpeedElement::WithInitialAndFinalSpeed(spinSpeed, 0, seconds - fullSpeedDuration);
  return ProfileOf(std::make_shared<VariableSpeedElement>(element), direction);
}

void AmbelLithDeluxeKSDelay::EnableSlam(bool enable, void (AmbelLithDeluxeKSDelay::*slammedEvent)()) {
  if (!_slamInputDetector) return;
  // Removed even when enabling, so that the handler is never hooked up twice. Whoever disables
  // must name the same handler that was enabled, or the old one stays.
  _slamInputDetector->SlamInputReceived.Remove(this, slammedEvent);
  if (enable) _slamInputDetector->SlamInputReceived.Add(this, slammedEvent);
  _slamInputDetector->Enable(enable);
}

void AmbelLithDeluxeKSDelay::WheelSpinSlammed() {
  EnableSlam(false, &AmbelLithDeluxeKSDelay::WheelSpinSlammed);
  wheelSpinScript->Slam();
}

void AmbelLithDeluxeKSDelay::WheelSpinComplete(Wheel_Gen2&) {
  wheelSpinScript->WheelSpinComplete.Remove(this, &AmbelLithDeluxeKSDelay::WheelSpinComplete);
  EnableSlam(false, &AmbelLithDeluxeKSDelay::WheelSpinSlammed);
  // Shows the object, plays the audio and returns the clip, or null if there is none at that
  // place. Indices out of range are passed over, which the callers below rely on.
  const auto award = [&](size_t object, const DelayObject& audio, size_t clip) {
    if (object < multiplierObjectsOrdered.size()) Switch(multiplierObjectsOrdered[object], true);
    audio->PerformDelayAction({});
    return clip < wheelAwardAnimationClips.size() ? wheelAwardAnimationClips[clip] : nullptr;
  };
  Ref<Clip> clip;
  const int times = featureData.Multiplier;
  if (!IsMultiplierSpin()) {
    // The last object says that the stack is let out, and clip 3 goes with it. Without objects the
    // index wraps round to a huge number, which award passes over.
    clip = award(multiplierObjectsOrdered.size() - 1, playWheelWinAudio_B, 3);
  } else if (times > 1) {
    // 2x to 5x use objects 0 to 3 and 10x uses 4, or 5 for a stack of wilds. The clip goes by the
    // final width: 3, 4 and 5 reels give 0, 1 and 2.
    const int object = times < 10 ? times - 2 : StackedSymbol() == wild ? 5 : 4;
    clip = award(static_cast<size_t>(object), times < 10 ? playWheelWinAudio_A : playWheelWinAudio_C,
                 static_cast<size_t>(kingStackExpandedInfo.Width() - 3));
  }
  // After 1x there is no clip either, so the wheel goes straight to its outro.
  if (!wheelAwardAnimation || !clip) return WheelAwardedAnimationFinished();
  wheelAwardAnimation->Owner().SetActive(true);
  StartRoutine(WaitForWheelAwardClip(clip, IsMultiplierSpin()));
}

Routine AmbelLithDeluxeKSDelay::WaitForWheelAwardClip(Ref<Clip> clipToPlay, bool isMultiplier) {
  // An expansion plays its clip to the end before the wheel leaves.
  if (!isMultiplier) {
    co_await Seconds(Play(wheelAwardAnimation, clipToPlay));
    WheelAwardedAnimationFinished();
    co_return;
  }
  if (StackedSymbol() == wild && featureData.Multiplier > 1) Celebration()->InterruptReset(false);
  co_await Seconds(Play(wheelAwardAnimation, multiplierIntroClip));
  // For a multiplier the wheel leaves after the intro, while the main clip plays on.
  // WheelOutroFinished carries the flow further, so this branch must not call
  // WheelAwardedAnimationFinished, which would start the outro again.
  const DelayCallback wheelHasGone(this, &AmbelLithDeluxeKSDelay::WheelOutroFinished);
  wheelOutroFlow->PerformDelayAction(wheelHasGone);
  co_await Seconds(Play(wheelAwardAnimation, clipToPlay));
}

void AmbelLithDeluxeKSDelay::WheelAwardedAnimationFinished() {
  // Only a last spin that doesn't multiply takes the outro without a win; letting the stack out
  // always counts as one.
  const bool pays = !IsMultiplierSpin() || featureData.Multiplier > 1;
  (pays ? wheelOutroFlow : wheelOutroNoWinFlow)
      ->PerformDelayAction({this, &AmbelLithDeluxeKSDelay::WheelOutroFinished});
}

void AmbelLithDeluxeKSDelay::WheelOutroFinished(IDelayElement&) {
  // Comes before the next face is prepared: if both spins use the same face, doing it later would
  // hide the wedges enabled below.
  CurrentWheelInfo()->DisableExpandWedges();
  if (!IsMultiplierSpin()) {
    if (!multiplierObjectsOrdered.empty()) Switch(multiplierObjectsOrdered.back(), false);
    const bool goesToOneSide = featureData.expandDirections[0] == KingStackDeluxeData::ExpandDirections::Left ||
                               featureData.expandDirections[0] == KingStackDeluxeData::ExpandDirections::Right;
    const KingStackWheelSetup* const next = GetWheelInfoForReels(stackedReels[1]);
    // After a first spin to one side the stack may still have room, so the face for its new
    // pattern gets the wedges that fit. A pattern without a face gives null and is passed over.
    if (currentSpinIndex == 0 && goesToOneSide && next) {
      next->wedgeInfo->EnableExpandWedges(next->expandLeftOptions, next->expandRightOptions);
    }
    return PlayExpansionAnimations();
  }
  if (featureData.Multiplier > 1) {
    EnableMultipliersForReel(MultiplierReel());
    SwapWildStackWithMultiplier(MultiplierReel(), currentSpinIndex);
  }
  endFeatureMusic->PerformDelayAction({});
  // With no stack to celebrate the movie's end is called directly, so that the clearing up and the
  // end of the step still happen.
  if (!kingStackController->GetKingStackInfo().Exists()) return KingStackMovieFinished(*this);
  EnableSlam(true, &AmbelLithDeluxeKSDelay::KingStackMovieSlammed);
  Celebration()->PerformDelayAction({this, &AmbelLithDeluxeKSDelay::KingStackMovieFinished});
}

// The celebration

// Wilds that pay more have one of their own.
DelayObject AmbelLithDeluxeKSDelay::Celebration() const {
  const bool isMultipliedWild = StackedSymbol() == wild && featureData.Multiplier > 1;
  // If kingStackObjects has no entry for multiplied wilds, the celebration of the current stack is
  // used instead.
  const auto multiplied = std::ranges::find(kingStackObjects, multipliedWild, &KingStackObject::symbolName);
  if (isMultipliedWild && multiplied != kingStackObjects.end()) return multiplied->symbolAnimationDelay;
  return currentKingStackObject ? currentKingStackObject->symbolAnimationDelay : DelayObject();
}

void AmbelLithDeluxeKSDelay::KingStackMovieSlammed() {
  EnableSlam(false, &AmbelLithDeluxeKSDelay::KingStackMovieSlammed);
  // Set before the interruption, whose callback leads to KingStackMovieFinished, where the flag is
  // read to leave out the fade.
  kingStackOutroSlammed = true;
  Celebration()->InterruptReset(true);
}

void AmbelLithDeluxeKSDelay::KingStackMovieFinished(IDelayElement&) {
  if (kingStackAnimationComponent) kingStackAnimationComponent->Stop();
  EnableSlam(false, &AmbelLithDeluxeKSDelay::KingStackMovieSlammed);
  if (kingStackOutroSlammed) return KingStackMovieFadeOutFinished(*this);
  // Widths 3 to 5 give clips 0 to 2. A smaller width turns into a huge index in the cast, and the
  // check skips it.
  const auto clip = static_cast<size_t>(kingStackExpandedInfo.Width() - 3);
  if (clip < multiplierFadeClips.size()) Play(wheelAwardAnimation, multiplierFadeClips[clip]);
  fadeKingStackOutDelay->PerformDelayAction({this, &AmbelLithDeluxeKSDelay::KingStackMovieFadeOutFinished});
}

void AmbelLithDeluxeKSDelay::KingStackMovieFadeOutFinished(IDelayElement&) {
  // Lowered for the next stack, which would otherwise lose its fade-out as well.
  kingStackOutroSlammed = false;
  kingStackMovieFinishedDelay->PerformDelayAction({});
  if (wheelAwardAnimation) wheelAwardAnimation->Stop();
  const auto clip = static_cast<size_t>(kingStackExpandedInfo.Width() - 3);
  // Puts the fade clip back to its first moment, so that the next award doesn't begin faded.
  if (clip < multiplierFadeClips.size())
    SampleAnimationWithoutPlaying(wheelAwardAnimation, multiplierFadeClips[clip], 0);
  for (const auto& object : multiplierObjectsOrdered) Switch(object, false);
  if (currentKingStackObject) Switch(currentKingStackObject->stackParentObject, false);
  currentKingStackObject.reset();
  wheelSpinComplete = true;  // from now on the server's answer ends it
  InterruptReset(true);
}

}  // namespace Games::AmblLth_5R

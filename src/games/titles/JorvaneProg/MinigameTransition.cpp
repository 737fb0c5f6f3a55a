/*
 * Takes the player between the base game and the minigames by playing clips on the symbols of the
 * reels. The controller hands the scene switch to its delay and completes the transition only when
 * that has ended. The step reads the two scenes from the controller, and Go() plays the way out of
 * one symbol and into the next. A tap or the dash button finishes the step early. Rest() therefore
 * sets up the final picture by itself and does not depend on how far Go() has come.
 */
#include "MinigameTransition.h"

#include "engine/input/Input.h"
#include "games/core/TellEach.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/flow/GameController.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::JorvaneProg {

using Shared::GameLayerAudio;
using Shared::AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<JorvaneProgTransitionController> registeredJorvaneProgTransitionController{
    "Assets.Games.JorvaneProg.Shared.Scripts.JorvaneProgTransitionController"};
static const Registered<JorvaneProgDelayedTransition> registeredJorvaneProgDelayedTransition{
    "Games.JorvaneProg.Shared.Scripts.JorvaneProgDelayedTransition"};

// From scene to scene

void JorvaneProgTransitionController::Describe(Fields& fields) {
  TransitionController::Describe(fields);
  fields(NAMED(transitionDelay));
}

void JorvaneProgTransitionController::PerformSceneSwitch() {
  // No scene is told anything yet. All that belongs to the arrival waits for
  // TransitionDelayFinished().
  transitionDelay->PerformDelayAction({this, &JorvaneProgTransitionController::TransitionDelayFinished});
}

void JorvaneProgTransitionController::TransitionDelayFinished(Shared::IDelayElement&) {
  using Shared::ITransitionableScene;
  // The scene that is left hears of it before the one that is entered, and both before the game
  // controller arrives at the new location.
  TellEach(std::vector{fromScene.As<ITransitionableScene>()}, "ExitSceneMidTransition",
           [](ITransitionableScene& scene) { scene.ExitSceneMidTransition(); });
  TellEach(std::vector{toScene.As<ITransitionableScene>()}, "EnterSceneMidTransition",
           [](ITransitionableScene& scene) { scene.EnterSceneMidTransition(); });
  Shared::GameController::Instance()->ArriveAtNextLocation();
  // The base version is named outright because the override in this class is empty. A virtual call
  // would complete nothing.
  TransitionController::OnTransitionComplete();
}

// Through the symbols

void JorvaneProgDelayedTransition::Describe(Fields& fields) {
  fields(NAMED(baseGameScene, baseGameSceneName, reelController, transitionController, transitionAnimations,
               transitionToBonusAudio, transitionFromBonusAudio, elementsToCleanupOnTransition, inputCameras,
               dashButtonController));
  fields("StaticInputCameras", staticInputCameras);
  fields("onLeavingLastFreeGameMono", onLeavingLastFreeGame);
  fields("onEnteringEachMiniGameMono", onEnteringEachMiniGame);
}

void JorvaneProgDelayedTransition::OnStarted() {
  // Both clips are held from the start until OnDestroyed() releases them, so that they are at hand
  // for every transition.
  heldClips.Hold(transitionToBonusAudio);
  heldClips.Hold(transitionFromBonusAudio);
}

void JorvaneProgDelayedTransition::Perform() {
  TellEach(Shared::ListenersOn<Shared::ICleanup>(elementsToCleanupOnTransition), "Cleanup",
           [](Shared::ICleanup& element) { element.Cleanup(); });
  // This must be set before Go() starts, since Rest() skips its work at the end when no transition
  // is in progress.
  transitionInProgress = true;
  if (dashButtonController) {
    // AddUnique keeps a repeated Perform() from registering Slam() twice. Rest() removes it again.
    dashButtonController->ButtonPressedEvent.AddUnique(this, &JorvaneProgDelayedTransition::Slam);
    dashButtonController->TakeControl(true);
  }
  StopRoutines();
  StartRoutine(Go());
}

// Out of the symbol of one minigame, into that of the next. The base game is seen meanwhile.
Routine JorvaneProgDelayedTransition::Go() {
  // From the base game to a minigame only the forward part plays, on the way home only the
  // backward part, and between two minigames first one and then the other. A missing scene does
  // not count as home, but it has no reel either, so nothing plays for it.
  const Ref<IScene> from = transitionController->CurrentScene(), to = transitionController->NextScene();
  if (!IsHome(from)) {
    // The base game has to be visible before the old scene is hidden, because the symbols that
    // play are on its reels.
    if (baseGameScene) baseGameScene->ShowScene();
    (IsHome(to) ? onLeavingLastFreeGame : onEnteringEachMiniGame)->PerformDelayAction({});
    if (from) from->HideScene();
    co_await PlaySymbols(ReelOf(from), false);
  }
  if (!IsHome(to)) co_await PlaySymbols(ReelOf(to), true);
  // Coming from another minigame, this delay has already been started above, before the symbols.
  // From home it starts only after them.
  if (IsHome(from)) onEnteringEachMiniGame->PerformDelayAction({});
  Finish();
}

// The position in the list is the reel, so the third entry gives 2. When two entries name the same
// scene the first one counts.
int JorvaneProgDelayedTransition::ReelOf(const Ref<IScene>& scene) const {
  const auto found = std::ranges::find_if(
      transitionAnimations, [&](const auto& each) { return scene && each.sceneName == scene->SceneName(); });
  return found == transitionAnimations.end() ? -1 : static_cast<int>(found - transitionAnimations.begin());
}

auto JorvaneProgDelayedTransition::SymbolsOn(int reel) const -> std::vector<std::pair<Ref<ClipPlayer>, Ref<Clip>>> {
  std::vector<std::pair<Ref<ClipPlayer>, Ref<Clip>>> found;
  if (!reelController || reel < 0 || reel >= std::ssize(transitionAnimations)) return found;
  const auto window = reelController->ReelContainer()->DisplayingSymbols();
  if (reel >= std::ssize(window)) return found;
  const TransitionAnimation& animation = transitionAnimations[reel];
  // Rows beyond the shorter of the two lists are passed over: 4 visible symbols and 3 clips give 3
  // rows at most.
  for (size_t row = 0; row < std::min(window[reel].size(), animation.animationClips.size()); ++row) {
    const auto& symbol = window[reel][row];
    const auto& clip = animation.animationClips[row];
    if (!symbol || symbol->symbolName != animation.symbolName || !clip) continue;
    const Ref<ClipPlayer> player = symbol->Get<ClipPlayer>();
    // Only pairs that have passed EnsureClip() are returned, which is why the callers look up the
    // state by the clip's name without testing it.
    if (Shared::AnimationExtensions::EnsureClip(player, clip)) found.emplace_back(player, clip);
  }
  return found;
}

Routine JorvaneProgDelayedTransition::PlaySymbols(int reel, bool forward) {
  const Ref<AudioClip> audio = forward ? transitionToBonusAudio : transitionFromBonusAudio;
  // The symbols play one after another, from the top down. Two matching symbols with clips of one
  // second take two seconds in all.
  const auto symbols = SymbolsOn(reel);
  for (const auto& [player, clip] : symbols) {
    if (!player) continue;
    player->Stop();
    const Ref<ClipState> state = player->State(clip->name);
    state->speed = forward ? 1.0f : -1.0f;
    // Backwards the clip has to start at its end. With a speed of -1 and a time of 0 it would have
    // nothing left to play.
    state->time = forward ? 0 : clip->length;
    player->Play(clip->name);
    // The playback is remembered so that Rest() can stop it when the player cuts the transition
    // short.
    if (audio) sound = {audio->SoundId(), GameLayerAudio::Grouping().PlayClip(audio->SoundId())};
    co_await Seconds(clip->length);
  }
}

// The taps

void JorvaneProgDelayedTransition::Update() {
  if (transitionInProgress && Input::Pressed() && IsTapped()) Slam();
}

bool JorvaneProgDelayedTransition::IsTapped() const {
  // This is a copy, so the cameras found by name do not pile up in inputCameras. They are looked
  // up at each tap, and a name without an object is skipped.
  std::vector<Ref<Camera>> cameras = inputCameras;
  for (const std::string& name : staticInputCameras) {
    const auto object = Shared::StaticObjectManager::GetObject(name);
    if (object) cameras.emplace_back(object->GetBelow<Camera>());
  }
  return std::ranges::any_of(cameras, [](const auto& camera) {
    return camera && camera->Running() && camera->PixelRect().Contains(Input::Position());
  });
}

// The end, whatever has brought it

void JorvaneProgDelayedTransition::Rest() {
  StopRoutines();
  // The flag is cleared as it is read, so the work below is done once for each Perform(), even if
  // Rest() is called again.
  if (!std::exchange(transitionInProgress, false)) return;
  // All the reels are put back, not just those of this transition. The speed returns to 1 because
  // it may have been left at -1, and the sample at 0 shows each symbol at the beginning of its
  // clip.
  for (int reel = 0; reel < std::ssize(transitionAnimations); ++reel) {
    for (const auto& [player, clip] : SymbolsOn(reel)) {
      player->State(clip->name)->speed = 1;
      SampleAnimationWithoutPlaying(player, clip, 0);
    }
  }
  GameLayerAudio::Grouping().StopPlayback(sound.first, sound.second);
  if (dashButtonController) {
    dashButtonController->Enable(false);
    dashButtonController->ButtonPressedEvent.Remove(this, &JorvaneProgDelayedTransition::Slam);
    dashButtonController->ReleaseControl();
  }
  const Ref<IScene> from = transitionController->CurrentScene(), to = transitionController->NextScene();
  // After a tap Go() may not have hidden or shown anything yet, so both scenes are set here in any
  // case.
  if (from) from->HideScene();
  if (to) to->ShowScene();
  // Between two minigames the base game was shown only for the sake of its symbols. On the way
  // home it is the goal and stays.
  if (baseGameScene && !IsHome(from) && !IsHome(to)) baseGameScene->HideScene();
}

}  // namespace Games::JorvaneProg

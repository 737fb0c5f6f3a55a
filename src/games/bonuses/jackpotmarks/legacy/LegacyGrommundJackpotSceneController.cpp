/*
 * Brings server replies to the jackpots of the open scene and offers the steps with which a game's
 * flows celebrate them. The scene controller filters each reply by its location and hands the
 * matching part to the data forwarder. It also serves as the shared instance through which the win
 * cycle step finds the celebration and the marks. The other steps hold direct references: they
 * show the outline, end the celebration, stop looping marks or fade marks out of the way.
 */
#include "LegacyGrommundJackpotSceneController.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/forwarding/DataForwardingManagerBase.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::Shared {

using namespace DataForwarderUtility;

static const Registered<LegacyGrommundJackpotCelebrationController> registeredLegacyGrommundJackpotCelebration;
static const Registered<LegacyGrommundJackpotSceneController> registeredLegacyGrommundJackpotSceneController;
static const Registered<LegacyGrommundJackpotWinCycleController> registeredLegacyGrommundJackpotWinCycleController;
static const Registered<LegacyDelayedActivateGMJOutline> registeredLegacyDelayedActivateGMJOutline;
static const Registered<LegacyDelayedFadeGMJFX> registeredLegacyDelayedFadeGMJFX;
static const Registered<LegacyDelayedGMJOverlayAction> registeredLegacyDelayedGMJOverlayAction;
static const Registered<LegacyDelayedGMJOverlayFade> registeredLegacyDelayedGMJOverlayFade;

void LegacyGrommundJackpotCelebrationController::Describe(Fields& fields) {
  JackpotCelebration::Describe(fields);
  fields(NAMED(legacyGrommundJackpotManager, reelEffects));
}

void LegacyGrommundJackpotCelebrationController::OnCreated() {
  if (!dataForwarder) {
    Platform::Log::Warning("GrommundJackpotCelebrationController - Missing dataForwarder reference.");
  }
  const auto game = legacyGrommundJackpotManager;
  // The celebration stops when the last spin ends or the rules open. Without a manager neither
  // event is followed, and it has to be stopped by others.
  if (game && game->reelContainer) {
    spin->Follow(*game->reelContainer);
    spin->LastSpinEnds.Add(this, &LegacyGrommundJackpotCelebrationController::StopHandler);
  }
  if (game && game->gameRulesController) {
    game->gameRulesController->Opened.Add(this, &LegacyGrommundJackpotCelebrationController::StopHandler);
  }
}

// What the server says

void LegacyGrommundJackpotSceneController::Describe(Fields& fields) {
  fields(NAMED(overlayController, celebrationController, dataForwarder, locationToFilter));
}

void LegacyGrommundJackpotSceneController::OnCreated() {
  // The first one created remains the shared instance. Later ones still receive messages and
  // update their own forwarder.
  if (!instance) instance = this;
  DataForwardingManagerBase::MessageArrives.Add(this, &LegacyGrommundJackpotSceneController::UpdateData);
}

void LegacyGrommundJackpotSceneController::UpdateData(const INetworkData& message) {
  // ProcessResult and ProcessLastSpin use the forwarder without a check of their own, so they rely
  // on this one.
  if (!dataForwarder) return;
  const std::string command = TextAt(message, "command");
  if (Integration::IsSpin(command)) {
    const INetworkData spin = Find(message, "data\\spinResult");
    // The place where the spin was made counts first; the next location is asked just when the
    // reply names none.
    if (LocationIsApplicable(spin["Location"] ? spin["Location"] : spin["NextLocation"])) ProcessResult(spin);
  } else if (command == ServerCommands::GetMachineInfo) {
    const INetworkData lastSpin = Find(message, "data\\lastSpin");
    const INetworkData state = Find(lastSpin, "NextLocation\\MachineState");
    // The last spin itself is preferred. If it belongs elsewhere, the machine state in its next
    // location may still concern this scene; at most one of the two is processed.
    if (LocationIsApplicable(lastSpin["Location"])) {
      ProcessLastSpin(lastSpin);
    } else if (LocationIsApplicable(state["Location"])) {
      ProcessLastSpin(state);
    }
  }
}

bool LegacyGrommundJackpotSceneController::LocationIsApplicable(const INetworkData& location) const {
  // The name of the scene decides if there is one, else that of the game. A missing location
  // doesn't apply.
  return location && TextAt(location, location["Scene"] ? "Scene" : "Game") == locationToFilter;
}

// Steps

void LegacyGrommundJackpotWinCycleController::Perform() {
  if (const auto jackpots = LegacyGrommundJackpotSceneController::Instance()) {
    if (jackpots->celebrationController) jackpots->celebrationController->Play();
    if (jackpots->overlayController) jackpots->overlayController->Play();
  }
  // The step finishes without waiting for the celebration or the marks, which go on until Cleanup
  // stops them.
  Finish();
}

void LegacyGrommundJackpotWinCycleController::Cleanup() {
  const auto jackpots = LegacyGrommundJackpotSceneController::Instance();
  if (!jackpots) return;
  if (jackpots->celebrationController) jackpots->celebrationController->Stop();
  if (jackpots->overlayController) jackpots->overlayController->Stop();
}

void LegacyDelayedActivateGMJOutline::Perform() {
  if (celebrationController) celebrationController->ActivateOutline();
  Finish();
}

Routine LegacyDelayedFadeGMJFX::DelayForTime() {
  // Stop tells how many seconds the ending takes, and the step waits that long. Without a
  // celebration it waits zero seconds.
  const float seconds = celebrationController ? celebrationController->Stop() : 0;
  co_await Seconds(seconds);
}

void LegacyDelayedFadeGMJFX::Rest() {
  TimedStep::Rest();
  if (celebrationController) celebrationController->ResetCelebration();
}

void LegacyDelayedGMJOverlayAction::Perform() {
  if (overlayController) overlayController->StopLoopAnimations();
  Finish();
}

// Out of the way

void LegacyDelayedGMJOverlayFade::Describe(Fields& fields) {
  MarkFade::Describe(fields);
  fields(NAMED(gmjDataForwarder, fadeAnimation, triggerOverlay, gmjOverlays));
}

std::vector<int> LegacyDelayedGMJOverlayFade::Reels() const {
  std::vector<int> reels = MarkFade::Reels();
  // Without a forwarder or a clip no reel remains. MarkOn uses the forwarder unchecked and takes
  // the front of this list, so it has to be asked about a reel from here.
  std::erase_if(reels, [&](int reel) {
    return !gmjDataForwarder || !fadeAnimation || gmjDataForwarder->PlacementOn(reel) == OverlayPlacement::NoOverlay;
  });
  return reels;
}

// Where marks don't know their reel, the first one of them is that of every spin; the others say which jackpot it is,
// as does one that lies on the last reel.
Ref<ClipPlayer> LegacyDelayedGMJOverlayFade::MarkOn(int reel) const {
  const auto liesThere = [reel](const Ref<ClipPlayer>& each) {
    const JackpotMark* const mark = each ? each->Get<JackpotMark>() : nullptr;
    return mark && mark->ReelNumber == reel;
  };
  // Marks that know their reel are matched first; the guess by order and level below is for those
  // that don't.
  if (liesThere(triggerOverlay)) return triggerOverlay;
  for (const GrommundJackpotOverlayReference& each : gmjOverlays) {
    if (liesThere(each.overlay)) return each.overlay;
  }
  // With five reels and marks on 0, 2 and 4, reel 0 gets the trigger mark, and 2 and 4 the mark of
  // the current level. With a single mark on reel 4, that is also chosen by level.
  const int lastReel = static_cast<int>(gmjDataForwarder->ReelPositionInfo()->size()) - 1;
  if (Reels().front() == reel && reel < lastReel) return triggerOverlay;
  const auto found = std::ranges::find_if(gmjOverlays, [&](const GrommundJackpotOverlayReference& each) {
    return each.level == gmjDataForwarder->Level();
  });
  return found == gmjOverlays.end() ? nullptr : found->overlay;
}

float LegacyDelayedGMJOverlayFade::Fade(int reel) {
  const auto mark = MarkOn(reel);
  if (!AnimationExtensions::EnsureClip(mark, fadeAnimation)) return 0;
  mark->Stop();
  // Snapping poses the mark in its final state at once, so there is nothing to wait for and
  // nothing for Rest to complete.
  if (playType == GMJPlayType::SnapOn || playType == GMJPlayType::SnapOff) {
    mark->Pose(fadeAnimation->name, playType == GMJPlayType::SnapOn ? 0 : -1);
    return 0;
  }
  const bool comesBack = playType == GMJPlayType::FadeIn;
  const auto state = mark->State(fadeAnimation->name);
  // One clip serves both directions. To fade in, a clip of 0.5 seconds starts at 0.5 and runs
  // backwards to 0; to fade out, it runs from 0 to 0.5. At either speed it takes its full length,
  // which is what is returned.
  state->speed = comesBack ? -1.0f : 1.0f;
  state->time = comesBack ? state->Length() : 0;
  mark->Play(fadeAnimation->name);
  // Remembered so that Rest can bring the mark to its final pose even if the fade was cut short.
  animatingOverlays.push_back(mark);
  return state->Length();
}

void LegacyDelayedGMJOverlayFade::Rest() {
  MarkFade::Rest();
  // The list is emptied as it is taken, so a second Rest doesn't pose the same marks again. After
  // a fade in they are left at the clip's beginning, where they are seen.
  for (const auto& mark : std::exchange(animatingOverlays, {})) {
    if (mark) mark->Pose(fadeAnimation->name, playType == GMJPlayType::FadeIn ? 0 : -1);
  }
}

}  // namespace Games::Shared

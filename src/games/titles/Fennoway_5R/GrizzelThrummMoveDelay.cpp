/*
 * Plays the step of each cow from her previous cell, WX first and then WY, and finishes after the
 * second. PlayMovement picks one of three courses: leaving the centre, coming home, or an ordinary
 * step with sound. Each passes on a callback that leads to the next cow or to Finish, so an
 * unmoved cow is passed over at once. The controller's events show the figure when her reel starts
 * and hide her when the new cell lands. Rest jumps to the end state of both steps.
 */
#include "GrizzelThrummMoveDelay.h"

namespace Games::Fennoway_5R {

static const Registered<GrizzelThrummMoveDelay> registeredGrizzelThrummMoveDelay;

Ref<SpriteSequencePlayer> PlayerBelow(const SceneObject& object) {
  const auto players = object.AllBelow<SpriteSequencePlayer>(true);
  return players.empty() ? nullptr : players.front();
}

void LookLeft(const Ref<SpriteSequencePlayer>& player, bool left) {
  if (!player) return;
  float& width = player->Owner().localScale.x;
  // The absolute value makes repeated calls harmless: 1.2 turned left gives -1.2, and turned left
  // again still -1.2.
  width = left ? -std::abs(width) : std::abs(width);
}

void GrizzelThrummMoveDelay::Describe(Fields& fields) {
  fields(NAMED(grizzelThrummController, moveLeftClip, moveRightClip, moveUpClip, moveDownClip, moveLeftDownClip,
               moveLeftUpClip, moveRightDownClip, moveRightUpClip, leftSequence, rightSequence, upSequence,
               downSequence, introDelay, outroDelay, movementAudioDelay, grizzelThrummReels));
}

void GrizzelThrummMoveDelay::OnStarted() {
  // A cell without a cow gets an empty entry, so that both lists keep the same index.
  for (const auto& cow : grizzelThrummReels) grizzelThrummPlayers.push_back(cow ? PlayerBelow(cow->Owner()) : nullptr);
  grizzelThrummController->GrizzelReelSpinStarted.Add(this, &GrizzelThrummMoveDelay::OnReelSpinStarted);
  grizzelThrummController->GrizzelReelStopped.Add(this, &GrizzelThrummMoveDelay::ResetThrumm);
}

GrizzelThrummMoveDelay::Movement GrizzelThrummMoveDelay::MovementTo(GrizzelDirection direction) const {
  switch (direction) {
    case GrizzelDirection::Up:
      return {moveUpClip, upSequence};
    case GrizzelDirection::Down:
      return {moveDownClip, downSequence};
    case GrizzelDirection::Left:
      return {moveLeftClip, leftSequence, true};
    case GrizzelDirection::Right:
      return {moveRightClip, rightSequence};
    case GrizzelDirection::LeftUp:
      return {moveLeftUpClip, leftSequence, true};
    case GrizzelDirection::LeftDown:
      return {moveLeftDownClip, leftSequence, true};
    case GrizzelDirection::RightUp:
      return {moveRightUpClip, rightSequence};
    case GrizzelDirection::RightDown:
      return {moveRightDownClip, rightSequence};
    // No direction means no clip, which PlayMovementClip takes as a step that is already over.
    default:
      return {};
  }
}

// The steps

void GrizzelThrummMoveDelay::PlayMovement(bool isWx) {
  const GrizzelThrummController& cows = *grizzelThrummController;
  // The figure that walks belongs to the cell being left, not to the one she is going to.
  const int reel = isWx ? cows.PrevPositions().WxThrummReel() : cows.PrevPositions().WyThrummReel();
  const GrizzelDirection direction = isWx ? cows.WxDirection() : cows.WyDirection();
  const Event<> next{this, isWx ? &GrizzelThrummMoveDelay::PlayWyMovement : &GrizzelThrummMoveDelay::Finish};
  // Both flags are shared by the two cows, so what WX left in them must be cleared before WY sets
  // out.
  animationComplete = audioComplete = false;
  if (direction != GrizzelDirection::None) cows.WearBell(reel, isWx);
  if (isWx ? cows.IsWxIntro() : cows.IsWyIntro()) {
    Run(introDelay, {this, [this, reel, direction, next] {
                       // The controller does not announce the centre when its reel starts, so the
                       // figure there has to be shown here.
                       OnReelSpinStarted(reel);
                       PlayMovementClip(reel, direction, next, false);
                     }});
  } else if (isWx ? cows.IsWxOutro() : cows.IsWyOutro()) {
    const Event<> home{this, [this, reel, next] {
                         // A cow coming home is counted and hidden as soon as she arrives, without
                         // waiting for the reel to land; the next cow waits for outroDelay.
                         grizzelThrummController->UpdateTotalCows();
                         ResetThrumm(reel);
                         Run(outroDelay, next);
                       }};
    PlayMovementClip(reel, direction, home, false);
  } else {
    PlayMovementClip(reel, direction, next, true);
  }
}

void GrizzelThrummMoveDelay::Run(const DelayObject& step, const Event<>& callback) {
  // Set before the step is started, as a step that ends at once would otherwise leave a finished
  // one behind here.
  subDelay = step;
  step->PerformDelayAction({this, [this, callback](IDelayElement&) {
                              // Cleared before the callback, which may itself call Run and store a
                              // new step; clearing afterwards would lose that one.
                              subDelay = {};
                              callback();
                            }});
}

void GrizzelThrummMoveDelay::PlayMovementClip(int reel, GrizzelDirection direction, const Event<>& callback,
                                              bool playAudio) {
  const Movement movement = MovementTo(direction);
  if (!movement.clip || !Has(reel)) return callback();
  const auto& player = grizzelThrummPlayers.at(reel);
  if (player && player->Play(movement.sequence)) LookLeft(player, movement.isToTheLeft);
  const auto& cow = grizzelThrummReels[reel];
  if (cow && cow->Owner().ActiveInScene()) cow->Play(movement.clip->name);
  // Sound and movement run side by side, and whichever ends last calls back. With a clip of 0.8
  // seconds and a sound of 1.2, it is the sound; without sound this flag is true from the start.
  // It must be set before the sound begins, or an immediate end would be overwritten.
  audioComplete = !playAudio;
  if (playAudio) {
    movementAudioDelay->PerformDelayAction({this, [this, callback](IDelayElement&) {
                                              audioComplete = true;
                                              if (animationComplete) callback();
                                            }});
  }
  StartRoutine(WaitForAnimation(movement.clip->length, player, callback));
}

// The player and the callback are taken by value, as the routine goes on after its caller has
// returned.
Routine GrizzelThrummMoveDelay::WaitForAnimation(float duration, Ref<SpriteSequencePlayer> player, Event<> callback) {
  co_await Seconds(duration);
  animationComplete = true;
  if (player) player->Stop(true);
  // She stays visible until the new cell lands, so she rests on the first picture of
  // rightSequence, turned back to the right.
  if (player) player->HoldFrame(rightSequence, 0);
  LookLeft(player, false);
  if (audioComplete) callback();
}

void GrizzelThrummMoveDelay::Rest() {
  // An intro or outro under way is what must be interrupted; if there is none, the sound of the
  // step is.
  const DelayObject running = std::exchange(subDelay, {});
  (running ? running : movementAudioDelay)->InterruptReset(false);
  animationComplete = audioComplete = false;
  StopRoutines();
  GrizzelThrummController& cows = *grizzelThrummController;
  // The callback that updates the meter on coming home may have been cut off. The count comes from
  // the positions, so doing it twice changes nothing.
  if (cows.IsWxOutro() || cows.IsWyOutro()) cows.UpdateTotalCows();
  EndMovement(cows.PrevPositions().WxThrummReel(), cows.WxDirection(), cows.IsWxOutro());
  EndMovement(cows.PrevPositions().WyThrummReel(), cows.WyDirection(), cows.IsWyOutro());
}

void GrizzelThrummMoveDelay::EndMovement(int reel, GrizzelDirection direction, bool isOutro) {
  if (isOutro) {
    ResetThrumm(reel);
  } else {
    // A cow still out keeps her figure at the end of the step, to be hidden when the new cell
    // lands.
    SnapMovementToEnd(reel, direction);
  }
}

void GrizzelThrummMoveDelay::SnapMovementToEnd(int reel, GrizzelDirection direction) {
  const Ref<Clip> clip = MovementTo(direction).clip;
  if (!clip || !Has(reel)) return;
  if (const auto& player = grizzelThrummPlayers.at(reel)) player->HoldFrame(rightSequence, 0);
  const auto& cow = grizzelThrummReels[reel];
  if (cow && cow->Owner().ActiveInScene()) cow->Pose(clip->name);
}

// The cows of the cells

void GrizzelThrummMoveDelay::OnReelSpinStarted(int reel) {
  if (Has(reel) && grizzelThrummReels[reel]) grizzelThrummReels[reel]->Owner().SetActive(true);
}

void GrizzelThrummMoveDelay::ResetThrumm(int thrummIndex) {
  if (!Has(thrummIndex) || !grizzelThrummReels[thrummIndex]) return;
  const auto& cow = grizzelThrummReels[thrummIndex];
  // The pose is set back to the clip's start while she is still active, as the check would fail
  // once she is switched off.
  if (moveLeftUpClip && cow->Owner().ActiveInScene()) cow->Pose(moveLeftUpClip->name, 0);
  cow->Owner().SetActive(false);
  const auto& player = grizzelThrummPlayers.at(thrummIndex);
  LookLeft(player, false);
  if (player) player->Stop();
}

void GrizzelThrummMoveDelay::ResetThrumms() {
  // The figures on show belong to the previous cells, so those are the ones to reset.
  ResetThrumm(grizzelThrummController->PrevPositions().WxThrummReel());
  ResetThrumm(grizzelThrummController->PrevPositions().WyThrummReel());
}

}  // namespace Games::Fennoway_5R

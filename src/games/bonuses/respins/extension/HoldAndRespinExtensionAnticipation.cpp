/*
 * Turns the starts and stops of the cells into sound and animation. A start sets the counters of
 * the turn back and, with one or two cells open, gives the cell a longer spin and a clip. At a
 * stop, the lists from before and after the reply tell whether the cell has just been caught, and
 * only then do the smart sound, the symbol's dance and the shake play. The usual spin duration is
 * kept from start to stop, so each start needs its stop.
 */
#include "HoldAndRespinExtensionAnticipation.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared::DynamicExtension {

static const Registered<HoldAndRespinAnticipationController> registeredExtensionHoldAndRespinAnticipationController;

void HoldAndRespinAnticipationController::Describe(Fields& fields) {
  OrbAnticipation::Describe(fields);
  fields(NAMED(dataForwarder, anticStartAnim, anticStopAnim, anticAudioHolder, symbolSmartAnimation,
               symbolLoopAnimation, reelGroups, reelShakeAnimations, reelShakeClip, symbolAnticipationAnimations));
}

void HoldAndRespinAnticipationController::OnStarted() {
  for (const auto& reel : reelContainer ? reelContainer->reels : std::vector<Ref<Reel>>()) {
    reel->SpinStarted.Add(this, &HoldAndRespinAnticipationController::ReelOnSpinStarted);
    reel->SpinStopped.Add(this, &HoldAndRespinAnticipationController::ReelOnSpinStopped);
  }
}

void HoldAndRespinAnticipationController::OnEnabled() {
  for (const auto& sound : smartSounds) {
    if (sound) sound->Load(false);
  }
}

void HoldAndRespinAnticipationController::OnDisabled() {
  for (const auto& sound : smartSounds) {
    if (sound) sound->Unload();
  }
}

void HoldAndRespinAnticipationController::PlayOn(int reelIndex, const Ref<Clip>& clip) const {
  if (reelIndex >= static_cast<int>(symbolAnticipationAnimations.size())) return;
  const Ref<ClipPlayer>& animation = symbolAnticipationAnimations[reelIndex];
  if (AnimationExtensions::EnsureClip(animation, clip)) animation->Play(clip->name);
}

// The fewer turn, the longer they do.
void HoldAndRespinAnticipationController::ReelOnSpinStarted(int reelIndex) {
  // Each start resets the turn, so all cells have to start before the first one stops, or stops
  // already counted are lost.
  stopCount = currentSmartIndex = 0;
  for (ReelGrouping& group : reelGroups) group.smartSoundPlayed = false;
  if (anticAudioHolder && !anticAudioHolder->isPlaying) anticAudioHolder->Play();
  const size_t open = dataForwarder->UnlockedReels().size();
  if (open > 2) return;
  Reel& reel = *reelContainer->reels[reelIndex];
  // try_emplace keeps a duration that is already saved. A second start before the stop would
  // otherwise save the long one as the usual one.
  usualSpinDurations.try_emplace(reelIndex, reel.SpinDuration());
  reel.SetSpinDuration(open == 1 ? 3.52f : 1.74f);
  reel.AdjustSpinDurationForSplice();  // it turns already
  PlayOn(reelIndex, anticStartAnim);
}

void HoldAndRespinAnticipationController::ReelOnSpinStopped(int reelIndex) {
  const std::vector<int>& turned = dataForwarder->PreviousUnlockedReels();
  // Locked now and open before the reply means caught in this turn. Cells held for longer fail the
  // second test.
  if (dataForwarder->IsLocked(reelIndex) && std::ranges::count(turned, reelIndex)) {
    PlaySmartSound(reelIndex);
    PlaySmartAnimation(reelIndex);
    PlayReelShakeAnimation();
  }
  if (++stopCount == static_cast<int>(turned.size()) && anticAudioHolder) anticAudioHolder->Stop(true);
  const auto usual = usualSpinDurations.find(reelIndex);
  if (usual == usualSpinDurations.end()) return;
  reelContainer->reels[reelIndex]->SetSpinDuration(usual->second);
  usualSpinDurations.erase(usual);
  PlayOn(reelIndex, anticStopAnim);
}

void HoldAndRespinAnticipationController::PlaySmartSound(int reelIndex) {
  const auto group = std::ranges::find_if(
      reelGroups, [&](const ReelGrouping& each) { return std::ranges::count(each.reelIndices, reelIndex) > 0; });
  // The first catch of a group takes the next sound, and the rest of the group stays silent. With
  // groups {0, 5} and {1, 6}, catches in 5, 0 and 6 play sound 0, nothing and sound 1.
  if (group == reelGroups.end() || std::exchange(group->smartSoundPlayed, true)) return;
  if (currentSmartIndex < static_cast<int>(smartSounds.size())) PlaySound(currentSmartIndex++);
}

void HoldAndRespinAnticipationController::PlaySmartAnimation(int reelIndex) {
  const Ref<Symbol> symbol = reelContainer->Reel(reelIndex)->GetSymbol(0);
  const Ref<SpriteSequencePlayer> player = symbol ? symbol->Owner().GetBelow<SpriteSequencePlayer>() : nullptr;
  if (!player || !symbolSmartAnimation) return;
  // PlayLoopAnimation is not told which player has finished, so it takes them in the order they
  // began. The player has to be in the list before it plays.
  playingSymbolSmarts.push_back(player);
  player->Play(symbolSmartAnimation, {this, &HoldAndRespinAnticipationController::PlayLoopAnimation});
}

void HoldAndRespinAnticipationController::PlayLoopAnimation() {
  if (playingSymbolSmarts.empty()) return;
  const Ref<SpriteSequencePlayer> first = playingSymbolSmarts.front();
  playingSymbolSmarts.erase(playingSymbolSmarts.begin());
  if (first && symbolLoopAnimation) first->Play(symbolLoopAnimation);
}

void HoldAndRespinAnticipationController::PlayReelShakeAnimation() {
  if (!shakePlaying && !reelShakeAnimations.empty() && reelShakeClip) StartRoutine(Shake());
}

Routine HoldAndRespinAnticipationController::Shake() {
  // Stays up for the length of the clip, so that further catches in that time start no second
  // shake.
  shakePlaying = true;
  for (const Ref<ClipPlayer>& animation : reelShakeAnimations) {
    if (AnimationExtensions::EnsureClip(animation, reelShakeClip)) animation->Play(reelShakeClip->name);
  }
  co_await Seconds(reelShakeClip->length);
  shakePlaying = false;
}

}  // namespace Games::Shared::DynamicExtension

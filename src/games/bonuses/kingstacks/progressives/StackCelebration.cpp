/*
 * Runs the celebration of a king stack as a step that shows clips, plays a sound and ends after a
 * time. The wins of the spin have to arrive before the step, as they leave the multiplier that the
 * badge shows. PlayKingStack chooses between low and high symbols and starts the routine that ends
 * the step; StopKingStack undoes what was begun. A separate step plays just the symbol's sound,
 * through a delayed player whose holder it reloads.
 */
#include "StackCelebration.h"

#include "games/core/media/GameLayerAudio.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<DrvProgKingStackAnimationController> registeredDrvProgKingStackAnimationController;
static const Registered<DrvProgKingStackAudioHelper> registeredDrvProgKingStackAudioHelper;

static constexpr const char* makesRoom = "Royals_KS_Hide";

void DrvProgKingStackAnimationController::Describe(Fields& fields) {
  KingStackShow::Describe(fields);
  fields(NAMED(reelController, highSymbols, lowSymbols, kingStackSoundClips, multiplierAnimations, winData));
}

void DrvProgKingStackAnimationController::OnCreated() {
  for (const auto& clip : kingStackSoundClips) {
    if (clip) GameLayerAudio::Grouping().LoadAudioClip(clip);
  }
  if (winData) winData->ForwardWins.Add(this, &DrvProgKingStackAnimationController::ProcessWins);
}

// Starts from 0 with every list, so a spin without wins doesn't inherit the last multiplier. Wins
// of 2, 5 and 3 times leave 5.
void DrvProgKingStackAnimationController::ProcessWins(const WinList& wins) {
  multiplier = 0;
  for (const auto& win : wins) multiplier = std::max(multiplier, win->PayMultiplier);
}

void CheckShape(const KingStackInfo& info) {
  const int width = info.Width();
  const bool isKnownWidth = width >= 3 && width <= 5;
  // A width of 4 from reel 1 ends at 5 and fits; from reel 2 it would end at 6 and is logged. This
  // merely warns, and the caller plays the clips all the same.
  if (isKnownWidth && info.stackFirstReel + width <= 5) return;
  Platform::Log::Warning("Invalid king stack configuration - Incorrect " +
                         (isKnownWidth ? "stacks for " + std::to_string(width) + "-reel stack"
                                       : std::string("number of king stacked reels")));
}

void DrvProgKingStackAnimationController::PlayKingStack(const KingStackInfo& info) {
  const bool isLow = StackSymbols::IsLow(info.stackedSymbol);
  const bool isShown = isLow ? info.Width() >= 5 && reelController : Celebrates(info);
  // Nothing is shown then, so no routine would end the step: it has to finish here.
  if (!isShown || !Owner().ActiveInScene()) return Finish();
  const Ref<SceneObject> overReels = kingStackAnimation ? &kingStackAnimation->Owner() : nullptr;
  float seconds = 0;
  if (isLow) {
    ForSymbols([](ClipPlayer& symbol) { symbol.Play(makesRoom); });
    symbolsMadeRoom = true;
    // The clip over the reels sets the length here. For high symbols the symbol's own clip does.
    seconds = Show(overReels, "KS_5Stack_Royals");
    ShowAmong(lowSymbols, info.stackedSymbol, "");
  } else {
    CheckShape(info);
    Show(overReels, GetAnimationName(info));
    seconds = ShowSymbol(info.stackedSymbol);
  }
  StartRoutine(EndAfter(seconds));
}

float DrvProgKingStackAnimationController::ShowAmong(const std::vector<Ref<SceneObject>>& objects,
                                                     const std::string& symbol, const std::string& clip) {
  const auto found = std::ranges::find_if(objects, [&](const auto& each) { return each && each->name == symbol; });
  // An unknown name gives 0 seconds, which makes ShowSymbol leave out the badge.
  return found == objects.end() ? 0 : Show(*found, clip);
}

float DrvProgKingStackAnimationController::ShowSymbol(const std::string& symbol) {
  const KingStackInfo info = kingStackController->GetKingStackInfo();
  PlaySound(StackSymbols::JackpotOf(symbol));
  // M2 over 4 reels asks for the clip "M2_4Stack".
  const float seconds = ShowAmong(highSymbols, symbol, symbol + "_" + std::to_string(info.Width()) + "Stack");
  // With the BadgeOf of this class, 2 wild stacks give badge 1, and none gives -1, which means no
  // badge.
  const int badge = BadgeOf(info);
  if (seconds <= 0 || badge < 0 || badge >= static_cast<int>(multiplierAnimations.size())) return seconds;
  const auto& animation = multiplierAnimations[badge];
  // With win data, a multiplier below 2 gets no badge. Without win data the badge appears with the
  // text it already has.
  if (!animation || (winData && multiplier < 2)) return seconds;
  Show(&animation->Owner(), "KS_Multiplier");
  if (Label* const text = animation->Owner().GetBelow<Label>(); text && winData) {
    text->text = std::to_string(multiplier) + "x";
  }
  return seconds;
}

void DrvProgKingStackAnimationController::PlaySound(int jackpot) {
  if (jackpot < 0 || jackpot >= static_cast<int>(kingStackSoundClips.size()) || !kingStackSoundClips[jackpot]) return;
  activeSound = kingStackSoundClips[jackpot]->SoundId();
  activeSoundInstance = GameLayerAudio::Grouping().PlayClip(activeSound);
}

void DrvProgKingStackAnimationController::StopSound() {
  auto& sounds = GameLayerAudio::Grouping();
  // The ids are cleared as they are read, so a second call does nothing. Both Cleanup and
  // StopKingStack come here.
  const int sound = std::exchange(activeSound, -1), instance = std::exchange(activeSoundInstance, -1);
  if (sound >= 0 && sounds.IsClipPlaying(sound, instance)) sounds.StopPlayback(sound, instance);
}

void DrvProgKingStackAnimationController::ForSymbols(const std::function<void(ClipPlayer&)>& what) const {
  const auto reels = reelController ? reelController->ReelContainer() : nullptr;
  if (!reels) return;
  for (const auto& column : reels->DisplayingSymbols()) {
    for (const auto& symbol : column) {
      const auto player = symbol ? symbol->Get<ClipPlayer>() : nullptr;
      if (player && player->Find(makesRoom)) what(*player);
    }
  }
}

void DrvProgKingStackAnimationController::StopKingStack() {
  KingStackShow::StopKingStack();
  // High stacks never set the flag, so after them the symbols on the reels are left as they are.
  if (std::exchange(symbolsMadeRoom, false)) {
    ForSymbols([](ClipPlayer& symbol) {
      symbol.Stop();
      symbol.Pose(makesRoom);
    });
  }
  StopSound();
}

// The sound alone

void DrvProgKingStackAudioHelper::Perform() {
  const std::string symbol = kingStackController ? kingStackController->GetKingStackInfo().stackedSymbol : "";
  const int jackpot = StackSymbols::JackpotOf(symbol);
  const auto holder = delayedPlayAudio ? delayedPlayAudio->Owner().GetBelow<AudioHolder>() : nullptr;
  if (!holder || jackpot < 0 || jackpot >= static_cast<int>(kingStackAudioClips.size())) return Finish();
  // The running delay is interrupted before its holder gets another clip. The step ends later, in
  // OnAudioComplete.
  Rest();
  delayedPlayAudio->Cleanup();  // the tune of the last stack may still play
  holder->Unload();             // and the holder may still know it
  holder->clip = kingStackAudioClips[jackpot];
  delayedPlayAudio->audioHolder = holder;
  delayedPlayAudio->PerformDelayAction({this, &DrvProgKingStackAudioHelper::OnAudioComplete});
}

void DrvProgKingStackAudioHelper::Rest() {
  if (delayedPlayAudio) delayedPlayAudio->InterruptReset(false);
}

}  // namespace Games::Shared

/*
 * Shows a stack of one symbol as a framed picture while the symbols beneath it play their own
 * animations. PlayKingStack starts both: MakeWay notes the symbols it animates and SymbolIsAway
 * strikes them off, while Hang waits as long as the picture takes and then stops it. Both lead to
 * CheckEnd, which calls Finish once nothing is left. StopKingStack breaks all this off.
 * Separately, a reel puts the stack's symbol into its strip before the base inserts the stack.
 */
#include "PemberQuinKingStacks.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::PemberQuin {

using AnimationExtensions::EnsureClip;
using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<PemberQuinKingStackFrameComponents> registeredPemberQuinKingStackFrameComponents;
static const Registered<PemberQuinKingStackAnimationComponent> registeredPemberQuinKingStackAnimationComponent;
static const Registered<PemberQuinKingStackAnimations> registeredPemberQuinKingStackAnimations;
static const Registered<PemberQuinKingStackedReel> registeredPemberQuinKingStackedReel;

// Returns how many seconds it takes.
static float Show(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  // As -1 lies below every real length, a player that can't show its clip loses in std::max to one
  // that can.
  if (!EnsureClip(player, clip)) return -1;
  player->Owner().SetActive(true);
  player->Play(clip->name);
  return clip->length;
}

// As the clip ends, for whoever looks at it next.
static void Hide(const Ref<ClipPlayer>& player, const Ref<Clip>& clip) {
  if (!player) return;
  player->Stop();
  SampleAnimationWithoutPlaying(player, clip);
  player->Owner().SetActive(false);
}

// The frame

float PemberQuinKingStackFrameComponents::Play(const Ref<Clip>& colorAnimation) {
  if (!animationComponent) return -1;
  animationComponent->Owner().SetActive(true);
  // The colour is posed before the frame's own clip starts on the same player. A missing colour
  // clip doesn't keep the frame from hanging.
  if (EnsureClip(animationComponent, colorAnimation)) animationComponent->Pose(colorAnimation->name);
  return Show(animationComponent, animation);
}

void PemberQuinKingStackFrameComponents::Stop() { Hide(animationComponent, animation); }

// The picture

void PemberQuinKingStackAnimationComponent::Describe(Fields& fields) {
  fields(NAMED(symbolName, animations, frameColorAnimation, audio, frames));
}

auto PemberQuinKingStackAnimationComponent::AnimationsFor(int stackSize) const -> std::vector<SymbolStackAnimation> {
  std::vector<SymbolStackAnimation> fitting = animations;
  // Of entries for sizes 0, 2 and 3, a stack of 2 keeps those for 0 and 2.
  std::erase_if(fitting, [&](const auto& each) { return each.stackSize >= 1 && each.stackSize != stackSize; });
  return fitting;
}

// The frame is there first, as the picture may hang in it.
float PemberQuinKingStackAnimationComponent::Play(int stackSize, int startingReelIndex) {
  // From here on IsPlaying is true, even if nothing can be shown and -1 is returned. Stop needs
  // the size to find the same entries again.
  playingStackSize = stackSize;
  const auto frame = std::ranges::find_if(frames, [&](const auto& each) {
    return each && each->stackSize == stackSize && each->startingReel == startingReelIndex;
  });
  activeFrame = frame == frames.end() ? nullptr : *frame;
  // The longest part counts: a frame of 1 second and a picture of 2 give 2. The sound is not part
  // of it.
  float seconds = activeFrame ? activeFrame->Play(frameColorAnimation) : -1;
  for (const auto& each : AnimationsFor(stackSize)) {
    seconds = std::max(seconds, Show(each.animationComponent, each.animation));
  }
  audio->PerformDelayAction({});
  return seconds;
}

void PemberQuinKingStackAnimationComponent::Stop() {
  // The sound is left to play on here; Cleanup is what cuts it off.
  for (const auto& each : AnimationsFor(std::exchange(playingStackSize, -1))) {
    if (each.animation) Hide(each.animationComponent, each.animation);
  }
  if (const auto frame = std::exchange(activeFrame, nullptr)) frame->Stop();
}

void PemberQuinKingStackAnimationComponent::Cleanup() {
  // Without this test the size of -1 would still select the entries that go with every width, and
  // hide them.
  if (IsPlaying()) Stop();
  audio->InterruptReset(false);
}

// The step

void PemberQuinKingStackAnimations::Describe(Fields& fields) {
  KingStackAnimationController::Describe(fields);
  fields(NAMED(reelContainer, kingStackAnimations, symbolAnimations));
}

void PemberQuinKingStackAnimations::PlayKingStack(const KingStackInfo& info) {
  isStarting = true;
  MakeWay(info);
  const auto picture = std::ranges::find_if(
      kingStackAnimations, [&](const auto& each) { return each && each->symbolName == info.stackedSymbol; });
  if (picture != kingStackAnimations.end() && Owner().ActiveInScene()) StartRoutine(Hang(*picture, info));
  isStarting = false;
  // Needed even when nothing was started: without a picture or symbols no callback would come to
  // finish the step.
  CheckEnd();
}

void PemberQuinKingStackAnimations::MakeWay(const KingStackInfo& info) {
  const auto window = reelContainer ? reelContainer->DisplayingSymbols() : std::vector<std::vector<Ref<Symbol>>>();
  // The last reel is included, so 1 to 3 covers three reels. The window's size is the limit should
  // the stack reach further.
  for (int reel = info.stackFirstReel; reel <= info.stackLastReel && reel < static_cast<int>(window.size()); ++reel) {
    for (const auto& symbol : window[reel]) {
      const auto holder = std::ranges::find_if(symbolAnimations, [&](const auto& each) {
        return symbol && each && each->animationPlayer && each->IsFor(*symbol);
      });
      // Symbols without a fitting holder stay as they are and aren't waited for.
      if (holder == symbolAnimations.end()) continue;
      // Noted before its animation starts, as that may end at once: SymbolIsAway would find
      // nothing to strike off, and an entry added afterwards would hold up CheckEnd for good.
      activeSymbolAnimations.emplace_back(symbol, *holder);
      (*holder)->animationPlayer->PerformAnimation(*symbol, {this, &PemberQuinKingStackAnimations::SymbolIsAway});
    }
  }
}

void PemberQuinKingStackAnimations::SymbolIsAway(ISymbolAnimationPlayer&, Symbol& symbol) {
  std::erase_if(activeSymbolAnimations, [&](const auto& each) { return each.first.Get() == &symbol; });
  CheckEnd();
}

Routine PemberQuinKingStackAnimations::Hang(Ref<PemberQuinKingStackAnimationComponent> picture, KingStackInfo info) {
  activeStackAnimation = picture;
  co_await Seconds(std::max(0.0f, picture->Play(info.Width(), info.stackFirstReel)));
  // The picture may be gone after the wait. Stop has to come before CheckEnd, which takes a
  // playing picture for one that still hangs.
  if (picture) picture->Stop();
  CheckEnd();
}

void PemberQuinKingStackAnimations::CheckEnd() {
  const bool hangs = activeStackAnimation && activeStackAnimation->IsPlaying();
  if (!isStarting && !hangs && activeSymbolAnimations.empty()) Finish();
}

void PemberQuinKingStackAnimations::StopKingStack() {
  // Hang goes first, or it would wake later and call CheckEnd for a stack that was already taken
  // down.
  StopRoutines();
  if (const auto picture = std::exchange(activeStackAnimation, nullptr)) picture->Cleanup();
  // The list is emptied before the calls, so a SymbolIsAway from within StopAnimation can't change
  // what is being walked through.
  for (const auto& [symbol, holder] : std::exchange(activeSymbolAnimations, {})) {
    if (symbol && holder && holder->animationPlayer) holder->animationPlayer->StopAnimation(*symbol);
  }
}

// The reel

void PemberQuinKingStackedReel::InsertSymbols(const KingStackInsertionInfo& stack,
                                              std::vector<std::string>& kingStackedStrip) const {
  const auto index = static_cast<size_t>(stack.InsertionIndex);
  // With the strip A B C, index 1 and symbol K, the base gets A K C. An index outside the strip
  // changes nothing here, and the base is called all the same.
  if (stack.InsertionIndex >= 0 && index < kingStackedStrip.size()) kingStackedStrip[index] = stack.Symbol;
  KingStackReel::InsertSymbols(stack, kingStackedStrip);
}

}  // namespace Games::PemberQuin

/*
 * Plays a clip on chosen symbols of the reels and later puts them back to its beginning. Starting
 * and stopping each search the displayed symbols anew, so Stop reaches those on show at that
 * moment, whether or not they were started.
 */
#include "SugarShackSymbolAnimations.h"

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::MidvoLarro {

using namespace Shared;

static const Registered<SugarShackSymbolAnimations> registeredSugarShackSymbolAnimations;

// Those that can smoke.
std::vector<Ref<ClipPlayer>> SugarShackSymbolAnimations::Shacks() const {
  std::vector<Ref<ClipPlayer>> shacks;
  // Without a clip the list is empty, so the loops in Play and Stop never touch its name.
  if (!reelContainer || !clip) return shacks;
  for (const auto& reel : reelContainer->DisplayingSymbols()) {
    for (const Ref<Symbol>& symbol : reel) {
      if (!symbol || std::ranges::count(symbolNamesToCheck, symbol->symbolName) == 0) continue;
      ClipPlayer* const player = symbol->Owner().GetBelow<ClipPlayer>(true);
      if (player && player->State(clip->name)) shacks.emplace_back(player);
    }
  }
  return shacks;
}

void SugarShackSymbolAnimations::Play() {
  for (const Ref<ClipPlayer>& shack : Shacks()) shack->Play(clip->name);
}

void SugarShackSymbolAnimations::Stop() {
  for (const Ref<ClipPlayer>& shack : Shacks()) {
    shack->Stop(clip->name);
    // Stopping alone doesn't return the symbol to its first frame, so the clip is sampled at time
    // 0.
    AnimationExtensions::SampleAnimationWithoutPlaying(shack, clip, 0);
  }
}

void SugarShackSymbolAnimations::Perform() {
  Play();
  // The step doesn't wait for the clip, which goes on while later steps run.
  Finish();
}

}  // namespace Games::MidvoLarro

/*
 * Swaps the symbols of spinning reels between a default and an alternate image. When its condition
 * passes, ReelBlurController switches blurOnSpawn on reel by reel, and the blur then comes in with
 * new symbols. A bounce sharpens one reel; a slam with index -1 or the end of the condition
 * sharpens them all. Symbols that are no SymbolWithAlternateImage are left as they are.
 */
#include "BlurringReels.h"

namespace Games::WelMarrow {

static const Registered<SymbolWithAlternateImage> registeredSymbolWithAlternateImage;
static const Registered<BlurringReel> registeredBlurringReel;
static const Registered<BlurringReel_Gen2> registeredBlurringReel_Gen2;
static const Registered<ReelBlurController> registeredReelBlurController;

// Symbols

void SymbolWithAlternateImage::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(defaultImage, alternateImage));
}

void SymbolWithAlternateImage::OnCreated() {
  Symbol::OnCreated();
  spriteRenderer = Get<SpriteRenderer>();
}

void SymbolWithAlternateImage::OnSpawn() {
  // A symbol that was blurred when last used would otherwise come back with its alternate image.
  SetAsDefaultImage();
  Symbol::OnSpawn();
}

void SymbolWithAlternateImage::Show(const Ref<Sprite>& image) {
  // Without an image the present sprite stays, so a symbol that lacks an alternate simply does not
  // blur.
  if (spriteRenderer && image) spriteRenderer->sprite = image;
}

static void Blur(const Ref<Symbol>& symbol, bool blur) {
  const auto twofold = symbol.As<SymbolWithAlternateImage>();
  if (!twofold) return;
  blur ? twofold->SetAsAlternateImage() : twofold->SetAsDefaultImage();
}

// Reels

void BlurringReel::SetSymbolBlur(bool blur) {
  for (const Ref<Symbol>& symbol : reelSymbols) Blur(symbol, blur);
}

// Only what comes in at the top is blurred: the others would change before the player's eyes.
bool BlurringReel::UpdateSymbolInstance(int mountIndex, int finalSymbols, int location, int position) {
  const bool isNew = LegacyReel::UpdateSymbolInstance(mountIndex, finalSymbols, location, position);
  // With blur on, only position 0 is changed. With it off, a symbol at any position is set to its
  // default image, which clears a blur it may have brought along.
  if (!blurOnSpawn || position == 0) Blur(reelSymbols[static_cast<size_t>(mountIndex)], blurOnSpawn);
  return isNew;
}

void BlurringReel_Gen2::SetSymbolBlur(bool blur) {
  for (const Ref<Symbol>& symbol : DisplayingSymbolsWithHalfStops()) Blur(symbol, blur);
}

void BlurringReel_Gen2::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  Reel::SpawnSymbol(mount, symbolName);
  // The same rule as in BlurringReel, except that the new symbol at the top is known by mount
  // index -1.
  if (!blurOnSpawn || mount.mountIndex == -1) Blur(mount.symbol, blurOnSpawn);
}

// All of them

void ReelBlurController::Describe(Fields& fields) {
  fields("reelsStartedBlurringMono", reelsStartedBlurring);
  fields(NAMED(reelContainer, reels));
  fields("_reels", otherReels);
}

void ReelBlurController::OnCreated() {
  blurringReels.assign(reels.begin(), reels.end());
  // otherReels counts only if reels has no entries at all. ReelBounced uses the reel number as an
  // index into the resulting list, so its order must follow the reels.
  if (reels.empty()) blurringReels = otherReels;
  std::erase_if(blurringReels, [](const auto& reel) { return !reel; });
  if (reelsStartedBlurring) {
    reelsStartedBlurring->ConditionChangedEvent.Add(this, &ReelBlurController::ConditionChanged);
  }
  if (!reelContainer) return;
  reelContainer->Slammed.Add(this, &ReelBlurController::Slammed);
  reelContainer->ReelBounced.Add(this, &ReelBlurController::ReelBounced);
}

void ReelBlurController::ConditionChanged(bool passes) {
  if (passes) {
    StartRoutine(BlurOneAfterAnother());
  } else {
    SharpenAll();
  }
}

Routine ReelBlurController::BlurOneAfterAnother() {
  for (size_t i = 0; i < blurringReels.size(); ++i) {
    // Sets only the flag: symbols already on the reel stay sharp until they are replaced. Reel i
    // follows the first by i times the delay.
    if (blurringReels[i]) blurringReels[i]->SetBlurOnSpawn(true);
    co_await Seconds(DELAY_BEFORE_NEXT_REEL_BLUR);
  }
}

void ReelBlurController::ReelBounced(int reelIndex) {
  const bool exists = reelIndex >= 0 && reelIndex < std::ssize(blurringReels);
  // Once the condition has ended, SharpenAll has done this work already, and an index outside the
  // list is ignored.
  if (!exists || !reelsStartedBlurring || !reelsStartedBlurring->Passes()) return;
  if (const auto& reel = blurringReels[static_cast<size_t>(reelIndex)]) Sharpen(*reel);
}

void ReelBlurController::Slammed(int reelIndex) {
  if (reelIndex == -1 && reelsStartedBlurring && reelsStartedBlurring->Passes()) SharpenAll();
}

void ReelBlurController::Sharpen(IBlurringReel& reel) {
  // Both calls are needed: the flag settles the symbols still to come, SetSymbolBlur those already
  // on the reel.
  reel.SetBlurOnSpawn(false);
  reel.SetSymbolBlur(false);
}

void ReelBlurController::SharpenAll() {
  for (const auto& reel : blurringReels) {
    if (reel) Sharpen(*reel);
  }
}

}  // namespace Games::WelMarrow

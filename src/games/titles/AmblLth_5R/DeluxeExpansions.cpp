/*
 * Spreads a stack of symbols over the reels beside it after a wheel spin, and rebuilds that
 * picture for a returning player. In play, side clips announce the growth, a transition clip
 * covers the reels, the symbols are swapped beneath it and the wheel is set up again. Both ways
 * index by spin: customKingstackInfo and stackedReels at a spin hold the state before it, and the
 * next info entry holds the stack after it.
 */
#include "AmbelLithDeluxeKSDelay.h"
#include "games/bonuses/overlays/ReplaceSymbol.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::AmblLth_5R {

using ExpandDirections = KingStackDeluxeData::ExpandDirections;

// The names of the clips

std::string AmbelLithDeluxeKSDelay::AnticipationName(ExpandDirections side) const {
  const auto spin = static_cast<size_t>(currentSpinIndex);
  const bool isBoth = featureData.expandDirections[spin] == ExpandDirections::LeftAndRight;
  const bool isWide = !isBoth && (spin == 1 || customKingstackInfo[0].Width() == 4);
  const int length = featureData.expandLengths[spin];
  // Growth to one side puts the length in both places; growth to both sides puts 1 in the second.
  // Length 2 to the right on spin 1 formats 2, 2 and "Right", then adds "_4Stack".
  return Format(ExpandAnimationString, length, isBoth ? 1 : length, side == ExpandDirections::Left ? "Left" : "Right") +
         (isWide ? "_4Stack" : "");
}

// It begins where the stack does, and ends where the stack will. So it has to know of reels that the stack meets there.
std::string AmbelLithDeluxeKSDelay::TransitionName() const {
  const auto spin = static_cast<size_t>(currentSpinIndex);
  const KingStackInfo& info = customKingstackInfo[spin];
  const int first = info.stackFirstReel, last = info.stackLastReel, length = featureData.expandLengths[spin];
  const bool isWide = spin == 1 || customKingstackInfo[0].Width() == 4;
  const auto sweep = [&](int reels, const char* where) {
    return Format(ExpandTransitionAnimationString, reels) + where;
  };
  // A stack on reels 0 to 2 that grows by one reaches reel 3. If reel 4 already shows the stack's
  // symbol the two join, so the clip for 2 reels is used instead of the one for 1.
  const auto met = [&](size_t reel) { return length == 1 && stackedReels[spin][reel] == stack ? 2 : length; };
  switch (featureData.expandDirections[spin]) {
    case ExpandDirections::LeftAndRight:
      return sweep(2, "_Right");
    case ExpandDirections::Right:
      if (first == 1 && last == 3) return sweep(1, "_MiddleToRight");
      // Past the middle case, a stack ending on reel 3 has one reel left to fill. A wide one, such
      // as 0 to 3, still takes the clip for 2.
      return sweep(last == 3 ? (isWide ? 2 : 1) : met(4), "_Right");
    case ExpandDirections::Left:
      if (first == 1 && last == 3) return sweep(1, "_MiddleToLeft");
      return sweep(first == 1 ? (isWide ? 2 : 1) : met(0), "_Left");
    default:
      return ExpandTransitionAnimationString;
  }
}

// The stack grows

static float Play(const Ref<ClipPlayer>& player, const std::string& name) {
  if (!player) return 0;
  player->Owner().SetActive(true);
  const Ref<Clip> clip = player->Find(name);
  // A length of 0 lets the callers go on without a special case, though the player's owner is
  // active by now.
  if (!clip) return 0;
  player->Play(name);
  return clip->length;
}

void AmbelLithDeluxeKSDelay::PlayExpansionAnimations() {
  // Hides what the spin before may have left, as a spin to one side turns on only that side.
  for (const auto& side : {expandLeftAnimationComponent, expandRightAnimationComponent}) {
    if (side) side->Owner().SetActive(false);
  }
  if (expandingReelAnticipationParent) expandingReelAnticipationParent->SetActive(true);
  const ExpandDirections direction = featureData.expandDirections.at(static_cast<size_t>(currentSpinIndex));
  const bool isBoth = direction == ExpandDirections::LeftAndRight;
  float seconds = 0;
  if (isBoth || direction == ExpandDirections::Right) {
    seconds = Play(expandRightAnimationComponent, AnticipationName(ExpandDirections::Right));
  }
  if (isBoth || direction == ExpandDirections::Left) {
    seconds = std::max(seconds, Play(expandLeftAnimationComponent, AnticipationName(ExpandDirections::Left)));
  }
  // The name is built now, from the current spin index, and not when the transition begins.
  StartRoutine(WaitForExpandAnimation(seconds, TransitionName(), playSingleAnticipation));
}

// The arguments are taken by value because the routine outlives the call that starts it. With an
// anticipation of 2 seconds and a transition of 3, the transition starts at 1.5, the symbols
// change at 3.166 and the wheel is set up at 4.5.
Routine AmbelLithDeluxeKSDelay::WaitForExpandAnimation(float animationTime, std::string expandAnimationName,
                                                       DelayObject audioDelay) {
  static constexpr float overlap = 0.5f, untilCovered = 1.666f;
  audioDelay->PerformDelayAction({});
  co_await Seconds(std::max(0.0f, animationTime - overlap));
  // Without a clip this is -1.666, which the later max turns into no wait. The wait before the
  // swap stays.
  const float left = Play(expandTransitionAnimationComponent, expandAnimationName) - untilCovered;
  playExpandTransition->PerformDelayAction({});
  co_await Seconds(untilCovered);
  // Must come while the transition hides the reels, or the player would see the symbols jump.
  SwapSymbolsForExpansion(false);
  ShowKingStackStill(false);
  if (expandingReelAnticipationParent) expandingReelAnticipationParent->SetActive(false);
  co_await Seconds(std::max(0.0f, left));
  if (expandTransitionAnimationComponent) expandTransitionAnimationComponent->Owner().SetActive(false);
  SetupWheel();
}

// The reels below it

void AmbelLithDeluxeKSDelay::SwapReel(int reel, const std::string& swapSymbol) {
  const Ref<IReel> target = reelContainer->Reel(reel);
  for (int row = 0; target && row < target->ReelHeight(); ++row) {
    ReplaceSymbol(*reelContainer, overlayController, reel, row, swapSymbol);
  }
}

// Only what is new, or all of it for a player who comes back. Wilds stay.
void AmbelLithDeluxeKSDelay::SwapSymbolsForExpansion(bool powerhit) {
  const auto spin = static_cast<size_t>(currentSpinIndex);
  // The stack after this spin, so the list needs one entry more than the spin's index.
  const KingStackInfo& target = customKingstackInfo.at(spin + 1);
  for (int reel = target.stackFirstReel; target.Covers(reel); ++reel) {
    const std::string& before = stackedReels[spin].at(static_cast<size_t>(reel));
    if (powerhit ? before != wild : before.empty()) SwapReel(reel, StackedSymbol());
  }
}

void AmbelLithDeluxeKSDelay::SwapWildStackWithMultiplier(int multiplierReelIndex, int spinIndex) {
  const Pattern& reels = stackedReels.at(static_cast<size_t>(spinIndex));
  if (reels.at(static_cast<size_t>(multiplierReelIndex)) == wild) SwapReel(multiplierReelIndex, multipliedWild);
}

int AmbelLithDeluxeKSDelay::MultiplierReel() const {
  // If the last winning reel is 4 but the stack ends on 3, the mark goes on 3. The list of reels
  // must not be empty, since back() needs an element.
  return std::min(kingStackController->GetReelsWithWins().back(), kingStackExpandedInfo.stackLastReel);
}

void AmbelLithDeluxeKSDelay::EnableMultipliersForReel(int multiplierReel) {
  // A multiplier of 2 gives picture 0, 3 gives 1 and 10 gives 4. For 1 the cast of -1 becomes a
  // huge index, and the size check turns that into no sprite.
  const auto picture = static_cast<size_t>(featureData.Multiplier == 10 ? 4 : featureData.Multiplier - 2);
  const Ref<Sprite> sprite = picture < reelMultiplierSprites.size() ? reelMultiplierSprites[picture] : nullptr;
  for (const auto& renderer : reelMultiplierSpriteRenderers) {
    if (renderer) renderer->sprite = sprite;
  }
  for (const auto& mask : reelMutliplierMasks) {
    if (mask) mask->sprite = sprite;
  }
  // The markers begin at reel 2. A lower reel wraps to a huge index and shows none.
  const auto marker = static_cast<size_t>(multiplierReel - 2);
  if (marker < reelMultiplierObjects.size() && reelMultiplierObjects[marker]) {
    reelMultiplierObjects[marker]->SetActive(true);
  }
}

// For a player who comes back

void AmbelLithDeluxeKSDelay::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData,
                                                  const INetworkData&) {
  // Lies below -1, the lowest saved value that is resumed, so it cannot pass for a spin in
  // progress.
  currentSpinIndex = -2;
  if (featureData.numSpins < 1 || !WinsWithStack()) return;
  SetupFeatureData();
  const int saved = static_cast<int>(DataForwarderUtility::LongAt(powerhitData, "GameData\\KSD", featureData.numSpins));
  // With three spins, a saved -1, 0 or 1 resumes and 2 counts as finished. No saved entry defaults
  // to 3, which is finished too.
  if (saved >= featureData.numSpins - 1 || saved < -1 || !CanBeShown()) return ShowFinishedFeature();
  wasPowerhit = true;
  currentSpinIndex = saved;
  // At -1 no growth has been shown yet, so the reels stay as they landed.
  if (saved >= 0) SwapSymbolsForExpansion(true);
}

void AmbelLithDeluxeKSDelay::ShowFinishedFeature() {
  if (!kingStackExpandedInfo.Exists()) return;
  const int marked = MultiplierReel();
  const Pattern& reels = stackedReels.at(static_cast<size_t>(featureData.numSpins - 1));
  for (int reel = kingStackExpandedInfo.stackFirstReel; kingStackExpandedInfo.Covers(reel); ++reel) {
    // Wild reels keep their symbol here; the marked one may get the multiplied wild below.
    if (reels.at(static_cast<size_t>(reel)) != wild) SwapReel(reel, StackedSymbol());
  }
  if (featureData.Multiplier <= 1) return;
  SwapWildStackWithMultiplier(marked, featureData.numSpins - 1);
  EnableMultipliersForReel(marked);
}

}  // namespace Games::AmblLth_5R

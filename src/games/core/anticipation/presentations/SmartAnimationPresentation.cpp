/*
 * Animates the contributing symbols of a landed reel and keeps a list of those still moving.
 * Perform hands each pattern to PerformSmarts, which applies the rules on success and exclusion;
 * AnimateAs then picks the player and adds the entry. A finished animation removes its entry, and
 * the last one to go releases a waiting flow. The second class starts symbols on one reel only and
 * cuts them short when a later landing leaves them without hope.
 */
#include "SmartAnimationPresentation.h"

#include "games/core/steps/FlowUtility.h"
#include "games/core/wins/symbols/MultiSymbolAnimationPlayer.h"

namespace Games::Shared {

static const Registered<SmartAnimationPresentation> registeredSmartAnimationPresentation;
static const Registered<InterSmartAnimationPresentation> registeredInterSmartAnimationPresentation;

void SmartAnimationPresentation::Describe(Fields& fields) {
  fields(NAMED(playAfterSuccess, playOnAllStoppedReels, excludingPatterns, reelContainer, smartInfo));
  fields("applicablePatternObjects", applicablePatterns);
}

void SmartAnimationPresentation::OnCreated() {
  reelContainer->Slammed.Add(this, &SmartAnimationPresentation::ReelSlammed);
  // Slams count for one spin. If the list outlived it, an old slam would still decide
  // AllowsSuccess.
  reelContainer->FirstReelStarted.Add(this, &SmartAnimationPresentation::FirstReelStarted);
}

bool SmartAnimationPresentation::Perform(int stoppedReel, bool, bool) {
  bool performed = false;
  for (const auto& pattern : applicablePatterns) {
    if (pattern) performed |= PerformSmarts(pattern, stoppedReel);
  }
  return performed;
}

bool SmartAnimationPresentation::PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern, int stoppedReel) {
  const IAnticipationPatternLogic& logic = (*anticipationPattern)[stoppedReel];
  if (!logic.IsContributing(stoppedReel)) return false;
  // At one or more hits from the win the symbols may move whatever playAfterSuccess says. At 0 it
  // decides: with Stop, a slammed reel gets nothing.
  if (logic.HitsAwayFromWin() < 1 && !AllowsSuccess(stoppedReel)) return false;
  // One shared row is enough to bar the whole reel for this pattern: rows 0 and 2 against an
  // excluding row 2 leave row 0 still as well.
  if (IsExcluded(logic.ContributingSymbols(stoppedReel), stoppedReel)) return false;
  std::vector<int> reels{stoppedReel};
  if (playOnAllStoppedReels) {
    // AnimateAs refuses a symbol that is still listed, so the old animations must end before the
    // earlier reels can move again.
    Cleanup();
    for (int reel = 0; reel < reelContainer->ReelCount(); ++reel) {
      if (reel != stoppedReel && !reelContainer->Reel(reel)->IsSpinning()) reels.push_back(reel);
    }
  }
  bool performed = false;
  for (const int reel : reels) {
    const auto symbols = reelContainer->Reel(reel)->DisplayingSymbols();
    for (const int row : (*anticipationPattern)[reel].ContributingSymbols(reel)) {
      if (row < static_cast<int>(symbols.size()) && symbols[row])
        performed |= AnimateAt(reel, row, *symbols[row], anticipationPattern);
    }
  }
  return performed;
}

bool SmartAnimationPresentation::AllowsSuccess(int reel) const {
  const bool slammed = std::ranges::any_of(slammedReels, [&](int each) { return each == -1 || each == reel; });
  switch (playAfterSuccess) {
    case PlaySuccessType::Never:
      return false;
    case PlaySuccessType::Stop:
      return !slammed;
    case PlaySuccessType::Slam:
      return slammed;
    default:
      return true;
  }
}

bool SmartAnimationPresentation::IsExcluded(const std::vector<int>& rows, int reel) const {
  return std::ranges::any_of(excludingPatterns, [&](const auto& pattern) {
    if (!pattern) return false;
    const std::vector<int> theirs = (*pattern)[reel].ContributingSymbols(reel);
    return std::ranges::find_first_of(rows, theirs) != rows.end();
  });
}

// A symbol moves once, however many patterns it belongs to.
bool SmartAnimationPresentation::AnimateAs(const std::string& symbolName, Symbol& symbol,
                                           const Ref<IAnticipationPattern>& pattern) {
  for (const auto& playing : playingAnimations) {
    if (playing.AnimatedSymbol.Get() == &symbol) return false;
  }
  // The first entry that fits is taken. A child entry fits any name, so one placed ahead of a
  // named entry hides it.
  const auto info = std::ranges::find_if(
      smartInfo, [&](const SmartInfo& each) { return each.isChildAnimation || each.symbolName == symbolName; });
  if (info == smartInfo.end() || !info->symbolAnimationPlayer) return false;
  // Listed before the start, so that an animation which ends at once finds its entry to remove.
  // Added afterwards, the entry would stay and keep a flow waiting.
  playingAnimations.push_back({&symbol, pattern, info->symbolAnimationPlayer});
  info->symbolAnimationPlayer->PerformAnimation(symbol, {this, &SmartAnimationPresentation::SymbolAnimationComplete});
  return true;
}

void SmartAnimationPresentation::SymbolAnimationComplete(ISymbolAnimationPlayer&, Symbol& symbol) {
  std::erase_if(playingAnimations, [&](const auto& playing) { return playing.AnimatedSymbol.Get() == &symbol; });
  if (playingAnimations.empty() && delayPerformed) InterruptReset(true);
}

void SmartAnimationPresentation::Cleanup() {
  // The loop walks a list of its own, so a completion raised while a player stops cannot disturb
  // it.
  for (const auto& playing : std::exchange(playingAnimations, {})) {
    if (playing.AnimatedSymbol && playing.SymbolAnimation) {
      playing.SymbolAnimation->StopAnimation(*playing.AnimatedSymbol);
    }
  }
}

void SmartAnimationPresentation::PerformDelayAction(const DelayCallback& delayFinished) {
  delayPerformed = true;
  DelayFinished.Add(delayFinished);
  if (playingAnimations.empty()) InterruptReset(true);
}

void SmartAnimationPresentation::InterruptReset(bool callDelayFinished) {
  // Cleared before Cleanup, since a completion that comes while the animations are being stopped
  // would find the list empty and enter here again.
  delayPerformed = false;
  StopRoutines();
  Cleanup();
  FlowUtility::ProcessDelayFinishedEvent(*this, DelayFinished, callDelayFinished);
}

void InterSmartAnimationPresentation::Describe(Fields& fields) {
  SmartAnimationPresentation::Describe(fields);
  fields(NAMED(applicableReel));
}

bool InterSmartAnimationPresentation::PerformSmarts(const Ref<IAnticipationPattern>& anticipationPattern,
                                                    int stoppedReel) {
  // Runs before the reel is compared, because the landing of another reel is what can end the hope
  // for symbols already moving on applicableReel.
  StopInvalidSmarts(stoppedReel);
  return stoppedReel == applicableReel && SmartAnimationPresentation::PerformSmarts(anticipationPattern, stoppedReel);
}

void InterSmartAnimationPresentation::StopInvalidSmarts(int stoppedReel) {
  // A copy, as SymbolAnimationComplete erases from the member while the loop runs.
  const auto playing = playingAnimations;
  for (const auto& [symbol, pattern, animation] : playing) {
    if (!symbol || !pattern) continue;
    const IAnticipationPatternLogic& logic = (*pattern)[stoppedReel];
    const auto player = animation.As<InterMultiSymbolAnimationPlayer>();
    const bool isOver = !logic.IsContributing(applicableReel) && !logic.CanContribute(applicableReel);
    // The entry goes only if the player is of the kind that can be interrupted and Interrupt
    // returns true; otherwise the symbol moves on and stays listed.
    if (isOver && player && player->Interrupt(*symbol)) SymbolAnimationComplete(*player, *symbol);
  }
}

}  // namespace Games::Shared

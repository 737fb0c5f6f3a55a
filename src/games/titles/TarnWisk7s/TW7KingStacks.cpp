/*
 * Joins neighbouring sevens into one stack and shows it for as long as the clip of its symbols
 * lasts. The first controller decides which symbols belong together and under what name; the
 * second looks for a clip of that name. currentSymbolStackClip ties the show together:
 * PlayKingStack sets it, ShowSymbol takes its length, and StopKingStack clears it.
 */
#include "TW7KingStacks.h"

#include "engine/Contains.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::TarnWisk7s {

static const Registered<TW7KingStackController> registeredTW7KingStackController;
static const Registered<TW7KingStackAnimationController> registeredTW7KingStackAnimationController;

static constexpr char mixedSevens[] = "Mixed7s";

void TW7KingStackController::Describe(Fields& fields) {
  KingStackController::Describe(fields);
  fields(NAMED(clearDataOnSpinStart, highSymbolLetters));
}

void TW7KingStackController::OnReelSpinStart(int reel) {
  // When the flag is off the old stack outlives the start of the spin, and PreDataForwarded clears
  // it instead.
  if (clearDataOnSpinStart) KingStackController::OnReelSpinStart(reel);
}

bool TW7KingStackController::IsSeven(const std::string& symbol) const {
  // Only the first letter counts. The joined name is a seven as well, so "Mixed7s" can be joined
  // with a further "B" or "M" symbol.
  return symbol == mixedSevens || Contains(highSymbolLetters, symbol.substr(0, 1));
}

std::string TW7KingStackController::Together(const std::string& a, const std::string& b) const {
  // An empty name means that the two don't belong together.
  return IsSeven(a) && IsSeven(b) ? mixedSevens : "";
}

void TW7KingStackAnimationController::Describe(Fields& fields) {
  KingStackAnimationController::Describe(fields);
  fields("stackAnimation", kingStackAnimation);
  fields(NAMED(symbolAnimation, symbolStackAnimationClips));
}

Ref<Clip> TW7KingStackAnimationController::ClipFor(const std::string& symbol) const {
  const auto found = std::ranges::find_if(symbolStackAnimationClips,
                                          [&](const auto& clip) { return clip && clip->name == "KS_" + symbol; });
  return found == symbolStackAnimationClips.end() ? nullptr : *found;
}

void TW7KingStackAnimationController::PlayKingStack(const KingStackInfo& info) {
  // The clip has to be known before the base class plays, because ShowSymbol reads its length
  // without a check.
  currentSymbolStackClip = ClipFor(info.stackedSymbol);
  if (info.Width() < 3 || !currentSymbolStackClip) return Finish();
  KingStackShow::PlayKingStack(info);
  // StopKingStack may have run during the call above and cleared the clip, so it is checked again
  // before use.
  if (!currentSymbolStackClip) return;  // there was nobody to see it
  // The sevens may lie on the stack, which is seen only now. It stays as long as they dance.
  if (symbolAnimation) symbolAnimation->Play(currentSymbolStackClip->name);
  // Any end that is already scheduled is dropped, so that only the length of this clip counts.
  StopRoutines();
  StartRoutine(EndAfter(currentSymbolStackClip->length));
}

void TW7KingStackAnimationController::StopKingStack() {
  KingStackShow::StopKingStack();
  // Taking the clip away makes a second stop harmless: the symbols are reset only once per show.
  if (!std::exchange(currentSymbolStackClip, nullptr) || !symbolAnimation) return;
  symbolAnimation->Stop();
  AnimationExtensions::SampleAnimationWithoutPlaying(symbolAnimation, "KS_SymbolReset");
}

}  // namespace Games::TarnWisk7s

/*
 * Finds runs of equal symbols in a grid and shows each as one tall picture on its bottom symbol.
 * The helper returns one list of stacks for each column. During a spin, the reel looks up each
 * arriving symbol among the strip's stacks; when a reel has bounced, and at initialization, the
 * container resets and enables its symbols anew. EnableStack does not switch off an earlier tall
 * picture, so ResetStack has to come before it.
 */
#include "StackSymbols.h"

#include "PlayClip.h"

namespace Games::Shared {

static const Registered<QTASpinByStackHelper> registeredQTASpinByStackHelper;
static const Registered<QTAStackSymbol> registeredQTAStackSymbol;
static const Registered<QTAStackReel> registeredQTAStackReel;
static const Registered<QTAReelContainer> registeredQTAReelContainer;

// Where they are

void QTASpinByStackHelper::Describe(Fields& fields) {
  fields(NAMED(reelStripsForwarder, symbolWindowForwarder, trueSymbolWindowForwarder,
               bonusCompleteSymbolWindowForwarder, stackSymbols));
}

QTASpinByStackHelper::Stacks QTASpinByStackHelper::GetReelStripStacks() const {
  return reelStripsForwarder ? GetStacksFromGrid(reelStripsForwarder->ReelStrips()) : Stacks();
}

QTASpinByStackHelper::Stacks QTASpinByStackHelper::StacksIn(const Ref<SymbolWindowForwarder>& window) const {
  return window ? GetStacksFromGrid(window->SymbolWindow()) : Stacks();
}

// None goes on at the other end of a strip.
QTASpinByStackHelper::Stacks QTASpinByStackHelper::GetStacksFromGrid(const SymbolNames& grid) const {
  Stacks stacks;
  for (const std::vector<std::string>& column : grid) {
    // Added even for a column without stacks, so that the index in the result stays the index of
    // the reel.
    std::vector<QTAStack>& found = stacks.emplace_back();
    for (int bottom = static_cast<int>(column.size()) - 1; bottom >= 0;) {
      // Goes from the last row upwards and jumps over each run. In A, M1, M1, M1, B with M1 as a
      // stack symbol, B has length 1, then bottom 3 gives {3, 3}, then A has length 1. A run must
      // be at least 1 long, or the loop would not end.
      const int height = FindRun(column, bottom, bottom, 0).Length();
      if (height > 1 && std::ranges::count(stackSymbols, column[bottom]) > 0) found.push_back({bottom, height});
      bottom -= height;
    }
  }
  return stacks;
}

// One symbol

void QTAStackSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(oneStackGroup, twoStackGroup, threeStackGroup, fourStackGroup));
}

void QTAStackSymbol::ResetStack() {
  stackID = 1;
  // Arrows show their stacks through clips, not groups, so there is nothing to switch for them.
  if (IsArrow()) return;
  Switch(oneStackGroup, true);
  for (const auto& group : {twoStackGroup, threeStackGroup, fourStackGroup}) Switch(group, false);
}

void QTAStackSymbol::EnableStack(int newStackID, const std::string& underLyingSymbol) {
  // Holds the height of the stack in cells, which CutOffBelow compares with distances.
  stackID = newStackID;
  if (IsArrow()) {
    // Only M1, M2 and M3 give an arrow a tall clip: "M2" with height 3 plays
    // "QTA_AR_M2_3Stack_Idle". With another name or height 1 the arrow keeps what it shows.
    const bool isTall =
        stackID > 1 && (underLyingSymbol == "M1" || underLyingSymbol == "M2" || underLyingSymbol == "M3");
    if (isTall)
      PlayClip(Get<ClipPlayer>(), "QTA_AR_" + underLyingSymbol + "_" + std::to_string(stackID) + "Stack_Idle");
    return;
  }
  const Ref<SceneObject> groups[] = {oneStackGroup, twoStackGroup, threeStackGroup, fourStackGroup};
  // There are groups for heights 1 to 4 only. For another height the picture stays as it is,
  // although stackID has already taken the value.
  if (stackID < 1 || stackID > 4) return;
  if (stackID > 1) Switch(oneStackGroup, false);
  Switch(groups[stackID - 1], true);
}

void QTAStackSymbol::OnDisabled() {
  // The single picture is put into its idle pose before the symbol is disabled, so that a reused
  // symbol does not begin in the middle of a clip.
  if (const Ref<ClipPlayer> clips = ClipsOf(oneStackGroup)) {
    const std::string idle = "QTA_" + Owner().name + "_1Stack_Idle";
    if (clips->State(idle)) clips->Pose(idle);
  }
  ResetStack();
}

// On the reels

void QTAStackReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(stackHelper));
}

void QTAStackReel::SpawnSymbol(MountedSymbol& mount, int symbolReelStripIndex) {
  Reel::SpawnSymbol(mount, symbolReelStripIndex);
  if (!IsSpinning() || !stackHelper) return;
  // Done before the test for a stack symbol, because an arriving symbol of another kind can also
  // be hidden by a picture from below.
  CutOffBelow(mount);
  const Ref<QTAStackSymbol> symbol = mount.symbol.As<QTAStackSymbol>();
  const auto stacks = stackHelper->GetReelStripStacks();
  if (!symbol || reelIndex >= static_cast<int>(stacks.size())) return;
  symbol->ResetStack();
  // Only the symbol at the bottom of a stack gets the tall picture; those above it in the strip
  // stay single.
  const auto ends = [&](const QTAStack& stack) { return stack.bottomIndex == mount.symbolReelStripIndex; };
  const auto found = std::ranges::find_if(stacks[reelIndex], ends);
  if (found != stacks[reelIndex].end()) symbol->EnableStack(found->stackHeight);
}

// As the reel lands, its strip goes on elsewhere. A picture that reaches up there would hide what comes.
void QTAStackReel::CutOffBelow(const MountedSymbol& arrived) {
  for (const MountedSymbol& mount : symbolMounts) {
    const int above = mount.mountIndex - arrived.mountIndex;
    const Ref<QTAStackSymbol> symbol = above > 0 ? mount.symbol.As<QTAStackSymbol>() : nullptr;
    const bool goesOn = GetSafeReelStripIndex(mount.symbolReelStripIndex - above) == arrived.symbolReelStripIndex;
    // A stack of 3 at mount 2 covers mounts 2, 1 and 0, so it reaches an arrival at mount 0: 3 is
    // more than the distance 2, while a stack of 2 would not reach. If the lower symbol has strip
    // index 10, the arrival must have 8, or the stack is reset.
    if (symbol && symbol->stackID > above && !goesOn) symbol->ResetStack();
  }
}

void QTAReelContainer::Describe(Fields& fields) {
  ReelContainer::Describe(fields);
  fields(NAMED(stackHelper));
}

void QTAReelContainer::Initialize(int reelHeight, const SymbolNames& reelStrips, const PaylinePatterns& paylinePatterns,
                                  const std::vector<int>& coldReelStops) {
  ReelContainer::Initialize(reelHeight, reelStrips, paylinePatterns, coldReelStops);
  if (!stackHelper) return;
  // The base class has to set up the reels first, as the stacks are taken from the window that
  // results.
  const auto stacks = stackHelper->GetStacksFromGrid(SymbolWindow());
  for (int reel = 0; reel < ReelCount(); ++reel) ShowStacks(reel, stacks);
}

void QTAReelContainer::IndividualReelBouncedHandler(int reelIndex) {
  ReelContainer::IndividualReelBouncedHandler(reelIndex);
  if (stackHelper) ShowStacks(reelIndex, stackHelper->GetLandingStacks());
}

void QTAReelContainer::ShowStacks(int reelIndex, const QTASpinByStackHelper::Stacks& stacks) const {
  const Ref<IReel> reel = Reel(reelIndex);
  if (!reel || reelIndex >= static_cast<int>(stacks.size())) return;
  // Includes one row beyond the window on either side, where a tall picture from the spin could
  // still reach into view.
  for (int row = -1; row <= reel->ReelHeight(); ++row) {
    if (const auto symbol = reel->GetSymbol(row).As<QTAStackSymbol>()) symbol->ResetStack();
  }
  for (const QTAStack& stack : stacks[reelIndex]) {
    if (const auto symbol = reel->GetSymbol(stack.bottomIndex).As<QTAStackSymbol>())
      symbol->EnableStack(stack.stackHeight);
  }
}

}  // namespace Games::Shared

/*
 * Marks wins with frames that belong to the wild symbols themselves, and with ordinary win boxes
 * elsewhere. DisplayWildBoxes looks at each winning place, asks the derived class for the wild's
 * frame through FrameOf, and remembers the frames it has lit so that HideWildWinBoxes can put them
 * out. The animation controller adds a separate depth offset for wilds and works out how long a
 * winning symbol moves.
 */
#include "WildFrames.h"

#include "StackRules.h"
#include "games/core/wins/WinBoxContainer.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<DrvProgPaylineContainer> registeredDrvProgPaylineContainer;
static const Registered<DrvProgSymbolAnimationController> registeredDrvProgSymbolAnimationController;

Ref<SpriteRenderer> WildFramePaylines::FindFrame(const SceneObject& wild, const std::string& name) {
  const auto pictures = wild.AllBelow<SpriteRenderer>(true);
  // The given name is tried first, then the common one. An empty name never matches, so the
  // default argument goes straight to "WMWinBox".
  for (const std::string& wanted : {name, std::string("WMWinBox")}) {
    const auto named = [&](const SpriteRenderer* picture) { return picture->Owner().name == wanted; };
    const auto found = std::ranges::find_if(pictures, named);
    if (!wanted.empty() && found != pictures.end()) return *found;
  }
  Platform::Log::Warning("Missing Wild Win Box!");
  return {};
}

Ref<Symbol> WildFramePaylines::WildAt(const SymbolLocation& location) const {
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(location.reel) : nullptr;
  const Ref<Symbol> symbol = reel ? reel->GetSymbol(location.row) : nullptr;
  return symbol && symbol->symbolName == StackSymbols::wild ? symbol : nullptr;
}

void WildFramePaylines::DisplayWildBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations, bool scatterWin,
                                         bool showAll) {
  const Color color = scatterWin ? GetScatterColor(winIndex) : GetPaylineColor(winIndex);
  for (const SymbolLocation& location : winLocations) {
    const auto box = WinBoxContainer::FindWinBox(winBoxes, reelHeight, location);
    // A place without a win box gets no frame either, even if a wild stands there.
    if (!box) continue;
    if (const auto wild = WildAt(location)) {
      const auto frame = FrameOf(*wild);
      if (!frame) continue;
      frame->color = color;
      frame->Owner().SetActive(true);
      activeWildObjects.push_back(frame);
      // The wild's own frame takes the place of the box, so the two don't show on top of each
      // other.
      box->Owner().SetActive(false);
    } else if (showAll) {
      ColorsContainer::Light(*box, color);
    }
  }
}

void WildFramePaylines::HideWildWinBoxes() {
  // The list is emptied before the frames go dark. A wild in two wins may be listed twice, which
  // does no harm, and frames that are gone by now are skipped.
  for (const auto& frame : std::exchange(activeWildObjects, {})) {
    if (frame) frame->Owner().SetActive(false);
  }
}

void DrvProgPaylineContainer::ShowWinBoxes(int winIndex, const std::vector<SymbolLocation>& winLocations,
                                           bool scatterWin) {
  if (reelHeight > 0) DisplayWildBoxes(winIndex, winLocations, scatterWin, true);
}

Ref<SpriteRenderer> DrvProgPaylineContainer::FrameOf(const Symbol& wild) {
  const auto pictures = wild.Owner().AllBelow<SpriteRenderer>(true);
  // Index 1 is read below, so a wild with a single picture counts as having no frame.
  if (pictures.size() < 2) return {};
  SceneObject& frame = pictures[1]->Owner();
  frame.SetActive(true);
  if (const auto player = frame.Get<SpriteSequencePlayer>()) player->Play();
  return pictures[1];
}

// How symbols move

void DrvProgSymbolAnimationController::Describe(Fields& fields) {
  LegacySymbolAnimationController::Describe(fields);
  fields(NAMED(wildOffset));
}

float DrvProgSymbolAnimationController::OffsetOf(const Symbol& symbol) const {
  return symbol.symbolName == StackSymbols::wild ? static_cast<float>(wildOffset) : symbolAnimationOffset;
}

// It is asked for before anybody knows whether the symbols may move.
float DrvProgSymbolAnimationController::GetSymbolAnimationDuration(const std::string& symbolName, int symbolCount,
                                                                   const std::string& winName) const {
  const bool isDouble = winName.find("DM") != std::string::npos;
  // "DM3" becomes "M3": the last character of the win name is taken as the level, and the entry
  // for the single animal is looked up with it.
  const std::string level = isDouble ? std::string("M") + winName.back() : "";
  for (SymbolAnimationEntry entry : symbolAnimationEntries) {
    // Works on a copy of the entry, so dropping its condition here doesn't touch the list.
    entry.animationConditional = {};
    if (!entry.Fits(isDouble ? level : symbolName, symbolCount, isDouble ? level : winName)) continue;
    // The first entry that fits decides, and a sequence goes before a single clip. An entry with
    // neither gives -1, the same as no entry at all.
    if (entry.winAnimationSequence) return entry.winAnimationSequence->Duration();
    return entry.winAnimation ? entry.winAnimation->length : -1;
  }
  return -1;
}

}  // namespace Games::Shared

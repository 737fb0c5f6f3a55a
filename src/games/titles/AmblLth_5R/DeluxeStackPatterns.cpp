/*
 * Works out everything a feature with one or more wheel spins needs: where a stack stands on the
 * reels before each spin, how far it grows, and which wheel face, stop wedges and setup flow go
 * with that. SetupFeatureData reads the reels into patterns, one per spin, and
 * PopulateCustomKSInfo derives the later patterns from the landed one. SetupWheelInfos then looks
 * each pattern up in the map that CreateWheelInfoMap has filled, so the map must exist first. The
 * remaining methods read these results, many of them through currentSpinIndex.
 */
#include "AmbelLithDeluxeKSDelay.h"
#include "engine/Contains.h"

namespace Games::AmblLth_5R {

using ExpandDirections = KingStackDeluxeData::ExpandDirections;

// Each row gives a pattern of five reels, the number of wedges on its wheel, and the options for
// growing left and right. "KSKSKS__" has a stack on reels 0 to 2 and two empty reels: 8 wedges,
// none to the left, two to the right.
void AmbelLithDeluxeKSDelay::CreateWheelInfoMap() {
  static constexpr struct {
    const char* reels;
    int wedges, left, right;
  } all[] = {
      {"KSKSKS__", 8, 0, 2},  {"KSWWKS__", 8, 0, 2},   {"KSKSWW__", 8, 0, 2},  {"KSWWWW__", 8, 0, 2},
      {"_KSKSKS_", 9, 1, 1},  {"KSKSKSKS_", 7, 0, 1},  {"_WWKSKS_", 9, 1, 1},  {"KSWWKSKS_", 7, 0, 1},
      {"_KSWWKS_", 9, 1, 1},  {"KSKSWWKS_", 7, 0, 1},  {"_WWWWKS_", 7, 0, 1},  {"KSWWWWKS_", 7, 0, 1},
      {"_KSKSWW_", 9, 1, 1},  {"KSKSKSWW_", 7, 0, 1},  {"_WWKSWW_", 9, 1, 1},  {"KSWWKSWW_", 7, 0, 1},
      {"_KSWWWW_", 9, 1, 1},  {"KSKSWWWW_", 7, 0, 1},  {"_WWWWWW_", 6, 0, 0},  {"KSWWWWWW_", 7, 0, 1},
      {"KSKSKS_KS", 7, 0, 1}, {"KSWWKS_KS", 7, 0, 1},  {"KSKSWW_KS", 7, 0, 1}, {"KSWWWW_KS", 7, 0, 1},
      {"__KSKSKS", 8, 2, 0},  {"KS_KSKSKS", 7, 1, 0},  {"_KSKSKSKS", 7, 1, 0}, {"KSKSKSKSKS", 6, 0, 0},
      {"_WWKSKSKS", 7, 1, 0}, {"KSWWKSKSKS", 6, 0, 0}, {"__WWKSKS", 6, 0, 0},  {"KS_WWKSKS", 7, 1, 0},
      {"_KSWWKSKS", 7, 1, 0}, {"KSKSWWKSKS", 6, 0, 0}, {"_WWWWKSKS", 6, 0, 0}, {"KSWWWWKSKS", 6, 0, 0},
      {"__KSWWKS", 8, 2, 0},  {"KS_KSWWKS", 7, 1, 0},  {"_KSKSWWKS", 7, 1, 0}, {"KSKSKSWWKS", 6, 0, 0},
      {"_WWKSWWKS", 7, 1, 0}, {"KSWWKSWWKS", 6, 0, 0}, {"__WWWWKS", 6, 0, 0},  {"KS_WWWWKS", 7, 1, 0},
      {"_KSWWWWKS", 7, 1, 0}, {"KSKSWWWWKS", 6, 0, 0}, {"_WWWWWWKS", 6, 0, 0}, {"KSWWWWWWKS", 6, 0, 0},
  };
  // One face is made per wedge count and handed to all rows of that size. Changing a face through
  // one row therefore changes it for the others too.
  const std::map<int, Counted<WheelWedgeInfo>> faces = {{6, MakeCounted<WheelWedgeInfo>(Wheel_6WedgeInfo)},
                                                        {7, MakeCounted<WheelWedgeInfo>(Wheel_7WedgeInfo)},
                                                        {8, MakeCounted<WheelWedgeInfo>(Wheel_8WedgeInfo)},
                                                        {9, MakeCounted<WheelWedgeInfo>(Wheel_9WedgeInfo)}};
  for (const auto& each : all) wheelInfoMap[each.reels] = {faces.at(each.wedges), each.left, each.right};
}

// The steps build on each other: the landed pattern, then the stacks per spin, then the wheels
// that are looked up by pattern. The old patterns are cleared first, so nothing stays from an
// earlier feature.
void AmbelLithDeluxeKSDelay::SetupFeatureData() {
  const SymbolNames window = reelContainer->SymbolWindow();
  stackedReels = {};
  for (size_t reel = 0; reel < std::min(window.size(), stackedReels[0].size()); ++reel) {
    const auto& column = window[reel];
    const bool isFull = !column.empty() && std::ranges::count(column, column[0]) == std::ssize(column);
    // A single wild anywhere makes the whole reel wild. Otherwise the reel counts only if all its
    // symbols are the same, and an empty column counts as none.
    stackedReels[0][reel] = Contains(column, wild) ? wild : isFull ? column[0] : "";
  }
  PopulateCustomKSInfo();
  for (int spin = 0; spin < featureData.numSpins; ++spin) {
    featureData.wheelSpinReelIndex[spin] = customKingstackInfo[spin].stackFirstReel;
  }
  SetupWheelInfos();
}

// The last spin gets the final stack, and the spins before it get the steps on the way. With three
// spins, entry 0 is the landed stack, entry 1 is that stack grown by the first wheel, and entry 2
// is the final one. With one spin, only the final stack is used.
void AmbelLithDeluxeKSDelay::PopulateCustomKSInfo() {
  const int spins = featureData.numSpins;
  Pattern& landed = stackedReels[0];
  const bool isKnown = kingStackController->GetKingStackInfo().Exists();
  kingStackExpandedInfo = isKnown ? kingStackController->GetKingStackInfo() : KingStackInfo();
  // Used only when the controller knows no stack. The search starts at the middle reel, as three
  // neighbours out of five must include it.
  const auto other = std::find_if(landed.begin() + 2, landed.end(), [](const auto& each) { return each != wild; });
  const std::string symbol = isKnown ? StackedSymbol() : other == landed.end() ? "" : *other;
  for (std::string& reel : landed) {
    // From here on the pattern no longer names symbols: a reel is wild, part of the stack, or
    // empty. If the symbol is A, then A, wild, A, B and an empty reel become stack, wild, stack,
    // empty, empty. The wheel map and FindStack both rely on this form.
    if (!reel.empty() && reel != wild) reel = reel == symbol ? stack : "";
  }
  if (!isKnown) kingStackExpandedInfo = StackIn(landed, symbol);
  if (spins >= 2) customKingstackInfo[0] = StackIn(landed, symbol);
  if (spins >= 3) {
    stackedReels[1] = landed;
    Expand(stackedReels[1], 0);
    customKingstackInfo[1] = StackIn(stackedReels[1], symbol);
  }
  // Must come after the two assignments above, so that the last entry holds the final stack
  // whatever the number of spins.
  if (spins >= 1) customKingstackInfo[spins - 1] = kingStackExpandedInfo;
  if (spins >= 2) {
    // The last pattern starts as a copy of the one before and is filled up to the final stack.
    // Wild reels stay wild, because the wheel map has keys of its own for them.
    Pattern& last = stackedReels[spins - 1] = stackedReels[spins - 2];
    for (int reel = 0; reel < std::ssize(last); ++reel) {
      if (kingStackExpandedInfo.Covers(reel) && last[reel] != wild) last[reel] = stack;
    }
  }
  const auto object = std::ranges::find(kingStackObjects, symbol, &KingStackObject::symbolName);
  currentKingStackObject = object == kingStackObjects.end() ? std::nullopt : std::optional(*object);
}

// By as many reels as the wheel says. What goes to both sides takes one on each.
void AmbelLithDeluxeKSDelay::Expand(Pattern& reels, int spin) const {
  // Without a stack the pattern stays as it is. With a stack on reels 0 to 2 and two reels to the
  // right, the loop runs from 0 to 4. Both ends are cut off at the edge of the window.
  int first = -1, last = -1;
  FindStack(reels, first, last);
  if (first < 0) return;
  const ExpandDirections direction = featureData.expandDirections[spin];
  const bool isBoth = direction == ExpandDirections::LeftAndRight;
  const int length = isBoth ? 1 : featureData.expandLengths[spin];
  const int left = isBoth || direction == ExpandDirections::Left ? length : 0;
  const int right = isBoth || direction == ExpandDirections::Right ? length : 0;
  for (int reel = std::max(0, first - left); reel <= std::min(last + right, static_cast<int>(reels.size()) - 1);
       ++reel) {
    if (reels[reel] != wild) reels[reel] = stack;
  }
}

// The first three or more reels side by side that belong to it. Wilds do.
void AmbelLithDeluxeKSDelay::FindStack(const Pattern& reels, int& startIndex, int& endIndex) const {
  // The first filled reel goes to startIndex and each later one to endIndex. Reels 0 to 2 give 2 -
  // 0 = 2, which is wide enough; two neighbours give 1 and are dropped at the next gap or at the
  // end. Both indices are -1 if nothing is found.
  startIndex = endIndex = -1;
  const auto isWide = [&] { return endIndex - startIndex > 1; };
  for (int reel = 0; reel < std::ssize(reels); ++reel) {
    if (!reels[reel].empty()) {
      (startIndex < 0 ? startIndex : endIndex) = reel;
    } else if (isWide()) {
      break;
    } else {
      startIndex = endIndex = -1;
    }
  }
  if (!isWide()) startIndex = endIndex = -1;
}

KingStackInfo AmbelLithDeluxeKSDelay::StackIn(const Pattern& reels, const std::string& symbol) const {
  KingStackInfo info{.stackedSymbol = symbol};
  FindStack(reels, info.stackFirstReel, info.stackLastReel);
  return info;
}

auto AmbelLithDeluxeKSDelay::GetWheelInfoForReels(const Pattern& stackedSymbols) const -> const KingStackWheelSetup* {
  std::string key;
  // Has to spell the pattern just as the map's keys do, with one underscore for an empty reel. A
  // pattern that isn't in the map gives null, which callers must check.
  for (const std::string& reel : stackedSymbols) key += reel.empty() ? "_" : reel;
  const auto found = wheelInfoMap.find(key);
  return found == wheelInfoMap.end() ? nullptr : &found->second;
}

void AmbelLithDeluxeKSDelay::SetupWheelInfos() {
  for (int spin = 0; spin < featureData.numSpins; ++spin) {
    const KingStackWheelSetup* const setup = GetWheelInfoForReels(stackedReels[spin]);
    featureData.wheelInfo[spin] = setup ? setup->wedgeInfo : nullptr;
    // Only the wheel of the coming spin is set up. Two spins can share one face, so enabling
    // wedges for a later spin could change the wheel that is about to be shown.
    if (setup && spin == currentSpinIndex + 1) {
      setup->wedgeInfo->EnableExpandWedges(setup->expandLeftOptions, setup->expandRightOptions);
    }
  }
}

const Counted<WheelWedgeInfo>& AmbelLithDeluxeKSDelay::CurrentWheelInfo() const {
  return featureData.wheelInfo.at(static_cast<size_t>(currentSpinIndex));
}

// A stack that doesn't reach what it needs on the left wins nothing before it is let out. So all wedges do that.
bool AmbelLithDeluxeKSDelay::IsFullExpand(const WheelWedgeInfo& info) const {
  const bool isKnown = kingStackController->GetKingStackInfo().Exists();
  if (IsMultiplierSpin() || StackedSymbol() == wild || info.numberWedges <= 6 || !isKnown) return false;
  const SymbolNames window = reelContainer->SymbolWindow();
  const auto shows = [&](size_t reel, const std::string& symbol) { return Contains(window.at(reel), symbol); };
  // A stack from reel 1 needs its symbol on reel 0. One from reel 2 needs it on reel 0 as well,
  // and on reel 1 the symbol or a wild. A wild on reel 0 is not enough.
  switch (featureData.wheelSpinReelIndex.at(static_cast<size_t>(currentSpinIndex))) {
    case 1:
      return !shows(0, StackedSymbol());
    case 2:
      return (!shows(1, StackedSymbol()) && !shows(1, wild)) || !shows(0, StackedSymbol());
    default:
      return false;
  }
}

// The wheel has its place where the stack has none. What grows to the left stands on the right.
DelayObject AmbelLithDeluxeKSDelay::GetWheelSetupFlow() const {
  const auto spin = static_cast<size_t>(currentSpinIndex);
  const ExpandDirections direction = featureData.expandDirections[spin];
  const auto isInMiddle = [](const KingStackInfo& info) { return info.Width() == 3 && info.stackFirstReel == 1; };
  const bool isLast = direction == ExpandDirections::None;
  // Without a direction there is nothing left to grow, so the final stack decides instead of the
  // one for this spin.
  const int width = (isLast ? kingStackExpandedInfo : customKingstackInfo[spin]).Width();
  if (width == 5 || isInMiddle(isLast ? kingStackExpandedInfo : customKingstackInfo[spin])) return wheelSetupFlow_Mid;
  if (direction == ExpandDirections::LeftAndRight) return spin >= 1 ? wheelSetupFlow_Mid : DelayObject();
  const int first = spin >= 1 ? kingStackExpandedInfo.stackFirstReel : featureData.wheelSpinReelIndex[spin];
  const bool isOnLeft = isLast ? first == 0 : direction == ExpandDirections::Right;
  // The flows for three reels are used on the first spin only. Reels 0 to 2 growing to the right
  // take wheelSetupFlow_Left; the same direction on a later spin takes wheelSetupFlow_Left_4Stack.
  const bool isNarrow = spin < 1 && width == 3;
  if (isOnLeft) return isNarrow ? wheelSetupFlow_Left : wheelSetupFlow_Left_4Stack;
  return isNarrow ? wheelSetupFlow_Right : wheelSetupFlow_Right_4Stack;
}

// The last spin stops on a multiplier, those before it on an expansion. An empty list means that
// the face has no fitting wedge. The wheel of this spin must not be null.
std::vector<int> AmbelLithDeluxeKSDelay::StopWedges(int spin) const {
  const WheelWedgeInfo& face = *featureData.wheelInfo.at(static_cast<size_t>(spin));
  if (spin >= featureData.numSpins - 1) return face.GetMultiplierIndicies(featureData.Multiplier);
  const ExpandDirections direction = featureData.expandDirections[spin];
  const int length = featureData.expandLengths[spin];
  if (IsFullExpand(face)) return face.GetFullExpandWedges(length, direction);
  const int wedge = face.GetExpandWedge(direction, length);
  return wedge < 0 ? std::vector<int>() : std::vector{wedge};
}

bool AmbelLithDeluxeKSDelay::CanBeShown() {
  for (int spin = 0; spin < featureData.numSpins; ++spin) {
    if (!featureData.wheelInfo[spin] || !customKingstackInfo[spin].Exists()) return false;
    // StopWedges asks IsFullExpand, which looks at currentSpinIndex and not at its argument. The
    // index is lent to the spin under test and put back before any return. The null check above
    // has to come first, as StopWedges dereferences the wheel.
    const int now = std::exchange(currentSpinIndex, spin);
    const bool canStop = !StopWedges(spin).empty();
    currentSpinIndex = now;
    if (!canStop) return false;
  }
  return featureData.numSpins > 0;
}

}  // namespace Games::AmblLth_5R

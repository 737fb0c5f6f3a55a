#include "WorldTest.h"
#include "games/core/anticipation/patterns/ContributingStackPattern.h"
#include "games/core/anticipation/patterns/IndividualReelsLineAnticipationPattern.h"
#include "games/core/anticipation/patterns/ScatterPattern.h"
#include "games/core/anticipation/patterns/WaysPattern.h"

namespace Games::Shared {

namespace {

struct Lines : Object, virtual IPaylinesForwarder {};

using MakePattern = std::function<AnticipationPatternBase&(SceneObject&)>;

// Three of S or W; the rest is what the pattern itself adds.
template <class Pattern>
MakePattern Three(std::function<void(Pattern&)> adjust = {}) {
  return [adjust](SceneObject& object) -> AnticipationPatternBase& {
    auto& pattern = object.Add<Pattern>();
    pattern.minHitsForWin = 3;
    pattern.winningSymbols = {"S", "W"};
    if (adjust) adjust(pattern);
    return pattern;
  };
}

// A window, reel by reel from the left and each from the top, and the reels that are anticipated while they land.
struct NearWin {
  const char* name;
  MakePattern pattern;
  const char* window;
  const char* anticipated;
  bool isInCells = false;  // each of which is a reel of its own
};
void PrintTo(const NearWin& win, std::ostream* out) { *out << win.name; }

class NearWinPatternTest : public WorldTest, public testing::WithParamInterface<NearWin> {};

using Line = LineWinsAnticipationPattern;
using Cells = IndividualReelsLineAnticipationPattern;
using Stack = ContributingStackPattern;

void AllLines(Line& pattern) { pattern.allPaylinesEligible = true; }
void ThirdLine(Line& pattern) { pattern.eligiblePaylines = {2}; }
void HighStacks(Stack& pattern) {
  pattern.allPaylinesEligible = true;
  pattern.validStackSymbols = {"S"};
  pattern.validStackHeights = {3};
}

}  // namespace

TEST_P(NearWinPatternTest, AnticipatesTheReelsThatMayBringIt) {
  AnticipationPatternBase& pattern = GetParam().pattern(stage);
  Lines lines;
  if (auto* const onLines = dynamic_cast<Line*>(&pattern)) onLines->paylinesForwarder = &lines;
  Frames(1);
  lines.PaylinesChanged({{1, 1, 1, 1, 1}, {0, 0, 0, 0, 0}, {0, 1, 2, 1, 0}});
  SymbolNames window(1);
  for (const char* symbol = GetParam().window; *symbol; ++symbol) {
    if (*symbol == ' ') {
      window.emplace_back();
    } else {
      window.back().emplace_back(1, *symbol);
    }
  }
  pattern.UpdateSymbolWindow(window);
  const int reels = static_cast<int>(window.size()) * (GetParam().isInCells ? 3 : 1);
  const auto landed = MakeCounted<std::vector<bool>>(reels);
  std::string anticipated;
  for (int reel = 0; reel < reels; ++reel) {
    (*landed)[reel] = true;
    pattern.UpdateStoppedReels(landed, reel);
    const bool isNear = pattern[reel].HitsAwayFromWin() <= 1;
    if (isNear && pattern[reel].CanContribute(reel + 1)) anticipated += std::to_string(reel + 1);
  }
  EXPECT_EQ(anticipated, GetParam().anticipated);
}

INSTANTIATE_TEST_SUITE_P(
    Patterns, NearWinPatternTest,
    testing::Values(
        NearWin{"TwoScatters", Three<ScatterPattern>(), "Sab abS abc abc abc", "234"},
        NearWin{"TwoScattersApart", Three<ScatterPattern>(), "Sab abc aWb abc abc", "34"},
        NearWin{"TwoScattersLate", Three<ScatterPattern>(), "abc Sab abc aSb abc", "4"},
        NearWin{"TwoScattersTooLate", Three<ScatterPattern>(), "abc abc abc aSb abS", ""},
        NearWin{"MoreScattersThanNeeded", Three<ScatterPattern>(), "Sab abS Sbc abc abc", "234"},
        NearWin{"TwoScattersOnOneReel", Three<ScatterPattern>(), "SaS abc abc abc abc", "1234"},
        NearWin{"OneCountsPerReel", Three<ScatterPattern>([](auto& pattern) { pattern.maxHitsPerReel = 1; }),
                "SaS abc abc abc abc", ""},
        NearWin{"ReelWithoutScatters", Three<ScatterPattern>([](auto& pattern) { pattern.inelligibleReels = {2}; }),
                "Sab abS abc abc abc", "34"},
        NearWin{"Ways", Three<WaysPattern>(), "Sab abW abc abc abc", "2"},
        NearWin{"LongWays", Three<WaysPattern>(), "Sab abW aSc Sbc abc", "234"},
        NearWin{"BrokenWays", Three<WaysPattern>(), "Sab abc aSc aSc abc", ""},
        NearWin{"WaysNotPastAReel", Three<WaysPattern>([](auto& pattern) { pattern.inelligibleReels = {2}; }),
                "Sab abW aSc Sbc abc", ""},
        NearWin{"Line", Three<Line>(AllLines), "aSb aWb abc abc abc", "2"},
        NearWin{"BentLine", Three<Line>(ThirdLine), "Sab aSb abS abc abc", "23"},
        NearWin{"OtherLine", Three<Line>(ThirdLine), "aSb aSb abc abc abc", ""},
        NearWin{"NoLine", Three<Line>(AllLines), "Sab abS abc abc abc", ""},
        NearWin{"Stacks", Three<Stack>(HighStacks), "SSS SSS abc abc abc", "2"},
        NearWin{"LowStack", Three<Stack>(HighStacks), "SSS SSa abc abc abc", ""},
        NearWin{"LowStackOnALine", Three<Stack>([](auto& pattern) {
                  HighStacks(pattern);
                  pattern.ignorehitCounts = true;
                }),
                "SSS SSa abc abc abc", "12"},
        NearWin{"Cells", Three<Cells>(AllLines), "aSb aSb abc", "7", true},
        NearWin{"CellsOfTwoLines", Three<Cells>(AllLines), "Sab SSb abc", "68", true},
        NearWin{"CellsOfNoLine", Three<Cells>(AllLines), "aSb Sab abc", "", true},
        NearWin{"ScattersInCells", Three<ScatterPattern>(), "aSb abS abc", "678", true}),
    [](const auto& win) { return win.param.name; });

}  // namespace Games::Shared

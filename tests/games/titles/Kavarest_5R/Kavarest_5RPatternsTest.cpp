#include "WorldTest.h"
#include "games/titles/Kavarest_5R/KvrPatterns.h"

namespace Games::Kavarest_5R {

struct Lines : Object, virtual IPaylinesForwarder {};

class Kavarest_5RPatternsTest : public WorldTest {};

// W is the liftboy. Of the windows the first reels have landed, each from the top.
TEST_F(Kavarest_5RPatternsTest, LiftboysCountOnLinesThatMayWin) {
  auto& pattern = stage.Add<KvrWildPattern>();
  Lines lines;
  pattern.paylinesForwarder = &lines;
  pattern.allPaylinesEligible = pattern.ignorehitCounts = true;
  pattern.minHitsForWin = 3;
  pattern.winningSymbols = pattern.validStackSymbols = {"W"};
  pattern.validStackHeights = {3};
  Frames(1);
  lines.PaylinesChanged({{1, 1, 1, 1, 1}});
  for (const auto& [landed, counts] : {std::pair("ABC WWW", "1"),
                                       {"ABC WWA", ""},
                                       {"ABC ADA WWW", ""},
                                       {"ABC ABA WWW", "2"},
                                       {"WWW ABC", "0"},
                                       {"ABC WWW ADA", ""},
                                       {"WWW WWW ADA", "01"},
                                       {"AMC ATA WWW", "2"}}) {
    SCOPED_TRACE(landed);
    SymbolNames window(1);
    for (const char* symbol = landed; *symbol; ++symbol) {
      if (*symbol == ' ') {
        window.emplace_back();
      } else {
        window.back().emplace_back(1, *symbol);
      }
    }
    const int last = static_cast<int>(window.size()) - 1;
    window.resize(5, {"X", "X", "X"});
    pattern.UpdateSymbolWindow(window);
    const auto stopped = MakeCounted<std::vector<bool>>(5);
    for (int reel = 0; reel <= last; ++reel) {
      (*stopped)[static_cast<size_t>(reel)] = true;
      pattern.UpdateStoppedReels(stopped, reel);
    }
    std::string counting;
    for (int reel = 0; reel < 5; ++reel) {
      if (pattern[last].IsContributing(reel)) counting += std::to_string(reel);
    }
    EXPECT_EQ(counting, counts);
    EXPECT_EQ(pattern[last].HitsOccurred(), std::ssize(counting)) << "a sound counts them";
  }
}

}  // namespace Games::Kavarest_5R

#include "FromJson.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/HalvenMoor/EnhancedSymbols.h"

namespace Games::HalvenMoor {

class HalvenMoorDoublesTest : public Shared::ReelArea {
 protected:
  HalvenMoorDoublesTest() {
    doubles.reelStripsDataForwarder = &strips;
    Frames(1);
    strips.ForwardData(
        FromJson(R"({"Rows": 3, "Strips": {"0": ["F1", "M2", "M1", "M2"], "1": ["M4", "F2", "M3", "F3"]}})"));
  }

  // The strips after a reply.
  std::string Turn(const std::string& told) {
    if (told.empty()) {
      doubles.OnDataPathFailed("spin");
    } else {
      doubles.ForwardData(FromJson(told));
    }
    doubles.AllDataForwarded("spin");
    std::string all;
    for (const auto& strip : doubles.EnhancedReelStrips()) {
      for (const std::string& symbol : strip) all += symbol + " ";
    }
    return all;
  }

  Shared::ReelStripsDataForwarder& strips = stage.Add<Shared::ReelStripsDataForwarder>();
  EnhancedSymbolsDataForwarder& doubles = stage.Add<EnhancedSymbolsDataForwarder>();
};

TEST_F(HalvenMoorDoublesTest, DoublesWhatTheServerNamesForOneSpin) {
  EXPECT_EQ(Turn(R"({"0": {"M2": [1], "M1": [2, 0]}, "1": {"M3": [2]}})"), "F1 D2 D1 M2 M4 F2 D3 F3 ");
  EXPECT_EQ(Turn(R"({"any": {"some": [1], "more": [3]}})"), "F1 D2 M1 D2 M4 F2 M3 F3 ") << "places count, not names";
  EXPECT_EQ(Turn(""), "F1 M2 M1 M2 M4 F2 M3 F3 ");
}

TEST_F(HalvenMoorDoublesTest, TurnsThemOnTheReels) {
  strips.ForwardData(FromJson(R"({"Rows": 3, "Strips": {"0": ["A", "B", "C"], "1": ["C", "B", "A"]}})"));
  auto& reel = AddReel<EnhancedSymbolReel>(1);
  reel.symbolDataForwarder = &doubles;
  Frames(1);
  Turn("");
  reel.Initialize(0, pool, {"D", "E", "F"}, false);
  EXPECT_EQ(reel.ReelStrip(), (std::vector<std::string>{"C", "B", "A"}));
}

}  // namespace Games::HalvenMoor

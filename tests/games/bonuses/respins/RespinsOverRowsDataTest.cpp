#include "FromJson.h"
#include "WorldTest.h"
#include "games/bonuses/respins/extension/HoldAndRespinExtensionData.h"

namespace Games::Shared {

TEST_F(WorldTest, TakesOtherStripsWhileNoJackpotCanBeWon) {
  auto& cells = stage.Add<DynamicExtension::HoldAndRespinDataForwarder>();
  cells.ForwardData(FromJson(R"({"HoldAndRespin":{"Reels":{"Strips":{"0":["A"],"1":["B"],"2":["C"],"3":["D"]}}}})"));
  for (const auto& [eligible, first] : {std::pair(R"({"Eligibility":0})", "D"), {R"({"Eligibility":1})", "A"}}) {
    cells.ForwardData(FromJson(R"({"HoldAndRespinParameters":)" + std::string(eligible) + "}"));
    EXPECT_EQ(cells.ActiveReelStrips(), (SymbolNames{{first}, {"B"}, {"C"}}));
  }
}

// Dice may lead there, too.
TEST_F(WorldTest, OpensOverTheSceneToWhichTheOrbsBelong) {
  auto& forwarder = stage.Add<FLPHoldAndRespinFeatureNameDataForwarder>();
  const struct {
    const char *from, *opensIn;
  } cases[] = {{"Base", "Base.HoldAndRespin"},
               {"FreeGames", "FreeGames.HoldAndRespin"},
               {"FlambrelProgressivesBonus", "Base.HoldAndRespin"}};
  for (const auto& each : cases) {
    forwarder.ForwardData(FromJson(R"({"command":"machine/info","data":{"lastSpin":{"Location":{"Game":")" +
                                   std::string(each.from) + R"("},"NextLocation":{"Game":"HoldAndRespin"}}}})"));
    EXPECT_EQ(forwarder.CurrentLocation(), each.opensIn);
    EXPECT_EQ(forwarder.NextLocation(), each.opensIn);
  }
}

}  // namespace Games::Shared

#include "FromJson.h"
#include "WorldTest.h"
#include "games/titles/TembroVasky/VaskyLightning.h"

namespace Games::TembroVasky {

class TembroVaskyLightningTest : public WorldTest {};

TEST_F(TembroVaskyLightningTest, TurnsTargetsIntoWildsOfTheirOwn) {
  auto& forwarder = stage.Add<VaskyLightningFeatureDataForwarder>();
  std::string wilds;
  const Event<const ILightningFeatureParameters&> write{&forwarder, [&](const ILightningFeatureParameters& data) {
                                                          wilds = std::to_string(data.Multiplier) + ":";
                                                          for (int times : {1, 3}) {
                                                            for (size_t i = 0; i < data.SymbolNames.size(); ++i) {
                                                              wilds += " " + data.GetUpgradedSymbolName(
                                                                                 times, static_cast<int>(i));
                                                            }
                                                          }
                                                        }};
  forwarder.DataReceived.Add(write);
  const auto told = [&](const std::string& parameters) {
    wilds = "nothing";
    forwarder.ForwardData(FromJson(R"({"SpinResult":{"FreeGamesParameters":)" + parameters + "}}"));
    return wilds;
  };
  EXPECT_EQ(told(R"({"LightningFeature":{"Multiplier":3,"SymbolNames":["B1","F2"]}})"), "3: WB WW WB3X W3");
  EXPECT_EQ(told(R"({"LightningFeature":{"Multiplier":"3"}})"), "0:");
  EXPECT_EQ(told("{}"), "nothing");
}

}  // namespace Games::TembroVasky

#include <fmt/format.h>

#include "FromJson.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/IvrKss_5R/IvorKessaFreeGamesMeter.h"

namespace Games::IvrKss_5R {

using namespace Shared;

namespace {

class IvrKss_5RTest : public StepTest {
 protected:
  Ref<Label> Text(const char* name) { return &stage.AddChild(name).Add<Label>(); }
};

}  // namespace

TEST_F(IvrKss_5RTest, FewFreeGamesAreCountedSlowly) {
  auto& forwarder = stage.Add<FreeGamesParametersForwarder>();
  auto& meter = stage.Add<IvorKessaFreeGamesMeter>();
  meter.freeGamesForwarder = &forwarder;
  meter.totalGamesAwardedText = {Text("Games")};
  meter.incrementSettings = {{50, 0.05f}, {20, 0.1f}, {5, 0.2f}};
  Frames(1);
  for (const auto& [awarded, seconds] : {std::pair(8, 0.7f), std::pair(11, 0.4f)}) {
    forwarder.ForwardData(
        FromJson(fmt::format(R"({{"SpinResult":{{"FreeGamesParameters":{{"FreeGamesAwarded":{}}}}}}})", awarded)));
    meter.RollupTotalGamesText();
    Frames(int(seconds * 60) - 3);
    EXPECT_TRUE(meter.RollingUp()) << awarded;
    Frames(6);
    EXPECT_FALSE(meter.RollingUp()) << awarded;
  }
}

}  // namespace Games::IvrKss_5R

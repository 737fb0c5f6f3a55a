/*
 * Drives a tally meter through frames of half a second and compares its label, its state and the
 * number of its events. The fixture sets 1000 without counting, which is the first event, so
 * timesSet starts at 1 in each test.
 */
#include "WorldTest.h"
#include "foundation/texts/CasinoTextFields.h"
#include "foundation/texts/TallyMeter.h"

using namespace Vorq::Casino;

namespace {

class TallyMeterTest : public WorldTest {
 protected:
  TallyMeterTest() {
    meter.BalanceSetEvent.Add({&meter, [this] { ++timesSet; }});
    meter.SetBalance(1000, false, false);
  }
  TallyMeter& Load() {
    stage.Load(R"({ "components": [ { "Engine.Label": {}, "Vorq.Casino.CasinoTextFieldTMP": {},
        "Vorq.Casino.TallyMeter": { "balanceText": ".", "initialBalanceString": "%DT% coins", "TallyDuration": 2 } } ] })");
    return *stage.Get<TallyMeter>();
  }

  // The order of these members matters: Load puts the label on the stage before shown is bound to
  // its text.
  TallyMeter& meter = Load();
  const std::string& shown = stage.Get<Label>()->text;
  int timesSet = 0;
};

}  // namespace

TEST_F(TallyMeterTest, CountsToItsNewBalance) {
  EXPECT_EQ(shown, "1,000 coins");
  EXPECT_EQ(timesSet, 1);
  Frames(1, 0.5f);
  // The first step is taken within the call: 1000 + 4000 * 0.5 / 2 = 2000.
  meter.SetBalance(5000, true, true);
  EXPECT_EQ(shown, "2,000 coins");
  EXPECT_TRUE(meter.RollupActive());
  EXPECT_EQ(meter.RenderedBalance(), 2000);
  Frames(3, 0.5f);
  EXPECT_EQ(timesSet, 1);
  Frames(1, 0.5f);
  EXPECT_EQ(shown, "5,000 coins");
  EXPECT_EQ(timesSet, 2);
  EXPECT_FALSE(meter.RollupActive());

  meter.SetBalance(5000, true, true);  // which it shows already
  Frames(10, 0.5f);
  EXPECT_EQ(timesSet, 2);
}

TEST_F(TallyMeterTest, StartsAnewFromWhatItShows) {
  Frames(1, 0.5f);
  meter.SetBalance(5000, true, false);
  // The new count leaves from 2000 with the full duration: 2000 + 2000 * 0.5 / 2 = 2500. The count
  // given up for it raises no event.
  meter.SetBalance(4000, true, false);
  EXPECT_EQ(shown, "2,500 coins");
  Frames(4, 0.5f);
  EXPECT_EQ(shown, "4,000 coins");
  EXPECT_EQ(timesSet, 2);
}

TEST_F(TallyMeterTest, IsRightAtOnceWhenNobodyLooks) {
  meter.SetBalance(5000, true, false);
  stage.SetActive(false);
  EXPECT_EQ(shown, "5,000 coins");
  meter.SetBalance(7000, true, false);
  EXPECT_EQ(shown, "7,000 coins");
  EXPECT_EQ(timesSet, 2);
}

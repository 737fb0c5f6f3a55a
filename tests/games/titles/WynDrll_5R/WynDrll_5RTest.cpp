#include "FromJson.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/WynDrll_5R/ScratchCardPicks.h"
#include "games/titles/WynDrll_5R/ScratchCardWin.h"

namespace Games::WynDrll_5R {
namespace {

class WynDrll_5RTest : public StepTest {
 protected:
  Ref<Label> Text(const char* name) { return &stage.AddChild(name).Add<Label>(); }
};

}  // namespace

// The spots show what the server has listed, in its order, whichever are scratched.
TEST_F(WynDrll_5RTest, AScratchCardPaysItsLastAnimal) {
  auto& card = stage.Add<ScratchCardDataForwarder>();
  auto& picks = stage.Add<PickDataHolder>();
  card.ForwardData(FromJson(
      R"({"SpinResult":{"Winnings":{"Total":3000},"PickBonusParameters":{"NumInitiations":3,"TotalPickBonusWin":3000,
      "Rounds":{"0":{"PicksPerCycle":3,"AvailablePicks":[2,0,2]}}}}})")["SpinResult"]);
  EXPECT_EQ(card.WinType, 2);
  std::string wins;
  for (const int spot : {5, 1, 7}) {
    picks.SavePickedIndex(spot);
    auto& button = stage.AddChild("Spot").Add<PickButton>();
    button.pickIndex = spot;
    button.SetPicked(true);
    auto& condition = stage.Add<PickWinCondition>();
    condition.card.dataForwarder = &card;
    condition.card.pickDataHolder = &picks;
    condition.pickButton = &button;
    wins += condition.Passes() ? "+" : "-";
  }
  EXPECT_EQ(wins, "+-+");

  // One card first, and then how it is multiplied.
  auto& total = stage.Add<GenericDataForwarder>();
  total.dataPieces = {{.name = "Win", .paths = {"Win"}, .type = Integration::DataType::Int, .use64Bit = true}};
  total.ForwardData(FromJson(R"({"Win":3000})"));
  for (const auto& [type, shown] : {std::pair(0, "0 1,000"), std::pair(1, "1,000 3,000")}) {
    auto& meter = stage.Add<WYDRollupMeter>();
    meter.scratchCardDataForwarder = &card;
    meter.dataForwarder = &total;
    meter.textArea = Text("Win");
    meter.rollupDuration = 0.5f;
    meter.rollupType = type;
    meter.PerformDelayAction(Done());
    const std::string first = meter.textArea->text;
    Frames(40);
    EXPECT_EQ(first + " " + meter.textArea->text, shown);
    EXPECT_EQ(Diary(), ".");
  }
}

// One that shows the animal that wins without waiting for its turn.
TEST_F(WynDrll_5RTest, ASpotShowsTheWinningAnimal) {
  struct Spot : ScratchCardPickButton {
    using ScratchCardPickButton::PerformSelectionFlow;
  };
  const Bundle clips("animals", {{"Pig.clip.json", R"({ "length": 1 })"}, {"Hen.clip.json", R"({ "length": 1 })"}});
  auto& card = stage.Add<ScratchCardDataForwarder>();
  card.PicksPerCycle = 3;
  card.PickList = {0, 0, 1};
  SceneObject& object = stage.AddChild("Spot");
  auto& spot = object.Add<Spot>();
  spot.dataForwarder = &card;
  spot.animationComponent = &object.Add<ClipPlayer>();
  for (const char* animal : {"Pig", "Hen"}) {
    spot.clips.push_back(clips.Get<Clip>(animal));
    spot.animationComponent->Add(spot.clips.back());
  }
  int shown = 0;
  spot.OnPickSelectedFlowComplete.Add({&stage, [&](IPickButton&) { ++shown; }});
  spot.PerformSelectionFlow();
  EXPECT_EQ(spot.WinType * 10 + shown, 11);
  EXPECT_TRUE(spot.animationComponent->IsPlaying("Hen"));
}

}  // namespace Games::WynDrll_5R

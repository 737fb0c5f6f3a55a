#include "FromJson.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/NkrLuneMFG_5R/BrokkaLende.h"
#include "games/titles/NkrLuneMFG_5R/NLMFGBonusInitiaionCycleController.h"
#include "games/titles/NkrLuneMFG_5R/NLMFGFreeGames.h"

namespace Games::NkrLuneMFG_5R {
namespace {

class NkrLuneMFG_5RTest : public StepTest {
 protected:
  Ref<Label> Text(const char* name) { return &stage.AddChild(name).Add<Label>(); }
};

}  // namespace

TEST_F(NkrLuneMFG_5RTest, TheFewerFreeGamesTheMoreTheyPay) {
  SceneObject& object = stage.AddChild("Texts", false);
  auto& texts = object.Add<BrokkaLendePickButtonTextController>();
  auto& choice = object.Add<GenericDataForwarder>();
  choice.dataPieces = {{.name = "BonusChoiceParameters", .paths = {"Choice"}, .type = Integration::DataType::Object},
                       {.name = "BetInfo", .paths = {"Bet"}, .type = Integration::DataType::Object}};
  texts.brokkaLendeDataForwarder = &choice;
  for (int i = 0; i < 7; ++i) texts.buttonValueText.push_back(Text("Value"));
  for (int i = 0; i < 7; ++i) texts.buttonFreeGamesAtText.push_back(Text("At"));
  for (int i = 0; i < 6; ++i) texts.freeGamesButtons.push_back(&stage.AddChild("Form"));
  texts.buttonValueRemainderText = {Text("4x"), Text("8x"), Text("16x")};
  texts.mysteryButtonValueText = {Text("Least"), Text("Most")};
  object.SetActive(true);
  choice.ForwardData(FromJson(R"({"Choice":{"NumBasicSpins":10},"Bet":{"CreditsPerLine":50}})"));
  texts.AllDataForwarded("machine/spin");
  std::string offers;
  for (int offer = 0; offer < 4; ++offer) offers += texts.buttonValueText[offer]->text + " ";
  for (const auto& rest : texts.buttonValueRemainderText) offers += "+" + rest->text;
  EXPECT_EQ(offers, "10 5 2 1 ++2+2");
  EXPECT_TRUE(texts.freeGamesButtons[0]->Active() && texts.freeGamesButtons[3]->Active());
  EXPECT_FALSE(texts.freeGamesButtons[1]->Active() || texts.freeGamesButtons[2]->Active());
  EXPECT_EQ(texts.buttonFreeGamesAtText[3]->text, "FREE GAME\nAT");
  EXPECT_EQ(texts.mysteryButtonValueText[0]->text + " " + texts.mysteryButtonValueText[1]->text, "2,000 300,000");
}

// However the server and the scene write them.
TEST_F(NkrLuneMFG_5RTest, FreeGamesShowTheirNumbers) {
  struct Summary : NLMFGSummaryScreenController {
    using NLMFGSummaryScreenController::GetWinAmount;
  };
  auto& data = stage.Add<GenericDataForwarder>();
  data.dataPieces = {{.name = "FreeGamesRemaining", .paths = {"Left"}, .type = Integration::DataType::Int},
                     {.name = "Won", .paths = {"Won"}, .type = Integration::DataType::Float},
                     {.name = "Short", .paths = {"Left"}, .type = Integration::DataType::Int}};
  data.ForwardData(FromJson(R"({"Left": 20001, "Won": 1500.0})"));
  auto& summary = stage.Add<Summary>();
  summary.total.dataForwarder = &data;
  summary.total.genericDataName = "Won";
  EXPECT_EQ(summary.GetWinAmount(), 1500);
  summary.total.genericDataName = "Short";
  EXPECT_EQ(summary.GetWinAmount(), 20001);

  auto& step = stage.Add<NLMFGUpdateGamesRemaining>();
  auto& left = step.textAndValues.emplace_back();
  left.dataForwarder = &data;
  left.genericDataName = "FreeGamesRemaining";
  left.abbreviateDigitThreshold = 4;
  left.OBSOLETE_textComponent = Text("Left");
  step.PerformDelayAction({});
  EXPECT_EQ(left.OBSOLETE_textComponent->text, "20K");
}

TEST_F(NkrLuneMFG_5RTest, FreeGamesWonAgainAreCountedUp) {
  auto& games = stage.Add<FreeGamesParametersForwarder>();
  games.ForwardData(
      FromJson(R"({"SpinResult":{"FreeGamesParameters":{"FreeGamesRemaining":12,"AdditionalFreeGamesAwarded":3}}})"));
  auto& step = stage.Add<NLMFGFreeGamesDelayedMeterRollup>();
  step.freeGamesParametersForwarder = &games;
  step.valuesToRollup = {Text("Left")};
  step.gamesRemainingMeter = Text("Meter");
  std::string seen;
  step.PerformDelayAction(Done());
  for (int i = 0; i < 4; ++i) {
    Frames(i == 0 ? 15 : 30);
    seen += step.valuesToRollup[0]->text + " ";
  }
  EXPECT_EQ(seen, "9 10 11 12 ");
  EXPECT_EQ(Diary(), ".");
  EXPECT_EQ(step.gamesRemainingMeter->text, "");
  step.retriggerMeterSetup = true;
  step.PerformDelayAction(Done());
  EXPECT_EQ(Diary() + step.gamesRemainingMeter->text, ".11") << "the next one has begun";

  auto& times = stage.Add<NLMFGDelayedAppendMultiplierX>();
  times.multiplierText = step.gamesRemainingMeter;
  times.PerformDelayAction(Done());
  EXPECT_EQ(Diary() + times.multiplierText->text, ".11x");
}

}  // namespace Games::NkrLuneMFG_5R

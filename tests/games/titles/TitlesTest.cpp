#include <fmt/format.h>

#include "FromJson.h"
#include "TitleClips.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/IvrKss_5R/IvorKessaFreeGamesMeter.h"
#include "games/titles/MrkTlss_5R/MurkoTulisseQuickDrawController.h"
#include "games/titles/NkrLuneMFG_5R/BrokkaLende.h"
#include "games/titles/NkrLuneMFG_5R/NLMFGFreeGames.h"
#include "games/titles/NmbrFrGms/NembraFGKingStackController.h"
#include "games/titles/WynDrll_5R/ScratchCardPicks.h"
#include "games/titles/WynDrll_5R/ScratchCardWin.h"

// What single titles do in their own way.
namespace Games::Shared {
namespace {

class TitlesTest : public StepTest {
 protected:
  Ref<Label> Text(const char* name) { return &stage.AddChild(name).Add<Label>(); }
};

class QuickDrawTest : public ReelArea {
 protected:
  class TestWindow : public Component, public virtual ISymbolWindowForwarder {
   public:
    void ForwardData(const INetworkData&) override {}
  };

  QuickDrawTest() {
    SceneObject& object = stage.AddChild("Duel", false);
    duel = &object.Add<MrkTlss_5R::MurkoTulisseQuickDrawController>();
    reels = duel->reelContainer = &object.Add<ReelContainer>();
    reels->symbolPool = &pool;
    for (const int reel : {0, 1}) reels->reels.push_back(&AddReel(reel));
    duel->quickDrawDataForwarder = &stage.Add<GenericDataForwarder>();
    duel->symbolWindowForwarder = &stage.Add<TestWindow>();
    duel->winsForwarder = &stage.Add<WinsForwarder>();
    SceneObject& splat = stage.AddChild("Splat", false);
    splat.Add<ClipPlayer>().Add(TitleClip("Hit"));
    duel->quickDrawSymbolList = {{"A", "Hit", &splat, 0, 1, {}}};
    for (int i = 0; i < 8; ++i) duel->qdMountObjects.push_back(&stage.AddChild("Mount" + std::to_string(i)));
    object.SetActive(true);
    Frames(1);
    reels->Initialize(3, {strip, strip}, {}, {0, 0});
    Frames(1);
  }
  std::string Seen(int reel) const { return Window(*reels->reels[reel]).substr(1, 3); }

  Ref<MrkTlss_5R::MurkoTulisseQuickDrawController> duel;
  Ref<ReelContainer> reels;
};

}  // namespace

// A symbol that has not won is not shot, but becomes what the server says as well.
TEST_F(QuickDrawTest, ShootsWhatHasWon) {
  const auto reply = [&](const char* command) {
    duel->symbolWindowForwarder->SymbolWindowChanged({{"D", "B", "C"}, {"A", "E", "C"}}, false);
    const auto win = MakeCounted<IWinData>();
    win->SymbolLocations = {{0, 0}};
    duel->winsForwarder->ForwardWins({win});
    ForwarderData data;
    data.AddData(
        "QuickDrawWildFeature",
        FromJson(R"({"Draws":[{"Properties":[1,1],"Multiplier":1},{"Properties":[0,0],"Multiplier":1}]})")["Draws"]
            .GetObjectArrayData());
    duel->quickDrawDataForwarder->onDataReceived(data);
    duel->AllDataForwarded(command);
  };
  EXPECT_EQ(Seen(0) + Seen(1), "ABCABC");
  reply("machine/spin");
  bool isOver = false;
  duel->PerformDelayAction({&writer, [&](IDelayElement&) { isOver = true; }});
  EXPECT_EQ(duel->qdMountObjects[0]->Children().size(), 1);
  EXPECT_EQ(duel->qdMountObjects[5]->Children().size(), 0);
  EXPECT_FALSE(isOver);
  Frames(35);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Seen(0) + Seen(1), "DBCAEC");

  reels->reels[0]->SnapSymbolWindow({"A", "B", "C"}, 0);
  reply("machine/info");
  EXPECT_EQ(Seen(0), "DBC") << "as it was left, without a duel";
}

TEST_F(TitlesTest, AStackHasAClipForItsWidthAndPlace) {
  const auto& stacks = stage.Add<NmbrFrGms::NembraFGKingStackController>();
  const std::tuple<int, int, const char*> cases[] = {{0, 4, "KS_5Stack"},        {0, 3, "KS_4Stack_Left"},
                                                     {1, 4, "KS_4Stack_Right"},  {0, 2, "KS_3Stack_Left"},
                                                     {1, 3, "KS_3Stack_Center"}, {2, 4, "KS_3Stack_Right"}};
  for (const auto& [first, last, name] : cases) EXPECT_EQ(stacks.GetAnimationName(first, last), name);
}

// The spots show what the server has listed, in its order, whichever are scratched.
TEST_F(TitlesTest, AScratchCardPaysItsLastAnimal) {
  using namespace WynDrll_5R;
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

TEST_F(TitlesTest, TheFewerFreeGamesTheMoreTheyPay) {
  using namespace NkrLuneMFG_5R;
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
TEST_F(TitlesTest, FreeGamesShowTheirNumbers) {
  using namespace NkrLuneMFG_5R;
  struct Summary : NLMFGSummaryScreenController {
    using NLMFGSummaryScreenController::GetWinAmount;
  };
  auto& data = stage.Add<GenericDataForwarder>();
  data.dataPieces = {{.name = "FreeGamesRemaining", .paths = {"Left"}, .type = Integration::DataType::Int},
                     {.name = "Won", .paths = {"Won"}, .type = Integration::DataType::Float}};
  data.ForwardData(FromJson(R"({"Left": 20001, "Won": 1500.0})"));
  auto& summary = stage.Add<Summary>();
  summary.total.dataForwarder = &data;
  summary.total.genericDataName = "Won";
  EXPECT_EQ(summary.GetWinAmount(), 1500);

  auto& step = stage.Add<NLMFGUpdateGamesRemaining>();
  auto& left = step.textAndValues.emplace_back();
  left.dataForwarder = &data;
  left.genericDataName = "FreeGamesRemaining";
  left.abbreviateDigitThreshold = 4;
  left.OBSOLETE_textComponent = Text("Left");
  step.PerformDelayAction({});
  EXPECT_EQ(left.OBSOLETE_textComponent->text, "20K");
}

TEST_F(TitlesTest, FewFreeGamesAreCountedSlowly) {
  auto& forwarder = stage.Add<FreeGamesParametersForwarder>();
  auto& meter = stage.Add<IvrKss_5R::IvorKessaFreeGamesMeter>();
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

}  // namespace Games::Shared

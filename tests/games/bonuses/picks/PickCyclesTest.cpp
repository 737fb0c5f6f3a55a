/*
 * Plays a bonus whose picks come in cycles, from the server's reply to the summary. A reply goes
 * to the data holder, which passes the news through its sender to the objects listed there; a
 * touch is saved, asked for, and answered by a reply with more values. Presentations, conditions
 * and texts live on the same news. The tests compare what a listener was told, what was asked of
 * the server, and which steps the diary names.
 */
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "FromJson.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/bonuses/picks/cycles/PickBonusHosts.h"
#include "games/bonuses/picks/cycles/PickConditions.h"
#include "games/bonuses/picks/cycles/PickDisplays.h"

namespace Games::Shared {
namespace {

// Writes down what it hears of a bonus: how many picks are left, which were made, and what lies behind the buttons.
class Listener : public Component,
                 public virtual IPicksRemainingListener,
                 public virtual IPickedIndicesListener,
                 public virtual ITotalPickWinDataListener,
                 public virtual IRoundsRemainingListener,
                 public virtual IPickPowerHitStateListener,
                 public virtual IPickValueDataListener<std::int64_t> {
 public:
  void UpdatePicksRemaining(int picks) override { left = picks; }
  void UpdatedPickedIndices(const std::vector<int>& indices) override { picked = indices; }
  void UpdateTotalPickWin(std::int64_t win) override { total = win; }
  void UpdateRoundsRemaining(int rounds) override { roundsLeft = rounds; }
  void UpdatePowerHitState(bool playSummary) override { summary = playSummary; }
  void UpdatePickValueData(const Picks& data) override { values = data; }

  // Puts the news into one line to compare, such as "1 left, 0 rounds, picked [0], won 8: 0=7".
  // The part after the colon pairs a button with its value, in the order in which the data lists
  // them.
  std::string Told() const {
    std::string text = fmt::format("{} left, {} rounds, picked {}, won {}:", left, roundsLeft, picked, total);
    for (const auto& [index, value] : values) text += fmt::format(" {}={}", index, value);
    return text + (summary ? ", summary" : "");
  }

  int left = 0, roundsLeft = 0;
  std::int64_t total = 0;
  std::vector<int> picked;
  bool summary = false;
  Picks values;
};

// A bonus with four buttons. Its presentation is made of steps that finish at once.
class PickCyclesTest : public TouchedButtons {
 protected:
  PickCyclesTest() {
    Open();
    SceneObject& data = stage.AddChild("Data", false);
    holder = &data.Add<PowerhitRNGPickDataHolder>();
    holder->pickValueDataHolder = &data.Add<LongPickValueDataHolder>();
    holder->rng = &data.Add<PowerhitRNG>();
    holder->dataSender = &data.Add<PickDataSender>();
    // The sender must read the same values that the holder fills, or the listeners would be told
    // of nothing.
    holder->dataSender->pickValueDataHolder = holder->pickValueDataHolder;
    holder->sendPickIndex = true;
    listener = &data.Add<Listener>();
    AddButtons<PickButton>(4);
    // The list names scene objects, not components. The second one is still empty: whatever
    // Present adds to it later is reached through this entry.
    holder->dataSender->allListeners = {&data, &stage.AddChild("Presentation", false)};
    data.SetActive(true);
    Diary();
  }

  // Adds a presentation to the object that the sender already knows, and gives each of its flows a
  // step that writes its name. The list holds the addresses of the flow fields, so that the loop
  // can assign them.
  template <class T>
  T& Present() {
    SceneObject& object = *stage.Child("Presentation");
    T& presentation = object.template Add<T>();
    presentation.dataHolder = holder;
    presentation.pickButtonContainer = container;
    for (const auto& [flow, name] :
         std::initializer_list<std::pair<DelayObject*, const char*>>{{&presentation.introFlow, "intro "},
                                                                     {&presentation.roundInitializeFlow, "round "},
                                                                     {&presentation.idleFlow, "idle "},
                                                                     {&presentation.pickCycleCompleteFlow, "complete "},
                                                                     {&presentation.summaryFlow, "summary "}}) {
      auto& step = object.AddChild(name).template Add<TestStep>();
      step.finishesAtOnce = true;
      *flow = &step;
    }
    presentation.restartIdleAfterSelectedFlow = true;
    presentation.AllPicksComplete.Add({&writer, [] { TestStep::diary += "over"; }});
    object.SetActive(true);
    Frames(1);
    return presentation;
  }
  // A reply with what the bonus has to say.
  void Reply(const std::string& data, const char* command = "machine/spin") {
    // Data comes first, then the answer, then the notice that the data is complete; that notice
    // lets the holder work with the reply. Empty text stands for a reply that says nothing of the
    // bonus.
    if (!data.empty()) holder->ForwardData(FromJson(data));
    Answer("Base");
    holder->AllDataForwarded(command);
  }
  // The picks that were asked for, and how often the state was saved.
  std::string Asked() {
    std::string asked;
    // Takes the requests out while reading them, so a second call tells only what was sent since.
    // A pick may lie under "params" or "data"; a request without one counts as saved.
    for (const INetworkData& request : std::exchange(Server().requests, {})) {
      const INetworkData pick = request["data"]["ClientResponse"]["pick"];
      const INetworkData own = request["params"]["ClientResponse"]["pick"];
      asked += own ? own.GetStringData() + " " : pick ? pick.GetStringData() + " " : "saved ";
    }
    return asked;
  }

  Ref<PowerhitRNGPickDataHolder> holder;
  Ref<Listener> listener;
};

}  // namespace

// However many are touched at once, each is asked for once, and the cycle takes no more than it has.
TEST_F(PickCyclesTest, AskForEachPickOnce) {
  auto& presentation = Present<SequentialPickBonusPresentation>();
  Reply(R"({"Rounds":{"a":{"PicksPerCycle":3}}})");
  presentation.Initialize();
  Asked();
  // The second touch on 2 is a repeat, and 1 comes when the three picks of the cycle are used up.
  // What remains is 2, 0 and 3, in the order of touching.
  for (const int button : {2, 2, 0, 3, 1}) Touch(button);
  EXPECT_EQ(listener->Told(), "0 left, 0 rounds, picked [2, 0, 3], won 0:");
  EXPECT_FALSE(container->Item(1)->Picked());
  // The picks are counted at once but asked for one by one: 0 has to wait for the answer to 2, and
  // 3 for the answer to 0.
  EXPECT_EQ(Asked(), "2 ");
  Reply(R"({"Rounds":{"a":{"AvailablePicks":[5]}}})");
  EXPECT_EQ(Asked(), "saved 0 ");
  EXPECT_FALSE(holder->Passes());
  Reply(R"({"Rounds":{"a":{"AvailablePicks":[5,6]}}})");
  EXPECT_EQ(Asked(), "3 ");
  Reply(R"({"Rounds":{"a":{"AvailablePicks":[5,6,7,8]}}})");
  EXPECT_EQ(Asked(), "");
  EXPECT_TRUE(holder->Passes());
  // Values go to the buttons in the order of picking. 5, 6 and 7 make 18; the 8 falls to button 1,
  // which wasn't picked, and is shown but not won.
  EXPECT_EQ(listener->Told(), "0 left, 0 rounds, picked [2, 0, 3], won 18: 2=5 0=6 3=7 1=8");
  Reply("");  // the next spin has nothing to pick
  EXPECT_FALSE(holder->pickValueDataHolder->HasData());
}

// The line is slow, and the game has just reported what came before the bonus.
TEST_F(PickCyclesTest, WaitForAnotherReplyBeforeTheyAsk) {
  auto& presentation = Present<SequentialPickBonusPresentation>();
  Reply(R"({"Rounds":{"a":{"PicksPerCycle":3}}})");
  presentation.Initialize();
  // This report is still unanswered when the button is touched, so the pick is held back until its
  // reply has come.
  Game().RequestManager().SendPresentationCompleteRequest();
  Asked();
  Touch(1);
  Frames(2);
  EXPECT_EQ(Asked(), "");
  Server().Send(R"({"command":"machine/presentationComplete","requestId":"report","data":{}})");
  Frames(2);
  EXPECT_EQ(Asked(), "1 ");
}

TEST_F(PickCyclesTest, GoOnWithTheNextCycleAndSaveIt) {
  class Welcoming final : public SequentialPickBonusPresentation {  // once, not before each cycle
    void OnIntroDelayComplete(IDelayElement& delay) override {
      TestStep::diary += "welcome ";
      SequentialPickBonusPresentation::OnIntroDelayComplete(delay);
    }
  };
  auto& presentation = Present<Welcoming>();
  const char* const rounds =
      R"({"Rounds":{"a":{"PicksPerCycle":1,"AvailablePicks":[1,2,3,4]},"b":{"PicksPerCycle":2,"AvailablePicks":[7,8,9]}}})";
  Reply(rounds);
  presentation.Initialize();
  presentation.StartPresentation();
  EXPECT_EQ(Diary(), "intro welcome round idle ");
  Touch(1);
  // The name followed by a slash is a step that was stopped. The new cycle begins with "round" and
  // doesn't go through the intro again.
  EXPECT_EQ(Diary(), "idle /complete round idle ");
  // The picks start afresh with the second cycle, but the win is carried over from the first.
  EXPECT_EQ(listener->Told(), "2 left, 0 rounds, picked [], won 1:");
  EXPECT_FALSE(holder->dataSender->allListeners.empty());
  Touch(0);
  const INetworkData saved = Server().requests.back()["params"]["PowerHitData"];
  presentation.Cleanup();
  Diary();

  // The same after the app was closed.
  holder->ForwardData(FromJson(rounds));
  holder->AllDataForwarded("machine/info");
  presentation.Initialize();
  ASSERT_TRUE(saved);
  presentation.HandlePowerHitData(saved);
  // The 1 of the first cycle and the 7 behind button 0 make 8. One of the two picks is left.
  EXPECT_EQ(listener->Told(), "1 left, 0 rounds, picked [0], won 8: 0=7");
  EXPECT_TRUE(container->Item(0)->Picked());
  // A bonus taken up in the middle of a cycle goes straight to idle, without intro or round step.
  presentation.RunOnPowerHit();
  EXPECT_EQ(Diary(), "idle ");
  Touch(3);
  EXPECT_EQ(Diary(), "idle /complete summary over");
}

TEST_F(PickCyclesTest, HaveNothingOfTheBonusBefore) {
  auto& presentation = Present<SequentialPickBonusPresentation>();
  Reply(R"({"Rounds":{"a":{"PicksPerCycle":2,"AvailablePicks":[5,6]}}})", "machine/info");  // seen to its end
  // This reply brings no values. If the 5 and 6 from before were kept, the touch below would be
  // answered from them and nothing would be asked.
  Reply(R"({"Rounds":{"a":{"PicksPerCycle":3}}})");
  presentation.Initialize();
  Asked();
  Touch(1);
  EXPECT_EQ(Asked(), "1 ");
  EXPECT_FALSE(holder->Passes());
  for (const char* const reply : {"to the pick", "to another spin in the middle of the bonus"}) {
    // The same reply comes twice. The 7 must be counted once, and the second reply must not use up
    // another pick.
    Reply(R"({"Rounds":{"a":{"AvailablePicks":[7]}}})");
    EXPECT_EQ(listener->Told(), "2 left, 0 rounds, picked [1], won 7: 1=7") << reply;
  }
}

TEST_F(PickCyclesTest, MayBeTakenBackOrEndByThemselves) {
  auto& together = Present<SimultaneousPickBonusPresentation>();
  // A cast to a reference throws if a button is of another type, so a wrong one can't go
  // unnoticed.
  for (const auto& button : container->pickButtons) dynamic_cast<PickButton&>(*button).allowDeselect = true;
  Reply(R"({"Rounds":{"a":{"PicksPerCycle":2}}})");
  together.Initialize();
  Touch(0);
  Diary();
  Touch(0);
  EXPECT_EQ(Diary(), "idle /idle ") << "though the scene shows nothing of it";
  Touch(3);
  // Button 0 was given back, so one of the two picks is used and not two.
  EXPECT_EQ(listener->Told(), "1 left, 0 rounds, picked [3], won 0:");
  together.Cleanup();
  Reply("");

  auto& last = stage.AddChild("Last", false).Add<AutoFinalSequentialPickPresentation>();
  last.dataHolder = holder;
  last.pickButtonContainer = container;
  last.Owner().SetActive(true);
  // This object isn't one of the two that the constructor listed, so it has to be added before the
  // reply.
  holder->dataSender->allListeners.push_back(&last.Owner());
  Reply(R"({"Rounds":{"a":{"PicksPerCycle":4,"AvailablePicks":[1,2,3,4]}}})");
  last.Initialize();
  for (const int button : {2, 0, 3}) Touch(button);
  // Three touches were made; the fourth pick, button 1, is the only one left and is made by
  // itself. 1, 2, 3 and 4 make 10.
  EXPECT_EQ(listener->Told(), "0 left, 0 rounds, picked [2, 0, 3, 1], won 10: 2=1 0=2 3=3 1=4");
}

TEST_F(PickCyclesTest, MultipliersMultiplyWhatTheCycleWins) {
  auto& values = stage.Add<LongWithMultiplierValueHolder>();
  values.ParseCycleData(
      0, FromJson(
             R"({"AvailablePicks":[{"PickValue":500},{"PickValue":"x"},{"PickValue":2,"PickType":"Multiplier"},
                                   {"PickValue":3,"PickType":"Multiplier"}]})"));
  // The entry "x" is no number and is passed over, so the second pick gets the 2 and the third the
  // 3: 500, then 500 times 2, then 1000 times 3.
  const std::pair<std::vector<int>, std::int64_t> picks[] = {{{4}, 500}, {{4, 1}, 1000}, {{4, 1, 2}, 3000}};
  for (const auto& [picked, win] : picks) {
    EXPECT_TRUE(values.RequestDataForPicks(0, picked, {}));
    EXPECT_EQ(values.CalculateTotalWin(), win);
  }
  EXPECT_TRUE(values.IsPickMultiplier(0, 1));
  EXPECT_FALSE(values.IsPickMultiplier(0, 4));
  // No picks at all, or a cycle below zero, must be refused rather than looked up.
  EXPECT_FALSE(values.RequestDataForPicks(0, {}, {}));
  EXPECT_FALSE(values.RequestDataForPicks(-1, {1}, {}));
}

TEST_F(PickCyclesTest, LeadFlowsAndTexts) {
  SceneObject& object = stage.AddChild("Shown", false);
  auto& label = object.Add<Label>();
  // The text found in the label serves as the format for the win, so it is set before the object
  // is switched on.
  label.text = "You have {0}";
  auto& made = object.Add<PicksMadeCondition>();
  made.comparisonAmount = 1;
  auto& last = object.Add<LastPickedPickCondition>();
  last.pickButton = container->pickButtons[2];
  auto& round = object.Add<RoundNumberCondition>();
  auto& none = object.Add<RoundsRemainingCondition>();
  none.roundsRemainingToCheck = 0;
  auto& total = object.Add<WinAmountTextDisplay>();
  total.textAreas = {&label};
  total.useFormattedString = true;
  auto& left = object.Add<PluralPicksRemainingTextDisplay>();
  left.singularText = "{0} pick";
  left.pluralText = "{0} picks";
  left.textAreas = {&stage.AddChild("Left").Add<Label>()};
  auto& values = object.Add<LongPickValueDisplay>();
  values.format.format = "+{0:n0}";
  values.pickDisplays = {{2, {&stage.AddChild("Value").Add<Label>()}}};
  object.SetActive(true);
  holder->dataSender->allListeners.push_back(&object);
  // Four signs, for one pick made, button 2 last, first round and no rounds left, then the three
  // texts.
  const auto passing = [&] {
    std::string all;
    for (const IConditional* each : std::initializer_list<const IConditional*>{&made, &last, &round, &none}) {
      all += each->Passes() ? "+" : "-";
    }
    return all + " " + label.text + ", " + left.textAreas[0]->text + ", " + values.pickDisplays[0].textAreas[0]->text;
  };
  Reply(
      R"({"Rounds":{"a":{"PicksPerCycle":2,"AvailablePicks":[1500,20]},"b":{"PicksPerCycle":1,"AvailablePicks":[3]}}})");
  EXPECT_EQ(passing(), "--+- You have 0, 2 picks, ");
  // Button 2 is picked first, but one pick is still to come, so the second sign stays "-". After
  // button 0 two picks are made, which fails the first sign, and the text stays at "1 pick" though
  // none is left.
  for (const auto& [pick, expected] :
       {std::pair(2, "+-+- You have 1,500, 1 pick, +1,500"), {0, "--+- You have 1,520, 1 pick, +1,500"}}) {
    holder->SavePickedIndex(pick);
    holder->RequestPickData();
    EXPECT_EQ(passing(), expected);
  }
  EXPECT_TRUE(holder->StartNextCycle());
  holder->SavePickedIndex(2);
  holder->RequestPickData();
  // Now button 2 takes the last pick of the last round. The win runs on over the cycles, 1,520 and
  // 3, while the value shown for the button is that of this cycle.
  EXPECT_EQ(passing(), "++-+ You have 1,523, 1 pick, +3");
}

TEST_F(PickCyclesTest, CountWhatHasBeenWon) {
  struct Meter : MeterBase {
    // "=" marks a value that is set at once and ">" one that the meter is to count up to.
    void SetValue(std::int64_t value) override { told += fmt::format("={} ", value); }
    void ChangeValue(std::int64_t value) override { told += fmt::format(">{} ", value); }
    void OnEnabled() override {}
    std::string told;
  };
  SceneObject& object = stage.AddChild("Shown", false);
  auto& isRich = object.Add<CurrentWinAmountCondition>();
  isRich.numberToCheck = 1000;
  isRich.comparisonToUse = ComparisonTypes::GreaterThan;
  auto& isSeen = object.Add<PickSummaryPowerHitCondition>();
  auto& cycle = object.Add<PickCycleTextDisplay>();
  cycle.cycleTextArea = {&stage.AddChild("Cycle").Add<Label>()};
  auto& total = object.Add<DelayedWinAmountTextDisplay>();
  total.textAreas = {&stage.AddChild("Total").Add<Label>()};
  auto& counting = object.Add<WinAmountRollupDisplay>();
  auto& meter = object.Add<Meter>();
  counting.meters = {&meter};
  object.SetActive(true);
  holder->dataSender->allListeners.push_back(&object);
  const auto passing = [&] { return std::string(isRich.Passes() ? "+" : "-") + (isSeen.Passes() ? "+" : "-"); };
  Reply(
      R"({"Rounds":{"a":{"PicksPerCycle":1,"AvailablePicks":[900]},"b":{"PicksPerCycle":1,"AvailablePicks":[300]}}})");
  EXPECT_EQ(cycle.cycleTextArea[0]->text, "1");
  // The first win of 900 is below the limit of 1000. The second adds 300, and 1200 passes. Only
  // the end of the text is compared, since the meter may be told more before.
  for (const auto& [told, passes] : {std::pair(">900 ", "--"), {">1200 ", "+-"}}) {
    holder->SavePickedIndex(2);
    meter.told = "";
    holder->RequestPickData();
    EXPECT_TRUE(meter.told.ends_with(told)) << meter.told;
    EXPECT_EQ(passing(), passes);
    holder->StartNextCycle();
  }
  // The loop also asked for a cycle after the last one, and the number stays at 2.
  EXPECT_EQ(cycle.cycleTextArea[0]->text, "2");
  EXPECT_EQ(total.textAreas[0]->text, "") << "in its turn";
  total.PerformDelayAction({});
  EXPECT_EQ(total.textAreas[0]->text, "1,200");
  holder->dataSender->ForwardPowerHitStateData(true);
  EXPECT_EQ(passing(), "++");
  counting.Cleanup();
  EXPECT_TRUE(meter.told.ends_with("=0 "));
}

}  // namespace Games::Shared

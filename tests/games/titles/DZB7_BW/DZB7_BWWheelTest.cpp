/*
 * Checks the sums and texts of the bonus wheel against replies made up here, on a wheel of ten
 * wedges and with a wager of 100. A reply passes through the forwarders for values, jackpots and
 * wheel, and then the bet follows; StartSummary turns this into a list of wins and a total that
 * rolls up over the frames. Other tests cover the choice of wedges, their labels, and steps that
 * depend on the number of hands.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "WorldTest.h"
#include "games/titles/DZB7_BW/DZB7Wheel.h"
#include "games/titles/TitleClips.h"

namespace Games::DZB7_BW {

class DZB7_BWWheelTest : public WorldTest {
 protected:
  DZB7_BWWheelTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    bet = &stage.Add<Shared::BetInfoForwarder>();
    SceneObject& object = stage.AddChild("Summary", false);
    summary = &object.Add<DZB7WheelSummary>();
    summary->wheelForwarder = &wheel;
    summary->betInfoForwarder = bet;
    summary->progressiveWinDataForwarder = &jackpots;
    summary->dzb7WheelBonusForwarder = &values;
    wheel.operateIfInactive = true;
    total = &object.AddChild("Total").Add<Label>();
    summary->summaryTextAreas.totalWinTexts = {total};
    // One group of segments for each number of hands that the cases below use.
    for (const size_t count : {1, 3, 5}) {
      summary->segmentsContainer.segmentGroups.emplace_back().segments.resize(count);
    }
    object.SetActive(true);
    Frames(1);
    // The place in the list is the wedge: 0 is Grand, 4 is Major. Numbers are multiples of the
    // wager, so the 8 on wedge 3 pays 800.
    values.ForwardData(FromJson(R"({"wheelSegmentValues":["Grand","5","3","8","Major","2","4","5","3","10"]})"));
  }
  // "jackpots" is what the reply says of them.
  void Tell(int stop, int pointers, bool zorbix, std::int64_t won, const std::string& jackpotsTold) {
    const auto reply = FromJson(Format(
        R"({"SpinResult":{"WheelPointersParameters":{"WheelPointers":{0}},"WheelBonusParameters":{"WedgeStops":{1},"TotalWheelBonusWin":{2},"ZorbixTriggered":{3}}},"Progressives":{"GameTriggered":{4}}})",
        pointers, stop, won, zorbix ? "true" : "false", jackpotsTold));
    for (Shared::IDataForwarder* each : std::initializer_list<Shared::IDataForwarder*>{&values, &jackpots, &wheel}) {
      each->ForwardData(reply);
    }
    bet->ForwardBetInfo({.TotalWager = 100});
  }
  std::string Listed() const {
    std::string wins;
    // Reads as amount@wedge and the jackpot's name: "700@4Major" is 700 coins from wedge 4. Plain
    // wedges keep their multiple here.
    for (const WheelWin& win : summary->Wins())
      wins += Format("{0}@{1}{2} ", win.amount, win.wheelStop, win.progressiveName);
    return wins;
  }

  Shared::WheelBonusParametersForwarder& wheel = stage.Add<Shared::WheelBonusParametersForwarder>();
  Ref<Shared::BetInfoForwarder> bet;
  Shared::ProgressiveWinDataForwarder& jackpots = stage.Add<Shared::ProgressiveWinDataForwarder>();
  DZB7WheelBonusData& values = stage.Add<DZB7WheelBonusData>();
  Ref<DZB7WheelSummary> summary;
  Ref<Label> total;
};

TEST_F(DZB7_BWWheelTest, PointsAtWedgesOnBothSides) {
  // The hands stand two wedges apart, alternately right and left of the stop, and wrap around: 1,
  // 1 + 2, 1 - 2 = 15, 1 + 4, 1 - 4 = 13.
  EXPECT_EQ(DZB7WheelUtilities::GetWedgeIndices(1, 5, 16), (std::vector{1, 3, 15, 5, 13}));
  EXPECT_EQ(DZB7WheelUtilities::GetWedgeIndices(15, 5, 16), (std::vector{15, 1, 13, 3, 11}));
}

// Whatever is under the hands, and whether the player watches: the sum is what the server pays.
TEST_F(DZB7_BWWheelTest, SumsUpWhatAllHandsHaveWon) {
  const std::string both = R"({"Grand":{"Amount":9000,"Triggered":true},"Major":{"Amount":700,"Triggered":true}})";
  struct Case {
    const char* what;
    int stop, pointers;
    bool zorbix;
    std::string told;
    const char* wins;
    std::int64_t won;
  };
  // Wins are listed by rising amount, and of equal ones the later hand comes first: stop 9 gives
  // the wedges 9, 1, 7 and the list 5@7, 5@1, 10@9. A jackpot the reply doesn't mention gets what
  // the plain wedges leave over: 1200 - 300 = 900, shared by two as 450 each, or 6700 - 700 = 6000
  // for one. Zorbix isn't in the list; in both of his cases he accounts for the remaining 40,000.
  const Case cases[] = {
      {"one hand", 3, 1, false, "{}", "8@3 ", 800},
      {"two alike", 9, 3, false, "{}", "5@7 5@1 10@9 ", 2000},
      {"two jackpots", 2, 5, false, both, "3@8 3@2 4@6 700@4Major 9000@0Grand ", 10700},
      {"of which nothing is told", 2, 3, false, "{}", "3@2 450@0Grand 450@4Major ", 1200},
      {"one of which nothing is told", 8, 3, false, "{}", "3@8 4@6 6000@0Grand ", 6700},
      {"Zorbix and jackpots", 2, 5, true, both, "3@8 3@2 4@6 700@4Major 9000@0Grand ", 50700},
      {"Zorbix without any", 5, 5, true, "{}", "2@5 5@1 5@7 8@3 10@9 ", 43000},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    Tell(each.stop, each.pointers, each.zorbix, each.won, each.told);
    const float length = summary->StartSummary();
    EXPECT_EQ(Listed(), each.wins);
    // StartSummary returns its length in seconds, and half a second more lets the last step
    // settle.
    for (float time = 0; time <= length + 0.5f; time += 1 / 60.0f) Frames(1);
    EXPECT_EQ(total->text, FormatNumber(each.won, "n0"));
    summary->StartSummary();
    summary->SlamSummary();
    EXPECT_EQ(total->text, FormatNumber(each.won, "n0")) << "cut short";
  }
}

// The sum follows when it has made room.
TEST_F(DZB7_BWWheelTest, SaysWhatAJackpotPaysAsItComesIn) {
  Label& second = stage.AddChild("Second").Add<Label>();
  summary->summaryTextAreas.progressive2Text = {&second};
  summary->summaryTextAnimations.progressiveScaleComponents = {&stage.AddChild("Sums").Add<ClipPlayer>()};
  summary->summaryTextAnimations.valueScaleDownAnimation = TitleClip("Out");
  Tell(2, 5, false, 10700, R"({"Grand":{"Amount":9000,"Triggered":true},"Major":{"Amount":700,"Triggered":true}})");
  summary->StartSummary();
  for (int i = 0; i < 600 && second.text != "9,000"; ++i) Frames(1);
  // At this moment the sum holds (3 + 3 + 4) * 100 and the 700 of Major. The 9,000 are shown
  // beside it but not yet added.
  EXPECT_EQ(second.text + " of " + total->text, "9,000 of 1,700");
}

TEST_F(DZB7_BWWheelTest, WritesOnItsWedgesWhatTheServerSaysTheyPay) {
  SceneObject& object = stage.AddChild("Elements", false);
  auto& elements = object.Add<DZB7WheelPresentationElements>();
  elements.dzb7WheelBonusData = &values;
  std::vector<Label*> texts;
  for (int i = 0; i < 2; ++i) texts.push_back(&object.AddChild("Wedge").Add<Label>());
  elements.wedgeTexts.assign(texts.begin(), texts.end());
  object.SetActive(true);
  Frames(1);
  // Replaces the ten values of the constructor, now that the elements are listening. Jackpot names
  // are written in capitals.
  values.ForwardData(FromJson(R"({"wheelSegmentValues":["250","Mini"]})"));
  EXPECT_EQ(texts[0]->text + " " + texts[1]->text, "250 MINI");
}

// What has been configured with "less than three" passes for four hands.
TEST_F(DZB7_BWWheelTest, AsksForANumberOfHands) {
  SceneObject& object = stage.AddChild("Flow", false);
  auto& condition = object.Add<PointersCondition>();
  condition.pointersForComparision = 3;
  condition.comparisionType = ComparisonType::LessThan;
  auto& flow = object.Add<PointerCountDelayController>();
  condition.pointerDataForwarder = flow.pointerDataForwarder = &values;
  int done = 0;
  struct Noted : Shared::Step {
    int* done = nullptr;
    void Perform() override {
      ++*done;
      // Finishes at once, so the whole chain runs inside one PerformDelayAction and can be counted
      // without a frame.
      Finish();
    }
  };
  static const Registered<Noted> registeredNoted;
  // A step runs if there are at least as many hands as it asks for: one hand runs just the -1,
  // three hands also the 2, five hands all of them.
  for (const int required : {-1, 2, 4}) {
    auto& step = object.AddChild("Step").Add<Noted>();
    step.done = &done;
    flow.delays.push_back({&step, true, required});
  }
  object.SetActive(true);
  Frames(1);
  for (const auto& [hands, steps] : {std::pair{1, 1}, {3, 2}, {5, 3}}) {
    Tell(0, hands, false, 0, "{}");
    done = 0;
    flow.PerformDelayAction({});
    EXPECT_EQ(done, steps) << hands;
    // The configured number stands on the left: 3 < hands, which is false for 1 and 3 and true for
    // 5.
    EXPECT_EQ(condition.Passes(), hands > 3);
  }
}

}  // namespace Games::DZB7_BW

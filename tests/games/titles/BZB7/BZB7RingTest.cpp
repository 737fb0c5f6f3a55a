/*
 * Runs the ring of prizes on a bare stage, with replies written by hand in place of a server. A
 * press starts the light, Answer gives the forwarder its data and then tells the ring, and the
 * ring reports its end through an event that the fixture counts. The tests vary when the answer
 * comes and what it holds, down to damaged ones. The last two look at how the forwarder reads
 * replies and how the summary tells them.
 */
#include "FromJson.h"
#include "games/core/GameTest.h"
#include "games/titles/BZB7/BZB7BonusPresentation.h"
#include "games/titles/BZB7/BZB7Summary.h"
#include "games/titles/TitleClips.h"

namespace Games::BZB7 {

// Eight prizes. The light needs a tenth of a second for each, and starts on the first.
class BZB7RingTest : public Shared::GameTest {
 protected:
  // The object stays inactive until its stops, phases, button and forwarder are in place, so that
  // it wakes up complete. Reset and intro come after that, and leave the ring ready for a press.
  BZB7RingTest() {
    SceneObject& object = stage.AddChild("Ring", false);
    ring = &object.Add<BZB7BonusPresentation>();
    for (int i = 0; i < 8; ++i) {
      auto& stop = object.AddChild("Stop").Add<BZB7BonusStop>();
      stop.inAnimation = stop.outAnimation = TitleClip("In");
      stop.Owner().Add<ClipPlayer>().Add(TitleClip("In"));
      ring->bonusElements.push_back(&stop);
    }
    ring->speedSettings.resize(3);
    for (auto& phase : ring->speedSettings) phase.speed = 5;
    // Equal limits leave one possible length for a phase, so a run doesn't depend on chance.
    for (const auto& [phase, ticks] : {std::pair(0, 10), {1, 5}, {2, 3}}) {
      ring->speedSettings[phase].minTicks = ring->speedSettings[phase].maxTicks = ticks;
    }
    // With the same start and the same ticks the light would come to the same stop. One phase has
    // to make up the difference to the prize that was drawn.
    ring->speedSettings[1].applyCorrectionOffset = true;
    ring->spinButton = &stage.Add<BZB7SpinButton>();
    ring->dataForwarder = &forwarder;
    ring->onPresentationComplete.Add({&stage, [this] { ++ends; }});
    object.SetActive(true);
    Frames(1);
    ring->ResetBonus();
    ring->BeginBonusIntro();
    Frames(2);
  }

  void Press() const { ring->spinButton->OnPointerClick({}); }
  BZB7ButtonStates Button() const { return ring->spinButton->ButtonState(); }
  void Answer(const std::string& parameters) {
    // The data go in before the ring hears of the reply, as it looks up its prize in the
    // forwarder. Empty parameters make a SpinResult with nothing in it, which is one of the
    // damaged answers below.
    forwarder.ForwardData(FromJson(R"({"SpinResult":{)" + parameters + "}}"));
    ring->ReplyForwarded();
  }
  // Follows the light until it stands still. Every step that it leaves out is a jump.
  int JumpsIn(int frames) {
    int jumps = 0;
    // At 60 frames a second the light rests about six frames on a stop, so a look after each frame
    // misses no step.
    for (int last = ring->CurrentPosition(); frames > 0; --frames) {
      Frames(1);
      const int now = ring->CurrentPosition();
      // Resting counts nothing, and neither does a step to the follower. The ring itself names the
      // follower, so the end of the row needs no rule here.
      jumps += now != last && now != ring->GetNextIndex(last);
      last = now;
    }
    return jumps;
  }

  BZB7DataForwarder& forwarder = stage.Add<BZB7DataForwarder>();
  Ref<BZB7BonusPresentation> ring;
  int ends = 0;
};

TEST_F(BZB7RingTest, EndsOnItsPrizeWheneverTheAnswerComes) {
  // The answer comes at once, during the run, or long after it could have ended. 0.4 seconds are
  // 24 frames, about four stops.
  for (const float seconds : {0.0f, 0.4f, 1.0f, 1.3f, 5.0f}) {
    for (const int prize : {0, 5, 7}) {
      SCOPED_TRACE(std::to_string(seconds) + " " + std::to_string(prize));
      ends = 0;
      ring->ResetBonus();
      // A finished round leaves the button at NA, so the next one has to enable it by hand.
      ring->spinButton->SetButtonState(BZB7ButtonStates::SpinEnabled);
      Press();
      EXPECT_EQ(Button(), BZB7ButtonStates::FastForwardDisabled);
      int jumps = JumpsIn(static_cast<int>(seconds * 60));
      Answer(R"("BonusParameters":{"PrizeIndex":)" + std::to_string(prize) + "}");
      EXPECT_EQ(Button(), BZB7ButtonStates::FastForwardEnabled);
      // Ends with the event, or after 500 frames if the light never finds its prize.
      for (int i = 0; i < 100 && ends == 0; ++i) jumps += JumpsIn(5);
      EXPECT_EQ(jumps, 0);
      EXPECT_EQ(ring->CurrentPosition(), prize);
      EXPECT_EQ(ends, 1);
      EXPECT_EQ(Button(), BZB7ButtonStates::NA);
    }
  }
}

TEST_F(BZB7RingTest, SaysWhatTheServerPays) {
  for (const Ref<BZB7BonusStop>& stop : ring->bonusElements) {
    stop->value = &stop->Owner().Add<Label>();
    stop->value->text = "?";
  }
  // Four values meet eight stops. 9 and 30 are written with an X, 0 leaves its label alone, and so
  // do the stops for which the list has no value.
  forwarder.ForwardData(FromJson(R"({"machineInfo":{"Bonus":{"PickList":[9,0,30,7]}}})"));
  ring->ResetBonus();
  std::string values;
  for (const Ref<BZB7BonusStop>& stop : ring->bonusElements) values += stop->value->text + " ";
  EXPECT_EQ(values, "9X ? 30X ? ? ? ? ? ");  // the fourth is the jackpot
}

TEST_F(BZB7RingTest, CanBeStoppedOnceThePrizeIsKnown) {
  Press();
  Frames(20);
  // Before the answer a second press must do nothing, as there is no prize to stop on. After it
  // the press ends the run within the call, without another frame, and the 200 frames below show
  // that the end isn't told twice.
  Press();
  EXPECT_EQ(ends, 0);
  Answer(R"("BonusParameters":{"PrizeIndex":6})");
  Press();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(ring->CurrentPosition(), 6);
  Frames(200);
  EXPECT_EQ(ends, 1);
}

// Nobody sits in front of a light that runs for ever.
TEST_F(BZB7RingTest, NeverLocksThePlayerIn) {
  Press();
  Frames(60);
  ring->SpinRefused();
  EXPECT_EQ(Button(), BZB7ButtonStates::SpinEnabled);
  EXPECT_EQ(ring->CurrentPosition(), 0);
  // The first answer has no parameters and the second names a stop that doesn't exist. Both have
  // to end the presentation.
  for (const char* damaged : {"", R"("BonusParameters":{"PrizeIndex":-1})"}) {
    ends = 0;
    ring->spinButton->SetButtonState(BZB7ButtonStates::SpinEnabled);
    Press();
    Frames(60);
    Answer(damaged);
    EXPECT_EQ(ends, 1) << damaged;
  }
}

TEST_F(BZB7RingTest, ReadsWhatAReplyHas) {
  int heard = 0;
  forwarder.BonusParametersReceivedEvent.Add({&stage, [&] { ++heard; }});
  // The parameters lie in lastSpin here and at the top in the next reply, and both places are
  // read. The prize value doesn't fit into 32 bits.
  forwarder.ForwardData(FromJson(R"({"machineInfo":{"Bonus":{"Count":1,"PickList":[5,25]}},
      "lastSpin":{"SpinResult":{"BonusParameters":{"PrizeIndex":3,"PrizeValue":12345678901,"BetMultiplier":20}}}})"));
  EXPECT_EQ(forwarder.PickList, std::vector({5, 25}));
  EXPECT_EQ(forwarder.NumPicks, 1);
  EXPECT_EQ(forwarder.PrizeValue, 12345678901);
  forwarder.ForwardData(FromJson(R"({"machineInfo":{"Bonus":{"PickList":["7"]}},"BonusParameters":{"PrizeIndex":1}})"));
  EXPECT_EQ(forwarder.PickList.size(), 2) << "texts are no prizes";
  EXPECT_EQ(forwarder.PrizeIndex, 1);
  EXPECT_EQ(forwarder.BetMultiplier, 20) << "stays as it was";
  // The third reply has no parameters and raises no event, so two are heard.
  forwarder.ForwardData(FromJson(R"({"SpinResult":{}})"));
  EXPECT_EQ(heard, 2);
}

TEST_F(BZB7RingTest, TellsWhatThePrizePays) {
  auto& summary = stage.Add<BZB7BonusSummaryFadeOut>();
  const auto addLabel = [&] { return Ref<Label>(&stage.AddChild("Label", false).Add<Label>()); };
  summary.dataForwarder = &forwarder;
  auto& times = summary.multiplierSummaryFields;
  times.awardValue = addLabel();
  times.lineBetValue = addLabel();
  times.totalWinValue = addLabel();
  const Ref<Label> jackpot = summary.progressiveSummaryFields.progressiveAwardValue = addLabel();
  // Index 1 is a multiplier: 25 times 50,000 makes 1,250,000. Index 3 below is the jackpot, which
  // has a label of its own, and the other labels must stay hidden then.
  Answer(R"("BonusParameters":{"PrizeIndex":1,"PrizeValue":25,"BetMultiplier":50000,"TotalBonusWin":1250000})");
  summary.EnableSummaryObjects(true);
  EXPECT_EQ(times.awardValue->text + " " + times.lineBetValue->text + " " + times.totalWinValue->text,
            "25X 50,000 1,250,000");
  EXPECT_FALSE(jackpot->Owner().Active());
  summary.InterruptReset(false);
  EXPECT_FALSE(times.awardValue->Owner().Active());
  Answer(R"("BonusParameters":{"PrizeIndex":3,"PrizeValue":12345678})");
  summary.EnableSummaryObjects(true);
  EXPECT_EQ(jackpot->text, "12,345,678");
  EXPECT_FALSE(times.awardValue->Owner().Active());
}

}  // namespace Games::BZB7

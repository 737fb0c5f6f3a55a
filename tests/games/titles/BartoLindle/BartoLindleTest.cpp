/*
 * Tests the parts of the bonus one by one on an empty stage: the data forwarder, the auction, the
 * cashier, the register, the win meter, the item buttons and the tags. Most get their data through
 * Tell, which writes a server reply and hands it to the shared forwarder, and the part under test
 * then reads from there. Add builds a part and wakes it up when its fields are set. Tell has to
 * come before the call that shows or plays something, because the parts look at the newest reply.
 */
#include <fmt/format.h>

#include "TestSounds.h"
#include "games/bonuses/picks/TouchedButtons.h"
#include "games/titles/BartoLindle/bonus/BartoLindleAuction.h"
#include "games/titles/BartoLindle/bonus/BartoLindleItems.h"
#include "games/titles/BartoLindle/bonus/BartoLindleRegister.h"
#include "games/titles/BartoLindle/bonus/BartoLindleTexts.h"
#include "games/titles/BartoLindle/reels/HandyMan.h"
#include "games/titles/BartoLindle/reels/PickToBonus.h"

namespace Games::BartoLindle {
namespace {

class BartoLindleTest : public TouchedButtons {
 protected:
  BartoLindleTest() {
    Open();
    things = &Add<BartoLindleBonusDataForwarder>();
    info = &Add<BartoLindlePickInfo>([](auto& names) { names.pickNames = {"LAMP", "BOOT", "DUCK"}; });
    display = &Add<Label>();
  }

  // The object is inactive while prepare fills the fields, so nothing wakes up half wired. One
  // frame runs before the component is returned, and the stage keeps it.
  template <class T>
  T& Add(const std::function<void(T&)>& prepare = {}) {
    SceneObject& object = stage.AddChild("Object", false);
    T& component = object.Add<T>();
    if (prepare) prepare(component);
    object.SetActive(true);
    Frames(1);
    return component;
  }
  // Takes the entries of both lists without their brackets, and an empty text makes an empty list.
  // The place of an entry in the available ones is its pick index, while the previous ones name
  // theirs.
  void Tell(const std::string& picks, const std::string& available, std::int64_t won, int left = 1) {
    things->ForwardData(
        FromJson(fmt::format(R"({{"PreviousPicks":[{}],"AvailablePicks":[{}],"TotalBonusWin":{},"PicksRemaining":{}}})",
                             picks, available, won, left)));
  }

  Ref<BartoLindleBonusDataForwarder> things;
  Ref<BartoLindlePickInfo> info;
  Ref<Label> display;
};

}  // namespace

TEST_F(BartoLindleTest, KnowsWhatLiesBehindEachPick) {
  // The available entries have the indices 0 to 4. The first goes to the prices, the second has no
  // type and counts as coins, the text and the unknown type 7 are left out, and the last is a
  // multiplier of 3. Pick 9 isn't among them and keeps its 70 from the previous picks. Pick 1 was
  // made last and is the current one.
  Tell(R"({"PickIndex":4},{"PickIndex":9,"PickAmount":70},{"PickIndex":1,"PickAmount":5})",
       R"({"PickType":1,"PickAmount":5000000000},{"PickAmount":20},{"PickAmount":"text"},{"PickType":7,"PickAmount":1},
          {"PickType":2,"PickAmount":3})",
       0);
  EXPECT_EQ(things->CurrentPick(), 1);
  const BartoLindleBonusData& read = things->BonusData();
  EXPECT_EQ(read.PayValues, (std::map<int, std::int64_t>{{1, 20}, {9, 70}}));  // what is said now goes first
  EXPECT_EQ(read.BartoLindleValues, (std::map<int, std::int64_t>{{0, 5000000000}}));
  EXPECT_EQ(read.MultiplierValues, (std::map<int, int>{{4, 3}}));
  // The reference from above sees the new data too. A reply without picks must clear what the last
  // one left, and -1 says that nothing is picked.
  Tell("", "", 0);
  EXPECT_EQ(things->CurrentPick(), -1);
  EXPECT_TRUE(read.PayValues.empty() && read.BartoLindleValues.empty() && read.MultiplierValues.empty());
}

// Bids rise below the price, and never come twice in a row from one voice.
TEST_F(BartoLindleTest, BidsForARealOne) {
  const std::string file = SoundFileOf(1);
  // This owns the clip for the whole test, and the callouts below merely refer to it.
  const Owned<AudioClip> sound = Make<AudioClip>(file);
  const Ref<AudioClip> clip = sound;
  auto& auction = Add<DelayedBartoLindle>([&](DelayedBartoLindle& step) {
    step.dataForwarder = things;
    // Voice 2 could call the full 50,000, but that is the price itself and must not be bid.
    step.creditCalloutsByVoice = {
        {.voiceID = 1, .creditCallouts = {{1, clip}, {5, clip}, {10, clip}}, .finalCallouts = {}},
        {.voiceID = 2, .creditCallouts = {{2, clip}, {20, clip}, {50000, clip}}, .finalCallouts = {}}};
  });
  // The bids may differ from one time to the next, so the rules are checked over many auctions.
  for (int i = 0; i < 200; ++i) {
    Tell(R"({"PickIndex":0})", R"({"PickType":1,"PickAmount":50000})", 50000);
    auction.FindAndLoadAudioToPlay();
    ASSERT_GE(auction.Bids().size(), 2u);
    std::int64_t last = 0;
    // No voice has the number 0, so the first bid is free to come from either of them.
    int voice = 0;
    for (const auto& bid : auction.Bids()) {
      EXPECT_GT(bid.amount, last);
      EXPECT_LT(bid.amount, 50000);
      EXPECT_NE(bid.voice, voice);
      last = bid.amount;
      voice = bid.voice;
    }
  }
  using Callout = DelayedBartoLindle::CreditCallout;
  // A callout can stand for its number times 1,000 or 1,000,000, and must stay below the price.
  // For 1,000,000 a 1 can go no higher than 1,000, and one coin more lets it reach the million. A
  // 5 has nothing below 5, which gives -1.
  EXPECT_EQ((Callout{1, clip}.ValidAmountForCallout(1000000)), 1000);
  EXPECT_EQ((Callout{1, clip}.ValidAmountForCallout(1000001)), 1000000);
  EXPECT_EQ((Callout{5, clip}.ValidAmountForCallout(5)), -1);
  // Without a type these are plain coins. There is nothing to bid for, and the bids of the last
  // auction must be gone.
  Tell(R"({"PickIndex":0})", R"({"PickAmount":50000})", 50000);
  auction.FindAndLoadAudioToPlay();
  EXPECT_TRUE(auction.Bids().empty());
}

TEST_F(BartoLindleTest, TurnsTheHeadWithEachBid) {
  using enum BartoLindleCashierAnimationController::CashierHeadPositions;
  auto& cashier = Add<BartoLindleCashierAnimationController>();
  for (int i = 0; i < 100; ++i) {
    const auto before = cashier.CurrentPosition();
    cashier.ShowRandomHand(5, false, false);
    const auto between = cashier.CurrentPosition();
    EXPECT_NE(between, before);
    // The first flag forbids the middle, and the second one, further down, asks for it. Without
    // either the head just has to move.
    cashier.ShowRandomHand(6, true, false);
    EXPECT_NE(cashier.CurrentPosition(), between);
    EXPECT_NE(cashier.CurrentPosition(), Middle);
    cashier.ShowRandomHand(7, false, true);
    EXPECT_EQ(cashier.CurrentPosition(), Middle);
  }
}

// Where the player is in a hurry, the register ends on the same number.
TEST_F(BartoLindleTest, CountsTimesUpToThePickedOne) {
  auto& once = Add<RegsiterMultiplierIncrement>([&](auto& step) {
    step.registerText = display;
    step.pickInfo = info;
  });
  auto& each = Add<BartoLindleMultiplierLoopingElement>([&](auto& step) {
    step.dataForwarder = things;
    // The outer step runs the inner one, so an interruption of the inner one has to finish both.
    step.delay = &once;
  });
  int done = 0;
  const DelayCallback finished{&writer, [&](IDelayElement&) { ++done; }};
  Tell(R"({"PickIndex":1})", R"({"PickAmount":9},{"PickType":2,"PickAmount":3})", 0);
  each.PerformDelayAction(finished);
  Frames(5);
  EXPECT_EQ(display->text, "3x");
  // The interruption must leave the picked number on the display, and the end is told once.
  once.InterruptReset(false);
  EXPECT_EQ(display->text, "3x");
  EXPECT_EQ(done, 1);
  // No multiplier is picked now, so the step reports its end within the call, without a frame.
  Tell(R"({"PickIndex":0})", R"({"PickAmount":9})", 9);
  each.PerformDelayAction(finished);
  EXPECT_EQ(done, 2);  // there is nothing to count
}

TEST_F(BartoLindleTest, ShowsTheRightThingOnTheRegister) {
  auto& texts = Add<RegisterTextController>([&](auto& controller) {
    controller.registerText = display;
    controller.dataForwarder = things;
    controller.pickNames = info;
  });
  // Pick 1 has both coins, 3 from the previous picks, and a price of 12,500 from the available
  // ones. The register has to choose the price.
  Tell(R"({"PickIndex":1,"PickAmount":3})", R"({"PickAmount":1},{"PickType":1,"PickAmount":12500})", 12500);
  texts.CycleBartoLindle();
  EXPECT_EQ(display->text, "Barto Lindle");
  Frames(1, 0.3f);
  EXPECT_EQ(display->text, "BOOT");
  texts.ShowAmountText();
  Frames(2, 0.3f);
  EXPECT_EQ(display->text, "12.5K");  // the price goes before the coins
  texts.ShowUnknownText();
  EXPECT_EQ(display->text, "? ? ? ?");
}

// What has been won is told without what multiplies it.
TEST_F(BartoLindleTest, TellsTheCreditsBeforeTheyMultiply) {
  auto& meter = Add<BartoLindleMeterIdle>([&](auto& idle) {
    idle.messageText = display;
    idle.dataForwarder = things;
    idle.pickInfo = info;
  });
  EXPECT_EQ(meter.GetTotalWinMeterAmount(), 0);
  Tell(R"({"PickIndex":1})", R"({},{"PickType":2,"PickAmount":3})", 0);
  EXPECT_EQ(meter.GetTotalWinMeterAmount(), 0);
  // The reply counts 15,000 with the multiplier of 3 in it. Divided by that it makes the 5,000
  // that the meter tells.
  Tell(R"({"PickIndex":0},{"PickIndex":1})", R"({"PickAmount":5000},{"PickType":2,"PickAmount":3})", 15000);
  meter.PerformDelayAction({});
  EXPECT_EQ(display->text, "PICK AN ITEM");
  meter.Cleanup();
  EXPECT_EQ(display->text, "5,000 CREDITS WON");
}

TEST_F(BartoLindleTest, BlinksOnlyWhileNobodyTouchesIt) {
  SceneObject &stroke = stage.AddChild("Stroke"), &pressed = stage.AddChild("Pressed");
  auto& item = Add<BartoLindlePickButtonPresentation>([&](auto& button) {
    button.highlightStrokeObject = &stroke;
    button.mouseDownObject = &pressed;
  });
  EXPECT_FALSE(stroke.ActiveInScene());
  item.OnColliderDown();
  // The highlight comes while the button is held. It isn't lost, but waits until the button is
  // released.
  item.HighlightPick(true);
  EXPECT_TRUE(pressed.ActiveInScene() && !stroke.ActiveInScene());
  item.OnColliderUp();
  EXPECT_TRUE(!pressed.ActiveInScene() && stroke.ActiveInScene());
  item.Owner().SetActive(false);
  // A hidden button drops the call, and doesn't make up for it when it is shown.
  item.PlayIdle();
  item.Owner().SetActive(true);
  EXPECT_FALSE(stroke.ActiveInScene()) << "nobody saw it when it was to blink";
  item.PlayIdle();
  EXPECT_TRUE(stroke.ActiveInScene());
}

TEST_F(BartoLindleTest, TakesTheTagsAsTheyCome) {
  auto& tags = Add<BartoLindlePickToBonusForwarder>();
  int told = 0;
  tags.OnPickBonusDataReceived.Add({&writer, [&](const IPickBonusData&) { ++told; }});
  tags.ForwardData({});
  EXPECT_EQ(told, 0);
  // The tags are plain numbers here, not objects with an amount. With no pick made, the previous
  // ones hold a single -1. The empty reply above has no tags and raises no event.
  tags.ForwardData(FromJson(R"({"AvailablePicks":[5,10,25]})"));
  EXPECT_EQ(told, 1);
  EXPECT_EQ(tags.Data()->PreviousPickedIndices, std::vector{-1});
  EXPECT_EQ(tags.AmountData().pickValues, (std::vector{5, 10, 25}));
}

}  // namespace Games::BartoLindle

/*
 * Builds a bank, a meter and two reels by hand and moves them on frame by frame, without a running
 * game. A point total goes through the forwarder, the bank holds it back, and PerformDelayAction
 * brings it to the meter point by point. The same forwarder feeds the lamps, which choose their
 * light by thresholds, while the jackpot panels listen to forwarded wins instead. Objects are
 * created inactive, wired and then activated, so that the components find their fields set.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "cabinet/hosting/GameLayer.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/DZB7/BonusPoints.h"
#include "games/titles/DZB7/FreeGamesWins.h"

namespace Games::DZB7 {

// Two reels, each with a window of three symbols. What is called "D" flies into the bank.
class DZB7BankTest : public Shared::ReelArea {
 protected:
  DZB7BankTest() {
    Integration::IGameLayer::Use<Vorq::Cabinet::GameLayer>();
    for (const auto& symbol : symbols.Children()) symbol->Add<SpriteRenderer>();
    SceneObject& object = stage.AddChild("Bank", false);
    reels = &object.Add<Shared::ReelContainer>();
    reels->symbolPool = &pool;
    for (const int reel : {0, 1}) reels->reels.push_back(&AddReel(reel));
    auto& meter = stage.AddChild("Meter", false).Add<Shared::RichTextIncrementalRollupMeter>();
    meter.textComponent = &meter.Owner().Add<Label>();
    meter.fixedIncrementAmount = 1;
    meter.Owner().SetActive(true);
    text = meter.textComponent;
    bank = &object.Add<BankingController>();
    bank->symbolName = "D";
    bank->reelContainer = reels;
    bank->meterRollup = &meter;
    bank->flight = &stage.AddChild("Flight").Add<DelayedBankingAnimation>();
    bank->destination = &meter.Owner();
    bank->bonusPointsForwarder = &points;
    object.SetActive(true);
    Frames(1);
    reels->Initialize(3, {{"D", "E", "D", "A"}, {"A", "D", "B", "C"}}, {}, {0, 0});
    Frames(1);
  }

  // The amount is a total and not a gain: Tell(4) followed by Tell(6) means two new points.
  void Tell(int amount) {
    points.ForwardData(FromJson(R"({"SpinResult":{"BonusPoints":{"Amount":)" + std::to_string(amount) + "}}}"));
  }
  bool IsFlying() const { return bank->flight->ObjectToAnimate()->Active(); }
  static Counted<Shared::IWinData> Jackpot(const std::string& name, std::int64_t amount) {
    const auto win = MakeCounted<Shared::IWinData>();
    win->ProgressiveLevelName = name;
    win->AwardValue = amount;
    return win;
  }

  // Initialised before the constructor's body runs, which hands its address to the bank.
  BonusPointsForwarder& points = stage.Add<BonusPointsForwarder>();
  Ref<Shared::ReelContainer> reels;
  Ref<BankingController> bank;
  Ref<Label> text;
};

// The first reel has two of them.
TEST_F(DZB7BankTest, TakesOneOfEachReelOneAfterAnother) {
  Tell(4);
  EXPECT_EQ(text->text, "4") << "that was there when the player came";
  Tell(6);
  std::string shown;
  bool isOver = false;
  bank->PerformDelayAction({&writer, [&](Shared::IDelayElement&) { isOver = true; }});
  for (int i = 0; i < 300 && !isOver; ++i) {
    // Appends the text only when it has changed, so 4, 5, 6 become "456" however many frames each
    // stays. The last 6 of "4566" is added after the loop; the total thus has to be seen for a
    // frame before the bank reports its end.
    if (!shown.ends_with(text->text)) shown += text->text;
    Frames(1);
  }
  EXPECT_TRUE(isOver);
  EXPECT_EQ(shown + text->text, "4566");
  EXPECT_FALSE(IsFlying());
}

TEST_F(DZB7BankTest, HasWhatTheServerSaysWhenItIsStopped) {
  Tell(0);
  Tell(9);
  bank->PerformDelayAction({});
  // Long enough for a symbol to be on its way, too short for the bank to be done.
  Frames(20);
  EXPECT_TRUE(IsFlying());
  bank->InterruptReset(true);
  EXPECT_FALSE(IsFlying());
  EXPECT_EQ(text->text, "9");
  // A flight that went on after the interruption would change the 9 in these frames.
  Frames(100);
  EXPECT_EQ(text->text, "9");
}

TEST_F(DZB7BankTest, LightsTheLampForWhichThePointsAreEnough) {
  SceneObject& object = stage.AddChild("Lamps", false);
  auto& lamps = object.Add<BankTracerController>();
  lamps.bonusPointsForwarder = &points;
  // Out of order on purpose: the highest threshold that the amount reaches has to win, not the
  // first or last in the list. So 9 lights "0", 12 and 20 light "10", and 25 lights "25", as
  // reaching it exactly is enough.
  for (const int from : {25, 0, 10}) {
    lamps.bankTracers.push_back({from, &stage.AddChild(std::to_string(from), false)});
  }
  object.SetActive(true);
  const auto lit = [&] {
    std::string all;
    for (const auto& each : lamps.bankTracers) all += each.tracer->Active() ? each.tracer->name + " " : "";
    return all;
  };
  EXPECT_EQ(lit(), "");
  std::string seen;
  for (const int amount : {9, 12, 20, 25}) {
    Tell(amount);
    lamps.PerformDelayAction({});
    seen += lit();
  }
  EXPECT_EQ(seen, "0 10 10 25 ");
  object.SetActive(false);
  object.SetActive(true);
  EXPECT_EQ(lit(), "") << "other free games begin anew";
}

TEST_F(DZB7BankTest, OpensOneJackpotOrTwo) {
  SceneObject& object = stage.AddChild("Opening", false);
  auto& opening = object.Add<BonusPointsProgressivesController>();
  opening.winsForwarder = &stage.Add<Shared::WinsForwarder>();
  opening.registerOnStart = true;
  const auto addMeter = [&] {
    SceneObject& place = stage.AddChild("Amount", false);
    place.Add<Label>();
    return &place.Add<Shared::RichTextBasicMeter>();
  };
  const Ref<MeterBase> first = addMeter(), second = addMeter();
  opening.singleProgressiveObject = &stage.AddChild("One");
  opening.multipleProgressiveObject = &stage.AddChild("Two");
  // Both levels share the same two meters, so the values show who wrote where: the 30 of Mini ends
  // up in the first and the 900 of Major in the second.
  for (const char* name : {"Major", "Mini"}) {
    opening.progressiveEntries.push_back({name, {}, {first}, {}, second});
  }
  object.SetActive(true);
  Frames(1);
  opening.winsForwarder->ForwardWins({Jackpot("", 5)});
  EXPECT_FALSE(opening.Passes());
  opening.winsForwarder->ForwardWins({Jackpot("Major", 900), Jackpot("", 5), Jackpot("Mini", 30)});
  EXPECT_TRUE(opening.Passes() && opening.multipleProgressiveObject->Active());
  EXPECT_FALSE(opening.singleProgressiveObject->Active());
  EXPECT_EQ(first->CurrentDisplayValue(), 30);
  EXPECT_EQ(second->CurrentDisplayValue(), 900);
  // A level without an entry of its own still opens the panel for one.
  opening.winsForwarder->ForwardWins({Jackpot("Unheard of", 30)});
  EXPECT_TRUE(opening.singleProgressiveObject->Active());
}

}  // namespace Games::DZB7

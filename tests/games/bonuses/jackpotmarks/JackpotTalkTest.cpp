/*
 * Checks how jackpots on the reels depend on the bet and how the player hears of them: which steps
 * play, when a condition has news, and when the messages start again from the first. The fixture
 * builds each part on an inactive object, fills in its fields and then switches it on. The tests
 * change the availability, the bet or the popups, and read the result from conditions or from the
 * diary that the TestSteps share.
 */
#include "games/bonuses/jackpotmarks/legacy/LegacyGrommundJackpotMessages.h"
#include "games/core/GameTest.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {
namespace {

// What a game with jackpots on its reels does by the bet, and how it tells the player of them.
class JackpotTalkTest : public GameTest {
 protected:
  template <class T>
  T& Make(const std::function<void(T&)>& prepare) {
    // The object stays inactive until prepare has run, so that the part has its references by the
    // time it is switched on.
    SceneObject& object = stage.AddChild("Part", false);
    T& part = object.Add<T>();
    prepare(part);
    object.SetActive(true);
    return part;
  }
  TestStep& Step(const std::string& name) {
    auto& step = stage.AddChild(name).Add<TestStep>();
    // The first letter decides: "high " finishes at once, while "Jackpots " stays unfinished.
    step.finishesAtOnce = std::islower(name[0]);
    return step;
  }
  std::string Diary() { return std::exchange(TestStep::diary, ""); }

  LegacyGrommundJackpotAvailability& availability =
      stage.AddChild("Availability", false).Add<LegacyGrommundJackpotAvailability>();
  GameRulesController& rules = stage.AddChild("Rules", false).Add<GameRulesController>();
  ReelContainer& reels = stage.AddChild("Reels", false).Add<ReelContainer>();
};

TEST_F(JackpotTalkTest, RingsWhenTheBetHasBecomeHighEnough) {
  auto& canWin =
      Make<LegacyGrommundJackpotEligibilityCondition>([&](auto& part) { part.availability = &availability; });
  auto& steps = Make<LegacyGrommundJackpotEligibleDelayController>([&](auto& part) {
    part.condition = &canWin;
    part.eligibleDelay = &Step("high ");
    part.ineligibleDelay = &Step("low ");
    part.playOnlyIfConditionChanged = true;
  });
  std::string heard;
  // The rounds give ".", "high .", ".", "low " with a dot, and ".", where the dot is the end of
  // the whole step. A low bet at the start counts as no change, and a repeated answer plays
  // neither delay but still finishes.
  for (const bool isHigh : {false, true, true, false, false}) {
    availability.SetAvailability(isHigh);
    steps.PerformDelayAction({&steps, [&](IDelayElement&) { TestStep::diary += "."; }});
    heard += Diary();
  }
  EXPECT_EQ(heard, ".high ..low ..");
}

TEST_F(JackpotTalkTest, HasNewsOnce) {
  auto& bet = Make<LegacyGrommundJackpotIdleRestartCondition>([&](auto& part) { part.availability = &availability; });
  auto& popups = Make<LegacyGrommundJackpotPopupClosedCondition>([](auto&) {});
  // Asking uses up the news, so a second call right after the first finds nothing.
  const auto news = [&] { return std::string(bet.Passes() ? "bet " : "") + (popups.Passes() ? "popups " : ""); };
  EXPECT_EQ(news(), "");
  availability.SetAvailability(true);
  Casino().SetPopup(false);
  EXPECT_EQ(news(), "bet popups ");
  EXPECT_EQ(news(), "");
  availability.SetAvailability(false);
  Casino().SetPopup(false);
  EXPECT_EQ(news(), "bet ") << "only the first popups come before the game is seen";
}

// The first message is about the jackpots. It has its turn when there is something new to say of them.
TEST_F(JackpotTalkTest, BeginsAnewWithTheJackpots) {
  auto& game = stage.AddChild("Jackpots", false).Add<LegacyGrommundJackpotManager>();
  game.reelContainer = &reels;
  game.gameRulesController = &rules;
  // Two parts share this condition: talk raises and clears it, and the first message depends on
  // it.
  auto& isNew = stage.Add<SetableCondition>();
  const auto message = [&](const std::string& name) {
    return &Make<MessageCycleMessage>([&](auto& part) {
      part.messageName = name;
      part.messages = {{MessageType::Idle, &Step(name)}};
    });
  };
  auto& messages = Make<LegacyGrommundJackpotMessageCycleManager>([&](auto& part) {
    part.legacyGrommundJackpotManager = &game;
    part.messages = {message("Jackpots "), message("Name "), message("Hint ")};
    part.messages[0]->messageCondition = &isNew;
  });
  auto& talk = Make<LegacyGrommundJackpotRestartableDelayController>([&](auto& part) {
    part.messageCycleManager = &messages;
    part.grommundJackpotResetCondition = &isNew;
    part.gameRulesController = &rules;
    part.restartCondition = &availability;
  });
  talk.PerformDelayAction({});
  EXPECT_FALSE(isNew.Passes());
  availability.SetAvailability(true);
  Frames(2);
  EXPECT_TRUE(isNew.Passes());
  EXPECT_EQ(messages.CurrentDelayIndex(), 0);
  rules.Opened();
  EXPECT_FALSE(isNew.Passes()) << "there it stands";
  Cabinet().BetIndexChangedEvent(0, false);
  EXPECT_FALSE(isNew.Passes());
  Cabinet().BetIndexChangedEvent(3, false);
  EXPECT_TRUE(isNew.Passes()) << "the first bet that he has chosen";
  // The end of a round takes the news back, and the later change to bet 4 does not raise it again.
  messages.IterationComplete();
  EXPECT_FALSE(isNew.Passes());
  Cabinet().BetIndexChangedEvent(4, false);
  EXPECT_FALSE(isNew.Passes());
  // The diary is static and outlives this test, so what the messages wrote is dropped here.
  Diary();
}

TEST_F(JackpotTalkTest, KnowsTheReelsAndRulesOfTheJackpots) {
  auto& game = stage.AddChild("Jackpots", false).Add<LegacyGrommundJackpotManager>();
  game.reelContainer = &reels;
  game.gameRulesController = &rules;
  const auto knows = [&](auto& part) {
    return part.reelContainer.Get() == &reels && part.gameRulesController.Get() == &rules;
  };
  // The parts are given only their manager, and must have taken the reels and rules from it by the
  // time Make returns.
  const auto belongs = [&](auto& part) { part.legacyGrommundJackpotManager = &game; };
  EXPECT_TRUE(knows(Make<LegacyGrommundJackpotIdleController>(belongs)));
  EXPECT_TRUE(knows(Make<LegacyGrommundJackpotIdleManager>(belongs)));
  EXPECT_TRUE(knows(Make<LegacyGrommundJackpotMessageCycleController>(belongs)));
}

}  // namespace
}  // namespace Games::Shared

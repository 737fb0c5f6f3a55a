#include "../TitleInCasino.h"
#include "games/titles/PttGrolle_6R/bills/TypoPickController.h"

namespace Games::PttGrolle_6R {

// To be looked at: build/road/bill *.png.
class PttGrolle_6RInCasinoTest : public TitleInCasino {
 protected:
  std::int64_t Win() { return Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Win/Amount")); }
  MultiRoundPickController& Mail() { return *player->FindAll<MultiRoundPickController>().front(); }
  TypoPickController& Typo() { return *player->FindAll<TypoPickController>().front(); }
  bool AwaitPicks() {
    return player->WaitUntil([&] { return !OpenPicks().empty(); }, 40);
  }
  // What there is to play now, by the panel that is open.
  std::string Place() {
    for (const char* const panel : {"Stage/XRay", "Stage/Typo", "Stage/EyeExam"}) {
      if (player->Find(panel)) return std::string(panel).substr(6);
    }
    return "Bill";
  }
  // All that the bonus has to remember.
  std::string Saved() { return Mail().PowerhitData().ToString(); }
};

// Three bills, with everything that may be in them. In the end sign, summary, WIN and balance say the same.
TEST_F(PttGrolle_6RInCasinoTest, PaysTheWholeFile) {
  Deal("PttGrolle_6R", "the whole file");
  std::set<std::string> seen;
  std::int64_t won = 0;
  for (int i = 0; i < 400 && !player->Find("Outro/Summary/Panel"); ++i) {
    player->Watch(0.2f);
    if (OpenPicks().empty()) continue;
    won = std::max(won, Mail().TotalPickSum() * Mail().GlobalMultiplier());
    player->Watch(0.5f);
    const std::string place = fmt::format("{} {}", Place(), Mail().CurrentRound());
    if (seen.insert(place).second) Look("bill " + place);
    if (OpenPicks().empty()) continue;
    player->Tap(OpenPicks().at(OpenPicks().size() / 2)->GameObject());
    if (seen.insert("picked " + place).second) {
      player->Watch(1.2f);
      Look("bill picked " + place);
    }
  }
  EXPECT_TRUE(seen.contains("XRay 0") && seen.contains("EyeExam 1") && seen.contains("Typo 2"))
      << fmt::to_string(fmt::join(seen, ", "));
  player->Watch(0.9f);
  Look("bill summary");
  const std::int64_t summary = Integration::CoinUtils::ConvertCoinStringToNumber(TextOf("Outro/Summary/Panel/Number"));
  EXPECT_GE(summary, won);
  ComeHome();
  EXPECT_GE(Win(), summary);
  ExpectTheBalanceOfTheServer();
  Spin("loss");
}

// The app is closed after the first pick at each place. What has been picked, won and read is there again.
TEST_F(PttGrolle_6RInCasinoTest, FindsEveryBillAgain) {
  for (const auto& [outcome, place] : std::map<std::string, std::string>{
           {"a bill", "Bill"}, {"an X-ray", "XRay"}, {"an eye exam", "EyeExam"}, {"a typo", "Typo"}}) {
    Deal("PttGrolle_6R", outcome);
    ASSERT_TRUE(AwaitPicks());
    for (int i = 0; i < 200 && Place() != place; ++i) {
      if (!OpenPicks().empty()) player->Tap(OpenPicks().front()->GameObject());
      player->Watch(0.3f);
    }
    ASSERT_TRUE(AwaitPicks());
    player->Tap(OpenPicks().front()->GameObject());
    player->Watch(0.4f);
    const std::string saved = Saved();
    // The hospital has answered, so that there is nothing left to wait for.
    const bool isAnswered = place == "Typo";
    const std::int64_t won = Mail().TotalPickSum() + (isAnswered ? Typo().AcceptValue() : 0);
    Kill();
    Open("PttGrolle_6R");
    if (!isAnswered) {
      EXPECT_EQ(Saved(), saved) << outcome;
    }
    EXPECT_EQ(Mail().TotalPickSum(), won) << outcome;
    Look("bill again " + place);
    ComeHome();
    ExpectTheBalanceOfTheServer();
    Kill();
  }
}

// The hospital takes no answer. He is sent home, and is asked again when he is back.
TEST_F(PttGrolle_6RInCasinoTest, AsksAgainWhenAnAnswerWasRefused) {
  Deal("PttGrolle_6R", "a typo");
  ASSERT_TRUE(player->WaitUntil(
      [&] {
        if (Place() != "Typo" && !OpenPicks().empty()) player->Tap(OpenPicks().front()->GameObject());
        return Place() == "Typo" && !OpenPicks().empty();
      },
      100));
  player->Watch(1);
  server.RefuseNext("machine/spin");
  player->Tap(OpenPicks().front()->GameObject());
  ComeBackAfterARefusal();
  ASSERT_TRUE(AwaitPicks());
  EXPECT_EQ(Place(), "Typo");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// While he hesitates, Joe reads the letter aloud, and the nurse thinks of her time. An answer silences both.
TEST_F(PttGrolle_6RInCasinoTest, HelpsWhoeverCannotRead) {
  Deal("PttGrolle_6R", "an eye exam");
  for (int i = 0; i < 200 && Place() != "EyeExam"; ++i) {
    if (!OpenPicks().empty()) player->Tap(OpenPicks().front()->GameObject());
    player->Watch(0.3f);
  }
  const auto says = [&](const char* who, const char* what) {
    return player->WaitUntil(
        [&] {
          const SceneObject* const text = player->Find(std::string(who) + "/Bubble/Text");
          return text && text->Get<Label>()->text == what;
        },
        12);
  };
  EXPECT_TRUE(says("Stage/Joe", "M? OR N?"));
  ASSERT_TRUE(AwaitPicks());
  Look("bill which letter");
  EXPECT_TRUE(player->Find("Stage/EyeExam/Hint"));
  EXPECT_TRUE(says("Stage/Nurse", "TIME IS MONEY. MINE."));
  player->Tap(OpenPicks().front()->GameObject());
  EXPECT_FALSE(player->Find("Stage/EyeExam/Hint"));
  EXPECT_FALSE(player->Find("Stage/Nurse/Bubble"));
  EXPECT_TRUE(says("Stage/Joe", "X? OR Y?"));
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// He circles two comics, comes back the next day, and circles the third.
TEST_F(PttGrolle_6RInCasinoTest, ReadsOnInTheSameNewspaper) {
  Deal("PttGrolle_6R", "funnies with a die");
  ASSERT_TRUE(AwaitPicks());
  player->Watch(0.4f);
  Look("bill funnies");
  for (const int strip : {5, 2}) {
    player->Tap(OpenPicks().at(strip)->GameObject());
    player->Watch(0.5f);
  }
  Look("bill two comics");
  Kill();
  Open("PttGrolle_6R");
  ASSERT_TRUE(AwaitPicks());
  Look("bill two comics again");
  EXPECT_EQ(OpenPicks().size(), 6);
  player->Tap(OpenPicks().front()->GameObject());
  ASSERT_TRUE(player->WaitFor("Summary/Screen/Panel", 40));
  Look("bill funnies pay");
  ComeHome();
  player->Watch(1);
  Look("bill die is back");
  ExpectTheBalanceOfTheServer();
}

}  // namespace Games::PttGrolle_6R

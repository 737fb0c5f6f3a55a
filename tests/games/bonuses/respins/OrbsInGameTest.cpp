/*
 * Plays the bonus with held orbs in whole games and compares, as text, what lies on the reels when
 * they land, in the bonus, after a restart and back at home. Orbs writes the same coordinates
 * whether a reel is a column or a single cell, so that strings from the base game and the bonus
 * can be compared directly. The number of turns left doubles as the sign that the bonus is on,
 * because its text is empty elsewhere.
 */
#include <fmt/format.h>

#include "app/AppTest.h"
#include "games/bonuses/respins/HoldAndRespinReels.h"

using namespace Games::Shared;

// Pearls that stay on the reels of a game, as its players see them. Pictures are in build/road.
class OrbsInGameTest : public AppTest {
 protected:
  void Open(const std::string& game) {
    Start();
    player.emplace(*world, 0.05f);
    EnterTheLobby();
    OpenTheGame(game);
  }

  // What stands on each, by column and row: "0.1 600, 3.0 MINI, "
  std::string Orbs() {
    std::string orbs;
    for (const auto* reels : player->FindAll<IReelContainer>()) {
      // With more than five reels, each is a cell of its own, three to a column: reel 7 is column
      // 7 / 3 = 2 and row 7 % 3 = 1, written 2.1.
      const bool areCells = reels->ReelCount() > 5;
      for (int i = 0; i < reels->ReelCount(); ++i) {
        for (int row = 0; row < reels->Reel(i)->ReelHeight(); ++row) {
          const Ref<Symbol> symbol = reels->Reel(i)->GetSymbol(row);
          // A place may have no symbol, and a symbol no orb. Both are left out of the string.
          const auto* const orb = symbol ? symbol->Owner().GetBelow<HoldAndRespinOrbSymbol>() : nullptr;
          if (orb) orbs += fmt::format("{}.{} {}, ", areCells ? i / 3 : i, areCells ? i % 3 : row, TextOn(orb->face));
        }
      }
    }
    return orbs;
  }
  // The first jackpot label that is shown decides. The value is read only if there is none, and
  // "nothing" means that the orb shows neither.
  static std::string TextOn(const OrbFace& face) {
    for (const auto& jackpot : face.ProgressiveObjects) {
      if (jackpot->ActiveInScene()) return jackpot->Get<Label>()->text;
    }
    return face.ValueParentObject->ActiveInScene() ? face.ValueObjects[0]->text : "nothing";
  }

  bool IsInBonus() { return !TurnsLeft().empty(); }
  void EnterTheBonus(const std::string& outcome) {
    server.DealNext({outcome});
    ASSERT_TRUE(player->Tap("Spin"));
    ASSERT_TRUE(player->WaitUntil([&] { return IsInBonus(); }));
    player->Watch(0.5f);
  }
  std::string TurnsLeft() { return TextOf("Title/Left/Number"); }  // nothing elsewhere
};

struct OrbGame {
  const char *id, *sixOrbs;
};

// Joins the fixture with a parameter, so that its tests run once for each game of the table, while
// the tests of the plain fixture run once.
class EveryOrbGameTest : public OrbsInGameTest, public testing::WithParamInterface<OrbGame> {};

INSTANTIATE_TEST_SUITE_P(Games, EveryOrbGameTest,
                         testing::Values(OrbGame{"MrSld_5R", "six pearls"}, OrbGame{"PrlTde_5R", "six pearls"}),
                         [](const auto& each) { return std::string(each.param.id); });

TEST_P(EveryOrbGameTest, LetsThemStayAsTheyHaveLanded) {
  Open(GetParam().id);
  server.DealNext({GetParam().sixOrbs});
  ASSERT_TRUE(player->Tap("Spin"));
  const auto* const base = player->Find("Reels")->Get<IReelContainer>();
  ASSERT_TRUE(player->WaitUntil([&] { return base->State() == ReelState::Stopped; }));
  const std::string landed = Orbs();
  // Each orb is followed by a comma, so the commas count the orbs.
  EXPECT_EQ(std::ranges::count(landed, ','), 6) << landed;
  ASSERT_TRUE(player->WaitUntil([&] { return IsInBonus(); }));
  player->Watch(0.5f);
  EXPECT_EQ(Orbs(), landed);
  EXPECT_EQ(TurnsLeft(), "3");

  // One lands in the last turn of all, and the count begins anew.
  std::string counted;
  // Looks far more often than the number changes, and therefore notes it only when it differs from
  // the last one noted: 3, 3, 2, 1, 1, 3 becomes "3213". Comparing one character is enough as long
  // as the number has one digit.
  const auto hasEnded = [&] {
    const std::string now = TurnsLeft();
    if (!now.empty() && (counted.empty() || counted.back() != now[0])) counted += now;
    return !IsInBonus();
  };
  EXPECT_TRUE(player->WaitUntil(hasEnded, 60));
  // Only the beginning is fixed. How the count goes on after the second 3 is left open.
  EXPECT_TRUE(counted.starts_with("3213")) << counted;
  ComeHome();
  ExpectTheBalanceOfTheServer();
  EXPECT_EQ(Orbs(), landed) << "they lie there again";
}

TEST_F(OrbsInGameTest, AreThereAgainAfterTheAppWasClosed) {
  Open("MrSld_5R");
  EnterTheBonus("seven pearls");
  ASSERT_TRUE(player->WaitUntil([&] { return TurnsLeft() == "1"; }));
  const auto* const cells = player->Find("Reels")->Get<IReelContainer>();
  // The orbs are noted only once the cells stand still, since a turning cell may show what does
  // not stay.
  ASSERT_TRUE(player->WaitUntil([&] { return cells->State() == ReelState::Stopped; }));
  const std::string held = Orbs(), left = TurnsLeft();
  Kill();
  Open("MrSld_5R");
  // Nothing has been dealt or tapped since the restart, so the game has to find its way back into
  // the bonus by itself.
  EXPECT_TRUE(IsInBonus());
  EXPECT_EQ(Orbs(), held);
  Look("orbs again");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

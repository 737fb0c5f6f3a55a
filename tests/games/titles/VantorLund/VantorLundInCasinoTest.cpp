/*
 * Plays whole games against the server and checks that the choir on the screen obeys the respins.
 * The helpers read the running scene: which cells are marked, whether both reel controllers rest,
 * and which symbol is in front in each cell. Long features are followed by a function that
 * WaitUntil calls again and again, comparing one rest with the next. Most tests end at home with
 * the balance compared to the server's.
 */
#include "games/bonuses/jackpotmarks/JackpotMark.h"
#include "games/titles/TitleInCasino.h"
#include "games/titles/VantorLund/VantorRespinReels.h"

using namespace Games::VantorLund;

class VantorLundInCasinoTest : public TitleInCasino {
 protected:
  bool IsConcert() { return !player->FindAll<VantorFreeGamesReelSceneController>().empty(); }
  // Throws if there is no concert, so IsConcert has to be asked first; the same goes for the
  // helpers that build on it.
  VantorFreeGamesReelSceneController& Concert() { return *player->FindAll<VantorFreeGamesReelSceneController>().at(0); }
  // Refers to data inside the scene, which changes with each respin and goes when the game is
  // killed. Whoever needs it later makes a copy.
  const Cells& Marked() { return Concert().RespinDataForwarder->OverlayLocations; }
  bool Rests() { return !Concert().reelController->IsSpinning() && !Concert().RespinReelController->IsSpinning(); }
  // Who stands in each cell: whoever sings again stands before the others.
  std::vector<std::string> Choir() {
    std::vector<std::string> choir;
    const auto above = Concert().RespinReelController->ReelContainer().As<VantorRespinReelContainer>();
    for (int cell = 0; cell < 15; ++cell) {
      // A respin reel covers the cell only while it is active in the scene; otherwise the symbol
      // of the ordinary reels is the one seen. Cell 7, for example, is looked up below as column
      // 2, row 1.
      const bool singsAgain = above->reels[cell]->Owner().ActiveInScene();
      const auto below = Concert().GetSymbolWindow().at(cell / 3).at(cell % 3);
      choir.push_back((singsAgain ? above->reels[cell]->GetSymbol(0) : below)->symbolName);
    }
    return choir;
  }
};

TEST_F(VantorLundInCasinoTest, OnlyWhoHiccupsSingsAgainUntilNobodyDoes) {
  Deal("VantorLund", "free games");
  int respins = 0;
  Cells singing, marked;
  std::vector<std::string> before;
  const auto watch = [&] {
    // Before the concert respins is 0, so the wait goes on; once the concert is gone after at
    // least one respin, it is over.
    if (!IsConcert()) return respins > 0;
    const bool spins = Concert().RespinReelController->IsSpinning();
    // One respin is seen spinning on many calls. A filled singing says it has been counted, and it
    // is emptied at the next rest.
    if (spins && singing.empty()) {
      ++respins;
      singing = Concert().RespinDataForwarder->ReelsToSpin;
      // Whoever turns now must be exactly whoever was marked at the last rest.
      EXPECT_EQ(singing, marked);
    }
    if (!Rests()) return false;
    const auto now = Choir();
    for (int cell = 0; cell < 15 && !singing.empty(); ++cell) {
      // Cells that turned may show anything; all the others must be as they were.
      if (Contains(singing, cell)) continue;
      EXPECT_EQ(now[cell], before[cell]) << cell << " in respin " << respins;
    }
    singing.clear();
    before = now;
    marked = Marked();
    return false;
  };
  ASSERT_TRUE(player->WaitUntil(watch, 300));
  EXPECT_EQ(respins, 6);
  // The last rest marked nobody, which is why the respins ended.
  EXPECT_TRUE(marked.empty());
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(VantorLundInCasinoTest, ThePlayerFindsTheChoirAsHeHasLeftIt) {
  Deal("VantorLund", "free games with everybody");
  for (const size_t hiccups : {3, 9}) {
    ASSERT_TRUE(player->WaitUntil([&] { return IsConcert() && Rests() && Marked().size() == hiccups; }, 300));
    const auto choir = Choir();
    // Copied, because the game is killed before these cells are compared.
    const Cells marked = Marked();
    player->Watch(0.4f);
    Look("hiccups of " + std::to_string(hiccups));
    Kill();
    Open("VantorLund");
    ASSERT_TRUE(player->WaitUntil([&] { return IsConcert(); }, 20));
    const auto now = Choir();  // the marked ones may be singing again already
    for (int cell = 0; cell < 15; ++cell) {
      // Marked cells are left out, since their symbols may have changed by the time the game is
      // open again.
      if (Contains(marked, cell)) continue;
      EXPECT_EQ(now[cell], choir[cell]) << cell;
    }
    Look("hiccups of " + std::to_string(hiccups) + " the next day");
  }
  // All of them, but whoever stands too far from the nine.
  ASSERT_TRUE(player->WaitUntil([&] { return IsConcert() && Marked().size() > 9; }, 60));
  player->Watch(1.5f);
  Look("nearly everybody hiccups");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(VantorLundInCasinoTest, TheConductorLeadsHisColumn) {
  Deal("VantorLund", "the conductor with a bottle");
  const auto isLit = [&] {
    const SceneObject* const spots = player->Find("BaseGame/Machine/Window/Spots");
    return std::ranges::any_of(spots->Children(), [](const auto& spot) { return spot->Active(); });
  };
  ASSERT_TRUE(player->WaitUntil(isLit, 10));
  player->Watch(0.25f);
  Look("the conductor comes into the light");
  AwaitTheEndOfTheSpin();
  std::string wilds;
  for (const auto& symbol : player->FindAll<VantorSymbol>()) {
    // Gathers the visible symbols whose names begin with W; both WB, with the bottle, and plain WW
    // must be among them.
    if (symbol->Owner().ActiveInScene() && symbol->symbolName[0] == 'W') wilds += symbol->symbolName + " ";
  }
  EXPECT_NE(wilds.find("WB"), wilds.npos) << wilds;
  EXPECT_NE(wilds.find("WW"), wilds.npos) << wilds;
  Look("the conductor with a bottle");
}

// Each lies on one of the three cells of its column.
TEST_F(VantorLundInCasinoTest, MarksOfJackpotsLieOnCells) {
  Deal("VantorLund", "mini jackpot");
  const auto marks = [&] { return player->FindAll<JackpotMark>(); };
  ASSERT_TRUE(player->WaitUntil([&] { return marks().size() == 2; }, 10));
  player->Watch(0.6f);
  Look("marks on the choir");
  // The two marks must lie in neighbouring columns.
  EXPECT_EQ(std::abs(marks()[0]->ReelNumber - marks()[1]->ReelNumber), 1);
  for (const auto* mark : marks()) {
    const auto reels = player->Find("BaseGame/Machine/Window/Reels")->Get<IndividualReelContainer>();
    // Turns column and row into the number of the cell: column 2, row 1 gives 2 * 3 + 1 = 7.
    const SceneObject& cell = reels->reels.at(mark->ReelNumber * 3 + mark->RowNumber)->Owner();
    const glm::vec3 away = mark->Owner().WorldPosition() - cell.WorldPosition();
    // The allowed distance is turned from the cell's own units into world units, so that it can be
    // compared with the distance between the two positions whatever the scale.
    const glm::vec3 size = cell.ToWorld({85, 75, 0}) - cell.WorldPosition();
    EXPECT_LT(std::abs(away.x), size.x);
    EXPECT_LT(std::abs(away.y), size.y);
  }
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

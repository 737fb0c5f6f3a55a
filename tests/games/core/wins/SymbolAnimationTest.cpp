#include "WinPresentationTest.h"
#include "games/core/reels/IndividualReelContainer.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/wins/symbols/SkeletonSymbolAnimationPlayer.h"
#include "games/core/wins/symbols/SymbolAnimationController.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"
#include "games/core/wins/symbols/SymbolSpriteSequencePlayer.h"

namespace Games::Shared {

class SymbolAnimationControllerTest : public SymbolRowTest {
 protected:
  SymbolAnimationControllerTest() { controller.reelContainer = &row; }

  TestPlayer& AddRule(int minSymbolCount) {
    auto& rule = stage.AddChild("Rule").Add<SymbolAnimationHolder>();
    auto& player = rule.Owner().Add<TestPlayer>();
    rule.applicableSymbolNames = {"A", "B", "C"};
    rule.minSymbolCount = minSymbolCount;
    rule.animationPlayer = &player;
    controller.symbolAnimations.push_back(&rule);
    return player;
  }

  SymbolAnimationController& controller = stage.Add<SymbolAnimationController>();
};

TEST_F(SymbolAnimationControllerTest, ReportsAWinWhenItsLastSymbolIsDone) {
  TestPlayer& player = AddRule(0);
  controller.Display(Win(1, {0, 2, 5}), shown);
  EXPECT_EQ(player.diary, "AC");
  EXPECT_EQ(reports, "");
  player.Finish();
  EXPECT_EQ(player.diary, "ACA/C/") << "each is put to rest";
  EXPECT_EQ(reports, "1");

  player.isQuick = true;
  controller.Display(Win(2, {0, 1}), shown);
  EXPECT_EQ(reports, "12") << "once, after all have started";
  controller.Display(Win(3, {7}), shown);
  EXPECT_EQ(reports, "123") << "nothing there can move";
}

TEST_F(SymbolAnimationControllerTest, GivesASharedSymbolToTheWinThatIsWorthMore) {
  TestPlayer& nod = AddRule(0);
  TestPlayer& dance = AddRule(3);
  const auto small = Win(1, {0, 1}), other = Win(2, {1}), great = Win(3, {0, 1, 2});
  controller.Display(small, shown);
  controller.Display(other, shown);
  EXPECT_EQ(reports, "2") << "the symbol moves for the first one already";
  controller.Display(great, shown);
  EXPECT_EQ(nod.diary, "ABA/B/");
  EXPECT_EQ(dance.diary, "ABC");
  controller.Stop(great);
  EXPECT_EQ(dance.diary, "ABCA/B/C/");
  EXPECT_EQ(reports, "21") << "what the other waited for is over; the stopped one says nothing";
  controller.Stop(great);
  controller.Stop(small);
  EXPECT_EQ(dance.diary, "ABCA/B/C/");
}

TEST_F(SymbolAnimationControllerTest, KnowsWinsByName) {
  TestPlayer& nod = AddRule(2);
  auto& rule = stage.AddChild("Rule").Add<WinNameSymbolAnimationHolder>();
  auto& bow = rule.Owner().Add<TestPlayer>();
  rule.applicableSymbolNames = {"A", "B"};
  rule.validWinNames = {"Bonus"};
  rule.animationPlayer = &bow;
  controller.symbolAnimations.push_back(&rule);
  const auto moves = [&](const char* name) {
    const auto win = Win(1, {0, 1});
    win->WinName = name;
    controller.Display(win, shown);
    controller.Stop(win);
    return std::exchange(nod.diary, "") + "|" + std::exchange(bow.diary, "");
  };
  EXPECT_EQ(moves("Bonus"), "ABA/B/|") << "the rule for more symbols counts";
  rule.priority = 3;
  EXPECT_EQ(moves("Bonus"), "|ABA/B/");
  EXPECT_EQ(moves("Bells"), "ABA/B/|");
}

class SymbolAnimationOnReelsTest : public ReelArea {};

// Where every cell is a reel of its own, a win still names column and row.
TEST_F(SymbolAnimationOnReelsTest, MovesTheWinningCellsOfAGrid) {
  SceneObject& object = stage.AddChild("Grid", false);
  auto& grid = object.Add<IndividualReelContainer>();
  grid.rowCount = grid.columnCount = 2;
  grid.symbolPool = &pool;
  for (int cell = 0; cell < 4; ++cell) grid.reels.push_back(&AddReel(cell));
  object.SetActive(true);
  Frames(1);
  grid.Initialize(1, {strip, strip, strip, strip}, {}, {0, 1, 2, 3});  // A C over B D

  auto& controller = stage.Add<SymbolAnimationController>();
  controller.reelContainer = &grid;
  auto& rule = stage.AddChild("Rule").Add<SymbolAnimationHolder>();
  auto& player = rule.Owner().Add<TestPlayer>();
  rule.applicableSymbolNames = strip;
  rule.animationPlayer = &player;
  controller.symbolAnimations = {&rule};
  const auto win = MakeCounted<IWinData>();
  win->SymbolLocations = {{0, 0}, {1, 0}, {1, 1}, {0, 2}, {2, 0}, {-1, 0}};
  controller.Display(win, {});
  EXPECT_EQ(player.diary, "ACD");
}

// Players

static const Bundle& Clips() {
  static const Bundle clips(
      "clips",
      {{"Win.clip.json", R"({ "tracks": { ".": { "scale": [ [0, [1, 1, 1]], [1, [2, 2, 1]], [2, [1, 1, 1]] ] } } })"},
       {"Loop.clip.json", R"({ "loops": true, "tracks": { ".": { "scale": [ [0, [1, 1, 1]], [1, [2, 2, 1]] ] } } })"}});
  return clips;
}

TEST_F(SymbolAnimationTest, PlaysAClipAndGlidesBackWhenStopped) {
  Symbol& symbol = AddSymbol("A");
  symbol.Owner().Add<ClipPlayer>().Add(Clips().Get<Clip>("Win"));
  SceneObject& object = symbol.Owner();
  auto& player = stage.Add<SymbolAnimationPlayer>();
  player.symbolAnimation = Clips().Get<Clip>("Win");
  player.applyAnimationOffset = true;
  player.symbolAnimationOffset = 5;
  player.PerformAnimation(symbol, Done());
  EXPECT_EQ(object.localPosition.z, -5);
  Frames(60);
  EXPECT_NEAR(object.localScale.x, 2, 0.05f);
  EXPECT_EQ(done, "");
  Frames(62);
  EXPECT_EQ(done, "A");
  player.StopAnimation(symbol);
  EXPECT_EQ(object.localPosition.z, 0);

  player.PerformAnimation(symbol, Done());
  Frames(60);
  player.StopAnimation(symbol);
  EXPECT_EQ(object.localScale.x, 1) << "it rests at the end of the clip";
  player.settleDuration = 0.2f;
  player.PerformAnimation(symbol, Done());
  Frames(60);
  player.StopAnimation(symbol);
  for (float before = 2.05f; before > 1; before = object.localScale.x) {
    ASSERT_NEAR(object.localScale.x, before, 0.15f);
    Frames(1);
    ASSERT_LT(object.localScale.x, before);
  }
  Frames(120);
  EXPECT_EQ(done, "A") << "whoever waited for a stopped symbol is forgotten";

  player.PerformAnimation(symbol, Done());
  Frames(60);
  player.StopAnimation(symbol);
  stage.SetActive(false);
  EXPECT_EQ(object.localScale.x, 1) << "nobody sees it glide, and it must not stay half-way";
}

TEST_F(SymbolAnimationTest, WhatLoopsNeverEndsAndMayMoveInStep) {
  const auto clip = Clips().Get<Clip>("Loop");
  auto& player = stage.Add<SyncedSymbolAnimationPlayer>();
  player.symbolAnimation = clip;
  Symbol &first = AddSymbol("A"), &second = AddSymbol("B"), &still = AddSymbol("C");
  for (Symbol* symbol : {&first, &second}) symbol->Owner().Add<ClipPlayer>().Add(clip);
  player.PerformAnimation(first, Done());
  Frames(24);
  player.PerformAnimation(second, Done());
  EXPECT_GT(second.Owner().localScale.x, 1.3f);
  Frames(300);
  EXPECT_EQ(second.Owner().localScale, first.Owner().localScale);
  EXPECT_EQ(done, "");
  player.PerformAnimation(still, Done());
  EXPECT_EQ(done, "C") << "it has no clip to play";
}

TEST_F(SymbolAnimationTest, PlaysFlipBooksByACommonClock) {
  Sprite pictures[4], rest;
  auto& book = stage.Add<SpriteSequence>();
  book.frameRate = 2;
  for (Sprite& picture : pictures) book.sprites.push_back(&picture);
  const auto add = [&](const char* name) -> Symbol& {
    Symbol& symbol = AddSymbol(name);
    symbol.Owner().Add<SpriteRenderer>();
    symbol.Owner().Add<SpriteSequencePlayer>().spriteSequences = {&book};
    return symbol;
  };
  const auto shown = [](Symbol& symbol) { return symbol.Get<SpriteRenderer>()->sprite; };
  Symbol &first = add("A"), &second = add("B");
  auto& player = stage.Add<SyncedSymbolSpriteSequencePlayer>();
  player.spriteSequence = &book;
  player.resetSprite = &rest;
  player.PerformAnimation(first, Done());
  Frames(60);
  player.PerformAnimation(second, Done());
  EXPECT_EQ(shown(second), Ref<Sprite>(&pictures[2]));
  EXPECT_EQ(shown(second), shown(first));
  player.StopAnimation(second);
  EXPECT_EQ(shown(second), Ref<Sprite>(&rest));
  Frames(70);
  EXPECT_EQ(done, "A");
}

TEST_F(SymbolAnimationTest, BringsTheFiguresOfASymbolToLife) {
  Symbol& symbol = AddSymbol("A");
  const auto add = [&](const char* name) -> Skeleton& {
    auto& skeleton = symbol.Owner().AddChild(name).Add<Skeleton>();
    skeleton.animations = {Clips().Get<Clip>("Win")};
    return skeleton;
  };
  SceneObject &base = add("Base").Owner(), &glow = add("Glow").Owner();
  auto& player = stage.AddChild("Player").Add<SkeletonSymbolAnimationPlayer>();
  player.animationStateName = "Win";
  player.animationObjectName = "Glow";
  player.resetMode = SkeletonSymbolAnimationPlayer::ResetMode::FirstFrame;
  player.PerformAnimation(symbol, Done());
  Frames(60);
  EXPECT_GT(glow.localScale.x, 1.9f);
  EXPECT_EQ(base.localScale.x, 1);
  player.StopAnimation(symbol);
  EXPECT_EQ(glow.localScale.x, 1);
  Frames(120);
  EXPECT_EQ(done, "");
  player.animationObjectName = "";
  player.PerformAnimation(symbol, Done());
  Frames(110);
  EXPECT_EQ(done, "");
  Frames(20);
  EXPECT_EQ(done, "A") << "once, for both of its figures";
  player.PerformAnimation(symbol, Done());
  Frames(10);
  player.PerformAnimation(symbol, Done());
  Frames(60);
  EXPECT_GT(glow.localScale.x, 1.9f) << "it begins again";
  EXPECT_EQ(done, "A");
  Frames(70);
  EXPECT_EQ(done, "AAA") << "and everybody hears of the end";
  player.animationStateName = "unknown";
  player.PerformAnimation(symbol, Done());
  EXPECT_EQ(done, "AAAA");
  player.animationStateName = "Win";
  player.PerformAnimation(symbol, Done());
  Frames(10);
  symbol.Owner().SetActive(false);
  Frames(2);
  EXPECT_EQ(done, "AAAAA") << "what is hidden midway is over";
  symbol.Owner().SetActive(true);
  player.Owner().SetActive(false);
  player.PerformAnimation(symbol, Done());
  EXPECT_EQ(done, "AAAAAA") << "nobody waits for a player that is switched off";
}

}  // namespace Games::Shared

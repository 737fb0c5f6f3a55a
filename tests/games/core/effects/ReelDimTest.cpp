/*
 * Checks steps that darken the symbols which did not win, by a dark child, by colour or by an
 * overlay, and that undo it on cleanup. The fixture prepares the symbols and a source of wins; a
 * test adds its step, calls Begin and then performs the step. What is seen on the first reel is
 * written as letters, small for dark and capital for bright, so one short text covers the whole
 * reel.
 */
#include "games/core/conditions/ConditionalBase.h"
#include "games/core/effects/ReelDimDelays.h"
#include "games/core/reels/SpinningReels.h"

namespace Games::Shared {

namespace {

class ReelDimTest : public SpinningReels {
 protected:
  ReelDimTest() {
    // The symbols get their colour and their hidden dark part here, before a test calls Begin.
    for (const std::string& name : strip) {
      symbols.Child(name)->Add<SpriteRenderer>().color = {1, 0, 0, 1};
      symbols.Child(name)->AddChild("Dark", false);
    }
  }

  template <class T>
  T& Add() {
    T& step = parts.Add<T>();
    step.reelContainer = &reels;
    step.winsForwarder = &wins;
    // C stays bright even when it does not win, which is why it is a capital in all the expected
    // texts.
    step.symbolsToIgnore = {"C"};
    return step;
  }
  void Win(const std::vector<SymbolLocation>& places) {
    const auto win = MakeCounted<IWinData>();
    win->SymbolLocations = places;
    wins.ForwardWins({win});
  }
  // The first reel, from the top: a capital letter is bright.
  template <class IsDark>
  std::string Look(IsDark isDark) {
    std::string look;
    for (const auto& symbol : ReelAt(0).DisplayingSymbols()) {
      const char name = symbol->symbolName[0];
      look += isDark(*symbol) ? static_cast<char>(std::tolower(name)) : name;
    }
    return look;
  }
  std::string Colors() {
    // Red starts at 1, so any lower value means that the symbol was darkened.
    return Look([](const Symbol& symbol) { return symbol.Get<SpriteRenderer>()->color.r < 1; });
  }

  WinsForwarder& wins = stage.Add<WinsForwarder>();
};

}  // namespace

TEST_F(ReelDimTest, DarkensWhatDoesNotWin) {
  auto& parted = Add<SymbolDimDelay>();
  parted.dimmerName = "Dark";
  auto& colored = Add<ReelSpriteDimDelay>();
  Begin();
  const auto parts = [&] { return Look([](const Symbol& symbol) { return symbol.Owner().Child("Dark")->Active(); }); };
  // Both ways of darkening go through the same checks; the casts give the list one common element
  // type.
  for (ReelDimDelayBase* const step :
       {static_cast<ReelDimDelayBase*>(&parted), static_cast<ReelDimDelayBase*>(&colored)}) {
    Win({});
    step->PerformDelayAction({});
    EXPECT_EQ(step == &parted ? parts() : Colors(), "abC");
    step->Cleanup();
    // Row 1 of reel 0 is B. The place on reel 1 must not brighten A, although A is in row 0 of the
    // first reel.
    Win({{0, 1}, {1, 0}});
    step->PerformDelayAction({});
    EXPECT_EQ(step == &parted ? parts() : Colors(), "aBC");
    // The wins change before the cleanup, which must still brighten what was darkened for the
    // former ones.
    Win({{0, 0}});
    step->Cleanup();
    EXPECT_EQ(step == &parted ? parts() : Colors(), "ABC");
  }
}

TEST_F(ReelDimTest, FadesToTheSameBrightness) {
  auto& step = Add<ReelSpriteDimDelay>();
  step.dimDuration = 0.5f;
  Begin();
  auto& bright = *ReelAt(0).GetSymbol(0)->Get<SpriteRenderer>();
  auto& dark = *ReelAt(0).GetSymbol(1)->Get<SpriteRenderer>();
  // Already darker than the target, with a transparency of its own that has to survive.
  dark.color = {0.2f, 0.1f, 0, 0.4f};
  bool isOver = false;
  step.PerformDelayAction({&step, [&](IDelayElement&) { isOver = true; }});
  Frames(15);
  // Fifteen frames are about half of the 0.5 seconds, and half-way from 1 to 0.5 is 0.75.
  EXPECT_NEAR(bright.color.r, 0.75f, 0.03f);
  EXPECT_FALSE(isOver);
  Frames(20);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(bright.color, (Color{0.5f, 0, 0, 1}));
  // The strongest channel is brought to 0.5: 0.2 and 0.1 are multiplied by 2.5, and alpha keeps
  // its 0.4. A darker symbol is thus raised to the common brightness.
  EXPECT_EQ(dark.color, (Color{0.5f, 0.25f, 0, 0.4f}));
  step.PerformDelayAction({});
  EXPECT_EQ(bright.color.r, 0.5f) << "what is dark does not light up to darken once more";
  step.Cleanup();
  // The step was performed twice, yet the colour from before the first time returns, not the
  // dimmed one.
  EXPECT_EQ(dark.color, (Color{0.2f, 0.1f, 0, 0.4f}));
  step.PerformDelayAction({});
  step.InterruptReset(false);  // half-way it jumps to the end
  EXPECT_EQ(bright.color.r, 0.5f);
  step.Cleanup();
  // With its object inactive the step reports its end within the call, before another frame runs.
  parts.SetActive(false);
  isOver = false;
  step.PerformDelayAction({&step, [&](IDelayElement&) { isOver = true; }});
  EXPECT_TRUE(isOver) << "nobody waits for what takes no time";
}

TEST_F(ReelDimTest, LaysSomethingOverTheRowsOfSomeReels) {
  auto& step = Add<ReelDimDelay>();
  for (int reel = 0; reel < 2; ++reel) {
    auto& settings = stage.AddChild("Settings").Add<ReelDimSettings>();
    for (int row = 0; row < 3; ++row) settings.dimmers.push_back(&settings.Owner().AddChild("Dimmer", false));
    step.dimSettings.push_back(&settings);
  }
  auto& never = stage.Add<ConditionalBase>();
  // This condition does not pass, so the second reel keeps its overlays hidden.
  step.dimSettings[1]->dimCondition = &never;
  Begin();
  const auto look = [&] {
    std::string shown;
    for (const auto& settings : step.dimSettings) {
      for (const auto& dimmer : settings->dimmers) shown += dimmer->Active() ? 'x' : '.';
    }
    return shown;
  };
  step.PerformDelayAction({});
  // The first three marks are the rows of the first reel: A and B are covered and C is not.
  EXPECT_EQ(look(), "xx....");  // C is never darkened
  step.Cleanup();
  EXPECT_EQ(look(), "......");
}

TEST_F(ReelDimTest, DarkensSymbolsOfACanvas) {
  for (const std::string& name : strip) symbols.Child(name)->Add<Image>().color = {1, 0, 0, 1};
  auto& step = Add<ReelGraphicDimDelay>();
  Begin();
  // Reads the image and not the sprite, which the symbols also carry from the fixture.
  const auto look = [&] { return Look([](const Symbol& symbol) { return symbol.Get<Image>()->color.r < 1; }); };
  Win({{0, 1}});
  step.PerformDelayAction({});
  EXPECT_EQ(look(), "aBC");
  step.Cleanup();
  EXPECT_EQ(look(), "ABC");
}

}  // namespace Games::Shared

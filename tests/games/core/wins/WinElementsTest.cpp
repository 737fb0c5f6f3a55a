/*
 * Checks elements that take part in showing a win: they flash, wait, hand the win on, perform
 * steps, swap, frame or rest its symbols, or write the bet. Most tests call Display and Stop
 * directly with win 1, which lies on reels 0 and 1, and then look at what a lamp, a test step or
 * an object on the stage has done, and at the wins reported through shown. Several cases make sure
 * that an element with nothing to show still reports, so that the presentation can go on.
 */
#include "WinPresentationTest.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/steps/StepTest.h"
#include "games/core/wins/Chiclets.h"
#include "games/core/wins/CustomWinBox.h"
#include "games/core/wins/WinCycleSteps.h"
#include "games/core/wins/elements/PresentationElements.h"
#include "games/core/wins/elements/SymbolElements.h"
#include "games/core/wins/elements/WinCycleFlashElement.h"
#include "games/core/wins/modifiers/WinFilters.h"
#include "games/core/wins/symbols/SymbolPlayers.h"

namespace Games::Shared {

class WinElementsTest : public SymbolRowTest {
 protected:
  // Both diaries are static and outlast a test, so each one starts by clearing them.
  WinElementsTest() { Lamp::diary = TestStep::diary = ""; }

  TestStep& Step(const char* name) { return stage.AddChild(name).Add<TestStep>(); }
  // What the lamp has done for the only win, and a full stop for each report.
  std::string Diary() { return std::exchange(Lamp::diary, "") + std::exchange(reports, ""); }

  Lamp& lamp = stage.AddChild("Lamp").Add<Lamp>();
  const Counted<IWinData> win = Win(1, {0, 1});
};

TEST_F(WinElementsTest, FlashesAsOftenAsItIsTold) {
  auto& flash = stage.Add<WinCycleFlashElement>();
  flash.elementsToFlash = {&lamp};
  flash.Display(win, shown);
  // Diary puts the lamp's entries before the reports, whatever the order of events. Here the first
  // 1 is the lamp and the second the report.
  EXPECT_EQ(Diary(), "11") << "nobody has to wait for a win that flashes on and on";
  // The lamp changes about every half second, so each stretch of 35 frames holds one change.
  Frames(35);
  EXPECT_EQ(Diary(), "1/");
  Frames(35);
  EXPECT_EQ(Diary(), "1");
  flash.Stop(win);
  EXPECT_EQ(Diary(), "1/");
  Frames(100);
  EXPECT_EQ(Diary(), "");

  flash.numberOfCyclesBeforeCallback = 2;
  flash.displayAfterIterationsReached = false;
  flash.Display(win, shown);
  Frames(45);
  EXPECT_EQ(Diary(), "11/");
  Frames(200);
  // The lamp is lit a second time and goes out again, and the last 1 is the report. With
  // displayAfterIterationsReached off, it stays dark for the rest of the 200 frames.
  EXPECT_EQ(Diary(), "11/1") << "the second time it reports, and stays hidden";
}

// A lamp may end the win that it is shown for, while it is being shown.
TEST_F(WinElementsTest, AFlashCanEndAtAnyMoment) {
  struct Hasty : Component, virtual IWinCyclePresentationElement {
    // Stop is called from inside Display, while the flash is still busy showing its elements. It
    // has to stop this one once and not show it again, or the 200 frames would add more stops.
    void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback&) override { flash->Stop(win); }
    void Stop(const Counted<IWinData>&) override { ++stops; }
    Ref<WinCycleFlashElement> flash;
    int stops = 0;
  };
  auto& flash = stage.Add<WinCycleFlashElement>();
  auto& hasty = stage.Add<Hasty>();
  hasty.flash = &flash;
  flash.elementsToFlash = {&hasty};
  flash.Display(win, shown);
  Frames(200);
  EXPECT_EQ(hasty.stops, 1);
}

// Who leaves something out by hiding it does not mean to stop the game there.
TEST_F(WinElementsTest, WhatIsHiddenHoldsNothingUp) {
  SceneObject& hidden = stage.AddChild("Hidden", false);
  auto& hold = hidden.Add<WaitTimePresentationElement>();
  // A minute is far longer than the test runs, so the report can only come from Display itself.
  hold.presentationTime = 60;
  auto& flash = hidden.Add<WinCycleFlashElement>();
  flash.numberOfCyclesBeforeCallback = 60;
  for (IWinCyclePresentationElement* element : std::initializer_list<IWinCyclePresentationElement*>{&hold, &flash}) {
    element->Display(win, shown);
    EXPECT_EQ(Diary(), "1");
  }
  auto& pause = hidden.Add<SymbolTimedDelay>();
  pause.waitTime = 60;
  pause.PerformAnimation(*row.cells[0].symbol, Done());
  EXPECT_EQ(done, "A");
  auto& wins = hidden.Add<AllWinsStep>();
  wins.presentationElements = {&lamp};
  wins.UpdateWinsList({win});
  wins.PerformDelayAction({&stage, [this](IDelayElement&) { reports += "."; }});
  EXPECT_EQ(Diary(), ".");
}

TEST_F(WinElementsTest, HandsWinsOnToOthers) {
  struct Switch : ConditionalBase {};
  auto& condition = stage.Add<Switch>();
  auto& conditional = stage.Add<ConditionalPresentationElement>();
  conditional.condition = &condition;
  conditional.presentationElement = &lamp;
  conditional.Display(win, shown);
  EXPECT_EQ(Diary(), "1") << "it reports, and shows nothing";
  condition.SetPasses(true);
  // From here the same 1 means two things: after Display it is the lamp's entry, as a lamp that
  // isn't quick holds its report back, and after Finish it is the report.
  lamp.isQuick = false;
  conditional.Display(win, shown);
  EXPECT_EQ(Diary(), "1") << "it shows the win";
  lamp.Finish();
  EXPECT_EQ(Diary(), "1") << "it reports";

  auto& other = stage.Add<StaticPresentationElement>();
  other.staticObjectName = "FarLamp";
  other.Display(win, shown);
  EXPECT_EQ(Diary(), "1") << "there is no such lamp";
  StaticObjectManager::AddObject(lamp.Owner(), "FarLamp");
  lamp.isQuick = true;
  other.Display(win, shown);
  other.Stop(win);
  EXPECT_EQ(Diary(), "11/1");
  // The names are kept through static calls and not by the stage, so the lamp is taken out again
  // before it goes with the test.
  StaticObjectManager::RemoveObject(lamp.Owner(), "FarLamp");
}

TEST_F(WinElementsTest, PerformsStepsForItsWins) {
  auto& element = stage.Add<WinCycleDelayElement>();
  auto& filter = stage.Add<WinSymbolCountFilter>();
  element.displayDelay = &Step("A");
  element.stopDelay = &Step("B");
  element.winsFilter = &filter;
  element.Display(win, shown);
  EXPECT_EQ(reports, "");
  dynamic_cast<TestStep&>(*element.displayDelay).Finish();
  element.Stop(win);
  EXPECT_EQ(reports, "1");
  // First A, then A/ and B: the stop interrupts the display step even though that has finished,
  // and then performs the stop step.
  EXPECT_EQ(std::exchange(TestStep::diary, ""), "AA/B");
  // The win has two symbols, so it no longer passes. It is reported at once, and the diary read
  // further down shows that neither A nor B is performed for it.
  filter.winSymbolCount = 3;
  element.Display(win, shown);
  element.Stop(win);
  EXPECT_EQ(reports, "11");

  auto& light = stage.Add<PerReelElement>();
  light.associatedReel = 1;
  light.introDelay = &Step("I");
  light.outroDelay = &Step("O");
  // The first of the three misses reel 1. The other two share it, yet the intro is performed once
  // for both, and two stops give a single outro.
  for (const auto& each : {Win(2, {0, 2}), win, Win(3, {1, 2})}) light.Display(each, shown);
  light.Stop(win);
  light.Stop(win);
  EXPECT_EQ(std::exchange(TestStep::diary, ""), "IO") << "once for all wins on its reel";

  auto& wait = stage.Add<WaitTimePresentationElement>();
  wait.presentationTime = 0.5f;
  wait.Display(Win(4, {}), shown);
  Frames(20);
  EXPECT_EQ(reports, "11");
  Frames(20);
  EXPECT_EQ(reports, "114");
}

class WinElementsOnReelsTest : public ReelArea {};

TEST_F(WinElementsOnReelsTest, SwapsTheSymbolsOfAWinWhileItIsShown) {
  struct Window : Component, virtual IDataReceived<SymbolNames> {};
  SceneObject& object = stage.AddChild("Reels", false);
  auto& container = object.Add<ReelContainer>();
  container.reels = {&AddReel(0)};
  container.symbolPool = &pool;
  object.SetActive(true);
  container.Initialize(3, {strip}, {}, {0});
  auto& element = stage.AddChild("Swap", false).Add<SwapSymbolElement>();
  auto &during = stage.Add<Window>(), &after = stage.AddChild("After").Add<Window>();
  element.reelContainer = &container;
  element.showSymbolWindowForwarder = &during;
  element.hideSymbolWindowForwarder = &after;
  // The element wakes up only now that both forwarders are set, and the names sent later reach it
  // through them.
  element.Owner().SetActive(true);
  const auto win = MakeCounted<IWinData>();
  // In a window of one reel and three rows only reel 0, row 1 exists. The other two locations have
  // to be passed over.
  win->SymbolLocations = {{0, 1}, {0, 7}, {4, 0}};
  element.Display(win, {});
  EXPECT_EQ(container.SymbolWindow(), (SymbolNames{{"A", "B", "C"}})) << "nothing has said which ones";
  during.DataReceived({{"F", "F", "F"}});
  after.DataReceived({{"A", "B", "C"}});
  element.Display(win, {});
  EXPECT_EQ(container.SymbolWindow(), (SymbolNames{{"A", "F", "C"}}));
  element.Stop(win);
  EXPECT_EQ(container.SymbolWindow(), (SymbolNames{{"A", "B", "C"}}));
}

TEST_F(WinElementsTest, WritesTheBetOnTheChiclets) {
  auto& bet = stage.Add<TestBet>();
  auto& stops = stage.Add<BetStopsForwarder>();
  auto& label = stage.Add<Label>();
  auto& texts = stage.Add<ChicletTextController>();
  texts.betInfoForwarder = &bet;
  texts.betStopsForwarder = &stops;
  texts.chicletDisplays = {&label};
  Frames(1);
  stops.BetStopsReceived({1, 2, 5, 1000, 25'000'000});
  EXPECT_EQ(label.text, "");
  IBetInfo info;
  // Stops count from 0, so stop 3 is the fourth amount, 1000. The format is applied anew with each
  // bet info, which is why the changes below show at the next call.
  const auto textAt = [&](int stop) {
    info.CurrentBetStop = stop;
    bet.ForwardBetInfo(info);
    return label.text;
  };
  EXPECT_EQ(textAt(3), "1000");
  texts.textFormat.useCommas = true;
  EXPECT_EQ(textAt(3), "1,000");
  EXPECT_EQ(textAt(9), "1,000") << "a stop that nobody knows changes nothing";
  texts.textFormat.abbreviatedDigits = 4;
  texts.textFormat.useShortAbbreviation = true;
  texts.textFormat.parameterizedDisplay = "BET {0}";
  EXPECT_EQ(textAt(4), "BET 25M");

  auto& chiclets = stage.Add<ChicletContainer>();
  chiclets.chiclets = {nullptr, &stage.AddChild("Chiclet", false)};
  win->WinType = WinType::LineWin;
  chiclets.Display(win, shown);
  EXPECT_TRUE(stage.Child("Chiclet")->Active());
  chiclets.Stop(win);
  EXPECT_FALSE(stage.Child("Chiclet")->Active());
}

TEST_F(WinElementsTest, FramesSymbolsWithWhatTheyBringAlong) {
  auto& container = stage.Add<CustomWinBoxContainer>();
  container.reelHeight = 1;
  container.reelContainer = &row;
  for (int i = 0; i < 3; ++i) container.winBoxes.push_back(&stage.AddChild("Box", false).Add<LineRenderer>());
  // The symbol on reel 1 brings a frame below its owner, and that takes the place of box 1: its
  // steps S and H are performed, and the box stays dark.
  auto& own = row.cells[1].symbol->Owner().AddChild("Frame").Add<CustomWinBox>();
  own.showDelay = &Step("S");
  own.hideDelay = &Step("H");
  container.Display(win, shown);
  EXPECT_TRUE(container.winBoxes[0]->Owner().Active());
  EXPECT_FALSE(container.winBoxes[1]->Owner().Active());
  container.Stop(win);
  EXPECT_FALSE(container.winBoxes[0]->Owner().Active());
  EXPECT_EQ(TestStep::diary, "SH");
}

TEST_F(WinElementsTest, PutsSymbolsToRestWhenTheirWinIsOver) {
  auto& element = stage.Add<ResetWinSymbolsElement>();
  element.reelContainer = &row;
  std::vector<TestPlayer*> players;
  // Both holders name A. The first that fits a symbol gets it, so the second rests only B, and C
  // isn't part of the win.
  for (const std::vector<std::string>& names : {std::vector<std::string>{"A"}, {"A", "B", "C"}}) {
    auto& holder = stage.AddChild("Rest").Add<SymbolAnimationHolder>();
    players.push_back(&holder.Owner().Add<TestPlayer>());
    holder.applicableSymbolNames = names;
    holder.animationPlayer = players.back();
    element.defaultSprites.push_back(&holder);
  }
  element.Display(win, shown);
  EXPECT_EQ(Diary() + players[0]->diary + players[1]->diary, "1") << "nobody waits for it";
  element.Stop(win);
  EXPECT_EQ(players[0]->diary + " " + players[1]->diary, "A/ B/");
}

}  // namespace Games::Shared

#pragma once

#include "WorldTest.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/reels/IReelContainer.h"
#include "games/core/reels/symbols/Symbol.h"
#include "games/core/wins/WinCyclePresentation.h"
#include "games/core/wins/symbols/ISymbolAnimationPlayer.h"

namespace Games::Shared {

// Writes down which symbols it moves ("A") and puts to rest ("A/"). They are done when the test says so.
struct TestPlayer : Component, virtual ISymbolAnimationPlayer {
  void PerformAnimation(Symbol& symbol, const SymbolAnimationCallback& complete) override {
    diary += symbol.symbolName;
    moving.emplace_back(&symbol, complete);
    // The entry is in the list by now, so a quick player calls back before this method returns.
    if (isQuick) Finish();
  }
  // The stopped symbol stays in the list, so a later Finish still reports it.
  void StopAnimation(Symbol& symbol) override { diary += symbol.symbolName + "/"; }
  void Finish() {
    // The list is emptied before the first callback runs, so one that starts another animation
    // adds to a new list and not to the one being walked.
    for (const auto& [symbol, complete] : std::exchange(moving, {})) complete(*this, *symbol);
  }

  bool isQuick = false;
  std::vector<std::pair<Ref<Symbol>, SymbolAnimationCallback>> moving;
  std::string diary;
};

// A window of one row.
struct Cell : Object, virtual IReel {
  Ref<Symbol> symbol;

  Ref<Symbol> GetSymbol(int) const override { return symbol; }
  int ReelHeight() const override { return 1; }
  int ReelIndex() const override { return 0; }
  std::vector<Ref<Symbol>> DisplayingSymbols() const override { return {symbol}; }
  ReelState State() const override { return ReelState::Stopped; }
  bool IsSpinning() const override { return false; }
  std::vector<Ref<Symbol>> DisplayingSymbolsWithHalfStops() const override { return {}; }
  void SnapSymbolWindow(const std::vector<std::string>&, int) override {}
};
struct Row : Object, virtual IReelContainer {
  Cell cells[3];

  int ReelCount() const override { return 3; }
  Ref<IReel> Reel(int reelIndex) const override {
    // The const method has to hand out a changeable reel, hence the cast. Index 3 and above gives
    // null.
    return reelIndex < 3 ? const_cast<Cell*>(&cells[reelIndex]) : nullptr;
  }
  std::vector<std::vector<Ref<Symbol>>> DisplayingSymbols() const override {
    return {cells[0].DisplayingSymbols(), cells[1].DisplayingSymbols(), cells[2].DisplayingSymbols()};
  }
  // Reads through the symbol of each cell, so the three must be set before.
  SymbolNames SymbolWindow() const override {
    SymbolNames names;
    for (const Cell& cell : cells) names.push_back({cell.symbol->symbolName});
    return names;
  }
  ReelState State() const override { return ReelState::Stopped; }
};

class SymbolAnimationTest : public WorldTest {
 protected:
  Symbol& AddSymbol(const std::string& name) {
    auto& symbol = stage.AddChild(name).Add<Symbol>();
    symbol.symbolName = name;
    return symbol;
  }
  SymbolAnimationCallback Done() {
    return {&stage, [this](ISymbolAnimationPlayer&, Symbol& symbol) { done += symbol.symbolName; }};
  }

  std::string done;
};

// With the symbols A, B and C on three reels.
class SymbolRowTest : public SymbolAnimationTest {
 protected:
  SymbolRowTest() {
    for (int reel = 0; reel < 3; ++reel) {
      row.cells[reel].symbol = &AddSymbol(std::string(1, static_cast<char>('A' + reel)));
    }
  }

  // A win on these reels.
  static Counted<IWinData> Win(int name, const std::vector<int>& reels) {
    const auto win = MakeCounted<IWinData>();
    win->WinIndex = name;
    // Win(7, {0, 2}) gets the index 7 and the places (0, 0) and (2, 0), as a reel here has no row
    // but 0.
    for (const int reel : reels) win->SymbolLocations.push_back({reel, 0});
    return win;
  }

  Row row;
  std::string reports;
  const WinCyclePresentationCallback shown{&stage, [this](IWinCyclePresentationElement&, const Counted<IWinData>& win) {
                                             reports += std::to_string(win->WinIndex);
                                           }};
};

// Tells a bet when the test says so.
struct TestBet : Component, virtual IBetInfoForwarder {
  void ForwardParsedData(const IBetInfo& bet) override { ForwardBetInfo(bet); }
};

// Writes down which wins it shows ("1") and stops ("1/"). The shown ones are done when the test says so.
class Lamp : public Component, public virtual IWinCyclePresentationElement {
 public:
  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override {
    diary += std::to_string(win->WinIndex);
    // The diary has the win by now, but it is not put among the waiting ones, so Finish will not
    // report it.
    if (isBroken) throw std::runtime_error("broken");
    waiting.emplace_back(win, complete);
    if (isQuick) Finish();
  }
  void Stop(const Counted<IWinData>& win) override {
    diary += std::to_string(win->WinIndex) + "/";
    // This reports whatever is waiting, not just the win being stopped.
    if (reportsInStop) Finish();
  }
  void Finish() {
    for (const auto& [win, complete] : std::exchange(waiting, {})) complete(*this, win);
  }

  bool isQuick = true;
  bool isBroken = false;
  bool reportsInStop = false;
  std::vector<std::pair<Counted<IWinData>, WinCyclePresentationCallback>> waiting;
  // Shared by the lamps, so it shows the order between them. It outlives a test, so whoever reads
  // it has to clear it first.
  static inline std::string diary;
};

}  // namespace Games::Shared

#pragma once

#include "Chip.h"
#include "games/bonuses/overlays/OutOfTheWay.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/wins/WinCyclePresentation.h"

// Chips make room for what the player wants to see on the reels. Where the reels or their wins are not named, it is
// about those of the scene.
namespace Games::Shared {

// What happens to one chip, says the subclass.
class ChipsOutOfTheWay : public OutOfTheWay, public virtual ICleanup {
 public:
  void Cleanup() override;

 protected:
  void OnStarted() override;
  Routine DelayForTime() override;
  std::vector<Ref<IReelContainer>> Areas() const override;
  float Move(Symbol& symbol, const SymbolLocation& location) override;
  virtual void MoveChip(Match3OverlayChip& chip, const SymbolLocation& location, const DelayCallback& done) = 0;
  // The chips' own wins stay beneath them.
  bool Counts(const IWinData& win) const override { return !IsOverlayWin(win); }
  static bool IsOverlayWin(const IWinData& win) {
    return win.WinName == "OverlayWin" && win.WinType == WinType::OverlayWin;
  }

  static Ref<Match3OverlayChip> ChipOn(const Ref<Symbol>& symbol);
  void ForChips(const std::function<void(Match3OverlayChip&, const SymbolLocation&)>& what) const;

 private:
  void ObjectAddedHandler(const std::string& name, SceneObject& object);
  void ChipMoved(IDelayElement&) { --moving; }

  int moving = 0;
};

// Chips on a win shrink. While their own win is shown they are large.
class DelayedShrinkOverlayChips : public ChipsOutOfTheWay, public virtual IWinCyclePresentationElement {
 public:
  DelayedShrinkOverlayChips() { waitForAnimation = false; }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

 protected:
  void MoveChip(Match3OverlayChip& chip, const SymbolLocation& location, const DelayCallback& done) override;
};

// All chips shrink as soon as the reels have stopped.
class ShrinkOverlayChipOnReelStop : public ChipsOutOfTheWay {
 public:
  ShrinkOverlayChipOnReelStop() { waitForAnimation = false; }

 protected:
  void MoveChip(Match3OverlayChip& chip, const SymbolLocation&, const DelayCallback& done) override {
    chip.ShrinkChip(done);
  }
};

// Chips fade on some reels, on king stacks or wins, or come back there.
class DelayedFadeMatch3Orbs : public ChipsOutOfTheWay {
 public:
  enum class FadeType { FadeIn, FadeOut };

  void Describe(Fields& fields) override;

  FadeType fadeType = FadeType::FadeIn;

 protected:
  void Rest() override;
  void MoveChip(Match3OverlayChip& chip, const SymbolLocation&, const DelayCallback& done) override {
    Fade(chip, done, false);
  }

 private:
  void Fade(Match3OverlayChip& chip, const DelayCallback& done, bool snap) const;
};

}  // namespace Games::Shared

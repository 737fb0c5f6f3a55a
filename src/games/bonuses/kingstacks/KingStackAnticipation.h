#pragma once

#include "KingStackController.h"
#include "MysteryKingStacks.h"
#include "games/core/anticipation/AnticipationController.h"
#include "games/core/anticipation/legacy/AnticipationIncreaseSpinTime.h"
#include "games/core/anticipation/patterns/AnticipationPatternBase.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// Where the stacked reels have to be.
enum class EvalType { LeftToRight, Adjacent, Scatter };

// Enough reels full of one of the winning symbols.
class KingStackAnticipationPattern : public AnticipationPatternBase {
 public:
  void Describe(Fields& fields) override;

  EvalType evalType = EvalType::LeftToRight;
  Ref<KingStackController> kingStackController;

 protected:
  std::unique_ptr<AnticipationPatternLogicBase> GenerateNewInstance() const override;
};

class KingStackAnticipationPatternLogic : public AnticipationPatternLogicBase {
 public:
  explicit KingStackAnticipationPatternLogic(const KingStackAnticipationPattern& pattern)
      : AnticipationPatternLogicBase(pattern), stackPattern(pattern) {}

 protected:
  void UpdateAnticipationData() override;
  // Whether the reel counts, or may still, given those that do by themselves.
  virtual bool ValidForLeftToRight(int reel) const;
  virtual bool ValidForAdjacent(int reel) const;
  virtual bool ValidForScatter(int reel) const;

 private:
  bool IsStacked(int reel) const;

  const KingStackAnticipationPattern& stackPattern;
  std::vector<bool> validReels;
  int scatterHitCount = 0;
  int reelsStillSpinning = 0;
};

// In games of the older kind: a stack that covers all reels but the last one is worth waiting for that. Its pattern is
// the one called "KingStack".
class KingStackAnticipationController : public LegacyAnticipationController {
 public:
  void Describe(Fields& fields) override;

  Ref<KingStackController> kingStackController;
  std::vector<std::string> kingStackAnticipationSymbols;
  int kingStackAnticipationReelIndex = 4;

 protected:
  void ValidateAnticipation(int anticipationIndex, int reel, const ReelEvent& raised) override;
  virtual void CheckKingStackAnticipation(int reel, const LegacyAnticipationPattern& pattern,
                                          AnticipationStatus& status) const;
};

// Lets that reel run on, with steps of the game's own for as long as it does.
class KingStackReelAnticipation : public AnticipationIncreaseSpinTime {
 public:
  void Describe(Fields& fields) override;

  DelayObject kingStackStartAnticipationDelay;
  DelayObject kingStackEndAnticipationDelay;
  DelayObject kingStackCleanupAnticipation;  // when a slam ends it

 protected:
  void OnCreated() override;
  void EligibleReelProcess(const AnticipationStatus& status) override;
  void AnticipationCleared() override;
  void ReelSlammed(int reel) override;
  virtual void EndKingStackDelay();

 private:
  bool isAnticipatingKingStack = false;
};

// Looks at covered symbols as players do, so that near wins don't tell what is behind the covers.
class MysteryKingStacksAnticipationController : public AnticipationController {
 public:
  void Describe(Fields& fields) override;

  Ref<MysteryKingStacksController> mysteryKingStacksController;

 protected:
  void OnCreated() override;
  void SymbolWindowForwarder_SymbolWindowChanged(const SymbolNames&, bool) override {}

 private:
  void MysteryStacks_SymbolWindowCalculated(const SymbolNames& window) {
    AnticipationController::SymbolWindowForwarder_SymbolWindowChanged(window, true);
  }
};

}  // namespace Games::Shared

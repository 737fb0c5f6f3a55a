#pragma once

#include "SuperKaldoraScene.h"
#include "games/core/flow/LoadedScenesManager.h"
#include "games/core/steps/Step.h"

// What flows do with the orbs, in their bonus and where it begins.
namespace Games::Shared {

enum class SkdSymbolAction {
  HideWheelLogo,
  ShowWheelLogo,
  AnimateValueIn,
  UpdateValue,
  AnimateProgressive,
  LightningStrike,
  UpdateProgressiveText,
  PlaySmart
};

// Does something with the orb that is presented, or with all of them, and waits for the longest.
class SkdSymbolActionDelay : public Step {
 public:
  enum class ActionType { PresentingSymbol, AllSymbols };

  void Describe(Fields& fields) override { fields(NAMED(sceneController, reelContainer, reelAction, actionType)); }

  Ref<SuperKaldoraScene> sceneController;
  Ref<ReelContainer> reelContainer;
  SkdSymbolAction reelAction = SkdSymbolAction::HideWheelLogo;
  ActionType actionType = ActionType::PresentingSymbol;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  std::vector<int> Cells() const;
  Ref<SkdSymbol> OrbOn(int cell) const;
  float Act(SkdSymbol& orb, int cell, bool snap) const;
  Routine Wait(float seconds);
};

// Jackpots among the orbs that lead to the bonus show what they hold.
class UpdateTriggeringSymbolsDelay : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(reelContainer, symbolDataForwarder)); }

  Ref<ReelContainer> reelContainer;
  Ref<SkdSymbolDataForwarder> symbolDataForwarder;

 protected:
  void Perform() override;
};

// Lends the bonus the symbols, strips and music of the game that leads there.
class InitializeSkdSymbolsFromBaseDelay : public Step {
 public:
  void Describe(Fields& fields) override;

  std::string skdSceneName = "SuperKaldora";
  Ref<LoadedScenesManager> loadedScenesManager;
  Ref<ReelStripsDataForwarder> reelStripsForwarder;
  Ref<SymbolList> symbolList;
  Ref<ReelContainer> reelContainer;
  std::string triggeringGameName = "Base";
  std::vector<SkdMusicController::BonusMusicLevel> bonusMusicLevels;

 protected:
  void Perform() override;
  virtual SymbolNames ReelStrips() const { return reelStripsForwarder->ReelStrips(); }
  virtual Ref<SuperKaldoraScene> GetSkdScene() const;
};

// From a bonus, which has no list of scenes of its own.
class InitializeSkdSymbolsFromBonusDelay : public InitializeSkdSymbolsFromBaseDelay {
 protected:
  Ref<SuperKaldoraScene> GetSkdScene() const override;
};

// From reels with stacks on their strips: as they are now.
class InitializeSkdSymbolsFromKingStacks : public InitializeSkdSymbolsFromBonusDelay {
 public:
  void Describe(Fields& fields) override;

  std::vector<Ref<Reel>> reels;

 protected:
  SymbolNames ReelStrips() const override;
};

}  // namespace Games::Shared

#pragma once

#include "games/core/conditions/IConditional.h"
#include "games/core/data/IBetInfoForwarder.h"
#include "games/core/data/reels/PaylinesForwarder.h"
#include "games/core/media/HeldClips.h"
#include "games/core/reels/ReelContainer.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/sounds/SymbolSoundController.h"
#include "games/core/wins/symbols/SymbolAnimationPlayer.h"

namespace Games::VantorLund {

using namespace Shared;

// A bottle lands where three of them may still stand in a line: it pops, and sounds the higher the more there are. As a
// step it waits until the last one has come to rest.
class VantorBonusSmartController : public Step {
 public:
  struct SmartSounds {
    int hitCount = 0;
    Ref<AudioClip> clip;
    void Describe(Fields& fields) { fields(NAMED(hitCount, clip)); }
  };

  void Describe(Fields& fields) override;

  int symbolWindowRows = 3;
  int symbolWindowColumns = 5;
  std::string smartSymbolID = "B1";
  int minimumHitCount = 3;
  Ref<ReelContainer> reelContainer;
  Ref<IPaylinesForwarder> paylineForwarder;
  Ref<SymbolAnimationPlayer> smartAnimationPlayer;
  std::vector<SmartSounds> listOfSmartSounds;

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override { heldClips.ReleaseAll(); }
  void Perform() override;
  void Rest() override;

  // How many have landed on the best line through the cell that may still win.
  virtual int HasPotentialWinningPayline(int column, int row) const;
  virtual void PlaySmartSound(int hitCount);
  virtual void PlaySmartAnimation(int cell);

  int ConvertReelIndexToRow(int cell) const { return cell % symbolWindowRows; }
  int ConvertReelIndexToColumn(int cell) const { return cell / symbolWindowRows; }
  int ConvertRowColumnToReelIndex(int column, int row) const { return row + column * symbolWindowRows; }

 private:
  void OnFirstReelStarted();
  void OnReelBounced(int cell);
  void OnPaylinesChanged(const PaylinePatterns& paylines) { listOfPaylines = paylines; }
  void SymbolAnimationComplete(ISymbolAnimationPlayer&, Symbol& symbol);
  bool IsBonus(int cell) const;

  std::vector<std::vector<bool>> reelsSpinningWindow;  // [column][row]
  std::vector<Ref<Symbol>> playingSymbols;
  PaylinePatterns listOfPaylines;
  HeldClips heldClips;
};

// The conductor is heard only in wins without a soloist, and only when they are worth it.
class VantorSymbolSoundController : public SymbolSoundController {
 public:
  void Describe(Fields& fields) override;

  Ref<IBetInfoForwarder> betForwarder;
  int threshold = 0;                          // bets that such a win brings at least
  float bonusBetPremium = -1;                 // how much dearer a bet is
  Ref<IConditional> bonusBetActiveCondition;  // while this passes

 protected:
  void OnCreated() override;
  using SymbolSoundController::GetWinAudio;
  Ref<AudioHolder> GetWinAudio(const IWinData& win, const SymbolNames& symbolWindowToSearch) const override;
  virtual void OnBetInfoReceived(const IBetInfo& bet) { betAmount = bet.TotalWager; }
  bool WildWinThresholdPasses(const IWinData& win) const;

 private:
  std::int64_t betAmount = 0;
};

}  // namespace Games::VantorLund

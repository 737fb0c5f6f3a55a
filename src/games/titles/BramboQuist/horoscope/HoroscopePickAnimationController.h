#pragma once

#include "games/core/data/generic/GenericDataForwarder.h"
#include "games/core/meters/TextMeters.h"
#include "games/core/steps/ICleanup.h"
#include "games/titles/BramboQuist/Helpers.h"

namespace Games::BramboQuist {

// The ring of signs that turns for the player's horoscope. Wherever his own sign comes up, coins are counted, one bet
// after another.
class HoroscopePickAnimationController final : public Component, public virtual ICleanup {
 public:
  // The pictures of one place, by sign.
  struct SymbolSignList {
    void Describe(Fields& fields) { fields(NAMED(symbolSigns)); }

    std::vector<Ref<SceneObject>> symbolSigns;
  };

  void Describe(Fields& fields) override;

  void AddRoundData(int, std::vector<int> signs) { ZodiacSignRounds.push_back(std::move(signs)); }
  void AddRoundWinData(int, std::vector<std::int64_t> wins) { ZodiacSignRoundWins.push_back(std::move(wins)); }
  void ClearRoundData();
  void SetPlayerSelectedIndex(int index) { playerSelectedIndex = index; }
  int RoundCount() const { return static_cast<int>(ZodiacSignRounds.size()); }
  // The places where the player's sign has come up, in order.
  std::vector<int> LuckyPlaces(int round) const;

  void Spin() { StartRoutine(SpinSymbols()); }
  void Stop(bool snap, int round);
  void SnapStopSpin(int round);
  void ResetAllSymbols() const;
  void PlayAllIntroFlashing() const;

  // Each place stands in the order once for each bet that it wins; the last time brings what is left.
  void RollupSymbols(int round, std::vector<int> symbolOrder, bool slammed);
  // All that a place wins, at once.
  void RollupSymbol(int round, int symbol, bool slammed) { StartRoutine(RollupWin(round, symbol, slammed)); }
  void SnapValues(int round, int symbol);
  // Counts at once what all turns before that one have won, also when the last of them has won nothing.
  void SnapTotal(int round);
  void OnRollupComplete(bool interrupted);
  void ShowPickedSign(bool shown) const;
  // The reply has told the casino all of it. The balance gets what the ring has counted.
  void WithholdWhatIsToCome() const;
  void Cleanup() override;

  std::vector<Ref<ClipPlayer>> PickButtonAnimationSymbols, AllAnimationSymbols;
  std::vector<SymbolSignList> symbolSigns;
  std::vector<Ref<Label>> PickButtonValues, SymbolRollupValues;
  Ref<Label> BonusSpins, BonusSpinsCenterMessage;
  std::vector<Ref<SceneObject>> yourLuckySigns, summarySigns, messagingSigns, centerMessagingSigns;
  Ref<SceneObject> centerSignMessage, logo, lookForMessage;
  Ref<ClipPlayer> centerMessageAnimator;
  Ref<AudioHolder> rollupSound, rollupTerm;
  Ref<Label> SummaryValue1, SummaryValue2;
  Ref<GenericDataForwarder> wonBefore;  // the spin that has led here; WIN counts on from that

  std::string FlashPrompt = "HoroscopeSymbol_FlashPrompt";
  std::string Reset = "HoroscopeSymbol_Reset";
  std::string SpinName = "HoroscopeSymbol_Spin";
  std::string RevealSelected = "HoroscopeSymbol_Reveal_Selected";
  std::string RevealSelectedRollup = "HoroscopeSymbol_Reveal_Selected_Rollup";
  std::string RevealUnselected = "HoroscopeSymbol_Reveal_Unselected";

  std::vector<std::vector<int>> ZodiacSignRounds;              // which sign stands where
  std::vector<std::vector<std::int64_t>> ZodiacSignRoundWins;  // of the lucky places, in order
  std::vector<int> ZodiacSpins;                                // by sign
  int playerSelectedIndex = -1;
  int presentingSymbol = -1;  // the next one among the wins of the round
  std::int64_t currentTotalWin = 0;

 private:
  int PlaceCount() const { return static_cast<int>(AllAnimationSymbols.size()); }
  std::int64_t WinAt(int round, int symbol) const;
  std::int64_t WonBefore(int round) const;
  void HideSigns(int place) const;
  void ShowSign(int round, int place) const;
  void Clear(int place) const;
  void ShowAsWinner(int place) const;
  void ShowValue(int place, std::int64_t value) const;
  float CountOn(std::int64_t won);
  void RollMeter(int place, std::int64_t from, std::int64_t to, float duration) const;
  Routine SpinSymbols();
  Routine StopSymbols(int round);
  Routine RollupUnits(int round, std::vector<int> symbolOrder, bool slammed);
  Routine RollupWin(int round, int symbol, bool slammed);

  std::int64_t totalBet = 0;
};

}  // namespace Games::BramboQuist

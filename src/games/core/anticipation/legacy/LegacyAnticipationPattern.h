#pragma once

#include "games/core/data/reels/PaylinesForwarder.h"
#include "games/core/data/reels/SymbolNames.h"

namespace Games::Shared {

// One kind of near win, for games of the older kind: certain symbols on certain reels, anywhere or on lines. It knows
// the final window from the start, and counts off the reels as they land.
class LegacyAnticipationPattern {
 public:
  struct AnticipationSymbols {
    std::vector<std::string> symbols;
    void Describe(Fields& fields) { fields(NAMED(symbols)); }
  };

  // How near the win is, now that a certain reel has landed.
  struct AnticipationStatus {
    std::string patternId;
    int reelStopped = -1;
    bool reelStopWasHit = false;
    int reelStopRow = -1;
    int potentialHitCount = 0;  // with all that may still come
    int anticipationHitCount = 0;
    int nextEligibleReel = -1;                           // the first that may bring more
    Counted<std::vector<bool>> eligibleReelsSpinning{};  // all of them, as they are when somebody looks
  };

  void Describe(Fields& fields);

  const std::string& PatternId() const { return patternId; }
  int PossibleReelHits() const;          // that the final window shows
  int AnticipationHits() const;          // that have landed
  int EligibleAnticipationHits() const;  // that can still be reached
  int NextEligibleSpinningReel() const;
  // On each reel the row of its last symbol that counts, or -1.
  const std::vector<int>& ReelHits() const { return reelHits; }

  // Looks at a new window. False when it shows nothing that counts.
  bool SetupAnticipationState(const SymbolNames& symbolWindow, const PaylinePatterns& paylines);
  // A reel has landed. False when there is nothing more to hope for.
  bool ValidateAnticipationContinues(int reel, AnticipationStatus& status);
  // What was found when that reel landed in this spin.
  bool GetAnticipationStatus(int reel, AnticipationStatus& status) const;
  void ClearAnticipationState(bool clearCache);

  std::string patternId;
  std::vector<AnticipationSymbols> anticipationSymbols;  // of each reel
  int requiredAnticipationHits = 0;
  int maxAnticipationHits = 0;
  std::vector<int> reelIndexesToSkip;
  std::vector<int> eligiblePaylines;  // with any of these, or all, only symbols on lines count
  bool allPaylinesEligible = false;
  bool multipleSymbols = false;  // all symbols of a reel count; else one
  int visibleReelHeight = 0;     // how many a reel may still bring then

 private:
  struct Payline {
    std::vector<int> rows;   // on each reel
    std::vector<bool> hits;  // whether one has yet to land there
  };

  void AddHit(int reel, int row);
  void FollowPaylines(int reel);
  void Abandon(int reel);
  int ReelCount() const { return static_cast<int>(reelHits.size()); }
  bool IsEligible(int reel) const { return reelsEligibleSpinning->at(reel); }

  std::vector<int> reelHits;
  std::vector<int> hitCountsPerReel;
  Counted<std::vector<bool>> reelsEligibleSpinning = MakeCounted<std::vector<bool>>();
  std::vector<std::optional<AnticipationStatus>> cachedAnticipationStatus;  // by reel
  bool onPaylines = false;
  std::vector<Payline> trackedPaylines;
};

using AnticipationStatus = LegacyAnticipationPattern::AnticipationStatus;

}  // namespace Games::Shared

/*
 * Works out for one pattern which reels bring a wanted symbol and how many hits are in or still
 * possible as they land. SetupAnticipationState reads the whole window in advance, and
 * ValidateAnticipationContinues then takes the reels one by one, counting landed ones by what they
 * show and spinning ones by what they could show. The lists are all indexed by reel, and a set
 * flag in reelsEligibleSpinning means the reel can still add hits. ClearAnticipationState with
 * true must come between spins, or old statuses would be repeated.
 */
#include "LegacyAnticipationPattern.h"

namespace Games::Shared {

void LegacyAnticipationPattern::Describe(Fields& fields) {
  fields(NAMED(patternId, anticipationSymbols, requiredAnticipationHits, maxAnticipationHits, reelIndexesToSkip,
               eligiblePaylines, allPaylinesEligible, multipleSymbols, visibleReelHeight));
}

bool LegacyAnticipationPattern::SetupAnticipationState(const SymbolNames& symbolWindow,
                                                       const PaylinePatterns& paylines) {
  // Keeps the upper limit from ending the hope too early: with 3 required and a maximum of 0, the
  // maximum becomes 3.
  maxAnticipationHits = std::max(maxAnticipationHits, requiredAnticipationHits);
  const size_t reels = symbolWindow.size();
  // Row 0 is a real hit, so a reel without one is marked with -1.
  reelHits.assign(reels, -1);
  hitCountsPerReel.assign(reels, 0);
  reelsEligibleSpinning->assign(reels, false);
  // Resizing keeps statuses that are already there; emptying them is left to
  // ClearAnticipationState.
  cachedAnticipationStatus.resize(reels);
  trackedPaylines.clear();
  // When there are no paylines, or none is eligible, a symbol counts wherever it shows.
  onPaylines = !paylines.empty() && (allPaylinesEligible || !eligiblePaylines.empty());
  for (size_t i = 0; onPaylines && i < paylines.size(); ++i) {
    if (!allPaylinesEligible && std::ranges::count(eligiblePaylines, static_cast<int>(i)) == 0) continue;
    trackedPaylines.push_back({paylines[i], std::vector<bool>(reels)});
  }
  for (size_t i = 0; i < std::min(reels, anticipationSymbols.size()); ++i) {
    const int reel = static_cast<int>(i);
    const auto& wanted = anticipationSymbols[i].symbols;
    // Such a reel never becomes eligible and adds nothing to the counts.
    if (wanted.empty() || std::ranges::count(reelIndexesToSkip, reel) > 0) continue;
    (*reelsEligibleSpinning)[i] = true;
    for (size_t row = 0; row < symbolWindow[i].size(); ++row) {
      if (std::ranges::count(wanted, symbolWindow[i][row]) > 0) AddHit(reel, static_cast<int>(row));
    }
  }
  return PossibleReelHits() > 0;
}

void LegacyAnticipationPattern::AddHit(int reel, int row) {
  if (!onPaylines) {
    // With matches in rows 0 and 2 the row kept is 2, the last one, while the count becomes 2.
    reelHits[reel] = row;
    ++hitCountsPerReel[reel];
    return;
  }
  for (Payline& payline : trackedPaylines) {
    if (payline.rows.at(reel) != row) continue;
    reelHits[reel] = row;
    payline.hits[reel] = true;
  }
}

// A line that misses the landed reel is broken from there on, and with the last one all hope is gone. What it has on
// reels before that, which the player has outrun, lands all the same.
void LegacyAnticipationPattern::FollowPaylines(int reel) {
  // Say line A has hits on reels 0 and 1, line B on 0 and 2. Reel 1 breaks B and clears its hit on
  // reel 2, so when reel 2 lands no line continues and its symbol no longer counts.
  bool someContinue = false;
  for (Payline& payline : trackedPaylines) {
    if (payline.hits[reel]) {
      payline.hits[reel] = false;
      someContinue = true;
    } else {
      std::fill(payline.hits.begin() + reel, payline.hits.end(), false);
    }
  }
  for (int i = reel; !someContinue && i < ReelCount(); ++i) Abandon(i);
}

void LegacyAnticipationPattern::Abandon(int reel) {
  reelHits[reel] = -1;
  hitCountsPerReel[reel] = 0;
  (*reelsEligibleSpinning)[reel] = false;
}

bool LegacyAnticipationPattern::ValidateAnticipationContinues(int reel, AnticipationStatus& status) {
  // A reel is judged only once, while it is still marked as spinning.
  if (IsEligible(reel)) {
    (*reelsEligibleSpinning)[reel] = false;
    if (onPaylines) FollowPaylines(reel);
    const bool missed = multipleSymbols ? hitCountsPerReel[reel] == 0 : reelHits[reel] < 0;
    // With 3 required on reels 0, 2 and 4, a hit on 0 and a miss on 2 leave at most 2, so reel 4
    // is abandoned. Landed reels keep their hits.
    if (missed && EligibleAnticipationHits() < requiredAnticipationHits) {
      for (int i = 0; i < ReelCount(); ++i) {
        if (IsEligible(i)) Abandon(i);
      }
    }
  }
  status = {patternId, reel, reelHits.at(reel) >= 0, reelHits[reel]};
  status.nextEligibleReel = NextEligibleSpinningReel();
  // The status refers to the pattern's own list, whose flags change as reels land, while the
  // numbers in it stay as they are now.
  status.eligibleReelsSpinning = reelsEligibleSpinning;
  for (int i = 0; i < ReelCount(); ++i) {
    if (IsEligible(i)) {
      // With a height of 3, two symbols landed and two reels spinning, the potential is 3 + 3 + 2
      // = 8.
      status.potentialHitCount += multipleSymbols ? visibleReelHeight : 1;
    } else {
      status.anticipationHitCount += multipleSymbols ? hitCountsPerReel[i] : reelHits[i] >= 0;
    }
  }
  status.potentialHitCount += status.anticipationHitCount;
  cachedAnticipationStatus[reel] = status;
  // Hope goes on only while a spinning reel can add something, the required number is within reach
  // and the maximum isn't yet met.
  return status.potentialHitCount > status.anticipationHitCount &&
         status.potentialHitCount >= requiredAnticipationHits && status.anticipationHitCount < maxAnticipationHits;
}

bool LegacyAnticipationPattern::GetAnticipationStatus(int reel, AnticipationStatus& status) const {
  // False until the reel has been validated once; the reel number must not be negative.
  if (reel >= static_cast<int>(cachedAnticipationStatus.size()) || !cachedAnticipationStatus[reel]) return false;
  status = *cachedAnticipationStatus[reel];
  return true;
}

void LegacyAnticipationPattern::ClearAnticipationState(bool clearCache) {
  for (int i = 0; i < ReelCount(); ++i) Abandon(i);
  trackedPaylines.clear();
  if (clearCache) cachedAnticipationStatus.assign(ReelCount(), {});
}

int LegacyAnticipationPattern::PossibleReelHits() const {
  int hits = 0;
  // Counts the window as a whole, whether or not its reels have landed.
  for (int i = 0; i < ReelCount(); ++i) hits += multipleSymbols ? hitCountsPerReel[i] : reelHits[i] >= 0;
  return hits;
}

int LegacyAnticipationPattern::AnticipationHits() const {
  int hits = 0;
  // One per reel, even with multipleSymbols; reels still spinning are left out.
  for (int i = 0; i < ReelCount(); ++i) hits += reelHits[i] >= 0 && !IsEligible(i);
  return hits;
}

int LegacyAnticipationPattern::EligibleAnticipationHits() const {
  int hits = 0;
  for (int i = 0; i < ReelCount(); ++i) {
    if (!multipleSymbols) {
      hits += reelHits[i] >= 0 || IsEligible(i);
    } else if (hitCountsPerReel[i] > 0) {
      // A count known from the window is used even if the reel still spins; only a spinning reel
      // without one is taken at full height.
      hits += hitCountsPerReel[i];
    } else if (IsEligible(i)) {
      hits += visibleReelHeight;
    }
  }
  return hits;
}

int LegacyAnticipationPattern::NextEligibleSpinningReel() const {
  for (int i = 0; i < ReelCount(); ++i) {
    // The lowest index wins, whatever order the reels land in; -1 tells listeners that none is
    // left.
    if (IsEligible(i)) return i;
  }
  return -1;
}

}  // namespace Games::Shared

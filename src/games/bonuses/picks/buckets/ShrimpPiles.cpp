/*
 * Runs the table piles that follow a bucket toss. When the presented pick changes, the controller
 * chooses one pile and keeps it, and later calls to play, interrupt or clean up go to that pile. A
 * pile moves from Disabled through Intro, Idle and Outro back to Disabled, and a request that
 * doesn't fit its state calls back at once. An intro is over only when its delay and its
 * voice-over are both done, and a coin pile also waits for its extra delays.
 */
#include "ShrimpPiles.h"

#include "games/core/steps/FlowUtility.h"

namespace Games::Shared {

static const Registered<ShrimpPile> registeredShrimpPile;
static const Registered<CreditPickShrimpPile> registeredCreditPickShrimpPile;
static const Registered<ShrimpPileController> registeredShrimpPileController;

void ShrimpPile::Describe(Fields& fields) { fields(NAMED(introDelay, voiceOverDelay, outroDelay, cleanupDelay)); }

// It comes

void ShrimpPile::PlayShrimpPileIntro(const DelayCallback& done) {
  // Only a Disabled pile can come in. A second request during Intro is answered at once and
  // doesn't wait for the running one.
  if (state != ShrimpPileState::Disabled) return done(*introDelay);
  introCompleteHandler.Add(done);
  // State and flags are set before the steps start, because a step that takes no time reports back
  // from within PlayIntroSteps, and EnterIdle ignores it unless the state is already Intro.
  state = ShrimpPileState::Intro;
  voiceOverComplete = introDelayComplete = false;
  PlayIntroSteps();
}

void ShrimpPile::PlayIntroSteps() {
  voiceOverDelay->PerformDelayAction({this, &ShrimpPile::OnVoiceOverComplete});
  introDelay->PerformDelayAction({this, &ShrimpPile::OnIntroComplete});
}

void ShrimpPile::OnVoiceOverComplete(IDelayElement&) {
  voiceOverComplete = true;
  EnterIdle(true);
}

void ShrimpPile::OnIntroComplete(IDelayElement&) {
  introDelayComplete = true;
  EnterIdle(true);
}

void ShrimpPile::EnterIdle(bool callHandler) {
  // Both completions end up here in either order, and the first one stops at this line. The state
  // check also drops a completion that arrives after the intro was interrupted.
  if (state != ShrimpPileState::Intro || !voiceOverComplete || !introDelayComplete) return;
  // The state changes before the handlers run, so a handler can ask for the outro straight away.
  state = ShrimpPileState::Idle;
  FlowUtility::ProcessDelayFinishedEvent(*introDelay, introCompleteHandler, callHandler);
}

void ShrimpPile::InterruptShrimpIntro(bool callHandler) {
  if (state != ShrimpPileState::Intro) return;
  // The exchange marks a part as done and tells whether it was still open, so only unfinished
  // parts are interrupted. With the intro delay over and the voice still speaking, only the voice
  // is cut. Afterwards both flags are true, and EnterIdle gets through.
  if (!std::exchange(introDelayComplete, true)) introDelay->InterruptReset(false);
  if (!std::exchange(voiceOverComplete, true)) InterruptVoiceOver();
  EnterIdle(callHandler);
}

// And goes

void ShrimpPile::PlayShrimpPileOutro(const DelayCallback& done) {
  if (state != ShrimpPileState::Idle) return done(*outroDelay);
  outroCompleteHandler.Add(done);
  state = ShrimpPileState::Outro;
  outroDelay->PerformDelayAction({this, &ShrimpPile::OnOutroComplete});
}

void ShrimpPile::InterruptShrimpOutro(bool callHandler) {
  if (state != ShrimpPileState::Outro) return;
  outroDelay->InterruptReset(false);
  EnterDisabled(callHandler);
}

void ShrimpPile::EnterDisabled(bool callHandler) {
  state = ShrimpPileState::Disabled;
  FlowUtility::ProcessDelayFinishedEvent(*outroDelay, outroCompleteHandler, callHandler);
}

// Whoever still waits for it goes on.
void ShrimpPile::Cleanup() {
  // The order matters: ending the intro calls its waiting handlers, and if one of them starts the
  // outro, the next line ends that too. A pile that lies in Idle passes both calls untouched and
  // is only set to Disabled below.
  InterruptShrimpIntro(true);
  InterruptShrimpOutro(true);
  cleanupDelay->PerformDelayAction({});
  state = ShrimpPileState::Disabled;
}

// Coins

void CreditPickShrimpPile::Describe(Fields& fields) {
  ShrimpPile::Describe(fields);
  fields(NAMED(cheatNameForwarder, junkIntroDelay, zazedazIntroDelay, nonJunkAudioDelay, zazedazVoiceOverDelay));
}

void CreditPickShrimpPile::OnStarted() {
  if (cheatNameForwarder) cheatNameForwarder->CheatNameReceived.Add(this, &CreditPickShrimpPile::CheatNameReceived);
}

CreditPickShrimpPile::ShrimpPileDisplay CreditPickShrimpPile::GetRandomDisplayState() const {
  // A cheat name decides before chance does. It stays until the next PreDataForwarded clears it.
  if (cheatName == "Junk") return ShrimpPileDisplay::Junk;
  if (cheatName == "Zazedazs") return ShrimpPileDisplay::Zazedaz;
  constexpr ShrimpPileDisplay displays[] = {ShrimpPileDisplay::Default, ShrimpPileDisplay::Zazedaz,
                                            ShrimpPileDisplay::Junk};
  // The weights add up to 8, so six piles in eight are Default, one is Zazedaz and one is Junk.
  // Their order must match the array above.
  return displays[Random::Shared().Weighted({6, 1, 1})];
}

void CreditPickShrimpPile::PlayIntroSteps() {
  display = GetRandomDisplayState();
  const bool isJunk = display == ShrimpPileDisplay::Junk, isZazedaz = display == ShrimpPileDisplay::Zazedaz;
  // The list is complete before anything starts, so a first extra that ends at once can't make it
  // look empty while a second is still to come. A Zazedaz pile waits for two extras, the others
  // for one.
  executingExtraDelays = {isJunk ? junkIntroDelay : nonJunkAudioDelay};
  if (isZazedaz) executingExtraDelays.push_back(zazedazIntroDelay);
  // Walks over a copy, since an extra that takes no time erases itself from the member list during
  // the loop.
  for (const DelayObject& extra : std::vector(executingExtraDelays)) {
    extra->PerformDelayAction({this, &CreditPickShrimpPile::OnExtraPileObjectDelayComplete});
  }
  introDelay->PerformDelayAction({this, &CreditPickShrimpPile::OnIntroComplete});
}

void CreditPickShrimpPile::OnExtraPileObjectDelayComplete(IDelayElement& step) {
  // Finds the finished extra by its address. A step that is no longer in the list erases nothing.
  const auto extra =
      std::ranges::find_if(executingExtraDelays, [&](const DelayObject& each) { return &*each == &step; });
  if (extra != executingExtraDelays.end()) executingExtraDelays.erase(extra);
  EnterIdle(true);
}

// Junk speaks for itself, and there is not always something to say about shrimp.
void CreditPickShrimpPile::OnIntroComplete(IDelayElement&) {
  introDelayComplete = true;
  // Here the voice starts only after the intro delay, not beside it as in the base class. A
  // Default pile stays silent two times in three, a Zazedaz pile always speaks. Silence counts as
  // a finished voice-over, or the pile would never reach Idle.
  const bool isSilent = display == ShrimpPileDisplay::Junk ||
                        (display == ShrimpPileDisplay::Default && Random::Shared().Weighted({2, 1}) == 0);
  if (isSilent) {
    voiceOverComplete = true;
    return EnterIdle(true);
  }
  const DelayObject& voice = display == ShrimpPileDisplay::Zazedaz ? zazedazVoiceOverDelay : voiceOverDelay;
  voice->PerformDelayAction({this, &CreditPickShrimpPile::OnVoiceOverComplete});
}

void CreditPickShrimpPile::EnterIdle(bool callHandler) {
  if (executingExtraDelays.empty()) ShrimpPile::EnterIdle(callHandler);
}

void CreditPickShrimpPile::InterruptVoiceOver() {
  (display == ShrimpPileDisplay::Zazedaz ? zazedazVoiceOverDelay : voiceOverDelay)->InterruptReset(false);
}

void CreditPickShrimpPile::InterruptShrimpIntro(bool callHandler) {
  if (state != ShrimpPileState::Intro) return;
  // The extras must be emptied first, because the EnterIdle called by the base class does nothing
  // while one is left.
  for (const DelayObject& extra : std::exchange(executingExtraDelays, {})) extra->InterruptReset(false);
  ShrimpPile::InterruptShrimpIntro(callHandler);
}

// Which pile it is

void ShrimpPileController::Describe(Fields& fields) {
  fields(NAMED(betInfoForwarder, thresholdPairings, subBonusPairings));
}

void ShrimpPileController::OnStarted() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &ShrimpPileController::BetReceived);
}

bool ShrimpPileController::CreditPickShrimPiles::ValidateThreshold(std::int64_t win, std::int64_t bet) const {
  const float ratio = static_cast<float>(win) / static_cast<float>(bet);
  // The tolerance grows with the ratio to absorb float rounding. A win of 50 on a bet of 10 gives
  // 5, with 0.00005 allowed on either side. Both ends belong to the range, so where two ranges
  // meet at 5, the earlier one in the list takes it.
  const float tolerance = 1e-5f * std::max(1.0f, ratio);
  return ratio >= minWinRatio - tolerance && (maxWinRatio < minWinRatio || ratio <= maxWinRatio + tolerance);
}

Ref<ShrimpPile> ShrimpPileController::CreditPickShrimPiles::GetPile() const {
  std::vector<int> weights;
  for (const WeightedShrimpPile& each : piles) weights.push_back(each.weight);
  const size_t chosen = Random::Shared().Weighted(weights);
  return chosen < piles.size() ? piles[chosen].pile : Ref<ShrimpPile>();
}

Ref<ShrimpPile> ShrimpPileController::PileFor(const PresentingPick& pick) const {
  // A sub-bonus is decided by its own pairings alone. If none fits there is no pile, even when the
  // pick has an amount.
  if (pick.SubBonusData) {
    for (const SubBonusShrimpPile& each : subBonusPairings) {
      if (each.ValidateBonus(pick.SubBonusData->Bonus)) return each.pile;
    }
    return {};
  }
  // betFactor is -1 until a bet has been received. This check also keeps the division in
  // ValidateThreshold from a bet of zero.
  if (betFactor <= 0 || pick.amount <= 0) return {};
  for (const CreditPickShrimPiles& each : thresholdPairings) {
    if (each.ValidateThreshold(pick.amount, betFactor)) return each.GetPile();
  }
  return {};
}

void ShrimpPileController::UpdatePresentingPick(int index) {
  PresentingPickListener::UpdatePresentingPick(index);
  // GetPile draws by chance, so the choice is made once here and kept. Drawing again later could
  // send the outro to another pile than the intro. Without a current pick, the previous pile
  // stays.
  if (const auto pick = CurrentPick()) currentPile = PileFor(*pick);
}

void ShrimpPileController::PlayCurrentSequenceIntro(const DelayCallback& done) {
  // Without a pile the caller is still called back, so a sequence waiting on it goes on.
  currentPile ? currentPile->PlayShrimpPileIntro(done) : done(NoDelay::Instance());
}

void ShrimpPileController::PlayCurrentSequenceOutro(const DelayCallback& done) {
  currentPile ? currentPile->PlayShrimpPileOutro(done) : done(NoDelay::Instance());
}

void ShrimpPileController::InterruptCurrentSequenceIntro() {
  if (currentPile) currentPile->InterruptShrimpIntro(false);
}

void ShrimpPileController::InterruptCurrentSequenceOutro() {
  if (currentPile) currentPile->InterruptShrimpOutro(false);
}

void ShrimpPileController::Cleanup() {
  if (currentPile) currentPile->Cleanup();
}

}  // namespace Games::Shared

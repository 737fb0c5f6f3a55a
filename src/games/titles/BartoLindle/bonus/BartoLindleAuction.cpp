/*
 * Stages a made-up auction: rising bids, each called by another voice than its neighbours, and
 * then the real price. FindAndLoadAudioToPlay has to run first, as it looks up the price of the
 * current pick, draws the bids and holds their clips. DelayForTime then plays them one by one
 * through PlayCallout, while the cashier turns to a side and holds up the amount there. Rest
 * throws the bids away, so another auction has to be drawn before Perform has anything to play.
 */
#include "BartoLindleAuction.h"

#include <numeric>

#include "engine/math/Random.h"

namespace Games::BartoLindle {

static const Registered<BartoLindleCashierAnimationController> registeredBartoLindleCashierAnimationController;
static const Registered<DelayedBartoLindle> registeredDelayedBartoLindle;
static const Registered<DelayedCalculateAndLoadBartoLindleAudio> registeredDelayedCalculateAndLoadBartoLindleAudio;

// The vector must not be empty, as at() would find no element in it. The callers here check that
// or leave at least one.
template <class T>
static const T& AnyOf(const std::vector<T>& things) {
  return things.at(static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(things.size()))));
}

// The cashier

void BartoLindleCashierAnimationController::Describe(Fields& fields) {
  fields(NAMED(cashierAnimationComponent, defaultHeadPosition, hands, headAnimations));
}

void BartoLindleCashierAnimationController::HandModel::Show(std::int64_t amount) const {
  if (topObject) topObject->SetActive(true);
  for (const Ref<Label>& area : amountTextAreas) {
    if (!area) continue;
    area->Owner().SetActive(true);
    area->text = ShortCoins(amount);
  }
}

void BartoLindleCashierAnimationController::HandModel::Hide() const {
  if (topObject) topObject->SetActive(false);
  for (const Ref<Label>& area : amountTextAreas) {
    if (area) area->Owner().SetActive(false);
  }
}

// Clears them all, since nobody remembers which hand was drawn.
void BartoLindleCashierAnimationController::HideHands() {
  for (const HandModel& hand : hands) hand.Hide();
}

float BartoLindleCashierAnimationController::ShowRandomHand(std::int64_t amount, bool lastCreditCalloutBeforeFinal,
                                                            bool final) {
  using enum CashierHeadPositions;
  CashierHeadPositions next = defaultHeadPosition;
  if (!final) {
    std::vector positions{Left, Middle, Right};
    // At most two of the three are barred, so one is left to draw from. With the head at Left and
    // the default at Middle, the last bid can only go to Right.
    std::erase(positions, currentPosition);
    if (lastCreditCalloutBeforeFinal) std::erase(positions, defaultHeadPosition);
    next = AnyOf(positions);
  }
  std::vector<const HandModel*> there;
  for (const HandModel& hand : hands) {
    if (hand.position == next) there.push_back(&hand);
  }
  if (!there.empty()) AnyOf(there)->Show(amount);

  const auto turn = std::ranges::find_if(headAnimations, [&](const CashierHeadAnimation& each) {
    return each.startPosition == currentPosition && each.endPosition == next;
  });
  // Moves on even when there is no clip for the turn, so that the next one is looked up from where
  // the amount was shown.
  currentPosition = next;
  if (turn == headAnimations.end() || !turn->animation) return -1;
  if (cashierAnimationComponent) cashierAnimationComponent->Play(turn->animation->name);
  return turn->animation->length;
}

// The bids

std::int64_t DelayedBartoLindle::CreditCallout::ValidAmountForCallout(std::int64_t pickValue) const {
  if (baseValue <= 0 || baseValue >= pickValue) return -1;
  // The bound is pickValue / 1000 rounded up, so a further thousandfold is taken only if it stays
  // below the price. For 20000 the bound is 20: a base of 5 becomes 5000, but 20 stays 20, as
  // 20000 would equal the price.
  std::int64_t amount = baseValue;
  while (amount < (pickValue + 999) / 1000) amount *= 1000;
  return amount;
}

std::map<std::int64_t, Ref<AudioClip>> DelayedBartoLindle::AuctionVoice::FindValuesBelow(std::int64_t pickValue) const {
  std::map<std::int64_t, Ref<AudioClip>> values;
  for (const CreditCallout& callout : creditCallouts) {
    const std::int64_t amount = callout.ValidAmountForCallout(pickValue);
    // The first clip for an amount is kept: below 20000, the bases 5 and 5000 both come to 5000,
    // and the one listed first wins.
    if (amount > 0 && callout.clip) values.emplace(amount, callout.clip);
  }
  return values;
}

void DelayedBartoLindle::Describe(Fields& fields) {
  fields(NAMED(auctionCalloutCount, timeBetweenCallouts, timeAfterLastCallout, dataForwarder,
               cashierAnimationController, creditCalloutsByVoice));
}

void DelayedBartoLindle::FindAndLoadAudioToPlay() {
  // Stays -1 unless the pick has a price. No callout lies below that, so there will be no bids and
  // Perform finishes at once.
  bartoLindlePickAmount = -1;
  if (dataForwarder) {
    const auto& prices = dataForwarder->BonusData().BartoLindleValues;
    const auto found = prices.find(dataForwarder->CurrentPick());
    if (found != prices.end()) bartoLindlePickAmount = found->second;
  }
  FindCalloutsToPlay();
  std::vector<Ref<AudioClip>> finals;
  for (const AuctionVoice& voice : creditCalloutsByVoice) {
    std::ranges::copy_if(voice.finalCallouts, std::back_inserter(finals), [](const auto& clip) { return bool(clip); });
  }
  finalCallout = finals.empty() ? nullptr : AnyOf(finals);
  clips.ReleaseAll();
  for (const Bid& bid : bids) clips.Hold(bid.clip);
  clips.Hold(finalCallout);
}

void DelayedBartoLindle::FindCalloutsToPlay() {
  std::vector<Bid> available;
  for (const AuctionVoice& voice : creditCalloutsByVoice) {
    for (const auto& [amount, clip] : voice.FindValuesBelow(bartoLindlePickAmount)) {
      available.push_back({amount, voice.voiceID, clip});
    }
  }
  bids.clear();
  // Ends at the first failure: the bids haven't changed then, so a further try would fail as well.
  for (int i = 0; i < auctionCalloutCount && AddValidCallout(available); ++i) {
  }
}

bool DelayedBartoLindle::AddValidCallout(const std::vector<Bid>& available) {
  // A place is the index to insert before, so n bids have n + 1 places. They are tried in random
  // order until something fits one.
  std::vector<size_t> places(bids.size() + 1);
  std::iota(places.begin(), places.end(), 0);
  Random::Shared().Shuffle(places);
  for (const size_t place : places) {
    const auto fits = [&](const Bid& bid) {
      // Strictly between both neighbours and in the voice of neither; at the ends there is only
      // one to compare with. Between 100 by voice 1 and 500 by voice 2, 300 by voice 3 fits, but
      // 300 by voice 2 does not.
      const bool isHigher = place == 0 || (bid.amount > bids[place - 1].amount && bid.voice != bids[place - 1].voice);
      return isHigher && (place == bids.size() || (bid.amount < bids[place].amount && bid.voice != bids[place].voice));
    };
    std::vector<Bid> candidates;
    std::ranges::copy_if(available, std::back_inserter(candidates), fits);
    if (candidates.empty()) continue;
    bids.insert(bids.begin() + static_cast<std::ptrdiff_t>(place), AnyOf(candidates));
    return true;
  }
  return false;
}

void DelayedBartoLindle::Perform() {
  if (bids.empty() || !finalCallout) return Finish();
  TimedStep::Perform();
}

Routine DelayedBartoLindle::DelayForTime() {
  for (size_t i = 0; i < bids.size(); ++i) {
    co_await Seconds(PlayCallout(bids[i], i + 1 == bids.size(), false, timeBetweenCallouts));
    if (cashierAnimationController) cashierAnimationController->HideHands();
  }
  // PlayCallout doesn't read the voice, so 0 will do. Unlike a bid, the price stays up after its
  // time, until Rest hides the hands.
  const Bid price{bartoLindlePickAmount, 0, finalCallout};
  co_await Seconds(PlayCallout(price, false, true, timeAfterLastCallout));
}

float DelayedBartoLindle::PlayCallout(const Bid& bid, bool isLastBid, bool isPrice, float extendedDelay) {
  const float handTime =
      cashierAnimationController ? cashierAnimationController->ShowRandomHand(bid.amount, isLastBid, isPrice) : -1;
  GameLayerAudio::Grouping().PlayClip(bid.clip->SoundId());
  // The longer of turn and clip counts, so a hand time of -1 drops out. A turn of 0.8 s, a clip of
  // 1.5 s and 1 s extra make 2.5 s.
  return std::max(extendedDelay, 0.0f) + std::max(handTime, bid.clip->Length());
}

void DelayedBartoLindle::Rest() {
  TimedStep::Rest();
  if (cashierAnimationController) cashierAnimationController->HideHands();
  clips.ReleaseAll();
  bids.clear();
  finalCallout = nullptr;
}

void DelayedCalculateAndLoadBartoLindleAudio::Perform() {
  if (bartoLindleDelay) bartoLindleDelay->FindAndLoadAudioToPlay();
  Finish();
}

}  // namespace Games::BartoLindle

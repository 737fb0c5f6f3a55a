/*
 * Switches the skins of three buttons of the top HUD as their state changes. The sale and deal
 * buttons check the time in Update, one against the server's clock, the other through its
 * countdown clock. The piggy bank keeps its state as an optional, so that not yet told differs
 * from not full.
 */
#include "HudButtons.h"

#include "casino/model/ICasinoModel.h"

namespace Vorq::Casino {

static const Registered<BuyCoinsButton> registeredBuyCoinsButton;
static const Registered<DealButton> registeredDealButton;
static const Registered<PiggyBankButton> registeredPiggyBankButton;

void BuyCoinsButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("SaleSkin", saleSkin);
}

void BuyCoinsButton::SetButtonSkin(BuyCoinsButtonSkin skin) {
  ShowSkin(skin == BuyCoinsButtonSkin::Sale ? saleSkin : defaultSkin);
}

void BuyCoinsButton::Update() {
  // With an end of 5000 nothing happens at 4999, and at 5000 the usual skin returns. Clearing the
  // time first makes this happen once for each end that is set.
  if (!saleExpirationTime || ICasinoModel::Instance()->ServerTime() < *saleExpirationTime) return;
  saleExpirationTime.reset();
  SetButtonSkin(BuyCoinsButtonSkin::BuyCoins);
}

void DealButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("TimedSkin, OfferCountdownClock", timedSkin, offerCountdownClock);
  fields(NAMED(timeExpiringTooltipMinThreshold, timeExpiringTooltipMaxThreshold, timeExpiringTooltip));
}

void DealButton::OnCreated() {
  ImageButton::OnCreated();
  if (offerCountdownClock) offerCountdownClock->TimeExpiredEvent.Add(this, &DealButton::TimeExpiredHandler);
}

void DealButton::OnEnabled() {
  ImageButton::OnEnabled();
  if (offerCountdownClock) offerCountdownClock->StartCountdown();
}

void DealButton::OnDisabled() {
  ImageButton::OnDisabled();
  if (offerCountdownClock) offerCountdownClock->StopCountdown();
}

void DealButton::SetButtonSkin(DealButtonSkin skin) {
  const bool isTimed = skin == DealButtonSkin::Timed;
  ShowSkin(isTimed ? timedSkin : defaultSkin);
  if (offerCountdownClock) offerCountdownClock->Owner().SetActive(isTimed);
}

void DealButton::SetCountdownExpiration(std::int64_t endTime) {
  if (offerCountdownClock) offerCountdownClock->SetExpirationTime(endTime);
}

void DealButton::TimeExpiredHandler() {
  // An offer that is over must not bring up the tooltip any more.
  timeExpiringTooltipShown = true;
  DealExpiredEvent();
}

void DealButton::Update() {
  if (timeExpiringTooltipShown || !enabledState || !timeExpiringTooltip || !offerCountdownClock) return;
  const double seconds = offerCountdownClock->SecondsRemaining();
  // With thresholds of 300 and 60 the tooltip is due at 299 seconds, but not at 59. Left at 0 and
  // 0 it never comes, since the next line rules out 0.
  const bool isDue = seconds <= timeExpiringTooltipMinThreshold && seconds >= timeExpiringTooltipMaxThreshold;
  if (!isDue || seconds <= 0) return;
  timeExpiringTooltipShown = true;
  timeExpiringTooltip->Show();
}

void PiggyBankButton::Describe(Fields& fields) {
  ImageButton::Describe(fields);
  fields("PiggyBankFullSkin, PiggyBankAnims", piggyBankFullSkin, piggyBankAnims);
}

void PiggyBankButton::Play(const char* state) {
  if (piggyBankAnims && Running()) piggyBankAnims->Play(state);
}

void PiggyBankButton::ShowState() {
  ShowSkin(*piggyBankFull ? piggyBankFullSkin : defaultSkin);
  Play(*piggyBankFull ? "BankFull" : "Default");
}

void PiggyBankButton::SetPiggyBankFull(bool full) {
  // The first call differs from the empty optional even with false, so it too shows the state.
  if (std::exchange(piggyBankFull, full) != full) ShowState();
}

void PiggyBankButton::OnEnabled() {
  ImageButton::OnEnabled();
  // Play does nothing while the button is not running, so the state is played again here.
  if (piggyBankFull) ShowState();
}

void PiggyBankButton::PlayAddAnimation() {
  // Not yet told counts as not full. A full bank keeps its own animation.
  if (!piggyBankFull.value_or(false)) Play("CoinAdd");
}

}  // namespace Vorq::Casino

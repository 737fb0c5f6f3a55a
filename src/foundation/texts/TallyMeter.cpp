/*
 * Counts a label from the number it shows to a new balance, or sets it at once when no count can
 * run. SetBalance stops the count in progress and stores the target, then either shows it or
 * starts a routine that is given SetBalanceCompleteHandler for its end. The label itself holds the
 * current number, which is read back from its text.
 */
#include "TallyMeter.h"

#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<TallyMeter> registeredTallyMeter;

void TallyMeter::Describe(Fields& fields) {
  fields(NAMED(balanceText, initialBalanceString));
  fields("TallyDuration, CoinAnimations, TallyAudioLoop, TallyAudioComplete", tallyDuration, coinAnimations,
         tallyAudioLoop.clip, tallyAudioComplete.clip);
}

void TallyMeter::OnCreated() {
  if (targetBalance) {
    Show(*targetBalance);
  } else if (balanceText) {
    balanceText->SetText("");
  }
}

void TallyMeter::OnEnabled() {
  tallyAudioLoop.Load();
  tallyAudioComplete.Load();
}

// Nobody sees it count, so it is right at once.
void TallyMeter::OnDisabled() {
  if (targetBalance) Show(*targetBalance);
  tallyAudioLoop.Stop();
  tallyAudioLoop.Unload();
  tallyAudioComplete.Unload();
}

void TallyMeter::Show(std::int64_t balance) {
  const std::string coins = CoinUtils::ConvertNumberToCoinString(balance);
  if (balanceText) balanceText->SetText(ReplaceAll(initialBalanceString, "%DT%", coins));
}

void TallyMeter::PlayAnimation(const char* state) {
  if (coinAnimations) coinAnimations->Play(state);
}

std::int64_t TallyMeter::RenderedBalance() const {
  const std::int64_t shown = balanceText ? CoinUtils::ConvertStringToNumber(balanceText->GetText()) : 0;
  // Capped by the target while there is one: a text of 700 with a target of 500 gives 500.
  return targetBalance ? std::min(shown, *targetBalance) : shown;
}

void TallyMeter::SetBalance(std::int64_t balance, bool animate, bool playSounds) {
  const bool wasCounting = RollupActive();
  balanceAnimation.Stop();
  tallyAudioLoop.Stop();
  targetBalance = balance;
  playRollupAudio = playSounds;
  if (balanceText) balanceText->PrecacheDynamicValue(CoinUtils::ConvertNumberToCoinString(balance));

  if (!animate || !balanceText || !Owner().ActiveInScene() || tallyDuration <= 0) {
    Show(balance);
    PlayAnimation("Default");
    return BalanceSetEvent();
  }
  const std::int64_t shown = CoinUtils::ConvertStringToNumber(balanceText->GetText());
  // If a count was cut off just as it showed the balance, a new one still runs, so that its
  // completion is reported.
  if (shown == balance && !wasCounting) return;
  // Starts at the number on show: at 400 on the way to 1000, a new target of 2000 counts on from
  // 400.
  balanceAnimation = StartRoutine(CoinUtils::IterateCoinChange(*balanceText, shown, balance, tallyDuration,
                                                               {this, &TallyMeter::SetBalanceCompleteHandler},
                                                               CoinUtils::Ease::None, initialBalanceString));
  PlayAnimation("Tally");
  if (playSounds) tallyAudioLoop.Play({.loop = true});
}

void TallyMeter::SetBalanceCompleteHandler() {
  balanceAnimation.Stop();
  // From here on only the label holds the number, and OnDisabled has nothing to write.
  targetBalance.reset();
  tallyAudioLoop.Stop();
  if (playRollupAudio) tallyAudioComplete.Play();
  BalanceSetEvent();
}

}  // namespace Vorq::Casino

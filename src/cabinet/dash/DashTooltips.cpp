/*
 * Fills in and shows the small messages around the bet: the next bet to unlock, the highest bet,
 * the features a bet qualifies for, a jackpot's minimum bet, and an optional module with its own
 * tooltip. Texts with placeholders are kept as templates and the result goes into a label, so the
 * same setter can run again with other values. The text about the lines takes two steps:
 * SetDescription prepares it and UpdateDescription puts it on the label. SuperBet sets no text; it
 * passes showing, hiding and clicks on to its views.
 */
#include "DashTooltips.h"

#include "foundation/formats/CoinUtils.h"

namespace Vorq::Cabinet {

using Integration::CoinUtils;

static const Registered<NextBetUnlockTooltip> registeredNextBetUnlockTooltip;
static const Registered<MaxBetTooltip> registeredMaxBetTooltip;
static const Registered<DashNotification> registeredDashNotification;
static const Registered<JackpotMinimumBetToast> registeredJackpotMinimumBetToast;
static const Registered<SuperBet> registeredSuperBet;

void NextBetUnlockTooltip::Describe(Fields& fields) {
  SelfClosingAnimatedComponent::Describe(fields);
  fields(NAMED(nextBetStop, nextBetStopCoinAmount, nextBetStopContainer, highLimitContainer, numLinesText, perLineText,
               initialNextBetStopCoinAmountText, initialDescriptionText, showPayline));
}

// Without a next bet both containers are hidden and the amount label keeps its old text. The
// template stays untouched: "%DT1% at level %DT2%" with a wager of 500 and level 7 gives the coin
// string of 500, then "at level 7".
void NextBetUnlockTooltip::SetNextBetUnlock(const std::optional<NextBet>& next) {
  hasNextBetUnlock = next.has_value();
  if (nextBetStopContainer) nextBetStopContainer->SetActive(hasNextBetUnlock);
  if (highLimitContainer) highLimitContainer->SetActive(next && next->isHighLimit);
  if (!next) return;
  const std::string withBet =
      ReplaceAll(initialNextBetStopCoinAmountText, "%DT1%", CoinUtils::ConvertNumberToCoinString(next->totalWager));
  nextBetStopCoinAmount->text = ReplaceAll(withBet, "%DT2%", std::to_string(next->level));
}

// Only prepares the text; the label changes with the next UpdateDescription. The placeholders
// inside the description itself are left for that call.
void NextBetUnlockTooltip::SetDescription(const std::string& description, const std::string& bonusBet) {
  descriptionText = ReplaceAll(initialDescriptionText, "%DT%", description);
  bonusBetText = bonusBet;
}

// Starts from the stored description each time, so the coins and the bonus part follow every
// change of bet. Without a bonus bet "%DT2%" becomes nothing.
void NextBetUnlockTooltip::UpdateDescription(std::int64_t perLine, bool isBonusBet) {
  if (!perLineText) return;
  perLineText->text = ReplaceAll(ReplaceAll(descriptionText, "%DT%", CoinUtils::ConvertNumberToCoinString(perLine)),
                                 "%DT2%", isBonusBet ? bonusBetText : "");
}

// An empty text also makes KnowsLines false, since that reads this label.
void NextBetUnlockTooltip::SetHeader(const std::string& text) {
  if (numLinesText) numLinesText->text = text;
}

void MaxBetTooltip::Describe(Fields& fields) {
  SelfClosingAnimatedComponent::Describe(fields);
  fields(NAMED(descriptionText, coinAmountText, initialBetAmountText));
}

void MaxBetTooltip::SetMaxBet(std::int64_t bet) {
  coinAmountText->text = ReplaceAll(initialBetAmountText, "%DT%", CoinUtils::ConvertNumberToCoinString(bet));
}

void DashNotification::Describe(Fields& fields) {
  ReversableAnimatedComponent::Describe(fields);
  fields(NAMED(bingoBetQualifiedToast, bingoBetNotQualifiedToast, cardPackBestChanceToast, cardPackBetUpToast,
               progressiveQualifiedToast, progressiveNotQualifiedToast, coinAmountText));
}

// An empty state equals neither true nor false, so both objects are switched off. True shows the
// first, false the second.
static void Choose(const std::optional<bool>& state, const Ref<SceneObject>& yes, const Ref<SceneObject>& no) {
  if (yes) yes->SetActive(state == true);
  if (no) no->SetActive(state == false);
}

void DashNotification::ShowQualification(const Qualification& qualification) {
  // This asks whether there is news, not whether it is good: a bingo value of false still shows
  // its toast. Features without news are switched off below, so no toast of an earlier message
  // remains beside the new one.
  if (!qualification.bingo && !qualification.bestCardChance && !qualification.progressive) return;
  Choose(qualification.bingo, bingoBetQualifiedToast, bingoBetNotQualifiedToast);
  Choose(qualification.bestCardChance, cardPackBestChanceToast, cardPackBetUpToast);
  Choose(qualification.progressive, progressiveQualifiedToast, progressiveNotQualifiedToast);
  Show(true);
}

void DashNotification::SetMinimumBet(std::int64_t minimumBet) {
  if (coinAmountText) coinAmountText->SetText(minimumBet);
}

void JackpotMinimumBetToast::Describe(Fields& fields) {
  ReversableAnimatedComponent::Describe(fields);
  fields(NAMED(coinAmountText));
}

void JackpotMinimumBetToast::SetMinimumBet(std::int64_t minimumBet) {
  if (coinAmountText) coinAmountText->SetText(CoinUtils::ConvertNumberToCoinString(minimumBet));
}

void SuperBet::Describe(Fields& fields) {
  fields("Module", module);
  fields("Tooltip", tooltip);
  fields("TooltipButton", tooltipButton);
}

void SuperBet::Show() {
  if (module) module->Show();
  // The tooltip is shown only while this component is running; the module does not depend on that.
  if (tooltip && Running()) tooltip->Show();
}

void SuperBet::Hide(bool hideImmediate) {
  // The tooltip is converted to the base type so that both views fit in one list. An immediate
  // hide deactivates them instead of calling their Hide.
  for (const Ref<Foundation::AnimatedComponent>& view : {module, Ref<Foundation::AnimatedComponent>(tooltip)}) {
    if (!view) continue;
    if (hideImmediate) {
      view->SetActive(false);
    } else {
      view->Hide();
    }
  }
}

void SuperBet::Enable() {
  // OnCreated already calls Enable, so a later call must not add the handler a second time.
  if (tooltipButton) tooltipButton->ClickEvent.AddUnique(this, &SuperBet::TooltipButtonClickHandler);
}

void SuperBet::Disable() {
  if (tooltipButton) tooltipButton->ClickEvent.Remove(this, &SuperBet::TooltipButtonClickHandler);
}

void SuperBet::TooltipButtonClickHandler(Foundation::IAnalyticButton&) {
  // A click while the tooltip is open does nothing, but one that is already hiding is brought
  // back.
  if (tooltip && tooltip->HiddenOrHiding()) tooltip->Show();
}

}  // namespace Vorq::Cabinet

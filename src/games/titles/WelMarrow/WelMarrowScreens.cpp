/*
 * Writes the sums on the intro and summary screens, shows a message drawn at random, and changes a
 * sprite sequence ahead of a cleanup. The two screens sign up with their forwarders in OnCreated
 * and write as soon as figures arrive. The other two are steps and act when the flow performs
 * them.
 */
#include "WelMarrowScreens.h"

#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Games::WelMarrow {

static const Registered<WelMarrowIntroScreenController> registeredWelMarrowIntroScreenController;
static const Registered<WelMarrowSummaryScreenController> registeredWelMarrowSummaryScreenController;
static const Registered<WelMarrowMessageController> registeredWelMarrowMessageController;
static const Registered<DelayedMultiSpriteSequenceCleanup> registeredDelayedMultiSpriteSequenceCleanup;

static void Write(const Ref<Label>& label, std::int64_t coins) {
  // A label that is not set is passed over, so a screen can do without one of its texts.
  if (label) label->text = Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(coins, 7, true, "0.#");
}

void WelMarrowIntroScreenController::Describe(Fields& fields) {
  fields(NAMED(pickToBonusDataForwarder, bonusWinsValueText, totalCreditsValueText));
}

void WelMarrowIntroScreenController::OnCreated() {
  if (!pickToBonusDataForwarder) return;
  pickToBonusDataForwarder->PickToBonusParametersReceivedEvent.Add(this,
                                                                   &WelMarrowIntroScreenController::PickInfoReceived);
}

void WelMarrowIntroScreenController::PickInfoReceived(const PickToBonusDataForwarder::PickToBonusPickInfo& info) {
  Write(bonusWinsValueText, info.totalPickToBonusValue);
  // Four times the value beside it: a bonus win of 500 is written as 500 there and as 2000 here.
  Write(totalCreditsValueText, 4 * info.totalPickToBonusValue);
}

void WelMarrowSummaryScreenController::OnCreated() {
  if (!welMarrowDataForwarder) return;
  welMarrowDataForwarder->WelMarrowParametersReceivedEvent.Add(this,
                                                               &WelMarrowSummaryScreenController::PickInfoReceived);
}

void WelMarrowSummaryScreenController::PickInfoReceived(const WelMarrowDataForwarder::WelMarrowPickInfo& info) {
  Write(totalCreditsValueText, info.pickTotalValue);
}

void WelMarrowMessageController::Perform() {
  // Without messages there is nothing to draw from, and the step just finishes.
  if (!collectMessages.empty()) ShowOnly(Random::Shared().Range(0, static_cast<int>(collectMessages.size())));
  Finish();
}

// Hides the others in the same pass. Cleanup hands in -1, which matches no index and so hides them
// all.
void WelMarrowMessageController::ShowOnly(int message) {
  for (int i = 0; i < std::ssize(collectMessages); ++i) {
    if (const auto& each = collectMessages[static_cast<size_t>(i)]) each->SetActive(i == message);
  }
}

void DelayedMultiSpriteSequenceCleanup::Describe(Fields& fields) {
  CleanupElement::Describe(fields);
  fields(NAMED(spritePlayer, spriteSequence));
}

void DelayedMultiSpriteSequenceCleanup::Perform() {
  // Set before the base performs, so that the cleanup already finds the new sequence in the
  // player. An empty one is handed over as well.
  if (spritePlayer) spritePlayer->currentSequence = spriteSequence;
  CleanupElement::Perform();
}

}  // namespace Games::WelMarrow

/*
 * Both classes listen to the bonus parameters for the total win. The scoreboard writes its three
 * groups of texts as soon as data comes in, while the other class only stores the sum and passes
 * it to its displays when the step is performed.
 */
#include "BPTotals.h"

#include "games/core/data/ShortCoins.h"

namespace Games::MidvoLarro {

using namespace Shared;

static const Registered<ScoreBoardValueDisplay> registeredScoreBoardValueDisplay;
static const Registered<TotalWonDisplay> registeredTotalWonDisplay;

void ScoreBoardValueDisplay::OnCreated() {
  if (!bonusParametersForwarder) return;
  bonusParametersForwarder->onDataReceived.Add(this, &ScoreBoardValueDisplay::BonusParametersForwarder_onDataReceived);
}

void ScoreBoardValueDisplay::BonusParametersForwarder_onDataReceived(const ForwarderData& data) {
  const std::int64_t total = data.FetchData<std::int64_t>("TotalWin").value_or(0);
  const int multiplier = data.FetchData<std::int32_t>("Multiplier").value_or(-1);
  // The total already includes the multiplier, so it is divided out again: 4500 at 3x shows 1500
  // before the multiplier. A multiplier of 0 would divide by zero and shows 0 instead.
  WriteInto(preMultipliedTexts, ShortCoins(multiplier == 0 ? 0 : total / multiplier, false));
  WriteInto(multiplierTexts, Format("{0}x", multiplier));
  WriteInto(totalBonusTexts, ShortCoins(total, false));
}

void TotalWonDisplay::OnCreated() {
  if (!bonusParametersForwarder) return;
  bonusParametersForwarder->onDataReceived.Add(this, &TotalWonDisplay::BonusParametersForwarder_onDataReceived);
}

void TotalWonDisplay::BonusParametersForwarder_onDataReceived(const ForwarderData& data) {
  // Data without a total keeps the sum from before.
  totalCredits = data.FetchData<std::int64_t>("TotalWin").value_or(totalCredits);
}

void TotalWonDisplay::Perform() {
  for (const Ref<WinAmountTextDisplay>& display : winAmountTextDisplays) {
    if (display) display->UpdateTotalPickWin(totalCredits);
  }
  Finish();
}

}  // namespace Games::MidvoLarro

/*
 * Turns the server's list of picks into CRVPickValue entries and writes the first of them to the
 * labels as the prize. Credits are multiplied by creditsPerLine, which comes through
 * betInfoForwarder and so has to arrive before the server data. CalculateWin later hands the same
 * first entry to the base as the sum and fills the label of each place. Cleanup empties the list,
 * after which HasRequiredData is false again.
 */
#include "CRVPickController.h"

#include "games/core/WriteInto.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/data/ShortCoins.h"

namespace Games::CorVandi {

using namespace DataForwarderUtility;

static const Registered<CRVPickController> registeredCRVPickController;
static const Registered<CRVRetriggerScreenController> registeredCRVRetriggerScreenController;

void CRVPickController::Describe(Fields& fields) {
  PickControllerWithIdleButtonsBase::Describe(fields);
  fields(
      NAMED(betInfoForwarder, freeGamesTextAreas, creditsTextAreas, jackpotTextAreas, contentTextAreas, contentFormat));
}

void CRVPickController::OnStarted() {
  if (betInfoForwarder) betInfoForwarder->ForwardBetInfo.Add(this, &CRVPickController::OnBetInfoForwarded);
}

INetworkData CRVPickController::PowerhitData() const {
  return Integration::ObjectData(featureName, {Integration::IntArrayData("PickedIndices", pickedIndices)});
}

void CRVPickController::HandleServerData(const INetworkData& data) {
  const INetworkData awards = Find(data, "Rounds\\0\\AvailablePicks", DataType::ObjectArray);
  // A reply without the array keeps the picks from before, while an empty array clears them; in
  // both cases the labels stay as they are.
  if (awards) {
    availablePicks.clear();
    for (const INetworkData& award : awards.GetObjectArrayData()) {
      const auto value = MakeCounted<CRVPickValue>();
      // An award of 50 at 20 credits per line is stored as 1000. Before any bet info has come the
      // factor is 0, and so is the product.
      value->PickValue = LongAt(award, "PinataCreditAward") * creditsPerLine;
      value->ProgressiveLevel = static_cast<int>(LongAt(award, "ProgressiveLevel"));
      value->SpinAward = static_cast<int>(LongAt(award, "PinataSpinAward"));
      availablePicks.push_back(value);
    }
  }
  if (awards && !availablePicks.empty()) {
    const CRVPickValue& won = *availablePicks.front();
    // The jackpot is what the coins leave of the total: 5000 in all with a PickValue of 1000 makes
    // 4000.
    const std::int64_t jackpot = LongAt(data, "PinataPickBonusTotalWin") - won.PickValue;
    WriteInto(freeGamesTextAreas, std::to_string(won.SpinAward));
    WriteInto(creditsTextAreas, "+" + ShortCoins(won.PickValue));
    WriteInto(jackpotTextAreas, FormatNumber(jackpot, "n0"));
  }
  // The base comes last, so that it finds availablePicks already filled.
  PickControllerWithIdleButtonsBase::HandleServerData(data);
}

void CRVPickController::HandlePowerhitData(const INetworkData& data) {
  // Without the array, the indices already held stay.
  if (const INetworkData picked = Find(data, "PickedIndices", DataType::IntArray))
    pickedIndices = picked.GetIntArrayData();
  PickControllerWithIdleButtonsBase::HandlePowerhitData(data);
}

void CRVPickController::CalculateWin() {
  if (!availablePicks.empty()) SetTotalPickSum(availablePicks.front()->PickValue);
  for (size_t place = 0; place < contentTextAreas.size(); ++place) {
    const auto content = GetPickValue(static_cast<int>(place));
    // A place without a value or a label is passed over, and its old text stays.
    if (!content || !contentTextAreas[place]) continue;
    contentTextAreas[place]->text = Format(contentFormat, ShortCoins(content->PickValue), content->SpinAward);
  }
}

void CRVPickController::Cleanup() {
  PickControllerWithIdleButtonsBase::Cleanup();
  availablePicks.clear();
}

void CRVRetriggerScreenController::FreeGamesParametersRecieved(const IFreeGamesParameters& parameters) {
  RetriggerScreenController::FreeGamesParametersRecieved(parameters);
  WriteInto(numGamesRetriggeredText, "+ " + std::to_string(parameters.AdditionalFreeGamesAwarded));
}

}  // namespace Games::CorVandi

/*
 * Reacts to what happens between the server's messages: a new bet, a timer that ends, a card that
 * expires. Each handler brings the kept state up to date and then raises an event for whoever
 * shows it. The remaining methods adjust highlights, the jackpot count and the tooltip setting on
 * request.
 */
#include "BingoModel.h"

#include "casino/model/TimeManager.h"
#include "integration/INetworkManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "network/requests/account/UpdateSettingsRequest.h"

namespace Vorq::Casino {

using Integration::CabinetInterface::ICabinetManager;

static const ModelFor<IBingoModel, BingoModel> model;

void BingoModel::OnCreated() {
  DataExpirationModel::OnCreated();
  TimeManager::OnTimeComplete.Add(this, &BingoModel::TimeManagerTimeCompleteHandler);
  if (const auto cabinet = ICabinetManager::Instance()) {
    cabinet->BetIndexChangedEvent.Add(this, &BingoModel::BetIndexChangedHandler);
  }
}

// The highest odds hold for all bets above them, too.
void BingoModel::BetIndexChangedHandler(int betIndex, bool) {
  if (betStops.empty()) return;
  // A negative index counts as 0, and one past the end as the last: with 3 stops, 5 becomes 2. The
  // empty list has returned above, or size() - 1 would wrap around.
  currentBetStopData = betStops[std::min(static_cast<size_t>(std::max(betIndex, 0)), betStops.size() - 1)];
  BingoBallRewardOddsChanged(*currentBetStopData);
}

void BingoModel::TimeManagerTimeCompleteHandler(const std::string& id) {
  if (id == extraChanceOfferTimer && currentState == BingoState::BaseGame) ExtraChanceOffer();
}

// The presents for a full pattern have no end. A blackout card is filled to its end, by itself if need be.
void BingoModel::HandleDataExpiration() {
  duration.reset();
  DataExpirationModel::HandleDataExpiration();
  if (currentState == BingoState::BonusGame) return;
  // Set before BingoCardExpired(), so that its listeners already find fast play on.
  if (IsBlackout() && blackoutBonusBallCount > 0) isFastPlay = true;
  BingoCardExpired();
}

void BingoModel::ClearHighlights() {
  if (!currentCardData) return;
  for (auto& column : currentCardData->BingoSquares) {
    for (BingoSquareData& square : column) square.Highlighted = false;
  }
}

std::optional<BingoPatternData> BingoModel::HighlightRemainingSquares() const {
  if (!currentCardData) return {};
  BingoPatternData open;
  for (const auto& column : currentCardData->BingoSquares) {
    auto& squares = open.BingoSquares.emplace_back(column.size());
    // Only Highlighted is filled in, so the result serves for highlights and not as a card. With
    // rows 0 and 2 of five stamped, rows 1, 3 and 4 are lit.
    for (size_t row = 0; row < column.size(); ++row) squares[row].Highlighted = !column[row].Stamped;
  }
  return open;
}

void BingoModel::CompletePoweringUpSequence() {
  // With 10 spins left and 3 power-up balls it becomes 13. A second call would add them again, so
  // it takes one call per sequence.
  if (blackoutSpinsLeftForJackpot) *blackoutSpinsLeftForJackpot += powerUpBallCount;
}

void BingoModel::SetHideContributingTooltip(bool hide) {
  hideNonContributingTooltipServerSetting = hide;
  Integration::INetworkManager::Send(Integration::UpdateSettingsRequest("hideContributingBingoTooltip", hide));
}

}  // namespace Vorq::Casino

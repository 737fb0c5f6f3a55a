/*
 * Reacts to the passing of time for the current pet and pauses its power-up while it brings
 * nothing. HandleDataExpiration reports what has run out, marks it so that it is not reported
 * again, and then sets dataExpiryTime to the next moment of interest. Pauses come from lost focus,
 * quitting, inactivity, full bingo balls, bad odds or a tournament's intermission. They all pass
 * through PausePowerUp, where outboundPausePowerUpRequest keeps a second request from going out
 * while one is open.
 */
#include "PetModel.h"
#include "base/commands/play/Pets.h"
#include "casino/events/ClientEvents.h"
#include "integration/INetworkManager.h"
#include "integration/games/IGameLayer.h"
#include "network/requests/pets/PetPerkExpiredRequest.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

using Integration::IGameLayer;
using Integration::INetworkManager;

void PetModel::OnStarted() {
  const auto casino = ICasinoModel::Instance();
  const auto bingo = casino->BingoModel();
  bingo->BingoBallsAwarded.Add(this, &PetModel::BingoBallAwardedHandler);
  bingo->BingoBallRedeemed.Add({this, [this](auto&&...) { CheckCurrentPowerUpPauseReason(); }});
  bingo->BingoBallRewardOddsChanged.Add(this, &PetModel::BingoBallRewardOddsChangedHandler);
  casino->TournamentModel()->TournamentEnteredIntermissionEvent.Add(this,
                                                                    &PetModel::TournamentEnteredIntermissionHandler);
  casino->NetworkDataErrorEvent.Add({this, [this](const INetworkData& refusal) {
                                       const bool isPause =
                                           TextOf(refusal["command"]) == ServerCommands::PetPowerUpPause;
                                       // A refused pause is over as well. If the flag stayed set,
                                       // CanPausePowerUp would go on turning down new attempts.
                                       if (isPause) account.outboundPausePowerUpRequest = false;
                                     }});
  if (const auto games = IGameLayer::Instance()) games->FinishedLoading.Add(this, &PetModel::GameLoadedHandler);
}

// What runs out

std::optional<std::int64_t> PetModel::CalculateNextDataExpirationTime() {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  std::optional<std::int64_t> next;
  // Keeps the earliest time. The first one is compared with itself: 500 sets next to 500, then 300
  // lowers it and 400 changes nothing.
  const auto consider = [&](std::int64_t time) { next = std::min(time, next.value_or(time)); };
  const PetData* const pet = Current();
  if (!pet) return next;
  const auto& powerUp = pet->CurrentPowerUp;
  // A paused power-up does not run out, and one already reported waits for the server. Its past
  // time would otherwise be chosen as the next moment again and again.
  if (powerUp && !powerUp->Paused && !account.expiredPowerUpData) consider(powerUp->ExpirationTime);
  if (pet->Awake) {
    for (const PetResourceData& resource : {pet->FoodData, pet->LoveData}) {
      consider(resource.ExpirationTime);
      for (const std::int64_t reminder : {resource.ReminderTimeAnimation, resource.ReminderTimeTooltip}) {
        // Reminders that have passed are left out, as they stay in the data and would always be
        // the earliest. The expiration itself needs no such check: WatchPet then clears Awake,
        // which ends this branch.
        if (reminder > now) consider(reminder);
      }
    }
  }
  for (const PetItemData& perk : pet->PerkItemsData) {
    if (perk.Enabled && perk.ExpirationTime) consider(*perk.ExpirationTime);
  }
  return next;
}

// One thing at a time: as long as a perk runs out, the pet stays as it is.
void PetModel::HandleDataExpiration() {
  const std::int64_t now = ICasinoModel::Instance()->ServerTime();
  const PetPowerUpData* const powerUp = CurrentPowerUp();
  if (powerUp && !powerUp->Paused && now >= powerUp->ExpirationTime && !account.expiredPowerUpData) {
    // Set along with the request, so that neither this method nor the calculation below takes up
    // the same expiration again before the answer.
    account.expiredPowerUpData = *powerUp;
    INetworkManager::Send(Integration::PetPowerUpExpiredRequest(account.currentPetId, powerUp->PowerUpType));
  }
  PetData* const pet = Current();
  // The order of the conditions matters: ReportExpiredPerks does its work here, and WatchPet runs
  // only if it found nothing and the pet is awake.
  if (pet && !ReportExpiredPerks(*pet, now) && pet->Awake) WatchPet(*pet, now);
  // Comes last because the steps above change what still counts.
  dataExpiryTime = CalculateNextDataExpirationTime();
}

bool PetModel::ReportExpiredPerks(PetData& pet, std::int64_t now) {
  bool hasExpired = false;
  for (PetItemData& perk : pet.PerkItemsData) {
    if (!perk.Enabled || !perk.ExpirationTime || now < *perk.ExpirationTime) continue;
    hasExpired = true;
    // Disabled at once, without waiting for the server, so each expiration is sent a single time.
    // A perk is due from the very millisecond of its ExpirationTime.
    perk.Enabled = false;
    INetworkManager::Send(Integration::PetPerkExpiredRequest(pet.Id, perk.Id));
  }
  return hasExpired;
}

// Whoever reminds the player of the pet's wishes remembers it in the tutorial's state.
void PetModel::WatchPet(PetData& pet, std::int64_t now) {
  const PetTutorialStateData& seen = account.tutorialState;
  const PetResourceData food = pet.FoodData, love = pet.LoveData;
  // Either food or love running out is enough to send the pet to sleep.
  const bool sleeps = now >= food.ExpirationTime || now >= love.ExpirationTime;
  if (sleeps) {
    // HandleDataExpiration calls this method only for a pet that is awake, so the request is not
    // repeated.
    pet.Awake = false;
    INetworkManager::Send(Integration::PetActionFallAsleepRequest(pet.Id));
  }
  // The event comes again on later passes as long as a due reminder is not marked as seen. One
  // unseen reminder is enough.
  if ((!seen.SessionAskForFoodAnimationShown && now >= food.ReminderTimeAnimation) ||
      (!seen.SessionAskForLoveAnimationShown && now >= love.ReminderTimeAnimation) ||
      (!seen.SessionFoodTooltipShown && now >= food.ReminderTimeTooltip) ||
      (!seen.SessionLoveTooltipShown && now >= love.ReminderTimeTooltip)) {
    PetResourceWarningThresholdMetEvent();
  }
}

// The pause of a power-up: while the player earns nothing with it, its time stands still.

PetPowerUpPauseReason PetModel::ReasonToPause(PetPowerUpType type) const {
  using enum PetPowerUpPauseReason;
  const auto casino = ICasinoModel::Instance();
  if (type == PetPowerUpType::IncreasedTournamentPoints) {
    const bool isActive = casino->TournamentModel()->CurrentState() == TournamentState::Active;
    return isActive ? UserInitiated : InvalidTournamentState;
  }
  if (type != PetPowerUpType::ExtraBingoBalls) return UserInitiated;
  const auto bingo = casino->BingoModel();
  // A full count is tested before the odds: with 10 of 10 balls and a chance of 0, the reason is
  // DeliverableAtMaximum, not InvalidBet. Without odds for the current bet, the reason is
  // UserInitiated.
  if (bingo->BingoBallCount() >= bingo->BingoBallMaximumCount()) return DeliverableAtMaximum;
  const auto odds = bingo->CurrentBetStopData();
  return odds && odds->AwardChance <= 0 ? InvalidBet : UserInitiated;
}

void PetModel::CheckCurrentPowerUpPauseReason() {
  PetPowerUpData* const powerUp = CurrentPowerUp();
  if (!powerUp || !powerUp->Paused) return;
  // The new reason is stored and the old one kept for comparison, so that listeners hear only of a
  // real change.
  const PetPowerUpPauseReason before = std::exchange(powerUp->PauseReason, ReasonToPause(powerUp->PowerUpType));
  if (powerUp->PauseReason != before) TellOfPowerUp();
}

bool PetModel::CanPausePowerUp() {
  const PetPowerUpData* const powerUp = CurrentPowerUp();
  return powerUp && !powerUp->Paused && !account.outboundPausePowerUpRequest;
}

void PetModel::PausePowerUp() {
  // This check also guarantees that CurrentPowerUp below is not null.
  if (!CanPausePowerUp()) return;
  // Losing focus and quitting may follow each other closely. With the flag set, the second call
  // sends nothing.
  account.outboundPausePowerUpRequest = true;
  INetworkManager::Send(Integration::PetPowerUpPauseRequest(account.currentPetId, CurrentPowerUp()->PowerUpType));
}

void PetModel::PausePowerUp(PetPowerUpType type) {
  const PetPowerUpData* const powerUp = CurrentPowerUp();
  if (powerUp && powerUp->PowerUpType == type) PausePowerUp();
}

void PetModel::OnApplicationFocus(bool focused) {
  if (!focused) PausePowerUp();
}

void PetModel::OnApplicationQuit() { PausePowerUp(); }

void PetModel::RestartInactivityTimer() {
  // Stopped first in any case, so that two timers never run side by side. A new one starts only if
  // there is something to pause.
  inactivity.Stop();
  if (CanPausePowerUp()) inactivity = StartRoutine(PausePowerUpAfterInactivity());
}

Routine PetModel::PausePowerUpAfterInactivity() {
  co_await Seconds(60);
  // A minute later the power-up may be gone, paused or another one, so PausePowerUp checks
  // everything anew.
  PausePowerUp();
}

void PetModel::BingoBallAwardedHandler(int, int) {
  const auto bingo = ICasinoModel::Instance()->BingoModel();
  if (bingo->BingoBallCount() >= bingo->BingoBallMaximumCount()) PausePowerUp(PetPowerUpType::ExtraBingoBalls);
}

void PetModel::BingoBallRewardOddsChangedHandler(const BingoBetStopData& odds) {
  // The two steps exclude each other: this one corrects the reason of a power-up that is already
  // paused, the next one pauses a running one.
  CheckCurrentPowerUpPauseReason();
  if (odds.AwardChance <= 0) PausePowerUp(PetPowerUpType::ExtraBingoBalls);
}

void PetModel::GameLoadedHandler(const std::string&) {
  RestartInactivityTimer();
  // The panel is queued with each loaded game until the tutorial's state says that it was shown,
  // and not before the pets are unlocked.
  if (!account.unlocked || account.tutorialState.PetWidgetPanelShownAfterFeatureUnlocked) return;
  const auto panel = MakeCounted<ShowCasinoWidgetPanelEvent>(WidgetType::Pet, true);
  Queue(panel);
}

}  // namespace Vorq::Casino

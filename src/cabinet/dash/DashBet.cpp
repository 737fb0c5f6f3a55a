#include "DashController.h"
#include "base/TakeValue.h"
#include "base/commands/Session.h"
#include "base/commands/play/Bingo.h"
#include "base/commands/play/Machines.h"
#include "engine/input/PointerDispatcher.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/cabinet/WonSoFar.h"
#include "network/analytics/ClickAnalytic.h"

// The bet: what the server allows, and what the player chooses.
namespace Vorq::Cabinet {

using Integration::CoinUtils;
using Integration::TakeValue;
using Integration::TextOf;
using Integration::ValueOr;
using enum DashButtonType;

// Where several ways have led to free games, WIN counts what one of them pays until the games are over.
static std::int64_t WaysIn(const INetworkData& spin) {
  const INetworkData ways = spin["SpinResult"]["FreeGamesParameters"]["NumInitiations"];
  return std::max(ValueOr(ways, std::int64_t{1}), std::int64_t{1});
}

void DashController::UpdateData(const INetworkData& message) {
  const INetworkData data = message["data"];
  const std::string command = TextOf(message["command"]);
  if (const INetworkData player = data["player"]) {
    Guard(*this, "player", [&] {
      const bool isAnother = bets.SetPlayer(player);
      // It was not offered to him, or the day of the offer is over. Else the server says so again.
      if (isAnother || (Integration::IsLogin(command) && !IsMachineOpen())) ShowSuperBet(false);
    });
    BetsChangedHandler();
  }
  if (Integration::IsSpin(command)) {
    const INetworkData spin = data["spinResult"];
    const std::int64_t win = ValueOr(spin["SpinResult"]["Winnings"]["Total"], std::int64_t{0});
    winMeter->TakeReply(win / WaysIn(spin), ValueOr(data["player"]["coins"], std::int64_t{-1}));
  } else if (command == ServerCommands::BetStopsUpdate) {
    ChangeBetStops(data["BetStops"]);
    if (data["machineInfo"]["betUpMessageArray"]) ReadBetUpMessages(data);  // else the old ones hold
  } else if (command == ServerCommands::MaxBetStopUpdate) {
    SetProgressiveBetData(data);
  } else if (command == ServerCommands::BingoBetStopUpdate) {
    bets.SetBingoChances(data);
  } else if (command == ServerCommands::AccountConfigUpdate) {
    bets.SetUnlockLevels(data);
  } else if (command == ServerCommands::TriggerSuperBetActive) {
    ChangeBetStops(data["BetStops"]);
    if (ValueOr(data["suppressPopup"], false)) ShowSuperBet(true);
  } else if (command == ServerCommands::GetMachineInfo) {
    OpenMachine(data);
  } else if (command == ServerCommands::ReturnToLobby || command == ServerCommands::ConcurrencyError ||
             command == ServerCommands::IdleError) {
    ClearCurrentGameID();
  }
}

void DashController::ClearCurrentGameID() {
  currentGameId.clear();
  bets.CloseMachine();
}

void DashController::ChangeBetStops(const INetworkData& stops) {
  if (!stops) return;
  const PreviousBet bet = {currentBetIndex, CurrentBetStop().ServerIndex};
  bets.SetStops(stops);
  BetsChangedHandler();
  KeepBet(bet);
}

// Wherever it stands now. A spin that is under way ends first.
void DashController::KeepBet(const PreviousBet& bet) {
  if (!previousBet) previousBet = bet;
  if (state == DashState::Enabled) CheckForAvailableBetStopChangeOnLastSpin();
}

void DashController::OpenMachine(const INetworkData& data) {
  previousBet.reset();
  suppressNotifications = true;
  showPaylineTooltip = true;
  currentGameId = TextOf(data["machineId"]);
  TakeValue(data["machineInfo"]["BaseBet"], baseBet);
  TakeValue(data["machineInfo"]["NumLines"], numLines);
  bets.SetMachine(currentGameId, data);
  winMeter->Clear();  // of what another machine has paid
  winMeter->BeginBet();
  ReopenLastSpin(data);
  if (nextBetUnlockTooltip) {
    nextBetUnlockTooltip->SetHeader(TextOf(data["betHeaderMessage"]));
    nextBetUnlockTooltip->SetDescription(TextOf(data["betDescriptionMessage"]),
                                         TextOf(data["casinoModuleMachineInfo"]["BonusBetMessage"]));
  }
  for (const auto& button : dashButtonManager->Buttons(Info)) {
    if (const auto analytic = button->Get<Integration::ClickAnalytic>())
      analytic->parameters.Description = currentGameId;
  }
  ReadBetUpMessages(data);
  BetsChangedHandler();
  SetBetIndex(bets.DefaultIndex(FreePlay()), false, false);
  if (FreePlay()) KeepBet({currentBetIndex, CurrentBetStop().ServerIndex});
  if (const auto requested = std::exchange(dashStateSetDuringLoad, std::nullopt)) UpdateDashState(*requested);
}

// A machine that was left in the middle of a spin opens where it was, with the same bet and what that has won.
void DashController::ReopenLastSpin(const INetworkData& data) {
  const INetworkData lastSpin = data["lastSpin"];
  SetFreePlay(false);
  if (!lastSpin) return;
  const bool keepsBet = ValueOr(lastSpin["NextLocation"]["UseSameBet"], false);
  SetFreePlay(keepsBet || !ValueOr(data["wasPresentationCompleteCalled"], true));
  if (!FreePlay()) return;
  TakeValue(lastSpin["BetInformation"]["BetStopIndex"], bets.defaultStop);
  const Integration::CabinetInterface::WonSoFar won(lastSpin, data["machineStates"]["Base"]["data"]);
  const std::int64_t ways = WaysIn(lastSpin);
  winMeter->ReopenBet(won.before + (won.inAll - won.before) / ways,
                      ValueOr(lastSpin["SpinResult"]["Winnings"]["Total"], std::int64_t{0}) / ways,
                      ValueOr(data["player"]["coins"], std::int64_t{0}));
  // A bonus that has saved how far it is opens once more.
  const char* const opens = data["machineInfo"]["PowerHitData"] ? "Location" : "NextLocation";
  const bool isInBonus = keepsBet || ValueOr<std::string>(lastSpin[opens]["Game"], "Base") != "Base";
  const auto shown = static_cast<double>(isInBonus ? won.before : won.inAll);
  if (shown == 0) return;
  winMeter->currentSpin = {shown, shown, true};
  winMeter->ShowWinnings();
}

void DashController::ReadBetUpMessages(const INetworkData& data) {
  if (betUpMessage) betUpMessage->SetData(data["machineInfo"]["betUpMessageArray"]);
}

void DashController::SetProgressiveBetData(const INetworkData& data) {
  bets.SetMaxBetStop(data);
  if (IsMachineOpen() && !previousBet) ShowWager();  // to take part in the jackpot costs a little more
  BetsChangedHandler();
  // With the end of an offer the highest bets may be locked again.
  if (IsMachineOpen() && currentBetIndex > bets.Last()) KeepBet({currentBetIndex, CurrentBetStop().ServerIndex});
}

// Other stops may be unlocked now, or cost something else.
void DashController::BetsChangedHandler() {
  if (!bets.AreUnlocked()) return;
  using Skin = IncrementBetButton::IncrementBetButtonSkin;
  if (!IsMaxBet()) {
    for (const auto& button : dashButtonManager->Buttons<IncrementBetButton>(IncreaseBet)) {
      if (button->GetButtonSkin() == Skin::Active) continue;
      button->SetButtonSkin(Skin::Active);
      EnableBetButtons();
      IncrementButtonChangedEvent(false);
    }
  }
  if (!IsMachineOpen()) return;
  if (notification) notification->SetMinimumBet(bets.MinimumProgressiveBet());
  for (const Ref<MaxBetTooltip>& tooltip : {maxBetTooltip, maxSuperBetTooltip}) {
    if (tooltip) tooltip->SetMaxBet(bets.WagerAt(bets.Last()));
  }
  if (nextBetUnlockTooltip) nextBetUnlockTooltip->SetNextBetUnlock(bets.NextBetUnlock());
}

void DashController::CheckForAvailableBetStopChangeOnLastSpin() {
  const auto index = previousBet ? bets.IndexOf(previousBet->serverIndex) : std::nullopt;
  if (!previousBet || (!index && FreePlay())) return;  // free games go on with the bet that has won them
  const int before = std::exchange(previousBet, std::nullopt)->index;
  SetBetIndex(index.value_or(before), false, false);
}

void DashController::SetBetIndex(int index, bool showQualifying, bool onlySetCurrentIndex) {
  if (!bets.AreUnlocked()) return;
  const bool wasMaxBet = IsMaxBet();
  const int oldIndex = std::exchange(currentBetIndex, bets.Clamp(index, FreePlay()));
  ShowWager();

  if (betUpMessage) {
    betUpMessage->SetBetIndex(currentBetIndex);
    betUpMessage->Hide(!bets.ProgressiveActive() || bets.IsProgressive(currentBetIndex));
  }
  if (nextBetUnlockTooltip) {
    nextBetUnlockTooltip->UpdateDescription(CurrentBetStop().AmountPerLine, bets.IsProgressive(currentBetIndex));
  }
  if (showQualifying && bets.ProgressiveUnlocked() && bets.IsProgressive(currentBetIndex)) ShowPaylines();
  if (!wasMaxBet && index == bets.Last() && ShownOrShowing()) {
    const Ref<MaxBetTooltip>& tooltip = superBetActive && maxSuperBetTooltip ? maxSuperBetTooltip : maxBetTooltip;
    if (tooltip) tooltip->Show();
  }
  if (Running()) {
    const auto news = bets.Compare(oldIndex, currentBetIndex);
    if (notification && !suppressNotifications) notification->ShowQualification(news);
    if (betMeterAnimator && !onlySetCurrentIndex) betMeterAnimator->Play("BetIncrement");
  }
  if (!onlySetCurrentIndex) {
    Disable({DecreaseBet, IncreaseBet});
    EnableBetButtons();
  }
  UpdateDecrementButtonSkin();
  UpdateIncrementButtonSkin();
  BetChangedEvent(currentBetIndex, IsMaxBet());
}

void DashController::ShowWager() { wagerText->text = CoinUtils::ConvertNumberToCoinString(GetCurrentTotalWager()); }

void DashController::ChangeBet(int index) {
  suppressNotifications = false;
  if (winMeter->WinAnimationActive()) {
    winMeter->SlamRollup();
  } else {
    winMeter->ignoreNextRollup = true;
  }
  SetBetIndex(index, false, false);
}

// From now on the same button spins. The second half of a double tap isn't meant for that.
void DashController::SetBetAsMax() {
  ChangeBet(bets.Last());
  for (const auto& button : dashButtonManager->Buttons(MaxBet)) PointerDispatcher::Renew(button);
}

void DashController::SetBetIndexToPlayableAmount(std::int64_t balance) {
  int index = currentBetIndex;
  while (index > 0 && bets.WagerAt(index) > balance) --index;
  PlayBetSound(index);
  SetBetIndex(index, false, false);
}

// The higher the bet, the higher the tone: by an octave from the machine's lowest to its highest.
void DashController::PlayBetSound(int newIndex) { changeBetAudio.Play({.pitch = 1 + bets.HeightOf(newIndex)}); }

void DashController::UpdateIncrementButtonSkin() {
  using enum IncrementBetButton::IncrementBetButtonSkin;
  for (const auto& button : dashButtonManager->Buttons<IncrementBetButton>(IncreaseBet)) {
    button->SetButtonSkin(IsMaxBet() ? LimitReached : Active);
  }
}

void DashController::UpdateDecrementButtonSkin() {
  using enum IncrementBetButton::IncrementBetButtonSkin;
  for (const auto& button : dashButtonManager->Buttons<IncrementBetButton>(DecreaseBet)) {
    button->SetButtonSkin(currentBetIndex == 0 ? LimitReached : Active);
  }
}

void DashController::ShowSuperBet(bool show) {
  if (!superBet) return;
  superBetActive = show;
  if (maxBetTooltip && show) maxBetTooltip->SetActive(false);
  if (maxSuperBetTooltip && !show) maxSuperBetTooltip->SetActive(false);
  if (show) {
    superBet->Show();
  } else {
    superBet->Hide(false);
  }
}

void DashController::ShowSuperBetDuringSpin(bool show) {
  if (!superBetActive || superBetHiddenDuringSpin != show) return;
  superBetHiddenDuringSpin = !show;
  if (show) {
    superBet->Show();
  } else {
    superBet->Hide(true);
  }
}

}  // namespace Vorq::Cabinet

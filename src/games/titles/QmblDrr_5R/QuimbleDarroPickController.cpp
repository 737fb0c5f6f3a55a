/*
 * Runs a bonus of many picks whose results the server has fixed beforehand: a touch takes the next
 * entry of pickValues, wherever it lands. The sum and the number of picks are worked out anew from
 * pickValues and picksMade, so those two are the state that counts. A pick goes to the award pool;
 * when its award has been shown, coins go to the win meter, further picks to the counter, and a
 * jackpot starts a presentation of its own. The ends of awards, rollups and jackpots meet in
 * CheckForTheEnd, which plays the outro or waits for the next touch. A second, small class asks
 * the server for a single pick.
 */
#include "QuimbleDarroPickController.h"

#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/GameController.h"
#include "integration/games/IGameLayer.h"

namespace Games::QmblDrr_5R {

using namespace DataForwarderUtility;
using namespace Integration;

static const Registered<QuimbleDarroPickController> registeredQuimbleDarroPickController;
static const Registered<QODPickDataHolder> registeredQODPickDataHolder;

void QuimbleDarroPickController::Describe(Fields& fields) {
  PickControllerBase::Describe(fields);
  fields(NAMED(cashPickedAudio, additionalPicksVoiceOver, jackpotVoiceOver, winMeter, awardPool, pickButtons,
               sceneCameras, slamInput, showSlamButtonFlow, hideSlamButtonFlow, picksMadeDisplay, totalPicksDisplay,
               timeBeforeIdle, startIdleDelay, stopIdleDelay, totalWinText, jackpotRollupDuration));
  fields(NAMED(jackpotPresentationObject, jackpotRollupAudio, jackpotRollupTerminator, jackpotPreRollup, jackpotRollup,
               jackpotPostRollup, jackpotCleanupFlow, quattrixJackpotDisplay, richesJackpotDisplay,
               quattrixPresentationObject, richesPresentationObject, boostedJackpotAudio));
}

// What the server says

static QuimbleDarroPickType TypeCalled(const std::string& name) {
  // A name that is not listed here counts as credits, so a new kind of pick would be added to the
  // sum as coins.
  if (name == "Progressive2" || name == "Jackpot2") return QuimbleDarroPickType::QuattrixJackpot;
  if (name == "Progressive1" || name == "Jackpot1") return QuimbleDarroPickType::RichesJackpot;
  return name == "ExtraPicks" ? QuimbleDarroPickType::AdditionalPicks : QuimbleDarroPickType::Credits;
}

void QuimbleDarroPickController::HandleServerData(const INetworkData& data) {
  const INetworkData picks = Find(data, "PicksMade", DataType::ObjectArray);
  if (!picks) return;
  // Asked before the list is replaced. It tells whether the game has been waiting for this
  // message; if it arrives during the intro, OnIntroComplete goes on instead.
  const bool isAwaited = !HasRequiredData();
  pickValues.clear();
  for (const INetworkData& pick : picks.ChildData()) {
    pickValues.push_back({LongAt(pick, "Value"), TypeCalled(TextAt(pick, "Type"))});
  }
  CalculateBonusState();
  if (isAwaited && isPlaying) GoOn();
}

INetworkData QuimbleDarroPickController::PowerhitData() const {
  // The count is enough, because the values come from the server's list.
  return ObjectData(featureName, {IntData("PicksMade", static_cast<int>(picksMade))});
}

void QuimbleDarroPickController::HandlePowerhitData(const INetworkData& data) {
  picksMade = static_cast<size_t>(std::max<std::int64_t>(0, LongAt(data, "PicksMade", static_cast<int>(picksMade))));
  // Recomputed here as in HandleServerData, so the saved count and the list may arrive in either
  // order.
  CalculateBonusState();
}

void QuimbleDarroPickController::CalculateBonusState() {
  std::int64_t sum = 0;
  currentPickCount = STARTING_PICK_COUNT;
  // Starts from nothing, so calling it again adds nothing twice. With 400, ExtraPicks 2 and 250 in
  // the list and two picks made, the sum is 400 and the count 32; the third pick makes it 650. The
  // min is for a count restored before the list is there.
  for (size_t pick = 0; pick < std::min(picksMade, pickValues.size()); ++pick) {
    const auto& [value, type] = pickValues[pick];
    if (type == QuimbleDarroPickType::AdditionalPicks) {
      currentPickCount += static_cast<int>(value);
    } else {
      sum += value;
    }
  }
  SetTotalPickSum(sum);
}

void QuimbleDarroPickController::UpdatePickCounter() {
  if (picksMadeDisplay) picksMadeDisplay->text = std::to_string(picksMade);
  if (totalPicksDisplay) totalPicksDisplay->text = std::to_string(currentPickCount);
}

// Its course

void QuimbleDarroPickController::Initialize() {
  if (std::exchange(Initialized, true)) return;
  for (const auto& button : pickButtons) {
    button->OnPickMade.AddUnique(this, &QuimbleDarroPickController::OnPickMade);
    button->Enable(false);
  }
  cashPicked.clip = cashPickedAudio;
  cashPicked.Load();
  awardPool->OnAwardPresentationComplete.AddUnique(this, &QuimbleDarroPickController::OnAwardPresentationComplete);
  awardPool->OnAllPresentationComplete.AddUnique(this, &QuimbleDarroPickController::OnAllActiveAwardsComplete);
  winMeter->OnRollupComplete.AddUnique(this, &QuimbleDarroPickController::OnRollupComplete);
  winMeter->SetDisplay(0, false);
  UpdatePickCounter();
}

void QuimbleDarroPickController::Cleanup() {
  if (!std::exchange(Initialized, false)) return;
  // Taken off first, so that no count ended during the cleanup leads back into the game.
  winMeter->OnRollupComplete.Remove(this, &QuimbleDarroPickController::OnRollupComplete);
  if (performingJackpotPresentation) CleanupjackpotPresentation();
  DisableSlamming();
  StopIdle();
  EnableButtons(false);
  awardPool->Cleanup();
  cashPicked.Unload();
  pickValues.clear();
  picksMade = 0;
  isPlaying = isOver = false;
  // With the list empty, this brings the sum to 0 and the count back to STARTING_PICK_COUNT.
  CalculateBonusState();
}

void QuimbleDarroPickController::Play() {
  isPlaying = false;
  PickControllerBase::Play();
}

void QuimbleDarroPickController::OnIntroComplete() {
  isPlaying = true;
  GoOn();
}

// The player may grab, or all of it is his. Nothing happens before the server has said what there is.
void QuimbleDarroPickController::GoOn() {
  if (FinalPickSelected()) return CheckForTheEnd();
  const auto isOn = [](const Ref<Camera>& camera) { return camera && camera->Running(); };
  // Searched from the back, so the last running camera wins. It is chosen anew each time, as the
  // cameras may have been switched since.
  const auto camera = std::find_if(sceneCameras.rbegin(), sceneCameras.rend(), isOn);
  for (const auto& button : pickButtons) {
    button->Initialize(camera == sceneCameras.rend() ? Ref<Camera>(Camera::Main()) : *camera);
  }
  EnableButtons(HasRequiredData());
  StartIdleTimer();
}

void QuimbleDarroPickController::EnableButtons(bool enable) {
  for (const auto& button : pickButtons) button->Enable(enable);
}

void QuimbleDarroPickController::OnPickMade(glm::vec2 position) {
  // FinalPickSelected also guards the index below: past this line picksMade is smaller than
  // pickValues.size().
  if (!isPlaying || !HasRequiredData() || FinalPickSelected() || performingJackpotPresentation) return;
  StopIdle();
  cashPicked.LoadAndPlay();
  const QuimbleDarroPickValue pick = pickValues[picksMade++];
  // Written before the state is recomputed, so further picks do not show in the total yet: it
  // stays at 30 and turns to 32 when their award has been shown, or at the next grab.
  UpdatePickCounter();
  CalculateBonusState();
  InvokePowerhitDataChanged();
  InvokeAwardUpdated();
  // After a jackpot GoOn switches them on again. Until its award has landed
  // performingJackpotPresentation is still false, so the buttons must hold off the player.
  if (FinalPickSelected() || pick.IsJackpot()) EnableButtons(false);
  if (pick.IsJackpot() && jackpotVoiceOver) jackpotVoiceOver->Play();
  if (pick.PickType == QuimbleDarroPickType::AdditionalPicks && additionalPicksVoiceOver) {
    additionalPicksVoiceOver->Play();
  }
  awardPool->Perform(pick, position);
}

void QuimbleDarroPickController::OnAwardPresentationComplete(const QuimbleDarroPickValue& pick, bool) {
  if (pick.IsJackpot()) {
    StartJackpotPresentation(pick);
  } else if (pick.PickType == QuimbleDarroPickType::AdditionalPicks) {
    UpdatePickCounter();
  } else if (!performingJackpotPresentation) {  // that counts all of it
    // A jackpot sets the meter to the whole sum, including coins still in the air. If it stands at
    // 1000 and an award of 200 from that sum lands late, the min keeps it at 1000 instead of 1200.
    winMeter->SetDisplay(std::min(winMeter->Target() + pick.PickValue, TotalPickSum()), true);
  }
}

void QuimbleDarroPickController::OnRollupComplete(std::int64_t) {
  if (!performingJackpotPresentation) return CheckForTheEnd();
  jackpotRollup->InterruptReset(false);
  jackpotPostRollup->PerformDelayAction({this, &QuimbleDarroPickController::OnJackpotOutroComplete});
}

// Once everything has been shown, whatever came last.
void QuimbleDarroPickController::CheckForTheEnd() {
  // Whichever of the three ends last gets past this line; the earlier ones return and leave it to
  // that one.
  if (performingJackpotPresentation || awardPool->HasActiveAwards() || winMeter->RollingUp()) return;
  if (FinalPickSelected()) {
    PlayOutro();
  } else {
    StartIdleTimer();
  }
}

void QuimbleDarroPickController::PlayOutro() {
  // Several ways lead here, and the outro may start once until Cleanup clears the flag.
  if (std::exchange(isOver, true)) return;
  DisableSlamming();
  StopIdle();
  winMeter->SetDisplay(TotalPickSum(), false);
  if (totalWinText) totalWinText->text = FormatNumber(TotalPickSum(), "n0");
  PickControllerBase::PlayOutro();
}

// Jackpots

static void Write(const std::vector<Ref<Label>>& texts, std::int64_t value) {
  for (const auto& text : texts) text->text = FormatNumber(value, "n0");
}

void QuimbleDarroPickController::StartJackpotPresentation(const QuimbleDarroPickValue& pick) {
  const bool isQuattrix = pick.PickType == QuimbleDarroPickType::QuattrixJackpot;
  winMeter->InterruptReset(false);  // its end would be taken for that of the jackpot's own count
  performingJackpotPresentation = true;
  EnableSlamming();
  Write(isQuattrix ? quattrixJackpotDisplay : richesJackpotDisplay, pick.PickValue);
  if (isQuattrix && boostedJackpotAudio) boostedJackpotAudio->Play();
  for (const auto& shown :
       {jackpotPresentationObject, isQuattrix ? quattrixPresentationObject : richesPresentationObject}) {
    if (shown) shown->SetActive(true);
  }
  jackpotPreRollup->PerformDelayAction({this, &QuimbleDarroPickController::OnJackpotIntroComplete});
}

void QuimbleDarroPickController::OnJackpotIntroComplete(IDelayElement&) {
  jackpotRollup->PerformDelayAction({});
  // The same comparison as in SetDisplay, made before the target moves. If the meter already
  // stands at the sum, nothing rolls and no event comes, so the end is called by hand; otherwise
  // the presentation would stay here.
  const bool counts = winMeter->Target() < TotalPickSum();
  winMeter->SetDisplay(TotalPickSum(), true, jackpotRollupDuration, jackpotRollupAudio, jackpotRollupTerminator);
  if (!counts) OnRollupComplete(TotalPickSum());
}

void QuimbleDarroPickController::OnJackpotOutroComplete(IDelayElement&) {
  // Has to come first, because CheckForTheEnd returns while the presentation is still marked as
  // running.
  CleanupjackpotPresentation();
  GoOn();
}

void QuimbleDarroPickController::CleanupjackpotPresentation() {
  for (const auto& step : {jackpotPreRollup, jackpotRollup, jackpotPostRollup}) step->InterruptReset(false);
  // Ended silently before SetDisplay, which would otherwise close a running count with its event,
  // and OnRollupComplete would start the part after the rollup once more.
  winMeter->InterruptReset(false);
  winMeter->SetDisplay(TotalPickSum(), false);
  performingJackpotPresentation = false;
  for (const auto& shown : {jackpotPresentationObject, quattrixPresentationObject, richesPresentationObject}) {
    if (shown) shown->SetActive(false);
  }
  jackpotCleanupFlow->PerformDelayAction({});
  DisableSlamming();
}

void QuimbleDarroPickController::EnableSlamming() {
  if (!slamInput || std::exchange(slammingEnabled, true)) return;
  slamInput->Initialize();
  slamInput->SlamInputReceived.AddUnique(this, &QuimbleDarroPickController::OnSlamInput);
  slamInput->Enable(true);
  hideSlamButtonFlow->InterruptReset(false);
  showSlamButtonFlow->PerformDelayAction({});
}

void QuimbleDarroPickController::DisableSlamming() {
  // The flag is set only where slamInput exists, so it needs no test of its own below.
  if (!std::exchange(slammingEnabled, false)) return;
  slamInput->Enable(false);
  slamInput->SlamInputReceived.Remove(this, &QuimbleDarroPickController::OnSlamInput);
  slamInput->Cleanup();
  showSlamButtonFlow->InterruptReset(false);
  hideSlamButtonFlow->PerformDelayAction({});
}

void QuimbleDarroPickController::OnSlamInput() {
  // The awards vanish without events. Their coins are in the sum that the jackpot's cleanup shows,
  // and UpdatePickCounter makes up for further picks among them.
  awardPool->SlamAll(false, false);
  if (performingJackpotPresentation) CleanupjackpotPresentation();
  UpdatePickCounter();
  GoOn();
}

// A player who thinks about it

void QuimbleDarroPickController::StartIdleTimer() {
  // One wait at a time: awards that finish meanwhile do not start it again. A grab ends it through
  // StopIdle.
  if (isIdling || idleMonitor || !HasRequiredData() || FinalPickSelected()) return;
  idleMonitor = StartRoutine(Idle());
}

Routine QuimbleDarroPickController::Idle() {
  co_await Seconds(timeBeforeIdle);
  isIdling = true;
  stopIdleDelay->InterruptReset(false);
  startIdleDelay->PerformDelayAction({});
}

void QuimbleDarroPickController::StopIdle() {
  idleMonitor.Stop();
  // If the player grabs before the time is up, only the wait is cancelled and neither delay is
  // touched.
  if (!std::exchange(isIdling, false)) return;
  startIdleDelay->InterruptReset(false);
  stopIdleDelay->PerformDelayAction({});
}

// A player who comes back

void QuimbleDarroPickController::OnActivePowerhitLoad() {
  PickControllerBase::OnActivePowerhitLoad();
  InterruptReset(false);
}

void QuimbleDarroPickController::OnActivePowerhitControl() {
  PickControllerBase::OnActivePowerhitControl();
  // A returning player skips the intro; if all picks were already made, GoOn leads straight to the
  // end.
  OnIntroComplete();
}

void QuimbleDarroPickController::PerformDelayAction(const DelayCallback& callback) {
  InterruptReset(false);
  // There is nothing to wait for, so the callback runs within this call.
  callback(*this);
}

void QuimbleDarroPickController::InterruptReset(bool) {
  UpdatePickCounter();
  winMeter->SetDisplay(TotalPickSum(), false);
}

// A single pick

void QODPickDataHolder::ForwardData(const INetworkData& resultData) {
  if (!Is(resultData, DataType::Object)) return;
  BeginReading();
  ParseCyclePickData(0, resultData);
}

void QODPickDataHolder::ParseCyclePickData(int cycle, const INetworkData& data) {
  GetCycleData(cycle)->PicksPerCycle = 1;
  if (pickValueDataHolder) pickValueDataHolder->ParseCycleData(cycle, data);
}

void QODPickDataHolder::SendPickRequest() {
  const auto& picked = CurrentCycleData()->PreviouslyPickedIndices;
  // Noted before the request goes out, so that both stand when the answer comes. With
  // sendPickIndex on, back() needs an index to have been recorded already.
  picksAskedFor = picked.size();
  waitingForPickData = true;
  Items items = {StringData("machineId", IGameLayer::Instance()->GameName())};
  if (sendExpectedGameData) items.push_back(StringData("ExpectedGame", featureName));
  if (sendPickIndex) items.push_back(ObjectData("ClientResponse", {StringData("pick", std::to_string(picked.back()))}));
  GameController::Instance()->RequestManager().SendGameRequest(GamePickRequest(std::move(items)));
}

}  // namespace Games::QmblDrr_5R

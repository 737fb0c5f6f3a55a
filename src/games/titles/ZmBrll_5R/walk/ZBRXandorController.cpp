/*
 * Walks the cockroach over the cells in a winding line and counts up what each one wins. Perform
 * starts or resumes the walk, CheckWin presents a paying cell, MoveNextPosition hops on, and
 * EndBonus finishes after the last. currentCockroachIndex is the shared state: position, win data
 * and background all follow from it, and it is saved so that an interrupted walk can go on. A slam
 * jumps to the next paying cell. Rest settles meter and balance before the bonus data is dropped.
 */
#include "ZBRXandorController.h"

#include <fmt/format.h>

#include "games/core/GameLoadUtility.h"
#include "games/core/data/DataForwarderUtility.h"
#include "games/core/flow/powerhit/PowerHitFlows.h"
#include "integration/cabinet/ICabinetManager.h"
#include "integration/casino/ICasinoManager.h"
#include "platform/Log.h"

namespace Games::ZmBrll_5R {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<ZBRXandorController> registeredZBRXandorController;

static constexpr char indexName[] = "CurrentCockroachIndex";
static constexpr int rows = 3;

void ZBRXandorController::Describe(Fields& fields) {
  fields(NAMED(xandorDataForwarder, bonusHasWinsCondition, cycleWinsStep, winCycleDelay, totalWinTextArea,
               totalWinTextSizers, cockroachCoordinates, wildBackgrounds, cockroachAnimation, cockroachDropIn,
               cockroachDropOut, cockroachHopDown, cockroachHopUp, cockroachHopOver, cockroachLookAround,
               cockroachWin));
  fields("slamInputButton", slam.detector);
}

void ZBRXandorController::OnStarted() {
  if (xandorDataForwarder) {
    xandorDataForwarder->ForwardXandorWins.Add(this, &ZBRXandorController::OnXandorDataReceived);
  }
}

void ZBRXandorController::OnXandorDataReceived(const XandorBonusData& bonusData) {
  currentBonusData = bonusData;
  // Data that arrives while the game is still loading counts as paid, so nothing is withheld from
  // the balance for it.
  isPaid = !GameLoadUtility::GameLoaded();
  const std::int64_t total = bonusData.totalBonusWin;
  // The number of digits picks the font size: 12500 has 5, so it takes the sizer for 5. If none
  // matches, a default TextSizer is used.
  const int digits = static_cast<int>(std::to_string(total).size());
  const auto known = std::ranges::find(totalWinTextSizers, digits, &TextSizer::digits);
  if (known == totalWinTextSizers.end()) {
    Platform::Log::Warning(fmt::format("INVALID DIGIT COUNT: {}\nREVERTING TO DEFAULT SIZES", digits));
  }
  const TextSizer sizer = known == totalWinTextSizers.end() ? TextSizer() : *known;
  if (total >= 1 && totalWinTextArea) {
    totalWinTextArea->text = FormatNumber(total, "N0");
    totalWinTextArea->fontSize = static_cast<float>(sizer.fontSize);
    totalWinTextArea->Owner().localScale = sizer.scale;
  }
  if (bonusHasWinsCondition) bonusHasWinsCondition->SetPasses(total >= 1);
}

// The way

int ZBRXandorController::CurrentRow() const {
  const int steps = currentCockroachIndex % rows;
  // Even reels are walked from row 0 to row 2, odd ones back from row 2 to row 0. An index of 5
  // has 2 steps, which is row 0 in an odd reel.
  return CurrentReel() % 2 == 0 ? steps : rows - 1 - steps;
}

const ZBRXandorController::XandorWinData& ZBRXandorController::CurrentWinData() const {
  // The wins are stored reel by reel from row 0, not in walking order, so the index can't be used
  // directly: reel 1, row 2 is entry 5. Needs currentBonusData, and at() throws for a cell that
  // isn't there.
  return currentBonusData->xandorWins.at(static_cast<size_t>(CurrentReel() * rows + CurrentRow()));
}

glm::vec3 ZBRXandorController::PositionOf(int reel, int row) const {
  const auto& [start, end, reelPositions, rowPositions] = cockroachCoordinates;
  const auto at = [](const std::vector<float>& places, int place) {
    // A place missing from the coordinates counts as 0.
    return place < static_cast<int>(places.size()) ? places[static_cast<size_t>(place)] : 0.0f;
  };
  return {at(reelPositions, reel), at(rowPositions, row), start.z};
}

void ZBRXandorController::PlaceCockroach(glm::vec3 position) {
  if (cockroachAnimation) cockroachAnimation->Owner().localPosition = position;
}

void ZBRXandorController::Make(const Ref<ZBRCockroachAnimation>& move, Next next, bool useFinalPosition) {
  StartRoutine(WaitForAnimation(move, next, useFinalPosition));
}

Routine ZBRXandorController::WaitForAnimation(Ref<ZBRCockroachAnimation> animationToPlay, Next next,
                                              bool useFinalPosition) {
  // Only one move runs at a time, so the last one must be silent and back in its pose before this
  // one plays.
  if (currentPlayingCockroach) currentPlayingCockroach->Stop();
  currentPlayingCockroach = animationToPlay;
  if (cockroachAnimation) cockroachAnimation->Owner().SetActive(true);
  if (animationToPlay) animationToPlay->Play();
  const glm::vec3 target = useFinalPosition ? cockroachCoordinates.finalPosition : NextCockroachPosition();
  co_await Seconds(animationToPlay ? animationToPlay->AnimationTime() : 0);
  // The pose goes back first and the cockroach is then put where the move has led. Without the
  // placing it would jump back to where it started.
  if (animationToPlay) animationToPlay->SnapClip();
  PlaceCockroach(target);
  // The cockroach already stands in its new place while the rest of the sound is heard.
  if (animationToPlay && animationToPlay->WaitTime() > 0) co_await Seconds(animationToPlay->WaitTime());
  if (animationToPlay) animationToPlay->Stop();
  (this->*next)();
}

void ZBRXandorController::Perform() {
  if (NeedsData()) {
    Platform::Log::Error("currentBonusData null");
    return Finish();  // the player would wait for ever
  }
  isWalking = true;
  slam.Listen({this, &ZBRXandorController::OnCockroachSlammed});
  PlaceCockroach(NextCockroachPosition());
  // A resumed walk has its index and amount from OnPowerHitGameLoaded, so it needs no drop in.
  if (currentCockroachIndex > 0) return StartLookAround();
  currentWinMeterAmount = CurrentWinData().totalWin;
  WithholdWhatIsYetToCome(currentBonusData->totalBonusWin);
  Make(cockroachDropIn, &ZBRXandorController::StartLookAround);
}

void ZBRXandorController::CheckWin() {
  if (!IsPaying()) {
    return GameLoadUtility::RunAfterGameReceivesControl({this, &ZBRXandorController::MoveNextPosition});
  }
  // Adds up everything from the first cell to this one and leaves the index where it was.
  SetCurrentWinAmount(currentCockroachIndex);
  SetMeter(currentWinMeterAmount, CurrentWinData().totalWin, true);
  // If the bonus wins 150 and the cells up to here have won 50, then 100 stay withheld.
  WithholdWhatIsYetToCome(currentBonusData->totalBonusWin - currentWinMeterAmount);
  if (cycleWinsStep) cycleWinsStep->UpdateWinsList(CurrentWinData().winEntries);
  ShowBackground(true);
  // OnCockroachSlammed recognises by this that a win is being shown.
  currentPlayingCockroach = cockroachWin;
  if (cockroachWin) cockroachWin->Play();
  winCycleDelay->PerformDelayAction({this, &ZBRXandorController::OnWinCycleComplete});
}

void ZBRXandorController::OnWinCycleComplete(IDelayElement&) {
  ShowBackground(false);
  if (cockroachWin) cockroachWin->Stop();
  GameLoadUtility::RunAfterGameReceivesControl({this, &ZBRXandorController::MoveNextPosition});
}

void ZBRXandorController::MoveNextPosition() {
  // The call may come after Rest has ended the walk.
  if (!isWalking) return;
  // Both are needed below to choose the hop, so they are read before the index moves on.
  previousReel = CurrentReel();
  previousRow = CurrentRow();
  if (++currentCockroachIndex >= CellCount()) return Make(cockroachDropOut, &ZBRXandorController::EndBonus, true);
  // Saved before the hop, so a player who comes back resumes at the new cell.
  SaveIndex(currentCockroachIndex);
  // A change of reel is a hop over. Within a reel, going from row 2 to row 1 is a hop up, and from
  // row 0 to row 1 a hop down.
  const auto& hop = CurrentReel() != previousReel ? cockroachHopOver
                    : CurrentRow() < previousRow  ? cockroachHopUp
                                                  : cockroachHopDown;
  Make(hop, &ZBRXandorController::StartLookAround);
}

void ZBRXandorController::ShowBackground(bool show) {
  // Follows the index, so a background must be hidden before the index changes.
  const auto cell = static_cast<size_t>(CurrentReel() * rows + CurrentRow());
  if (cell < wildBackgrounds.size() && wildBackgrounds[cell]) wildBackgrounds[cell]->SetActive(show);
}

// What has been won

void ZBRXandorController::SetCurrentWinAmount(int index) {
  currentWinMeterAmount = 0;
  for (int i = 0; i <= index && i < CellCount(); ++i) {
    // CurrentWinData reads this index, so the loop moves it along. It ends on the given cell, or
    // on the last one if the given index lies beyond, and OnPowerHitGameLoaded uses this to
    // restore the position.
    currentCockroachIndex = i;
    currentWinMeterAmount += CurrentWinData().totalWin;
  }
}

void ZBRXandorController::SetMeter(std::int64_t total, std::int64_t win, bool countsOn) {
  ICabinetManager::Instance()->SetIncrementScore(countsOn);
  ICabinetManager::Instance()->SetSpinResult({.TotalWinnings = static_cast<double>(currentBonusData->wonBefore + total),
                                              .SpinWinnings = static_cast<double>(win)});
}

// The reply has told the casino all of it.
void ZBRXandorController::WithholdWhatIsYetToCome(std::int64_t coins) const {
  if (!isPaid) Integration::ICasinoManager::Instance()->WithholdCoinsFromPlayerBalance(coins);
}

void ZBRXandorController::SaveIndex(int index) const { PowerHitFlows::Save({Integration::IntData(indexName, index)}); }

// A player in a hurry

void ZBRXandorController::OnCockroachSlammed() {
  // Stops the current move from calling its next step, which would run beside the slammed walk.
  StopRoutines();
  // The cockroach is already dropping out, so only the end is left.
  if (currentCockroachIndex >= CellCount()) return EndBonus();
  const Ref<ZBRCockroachAnimation> move = std::exchange(currentPlayingCockroach, {});
  if (move) move->Stop();
  if (move && move == cockroachWin) {
    ICabinetManager::Instance()->SlamRollup();
    winCycleDelay->InterruptReset(false);
    ShowBackground(false);
    // This win has been counted in full, so the search below starts after it.
    ++currentCockroachIndex;
  }
  while (currentCockroachIndex < CellCount() && !IsPaying()) ++currentCockroachIndex;
  GameLoadUtility::RunAfterGameReceivesControl({this, &ZBRXandorController::CheckAfterSlam});
}

void ZBRXandorController::CheckAfterSlam() {
  if (!isWalking) return;
  if (cockroachAnimation) cockroachAnimation->Owner().SetActive(true);
  // A paying cell was found: its win is shown at once, without a hop or a look around.
  if (currentCockroachIndex < CellCount()) {
    SaveIndex(currentCockroachIndex);
    PlaceCockroach(NextCockroachPosition());
    return CheckWin();
  }
  // The index now lies past the last cell, so the place is given directly: the bottom of reel 4,
  // where the walk ends.
  PlaceCockroach(PositionOf(4, rows - 1));
  Make(cockroachDropOut, &ZBRXandorController::EndBonus, true);
}

// The end

void ZBRXandorController::EndBonus() {
  // Rest still needs the bonus data, which EndXandorPresentation drops afterwards.
  Rest();
  GameLoadUtility::RunAfterGameReceivesControl({this, &ZBRXandorController::EndXandorPresentation});
}

void ZBRXandorController::Rest() {
  // Runs once for each walk, however many ways lead here.
  if (!std::exchange(isWalking, false)) return;
  StopRoutines();
  slam.Ignore();
  if (const auto move = std::exchange(currentPlayingCockroach, {})) move->Stop();
  if (cockroachAnimation) cockroachAnimation->Owner().SetActive(false);
  winCycleDelay->InterruptReset(false);
  // Releases whatever was still held back, even if the walk was cut short.
  WithholdWhatIsYetToCome(0);
  // The meter jumps to the full bonus win, on top of what was won before it.
  SetMeter(currentBonusData->totalBonusWin, currentBonusData->wonBefore + currentBonusData->totalBonusWin, false);
  ICabinetManager::Instance()->SlamRollup();
  for (const auto& background : wildBackgrounds) {
    if (background) background->SetActive(false);
  }
  if (cycleWinsStep) cycleWinsStep->InterruptReset(false);
  // The next walk starts from the first cell again, with a drop in.
  previousReel = previousRow = currentCockroachIndex = 0;
  currentWinMeterAmount = 0;
}

void ZBRXandorController::EndXandorPresentation() {
  // Rest has set the index to 0, so the cell count is saved to mark the walk as done.
  SaveIndex(CellCount());
  currentBonusData.reset();
  Finish();
}

// The player comes back

void ZBRXandorController::OnPowerHitGameLoaded(const std::string&, const INetworkData& powerhitData,
                                               const INetworkData&) {
  const auto saved =
      static_cast<int>(DataForwarderUtility::LongAt(powerhitData, std::string("GameData\\") + indexName));
  if (saved > 0) SetCurrentWinAmount(saved);
  if (currentCockroachIndex > 0) {
    // CheckWin will count the current cell again, so its win is left out here. If the cells so far
    // add up to 300 and this one won 100, the meter shows 200.
    const std::int64_t shown = currentWinMeterAmount - CurrentWinData().totalWin;
    PlaceCockroach(NextCockroachPosition());
    if (cockroachAnimation) cockroachAnimation->Owner().SetActive(true);
    SetMeter(shown, shown, true);
    ICabinetManager::Instance()->SlamRollup();
  }
  Platform::Log::Warning("Power Hit Loaded");
}

}  // namespace Games::ZmBrll_5R

/*
 * Plays a bonus in rounds, of which round 0 picks a guest and the later ones share a single
 * controller. The member singleRoundControllerInterface holds the round in play and also tells
 * whether play has begun, until Cleanup empties it. Each round is listened to before it starts and
 * ignored once it is complete. The picked guest is saved with the powerhit data, so that a
 * returning player finds the same one.
 */
#include "ZBRMultiRoundPickController.h"

#include <fmt/format.h>

#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::ZmBrll_5R {

static const Registered<ZBRMultiRoundPickController> registeredZBRMultiRoundPickController;

static constexpr char CHARACTER_PICKED[] = "CharacterPicked";

void ZBRMultiRoundPickController::Describe(Fields& fields) {
  MultiRoundPickController::Describe(fields);
  fields(NAMED(characterPickController, characterController, totalWinRollupMeter));
}

// Rounds

Ref<IPickController> ZBRMultiRoundPickController::SingleRoundController() const {
  const Ref<IPickController> round = currentRoundIndex == 0 ? characterPickController : singleRoundController;
  if (round) return round;
  Platform::Log::Error(fmt::format("ROUND CONTROLLER ERROR - Not Found.  Round index: {}", currentRoundIndex));
  return singleRoundControllerInterface;
}

void ZBRMultiRoundPickController::Play() {
  // Restoring powerhit data sets this too, so a following Play doesn't throw a restored round back
  // to round 0.
  if (singleRoundControllerInterface) return;  // it has begun
  currentRoundIndex = 0;
  previousRoundsData.clear();
  singleRoundControllerInterface = SingleRoundController();
  HearRound(*singleRoundControllerInterface);
  MultiRoundPickController::Play();
}

void ZBRMultiRoundPickController::StartRound() {
  singleRoundControllerInterface = SingleRoundController();
  HearRound(*singleRoundControllerInterface);
  MultiRoundPickController::StartRound();
}

void ZBRMultiRoundPickController::OnSubPresentationComplete(IPickController& round) {
  // Ignored before the base class goes on: rounds 1 and 2 use the same controller, and ignoring it
  // later could silence the round that has just begun.
  IgnoreRound(round);
  MultiRoundPickController::OnSubPresentationComplete(round);
}

void ZBRMultiRoundPickController::Cleanup() {
  singleRoundControllerInterface = {};
  for (const auto& round : {characterPickController, singleRoundController}) {
    if (!round) continue;
    IgnoreRound(*round);
    round->Cleanup();
  }
  MultiRoundPickController::Cleanup();
}

// The server

void ZBRMultiRoundPickController::HandleServerData(const INetworkData& data) {
  if (data && totalWinRollupMeter) {
    // Starting from 0 makes the meter count up the whole total each time data arrives.
    totalWinRollupMeter->SetValue(0);
    totalWinRollupMeter->ChangeValue(DataForwarderUtility::LongAt(data, "TotalBonusWin"));
  }
  MultiRoundPickController::HandleServerData(data);
}

// The player comes back

INetworkData ZBRMultiRoundPickController::PowerhitData() const {
  // The base class's entries are unpacked and wrapped again under the same feature name, with the
  // guest as one more entry.
  std::vector<INetworkData> items = MultiRoundPickController::PowerhitData().ChildData();
  items.push_back(
      Integration::IntData(CHARACTER_PICKED, characterController ? characterController->ActiveCharacterIndex() : -1));
  return Integration::ObjectData(featureName, std::move(items));
}

void ZBRMultiRoundPickController::HandlePowerhitData(const INetworkData& data) {
  if (characterPickController) characterPickController->Cleanup();  // only its own round lets a guest be picked
  if (characterController && data) {
    // Without a saved guest this is -1, which marks none as active and dims them all.
    const std::int64_t picked = DataForwarderUtility::LongAt(data, CHARACTER_PICKED, -1);
    characterController->SetPickedCharacter(static_cast<int>(picked));
  }
  MultiRoundPickController::HandlePowerhitData(data);
  // Chosen only after the base class has read the data, since the choice depends on
  // currentRoundIndex.
  singleRoundControllerInterface = SingleRoundController();
  HearRound(*singleRoundControllerInterface);
}

void ZBRMultiRoundPickController::OnActivePowerhitLoad() {
  // In round 0 no guest has been settled on yet, so they all ask to be picked again.
  if (characterController && (!HasRequiredData() || currentRoundIndex == 0)) {
    characterController->StartCharacterPickLoop();
  }
  MultiRoundPickController::OnActivePowerhitLoad();
}

}  // namespace Games::ZmBrll_5R

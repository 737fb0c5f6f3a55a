/*
 * Lets the player pick a guest, whose hidden value is a number of swings instead of a prize. The
 * pick is passed to the character controller, and the text shows the swings won. After the outro
 * the guest celebrates, and only when that ends or is slammed does the base class finish the
 * round.
 */
#include "ZBRPinataCharacterPickController.h"

#include "games/core/TellEach.h"
#include "games/core/data/DataForwarderUtility.h"

namespace Games::ZmBrll_5R {

using namespace DataForwarderUtility;

static const Registered<ZBRPinataCharacterPickController> registeredZBRPinataCharacterPickController;

void ZBRPinataCharacterPickController::Describe(Fields& fields) {
  SinglePickController::Describe(fields);
  fields(NAMED(characterController, textController));
  fields("slamInputButton", slam.detector);
}

void ZBRPinataCharacterPickController::HandleServerData(const INetworkData& data) {
  if (data) {
    availablePicks.clear();
    const INetworkData picks = Find(data, "AvailablePicks", DataType::ObjectArray);
    for (const INetworkData& pick : picks ? picks.GetObjectArrayData() : std::vector<INetworkData>()) {
      const INetworkData swings = Find(pick, "BonusInitiationValue", DataType::Int);
      // An entry without a whole number of swings is skipped, so three entries may give only two
      // picks.
      if (swings) availablePicks.push_back(MakeCounted<BasicPickValue>(swings.GetLongData(), false));
    }
  }
  if (isIdle) EnablePickButtons(HasRequiredData());
}

// It pays nothing.
void ZBRPinataCharacterPickController::CalculateWin() {
  // The picked value counts swings, so it must not end up in the win.
  SetTotalPickSum(0);
  SetGlobalMultiplier(1);
}

void ZBRPinataCharacterPickController::OnPickSelected(IPickButton& pick) {
  if (characterController) characterController->SetPickedCharacter(pick.PickIndex());
  SinglePickController::OnPickSelected(pick);
  // Asked for after the base class has handled the selection, so that the pick has its value.
  const auto swings = GetPickValue(pick.PickIndex());
  if (textController && swings) {
    textController->SetDisplayingText(ZBRPinataTextController::ZBRPinataTextType::PicksWon, swings->Value);
  }
}

// The guest comes forward.
void ZBRPinataCharacterPickController::OnOutroComplete() {
  TellEach(pickButtons->PickButtons(), "Cleanup", [](IPickButton& button) { button.Cleanup(); });
  // Listening starts before the celebration, because without an active guest the callback comes at
  // once. Its Ignore would then run too early, and the slam would stay active.
  slam.Listen({this, &ZBRPinataCharacterPickController::OnCharacterPickedSlammed});
  if (!characterController) return OnCharacterPickedComplete();
  characterController->PlayCharacterPicked({this, &ZBRPinataCharacterPickController::OnCharacterPickedComplete});
}

void ZBRPinataCharacterPickController::OnCharacterPickedSlammed() {
  characterController->SlamCharacterPicked();
  // The slam discards the stored callback, so the completion is called here and happens once.
  OnCharacterPickedComplete();
}

void ZBRPinataCharacterPickController::OnCharacterPickedComplete() {
  slam.Ignore();
  SinglePickController::OnOutroComplete();
}

void ZBRPinataCharacterPickController::Cleanup() {
  // The round may be cleaned up during the celebration, while slams are still listened for.
  slam.Ignore();
  SinglePickController::Cleanup();
  assignedPicks.clear();
  availablePicks.clear();
}

}  // namespace Games::ZmBrll_5R

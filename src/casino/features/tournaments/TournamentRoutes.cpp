/*
 * Connects the tournament tiles, the rules popup and the left column to the hub by means of static
 * objects. A wish to change goes from the column's event to AskForChange, which sends the request
 * at once or parks the type in the model and opens a dialog. When that dialog hides, TakeAnswer
 * picks the type up again.
 */
#include "TournamentGameListEvent.h"
#include "casino/features/Feature.h"
#include "casino/model/ITournamentPanelController.h"
#include "integration/INetworkManager.h"
#include "network/requests/game/ChangeTournamentRequest.h"

// Where the player's taps lead, on the tiles of the tournaments and in their column.
namespace Vorq::Casino {

// A tile in a state other than these two does nothing when tapped.
static const TileRoute tile(CarouselItemType::TournamentSelectItem, [](CasinoHub& hub, const CarouselItemData& tile) {
  const auto tournament = dynamic_cast<const CarouselTournamentSelectItemData*>(&tile);
  if (!tournament) return;
  if (tournament->State == CarouselLockableItemData::StatePlayable) {
    hub.Queue(MakeCounted<TriggerTournamentGameListPopupEvent>(tournament->TournamentType));
  } else if (tournament->State == CarouselLockableItemData::StateUnderMaintenance) {
    hub.Queue(MakeCounted<TriggerUnderMaintenanceEvent>(tournament->UnderMaintenanceMessage));
  }
});

static constexpr char rulesPopup[] = "TriggerTournamentInfoPopup";
// The asset is looked up when the lambda runs, not when this object is built, so the model need
// not exist yet at that time.
static const NamedPopup rules(rulesPopup, {.viewNow = [] {
                                return ICasinoModel::Instance()->TournamentModel()->InfoPopupAssetData();
                              }});

static void ChangeTo(TournamentType type) {
  Integration::INetworkManager::Send(
      Integration::ChangeTournamentRequest(TournamentTypes::ConvertTournamentTypeEnumToString(type)));
}

// Whoever would be paid now is asked first.
static void AskForChange(CasinoHub& hub, TournamentType type) {
  const auto model = ICasinoModel::Instance()->TournamentModel();
  const TournamentConfiguration wanted = model->GetTournamentConfigurationByType(type);
  if (wanted.UnderMaintenance) {
    return hub.Queue(MakeCounted<TriggerUnderMaintenanceEvent>(wanted.UnderMaintenanceMessage));
  }
  const auto current = model->CurrentType();
  // Without a current tournament, or outside the paid places, there is nothing to lose and no
  // question is asked.
  if (!current || !model->UserInPayingPosition()) return ChangeTo(type);
  // The dialog brings back only yes or no, so the type waits in the model.
  model->SetQueuedType(type);
  hub.ShowDialog(DialogType::ChangeTournaments, false,
                 TournamentTypes::ConvertTournamentTypeEnumToDisplayString(*current));
}

static void TakeAnswer(bool isYes) {
  const auto model = ICasinoModel::Instance()->TournamentModel();
  const auto wanted = model->QueuedType();
  // Cleared after a no as well, so that an old wish cannot be taken for the next answer.
  model->SetQueuedType({});
  if (isYes && wanted) ChangeTo(*wanted);
}

static const Opening column([](CasinoHub& hub) {
  const auto panel = ITournamentPanelController::Instance();
  panel->ChangeTournamentEvent.Add({&hub, [&hub](TournamentType type) { AskForChange(hub, type); }});
  const auto showRules = [&hub] {
    if (ICasinoModel::Instance()->TournamentModel()->InfoPopupAssetData()) hub.Launch(rulesPopup);
  };
  panel->ShowTournamentInfoEvent.Add({&hub, showRules});
  // Once something else has closed, CloseMenu is not called, so one press does not close two
  // things.
  hub.CloseMenuEvent.Add({&hub, [panel](bool& closed) { closed = closed || panel->CloseMenu(); }});
  const auto dialogHides = [](DialogType dialog, IDialogController::Answer answer) {
    // A dialog that goes without an answer counts as a no.
    if (dialog == DialogType::ChangeTournaments) TakeAnswer(answer.value_or(false));
  };
  IDialogController::Instance()->DialogHidingEvent.Add({&hub, dialogHides});
});

}  // namespace Vorq::Casino

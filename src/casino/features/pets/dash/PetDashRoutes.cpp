/*
 * Connects the pet on the dash with the rest of the casino, and turns two requests for the pet
 * into queued popup events. Interaction, sound, queued menu events and purchase messages flow to
 * the controller, while the state of its menus flows back to the side panel. The listeners are
 * added with the controller as their owner and take what they need by value, since they outlive
 * the function that adds them.
 */
#include "PetDashController.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/features/pets/panel/PetWidgetPanel.h"
#include "casino/widgets/IWidgetControllers.h"

namespace Vorq::Casino {

// The hub treats the pet on the dash as it treats the side panel.
static const Opening dash([](CasinoHub& hub) {
  PetDashController::Use<PetDashController>();
  PetDashController* const pet = PetDashController::Instance().Get();
  const auto side = ICasinoWidgetController::Instance();
  side->InteractionChangedEvent.Add({pet, [pet](bool enabled) {
                                       if (enabled) {
                                         pet->EnableInteraction();
                                       } else {
                                         pet->DisableInteraction();
                                       }
                                     }});
  side->AudioMutedEvent.Add(pet, &PetDashController::MuteAudio);
  hub.SpinAwardsEvent.Add(pet, &PetDashController::StartQueuedPetAwardAnimations);
  // A tap in one of its menus is none beside the panel.
  pet->MenuShownStateChangedEvent.Add({pet, [side](bool shown) {
                                         // The current panel is asked for on each change, because
                                         // it may be another widget's or none at all, and then
                                         // there is nothing to hold open.
                                         const auto panel = side->CurrentPanel().As<PetWidgetPanel>();
                                         if (panel) panel->PreventPanelCollapseOnClick(shown);
                                       }});
  // The back key closes the menu first, and then folds the panel up.
  hub.CloseMenuEvent.Add({pet, [pet, side](bool& closed) {
                            // One press does one thing. If an earlier listener has set closed,
                            // nothing happens here, and if CloseMenu returns true the panel stays
                            // as it is.
                            if (closed || (closed = pet->CloseMenu())) return;
                            const auto panel = side->CurrentPanel().As<PetWidgetPanel>();
                            // A folded panel leaves closed false, so the press still counts as
                            // unanswered.
                            closed = panel && panel->ExpandedState();
                            if (closed) panel->CollapsePanel();
                          }});
  const auto events = ICasinoModel::Instance()->EventQueueModel();
  events->DataUpdateEvent.Add({pet, [pet, events] {
                                 const auto state = ICasinoModel::Instance()->ApplicationStateModel();
                                 for (const auto& event : events->GetQueuedEventsByType("ShowPetDashMenu", true)) {
                                   const auto menu = event.As<ShowPetDashMenuEvent>();
                                   // Requests that are read outside the game scene are not handed
                                   // to the pet.
                                   if (menu && state->CurrentScene() == ApplicationScene::Game)
                                     pet->ProcessShowPetDashMenuEvent(*menu);
                                 }
                               }});
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(
      {pet, [pet](const INetworkData& message) {
         // Messages of other kinds arrive here too, so the command is compared before the data is
         // parsed as an award.
         if (Integration::TextOf(message["command"]) != ServerCommands::TriggerAwardSequencePresentationEvent) return;
         TriggerAwardSequencePresentationEvent award;  // the queue may hold others, too
         award.ParseData(message["data"]);
         pet->ProcessPetProductPurchase(award);
       }});
});

// The way into the home of the pets
static const WidgetRoute button(WidgetType::Pet, [](CasinoHub& hub) {
  const auto pets = ICasinoModel::Instance()->PetModel();
  const PetData pet = pets->CurrentPetData();
  // Being unlocked is not enough: without a current pet the popup would be queued with an empty
  // id.
  if (pets->Unlocked() && !pet.Id.empty()) hub.Queue(MakeCounted<TriggerPetPopupEvent>(pet.Id, false, true));
});
static const PopupRoute newPet(PopupLayerComponentType::PetUnlocked, [](CasinoHub& hub) {
  hub.Queue(MakeCounted<TriggerPetPopupEvent>(ICasinoModel::Instance()->PetModel()->NewPetData().Id, true, true));
});

}  // namespace Vorq::Casino

#include "PetEvents.h"
#include "casino/features/Feature.h"
#include "casino/features/pets/common/PetMinutes.h"
#include "casino/model/features/IPetModel.h"
#include "integration/INetworkManager.h"
#include "network/requests/pets/PetRequest.h"

namespace Vorq::Casino {

static const NamedPopup whistle("TriggerPetPurchaseSuperWhistlePopup", {.view = "casino_pet/Popup_SuperWhistleOffer"});

static const PlainServerEvent firstPet(ServerCommands::TriggerPetFeatureUnlockedPopup,
                                       {.priority = EventPriority::TriggerFeatureUnlockPopup});
static const PlainServerEvent anotherPet(ServerCommands::TriggerPetUnlockedPopup,
                                         {.priority = EventPriority::TriggerFeatureUnlockPopup,
                                          .view = "casino_pet/Popup_Onboarding_AdditionalPet"});

// A new pet whom the player does not want to see now keeps nobody waiting. He finds it at home.
static const Opening leavesNewPet([](CasinoHub& hub) {
  hub.PopupQueueFinishedEvent.Add(
      {&hub, [] {
         const auto casino = ICasinoModel::Instance();
         if (!casino->PetModel()->PetUnlockPresentationQueued()) return;
         if (casino->EventQueueModel()->CheckEventQueueForType(ServerCommands::TriggerPetUnlockedPopup)) return;
         casino->PetModel()->MarkPetUnlockPresentationAsComplete();
       }});
});

// A purchase has brought time with power-ups. Whoever has no pet yet is told from when on he will have one.
static const PopupContent<TriggerPetPowerUpSelectAwardPopupEvent> powerUps(
    PopupLayerComponentType::PetPowerUpSaleAward,
    [](PopupCTAComponent& popup, const TriggerPetPowerUpSelectAwardPopupEvent& event) {
      const auto pets = ICasinoModel::Instance()->PetModel();
      const std::int64_t time = pets->ConvertPetPowerUpCountToTime(event.PowerUpsAwarded);
      popup.SetText("Message", "L +" + PetMinutes(time) + " M", true);
      popup.SetText("Disclaimer", std::to_string(pets->UnlockLevel().value_or(0)), true);
      popup.ShowText("Disclaimer", !pets->Unlocked());
    });

// The time of a power-up is meant for spins. It stands still while the player reads something or is in the lobby, and
// goes on with his next spin.
static void PausePowerUp() {
  const PetData pet = ICasinoModel::Instance()->PetModel()->CurrentPetData();
  if (!pet.CurrentPowerUp || pet.CurrentPowerUp->Paused) return;
  Integration::INetworkManager::Send(Integration::PetPowerUpPauseRequest(pet.Id, pet.CurrentPowerUp->PowerUpType));
}
static const Opening pauses([](CasinoHub& hub) {
  const auto state = ICasinoModel::Instance()->ApplicationStateModel();
  const Event<> pause(&hub, [] { PausePowerUp(); });
  hub.PopupOpenedEvent.Add(pause);
  state->ReturnToLobbyEvent.Add(pause);
  // He may have started it in the pet's home.
  hub.PopupQueueFinishedEvent.Add({&hub, [state] {
                                     if (state->CurrentScene() == ApplicationScene::Lobby) PausePowerUp();
                                   }});
});

}  // namespace Vorq::Casino

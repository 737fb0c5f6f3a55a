/*
 * Shows the progress popup for pets of which the first lacks its first power-up entry, opens the
 * page for increased wins and saves a picture after thirty frames. It asserts nothing itself.
 */
#include "casino/TestScreen.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/features/pets/common/PetContentTest.h"
#include "casino/features/pets/powerups/PetProgressPopup.h"
#include "casino/overlay/AnimationOverlayController.h"
namespace Vorq::Casino {
class Scratch2 : public PetContentTest {
 protected:
  Scratch2() {
    Screen::Set({1334, 750});
    Integration::CabinetInterface::ICabinetManager::Use<TestScreen>();
    IAnimationOverlayController::Use<AnimationOverlayController>();
    Pets().tutorial.FirstPowerUpActivated = Pets().tutorial.LevelUpPowerUpTooltipShown = true;
  }
};
TEST_F(Scratch2, LacksWins) {
  // Has to go before UpdatePetData, which hands the pets to the popup.
  Pets().pets[0].PowerUpsData.erase(Pets().pets[0].PowerUpsData.begin());
  PetProgressPopup& popup = *Copy("Popup_Pet_Progress", canvas).Get<PetProgressPopup>();
  popup.UpdatePetData(Pets().pets);
  popup.UpdateTutorialState(Pets().tutorial);
  popup.ShowPowerUpPage(PetPowerUpType::IncreasedWins);
  popup.Show();
  Frames(30, 0.05f);
  Save("ScratchLacksWins");
}
}

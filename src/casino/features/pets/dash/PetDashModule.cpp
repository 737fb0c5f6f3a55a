/*
 * Builds the pet on the dash, decides whether it is seen, and plays its part in the spins.
 * BuildModule asks for the picture and ModuleArrivedHandler fills module and pet when it is there;
 * until then both are null, and the other methods have to test them. PlaceModule shows or hides
 * the result by the rules in IsModuleWanted. During spins, experience and contributions are added
 * up in queued fields, and StartQueuedPetAwardAnimations later lets them fly and empties the
 * queue.
 */
#include "PetDashController.h"
#include "base/commands/play/Jackpots.h"
#include "casino/features/pets/animator/PetStand.h"
#include "casino/features/pets/common/PetStreams.h"
#include "casino/icons/BundledPicture.h"

// The pet on the dash, and what it does while the player spins.
namespace Vorq::Casino {

using Integration::CabinetInterface::ICabinetManager;

static Ref<IAnimationOverlayController> Overlay() { return IAnimationOverlayController::Instance(); }

// Its place opens when its pictures are there.
void PetDashController::BuildModule() {
  const auto container = ICabinetManager::Instance()->ExternalModuleContainer();
  const PetData current = Pets()->CurrentPetData();
  if (!container || current.Id.empty()) return;
  // The pet that is already shown is kept, so callers may call this whenever the active pet might
  // have changed.
  if (pet && pet->PetId() == current.Id) return;
  // The old pet is let go before the new picture is asked for, so no animation or click meant for
  // the new one reaches it through these fields.
  module = nullptr;
  pet = nullptr;
  // The place is made once and used again for later pets. Joining the handler anew for each pet
  // would run it several times for one picture.
  if (!modulePlace) {
    modulePlace = &container->AddChild("PetModule");
    modulePlace->EnsureRect().StretchToParent();
    modulePlace->Add<BundledPicture>().PictureShownEvent.Add(this, &PetDashController::ModuleArrivedHandler);
  }
  BundledPicture::Show(*modulePlace, current.AssetList.DashModule);
}

void PetDashController::ModuleArrivedHandler(SceneObject& arrived) {
  module = &arrived;
  pet = arrived.GetBelow<PetAnimator>(true);
  if (const auto button = arrived.GetBelow<Foundation::AnalyticButton>(true)) {
    button->ClickEvent.Add(this, &PetDashController::ModuleClickHandler);
  }
  // The pet is set up before it is placed: place, volume, clothes and sleep come first, so that it
  // does not appear awake or undressed. PlaceModule comes last because IsModuleWanted needs
  // module.
  if (pet) pet->ConfigureForLocation(PetAnimator::AnimatorLocationDash);
  if (pet) pet->SetVolume(Pets()->Settings().MutePetAudio ? 0 : 1, 0);
  SynchronizeCosmetics();
  if (pet && !Pets()->CurrentPetData().Awake) pet->PlayAnimation("Sleeping", false);
  PlaceModule(false);
}

static bool HasRoom(Integration::CabinetInterface::GamePanelDisplayMode mode) {
  using enum Integration::CabinetInterface::GamePanelDisplayMode;
  // One of these flags is enough to leave no room. The modes that hide the bottom are not asked
  // about here, as DisplayModeChangedHandler switches off the whole panel for them.
  const auto takes = [mode](auto flag) { return Integration::CabinetInterface::HasAny(mode, flag); };
  return !takes(HideTopHud) && !takes(MinimalBottomHud) && !takes(MinimalTopHudLeft) && !takes(MinimalTopHudRight) &&
         !takes(MinimalTopHudFlushLeft) && !takes(MinimalTopHudFlushRight);
}

// One that has a power-up at work is there, whatever the player has chosen.
bool PetDashController::IsModuleWanted() const {
  const PetSettingsData settings = Pets()->Settings();
  const PetData current = Pets()->CurrentPetData();
  const bool isAtWork = current.CurrentPowerUp && !current.CurrentPowerUp->Paused;
  // A running power-up outweighs only the two settings. With snooze on and a power-up running the
  // pet is there, and when the power-up pauses it goes; but once dashModuleShowingState is false
  // or room is lacking, the power-up does not bring it back.
  return module && dashModuleShowingState && HasRoom(currentDisplayMode) &&
         (isAtWork || (!settings.HidePetDashModule && !settings.SnoozeModeActive));
}

// To be called after a change to anything that IsModuleWanted reads, since nothing else here shows
// or hides the module. The glow is brought up to date on the same way.
void PetDashController::PlaceModule(bool animate) {
  const auto cabinet = ICabinetManager::Instance();
  if (IsModuleWanted()) {
    cabinet->ShowExternalModule(animate);
  } else {
    cabinet->HideExternalModule(animate);
  }
  UpdateGlow();
}

void PetDashController::UpdateGlow() {
  // This is the animator on the module itself, not the one of the pet. A paused power-up does not
  // glow.
  const auto animator = module ? module->Get<Animator>() : nullptr;
  if (!animator) return;
  const auto powerUp = Pets()->CurrentPetData().CurrentPowerUp;
  animator->Play(powerUp && !powerUp->Paused ? "Glow" : "Idle");
}

void PetDashController::SynchronizeCosmetics() {
  if (!pet) return;
  PutOnCosmetics(*pet, Pets()->CurrentPetData());
}

void PetDashController::SynchronizePetAnimatorAwakeState() {
  if (pet) pet->PlayAnimation(Pets()->CurrentPetData().Awake ? "WakeUp" : "Sleeping", false);
}

void PetDashController::MuteAudio(bool mute) {
  // The player's own setting wins: when he has muted the pet, ending a passing mute does not make
  // it heard.
  if (pet && !Pets()->Settings().MutePetAudio) pet->SetVolume(mute ? 0 : 1, 0.5f);
}

void PetDashController::SettingsChangedHandler() {
  if (pet && enabledState) pet->SetVolume(Pets()->Settings().MutePetAudio ? 0 : 1, 0.5f);
  PlaceModule(ICasinoModel::Instance()->ApplicationStateModel()->SpinActive());
}

// The pet goes over into its panel, where there is more to do with it.
void PetDashController::ModuleClickHandler(Foundation::IAnalyticButton&) {
  if (!enabledState) return;
  // The pet stays away from the dash until a ShowPetDashMenuEvent with DashPetAnimator sets this
  // again.
  dashModuleShowingState = false;
  PlaceModule(true);
  Queue(MakeCounted<ShowPetWidgetPanelEvent>("", false));
}

// What it does

void PetDashController::Play(const std::string& animation) {
  // An animation for a pet that is missing or not running is dropped, not kept for later.
  if (pet && pet->Running()) pet->PlayAnimation(animation, false);
}

void PetDashController::PlayWhenAwake(const std::string& animation) {
  if (Pets()->CurrentPetData().Awake) Play(animation);
}

// Uses Play and not PlayWhenAwake, since falling asleep and waking up must be seen whatever the
// model says of Awake by then.
void PetDashController::ActionCompleteHandler(PetActionType action, const std::string& itemId) {
  using enum PetActionType;
  if (menus) menus->UpdateCurrentPetData(Pets()->CurrentPetData());
  if (action == ApplyCosmetic) SynchronizeCosmetics();
  if (action == FallAsleep) Play("FallAsleep");
  if (action == Feed) Play("EatFood");
  if (action == Love) Play("LoveReceived");
  if (action == Whistle) Play("WakeUp");
  if (action == PerformTrick || action == UseToy) Play(itemId);
}

// With the spins

void PetDashController::SpinStartedHandler() {
  // A power-up chosen before this spin but begun after its start no longer counts as activated
  // from the dash.
  powerUpActivatedFromDash = false;
  PlayWhenAwake("WatchReels");
}

void PetDashController::AllPlayElementsFinishedHandler() {
  const auto casino = ICasinoModel::Instance();
  const auto events = casino->EventQueueModel();
  // Set anew for each spin, so nothing is left of the one before. No coins but a BigWin in the
  // event queue still gives true.
  winCelebrationAnimationQueued = casino->ApplicationStateModel()->CoinsFromActiveSpin() > 0 ||
                                  events->CheckEventQueueForType(ServerCommands::BigWin) ||
                                  events->CheckEventQueueForType(ServerCommands::ProgressiveJackpotHit);
}

void PetDashController::WinRollupStartedHandler(float) {
  // Taken and cleared at once, also when the contribution is shown in place of the celebration.
  // After a win with IncreasedWins queued, the stream starts and the small celebration is left
  // out.
  const bool hasWon = std::exchange(winCelebrationAnimationQueued, false);
  if (queuedPetPowerUpContribute == PetPowerUpType::IncreasedTournamentPoints ||
      queuedPetPowerUpContribute == PetPowerUpType::IncreasedWins) {
    StartQueuedPetAwardAnimations();
  } else if (hasWon) {
    PlayWhenAwake("SmallCelebrationAnimation");
  }
}

// What the spins bring

Rect PetDashController::PetBounds() const { return pet->Owner().EnsureRect().WorldRect(); }

void PetDashController::ExperienceEarnedHandler(const std::string& petId, std::int64_t experience) {
  queuedPetExperience += experience;
  queuedPetExperienceId = petId;
}

void PetDashController::ContributeHandler(PetPowerUpType type, std::int64_t amount) {
  // Amounts add up for one type only: 100 and then 50 of the same type make 150, and 20 of another
  // type then make 20. After a flight the type is empty and so differs from every type, which is
  // why the value need not be cleared there.
  if (queuedPetPowerUpContribute != type) queuedPetPowerUpContributeValue = 0;
  queuedPetPowerUpContribute = type;
  queuedPetPowerUpContributeValue += amount;
  if (type != PetPowerUpType::ExtraBingoBalls || !pet || !pet->Running()) return;
  Overlay()->RegisterUiAnimationPoint(UIAnimationPoint::PetAnimatorDash, PetBounds());
}

void PetDashController::StartQueuedPetAwardAnimations() {
  // Returns before anything is cleared, so what is queued waits for a later call.
  if (ICasinoModel::Instance()->ApplicationStateModel()->GameSuppressingCoinMeterRollups()) return;
  const bool isHere = pet && pet->Running();
  if (isHere && queuedPetExperience > 0) {
    PetStreams::BringExperience(queuedPetExperienceId, queuedPetExperience, PetBounds());
  }
  if (isHere && queuedPetPowerUpContribute) {
    PetStreams::SendContribution(*queuedPetPowerUpContribute, queuedPetPowerUpContributeValue, PetBounds());
    pet->PlayPowerUpContributeAnimation(*queuedPetPowerUpContribute, queuedPetPowerUpContributeValue, false);
  }
  // Cleared also when the pet is not here to show it. The queue only feeds the animations, so a
  // flight that was missed is not made up for later.
  queuedPetExperience = 0;
  queuedPetExperienceId.clear();
  queuedPetPowerUpContribute.reset();
}

}  // namespace Vorq::Casino

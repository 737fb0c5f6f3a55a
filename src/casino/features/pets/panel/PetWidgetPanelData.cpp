/*
 * Keeps the pet, the meters, the whistle and the gestures of the panel in step with the model, and
 * turns taps and finished actions into events and animations. UpdateCurrentPetData fills the views
 * and asks the stand for the pet. Its animator may come later, so PetArrivedHandler completes the
 * set-up, and the methods that animate look it up afresh through Animator and do without when it
 * is null. Purchases wait in queuedPurchase until PresentPurchase, which leaves a new toy or trick
 * in newItemId for the next UpdatePet.
 */
#include "PetWidgetPanel.h"
#include "casino/features/pets/common/PetCare.h"
#include "casino/icons/BundledPicture.h"

// The pet in the panel, and what the player does with it.
namespace Vorq::Casino {

using Foundation::GestureType;

void PetWidgetPanel::ListenTo(IPetModel& pets) {
  pets.ActivePetChangedEvent.AddUnique(this, &PetWidgetPanel::ActivePetChangedHandler);
  pets.ActivePetPowerUpStateChangedEvent.AddUnique(this, &PetWidgetPanel::PowerUpStateChangedHandler);
  pets.PetActionCompleteEvent.AddUnique(this, &PetWidgetPanel::PetActionCompleteHandler);
  pets.PetResourceWarningThresholdMetEvent.AddUnique(this, &PetWidgetPanel::CheckForAndShowTooltips);
  pets.UnlockedPetPresentationCompleteEvent.AddUnique(this, &PetWidgetPanel::Refresh);
}

Ref<PetAnimator> PetWidgetPanel::Animator() const {
  const Ref<PetStand> stand = petAnimatorContainer ? petAnimatorContainer->Get<PetStand>() : nullptr;
  return stand ? stand->Pet() : nullptr;
}

void PetWidgetPanel::UpdateCurrentPetData() {
  const PetData pet = Pet();
  // With no pet to show, the views keep what they had before.
  if (pet.Id.empty()) return;
  if (petAnimatorContainer) {
    PetStand& stand = PetStand::At(*petAnimatorContainer);
    // Subscribed before Show, so that an arrival raised from within that call is heard too.
    stand.PetArrivedEvent.AddUnique(this, &PetWidgetPanel::PetArrivedHandler);
    stand.Show(pet);
  }
  if (petBackgroundContainer) BundledPicture::Show(*petBackgroundContainer, pet.AssetList.PetPanelBackground);
  if (foodMeter) foodMeter->SetData(pet, pet.FoodData);
  if (loveMeter) loveMeter->SetData(pet, pet.LoveData);
  if (powerUpMeter) powerUpMeter->SetData(pet.CurrentPowerUp);
  if (whistleButton) {
    whistleButton->UpdateCountdown(model->WhistleAvailableTime());
    whistleButton->UpdateActiveState(pet.Awake);
    whistleButton->SetActive(!pet.Awake);
  }
  if (gestureComponent) {
    const std::vector<GestureType> taps{GestureType::DoubleTap, GestureType::Tap};
    if (pet.Active && pet.Awake) {
      gestureComponent->EnableGestures(taps);
    } else {
      gestureComponent->DisableGestures(taps);
    }
  }
  // Serves a pet that already stands there. If none does, UpdatePet returns at once and
  // PetArrivedHandler calls it again on arrival.
  UpdatePet(pet);
  UpdateMeterLayout();
}

void PetWidgetPanel::PetArrivedHandler(PetAnimator& animator) {
  if (!Pet().Awake) animator.PlayAnimation("Sleeping", false);
  animator.ConfigureForLocation(PetAnimator::AnimatorLocationWidgetPanel);
  animator.SetVolume(model->Settings().MutePetAudio ? 0 : 1, 0);
  animator.ToyIconClickedEvent.Add(this, &PetWidgetPanel::ToyIconClickHandler);
  if (!enabledState) animator.DisableToyIconButton(true);
  UpdatePet(Pet());
}

void PetWidgetPanel::UpdatePet(const PetData& pet) {
  const auto animator = Animator();
  if (!animator) return;
  // newItemId is emptied as it is handed over, so an item counts as new for a single Dress. The
  // null check above comes first and so keeps it for a pet still on its way.
  Dress(*animator, pet, std::exchange(newItemId, {}));
  // Lying down it takes its time.
  if (animator->CurrentAnimation() != "FallAsleep") animator->PlayAnimation(pet.Awake ? "WakeUp" : "Sleeping", false);
}

void PetWidgetPanel::PowerUpStateChangedHandler(const PetPowerUpData&) {
  // The argument goes unused: the state is read from Pet() each time. With no power-up running, a
  // pet that is awake asks for one, while the tooltips are checked for a sleeping pet as well.
  if (Running() && !Pet().CurrentPowerUp) {
    if (Pet().Awake) PlayPetAnimation("AskForPowerUp");
    CheckForAndShowTooltips();
  }
  // The player has done what they ask for.
  if (Pet().CurrentPowerUp && powerUpMeterTooltip) powerUpMeterTooltip->Hide();
  if (Pet().CurrentPowerUp && powerUpMeterTutorialTooltip) powerUpMeterTutorialTooltip->Hide();
  Refresh();
}

void PetWidgetPanel::PetActionCompleteHandler(PetActionType action, const std::string& itemId) {
  if (action == PetActionType::Whistle) return;
  if (action == PetActionType::FallAsleep) PlayPetAnimation("FallAsleep");  // before it is shown asleep
  Refresh();
  // Looked up after Refresh, so the action is played by whichever pet stands there now.
  const auto pet = Animator();
  if (!pet || !pet->Running()) return;
  switch (action) {
    case PetActionType::Feed:
      return pet->PlayAnimation("EatFood", false);
    case PetActionType::Love:
      return pet->PlayAnimation("LoveReceived", false);
    case PetActionType::PerformTrick:
    case PetActionType::UseToy:
      // For toys and tricks the item id is itself the name of the animation.
      pet->PlayAnimation(itemId, false);
      return pet->PlayHeartParticleBurst();
    default:
      return;
  }
}

void PetWidgetPanel::PlayPetAnimation(const std::string& animationId) {
  // Done before the animator is looked up, so a disabled panel lays out its meters on waking even
  // when no pet can play.
  if (animationId == "WakeUp" && !enabledState) UpdateMeterLayout();
  const auto pet = Animator();
  if (pet && pet->Running()) pet->PlayAnimation(animationId, false);
}

void PetWidgetPanel::PlayPowerUpContributeAnimation(PetPowerUpType type, std::int64_t amount,
                                                    bool hasWinAnimationQueued) {
  const auto pet = Animator();
  if (pet && pet->Running()) pet->PlayPowerUpContributeAnimation(type, amount, hasWinAnimationQueued);
}

void PetWidgetPanel::SynchronizePetAnimator() {
  if (const auto pet = Animator()) pet->ForceSynchronizeToyIcon();
}

void PetWidgetPanel::MuteAudio(bool mute) {
  const auto pet = Animator();
  // A pet muted in the settings is left alone, since unmuting here would otherwise override the
  // player's choice. Other pets fade over half a second.
  if (pet && model && !model->Settings().MutePetAudio) pet->SetVolume(mute ? 0 : 1, 0.5f);
}

// What was bought

void PetWidgetPanel::QueuePurchasePresentation(const std::vector<ProductDeliverableData>& deliverables) {
  using enum ProductDeliverableType;
  queuedPurchase.insert(queuedPurchase.end(), deliverables.begin(), deliverables.end());
  const auto isMoreThanAWhistle = [](const ProductDeliverableData& each) {
    return each.Type != PetSuperWhistle && each.Type != PetWhistle;
  };
  // Whistles alone change nothing that needs a Refresh: {PetWhistle} only joins the queue,
  // {PetWhistle, PetToy} also refreshes, and an empty list does neither.
  if (std::ranges::any_of(deliverables, isMoreThanAWhistle)) Refresh();
}

void PetWidgetPanel::PresentPurchase() {
  using enum ProductDeliverableType;
  // The queue is taken before the check for a pet, so a purchase is never presented twice, nor
  // kept for later when no pet is there.
  const auto purchase = std::exchange(queuedPurchase, {});
  if (!Animator()) return;
  for (const ProductDeliverableData& each : purchase) {
    const std::string greeting = GreetingFor(each);
    if (each.Type == PetToy || each.Type == PetTrick) newItemId = greeting;
    if (!greeting.empty()) PlayPetAnimation(greeting);
    if (each.Type == PetSuperWhistle || each.Type == PetWhistle) CheckForAndShowTooltips();
  }
}

// What the player wishes

void PetWidgetPanel::Care(PetActionType action) {
  const PetData pet = Pet();
  // Food and love need a pet that is both active and awake. Otherwise no action is triggered and
  // the whistle explains itself instead.
  if (pet.Active && pet.Awake) {
    PetActionTriggeredEvent(action, "");
  } else if (whistleButton) {
    whistleButton->ShowWakeUpTooltip();
  }
}

void PetWidgetPanel::ToyIconClickHandler(const std::string& toyId) {
  if (!enabledState) return;
  preventCollapseThisFrame = true;
  PetActionTriggeredEvent(PetActionType::UseToy, toyId);
}

void PetWidgetPanel::GestureHandler(GestureType gesture) {
  // Set before the checks, so a double tap or a tap on a sleeping pet counts here too, though
  // nothing else follows from it.
  preventCollapseThisFrame = true;
  const PetData pet = Pet();
  if (gesture != GestureType::Tap || !pet.Awake) return;
  const PetTap tap(pet);
  // An action goes out as an event, an item without an action is merely played as an animation,
  // and with neither the pet plays an idle one.
  if (tap.Action) {
    PetActionTriggeredEvent(*tap.Action, tap.ItemId);
  } else if (!tap.ItemId.empty()) {
    PlayPetAnimation(tap.ItemId);
  } else if (const auto animator = Animator()) {
    animator->PlayIdleAnimation(false);
  }
}

}  // namespace Vorq::Casino

/*
 * Shows how the arrows of a spin turn into what the suns have chosen, and puts everything back
 * afterwards. The events of the forwarders merely store arrows and wins, so both have to arrive
 * before Perform, which weighs them and then starts the sequence, jumps to its end state or
 * finishes at once. A tap during the sequence leads to OnSlamDetected, which stops it and sets the
 * end state from the stored data. Rest may then leave the suns lit until a tap or a timer calls
 * ResetHUD; otherwise Cleanup does that.
 */
#include "SunFeatureStep.h"

#include <numeric>

#include "PlayClip.h"
#include "StackMaker.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "integration/cabinet/ICabinetManager.h"
#include "platform/Log.h"

namespace Games::Shared {

using Integration::CabinetInterface::ICabinetManager;

static const Registered<QTADelayedArrowFeaturePresentation> registeredQTADelayedArrowFeaturePresentation;
static const Registered<QTABonusCompleteSunFeatureDisplay> registeredQTABonusCompleteSunFeatureDisplay;

void QTADelayedArrowFeaturePresentation::Describe(Fields& fields) {
  fields(NAMED(reelContainer, spinHasMultiplier, autoPlayOn, winsForwarder, bonusTriggered, arrowFeatureForwarder,
               overlayController, orbController, spriteHolder, slamInputDetector, allWinsMessageMultiplier,
               overlayInSounds, noMultiplierOverlaySound, hideTopHUDForFeature, defaultHUD, tallCameraActive,
               baseGameStackMaker, featurePlayedCondition));
}

void QTADelayedArrowFeaturePresentation::OnCreated() {
  if (arrowFeatureForwarder) {
    arrowFeatureForwarder->DataReceived.Add(this,
                                            &QTADelayedArrowFeaturePresentation::ArrowFeatureForwarderOnDataReceived);
  }
  if (winsForwarder) winsForwarder->ForwardWins.Add(this, &QTADelayedArrowFeaturePresentation::WinsHandler);
}

static void Set(const Ref<SetableCondition>& condition, bool passes) {
  if (condition) condition->SetPasses(passes);
}

static bool Passes(const Ref<IConditional>& condition) { return condition && condition->Passes(); }

// Whether there is something to see

bool QTADelayedArrowFeaturePresentation::SpinHasNonBonusWins() const {
  // A B1 win is taken off the count: B1 alone gives 1 > 1 and fails, B1 with another win gives 2 >
  // 1 and passes.
  const bool hasBonus = std::ranges::any_of(wins, [](const auto& win) { return win->WinName == "B1"; });
  return wins.size() > (hasBonus ? 1 : 0);
}

bool QTADelayedArrowFeaturePresentation::IsWorthIt() const {
  const auto& arrows = *arrowParams->Locations;
  const auto isInWin = [&](const SymbolLocation& arrow) {
    return std::ranges::any_of(wins,
                               [&](const auto& win) { return std::ranges::count(win->SymbolLocations, arrow) > 0; });
  };
  if (std::ranges::any_of(arrows, isInWin)) return true;
  const auto& times = *arrowParams->Multipliers;
  // A sum above the number of arrows means that one of them has more than 1: 1, 1 and 2 give 4
  // against 3, while three ones give 3 against 3.
  return SpinHasNonBonusWins() && std::accumulate(times.begin(), times.end(), 0) > static_cast<int>(arrows.size());
}

void QTADelayedArrowFeaturePresentation::Perform() {
  // What the last spin has set goes first, because the early ways out below don't touch it again.
  Set(featurePlayedCondition, false);
  Set(spinHasMultiplier, false);
  Set(autoPlayOn, false);
  activeOverlays.clear();
  if (orbController) orbController->SetChosenOrb(-1);
  if (baseGameStackMaker) baseGameStackMaker->makeStacks = false;
  if (!arrowParams) return Finish();
  if (IsWorthIt()) {
    if (arrowParams->Locations->empty()) return Finish();
    // In free games or with the tall camera no room has to be made. The flag tells Cleanup that
    // the HUD still has to be brought back.
    hasHiddenHud = !Passes(tallCameraActive) && !arrowParams->FreeGames;
    if (hasHiddenHud) hideTopHUDForFeature->PerformDelayAction({});
    if (baseGameStackMaker) baseGameStackMaker->makeStacks = true;
    Set(featurePlayedCondition, true);
    return StartSunFeaturePresentation();
  }
  const auto locations = GameLocationManager::Instance();
  const bool isFreeGame = locations && locations->Data() && locations->Data()->CurrentLocation == "FreeGames";
  // In free games the arrows change even when they aren't worth a sequence, but at once.
  // OnSlamDetected finishes the step itself.
  isFreeGame ? OnSlamDetected() : Finish();
}

void QTADelayedArrowFeaturePresentation::ChooseOrb() {
  chosenOrb = arrowParams->ChosenSun();
  if (orbController) orbController->SetChosenOrb(chosenOrb);
}

void QTADelayedArrowFeaturePresentation::StartSunFeaturePresentation() {
  ChooseOrb();
  // This is merely logged. The sequence runs all the same, and for -1 the controller finds no sun
  // to fire.
  if (chosenOrb < 0 || chosenOrb > 2) {
    Platform::Log::Error("CHOSEN SUN OUT OF RANGE: " + std::to_string(chosenOrb));
  }
  if (!Owner().ActiveInScene()) return Finish();
  StartRoutine(SunFeatureSequence(chosenOrb));
  if (!slamInputDetector) return;
  slamInputDetector->Initialize();
  slamInputDetector->SlamInputReceived.AddUnique(this, &QTADelayedArrowFeaturePresentation::SlamHandler);
  slamInputDetector->Enable(true);
}

// One arrow after another

Ref<Symbol> QTADelayedArrowFeaturePresentation::GetSymbol(const SymbolLocation& place) const {
  // Null for a missing reel and for a row outside 0 to ReelHeight() - 1.
  const Ref<IReel> reel = reelContainer ? reelContainer->Reel(place.reel) : nullptr;
  return reel && place.row >= 0 && place.row < reel->ReelHeight() ? reel->GetSymbol(place.row) : nullptr;
}

Ref<QTAOverlay> QTADelayedArrowFeaturePresentation::OverlayAt(size_t arrow) const {
  // Needs arrowParams and an index within Locations; the callers see to both.
  return overlayController ? overlayController->GetOverlay((*arrowParams->Locations)[arrow]) : nullptr;
}

void QTADelayedArrowFeaturePresentation::NodAsWild(size_t arrow) const {
  if (arrowParams->ReplacementSymbol != "WW") return;
  const Ref<Symbol> symbol = GetSymbol((*arrowParams->Locations)[arrow]);
  if (symbol) PlayClip(symbol->Get<ClipPlayer>(), "QTA_AR_Mult");
}

void QTADelayedArrowFeaturePresentation::ShowMultiplier(size_t arrow) {
  const int times = (*arrowParams->Multipliers)[arrow];
  // A number without a picture, such as 5, reaches the overlay as null.
  const Ref<Sprite> number = spriteHolder ? spriteHolder->GetSpriteForMultiplier(times) : nullptr;
  if (const auto overlay = OverlayAt(arrow)) overlay->PlayMultiplierSequence(times, number);
  NodAsWild(arrow);
}

Routine QTADelayedArrowFeaturePresentation::SunFeatureSequence(int selectedSun) {
  const size_t arrows = arrowParams->Locations->size();
  // With three sounds in the list, a fourth arrow that multiplies gets the plain one, as do arrows
  // that show no number.
  const auto soundOf = [this](size_t arrow) {
    const bool hasOwn = Multiplies(arrow) && arrow < overlayInSounds.size();
    return hasOwn ? overlayInSounds[arrow] : noMultiplierOverlaySound;
  };
  // The controller runs a routine of its own beside this one, and neither waits for the other.
  if (orbController) orbController->PlayScatterSequence(selectedSun, *arrowParams);
  float wait = 0;
  for (size_t i = 0; i < arrows; ++i) {
    const Ref<QTAOverlay> overlay = OverlayAt(i);
    // Ends up as the intro length of the last arrow, or 0 if that has no overlay. The intros start
    // together, so there is one wait for all.
    wait = overlay ? overlay->PlayScatterIntro() : 0;
    if (overlay) activeOverlays.push_back(overlay);
  }
  co_await Seconds(wait);

  const Ref<QTAOverlay> first = OverlayAt(0);
  wait = 0;
  // Arrows that become a bonus skip the sound and the loop; the wait stays 0 and the outro follows
  // directly.
  if (first && !BecomesBonus()) {
    const Ref<AudioHolder> sound = soundOf(0);
    if (sound) sound->PlayOneShot();
    wait = first->PlayScatterLoop();
  }
  for (size_t i = 1; i < arrows; ++i) {
    if (const Ref<QTAOverlay> overlay = OverlayAt(i)) overlay->PlayScatterStagger();
  }
  co_await Seconds(wait);
  if (first) first->PlayScatterOutro();
  bool activeMultiplier = Multiplies(0);
  if (activeMultiplier) ShowMultiplier(0);
  for (size_t i = 1; i < arrows; ++i) {
    const Ref<QTAOverlay> overlay = OverlayAt(i);
    if (!overlay) continue;
    // From the second arrow on, each is waited for before its number shows and the next one
    // begins.
    wait = overlay->FinishScatterSequence(arrowParams->ReplacementSymbol, soundOf(i));
    co_await Seconds(wait);
    if (!Multiplies(i)) continue;
    activeMultiplier = true;
    ShowMultiplier(i);
  }

  // In the base game the chosen sun shows the product of all numbers. In free games a condition is
  // set instead.
  if (activeMultiplier && !arrowParams->FreeGames && orbController) {
    orbController->PlayMultiplierSequence(selectedSun, *arrowParams->Multipliers);
  } else if (activeMultiplier) {
    Set(spinHasMultiplier, true);
  }
  for (size_t i = 0; i < arrows; ++i) {
    if (const Ref<QTAOverlay> overlay = OverlayAt(i)) overlay->PlayMultiplierLoop();
  }
  // Does nothing if the controller's routine has changed the arrows already. If that is still
  // behind, they change now, before the step finishes.
  if (orbController) orbController->TransformArrows();  // the wins of what they become are next
  if (BecomesBonus()) co_await Seconds(3);
  // Comes before Finish, so that a later tap can't set the end state over again.
  DisableSlamming();
  Finish();
}

void QTADelayedArrowFeaturePresentation::DisableSlamming() {
  if (!slamInputDetector) return;
  slamInputDetector->Enable(false);
  slamInputDetector->Cleanup();
  // Unless HudDetector is overridden, the same detector later waits for the tap that ends the look
  // at the suns. With this handler still on it, that tap would slam as well.
  slamInputDetector->SlamInputReceived.Remove(this, &QTADelayedArrowFeaturePresentation::SlamHandler);
}

// Also called without a tap, by Perform in free games and by QTABonusCompleteSunFeatureDisplay. So
// it relies on nothing that the sequence has done, and sets sun, overlays and numbers from
// arrowParams.
void QTADelayedArrowFeaturePresentation::OnSlamDetected() {
  DisableSlamming();
  StopRoutines();
  bool activeMultiplier = false;
  const bool hasArrows = arrowParams && !arrowParams->Locations->empty();  // else the rest is that of an older spin
  if (hasArrows) {
    ChooseOrb();
    if (orbController) orbController->SlamOrbScatterSequence(chosenOrb, *arrowParams);
    for (size_t i = 0; i < arrowParams->Locations->size(); ++i) {
      const Ref<QTAOverlay> overlay = OverlayAt(i);
      if (overlay) overlay->SlamScatter();
      if (overlay) activeOverlays.push_back(overlay);
      if (!Multiplies(i)) continue;
      activeMultiplier = true;
      const int times = (*arrowParams->Multipliers)[i];
      if (overlay) overlay->SlamMultiplier(spriteHolder ? spriteHolder->GetSpriteForMultiplier(times) : nullptr);
      NodAsWild(i);
    }
  }
  if (activeMultiplier && arrowParams->FreeGames) {
    Set(spinHasMultiplier, true);
  } else if (activeMultiplier && orbController) {
    orbController->SlamOrbMultiplierSequence(chosenOrb, *arrowParams->Multipliers);
  }
  for (const auto& sound : overlayInSounds) {
    if (sound) sound->StopAll(true);
  }
  if (noMultiplierOverlaySound) noMultiplierOverlaySound->StopAll(true);
  // hasArrows is asked first because BecomesBonus reads arrowParams, which may be empty. Bonus
  // arrows stay in sight for one second here, against three in the sequence.
  if (!hasArrows || !BecomesBonus()) return Finish();
  StartRoutine(DelayInterrupt(1));
}

Routine QTADelayedArrowFeaturePresentation::DelayInterrupt(float waitTime) {
  co_await Seconds(waitTime);
  Finish();
}

// Afterwards

void QTADelayedArrowFeaturePresentation::Rest() {
  StopRoutines();
  const bool hasPlayed = featurePlayedCondition && featurePlayedCondition->Passes();
  if (arrowParams) {
    // With 2, 3 and 1 the message gets a 6. A product of 1 has no picture, and then the message
    // keeps the one it had.
    const int product = ProductOf(*arrowParams->Multipliers);
    const Ref<Sprite> number = spriteHolder ? spriteHolder->GetSpriteForMultiplier(product) : nullptr;
    if (number && allWinsMessageMultiplier) allWinsMessageMultiplier->sprite = number;
    const bool isStaying = !bonusTriggered || !bonusTriggered.Passes();
    // When a bonus has been triggered there is no last look, and a hidden HUD comes back in
    // Cleanup.
    if (hasPlayed && !arrowParams->FreeGames && isStaying && !Passes(tallCameraActive)) WaitForLastLook();
  }
  const auto cabinet = ICabinetManager::Instance();
  Set(autoPlayOn, hasPlayed && cabinet && cabinet->GetCurrentDashConfiguration().AutoPlayEnabled);
}

void QTADelayedArrowFeaturePresentation::WaitForLastLook() {
  if (const auto detector = HudDetector()) {
    detector->Initialize();
    detector->SlamInputReceived.AddUnique(this, &QTADelayedArrowFeaturePresentation::HudTapHandler);
    detector->Enable(true);
  }
  // Timer and tap both end in ResetHUD, and a tap stops the timer there.
  Component::StartRoutine(WaitToResetHUD());
}

Routine QTADelayedArrowFeaturePresentation::WaitToResetHUD() {
  co_await Seconds(10);
  ResetHUD();
}

void QTADelayedArrowFeaturePresentation::ResetHUD() {
  // Tells Cleanup that the HUD is back, so that it doesn't do all this a second time.
  hasHiddenHud = false;
  StopRoutines();
  if (const auto detector = HudDetector()) {
    detector->Enable(false);
    detector->Cleanup();
    detector->SlamInputReceived.Remove(this, &QTADelayedArrowFeaturePresentation::HudTapHandler);
  }
  if (arrowParams && !arrowParams->FreeGames && orbController) orbController->ResetOrbsForBaseGame();
  defaultHUD->PerformDelayAction({});
}

// The next spin doesn't wait until he has looked long enough.
void QTADelayedArrowFeaturePresentation::Cleanup() {
  if (hasHiddenHud) ResetHUD();
  StopRoutines();
  // The list is emptied as it is read, so another Cleanup without a new spin finds no overlays to
  // reset.
  for (const auto& overlay : std::exchange(activeOverlays, {})) overlay->ResetOverlay();
  if (arrowParams && orbController) orbController->CleanupOrbs(*arrowParams);
}

void QTABonusCompleteSunFeatureDisplay::Perform() {
  // The other step isn't performed, just put into its end state with the arrows that it was last
  // told of. This one finishes without waiting for the second that bonus arrows take there.
  if (bonusCompleteSunFeaturePresentation) bonusCompleteSunFeaturePresentation->OnSlamDetected();
  Finish();
}

void QTABonusCompleteSunFeatureDisplay::Cleanup() {
  if (bonusCompleteSunFeaturePresentation) bonusCompleteSunFeaturePresentation->Cleanup();
}

}  // namespace Games::Shared

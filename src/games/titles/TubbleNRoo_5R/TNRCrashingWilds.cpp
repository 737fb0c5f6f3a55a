/*
 * Sends a randomly chosen animal down the full reel, smashes a cake on the wild if there is a
 * crash, and then reveals the multiplier. WithAnimals adds the choice, the sounds and the cake to
 * both spin delays, and starts the run on TNRCollidingWildReel. After a crash that was not slammed
 * it raises EnergyBallStarted, which the reveal step hears on whichever spin delays it has been
 * given. That step keeps a flag up while the single wild's animations last, and its routines wait
 * for the flag before they go on to the multiplier or finish.
 */
#include "TNRCrashingWilds.h"

namespace Games::TubbleNRoo_5R {

using namespace CrashingWildClips;

static const Registered<TNRCollidingWildReel> registeredTNRCollidingWildReel;
static const Registered<TNRCrashingWildReelSpinDelay> registeredTNRCrashingWildReelSpinDelay;
static const Registered<TNRFGCrashingWildReelSpinDelay> registeredTNRFGCrashingWildReelSpinDelay;
static const Registered<TNRCrashingWildRevealDelay> registeredTNRCrashingWildRevealDelay;

void TNRCollidingWildReel::Describe(Fields& fields) {
  QRLCollidingWildReel::Describe(fields);
  fields(NAMED(animalAnimationComponents, animalsWaiting));
}

void TNRCollidingWildReel::PlayBuffaloRun(bool cameraTall, const Ref<Clip>& runningClip, int animalAnimationIndex,
                                          const Ref<Clip>& resetAnimation) {
  // The component has to be chosen before the base starts the run. The same index hides the
  // waiting figure, so both lists must name the animals in the same order.
  buffaloRunAnimationComponent = At(animalAnimationComponents, animalAnimationIndex);
  Switch(At(animalsWaiting, animalAnimationIndex), false);
  QRLCollidingWildReel::PlayBuffaloRun(cameraTall, runningClip, resetAnimation);
}

void TNRCollidingWildReel::EndRun() {
  QRLCollidingWildReel::EndRun();
  // Shows all the waiting figures, not just the one that ran, so the index of the last run need
  // not be kept.
  for (const auto& animal : animalsWaiting) Switch(animal);
}

// The slide

template <class Base>
void WithAnimals<Base>::Describe(Fields& fields) {
  Base::Describe(fields);
  fields(NAMED(animalAnimationClips, animalCakeAnimationClips, tubbleSlideSounds, rooSlideSounds, cakeSplatAnimation));
}

template <class Base>
void WithAnimals<Base>::StartBuffaloRun() {
  const auto any = [](const auto& list) { return Random::Shared().Range(0, static_cast<int>(list.size())); };
  // The index is drawn from the size of animalAnimationClips but also picks from the cake clips,
  // the components and the waiting figures. These lists have to match in length and order.
  const int animal = animalAnimationClips.empty() ? 0 : any(animalAnimationClips);
  const bool crashed = this->Parameters().Crashed();
  const auto reel = this->container->FullReel().template As<TNRCollidingWildReel>();
  const auto clip = At(crashed ? animalCakeAnimationClips : animalAnimationClips, animal);
  // With no reel or clip there will be no BuffaloRunFinished event, so the run is reported
  // finished right away and the spin can go on.
  if (!reel || !clip) return this->OnBuffaloRunFinished();
  // This runs again for each slide. A plain Add would pile up handlers, and one run would then be
  // reported finished several times.
  reel->BuffaloRunFinished.template AddUnique<QRLCrashingWildReelSpinDelay>(this, &WithAnimals::OnBuffaloRunFinished);
  reel->PlayBuffaloRun(false, clip, animal, {});
  const auto& sounds = animal != 0 ? rooSlideSounds : tubbleSlideSounds;
  if (!sounds.empty()) Play(At(sounds, any(sounds)));
  if (crashed) this->AwaitCrash();
}

template <class Base>
void WithAnimals<Base>::PlayCrash(bool snapCrash) {
  Base::PlayCrash(snapCrash);
  const auto& wild = this->container->parentAnimationComponent;
  // The cast to void gives both branches the same type, because Play returns a length and Pose
  // doesn't.
  snapCrash ? Pose(wild, cakeSplatAnimation) : void(Play(wild, cakeSplatAnimation));
}

template <class Base>
void WithAnimals<Base>::WildMoveFinished(bool isCrash, bool isSlam) {
  const auto& times = this->container->winCycleAssets.multiplierTextParentObject;
  const bool isRevealed = times && times->Active();  // single reels were stopped, and all stand already
  // A slam skips the ball, and so does multiplier text that is already showing. In those cases
  // EnergyBallStarted isn't raised, and the reveal step starts no wait for it.
  if (isCrash && !isSlam && !isRevealed) {
    this->StartEnergyBall(false);
    EnergyBallStarted();
  }
  Base::WildMoveFinished(isCrash, isSlam);
}

template <class Base>
void WithAnimals<Base>::StopSlideSounds() const {
  for (const auto& sound : tubbleSlideSounds) Stop(sound);
  for (const auto& sound : rooSlideSounds) Stop(sound);
}

template <class Base>
void WithAnimals<Base>::IndividualReelSlammed(int reelIndex, const Ref<SceneObject>& finishingLocation) {
  // The sounds belong to the slide on the full reel, so slamming another reel leaves them playing.
  if (reelIndex == this->Parameters().FullReelIndex) StopSlideSounds();
  Base::IndividualReelSlammed(reelIndex, finishingLocation);
}

template <class Base>
void WithAnimals<Base>::AllReelsSlammed(const Ref<SceneObject>& finishingLocation) {
  StopSlideSounds();
  Base::AllReelsSlammed(finishingLocation);
}

void TNRFGCrashingWildReelSpinDelay::BeginSingleWildPresentation() {
  const SymbolLocation next = Parameters().SingleWildLocation;
  // If the wild stays where it is there is no anchor, and it doesn't turn.
  const auto anchor = next == currentSingleWildLocation ? nullptr : container->AnchorOf(next);
  if (anchor) {
    // Measured before the base presentation starts. A wild at x = 2 with its anchor at -1 gives -3
    // and plays WW_Left; a distance of up to 0.5 either way turns it to neither side.
    const float way = anchor->WorldPosition().x - WildPosition().x;
    if (way < -0.5f) container->parentAnimationComponent->Play("WW_Left");
    if (way > 0.5f) container->parentAnimationComponent->Play("WW_Right");
  }
  QRLFGCrashingWildReelSpinDelay::BeginSingleWildPresentation();
}

void TNRFGCrashingWildReelSpinDelay::AllReelsSlammed(const Ref<SceneObject>& finishingLocation) {
  container->parentAnimationComponent->Pose("WW_Left");
  WithAnimals::AllReelsSlammed(finishingLocation);
}

// What becomes of the single wild

void TNRCrashingWildRevealDelay::Describe(Fields& fields) {
  QRLCrashingWildRevealDelay::Describe(fields);
  fields(NAMED(bgReelSpinDelay, fgReelSpinDelay));
}

void TNRCrashingWildRevealDelay::OnCreated() {
  QRLCrashingWildRevealDelay::OnCreated();
  if (bgReelSpinDelay) bgReelSpinDelay->EnergyBallStarted.Add(this, &TNRCrashingWildRevealDelay::EnergyBallStarted);
  if (fgReelSpinDelay) fgReelSpinDelay->EnergyBallStarted.Add(this, &TNRCrashingWildRevealDelay::EnergyBallStarted);
}

static float LengthOf(const Ref<Clip>& clip) { return clip ? clip->length : 0; }

void TNRCrashingWildRevealDelay::EnergyBallStarted() {
  const auto& assets = container->singleWildAssets;
  Play(container->audioAssets.multiplierReveal);
  // The wait covers fade-in and loop together: 0.5 and 1.25 seconds make 1.75. A missing clip
  // counts as 0.
  Component::StartRoutine(
      WaitForSingleWild(LengthOf(assets.energyBallFadeInAnimation) + LengthOf(assets.energyBallLoopAnimation)));
}

Routine TNRCrashingWildRevealDelay::WaitForSingleWild(float seconds) {
  waitingForSingleWildAnimations = true;
  co_await Seconds(seconds);
  waitingForSingleWildAnimations = false;
}

// Acts when the single wild came to rest on a scatter or bonus symbol, and leaves other symbols
// alone. With snap the clip is posed; otherwise it plays, and a scatter also has its hybrid
// animation reset.
void TNRCrashingWildRevealDelay::PlayHybridAnimations(bool snap) const {
  const auto& assets = container->singleWildAssets;
  const std::string symbol = SymbolAt(Parameters().PostCrashSingleWildLocation);
  const bool isScatter = symbol == container->symbolNames.singleWildScatterSymbolName;
  if (!isScatter && symbol != container->symbolNames.singleWildBonusSymbolName) return;
  const auto& clip =
      isScatter ? assets.scatterWithMultiplierScaleInAnimationClip : assets.bonusWithMultiplierScaleInAnimation;
  if (snap) return Pose(container->parentAnimationComponent, clip);
  Play(container->parentAnimationComponent, clip);
  if (isScatter) ResetScatterHybridAnimation();
}

void TNRCrashingWildRevealDelay::ReelStopped(int reelIndex) {
  const bool isCrashed = Parameters().Crashed();
  if (isCrashed && reelIndex == Parameters().PostCrashSingleWildLocation.reel) PlayHybridAnimations(false);
  QRLCrashingWildRevealDelay::ReelStopped(reelIndex);
}

float TNRCrashingWildRevealDelay::RevealSingleWild(const std::string& symbolName) {
  const float seconds = QRLCrashingWildRevealDelay::RevealSingleWild(symbolName);
  // A reveal that takes no time raises no flag, so the step isn't held up for it.
  if (seconds > 0) Component::StartRoutine(WaitForSingleWild(seconds));
  return seconds;
}

void TNRCrashingWildRevealDelay::Perform() {
  multiplierArrayIndex = -1;
  if (Parameters().Crashed()) return ShowMultiplier();
  // A crash has gone to the multiplier above. Otherwise a triggered bonus waits for the single
  // wild, and a plain spin finishes at once.
  Parameters().Triggered ? void(StartRoutine(FinishBehindSingleWild())) : Finish();
}

Routine TNRCrashingWildRevealDelay::FinishBehindSingleWild() {
  while (waitingForSingleWildAnimations) co_await NextFrame();
  Finish();
}

void TNRCrashingWildRevealDelay::ShowMultiplier() { StartRoutine(RevealMultiplier()); }

Routine TNRCrashingWildRevealDelay::RevealMultiplier() {
  while (waitingForSingleWildAnimations) co_await NextFrame();
  const auto& assets = container->singleWildAssets;
  // Posed again once the wait is over, so that the hybrid symbol stands in its clip's pose before
  // the ball opens.
  PlayHybridAnimations(true);
  // Multipliers start at 2: a multiplier of 2 gives index 0, and 5 gives 3. Perform puts it back
  // to -1 for a new reveal.
  multiplierArrayIndex = Parameters().Multiplier - 2;
  container->ShowMultiplierText();
  const float fadeOut = Play(assets.energyBallAnimation, assets.energyBallFadeOutAnimation);
  const auto& text = container->winCycleAssets.multiplierTextParentObject;
  Switch(text);
  if (text) Play(Ref<ClipPlayer>(text->Get<ClipPlayer>()), assets.mulitplierScaleInAnimation);
  Play(container->audioAssets.multiplierSmart);
  // The ball's fade-out decides when the step finishes. Text and sound start alongside it and
  // aren't waited for.
  co_await Seconds(fadeOut);
  Finish();
}

void TNRCrashingWildRevealDelay::Rest() {
  // Lowers the flag so that no routine goes on waiting for it, then sets up the end of the reveal
  // without playing it.
  waitingForSingleWildAnimations = false;
  if (Parameters().Crashed()) {
    PlayHybridAnimations(true);
    const auto& text = container->winCycleAssets.multiplierTextParentObject;
    Switch(text);
    if (text) Pose(Ref<ClipPlayer>(text->Get<ClipPlayer>()), container->singleWildAssets.mulitplierScaleInAnimation);
  }
  QRLCrashingWildRevealDelay::Rest();
}

}  // namespace Games::TubbleNRoo_5R

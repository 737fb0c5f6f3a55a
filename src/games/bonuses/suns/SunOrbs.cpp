/*
 * Animates the suns, the arrow that points at them and the arrows on the reels. The controller
 * takes the data of the feature, gives the suns their pictures and runs routines that wait as long
 * as the clips last. Places of arrows stay in unchangedArrows until TransformArrows plays their
 * change and puts their clip players into activeARSymbols, from which CleanupOrbs sends them back
 * to idle. The Slam methods pose the end state instead of playing towards it. A sun itself runs
 * one routine, which takes its number away after the outro.
 */
#include "SunOrbs.h"

#include "PlayClip.h"
#include "games/core/reels/symbols/Symbol.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<QTASunFeatureOrb> registeredQTASunFeatureOrb;
static const Registered<QTAOrbController> registeredQTAOrbController;
static const Registered<QTAClearOrbsForBonus> registeredQTAClearOrbsForBonus;

// One sun

void QTASunFeatureOrb::Describe(Fields& fields) {
  fields(
      NAMED(scatterAnimationObject, multiplierAnimationObject, orbSymbolSpriteRenderer, multiplierValueSpriteRenderer));
}

// Completes the name of the clip, so that Intro gives QTA_ABScatter_Intro, and returns the seconds
// to wait for it.
float QTASunFeatureOrb::PlayScatter(const std::string& what) {
  return PlayClip(ClipsOf(scatterAnimationObject), "QTA_ABScatter_" + what);
}

float QTASunFeatureOrb::PlayScatterIntro() {
  // ResetOrb has switched the object off, so it has to come on before the clip plays.
  Switch(scatterAnimationObject, true);
  return PlayScatter("Intro");
}

void QTASunFeatureOrb::SlamScatter(const std::string& what) {
  Switch(scatterAnimationObject, true);
  if (const Ref<ClipPlayer> clips = ClipsOf(scatterAnimationObject)) clips->Pose("QTA_ABScatter_" + what);
}

// The last number may still be leaving.
float QTASunFeatureOrb::PlayMultiplierIntro() {
  // Otherwise the routine that ResetOrb has started would clear the new number and switch its
  // object off in the middle of the intro.
  StopRoutines();
  Switch(multiplierAnimationObject, true);
  return PlayClip(ClipsOf(multiplierAnimationObject), "QTA_ABMultiplier_Intro");
}

float QTASunFeatureOrb::PlayMultiplierLoop() {
  Switch(multiplierAnimationObject, true);
  return PlayClip(ClipsOf(multiplierAnimationObject), "QTA_ABMultiplier_Loop");
}

float QTASunFeatureOrb::PlayMultiplierOutro() {
  return PlayClip(ClipsOf(multiplierAnimationObject), "QTA_ABMultiplier_Outro");
}

void QTASunFeatureOrb::SlamMultiplierLoop() {
  StopRoutines();
  Switch(multiplierAnimationObject, true);
  if (const Ref<ClipPlayer> clips = ClipsOf(multiplierAnimationObject)) clips->Pose("QTA_ABMultiplier_Loop");
}

// Counts the intro alone, not the loop after it. 0 without a clip player or without that clip.
float QTASunFeatureOrb::GetMultiplierSequenceLength() const {
  const Ref<ClipPlayer> clips = ClipsOf(multiplierAnimationObject);
  const Ref<ClipState> intro = clips ? clips->State("QTA_ABMultiplier_Intro") : nullptr;
  return intro ? intro->Length() : 0;
}

void QTASunFeatureOrb::SetUnderlyingSymbol(const Ref<Sprite>& sprite) {
  if (orbSymbolSpriteRenderer) orbSymbolSpriteRenderer->sprite = sprite;
}

void QTASunFeatureOrb::SetMultiplierValueSprite(const Ref<Sprite>& sprite) {
  if (multiplierValueSpriteRenderer) multiplierValueSpriteRenderer->sprite = sprite;
}

void QTASunFeatureOrb::ResetOrb() {
  SetUnderlyingSymbol(nullptr);
  Switch(scatterAnimationObject, false);
  // A sun that isn't active in the scene gets no outro and no routine, and its number stays as it
  // is.
  if (!Owner().ActiveInScene()) return;
  StopRoutines();
  // The outro starts while the argument is worked out, and its length is the time until the number
  // is cleared.
  StartRoutine(WaitThenDisableMultiplierSprite(PlayMultiplierOutro()));
}

Routine QTASunFeatureOrb::WaitThenDisableMultiplierSprite(float seconds) {
  co_await Seconds(seconds);
  SetMultiplierValueSprite(nullptr);
  Switch(multiplierAnimationObject, false);
}

// All of them

void QTAOrbController::Describe(Fields& fields) {
  fields(NAMED(m1Sprite, m2Sprite, m3Sprite, f4Sprite, f5Sprite, f6Sprite, f7Sprite, f8Sprite, f9Sprite, faSprite,
               b1Sprite, wwSprite, orbs, reelContainer, spriteHolder, arrowAnimation, arrowSound, orbIntroSound,
               orbOutroSound));
}

Ref<Sprite> QTAOrbController::SpriteOf(const std::string& symbolName) const {
  const std::pair<const char*, const Ref<Sprite>&> sprites[] = {
      {"M1", m1Sprite}, {"M2", m2Sprite}, {"M3", m3Sprite}, {"F4", f4Sprite}, {"F5", f5Sprite}, {"F6", f6Sprite},
      {"F7", f7Sprite}, {"F8", f8Sprite}, {"F9", f9Sprite}, {"FA", faSprite}, {"B1", b1Sprite}, {"WW", wwSprite}};
  // Names outside the table, such as the XX that stands for none, give null, which empties the
  // sun.
  const auto found = std::ranges::find_if(sprites, [&](const auto& each) { return each.first == symbolName; });
  return found == std::end(sprites) ? nullptr : found->second;
}

Ref<QTASunFeatureOrb> QTAOrbController::OrbAt(int index) const {
  return index >= 0 && index < static_cast<int>(orbs.size()) ? orbs[index] : nullptr;
}

void QTAOrbController::SetOrbSprites(const std::vector<std::string>& names) {
  // Suns beyond the end of the names lose their picture, so none is left from an earlier spin. The
  // entries of orbs have to be set, here and in the loops below.
  for (size_t i = 0; i < orbs.size(); ++i)
    orbs[i]->SetUnderlyingSymbol(i < names.size() ? SpriteOf(names[i]) : nullptr);
}

// May return fewer players than there are locations, because places without one are logged and
// left out. An index into the result therefore doesn't lead back to a location.
std::vector<Ref<ClipPlayer>> QTAOrbController::ArrowsAt(const std::vector<SymbolLocation>& locations) const {
  std::vector<Ref<ClipPlayer>> arrows;
  for (const auto& [reelIndex, row] : locations) {
    const Ref<IReel> reel = reelContainer ? reelContainer->Reel(reelIndex) : nullptr;
    const Ref<Symbol> symbol = reel ? reel->GetSymbol(row) : nullptr;
    if (ClipPlayer* const arrow = symbol ? symbol->Get<ClipPlayer>() : nullptr) {
      arrows.push_back(arrow);
    } else {
      Platform::Log::Warning("INVALID LOCATION: NO AR SYMBOL AT: " + std::to_string(reelIndex) + ", " +
                             std::to_string(row));
    }
  }
  return arrows;
}

void QTAOrbController::TransformArrows() {
  // The list is emptied as it is read. The routines here and the end of the step's sequence both
  // call this, and whoever comes second changes nothing.
  for (const Ref<ClipPlayer>& arrow : ArrowsAt(std::exchange(unchangedArrows, {}))) {
    PlayClip(arrow, "QTA_AR_" + replacementSymbol);
    activeARSymbols.push_back(arrow);
  }
}

// The same clip starts on all arrows, and the length from the last of them stands for all. 0
// without arrows.
static float PlayAll(const std::vector<Ref<ClipPlayer>>& arrows, const std::string& clip) {
  float length = 0;
  for (const Ref<ClipPlayer>& arrow : arrows) length = PlayClip(arrow, clip);
  return length;
}

void QTAOrbController::PlayScatterSequence(int chosenOrb, const IQTAArrowFeatureParameters& featureData) {
  SetOrbSprites(featureData.SunSymbols);
  // A copy, so that emptying it leaves the list shared with the forwarder as it is.
  unchangedArrows = *featureData.Locations;
  replacementSymbol = featureData.ReplacementSymbol;
  // In free games the suns play nothing and just the arrows on the reels change.
  StartRoutine(featureData.FreeGames ? TransformInFreeGames() : PlayOrbScatterSequence(chosenOrb));
}

Routine QTAOrbController::TransformInFreeGames() {
  const float intro = PlayAll(ArrowsAt(unchangedArrows), "QTA_AR_Intro");
  co_await Seconds(intro);
  TransformArrows();
}

static const std::string arrowAnimationNames[] = {"QTA_Arrow_Left", "QTA_Arrow_Middle", "QTA_Arrow_Right"};

// The arrow turns while one sun after the other lights up. When it stands still, the one that it points at fires.
Routine QTAOrbController::PlayOrbScatterSequence(int chosenOrb) {
  static constexpr float betweenSuns = 0.2f;
  const Ref<QTASunFeatureOrb> chosen = OrbAt(chosenOrb);
  if (arrowSound) arrowSound->Play();
  co_await Seconds(betweenSuns);
  // There are names for three directions, however many suns the list holds. An index below 0 has
  // no sun and is out already.
  const float arrowTime = chosen && chosenOrb < 3 ? PlayClip(arrowAnimation, arrowAnimationNames[chosenOrb]) : 0;
  float introTime = 0;
  for (size_t i = 0; i < orbs.size(); ++i) {
    if (orbIntroSound) orbIntroSound->PlayOneShot();
    introTime = orbs[i]->PlayScatterIntro();
    // A short gap lies between the suns, but the last intro is waited for in full.
    co_await Seconds(i + 1 < orbs.size() ? betweenSuns : introTime);
  }
  PlayAll(ArrowsAt(unchangedArrows), "QTA_AR_Intro");
  for (const auto& orb : orbs) orb->PlayScatterSelected();
  // The arrow has been turning since before the first sun. With three suns, an intro of 0.5 and a
  // turn of 2 seconds, 0.2 + 0.2 + 0.5 have passed and 1.5 more are waited, so the 2.4 in all
  // outlast the turn.
  co_await Seconds(std::max(0.0f, arrowTime - introTime));
  TransformArrows();
  for (const auto& orb : orbs) {
    if (orb != chosen) orb->PlayScatterUnselected();
  }
  // Without a chosen sun all of them have just been played as unselected, and there is none to
  // fire.
  if (!chosen) co_return;
  const float fireTime = chosen->PlayScatterFire();
  co_await Seconds(fireTime);
  chosen->PlayScatterSelected();
}

void QTAOrbController::SlamOrbScatterSequence(int chosenOrb, const IQTAArrowFeatureParameters& featureData) {
  StopRoutines();
  SetOrbSprites(featureData.SunSymbols);
  if (!featureData.FreeGames) {
    // The chosen sun is posed twice, and the second pose is the one that stays.
    for (const auto& orb : orbs) orb->SlamScatterUnselected();
    if (const auto chosen = OrbAt(chosenOrb)) chosen->SlamScatterSelected();
    if (arrowAnimation && chosenOrb >= 0 && chosenOrb < 3) arrowAnimation->Pose(arrowAnimationNames[chosenOrb]);
  }
  if (arrowSound) arrowSound->Stop(true);
  // The arrows are posed below from the data itself. Places left in here would let a later
  // TransformArrows play the change again.
  unchangedArrows.clear();
  for (const Ref<ClipPlayer>& arrow : ArrowsAt(*featureData.Locations)) {
    arrow->Pose("QTA_AR_" + featureData.ReplacementSymbol);
    activeARSymbols.push_back(arrow);
  }
}

float QTAOrbController::PlayMultiplierSequence(int chosenOrb, const std::vector<int>& multipliers) {
  const Ref<QTASunFeatureOrb> chosen = OrbAt(chosenOrb);
  if (!chosen || multipliers.empty()) return 0;
  // Multipliers of 2 and 3 put a 6 on the sun.
  if (spriteHolder) chosen->SetMultiplierValueSprite(spriteHolder->GetSpriteForMultiplier(ProductOf(multipliers)));
  StartRoutine(PlayOrbMultiplierSequence(chosen));
  return chosen->GetMultiplierSequenceLength();
}

// Takes the Ref by value, because the routine lives on after PlayMultiplierSequence has returned,
// when a reference to its local would be gone.
Routine QTAOrbController::PlayOrbMultiplierSequence(Ref<QTASunFeatureOrb> orb) {
  const float intro = orb->PlayMultiplierIntro();
  co_await Seconds(intro);
  orb->PlayMultiplierLoop();
}

void QTAOrbController::SlamOrbMultiplierSequence(int chosenOrb, const std::vector<int>& multipliers) {
  const Ref<QTASunFeatureOrb> chosen = OrbAt(chosenOrb);
  if (!chosen || multipliers.empty()) return;
  if (spriteHolder) chosen->SetMultiplierValueSprite(spriteHolder->GetSpriteForMultiplier(ProductOf(multipliers)));
  chosen->SlamMultiplierLoop();
}

void QTAOrbController::CleanupOrbs(const IQTAArrowFeatureParameters& featureData) {
  StopRoutines();
  // In free games the suns are left alone and just the arrows go back to idle.
  if (!featureData.FreeGames) {
    if (!activeARSymbols.empty() && orbOutroSound && orbOutroSound->Running()) orbOutroSound->Play();
    ResetOrbsForBaseGame();
  }
  unchangedArrows.clear();
  PlayAll(std::exchange(activeARSymbols, {}), "QTA_AR_Idle");
}

void QTAOrbController::ResetOrbsForBaseGame() {
  for (const auto& orb : orbs) orb->ResetOrb();
}

// Number and suns leave by their outros, but no object is switched off and no picture cleared as
// in ResetOrb. Nothing happens when no sun is chosen.
void QTAOrbController::ClearOrbsForFreeGames() {
  const Ref<QTASunFeatureOrb> chosen = OrbAt(chosenOrbIndex);
  if (!chosen) return;
  chosen->PlayMultiplierOutro();
  for (const auto& orb : orbs) orb == chosen ? orb->PlayScatterSelectedOutro() : orb->PlayScatterUnselectedOutro();
}

void QTAClearOrbsForBonus::Perform() {
  // The outros play on while the step finishes; it doesn't wait for them.
  if (orbController) orbController->ClearOrbsForFreeGames();
  Finish();
}

}  // namespace Games::Shared

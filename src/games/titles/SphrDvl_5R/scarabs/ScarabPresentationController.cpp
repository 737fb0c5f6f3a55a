/*
 * Plays the arrival of a scarab as a timed sequence and can jump to its end at any moment. The
 * data holds the level that is known, currentScarabLevel the one that has been shown, and IsDue
 * compares the two. DelayForTime plays flight, unlocking and message, and raises the shown level
 * only in its last call, to ShowLevel. Rest makes the same call if the level is still due, so a
 * full and an interrupted sequence leave the same panel.
 */
#include "ScarabPresentationController.h"

#include "engine/scenes/Switch.h"
#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::SphrDvl_5R {

using AnimationExtensions::PlayFromStart;
using AnimationExtensions::SampleAnimationWithoutPlaying;

static const Registered<ScarabPresentationController> registeredScarabPresentationController;

void ScarabPresentationController::Describe(Fields& fields) {
  fields("scarabAnimationObject", scarab);
  fields(NAMED(scarabData, freeGamesParameters, sidepanelSymbolObjects, symbolSwapAnimationNames,
               scarabLandingParticleBurst, sidePanelMParticleBurst, scarabLandsAudio, gameStage));
  fields("FirstRunData", firstRunData);
  fields("MessageAssets, EffectAssetsObjects, SidePanelGlow, ScreenMessage", messageAssets, effectAssets, sidePanelGlow,
         screenMessage);
  fields("ScarabMoveAudio, ScarabDestinationAudio, Message_Intro_Audio, Message_Outro_Audio", scarabMoveAudio,
         scarabDestinationAudio, messageIntroAudio, messageOutroAudio);
}

bool ScarabPresentationController::IsUnlocked(const std::string& symbolName, int scarabLevel) {
  // At level 2 "M1" and "M2" pass and "M3" doesn't. "M0" and names that aren't two characters long
  // never pass.
  return symbolName.size() == 2 && symbolName[0] == 'M' && symbolName[1] > '0' && symbolName[1] <= '0' + scarabLevel;
}

template <class T>
static Ref<T> At(const std::vector<Ref<T>>& list, int index) {
  // Callers may pass a level past the end of a list, as happens once the last symbol is unlocked;
  // they get null and skip that part.
  return index >= 0 && index < static_cast<int>(list.size()) ? list[static_cast<size_t>(index)] : nullptr;
}

// The panel

void ScarabPresentationController::ShowSymbol(int level, SidePanelSymbolAnimations animation, bool snap) {
  const auto clip = static_cast<size_t>(animation);
  const Ref<ClipPlayer> symbol = At(sidepanelSymbolObjects, level);
  if (!symbol || clip >= symbolSwapAnimationNames.size()) return;
  if (snap) {
    SampleAnimationWithoutPlaying(symbol, symbolSwapAnimationNames[clip]);
  } else {
    PlayFromStart(symbol, symbolSwapAnimationNames[clip]);
  }
}

float ScarabPresentationController::LengthOf(SidePanelSymbolAnimations animation) const {
  const auto name = static_cast<size_t>(animation);
  // The first symbol stands for all. The waits fit the others only if their clips are equally
  // long.
  if (sidepanelSymbolObjects.empty() || name >= symbolSwapAnimationNames.size()) return 0;
  const Ref<Clip> clip = sidepanelSymbolObjects[0]->Find(symbolSwapAnimationNames[name]);
  return clip ? clip->length : 0;
}

void ScarabPresentationController::ShowAssets(int level, bool visible) const {
  for (const auto* const assets : {&messageAssets, &effectAssets}) {
    if (const Ref<SceneObject> asset = At(*assets, level)) asset->SetActive(visible);
  }
}

void ScarabPresentationController::PlayScarabGlow(int level) const {
  // With four symbols, level 0 plays "M1_Glow" and level 3 "M4_Glow". At level 4 nothing is left
  // to unlock, so the glow is reset.
  const bool isLast = level >= static_cast<int>(sidepanelSymbolObjects.size());
  PlayFromStart(sidePanelGlow, isLast ? "Glow_Reset" : "M" + std::to_string(level + 1) + "_Glow");
}

void ScarabPresentationController::ShowLevel(int level) {
  // From here on IsDue is false for this level, so it won't be presented again.
  currentScarabLevel = level;
  for (int i = 0; i < static_cast<int>(sidepanelSymbolObjects.size()); ++i) {
    using enum SidePanelSymbolAnimations;
    // Each symbol is first put into a fixed pose, which wipes out whatever it was playing. Those
    // up to the level then start their lasting clip. At level 1 symbol 0 is unlocked, symbol 1 is
    // next and the others stay locked.
    ShowSymbol(i, i < level ? Symbol_Unlocked : i == level ? Symbol_Next_Intro : Symbol_Locked, true);
    if (i <= level) ShowSymbol(i, i < level ? Symbol_Unlocked : Symbol_Next, false);
    ShowAssets(i, false);
    if (const auto burst = At(scarabLandingParticleBurst, i)) burst->SetActive(false);
    if (const auto burst = At(sidePanelMParticleBurst, i)) burst->Owner().SetActive(false);
  }
  PlayScarabGlow(level);
  PlayFromStart(screenMessage, "FeatureMessage_Idle");
  SampleAnimationWithoutPlaying(scarab, "Scarab_Reset");
}

void ScarabPresentationController::Cleanup() {
  // A sequence that is still waiting has to end first, or it would go on over the locked panel and
  // raise the level again.
  StopRoutines();
  ShowLevel(0);
}

void ScarabPresentationController::OnPowerHitGameLoaded(const std::string&, const INetworkData&, const INetworkData&) {
  // A restored game counts as seen: the panel takes the level at once, without a scarab.
  ShowLevel(scarabData->GetCurrentData().ScarabLevel);
}

// One more

void ScarabPresentationController::Perform() {
  // In the first stage the step takes no time. It locks the panel and finishes; the other stages
  // go the usual way of a timed step.
  if (gameStage != ScarabStages::Initialize) return TimedStep::Perform();
  ShowLevel(0);
  Finish();
}

// After the last game nobody needs it.
bool ScarabPresentationController::IsDue() const {
  return scarabData->GetCurrentData().ScarabLevel > currentScarabLevel &&
         freeGamesParameters->CurrentData().FreeGamesRemaining > 0;
}

Routine ScarabPresentationController::DelayForTime() {
  if (!IsDue()) co_return;
  // A copy, so that data that arrives during the waits can't change the level halfway through the
  // sequence.
  const IScarabParameters next = scarabData->GetCurrentData();
  firstRunData->PerformDelayAction({});
  // Levels count from 1 and lists from 0: level 1 unlocks the symbol at index 0.
  const int unlocked = next.ScarabLevel - 1;

  // Burst and sound come in their own time: only the scene knows when the clip lets it land.
  if (const float flight = PlayFromStart(scarab, "Scarab_R4P" + std::to_string(next.ScarabLocation.row)); flight > 0) {
    const Ref<SceneObject> burst = At(scarabLandingParticleBurst, unlocked);
    Switch(burst);
    scarabMoveAudio->PerformDelayAction({});
    scarabLandsAudio->PerformDelayAction({});
    // The wait ends 0.4 seconds before the clip does: 1.1 seconds for a clip of 1.5. Clips shorter
    // than 0.4 seconds don't wait at all.
    co_await Seconds(std::max(0.0f, flight - 0.4f));
    Switch(burst, false);
  }

  scarabDestinationAudio->PerformDelayAction({});
  if (const auto burst = At(sidePanelMParticleBurst, unlocked)) {
    // ShowLevel has switched the owner off, so it must be active before the particles play.
    burst->Owner().SetActive(true);
    burst->Play();
  }
  ShowSymbol(unlocked, SidePanelSymbolAnimations::Symbol_Unlocked_Intro, false);
  PlayScarabGlow(next.ScarabLevel);
  co_await Seconds(LengthOf(SidePanelSymbolAnimations::Symbol_Unlocked_Intro));
  // After the last symbol there is no next one to introduce, and no time is spent on it.
  if (At(sidepanelSymbolObjects, next.ScarabLevel)) {
    ShowSymbol(next.ScarabLevel, SidePanelSymbolAnimations::Symbol_Next_Intro, false);
    co_await Seconds(LengthOf(SidePanelSymbolAnimations::Symbol_Next_Intro));
  }

  ShowSymbol(unlocked, SidePanelSymbolAnimations::Symbol_Unlocked, false);
  // They stay visible for the whole message; ShowLevel hides them again at the end.
  ShowAssets(unlocked, true);
  messageIntroAudio->PerformDelayAction({});
  co_await Seconds(PlayFromStart(screenMessage, "FeatureMessage_Intro"));
  // The loop is shown for one length of its clip, and then the outro follows.
  co_await Seconds(PlayFromStart(screenMessage, "FeatureMessage_Loop"));
  messageOutroAudio->PerformDelayAction({});
  co_await Seconds(PlayFromStart(screenMessage, "FeatureMessage_Outro"));
  ShowLevel(next.ScarabLevel);
}

// The player is in a hurry. A flow that he cuts short may not have come to the scarab yet.
void ScarabPresentationController::Rest() {
  TimedStep::Rest();
  // After a complete sequence the level is no longer due, so its last sounds may ring out. Only
  // one that was cut short is caught up with and silenced.
  if (gameStage != ScarabStages::Gameplay || !IsDue()) return;
  ShowLevel(scarabData->GetCurrentData().ScarabLevel);
  Silence({scarabMoveAudio, scarabLandsAudio, scarabDestinationAudio, messageIntroAudio, messageOutroAudio});
}

void Silence(const std::vector<DelayObject>& sounds) {
  for (const DelayObject& sound : sounds) {
    sound->InterruptReset(false);
    // Some sounds can also be cleaned up; for the others the reset has to do.
    if (const auto playing = sound.As<ICleanup>()) playing->Cleanup();
  }
}

}  // namespace Games::SphrDvl_5R

/*
 * Runs one small reel that lies on the big ones: which stop it shows, how its symbol moves and
 * sounds, and what its texts and meter say. The column controller is the entrance and passes the
 * work on to the stop generator, the symbol animation and the meter. InitializeReelContainer has
 * to come before the other displays, since it fills the strips that the reel is set up with. An
 * award that is presented ends with AwardPresentationComplete, unless it is slammed or there was
 * no result.
 */
#include "WorldColumns.h"

#include "../ClipParts.h"
#include "../GabbloWirthUtilities.h"
#include "foundation/formats/CoinUtils.h"
#include "games/core/media/GameLayerAudio.h"

namespace Games::GabbloWirth {

using Integration::CoinUtils;

static const Registered<WorldReelStopGenerator> registeredWorldReelStopGenerator;
static const Registered<WorldMeterController> registeredWorldMeterController;
static const Registered<WorldSymbolAnimationController> registeredWorldSymbolAnimationController;
static const Registered<WorldSymbolSound> registeredWorldSymbolSound;
static const Registered<WorldColumnController> registeredWorldColumnController;

// The strip

void WorldReelStopGenerator::OnCreated() {
  // Starts with one empty name to append to. "B2 BU NA" gives three stops; each blank opens a
  // name, so two blanks in a row leave an empty one that takes up a stop, too.
  ReelStrip = {""};
  for (const char letter : reelStripString) {
    if (letter == ' ' || letter == '\t') {
      ReelStrip.emplace_back();
    } else {
      ReelStrip.back() += letter;
    }
  }
  SortReelStrip();
}

// Sorts stops by name for the random choice. Whatever isn't one of the three known names counts as
// pay. For "B2 X BU NA B2" that is pay 1, redial 2, no answer 3 and DefaultStop 0; the second B2
// goes into no list, as only the first one sets the default.
void WorldReelStopGenerator::SortReelStrip() {
  for (int stop = 0; stop < static_cast<int>(ReelStrip.size()); ++stop) {
    const std::string& name = ReelStrip[static_cast<size_t>(stop)];
    if (name == REDIAL_SYMBOL_NAME) {
      redialStops.push_back(stop);
    } else if (name == NO_ANSWER_SYMBOL_NAME) {
      noAnswerStops.push_back(stop);
    } else if (name != BONUS_SYMBOL_NAME) {
      payStops.push_back(stop);
    } else if (!std::exchange(defaultStopSet, true)) {
      DefaultStop = stop;
    }
  }
}

int WorldReelStopGenerator::AnyOf(const std::vector<int>& stops) const {
  // With no stop of that kind there is nothing to choose from, so the telephone itself is shown.
  if (stops.empty()) return DefaultStop;
  return stops[static_cast<size_t>(Random::Shared().Range(0, static_cast<int>(stops.size())))];
}

// The meter

void WorldMeterController::SetMeterValue(std::int64_t value) {
  Write(meterValue, CoinUtils::ConvertNumberToCoinString(value));
}

void WorldMeterController::SetMeterActive(bool active) { Switch(meterAnimation, active); }

void WorldMeterController::SetMeterValueActive(bool active) { Switch(meterValue, active); }

float WorldMeterController::PlayIntroAnimation() { return PlayFromStart(meterAnimation, meterIntroClip); }

void WorldMeterController::PlayIntroAnimationLastFrame() {
  AnimationExtensions::SampleAnimationWithoutPlaying(meterAnimation, meterIntroClip);
}

// The symbol

static Ref<Symbol> DisplayedSymbol(const Ref<ReelContainerBase>& container) {
  const Ref<IReel> reel = container ? container->Reel(0) : nullptr;
  const auto symbols = reel ? reel->DisplayingSymbols() : std::vector<Ref<Symbol>>();
  return symbols.empty() ? nullptr : symbols.front();
}

// Keeps player and clip for StopAnimation, PlayFirstFrame and PlayLastFrame, which act on what was
// remembered last. The sprite player is forgotten, so they no longer reach a bonus loop.
void WorldSymbolAnimationController::Remember(const Ref<Clip>& clip) {
  const Ref<Symbol> symbol = DisplayedSymbol(reelContainer);
  currentSpriteSequencePlayer = {};
  currentAnimation = symbol ? symbol->Get<ClipPlayer>() : nullptr;
  currentAnimationClip = clip;
}

float WorldSymbolAnimationController::PlayClip(const Ref<Clip>& clip) {
  Remember(clip);
  return PlayFromStart(currentAnimation, clip);
}

// For a telephone that had already hung up: shows how the clip ends without running it. Remember
// has to come first, since PlayLastFrame knows its clip only from there.
void WorldSymbolAnimationController::PlayNoAnswerLastFrame() {
  Remember(noAnswerClip);
  PlayLastFrame();
}

float WorldSymbolAnimationController::PlayBonusLoopAnimation() {
  const Ref<Symbol> symbol = DisplayedSymbol(reelContainer);
  // The counterpart to Remember: now the sprite player is the one in use and the clip player is
  // let go.
  currentAnimation = {};
  currentSpriteSequencePlayer = symbol ? symbol->Get<SpriteSequencePlayer>() : nullptr;
  // 0 seconds, so whoever waits for the loop goes on at once.
  if (!currentSpriteSequencePlayer || !bonusLoopSequence) return 0;
  currentSpriteSequencePlayer->Play(bonusLoopSequence);
  return bonusLoopSequence->Duration();
}

void WorldSymbolAnimationController::StopAnimation() {
  if (currentSpriteSequencePlayer) currentSpriteSequencePlayer->Stop();
  StopClips(currentAnimation);
}

void WorldSymbolAnimationController::PlayFirstFrame() {
  if (currentSpriteSequencePlayer) currentSpriteSequencePlayer->HoldFrame(0);
  if (AnimationExtensions::EnsureClip(currentAnimation, currentAnimationClip)) {
    AnimationExtensions::SampleAnimationWithoutPlaying(currentAnimation, currentAnimationClip, 0);
  }
}

// Like PlayFirstFrame, but with frame -1 for the sprites and no time given for the clip.
void WorldSymbolAnimationController::PlayLastFrame() {
  if (currentSpriteSequencePlayer) currentSpriteSequencePlayer->HoldFrame(-1);
  if (AnimationExtensions::EnsureClip(currentAnimation, currentAnimationClip)) {
    AnimationExtensions::SampleAnimationWithoutPlaying(currentAnimation, currentAnimationClip);
  }
}

void WorldSymbolSound::PlaySymbolSound() {
  if (!symbolSound) return;
  // -1 means that the id hasn't been asked for yet; afterwards it is kept.
  if (clipId == -1) clipId = symbolSound->SoundId();
  if (Foundation::AudioGrouping::IsClipLoaded(clipId)) {
    playbackInstance = GameLayerAudio::Grouping().PlayClip(clipId, {});
  } else {
    // A clip that isn't loaded yet sounds later, from OnLoadCallback, and not at all if loading
    // fails.
    GameLayerAudio::Grouping().LoadAudioClip(symbolSound, {this, &WorldSymbolSound::OnLoadCallback});
  }
}

void WorldSymbolSound::OnLoadCallback(int loadedClipId, bool successfullyLoaded) {
  if (successfullyLoaded) playbackInstance = GameLayerAudio::Grouping().PlayClip(loadedClipId, {});
}

void WorldSymbolSound::StopSymbolSound() {
  // Forgets the instance while handing it over, so a second call doesn't stop the same playback
  // again.
  GameLayerAudio::Grouping().StopPlayback(clipId, std::exchange(playbackInstance, -1));
}

// The column

void WorldColumnController::Describe(Fields& fields) {
  fields(NAMED(columnIndex, defaultParent, columnRootTransform, reelContainer, mountPoints, creditAwardInstanceText,
               totalCreditAwardText, reelStopGenerator, symbolAnimationController, meterController));
}

void WorldColumnController::OnCreated() {
  InitializeFakePaylines();
  if (reelContainer) reelContainer->AllReelsStarted.Add(this, &WorldColumnController::ReelContainer_AllReelsStarted);
}

// What the last call brought disappears as soon as the reel turns again.
void WorldColumnController::ReelContainer_AllReelsStarted() { Switch(creditAwardInstanceText, false); }

// May be called repeatedly: the strips are taken over only the first time, after that the reel
// just goes back to the telephone. The stop generator must have split its strip before the first
// call.
void WorldColumnController::InitializeReelContainer() {
  if (!std::exchange(initialized, true)) {
    InitializeReelStrips();
    InitializeFakePaylines();
  }
  ShowStop(reelStopGenerator->DefaultStop);
}

// Sets the reel up anew at that stop, without a spin. The strips must have been filled by
// InitializeReelContainer.
void WorldColumnController::ShowStop(int stop) {
  reelContainer->Initialize(REEL_ROWS, reelStrips, fakePaylines, {stop});
}

void WorldColumnController::RelocateSymbol(int row) {
  // A row without a mount point throws. The local position is then set to zero, so the reel lies
  // exactly on its mount point.
  columnRootTransform->SetParent(*mountPoints.at(static_cast<size_t>(row)));
  columnRootTransform->localPosition = {};
}

void WorldColumnController::RemoveSymbolFromReels() {
  columnRootTransform->SetParent(*defaultParent);
  columnRootTransform->localPosition = {};
}

Ref<WorldSymbolSound> WorldColumnController::SymbolSound() const {
  const Ref<Symbol> symbol = DisplayedSymbol(reelContainer);
  return symbol ? symbol->Get<WorldSymbolSound>() : nullptr;
}

// Starts the sound and the display and returns at once; the end is told by
// AwardPresentationComplete with the column's index. NoResult never tells it, so nobody may wait
// for such a telephone. runningTotal should already contain awardValue, as RunningTotals does: for
// a second call of 100 after 250, the text says 100 and the meter 350.
void WorldColumnController::PresentAward(WorldBonusResultType resultType, std::int64_t awardValue,
                                         std::int64_t runningTotal) {
  if (const auto sound = SymbolSound()) sound->PlaySymbolSound();
  switch (resultType) {
    case WorldBonusResultType::NoResult:
      return;
    case WorldBonusResultType::Credit:
      Write(creditAwardInstanceText, GabbloWirthUtilities::GetCreditDisplayValue(awardValue));
      Switch(creditAwardInstanceText, true);
      meterController->SetMeterValue(runningTotal);
      meterController->SetMeterValueActive(true);
      StartRoutine(WaitForCreditAward());
      return;
    case WorldBonusResultType::Redial:
      StartRoutine(PresentRedial());
      return;
    case WorldBonusResultType::NoAnswer:
      StartRoutine(PresentNoAnswer());
      return;
  }
}

Routine WorldColumnController::WaitForCreditAward() {
  co_await Seconds(1);
  InvokeAwardPresentationComplete();
}

Routine WorldColumnController::PresentRedial() {
  const float length = symbolAnimationController->PlayBusyAnimation();
  // The clip's length and one second more: a clip of 2 seconds holds the presentation for 3.
  co_await Seconds(length + EXTRA_PRESENTATION_TIME);
  InvokeAwardPresentationComplete();
}

Routine WorldColumnController::PresentNoAnswer() {
  const float length = symbolAnimationController->PlayNoAnswerAnimation();
  co_await Seconds(length + EXTRA_PRESENTATION_TIME);
  InvokeAwardPresentationComplete();
}

// Cuts the presentation short. The waiting routine ends before it reaches its last step, so no
// AwardPresentationComplete follows and the caller has to go on by itself. The symbol is then put
// at the end of its clip, as if it had run through.
void WorldColumnController::SlamAwardPresentation() {
  StopRoutines();
  if (const auto sound = SymbolSound()) sound->StopSymbolSound();
  symbolAnimationController->PlayLastFrame();
}

void WorldColumnController::DisplayTotalCreditOverSymbol(std::int64_t runningTotal) {
  Write(totalCreditAwardText, GabbloWirthUtilities::GetCreditDisplayValue(runningTotal));
  Switch(totalCreditAwardText, runningTotal > 0);  // else it still says why there is nothing
  Switch(creditAwardInstanceText, false);          // that of the last call
  // The total now lies over the symbol and would otherwise be seen twice.
  meterController->SetMeterValueActive(false);
}

// Restores the view without a spin. Who is done gets one of the no-answer stops, anyone else the
// telephone.
void WorldColumnController::Powerhit(std::int64_t runningTotal, bool doneSpinning) {
  ShowStop(doneSpinning ? reelStopGenerator->GetRandomNoAnswerStop() : reelStopGenerator->DefaultStop);
  meterController->SetMeterValue(runningTotal);
  // A total of 0 leaves the meter's value as it is, not switched on.
  if (runningTotal >= 1) meterController->SetMeterValueActive(true);
  if (!doneSpinning) return;
  Write(totalCreditAwardText, std::to_string(runningTotal));
  // Only after ShowStop, since it takes hold of the symbol that is displayed at that moment.
  symbolAnimationController->PlayNoAnswerLastFrame();
}

void WorldColumnController::Cleanup() {
  Switch(totalCreditAwardText, false);
  Switch(creditAwardInstanceText, false);
  meterController->SetMeterActive(false);
  // Puts back whatever was played last, so the next bonus doesn't begin with a busy or silent
  // telephone.
  symbolAnimationController->PlayFirstFrame();
}

}  // namespace Games::GabbloWirth

/*
 * Draws attention to reels that may bring something: it animates scatters once two have hit, and
 * hangs trails on symbols of spinning reels. For the trails, BeginSpin resets the state of each
 * reel when the first one starts, EffectShouldOccur judges each spawned symbol, and
 * AddEffectObject records that a reel has had its trail. The end of a trail is held back by a
 * delay, so that its particles get time after they are stopped.
 */
#include "QodAnticipations.h"

namespace Games::QmblDrr_5R {

static const Registered<QodScatterAnticipation> registeredQodScatterAnticipation;
static const Registered<QodSpinByMultiplierController> registeredQodSpinByMultiplierController;
static const Registered<QodSpinByParticleTrail> registeredQodSpinByParticleTrail;

// Scatters

std::vector<Ref<Symbol>> QodScatterAnticipation::ScattersOn(int reel) const {
  std::vector<Ref<Symbol>> found = reels->Reel(reel)->DisplayingSymbols();
  // Cells can be empty, so null goes out along with the other symbols. The callers need no check
  // of their own.
  std::erase_if(found, [this](const auto& symbol) { return !symbol || symbol->symbolName != scatterSymbol; });
  return found;
}

void QodScatterAnticipation::Animate(int reel) {
  for (const auto& scatter : ScattersOn(reel)) anticipationSequence->PerformAnimation(*scatter, {});
}

bool QodScatterAnticipation::Perform(int stoppedReel, bool, bool) {
  const IAnticipationPatternLogic& logic = (*pattern)[stoppedReel];
  if (!logic.IsContributing(stoppedReel) || logic.HitsOccurred() < 2) return false;
  for (int reel = 0; reel < reels->ReelCount(); ++reel) {
    // At two hits the scatters that landed earlier start too, as nothing has animated them yet.
    // With hits on reels 0, 2 and 4, the stop of 2 animates 0 and 2, and the stop of 4 only 4.
    if (reel == stoppedReel || (logic.HitsOccurred() == 2 && logic.IsContributing(reel))) Animate(reel);
  }
  return true;
}

void QodScatterAnticipation::Cleanup() {
  // Which scatters were animated is not remembered, so all of them are stopped.
  for (int reel = 0; reel < reels->ReelCount(); ++reel) {
    for (const auto& scatter : ScattersOn(reel)) anticipationSequence->StopAnimation(*scatter);
  }
}

// Trails

void QodSpinByMultiplierController::Describe(Fields& fields) {
  SymbolAttachmentEffectController::Describe(fields);
  fields.Formerly("trailTemplate", itemToClone);
  fields(NAMED(overlayForwarder, reelStopsForwarder, reelStripsForwarder, anticipationOdds));
}

void QodSpinByMultiplierController::OnCreated() {
  SymbolAttachmentEffectController::OnCreated();
  if (!cleanupPool) cleanupPool = &Owner();
  reelContainer->FirstReelStarted.Add(this, &QodSpinByMultiplierController::BeginSpin);
}

void QodSpinByMultiplierController::BeginSpin() {
  anticipatedReels.assign(reelContainer->reels.size(), false);
  symbolsBeforeTrail.assign(reelContainer->reels.size(), 0);
  // Reels without odds, or with odds of 0, keep 0, which EffectShouldOccur lets through. A higher
  // draw holds the trail back.
  for (size_t reel = 0; reel < std::min(symbolsBeforeTrail.size(), anticipationOdds.size()); ++reel) {
    if (anticipationOdds[reel] > 0) symbolsBeforeTrail[reel] = Random::Shared().Range(0, anticipationOdds[reel]);
  }
}

// On the strip; -1 where none is about to land.
int QodSpinByMultiplierController::OverlayPosition(size_t reel) const {
  const Counted<IOverlaySymbolInfo> overlay = overlayForwarder->FirstOn(static_cast<int>(reel));
  if (!overlay || reel >= reelStopsForwarder->ReelStops().size()) return -1;
  const int length = static_cast<int>(reelStripsForwarder->ReelStrips().at(reel).size());
  // The strip is a ring: stop 38 and row 3 on a strip of 40 give 41 % 40 = 1.
  return (reelStopsForwarder->ReelStops()[reel] + overlay->Row) % length;
}

// Until the reply is there, all that is known is about the last spin.
bool QodSpinByMultiplierController::EffectShouldOccur(const SymbolSpawnEventArgs& args) const {
  const size_t reel = static_cast<size_t>(args.ReelIndex);
  if (reel >= anticipatedReels.size() || anticipatedReels[reel] || args.Slamming || !args.SymbolReference) return false;
  if (!reelContainer->reels[reel]->KnowsItsStop()) return false;
  const int position = OverlayPosition(reel);
  const bool isSplicing = Has(args.ReelState, ReelState::Splicing);
  // With an overlay on its way, only the very symbol that will land beneath it gets the trail.
  // Without one, a trail may still appear while the reel spins freely, if the draw allows it.
  if (position >= 0) return isSplicing && args.CurrentReelStripIndex == position;
  return !isSplicing && reelContainer->reels[reel]->IsSpinning() && symbolsBeforeTrail[reel] < 1;
}

Ref<SceneObject> QodSpinByMultiplierController::AddEffectObject(const SymbolSpawnEventArgs& args) {
  const size_t reel = static_cast<size_t>(args.ReelIndex);
  if (reel < symbolsBeforeTrail.size()) --symbolsBeforeTrail[reel];
  const Ref<SceneObject> trail = SymbolAttachmentEffectController::AddEffectObject(args);
  // Marked only when a trail was really made; this keeps the reel to one for each spin.
  if (trail) anticipatedReels[reel] = true;
  return trail;
}

void QodSpinByParticleTrail::OnCreated() {
  // A DelayAccessor that is already there keeps its own mappings. Otherwise the end of the effect
  // is made to wait for this object.
  if (Get<DelayAccessor>()) return;
  Owner().Add<DelayAccessor>().delayMappings = {
      {SymbolAttachmentEffectController::END_SYMBOL_SPINNING_EFFECT, DelayObject(this)}};
}

Routine QodSpinByParticleTrail::DelayForTime() {
  if (particles) particles->Stop();
  co_await Seconds(deathTime);
}

}  // namespace Games::QmblDrr_5R

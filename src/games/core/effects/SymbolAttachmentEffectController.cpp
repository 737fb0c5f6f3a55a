/*
 * Attaches effects to chosen symbols when they spawn on a spinning reel and takes them off when
 * the symbol is removed, its reel stops or bounces, or a slam comes. An effect is listed in
 * monitoredSymbols while it hangs on a symbol, and in endingEffects while its end plays. After
 * that it goes back to the pool or is destroyed. TakeOut moves entries off the first list, so one
 * effect isn't ended twice.
 */
#include "SymbolAttachmentEffectController.h"

namespace Games::Shared {

static const Registered<SymbolAttachmentEffectController> registeredSymbolAttachmentEffectController;

void SymbolAttachmentEffectController::Describe(Fields& fields) {
  fields(NAMED(reelContainer, applicableSymbols, itemToClone, pool, cleanupPool, endTime, slamOnReelsSlammed,
               slamOnIndividualReelSlammed, maintainLocalScale));
}

void SymbolAttachmentEffectController::OnCreated() {
  for (const auto& reel : reelContainer->reels) {
    if (!reel) continue;
    reel->SymbolSpawned.Add(this, &SymbolAttachmentEffectController::Reel_SymbolSpawned);
    reel->SymbolRemoved.Add(this, &SymbolAttachmentEffectController::Reel_SymbolRemoved);
    (endTime == EndTime::OnReelStopped ? reel->SpinStopped : reel->Bounced)
        .Add(this, &SymbolAttachmentEffectController::Reel_SpinStopped);
    if (slamOnIndividualReelSlammed) reel->Slammed.Add(this, &SymbolAttachmentEffectController::Slam);
  }
  if (slamOnReelsSlammed) {
    reelContainer->Slammed.Add(this, &SymbolAttachmentEffectController::ReelContainer_Slammed);
  }
}

void SymbolAttachmentEffectController::OnStarted() {
  if (itemToClone) itemToClone->SetActive(false);
}

bool SymbolAttachmentEffectController::EffectShouldOccur(const SymbolSpawnEventArgs& args) const {
  // A symbol that spawns during a slam or a bounce is about to rest, so it gets no effect.
  if (args.Slamming || HasAny(args.ReelState, ReelState::Slamming | ReelState::Bouncing)) return false;
  return reelContainer->Reel(args.ReelIndex)->IsSpinning() && args.SymbolReference &&
         std::ranges::count(applicableSymbols, args.SymbolReference->symbolName) > 0;
}

Ref<SceneObject> SymbolAttachmentEffectController::AddEffectObject(const SymbolSpawnEventArgs& args) {
  if (!EffectShouldOccur(args)) return nullptr;
  SceneObject& symbol = args.SymbolReference->Owner();
  // Taking the first child is enough to reserve it: SetParent below moves it out of the pool.
  const bool waits = pool && !pool->Children().empty();
  SceneObject& effect = waits ? *pool->Children().front() : itemToClone->Copy(symbol);
  effect.SetLayer(symbol.Layer());
  effect.SetParent(symbol);
  effect.localPosition = {};
  effect.localScale = itemToClone->localScale;  // the pool has changed it
  monitoredSymbols.push_back({args.SymbolReference, args.ReelIndex, &effect});
  // An effect from the pool was switched off there. It is shown once its layer, place and size are
  // set.
  effect.SetActive(true);
  return &effect;
}

template <class Condition>
std::vector<SymbolAttachmentEffectController::ReelAndEffect> SymbolAttachmentEffectController::TakeOut(Condition fits) {
  // The entries are copied out before anything is done with them, so callers can loop over the
  // result while steps they start change monitoredSymbols.
  std::vector<ReelAndEffect> taken;
  std::ranges::copy_if(monitoredSymbols, std::back_inserter(taken), fits);
  std::erase_if(monitoredSymbols, fits);
  return taken;
}

void SymbolAttachmentEffectController::Reel_SymbolRemoved(const SymbolSpawnEventArgs& args) {
  // After a slam the effect goes at once, without its end.
  const bool slammed = args.Slamming || Has(args.ReelState, ReelState::Slamming);
  for (const auto& each : TakeOut([&](const auto& each) { return each.MonitoredSymbol == args.SymbolReference; })) {
    if (slammed) {
      DeactivateEffect(each.EffectObject);
    } else {
      FinishEffect(each.EffectObject);
    }
  }
}

void SymbolAttachmentEffectController::Reel_SpinStopped(int reelIndex) {
  // Entries are matched by symbol, not by reel number. An effect whose symbol isn't among those
  // displayed stays until that symbol is removed or slammed.
  const auto symbols = reelContainer->Reel(reelIndex)->DisplayingSymbolsWithHalfStops();
  const auto isOnReel = [&](const auto& each) { return std::ranges::count(symbols, each.MonitoredSymbol) > 0; };
  for (const auto& each : TakeOut(isOnReel)) FinishEffect(each.EffectObject);
}

void SymbolAttachmentEffectController::ReelContainer_Slammed(int reelIndex) {
  // The slam of a single reel is left to that reel's own event, which slamOnIndividualReelSlammed
  // governs.
  if (reelIndex == -1) Slam(-1);
}

void SymbolAttachmentEffectController::Slam(int reelSlammed) {
  const auto isSlammed = [&](const auto& each) { return reelSlammed == -1 || each.Reel == reelSlammed; };
  for (const auto& each : TakeOut(isSlammed)) DeactivateEffect(each.EffectObject);
}

// Gives an empty DelayObject when the effect has no accessor or no step of that name.
static DelayObject StepOf(const SceneObject& effect, const std::string& name) {
  const auto* const accessor = effect.Get<DelayAccessor>();
  if (!accessor) return {};
  const auto found = accessor->DelayMappings().find(name);
  return found == accessor->DelayMappings().end() ? DelayObject() : found->second;
}

void SymbolAttachmentEffectController::FinishEffect(const Ref<SceneObject>& effect) {
  if (!effect || !cleanupPool) return DeactivateEffect(effect);
  // The effect leaves its symbol but keeps its place in the world, so it doesn't jump and no
  // longer travels along.
  effect->SetParent(*cleanupPool, SceneObject::Keep::WorldPlacement);
  const DelayObject step = StepOf(*effect, END_SYMBOL_SPINNING_EFFECT);
  // Listed before the step starts, because the step may call back at once. Listed afterwards, the
  // entry would stay behind when OnEffectEnd has already run.
  endingEffects.push_back({step, effect});
  step->PerformDelayAction({this, [this, effect](IDelayElement&) { OnEffectEnd(effect); }});
}

void SymbolAttachmentEffectController::OnEffectEnd(const Ref<SceneObject>& effect) {
  std::erase_if(endingEffects, [&](const auto& ending) { return ending.EffectObject == effect; });
  DeactivateEffect(effect);
}

void SymbolAttachmentEffectController::Cleanup() {
  // The list is emptied first, so a step that changes endingEffects while it is interrupted
  // doesn't disturb this loop.
  for (const auto& ending : std::exchange(endingEffects, {})) {
    if (ending.Step) ending.Step->InterruptReset(false);
    // The interrupt is told not to call back, so the effect is put away here instead of in
    // OnEffectEnd.
    DeactivateEffect(ending.EffectObject);
  }
}

void SymbolAttachmentEffectController::DeactivateEffect(const Ref<SceneObject>& effect) const {
  if (!effect) return;
  if (!pool) return effect->Destroy();
  // Runs while the effect is still active and under its old parent. Nothing waits for it: the
  // effect is switched off right after.
  StepOf(*effect, DEACTIVATE_SYMBOL_SPINNING_EFFECT)->PerformDelayAction({});
  effect->SetParent(*pool, SceneObject::Keep::WorldPlacement);
  effect->SetActive(false);
}

}  // namespace Games::Shared

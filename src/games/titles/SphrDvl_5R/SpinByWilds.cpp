/*
 * Marks the golden wilds that pass by during a spin and hangs trails on them. The forwarder reads
 * their reels and strip places from the spin reply; DovelReel asks it for each wild it spawns, and
 * the effect controller asks it before adding a trail. All of them compare strip indices, not
 * rows, so the list must belong to the spin under way and is emptied before new data and before
 * each spin.
 */
#include "SpinByWilds.h"

#include "base/commands/play/Machines.h"
#include "games/core/data/DataForwarderUtility.h"
#include "platform/Log.h"

namespace Games::SphrDvl_5R {

using namespace DataForwarderUtility;

static const Registered<DovelSpinByWildsDataForwarder> registeredDovelSpinByWildsDataForwarder;
static const Registered<DovelWildSymbol> registeredDovelWildSymbol;
static const Registered<DovelReel> registeredDovelReel;
static const Registered<DovelSymbolAttachmentEffectController> registeredDovelSymbolAttachmentEffectController;

std::vector<DataForwardingSetting> DovelSpinByWildsDataForwarder::ForwarderSettings() const {
  using namespace ServerCommands;
  const std::string path = "data\\spinResult\\SpinEffects";
  return {{GetMachineInfo, "data"}, {GetCheatSpinResult, path}, {GetSpinResult, path}};
}

void DovelSpinByWildsDataForwarder::ForwardData(const INetworkData& spinEffects) {
  const INetworkData wilds = Find(spinEffects, "CountdownWildFeature\\CountdownWilds", DataType::ObjectArray);
  // A reply without the feature adds nothing, and all wilds then keep their default look.
  if (!wilds) return;
  for (const INetworkData& wild : wilds.GetObjectArrayData()) {
    const auto number = [&](const char* name) { return static_cast<int>(LongAt(wild, name)); };
    // Entries are added to those already there; PreDataForwarded is what empties the list between
    // replies.
    spingingWildDatas.push_back({number("ReelIndex"), number("ReelStop"), number("SpinsRemaining")});
  }
}

bool DovelSpinByWildsDataForwarder::PassesBy(int reelIndex, int reelStop) const {
  return std::ranges::any_of(spingingWildDatas, [&](const SpinByWildData& wild) {
    return wild.reelIndex == reelIndex && wild.reelStop == reelStop;
  });
}

void DovelWildSymbol::Describe(Fields& fields) {
  Symbol::Describe(fields);
  fields(NAMED(defaultAssets, countDownAssets));
}

void DovelWildSymbol::ShowCountDownAssets(bool show) {
  if (countDownAssets) countDownAssets->SetActive(show);
  if (defaultAssets) defaultAssets->SetActive(!show);
}

void DovelReel::Describe(Fields& fields) {
  Reel::Describe(fields);
  fields(NAMED(spinByData));
}

// Those of the last spin don't pass by once more while the server takes its time.
void DovelReel::PrepareSpin() {
  Reel::PrepareSpin();
  if (spinByData) spinByData->Forget();
}

void DovelReel::SpawnSymbol(MountedSymbol& mount, const std::string& symbolName) {
  Reel::SpawnSymbol(mount, symbolName);
  const Ref<DovelWildSymbol> wild = mount.symbol.As<DovelWildSymbol>();
  // Runs after the base call, which puts the symbol on the mount. The look is set either way, so a
  // wild that is not listed gets its default assets.
  if (wild) wild->ShowCountDownAssets(spinByData && spinByData->PassesBy(reelIndex, mount.symbolReelStripIndex));
}

void DovelReel::ResetSymbolOnMount(int mountIndex) {
  MountedSymbol* const mount = GetSymbolMount(mountIndex);
  if (!mount || reelStrip.empty()) return;
  // A symbol that was placed by its name stands on no strip.
  const bool isOnStrip = mount->symbolReelStripIndex >= 0;
  // Without a strip place, it is counted from the stop: with the reel stopped at 20, mount 2 shows
  // what stands at 22.
  SpawnSymbol(*mount, isOnStrip ? mount->symbolReelStripIndex : reelStopIndex + mountIndex);
}

// The trails

void DovelSymbolAttachmentEffectController::Describe(Fields& fields) {
  SymbolAttachmentEffectController::Describe(fields);
  fields(NAMED(spinByWildsDataForwarder, reelStopsDataForwarder, effectAudio, cleanupEffectAudio));
}

void DovelSymbolAttachmentEffectController::Cleanup() {
  cleanupEffectAudio->PerformDelayAction({});
  SymbolAttachmentEffectController::Cleanup();
}

void DovelSymbolAttachmentEffectController::Slam(int reelSlammed) {
  SymbolAttachmentEffectController::Slam(reelSlammed);
  // Only -1 ends the sound; a slam of a single reel leaves it playing for the others.
  if (reelSlammed == -1) cleanupEffectAudio->PerformDelayAction({});
}

bool DovelSymbolAttachmentEffectController::EffectShouldOccur(const SymbolSpawnEventArgs& args) const {
  return SymbolAttachmentEffectController::EffectShouldOccur(args) && spinByWildsDataForwarder &&
         spinByWildsDataForwarder->PassesBy(args.ReelIndex, args.CurrentReelStripIndex);
}

// The strip goes on at its start behind its end.
bool DovelSymbolAttachmentEffectController::WillLand(const SymbolSpawnEventArgs& args) const {
  // The choice yields a temporary list in both cases, and the reference keeps it alive until the
  // end of the method.
  const auto& stops = reelStopsDataForwarder ? reelStopsDataForwarder->ReelStops() : std::vector<int>();
  const auto reel = static_cast<size_t>(args.ReelIndex);
  // Before splicing, the symbols passing by are not yet those around the stop. The check of the
  // count also keeps the remainders below from dividing by zero.
  if (!Has(args.ReelState, ReelState::Splicing) || reel >= stops.size() || args.ReelStripCount <= 0) return false;
  const int beyond = (args.CurrentReelStripIndex - stops[reel]) % args.ReelStripCount;
  // The remainder can be negative, so the count is added once more. With 30 places, a stop at 28
  // and a height of 3, index 0 gives -28, then 2, and lands in the last row; index 1 gives 3 and
  // does not.
  return (beyond + args.ReelStripCount) % args.ReelStripCount < args.ReelHeight;
}

Ref<SceneObject> DovelSymbolAttachmentEffectController::AddEffectObject(const SymbolSpawnEventArgs& args) {
  const Ref<SceneObject> effect = SymbolAttachmentEffectController::AddEffectObject(args);
  if (!effect) return effect;
  if (WillLand(args)) {
    const auto* const accessor = effect->Get<DelayAccessor>();
    const auto* const steps = accessor ? &accessor->DelayMappings() : nullptr;
    if (steps && steps->contains("OnSpawnWillLand")) {
      steps->at("OnSpawnWillLand")->PerformDelayAction({});
    } else {
      // A trail without the step is still used; only the error is logged.
      Platform::Log::Error(effect->name + (steps ? " has no step OnSpawnWillLand." : " has no DelayAccessor."));
    }
  }
  // Played for each trail, whether or not its wild will land.
  effectAudio->PerformDelayAction({});
  return effect;
}

}  // namespace Games::SphrDvl_5R

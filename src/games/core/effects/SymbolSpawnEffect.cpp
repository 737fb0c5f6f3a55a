#include "SymbolSpawnEffect.h"

namespace Games::Shared {

static const Registered<SymbolSpawnEffect> registeredSymbolSpawnEffect;

void SymbolSpawnEffect::Describe(Fields& fields) {
  ConditionalBase::Describe(fields);
  fields(NAMED(reelContainer, runOnSpinStart, performAlreadyVisible, cleanupOnSlam, reelStopTiming, symbolStopTiming,
               applicableSymbols, spinSpeedModifier, bounceSpeedModifier, symbolSpawnedAnimations,
               symbolRemovedAnimations, symbolLandedVisibleAnimations, symbolLandedHalfStopAnimations,
               symbolCleanupAnimations, mountPointSymbolSpinningAnimations, mountPointSymbolLandedAnimations,
               playFirstForAll, autoInterrupt, reelSymbolSpawnedFlows, reelSymbolRemovedFlows));
}

void SymbolSpawnEffect::OnCreated() {
  reelContainer->FirstReelStarted.Add(this, &SymbolSpawnEffect::CleanupAllSymbolAnimations);
  reelContainer->AllReelsStarted.Add(this, &SymbolSpawnEffect::ReelContainer_AllReelsStarted);
  reelContainer->AllReelsStopped.Add(this, &SymbolSpawnEffect::ReelContainer_AllReelsStopped);
  reelContainer->Slammed.Add(this, &SymbolSpawnEffect::ReelContainer_Slammed);
}

// Which reels are watched

void SymbolSpawnEffect::ReelContainer_AllReelsStarted() {
  for (int i = 0; runOnSpinStart && i < reelContainer->ReelCount(); ++i) {
    const Ref<Reel> reel = GetReel(i);
    if (!reel) continue;
    TrackReel(reel);
    SetupReel(reel);
    SetPasses(EffectActive());
  }
}

void SymbolSpawnEffect::ReelContainer_AllReelsStopped() {
  if (runOnSpinStart) EndEffect();
  SetPasses(false);
}

void SymbolSpawnEffect::ReelContainer_Slammed(int reelIndex) {
  if (!cleanupOnSlam) return;
  if (reelIndex == -1) {
    Cleanup();
  } else if (const Ref<Reel> reel = GetReel(reelIndex)) {
    CleanupReel(reel);
  }
}

void SymbolSpawnEffect::SetupReel(const Ref<Reel>& reel) {
  if (!reel) return;
  const int index = reel->ReelIndex();
  activeSymbols[index].clear();
  reel->SymbolSpawned.AddUnique(this, &SymbolSpawnEffect::OnSymbolSpawned);
  reel->SpinStopped.AddUnique(this, &SymbolSpawnEffect::OnSpinStopped);
  reel->SymbolRemoved.AddUnique(this, &SymbolSpawnEffect::OnSymbolRemoved);
  auto& landed = reelStopTiming == ReelStopTiming::OnStopped ? reel->SpinStopped : reel->Bounced;
  landed.AddUnique(this, &SymbolSpawnEffect::StopAllSymbolAnimations);
  if (!performAlreadyVisible || !CheckForSymbols(*reel, true)) return;
  SetSpinSpeed(*reel);
  int mount = std::ranges::min(reel->MountIndices());
  for (const auto& symbol : reel->DisplayingSymbolsWithHalfStops()) {
    if (symbol) {
      if (IsApplicable(symbol)) PlayAnimation(*symbol, symbolSpawnedAnimations, true);
      PlayMountAnimation(*symbol, mount, mountPointSymbolSpinningAnimations);
    }
    ++mount;
  }
  ControlFlow(reelSymbolSpawnedFlows, index, true);
  SetPasses(true);
}

void SymbolSpawnEffect::StopTrackingReel(const Ref<Reel>& reel) {
  const Ref<Reel> tracked = reel;
  if (std::erase(activeReels, tracked) == 0 || !tracked) return;
  tracked->SymbolSpawned.Remove(this, &SymbolSpawnEffect::OnSymbolSpawned);
  tracked->SpinStopped.Remove(this, &SymbolSpawnEffect::OnSpinStopped);
  tracked->SymbolRemoved.Remove(this, &SymbolSpawnEffect::OnSymbolRemoved);
  tracked->SpinStopped.Remove(this, &SymbolSpawnEffect::StopAllSymbolAnimations);
  tracked->Bounced.Remove(this, &SymbolSpawnEffect::StopAllSymbolAnimations);
  activeSymbols[tracked->ReelIndex()].clear();
}

void SymbolSpawnEffect::StopTrackingReels() {
  const auto reels = activeReels;
  for (const auto& reel : reels) StopTrackingReel(reel);
}

void SymbolSpawnEffect::StopActiveReels() {
  const auto reels = activeReels;
  for (const auto& reel : reels) OnSpinStopped(reel->ReelIndex());
}

void SymbolSpawnEffect::OnSpinStopped(int reelIndex) {
  const Ref<Reel> reel = GetReel(reelIndex);
  if (!reel || !IsTrackingReel(reel)) return;
  reel->ModifySpinSpeed(1, 1);
  if (autoInterrupt) CleanupDelays(reelIndex);
  StopTrackingReel(reel);
  SetPasses(EffectActive());
}

void SymbolSpawnEffect::PerformDelayAction(const DelayCallback& delayFinished) {
  const auto reels = activeReels;
  for (const auto& reel : reels) SetupReel(reel);
  delayFinished(*this);
}

void SymbolSpawnEffect::CleanupReel(const Ref<Reel>& reel) {
  activeSymbols[reel->ReelIndex()].clear();
  reel->ModifySpinSpeed(1, 1);
  CleanupSymbolAnimations(*reel);
  CleanupDelays(reel->ReelIndex());
  StopTrackingReel(reel);
  SetPasses(EffectActive());
}

// What moves because it has landed goes on.
void SymbolSpawnEffect::Cleanup() {
  const auto reels = activeReels;
  for (const auto& reel : reels) CleanupSymbolAnimations(*reel);
  EndEffect();
}

void SymbolSpawnEffect::EndEffect() {
  activeSymbols.clear();
  for (const auto& reel : activeReels) reel->ModifySpinSpeed(1, 1);
  for (int i = 0; i < reelContainer->ReelCount(); ++i) CleanupDelays(i);
  StopTrackingReels();
  SetPasses(false);
}

// The symbols on them

bool SymbolSpawnEffect::IsApplicable(const Ref<Symbol>& symbol) const {
  return symbol && std::ranges::count(applicableSymbols, symbol->symbolName) > 0;
}

bool SymbolSpawnEffect::IsTracked(int reelIndex, const Ref<Symbol>& symbol) const {
  const auto symbols = activeSymbols.find(reelIndex);
  return symbol && symbols != activeSymbols.end() && std::ranges::count(symbols->second, symbol) > 0;
}

bool SymbolSpawnEffect::EffectActive() const {
  return std::ranges::any_of(activeSymbols, [](const auto& reel) { return !reel.second.empty(); });
}

bool SymbolSpawnEffect::CheckForSymbols(const Reel& reel, bool checkAboveReels) {
  auto symbols = reel.DisplayingSymbols();
  if (checkAboveReels) symbols.insert(symbols.begin(), reel.DisplayingSymbolsWithHalfStops().front());
  for (const auto& symbol : symbols) {
    if (IsApplicable(symbol)) activeSymbols[reel.ReelIndex()].push_back(symbol);
  }
  return EffectActive();
}

void SymbolSpawnEffect::OnSymbolSpawned(const SymbolSpawnEventArgs& args) {
  if (Has(args.ReelState, ReelState::Bouncing)) return;
  const Ref<Reel> reel = GetReel(args.ReelIndex);
  LetHiddenSymbolsGo(*reel);
  const bool staysHidden = Has(args.ReelState, ReelState::Splicing) && !args.SymbolOnSymbolWindow();
  if (!Has(args.ReelState, ReelState::Slamming) && !staysHidden && IsApplicable(args.SymbolReference)) {
    activeSymbols[args.ReelIndex].push_back(args.SymbolReference);
    SetPasses(true);
    SetSpinSpeed(*reel);
    PlayAnimation(*args.SymbolReference, symbolSpawnedAnimations, true);
    ControlFlow(reelSymbolSpawnedFlows, args.ReelIndex, true);
  }
  int mount = std::ranges::min(reel->MountIndices());
  for (const auto& symbol : reel->DisplayingSymbolsWithHalfStops()) {
    if (IsTracked(args.ReelIndex, symbol)) PlayMountAnimation(*symbol, mount, mountPointSymbolSpinningAnimations);
    ++mount;
  }
}

void SymbolSpawnEffect::LetHiddenSymbolsGo(const Reel& reel) {
  if (symbolStopTiming == SymbolStopTiming::OnDespawn) return;
  const int lastRow = reel.ReelHeight() - 1;
  const int first = symbolStopTiming == SymbolStopTiming::OnInvisible ? lastRow + 1 : lastRow;
  for (int mount = first; mount <= std::ranges::max(reel.MountIndices()); ++mount) {
    StopAnticipatingSymbol(reel.ReelIndex(), reel.GetSymbol(mount));
  }
}

void SymbolSpawnEffect::OnSymbolRemoved(const SymbolSpawnEventArgs& args) {
  const Ref<Symbol> symbol = args.SymbolReference;
  if (!HasAny(args.ReelState, ReelState::Slamming | ReelState::Bouncing) && IsTracked(args.ReelIndex, symbol)) {
    PlayAnimation(*symbol, symbolRemovedAnimations, true);
    StopAnticipatingSymbol(args.ReelIndex, symbol);
  } else {
    CleanupSymbolAnimation(*symbol);
  }
}

void SymbolSpawnEffect::StopAnticipatingSymbol(int reelIndex, const Ref<Symbol>& symbol) {
  if (!IsTracked(reelIndex, symbol)) return;
  std::erase(activeSymbols[reelIndex], symbol);
  SetPasses(EffectActive());
  SetSpinSpeed(*GetReel(reelIndex));
  CleanupSymbolAnimation(*symbol);
  if (IsApplicable(symbol)) ControlFlow(reelSymbolRemovedFlows, reelIndex, false);
}

// While one reel has such a symbol, all that are watched turn at that speed.
void SymbolSpawnEffect::SetSpinSpeed(Reel& reel) const {
  if (EffectActive()) {
    reel.ModifySpinSpeed(spinSpeedModifier, bounceSpeedModifier);
  } else {
    reel.ModifySpinSpeed(1, 1);
  }
}

// Their animations

static Ref<ISymbolAnimationPlayer> PlayerFor(const Symbol& symbol, const SymbolSpawnEffect::Animations& holders) {
  for (const auto& holder : holders) {
    if (holder && std::ranges::count(holder->applicableSymbolNames, symbol.symbolName) > 0) {
      return holder->animationPlayer;
    }
  }
  return nullptr;
}

void SymbolSpawnEffect::PlayAnimation(Symbol& symbol, const Animations& holders, bool trackAnimation) {
  const Ref<ISymbolAnimationPlayer> player = PlayerFor(symbol, holders);
  const std::pair<Ref<Symbol>, Ref<ISymbolAnimationPlayer>> animation{&symbol, player};
  if (player && std::ranges::count(activeSymbolAnimations, animation) > 0) return;
  CleanupSymbolAnimation(symbol);
  if (!player) return;
  if (!trackAnimation) return player->PerformAnimation(symbol, {});
  activeSymbolAnimations.push_back(animation);
  player->PerformAnimation(symbol, {this, &SymbolSpawnEffect::AnimationComplete});
}

bool SymbolSpawnEffect::PlayMountAnimation(Symbol& symbol, int mountIndex,
                                           const std::vector<MountPointAnimation>& animations) {
  const auto applicable =
      std::ranges::find_if(animations, [&](const auto& each) { return each.ValidateMountPoint(mountIndex); });
  if (applicable == animations.end()) return false;
  PlayAnimation(symbol, applicable->animations, true);
  return true;
}

void SymbolSpawnEffect::CleanupSymbolAnimation(Symbol& symbol) {
  const auto isOfSymbol = [&](const auto& each) { return each.first.Get() == &symbol; };
  const auto found = std::ranges::find_if(activeSymbolAnimations, isOfSymbol);
  if (found == activeSymbolAnimations.end()) return;
  const Ref<ISymbolAnimationPlayer> player = found->second;
  activeSymbolAnimations.erase(found);
  if (player) player->StopAnimation(symbol);
  PlayAnimation(symbol, symbolCleanupAnimations, false);
}

void SymbolSpawnEffect::CleanupSymbolAnimations(const Reel& reel) {
  for (const auto& symbol : reel.DisplayingSymbolsWithHalfStops()) {
    if (symbol) CleanupSymbolAnimation(*symbol);
  }
}

void SymbolSpawnEffect::CleanupAllSymbolAnimations() {
  const auto animations = activeSymbolAnimations;
  for (const auto& animation : animations) {
    if (animation.first) CleanupSymbolAnimation(*animation.first);
  }
}

void SymbolSpawnEffect::StopAllSymbolAnimations(int reelIndex) {
  const Ref<Reel> reel = GetReel(reelIndex);
  const auto symbols = reel->DisplayingSymbolsWithHalfStops();
  const auto visible = reel->DisplayingSymbols();
  int mount = std::ranges::min(reel->MountIndices());
  for (const auto& symbol : symbols) {
    const int index = mount++;
    if (!symbol) continue;
    CleanupSymbolAnimation(*symbol);
    if (PlayMountAnimation(*symbol, index, mountPointSymbolLandedAnimations)) continue;
    const bool isVisible = std::ranges::count(visible, symbol) > 0;
    PlayAnimation(*symbol, isVisible ? symbolLandedVisibleAnimations : symbolLandedHalfStopAnimations, true);
  }
}

// The steps of each reel

void SymbolSpawnEffect::ControlFlow(const std::vector<DelayObject>& flows, int reelIndex, bool finishRunning) {
  if (autoInterrupt) CleanupDelays(reelIndex);
  const size_t index = playFirstForAll ? 0 : static_cast<size_t>(reelIndex);
  if (index >= flows.size() || !flows[index]) return;
  const Ref<IDelayElement> step = flows[index];
  const auto isRunning = [&] { return std::ranges::count(activeDelays[reelIndex], step) > 0; };
  if (finishRunning && isRunning()) step->InterruptReset(true);
  if (isRunning()) {
    step->InterruptReset(false);
  } else {
    activeDelays[reelIndex].push_back(step);
  }
  step->PerformDelayAction(
      {this, [this, reelIndex, step](IDelayElement&) { std::erase(activeDelays[reelIndex], step); }});
}

void SymbolSpawnEffect::CleanupDelays(int reelIndex) {
  for (const auto& step : std::exchange(activeDelays[reelIndex], {})) {
    if (step) step->InterruptReset(false);
  }
}

}  // namespace Games::Shared

/*
 * Turns a clip's time into steps along a strip and hangs the matching symbols on a ring of moving
 * places. A spin goes from Spin through Wind to the spinning state, in which Update reads the clip
 * in every frame. SpinToStop then splices the final symbols in at the entering end, wherever the
 * strip happens to be, and FinalizeReelLocation lands the reel once they fill the ring. SlamToStop
 * leaves that out and lands directly. The stop must be given before either of them can land the
 * reel properly.
 */
#include "LegacyReel.h"

#include "engine/math/Rounding.h"
#include "platform/Log.h"

namespace Games::Shared {

static const Registered<LegacyReel> registeredLegacyReel;

// The strip and the ring go on at their start behind their end, and the other way round.
static int Wrap(int value, int length) {
  // The remainder keeps the sign of the value: -1 on a strip of 20 gives -1 here, and 19 after the
  // next line. An empty strip or ring gives 0 instead of a division by zero.
  const int within = length == 0 ? 0 : value % length;
  return within < 0 ? within + length : within;
}

void LegacyReel::SpinSettings::Describe(Fields& fields) {
  fields(NAMED(startDelay, stopDelay, spinAnimation, windAnimation, backwardsWindAnimation, bounceAnimation,
               backwardsBounceAnimation));
}

void LegacyReel::Describe(Fields& fields) {
  ReelBase::Describe(fields);
  fields(NAMED(reelIndex, symbolMountPoints, symbolMountStopIndex, reelOffset));
}

void LegacyReel::OnCreated() {
  if (reelIndex < 0) Platform::Log::Error("Unable to use a negative reelIndex");
}

void LegacyReel::OnEnabled() {
  SetupSpinAnimation();
  if (!spinAnimation) return;
  Clips()->Play(spinAnimation->name);
  SetReelLocation();
}

void LegacyReel::OnDisabled() {
  if (spinAnimation) Clips()->Stop(spinAnimation->name);
}

void LegacyReel::Initialize(SymbolPool& pool, int height, const std::vector<std::string>& newReelStrip,
                            int initialReelStop, float newStandardSpinSpeed, Shared::SpinDirection direction) {
  StopRoutines();
  SetState(SpecialStates_DefaultState());
  SetClipSpeed(0);
  symbolPool = &pool;
  if (reelSymbols.empty()) {
    // Symbols that already hang on the places in the scene are taken over first, so that
    // TakeAwaySymbol below can hand them to the pool or destroy them.
    for (const auto& mount : symbolMountPoints)
      reelSymbols.emplace_back(mount ? mount->GetBelow<Symbol>(true) : nullptr);
  }
  for (int mount = 0; mount < MountPoints(); ++mount) TakeAwaySymbol(mount);
  if (!newReelStrip.empty()) reelStrip = newReelStrip;
  reelHeight = height;
  standardSpinSpeed = newStandardSpinSpeed;
  reelStopIndex = initialReelStop;
  SetSpinDirection(direction);
  if (Running()) SetReelLocation();
}

void LegacyReel::SetSpinSettings(const SpinSettings& settings) {
  spinSettings = settings;
  SetupSpinAnimation();
}

void LegacyReel::SetupSpinAnimation() {
  // It needs the settings and an active object, and either may come first, so both OnEnabled and
  // SetSpinSettings call it. Once the clip state is held, further calls do nothing.
  if (spinAnimation || !Clips() || !spinSettings.spinAnimation || !Owner().ActiveInScene()) return;
  for (const auto& clip : {spinSettings.spinAnimation, spinSettings.windAnimation, spinSettings.backwardsWindAnimation,
                           spinSettings.bounceAnimation, spinSettings.backwardsBounceAnimation}) {
    if (clip && !Clips()->Find(clip->name)) Clips()->Add(clip);
  }
  spinAnimation = Clips()->State(spinSettings.spinAnimation->name);
  spinAnimation->layer = 1;  // so that winding up and bouncing don't end it
  // The clip plays on without moving. Its time is set by SetReelLocation until a spin gives it
  // speed.
  spinAnimation->speed = 0;
  spinAnimation->loops = true;
  Clips()->Play(spinAnimation->name);
}

void LegacyReel::SetClipSpeed(float speed) const {
  // Backwards the same clip runs with negative speed, so its time falls and the steps are counted
  // down.
  if (spinAnimation) spinAnimation->speed = Forward() ? speed : -speed;
}

// The spin

void LegacyReel::Spin(float spinSpeed, Shared::SpinDirection direction) {
  if (!Has(reelState, SpecialStates_CanSpinState())) return;
  lastSpinSpeed = spinSpeed;
  SetSpinDirection(direction);
  bounceSpeedOverride = -1;
  SetState(Replace(reelState, ReelState::Stopped, ReelState::Winding));
  StartRoutine(Wind());
}

Routine LegacyReel::Wind() {
  const Ref<Clip> clip = WindClip();
  if (clip) co_await PlayClip(clip->name, lastSpinSpeed, 0);
  SetClipSpeed(lastSpinSpeed);
  SetState(Replace(reelState, ReelState::Winding, ReelState::Spinning));
  InvokeSpinStarted();
  Update();
}

void LegacyReel::Update() {
  if (HasAny(reelState, ReelState::Spinning | ReelState::Splicing)) ApplyReelLocation(false);
}

void LegacyReel::SetReelStop(int reelStop) {
  reelStopIndex = reelStop;
  spinStopSet = true;
}

void LegacyReel::SpinToStop() {
  if (Has(reelState, ReelState::Slamming)) return SlamToStop();
  if (HasAny(reelState, SpecialStates_DoneSpinningConditions() | ReelState::SpinForever)) return;
  if (!CanTurn()) return Land();
  // The stop belongs at position symbolMountStopIndex, so position 0 shows that many places before
  // it. With an adjusted stop of 10, index 1 and five places, first is 9 and the ring will end
  // with strip places 9 to 13.
  const int first = AdjustedReelStop() - symbolMountStopIndex;
  splicedReelSymbols.clear();
  for (int position = 0; position < MountPoints(); ++position) {
    splicedReelSymbols.push_back(OnStrip(first + position));
  }
  // This would have come in just before the final symbols on an unbroken strip. In the example
  // above it is place 14 forwards and place 8 backwards; SetReelSpliceStop compares it with what
  // really came in.
  firstSpliceSymbolSkipped = OnStrip(Forward() ? first + MountPoints() : first - 1);
  SetClipSpeed(lastSpinSpeed);
  SetState(Replace(reelState, ReelState::Spinning, ReelState::Splicing));
  ApplyReelLocation(true);
}

// The ring shows what it shall show. It is put exactly there, and bounces.
void LegacyReel::Land() {
  // Only a slam is remembered. Dropping the spinning and splicing flags keeps Update from moving
  // symbols during the bounce.
  SetState(KeepOnly(reelState, ReelState::Slamming) | ReelState::Bouncing);
  SetClipSpeed(0);
  SetReelLocation();
  StartRoutine(Bounce());
}

Routine LegacyReel::Bounce() {
  const Ref<Clip> clip = Forward() ? spinSettings.bounceAnimation : spinSettings.backwardsBounceAnimation;
  if (clip && clip->length > 0) {
    InvokeSpinBounced();
    co_await PlayClip(clip->name, bounceSpeedOverride > 0 ? bounceSpeedOverride : lastSpinSpeed, 0);
  }
  // The state changes before the event, because the container asks every reel for Stopped when it
  // hears of one.
  SetState(Replace(reelState, ReelState::Bouncing, ReelState::Stopped));
  InvokeSpinStopped();
}

void LegacyReel::OnColliderDown() {
  if (!HasAny(reelState, SpecialStates_StoppingConditions()) && !PreventIndividualSlam) SlamToStop();
}

void LegacyReel::SlamToStop() {
  if (HasAny(reelState, SpecialStates_StoppingConditions()) || !(spinStopSet || allowSlamQueue)) return;
  SetSlammingState();
  // With the stop unknown, only the flag is kept. The reel turns on until SlamToStop or SpinToStop
  // is called again with a stop.
  if (!spinStopSet) return;
  // This also ends Wind, which would otherwise put a landed reel back into the spinning state.
  StopRoutines();
  StopWindClip();
  Land();
}

void LegacyReel::SetSlammingState() {
  if (Has(reelState, ReelState::Slamming)) return;
  SpinForever(false);
  SetState(Add(reelState, ReelState::Slamming));
  InvokeSpinSlammed();
}

void LegacyReel::StopWindClip() {
  const Ref<Clip> clip = WindClip();
  if (clip && Clips() && Clips()->IsPlaying(clip->name)) Clips()->Pose(clip->name);
}

void LegacyReel::SpinForever(bool spinForever) {
  if (Has(reelState, ReelState::SpinForever) == spinForever) return;
  // Splicing is not among these conditions, so a reel whose final symbols are coming in can still
  // be held. FinalizeReelLocation then lets it turn on instead of landing.
  if (spinForever && HasAny(reelState, SpecialStates_StoppingConditions())) return;
  SetState(spinForever ? Add(reelState, ReelState::SpinForever) : Remove(reelState, ReelState::SpinForever));
  SpinForeverChanged(reelIndex, spinForever);
}

void LegacyReel::ModifySpinSpeed(float modifier, float modifiedBounceSpeed) {
  // Kept even if the reel isn't spinning yet: one that is winding up takes this speed at the end
  // of Wind.
  lastSpinSpeed = modifier;
  if (!IsSpinning()) return;
  SetClipSpeed(modifier);
  bounceSpeedOverride = modifiedBounceSpeed;
}

void LegacyReel::CancelSpin() {
  StopRoutines();
  StopWindClip();
  SpinForever(false);
  SetClipSpeed(0);
  ClearSpin();
  // ClearSpin leaves reelStopIndex alone, so the reel shows the last stop it was given, whether or
  // not it had begun to land there.
  SetReelLocation();
  InvokeSpinStopped();
}

void LegacyReel::ClearSpin() {
  spinStopSet = false;
  reelSpliceStop = -1;
  SetState(SpecialStates_DefaultState());
}

// Where it is, and what it shows there

const std::string& LegacyReel::OnStrip(int index) const {
  return reelStrip.at(Wrap(index, static_cast<int>(reelStrip.size())));
}

int LegacyReel::AdjustedReelStop() const {
  // With a stop of 0, an offset of 2 and a strip of 20 this is 18. The window begins two places
  // further on, and so at 0 again.
  return Wrap(reelStopIndex - reelOffset, static_cast<int>(reelStrip.size()));
}

// A step moves the ring one position down. After one step in a ring of five, position 0 is held by
// place 4, which has come round from the bottom.
int LegacyReel::MountAt(int position, int steps) const { return Wrap(position - steps, MountPoints()); }

void LegacyReel::SetReelLocation() {
  if (!CanTurn() || reelStrip.empty()) return;
  // Steps and strip run against each other. Stop 3 on a strip of 20 is 17 steps, which with five
  // places is clip time 3.4; SetupReelLocationParameters turns that back into 3 at standard speed.
  const int steps = Wrap(-AdjustedReelStop(), static_cast<int>(reelStrip.size()));
  spinAnimation->SetNormalizedTime(static_cast<float>(steps) / static_cast<float>(MountPoints()));
  Clips()->Sample();
  // Without a splice all positions are filled from the strip at the new place. A slam in the
  // middle of splicing relies on this, as it would otherwise keep showing the half-finished
  // mixture.
  reelSpliceStop = -1;
  ApplyReelLocation(false);
}

void LegacyReel::ApplyReelLocation(bool setReelSplice) {
  if (!CanTurn() || reelStrip.empty()) return;
  SetupReelLocationParameters();
  if (setReelSplice) SetReelSpliceStop(currentReelStop);
  FinalizeReelLocation();
}

void LegacyReel::SetupReelLocationParameters() {
  // A fast reel changes its symbols a little earlier.
  const float speed = standardSpinSpeed == 0 ? 1 : lastSpinSpeed / standardSpinSpeed;
  const float steps = spinAnimation->NormalizedTime() * static_cast<float>(MountPoints());
  // At standard speed nothing is added. At twice that speed half a step is, so that 3.2 steps
  // become 3.7 and count as 4 instead of 3.
  travelledSteps = RoundEven<int>(steps - (0.5f - 0.5f * speed));
  currentReelStop = Wrap(-travelledSteps, static_cast<int>(reelStrip.size()));
}

void LegacyReel::SetReelSpliceStop(int location) {
  // An empty place does not follow another one, nor a symbol a symbol, where the strip has them in turn.
  const std::string& entering = OnStrip(location - symbolMountStopIndex + (Forward() ? 0 : MountPoints() - 1));
  const bool breaksTheOrder =
      symbolPool->SymbolSupported(entering) != symbolPool->SymbolSupported(firstSpliceSymbolSkipped);
  // If the kinds differ, the splice counts as begun one step earlier. Forwards at location 7 it is
  // set to 8, FinalSymbols gives 1 at once, and the first final symbol replaces the one that has
  // just come in.
  reelSpliceStop = breaksTheOrder ? Wrap(location + Step(), static_cast<int>(reelStrip.size())) : location;
  reelSpliceStartTime = Clock::Now();
}

int LegacyReel::FinalSymbols() const {
  if (reelSpliceStop < 0) return 0;
  // In a very long frame the clip may have gone all the way round.
  const double played = std::abs(spinAnimation->speed) * (Clock::Now() - reelSpliceStartTime);
  if (played > spinAnimation->Length()) return MountPoints();
  // Forwards the current stop falls, so splice stop 7 and current stop 5 make 2. Wrapping keeps
  // this right across the strip's start: 1 and 19 on a strip of 20 also make 2.
  return Wrap(Step() * (reelSpliceStop - currentReelStop), static_cast<int>(reelStrip.size()));
}

void LegacyReel::FinalizeReelLocation() {
  const int finalSymbols = FinalSymbols();
  if (finalSymbols < MountPoints() || Has(reelState, ReelState::Slamming)) {
    for (int position = 0; position < MountPoints(); ++position) {
      // A place moves on together with its symbol, so a step mostly asks for the name it already
      // has. The place that has gone round from one end to the other gets a new one.
      UpdateSymbolInstance(MountAt(position, travelledSteps), finalSymbols, currentReelStop, position);
    }
    return;
  }
  reelSpliceStop = -1;
  if (!Has(reelState, ReelState::SpinForever)) return Land();
  SetState(Replace(reelState, ReelState::Splicing, ReelState::Spinning));
  // The reel is held after all. The clip jumps to the stop whose symbols are now on the ring, so
  // that the strip goes on from them without a break.
  SetReelLocation();
}

bool LegacyReel::UpdateSymbolInstance(int mountIndex, int finalSymbols, int location, int position) {
  const Ref<SceneObject> mount = symbolMountPoints.at(mountIndex);
  // They come in at the first position, or at the last one when the reel turns upwards.
  const int comeIn = Forward() ? position : MountPoints() - 1 - position;
  // With five places and two final symbols in, positions 0 and 1 take entries 3 and 4, the lower
  // end of the final picture, and the rest still come from the strip. Backwards, positions 3 and 4
  // take entries 0 and 1.
  const std::string& name = comeIn < finalSymbols
                                ? splicedReelSymbols.at(Wrap(position - Step() * finalSymbols, MountPoints()))
                                : OnStrip(location + position - symbolMountStopIndex);
  Ref<Symbol>& symbol = reelSymbols.at(mountIndex);
  if (!mount || (symbol && symbol->symbolName == name)) return false;
  TakeAwaySymbol(mountIndex);
  symbol = symbolPool->GetSymbol(name, *mount, true);
  if (symbol) symbol->Arrive();
  return true;
}

void LegacyReel::TakeAwaySymbol(int mountIndex) {
  const Ref<Symbol> symbol = std::exchange(reelSymbols.at(mountIndex), nullptr);
  if (!symbol) return;
  symbol->Leave();
  // A symbol the pool doesn't take back has no other owner here, so its object is destroyed.
  if (!symbolPool->MoveSymbolIntoPool(*symbol)) symbol->Owner().Destroy();
}

Ref<Symbol> LegacyReel::GetSymbol(int row) const {
  if (reelSymbols.empty()) return nullptr;
  // Reckoned from the stop, not from the clip's time. The answer fits the rows only when the ring
  // stands at its stop.
  const int steps = Wrap(-AdjustedReelStop(), static_cast<int>(reelStrip.size()));
  return reelSymbols[MountAt(symbolMountStopIndex + reelOffset + row, steps)];
}

std::vector<Ref<Symbol>> LegacyReel::DisplayingSymbols() const {
  std::vector<Ref<Symbol>> symbols;
  for (int row = 0; row < reelHeight; ++row) symbols.push_back(GetSymbol(row));
  return symbols;
}

std::vector<Ref<Symbol>> LegacyReel::DisplayingSymbolsWithHalfStops() const {
  std::vector<Ref<Symbol>> symbols;
  // One row above the window and one below. They need places of their own on the ring, because
  // MountAt wraps round and would give a visible symbol twice.
  for (int row = -1; row <= reelHeight; ++row) symbols.push_back(GetSymbol(row));
  return symbols;
}

std::vector<std::string> LegacyReel::ReelStopStrip() const {
  std::vector<std::string> names;
  // No offset is taken off: AdjustedReelStop subtracts it and the window adds it again, so row 0
  // is reelStopIndex itself.
  for (int row = 0; row < reelHeight; ++row) names.push_back(OnStrip(reelStopIndex + row));
  return names;
}

void LegacyReel::SnapSymbolWindow(const std::vector<std::string>&, int) {
  Platform::Log::Warning("SNAP SYMBOL WINDOW NOT IMPLEMENTED FOR LEGACY REEL SYSTEM");
}

}  // namespace Games::Shared

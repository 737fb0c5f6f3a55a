/*
 * Places, dims and animates a jackpot mark, which plays its landing, loop and win clips by name.
 * The base does the playing and finds its player and dim effects on first use. The two overlays
 * derived from it differ in where clip names and sounds come from and in how a win is shown. Waits
 * between clips are routines, so they are stopped together with the clips they would start.
 */
#include "JackpotMark.h"

#include <charconv>

#include "games/core/media/animation/AnimationExtensions.h"

namespace Games::Shared {

static const Registered<GrommundOverlay> registeredGrommundOverlay;
static const Registered<LegacyGrommundJackpotOverlay> registeredLegacyGrommundJackpotOverlay;

void JackpotMark::Describe(Fields& fields) { fields(NAMED(level, symbolOffsetX, symbolOffsetY)); }

int JackpotMark::Level() const {
  int number = -1;
  // "12" gives 12 and "3a" gives 3. Text that does not begin with a number, or a number too large
  // for an int, leaves -1.
  std::from_chars(level.data(), level.data() + level.size(), number);
  return number;
}

void JackpotMark::Initialize() {
  if (std::exchange(initialized, true)) return;
  animationComponent = Get<ClipPlayer>();
  for (SpriteDimEffect* each : Owner().AllBelow<SpriteDimEffect>(true)) dimEffects.emplace_back(each);
}

void JackpotMark::LieOn(Ref<SceneObject> place, glm::vec2 offset) {
  // Place and offset are kept so that Follow can put the mark there again later. Before the first
  // LieOn, Follow does nothing.
  mountPoint = place;
  offsetThere = offset;
  Follow();
}

void JackpotMark::Follow() {
  if (mountPoint) placement.Put(Owner(), *mountPoint, offsetThere);
}

void JackpotMark::Dim() {
  Initialize();
  // Dimming twice applies the effects once, and a single ResetDim takes them back.
  if (std::exchange(dimmed, true)) return;
  for (const auto& effect : dimEffects) effect->ApplyDim();
}

void JackpotMark::ResetDim() {
  Initialize();
  if (!std::exchange(dimmed, false)) return;
  for (const auto& effect : dimEffects) effect->ResetDim();
}

float JackpotMark::PlayAnimation(const std::string& clipName) {
  Initialize();
  const auto clip = animationComponent ? animationComponent->State(clipName) : nullptr;
  // The -1 says that nothing plays, which callers can tell from a clip of length 0.
  if (!clip) return -1;
  // Rewound, so that a clip that is still running starts again from its beginning.
  animationComponent->Rewind(clipName);
  animationComponent->Play(clipName);
  return clip->Length();
}

void JackpotMark::SnapAnimation(const std::string& clipName, float time) {
  Initialize();
  if (animationComponent && animationComponent->State(clipName)) animationComponent->Pose(clipName, time);
}

void JackpotMark::PlaySmartAnimation() {
  Show(true);
  PlayAnimation(landingClip);
}

void JackpotMark::PlayLoopAnimation() { PlayAnimation(loopClip); }

void JackpotMark::StopLoopAnimation() {
  // A LoopAfter still waiting would otherwise start the loop again.
  StopRoutines();
  SnapAnimation(loopClip);
}

void JackpotMark::PlaySparkleBounce() {
  const float seconds = PlayAnimation(winClip);
  // With a win clip of 1.5 seconds, the loop begins 1.5 seconds from now. Without a win clip no
  // loop is started.
  if (seconds >= 0) StartRoutine(LoopAfter(seconds));
}

Routine JackpotMark::LoopAfter(float seconds) {
  co_await Seconds(seconds);
  PlayLoopAnimation();
}

void JackpotMark::Stop() {
  StopRoutines();
  Initialize();
  if (animationComponent) animationComponent->Stop();
}

// That of the extension

void GrommundOverlay::Describe(Fields& fields) {
  JackpotMark::Describe(fields);
  // These names fill the clip names of the base, so its methods play what is listed here.
  fields("smartAnimationClipName, loopAnimationClipName, sparkleBounceClipName", landingClip, loopClip, winClip);
  fields(NAMED(jackpotName, fadeInClipName, fadeOutClipName, fadeKingStackClipName, smartSound, winSound));
}

// Several marks may share the sound, and the last one may still be heard.
void GrommundOverlay::PlaySmartSound() {
  if (smartSound) smartSound->Load(true, {smartSound.Get(), [](AudioHolder& loaded) { loaded.PlayOneShot(); }});
}

void GrommundOverlay::PlayWinSound() {
  if (winSound) winSound->Load(true, {winSound.Get(), [](AudioHolder& loaded) { loaded.Play(); }});
}

float GrommundOverlay::PlayFade(const std::string& clipName, bool snap) {
  if (!snap) return PlayAnimation(clipName);
  SnapAnimation(clipName);
  // The same answer as for a missing clip, as a snapped fade leaves nothing to wait for.
  return -1;
}

// The next spin finds it as bright as ever.
void GrommundOverlay::Stop() {
  JackpotMark::Stop();
  SnapAnimation(fadeInClipName);
}

// That of a game's own scene

void LegacyGrommundJackpotOverlay::Describe(Fields& fields) {
  JackpotMark::Describe(fields);
  fields(NAMED(sparkleBounceDelay, smartAnimationClip, loopAnimationClip, sparkleBounceClip, sparkleAnimationSequence,
               sequenceName, smartSound, winSound));
}

void LegacyGrommundJackpotOverlay::Initialize() {
  // The base comes first because it finds the player that EnsureClip is given. Its part runs once,
  // while the clips below are gone through on each call; one that is refused leaves the name as it
  // was.
  JackpotMark::Initialize();
  const auto take = [&](const Ref<Clip>& clip, std::string& name) {
    if (AnimationExtensions::EnsureClip(animationComponent, clip)) name = clip->name;
  };
  take(smartAnimationClip, landingClip);
  take(loopAnimationClip, loopClip);
  take(sparkleBounceClip, winClip);
}

void LegacyGrommundJackpotOverlay::LoadSounds() {
  smartSound.Load();
  winSound.Load();
}

void LegacyGrommundJackpotOverlay::UnloadSounds() {
  smartSound.Unload();
  winSound.Unload();
}

void LegacyGrommundJackpotOverlay::StopLoopAnimation() {
  StopRoutines();
  SnapAnimation(loopClip, 0);
}

void LegacyGrommundJackpotOverlay::PlaySparkleAnimation() {
  if (!sparkleAnimationSequence) return PlaySparkleBounce();
  // Two things now run side by side: the sequence, whose end starts the loop, and the win clip,
  // which follows after sparkleBounceDelay.
  sparkleAnimationSequence->Play(sequenceName, {this, &LegacyGrommundJackpotOverlay::PlayLoopAnimation});
  StartRoutine(WaitToPlaySparkleBounce());
}

Routine LegacyGrommundJackpotOverlay::WaitToPlaySparkleBounce() {
  co_await Seconds(sparkleBounceDelay);
  // The clip's length is not needed here, since the loop is started by the sequence and not by
  // LoopAfter.
  PlayAnimation(winClip);
}

void LegacyGrommundJackpotOverlay::Stop() {
  JackpotMark::Stop();
  if (sparkleAnimationSequence) sparkleAnimationSequence->Stop();
}

}  // namespace Games::Shared

/*
 * Stages the arrows of a spin one after another. The forwarder's data waits in arrowParams until
 * Perform works out each arrow's number and place. Then StartArrowPresentation runs Shoot as a
 * routine, and ArrowPresentationFinished raises currentArrowIndex and starts the next arrow or
 * finishes the step. A slam stops the routine, puts the number in place at once and goes on along
 * the same path. Target() depends on currentArrowIndex, so the index may move only when all work
 * for an arrow is done.
 */
#include "DelayedArrowFeaturePresentation.h"

#include "games/bonuses/suns/PlayClip.h"

namespace Games::Shared {

static const Registered<DelayedArrowFeaturePresentation> registeredDelayedArrowFeaturePresentation;

void DelayedArrowFeaturePresentation::Describe(Fields& fields) {
  fields(NAMED(arrowFeatureForwarder, slamInputDetector, bowsReelObjects, targetObjectsOrdered,
               multiplierObjectsOrdered, reel2BowSmartDelay, reel3BowSmartDelay, reel4BowSmartDelay,
               incrementSoundDelay, targetHitDelay, onFireBowDelay, slamSoundDelay));
  fields(NAMED(multiplierPlayDelay, multiplierCleanUpDelay, totalMultiplierPlayDelay, totalMultiplierCleanUpDelay,
               multiplierAudioHolder, totalMultiplierAudioHolder, multiplierClips, totalMultiplierString,
               totalMultiplierClips, bowEnterAnimationClip, bowExitAnimationClip));
}

void DelayedArrowFeaturePresentation::OnCreated() {
  if (arrowFeatureForwarder) {
    arrowFeatureForwarder->DataReceived.Add(this,
                                            &DelayedArrowFeaturePresentation::ArrowFeatureForwarderOnDataReceived);
  }
  HideBows();
  // Both lists keep the order of targetObjectsOrdered, so Target() is the index into each of them.
  for (const auto& target : targetObjectsOrdered) {
    targetAnimationComponentsOrdered.push_back(target->Get<ClipPlayer>());
    targetSpriteSequencesObjectsOrdered.push_back(target->Get<SpriteSequencePlayer>());
  }
}

// The shots of a spin

static float LengthOf(const Ref<Clip>& clip) { return clip ? clip->length : 0; }
static float LengthOf(const Ref<AudioHolder>& holder) { return holder && holder->clip ? holder->clip->Length() : 0; }

// Returns 0 without a clip, so that whoever waits for its length goes straight on.
static float PlayClip(const Ref<ClipPlayer>& clips, const Ref<Clip>& clip) {
  return clip ? PlayClip(clips, clip->name) : 0;
}

// The holder gives back what it has, and takes the other sound.
static void ChangeClip(const Ref<AudioHolder>& holder, const Ref<AudioClip>& clip) {
  if (!holder) return;
  holder->Stop(false);
  holder->Unload();
  holder->clip = clip;
  if (clip) holder->Load(false);
}

// The bound is checked first, so loops that count up with this end after the third arrow even when
// all three are shot.
bool DelayedArrowFeaturePresentation::HasNextArrow(int index) const {
  return index < IArrowFeatureParameters::Arrows && (*arrowParams.TargetIDs)[index] != -1;
}

bool DelayedArrowFeaturePresentation::Prepare() {
  currentArrowIndex = 0;
  if (!HasNextArrow(0)) {
    // No arrow means no total, so the sound loaded for an earlier spin is given back.
    ChangeClip(totalMultiplierAudioHolder, {});
    return false;
  }
  CalculatePresentationInfo();
  // Together with the list of hits this starts afresh for each spin, so the first hit on a target
  // brings a new number instead of growing an old one.
  multiplierCurrentlyDisplaying.fill(false);
  targetIndexesToPlayWinCycle.clear();
  return true;
}

void DelayedArrowFeaturePresentation::Perform() { Prepare() ? StartArrowPresentation() : Finish(); }

void DelayedArrowFeaturePresentation::CalculatePresentationInfo() {
  const auto &targets = *arrowParams.TargetIDs, &totals = *arrowParams.TargetMultipliers;
  int total = 1;
  multipliers.fill(-1);
  for (int i = 0; HasNextArrow(i); ++i) {
    // The reply holds running totals, and this keeps the one before this arrow. Targets 5, 7, 5
    // with totals 2, 6, 9 give the numbers 2, then 6 / 2 = 3, then 2 + 1 = 3 for the second hit on
    // 5. The targets then show 3 and 3, which make 9.
    const int before = std::exchange(total, totals[i]);
    int same = i - 1;  // the last arrow that has hit the same target
    while (same >= 0 && targets[same] != targets[i]) --same;
    // A total of 0 before this arrow gives 0 instead of a division by zero.
    multipliers[i] = i == 0 ? total : same >= 0 ? multipliers[same] + 1 : before == 0 ? 0 : total / before;
  }
  SetWithTotalMultiplier(total);
  // Has to come before ChangeClip below, while the holder still has the earlier total's sound.
  if (totalMultiplierAudioHolder && totalMultiplierAudioHolder->clip) {
    totalMultiplierCleanUpDelay->PerformDelayAction({});
  }
  // A total of 6 looks for "6TimesMultiplier". If no clip has that name, the holder stays empty
  // and its length counts as 0.
  std::string name = totalMultiplierString;
  if (const size_t place = name.find("[x]"); place != std::string::npos) name.replace(place, 3, std::to_string(total));
  const auto clip = std::ranges::find_if(totalMultiplierClips, [&](const auto& each) { return each->name == name; });
  ChangeClip(totalMultiplierAudioHolder, clip == totalMultiplierClips.end() ? Ref<AudioClip>() : *clip);
  reelsToPlayOn.fill(-1);
  DetermineReelsToPlayOn();
}

// High targets have the first places, and low ones those behind them, but never the very first.
void DelayedArrowFeaturePresentation::DetermineReelsToPlayOn() {
  int high = 0, low = 0;
  // Here low only counts the high targets, which gives the first place behind them. Targets 7, 2,
  // 8 count 2, so the arrows come from places 0, 2 and 1.
  for (int i = 0; HasNextArrow(i); ++i) low += IsHigh(i);
  low = std::max(1, low);
  for (int i = 0; HasNextArrow(i); ++i) reelsToPlayOn[i] = IsHigh(i) ? high++ : low++;
  // Three low ones: the last shares a place.
  for (int& place : reelsToPlayOn) place = place > 2 ? 1 : place;
}

// One arrow

const BowObject* DelayedArrowFeaturePresentation::ChooseBow(int arrow) const {
  // An unset place of -1 becomes a huge index here, so the one bound check covers it too.
  const auto place = static_cast<size_t>(reelsToPlayOn[arrow]);
  if (place >= bowsReelObjects.size() || bowsReelObjects[place].bowObjectsOrdered.empty()) return nullptr;
  const auto& bows = bowsReelObjects[place].bowObjectsOrdered;
  return &bows[Random::Shared().Range(0, std::min(3, static_cast<int>(bows.size())))];
}

const Ref<Clip>& DelayedArrowFeaturePresentation::ShotOf(const BowObject& bow) const {
  static const Ref<Clip> none;
  // The first place has clips only from target 5 on: there Target() is 4, which gives index 0. The
  // other places start with target 1 at index 0. An index outside the list gives the empty clip.
  const auto index = static_cast<size_t>(reelsToPlayOn[currentArrowIndex] == 0 ? Target() - 4 : Target());
  return index < bow.targetAnimationClipsOrdered.size() ? bow.targetAnimationClipsOrdered[index] : none;
}

DelayObject& DelayedArrowFeaturePresentation::SmartDelayOf(int arrow) {
  return arrow == 0 ? reel2BowSmartDelay : arrow == 1 ? reel3BowSmartDelay : reel4BowSmartDelay;
}

// A target that is hit twice is noted once, so it glows once.
void DelayedArrowFeaturePresentation::NoteHit() {
  auto& hit = targetIndexesToPlayWinCycle;
  if (std::ranges::count(hit, Target()) == 0) hit.push_back(Target());
}

void DelayedArrowFeaturePresentation::StartArrowPresentation() {
  // Noted before the bow is chosen, so that the target also glows when nobody shoots or a slam
  // ends the shot.
  NoteHit();
  const BowObject* const bow = ChooseBow(currentArrowIndex);
  if (!bow) return OnSlamDetected();  // nobody there: the number comes all the same
  ListenForSlam();
  PlayArrowPresentation(*bow);
}

// Takes the bow by value, because the routine goes on after its caller has returned.
Routine DelayedArrowFeaturePresentation::Shoot(BowObject bow) {
  constexpr float smartSound = 0.375f, aim = 1.5f;
  bow.animationComponent->Owner().SetActive(true);
  PlayClip(bow.animationComponent, bowEnterAnimationClip);
  if (bow.bowSequencePlayer) bow.bowSequencePlayer->HoldFrame("Crossbow_Sequence", 0);
  PlayReelBowSmartSound();
  // The two waits add up to the enter clip, with the bow's sound 0.375 seconds into it.
  co_await Seconds(smartSound);
  onFireBowDelay->PerformDelayAction({});
  co_await Seconds(LengthOf(bowEnterAnimationClip) - smartSound);

  const float shot = PlayClip(bow.animationComponent, ShotOf(bow));
  // The bow's own sequence starts 1.5 seconds into the shot, and the rest of the clip follows: a
  // shot of 2 seconds waits 1.5 and then 0.5.
  co_await Seconds(aim);
  if (bow.bowSequencePlayer) bow.bowSequencePlayer->Play("Crossbow_Sequence");
  co_await Seconds(shot - aim);

  const Ref<SpriteSequencePlayer> target = targetSpriteSequencesObjectsOrdered.at(Target());
  if (target) target->Play("Target_Hit");
  targetHitDelay->PerformDelayAction({});
  // A number that is there already grows only after the target's hit has played out. This has to
  // be read before ShowNumber, which sets the flag.
  if (target && multiplierCurrentlyDisplaying[Target()]) co_await Seconds(target->Duration("Target_Hit"));
  const float number = ShowNumber();
  // What is still heard after the number has moved. With 3 seconds of sound, 1 of number and 0.5
  // of exit, 1.5 seconds are left to wait before the next arrow.
  float toHear = PlayMultiplierAudio(true) - number;
  co_await Seconds(number);

  // No slam from here on: EndShot would replace the glowing loop with a still number.
  DisableSlamming();
  CheckForWinCycleStart();
  const float exit = PlayClip(bow.animationComponent, bowExitAnimationClip);
  co_await Seconds(exit);
  toHear -= exit;
  bow.animationComponent->Owner().SetActive(false);
  if (toHear > 0) co_await Seconds(toHear);
  ArrowPresentationFinished();
}

float DelayedArrowFeaturePresentation::ShowNumber() {
  const int number = multipliers[currentArrowIndex];
  const bool grows = std::exchange(multiplierCurrentlyDisplaying[Target()], true);
  // A number that grows starts one lower, as the multiplier object adds the one itself: for 3 it
  // is given 2.
  const float seconds =
      multiplierObjectsOrdered.at(Target())->PlayMultiplierTargetHit(grows ? number - 1 : number, grows);
  if (grows) incrementSoundDelay->PerformDelayAction({});
  return seconds;
}

void DelayedArrowFeaturePresentation::ArrowPresentationFinished() {
  // After the last arrow the index stands behind it, so Target() must not be used until Prepare
  // sets it back to 0.
  if (HasNextArrow(++currentArrowIndex)) {
    StartArrowPresentation();
  } else {
    Finish();
  }
}

void DelayedArrowFeaturePresentation::CheckForWinCycleStart() {
  // Looks one arrow ahead, so it has to run before the index is raised.
  if (!HasNextArrow(currentArrowIndex + 1)) Glow();
}

void DelayedArrowFeaturePresentation::Glow() {
  // The exchange empties the list, so a second call starts no glow again.
  for (const int target : std::exchange(targetIndexesToPlayWinCycle, {})) {
    multiplierObjectsOrdered.at(target)->PlayMultiplierLoop();
    PlayClip(targetAnimationComponentsOrdered.at(target), "FGTarget_Glow");
  }
}

// What is heard

float DelayedArrowFeaturePresentation::PlayMultiplierAudio(bool playTotalMultiplier) {
  const auto& targets = *arrowParams.TargetIDs;
  const int arrow = currentArrowIndex;
  const bool tellsTotal = playTotalMultiplier && !HasNextArrow(arrow + 1);
  const float total = LengthOf(totalMultiplierAudioHolder);
  if (multiplierAudioHolder && multiplierAudioHolder->clip) multiplierCleanUpDelay->PerformDelayAction({});
  // The last arrow tells only the total if it is the sole one or hits the same target as the arrow
  // before it.
  if (tellsTotal && (arrow == 0 || targets[arrow] == targets[arrow - 1])) {
    StartRoutine(WaitToPlayTotalMultiplierClip(0));
    return total;
  }
  // A total that grows by less than twice has no number to tell.
  const auto index = static_cast<size_t>(multipliers[arrow] - 2);
  // A number of 2 takes the first clip. A 1 or 0 wraps round to a huge index and finds none.
  ChangeClip(multiplierAudioHolder, index < multiplierClips.size() ? multiplierClips[index] : Ref<AudioClip>());
  multiplierPlayDelay->PerformDelayAction({});
  const float number = LengthOf(multiplierAudioHolder);
  // The total waits until the number's own sound is over.
  if (tellsTotal) StartRoutine(WaitToPlayTotalMultiplierClip(number));
  return number + (playTotalMultiplier ? total : 0);
}

// A routine of its own, so the shot goes on meanwhile; StopRoutines also drops a total that has
// not begun.
Routine DelayedArrowFeaturePresentation::WaitToPlayTotalMultiplierClip(float timeToWait) {
  co_await Seconds(timeToWait);
  totalMultiplierPlayDelay->PerformDelayAction({});
}

// Slams, and the end

void DelayedArrowFeaturePresentation::TakeSlams() {
  if (!slamInputDetector) return;
  slamInputDetector->Initialize();
  // ListenForSlam has to set slamHandler before this, as SlamHandler calls it without a check.
  slamInputDetector->SlamInputReceived.AddUnique(this, &DelayedArrowFeaturePresentation::SlamHandler);
  slamInputDetector->Enable(true);
}

void DelayedArrowFeaturePresentation::DisableSlamming() {
  if (!slamInputDetector) return;
  slamInputDetector->Enable(false);
  slamInputDetector->Cleanup();
  slamInputDetector->SlamInputReceived.Remove(this, &DelayedArrowFeaturePresentation::SlamHandler);
}

void DelayedArrowFeaturePresentation::EndShot() {
  DisableSlamming();
  // Shoot ends wherever it is, so the lines below do what it can no longer do: hide the bows,
  // interrupt its delays and set the number.
  StopRoutines();
  HideBows();
  for (DelayObject* step : {&reel2BowSmartDelay, &reel3BowSmartDelay, &reel4BowSmartDelay, &targetHitDelay,
                            &incrementSoundDelay, &onFireBowDelay}) {
    (*step)->InterruptReset(false);
  }
  slamSoundDelay->PerformDelayAction({});
  multiplierObjectsOrdered.at(Target())->SlamToMultiplier(multipliers[currentArrowIndex]);
  // Set here as well, so that a later arrow at this target lets the number grow.
  multiplierCurrentlyDisplaying[Target()] = true;
}

void DelayedArrowFeaturePresentation::OnSlamDetected() {
  // The glow follows EndShot, which would stop the number's loop, and precedes the step to the
  // next arrow, which moves the index.
  EndShot();
  CheckForWinCycleStart();
  ArrowPresentationFinished();
}

void DelayedArrowFeaturePresentation::Rest() {
  StopRoutines();
  DisableSlamming();
}

void DelayedArrowFeaturePresentation::HideBows() {
  for (const auto& place : bowsReelObjects) {
    for (const BowObject& bow : place.bowObjectsOrdered) {
      bow.animationComponent->Stop();
      bow.animationComponent->Owner().SetActive(false);
    }
  }
}

void DelayedArrowFeaturePresentation::Cleanup() {
  Rest();
  HideBows();
  for (const auto& number : multiplierObjectsOrdered) number->DeactivateMultiplier();
  for (const auto& target : targetAnimationComponentsOrdered) {
    // A target without a clip player has an empty entry.
    if (!target) continue;
    target->Stop();
    target->Pose("FGTarget_Glow", 0);
  }
  for (const auto& target : targetSpriteSequencesObjectsOrdered) {
    if (target) target->Stop(true);
  }
}

}  // namespace Games::Shared

/*
 * Gives the blocks of a room their clips and sounds, counts the keys found there, and flies keys
 * and a multiplier between the blocks and the meters. A moment is looked up as a row in
 * presentations, which yields a clip and can start sounds; these stay in playingHolders until they
 * complete or are stopped. A key has to be counted before it is shown or flown, since both depend
 * on keysWon. One flight runs at a time over objectsToMove, and starting another ends the last.
 */
#include "TorveLissaBlockPickHelper.h"

#include "TorveLissaDoorPickController.h"
#include "games/core/media/animation/AnimationExtensions.h"
#include "platform/Log.h"

namespace Games::TorveLissaPAR {

static const Registered<TorveLissaBlockPickHelper> registeredTorveLissaBlockPickHelper;

Ref<TorveLissaBlockPickHelper> TorveLissaBlockPickHelper::instance;

static void Play(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
  if (AnimationExtensions::EnsureClip(animation, clip)) animation->Play(clip->name);
}

static void ShowEnd(const Ref<ClipPlayer>& animation, const Ref<Clip>& clip) {
  if (AnimationExtensions::EnsureClip(animation, clip)) animation->Pose(clip->name);
}

// The moments

template <class T>
static const T* Choose(const std::vector<T>& list, int index) {
  // An empty list and an index past the end both give null. With three entries, index 2 gives the
  // last, 3 gives null, and any negative index draws one at random. The pointer leads into the
  // list, so it holds only while the list is unchanged.
  if (list.empty()) return nullptr;
  const int count = static_cast<int>(list.size());
  // A single entry serves for every index, so a row with one clip may be asked for its second.
  if (count == 1) index = 0;
  if (index < 0) index = Random::Shared().Range(0, count);
  return index < count ? &list[static_cast<size_t>(index)] : nullptr;
}

Ref<Clip> TvLiBlockPresentation::GetAnimationClip(int index) const {
  const Ref<Clip>* const clip = Choose(animationClips, index);
  return clip ? *clip : nullptr;
}

const TvLiAudioHolder* TvLiBlockPresentation::GetAudio(int index, bool startOneShot) const {
  // The one-shot flows belong to the row and not to one holder, so they start even if the choice
  // below comes out null.
  for (const auto& flow : startOneShot ? oneShotAudioFlows : std::vector<Ref<DelayedOneShotAudio>>()) {
    if (flow) flow->PerformDelayAction({});
  }
  return Choose(audioHolders, index);
}

void TorveLissaBlockPickHelper::Describe(Fields& fields) {
  fields(NAMED(keysWonConditions, doorPickController, presentations, winMeter, awardedMultiplierText,
               roundMeterAnimation, roundMeterBounceClip, roundMeterIdleClip, additionalRoundsAnimation,
               additionalRoundsIntroClip, additionalRoundsIdleClip, additionalRoundsResetClip));
  fields(NAMED(awardedMultiplierAnimation, awardedMultiplierBounceClip, awardedMultiplierIdleClip,
               awardedMultiplierResetClip, slamInputDetector, multiplierMeterAnimation, multiplierMeterMoveClip,
               multiplierMoveObject, keyMoveTemplateToMeter, keyMoveTemplateToSummary, summaryKeyTarget, UICamera));
}

void TorveLissaBlockPickHelper::OnCreated() {
  instance = this;
  for (TvLiBlockPresentation& row : presentations) {
    // The type is not among the described fields of a holder, so it is copied down from the row
    // here. StopAudio and FadeOutSound compare it, and without it they would match nothing.
    for (TvLiAudioHolder& audio : row.audioHolders) audio.presentationType = row.presentationType;
  }
}

void TorveLissaBlockPickHelper::OnDisabled() {
  EndObjectMove();
  // An entry left behind would make PlayAudio refuse that sound later.
  playingHolders.clear();
}

void TorveLissaBlockPickHelper::OnDestroyed() {
  // Another helper may have taken the place since, and its entry must stay.
  if (instance == this) instance = {};
}

Ref<TorveLissaRoundPickPrefab> TorveLissaBlockPickHelper::Room() const {
  return doorPickController ? doorPickController->CurrentPickPrefab() : nullptr;
}

const TvLiBlockPresentation* TorveLissaBlockPickHelper::GetPresentation(TvLiPresType type) const {
  // The first row of a type counts; a second one with the same type is not reached.
  const auto found = std::ranges::find(presentations, type, &TvLiBlockPresentation::presentationType);
  if (found != presentations.end()) return &*found;
  Platform::Log::Warning("!!! MISSING PRESENTATION TYPE: " + std::string(NameOf(type)));
  return nullptr;
}

Ref<Clip> TorveLissaBlockPickHelper::GetAnimationClip(TvLiPresType type, bool startAudio, int animationIndex,
                                                      int audioIndex) {
  const TvLiBlockPresentation* const presentation = GetPresentation(type);
  if (!presentation) return nullptr;
  // The sound starts before the clip is chosen, so a row without clips is still heard although
  // null comes back.
  if (startAudio) StartAudio(presentation, audioIndex);
  return presentation->GetAnimationClip(animationIndex);
}

// Sounds

static float Length(const TvLiAudioHolder& audio) {
  return audio.audioHolder && audio.audioHolder->clip ? audio.audioHolder->clip->Length() : 0;
}

float TorveLissaBlockPickHelper::StartAudio(const TvLiBlockPresentation* presentation, int audioIndex) {
  if (!presentation) return 0;
  if (audioIndex != all) return StartAudio(presentation->GetAudio(audioIndex, true));
  float longest = 0;
  for (int i = 0; i < presentation->AudioClipCount(); ++i) {
    // Only the first turn starts the one-shot flows, or a row with three holders would set them
    // off three times. The index stays within the row, so the pointer is not null.
    const TvLiAudioHolder* const audio = presentation->GetAudio(i, i == 0);
    StartAudio(audio);
    longest = std::max(longest, Length(*audio));
  }
  return longest;
}

float TorveLissaBlockPickHelper::StartAudio(const TvLiAudioHolder* audio) {
  if (!audio) return 0;
  if (audio->audioStartDelay > 0) {
    StartRoutine(PlayAudioLater(*audio));
  } else {
    PlayAudio(*audio);
  }
  // The wait counts as well: a delay of 0.5 and a clip of 2 seconds give 2.5.
  return audio->audioStartDelay + Length(*audio);
}

// The holder comes by value because the routine outlives the call that started it.
Routine TorveLissaBlockPickHelper::PlayAudioLater(TvLiAudioHolder audio) {
  co_await Seconds(audio.audioStartDelay);
  PlayAudio(audio);
}

void TorveLissaBlockPickHelper::PlayAudio(const TvLiAudioHolder& audio) {
  // An entry that is still playing is not started again. Entries are equal when delay, holder and
  // type all agree.
  if (!audio.audioHolder || std::ranges::count(playingHolders, audio) > 0) return;
  // Listed before it plays, so that a completion arriving at once would find it.
  playingHolders.push_back(audio);
  audio.audioHolder->Play({this, &TorveLissaBlockPickHelper::OnAudioComplete});
}

void TorveLissaBlockPickHelper::OnAudioComplete(AudioHolder& audioHolder) {
  const auto isIt = [&](const TvLiAudioHolder& audio) { return audio.audioHolder == &audioHolder; };
  const auto found = std::ranges::find_if(playingHolders, isIt);
  if (found != playingHolders.end()) playingHolders.erase(found);
}

void TorveLissaBlockPickHelper::StopAudio(TvLiPresType type) {
  const auto isIt = [&](const TvLiAudioHolder& audio) { return audio.presentationType == type; };
  // Goes over a copy, since a holder that reports its end while being stopped makes
  // OnAudioComplete erase from the list.
  for (const TvLiAudioHolder& audio : std::vector(playingHolders)) {
    if (isIt(audio) && audio.audioHolder) audio.audioHolder->Stop(true);
  }
  std::erase_if(playingHolders, isIt);
}

void TorveLissaBlockPickHelper::StopAllAudio() {
  // The list is emptied first, so completions that arrive during the loop find nothing to erase.
  for (const TvLiAudioHolder& audio : std::exchange(playingHolders, {})) {
    if (audio.audioHolder) audio.audioHolder->Stop(true);
  }
}

void TorveLissaBlockPickHelper::FadeOutSound(TvLiPresType type, float fadeOutTime, int audioIndex) {
  const TvLiBlockPresentation* const presentation = GetPresentation(type);
  if (!presentation) return;
  // With no single holder chosen, every playing sound of the type fades.
  const TvLiAudioHolder* const one = audioIndex == any ? nullptr : presentation->GetAudio(audioIndex, false);
  for (const TvLiAudioHolder& audio : std::vector(playingHolders)) {
    if (audio.presentationType != type || (one && audio != *one)) continue;
    // The entry stays listed while it fades; OnAudioComplete or a stop takes it out.
    if (audio.audioHolder && audio.audioHolder->isPlaying) audio.audioHolder->StartFade(1, 0, fadeOutTime);
  }
}

// Keys

void TorveLissaBlockPickHelper::ResetKeysWonConditions() {
  for (const auto& condition : keysWonConditions) {
    if (condition) condition->SetPasses(false);
  }
}

void TorveLissaBlockPickHelper::IncrementKeysAwarded(bool startFromZero) {
  // Starting from zero still counts the key just found, so the result is 1.
  keysWon = startFromZero ? 1 : keysWon + 1;
  for (int i = 0; i < static_cast<int>(keysWonConditions.size()); ++i) {
    const auto& condition = keysWonConditions[static_cast<size_t>(i)];
    // At most one condition passes: with the third key the one at index 2 does, and the two before
    // it fall back. With more keys than conditions, none passes.
    if (condition) condition->SetPasses(keysWon == i + 1);
  }
}

void TorveLissaBlockPickHelper::DisplayKeysAwarded(bool snap) {
  // Below two keys there is nothing to multiply, so the multiplier is taken back. The first key
  // then brings in the extra room, and from the second on the text reads 2X, 3X and so on. With
  // snap the resting clips are posed instead of the moving ones played.
  if (keysWon < 2) Play(awardedMultiplierAnimation, awardedMultiplierResetClip);
  if (keysWon == 0) {
    Play(additionalRoundsAnimation, additionalRoundsResetClip);
  } else if (keysWon == 1) {
    (snap ? ShowEnd : Play)(roundMeterAnimation, snap ? roundMeterIdleClip : roundMeterBounceClip);
    (snap ? ShowEnd : Play)(additionalRoundsAnimation, snap ? additionalRoundsIdleClip : additionalRoundsIntroClip);
  } else {
    ShowEnd(additionalRoundsAnimation, additionalRoundsIdleClip);
    if (awardedMultiplierText) awardedMultiplierText->text = std::to_string(keysWon) + "X";
    (snap ? ShowEnd : Play)(awardedMultiplierAnimation, snap ? awardedMultiplierIdleClip : awardedMultiplierBounceClip);
  }
}

void TorveLissaBlockPickHelper::SnapWinRollupMeter(std::int64_t value) {
  if (winMeter) winMeter->SetValue(value);
}

void TorveLissaBlockPickHelper::UpdateMessages(bool enable, bool firstPickMade) {
  const auto room = Room();
  if (!room) return;
  const auto show = [](const Ref<SceneObject>& message, bool isDue) {
    if (message) message->SetActive(isDue);
  };
  // At most one of the three shows: credits before the first pick, the key message after it while
  // no key is found, and the additional one from the first key on. With enable false all are
  // hidden.
  show(room->blockPickCreditMessage, enable && keysWon == 0 && !firstPickMade);
  show(room->blockPickKeyMessage, enable && keysWon == 0 && firstPickMade);
  show(room->blockPickAdditionalKeyMessage, enable && keysWon > 0);
}

void TorveLissaBlockPickHelper::EnableSlamButton(bool enable, const Event<>& handler) {
  if (!slamInputDetector) return;
  // Enabling replaces the former handler, and disabling drops it.
  slamHandler = enable ? handler : Event<>();
  slamInputDetector->Initialize();
  if (enable) {
    // Enabling may be repeated without disabling in between, hence the unique subscription.
    slamInputDetector->SlamInputReceived.AddUnique(this, &TorveLissaBlockPickHelper::SlamReceived);
    slamInputDetector->Enable(true);
  } else {
    slamInputDetector->Enable(false);
    slamInputDetector->Cleanup();
  }
}

// The handler is taken out before it is called, so one that enables the button again sets a new
// handler that is kept.
void TorveLissaBlockPickHelper::SlamReceived() { slamHandler.Take()(); }

// What flies

// The block stands in the room, and what flies belongs to the meters before it.
glm::vec3 TorveLissaBlockPickHelper::OnInterface(SceneObject& block, float depth) const {
  glm::vec3 place = block.WorldPosition();
  const auto room = Room();
  if (room && room->interiorCamera && UICamera) {
    // Goes through the screen, from the camera of the room to that of the interface, so that the
    // object starts where the block is seen. Without both cameras the block's own position is
    // used.
    place = UICamera->ScreenToWorld(room->interiorCamera->WorldToScreen(place));
  }
  place.z = depth;
  return place;
}

void TorveLissaBlockPickHelper::AddKey(const Ref<SceneObject>& original, SceneObject& block, const Ref<Clip>& clip,
                                       float depth) {
  if (!original) return;
  // The copy goes under the parent of its template, and the template itself stays where it is.
  SceneObject& key = original->Copy(*original->Parent());
  key.SetActive(true);
  key.SetWorldPosition(OnInterface(block, depth));
  Play(key.Get<ClipPlayer>(), clip);
  objectsToMove.push_back(&key);
}

float TorveLissaBlockPickHelper::AnimateKeyToHUD(SceneObject& block) {
  EndObjectMove();
  // The first key flies to the round meter, later ones to the multiplier, so IncrementKeysAwarded
  // has to run before this.
  const auto& meter = keysWon > 1 ? awardedMultiplierAnimation : roundMeterAnimation;
  const Ref<Clip> clip = GetAnimationClip(TvLiPresType::KeyMove, true, 0, 0);
  if (!meter || !clip) return 0;
  const glm::vec3 target = meter->Owner().WorldPosition();
  AddKey(keyMoveTemplateToMeter, block, clip, target.z);
  // The flight lasts as long as the clip, so both end together.
  flight = StartRoutine(MoveObjects(clip->length, target, true));
  return clip->length;
}

float TorveLissaBlockPickHelper::AnimateKeysToCenter(const std::vector<Ref<SceneObject>>& blocks) {
  EndObjectMove();
  if (!summaryKeyTarget || blocks.empty()) return 0;
  // Index 1 is the way to the middle, for clip and sound alike. The sound is asked for once,
  // however many keys fly.
  const Ref<Clip> clip = GetAnimationClip(TvLiPresType::KeyMove, true, 1, 1);
  if (!clip) return 0;
  const glm::vec3 target = summaryKeyTarget->WorldPosition();
  for (const auto& block : blocks) {
    if (block) AddKey(keyMoveTemplateToSummary, *block, clip, target.z);
  }
  flight = StartRoutine(MoveObjects(clip->length, target, false));
  return clip->length;
}

float TorveLissaBlockPickHelper::AnimateMultiplierToBlock(SceneObject& block) {
  EndObjectMove();
  if (!multiplierMoveObject || !multiplierMeterMoveClip) return 0;
  Play(multiplierMeterAnimation, multiplierMeterMoveClip);
  // This is the object itself and not a copy, so EndObjectMove puts it back instead of destroying
  // it.
  objectsToMove = {multiplierMoveObject};
  const glm::vec3 target = OnInterface(block, multiplierMoveObject->WorldPosition().z);
  flight = StartRoutine(MoveObjects(multiplierMeterMoveClip->length, target, false));
  return multiplierMeterMoveClip->length;
}

Routine TorveLissaBlockPickHelper::MoveObjects(float movementTime, glm::vec3 destination, bool inAnArc) {
  std::vector<glm::vec3> starts;
  // An empty entry still gets a start, so that both lists keep the same indexes.
  for (const auto& object : objectsToMove) starts.push_back(object ? object->WorldPosition() : destination);
  const double begin = Clock::Now();
  // Time is read from the clock, so uneven steps do not stretch the flight. With a time of 0 the
  // loop is skipped, and nothing is divided by it.
  for (double elapsed = 0; elapsed < movementTime; elapsed = Clock::Now() - begin) {
    const auto t = static_cast<float>(elapsed / movementTime);
    for (size_t i = 0; i < objectsToMove.size(); ++i) {
      const glm::vec3 start = starts[i];
      // The arc is a quadratic curve whose middle point is raised. A start 300 from the origin
      // raises that point by 6, and the curve itself by 3 at half time.
      const float height = inAnArc ? glm::length(start) / 50 : 0;
      const glm::vec3 middle = (start + destination) * 0.5f + glm::vec3(0, height, 0);
      const glm::vec3 place = glm::mix(glm::mix(start, middle, t), glm::mix(middle, destination, t), t);
      if (objectsToMove[i]) objectsToMove[i]->SetWorldPosition(inAnArc ? place : glm::mix(start, destination, t));
    }
    co_await FixedStep();
  }
  EndObjectMove();
}

void TorveLissaBlockPickHelper::EndObjectMove() {
  // The routine stops before the list is emptied, because it walks the list by index alongside its
  // own starts.
  flight.Stop();
  for (const auto& object : std::exchange(objectsToMove, {})) {
    if (!object) continue;
    // The suffix in the name tells copies from objects of the scene: copies go, the others return
    // to the origin of their parent.
    if (object->name.ends_with("(Clone)")) {
      object->Destroy();
      continue;
    }
    object->localPosition = glm::vec3(0);
    if (object == multiplierMoveObject) ShowEnd(multiplierMeterAnimation, multiplierMeterMoveClip);
  }
}

}  // namespace Games::TorveLissaPAR

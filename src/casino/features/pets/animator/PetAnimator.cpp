/*
 * Turns wishes and occasions into clips for one pet. PlayAnimation asks IdFor for an id, which is
 * empty when the pet is not to be disturbed, and looks that id up in animationTable, which
 * BuildAnimationTable has to fill first. While the pet is not running, the request waits in
 * queuedAnimationId until OnStarted or OnEnabled plays it. When a clip ends that was not to loop,
 * AnimationCompleteHandler picks an idle one or lets the pet sleep on. The state behind Shared is
 * common to all animators with the same petId.
 */
#include "PetAnimator.h"

#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<PetAnimator> registeredPetAnimator;

void PetAnimator::Describe(Fields& fields) {
  fields(NAMED(petId, askForFoodAnimation, askForLoveAnimation, askForPowerUpAnimation, askForSpinAnimation,
               eatFoodAnimation, powerUpActivatedAnimation, powerUpContributeAnimation, powerUpExpiredAnimation,
               fallAsleepAnimation, sleepingAnimation, wakeUpAnimation));
  // Each family is spread over three flat fields, and the names in the string must stand in the
  // order count, ids, animations.
  const auto describe = [&](std::string_view names, auto& family) {
    fields(names, family.count, family.ids, family.animations);
  };
  describe("celebrationAnimationCount, celebrationAnimationIds, celebrationAnimations", celebration);
  describe("idleAnimationCount, idleAnimationIds, idleAnimations", idle);
  describe("loveAnimationCount, loveAnimationIds, loveAnimations", love);
  describe("toyAnimationCount, toyAnimationIds, toyAnimations", toy);
  describe("trickAnimationCount, trickAnimationIds, trickAnimations", trick);
  describe("watchReelsAnimationCount, watchReelsAnimationIds, watchReelsAnimations", watchReels);
  describe("winAnimationCount, winAnimationIds, winAnimations", win);
  fields(NAMED(additionalAnimations, additionalAnimationsLocationAnimator, additionalAnimationsParticleSystemContainer,
               loveParticleSystem, spineAudioComponent, spineTransformScaler, powerUpContributeExtraBingoBallsText,
               powerUpContributeExtraVIPExperience, powerUpContributeIncreasedTournamentPoints,
               powerUpContributeIncreasedWins));
  fields(NAMED(toyIcon, toyIconButton, toyIconContainer, toyIcons, toyIconIds, attachmentConflictResolver));
}

// The first call for a pet creates its entry. References into a std::map stay valid when other
// pets are added, so callers may hold on to them.
PetAnimator::StaticAnimationQueues& PetAnimator::Shared(const std::string& pet) {
  static std::map<std::string, StaticAnimationQueues> staticAnimationQueueLookup;
  return staticAnimationQueueLookup[pet];
}

void PetAnimator::OnCreated() {
  SpineAnimatedComponent::OnCreated();
  BuildAnimationTable();
  if (toyIcon) toyIcon->ComponentHiddenEvent.Add(this, &PetAnimator::ToyIconHiddenHandler);
  if (toyIconButton) toyIconButton->ClickEvent.Add(this, &PetAnimator::ToyIconButtonClickHandler);
}

// An id and its clip belong together by their position in the two lists. emplace keeps what is
// there already, so a fixed name such as "EatFood", or a family registered earlier, wins over a
// later duplicate.
void PetAnimator::Register(const Family<Ref<Clip>>& family) {
  for (size_t i = 0; i < family.Size(); ++i) animationTable.emplace(family.ids[i], family.animations[i]);
}

// A toy "Ball" gives two entries: "Ball" for the core clip and "Ball_Preview" for the preview.
void PetAnimator::Register(const Family<PreviewAnimationPairing>& family) {
  for (size_t i = 0; i < family.Size(); ++i) {
    animationTable.emplace(family.ids[i], family.animations[i].CoreAnimation);
    animationTable.emplace(family.ids[i] + "_Preview", family.animations[i].PreviewAnimation);
  }
}

void PetAnimator::BuildAnimationTable() {
  animationTable = {{"AskForFood", askForFoodAnimation},
                    {"AskForLove", askForLoveAnimation},
                    {"AskForPowerUp", askForPowerUpAnimation},
                    {"AskForSpin", askForSpinAnimation},
                    {"EatFood", eatFoodAnimation},
                    {"PowerUpActivated", powerUpActivatedAnimation},
                    {"PowerUpContribute", powerUpContributeAnimation},
                    {"PowerUpExpired", powerUpExpiredAnimation},
                    {"FallAsleep", fallAsleepAnimation},
                    {"Sleeping", sleepingAnimation},
                    {"WakeUp", wakeUpAnimation}};
  for (const auto* family : {&celebration, &idle, &love, &watchReels, &win}) Register(*family);
  for (const auto* family : {&toy, &trick}) Register(*family);
  // Add takes only ids that the queue does not have yet, so a second animator of the same pet
  // leaves the shared order as it is.
  Shared().CelebrationAnimationQueue.Add(celebration.Ids());
  Shared().SmallCelebrationAnimationQueue.Add(win.Ids());
  idleAnimationQueue.Add(idle.Ids());
  // This has to come after Register: once the ids are shuffled, they no longer stand beside their
  // clips, and only the table still knows which belongs to which. Ids() first cuts off entries
  // beyond the usable size.
  for (auto* family : {&watchReels, &win}) {
    family->ids = family->Ids();
    Random::Shared().Shuffle(family->ids);
  }
}

// Null for an unknown or empty id, and also for a known one whose clip was not set.
Ref<Clip> PetAnimator::FindAnimation(const std::string& id) const {
  const auto found = animationTable.find(id);
  return found == animationTable.end() ? nullptr : found->second;
}

// The skeleton hears of nothing before that, and has no parts yet when the pet is created.
void PetAnimator::OnStarted() {
  SpineAnimatedComponent::OnStarted();
  hasStarted = true;
  // Until hasStarted is true, ApplyCosmeticById only remembers ids. They are moved out of the set
  // first because applying them inserts into and erases from currentCosmetics, which must not
  // happen to the set that the loop walks through.
  const std::set<std::string> worn = std::exchange(currentCosmetics, {});
  for (const std::string& id : worn) ApplyCosmeticById(id);
  PlayQueuedAnimation();
  ApplyQueuedLocation();
  if (!spineTransformScaler) return;
  spineTransformScaler->ScaleChangedEvent.Add(this, &PetAnimator::ApplyScale);
  ApplyScale(spineTransformScaler->CurrentScale());
}

void PetAnimator::OnEnabled() {
  ApplyQueuedLocation();
  if (hasStarted) PlayQueuedAnimation();
  // The icon that is shown next takes the toy that this pet showed last anywhere, if it is still
  // unlocked, instead of drawing a new one.
  useStaticLastShownToyIconId = true;
  // An icon that was on its way out is cleared here, because the check below shows a new one only
  // when there is no current one.
  if (toyIcon && toyIcon->HiddenOrHiding()) RemoveToyIcon();
  if (currentToyIcon) RestartToyIconRotation();
  CheckAnimationStateAndUpdateToyIcon();
}

// Kept so that OnEnabled puts the location animator back into the state for this place.
void PetAnimator::OnDisabled() { queuedLocationValue = currentLocation; }

void PetAnimator::OnDestroyed() {
  toyIconRotation.Stop();
  animationTable.clear();
  currentCosmetics.clear();
}

void PetAnimator::PlayQueuedAnimation() {
  // Emptied before anything is played, since PlayAnimation may put a new request there.
  const std::string queued = std::exchange(queuedAnimationId, "");
  if (queued == "Sleeping" || queued == "FallAsleep") {
    Stop();  // it is found asleep, and does not lie down first
    PlayAnimation("Sleeping", false);
    const Ref<TrackEntry> entry = skeleton ? skeleton->Current(0) : nullptr;
    if (!entry) return;
    // Normalized time 1 is the end of the clip; the advance by zero follows so that the skeleton
    // takes that pose without time passing.
    entry->SetNormalizedTime(1);
    skeleton->Advance(0);
  } else if (queued == "WakeUp") {
    // The waking was missed, so the pet is simply awake. PlayIdleAnimation does not ask IdFor, so
    // a sleeping clip does not hold it back.
    PlayIdleAnimation(false);
  } else if (!queued.empty()) {
    PlayAnimation(queued, false);
  } else if (CurrentAnimation().empty()) {
    PlayIdleAnimation(false);
  }
}

// This is the name of the clip, not the id that was asked for. The comparisons with ids elsewhere
// rely on both being the same.
std::string PetAnimator::CurrentAnimation() const {
  const Ref<TrackEntry> entry = skeleton ? skeleton->Current(0) : nullptr;
  return entry && entry->clip ? entry->clip->name : "";
}

bool PetAnimator::Sleeps() const {
  const std::string playing = CurrentAnimation();
  return playing == "Sleeping" || playing == "FallAsleep";
}

void PetAnimator::PlayAnimation(const std::string& animationId, bool loop) {
  const std::string id = ItemIdWithoutKind(animationId);
  isLooping = loop;
  if (animationTable.empty() || !Running()) {
    // There is room for one request, and a later one replaces it. An occasion such as "Win" is
    // kept as such and becomes a certain clip only when it is played.
    queuedAnimationId = id;
    return;
  }
  const Ref<Clip> animation = FindAnimation(IdFor(id));
  // A clip that is already playing is not started again.
  if (animation && animation->name != CurrentAnimation()) Play(animation, loop);
}

// Empty when the pet has something better to do.
std::string PetAnimator::IdFor(const std::string& request) {
  const std::string playing = CurrentAnimation();
  const auto next = [&](AnimationPool& queue) {
    // A celebration that is still under way is not cut short by the next one.
    const bool stillPlays = !queue.ids.empty() && queue.ids[static_cast<size_t>(queue.index)] == playing;
    return Sleeps() || stillPlays ? std::string() : queue.NextOther();
  };
  if (request == "Celebration") return next(Shared().CelebrationAnimationQueue);
  if (request == "SmallCelebrationAnimation") return next(Shared().SmallCelebrationAnimationQueue);
  if (request == "LoveReceived") {
    if (Sleeps() || toy.Has(playing) || love.Has(playing)) return {};
    // The index is raised before it is used: with three ids and a start at 0, the order is 1, 2,
    // 0.
    const std::string id = love.Next(Shared().CurrentLoveAnimationIndex);
    const Ref<Clip> animation = FindAnimation(id);
    // A love id may lead to a clip that is also one of the idle ones; the hearts are then added to
    // it.
    if (animation && idle.Has(animation->name)) PlayHeartParticleBurst();
    return id;
  }
  if (request == "WakeUp") return Sleeps() ? request : "";
  if (request == "WatchReels") {
    if (Sleeps() || playing == "AskForFood" || playing == "AskForLove") return {};
    if (ToyAnimationPlaying() && OffersToys()) {
      // ShowToyIcon enables the button, so disabling it has to come second. Disabling also pauses
      // the rotation, which is undone right after, or the icon would stay for as long as the pause
      // lasts.
      ShowToyIcon();
      DisableToyIconButton(true);
      toyIconRotationPaused = false;
    }
    return watchReels.Next(currentWatchReelsAnimationIndex);
  }
  if (request == "Win") return Sleeps() ? "" : win.Next(currentWinAnimationIndex);
  // Any other request is taken as an id. Sound sleep turns it down, but a pet that is just falling
  // asleep still follows it.
  return sleepingAnimation && playing == sleepingAnimation->name ? "" : request;
}

void PetAnimator::PlayIdleAnimation(bool forceDefaultAnimation) {
  const bool mayPlay = currentLocation == AnimatorLocationPetPopup || currentLocation == AnimatorLocationWidgetPanel;
  std::string id = forceDefaultAnimation || !mayPlay ? "" : DrawIdleAnimation();
  // Reached when a plain one is forced, when toys and tricks have no place here, when none was
  // drawn, or when the drawn id has no clip.
  if (!FindAnimation(id)) id = idleAnimationQueue.NextOther();
  isLooping = false;  // and goes on with the next one
  if (const Ref<Clip> animation = FindAnimation(id)) Play(animation, false);
}

// Empty for a plain one. What is new it takes up in a fifth of all cases, and other toys and tricks less often then.
std::string PetAnimator::DrawIdleAnimation() {
  AnimationPool* const pools[] = {&idleToyAnimationQueue, &idleTrickAnimationQueue,
                                  &idleNewlyPurchasedItemAnimationQueue};
  const bool hasNewItem = !pools[2]->ids.empty();
  // Shares of a hundred, in the order of pools; an empty pool gets 0 and the rest goes to the
  // plain ones. With all three filled it is 5, 5, 20 and 70 plain; with toys and tricks but
  // nothing new, 10, 10, 0 and 80.
  std::vector<int> weights{hasNewItem ? 5 : 10, hasNewItem ? 5 : 10, 20};
  for (size_t i = 0; i < weights.size(); ++i) weights[i] *= !pools[i]->ids.empty();
  const int sum = std::accumulate(weights.begin(), weights.end(), 0);
  if (sum == 0) return {};
  weights.push_back(100 - sum);
  const size_t drawn = Random::Shared().Weighted(weights);
  return drawn < std::size(pools) ? pools[drawn]->NextOther() : "";
}

void PetAnimator::AnimationCompleteHandler(TrackEntry& entry) {
  const Ref<TrackEntry> completed = &entry;
  // Read before the base handler runs, as the entry may be gone afterwards, which the check of
  // completed covers.
  const std::string name = entry.clip ? entry.clip->name : "";
  SpineAnimatedComponent::AnimationCompleteHandler(entry);
  if (!completed || isLooping) return;
  const auto is = [&](const Ref<Clip>& animation) { return animation && animation->name == name; };
  if (!is(sleepingAnimation) && !is(fallAsleepAnimation)) {
    // After a toy or a trick a plain one is forced, so two of them do not follow each other by the
    // pet's own choice.
    PlayIdleAnimation(toy.Has(name) || trick.Has(name));
  } else if (Sleeps()) {
    // Falling asleep leads to sleeping, and sleeping to itself. If something else has started
    // meanwhile, such as waking up, it is left alone.
    Play(sleepingAnimation, false);
  }
}

void PetAnimator::AnimationStartHandler(TrackEntry& entry) {
  SpineAnimatedComponent::AnimationStartHandler(entry);
  if (toy.Has(CurrentAnimation())) lastPlayedToyAnimationId = CurrentAnimation();
  CheckAnimationStateAndUpdateToyIcon();
}

void PetAnimator::AnimationEventHandler(TrackEntry& entry, const ClipEvent& event) {
  // The base handler may lead to the end of this pet; self is empty then, and no member may be
  // touched.
  const Ref<PetAnimator> self = this;
  SpineAnimatedComponent::AnimationEventHandler(entry, event);
  if (!self) return;
  std::string state;
  if (event.operation == "TriggerAnimation" && event.argument && event.argument->Read(state) && additionalAnimations) {
    // Those belong to the power-ups, which begin and end when the server says so.
    if (state != "PowerUpActivated" && state != "PowerUpDeactivate" && state != "PowerUpContribute") {
      additionalAnimations->Play(state);
    }
    additionalAnimations->Advance(Clock::FrameTime());
  }
  // With an empty or unknown name, currentLocation stays as it is, and only the scale and the
  // state for that place are applied again.
  ConfigureForLocation(queuedLocationValue);
}

void PetAnimator::ApplyQueuedLocation() {
  if (queuedLocationValue.empty()) return;
  ConfigureForLocation(queuedLocationValue);
  // Cleared last, because ConfigureForLocation writes the name back into the queue.
  queuedLocationValue.clear();
}

void PetAnimator::ConfigureForLocation(const std::string& location) {
  if (spineTransformScaler) ApplyScale(spineTransformScaler->CurrentScale());
  queuedLocationValue = location;
  for (const std::string_view known :
       {AnimatorLocationDash, AnimatorLocationPetPopup, AnimatorLocationWidgetPanel, AnimatorLocationWinPopup}) {
    if (location == known) currentLocation = location;
  }
  if (additionalAnimationsLocationAnimator && Running()) additionalAnimationsLocationAnimator->Play(currentLocation);
}

void PetAnimator::ApplyScale(float scale) {
  if (!additionalAnimationsParticleSystemContainer) return;
  additionalAnimationsParticleSystemContainer->localScale = {scale, scale, 1};
}

void PetAnimator::PlayAdditionalAnimation(const std::string& state) {
  if (additionalAnimations) additionalAnimations->Play(state);
}

void PetAnimator::PlayPowerUpActivatedAnimation(PetPowerUpType powerUpType, bool active) {
  const std::string playing = CurrentAnimation();
  if (Sleeps() || playing == "PowerUpContribute" || playing == "WakeUp" ||
      Shared().CelebrationAnimationQueue.Has(playing) || Shared().SmallCelebrationAnimationQueue.Has(playing)) {
    return;
  }
  PlayAnimation(active ? "PowerUpActivated" : "PowerUpExpired", false);
  if (!active) {
    // For IncreasedWins, say, the state is this prefix followed by the converted name of the type.
    // A beginning plays no such state from here.
    PlayAdditionalAnimation("PowerUpDeactivate_" + PetPowerUpTypes::ConvertPetPowerUpEnumToString(powerUpType));
  }
}

void PetAnimator::PlayPowerUpContributeAnimation(PetPowerUpType powerUpType, std::int64_t contributionAmount,
                                                 bool hasWinAnimationQueued) {
  if (Sleeps()) return;
  const std::pair<PetPowerUpType, Ref<PlaceholderText>> texts[] = {
      {PetPowerUpType::ExtraBingoBalls, powerUpContributeExtraBingoBallsText},
      {PetPowerUpType::ExtraVIPExperience, powerUpContributeExtraVIPExperience},
      {PetPowerUpType::IncreasedTournamentPoints, powerUpContributeIncreasedTournamentPoints},
      {PetPowerUpType::IncreasedWins, powerUpContributeIncreasedWins}};
  for (const auto& [type, text] : texts) {
    if (type == powerUpType && text) {
      text->SetText(Integration::CoinUtils::ConvertNumberToCoinString(contributionAmount));
    }
  }
  // With a win animation to come, the pet leaves its own part out, but the number and the lights
  // around it still appear.
  if (!hasWinAnimationQueued) PlayAnimation("PowerUpContribute", false);
  PlayAdditionalAnimation("PowerUpContribute_" + PetPowerUpTypes::ConvertPetPowerUpEnumToString(powerUpType));
}

void PetAnimator::PlayHeartParticleBurst() {
  if (!loveParticleSystem) return;
  // A burst that is still running is stopped and its particles are cleared, so that each call
  // gives a full new one.
  loveParticleSystem->Stop(true, ParticleSystem::StopMode::EmittingAndClear);
  loveParticleSystem->duration = 0.25f;
  loveParticleSystem->Play();
}

void PetAnimator::SetVolume(float volume, float duration) {
  if (spineAudioComponent) spineAudioComponent->SetVolume(volume, duration);
}

}  // namespace Vorq::Casino

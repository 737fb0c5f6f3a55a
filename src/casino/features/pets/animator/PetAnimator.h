#pragma once

#include <set>

#include "AnimationPool.h"
#include "AttachmentConflictResolver.h"
#include "SpineTransformScaler.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/AnimatedComponent.h"
#include "foundation/views/SpineAnimatedComponent.h"
#include "foundation/views/SpineAudioComponent.h"
#include "integration/casino/PetPowerUpType.h"

namespace Vorq::Casino {

// A pet that is alive. It stands in the side panel, on the dash, in its popup, in the store; each of them only says
// what it would like to see:
//
//   pet->ConfigureForLocation(PetAnimator::AnimatorLocationWidgetPanel);
//   pet->PlayAnimation("EatFood", false);
//
// The pet knows what may interrupt what: it does not watch the reels in its sleep. Between two wishes it does what it
// likes, now and then with a toy of its own or a trick that it has learnt. Where it is seen twice, both are one pet:
// they share the order in which it is glad, and the toy that it offers.
//
// PetAnimator.prefab.json in casino_pet has what all pets have in common; a pet brings its drawing.
class PetAnimator : public Foundation::SpineAnimatedComponent {
 public:
  static constexpr char AnimatorLocationDash[] = "Dash";
  static constexpr char AnimatorLocationPetPopup[] = "PetPopup";
  static constexpr char AnimatorLocationWidgetPanel[] = "WidgetPanel";
  static constexpr char AnimatorLocationWinPopup[] = "WinPopup";

  void Describe(Fields& fields) override;

  // By its id, or by the occasion: "Celebration", "SmallCelebrationAnimation", "LoveReceived", "WatchReels", "Win".
  // What is asked of a pet off screen it does as soon as it is seen.
  void PlayAnimation(const std::string& animationId, bool loop);
  // The next thing that it likes to do by itself. One of the plain ones, when that is forced.
  void PlayIdleAnimation(bool forceDefaultAnimation);
  void ConfigureForLocation(const std::string& location);

  // A power-up has begun, or ended.
  void PlayPowerUpActivatedAnimation(PetPowerUpType powerUpType, bool active);
  // It has added so much to a reward.
  void PlayPowerUpContributeAnimation(PetPowerUpType powerUpType, std::int64_t contributionAmount,
                                      bool hasWinAnimationQueued);
  void PlayHeartParticleBurst();
  void SetVolume(float volume, float duration);

  // Empty when none plays.
  std::string CurrentAnimation() const;
  const std::string& PetId() const { return petId; }

  // What the player has bought for it. The newest item, if there is one, it takes up more often than the others.
  void AddUnlockedToyAnimationsToShuffles(const std::string& newlyPurchasedItemId,
                                          const std::vector<std::string>& toyAnimation);
  void AddUnlockedTrickAnimationsToShuffles(const std::string& newlyPurchasedItemId,
                                            const std::vector<std::string>& trickAnimation);
  bool ToyAnimationPlaying() const;

  // The bubble beside the pet, with a toy that it would like to have. Each minute it is another one.
  void DisableToyIconButton(bool disable);
  // Shows the same toy as the others that show this pet.
  void ForceSynchronizeToyIcon();
  Event<const std::string&> ToyIconClickedEvent;  // the toy

  // Returns what it takes the place of, or nothing.
  std::string ApplyCosmeticById(const std::string& cosmeticId);
  void RemoveCosmeticById(const std::string& id);
  std::vector<std::string> CurrentCosmetics() const { return {currentCosmetics.begin(), currentCosmetics.end()}; }

  // Items come as "PetToy|Ball": what the item is stands before the last "|".
  static std::string ItemIdWithoutKind(const std::string& id) { return id.substr(id.rfind('|') + 1); }

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  void AnimationCompleteHandler(TrackEntry& entry) override;
  void AnimationEventHandler(TrackEntry& entry, const ClipEvent& event) override;
  void AnimationStartHandler(TrackEntry& entry) override;

 private:
  // What the pet remembers wherever it is shown, for the whole run.
  struct StaticAnimationQueues {
    AnimationPool CelebrationAnimationQueue;
    AnimationPool SmallCelebrationAnimationQueue;
    int CurrentLoveAnimationIndex = 0;
    std::string LastShownToyIconId;
  };

  template <class T>
  struct Family {
    int count = 0;
    std::vector<std::string> ids;
    std::vector<T> animations;

    bool Has(const std::string& id) const {
      const size_t end = Size();
      return !id.empty() && std::find(ids.begin(), ids.begin() + end, id) != ids.begin() + end;
    }
    size_t Size() const { return std::min({static_cast<size_t>(std::max(count, 0)), ids.size(), animations.size()}); }
    std::vector<std::string> Ids() const { return {ids.begin(), ids.begin() + Size()}; }
    // Each in its turn, in the order of the list.
    std::string Next(int& index) const {
      if (Size() == 0) return {};
      index = (index + 1) % static_cast<int>(Size());
      return ids[index];
    }
  };
  // The store and the menus show how it looks before it is bought.
  struct PreviewAnimationPairing {
    Ref<Clip> CoreAnimation, PreviewAnimation;
    void Describe(Fields& fields) { fields(NAMED(CoreAnimation, PreviewAnimation)); }
  };

  static StaticAnimationQueues& Shared(const std::string& pet);
  StaticAnimationQueues& Shared() const { return Shared(petId); }

  void BuildAnimationTable();
  void Register(const Family<Ref<Clip>>& family);
  void Register(const Family<PreviewAnimationPairing>& family);
  Ref<Clip> FindAnimation(const std::string& id) const;
  std::string IdFor(const std::string& request);
  void PlayQueuedAnimation();
  void ApplyQueuedLocation();
  std::string DrawIdleAnimation();
  void ApplyScale(float scale);
  void PlayAdditionalAnimation(const std::string& state);
  bool Sleeps() const;

  bool OffersToys() const;
  void CheckAnimationStateAndUpdateToyIcon();
  void ShowToyIcon();
  void HideToyIcon();
  void RemoveToyIcon();
  void ToyIconHiddenHandler(Foundation::IVisualComponent&);
  void ToyIconButtonClickHandler(Foundation::IAnalyticButton&);
  void RestartToyIconRotation();
  Routine RotateToyIcon();

  const Skeleton::Attachment* FindCosmetic(const std::string& id) const;
  void ResolveConflicts();

  std::string petId;
  Ref<Clip> askForFoodAnimation, askForLoveAnimation, askForPowerUpAnimation, askForSpinAnimation, eatFoodAnimation,
      powerUpActivatedAnimation, powerUpContributeAnimation, powerUpExpiredAnimation, fallAsleepAnimation,
      sleepingAnimation, wakeUpAnimation;
  Family<Ref<Clip>> celebration, idle, love, watchReels, win;
  Family<PreviewAnimationPairing> toy, trick;

  Ref<Animator> additionalAnimations;                            // lights and numbers around the pet
  Ref<Animator> additionalAnimationsLocationAnimator;            // a state for each place where it may stand
  Ref<SceneObject> additionalAnimationsParticleSystemContainer;  // as large as the pet
  Ref<ParticleSystem> loveParticleSystem;
  Ref<Foundation::SpineAudioComponent> spineAudioComponent;
  Ref<SpineTransformScaler> spineTransformScaler;
  Ref<PlaceholderText> powerUpContributeExtraBingoBallsText, powerUpContributeExtraVIPExperience,
      powerUpContributeIncreasedTournamentPoints, powerUpContributeIncreasedWins;

  Ref<Foundation::AnimatedComponent> toyIcon;
  Ref<Foundation::AnalyticButton> toyIconButton;
  Ref<SceneObject> toyIconContainer;
  std::vector<Ref<SceneObject>> toyIcons;
  std::vector<std::string> toyIconIds;
  Ref<AttachmentConflictResolver> attachmentConflictResolver;

  std::map<std::string, Ref<Clip>> animationTable;
  bool hasStarted = false;
  std::string currentLocation;
  std::string queuedLocationValue;
  std::string queuedAnimationId;
  bool isLooping = false;
  AnimationPool idleAnimationQueue, idleNewlyPurchasedItemAnimationQueue, idleToyAnimationQueue,
      idleTrickAnimationQueue;
  int currentWatchReelsAnimationIndex = 0;
  int currentWinAnimationIndex = 0;

  AnimationPool unlockedToyIds;
  Ref<SceneObject> currentToyIcon;
  std::string currentInstancedToyIconId;
  std::string lastPlayedToyAnimationId;
  bool toyIconRotationPaused = false;
  bool useStaticLastShownToyIconId = false;
  RoutineHandle toyIconRotation;

  std::set<std::string> currentCosmetics;
};

}  // namespace Vorq::Casino

#pragma once

#include "DailyChallengesProgressPage.h"
#include "casino/popups/PopupComponent.h"

namespace Vorq::Casino {

// Praises the player for one more day in a row.
class DailyChallengesProgressStreakPage : public Component {
 public:
  void Describe(Fields& fields) override;
  virtual void SetStreak(int streakCount);
  Event<> OnStreak;

 protected:
  void OnCreated() override;

  int streak = 0;

 private:
  void StreakHandler(Foundation::IAnalyticButton&) { OnStreak(); }
  Ref<Foundation::AnalyticButton> streakButton;
  Ref<PlaceholderText> streakText;
};

class DailyChallengesProgressStreakIncreased final : public DailyChallengesProgressStreakPage {
 public:
  void Describe(Fields& fields) override;
  using DailyChallengesProgressStreakPage::SetStreak;
  void SetStreak(int streakCount, const std::string& message);

 private:
  Ref<PlaceholderText> streakMessageText;
};

class DailyChallengesProgressStreakOnFire final : public DailyChallengesProgressStreakPage {
 public:
  void Describe(Fields& fields) override;
  void SetStreak(int streakCount) override;

 private:
  Ref<SceneObject> streakOnFireContainer, streakStillOnFireContainer;
};

// The challenges of the day, and the additional ones. Its animator has a state for every situation, and the model knows
// which one comes next.
class DailyChallengesProgressPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override;
  Casino::PopupLayerComponentType PopupLayerComponentType() const override {
    return Casino::PopupLayerComponentType::DailyChallengesProgress;
  }

  void Init(const IDailyChallengesModel& model);
  void UpdateView(const IDailyChallengesModel& model);
  void PlayAnimation(DailyChallengeAnimationState state);
  // With the coins that the chest holds then, where that is new.
  void PlayCollectAnimation(DailyChallengeAnimationState state, int collected, std::optional<std::int64_t> coinAmount);
  void UpdateStreak(int streakCount, const std::string& streakIncreasedMessage,
                    DailyChallengeStreakLocation streakLocation);
  void ShowInfoPopup();
  void PlayBannerAnimation(const std::string& name);

  // It waits until the page can be seen.
  using PopupComponent::Show;
  void Show(bool autoHide) override;

  Rect CollectButtonBounds, SkipButtonBounds;  // of the buttons that were pressed last

  Event<const std::string& /*taskId*/> CollectChallengeReward;
  Event<> CollectSetReward, CompleteChallenges, IncreaseStreak, SetShowAnimationState, ShowClipLoaded,
      ShowInfoPopupEvent;
  Event<bool /*show*/> PlayAnimationEvent;
  Event<const std::string& /*gameId*/> PlayGame;
  Event<const ProductData&> SkipChallenge;
  Event<DailyChallengeVisitLocation> VisitLocation;

 protected:
  void OnCreated() override;
  void AnimationComplete() override;
  void PlayAnimation(Animation animation) override { PlayAnimationEvent(animation == Animation::Show); }
  void OnShowClipLoaded(int clipIdentifier, bool loaded) override;

 private:
  enum class Kind { Show, Hide };
  void Play(const std::string& name, Kind kind);
  Routine ShowLater(bool autoHide);
  Routine AwaitBanner(std::string name);
  void ComeBack();
  // Called by the clips.
  void IncrementStreak();
  void TriggerPlayBanner();
  void ResetHandler(Foundation::IAnalyticButton&);
  void InfoHandler(Foundation::IAnalyticButton&) { ShowInfoPopupEvent(); }
  void StreakIncreasedHandler() { IncreaseStreak(); }
  void StreakOnFireHandler() { Play("StreakOnFire_CelebrationHide", Kind::Hide); }

  Ref<DailyChallengeStreak> cornerStreak;
  Ref<DailyChallengesProgressPage> defaultChallenges, extraChallenges;
  Ref<Foundation::AnalyticButton> infoButton, resetChallengesButton;
  Ref<PopupComponent> infoPopup;
  Ref<DailyChallengesProgressStreakIncreased> streakIncreased;
  Ref<DailyChallengesProgressStreakOnFire> streakOnFire;
  Ref<Animator> bannerAnimator;

  Ref<DailyChallengesProgressPage> currentPage;
  bool forceSwitchPage = false;
  std::optional<DailyChallengeAnimationState> lastAnimationState;
  std::string lastShowAnimation, shownState, hiddenState;  // the last ones to show and to hide
  int totalChallengesCompleted = 0, tempIncreasedStreak = 0;
  std::string playBannerAnimationOnShow;
  bool canPlayBanner = false;
  RoutineHandle delayedShow, bannerWait;
};

}  // namespace Vorq::Casino

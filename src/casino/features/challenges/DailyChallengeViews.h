#pragma once

#include "casino/model/features/IDailyChallengesModel.h"
#include "casino/texts/CountdownClock.h"
#include "engine/ui/Image.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/texts/TallyMeter.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

// What a page of challenges is made of.
namespace Vorq::Casino {

// One challenge: what there is to do, how far the player is, and a button that takes him there.
class DailyChallengeItem final : public Component {
 public:
  void Describe(Fields& fields) override;

  void Init(const DailyChallenge& challenge, int index);
  void UpdateView(const DailyChallenge& challenge);
  // Collected, ready to be collected, or under way.
  void PlayStatus();
  void EnableCollectButton(bool enable);

  bool HasSkipButton() const { return bool(skipButton); }
  const std::string& DailyChallengeId() const { return dailyChallenge.DailyChallengeId; }
  Rect CollectButtonBounds() const { return collectButton->Owner().EnsureRect().WorldRect(); }
  Rect SkipButtonBounds() const { return skipButton->Owner().EnsureRect().WorldRect(); }

  Event<const std::string& /*taskId*/, DailyChallengeItem&> OnCollect;
  Event<> OnInitialized;
  Event<const std::string& /*gameId*/> OnPlayGame;
  Event<DailyChallengeVisitLocation> OnVisitLocation;
  Event<const ProductData&, DailyChallengeItem&> SkipChallenge;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override { OnInitialized(); }

 private:
  using Button = Foundation::IAnalyticButton;
  void ShowIcon();
  void OnAdAvailabilityChanged();
  void CollectHandler(Button&);
  void PlayHandler(Button&);
  void VisitHandler(Button&);
  void SkipHandler(Button&);
  void WatchAdHandler(Button&);

  Ref<Engine::Animator> animator;
  Ref<Foundation::AnalyticButton> collectButton, playButton, visitButton, skipButton, watchAdButton;
  Ref<PlaceholderNumberText> coinAmountText;
  Ref<Foundation::TextFieldWrapper> descriptionText, progressText;
  Ref<SceneObject> iconContainer, playButtonContainer, playButtonLoader, visitButtonContainer, visitButtonLoader,
      watchAdContainer;
  Ref<PlaceholderText> skipAmountText;
  Ref<Image> progressBar;

  DailyChallenge dailyChallenge;
  int dailyChallengeIndex = 0;
  DailyChallengeStatus dailyChallengeStatus = DailyChallengeStatus::InProgress;
  std::optional<DailyChallengeStatus> shownStatus;
  Ref<SceneObject> icon;
  bool initialized = false;
};

// The days in a row on which the player has done all challenges, and what they are good for.
class DailyChallengeStreak final : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetData(const IDailyChallengesModel& model);
  void SetLocation(DailyChallengeStreakLocation newLocation);
  void ShowTooltip();

 protected:
  void OnCreated() override;

 private:
  using Tooltip = Ref<Foundation::AnimatedComponent>;
  void InfoHandler(Foundation::IAnalyticButton&);

  Ref<Foundation::AnalyticButton> infoButton;
  DailyChallengeStreakLocation location = {};
  Ref<PlaceholderText> streakCountText;
  std::vector<Ref<PlaceholderText>> tooltipText;
  Ref<SceneObject> streakDefaultContainer, streakDefaultDefaultContainer, streakDefaultSecuredContainer,
      streakOnFireContainer, streakOnFireDefaultContainer, streakOnFireSecuredContainer;
  std::array<Tooltip, 9> tooltips;
  Tooltip currentTooltip;
  DailyChallengeSet set;
};

// Fills while challenges are collected, and holds the coins of the whole set.
class DailyChallengesProgressChest final : public Component {
 public:
  void Describe(Fields& fields) override;
  void PlayChestAnimation(const std::string& stateName);
  void SetBalance(std::int64_t coinAmount);
  void SetCollected(int challenges, int ofAll);
  void SetExpirationTime(std::int64_t expiryTime);

 protected:
  void OnEnabled() override { ShowCollected(); }

 private:
  void ShowCollected() { PlayChestAnimation("Chest_" + std::to_string(collected)); }
  void ShowHint(bool show);

  int collected = 0;
  std::vector<Ref<SceneObject>> stars, wonStars;  // one for each challenge, as far as there are some
  Ref<SceneObject> hint;                          // in place of the coins, until the player has earned them
  Ref<Animator> chestAnimator;
  Ref<Casino::CountdownClock> countdownClock;
  Ref<Casino::TallyMeter> tallyMeter;
};

// Says that all is done, or that the time is up.
class DailyChallengesProgressCompleteMessage final : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetExpirationTime(std::int64_t expiryTime);
  void ShowCompleteMessage(bool collected);
  void EnableOkButton(bool enable) { isOkEnabled = enable; }
  Event<> OnOk;

 protected:
  void OnCreated() override;

 private:
  void OkHandler(Foundation::IAnalyticButton&);
  Ref<Casino::CountdownClock> countdownClock;
  Ref<SceneObject> completedMessage, notFinishedMessage;
  Ref<Foundation::AnalyticButton> okButton;
  bool isOkEnabled = true;
};

}  // namespace Vorq::Casino

#pragma once

#include "casino/model/features/IPetModel.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/BaseProgressBar.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

// What can be read off a pet. Each is a button, too.
namespace Vorq::Casino {

// How much food or love a pet has left. It grows less before the player's eyes.
class PetResourceMeter : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  void SetData(const PetData& petData, const PetResourceData& petResourceData);
  void SetData(const PetResourceData& petResourceData);
  // So much at one time, and nothing at another. Times are the server's, in milliseconds.
  void UpdateProgressBarDepletionValues(float startingPercent, std::int64_t startTime, std::int64_t expirationTime);
  virtual void UpdateResourceCount(int count);            // in store
  virtual float CalculateCurrentMeterPercentage() const;  // from 0 to 1

  Ref<Foundation::SelfClosingAnimatedComponent> Tooltip;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  void PlayState(const char* state);
  void ShowProgress();  // at once, and then as it grows less

  Ref<Casino::CountdownClock> countdownClock;
  Ref<SceneObject> resourceCountTransform;
  bool PausedState = false;  // nothing is used up

 private:
  Routine DepleteResourceMeter(float delay);
  void ShowIcon(bool isDepleted);

  Ref<BaseProgressBar> progressBar;
  Ref<SceneObject> meterActiveIcon, meterDepletedIcon;
  Ref<Foundation::TextFieldWrapper> resourceCountTextField;
  Ref<Animator> stateAnimator;

  float startingPercentage = 0;
  std::int64_t depletionStartTime = 0, depletionExpirationTime = 0;
  bool petAsleep = false;
  std::string StateAnimationToPlayOnEnable;
  RoutineHandle depletion;
};

// How long a power-up still runs. When it rests, a tap tells why.
class PetPowerUpResourceMeter final : public PetResourceMeter {
 public:
  void Describe(Fields& fields) override;

  using PetResourceMeter::SetData;
  void SetData(const std::optional<PetPowerUpData>& powerUp);
  void UpdateResourceCount(int count) override;
  float CalculateCurrentMeterPercentage() const override;

  // Or takes it away again. False when there is nothing to tell.
  bool ShowPausedPowerUpTooltip();
  bool TooltipShowing() const;
  Event<> PausedTooltipHiddenEvent;

 protected:
  void OnEnabled() override;
  void OnInputClick() override;

 private:
  using Tooltips = std::vector<Ref<Foundation::AnimatedComponent>>;
  Tooltips StateTooltips() const;
  Ref<Foundation::AnimatedComponent> TooltipFor(const PetPowerUpData& powerUp) const;
  void TooltipHiddenHandler(Foundation::IVisualComponent& tooltip);
  void PlayIcon();

  Ref<SceneObject> iconContainer, activeStateTransform, activeGlowStateTransform, inactiveStateTransform;
  Ref<Foundation::AnimatedComponent> bingoPausedTooltip, bingoLowBetTooltip, bingoMaxBallsTooltip,
      increasedPlayerExperiencePausedTooltip, increasedVipExperiencePausedTooltip, increasedWinsPausedTooltip,
      tournamentPausedTooltip, tournamentIntermissionTooltip;
  std::optional<PetPowerUpData> currentPowerUpData;
};

// What a pet has learnt and not yet spent on its power-ups.
class PetExperienceMeter final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;
  void SetData(const PetData& petData) { SetData(petData.CurrentPowerUpExperience); }
  void SetData(std::int64_t petExperience);
  RectTransform& IconBounds() const;  // where experience flies to

 private:
  Ref<SceneObject> iconBounds;
  Ref<Foundation::TextFieldWrapper> petExperienceText;
};

// The level of a pet or of a power-up, and the way to the next.
class PetProgressBar final : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  void SetData(const PetData& petData, float duration = 0);
  void SetData(const PetPowerUpData& powerUp, float duration);

 protected:
  void OnDisabled() override;

 private:
  void Show(int level, float percent, float duration, const char* gap);
  Routine AnimateBarProgress(float percent, float duration, bool forceFillBar);
  Routine Fill(float from, float to, float duration);
  void ShowLevel(const char* gap);

  Ref<Foundation::TextFieldWrapper> levelText;
  Ref<Image> progressBar;
  Ref<SceneObject> maxLevelBar;
  std::string levelPrefix = "L";
  Ref<Animator> levelBarAnimator;

  int currentLevel = 0;
  int maxLevel = -1;  // a pet has none
  float target = 0;
  RoutineHandle filling;
};

}  // namespace Vorq::Casino

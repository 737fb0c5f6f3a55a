#pragma once

#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/views/ReversableAnimatedComponent.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Cabinet {

// Says what the next bet up costs and when it unlocks, and how the lines of the open machine pay.
class NextBetUnlockTooltip : public Foundation::SelfClosingAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  bool HasNextBetUnlock() const { return hasNextBetUnlock; }
  // Whether it comes by itself when a machine opens, to tell how the lines pay.
  bool HasPayline() const { return showPayline; }
  // Whether it can tell it at all.
  bool KnowsLines() const { return numLinesText && !numLinesText->text.empty(); }

  struct NextBet {
    int level;
    std::int64_t totalWager;
    bool isHighLimit;
  };
  void SetNextBetUnlock(const std::optional<NextBet>& next);
  // In the description "%DT%" stands for the coins on each line, and "%DT2%" for what a bonus bet adds.
  void SetDescription(const std::string& description, const std::string& bonusBet);
  void UpdateDescription(std::int64_t perLine, bool isBonusBet);
  void SetHeader(const std::string& text);

  Ref<Label> nextBetStop, nextBetStopCoinAmount, numLinesText, perLineText;

 private:
  Ref<SceneObject> nextBetStopContainer, highLimitContainer;
  std::string initialNextBetStopCoinAmountText;  // "%DT1%" coins at level "%DT2%"
  std::string initialDescriptionText;
  bool showPayline = false;
  bool hasNextBetUnlock = false;
  std::string descriptionText, bonusBetText;
};

// Greets the player at the highest bet.
class MaxBetTooltip : public Foundation::SelfClosingAnimatedComponent {
 public:
  void Describe(Fields& fields) override;
  void SetMaxBet(std::int64_t bet);

  Ref<Label> descriptionText, coinAmountText;

 private:
  std::string initialBetAmountText;
};

// Tells the player that the new bet takes part in a feature of the casino, or no longer does.
class DashNotification : public Foundation::ReversableAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  // What has changed with the bet; nothing where nothing has.
  struct Qualification {
    std::optional<bool> bingo;
    std::optional<bool> bestCardChance;  // otherwise a higher bet would give a better one
    std::optional<bool> progressive;
  };
  // Without any news the last ones stay for their time.
  void ShowQualification(const Qualification& qualification);
  void SetMinimumBet(std::int64_t minimumBet);

 private:
  Ref<SceneObject> bingoBetQualifiedToast, bingoBetNotQualifiedToast, cardPackBestChanceToast, cardPackBetUpToast,
      progressiveQualifiedToast, progressiveNotQualifiedToast;
  Ref<Casino::PlaceholderNumberText> coinAmountText;
};

// Says from which bet on a jackpot can be won.
class JackpotMinimumBetToast : public Foundation::ReversableAnimatedComponent {
 public:
  void Describe(Fields& fields) override;
  void SetMinimumBet(std::int64_t minimumBet);

 private:
  Ref<Casino::PlaceholderText> coinAmountText;
};

// An optional module on the dash, with a tooltip that explains it.
class SuperBet : public Component {
 public:
  void Describe(Fields& fields) override;

  void Show();
  void Hide(bool hideImmediate);
  // Whether its button opens the tooltip.
  void Enable();
  void Disable();

 protected:
  void OnCreated() override { Enable(); }

 private:
  void TooltipButtonClickHandler(Foundation::IAnalyticButton& button);

  Ref<Foundation::AnimatedComponent> module;
  Ref<Foundation::SelfClosingAnimatedComponent> tooltip;
  Ref<Foundation::AnalyticButton> tooltipButton;
};

}  // namespace Vorq::Cabinet

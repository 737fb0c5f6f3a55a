#pragma once

#include "casino/model/player/PlayerTypes.h"
#include "foundation/texts/TextFieldWrapper.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// Coins and VIP experience, which nearly every level brings.
class LevelUpReward : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetData(const LevelUpRewards& rewards);

 private:
  Ref<Foundation::TextFieldWrapper> coinText, vipText;
  std::string initialCoin = "%DT%", initialVip = "%DT%";
};

// A higher wager.
class LevelUpMaxBetIncrease : public Component {
 public:
  void Describe(Fields& fields) override;
  void SetData(const LevelUpRewards& rewards);

 private:
  Ref<Foundation::TextFieldWrapper> maxBetAmountText;
  Ref<SceneObject> highLimitContainer;
  std::string initialMaxBetAmount = "%DT%";
};

// A game that opens. Its picture is fetched when it is not there yet.
class LevelUpNewSlotUnlocked : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(gameContainer)); }
  void SetData(const SlotUnlockReward& reward);

 private:
  Ref<SceneObject> gameContainer;
};

// Drops down from the level: how far it is to the next one, and what that brings.
class LevelUpRewardsDropdown : public Foundation::SelfClosingAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetNextLevel(int level);
  void SetPercentage(float share);  // from 0 to 1
  void SetData(const LevelUpRewards& rewards);

 private:
  void ShowPercentToLevel();
  template <class Row>
  Ref<Row> AddRow(const Ref<Row>& rowTemplate);

  Ref<SceneObject> menuContainer;
  Ref<LevelUpReward> rewardTemplate;
  Ref<LevelUpMaxBetIncrease> maxBetIncreaseTemplate;
  Ref<LevelUpNewSlotUnlocked> slotUnlockedTemplate;
  Ref<Foundation::TextFieldWrapper> percentToLevelText;
  std::string initialPercentToLevel;  // "{0} TO LEVEL {1}"

  std::optional<int> nextLevel;
  std::optional<float> percentage;
  std::vector<Ref<SceneObject>> rows;
};

}  // namespace Vorq::Casino

/*
 * Fills the dropdown with a line about progress and a list of rows for the next level's rewards.
 * The rows are copies of templates, made anew with each SetData, and each fills itself from the
 * rewards it is given. Level and percentage arrive separately and in either order, so the progress
 * line waits until both are known.
 */
#include "LevelUpRewardsDropdown.h"

#include "casino/icons/BundledPicture.h"
#include "casino/texts/FilledText.h"
#include "engine/scenes/Switch.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

using Integration::CoinUtils;

static const Registered<LevelUpReward> registeredLevelUpReward;
static const Registered<LevelUpMaxBetIncrease> registeredLevelUpMaxBetIncrease;
static const Registered<LevelUpNewSlotUnlocked> registeredLevelUpNewSlotUnlocked;
static const Registered<LevelUpRewardsDropdown> registeredLevelUpRewardsDropdown;

void LevelUpReward::Describe(Fields& fields) {
  fields("CoinText, VipText", coinText, vipText);
  fields(NAMED(initialCoin, initialVip));
}

void LevelUpReward::SetData(const LevelUpRewards& rewards) {
  Write(coinText, initialCoin, CoinUtils::ConvertNumberToCoinString(rewards.CoinsAwarded));
  Write(vipText, initialVip, std::to_string(rewards.VipExperienceAwarded));
  // An award of 0 hides its text, and a later one above 0 brings it back.
  Switch(coinText, rewards.CoinsAwarded > 0);
  Switch(vipText, rewards.VipExperienceAwarded > 0);
}

void LevelUpMaxBetIncrease::Describe(Fields& fields) {
  fields("MaxBetAmountText, HighLimitContainer", maxBetAmountText, highLimitContainer);
  fields(NAMED(initialMaxBetAmount));
}

void LevelUpMaxBetIncrease::SetData(const LevelUpRewards& rewards) {
  Write(maxBetAmountText, initialMaxBetAmount,
        CoinUtils::ConvertNumberToCoinString(rewards.NewBetStopUnlocked.value_or(0)));
  // Switched both ways, so that the mark follows the rewards given last.
  if (highLimitContainer) highLimitContainer->SetActive(rewards.NewBetStopUnlockedIsHighLimit);
}

void LevelUpNewSlotUnlocked::SetData(const SlotUnlockReward& reward) {
  if (gameContainer) BundledPicture::Show(*gameContainer, reward.AssetData);
}

void LevelUpRewardsDropdown::Describe(Fields& fields) {
  SelfClosingAnimatedComponent::Describe(fields);
  fields("MenuContainer, MaxBetIncreaseTemplate, SlotUnlockedTemplate, RewardTemplate, PercentToLevelText",
         menuContainer, maxBetIncreaseTemplate, slotUnlockedTemplate, rewardTemplate, percentToLevelText);
  fields(NAMED(initialPercentToLevel));
}

void LevelUpRewardsDropdown::SetNextLevel(int level) {
  nextLevel = level;
  ShowPercentToLevel();
}

void LevelUpRewardsDropdown::SetPercentage(float share) {
  percentage = share;
  ShowPercentToLevel();
}

// Never full before the level is there.
void LevelUpRewardsDropdown::ShowPercentToLevel() {
  // Both setters end here; whichever comes first leaves the text as it was.
  if (!nextLevel || !percentage || !percentToLevelText) return;
  // Rounded down: a share of 0.996 gives 99, where rounding to the nearest would say 100. With
  // next level 8 the pattern from the header then reads "99% TO LEVEL 8".
  const int percent = static_cast<int>(std::floor(*percentage * 100));
  percentToLevelText->SetText(Format(initialPercentToLevel, std::to_string(percent) + "%", *nextLevel));
}

template <class Row>
Ref<Row> LevelUpRewardsDropdown::AddRow(const Ref<Row>& rowTemplate) {
  // Content without this template or the container gets no such row, and the caller receives an
  // empty reference.
  if (!rowTemplate || !menuContainer) return {};
  SceneObject& row = rowTemplate->Owner().Copy(*menuContainer);
  row.SetActive(true);
  // Noted before the component is looked up, so that the next SetData removes the copy in any
  // case.
  rows.emplace_back(&row);
  return row.Get<Row>();
}

void LevelUpRewardsDropdown::SetData(const LevelUpRewards& rewards) {
  // The exchange empties the list first, so AddRow below collects only new rows.
  for (const Ref<SceneObject>& row : std::exchange(rows, {})) {
    if (!row) continue;
    row->SetActive(false);  // the new ones take its place at once
    row->Destroy();
  }
  if (const auto row = AddRow(rewardTemplate)) row->SetData(rewards);
  // Without a new bet stop there is no row, so the 0 that LevelUpMaxBetIncrease falls back on is
  // not shown from here.
  if (rewards.NewBetStopUnlocked) {
    if (const auto row = AddRow(maxBetIncreaseTemplate)) row->SetData(rewards);
  }
  for (const SlotUnlockReward& slot : rewards.SlotUnlocks) {
    if (const auto row = AddRow(slotUnlockedTemplate)) row->SetData(slot);
  }
}

}  // namespace Vorq::Casino

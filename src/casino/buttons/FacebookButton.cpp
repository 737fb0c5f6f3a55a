#include "FacebookButton.h"

#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

static const Registered<FacebookButton> registeredFacebookButton;

void FacebookButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields("ConnectButton, RewardButton", connectButton, rewardButton);
}

void FacebookButton::SetCoinAmount(std::int64_t coins) {
  if (rewardButton) rewardButton->SetText(Integration::CoinUtils::ConvertNumberToCoinString(coins));
}

void FacebookButton::SetState(bool alreadyMerged) {
  const Ref<SceneObject> reward = rewardButton ? &rewardButton->Owner() : nullptr;
  if (connectButton) connectButton->SetActive(alreadyMerged);
  if (reward) reward->SetActive(!alreadyMerged);
  const Ref<SceneObject> shown = alreadyMerged ? connectButton : reward;
  clickAnalytic = shown ? shown->Get<Integration::ClickAnalytic>() : nullptr;
}

void FacebookButton::OnInputClick() {
  if (clickAnalytic && EnabledState()) clickAnalytic->Send();
  AnalyticButton::OnInputClick();
}

}  // namespace Vorq::Casino

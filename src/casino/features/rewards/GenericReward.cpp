#include "GenericReward.h"

#include "casino/events/server/MessageEvents.h"
#include "casino/icons/BundledPicture.h"
#include "foundation/formats/CoinUtils.h"
#include "foundation/formats/NumberAbbreviationUtility.h"
#include "integration/INetworkManager.h"
#include "network/requests/rewards/CollectRewardRequest.h"
#include "platform/device/Device.h"

namespace Vorq::Casino {

using enum ProductDeliverableType;
using Integration::INetworkManager;

// One reward

static const Registered<GenericReward> registeredGenericReward;

void GenericReward::Describe(Fields& fields) { fields("SelectButton, Highlight", selectButton, highlight); }

void GenericReward::OnCreated() {
  if (selectButton) selectButton->ClickEvent.Add(this, &GenericReward::SelectHandler);
}

float GenericReward::Select() {
  if (!highlight) return 0;
  const float time = highlight->CurrentState().normalizedTime;
  highlight->Play("Selected");
  return time;
}

void GenericReward::Deselect(float normalizedTime) {
  if (highlight) highlight->Play("Idle", normalizedTime);
}

void GenericReward::Disable() {
  if (selectButton) selectButton->Disable();
}

// So many of them. What stands before or behind a number are the letters with which a template draws its pictures.
class TextGenericReward final : public GenericReward {
 public:
  void Describe(Fields& fields) override {
    GenericReward::Describe(fields);
    fields("Reward, AbbreviateAmount", text, abbreviateAmount);
  }

  void SetReward(const ProductDeliverableData& reward) override {
    const std::string amount = std::to_string(reward.Value);
    const bool isForPets = reward.Type >= PetCosmetic && reward.Type <= PetTrick;
    const bool isCounted = !isForPets && reward.Type != GameUnlock && reward.Type != ProductDeliverableType::VipLevel;
    if (!text || !isCounted) return;  // the template says it
    if (reward.Type == BingoBalls) return text->SetText("B" + amount);
    if (reward.Type == BingoPowerUpBalls) return text->SetText("P" + amount);
    if (reward.Type == PlayerLevel) return text->SetText(amount + (reward.Value > 1 ? "S" : "L"));
    text->SetText(abbreviateAmount
                      ? Integration::NumberAbbreviationUtility::GetAbbreviatedNumber(reward.Value, 999, true, "0.###")
                      : Integration::CoinUtils::ConvertNumberToCoinString(reward.Value));
  }

 private:
  Ref<PlaceholderText> text;
  bool abbreviateAmount = false;
};
static const Registered<TextGenericReward> registeredTextGenericReward;

// A tier of the VIP programme, from 1 on.
class VipGenericReward final : public GenericReward {
 public:
  void Describe(Fields& fields) override {
    GenericReward::Describe(fields);
    fields("Reward", text);
  }
  void SetReward(const ProductDeliverableData& reward) override {
    const auto level = FromServerText(reward.Id, Casino::VipLevel::Bronze);
    if (text) text->SetText(std::to_string(static_cast<int>(level) + 1));
  }

 private:
  Ref<PlaceholderText> text;
};
static const Registered<VipGenericReward> registeredVipGenericReward;

// A game, by its picture.
class NextGameUnlockGenericReward final : public GenericReward {
 public:
  void Describe(Fields& fields) override {
    GenericReward::Describe(fields);
    fields("Container", container);
  }
  void SetReward(const ProductDeliverableData& reward) override {
    if (container) BundledPicture::Show(*container, Integration::AssetData::FromId(reward.Id));
  }

 private:
  Ref<SceneObject> container;
};
static const Registered<NextGameUnlockGenericReward> registeredNextGameUnlockGenericReward;

// The popup

static const Registered<GenericRewardPopup> registeredGenericRewardPopup;

void GenericRewardPopup::Describe(Fields& fields) {
  PopupCTAComponent::Describe(fields);
  fields("ButtonText, MessageText, RewardComponents, RewardTypes, DefaultReward", buttonText, messageText,
         rewardComponents, rewardTypes, defaultReward);
}

void GenericRewardPopup::OnCreated() {
  PopupCTAComponent::OnCreated();
  ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &GenericRewardPopup::NetworkDataReceivedHandler);
  if (defaultReward) defaultReward->Select();
}

GenericReward* GenericRewardPopup::ViewOf(ProductDeliverableType type) const {
  for (size_t i = 0; i < std::min(rewardTypes.size(), rewardComponents.size()); ++i) {
    if (ProductDeliverableTypes::ConvertTypeStringToEnum(rewardTypes[i]) == type) return rewardComponents[i].Get();
  }
  return nullptr;
}

void GenericRewardPopup::SetData(const Counted<IEventData>& eventData) {
  const auto message = eventData.As<TriggerUserMessageEvent>();
  if (!message) return;
  actionType = message->ActionType;
  actionUrl = message->ActionUrl;
  rewardIds = message->RewardIds;
  if (closeButton) closeButton->SetActive(!message->PreventClose);
  for (const ProductDeliverableData& reward : message->Rewards) ShowReward(reward);
  if (buttonText && !message->ButtonText.empty()) buttonText->SetText(message->ButtonText);
  if (messageText) messageText->SetText(message->CustomMessageText);
  if (defaultReward) defaultReward->Select();
}

// In the order in which the server names them.
void GenericRewardPopup::ShowReward(const ProductDeliverableData& reward) {
  rewards.push_back(reward.Type);
  if (reward.Type == ProductDeliverableType::Coins) SetCoinAwardAmount(reward.Value);
  GenericReward* const view = ViewOf(reward.Type);
  if (!view) return;
  view->Owner().SetActive(true);
  if (SceneObject* const parent = view->Owner().Parent()) {
    view->Owner().SetSiblingIndex(static_cast<int>(parent->Children().size()) - 1);
  }
  view->RewardType = reward.Type;
  view->SetReward(reward);
  if (!defaultReward) defaultReward = view;
}

void GenericRewardPopup::OpenActionUrl() const { Platform::Device::OpenLink(actionUrl); }

void GenericRewardPopup::CTAClickHandler(Foundation::IAnalyticButton& button) {
  if (rewards.empty()) return actionUrl.empty() ? PopupCTAComponent::CTAClickHandler(button) : OpenActionUrl();
  button.Disable();
  rewardsToProcess = static_cast<int>(rewardIds.empty() ? rewards.size() : rewardIds.size());
  for (const std::string& id : rewardIds) INetworkManager::Send(Integration::CollectRewardRequest(id));
  if (!rewardIds.empty()) return;
  for (const ProductDeliverableType type : rewards) {
    INetworkManager::Send(Integration::CollectRewardRequest(actionType, type, std::nullopt));
  }
}

// The server answers each request. With the last answer the click is done.
void GenericRewardPopup::NetworkDataReceivedHandler(const INetworkData& message) {
  const bool isAnswer = rewardsToProcess > 0 && TextOf(message["command"]) == ServerCommands::CollectReward;
  if (!isAnswer || --rewardsToProcess > 0) return;
  showRewards = true;
  PopupCTAComponent::CTAClickHandler(*CTAButton);
}

}  // namespace Vorq::Casino

#pragma once

#include <set>

#include "casino/features/Feature.h"

namespace Vorq::Casino {

// One of the things that a message brings. Where the player has to choose, the chosen one stands out.
class GenericReward : public Component {
 public:
  void Describe(Fields& fields) override;

  // What it is, and how much or which one.
  virtual void SetReward(const ProductDeliverableData& reward) {}

  // How far the highlight is, so that the others may go on in step with it.
  float Select();
  void Deselect(float normalizedTime);
  void Disable();

  ProductDeliverableType RewardType = ProductDeliverableType::Unknown;
  Event<GenericReward&, float /*normalizedTime*/> RewardSelectedEvent;  // by the player

 protected:
  void OnCreated() override;

 private:
  void SelectHandler(Foundation::IAnalyticButton&) { RewardSelectedEvent(*this, Select()); }

  Ref<Foundation::AnalyticButton> selectButton;
  Ref<Animator> highlight;
};

// Words from the casino, maybe with something to collect. It is the player's when he presses the button.
class GenericRewardPopup : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override;
  void SetData(const Counted<IEventData>& eventData) override;

  bool ShowRewards() const { return showRewards; }  // all of it is collected

 protected:
  void OnCreated() override;
  void CTAClickHandler(Foundation::IAnalyticButton& button) override;
  void OpenActionUrl() const;

  std::vector<Ref<GenericReward>> rewardComponents;
  Ref<GenericReward> defaultReward;  // which stands out at first

 private:
  GenericReward* ViewOf(ProductDeliverableType type) const;
  void ShowReward(const ProductDeliverableData& reward);
  void NetworkDataReceivedHandler(const INetworkData& message);

  Ref<Foundation::TextFieldWrapper> buttonText, messageText;
  std::vector<std::string> rewardTypes;  // of the rewardComponents, by the server's names

  RewardedActionType actionType = RewardedActionType::Generic;
  std::string actionUrl;
  std::vector<ProductDeliverableType> rewards;
  std::set<std::string> rewardIds;
  int rewardsToProcess = 0;  // that the server has not answered yet
  bool showRewards = false;
};

}  // namespace Vorq::Casino

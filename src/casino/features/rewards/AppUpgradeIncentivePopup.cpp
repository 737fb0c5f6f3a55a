#include "GenericReward.h"
#include "base/AppSettings.h"
#include "base/commands/rewards/Presents.h"
#include "casino/events/server/MessageEvents.h"
#include "platform/net/HttpRequest.h"

namespace Vorq::Casino {

// Outlasts the popup from which it was sent. Nobody waits for the answer.
class SentRequest final : public Component {
 public:
  void Send(std::unique_ptr<Platform::HttpRequest> request) {
    sent = std::move(request);
    sent->Send();
  }

 protected:
  void Update() override {
    if (sent && sent->Response().isDone) Owner().Destroy();
  }

 private:
  std::unique_ptr<Platform::HttpRequest> sent;
};

// Asks the player to get the new version of the app, and lets him choose what he gets for it.
class AppUpgradeIncentivePopup final : public GenericRewardPopup {
 public:
  void Describe(Fields& fields) override {
    GenericRewardPopup::Describe(fields);
    fields(NAMED(userAlreadyUpgradedContainer, userNotUpgradedContainer));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    GenericRewardPopup::SetData(eventData);
    if (!selectedReward) selectedReward = defaultReward;
    const auto message = eventData.As<TriggerUserMessageEvent>();
    isEligible = message && message->EligibleForReward;
    if (!message) return;
    if (userAlreadyUpgradedContainer) userAlreadyUpgradedContainer->SetActive(!isEligible);
    if (userNotUpgradedContainer) userNotUpgradedContainer->SetActive(isEligible);
  }

 protected:
  void OnCreated() override {
    GenericRewardPopup::OnCreated();
    for (const auto& reward : rewardComponents) {
      reward->RewardSelectedEvent.Add(this, &AppUpgradeIncentivePopup::RewardComponentSelectedHandler);
    }
  }
  void CTAClickHandler(Foundation::IAnalyticButton&) override {
    SendSelection();
    OpenActionUrl();
  }
  void CloseClickHandler(Foundation::IAnalyticButton& button) override {
    SendSelection();
    GenericRewardPopup::CloseClickHandler(button);
  }

 private:
  void RewardComponentSelectedHandler(GenericReward& reward, float normalizedTime) {
    selectedReward = &reward;
    for (const auto& other : rewardComponents) {
      if (other != selectedReward) other->Deselect(normalizedTime);
    }
  }

  // The new version will find it with the player. There is no connection to the game server yet.
  void SendSelection() {
    if (!selectedReward || !isEligible) return;
    auto selection =
        Platform::HttpRequest::Make(Integration::AppSettings::deployment.RestUrl + ServerCommands::UpgradeIncentive);
    selection->post = Platform::HttpRequest::Form(
        {{"accountId", ICasinoModel::Instance()->PlayerModel()->AccountId()},
         {"prizeType",
          ProductDeliverableTypes::ConvertProductDeliverableTypeEnumToString(selectedReward->RewardType)}});
    Owner().Parent()->AddChild("SentRequest").Add<SentRequest>().Send(std::move(selection));
  }

  Ref<SceneObject> userAlreadyUpgradedContainer, userNotUpgradedContainer;
  Ref<GenericReward> selectedReward;
  bool isEligible = false;
};
static const Registered<AppUpgradeIncentivePopup> registeredAppUpgradeIncentivePopup;

}  // namespace Vorq::Casino

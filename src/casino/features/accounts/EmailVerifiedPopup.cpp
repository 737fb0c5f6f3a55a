#include "base/commands/players/Account.h"
#include "casino/features/Feature.h"
#include "casino/views/Switch.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

// What has come of it, and the coins for it.
class EmailVerifiedEvent final : public ServerEventData {
 public:
  enum class VerificationResult { Verified, AlreadyVerified, AccountNotFound, MalformedData, VerifiedOtherAccount };

  EmailVerifiedEvent()
      : ServerEventData(ServerCommands::EmailVerified, EventPriority::EmailVerified, Repeat::IsAbsorbed) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetView("casino_mobile/Popup_Reward_EmailVerification");
    TakeValue(data["coinReward"], totalCoinsAwarded);
    Result = Integration::FromServerText(TextOf(data["type"]), Result);
  }

  VerificationResult Result = VerificationResult::Verified;
};
static const ServerEvent<EmailVerifiedEvent> emailVerified(ServerCommands::EmailVerified);

// The player has followed the link in his mail.
class EmailVerifiedPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(alreadyVerified, error, verified, verifiedOtherAccount));
    fields(NAMED(collectButton, dismissButton, coinsText, noRewardContainer, rewardContainer));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto event = eventData.As<EmailVerifiedEvent>();
    if (!event) return;
    using enum EmailVerifiedEvent::VerificationResult;
    const auto result = event->Result;
    Switch(verified, result == Verified);
    Switch(alreadyVerified, result == AlreadyVerified);
    Switch(verifiedOtherAccount, result == VerifiedOtherAccount);
    Switch(error, result == AccountNotFound || result == MalformedData);
    if (result != Verified) return;
    const std::int64_t coins = event->TotalCoinsAwarded();
    if (coinsText)
      coinsText->text = "<sprite name=\"Coin\">" + Integration::CoinUtils::ConvertNumberToCoinString(coins);
    Switch(noRewardContainer, coins < 1);
    Switch(rewardContainer, coins > 0);
  }

 protected:
  // The coins are the player's already, so there is nothing to collect.
  void OnCreated() override {
    if (dismissButton) CTAButton = dismissButton;
    PopupCTAComponent::OnCreated();
    Switch(collectButton, false);
    Switch(CTAButton, true);
  }
  // Only where there are coins do they fly.
  void DispatchCTAClickEvent() override { CoinAwardAmount() > 0 ? PopupCTAComponent::DispatchCTAClickEvent() : Hide(); }

 private:
  Ref<SceneObject> alreadyVerified, error, verified, verifiedOtherAccount;
  Ref<Foundation::AnalyticButton> collectButton, dismissButton;
  Ref<Label> coinsText;
  Ref<SceneObject> noRewardContainer, rewardContainer;
};
static const Registered<EmailVerifiedPopup> registeredEmailVerifiedPopup;

}  // namespace Vorq::Casino

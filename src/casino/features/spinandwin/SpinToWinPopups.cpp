#include "base/commands/offers/SpinToWin.h"
#include "casino/buttons/SkinButtons.h"
#include "casino/features/Feature.h"
#include "casino/model/features/IPromoSpinAndWinModel.h"
#include "casino/services/proxies/IFacebookProxy.h"
#include "casino/views/BaseProgressBar.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

class TriggerPromoSpinToWinProgressPopupEvent final : public ServerEventData {
 public:
  TriggerPromoSpinToWinProgressPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoSpinToWinProgressPopup,
                        EventPriority::TriggerPromoSpinToWinProgressPopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["expiryTime"], ExpiryTime);
    TakeValue(data["winCount"], WinCount);
  }

  int WinCount = 0;
};
static const ServerEvent<TriggerPromoSpinToWinProgressPopupEvent> spinToWin(
    ServerCommands::TriggerPromoSpinToWinProgressPopup);

class TriggerPromoSpinToWinRewardPopupEvent final : public ServerEventData {
 public:
  TriggerPromoSpinToWinRewardPopupEvent()
      : ServerEventData(ServerCommands::TriggerPromoSpinToWinRewardPopup,
                        EventPriority::TriggerPromoSpinToWinRewardPopup) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["behaviour"], Behaviour);
    TakeValue(data["repeatable"], Repeatable);
    TakeValue(data["winCount"], WinCount);
    TakeValue(data["spinReward"], totalCoinsAwarded);
  }

  std::string Behaviour;
  bool Repeatable = false;
  int WinCount = 0;
};
static const ServerEvent<TriggerPromoSpinToWinRewardPopupEvent> spinToWinReward(
    ServerCommands::TriggerPromoSpinToWinRewardPopup);

// How far the player has come, and what it has brought, in as many texts as the view has for it.
class PromoSpinToWinQualifier final : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(prizesWon, remainingSpinsToQualify, totalSpinsToQualify, wonAmount));
  }

  void SetProgress(int spinCount, int spinTarget) {
    Write(remainingSpinsToQualify, std::to_string(std::max(0, spinTarget - spinCount)));
    Write(totalSpinsToQualify, std::to_string(spinTarget));
  }
  void SetTotalPrizesWon(int count) { Write(prizesWon, std::to_string(count)); }
  void SetWonAmount(std::int64_t coins) { Write(wonAmount, Integration::CoinUtils::ConvertNumberToCoinString(coins)); }

 private:
  using Texts = std::vector<Ref<PlaceholderText>>;
  static void Write(const Texts& texts, const std::string& value) {
    for (const auto& text : texts) {
      if (text) text->SetText(value);
    }
  }

  Texts prizesWon, remainingSpinsToQualify, totalSpinsToQualify, wonAmount;
};
static const Registered<PromoSpinToWinQualifier> registeredPromoSpinToWinQualifier;

// Keeps the numbers with which it was opened, and goes with the promotion.
class PromoSpinToWinProgressPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(countdownClock, progressBar, progressText, qualifiers));
  }

  void SetData(const Counted<IEventData>&) override {
    const auto promotion = ICasinoModel::Instance()->PromoSpinAndWinModel();
    if (!promotion) return;
    promotion->PromotionEndedEvent.AddUnique(this, &PromoSpinToWinProgressPopup::PromotionEndedHandler);
    SetExpirationTime(promotion->PromotionExpiryTime().value_or(0));
    CountDown(countdownClock, promotion->PromotionExpiryTime());
    if (progressBar) progressBar->SetProgressBar(promotion->CurrentProgress());
    const int count = promotion->SpinCount(), target = promotion->SpinTarget();
    if (progressText) progressText->SetText(std::to_string(count) + " / " + std::to_string(target) + " Spins");
    if (qualifiers.empty()) return;
    qualifiers[0]->SetProgress(count, target);
    qualifiers[0]->SetTotalPrizesWon(promotion->WinCount());
  }

 private:
  void PromotionEndedHandler() { Hide(); }

  Ref<CountdownClock> countdownClock;  // beside that of all such popups
  Ref<BaseProgressBar> progressBar;
  Ref<Foundation::TextFieldWrapper> progressText;
  std::vector<Ref<PromoSpinToWinQualifier>> qualifiers;
};
static const Registered<PromoSpinToWinProgressPopup> registeredPromoSpinToWinProgressPopup;

// What all the spins have brought.
class PromoSpinToWinRewardPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(qualifiers));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto reward = eventData.As<TriggerPromoSpinToWinRewardPopupEvent>();
    if (!reward || qualifiers.empty()) return;
    qualifiers[0]->SetTotalPrizesWon(reward->WinCount);
    qualifiers[0]->SetWonAmount(reward->TotalCoinsAwarded());
  }

 protected:
  void OnEnabled() override {
    PopupCTAComponent::OnEnabled();
    const auto sharing = IShareProxy::Instance();
    using enum ShareButton::ShareButtonButtonSkin;
    if (const auto button = CTAButton.As<ShareButton>()) {
      button->SetButtonSkin(sharing && sharing->ShareEnabled() ? ShareEnabled : ShareDisabled);
    }
  }

 private:
  std::vector<Ref<PromoSpinToWinQualifier>> qualifiers;
};
static const Registered<PromoSpinToWinRewardPopup> registeredPromoSpinToWinRewardPopup;

}  // namespace Vorq::Casino

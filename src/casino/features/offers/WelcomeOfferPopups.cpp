#include "base/commands/players/Referrals.h"
#include "base/commands/rewards/Presents.h"
#include "casino/features/Feature.h"
#include "casino/texts/FilledText.h"
#include "foundation/formats/CoinUtils.h"

// Presents for new players, and for those who have followed a link.
namespace Vorq::Casino {

class WelcomeOfferEvent final : public LobbyEventData {
 public:
  WelcomeOfferEvent()
      : LobbyEventData(ServerCommands::WelcomeBonusPromo, EventPriority::WelcomeBonusPromo, Repeat::Stays) {}
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    TakeValue(data["coins"], totalCoinsAwarded);
    TakeValue(data["diamonds"], Diamonds);
    TakeValue(data["vipXP"], VipXP);
    TakeValue(data["vipLevel"], VipTier);
  }

  std::int64_t Diamonds = 0, VipXP = 0;
  std::string VipTier;
};
static const ServerEvent<WelcomeOfferEvent> welcome(ServerCommands::WelcomeBonusPromo);
static const ServerEvent<WelcomeOfferEvent> link(ServerCommands::PromoLinkClaimed);

// Coins or diamonds.
class WelcomeOfferCoins final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("CoinsContainer, CoinsText, DiamondsText", coinsContainer, coinsText, diamondsText);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto offer = eventData.As<WelcomeOfferEvent>();
    if (!offer) return;
    const bool isCoins = offer->Diamonds < 1;
    if (coinsContainer) coinsContainer->SetActive(isCoins);
    if (coinsText && isCoins) coinsText->SetText(offer->TotalCoinsAwarded());
    if (!diamondsText) return;
    diamondsText->Owner().SetActive(!isCoins);
    if (!isCoins) diamondsText->SetText(offer->Diamonds);
  }

 private:
  Ref<SceneObject> coinsContainer;
  Ref<PlaceholderNumberText> coinsText, diamondsText;
};
static const Registered<WelcomeOfferCoins> registeredWelcomeOfferCoins;

// Points for the VIP programme.
class WelcomeOfferVIP final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("VIPTxt, initialVIP", vipText, initialVip);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto offer = eventData.As<WelcomeOfferEvent>();
    if (offer) Write(vipText, initialVip, Integration::CoinUtils::ConvertNumberToCoinString(offer->VipXP));
  }

 private:
  Ref<Foundation::TextFieldWrapper> vipText;
  std::string initialVip;
};
static const Registered<WelcomeOfferVIP> registeredWelcomeOfferVIP;

// How one tier of the VIP programme looks, with a button of its own.
class WelcomeOfferVIPUpgrade final : public Component {
 public:
  void Describe(Fields& fields) override { fields("CTAButton", button); }

  Event<Foundation::IAnalyticButton&> OnClick;

 protected:
  void OnCreated() override {
    if (button) button->ClickEvent.Add(this, &WelcomeOfferVIPUpgrade::ClickHandler);
  }

 private:
  void ClickHandler(Foundation::IAnalyticButton& clicked) { OnClick(clicked); }

  Ref<Foundation::AnalyticButton> button;
};
static const Registered<WelcomeOfferVIPUpgrade> registeredWelcomeOfferVIPUpgrade;

// Lifts the player to a tier.
class WelcomeOfferTierUpgrade final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(tiers));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    const auto offer = eventData.As<WelcomeOfferEvent>();
    if (!offer) return;
    const auto level = static_cast<size_t>(FromServerText(offer->VipTier, VipLevel::Bronze));
    for (size_t i = 0; i < tiers.size(); ++i) {
      if (tiers[i]) tiers[i]->Owner().SetActive(i == level);
    }
  }

 protected:
  void OnEnabled() override {
    PopupCTAComponent::OnEnabled();
    for (const auto& tier : tiers) {
      if (tier) tier->OnClick.AddUnique(this, &WelcomeOfferTierUpgrade::CTAClickHandler);
    }
  }

 private:
  std::vector<Ref<WelcomeOfferVIPUpgrade>> tiers;  // from Bronze on
};
static const Registered<WelcomeOfferTierUpgrade> registeredWelcomeOfferTierUpgrade;

}  // namespace Vorq::Casino

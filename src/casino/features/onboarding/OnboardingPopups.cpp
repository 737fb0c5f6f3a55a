#include "base/commands/play/Levels.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/model/IAnimationOverlayController.h"
#include "casino/views/PaginatedComponent.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

class TriggerOnboardingEconomyUpdatePopupEvent final : public ServerEventData {
 public:
  TriggerOnboardingEconomyUpdatePopupEvent()
      : ServerEventData(ServerCommands::TriggerOnboardingEconomyUpdatePopup, EventPriority::StartOfQueue(),
                        Repeat::Stays) {}
  void ParseData(const INetworkData& data) override {
    SetView("casino_onboarding_economyupdate/Popup_Onboarding_EconomyUpdate");
    TakeValue(data["previousLevel"], PreviousLevel);
    TakeValue(data["updatedLevel"], UpdatedLevel);
    TakeValue(data["coinReward"], totalCoinsAwarded);
  }

  int PreviousLevel = 0, UpdatedLevel = 0;
};
static const ServerEvent<TriggerOnboardingEconomyUpdatePopupEvent> economy(
    ServerCommands::TriggerOnboardingEconomyUpdatePopup);

// Levels mean something else now. The player sees his new one, and collects what makes up for it.
class OnboardingEconomyUpdatePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(coinAmountText, collectButton, collectRectTransform, paginatedComponent));
    fields(NAMED(previousLevelText, updatedLevelText));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto update = eventData.As<TriggerOnboardingEconomyUpdatePopupEvent>();
    if (!update) return;
    coinAmount = update->TotalCoinsAwarded();
    if (coinAmountText) coinAmountText->SetText(coinAmount);
    Switch(coinAmountText, coinAmount > 0);
    if (previousLevelText) previousLevelText->SetText(std::to_string(update->PreviousLevel));
    if (updatedLevelText) updatedLevelText->SetText(std::to_string(update->UpdatedLevel));
  }

  Event<const Rect& /*from, in the world*/, std::int64_t /*coins*/> PlayCoinStreamAnimation;

 protected:
  void OnCreated() override {
    if (collectButton) collectButton->ClickEvent.Add(this, &OnboardingEconomyUpdatePopup::CollectClickHandler);
    PopupCTAComponent::OnCreated();
  }

 private:
  void CollectClickHandler(Foundation::IAnalyticButton&) {
    SceneObject& source = collectRectTransform ? *collectRectTransform : collectButton->Owner();
    if (!std::exchange(collectedCoinAmount, true)) {
      KeepCoinsUntilItCloses(0);
      if (coinAmount > 0) PlayCoinStreamAnimation(source.EnsureRect().WorldRect(), coinAmount);
    }
    if (paginatedComponent) paginatedComponent->GoToNextPage();
  }

  Ref<PlaceholderNumberText> coinAmountText;
  Ref<Foundation::AnalyticButton> collectButton;
  Ref<SceneObject> collectRectTransform;
  Ref<PaginatedComponent> paginatedComponent;
  Ref<Foundation::TextFieldWrapper> previousLevelText, updatedLevelText;
  std::int64_t coinAmount = 0;
  bool collectedCoinAmount = false;
};
static const Registered<OnboardingEconomyUpdatePopup> registeredOnboardingEconomyUpdatePopup;

static const PopupContent<> coins(PopupLayerComponentType::OnboardingEconomyUpdate, [](PopupCTAComponent& popup) {
  const auto update = dynamic_cast<OnboardingEconomyUpdatePopup*>(&popup);
  if (!update) return;
  update->PlayCoinStreamAnimation.Add({update, [](const Rect& bounds, std::int64_t amount) {
                                         IAnimationOverlayController::Instance()->BringCoins(bounds, amount);
                                       }});
});

// Asks the player to connect an account, so that his coins are safe.
class OnboardingLoginPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("AppleLoginButton, FacebookConnectButton", appleLoginButton, facebookConnectButton);
  }

  Event<> AppleLoginEvent;
  Event<> FacebookConnectEvent;

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (appleLoginButton) {
      appleLoginButton->SetActive(false);  // nobody can sign in that way yet
      appleLoginButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton&) { AppleLoginEvent(); }});
    }
    if (facebookConnectButton) {
      facebookConnectButton->ClickEvent.Add({this, [this](Foundation::IAnalyticButton&) { FacebookConnectEvent(); }});
    }
  }

 private:
  Ref<Foundation::AnalyticButton> appleLoginButton, facebookConnectButton;
};
static const Registered<OnboardingLoginPopup> registeredOnboardingLoginPopup;

static const PopupContent<> login(PopupLayerComponentType::OnboardingLogin, [](PopupCTAComponent& popup) {
  const auto asking = dynamic_cast<OnboardingLoginPopup*>(&popup);
  if (!asking) return;
  asking->FacebookConnectEvent.Add({asking, [asking] {
                                      Queue(MakeCounted<InitiateLoginEvent>(LoginType::Facebook, false));
                                      asking->Hide();
                                    }});
});

}  // namespace Vorq::Casino

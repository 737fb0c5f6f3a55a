#include "base/commands/play/Challenges.h"
#include "casino/dialogs/GenericDialog.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

class TriggerDailyChallengesPurchaseStreakPopupEvent final : public ServerEventData {
 public:
  TriggerDailyChallengesPurchaseStreakPopupEvent()
      : ServerEventData(ServerCommands::TriggerDailyChallengesPurchaseStreakPopup, 11) {}
  void ParseData(const INetworkData& data) override {
    SetView("casino_dailychallenges/Popup_Challenges_StreakOffer");
    TakeValue(data["hotStreak"], HotStreak);
    TakeValue(data["streakCount"], CurrentStreak);
    if (data["product"]) ProductData = Casino::ProductData::FromServer(data["product"]);
  }

  bool HotStreak = false;
  int CurrentStreak = 0;
  Casino::ProductData ProductData;
};
static const ServerEvent<TriggerDailyChallengesPurchaseStreakPopupEvent> streak(
    ServerCommands::TriggerDailyChallengesPurchaseStreakPopup);

// Offers to keep the days in a row, of which the player has just missed one.
class DailyChallengesPurchaseStreakPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields(NAMED(currentStreakText, productPriceText, regularIcon, hotStreakIcon));
    fields(NAMED(confirmationDialog, dialogBackground));
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto offer = eventData.As<TriggerDailyChallengesPurchaseStreakPopupEvent>();
    if (!offer) return;
    if (currentStreakText) {
      currentStreakText->SetText("%DT%", std::to_string(offer->CurrentStreak), true);
      currentStreakText->SetText("%DT2%", offer->CurrentStreak == 1 ? "" : "s");
    }
    if (productPriceText) {
      const Casino::ProductData& product = offer->ProductData;
      const bool isInDollars = product.CurrencyType == ProductCurrencyType::USD;
      productPriceText->SetText("%DT%", product.Price, true);
      productPriceText->SetText("%DT2%", !isInDollars ? "D" : product.Price.starts_with("$") ? "" : "$");
    }
    if (regularIcon) regularIcon->SetActive(!offer->HotStreak);
    if (hotStreakIcon) hotStreakIcon->SetActive(offer->HotStreak);
    SetProductData(offer->ProductData);
  }

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (!confirmationDialog) return;
    confirmationDialog->ComponentHidingEvent.Add(
        {this, [this](Foundation::IVisualComponent&) { ConfirmationHidingHandler(); }});
  }
  // Whoever closes it loses something, and is asked first.
  void CloseClickHandler(Foundation::IAnalyticButton& button) override {
    if (!confirmationDialog) return PopupCTAComponent::CloseClickHandler(button);
    confirmationDialog->Show();
    if (dialogBackground) dialogBackground->Show();
  }

 private:
  void ConfirmationHidingHandler() {
    if (dialogBackground) dialogBackground->Hide();
    if (confirmationDialog->CloseMethod.value_or(false)) PopupCTAComponent::CloseClickHandler(*closeButton);
  }

  Ref<PlaceholderText> currentStreakText, productPriceText;
  Ref<SceneObject> regularIcon, hotStreakIcon;
  Ref<UserPromptDialog> confirmationDialog;
  Ref<ScreenDim> dialogBackground;
};
static const Registered<DailyChallengesPurchaseStreakPopup> registeredDailyChallengesPurchaseStreakPopup;

// Whatever he buys here, he sees his challenges next.
class PurchaseStreakController final : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent&) override {
    ICasinoModel::Instance()->ApplicationStateModel()->PurchaseSuccessEvent.Add(
        {this, [](ProductCurrencyType) { Queue(MakeCounted<LaunchPopupEvent>("TriggerChallengesProgressPopup")); }});
  }
};
static const PopupControllerFor<PurchaseStreakController> streakOffer(
    PopupLayerComponentType::PurchaseDailyChallengesStreak);

}  // namespace Vorq::Casino

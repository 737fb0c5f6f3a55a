#include "PowerUpOverlay.h"
#include "ShareWin.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/pets/animator/PetStand.h"
#include "integration/INetworkManager.h"
#include "network/analytics/ClickAnalytic.h"
#include "network/requests/account/ReferralCodeRequest.h"

namespace Vorq::Casino {

// A great win, counted up. The coins fly when it is closed, by whatever button. Before, there may be coins to buy, or
// friends to tell. The pet celebrates along.
class WinPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("PowerUpOverlay, DefaultContainer, PetContainer", powerUpOverlay, defaultContainer, petContainer);
    fields("ShareWinButton, ShareWinContainer, ShareWinCollectButton, ShareWinOverlay", shareWinButton,
           shareWinContainer, shareWinCollectButton, shareWinOverlay);
    fields("TriggerOverlayPromo", &WinPopup::TriggerOverlayPromo);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    win = eventData.As<WinEvent>();
    if (!win) return;
    SetCoinAwardAmount(win->CoinsWon());
    if (powerUpOverlay && win->ShowPowerUp) {
      powerUpOverlay->SetData(win->PowerUpProductData);
      powerUpOverlay->SetActive(false);
    }
    if (shareWinButton) shareWinButton->SetData(*win);
    if (shareWinOverlay) {
      shareWinOverlay->SetData(*win);
      shareWinOverlay->SetDisclaimerText(ICasinoModel::Instance()->PlayerModel()->InviteMinimumLevelRequirement());
    }
    if (defaultContainer) defaultContainer->SetActive(!win->ShowShare);
    if (shareWinContainer) shareWinContainer->SetActive(win->ShowShare);
    HideCheckbox();
    EnableButtons(!HasOffer());
    NameTheWin();
  }
  void ShowPet(const PetData& pet, bool isMute) {
    if (!petContainer || !pet.Awake) return;
    PetStand::At(*petContainer).PetArrivedEvent.Add({this, [pet, isMute](PetAnimator& animator) {
                                                       animator.ConfigureForLocation(
                                                           PetAnimator::AnimatorLocationWinPopup);
                                                       Dress(animator, pet);
                                                       if (isMute) animator.SetVolume(0, 0);
                                                       animator.PlayAnimation("Celebration", false);
                                                     }});
    PetStand::At(*petContainer).Show(pet);
  }
  void ShowShareWinOverlay(const std::string& link, const std::string& code, std::int64_t reward) {
    if (!shareWinOverlay) return;
    if (shareWinOverlay->HiddenOrHiding()) shareWinOverlay->Show();
    shareWinOverlay->ShowOverlay(link, code, reward);
  }

  Event<const std::string&, const std::string&> GenerateReferralCode;
  Event<const Casino::ProductData&> PurchaseProductEvent;

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (powerUpOverlay) {
      powerUpOverlay->ComponentHidingEvent.Add({this, [this](Foundation::IVisualComponent&) { EnableButtons(true); }});
      powerUpOverlay->Purchasing.Add({this, [this](const Casino::ProductData& offer) { PurchaseProductEvent(offer); }});
    }
    if (shareWinButton) shareWinButton->Share.Add(this, &WinPopup::ShareHandler);
    if (shareWinCollectButton) shareWinCollectButton->ClickEvent.Add(this, &WinPopup::CTAClickHandler);
    if (!shareWinOverlay) return;
    shareWinOverlay->GenerateReferralCode.Add(
        {this, [this](const std::string& url, const std::string& image) { GenerateReferralCode(url, image); }});
    shareWinOverlay->Share.Add(this, &WinPopup::DispatchCTAClickEvent);
  }
  void OnEnabled() override {
    PopupCTAComponent::OnEnabled();
    EnableButtons(!HasOffer());
    HideCheckbox();
  }

  void CloseClickHandler(Foundation::IAnalyticButton&) override {
    SetExitCondition(Integration::AnalyticsManager::UIExitCondition::CloseButton);
    CTAClickEvent(*this);
  }
  void ComponentShown() override {
    PopupCTAComponent::ComponentShown();  // which speaks of the checkbox there
    NameTheWin();
  }

 private:
  // The server hears with each click which win it was.
  void NameTheWin() const {
    const auto name = [this](const Ref<Integration::ClickAnalytic>& click) {
      if (click) click->parameters.Description = ReplaceAll(Owner().name, "(Clone)", "");
    };
    for (const auto& button : {CTAButton, shareWinCollectButton}) {
      if (button) name(button->Get<Integration::ClickAnalytic>());
    }
    if (shareWinButton) name(shareWinButton->ClickAnalytic());
  }
  bool HasOffer() const { return powerUpOverlay && win && win->ShowPowerUp; }
  void EnableButtons(bool enable) {
    for (const auto& button : {CTAButton, closeButton}) {
      if (button) enable ? button->Enable() : button->Disable();
    }
  }
  // Sharing has a step of its own here.
  void HideCheckbox() {
    if (win && win->ShowShare && shareCheckbox) shareCheckbox->Owner().SetActive(false);
  }
  // The clip calls it. Whoever may want more sees first what he has won.
  void TriggerOverlayPromo() {
    if (HasOffer()) {
      StartRoutine(ShowOffer());
    } else {
      EnableButtons(true);
    }
  }
  Routine ShowOffer() {
    while (CountsCoins()) co_await NextFrame();
    powerUpOverlay->Show();
  }
  void ShareHandler() {
    if (!shareWinOverlay || !win) return;
    shareWinOverlay->SetShareUrl(win->ShareUrl());
    shareWinOverlay->Show();
  }

  Ref<PowerUpOverlay> powerUpOverlay;
  Ref<SceneObject> defaultContainer, shareWinContainer, petContainer;
  Ref<ShareWinButton> shareWinButton;
  Ref<Foundation::AnalyticButton> shareWinCollectButton;
  Ref<ShareWinOverlay> shareWinOverlay;
  Counted<WinEvent> win;
};
static const Registered<WinPopup> registeredWinPopup;

// A win, or an offer by itself.
class WinPopupController final : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& shown) override {
    if (const auto offer = dynamic_cast<PowerUpOverlay*>(&shown)) {
      return offer->Purchasing.Add(this, &WinPopupController::PurchaseHandler);
    }
    popup = dynamic_cast<WinPopup*>(&shown);
    if (!popup) return;
    const auto pets = ICasinoModel::Instance()->PetModel();
    if (pets->Unlocked() && !pets->Settings().SnoozeModeActive) {
      popup->ShowPet(pets->CurrentPetData(), pets->Settings().MutePetAudio);
    }
    popup->PurchaseProductEvent.Add(this, &WinPopupController::PurchaseHandler);
    popup->GenerateReferralCode.Add(this, &WinPopupController::GenerateReferralCodeHandler);
    ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &WinPopupController::DataReceivedHandler);
  }

 private:
  void PurchaseHandler(const ProductData& product) { Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product)); }
  void GenerateReferralCodeHandler(const std::string& shareUrl, const std::string& imageUrl) {
    Integration::INetworkManager::Send(Integration::ReferralCodeRequest(shareUrl, imageUrl));
  }
  void DataReceivedHandler(const INetworkData& message) {
    if (TextOf(message["command"]) != ServerCommands::ReferralCode) return;
    const INetworkData data = message["data"];
    popup->ShowShareWinOverlay(TextOf(data["link"]), TextOf(data["code"]), ValueOr(data["reward"], std::int64_t{0}));
  }

  Ref<WinPopup> popup;
};
static const PopupControllerFor<WinPopupController> wins[] = {
    PopupControllerFor<WinPopupController>(PopupLayerComponentType::Win),
    PopupControllerFor<WinPopupController>(PopupLayerComponentType::PowerUp)};

}  // namespace Vorq::Casino

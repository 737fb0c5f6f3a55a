/*
 * Lets a player enter a friend's code or say that he has none, and shows the coins a referral has
 * brought. Two server commands become events with a view and a coin amount. The popup keeps the
 * amount, shows or hides the collect part and raises Collect; its controller turns that, or the
 * main button with the typed text, into one of two requests. A request goes out only if the call
 * that puts the popup to rest for its command returns true. The answer arrives through the casino
 * model's events, where the controller closes the popup or shows an error.
 */
#include "base/commands/players/Referrals.h"
#include "casino/buttons/RestingButton.h"
#include "casino/features/Feature.h"
#include "casino/model/IAnimationOverlayController.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/INetworkManager.h"
#include "network/requests/account/ReferralCodeNoneRequest.h"
#include "network/requests/account/ReferralRedeemRequest.h"

namespace Vorq::Casino {

using Integration::CoinUtils;
using Integration::INetworkManager;

class TriggerReferralCodePopup final : public ServerEventData {
 public:
  TriggerReferralCodePopup()
      : ServerEventData(ServerCommands::TriggerReferralCodePopup, EventPriority::ReferralCodePopup) {}
  void ParseData(const INetworkData& data) override {
    SetView("application/Popup_ReferralCode_Entry");
    TakeValue(data["amount"], totalCoinsAwarded);
  }
};
static const ServerEvent<TriggerReferralCodePopup> referralCode(ServerCommands::TriggerReferralCodePopup);

// It has the priority of the entry popup but a view of its own, whose message is filled in by the
// claimed entry at the end.
class ReferralRewardClaimedEvent final : public ServerEventData {
 public:
  ReferralRewardClaimedEvent()
      : ServerEventData(ServerCommands::ReferralRewardClaimed, EventPriority::ReferralCodePopup,
                        Repeat::RenewsAndStays) {}
  void ParseData(const INetworkData& data) override {
    SetView("application/Popup_ReferralCode_Reward");
    TakeValue(data["amount"], totalCoinsAwarded);
  }
};
static const ServerEvent<ReferralRewardClaimedEvent> referralReward(ServerCommands::ReferralRewardClaimed);

// Who was invited by a friend types his code. Who was not may still collect what is offered to him.
class ReferralCodePopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("CollectAmountText, CollectButton, CollectContainer", collectAmountText, collectButton, collectContainer);
  }

  // Only TriggerReferralCodePopup brings an amount here. With other data coinAmount is left as it
  // was, 0 at first, and with 0 even ShowCollect(true) hides the collect part.
  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    if (eventData.As<TriggerReferralCodePopup>()) SetCollectAmountText(eventData->TotalCoinsAwarded());
  }
  // coinAmount is set before ShowCollect, which reads it: 500 shows the container, 0 hides it.
  void SetCollectAmountText(std::int64_t coins) {
    coinAmount = coins;
    if (collectAmountText) collectAmountText->SetText(CoinUtils::ConvertNumberToCoinString(coins));
    ShowCollect(true);
  }
  void ShowCollect(bool show) {
    if (collectContainer) collectContainer->SetActive(show && coinAmount > 0);
  }
  void ShowCloseButton(bool show) {
    if (closeButton) closeButton->SetActive(show);
  }
  // Whether there is something for those without a code.
  bool MayCollect() const { return collectButton && collectButton->Owner().ActiveInScene() && Collect; }
  // The button that has told the server of them: with coins, or the popup's own.
  bool RestWithoutCode() {
    constexpr auto command = ServerCommands::ReferralCodeNone;
    // The Casino:: is needed: without it the popup's own RestUntilAnswered would hide the free
    // function that takes a button.
    return MayCollect() ? Casino::RestUntilAnswered(*collectButton, command) : RestUntilAnswered(command);
  }
  // Needs collectButton to be there, so ask MayCollect first, as DataReceivedHandler does.
  Rect RedeemNoneButtonBounds() const { return collectButton->Owner().EnsureRect().WorldRect(); }

  Event<> Collect;

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    if (collectButton) collectButton->ClickEvent.Add(this, &ReferralCodePopup::CollectHandler);
  }
  // Whoever closes it has no code, and does not miss the coins.
  void CloseClickHandler(Foundation::IAnalyticButton& button) override {
    // With something to collect, closing goes the way of the collect button: the base handler is
    // not called, and the popup stays until the server's answer hides it.
    if (!MayCollect()) return PopupCTAComponent::CloseClickHandler(button);
    Collect();
  }

 private:
  void CollectHandler(Foundation::IAnalyticButton&) { Collect(); }

  Ref<PlaceholderText> collectAmountText;
  Ref<Foundation::AnalyticButton> collectButton;
  Ref<SceneObject> collectContainer;
  std::int64_t coinAmount = 0;
};
static const Registered<ReferralCodePopup> registeredReferralCodePopup;

// Stays open until the server has answered, so that a mistyped code can be mended.
class ReferralCodePopupController final : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& shown) override {
    // With another kind of popup the cast gives null, and none of the handlers below is attached.
    popup = dynamic_cast<ReferralCodePopup*>(&shown);
    if (!popup) return;
    popup->ShowCloseButton(true);
    popup->ShowCollect(true);
    popup->Collect.Add(this, &ReferralCodePopupController::NoCodeHandler);
    ICasinoModel::Instance()->NetworkDataReceivedEvent.Add(this, &ReferralCodePopupController::DataReceivedHandler);
    ICasinoModel::Instance()->NetworkDataErrorEvent.Add(this, &ReferralCodePopupController::DataErrorHandler);
  }
  void CTAClickHandler(PopupCTAComponent& clicked) override {
    std::string code = clicked.TextEntry();
    // Whoever has opened it among his gifts has a code.
    if (code.empty()) return EventData() ? NoCodeHandler() : popup->SetFocusToInput();
    // The code goes out in capitals, "ab12c" as "AB12C". Each letter is taken as unsigned char
    // because std::toupper is undefined for other negative values.
    std::ranges::transform(code, code.begin(), [](unsigned char letter) { return std::toupper(letter); });
    if (popup->RestUntilAnswered(ServerCommands::ReferralRedeem)) {
      INetworkManager::Send(Integration::ReferralRedeemRequest(code));
    }
  }

 private:
  void NoCodeHandler() {
    if (popup->RestWithoutCode()) INetworkManager::Send(Integration::ReferralCodeNoneRequest());
  }

  // Messages with other commands are passed over. Both of the popup's own commands end in Hide,
  // but only ReferralCodeNone brings coins, and only while there is a button to collect them with.
  void DataReceivedHandler(const INetworkData& message) {
    const std::string command = TextOf(message["command"]);
    const bool hasNone = command == ServerCommands::ReferralCodeNone;
    if (!popup || (!hasNone && command != ServerCommands::ReferralRedeem)) return;
    if (hasNone && popup->MayCollect()) {
      // This comes before Hide, while the button is still in the scene to give the coins their
      // starting place.
      IAnimationOverlayController::Instance()->BringCoins(popup->RedeemNoneButtonBounds());
    }
    popup->Hide();
  }
  void DataErrorHandler(const INetworkData& message) {
    const std::string command = TextOf(message["command"]);
    // The popup is not hidden here, so another code can be tried.
    if (popup && command == ServerCommands::ReferralRedeem) popup->ShowErrorMessageDialog();
    if (popup && command == ServerCommands::ReferralCodeNone) popup->Hide();  // there is no other way out of it
  }

  Ref<ReferralCodePopup> popup;
};
static const PopupControllerFor<ReferralCodePopupController> redeeming(PopupLayerComponentType::ReferralCode);

static const PopupContent<ReferralRewardClaimedEvent> claimed(
    PopupLayerComponentType::ReferralCodeReward,
    [](PopupCTAComponent& popup, const ReferralRewardClaimedEvent& reward) {
      popup.SetText("Message", CoinUtils::ConvertNumberToCoinString(reward.TotalCoinsAwarded()), true);
    });

}  // namespace Vorq::Casino

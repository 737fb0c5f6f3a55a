/*
 * Lets the player pick one of the bets that the server offers, and sets it in the cabinet. The
 * event reads the bet stops, and the popup pairs them with its buttons by position. A press, or
 * closing the popup, raises BetIndexSelectedEvent, and the controller answers it by setting the
 * bet and hiding the popup. A stop's position chooses the button, while its own Index is what the
 * cabinet gets: the stop in second place with Index 4 fills the second button and sets bet 4.
 */
#include "base/commands/play/Jackpots.h"
#include "casino/features/Feature.h"
#include "casino/meters/CasinoOdoRollupMeter.h"
#include "casino/texts/FilledText.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/formats/CoinUtils.h"
#include "integration/cabinet/BetPremium.h"
#include "integration/cabinet/ICabinetManager.h"

// Before a game with a jackpot of the casino opens, the player chooses a bet that can win it.
namespace Vorq::Casino {

using Foundation::IAnalyticButton;

class TriggerProgressiveBetSelectorPopupEvent : public EventData {
 public:
  // The starting values mark what the server did not send. A stop that lacks its index or its
  // wager gets no button.
  struct BetStop {
    int Index = -1;
    std::optional<std::int64_t> TotalWager;
  };

  std::string Type() const override { return ServerCommands::TriggerProgressiveBetSelectorPopup; }
  float Priority() const override { return EventPriority::TriggerProgressiveBetSelectorPopup; }
  bool ShowInLobby() const override { return false; }
  // A further message is read into this same event instead of making a second one, so ParseData
  // has to cope with being called again.
  bool ConsolidateEvent(const INetworkData& data) override {
    ParseData(data);
    return true;
  }
  // The view is in the part of the game's content that only players load who may enter it.
  void ParseData(const INetworkData& data) override {
    EventData::ParseData(data);
    // Depends on an asset id in this very message. Otherwise a second message without one would
    // add the suffix again to a bundle that already has it.
    if (data["assetId"] && assetData) assetData->BundleId += "_unlocked";
    TakeValue(data["bonusBetPremium"], BetMultiplier);
    TakeValue(data["defaultBetStop"], DefaultBetStop);
    // A message without stops keeps those read before. One that has them replaces the whole list,
    // so that old and new stops do not mix.
    if (!data["betStops"]) return;
    BetStops.clear();
    // Incomplete stops are kept in the list as well. Dropping them would move the later ones to
    // other buttons.
    for (const INetworkData& child : ChildrenOf(data["betStops"])) {
      BetStop& stop = BetStops.emplace_back();
      TakeValue(child["index"], stop.Index);
      if (const INetworkData wager = child["totalWager"]) stop.TotalWager = wager.GetLongData();
    }
  }

  std::vector<BetStop> BetStops;
  float BetMultiplier = 1;
  int DefaultBetStop = 0;
};
static const ServerEvent<TriggerProgressiveBetSelectorPopupEvent> event(
    ServerCommands::TriggerProgressiveBetSelectorPopup);

// One of the bets, and its jackpot.
class ProgressiveBetSelector final : public Foundation::AnalyticButton {
 public:
  void Describe(Fields& fields) override {
    AnalyticButton::Describe(fields);
    fields(NAMED(betAmountText, originalBetAmountText, buttonBackground, jackpotMeter));
  }

  // The amount is written into the text's original wording, which is kept apart so that the method
  // can be called again with another bet. The meter follows the same index, so that it shows the
  // jackpot of this bet.
  void SetBetIndexData(int index, std::int64_t betValue) {
    betIndex = index;
    Write(betAmountText, originalBetAmountText, Integration::CoinUtils::ConvertNumberToCoinString(betValue));
    if (jackpotMeter) jackpotMeter->SetBetStop(index);
  }
  int BetIndex() const { return betIndex; }

 protected:
  void OnCreated() override {
    if (buttonBackground) buttonBackground->ClickEvent.Add(this, &ProgressiveBetSelector::BackgroundClickHandler);
  }

 private:
  // The background is a button of its own and gets the press, so it is passed on as a press of the
  // whole selector, which is what the popup listens to.
  void BackgroundClickHandler(IAnalyticButton&) { OnInputClick(); }

  Ref<Foundation::TextFieldWrapper> betAmountText;
  std::string originalBetAmountText;
  Ref<Foundation::ImageButton> buttonBackground;
  Ref<CasinoOdoRollupMeter> jackpotMeter;  // what this bet can win
  int betIndex = 0;
};
static const Registered<ProgressiveBetSelector> registeredProgressiveBetSelector;

class ProgressiveBetSelectorPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(progressiveBetSelectors));
  }

  // Goes through the buttons, not the stops: with three buttons and two stops the third is hidden,
  // and stops beyond the last button are not shown.
  void SetData(const TriggerProgressiveBetSelectorPopupEvent& offer) {
    defaultBetStop = offer.DefaultBetStop;
    for (size_t i = 0; i < progressiveBetSelectors.size(); ++i) {
      const auto& selector = progressiveBetSelectors[i];
      // The size is tested first because the tests after it reach into the list. WagerOf reads the
      // wager without a test, so it may be called only when this is true.
      const bool isOpen = i < offer.BetStops.size() && offer.BetStops[i].TotalWager && offer.BetStops[i].Index != -1;
      if (isOpen) selector->SetBetIndexData(offer.BetStops[i].Index, WagerOf(offer, i));
      selector->SetActive(isOpen);
    }
  }

  Event<int> BetIndexSelectedEvent;

 protected:
  void OnCreated() override {
    PopupComponent::OnCreated();
    for (const auto& selector : progressiveBetSelectors) {
      selector->ClickEvent.Add(this, &ProgressiveBetSelectorPopup::SelectorClickHandler);
    }
  }
  // Whoever does not choose plays the usual bet.
  void CloseClickHandler(IAnalyticButton&) override {
    // The popup is not hidden here. The event below makes the controller set the default bet and
    // then hide it, just as after a press.
    DispatchCloseClickEvent();
    BetIndexSelectedEvent(defaultBetStop);
  }

 private:
  static std::int64_t WagerOf(const TriggerProgressiveBetSelectorPopupEvent& offer, size_t place) {
    const std::int64_t wager = *offer.BetStops[place].TotalWager;
    // The first bet is shown as the server sent it, and the later ones with the bonus premium
    // worked in. With a wager of 100 in first place the multiplier plays no part.
    return place == 0 ? wager : Integration::CabinetInterface::WithBetPremium(wager, offer.BetMultiplier);
  }
  void SelectorClickHandler(IAnalyticButton& button) {
    // All the buttons share this handler, and the cast finds out which bet was pressed.
    if (const auto selector = dynamic_cast<ProgressiveBetSelector*>(&button)) {
      BetIndexSelectedEvent(selector->BetIndex());
    }
  }

  std::vector<Ref<ProgressiveBetSelector>> progressiveBetSelectors;
  int defaultBetStop = 0;
};
static const Registered<ProgressiveBetSelectorPopup> registeredProgressiveBetSelectorPopup;

class ProgressiveBetSelectorPopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<ProgressiveBetSelectorPopup>();
    if (!popup) return LogIncompatibleComponentError();
    const auto offer = eventData.As<TriggerProgressiveBetSelectorPopupEvent>();
    // Without an offer the buttons stay as the view has them, and closing the popup picks bet 0.
    if (offer) popup->SetData(*offer);
    popup->BetIndexSelectedEvent.Add(this, &ProgressiveBetSelectorPopupController::BetIndexSelectedHandler);
  }

 private:
  void BetIndexSelectedHandler(int betIndex) {
    // The bet is set before the popup goes, so it is in place by the time the hiding begins.
    Integration::CabinetInterface::ICabinetManager::Instance()->SetBetIndex(betIndex, true, false);
    popup->Hide();
  }

  Ref<ProgressiveBetSelectorPopup> popup;
};
static const PopupControllerFor<ProgressiveBetSelectorPopupController> controller(
    PopupLayerComponentType::ProgressiveBetSelector);

}  // namespace Vorq::Casino

#include "base/commands/offers/Store.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/hud/ITopHudController.h"

// A player who gets the first diamonds is told what they are, and then shown where they are counted.
namespace Vorq::Casino {

class TriggerDiamondOnboardingEvent : public EventData {
 public:
  std::string Type() const override { return ServerCommands::TriggerDiamondOnboarding; }
  float Priority() const override { return priority; }
  bool ConsolidateEvent(const INetworkData&) override { return false; }
  void ParseData(const INetworkData& data) override {
    assetData = Integration::AssetData{"casino_onboarding_diamondcurrency", "Popup_Onboarding_DiamondCurrency"};
    TakeValue(data["diamonds"], Diamonds);
  }

  std::int64_t Diamonds = 0;

 private:
  float priority = EventPriority::StartOfQueue();
};
static const ServerEvent<TriggerDiamondOnboardingEvent> diamonds(ServerCommands::TriggerDiamondOnboarding);

class DiamondTooltipEvent : public ClientEvent {
 public:
  DiamondTooltipEvent() : ClientEvent(-30) {}
  std::string Type() const override { return "TriggerDiamondOnboardingTooltip"; }
  bool IsPopup() const override { return false; }
};

class DiamondOnboardingController : public CTAPopupController {
 protected:
  void SetUp(PopupCTAComponent& popup) override {
    Queue(MakeCounted<DiamondTooltipEvent>());
    const auto event = EventData().As<TriggerDiamondOnboardingEvent>();
    if (event) popup.SetText("Message", std::to_string(event->Diamonds), true);
  }
};
static const PopupControllerFor<DiamondOnboardingController> popup(PopupLayerComponentType::OnboardingDiamondCurrency);

// The next popup would cover it, and comes when it has closed. When there is none, nobody has to wait for that: he may
// reach for a game at once.
static const EventRoute<DiamondTooltipEvent> tooltip([](CasinoHub& hub, const DiamondTooltipEvent&) {
  const bool isLast = !ICasinoModel::Instance()->EventQueueModel()->EventsQueued();
  const auto goOn = [&hub] {
    if (!hub.IsPopupShowing()) hub.GoOn();
  };
  ITopHudController::Instance()->ShowDiamondOnboardingTooltip(isLast ? Event<>() : Event<>(&hub, goOn));
  if (isLast) hub.GoOn();
});

}  // namespace Vorq::Casino

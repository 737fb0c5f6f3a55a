#pragma once

#include "LaunchPopupEvent.h"
#include "casino/model/features/ITournamentModel.h"
#include "casino/model/player/PlayerTypes.h"
#include "casino/model/widgets/IWidgetModel.h"
#include "casino/services/proxies/IntegratedAdsUtils.h"
#include "casino/store/ProductData.h"
#include "integration/casino/CasinoStorePages.h"

// What the app itself asks for, to be done in its turn behind the popups that wait already.
//
// Features bring wishes of their own.
namespace Vorq::Casino {

// A wish that goes to the front of the queue. The newest of a type takes the place of an older one.
class ClientEvent : public EventData {
 public:
  float Priority() const override { return priority; }
  bool ConsolidateEvent(const INetworkData&) override { return true; }
  void ParseData(const INetworkData&) override {}

 protected:
  ClientEvent() = default;
  explicit ClientEvent(float priority) : priority(priority) {}

 private:
  float priority = EventPriority::StartOfQueue();
};

// Opens a game, behind its loading slate where it has one.
class LaunchGameEvent : public ClientEvent {
 public:
  explicit LaunchGameEvent(const std::string& gameId, std::optional<Casino::TournamentType> tournamentType = {});
  std::string Type() const override { return "LaunchGame"; }
  bool IsPopup() const override { return assetData.has_value(); }

  const std::string GameId;
  const std::optional<Casino::TournamentType> TournamentType;  // in which the player competes meanwhile
};

class TriggerCasinoStorePopupEvent : public ClientEvent {
 public:
  explicit TriggerCasinoStorePopupEvent(Casino::CasinoStoreSection section,
                                        std::optional<Casino::CasinoStorePage> page = {},
                                        const std::string& petId = {});
  std::string Type() const override { return "TriggerCasinoStorePopup"; }

  const Casino::CasinoStoreSection CasinoStoreSection;
  const std::optional<Casino::CasinoStorePage> CasinoStorePage;
  const std::string PetId;
};

enum class SettingsPopupTab { Contact, Settings, Social };

class TriggerSettingsPopupEvent : public ClientEvent {
 public:
  explicit TriggerSettingsPopupEvent(Casino::SettingsPopupTab tab) : SettingsPopupTab(tab) {
    assetData = Integration::AssetData::FromId("casino_mobile/Popup_Settings");
  }
  std::string Type() const override { return "TriggerSettingsPopup"; }

  const Casino::SettingsPopupTab SettingsPopupTab;
};

enum class GiftingPopupTab { AskForHelp, CollectGifts, InviteFriends, SendGifts };

class TriggerGiftingPopupEvent : public ClientEvent {
 public:
  explicit TriggerGiftingPopupEvent(GiftingPopupTab tab) : DefaultTab(tab) {
    assetData = Integration::AssetData::FromId("casino_gifting/Popup_Gifting");
  }
  std::string Type() const override { return "TriggerGiftingPopup"; }

  const GiftingPopupTab DefaultTab;
};

class InitiateLoginEvent : public ClientEvent {
 public:
  InitiateLoginEvent(Casino::LoginType loginType, bool updatePermissions)
      : LoginType(loginType), UpdatePermissions(updatePermissions) {}
  std::string Type() const override { return "InitiateLogin"; }
  bool IsPopup() const override { return false; }

  const Casino::LoginType LoginType;
  const bool UpdatePermissions;
};

class InitiatePurchaseCheckoutEvent : public ClientEvent {
 public:
  explicit InitiatePurchaseCheckoutEvent(const Casino::ProductData& product) : ProductData(product) {}
  std::string Type() const override { return "InitiatePurchaseCheckout"; }
  bool IsPopup() const override { return false; }

  const Casino::ProductData ProductData;
};

class ForceCloseCurrentPopupEvent : public ClientEvent {
 public:
  std::string Type() const override { return "ForceCloseCurrentPopup"; }
  bool IsPopup() const override { return false; }
};

class ShowCasinoWidgetPanelEvent : public ClientEvent {
 public:
  ShowCasinoWidgetPanelEvent(Casino::WidgetType widgetType, bool addToEndOfQueue)
      : ClientEvent(addToEndOfQueue ? EventPriority::EndOfQueue() : EventPriority::StartOfQueue()),
        WidgetType(widgetType) {}
  std::string Type() const override { return "ShowCasinoWidgetPanel"; }
  bool IsPopup() const override { return false; }

  const Casino::WidgetType WidgetType;
};

// Offers to watch an advert, for example to play a game that is still locked.
class TriggerIntegratedAdsWatchPopupEvent : public ClientEvent {
 public:
  TriggerIntegratedAdsWatchPopupEvent(Casino::AdType adType, const std::string& gameId, bool expired);
  std::string Type() const override { return "TriggerIntegratedAdsWatchPopup"; }

  const Casino::AdType AdType;
  const std::string GameId;
  const std::int64_t UnlockTime;  // what the advert brings: milliseconds in which the game is open, or -1
  const bool Expired;             // the game was open for a while
};

class TriggerUnderMaintenanceEvent : public TriggerMessageEvent {
 public:
  explicit TriggerUnderMaintenanceEvent(const std::string& text = "") {
    message = text.empty() ? "This feature is currently unavailable." : text;
    assetData = Integration::AssetData::FromId("casino_carousel/Popup_UnderMaintenance");
  }
  std::string Type() const override { return "TriggerUnderMaintenancePopup"; }
  float Priority() const override { return EventPriority::TriggerUnderMaintenancePopup; }
  void ParseData(const INetworkData&) override {}
};

}  // namespace Vorq::Casino

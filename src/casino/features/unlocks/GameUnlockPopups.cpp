/*
 * Fills two promotion popups from one kind of event, TriggerPromoGameUnlockPopupEvent, by
 * switching parts of their scenes on and off. The data comes in through SetData, which hands it to
 * the base class first and goes no further if the event is of another type. The countdown popup
 * also listens for changes in the availability of adverts, so its offer of one can be decided
 * again long after SetData.
 */
#include "casino/events/server/GameUnlockEvents.h"
#include "casino/features/Feature.h"
#include "casino/icons/VipIcon.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

// A game that is open to everybody, or first to those of a VIP tier. The button opens it.
class PromoGameUnlockPopup final : public PopupCTALaunchGameComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTALaunchGameComponent::Describe(fields);
    fields("NewGameOpenToAll, FeaturedGame, VipEarlyAccess", newGameOpenToAll, featuredGame, vipEarlyAccess);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTALaunchGameComponent::SetData(eventData);
    const auto promotion = eventData.As<TriggerPromoGameUnlockPopupEvent>();
    if (!promotion) return;
    const bool isForVips = promotion->VipUnlockLevel.has_value();
    // Just one of the three parts is chosen. A VIP tier wins over both flags, and FeaturedGame
    // wins over NewGame: with both flags set and no tier, isNew is false and featuredGame is
    // picked. The same happens with neither flag set.
    const bool isNew = promotion->NewGame && !promotion->FeaturedGame;
    Switch(vipEarlyAccess, isForVips);
    Switch(newGameOpenToAll, !isForVips && isNew);
    Switch(featuredGame, !isForVips && !isNew);
  }

 private:
  Ref<SceneObject> newGameOpenToAll, featuredGame, vipEarlyAccess;
};
static const Registered<PromoGameUnlockPopup> registeredPromoGameUnlockPopup;

// Some may play a game before the others. Whoever is not among them may watch an advert for it.
class PromoGameUnlockCountdownPopup final : public PopupCTAComponent {
 public:
  void Describe(Fields& fields) override {
    PopupCTAComponent::Describe(fields);
    fields("Qualified, NonQualified, VipIcon", qualified, nonQualified, vipIcon);
  }

  void SetData(const Counted<IEventData>& eventData) override {
    PopupCTAComponent::SetData(eventData);
    const auto promotion = eventData.As<TriggerPromoGameUnlockPopupEvent>();
    if (!promotion) return;
    SetExpirationTime(promotion->ExpiryTime);
    if (vipIcon) {
      vipIcon->Owner().SetActive(promotion->VipUnlockLevel.has_value());
      // The level is optional and may be read only when it holds a value.
      if (promotion->VipUnlockLevel) vipIcon->SetVipLevel(*promotion->VipUnlockLevel);
    }
    Switch(qualified, promotion->Qualified);
    Switch(nonQualified, !promotion->Qualified);
    SetWatchAdMachineId(promotion->Machines.empty() ? "" : promotion->Machines[0]);
    // This has to follow the two switches, because UpdateAdvert reads whether nonQualified is
    // active.
    UpdateAdvert();
  }

 protected:
  void OnCreated() override {
    PopupCTAComponent::OnCreated();
    const auto adverts = IIntegratedAdsProxy::Instance();
    if (adverts) adverts->AdAvailabilityChanged.Add(this, &PromoGameUnlockCountdownPopup::UpdateAdvert);
  }

 private:
  // There may be one later.
  void UpdateAdvert() { ShowWatchAd(nonQualified && nonQualified->Active()); }

  Ref<SceneObject> qualified, nonQualified;
  Ref<VipIcon> vipIcon;
};
static const Registered<PromoGameUnlockCountdownPopup> registeredPromoGameUnlockCountdownPopup;

}  // namespace Vorq::Casino

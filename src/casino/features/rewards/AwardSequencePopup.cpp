#include "AwardSequencePopup.h"

#include "base/commands/offers/PiggyBank.h"
#include "base/commands/rewards/PeriodicBonus.h"
#include "casino/features/Feature.h"
#include "casino/icons/BundledPicture.h"
#include "casino/model/IAnimationOverlayController.h"
#include "engine/input/Input.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

// The coins of a purchase on their way. Several purchases of a kind make one stream.
class PurchaseCoinsEvent : public ServerEventData {
 public:
  void ParseData(const INetworkData& data) override {
    ServerEventData::ParseData(data);
    SetView("casino_shared_prefabs/PurchaseAnimation_CoinFlourish");
    TakeValue(data["delivered"]["coins"], totalCoinsAwarded);
  }
  bool ConsolidateEvent(const INetworkData& data) override {
    totalCoinsAwarded += ValueOr(data["delivered"]["coins"], std::int64_t{0});
    return true;
  }

 protected:
  explicit PurchaseCoinsEvent(const char* type) : ServerEventData(type, EventPriority::CoinPurchase) {}
};

class PurchaseHourlyBonusEvent final : public PurchaseCoinsEvent {
 public:
  PurchaseHourlyBonusEvent() : PurchaseCoinsEvent(ServerCommands::PurchaseHourlyBonus) {}
};
static const ServerEvent<PurchaseHourlyBonusEvent> hourlyBonus(ServerCommands::PurchaseHourlyBonus);

class PurchasePiggyBankEvent final : public PurchaseCoinsEvent {
 public:
  PurchasePiggyBankEvent() : PurchaseCoinsEvent(ServerCommands::PurchasePiggyBank) {}
};
static const ServerEvent<PurchasePiggyBankEvent> piggyBank(ServerCommands::PurchasePiggyBank);

static const Registered<AwardSequencePopup> registeredAwardSequencePopup;

static auto& Presenters() {
  static Registry<ProductDeliverableType, AwardPresenter::Make> presenters;
  return presenters;
}
void AwardPresenter::Register(ProductDeliverableType type, Make make) { Presenters().Add(type, make); }

void AwardSequencePopup::Describe(Fields& fields) {
  PopupLayerComponent::Describe(fields);
  fields(NAMED(background, boundsContainer, container, tallyMeter, valueText, vipIcons));
  fields("StartTally", &AwardSequencePopup::StartTally);
  fields("TriggerHiding", &AwardSequencePopup::TriggerHiding);
}

void AwardSequencePopup::SetSequence(ProductDeliverableType type, std::int64_t reward) {
  productDeliverableType = type;
  if (valueText) valueText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(reward));
}

void AwardSequencePopup::SetTally(std::int64_t total, std::int64_t reward) {
  tallyAmount = total;
  if (tallyMeter) tallyMeter->SetBalance(total - reward, false, false);
}

void AwardSequencePopup::SetVipLevel(VipLevel level) {
  if (vipIcons) vipIcons->SetVipLevel(level);
}

void AwardSequencePopup::SetGameUnlockSequence(const std::string& assetId) {
  if (container) BundledPicture::Show(*container, Integration::AssetData::FromId(assetId));
}

std::optional<Rect> AwardSequencePopup::BoundsContainer() const {
  return boundsContainer ? std::optional(boundsContainer->EnsureRect().WorldRect()) : std::nullopt;
}

// All its steps still come, for the coins have to fly.
void AwardSequencePopup::Update() {
  static constexpr float inHaste = 8;
  if (componentAnimator && Input::Pressed()) componentAnimator->speed = inHaste;
}

void AwardSequencePopup::HidePopup() {
  if (background) background->Hide();
  ComponentHiding();
}

void AwardSequencePopup::StartTally() {
  if (tallyMeter) tallyMeter->SetBalance(tallyAmount, true, false);
  if (productDeliverableType == ProductDeliverableType::Coins) CoinTallyStartedEvent();
}

class AwardSequencePopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<AwardSequencePopup>();
    if (!popup) return LogIncompatibleComponentError();
    popup->AwardSequenceCompleteEvent.Add(this, &AwardSequencePopupController::AwardSequenceCompleteHandler);
    popup->CoinTallyStartedEvent.Add(this, &AwardSequencePopupController::CoinTallyStartedHandler);
    if (const auto bought = eventData.As<PurchaseCoinsEvent>()) {
      popup->SetSequence(ProductDeliverableType::Coins, bought->TotalCoinsAwarded());
    }
    const auto award = eventData.As<TriggerAwardSequencePresentationEvent>();
    if (!award) return;
    for (const ProductDeliverableData& goods : award->Deliverables) Present(goods, *award);
  }

 private:
  void Present(const ProductDeliverableData& goods, const TriggerAwardSequencePresentationEvent& award) {
    using enum ProductDeliverableType;
    const auto player = ICasinoModel::Instance()->PlayerModel();
    popup->SetSequence(goods.Type, goods.Value);
    if (goods.Type == BingoBalls) popup->SetTally(award.BingoBallCount, goods.Value);
    if (goods.Type == BingoPowerUpBalls) popup->SetTally(award.PowerUpBallCount, goods.Value);
    if (goods.Type == Diamonds) popup->SetTally(player->DiamondBalance(), goods.Value);
    if (goods.Type == GameUnlock) popup->SetGameUnlockSequence(goods.Id);
    if (goods.Type == PlayerLevel) popup->SetTally(player->Level(), goods.Value);
    const bool isVip = goods.Type == VipExperience || goods.Type == ProductDeliverableType::VipLevel;
    if (isVip) popup->SetVipLevel(award.PreviousVipLevel.value_or(player->VipLevel()));
    if (const auto make = Presenters().Find(goods.Type)) {
      presenters.push_back((*make)());
      presenters.back()->Present(*popup, goods, award);
    }
  }

  void AwardSequenceCompleteHandler() { popup->HidePopup(); }

  void CoinTallyStartedHandler() {
    const std::optional<Rect> bounds = popup->BoundsContainer();
    if (bounds) IAnimationOverlayController::Instance()->BringCoins(*bounds);
  }

  Ref<AwardSequencePopup> popup;
  std::vector<Owned<AwardPresenter>> presenters;
};
static const PopupControllerFor<AwardSequencePopupController> presentation(PopupLayerComponentType::AwardSequence);
static const PopupControllerFor<AwardSequencePopupController> purchase(PopupLayerComponentType::PurchaseAnimation);

}  // namespace Vorq::Casino

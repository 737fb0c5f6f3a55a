/*
 * Shows an award and counts the player's meter up to the new total. The controller fills the popup
 * from the event's deliverables in Init, before the clip's steps need the values. StartTally then
 * moves the meter and, for coins, makes the controller send a stream of them to the balance.
 * TriggerHiding goes out to the controller and comes back as HidePopup, and the end of the clip
 * completes the hiding.
 */
#include "AwardSequenceEvent.h"
#include "casino/features/Feature.h"
#include "casino/icons/BundledPicture.h"
#include "casino/icons/VipIcon.h"
#include "foundation/formats/CoinUtils.h"

namespace Vorq::Casino {

// Shows for a moment what the player was given, and goes by itself. Its clip calls the steps: StartTally, TriggerHiding
// and at the end AnimationComplete.
class AwardSequencePopup final : public PopupLayerComponent {
 public:
  void Describe(Fields& fields) override {
    PopupLayerComponent::Describe(fields);
    fields(NAMED(background, boundsContainer, container, tallyMeter, valueText, vipIcons));
    // The clip reaches the steps by these names, so a name must be changed in both places or the
    // step is not called.
    fields("StartTally", &AwardSequencePopup::StartTally);
    fields("TriggerHiding", &AwardSequencePopup::TriggerHiding);
  }

  // The type is kept because StartTally needs it later to tell whether coins should fly.
  void SetSequence(ProductDeliverableType type, std::int64_t reward) {
    productDeliverableType = type;
    if (valueText) valueText->SetText(Integration::CoinUtils::ConvertNumberToCoinString(reward));
  }
  // The meter counts up to what the player has now.
  void SetTally(std::int64_t total, std::int64_t reward) {
    // With a total of 120 and a reward of 20 the meter is set to 100 now, and StartTally moves it
    // to 120. The total passed in must already include the reward.
    tallyAmount = total;
    if (tallyMeter) tallyMeter->SetBalance(total - reward, false, false);
  }
  void SetVipLevel(VipLevel level) {
    if (vipIcons) vipIcons->SetVipLevel(level);
  }

  void SetGameUnlockSequence(const std::string& assetId) {
    if (container) BundledPicture::Show(*container, Integration::AssetData::FromId(assetId));
  }

  // From where the coins fly. In the world.
  std::optional<Rect> BoundsContainer() const {
    // The result is empty when the view has no such area, and the controller then lets no coins
    // fly.
    return boundsContainer ? std::optional(boundsContainer->EnsureRect().WorldRect()) : std::nullopt;
  }
  // Begins the hiding only. The popup counts as hidden when the clip ends and AnimationComplete
  // runs, so a clip that never ended would leave it half closed.
  void HidePopup() {
    if (background) background->Hide();
    ComponentHiding();
  }

  Event<> AwardSequenceCompleteEvent;
  Event<> CoinTallyStartedEvent;

 protected:
  void AnimationComplete() override { ComponentHidden(); }

 private:
  void StartTally() {
    if (tallyMeter) tallyMeter->SetBalance(tallyAmount, true, false);
    // Other kinds move just the meter; the stream leads to the coin balance and would be wrong for
    // diamonds or balls.
    if (productDeliverableType == ProductDeliverableType::Coins) CoinTallyStartedEvent();
  }
  void TriggerHiding() { AwardSequenceCompleteEvent(); }

  Ref<ScreenDim> background;
  Ref<SceneObject> boundsContainer;
  Ref<SceneObject> container;  // for the picture of a game
  Ref<TallyMeter> tallyMeter;
  Ref<PlaceholderText> valueText;
  Ref<VipIcon> vipIcons;
  // Where StartTally moves the meter to; SetTally must have run before.
  std::int64_t tallyAmount = 0;
  ProductDeliverableType productDeliverableType = ProductDeliverableType::Unknown;
};
static const Registered<AwardSequencePopup> registeredAwardSequencePopup;

class AwardSequencePopupController final : public PopupComponentController {
 public:
  void Init(Ref<IPopupLayerComponent> popupComponent, bool rootLevelPopup, Counted<IEventData> eventData) override {
    PopupComponentController::Init(popupComponent, rootLevelPopup, eventData);
    popup = popupComponent.As<AwardSequencePopup>();
    if (!popup) return LogIncompatibleComponentError();
    // Attached before the award is looked at, so a popup that came without one can still close
    // itself.
    popup->AwardSequenceCompleteEvent.Add(this, &AwardSequencePopupController::AwardSequenceCompleteHandler);
    popup->CoinTallyStartedEvent.Add(this, &AwardSequencePopupController::CoinTallyStartedHandler);
    const auto award = eventData.As<TriggerAwardSequencePresentationEvent>();
    if (!award) return;
    // The popup has a single text and a single type, so with several deliverables the last one
    // decides both.
    for (const ProductDeliverableData& goods : award->Deliverables) Present(goods, *award);
  }

 private:
  // Fills in what the kind of goods calls for, and a kind not named here shows just its value. The
  // counts of balls come with the award, while diamonds and level are read from the player as they
  // are now.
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
    // The level before the award is preferred, so that the icon starts from the old one. If the
    // award does not tell it, the player's present level is used.
    if (isVip) popup->SetVipLevel(award.PreviousVipLevel.value_or(player->VipLevel()));
  }

  void AwardSequenceCompleteHandler() { popup->HidePopup(); }

  // Called from the clip's StartTally, so the coins set off as the counting begins. They start
  // from the popup's area and end at the balance in the top bar.
  void CoinTallyStartedHandler() {
    const std::optional<Rect> bounds = popup->BoundsContainer();
    if (!bounds) return;
    IAnimationOverlayController::Instance()->CreateAndPlayStreamAnimation(
        AnimationOverlayType::CoinStream,
        {.EmissionDuration = 2, .EndPointId = UIAnimationPoint::TopHudCoinBalance, .StartBounds = bounds});
  }

  Ref<AwardSequencePopup> popup;
};
static const PopupControllerFor<AwardSequencePopupController> controller(PopupLayerComponentType::AwardSequence);

}  // namespace Vorq::Casino

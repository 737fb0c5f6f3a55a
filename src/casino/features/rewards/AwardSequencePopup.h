#pragma once

#include "AwardSequenceEvent.h"
#include "casino/icons/VipIcon.h"
#include "casino/popups/PopupLayerComponent.h"
#include "casino/views/ScreenDim.h"
#include "engine/objects/Owned.h"
#include "foundation/texts/PlaceholderText.h"
#include "foundation/texts/TallyMeter.h"

namespace Vorq::Casino {

// Shows for a moment what the player was given, and goes by itself, or sooner with a tap. Its clip calls the steps:
// StartTally, TriggerHiding and at the end AnimationComplete. Goods with which the player can do something right away
// derive their own.
class AwardSequencePopup : public PopupLayerComponent {
 public:
  void Describe(Fields& fields) override;

  void SetSequence(ProductDeliverableType type, std::int64_t reward);
  // The meter counts up to what the player has now.
  void SetTally(std::int64_t total, std::int64_t reward);
  void SetVipLevel(VipLevel level);
  void SetGameUnlockSequence(const std::string& assetId);

  // From where the coins fly. In the world.
  std::optional<Rect> BoundsContainer() const;
  virtual void HidePopup();

  Event<> AwardSequenceCompleteEvent;
  Event<> CoinTallyStartedEvent;

 protected:
  void Update() override;
  void AnimationComplete() override { ComponentHidden(); }
  virtual void StartTally();
  virtual void TriggerHiding() { AwardSequenceCompleteEvent(); }

 private:
  Ref<ScreenDim> background;
  Ref<SceneObject> boundsContainer;
  Ref<SceneObject> container;  // for the picture of a game
  Ref<TallyMeter> tallyMeter;
  Ref<PlaceholderText> valueText;
  Ref<VipIcon> vipIcons;
  std::int64_t tallyAmount = 0;
  ProductDeliverableType productDeliverableType = ProductDeliverableType::Unknown;
};

// Stands between such goods and the casino for as long as they are presented. The feature's .cpp has one:
//
//   static const AwardPresenterFor<BoosterPackPresenter> packs({CardCollectBoosterPackSmall, …});
class AwardPresenter : public Object {
 public:
  virtual void Present(AwardSequencePopup& popup, const ProductDeliverableData& goods,
                       const TriggerAwardSequencePresentationEvent& award) = 0;

  using Make = Owned<AwardPresenter> (*)();
  static void Register(ProductDeliverableType type, Make make);
};

template <std::derived_from<AwardPresenter> T>
class AwardPresenterFor {
 public:
  AwardPresenterFor(std::initializer_list<ProductDeliverableType> types) {
    for (const auto type : types) {
      AwardPresenter::Register(type, [] { return Owned<AwardPresenter>(Engine::Make<T>()); });
    }
  }
};

}  // namespace Vorq::Casino

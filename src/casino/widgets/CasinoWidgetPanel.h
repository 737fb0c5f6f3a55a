#pragma once

#include "casino/model/IAnimationOverlayController.h"
#include "casino/model/widgets/IWidgetModel.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/TextFieldWrapper.h"
#include "foundation/views/ReversableAnimatedComponent.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"
#include "integration/casino/ProgressivePanelType.h"
#include "integration/games/GameLocation.h"

namespace Vorq::Casino {

// One feature at large beside a game, in the place of the menu: a jackpot, the bingo card, the pet. Each feature
// derives its own. A tap on it leads to the feature's popup, and its hide button back to the menu.
class CasinoWidgetPanel : public Foundation::ReversableAnimatedComponent, public virtual IPointerHandler {
 public:
  void Describe(Fields& fields) override;

  Casino::WidgetType WidgetType() const { return WidgetTypeOf(widgetType); }
  // It has the player's attention: no tooltip may bring the menu in front of it.
  virtual bool FocusedState() const { return false; }
  // It covers a part of the game.
  virtual bool ExpandedState() const { return false; }
  bool TooltipShowing() const { return tooltip && tooltip->ShownOrShowing(); }

  // What a feature's panel shows.
  virtual void FindModel() {}  // that of its feature, if there is one by now
  virtual void SetModel(const Ref<IDataUpdateModel>& /*model*/) {}
  virtual void ClearModelReference() {}

  virtual void MuteAudio(bool /*mute*/) {}
  // Makes room for a jackpot that a game lets fly here, and returns where it ends. Empty when there is none.
  virtual Ref<SceneObject> ShowProgressiveWidget(Integration::ProgressivePanelType /*progressiveType*/,
                                                 const std::string& /*casinoTriggeredProgressiveId*/) {
    return {};
  }
  virtual void HideProgressiveWidget() {}

  virtual void ConfigureForGameLocation(Integration::GameLocation /*location*/) {}

  // Where what the player wins flies to while the panel is open.
  virtual std::map<UIAnimationPoint, Rect> AnimationPoints() const { return {}; }
  // Balls that are still on their way are not to be counted.
  virtual void WithholdBallsFromNotificationCount(int /*bingoBalls*/, int /*powerUpBalls*/) {}
  // Coins that a spin has won for the feature, and how long they will go on arriving.
  virtual bool WinningSpinQueued() const { return false; }
  virtual void PlayWinningSpinAnimation(float /*duration*/) {}

  // Whether taps are passed on.
  virtual void Enable();
  virtual void Disable();
  using ReversableAnimatedComponent::Show;
  void Show(bool autoHide) override;

  // Darkens the panel while the menu lies over it.
  void ShowDimmingOverlay() { ShowDimming(true); }
  void HideDimmingOverlay() { ShowDimming(false); }

  // The small counter to which bingo balls fly while another panel than that of bingo is open.
  bool HasBingoWidget() const { return bingoWidgetAnimator && bingoWidgetTransform && bingoWidgetBallCountText; }
  Rect BingoWidgetBounds() const { return bingoWidgetTransform->EnsureRect().WorldRect(); }
  void ShowBingoBallCountWidget();
  void SetBingoBallCount(int count, bool hideAfterIncrement);

  std::string AssetId;  // of the template that it was made from
  Event<CasinoWidgetPanel&> FocusedStateChangedEvent;
  Event<CasinoWidgetPanel&> HideButtonClickEvent;
  Event<CasinoWidgetPanel&> WidgetClickEvent;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void OnPointerClick(const PointerEvent& event) override;
  virtual void HideButtonClickHandler(Foundation::IAnalyticButton& button);

  bool enabledState = true;
  Ref<Foundation::SelfClosingAnimatedComponent> tooltip;

 private:
  void ShowDimming(bool show);

  std::string widgetType;  // as the server calls the feature
  Ref<SceneObject> dimmingOverlay;
  Ref<Foundation::AnalyticButton> hideButton;
  Ref<Foundation::AnimatedComponent> bingoWidgetAnimator;
  Ref<SceneObject> bingoWidgetTransform;
  Ref<Foundation::TextFieldWrapper> bingoWidgetBallCountText;
};

}  // namespace Vorq::Casino

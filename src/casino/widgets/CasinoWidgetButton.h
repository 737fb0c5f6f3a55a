#pragma once

#include "casino/model/widgets/IWidgetModel.h"
#include "casino/texts/CountdownClock.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/views/SelfClosingAnimatedComponent.h"

namespace Vorq::Casino {

// The button of one feature, in the lobby's footer or in the menu beside a game. Each feature derives its own, and
// shows on it how things stand.
class CasinoWidgetButton : public Foundation::AnimatedButton {
 public:
  void Describe(Fields& fields) override;

  Casino::WidgetType WidgetType() const { return WidgetTypeOf(widgetType); }

  virtual bool HasTooltip() const { return bool(tooltip); }
  // Until it has gone altogether.
  virtual bool TooltipShowing() const;
  virtual void ShowTooltip();
  virtual void HideTooltip();

  // What the player gets for a tap from the button itself. True when that is all, and the feature's popup stays closed.
  virtual bool AnswerClick() { return false; }
  // Whether a tap beside a game opens the feature's panel there, if it has one.
  virtual bool OpensPanel() const { return true; }

  // What a feature's button shows.
  virtual void FindModel() {}  // that of its feature, if there is one by now
  virtual void SetModel(const Ref<IDataUpdateModel>& /*model*/) {}
  virtual void ClearModelReference() {}

  // Where what the player wins for the feature flies to. What is still on its way is not to be counted.
  virtual Rect AnimationTargetBounds() const { return Owner().EnsureRect().WorldRect(); }
  virtual void WithholdBallsFromNotificationCount(int /*balls*/) {}

  void ShowSeparator(bool show);
  void ShowUnderMaintenance(bool show);
  // In milliseconds of the server's clock.
  void SetCountdownTime(std::int64_t time);

  std::string AssetId;  // of the template that it was made from
  Event<CasinoWidgetButton&> TooltipHiddenEvent;

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnDestroyed() override;

  Ref<CountdownClock> countdownClock;
  Ref<Foundation::SelfClosingAnimatedComponent> tooltip;

 private:
  void TooltipHiddenHandler(Foundation::IVisualComponent&) { TooltipHiddenEvent(*this); }

  std::string widgetType;  // as the server calls the feature
  Ref<SceneObject> separator, underMaintenanceIcon;
};

}  // namespace Vorq::Casino

#pragma once

#include <set>

#include "CasinoWidgetButton.h"

namespace Vorq::Casino {

// Tells the player that a feature rests for a while. False when it does not.
bool TellUnderMaintenance(const std::vector<WidgetData>& widgets, WidgetType type);

// The buttons in the footer or in the menu beside a game, kept in step with what the server offers.
class WidgetButtons : public Object {
 public:
  WidgetButtons(SceneObject& container, WidgetTooltipLocation location) : container(&container), location(location) {}

  // A button for each widget, in that order. It stays the same one for as long as its widget is offered.
  void Show(const std::vector<WidgetData>& widgets);
  // Whether one is missing until this bundle is loaded.
  bool Awaits(const std::string& bundleId) const { return awaitedBundles.contains(bundleId); }
  const std::vector<Ref<CasinoWidgetButton>>& All() const { return buttons; }
  // The first of that type.
  Ref<CasinoWidgetButton> Find(WidgetType type) const;

  void Enable();
  void Disable();
  // A tooltip from the queue.
  void ShowTooltip(CasinoWidgetButton& button);
  // Takes them back, so that the next one may be shown.
  void HideTooltips();
  // With each message: a model may come after its button, and be another one after a login.
  void FindModels();

  Event<CasinoWidgetButton&> ClickEvent;
  Event<> TooltipHiddenEvent;

 private:
  Ref<CasinoWidgetButton> Create(const Integration::AssetData& view);
  void Remove(CasinoWidgetButton& button);
  void ClickHandler(Foundation::IAnalyticButton& button);
  void TooltipHiddenHandler(CasinoWidgetButton& button);
  void TellHidden();

  const Ref<SceneObject> container;
  const WidgetTooltipLocation location;
  std::vector<Ref<CasinoWidgetButton>> buttons;
  std::set<std::string> awaitedBundles;
  std::optional<WidgetType> tooltipShown;  // as far as the model knows
  bool isEnabled = false;
};

}  // namespace Vorq::Casino

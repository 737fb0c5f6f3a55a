#pragma once

#include "WidgetType.h"
#include "casino/model/IDataUpdateModel.h"
#include "integration/AssetData.h"

namespace Vorq::Casino {

// What the server's name for a widget stands for: mostly the type of that name. Several jackpots share one widget.
WidgetType WidgetTypeOf(std::string_view serverName);

enum class WidgetTooltipLocation { Footer, Panel };

struct WidgetData {
  Integration::AssetData AssetData;
  std::string Id;  // the server's name for it
  bool IsUnderMaintenance = false;
  WidgetType Type = WidgetType::Generic;
};

// Which widgets the server offers the player, in its order, and which of their tooltips wait to be shown.
class IWidgetModel : public virtual IDataUpdateModel {
 public:
  virtual std::vector<WidgetData> FooterWidgetButtons() const { return {}; }
  virtual std::vector<WidgetData> WidgetPanelMenuButtons() const { return {}; }
  virtual std::vector<WidgetData> WidgetPanels() const { return {}; }
  virtual void RemoveAllWidgetsOfType(WidgetType type) {}

  virtual bool TooltipQueued() const { return {}; }
  virtual bool TooltipShown() const { return {}; }
  virtual std::vector<WidgetType> QueuedTooltips() const { return {}; }
  virtual void AddWidgetTooltipToQueue(WidgetType type, bool addToFrontOfQueue) {}
  virtual void RemoveWidgetTooltipFromQueue(WidgetType type) {}
  virtual void ClearWidgetTooltipQueue() {}
  virtual bool TooltipQueuePaused() const { return {}; }
  virtual void PauseWidgetTooltipQueue(bool pause) {}
  virtual void WidgetTooltipShown(WidgetType type) {}
  virtual void WidgetTooltipHidden(WidgetType type) {}

  // Whether a view of that widget has a place for its tooltip there.
  virtual bool CheckWidgetTooltipLocationForWidgetType(WidgetTooltipLocation location, WidgetType type) const {
    return {};
  }
  virtual void RegisterWidgetTooltipLocation(WidgetTooltipLocation location, WidgetType type) {}

  Event<> WidgetTooltipAddedToQueueEvent;
  Event<bool> WidgetTooltipQueuePausedStateChangedEvent;
};

}  // namespace Vorq::Casino

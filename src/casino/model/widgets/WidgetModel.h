#pragma once

#include "IWidgetModel.h"
#include "casino/model/DataUpdateModel.h"

namespace Vorq::Casino {

class WidgetModel : public DataUpdateModel, public virtual IWidgetModel {
 public:
  void UpdateData(const INetworkData& message) override;
  void ForgetAccount() override { tooltipQueue.clear(); }

  std::vector<WidgetData> FooterWidgetButtons() const override { return footerWidgetButtons; }
  std::vector<WidgetData> WidgetPanelMenuButtons() const override { return panelWidgetButtons; }
  std::vector<WidgetData> WidgetPanels() const override { return widgetPanels; }
  void RemoveAllWidgetsOfType(WidgetType type) override;

  bool TooltipQueued() const override { return !tooltipQueue.empty(); }
  bool TooltipShown() const override { return !tooltipsShown.empty(); }
  std::vector<WidgetType> QueuedTooltips() const override { return tooltipQueue; }
  void AddWidgetTooltipToQueue(WidgetType type, bool addToFrontOfQueue) override;
  void RemoveWidgetTooltipFromQueue(WidgetType type) override { std::erase(tooltipQueue, type); }
  void ClearWidgetTooltipQueue() override { tooltipQueue.clear(); }
  bool TooltipQueuePaused() const override { return tooltipQueuePaused; }
  void PauseWidgetTooltipQueue(bool pause) override;
  void WidgetTooltipShown(WidgetType type) override;
  void WidgetTooltipHidden(WidgetType type) override;
  bool CheckWidgetTooltipLocationForWidgetType(WidgetTooltipLocation location, WidgetType type) const override;
  void RegisterWidgetTooltipLocation(WidgetTooltipLocation location, WidgetType type) override;

 private:
  void Rebuild(const INetworkData& data);
  bool HasBingo() const;

  std::vector<WidgetData> footerWidgetButtons, panelWidgetButtons, widgetPanels;
  std::vector<WidgetType> tooltipQueue, tooltipsShown, availableFooterTooltips, availablePanelTooltips;
  bool tooltipQueuePaused = false;
};

}  // namespace Vorq::Casino

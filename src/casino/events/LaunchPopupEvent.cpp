#include "LaunchPopupEvent.h"

#include "base/TakeValue.h"

namespace Vorq::Casino {

// A function, because popups register before main begins.
static auto& NamedPopups() {
  static std::map<std::string, NamedPopup::Properties> popups;
  return popups;
}

NamedPopup::NamedPopup(const std::string& type, const Properties& properties) { NamedPopups()[type] = properties; }

LaunchPopupEvent::LaunchPopupEvent(const std::string& type, const std::optional<Integration::AssetData>& view,
                                   std::optional<float> wantedPriority)
    : type(type) {
  const auto known = NamedPopups().find(type);
  if (known != NamedPopups().end()) {
    const NamedPopup::Properties& popup = known->second;
    consolidate = popup.consolidates;
    if (!popup.view.empty()) assetData = Integration::AssetData::FromId(popup.view);
    priority = popup.priority ? *popup.priority : EventPriority::StartOfQueue();
    if (popup.mayBeWished && wantedPriority) priority = *wantedPriority;
  }
  if (view) assetData = view;
}

void ShareableEventData::ParseData(const INetworkData& data) {
  EventData::ParseData(data);
  const std::string url = Integration::TextOf(data["shareUrl"]);
  if (!url.empty()) shareUrl = url;
}

}  // namespace Vorq::Casino

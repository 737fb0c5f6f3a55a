#include "LaunchPopupEvent.h"

#include "base/TakeValue.h"
#include "casino/model/Registry.h"

namespace Vorq::Casino {

// A function, because popups register before main begins.
static auto& NamedPopups() {
  static Registry<std::string, NamedPopup::Properties> popups;
  return popups;
}

NamedPopup::NamedPopup(const std::string& type, const Properties& properties) { NamedPopups().Add(type, properties); }

LaunchPopupEvent::LaunchPopupEvent(const std::string& type, const std::optional<Integration::AssetData>& view,
                                   std::optional<float> wantedPriority)
    : type(type) {
  if (const NamedPopup::Properties* const popup = NamedPopups().Find(type)) {
    consolidate = popup->consolidates;
    if (!popup->view.empty()) assetData = Integration::AssetData::FromId(popup->view);
    if (popup->viewNow) assetData = popup->viewNow();
    priority = popup->priority ? *popup->priority : EventPriority::StartOfQueue();
    if (popup->mayBeWished && wantedPriority) priority = *wantedPriority;
  }
  if (view) assetData = view;
}

void ShareableEventData::ParseData(const INetworkData& data) {
  EventData::ParseData(data);
  const std::string url = Integration::TextOf(data["shareUrl"]);
  if (!url.empty()) shareUrl = url;
}

}  // namespace Vorq::Casino

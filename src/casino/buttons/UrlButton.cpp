#include "UrlButton.h"

#include "platform/device/Device.h"

namespace Vorq::Casino {

static const Registered<UrlButton> registeredUrlButton;

void UrlButton::Describe(Fields& fields) {
  AnalyticButton::Describe(fields);
  fields("Url", url);
}

void UrlButton::OnInputClick() {
  AnalyticButton::OnInputClick();
  if (EnabledState() && !url.empty()) Platform::Device::OpenLink(url);
}

}  // namespace Vorq::Casino

#include "FacebookUtils.h"

#include "base/AppSettings.h"

namespace Vorq::Casino {

static const Registered<FacebookUtils> registeredFacebookUtils;

FacebookUtils& FacebookUtils::Instance() {
  static Ref<FacebookUtils> instance;
  if (!instance) instance = &World::Instance().MakePermanent<FacebookUtils>();
  return *instance;
}

void FacebookUtils::OpenFanPage() {
  if (!opening) opening = StartRoutine(OpenPage());
}

// Nobody says whether there is such an app. If there is, this one gives way to it.
Routine FacebookUtils::OpenPage() {
  const auto& pages = Integration::AppSettings::deployment;
  openedInApp = false;
  if (Platform::Device::OpenLink(pages.AppFanPageUrl)) co_await RealSeconds(1);
  if (!openedInApp) Platform::Device::OpenLink(pages.FanPageUrl);
}

}  // namespace Vorq::Casino

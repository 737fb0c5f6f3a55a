#include "ServicesTest.h"
#include "base/AppSettings.h"
#include "casino/services/FacebookUtils.h"

namespace Vorq::Casino {

using Platform::Device;
using FacebookUtilsTest = ServicesTest;

TEST_F(FacebookUtilsTest, OpensThePageInTheBrowserOnlyWhereThereIsNoApp) {
  const auto& pages = Integration::AppSettings::deployment;
  Device::appLinks = {pages.AppFanPageUrl};
  for (const bool hasApp : {true, false, true}) {
    FacebookUtils::Instance().OpenFanPage();
    EXPECT_EQ(Device::requests.link, pages.AppFanPageUrl);
    if (hasApp) Device::Paused(true);
    Frames(70);
    EXPECT_EQ(Device::requests.link, hasApp ? pages.AppFanPageUrl : pages.FanPageUrl);
  }
}

}  // namespace Vorq::Casino

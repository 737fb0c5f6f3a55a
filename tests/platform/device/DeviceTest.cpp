#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "platform/Files.h"
#include "platform/device/Device.h"
#include "platform/device/Guid.h"
#include "platform/device/WallClock.h"
#include "platform/services/local/StandIn.h"
#include "platform/storage/Seal.h"

using Platform::Device;

TEST(DeviceTest, OpensSafeLinksOnly) {
  Device::appLinks = {"market://details?id=casino"};
  for (const char* link : {"https://casino.example/terms?a=b#c", "HTTPS://casino.example",
                           "mailto:help@casino.example?subject=Hello%20you&body=A%20%26%20B", "sms:?body=Play",
                           "market://details?id=casino"}) {
    EXPECT_TRUE(Device::OpenLink(link)) << link;
    EXPECT_EQ(Device::requests.link, link);
  }
  Device::requests.link.clear();
  for (const char* link :
       {"", "casino.example", "http://casino.example", "http://localhost", "file:///etc/passwd", "javascript:alert(1)",
        "market://details?id=other", "intent://x", "--help", "https:", "https://a.example/ -x", "mailto:a@b.c\nx",
        "mailto:a@b.c?body=x&attach=/etc/passwd", " https://a.example"}) {
    EXPECT_FALSE(Device::OpenLink(link)) << link;
  }
  EXPECT_EQ(Device::requests.link, "");
}

TEST(DeviceTest, KeepsItsId) {
  const TemporaryFolder folder;
  const std::string id = Device::About().id;
  EXPECT_TRUE(Platform::IsGuid(id));
  EXPECT_EQ(Platform::ReadFile(folder.path / "device-id"), id);
}

TEST(DeviceTest, KnowsItsIdAgain) {
  const TemporaryFolder folder;
  const std::string id = Platform::NewGuid();
  Platform::WriteFile(folder.path / "device-id", id);
  EXPECT_EQ(Device::About().id, id);
}

// With it alone a guest is signed in where his coins are worth money.
TEST(DeviceTest, SealsTheIdThatAnOlderVersionHasKept) {
  const TemporaryFolder folder;
  Platform::standInsServe = false;
  const std::string id = Platform::NewGuid();
  Platform::WriteFile(folder.path / "device-id", id);
  EXPECT_EQ(Device::About().id, id);
  const std::string kept = Platform::ReadFile(folder.path / "device-id");
  EXPECT_EQ(Platform::Unseal(kept), id);
  EXPECT_EQ(kept.find(id), kept.npos);
}

TEST(DeviceTest, HasAnotherIdWhereItsFolderIsCopiedTo) {
  const TemporaryFolder folder;
  Platform::standInsServe = false;
  const std::string id = Device::About().id;
  EXPECT_EQ(Platform::NameOfDevice(), id) << "the next time";
  EXPECT_FALSE(exists(folder.path / "device-id"));
  Platform::WriteFile(folder.path / "key", std::string(32, 'k'));
  EXPECT_NE(Platform::NameOfDevice(), id);
}

TEST(DeviceTest, GuidsDifferAndNameNoOtherFile) {
  const std::string guid = Platform::NewGuid();
  EXPECT_TRUE(Platform::IsGuid(guid)) << guid;
  EXPECT_NE(guid, Platform::NewGuid());
  for (const std::string& text : {std::string(), guid + "0", std::string(36, 'a'), "../../" + guid.substr(6)}) {
    EXPECT_FALSE(Platform::IsGuid(text)) << text;
  }
}

TEST(WallClockTest, KnowsTheTimeOfThePlayersPlace) {
  using Platform::WallClock;
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  constexpr std::int64_t hour = 3600 * 1000;
  constexpr std::int64_t summer = 1781776099000, winter = 1797576499000;  // in 2026
  EXPECT_EQ(WallClock::OffsetFromUtc(summer), 2 * hour);
  EXPECT_EQ(WallClock::OffsetFromUtc(winter), hour);
  const std::tm time = WallClock::LocalTime(winter);
  EXPECT_EQ(time.tm_year + 1900, 2026);
  EXPECT_EQ(time.tm_mon + 1, 12);
}

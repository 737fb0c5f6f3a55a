/*
 * Checks how AssetMap::Parse treats doubled addresses and entries of the wrong kind.
 */
#include <gtest/gtest.h>

#include "FromJson.h"
#include "network/bundles/AssetMap.h"

namespace Vorq::Network {

TEST(AssetMapTest, TheLaterOfTwoListsWithOneAddressHolds) {
  const AssetMap map = AssetMap::Parse(FromJson(R"({ "map": [
      { "location": "https://files/", "fileName": "a", "hash": "0cc175b9c0f1b6a831c399e269772661" },
      { "location": "https://files/", "fileName": "b" },
      { "location": "https://fi", "fileName": "les/a", "hash": "92eb5ffee6ae2fec3ad71c777531578f" } ] })"));
  ASSERT_EQ(map.assetMappings.size(), 2u);
  EXPECT_EQ(map.assetMappings[1].hash->Text(), "92eb5ffee6ae2fec3ad71c777531578f");
}

// It would end whoever asked, and the player would look at the loading screen for ever.
TEST(AssetMapTest, WhatIsOfTheWrongKindIsPassedOver) {
  const AssetMap map = AssetMap::Parse(FromJson(R"({ "clearBundles": ["old", { "name": "odd" }], "map": [
      { "location": "https://files/", "fileName": "a" }, "odd" ] })"));
  // In clearBundles just the odd entry is dropped, but in map a single one empties the whole list.
  EXPECT_EQ(map.clearBundles, std::vector<std::string>{"old"});
  EXPECT_TRUE(map.assetMappings.empty());
}

}  // namespace Vorq::Network

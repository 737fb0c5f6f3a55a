#pragma once

#include <fmt/format.h>

#include "FromJson.h"
#include "TestCasinoBundles.h"
#include "casino/features/Feature.h"
#include "casino/hub/CasinoModel.h"
#include "games/core/GameTest.h"

namespace Vorq::Casino {

// What is on offer, as the server's messages and its clock leave it. The clock starts at 0.
class PromotionsTest : public Games::Shared::GameTest {
 protected:
  static constexpr std::int64_t hour = 3'600'000, minute = 60'000;

  PromotionsTest() {
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    ICasinoModel::Use<CasinoModel>();
    Say("account/login/auto", R"({"player": {"accountId": "ann"}})");
    Wait(0);
  }
  static ICasinoModel& Models() { return *ICasinoModel::Instance(); }
  static void Say(const std::string& command, const std::string& data) {
    Models().NetworkDataReceivedHandler(FromJson(fmt::format(R"({{"command": "{}", "data": {}}})", command, data)));
  }
  // Until the server's clock says so. Tells what the models have asked for meanwhile.
  std::string Wait(std::int64_t until) {
    Models().UpdateServerTime(until);
    Frames(3);
    return Server().TakeRequests();
  }
  static bool IsQueued(const std::string& type) { return Models().EventQueueModel()->CheckEventQueueForType(type); }
};

}  // namespace Vorq::Casino

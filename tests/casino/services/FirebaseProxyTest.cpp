#include "ServicesTest.h"
#include "platform/services/local/LocalAnalytics.h"

namespace Vorq::Casino {

class FirebaseProxyTest : public ServicesTest {
 protected:
  // What the analytics service has heard since the last time: "login(Guest) level_up(Gold 7)".
  static std::string Told() {
    std::string told;
    for (const auto& [event, parameters] : std::exchange(Platform::LocalAnalytics::InUse().events, {})) {
      std::string values;
      for (const auto& [name, value] : parameters) {
        const std::string* const text = std::get_if<std::string>(&value);
        values += (values.empty() ? "" : " ") + (text ? *text : std::to_string(std::get<std::int64_t>(value)));
      }
      told += (told.empty() ? "" : " ") + event + "(" + values + ")";
    }
    return told;
  }
  std::string Tell(const std::string& command, const std::string& data) {
    Server().Send(R"({"command": ")" + command + R"(", "data": )" + data + "}");
    return Told();
  }
};

TEST_F(FirebaseProxyTest, TellsWhatPlayersDo) {
  const struct {
    const char *command, *data, *told;
  } cases[] = {
      {"account/login/guest", R"({"isNewPlayer": true, "player": {}})", "login(Guest) sign_up(Guest) tutorial_begin()"},
      {"machine/info", R"({"machineId": "Reels", "player": {"defaultRoom": "brim_volt"}})",
       "select_content(Tournament Reels)"},
      {"machine/spin", R"({"spinResult": {"BetInformation": {"IsFreeSpin": false, "TotalWager": 200}}})",
       "spend_virtual_currency(coins 200 Reels)"},
      {"machine/spin", R"({"spinResult": {"BetInformation": {"IsFreeSpin": true, "TotalWager": 200}}})", ""},
      {"minigame/play/DailyBonusMinigame", R"({"delivered": {"total": 50}})",
       "tutorial_complete() earn_virtual_currency(DailyBonus 50)"},
      {"minigame/play/DailyBonusMinigame", R"({"delivered": {"total": 60}})", "earn_virtual_currency(DailyBonus 60)"},
      {"GenericAccountConfig", R"({"tazzleBingoUnlockLevel": 7})", ""},
      {"LevelUp", R"({"player": {"vipLevel": "Gold", "level": 7}})", "level_up(Gold 7) join_group(4)"},
      {"VIPLevelUp", R"({"player": {"vipLevel": "Diamond"}})", "unlock_achievement(Diamond) join_group(9)"},
      {"PurchaseValidationSuccess", R"({"storeId": "s", "numPurchases": 1})", "join_group(1) join_group(2)"},
      {"ProgressiveJackpotHit", "{}", "earn_virtual_currency(ProgressiveJackpot 0)"},
      {"account/login/email", R"({"wasMerged": true, "player": {}})", "sign_up(Email) login(Email)"},
  };
  for (const auto& each : cases) EXPECT_EQ(Tell(each.command, each.data), each.told) << each.command;
  TakeLog();  // no store was open
}

TEST_F(FirebaseProxyTest, RespectsThoseWhoDoNotWantIt) {
  EXPECT_EQ(Tell("account/login/guest", R"({"player": {"extension": {"marketingOptOut": true}}})"), "");
  EXPECT_FALSE(Platform::LocalAnalytics::InUse().isCollecting);
  EXPECT_EQ(Tell("LevelUp", R"({"player": {"level": 7}})"), "");
}

}  // namespace Vorq::Casino

#include "base/commands/players/Settings.h"

#include "base/commands/Session.h"
#include "base/commands/play/Machines.h"
#include "practice/server/Feature.h"

namespace Practice {

// What the player has chosen, and what his device tells of itself.
class Settings : public Feature {
 public:
  Settings() {
    On(ServerCommands::UpdateSettings, &Settings::Change);
    On(ServerCommands::CasinoPresentationComplete, &Settings::KeepPresentation);
    On(ServerCommands::AcknowledgeEvent, &Settings::CountEvent);
    On(ServerCommands::CasinoSetPowerHitData, &Settings::KeepPowerHitData);
    for (const char* news :
         {ServerCommands::NotificationAccessToken, ServerCommands::NotificationsEnabled, ServerCommands::AppLinkURL}) {
      On(news, &Settings::TakeNote);
    }
  }

  void SigningIn(Player& player, Json& answer) override {
    answer["player"].Lay(player["settings"]);
    // The hints that he has seen. Some come again the next day.
    const Json& kept = player["powerHitData"];
    if (kept["ClientFlags"]) answer["flags"]["clientFlags"] = kept["ClientFlags"];
    const bool isToday = player["dayOfHints"] == Json(server->Today());
    if (isToday) answer["flags"]["dailySessionFlags"] = kept[dailyHints];
  }

 private:
  static constexpr char dailyHints[] = "DailySessionFlags";

  // Each request has one of them.
  void Change(Player& player, const Json& request) {
    for (const char* name : {"shareFlag", "hideContributingBingoTooltip"}) {
      if (request[name]) player["settings"][name] = request[name];
    }
  }
  // What he has seen need not be shown again.
  void KeepPresentation(Player& player, const Json& request) {
    const std::string feature = request["featureId"].Text(), screen = request["presentationId"].Text();
    player["seen"][feature][screen] = true;
    server->Tell([&](Feature& each) { each.ScreenSeen(player, feature, screen); });
  }
  // What a feature of the app wants to remember of him. The server's feature gives it back.
  void KeepPowerHitData(Player& player, const Json& request) {
    const std::string feature = request["featureId"].Text();
    player["powerHitData"][feature] = request["PowerHitData"];
    if (feature == dailyHints) player["dayOfHints"] = server->Today();
  }
  void CountEvent(Player& player, const Json& request) {
    const std::string& event = request["passThrough"].Text();
    server->acknowledged[event].insert(server->RequestId());
    server->Tell([&](Feature& each) { each.EventSeen(player, event); });
  }
  void TakeNote(Player&, const Json&) {}
};

static const NewFeature<Settings> settings("settings");

}  // namespace Practice

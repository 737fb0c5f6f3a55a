#include "base/commands/Session.h"
#include "practice/server/Feature.h"

namespace Practice {

// What testers may ask for with the menu of their panel: coins, levels, all games. Its table lists it.
class Testers : public Feature {
 public:
  Testers() { On(ServerCommands::DebugCommand, &Testers::Obey); }

  void SignedIn(Player& player) override {
    Json menu = {{"assetResolution", table["assetResolution"]}, {"commands", Json::List()}};
    for (const Json& each : table["commands"].Items()) {
      menu["commands"].Add({{"label", each["label"]}, {"command", each["command"]}});
    }
    player.Update(ServerCommands::DebugMenuUpdate, menu);
  }

 private:
  void Obey(Player& player, const Json& request) {
    const auto& known = table["commands"].Items();
    const auto wish =
        std::ranges::find_if(known, [&](const Json& each) { return each["command"] == request["command"]; });
    if (wish == known.end()) throw Refusal("UnknownCommand");
    for (const auto& [kind, rest] : (*wish)["leaves"].Members()) {
      player.Take(kind, std::max<std::int64_t>(player.Has(kind) - rest.Long(), 0));
    }
    player.Give((*wish)["gives"]);
    player.Answer({{"player", player.Summary()}});
  }
};

static const NewFeature<Testers> testers("testers");

}  // namespace Practice

#include "practice/server/Feature.h"
#include "practice/server/Seat.h"

namespace Practice {

// Meters in the lobby show the jackpots of a few machines, which the player need not have opened. To tell of all,
// seventy tables would have to be read with every sign-in.
class Jackpots : public Feature {
 public:
  void SigningIn(Player& player, Json& answer) override {
    for (const std::string& id : table["inLobby"].ListOf<std::string>()) {
      Seat(server->machines.at(id), player["machines"]["seats"][id]);  // whoever has a place there hears of them
    }
  }
};

static const NewFeature<Jackpots> jackpots("jackpots");

}  // namespace Practice

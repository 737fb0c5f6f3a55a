#include "base/ServerCommands.h"
#include "practice/server/Feature.h"

namespace Practice {

// Who the player says he is, and the end of his account.
class Account : public Feature {
 public:
  Account() {
    On(ServerCommands::UpdateProfile, &Account::KeepProfile);
    On(ServerCommands::RateApp, &Account::TakeNote);
    On(ServerCommands::DeleteAccount, &Account::Delete);
  }

  void SigningIn(Player& player, Json& answer) override {
    answer["player"]["extension"]["profile"].Lay(player["account"]["profile"]);
  }

 private:
  void KeepProfile(Player& player, const Json& request) {
    for (const char* part : {"firstName", "lastName", "birthday", "address"}) {
      player["account"]["profile"][part] = request[part];
    }
  }
  void TakeNote(Player&, const Json&) {}

  void Delete(Player& player, const Json&) {
    player.Answer();
    server->Forget(player);
  }
};

static const NewFeature<Account> account("account");

}  // namespace Practice

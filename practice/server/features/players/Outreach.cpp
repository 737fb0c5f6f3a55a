#include "base/commands/players/Outreach.h"

#include "practice/server/Feature.h"

namespace Practice {

// What the casino wants to tell its players or to know from them: one thing on each further day on which they come.
class Outreach : public Feature {
 public:
  Outreach() { On(ServerCommands::CommunityOutreachSubmitPoll, &Outreach::TakeAnswer); }

  void SignedIn(Player& player) override {
    Json& own = player["outreach"];
    if (!own["lastDay"]) own["lastDay"] = server->Today();
  }
  void SettledInLobby(Player& player) override {
    Json& own = player["outreach"];
    const bool hasHisWheel = player["dailyBonus"]["day"] == Json(server->Today());  // which comes first
    if (own["lastDay"].Long() == server->Today() || !hasHisWheel) return;
    const Json::List& all = table["news"].Items();
    auto next = static_cast<size_t>(own["told"].Long());
    while (next < all.size() && !IsFor(player, all[next])) ++next;
    if (next >= all.size()) return;
    own["lastDay"] = server->Today();
    own["told"] = next + 1;
    Tell(player, all[next]);
  }

 private:
  // What the player has chosen in the poll of which the news tell; nothing before he has.
  static Json ChosenFor(Player& player, const Json& news) {
    const std::int64_t answer = std::as_const(player["outreach"])["answers"][news["poll"].Text()].Long();
    const Json::List& pictures = news["titleImages"].Items();
    return answer > 0 && answer <= std::ssize(pictures) ? pictures[static_cast<size_t>(answer - 1)] : Json();
  }
  // Nobody is asked to connect his account who has done so, nor what to send to a number that he hasn't given.
  static bool IsFor(Player& player, const Json& news) {
    const auto knows = [&account = std::as_const(player["account"])](const Json& name) {
      const Json& told = account[name.Text()];
      return told && (!told.IsObject() || told["isVerified"].Bool());  // a number counts when its code has come back
    };
    return !(news["unless"] && knows(news["unless"])) && (!news["knowing"] || knows(news["knowing"])) &&
           (!news["poll"] || ChosenFor(player, news));
  }
  // With levels and coins, where the news are about them, and with portraits.
  void Tell(Player& player, const Json& news) const {
    Json data = news["data"];
    if (news["poll"]) data["titleImage"] = ChosenFor(player, news);
    const auto setPicture = [this](Json& shown, const char* picture) {
      if (std::as_const(shown)[picture]) shown[picture] = server->PictureOf(shown[picture].Text());
    };
    setPicture(data, "titleImage");
    if (std::as_const(data)["pollData"]) {
      for (Json& option : data["pollData"]["options"].Items()) setPicture(option, "optionImage");
    }
    data["previousLevel"] = player.Has("PlayerLevel");
    player.Give(news["gives"]);
    data["updatedLevel"] = player.Has("PlayerLevel");
    player.Event(news["event"].Text(), data);
  }
  void TakeAnswer(Player& player, const Json& request) {
    player["outreach"]["answers"][request["messageId"].Text()] = request["response"];
  }
};

static const NewFeature<Outreach> outreach("outreach");

}  // namespace Practice

#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <set>

#include "Machine.h"
#include "Player.h"

namespace Practice {

class Feature;

// The casino behind the protocol. It knows the players, takes their requests, counts repeated spins once, and passes
// each to the feature that answers it. How the texts travel is not its business.
class GameServer {
 public:
  using Client = int;  // one connection
  static constexpr Client nobody = 0;

  GameServer(const std::filesystem::path& data, std::uint64_t seed);
  ~GameServer();

  std::function<void(Client client, const std::string& text)> send;
  // Where the content is.
  std::function<Json()> describeContent;

  // Somebody has connected, and hears the first words.
  void Greet(Client client);
  // He has gone, or his line is broken.
  void Leave(Client client);
  // Throws when the text is no request.
  void Hear(Client client, const std::string& text);
  // Tells it to all who are connected.
  void Announce(const std::string& event, const Json& data = {});
  void AdWatched(const std::string& placement, const std::string& machine);

  // Sends a letter or a message, though only to onLetter. All of them lie in "practice-letters.txt" in the app's data
  // folder.
  void Write(const std::string& to, const std::string& text);
  std::function<void(const std::string& to, const std::string& text)> onLetter;
  std::string LinkTo(const std::string& link) const { return address + "/letters/" + link; }
  void OpenLink(const std::string& link);
  // The face of somebody who lives in people/, such as "wilma".
  std::string PictureOf(const std::string& person) const { return address + "/people/" + person + ".png"; }
  std::string address;  // "http://127.0.0.1:40123"

  // In milliseconds since 1970, as everything that the clients hear of time.
  std::int64_t Now() const;
  // Moves the clock on, and lets the features know.
  void PassTime(double seconds);

  // Lets all features know of something: Tell([&](Feature& feature) { feature.SpinPlayed(player, spin); })
  void Tell(const std::function<void(Feature& feature)>& hook);

  std::map<std::string, Player>& Players() { return players; }
  // Nothing is left of him. On his device he may begin anew.
  void Forget(Player& player);
  // He has left the social network. If it has brought him here from another account, he is back there.
  void Disconnect(Player& player);
  // Who signed in last; nullptr when nobody has.
  Player* LastPlayer() const { return lastPlayer; }

  // Counts the days from 1970 on. They end when the player sleeps, at four in the morning where he is: whoever comes
  // each evening has left out no day, however late it gets.
  std::int64_t Today() const { return std::max(firstDay, (Now() + daysAhead) / day); }
  std::int64_t EndOf(std::int64_t ofDay) const { return (ofDay + 1) * day - daysAhead; }
  std::int64_t EndOfToday() const { return EndOf(Today()); }
  // When it was four in the morning there the last time: today's begin, or before that, for who has travelled west.
  std::int64_t LastMorning() const { return Now() - (Now() + daysAhead) % day; }
  static constexpr std::int64_t day = 24 * 60 * 60 * 1000;
  // For tests. It tells two things on each way home, also to who is new, but only when they let time pass there.
  bool isTalkative = false;

  // From which level on a feature is open, by the name that clients know: "cardCollectUnlockLevel". Nobody reaches that
  // of a feature that has no table.
  std::int64_t UnlockLevel(std::string_view name) const {
    return casino["updates"]["GenericAccountConfig"][name].Long();
  }

  // Whether the promotion of a feature, such as "bigWinner", runs today for players like him.
  bool IsOn(const std::string& feature, const Player& player) const;

  // What is sold outside of the store's shelves.
  const Json& Product(std::string_view id) const { return products[id]; }
  const Json::Object& Products() const { return products.Members(); }

  std::map<std::string, Machine, std::less<>> machines, highLimitMachines;
  Engine::Random random;
  // The requests that have confirmed each event, by what was sent along with it. Some come twice, as answers get lost.
  std::map<std::string, std::set<std::string>> acknowledged;
  // What a player has asked for, while that is done.
  const std::string& Command() const { return asked.command; }
  const std::string& RequestId() const { return asked.id; }
  // The next request of each of these commands is refused.
  std::set<std::string> refusedCommands;
  // The outcomes of the next paid spins, by their names in the machine's table. Then comes the usual one; without one
  // they are drawn.
  std::deque<std::string> nextOutcomes;
  std::string usualOutcome;
  bool dealsLineWins = false;  // besides, wherever the reels can

 private:
  friend class Player;
  struct Request {
    std::string command, id;
    Client client = nobody;
    Json params;
  };

  std::string NextId() { return "srv-" + std::to_string(++lastId); }
  void Say(Client client, const std::string& type, const std::string& command, const std::string& id, Json data,
           const Json& extra = {});
  void Respond(const Json& data);
  void Refuse(const std::string& error);
  void TellHowThingsStand();
  void Handle();
  void Acknowledge() {}
  void GiveAssetMap();

  void TravelAlong(std::int64_t aheadBefore);
  void RestorePlayers();
  void KeepPlayers();
  Player& PlayerOn(const std::string& device);
  Player* FindPlayer(const std::string& token);
  Player& PlayerWith(const std::string& token);
  void LogInGuest();
  void LogInFacebook();
  void LogInEmail();
  void LogInAgain();
  void LogIn(Player& player, const std::string& dialog = {});
  void Welcome(Player& player, const std::string& token, const std::string& dialog = {});
  void Authenticate();
  void Connect(Player& player);

  Json casino, products;
  std::int64_t openedAt;
  std::int64_t daysAhead;       // of those in UTC
  std::int64_t firstDay = 0;    // whoever travels west gets none a second time
  double ahead = 0;             // of the real time, in seconds
  std::int64_t lastSecond = 0;  // of which the features have heard
  std::map<std::string, std::unique_ptr<Feature>> features;
  std::map<std::string, Feature*> answering;  // by command

  std::vector<Client> clients;            // all who have ever connected
  std::map<std::string, Player> players;  // by device
  std::string keptPlayers;                // as they stand in their file
  std::string letters;                    // all that were sent
  Player* lastPlayer = nullptr;

  Request asked;  // which is being answered
  bool isAnswered = true;
  std::vector<std::string> said;                                         // because of it
  std::deque<std::pair<std::string, std::vector<std::string>>> answers;  // that must not get lost, by their requests
  int lastId = 0;
};

}  // namespace Practice

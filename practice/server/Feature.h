#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "GameServer.h"
#include "Player.h"

namespace Practice {

// Something that the casino offers: a store, gifts, bingo. It stands in one file below features/, which nobody else has
// to know, and in a table of its name below data/. What it and the clients call what they tell each other stands in a
// header of the same name below src/base/commands/:
//
//   // Gifts from friends.
//   class Gifts : public Feature {
//    public:
//     Gifts() { On(ServerCommands::CollectGifts, &Gifts::Collect); }
//     void SignedIn(Player& player) override { player.Update("GiftsUpdate", {{"gifts", player["gifts"]["inbox"]}}); }
//
//    private:
//     void Collect(Player& player, const Json& request) {
//       player.Give(table["reward"]);
//       player.Answer({{"reward", table["reward"]}});
//     }
//   };
//   static const NewFeature<Gifts> gifts("gifts");
//
// It remembers nothing itself: what it knows of a player belongs into player["gifts"]. What its table says under
// "casino" is laid over casino.json: what new players have, from which level on it is open. What it lists under
// "products" can be bought like the packs in the store.
class Feature {
 public:
  virtual ~Feature() = default;

  // Some promotions come back every few days, for players of some levels. The table says for which:
  // "everyDays": 3, "day": 0, "fromLevel": 8, "belowLevel": 17. With every 7 days, 0 is a Thursday, and 2 a Saturday.
  bool IsItsDay() const {
    const std::int64_t everyDays = table["everyDays"].Long();
    return everyDays > 0 && server->Today() % everyDays == table["day"].Long();
  }
  bool IsOn(const Player& player) const {
    const std::int64_t level = player.Has("PlayerLevel");
    return IsItsDay() && level >= table["fromLevel"].Long() &&
           (!table["belowLevel"] || level < table["belowLevel"].Long());
  }

  // Somebody signs in with something that only he knows. nullptr when that is nobody's.
  virtual Player* Recognize(const Json& request) { return nullptr; }
  // A player is coming. "answer" is what his sign-in is answered with.
  virtual void SigningIn(Player& player, Json& answer) {}
  // He is here, and hears what he needs for the lobby.
  virtual void SignedIn(Player& player) {}
  // All features have told him so, and the lobby is about to appear.
  virtual void CameHome(Player& player) {}
  // He enters the lobby, after his sign-in or a game. The feature may put buttons of its own into the panels there:
  // panels["lobbyFooter"].Add({{"name", "Gifting"}, {"assetId", "casino_footer/Footer_Gifting"}})
  // What clients show for it is "casino_widgets/Footer_Gifting".
  virtual void InLobby(Player& player, Json& panels) {}
  // It appears before him, and he can be told one thing, or given one: coins come with the word of them, which is a
  // player.EventUntilSeen. The rest comes on his next visits, and so do features whose turn it was not.
  virtual void SettledInLobby(Player& player) {}
  // The first always comes: what a day begins with, and the coins that he has earned or was promised. What he has won
  // or has to answer follows, then what waits for him since player.TellLater, and news, with which the features take
  // turns. Last of all something is sold.
  enum class Turn { First, Won, News, Offer };
  virtual Turn TurnFor(Player& player) { return Turn::News; }
  // He has gone to another room of the lobby.
  virtual void RoomChanged(Player& player) {}
  // He sits down at a machine. "place" says in which room, and for which tournament.
  virtual void SatDown(Player& player, const Json& place) {}
  // What is beside the machine is told. The feature may put buttons and panels of its own there, into
  // panels["sidePanel"].
  virtual void InGame(Player& player, const std::string& machine, Json& panels) {}
  // Some feature has a button there that the client does not show yet, or no longer.
  virtual void PanelsChanged(Player& player) {}
  // He had lost the connection, and says with "request" where he thinks that he is.
  virtual void Reconnected(Player& player, const Json& request) {}
  // So he may not know how things stand. Comes again after each answer that he had missed: it tells how they stood
  // then.
  virtual void CameBack(Player& player) {}
  // Whether he has to stay away from the machines.
  virtual bool IsExcluded(Player& player) { return false; }
  // He has paid for a spin and won what "spin" says, a reply's "spinResult".
  virtual void SpinPlayed(Player& player, const Json& spin) {}
  // What such a spin has led to, free games or a bonus, has brought him coins.
  virtual void WonInBonus(Player& player, std::int64_t coins, std::int64_t bet) {}
  // He was given something, for example 3 "PetFood". It is in his account already.
  virtual void Received(Player& player, const std::string& kind, std::int64_t amount) {}
  // He is told what his next level brings. The feature may have something to open there.
  virtual void LevelAhead(const Player& player, Json& rewards) {}
  // He is about to pay for something, and gets what it is worth now, however long that takes. A refusal keeps him from
  // buying what would bring him nothing.
  virtual void Selling(Player& player, const Json& product) {}
  // He has bought something, and has what it brings.
  virtual void Purchased(Player& player, const Json& product) {}
  // Something that it makes to order, such as a ball for one certain pet. The shelves have only the pattern.
  virtual Json MakeToOrder(const std::string& product) const { return {}; }
  // A promotion of that name is over, and he asks what there is now.
  virtual void PromotionOver(Player& player, const std::string& name) {}
  // He collects what he was promised for that reason: "Retention". True when it is this feature that has it.
  virtual bool Collecting(Player& player, const std::string& reason) { return false; }
  // He has seen a screen of something that the casino offers: "ResultScreen" of "TazzleBingoBonus".
  virtual void ScreenSeen(Player& player, const std::string& feature, const std::string& screen) {}
  // His app shows an event, by the "passThrough" that was sent along with it.
  virtual void EventSeen(Player& player, const std::string& passThrough) {}
  // He has watched a film for a game or a gift, says the advert service.
  virtual void AdWatched(Player& player, const std::string& placement, const std::string& item) {}
  // Somebody has opened a link from one of the casino's letters.
  virtual void LinkOpened(const std::string& link) {}
  // Comes every second, and after a leap of the clock once. server->Now() tells the time.
  virtual void TimePassed(Player& player) {}

 protected:
  // Answers a command of the clients.
  template <class T>
  void On(std::string_view command, void (T::*answer)(Player& player, const Json& request)) {
    answers[std::string(command)] = [this, answer](Player& player, const Json& request) {
      (static_cast<T*>(this)->*answer)(player, request);
    };
  }

  // What a product costs in money: "$4.99". 0 when it is sold for something else.
  static double Dollars(const Json& product) {
    const std::string& price = product["priceList"]["USD"]["amount"].Text();
    return price.empty() ? 0 : std::atof(price.c_str() + 1);
  }

  GameServer* server = nullptr;
  Json table;

 private:
  friend class GameServer;
  template <class T>
  friend class NewFeature;

  using Maker = std::unique_ptr<Feature> (*)();
  static std::map<std::string, Maker>& All();

  std::map<std::string, std::function<void(Player& player, const Json& request)>, std::less<>> answers;
};

template <class T>
class NewFeature {
 public:
  explicit NewFeature(const std::string& name) {
    const Feature::Maker make = [] { return std::unique_ptr<Feature>(std::make_unique<T>()); };
    if (!Feature::All().emplace(name, make).second) throw std::logic_error("two features are called " + name);
  }
};

}  // namespace Practice

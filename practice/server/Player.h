#pragma once

#include <stdexcept>

#include "Json.h"

namespace Practice {

class GameServer;

// What the client is told when it asks for something that cannot be.
class Refusal : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Somebody who plays here, and the way to speak to him.
class Player {
 public:
  Player(GameServer& server, Json account) : server(server), account(std::move(account)) {}
  Player(const Player&) = delete;

  // What a feature keeps of him, under its name. Whatever it writes there it finds again after a restart.
  Json& operator[](std::string_view feature) { return account[feature]; }

  // How much he has of what rewards are made of: "Coins", "Diamonds", "PlayerLevel", "PetFood".
  std::int64_t Has(std::string_view kind) const { return account["has"][kind].Long(); }
  // Gives him what a product or a reward brings: {"Coins": {"amount": 50000}, "PetFood": {"amount": 3}}
  void Give(const Json& deliverables);
  // How many one of them brings. In a sale that is more than the usual amount.
  static std::int64_t AmountOf(const Json& goods) {
    return (goods["totalAmount"] ? goods["totalAmount"] : goods["amount"]).Long();
  }
  // Refuses when he has not got it.
  void Take(const std::string& kind, std::int64_t amount);
  // An amount with what his tier in the VIP programme adds to it: 5000 and "hourlyBonusPercentExtra" are 5500.
  std::int64_t WithVipBonus(std::int64_t amount, std::string_view benefit) const;
  // On his first day he gets presents, and none of them comes with a bill.
  bool IsNew() const;
  // He has connected with the social network, and hasn't left it since.
  bool IsAmongFriends() const;
  // Whether he is in the room where all bets are higher.
  bool IsInHighLimit() const { return account["carousel"]["room"].Text() == "high_roller"; }
  // Shows him on the whole screen what he was given.
  void Celebrate(const Json& deliverables) { Celebrate(deliverables, &Player::Event); }
  void CelebrateAtHome(const Json& deliverables) { Celebrate(deliverables, &Player::EventAtHome); }

  // The answer to what he asks. Without one he hears a plain yes.
  void Answer(const Json& data = {});
  // What he hears unasked: new values, the news of a toast, and what the casino presents to him.
  void Update(const std::string& command, const Json& data = {}) { Say("UPDATE", command, data); }
  void Notify(const std::string& command, const Json& data = {}) { Say("NOTIFICATION", command, data); }
  // Clients present it as soon as they can, also between two spins.
  void Event(const std::string& command, const Json& data = {}) { Event(command, data, {}); }
  // The word of what he was just given without having asked for it. Whoever closes the app before that opens finds more
  // coins than he had, and hears it again when he comes back.
  void EventUntilSeen(const std::string& command, const Json& data);
  // One follows by itself in a moment, and counts already.
  void ExpectEvent() { ++events; }
  // The same for what can wait: nothing stops a player who spins, or who has been stopped twice since he came home. He
  // hears of it when he comes into the lobby again.
  void EventAtHome(const std::string& command, const Json& data = {});
  // Of what has opened for him, or is his already. Newer news of the same takes the place of older.
  void TellLater(const std::string& command, const Json& data);
  // What was to be news at home is none any more: he was there first. "data" says what it was about.
  void HasFound(const std::string& command, const Json& data = {});
  // Of something that he was given already, and hears of as soon as he can.
  static bool TellsOfPrize(const std::string& command, const Json& data);
  // He hears of one thing when he signs in, besides that with which a day begins, of one on the way home from his first
  // game, and then of one in ten minutes, however often he comes. Feature::Turn says what comes first. Coins that he
  // has earned are such a thing, too, but always come.
  void BeginVisit(bool hasJustSignedIn = false);
  bool MayHearMore(bool isHis = false) const;
  void MayHearOneMore() { ++mostEvents; }
  int HeardOnVisit() const { return events; }
  // The extra stands beside the data.
  void Say(const std::string& type, const std::string& command, Json data, const Json& extra = {});

  // The "player" of a message. It comes by itself with the first one after a change.
  Json Summary() const;

 private:
  friend class GameServer;

  void Event(const std::string& command, const Json& data, const Json& extra);
  void Celebrate(const Json& deliverables, void (Player::*event)(const std::string& command, const Json& data));

  GameServer& server;
  Json account;
  Json told;       // the last summary
  int client = 0;  // where he sits; 0 when he has not come yet
  int events = 0;  // which have stopped him on this visit: awards go by themselves
  int mostEvents = 0;
  bool isWayHome = false;  // and not his sign-in
};

}  // namespace Practice

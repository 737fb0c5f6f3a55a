#pragma once

#include <deque>
#include <functional>

#include "Seat.h"

namespace Practice {

// The casino behind the protocol: accounts, balances and machines. It is told what a client says and gives back what is
// said to it; how the texts travel is not its business. What does not depend on the player stands in the tables of
// data/.
class GameServer {
 public:
  using Texts = std::vector<std::string>;

  GameServer(const std::filesystem::path& data, std::uint64_t seed);

  // Fills in where the content is.
  std::function<void(Message& assetMap)> describeContent;

  // What a client hears before it says anything.
  Texts Greet();
  // What a request is answered with, and what else is said because of it. Throws when the text is no request.
  Texts Answer(const std::string& text);
  // Something that the server says of its own accord.
  std::string Event(const std::string& command) { return Frame("EVENT", command, NextId(), {}).Text(); }

  // The outcomes of the next paid spins, by their names in the machine's table. Later ones are drawn.
  std::deque<std::string> nextOutcomes;
  // The next request of this command is refused.
  std::string refusedCommand;
  // What the player has who signed in last.
  std::int64_t Coins() const { return lastPlayer ? lastPlayer->coins : 0; }
  void SetCoins(std::int64_t coins) {
    if (lastPlayer) lastPlayer->coins = coins;
  }
  // The advert service tells that this player has watched a film.
  Texts AdWatched(const std::string& placement);

 private:
  struct Account {
    std::string id;
    std::string ticket;  // what is kept of the token with which he comes back: nobody can sign in with it
    std::int64_t coins = 0;
    std::int64_t diamonds = 0;
    int level = 0;
    float levelProgress = 0;                         // towards the next one, from 0 to 1
    std::vector<std::string> receipts;               // that he has got his goods for
    std::map<std::string, Seat, std::less<>> seats;  // by machine
    std::string openMachine;                         // empty in the lobby
  };
  struct Request {
    std::string command, id;
    INetworkData params;
  };

  std::int64_t Now() const;
  std::string NextId() { return "srv-" + std::to_string(++lastId); }
  Message Frame(const std::string& type, const std::string& command, const std::string& id, Message data) const;
  void Say(const std::string& type, const std::string& command, const Message& data);
  void Respond(const Request& request, const Message& data);
  void Refuse(const Request& request, const std::string& error);
  void Handle(const Request& request);

  void RestoreAccounts();
  void KeepAccounts();
  Account& PlayerOf(const Request& request);
  Account& AccountOf(const std::string& device);
  Seat& SeatOf(const Request& request);
  void AddPlayer(Message& data, const Account& player) const;
  void LogIn(const Request& request, Account& player);
  void Welcome(const Request& request, Account& player, const std::string& token);
  Message JackpotsOf(const Account& player) const;
  INetworkData ChooseOutcome(const Machine& machine, const INetworkData& params);
  void GainExperience(Account& player);
  void SayJackpotHit(const Request& spin, const Seat& seat, const Seat::Result& result);
  INetworkData Product(const std::string& id) const;

  void Acknowledge(const Request& request) { Respond(request, {}); }
  void GiveAssetMap(const Request& request);
  void LogInGuest(const Request& request);
  void LogInFacebook(const Request& request);
  void LogInAgain(const Request& request);
  void Authenticate(const Request& request);
  void OpenMachine(const Request& request);
  void Spin(const Request& request);
  void SaveProgress(const Request& request);
  void CompletePresentation(const Request& request);
  void LeaveMachine(const Request& request);
  void ValidateReceipt(const Request& request);
  void Deliver(const INetworkData& product, Account& player);
  void BuyForDiamonds(const Request& request);

  INetworkData casino;
  INetworkData carousel;
  std::map<std::string, Machine, std::less<>> machines;
  Engine::Random random;
  double openedAt;  // in milliseconds since 1970, as everything that the clients hear of time

  std::map<std::string, Account> accounts;               // by device
  std::map<std::string, Account*, std::less<>> players;  // by ticket
  std::string keptAccounts;                              // as they stand in their file
  Account* lastPlayer = nullptr;
  std::deque<std::pair<std::string, Texts>> answers;  // to the last requests that must not get lost, by their ids
  Texts said;                                         // to the request that is being answered
  int lastId = 0;
};

}  // namespace Practice

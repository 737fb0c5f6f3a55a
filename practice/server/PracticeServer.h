#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "platform/MainThread.h"

namespace Practice {

// A small casino on this machine, for playing and testing with nothing else around: a game server that deals its
// outcomes from a table, and a content server that serves the folders of practice/content/. It runs with the frames of
// the program that it is part of. Several can stand side by side; each takes a free port.
//
//   const PracticeServer server;
//   Connect(server.Url());
class PracticeServer {
 public:
  // A seed repeats the outcomes that are drawn.
  explicit PracticeServer(const std::filesystem::path& folder = "practice", std::uint64_t seed = 1);
  ~PracticeServer();

  // Where its clients connect: "ws://127.0.0.1:40123"
  std::string Url() const;
  // What the player has who signed in last.
  std::int64_t Coins() const;
  // What his last bet at this machine has brought so far, and how much of that before the bonus in which he is.
  struct Won {
    std::int64_t inAll = 0, before = 0;
  };
  Won WonAt(const std::string& machine) const;
  // The player hears of it with the next answer that tells of coins.
  void SetCoins(std::int64_t coins);
  // He is given something, by the names of rewards: Give("PlayerLevel", 10)
  void Give(const std::string& kind, std::int64_t amount);
  // The server's clock runs ahead: PassTime(24 * 60 * 60)
  void PassTime(double seconds);
  // It has news on each way home, also for who is new, and not only now and then. But it waits with it for PassTime(4).
  void SetTalkative(bool talkative);

  // The next paid spins end so: {"loss", "line"}. The names stand in the machine's table. Later outcomes are drawn.
  // Bingo balls know "hit", "beside" and "miss".
  void DealNext(const std::vector<std::string>& outcomes);
  // What is dealt wins something on the reels besides, wherever they can.
  void DealLineWinsBesides(bool besides);
  // All paid spins end so, unless they are dealt otherwise. The empty name has them drawn again.
  void DealAlways(const std::string& outcome);
  // What is drawn from now on repeats itself after the same seed.
  void Seed(std::uint64_t seed);
  // For the features it is as if the player had sat down there and spun so often, and won that much each time.
  void CountSpins(const std::string& machine, int count, std::int64_t win);
  // The next request of this command is refused, "machine/spin" for example.
  void RefuseNext(const std::string& command);
  // The next answer to this command arrives with only half of its text.
  void DamageNextAnswer(const std::string& command);
  // The next message of this command has another value there, written as JSON: ("machine/info", "data.player.level",
  // "{}")
  void DistortNext(const std::string& command, const std::string& path, const std::string& value);
  // The next download of this bundle fails.
  void FailNextDownload(const std::string& bundle);
  // The next download of this bundle arrives with only half of what is in it.
  void DamageNextDownload(const std::string& bundle);
  // How often the player's app has confirmed an event, by the text that was sent along with it.
  int Acknowledged(const std::string& passThrough) const;
  // Who tells the player of the mails and text messages that nobody brings him.
  void ReadLetters(std::function<void(const std::string& to, const std::string& text)> reader);
  // He follows the link in this one, if there is any.
  void FollowLink(const std::string& letter);
  // The player has watched an advert at this place, and gets what it pays.
  void AdWatched(const std::string& placement, const std::string& machine = "");
  // While silent it does all that it is asked to, but its answers get lost.
  void SetSilent(bool silent);
  // All connections break, as when a phone enters a tunnel. Clients may connect again. To lose an answer as well, be
  // silent before.
  void DropConnections();
  // Sends the players away: "IdleError" when they were idle, "ConcurrencyError" when they play somewhere else.
  void EndSessions(const std::string& reason = "IdleError");

 private:
  struct Servers;
  std::unique_ptr<Servers> servers;
  Platform::Poller poller;
};

}  // namespace Practice

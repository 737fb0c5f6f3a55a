#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>

#include "Machine.h"

namespace Practice {

class Turn;

// Something that slot machines can do: winners that stay, presents that nobody has opened yet, wilds that jump. It
// stands in one file below mechanisms/, which nobody else has to know. It names the small words that it understands in
// the tables of the machines, data/machines/README.md tells their writers of them, and it takes part wherever it has
// to:
//
//   // Coins that fall into a pot beside the reels: { "stops": "losing", "drops": 2, "Pot": "=pot" }
//   class Pot : public Mechanism {
//    public:
//     void Settled(Turn& turn) const override { turn.KeptForBet()["pot"] += turn.step["drops"].Long(); }
//     void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
//       numbers["pot"] = turn.KeptForBet()["pot"].Long();
//     }
//   };
//   static const NewMechanism<Pot> pot("pot", {"drops"});
//
// All machines and players share it, so it remembers nothing itself: that belongs into the turn.
class Mechanism {
 public:
  virtual ~Mechanism() = default;

  // A machine's table has been read, and can be completed.
  virtual void Complete(Json& table) const {}

  // The name of the outcome that the next spin brings, whatever chance says; mostly none. What is kept is that of
  // Turn::KeptForGood and Turn::KeptForBet.
  virtual std::string Due(const Machine& machine, const Json& keptForGood, const Json& keptForBet) const { return ""; }

  // The next three follow from the step alone. They are asked again and again while the reels look for a place to stop.

  // What the reels show, where that is something else than what stands on their strips.
  virtual void Show(const Machine& machine, const Json& step, const std::vector<int>& stops,
                    Machine::Window& window) const {}
  // What such a window wins, when the step has rules of its own.
  virtual void Judge(const Machine& machine, const Json& step, const std::vector<int>& stops, const Bet& bet,
                     const Machine::Window& window, std::vector<Win>& wins) const {}
  // How far it is from what the step wants, in whole bets. "wish" is what stands behind "stops".
  virtual double MissedBy(const Machine& machine, const Json& wish, const Json& step, const std::vector<int>& stops,
                          const Machine::Window& window, const std::vector<Win>& wins) const {
    return 0;
  }

  // The reels look for a place to stop, and for another one if there was none. What chance decides before them, it may
  // decide anew each time.
  virtual void Draw(const Machine& machine, Json& step, Engine::Random& random) const {}

  // A step begins. It can still be changed, and bring further ones.
  virtual void Begin(Turn& turn) const {}
  // The reels know where to stop, and what else chance had to decide.
  virtual void Settled(Turn& turn) const {}
  // How many times a win of the reels pays.
  virtual std::int64_t TimesOf(const Turn& turn, const Win& win) const { return 1; }
  // Tells of the reels and their wins in a way of its own. True when it has done so.
  virtual bool TellReels(Turn& turn, const Machine::Window& window) const { return false; }
  // The reels have paid. What is won besides is added to "turn.win". What is written into the reply, the table can
  // still change.
  virtual void Pay(Turn& turn) const {}
  // What the table can ask for with "=pot", in that part of the game.
  virtual void Count(const Turn& turn, const std::string& part, Json& numbers) const {}

  // In the order of their names.
  static std::map<std::string, std::unique_ptr<const Mechanism>>& All();
  // The small words, and whose they are.
  static std::map<std::string, std::string, std::less<>>& Words();
};

template <class T>
class NewMechanism {
 public:
  NewMechanism(const std::string& name, std::initializer_list<const char*> words) {
    if (!Mechanism::All().emplace(name, std::make_unique<T>()).second) {
      throw std::logic_error("two mechanisms are called " + name);
    }
    for (const char* const word : words) {
      const auto [other, isNew] = Mechanism::Words().emplace(word, name);
      if (!isNew) throw std::logic_error(name + " and " + other->second + " both call something " + word);
    }
  }
};

}  // namespace Practice

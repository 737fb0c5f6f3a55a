#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Cards instead of symbols, "0" to "51", suit by suit and from the two to the ace. What stands on a line of three is a
// hand, and "linePays" says what each pays. The game hears of the cards by their numbers.
class CardHands : public Mechanism {
 public:
  void Complete(Json& table) const override {
    if (!std::as_const(table)["cards"].Bool()) return;
    for (const auto& [hand, pays] : std::as_const(table)["linePays"].Members()) {
      table["machineInfo"]["PokerPaysTable"][hand] = pays[0];
    }
  }

  void Judge(const Machine& machine, const Json&, const std::vector<int>&, const Bet& bet,
             const Machine::Window& window, std::vector<Win>& wins) const override {
    if (!machine["cards"].Bool()) return;
    const auto& lines = machine.Info()["Paylines"]["Patterns"].Members();
    for (int line = 0; line < static_cast<int>(lines.size()); ++line) {
      const std::vector<int> rows = machine.Info()["Paylines"]["Patterns"][std::to_string(line)].ListOf<int>();
      Win win{Win::Line, line};
      std::vector<int> cards;
      for (size_t reel = 0; reel < rows.size(); ++reel) {
        cards.push_back(std::atoi(window.at(reel).at(static_cast<size_t>(rows[reel])).c_str()));
        win.places.push_back({static_cast<int>(reel), rows[reel]});
      }
      win.name = HandOf(cards);
      if (win.name.empty()) continue;
      win.amount = bet.perLine * machine["linePays"][win.name][0].Long();
      wins.push_back(std::move(win));
    }
  }

  void Pay(Turn& turn) const override {
    if (!turn.machine["cards"].Bool()) return;
    for (auto& [reel, cards] : turn.Reply()["SpinResult"]["SymbolWindow"].Members()) {
      for (Json& card : cards.Items()) card = std::atoi(card.Text().c_str());
    }
  }

 private:
  static std::string HandOf(const std::vector<int>& cards) {
    static constexpr int cardsOfSuit = 13, jack = 9, queen = 10, ace = 12;
    std::vector<int> values;
    for (const int card : cards) values.push_back(card % cardsOfSuit);
    std::ranges::sort(values);
    const bool isFlush =
        std::ranges::all_of(cards, [&](int card) { return card / cardsOfSuit == cards[0] / cardsOfSuit; });
    const auto isNext = [](int low, int high) { return low + 1 != high; };
    const bool beginsWithAce = values == std::vector{0, 1, ace};
    const bool isStraight = beginsWithAce || std::ranges::adjacent_find(values, isNext) == values.end();
    if (isStraight && isFlush) return values[0] == queen ? "RoyalFlush" : "StraightFlush";
    if (values.front() == values.back()) return "ThreeOfAKind";
    if (isStraight) return "Straight";
    if (isFlush) return "Flush";
    const auto pair = std::ranges::adjacent_find(values);
    return pair != values.end() && *pair >= jack ? "Pair" : "";
  }
};

static const NewMechanism<CardHands> cardHands("cards", {"cards"});

}  // namespace Practice

#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Things that come down onto the reels, each on another one: some with the spin, the others with its falls. Enough of a
// kind win as soon as everything lies still.
class Tumblers : public Mechanism {
 public:
  void Pay(Turn& turn) const override;

 private:
  static std::string NameOf(const std::string& kind, const Json& tumbler, Turn& turn, std::int64_t& worth);
  using Places = std::vector<std::vector<int>>;
  static void TellWin(Turn& turn, const std::string& kind, const Places& places, std::int64_t worth);
  // Of the last fall, or of the spin when nothing has fallen.
  static Json& LastWinnings(Json& result) {
    Json& falls = result["CascadingReels"];
    return falls.Members().empty() ? result["Winnings"] : falls.Members().back().second["NewWins"];
  }
};

static const NewMechanism<Tumblers> tumblers("tumblers", {"tumbles"});

void Tumblers::Pay(Turn& turn) const {
  const Json& kinds = turn.machine["tumblers"];
  if (!kinds || !turn.step["stops"]) return;
  Json& result = turn.Reply()["SpinResult"];
  std::vector<Json*> moments = {&result};
  if (std::as_const(result)["CascadingReels"]) {
    for (auto& [name, fall] : result["CascadingReels"].Members()) moments.push_back(&fall);
  }
  for (Json* const moment : moments) (*moment)["Overlays"]["PresentationPosition"] = Json::Object();

  std::vector<std::string> things;
  for (const auto& [kind, count] : turn.step["tumbles"].Members()) things.insert(things.end(), count.Int(), kind);
  turn.random.Shuffle(things);
  std::vector<int> reels(result["ReelStops"].Items().size());
  for (size_t reel = 0; reel < reels.size(); ++reel) reels[reel] = static_cast<int>(reel);
  turn.random.Shuffle(reels);
  std::map<std::string, std::int64_t> worth;
  std::map<std::string, Places> places;
  for (size_t i = 0; i < std::min(things.size(), reels.size()); ++i) {
    const std::string& kind = things[i];
    const bool isLast = i + 1 == things.size();  // until then nothing is decided
    const int moment =
        isLast ? static_cast<int>(moments.size()) - 1 : turn.random.Range(0, static_cast<int>(moments.size()));
    (*moments[static_cast<size_t>(moment)])["Overlays"]["PresentationPosition"][std::to_string(reels[i])] =
        Json::List{NameOf(kind, kinds[kind], turn, worth[kind])};
    places[kind].push_back({reels[i], 0});
  }
  for (const auto& [kind, where] : places) {
    if (where.size() >= static_cast<size_t>(kinds[kind]["from"].Int())) TellWin(turn, kind, where, worth[kind]);
  }
}

// A coin goes by what it is worth, anything else by its kind.
std::string Tumblers::NameOf(const std::string& kind, const Json& tumbler, Turn& turn, std::int64_t& worth) {
  const Json::List& worths = tumbler["worth"].Items();
  if (worths.empty()) return kind;
  int all = 0;
  for (const Json& each : worths) all += each[1].Int();
  int left = turn.random.Range(0, all);
  size_t drawn = 0;
  while (left >= worths[drawn][1].Int()) left -= worths[drawn++][1].Int();
  const auto coins = static_cast<std::int64_t>(worths[drawn][0].Double() * static_cast<double>(turn.bet.total));
  worth += coins;
  return std::to_string(coins);
}

void Tumblers::TellWin(Turn& turn, const std::string& kind, const Places& places, std::int64_t worth) {
  Json& result = turn.Reply()["SpinResult"];
  const bool isJackpot = turn.step["jackpot"].Text() == kind;
  Win win{Win::Overlay, 0, turn.machine["tumblers"][kind]["win"].Text(), worth};
  if (isJackpot) win.amount = turn.jackpotHits[kind]["amount"].Long();
  win.places = places;
  Json& entry = Turn::AddWin(LastWinnings(result), win, 1);
  if (isJackpot) {
    entry["ProgressiveLevelName"] = kind;
  } else {
    turn.win += worth;
  }
  const bool leadsElsewhere = turn.step["feature"] && worth == 0 && !isJackpot;
  if (leadsElsewhere && std::as_const(result)["CascadingReels"] && !result["CascadingReels"].Members().empty()) {
    result["CascadingReels"].Members().back().second["WasBonusTriggered"] = true;
  }
}

}  // namespace Practice

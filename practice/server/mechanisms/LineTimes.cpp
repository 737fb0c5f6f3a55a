#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// The first lines have multipliers of their own. The player does not know that of a mystery, which is the same for all
// of them, until one of these lines wins.
class LineTimes : public Mechanism {
 public:
  double MissedBy(const Machine&, const Json& wish, const Json& step, const std::vector<int>&, const Machine::Window&,
                  const std::vector<Win>& wins) const override {
    if (!wish["timed"]) return 0;
    const auto timed = std::ranges::count_if(wins, [&](const Win& win) { return Of(step["lineTimes"], win) > 1; });
    return 5.0 * static_cast<double>(std::max<std::int64_t>(0, wish["timed"].Long() - timed));
  }
  std::int64_t TimesOf(const Turn& turn, const Win& win) const override { return Of(turn.step["lineTimes"], win); }
  void Count(const Turn& turn, const std::string&, Json& numbers) const override {
    const Json& lineTimes = turn.step["lineTimes"];
    numbers["lineTimes"] = lineTimes ? lineTimes["lines"] : Json(Json::List{Json(1)});  // an empty list is no numbers
    numbers["mystery"] = std::max<std::int64_t>(1, lineTimes["mystery"].Long());
  }

 private:
  static std::int64_t Of(const Json& lineTimes, const Win& win) {
    const Json::List& lines = lineTimes["lines"].Items();
    if (win.type != Win::Line || win.line < 0 || win.line >= static_cast<int>(lines.size())) return 1;
    const std::int64_t times = lines[static_cast<size_t>(win.line)].Long();
    return times < 1 ? std::max<std::int64_t>(1, lineTimes["mystery"].Long()) : times;
  }
};

static const NewMechanism<LineTimes> lineTimes("lineTimes", {"lineTimes", "timed"});

}  // namespace Practice

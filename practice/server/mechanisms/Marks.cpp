#include "practice/server/Mechanism.h"
#include "practice/server/Turn.h"

namespace Practice {

// Marks on reels side by side, which win something together. Where on its reel each lies, the game decides.
class Marks : public Mechanism {
 public:
  void Settled(Turn& turn) const override {
    const int reels = static_cast<int>(turn.step["stops"].Items().size()), marks = turn.step["marks"].Int();
    Json::List flags(reels, Json(0));
    const int first = turn.random.Range(0, marks > 0 ? reels - marks + 1 : 1);
    for (int i = 0; i < marks; ++i) flags.at(first + i) = 1;
    turn.Kept()["marks"] = flags;
  }

  void Count(const Turn& turn, const std::string& part, Json& numbers) const override {
    Json::List flags = turn.Kept()["marks"].Items();
    numbers["marks"] = flags;
    for (Json& flag : flags) flag = flag.Int() == 1;
    numbers["marked"] = flags;
  }
};

static const NewMechanism<Marks> marks("marks", {"marks"});

}  // namespace Practice

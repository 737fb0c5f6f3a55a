#include "games/core/flow/PlayedGame.h"
#include "games/core/reels/SpinMoments.h"

namespace Games::Shared {

class SpinMomentsTest : public GameTest {};

// What the reels do (the first starts, all have, one stops or is slammed), and when the reply comes; what is told.
TEST_F(SpinMomentsTest, TellsTheLastSpinFromTheReply) {
  const struct {
    const char* name;
    const char* moments;
    const char* told;
  } spins[] = {
      {"AnEarlyReply", "first reply all stop", "gone due "},
      {"OneBeforeTheReels", "reply first all stop", "gone due "},
      {"ALateReply", "first all reply stop", "gone due "},
      {"ASlamAsTheyStart", "first reply slam all stop", "gone due "},
      {"ARefusedSpin", "first all first reply all", "gone gone due "},
      {"TwoSpins", "first reply all stop first all stop reply", "gone due gone due "},
      {"NoReply", "first all stop", "gone "},
      {"AReplyToAnotherScene", "hide reply show first all", "gone "},
  };
  for (const auto& [name, moments, told] : spins) {
    SCOPED_TRACE(name);
    auto& reels = stage.AddChild(name).Add<TestReels>();
    const auto spin = Make<SpinMoments>();
    std::string diary;
    Object listener;
    spin->Follow(reels);
    spin->LastSpinEnds.Add({&listener, [&] { diary += "gone "; }});
    spin->ReplyIsDue.Add({&listener, [&] { diary += "due "; }});
    std::istringstream words(moments);
    for (std::string moment; words >> moment;) {
      if (moment == "hide" || moment == "show") reels.Owner().SetActive(moment == "show");
      if (moment == "first") reels.FirstReelStarted();
      if (moment == "all") reels.AllReelsStarted();
      if (moment == "slam") reels.Slammed(-1);
      if (moment == "stop") reels.ReelStopped(0);
      if (moment == "reply") spin->TakeReply();
    }
    EXPECT_EQ(diary, told);
  }
}

}  // namespace Games::Shared

/*
 * Runs the container and the controller for respins on three reels, without the app, and with a
 * test cabinet and a test casino whose state can be read back. Tell sends a reply to the
 * forwarder, the controller works out from it which reels are to turn, and the container spins
 * accordingly. Spin does this in the order that matters, the reply before the reels, and sums up
 * the diary as one short string.
 */
#include "FromJson.h"
#include "TestCabinet.h"
#include "TestCasino.h"
#include "games/bonuses/respins/again/RespinReels.h"
#include "games/core/reels/ReelArea.h"

namespace Games::Shared {

// Three older reels, which stand still for want of clips, and yet land.
class RespinAgainTest : public ReelArea {
 protected:
  // The object stays switched off until the container and the controller know each other, the pool
  // and the forwarder. Only then is it switched on and given a frame, and the strips come after
  // that.
  RespinAgainTest() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    Integration::ICasinoManager::Use<Integration::TestCasino>();
    SceneObject& object = stage.AddChild("Reels", false);
    reels = &object.Add<RespinReelContainer>();
    reels->symbolPool = &pool;
    reels->respinController = &respin;
    reels->spinSettings.spinTime = 1;
    for (int i = 0; i < 3; ++i) reels->reels.emplace_back().reelReference = &stage.AddChild("Reel").Add<LegacyReel>();
    auto& controller = object.Add<ReelController>();
    controller.reelContainer = reels;
    respin.respinForwarder = &forwarder;
    respin.reelController = &controller;
    object.SetActive(true);
    Frames(1);
    reels->Initialize(3, {strip, strip, strip}, {}, {0, 0, 0});
    KeepDiary(*reels);
  }

  // The key matters as much as the result: "spinResult" is the answer to a spin, and "lastSpin" is
  // what was played before.
  void Tell(const std::string& key, const std::string& result) {
    forwarder.ForwardData(FromJson("{\"" + key + "\":{\"SpinResult\":" + result + "}}"));
  }
  // Which reels turn, and in which second they land. The reply is there before they do.
  std::string Spin(const std::string& reply) {
    diary.clear();
    Tell("spinResult", reply);
    reels->Spin();
    reels->SetReelStops({1, 1, 1});
    int seconds = 0;
    // Sixty frames count as one second. The limit of 9 ends the loop if the reels never stop, and
    // the 9 then shows in the result.
    for (; reels->State() != ReelState::Stopped && seconds < 9; ++seconds) Frames(60);
    std::string turned;
    // A reel without a start in the diary gives a dash, so "-1-" means that only the middle one
    // has turned.
    for (const char reel : {'0', '1', '2'})
      turned += diary.find(std::string("start") + reel) == diary.npos ? '-' : reel;
    diary.clear();
    return turned + " " + std::to_string(seconds);
  }
  // The cast to a reference throws if another cabinet is in place, so a wrong setup cannot pass
  // unnoticed.
  static std::string AutoPlay() {
    return dynamic_cast<Integration::CabinetInterface::TestCabinet&>(
               *Integration::CabinetInterface::ICabinetManager::Instance())
        .autoPlay;
  }
  static bool PopupsAllowed() {
    return dynamic_cast<Integration::TestCasino&>(*Integration::ICasinoManager::Instance()).popupsAllowed;
  }

  // Both are added while the members are set up, before the body of the constructor connects them.
  RespinForwarder& forwarder = stage.Add<RespinForwarder>();
  RespinController& respin = stage.Add<RespinController>();
  Ref<RespinReelContainer> reels;
};

TEST_F(RespinAgainTest, TurnsOnlyTheReelsThatTheServerNames) {
  // The first reply turns all three reels and names those for the next spin, here only reel 1. The
  // second names none, and its own spin still has to turn the reel named before.
  const std::string triggered = R"({"RespinReels":[1],"RespinTriggered":true,"RespinActive":false})";
  const std::string active = R"({"RespinReels":[],"RespinTriggered":false,"RespinActive":true})";
  EXPECT_EQ(Spin(triggered), "012 2");
  EXPECT_EQ(AutoPlay(), "on") << "the respin begins by itself";
  EXPECT_FALSE(PopupsAllowed()) << "nothing comes between";
  EXPECT_TRUE(respin.CheckForRespinTriggered());
  reels->reels[0].startDelay = 2;
  EXPECT_EQ(Spin(active), "-1- 4") << "nobody waits for a reel that stays";
  reels->reels[0].startDelay = 0;
  EXPECT_EQ(AutoPlay(), "");
  EXPECT_TRUE(PopupsAllowed());
  EXPECT_TRUE(respin.IsPlaying()) << "its wins are still to be seen";
  EXPECT_FALSE(respin.CheckForRespinTriggered());
  // The reply before this one named no reels, so none is held back, although this spin is called
  // active too.
  EXPECT_EQ(Spin(active), "012 2");
}

TEST_F(RespinAgainTest, GoesOnOnlyWhereThePlayerHasLeftIt) {
  const std::string triggered = R"({"RespinReels":[0],"RespinTriggered":true})";
  // The same result under both keys: only after the second does ActivateAutoPlay say yes.
  Tell("spinResult", triggered);
  EXPECT_FALSE(respin.ActivateAutoPlay());
  Tell("lastSpin", triggered);
  EXPECT_TRUE(respin.ActivateAutoPlay());
  // An object with neither key. Passes is false after it, but the trigger and the named reels have
  // to outlast it.
  forwarder.ForwardData(FromJson("{}"));
  EXPECT_FALSE(respin.Passes());
  EXPECT_TRUE(respin.CheckForRespinTriggered());
  EXPECT_EQ(respin.GetRespinningReels(), std::vector<int>{0}) << "a reply without a spin changes nothing else";
}

}  // namespace Games::Shared

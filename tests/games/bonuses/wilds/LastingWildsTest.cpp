#include "TestCabinet.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/wilds/LastingWilds.h"
#include "games/bonuses/wilds/WildOnCell.h"
#include "games/core/reels/SpinningReels.h"

namespace Games::Shared {
namespace {

// A single wild, in the top row of the second reel. Says when something happens to it.
class OneWild : public LastingWilds {
 public:
  void Reply() { TakeReply(); }
  std::string diary;

 protected:
  void CoverReels() override { diary += "cover "; }
  void EndLastSpin() override { diary += "old "; }
  void ShowReply() override {
    diary += "new ";
    LeaveOnReel(1, 0, "G");
    LeaveOnReel(1, 3, "G");  // which nobody sees
    LeaveOnReel(7, 0, "G");
  }
  void ShowAtRest() override {
    diary += "rest ";
    LeaveOnReel(1, 0, "G");
  }
  void ShowBet(int betStop) override { diary += "bet" + std::to_string(betStop) + " "; }
};

class LastingWildsTest : public SpinningReels {
 protected:
  LastingWildsTest() {
    wild.reelContainer = &reels;
    Begin();
  }
  void ChooseBet(int betStop) {
    Integration::CabinetInterface::ICabinetManager::Instance()->BetIndexChangedEvent(betStop, false);
  }

  OneWild& AddWild() {
    Integration::CabinetInterface::ICabinetManager::Use<Integration::CabinetInterface::TestCabinet>();
    return parts.Add<OneWild>();
  }

  OneWild& wild = AddWild();
};

}  // namespace

TEST_F(LastingWildsTest, KnowTheLastSpinFromTheReply) {
  wild.Reply();
  Spin({0, 0, 0, 0});
  EXPECT_EQ(wild.diary, "cover old new ") << "though the reply was there first";
  wild.diary.clear();

  StartSpin();
  Frames(60);
  reels.CancelSpin();
  EXPECT_EQ(Window(ReelAt(1)).substr(1, 1), "A");
  Frames(2);
  EXPECT_EQ(wild.diary, "cover old rest ") << "the spin was refused";
  EXPECT_EQ(Window(ReelAt(1)).substr(1, 1), "G") << "so it lies where it was";
}

TEST_F(LastingWildsTest, FollowTheBetOnceTheMachineIsKnown) {
  ChooseBet(2);
  wild.AllDataForwarded(ServerCommands::GetMachineInfo);
  ChooseBet(2);
  ChooseBet(3);
  wild.canChangeBetStop = false;
  ChooseBet(4);
  EXPECT_EQ(wild.diary, "bet3 ");
}

class LastingWildsPartsTest : public WorldTest {};

TEST_F(LastingWildsPartsTest, WildOnACellLandsWinsAndRests) {
  static const Bundle clips("wild_clips", {{"Land.clip.json", R"({ "length": 0.5 })"},
                                           {"Cheer.clip.json", R"({ "length": 1 })"},
                                           {"Dance.clip.json", R"({ "length": 1, "loops": true })"}});
  SceneObject& object = stage.AddChild("Wild", false);
  auto& wild = object.Add<WildOnCell>();
  wild.animationPlayer = &object.Add<ClipPlayer>();
  wild.landedClip = clips.Get<Clip>("Land");
  wild.winIntroClip = clips.Get<Clip>("Cheer");
  wild.winLoopClip = clips.Get<Clip>("Dance");
  wild.winBox = &object.AddChild("Box", false).Add<SpriteRenderer>();
  wild.shiftObjects = {{&object.AddChild("Number"), 3}};
  for (const auto& clip : {wild.landedClip, wild.winIntroClip, wild.winLoopClip}) wild.animationPlayer->Add(clip);
  const auto plays = [&](const char* clip) { return wild.animationPlayer->IsPlaying(clip); };

  wild.PlayWinAnimation();
  EXPECT_FALSE(wild.IsThere());
  wild.Activate(true);
  EXPECT_TRUE(plays("Land"));
  wild.PlayWinAnimation();
  wild.ShowWinBox(Color());
  EXPECT_TRUE(plays("Cheer"));
  EXPECT_EQ(wild.shiftObjects[0].subObject->localPosition.z, 3 + wild.boxedOffset);
  Frames(70);
  EXPECT_TRUE(plays("Dance"));
  wild.StopWin();
  EXPECT_FALSE(wild.animationPlayer->IsPlaying());
  wild.Deactivate();
  wild.Activate(false);
  EXPECT_FALSE(wild.animationPlayer->IsPlaying()) << "it has been there all the time";
  EXPECT_FALSE(wild.winBox->Owner().Active());
}

}  // namespace Games::Shared

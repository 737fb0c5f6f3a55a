#include "FromJson.h"
#include "games/bonuses/wilds/QuickDrawController.h"
#include "games/core/reels/ReelArea.h"
#include "games/titles/TitleClips.h"

namespace Games::Shared {
namespace {

class QuickDrawTest : public ReelArea {
 protected:
  class TestWindow : public Component, public virtual ISymbolWindowForwarder {
   public:
    void ForwardData(const INetworkData&) override {}
  };

  QuickDrawTest() {
    SceneObject& object = stage.AddChild("Duel", false);
    duel = &object.Add<QuickDrawController>();
    reels = duel->reelContainer = &object.Add<ReelContainer>();
    reels->symbolPool = &pool;
    for (const int reel : {0, 1}) reels->reels.push_back(&AddReel(reel));
    duel->quickDrawDataForwarder = &stage.Add<GenericDataForwarder>();
    duel->symbolWindowForwarder = &stage.Add<TestWindow>();
    duel->winsForwarder = &stage.Add<WinsForwarder>();
    SceneObject& splat = stage.AddChild("Splat", false);
    splat.Add<ClipPlayer>().Add(TitleClip("Hit"));
    duel->quickDrawSymbolList = {{"A", "Hit", &splat, 0, 1, {}}};
    for (int i = 0; i < 8; ++i) duel->qdMountObjects.push_back(&stage.AddChild("Mount" + std::to_string(i)));
    object.SetActive(true);
    Frames(1);
    reels->Initialize(3, {strip, strip}, {}, {0, 0});
    Frames(1);
  }
  std::string Seen(int reel) const { return Window(*reels->reels[reel]).substr(1, 3); }

  Ref<QuickDrawController> duel;
  Ref<ReelContainer> reels;
};

}  // namespace

// A symbol that has not won is not shot, but becomes what the server says as well. One on a reel that isn't there is
// left out.
TEST_F(QuickDrawTest, ShootsWhatHasWon) {
  const auto reply = [&](const char* command) {
    duel->symbolWindowForwarder->SymbolWindowChanged({{"D", "B", "C"}, {"A", "E", "C"}}, false);
    const auto win = MakeCounted<IWinData>();
    win->SymbolLocations = {{0, 0}};
    duel->winsForwarder->ForwardWins({win});
    ForwarderData data;
    data.AddData("QuickDrawWildFeature",
                 FromJson(R"({"Draws":[{"Properties":[1,1],"Multiplier":1},{"Properties":[0,0],"Multiplier":1},
                              {"Properties":[-1,0],"Multiplier":1},{"Properties":[2,0],"Multiplier":1}]})")["Draws"]
                     .GetObjectArrayData());
    duel->quickDrawDataForwarder->onDataReceived(data);
    duel->AllDataForwarded(command);
  };
  EXPECT_EQ(Seen(0) + Seen(1), "ABCABC");
  reply("machine/spin");
  bool isOver = false;
  duel->PerformDelayAction({&writer, [&](IDelayElement&) { isOver = true; }});
  EXPECT_EQ(duel->qdMountObjects[0]->Children().size(), 1);
  EXPECT_EQ(duel->qdMountObjects[5]->Children().size(), 0);
  EXPECT_FALSE(isOver);
  Frames(35);
  EXPECT_TRUE(isOver);
  EXPECT_EQ(Seen(0) + Seen(1), "DBCAEC");

  reels->reels[0]->SnapSymbolWindow({"A", "B", "C"}, 0);
  reply("machine/info");
  EXPECT_EQ(Seen(0), "DBC") << "as it was left, without a duel";
}

// The sheet over a wild slides in and out again, and doesn't hang there in between when it is the first one.
TEST_F(QuickDrawTest, TheFirstSheetSlidesAway) {
  const std::string half = R"({ "length": 0.5 })";
  const Bundle clips(
      "test_sheets",
      {{"QD_OverlayIn.clip.json", half}, {"QD_OverlayLoop.clip.json", half}, {"QD_OverlayOut.clip.json", half}});
  SceneObject& sheet = stage.AddChild("Sheet", false);
  auto& moves = sheet.Add<ClipPlayer>();
  for (const char* name : {"QD_OverlayIn", "QD_OverlayLoop", "QD_OverlayOut"}) moves.Add(clips.Get<Clip>(name));
  duel->quickDrawSymbolList.clear();
  duel->overlayObject = &sheet;
  duel->quickDrawWildSymbolList = {{"WW", "", &stage.AddChild("Wild", false), 0, 2, {}}};
  duel->symbolWindowForwarder->SymbolWindowChanged({{"D", "B", "C"}, {"A", "B", "C"}}, false);
  const auto win = MakeCounted<IWinData>();
  win->SymbolLocations = {{0, 0}};
  duel->winsForwarder->ForwardWins({win});
  ForwarderData data;
  data.AddData("QuickDrawWildFeature",
               FromJson(R"({"Draws":[{"Properties":[0,0],"Multiplier":2}]})")["Draws"].GetObjectArrayData());
  duel->quickDrawDataForwarder->onDataReceived(data);
  duel->AllDataForwarded("machine/spin");
  duel->PerformDelayAction({});
  std::string seen;
  for (int i = 0; i < 70; ++i, Frames(1)) {
    const auto player = duel->qdMountObjects[0]->GetBelow<ClipPlayer>();
    for (const char* name : {"In", "Loop", "Out"}) {
      if (player && player->IsPlaying(std::string("QD_Overlay") + name) && !seen.ends_with(name)) seen += name;
    }
  }
  EXPECT_EQ(seen, "InOut");
}

}  // namespace Games::Shared

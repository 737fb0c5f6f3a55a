#include "games/core/steps/StepTest.h"
#include "games/titles/ZnKra_5R/ZenKoraOverlays.h"
#include "games/titles/ZnKra_5R/ZenKoraReel.h"

namespace Games::ZnKra_5R {
namespace {

// A guest on the reels, with a light and a sweet.
class ZnKra_5ROverlaysTest : public StepTest {
 protected:
  ZnKra_5ROverlaysTest() {
    guest.overlay = &symbol.AddChild("HasRoom", false);
    light.shrinkAnimationClip = Lasting(1);
    light.growAnimationClip = Lasting(2);
    light.multiplierShrinkAnimation = Lasting(3);
    light.multiplierGrowAnimation = Lasting(4);
    SceneObject& orb = symbol.AddChild("Orb");
    orb.Add<HoldAndRespinOrbSymbol>();
    orb.Add<ClipPlayer>();
    chip.shrinkDelay = &Step('s');
    sweet.Add<ZenKoraM3ShrinkController>().multiplierShrinkFlow = &Step('m');
    symbol.SetActive(true);
  }
  static Ref<Clip> Lasting(int seconds) {
    static const Bundle clips("clips", {{"1.clip.json", R"({ "length": 1 })"},
                                        {"2.clip.json", R"({ "length": 2 })"},
                                        {"3.clip.json", R"({ "length": 3 })"},
                                        {"4.clip.json", R"({ "length": 4 })"}});
    return clips.Get<Clip>(std::to_string(seconds));
  }
  // What happens to the sweet when it has to make room.
  std::string Shrink() {
    chip.OnSpawn(symbol, "Match3", true, false);
    Diary();
    chip.ShrinkChip({});
    return Diary();
  }

  SceneObject& symbol = stage.AddChild("Symbol", false);
  ZenKoraSymbol& guest = symbol.Add<ZenKoraSymbol>();
  ZenKoraGvrOverlaySymbol& light = symbol.Add<ZenKoraGvrOverlaySymbol>();
  SceneObject& sweet = stage.AddChild("Sweet");
  Match3OverlayChip& chip = sweet.Add<Match3OverlayChip>();
};

}  // namespace

TEST_F(ZnKra_5ROverlaysTest, MakeMoreRoomForAGuestWithARoom) {
  EXPECT_EQ(light.ShrinkOrbOverlay(false), 1);
  EXPECT_EQ(light.ShrinkOrbOverlay(false), 0) << "it is small already";
  EXPECT_EQ(light.GrowOrbOverlay(false), 2);
  EXPECT_EQ(Shrink(), "s");
  guest.overlay->SetActive(true);
  EXPECT_EQ(light.ShrinkOrbOverlay(false), 3);
  EXPECT_EQ(light.GrowOrbOverlay(false), 4);
  EXPECT_EQ(light.GrowOrbOverlay(false), 0);
  EXPECT_TRUE(symbol.Child("Orb")->Get<ClipPlayer>()->IsPlaying()) << "is growing still";
  EXPECT_EQ(Shrink(), "m");
}

}  // namespace Games::ZnKra_5R

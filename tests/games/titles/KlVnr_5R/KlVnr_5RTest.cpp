#include "games/bonuses/picks/TouchedButtons.h"
#include "games/titles/KlVnr_5R/KalVenorOverlayController.h"
#include "games/titles/KlVnr_5R/KalVenorPickController.h"
#include "games/titles/TitleClips.h"

namespace Games::KlVnr_5R {
namespace {

// Two reels with two rows, on which wilds come and go.
class KlVnr_5RWildsTest : public WorldTest {
 protected:
  KlVnr_5RWildsTest() {
    SceneObject& object = stage.AddChild("Wilds", false);
    wilds = &object.Add<KalVenorOverlayController>();
    wilds->reelHeight = 2;
    wilds->overlayDataForwarder = &stage.Add<OverlayDataForwarder>();
    wilds->wildIntroClip = TitleClip("In");
    wilds->wildOutroClip = TitleClip("Out");
    SceneObject& grid = object.AddChild("WildGrid");
    for (int i = 0; i < 4; ++i) {
      SceneObject& place = grid.AddChild("Wild", false);
      auto& wild = place.Add<KalVenorWildOverlay>();
      wild.overlay = &place.Add<ClipPlayer>();
      for (const auto& clip : {wilds->wildIntroClip, wilds->wildOutroClip}) wild.overlay->Add(clip);
      wild.winAnimation = &place.AddChild("Figure").Add<Skeleton>();
      for (const std::string& name : wilds->spineAnimations) {
        wild.winAnimation->animations.push_back(TitleClip(name));
      }
    }
    flames = &object.AddChild("WildFlames").Add<KalVenorFlames>();
    flames->spawnUpFormat = flames->spawnDownFormat = "In";
    for (int edge = 0; edge < 3; ++edge) {
      auto& flame = flames->Owner().AddChild("Flame").Add<ClipPlayer>();
      flame.Add(wilds->wildIntroClip);
      flames->verticalSpawns.push_back({{&flame, &flame}});
    }
    wilds->spawnParent = flames;
    object.SetActive(true);
    Frames(1);
  }

  using Places = std::vector<std::tuple<int, int, const char*>>;
  void Reply(const Places& places, const char* command = "machine/spin") {
    const auto data = MakeCounted<IOverlayDataParameters>();
    for (const auto& [reel, row, name] : places) {
      data->OverlaySymbols.push_back(MakeCounted<IOverlaySymbolInfo>(reel, row, name));
    }
    wilds->PreDataForwarded(command);
    wilds->overlayDataForwarder->DataReceived(data);
    wilds->AllDataForwarded(command);
  }
  // "5 - - 2": what each place multiplies.
  std::string Seen() const {
    std::string seen;
    for (const auto& wild : wilds->overlayObjects) {
      seen += (seen.empty() ? "" : " ") + (wild->IsActive() ? std::to_string(wild->currentMult) : "-");
    }
    return seen;
  }

  Ref<KalVenorOverlayController> wilds;
  Ref<KalVenorFlames> flames;
};

// The buttons with a flow each, which the test ends.
class KlVnr_5RPickTest : public TouchedButtons {
 protected:
  KlVnr_5RPickTest() {
    Open();
    AddButtons<PickButtonPresentation>(3);
    SceneObject& object = stage.AddChild("Choice", false);
    choice = &object.Add<KalVenorPickController>();
    choice->pickButtons = container;
    outro = &stage.AddChild("outro ").Add<TestStep>();
    choice->outroFlow = outro;
    choice->OnPresentationComplete.Add({&writer, [](IPickController&) { TestStep::diary += "over "; }});
    object.SetActive(true);
    Frames(1);
    Diary();
  }

  Ref<KalVenorPickController> choice;
  Ref<TestStep> outro;
};

}  // namespace

TEST_F(KlVnr_5RWildsTest, ComeStayChangeAndGo) {
  Reply({{0, 0, "WW_5"}, {1, 1, "WW_10"}}, "machine/info");
  EXPECT_EQ(Seen(), "5 - - 10") << "at once, when the game opens";
  EXPECT_TRUE(wilds->Passes());

  Reply({{0, 0, "WW_8"}, {1, 0, "WW_2"}});
  EXPECT_FALSE(wilds->Passes()) << "one of them has to go first";
  Frames(65);  // and the other one burns
  EXPECT_TRUE(wilds->Passes());
  EXPECT_EQ(Seen(), "8 - 2 -");
  const auto animation = [&] { return wilds->overlayObjects[0]->winAnimation->Current(0)->clip->name; };
  EXPECT_EQ(animation(), "5xWild_Pay");
  Frames(40);
  EXPECT_EQ(animation(), "8xWild_Pay") << "changed in the middle of its movement";

  wilds->Cleanup();
  EXPECT_EQ(Seen(), "- - - -");
}

TEST_F(KlVnr_5RWildsTest, ComeThoughThereIsNoPlaceForOne) {
  wilds->overlayObjects.pop_back();
  Reply({{0, 0, "WW_5"}, {1, 0, "WW_2"}, {1, 1, "WW_10"}, {std::numeric_limits<int>::max(), 0, "WW_3"}});
  Frames(60, 0.1f);
  EXPECT_EQ(Seen(), "5 - 2");
}

TEST_F(KlVnr_5RWildsTest, BurnWhereTheyTouch) {
  Reply({{0, 0, "WW_2"}}, "machine/info");
  Reply({{0, 0, "WW_2"}, {0, 1, "WW_3"}});
  EXPECT_FALSE(wilds->Passes());
  EXPECT_TRUE(flames->verticalSpawns[0].spawns[1]->IsPlaying());
  EXPECT_TRUE(flames->verticalSpawns[1].spawns[1]->IsPlaying());
  EXPECT_FALSE(flames->verticalSpawns[2].spawns[1]->IsPlaying());
  Frames(50);
  EXPECT_EQ(Seen(), "2 - - -");
  Frames(15);
  EXPECT_EQ(Seen(), "2 3 - -");
}

TEST_F(KlVnr_5RPickTest, EndsWhenBothOutroAndAnswerAreThere) {
  for (const bool answerComesFirst : {true, false}) {
    SCOPED_TRACE(answerComesFirst);
    choice->Cleanup();
    choice->Initialize();
    choice->Play();
    choice->HandleServerData({});  // as for a player who comes back
    Touch(1);
    EXPECT_FALSE(IsOpen(0));
    EXPECT_EQ(Server().TakeRequests(), "machine/spin");
    EXPECT_EQ(Diary(), "outro ");
    answerComesFirst ? choice->HandleServerData({}) : outro->Finish();
    EXPECT_EQ(Diary(), "");
    answerComesFirst ? outro->Finish() : choice->HandleServerData({});
    EXPECT_EQ(Diary(), "over ");
    Answer("Base");
  }
}

}  // namespace Games::KlVnr_5R

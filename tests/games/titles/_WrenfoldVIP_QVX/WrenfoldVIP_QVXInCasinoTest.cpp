#include "../TitleInCasino.h"
#include "games/bonuses/wheels/rings/QVXPresentationController.h"
#include "games/core/dash/Button.h"
#include "games/core/media/music/MultiLevelMusicController.h"
#include "games/titles/_WrenfoldVIP_QVX/AutoPlayReelAudio.h"
#include "games/titles/_WrenfoldVIP_QVX/LeveledSounds.h"

namespace Games::WrenfoldVIP_QVX {

using namespace SharedBonuses::QVX;

class WrenfoldVIP_QVXInCasinoTest : public TitleInCasino {
 protected:
  static constexpr const char* game = "_WrenfoldVIP_QVX";

  void ChooseAType(const std::string& card) {
    ASSERT_TRUE(player->WaitUntil([&] {
      SceneObject* const object = player->Find(card);
      const auto button = object ? object->Get<Shared::Button>() : nullptr;
      return button && button->Running() && Shared::IOffer::AllWaiting().size() > 0;
    }));
    ASSERT_TRUE(player->Tap(card));
  }
  QVXSpinButton& WaitForTheRings() {
    const auto find = [&] { return player->FindAll<QVXSpinButton>(); };
    EXPECT_TRUE(player->WaitUntil([&] { return !find().empty() && find().front()->WaitsForThePlayer(); }));
    player->Watch(1);
    return *find().front();
  }
  // What the meter shows, each time that it changes, and which rings stood still then.
  std::string WatchTheMeter() {
    const auto turns = [&] {
      std::string still;
      for (const auto* ring : player->FindAll<QVXWheelRing>())
        still += ring->IsSpinning() ? "" : ring->Owner().name.substr(0, 1);
      return still;
    };
    std::string seen, last;
    player->WaitUntil([&] {
      const Found number = player->Find("Digits/Number");
      const std::string now = number ? number->Get<Label>()->text : "";
      if (now != last && !now.empty()) seen += now + " ";
      last = now;
      const std::string still = turns();
      if (still != rings.substr(rings.rfind(' ') + 1)) rings += " " + still;
      return player->Find("Summary/Screen/Panel") != nullptr;
    });
    return seen;
  }
  using Found = Practice::Found;

  std::string rings = " ";
};

// To be looked at: build/road/rings *.png.
TEST_F(WrenfoldVIP_QVXInCasinoTest, BuildsANumberFromTheInsideOut) {
  Deal(game, "rings 7 3 2");
  ChooseAType("Build");
  Look("rings choice");
  WaitForTheRings();
  Look("rings wait");
  ASSERT_TRUE(player->Tap("SpinRings"));
  player->Watch(1.5f);
  Look("rings turn");
  EXPECT_EQ(WatchTheMeter(), "7 37 237 ");
  EXPECT_TRUE(rings.ends_with(" I MI OMI") || rings.ends_with(" I IM IMO") || rings.ends_with(" I MI MIO")) << rings;
  player->Watch(0.8f);
  Look("rings pay");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// Thrown backwards, stopped by the player, or only moved a little before he presses SPIN: it is the same number.
TEST_F(WrenfoldVIP_QVXInCasinoTest, StopsHoweverItIsThrown) {
  Open(game);
  for (const std::string way : {"backwards", "stopped", "pressed"}) {
    SCOPED_TRACE(way);
    rings = " ";
    server.DealNext({"rings 7 3 2"});
    ASSERT_TRUE(player->Tap("Spin"));
    ChooseAType("Add");
    QVXSpinButton& button = WaitForTheRings();
    if (way == "pressed") {
      auto& rings = *button.dummyWheelObject->Get<Shared::MouseClickDetector>();
      rings.MouseDownEvent();
      button.dummyWheelPivot->SetLocalAngles({0, 0, 40});
      rings.MouseUpEvent();
      ASSERT_EQ(button.State(), QVXSpinButton::TouchState::Returning);
      ASSERT_TRUE(player->Tap("Spin"));
      ASSERT_TRUE(button.SpinButtonPressed());
    } else {
      button.ButtonPressEvent({-500, Shared::WheelRotation::CounterClockwise});
    }
    if (way == "stopped") {
      player->Watch(1);
      player->Tap("Spin");
    }
    const std::string seen = WatchTheMeter();
    EXPECT_EQ(seen, way == "stopped" ? "237 " : "7 37 237 ");
    ComeHome();
    ExpectTheBalanceOfTheServer();
  }
}

// The game opens anew, and he has lost nothing.
TEST_F(WrenfoldVIP_QVXInCasinoTest, OffersTheRingsAgainWhenTheyWereRefused) {
  Deal(game, "rings 7 3 2");
  ChooseAType("Build");
  WaitForTheRings();
  server.RefuseNext("machine/spin");
  ASSERT_TRUE(player->Tap("SpinRings"));
  ComeBackAfterARefusal();
  WaitForTheRings();
  ASSERT_TRUE(player->Tap("SpinRings"));
  EXPECT_EQ(WatchTheMeter(), "7 37 237 ");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

// The line is lost when the time is over, or something lies over them.
TEST_F(WrenfoldVIP_QVXInCasinoTest, SpinsByItselfAsSoonAsItIsSeenAgain) {
  Deal(game, "rings 7 3 2");
  ChooseAType("Add");
  const QVXSpinButton& button = WaitForTheRings();
  player->Watch(button.autoSpinDelayTime - 3);
  for (int times = 0; times < 20; ++times) {  // each time the line is soon there again
    server.DropConnections();
    player->Watch(0.15f);
  }
  ASSERT_TRUE(player->WaitUntil([] { return Integration::IGameLayer::Instance()->GameHasControl(); }));
  EXPECT_TRUE(player->WaitUntil([&] { return button.SpinButtonPressed(); }, 2));
  ComeHome();
  TakeLog();  // it says what was lost
}

// The player left after he had chosen.
TEST_F(WrenfoldVIP_QVXInCasinoTest, FindsTheRingsAgain) {
  Deal(game, "rings");
  ChooseAType("Multiply");
  WaitForTheRings();
  const auto values = [&] {
    std::string all;
    for (const auto* segment : player->FindAll<QVXWheelSegment>()) all += segment->segmentValue->text + " ";
    return all;
  };
  const std::string before = values();
  EXPECT_NE(before.find("10x"), std::string::npos);
  Kill();
  Open(game);
  WaitForTheRings();
  EXPECT_EQ(values(), before);
  Look("rings again");
  ComeHome();
  ExpectTheBalanceOfTheServer();
}

TEST_F(WrenfoldVIP_QVXInCasinoTest, SoundsDearerWithEachMultiplier) {
  Deal(game, "free games");
  std::string heard, last;
  player->WaitUntil(
      [&] {
        for (const auto* sounds : player->FindAll<LeveledReelSmartAudioPlayer>()) {
          const std::string now =
              sounds->smartSounds.empty() ? last : sounds->smartSounds[0].soundClips.at(0)->name + " ";
          if (now != last) heard += now;
          last = now;
        }
        return heard.find("land_10_1") != std::string::npos;
      },
      200);
  EXPECT_EQ(heard, "land_1_1 land_2_1 land_3_1 land_5_1 land_10_1 ");
  const Ref<AudioClip> bell = player->FindAll<LeveledReelSmartAudioPlayer>().front()->smartSounds[0].soundClips[0];
  const auto rings = [&] { return Shared::GameLayerAudio::Grouping().IsClipPlaying(bell->SoundId()); };
  EXPECT_TRUE(player->WaitUntil(rings, 10)) << "in this game, not only in the next one";
  ASSERT_TRUE(player->WaitFor("Winner/Panel/All"));
  player->Watch(1.5f);
  Look("rings, free games pay");
  ComeHome();
}

// The player left while the summary said so.
TEST_F(WrenfoldVIP_QVXInCasinoTest, StillHasOnTheDashWhatTheFreeGamesHavePaid) {
  const auto isToldAll = [&] { return player->Find("Winner/Panel") != nullptr; };
  Deal(game, "free games");
  ASSERT_TRUE(player->WaitUntil(isToldAll, 200));
  const std::string won = TextOf("Win/Amount");
  EXPECT_NE(won, "");
  Kill();
  Open(game);
  ASSERT_TRUE(player->WaitUntil(isToldAll));
  EXPECT_EQ(TextOf("Win/Amount"), won);
  ComeHome();
  EXPECT_EQ(TextOf("Win/Amount"), won);
  ExpectTheBalanceOfTheServer();
}

// It begins with the choice and goes on with the rings, and nobody else plays meanwhile.
TEST_F(WrenfoldVIP_QVXInCasinoTest, HasAWaltzForTheRings) {
  Deal(game, "rings");
  const auto sounds = [] { return &Shared::GameLayerAudio::Grouping(); };
  int clip = 0;
  const auto waltz = [&] {
    const auto themes = player->FindAll<Shared::ThemeMusicController>();
    if (!themes.empty()) clip = themes.front()->clip->SoundId();
    const std::vector<int> playing = sounds()->GetPlaybackInstances(clip);
    return playing.size() == 1 ? sounds()->GetPlaybackTime(clip, playing[0]) : -1;
  };
  const auto isBandPlaying = [&] {
    const auto& band = *player->FindAll<Shared::MultiLevelMusicController>().front();
    return std::ranges::any_of(band.levels, [&](const auto& level) {
      return level.musicClip && sounds()->IsClipPlaying(level.musicClip->SoundId());
    });
  };
  ASSERT_TRUE(player->WaitUntil([&] { return waltz() > 3; }));
  EXPECT_FALSE(isBandPlaying());
  const float before = waltz();
  ChooseAType("Add");
  WaitForTheRings();
  EXPECT_GT(waltz(), before);
  EXPECT_FALSE(isBandPlaying());
  Kill();
  Open(game);
  WaitForTheRings();
  player->Watch(2);
  EXPECT_GT(waltz(), 0);
  EXPECT_FALSE(isBandPlaying());
  ComeHome();
  player->Watch(2);
  EXPECT_EQ(waltz(), -1);
  EXPECT_TRUE(isBandPlaying());
}

// He pauses when they have landed, and goes on where he was.
TEST_F(WrenfoldVIP_QVXInCasinoTest, HasAPianistWhoPlaysWhileTheReelsTurn) {
  Open(game);
  auto& pianist = *player->FindAll<AutoPlayReelAudio>().front();
  ASSERT_TRUE(player->WaitUntil([&] { return pianist.reelAudio.IsLoaded(); }));
  const int clip = pianist.reelAudio.ClipIndex();
  const auto& sounds = Shared::GameLayerAudio::Grouping();
  const auto place = [&] {
    const std::vector<int> playing = sounds.GetPlaybackInstances(clip);
    return playing.size() == 1 ? sounds.GetPlaybackTime(clip, playing[0]) : -1;
  };
  float before = 0;
  for (int spin = 0; spin < 2; ++spin) {
    server.DealNext({"loss"});
    ASSERT_TRUE(player->Tap("Spin"));
    player->Watch(1);
    EXPECT_GT(place(), before);
    AwaitTheEndOfTheSpin();
    player->Watch(0.2f);
    before = place();
    player->Watch(1);
    EXPECT_EQ(place(), before);
  }

  // Auto-play is ended between two spins.
  server.DealNext({"loss", "loss", "loss"});
  ASSERT_TRUE(player->Tap("Spin", 1.2f));
  ASSERT_TRUE(player->WaitUntil([] { return !State()->SpinActive(); }));
  player->Watch(0.1f);
  ASSERT_TRUE(player->Tap("Spin", 0.02f));
  player->Watch(0.2f);
  before = place();
  player->Watch(1);
  EXPECT_EQ(place(), before);
}

}  // namespace Games::WrenfoldVIP_QVX

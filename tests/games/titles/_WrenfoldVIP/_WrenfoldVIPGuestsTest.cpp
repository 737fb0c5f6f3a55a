#include "TestBundles.h"
#include "games/core/steps/StepTest.h"
#include "games/titles/_WrenfoldVIP/MultiplierMessages.h"
#include "games/titles/_WrenfoldVIP/MultiplierObjects.h"

namespace Games::_WrenfoldVIP {

// Guests for 2x and 3x, each of whom takes half a second to come and to go.
class _WrenfoldVIPGuestsTest : public Shared::StepTest {
 protected:
  _WrenfoldVIPGuestsTest() {
    for (const int multiplier : {2, 3}) {
      SceneObject& object = stage.AddChild(std::to_string(multiplier) + "x", false);
      auto& animator = object.Add<Animator>();
      object.Add<Shared::AnimatorStateHandler>();
      auto& guest = object.Add<MultiplierController>();
      guest.multiplier = multiplier;
      guest.animator = &animator;
      animator.SetController(clips.Get<AnimatorController>("Guest"));
      display.multipliers.push_back(&guest);
    }
    display.sameMultiplierDelay = &Step('s');
    Frames(1);
  }

  // What happens within so many seconds.
  std::string Show(int multiplier, float seconds) {
    display.SetMultiplier(multiplier);
    display.PerformDelayAction(Done());
    Frames(static_cast<int>(seconds * 60));
    return Seen();
  }
  std::string Seen() {
    std::string seen = Diary() + " ";
    for (const auto& each : display.multipliers) seen += each->IsShowing() ? each->Owner().name : "";
    return seen;
  }

  const Bundle clips{"guests", {{"Half.clip.json", R"({ "length": 0.5 })"}, {"Guest.animator.json", R"({
      "parameters": [ { "name": "WinPlaying" }, { "name": "StartWin", "isTrigger": true }, { "name": "MultiplierFinished", "isTrigger": true }, { "name": "SlamIntro", "isTrigger": true } ],
      "states": [ { "name": "Multiplier_Intro", "clip": "Half", "transitions": [ { "to": "Multiplier_Loop", "conditions": [ { "parameter": "SlamIntro" } ] }, { "to": "Multiplier_Loop", "exitTime": 1 } ] },
                  { "name": "Multiplier_Loop" }, { "name": "Multiplier_Outro", "clip": "Half", "transitions": [ { "to": "Finished", "exitTime": 1 } ] }, { "name": "Finished" } ],
      "transitions": [ { "to": "Multiplier_Outro", "conditions": [ { "parameter": "MultiplierFinished" } ] } ] })"}}};
  AnimatingMultiplierDisplay& display = stage.Add<AnimatingMultiplierDisplay>();
};

TEST_F(_WrenfoldVIPGuestsTest, ComeOnlyWhenTheLastOneHasGone) {
  EXPECT_EQ(Show(2, 0.3f), "s 2x");
  Frames(30);
  EXPECT_EQ(Seen(), ". 2x") << "the game waits until he is there";
  EXPECT_EQ(Show(2, 0.1f), "s. 2x") << "the same again";
  EXPECT_EQ(Show(3, 0.3f), " 2x") << "he is leaving";
  Frames(30);
  EXPECT_EQ(Seen(), "s 3x");
  Frames(30);
  EXPECT_EQ(Seen(), ". 3x");
  EXPECT_EQ(Show(7, 0.8f), ". ") << "nobody stands for that";
}

TEST_F(_WrenfoldVIPGuestsTest, AreThereAtOnceWhenThePlayerIsInAHurry) {
  Show(2, 1);
  Show(3, 0.2f);
  display.InterruptReset(true);
  Frames(2);
  EXPECT_EQ(Seen(), "s/. 3x") << "what goes with him is cut short, too";
  EXPECT_EQ(display.multipliers[1]->Owner().localScale.x, 1);

  display.SetMultiplier(2);
  display.InterruptReset(false);  // before anybody has been asked to go
  Frames(2);
  EXPECT_EQ(Seen(), "s/ 2x");
}

TEST_F(_WrenfoldVIPGuestsTest, AreCalledOutOnceEach) {
  auto& herald = stage.AddChild("Herald", false).Add<MultiplierMessageController>();
  herald.multiplierMessagesParent = &stage.AddChild("Messages");
  std::vector<Ref<SceneObject>> calls;
  for (int i = 0; i < 2; ++i) {
    calls.push_back(&stage.AddChild("Call", false));
    auto& message = herald.preSpinAnimations.emplace_back();
    message.multiplierObjects = {calls[static_cast<size_t>(i)]};
    if (i > 0) message.disabledMultiplierObjects = {calls[0]};
  }
  herald.Owner().SetActive(true);
  const auto call = [&](int used) {
    Shared::IFreeGamesParameters parameters;
    parameters.FreeGamesUsed = used;
    herald.SetFreeGamesParameters(parameters);
    herald.PerformDelayAction(Done());
    return Diary() + (herald.multiplierMessagesParent->Active() ? "" : "hidden") + (calls[0]->Active() ? "0" : "") +
           (calls[1]->Active() ? "1" : "");
  };
  EXPECT_EQ(call(0), ".0");
  EXPECT_EQ(call(1), ".1");
  EXPECT_EQ(call(2), ".hidden1") << "nobody is left to call";
}

// Two neighbours share a piece of music. Sparks that have no setting for a multiplier stay as they were.
TEST_F(_WrenfoldVIPGuestsTest, GetWilderMusicAndMoreSparks) {
  auto& music = stage.AddChild("Music").Add<MultiplierMusicController>();
  SceneObject& object = stage.AddChild("Sparks");
  const auto& particles = object.Add<ParticleSystem>();
  auto& sparks = object.Add<MultiplierParticleController>();
  sparks.particleSettings = {{.multiplier = 2, .emissionRateOverTime = 20},
                             {.multiplier = 5, .emissionRateOverTime = 50}};
  std::string levels, rates;
  for (int multiplier = 1; multiplier <= 5; ++multiplier) {
    music.SetMultiplier(multiplier);
    sparks.SetMultiplier(multiplier);
    levels += std::to_string(music.CurrentMusicLevel()) + " ";
    if (multiplier > 1) rates += std::to_string(std::lround(particles.rateOverTime)) + " ";
  }
  EXPECT_EQ(levels, "1 1 3 3 5 ");
  EXPECT_EQ(rates, "20 20 20 50 ");
}

}  // namespace Games::_WrenfoldVIP

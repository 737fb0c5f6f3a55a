/*
 * Plays a whole game through PlayedGame against a scripted server, cabinet and casino, and checks
 * what the player would see and be allowed to do. The usual path is Open, Play, Answer and
 * Reels().Stop(): Answer names the next place, and the way there begins when the reels stop. Flows
 * write their names into a shared diary, with a slash where one is stopped. Diary() and
 * TakeRequests() hand over their text and empty it, so an expectation covers what came since the
 * last call. GameWithTransitions adds flows on the way between scenes.
 */
#include "PlayedGame.h"
#include "TestSounds.h"
#include "foundation/audio/AudioManager.h"
#include "games/core/flow/StaticObjectManager.h"
#include "games/core/flow/locations/DelayedSetNextGameLocation.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/flow/requests/DelayedSendPresentationCompleteRequest.h"
#include "games/core/flow/scenes/ReelSceneController.h"

namespace Games::Shared {

// For tests that get by with a bare stage; no game is loaded or opened here.
class GameControllerTest : public WorldTest {};

// As a game has it: the picks begin when the scene has come in, and end when it has gone.
TEST_F(GameControllerTest, ScenesMayAddToTheEndOfTheirWays) {
  struct PickScene : SceneControllerBase {
    void ProcessError(const INetworkData&) override {}
    void OnTransitionInFlowComplete(IDelayElement& flow) override {
      // Written before the base call, because that call runs the callback given to
      // PerformSceneIntro. The other order would give "done picks ".
      diary += "picks ";
      SceneControllerBase::OnTransitionInFlowComplete(flow);
    }
    void OnTransitionOutFlowComplete(IDelayElement& flow) override {
      diary += "no picks ";
      SceneControllerBase::OnTransitionOutFlowComplete(flow);
    }
    std::string diary;
  };
  auto& scene = stage.AddChild("Picks", false).Add<PickScene>();
  // One event serves both ways, so "done " appears twice, and its places in the diary show that
  // each hook ran ahead of it.
  const Event<> finished{&stage, [&] { scene.diary += "done "; }};
  scene.PerformSceneIntro({}, finished);
  scene.PerformSceneOutro({}, finished);
  EXPECT_EQ(scene.diary, "picks done no picks done ");
}

class GameControllerInPlayTest : public PlayedGame {};

// Such a step waits until they have been closed, and would wait for ever.
TEST_F(GameControllerInPlayTest, ALostLineShutsOutNoPopupsThatAStepHasLetIn) {
  struct PickScene : SceneControllerBase {
    void ProcessError(const INetworkData&) override {}
  };
  auto& scene = stage.AddChild("Picks", false).Add<PickScene>();
  // With this set, taking control after a transition shuts popups out. The step is played by
  // AllowPopups below, which lets them in again. When control then comes back for the Server
  // reason, that choice has to stand.
  scene.disablePopups = true;
  scene.TakeControl({GameControlReason::Transition});
  EXPECT_FALSE(Casino().popupsAllowed);
  Casino().AllowPopups(true, true);
  scene.TakeControl({GameControlReason::Server});
  EXPECT_TRUE(Casino().popupsAllowed);
}

TEST_F(GameControllerInPlayTest, OpensWhereTheLastSpinLed) {
  std::vector<std::string> events;
  Object writer;
  Load();
  // The listeners are added between Load and the reply, because both events are raised while the
  // reply is handled. The shared list also proves their order: the game reports itself loaded
  // before its first scene takes control.
  Game().FinishedLoading.Add({&writer, [&](const std::string& game) { events.push_back("loaded " + game); }});
  Game().TakingControl.Add(
      {&writer, [&](const std::string&, bool first) { events.push_back(first ? "first" : "later"); }});
  EXPECT_EQ(Shown(), "BaseGame FreeGames Sky");  // behind the loading screen
  // The last spin was made in Base but led to FreeGames. NextLocation decides, so the base game is
  // never the place where this player arrives.
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineId":"TestGame",
      "lastSpin":{"Location":{"Game":"Base"},"NextLocation":{"Game":"FreeGames"}}}})");
  EXPECT_EQ(events, (std::vector<std::string>{"loaded TestGame", "first"}));
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_EQ(Cabinet().autoPlay, "spin");  // free games go on by themselves
  EXPECT_FALSE(Game().AllowGameExit());
}

// One case: the scene whose reels are empty, whether they are also damaged, and whether the game
// is still expected to open. The name serves as the test's suffix and as its printed value.
struct EmptyReels {
  const char* name;
  const char* scene;
  bool areDamaged, opens;
};
// GoogleTest finds this by argument-dependent lookup and prints the name in place of the raw bytes
// of the struct.
void PrintTo(const EmptyReels& reels, std::ostream* out) { *out << reels.name; }

class EmptyReelsTest : public PlayedGame, public testing::WithParamInterface<EmptyReels> {};

// Empty reels in FreeGames can wait while the game opens in BaseGame, unless they are damaged.
// Empty reels in BaseGame keep the game shut even when undamaged, as the player would stand before
// them at once.
INSTANTIATE_TEST_SUITE_P(, EmptyReelsTest,
                         testing::Values(EmptyReels{"LaterMayWait", "FreeGames", false, true},
                                         EmptyReels{"LaterAreDamaged", "FreeGames", true, false},
                                         EmptyReels{"WhereItOpens", "BaseGame", false, false}),
                         [](const auto& info) { return info.param.name; });

TEST_P(EmptyReelsTest, LetTheGameOpenUnlessTheyCanNeverTurn) {
  Load();
  Reels(GetParam().scene).BeEmpty(GetParam().areDamaged);
  // Without a lastSpin the game opens in BaseGame, which the third case relies on.
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineId":"TestGame","machineInfo":{}}})");
  EXPECT_EQ(IGameLayer::Instance()->Loaded(), GetParam().opens);
  // A game that stays shut has to say why in the log, and one that opens must log nothing.
  EXPECT_EQ(TakeLog().empty(), GetParam().opens);
}

TEST_F(GameControllerInPlayTest, PlaysSpinAfterSpin) {
  Open();
  EXPECT_EQ(Cabinet().dash, "spin");
  Play();
  // "wins /" is the win cycle being stopped by the new spin. "play:" follows "spin", so the reels
  // have been started by the time the play is noted.
  EXPECT_EQ(Diary(), "wins /prepare pre spin play: ");
  EXPECT_FALSE(Game().PerformPlay({}, false)) << "the reels spin already";
  EXPECT_EQ(Server().TakeRequests(), "") << "nobody pays for what he doesn't see";
  Answer("Base");
  Reels().Stop();
  EXPECT_EQ(Diary(), "stop post wins ");
  // This slam must leave nothing behind for the next spin. In the diary below, "stop" stands after
  // "play:", so it comes from the second slam and not from this one.
  Cabinet().SlamSpinEvent();  // nothing spins
  Play();
  Cabinet().SlamSpinEvent();
  EXPECT_EQ(Diary(), "wins /prepare pre spin play: stop post wins ");
  Game().loadedScenesManager->scenesByGame.clear();  // a game with one scene needs no names for its places
  Play();
  Answer("Base");
  Reels().Stop();
  EXPECT_EQ(Diary(), "wins /prepare pre spin play: stop post wins ");
}

// Whatever the server sends while the reels spin, the player can go on.
TEST_F(GameControllerInPlayTest, StandsStrangeReplies) {
  // Each message comes with what the diary must hold right after it. A null, missing or malformed
  // result cancels the spin at once. An empty result, a NextLocation that isn't usable yet or a
  // reply for another game leaves the reels turning until a proper answer comes.
  const struct {
    const char* message;
    const char* diary;
  } replies[] = {
      {R"({"command":"machine/spin","requestId":"a","data":null})", "cancel "},
      {R"({"command":"machine/spin","requestId":"b"})", "cancel "},
      {R"({"command":"machine/spin","requestId":"c","data":{"spinResult":[1]}})", "cancel "},
      {R"({"command":"machine/spin","requestId":"d","data":{"spinResult":{}}})", ""},
      {R"({"command":"machine/spin","requestId":"d","data":{"spinResult":{"NextLocation":{"Game":"FreeGames"}}}})", ""},
      {R"({"command":"machine/info","requestId":"e","data":{"machineId":"OtherGame",
           "lastSpin":{"NextLocation":{"Game":"FreeGames"}}}})",
       ""},
      {R"({"command":"machine/spin","requestId":"f","data":{"spinResult":{"NextLocation":{"Game":5}}}})", ""},
  };
  Open();
  for (const auto& [message, diary] : replies) {
    Play();
    // Drops the notes of the play itself, so that the comparison sees what the reply alone has
    // caused.
    Diary();
    Server().Send(message);
    EXPECT_EQ(Diary(), diary) << message;
    // A cancelled spin has already come to rest. The others must still end in the ordinary way
    // with the next answer, which also replaces a FreeGames that an earlier message named; that is
    // why BaseGame is shown after every round.
    if (Reels().IsSpinning()) {
      Answer("Base");
      Reels().Stop();
      EXPECT_EQ(Diary(), "stop post wins ") << message;
    }
    EXPECT_EQ(Shown(), "BaseGame") << message;
  }
  Answer("Base");  // late: nothing spins any more
  Play();
  EXPECT_EQ(Diary(), "wins /prepare pre spin play: ");
}

TEST_F(GameControllerInPlayTest, StopsARefusedSpinBeforeItHasBegun) {
  Open();
  // Holds the spin between the play and the turning of the reels, so the refusal arrives in that
  // gap.
  Flow("pre ").finishesAtOnce = false;
  Play();
  Server().Refuse(R"({"command":"machine/spin","success":false})");
  // Finishing the flow after the refusal must not start the reels: the diary has "cancel" and no
  // "spin". The second play goes through the same gap without a refusal and does reach "spin".
  Flow("pre ").Finish();
  EXPECT_EQ(Diary(), "wins /prepare pre play: pre /cancel ");
  Play();
  Flow("pre ").Finish();
  Reels().Stop();
  EXPECT_EQ(Diary(), "wins /prepare pre play: spin stop post wins ");
}

TEST_F(GameControllerInPlayTest, GoesToFreeGamesAndBack) {
  Open();
  Play();
  Answer("FreeGames");
  // The answer is known, but the scene changes when the reels have stopped and not before, or the
  // result would be given away.
  EXPECT_EQ(Shown(), "BaseGame");
  Diary();
  Reels().Stop();
  EXPECT_EQ(Diary(), "stop post wins /");  // no wins where nobody sees them
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_EQ(Cabinet().dash, "enabled");
  EXPECT_EQ(Cabinet().autoPlay, "spin");

  Play();
  // The next place is the one already shown, so the scene stays. The diary ends in "wins " without
  // a slash, unlike the spin that led here.
  Answer("FreeGames");
  Reels("FreeGames").Stop();
  EXPECT_EQ(Diary(), "wins /prepare pre spin play: stop post wins ");
  Play();
  Answer("Base");
  // The last free spin is still turning. The server hears of presentationComplete once the base
  // game is shown again, and the final check finds that request exactly once.
  EXPECT_EQ(Server().TakeRequests(), "");
  Reels("FreeGames").Stop();
  EXPECT_EQ(Shown(), "BaseGame");
  EXPECT_TRUE(Game().SceneHasControl());
  EXPECT_EQ(Server().TakeRequests(), "machine/presentationComplete");
}

// All that a bonus holds may have come with the spin that led there.
TEST_F(GameControllerInPlayTest, LeavesABonusThatEndsWithoutAReply) {
  Open();
  // The game has to find its way without a GameLocationManager here. The frame lets the
  // destruction take effect before the step is used.
  GameLocationManager::Instance()->Destroy();
  Frames(1);
  auto& step = stage.Add<DelayedSetNextGameLocation>();
  // The step gives way to what the server has said. In the first round there is no reply from the
  // bonus, so its own "Base" counts. In the second the server has answered "Base" while the step
  // says "FreeGames", and the server wins. Both rounds end in BaseGame.
  step.yieldsToServer = true;
  for (const bool isReplied : {false, true}) {
    Play();
    Answer("FreeGames");
    Reels().Stop();
    EXPECT_EQ(Shown(), "FreeGames Sky");
    if (isReplied) Answer("Base", "FreeGames");
    step.nextLocation = isReplied ? "FreeGames" : "Base";
    step.PerformDelayAction({});
    Game().TransitionToNextLocation();
    EXPECT_EQ(Shown(), "BaseGame");
  }
}

// Where a flow waits for the way into a feature, the dash would stay off for good.
TEST_F(GameControllerInPlayTest, PlaysHereWhatTheServerPlaysInAPlaceThatItLacks) {
  Open();
  // Pairs of the place where the server plays and the one it names next: into Moon, within it, and
  // out again. For the game all three are spins in Base, so the next location reads "Base" and the
  // wins are shown without a scene being left.
  const std::pair<const char*, const char*> ways[] = {{"Base", "Moon"}, {"Moon", "Moon"}, {"Moon", "Base"}};
  for (const auto& [place, next] : ways) {
    Play();
    Answer(next, place);
    EXPECT_EQ(Game().featureNameForwarder->NextLocation(), "Base");
    Diary();
    Reels().Stop();
    EXPECT_EQ(Diary(), "stop post wins ");
  }
  // The three replies name Moon four times, yet two lines are expected, so the log isn't filled
  // with one line per mention.
  const std::string log = "The game has no scene for Moon among its \"scenesToLoad\".\n";
  EXPECT_EQ(TakeLog(), log + log);
}

TEST_F(GameControllerInPlayTest, HasControlWhileNothingIsInTheWay) {
  Load();
  // The popup is up before the game opens, so the first takeover has to wait for it to close.
  Casino().SetPopup(true);
  std::string heard;
  Object writer;
  Game().TakingControl.Add({&writer, [&](const std::string&, bool first) { heard += first ? "+first " : "+ "; }});
  Game().ReleasingControl.Add({&writer, [&](const std::string&) { heard += "- "; }});
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{}})");
  // Each row changes one thing and lists the events it must raise. With both a popup and a lost
  // server in the way, removing one raises nothing; "+ " comes when the second goes too. "+first "
  // may appear once, however often control is lost and regained.
  const struct {
    std::function<void()> what;
    const char* heard;
  } steps[] = {
      {[&] {}, ""},
      {[&] { Casino().SetPopup(false); }, "+first "},
      {[&] { Casino().SetPopup(true); }, "- "},
      {[&] { Server().SetReady(false); }, ""},
      {[&] { Casino().SetPopup(false); }, ""},
      {[&] { Server().SetReady(true); }, "+ "},
      {[&] { Server().SetReady(false); }, "- "},
      {[&] { Server().SetReady(true); }, "+ "},
  };
  for (const auto& step : steps) {
    step.what();
    // The exchange empties the text, so each row is judged alone. The pointer difference gives the
    // row's index on failure, and it needs the loop to run by reference.
    EXPECT_EQ(std::exchange(heard, ""), step.heard) << &step - steps;
    EXPECT_EQ(Game().SceneHasControl(), Game().HasControl());
  }
}

TEST_F(GameControllerInPlayTest, HoldsTheSoundsOfTheSceneThatIsShown) {
  const std::string file = SoundFileOf(1);
  AudioClip music(file);
  Open();
  auto& scene = *Scenes::Instance().Find("FreeGames")->Child("FreeGames")->Get<ReelSceneController>();
  // The second entry is empty and has to be passed over without harm.
  scene.audioClipsToPreload = {&music, {}};
  const auto isLoaded = [&] {
    // The clip's state is read two frames on, because loading and unloading need not be done when
    // the call returns.
    Frames(2);
    return Foundation::AudioGrouping::IsClipLoaded(music.SoundId());
  };
  scene.PreLoadAssets();
  scene.ShowScene();
  EXPECT_TRUE(isLoaded());
  scene.HideScene();
  EXPECT_FALSE(isLoaded());
}

TEST_F(GameControllerInPlayTest, ReportsThatAFeatureHasBeenSeen) {
  Open();
  auto& condition = stage.Add<AllDataForwardedCondition>();
  auto& step = stage.Add<DelayedSendPresentationCompleteRequest>();
  step.allDataForwardedCondition = &condition;
  int finished = 0;
  Object caller;
  const DelayCallback count(&caller, [&](IDelayElement&) { ++finished; });
  // The popup holds the request back. When it closes the request goes out, but the step isn't
  // finished until the condition hears that this very request's data has been forwarded.
  Casino().SetPopup(true);
  step.PerformDelayAction(count);
  EXPECT_EQ(Server().TakeRequests(), "");
  Casino().SetPopup(false);
  EXPECT_EQ(Server().TakeRequests(), "machine/presentationComplete");
  EXPECT_EQ(finished, 0);
  condition.AllDataForwarded("machine/presentationComplete");
  EXPECT_EQ(finished, 1);
  step.PerformDelayAction(count);
  // A refusal ends the wait as well, or the flow behind the step would never go on.
  Server().Refuse(R"({"command":"machine/presentationComplete","success":false})");
  EXPECT_EQ(finished, 2);
  // Without waiting, the step finishes within PerformDelayAction, so the count rises from 2 to 3
  // with no further reply.
  step.waitForServerResponse = false;
  Server().Send(R"({"command":"machine/presentationComplete","requestId":"p"})");
  step.PerformDelayAction(count);
  EXPECT_EQ(finished, 3);
}

TEST_F(GameControllerInPlayTest, ClosesSceneByScene) {
  Open();
  Cabinet().panel.displayMode = GamePanelDisplayMode::AllHudHidden;
  std::string unloaded;
  Object writer;
  Game().AllScenesUnloaded.Add({&writer, [&](const std::string& scene) { unloaded = scene; }});
  const auto gameLayer = IGameLayer::Instance();
  EXPECT_TRUE(gameLayer->Unload());
  // The scenes vanish and the panel returns to its default at once, but AllScenesUnloaded comes
  // some frames later, when the controller is gone too.
  EXPECT_EQ(Shown(), "");
  EXPECT_EQ(Cabinet().panel.displayMode, GamePanelDisplayMode::Default);
  EXPECT_EQ(unloaded, "");
  Frames(4);
  EXPECT_EQ(unloaded, "BaseGame");
  EXPECT_FALSE(gameLayer->Unloading());
  EXPECT_FALSE(GameController::Instance());
  Open();  // and again
  Play();
  EXPECT_EQ(Diary(), "wins /prepare pre spin play: ");
}

TEST_F(GameControllerTest, FindsObjectsOfOtherScenes) {
  SceneObject& pot = stage.AddChild("Pot", false);
  // The name is set while the object is inactive, so it is there when the object wakes and is
  // registered under it.
  pot.Add<StaticObject>().staticName = "LeftPot";
  pot.SetActive(true);
  SceneObject& other = stage.AddChild("RightPot");
  other.Add<StaticObject>();
  EXPECT_EQ(StaticObjectManager::GetObject("LeftPot"), Ref<SceneObject>(&pot));
  // Asked by type alone, the manager gives the pot, which became active first. Once the pot is
  // destroyed, the same question finds the other object, so no dead entry stays in front.
  EXPECT_EQ(StaticObjectManager::GetObject<StaticObject>(), Ref<StaticObject>(pot.Get<StaticObject>()));
  EXPECT_FALSE(StaticObjectManager::GetObject("Pot"));
  pot.Destroy();
  Frames(1);
  EXPECT_FALSE(StaticObjectManager::GetObject("LeftPot"));
  EXPECT_EQ(StaticObjectManager::GetObject<StaticObject>(), Ref<StaticObject>(other.Get<StaticObject>()));
}

namespace {

class GameWithTransitions : public PlayedGame {
 protected:
  GameWithTransitions() : PlayedGame(true) {}
};

}  // namespace

TEST_F(GameWithTransitions, PlaysItsWayOut) {
  Open();
  Play();
  Answer("FreeGames");
  EXPECT_FALSE(Game().AllowGameExit());
  Diary();
  Reels().Stop();
  // The base game's wins are stopped after its outro has finished, not before: "wins /" appears in
  // the next diary, just ahead of "intro ".
  EXPECT_EQ(Diary(), "stop post outro ");
  EXPECT_EQ(Cabinet().dash, "disabled");
  Casino().SetPopup(true);
  Casino().SetPopup(false);  // the way goes on, and nobody takes control meanwhile
  EXPECT_FALSE(Game().SceneHasControl());
  Flow("outro ").Finish();
  EXPECT_EQ(Diary(), "wins /intro ");
  EXPECT_EQ(Shown(), "FreeGames Sky");
  Flow("intro ", "FreeGames").Finish();
  EXPECT_TRUE(Game().SceneHasControl());
  EXPECT_EQ(Cabinet().autoPlay, "spin");
}

// Otherwise the player would stay between the two, without a button.
TEST_F(GameWithTransitions, ArrivesThoughScenesFailOnTheWay) {
  Open();
  Answer("FreeGames");
  const auto fail = [] { throw std::runtime_error("a picture is missing"); };
  // Both flows throw, so the way has to survive a failure on leaving and another on arriving. The
  // exceptions are caught and kept for TakeCaught, while the scene still changes and takes
  // control.
  Flow("outro ").onPerform = Flow("intro ", "FreeGames").onPerform = fail;
  Game().TransitionToNextLocation();
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_TRUE(Game().SceneHasControl());
  EXPECT_NE(TakeCaught(), "");
  Diary();
}

TEST_F(GameWithTransitions, OpensInASceneThatIsOnlyPassedThrough) {
  Load();
  auto& scene = *Scenes::Instance().Find("BaseGame")->Child("BaseGame")->Get<ReelSceneController>();
  auto& helper = scene.Owner().Add<IntermediarySceneHelper>();
  // The helper has to be in place before the reply, since the reply opens the game. It ties the
  // Base scene to the bonus FreeGames, and the data it is given names that bonus as next, so Base
  // is passed through.
  scene.intermediarySceneHelper = &helper;
  helper.sceneAssociatedGameName = "Base";
  helper.bonusGameNames = {"FreeGames"};
  ForwarderData next;
  next.AddData("Game", std::string("FreeGames"));
  helper.UpdateData(next);
  // Nobody finishes these flows by hand, so the whole way is done when Send returns.
  Flow("outro ").finishesAtOnce = Flow("intro ", "FreeGames").finishesAtOnce = true;
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineInfo":{"PowerHitData":{}},
      "lastSpin":{"Location":{"Game":"Base"},"NextLocation":{"Game":"FreeGames"}}}})");
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_TRUE(Game().SceneHasControl());
  EXPECT_EQ(Cabinet().autoPlay, "spin");
}

// The reply is the same as with the helper above, but no scene has one. The empty PowerHitData
// must not hold the player in Base; NextLocation still leads to FreeGames.
TEST_F(GameWithTransitions, FollowsTheLastSpinWhereNothingThatWasSavedGoesOn) {
  Load();
  Flow("outro ").finishesAtOnce = Flow("intro ", "FreeGames").finishesAtOnce = true;
  Server().Send(R"({"command":"machine/info","requestId":"1","data":{"machineInfo":{"PowerHitData":{}},
      "lastSpin":{"Location":{"Game":"Base"},"NextLocation":{"Game":"FreeGames"}}}})");
  EXPECT_EQ(Shown(), "FreeGames Sky");
  EXPECT_EQ(Cabinet().autoPlay, "spin");
}

TEST_F(GameWithTransitions, LetsThePlayerGoWhenAWayIsCalledOff) {
  Open();
  Play();
  Answer("FreeGames");
  // Replaces the server's FreeGames before the reels stop. No way is left to go, so the base game
  // must let the player leave again, which it refuses while a way to FreeGames is pending.
  GameLocationManager::Instance()->SetNextLocation("Base", false);
  Reels().Stop();
  EXPECT_EQ(Shown(), "BaseGame");
  EXPECT_TRUE(Game().AllowGameExit());
  Diary();
}

}  // namespace Games::Shared

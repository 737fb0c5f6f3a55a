/*
 * Checks what the parts of a bonus with held cells make of the server's data: which strips they
 * take, which location they report and which cells they let turn. The tests send JSON to a
 * forwarder and read the result from it, from its event or from the reels that depend on it.
 * Several of them turn on names, because the server may say just HoldAndRespin, while the game
 * knows the bonus together with the scene beneath it, as in Base.HoldAndRespin. One test stands
 * apart and follows the steps of an arrow.
 */
#include "FromJson.h"
#include "base/commands/play/Machines.h"
#include "games/bonuses/respins/extension/HoldAndRespinExtensionData.h"
#include "games/bonuses/respins/extension/HoldAndRespinExtensionReels.h"
#include "games/bonuses/respins/extension/HoldAndRespinExtensionSteps.h"
#include "games/core/flow/PlayedGame.h"
#include "games/core/flow/locations/GameLocationManager.h"
#include "games/core/reels/ReelArea.h"
#include "games/core/steps/StepTest.h"

namespace Games::Shared {

class RespinsOverRowsDataTest : public WorldTest {};

TEST_F(RespinsOverRowsDataTest, TakesOtherStripsWhileNoJackpotCanBeWon) {
  auto& cells = stage.Add<DynamicExtension::HoldAndRespinDataForwarder>();
  // Four strips come in and three go out. With an eligibility of 0, strip 3 takes the place of
  // strip 0, which gives D, B, C; with 1 it is A, B, C.
  cells.ForwardData(FromJson(R"({"HoldAndRespin":{"Reels":{"Strips":{"0":["A"],"1":["B"],"2":["C"],"3":["D"]}}}})"));
  // The strips are sent only once. The forwarder has to keep them when a message brings nothing
  // but parameters, and has to find A again after it has used D.
  for (const auto& [eligible, first] : {std::pair(R"({"Eligibility":0})", "D"), {R"({"Eligibility":1})", "A"}}) {
    cells.ForwardData(FromJson(R"({"HoldAndRespinParameters":)" + std::string(eligible) + "}"));
    EXPECT_EQ(cells.ActiveReelStrips(), (SymbolNames{{first}, {"B"}, {"C"}}));
  }
}

// However quick the player is.
TEST_F(StepTest, TheArrowAtTheSpinButtonGoesWithThePress) {
  auto& arrow = stage.AddChild("Arrow").Add<HoldAndRespinPromptArrowDelay>();
  arrow.introDelay = &Step('C');
  arrow.idleDelay = &Step('P');
  arrow.outroDelay = &Step('G');
  arrow.PerformDelayAction({});
  // The press comes before the intro has finished. When the intro then does finish, the idle step
  // must not follow: the diary has to end with the outro, G.
  arrow.InterruptReset(false);
  Step('C').Finish();
  EXPECT_EQ(Diary(), "CC/P/G");
}

// Dice may lead there, too.
TEST_F(RespinsOverRowsDataTest, OpensOverTheSceneToWhichTheOrbsBelong) {
  auto& forwarder = stage.Add<FLPHoldAndRespinFeatureNameDataForwarder>();
  // The bonus is named after the place where the last spin was. The dice do not give it a name of
  // their own: from there it opens over Base.
  const struct {
    const char *from, *opensIn;
  } cases[] = {{"Base", "Base.HoldAndRespin"},
               {"FreeGames", "FreeGames.HoldAndRespin"},
               {"FlambrelProgressivesBonus", "Base.HoldAndRespin"}};
  for (const auto& each : cases) {
    forwarder.ForwardData(FromJson(R"({"command":"machine/info","data":{"lastSpin":{"Location":{"Game":")" +
                                   std::string(each.from) + R"("},"NextLocation":{"Game":"HoldAndRespin"}}}})"));
    // The server names two places, but the game is to open in the bonus at once, so the current
    // and the next location are the same.
    EXPECT_EQ(forwarder.CurrentLocation(), each.opensIn);
    EXPECT_EQ(forwarder.NextLocation(), each.opensIn);
  }
}

class RespinsOverRowsDataInPlayTest : public PlayedGame {};

// The game knows them only together with the scene over which they play.
TEST_F(RespinsOverRowsDataInPlayTest, GoesOnWithOrbsThatTheServerCallsByTheirOwnName) {
  Load();
  Scenes::Instance().Find("BaseGame")->Child("Game")->Get<GameLocationManager>()->Destroy();
  Frames(1);
  // Makes the full name known together with its scene, which the cases that lead into the bonus
  // depend on.
  Game().loadedScenesManager->scenesByGame.push_back({"Base.HoldAndRespin", "BaseGame"});
  const struct {
    // The expected text reads previous>current. Moon, for which the test adds no scene, leaves the
    // player at Base.
    const char *from, *to, *opensIn;
  } cases[] = {{"Base", "HoldAndRespin", "Base>Base.HoldAndRespin"},
               {"HoldAndRespin", "HoldAndRespin", "HoldAndRespin>Base.HoldAndRespin"},
               {"HoldAndRespin", "Base", "HoldAndRespin>Base"},
               {"Base", "Moon", "Base>Base"}};
  for (const auto& each : cases) {
    // A new forwarder for each case, so that nothing it was told in the case before can count.
    auto& forwarder = stage.Add<HoldAndRespinFeatureNameDataForwarder>();
    std::string told;
    forwarder.DataReceived.Add({&stage, [&](const GameLocationData& location) {
                                  told = location.PreviousLocation + ">" + location.CurrentLocation;
                                }});
    // Only the second case sends a saved location. There both ends of the last spin say just
    // HoldAndRespin, so nothing else tells over which scene the orbs lie. In the first case the
    // name has to come from Base alone.
    const std::string saved = each.from == std::string("HoldAndRespin") && each.to != std::string("Base")
                                  ? R"({"Location":"Base.HoldAndRespin","NextLocation":"Base.HoldAndRespin"})"
                                  : "{}";
    forwarder.ForwardData(FromJson(R"({"command":"machine/info","data":{"machineInfo":{"PowerHitData":{"GameData":)" +
                                   saved + R"(}},"lastSpin":{"Location":{"Game":")" + each.from +
                                   R"("},"NextLocation":{"Game":")" + each.to + R"("}}}})"));
    EXPECT_EQ(told, each.opensIn);
  }
  TakeLog();
  Diary();
}

class RespinsOverRowsDataOnReelsTest : public ReelArea {};

// One that it says nothing of would turn for ever.
TEST_F(RespinsOverRowsDataOnReelsTest, TurnOnlyCellsThatTheServerCallsOpen) {
  auto& data = stage.Add<DynamicExtension::HoldAndRespinDataForwarder>();
  auto& cells = stage.AddChild("Cells", false).Add<DynamicExtension::HoldAndRespinReelContainer>();
  cells.dataForwarder = &data;
  cells.reels = {&AddReel(0), &AddReel(1), &AddReel(2)};
  for (const auto& reel : cells.reels) reel->Initialize(0, pool, strip, false);
  // Cell 0 comes without a word on whether it is locked, cell 1 is open and cell 2 is locked. Only
  // an explicit false lets a cell turn, so after PrepareSpin cell 1 alone may not be idle.
  data.ForwardData(FromJson(R"({"HoldAndRespinParameters":{"Symbols":{
      "0":{"Position":0}, "1":{"Position":1,"Locked":false}, "2":{"Position":2,"Locked":true}}}})"));
  cells.PrepareSpin();
  for (int i = 0; i < 3; ++i) EXPECT_EQ(cells.reels[i]->IsIdle(), i != 1) << i;
}

// What the server says then is meant for the dice.
TEST_F(RespinsOverRowsDataOnReelsTest, TurnNoCellWhileDiceAreThrown) {
  auto& locations = stage.AddChild("Locations").Add<GameLocationManager>();
  auto& data = stage.AddChild("Data").Add<DynamicExtension::HoldAndRespinDataForwarder>();
  // Switched off until the pool, the forwarder and the reel are set, then given a frame before the
  // first data arrives.
  SceneObject& object = stage.AddChild("Cells", false);
  auto& cells = object.Add<FLPHoldAndRespinReelContainer>();
  cells.symbolPool = &pool;
  cells.dataForwarder = &data;
  cells.reels = {&AddReel(0)};
  object.SetActive(true);
  Frames(1);
  cells.reels[0]->Initialize(0, pool, strip, false);
  // Sends one open cell with its stop, then the word that the data of a spin is complete, and
  // returns the symbol that the cell shows after both.
  const auto answer = [&](int stop) {
    data.ForwardData(FromJson(R"({"HoldAndRespinParameters":{"Symbols":{"0":{"Position":0,"Locked":false,"ReelStop":)" +
                              std::to_string(stop) + "}}}}"));
    data.AllDataForwarded(ServerCommands::GetSpinResult);
    return cells.reels[0]->DisplayingSymbols()[0]->symbolName;
  };
  const std::string orbs = "Base.HoldAndRespin", dice = "FlambrelProgressivesBonus";
  locations.SetGameLocation("Base", orbs, orbs);
  // The reel was set up at 0 and shows A. The first answer leaves it there and only opens the
  // cell; from the next one on, the stop takes effect, and 2 gives C.
  EXPECT_EQ(answer(1), "A") << "nothing has been open before";
  EXPECT_EQ(answer(2), "C");
  // With the dice as the current place, stop 4 is passed over and C stays. Back over the orbs, the
  // same stop gives E.
  locations.SetGameLocation("Base", dice, orbs);
  EXPECT_EQ(answer(4), "C");
  locations.SetGameLocation("Base", orbs, orbs);
  EXPECT_EQ(answer(4), "E");
}

}  // namespace Games::Shared

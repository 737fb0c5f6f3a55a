#include "FromJson.h"
#include "WorldTest.h"
#include "games/bonuses/jackpotmarks/JackpotMark.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/bonuses/wilds/growing/DewDataForwarder.h"
#include "games/titles/HathRinnClones/FrostFreePlaces.h"
#include "games/titles/TitleInCasino.h"

using namespace Games::Shared;

class HathRinnClonesPlacesTest : public TitleInCasino {
 protected:
  // What lies over the reels, besides frost.
  std::vector<SceneObject*> Things() {
    std::vector<SceneObject*> things;
    for (const auto* each : player->FindAll<Overlay>()) things.push_back(&each->Owner());
    for (const auto* each : player->FindAll<JackpotMark>()) things.push_back(&each->Owner());
    for (const char* die : {"Window/Dice/Die1", "Window/Dice/Die2"}) {
      SceneObject* const object = player->Find(die);
      if (object && object->ActiveInScene()) things.push_back(object);
    }
    return things;
  }
  // The cells into which frost will grow.
  std::vector<glm::vec2> NextCells() {
    std::vector<glm::vec2> cells;
    for (const auto& [reel, sets] : player->Find("Forwarding/Dews")->Get<DewDataForwarder>()->DewData()) {
      for (const IDewSet& set : sets) {
        if (!set.Grows()) continue;
        const SceneObject& column = *player->Find("Window/Dews/Reel" + std::to_string(reel));
        cells.emplace_back(column.Children()[static_cast<size_t>(set.NextRow)]->WorldPosition());
      }
    }
    return cells;
  }
};

TEST_F(HathRinnClonesPlacesTest, NothingLiesWhereFrostIsAboutToGrow) {
  Open("HathRinnClones");
  size_t things = 0, cells = 0;
  for (int round = 0; round < 4; ++round) {
    for (const char* outcome :
         {"loss with ice and flowers", "loss with a die", "loss with two chestnuts", "loss with a mark"}) {
      SCOPED_TRACE(outcome);
      Spin(outcome);
      if (round == 0) Look(outcome);
      const auto next = NextCells();
      cells += next.size();
      for (const SceneObject* thing : Things()) {
        ++things;
        for (const glm::vec2& cell : next) EXPECT_GT(glm::distance(glm::vec2(thing->WorldPosition()), cell), 55);
      }
    }
  }
  EXPECT_GE(things, 4u * 4);
  EXPECT_GE(cells, 4u * 3);
}

class HathRinnClonesMarksTest : public WorldTest {};

TEST_F(HathRinnClonesMarksTest, LieInTheWayOfFrostOnlyWhereTheGameSaysSo) {
  SceneObject& object = stage.AddChild("Marks", false);
  auto& dews = object.Add<DewDataForwarder>();
  auto& marks = object.Add<Games::HathRinnClones::HathRinnGMJOverlayPlacement>();
  marks.dewDataForwarder = &dews;
  object.SetActive(true);
  dews.ForwardData(FromJson(
      R"({ "DEWS": { "0": [ { "ActiveWilds": [ { "Row": 1, "Name": "WX" } ], "AddedRow": 1, "NextRow": 0 } ] } })"));
  auto& window = stage.Add<SymbolWindowForwarder>();
  window.retreivalType = SymbolWindowForwarder::RetrievalType::Parsed;
  window.ForwardData(FromJson(R"({ "SpinResult": { "SymbolWindow": { "0": ["F1", "SC", "M1"] } } })"));
  auto& game = stage.Add<GrommundDynamicExtensionBlueprint>();
  game.SymbolWindowForwarder = &window;
  auto& places = game.OverlayPositions.emplace_back().reelPositions;
  for (int row = 0; row < 3; ++row) places.push_back(&stage.AddChild("Place" + std::to_string(row)));
  const struct {
    std::vector<SymbolPriorityGrouping> priorities;
    const char* place;
  } games[] = {{{{{"F1"}}, {{"M1"}}}, "Place2"}, {{{{"F1"}}, {{"DEW_Arrow", "M1"}}}, "Place0"}, {{{{"F1"}}}, "Place1"}};
  for (const auto& [priorities, place] : games) {
    game.SymbolPriorities = priorities;
    marks.Initialize(game);
    EXPECT_EQ(marks.GetMountPointForOverlay(OverlayPlacement::Overlay, 0, {})->name, place);
  }
}

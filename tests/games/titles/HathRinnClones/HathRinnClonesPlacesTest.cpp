#include "games/bonuses/jackpotmarks/JackpotMark.h"
#include "games/bonuses/overlays/Overlay.h"
#include "games/bonuses/wilds/growing/DewDataForwarder.h"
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

#include "WorldTest.h"
#include "cabinet/GamePanelManager.h"
#include "casino/TestScreen.h"

namespace Vorq::Cabinet {

class GamePanelManagerTest : public WorldTest {
 protected:
  GamePanelManagerTest() {
    Integration::CabinetInterface::ICabinetManager::Use<TestScreen>();
    World::Instance().Root().AddChild("Camera").Add<Camera>();
    panel->VisiblilityChanged.Add({panel.get(), [this](bool visible) { diary += visible ? "shown " : "hidden "; }});
  }

  const Bundle content{"content",
                       {{"Colors.data.json", R"({ "Vorq.Cabinet.FauxCabinetConfiguration": {
                                        "gameConfigurations": [ { "gameId": "Roses", "cabinetColor": "#FF0000" } ] } })"},
                        {"Panel.prefab.json", R"({ "children": [ { "name": "Cabinet", "components": [
                                        { "Engine.ColorRect": {} },
                                        { "Vorq.Cabinet.FauxCabinetElement": { "adjustColor": true, "configuration": "Colors" } } ] } ] })"}}};
  const Owned<GamePanelManager> panel = Make<GamePanelManager>();
  std::string diary;
};

TEST_F(GamePanelManagerTest, StandsAroundTheGameInItsColour) {
  panel->Init();
  panel->SetCurrentGame("Roses");
  panel->SetFauxBackgroundVisible(true);
  panel->SetGamePanel(*content.Template("Panel"));
  const auto* const cabinet = TestScreen::Find<FauxCabinetElement>();
  EXPECT_FALSE(cabinet->Owner().ActiveInScene());
  EXPECT_FALSE(panel->DequeuePanel()) << "it is not there yet";
  EXPECT_TRUE(panel->QueuePanel());
  EXPECT_FALSE(panel->QueuePanel()) << "it is there already";
  EXPECT_TRUE(cabinet->Owner().ActiveInScene());
  EXPECT_EQ(cabinet->Get<Graphic>()->color, Color(1, 0, 0, 1));
  panel->SetCurrentGame("Pearls");
  EXPECT_FALSE(cabinet->Owner().Active()) << "that game brings a cabinet of its own";
  EXPECT_TRUE(panel->DequeuePanel());
  EXPECT_EQ(diary, "shown hidden ");
}

}  // namespace Vorq::Cabinet

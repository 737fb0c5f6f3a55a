#include "FromJson.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "engine/input/PointerDispatcher.h"
#include "tools/qa/cheats/AutomationCheatSelection.h"

namespace Vorq::Casino::Debug {
namespace {

// The panel as testers have it, for a machine with the outcomes loss, A.x, A.y and "B>y.z".
class AutomationCheatSelectionTest : public WorldTest {
 protected:
  AutomationCheatSelectionTest() {
    panel.SetActive(false);
    selection->Init();
    SitDown("Roses");
    selection->ToggleDisplay();
  }

  void SitDown(const std::string& machine) {
    selection->HearServer(FromJson(R"({"command":"machine/info","data":{"machineId":")" + machine + R"(",
        "machineInfo":{"CheatCodes":[{"CheatName":"loss","CheatCode":0},{"CheatName":"A.x","CheatCode":1},
        {"CheatName":"A.y","CheatCode":2},{"CheatName":"B>y.z","CheatCode":3}]}}})"));
  }
  void Press(const char* name) {
    if (!panel.Active()) selection->ToggleDisplay();  // it makes room for the game with each spin
    SceneObject* object = selection->Owner().Child(name);
    for (const auto& each : std::span(selection->Owner().Child("Grid")->Children())) {
      const auto text = each->GetBelow<Label>();
      if (each->Active() && text && text->text == name) object = each.get();
    }
    ASSERT_TRUE(PointerDispatcher::Touch(object)) << name;
    World::Instance().Step(0.02f);
  }
  // The codes with which so many spins are sent; a "-" where the server may draw.
  std::string Spin(int times) {
    std::string codes;
    for (int i = 0; i < times; ++i) {
      const std::optional<int> code = selection->ChooseOutcome();
      codes += code ? std::to_string(*code) : "-";
    }
    return codes;
  }

  const Bundle application = LoadContent("application");
  SceneObject& panel = application.Template("CheatSelection")->Copy(World::Instance().Root());
  Ref<AutomationCheatSelection> selection = panel.Get<AutomationCheatSelection>();
};

}  // namespace

TEST_F(AutomationCheatSelectionTest, BringsWhatIsTickedOnce) {
  EXPECT_EQ(Spin(1), "-") << "nobody has chosen anything";
  Press("loss");
  EXPECT_EQ(selection->NextCheat(), "loss");
  EXPECT_EQ(Spin(2), "0-");
  Press("A");
  Press("y");
  EXPECT_EQ(Spin(2), "2-") << "and not what has been seen";
  Press("y");
  EXPECT_EQ(Spin(2), "2-") << "again with one touch";
  Press("x");
  Press("x");
  EXPECT_EQ(Spin(1), "-") << "the tick was taken back";
}

TEST_F(AutomationCheatSelectionTest, BringsAllInARow) {
  Press("All");
  EXPECT_EQ(Spin(5), "0123-");
  Press("Repeat");
  Press("All");
  EXPECT_EQ(Spin(5), "01230");
  Press("Allow");
  EXPECT_EQ(Spin(1), "-");
  Press("Allow");
  EXPECT_EQ(Spin(1), "1");
  Press("None");
  EXPECT_EQ(Spin(1), "-");
}

TEST_F(AutomationCheatSelectionTest, ShowsFoldersAsTheNamesSay) {
  const auto& folders = selection->RootFolder().SubFolders;
  ASSERT_EQ(folders.size(), 2);
  EXPECT_EQ(folders.back().Cheats.at(0).Display, "y.z");
  Press("B");
  Press("AllHere");
  Press("<");
  Press("A");
  EXPECT_EQ(Spin(2), "3-");
}

TEST_F(AutomationCheatSelectionTest, BeginsAnewAtAnotherMachine) {
  Press("loss");
  SitDown("Roses");
  EXPECT_EQ(selection->NextCheat(), "loss");
  SitDown("Wolves");
  EXPECT_EQ(selection->NextCheat(), "");
}

// The server could not use it: the player was in the middle of free games, or had no coins.
TEST_F(AutomationCheatSelectionTest, AsksAgainForWhatHasNotCome) {
  Press("loss");
  Press("A");
  Press("x");
  EXPECT_EQ(Spin(1), "0");
  selection->HearServer(FromJson(R"({"command":"machine/spin/cheat","data":{"spinResult":{}}})"));
  EXPECT_EQ(Spin(1), "0");
  selection->HearServer(FromJson(R"({"command":"machine/spin/cheat","data":{"spinResult":{"CheatName":"loss"}}})"));
  EXPECT_EQ(Spin(2), "1-");
}

}  // namespace Vorq::Casino::Debug

#include <map>

#include "FromJson.h"
#include "WorldTest.h"
#include "tools/qa/debug/DebugInfoModel.h"

namespace Vorq::Casino::Debug {
namespace {

class DebugInfoModelTest : public WorldTest {
 protected:
  void Hear(const std::string& message) { model.UpdateData(FromJson(message)); }
  void HearMenu(const std::string& commands) {
    Hear(R"({"command":"DebugMenuUpdate","data":{"commands":[)" + commands + "]}}");
  }
  // "A(B(x=k1) y=k2)"
  static std::string Tree(const DebugMenuNodeData& page) {
    std::string text;
    for (const DebugMenuNodeData& each : *page.Children) {
      text += (text.empty() ? "" : " ") + each.Label;
      text += each.Type == DebugMenuNodeType::Menu ? "(" + Tree(each) + ")" : "=" + each.Id;
    }
    return text;
  }
  std::string Page(const std::string& id) { return Tree(model.GetDebugMenuPage(id)); }

  DebugInfoModel& model = World::Instance().Root().AddChild("Models").Add<DebugInfoModel>();
};

}  // namespace

TEST_F(DebugInfoModelTest, MakesPagesOfTheLabels) {
  EXPECT_EQ(Tree(model.RootDebugMenuData()), "Commands() Data() Session Log()");
  HearMenu(R"({"label":"A.B.x","command":"k1"},{"label":"A.y","command":"k2"},{"label":"z","command":"k3"},
              {"label":"A.B.again","command":"k1"})");
  EXPECT_EQ(Tree(model.RootDebugMenuData()), "Commands(A(B(x=k1) y=k2) z=k3) Data() Session Log()");
  EXPECT_EQ(Page("A.B"), "x=k1");

  Hear(R"({"command":"DebugMenuUpdate","data":{"assetResolution":"HD"}})");
  EXPECT_EQ(model.AssetResolution(), "HD");
  EXPECT_EQ(Page("Commands"), "A(B(x=k1) y=k2) z=k3") << "it said nothing of commands";
  HearMenu(R"({"label":"A.new","command":"k4"})");
  EXPECT_EQ(Page("A"), "new=k4") << "the page is that of the last menu";
}

TEST_F(DebugInfoModelTest, ListsTheFirstRecordsOfEachCommand) {
  for (int i = 1; i < 8; ++i) {
    Hear(R"({"command":"machine/spin","data":{"debugId":"https://x/)" + std::to_string(i) + "\"}}");
  }
  Hear(R"({"command":"machine/info","data":{"coins":5}})");
  EXPECT_EQ(Tree(model.RootDebugMenuData()).find("machine/info"), std::string::npos);
  EXPECT_EQ(model.GetDebugMenuPage("machine/spin").Children->size(), 5);
  EXPECT_EQ(model.GetDebugMenuPage("machine/spin").Children->back().Id, "https://x/5");
}

TEST_F(DebugInfoModelTest, CountsFramesForWhoeverAsksEveryThirty) {
  EXPECT_EQ(model.FrameRate(), 0);
  for (int i = 0; i < 30; ++i) World::Instance().Step(0.02f);
  EXPECT_NEAR(model.FrameRate(), 50, 1);
  EXPECT_NEAR(model.FrameRate(), 50, 1) << "no time has passed since";
}

}  // namespace Vorq::Casino::Debug

#include "WorldTest.h"
#include "cabinet/panels/PanelLayoutManager.h"

namespace Vorq::Cabinet {
namespace {

// A view that wants to stand in a panel.
class Client : public Object {
 public:
  explicit Client(const char* name) : content(World::Instance().Root().AddChild(name)) {}

  void Ask(PanelLayoutManager& layout, const char* panel) {
    if (!remote) {
      remote = layout.RequestUnboundControl();
      remote->AddContent(content);
      remote->AddInvalidatedHandler({this, &Client::Lost});
    }
    remote = layout.RequestControl(panel, remote);
    remote->AddPoweredOnHandler({this, &Client::Shown});
  }
  void Shown() { ++timesShown; }
  void Lost(const PanelContents&) { ++timesLost; }
  bool IsSeen() const { return content.ActiveInScene(); }

  SceneObject& content;
  Ref<IPanelRemote> remote;
  int timesShown = 0, timesLost = 0;
};

class PanelLayoutTest : public WorldTest {
 protected:
  PanelLayoutTest() {
    layout->Init();
    layout->SwitchPanelLayouts(Layout({"UI_Main", "UI_Bottom"}));
  }

  SceneObject& Layout(const std::vector<const char*>& names) {
    SceneObject& screen = stage.AddChild("Layout");
    screen.EnsureRect().SetSizeDelta({1000, 500});
    for (const char* name : names) {
      SceneObject& panel = screen.AddChild(name);
      panel.EnsureRect().SetSizeDelta({400, 100});
      panel.Add<NamedCabinetPanel>().panelName = name;
    }
    return screen;
  }

  Owned<PanelLayoutManager> layout = Make<PanelLayoutManager>();
  Client footer{"Footer"}, dash{"Dash"}, other{"Other"};
};

}  // namespace

TEST_F(PanelLayoutTest, ServesOneClientAfterAnother) {
  footer.Ask(*layout, "UI_Bottom");
  EXPECT_TRUE(footer.IsSeen());
  EXPECT_EQ(footer.remote->CurrentRect().Size(), glm::vec2(400, 100));
  dash.Ask(*layout, "UI_Bottom");
  other.Ask(*layout, "UI_Bottom");
  EXPECT_FALSE(dash.IsSeen());
  EXPECT_EQ(dash.timesShown, 0);
  dash.remote->InvalidateRemote(false);  // gives up waiting
  EXPECT_EQ(dash.timesLost, 1);
  footer.remote->UnBind(UnbindBehavior::PowerOff);
  EXPECT_FALSE(footer.IsSeen());
  EXPECT_TRUE(other.IsSeen());
  EXPECT_EQ(other.timesShown, 1);
  footer.Ask(*layout, "UI_Bottom");
  other.remote->InvalidateRemote(true);
  EXPECT_TRUE(footer.IsSeen());
  EXPECT_EQ(footer.timesShown, 2);
}

TEST_F(PanelLayoutTest, GivesAClientTheSizesItHasWishedForWhileItWaited) {
  footer.Ask(*layout, "UI_Bottom");
  dash.Ask(*layout, "UI_Bottom");
  EXPECT_TRUE(dash.remote->AdjustLayout({.preferredHeight = 50, .minimumWidth = 300}));
  EXPECT_TRUE(dash.remote->AdjustLayout({.preferredHeight = 70}));
  footer.remote->UnBind(UnbindBehavior::PowerOff);
  const auto& panel = *dash.content.Parent()->Parent()->Get<LayoutElement>();
  EXPECT_EQ(panel.PreferredHeight(), 70);
  EXPECT_EQ(panel.MinWidth(), 300);
  dash.remote->UnBind(UnbindBehavior::PowerOff);
  EXPECT_EQ(panel.PreferredHeight(), -1) << "they go with it";
  dash.Ask(*layout, "UI_Bottom");
  EXPECT_EQ(panel.PreferredHeight(), 70) << "and come back with it";
}

TEST_F(PanelLayoutTest, FloatsWhereThePanelWas) {
  dash.Ask(*layout, "UI_Bottom");
  const auto place = dash.content.WorldPosition();
  dash.remote->UnBind(UnbindBehavior::FloatInFront);
  EXPECT_TRUE(dash.IsSeen());
  EXPECT_EQ(dash.content.WorldPosition(), place);
  footer.Ask(*layout, "UI_Bottom");
  EXPECT_TRUE(footer.IsSeen());
  dash.remote->UnBind(UnbindBehavior::PowerOff);
  EXPECT_FALSE(dash.IsSeen());
  EXPECT_TRUE(dash.remote->IsValid());
}

TEST_F(PanelLayoutTest, KeepsItsClientsWhenTheLayoutChanges) {
  dash.Ask(*layout, "UI_Bottom");
  footer.Ask(*layout, "UI_Bottom");
  dash.remote->AdjustLayout({.preferredHeight = 70});
  SceneObject& portrait = Layout({"UI_Bottom", "UI_Top"});
  portrait.Child("UI_Bottom")->Ensure<LayoutElement>().SetFlexibleWidth(2);
  layout->SwitchPanelLayouts(portrait);
  Frames(1);
  const auto& panel = *dash.content.Parent()->Parent()->Get<LayoutElement>();
  EXPECT_EQ(panel.PreferredHeight(), 70);
  EXPECT_EQ(panel.FlexibleWidth(), 2) << "the rest is the new layout's own";
  EXPECT_TRUE(dash.IsSeen());
  EXPECT_EQ(dash.timesLost, 0);
  EXPECT_FALSE(footer.IsSeen());
  dash.remote->InvalidateRemote(true);
  EXPECT_TRUE(footer.IsSeen());
}

TEST_F(PanelLayoutTest, AnswersForPanelsThatAreNotThere) {
  dash.remote = layout->RequestUnboundControl();
  const auto nothing = layout->RequestControl("UI_Nowhere", dash.remote);
  EXPECT_FALSE(nothing->IsValid());
  EXPECT_FALSE(nothing->AddContent(dash.content));
  nothing->AddInvalidatedHandler({&dash, &Client::Lost});
  EXPECT_EQ(dash.timesLost, 1);
  EXPECT_TRUE(dash.remote->IsValid());
}

}  // namespace Vorq::Cabinet

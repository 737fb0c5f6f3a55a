#include "WorldTest.h"
#include "casino/menus/CarouselMenu.h"
#include "engine/input/PointerDispatcher.h"

namespace Vorq::Casino {
namespace {

// Seven tabs of 100, 10 apart, in a menu of 500.
class CarouselMenuTest : public WorldTest {
 protected:
  CarouselMenuTest() {
    std::string tabs, names;
    for (int i = 1; i <= 7; ++i) {
      const std::string id = std::to_string(i);
      names += (i > 1 ? ", \"" : "\"") + id + "\"";
      tabs += R"(, { "name": ")" + id + R"(", "rect": { "pivot": [0, 0.5] }, "components": [
                { "Vorq.Casino.CarouselMenuItem": { "Id": ")" +
              id + "\" } } ] }";
    }
    stage.Load(R"({ "children": [ { "name": "Menu", "rect": { "sizeDelta": [500, 100] },
        "components": [ { "Vorq.Casino.CarouselMenu": { "Bounds": "Middle", "CenterSelection": true, "TabSpacing": 10,
                                                        "CarouselMenuItems": [ )" +
               names + R"( ] } } ],
        "children": [ { "name": "Middle" })" +
               tabs + " ] } ] }");
    menu = stage.Child("Menu")->Get<CarouselMenu>();
    menu->MenuItemSelectedEvent.Add({&stage, [this](const std::string& id) { selected += id; }});
    Frames(1);
  }
  // The tabs from the left to the right.
  std::string Order() const {
    std::map<float, std::string> tabs;
    for (const auto* tab : menu->Owner().AllBelow<CarouselMenuItem>()) tabs[tab->Owner().localPosition.x] = tab->Id();
    std::string order;
    for (const auto& [x, id] : tabs) order += id;
    return order;
  }
  float PlaceOf(const char* id) const { return menu->Owner().Child(id)->localPosition.x + 50; }
  bool CanBeTapped(const char* id) const { return menu->Owner().Child(id)->Get<CarouselMenuItem>()->EnabledState(); }
  void Tap(const char* id) { PointerDispatcher::Send(menu->Owner().Child(id), PointerHook::Click); }

  Ref<CarouselMenu> menu;
  std::string selected;
};

}  // namespace

TEST_F(CarouselMenuTest, SlidesTheSelectedTabToTheMiddleOfARing) {
  EXPECT_EQ(Order(), "4567123");
  EXPECT_NEAR(PlaceOf("1"), 0, 0.01f);
  EXPECT_FALSE(CanBeTapped("1"));
  Tap("3");
  EXPECT_EQ(selected, "3") << "at once";
  Frames(5);
  EXPECT_NEAR(PlaceOf("3"), 170, 0.01f);
  EXPECT_FALSE(CanBeTapped("4")) << "while the tabs slide";
  Frames(20);
  EXPECT_NEAR(PlaceOf("3"), 0, 0.01f);
  EXPECT_NEAR(PlaceOf("4"), 110, 0.01f);
  EXPECT_TRUE(CanBeTapped("4"));
  Tap("2");
  Frames(20);
  EXPECT_NEAR(PlaceOf("2"), 0, 0.01f);
  EXPECT_NEAR(PlaceOf("1"), -110, 0.01f);
  EXPECT_EQ(selected, "32");
}

TEST_F(CarouselMenuTest, FollowsThoseWhoKnowTheSelectionAlready) {
  menu->SelectMenuItem("6", false);
  EXPECT_NEAR(PlaceOf("6"), 0, 0.01f);
  menu->SelectMenuItem("nobody", true);
  EXPECT_TRUE(CanBeTapped("5")) << "no slide has begun";
  menu->Owner().SetActive(false);
  menu->SelectMenuItem("2", true);
  menu->Owner().SetActive(true);
  EXPECT_NEAR(PlaceOf("2"), 0, 0.01f);
  EXPECT_EQ(selected, "");
  menu->Disable();
  Tap("1");
  EXPECT_EQ(selected, "");
}

}  // namespace Vorq::Casino

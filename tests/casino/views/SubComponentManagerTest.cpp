#include "TestClips.h"
#include "WorldTest.h"
#include "casino/views/SubComponentManager.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {
namespace {

using Foundation::AnimatedComponent;
using Foundation::IVisualComponent;

class Sequence final : public SubComponentManager {
 public:
  void Begin(AnimatedComponent& first) { currentSubComponent = &first; }
  void GoOnWith(AnimatedComponent& next) { StartRoutine(ChainSubComponents(&next, false)); }
};

}  // namespace

class SubComponentManagerTest : public WorldTest {
 protected:
  // Its clips last a second.
  AnimatedComponent& AddView() {
    SceneObject& object = sequence.Owner().AddChild("View", false);
    auto& view = object.Add<AnimatedComponent>();
    view.componentAnimator = &AddViewAnimator(object, 1);
    object.SetActive(true);
    return view;
  }
  void Note(Event<IVisualComponent&>& event, const char* text) {
    event.Add({&writer, [this, text](IVisualComponent&) { diary += text; }});
  }

  Sequence& sequence = stage.AddChild("Sequence").Add<Sequence>();
  Object writer;
  std::string diary;
};

TEST_F(SubComponentManagerTest, ViewsThatFollowEachOtherLookLikeOne) {
  Note(sequence.ComponentShowingEvent, "showing ");
  Note(sequence.ComponentShownEvent, "shown ");
  Note(sequence.ComponentHidingEvent, "hiding ");
  Note(sequence.ComponentHiddenEvent, "hidden ");
  AnimatedComponent &first = AddView(), &second = AddView();
  sequence.Begin(first);
  sequence.Show();
  Frames(15, 0.1f);
  EXPECT_EQ(diary, "showing shown ");
  sequence.GoOnWith(second);
  Frames(30, 0.1f);
  EXPECT_TRUE(first.HiddenOrHiding());
  EXPECT_TRUE(second.ShownOrShowing());
  EXPECT_EQ(diary, "showing shown ");
  sequence.Hide();
  Frames(15, 0.1f);
  EXPECT_EQ(diary, "showing shown hiding hidden ");
  EXPECT_FALSE(sequence.Owner().Active());
}

TEST_F(SubComponentManagerTest, WithoutAViewItIsDoneAtOnce) {
  Note(sequence.ComponentHiddenEvent, "hidden ");
  sequence.Show();
  EXPECT_EQ(diary, "hidden ");
}

}  // namespace Vorq::Casino

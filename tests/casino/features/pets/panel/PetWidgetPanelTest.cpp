/*
 * Opens the pet panel in a column at the right edge of the screen and checks its layout, the
 * actions it asks for, its hints and what it puts in front while folded. OpenPanel copies the
 * prefab, gives it the test model and shows it. From then on the tests change the pets directly,
 * raise the model's events where the panel has to be told, and let frames pass before they look.
 * What the panel asks for arrives through its own events, which the tests write down as text.
 */
#include "casino/features/pets/common/PetContentTest.h"
#include "casino/features/pets/panel/PetWidgetPanel.h"

namespace Vorq::Casino {

class PetWidgetPanelTest : public PetContentTest {
 protected:
  PetWidgetPanel& OpenPanel(glm::vec2 screen = {1334, 750}) {
    Screen::Set(screen);
    SceneObject& column = canvas.AddChild("Column");
    // Anchor and pivot both lie at the right edge, halfway up, so at position zero the column
    // touches the edge at any screen size.
    column.EnsureRect().SetAnchors({1, 0.5f}, {1, 0.5f});
    column.Rect()->SetPivot({1, 0.5f});
    column.Rect()->SetSize({188, 600});
    column.Rect()->SetAnchoredPosition({0, 0});
    PetWidgetPanel& panel = *Copy("Panel_Pet", column).Get<PetWidgetPanel>();
    // The panel is kept off until it has its model. Show comes last.
    panel.SetActive(false);
    panel.SetModel(&Pets());
    panel.Show();
    Frames(40, 0.05f);
    return panel;
  }
};

TEST_F(PetWidgetPanelTest, FitsBesideTheGame) {
  PetWidgetPanel& panel = OpenPanel();
  Save("Panel");
  ExpectToFit(panel.Owner());
  panel.ExpandPanel();
  Frames(20, 0.05f);
  Save("PanelUnfolded");
  ExpectToFit(panel.Owner());
  Pets().pets[0].Awake = false;
  // The change above is made in the list alone, so the event has to tell the panel that its pet
  // has fallen asleep.
  Pets().ActivePetChangedEvent(Pets().pets[0]);
  panel.CollapsePanel();
  Frames(60, 0.05f);
  Save("PanelAsleep");
  ExpectToFit(panel.Owner());
}

// What the player touches there, and what is asked of the server then.
TEST_F(PetWidgetPanelTest, DoesWhatThePetNeedsMost) {
  PetWidgetPanel& panel = OpenPanel();
  std::string asked;
  // Each action is written as its number, the item and a space, so an action without an item reads
  // "3 ".
  panel.PetActionTriggeredEvent.Add({&panel, [&](PetActionType action, const std::string& item) {
                                       asked += std::to_string(static_cast<int>(action)) + item + " ";
                                     }});
  // Forgets what was asked before, so that each answer belongs to one act only.
  const auto after = [&](auto act) {
    asked.clear();
    act();
    return asked;
  };
  const auto tap = [&] {
    panel.Owner().GetBelow<Foundation::GestureComponent>()->Gesture(Foundation::GestureType::Tap);
  };
  // Every button of that name is clicked, and a name that is not there clicks nothing.
  const auto press = [&](const char* button) {
    for (const auto* each : panel.Owner().AllBelow<Foundation::AnalyticButton>(true)) {
      if (each->Owner().name == button) Click(const_cast<Foundation::AnalyticButton&>(*each));
    }
  };
  // A reference into the model's list. The panel sees these changes at the next tap without an
  // event.
  PetData& pet = Pets().pets[0];
  // Love at 0.8 and food at 0.6 can both be refilled, and love goes first although food is lower.
  EXPECT_EQ(after(tap), "3 ");  // love
  // Full love lies above the threshold of 0.9, so the next tap turns to food.
  pet.LoveData.StartingPercentage = 1;
  EXPECT_EQ(after(tap), "2 ");  // food
  // Without food a tap does nothing, while the Food button still asks.
  pet.FoodData.AvailableCount = 0;
  EXPECT_EQ(after(tap), "");
  EXPECT_EQ(after([&] { press("Food"); }), "2 ");  // the store opens for it
  pet.Awake = false;
  // Both answers have to be empty, so it does not matter which side is evaluated first.
  EXPECT_EQ(after(tap) + after([&] { press("Love"); }), "");
  EXPECT_EQ(after([&] { press("Whistle"); }), "6 ");
  Pets().PetActionCompleteEvent(PetActionType::FallAsleep, "");
  EXPECT_EQ(panel.Owner().GetBelow<PetAnimator>()->CurrentAnimation(), "FallAsleep");
  panel.Disable();
  EXPECT_EQ(after([&] { press("Whistle"); }), "");
}

TEST_F(PetWidgetPanelTest, RemindsOfOneThingAtATime) {
  PetTutorialStateData& known = Pets().tutorial;
  known.PetPopupTutorialSequenceSkipped = true;
  // Makes both reminders due at once. This happens before the panel opens, since the pets are made
  // with reminders four hours away.
  for (PetResourceData* need : {&Pets().pets[0].LoveData, &Pets().pets[0].FoodData}) {
    need->ReminderTimeTooltip = need->ReminderTimeAnimation = TestPetCasino::now;
  }
  PetWidgetPanel& panel = OpenPanel();
  // Lets ten frames pass, then joins the names of all hints in view. Two at once would give a
  // joined name and fail the comparison.
  const auto shown = [&] {
    Frames(10, 0.1f);
    std::string names;
    for (const auto* each : panel.Owner().AllBelow<Foundation::AnimatedComponent>()) {
      if (each->Owner().Parent()->name == "Hints" && each->ShownOrShowing()) names += each->Owner().name;
    }
    return names;
  };
  const auto accept = [&] {
    Click(*panel.Owner().GetBelow<UserPromptTooltip>()->Owner().Child("Accept")->Get<Foundation::AnalyticButton>());
  };
  EXPECT_EQ(shown(), "LoveLesson");
  accept();
  EXPECT_TRUE(known.LoveTooltipAccepted);
  // Accepting saves the state once, with the wish to write it to the server.
  EXPECT_EQ(Pets().told, 1);
  EXPECT_EQ(shown(), "");
  // The next hint waits for the panel to be shown again, even though food has been due all along.
  panel.Show();
  EXPECT_EQ(shown(), "FoodLesson");
  accept();
  known.PowerUpTooltipAccepted = true;
  EXPECT_EQ(shown(), "");
  panel.Show();
  EXPECT_EQ(shown(), "Power");
  // What is cut short is not said again.
  panel.CollapsePanel();
  EXPECT_EQ(shown(), "");
  panel.Show();
  EXPECT_EQ(shown(), "");
  known.DailySessionsSinceFeatureUnlock = 10;
  // The pet is made with one trick of its own, which is taken away here so that it has none.
  Pets().pets[0].TrickItemsData[0].Unlocked = false;
  panel.Show();
  EXPECT_EQ(shown(), "NewTrick");
  std::optional<CasinoStorePage> page;
  panel.LaunchPetStorePopupEvent.Add({&panel, [&](std::optional<CasinoStorePage> opened) { page = opened; }});
  // Climbs three levels from the whistle button to the object that holds the hints, then goes down
  // to the hint's store button.
  Click(*panel.Owner()
             .GetBelow<PetWhistleButton>(true)
             ->Owner()
             .Parent()
             ->Parent()
             ->Parent()
             ->Child("Hints")
             ->Child("NewTrick")
             ->Child("Store")
             ->Get<Foundation::AnalyticButton>());
  EXPECT_EQ(page, CasinoStorePage::PetTricks);
}

TEST_F(PetWidgetPanelTest, ShowsWhatRunsOutFirst) {
  PetWidgetPanel& panel = OpenPanel();
  // Lists the names in the order of the children, so the order on the marquee is checked too.
  const auto inFront = [&] {
    std::string names;
    for (const auto& child : panel.Owner().Child("Body")->Child("Content")->Child("Marquee")->Children())
      names += child->name + " ";
    return names;
  };
  EXPECT_EQ(inFront(), "Power ");
  PetData& pet = Pets().pets[0];
  // One millisecond is left for the food, against five hours for love.
  pet.FoodData.ExpirationTime = TestPetCasino::now + 1;
  Pets().ActivePetChangedEvent(pet);
  EXPECT_EQ(inFront(), "Food ");
  // The food is still about to run out, but for a sleeping pet the whistle takes its place.
  pet.Awake = false;
  Pets().ActivePetChangedEvent(pet);
  EXPECT_EQ(inFront(), "Power Whistle ");
  // Unfolded, the panel leaves nothing on the marquee.
  panel.ExpandPanel();
  Frames(20, 0.05f);
  EXPECT_EQ(inFront(), "");
}

}  // namespace Vorq::Casino

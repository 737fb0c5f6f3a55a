/*
 * Drives the popups around power-ups: the progress popup with its pages, menu and tutorial tour,
 * the popup that shares out a present, and the whistle offer. OpenProgress hands over all data
 * before it shows the popup, and writes each request that comes back into one string. No server
 * answers here, so a test plays its part by changing the pet and passing it to the popup again.
 * The tour runs unless the tutorial state says it is known, so tests about other things call
 * KnowAll before opening. Objects are found by their path below the popup, so renaming one in the
 * prefab breaks these tests.
 */
#include <ranges>

#include "FromJson.h"
#include "casino/TestScreen.h"
#include "casino/features/pets/PetEvents.h"
#include "casino/features/pets/common/PetContentTest.h"
#include "casino/features/pets/powerups/PetPowerUpSelectPopup.h"
#include "casino/features/pets/powerups/PetProgressPopup.h"
#include "casino/overlay/AnimationOverlayController.h"

namespace Vorq::Casino {

class PetPowerUpPopupsTest : public PetContentTest {
 protected:
  using enum PetPowerUpType;

  // Replaces the small square screen of the base fixture with a wide one.
  PetPowerUpPopupsTest() {
    Screen::Set({1334, 750});
    Integration::CabinetInterface::ICabinetManager::Use<TestScreen>();
    IAnimationOverlayController::Use<AnimationOverlayController>();
  }

  // Data, tutorial state and page are set before Show, so whatever a test wants to be different at
  // the start has to be changed before this call.
  PetProgressPopup& OpenProgress(PetPowerUpType page = IncreasedWins) {
    PetProgressPopup& popup = *Copy("Popup_Pet_Progress", canvas).Get<PetProgressPopup>();
    popup.UpdatePetPowerUpProductList(Packs(ProductDeliverableType::PetPowerUp, {12, 4, 1}));
    popup.UpdatePetExperienceProductList(Packs(ProductDeliverableType::PetExperience, {1000, 300, 80}));
    popup.UpdatePetData(Pets().pets);
    popup.UpdateTutorialState(Pets().tutorial);
    popup.ShowPowerUpPage(page);
    // Requests are appended and never cleared here. Tests that expect several take them out with
    // std::exchange.
    popup.PetPowerUpSelectedEvent.Add({&popup, [this](const std::string& pet, PetPowerUpType type) {
                                         asked += pet + " uses " + Named(type) + ". ";
                                       }});
    popup.PetPowerUpLevelUpEvent.Add({&popup, [this](const std::string& pet, PetPowerUpType type) {
                                        asked += pet + " raises " + Named(type) + ". ";
                                      }});
    popup.Show();
    Frames(30, 0.05f);
    return popup;
  }
  // Has to come before OpenProgress, which hands the tutorial state to the popup.
  void KnowAll() { Pets().tutorial.FirstPowerUpActivated = Pets().tutorial.LevelUpPowerUpTooltipShown = true; }

  // This is a third spelling besides the enumerator and the label: ExtraVIPExperience is
  // "ExtraVIPXP" here and "Extra VIP XP" on its page.
  static std::string Named(PetPowerUpType type) { return PetPowerUpTypes::ConvertPetPowerUpEnumToString(type); }
  // Goes down one child for each part, so "Page/Name" is the child Name of the child Page. Every
  // part has to exist, as nothing is checked on the way. Any component can be the start, a menu
  // item as well as the popup.
  static SceneObject& At(Component& popup, std::string_view path) {
    SceneObject* found = &popup.Owner();
    for (const auto part : std::views::split(path, '/')) found = found->Child({part.data(), part.size()});
    return *found;
  }
  static bool IsShown(Component& popup, std::string_view path) { return At(popup, path).ActiveInScene(); }
  // The click reaches the button even where the tour forbids it, so it is up to the popup to
  // refuse. The frames afterwards give animations time to run.
  void Press(Component& popup, std::string_view path) {
    Click(*At(popup, path).Get<Foundation::AnalyticButton>());
    Frames(10, 0.05f);
  }

  // Pages are counted from 0 in the order of the menu.
  void TurnTo(Component& popup, size_t page) {
    Click(*At(popup, "Menu").Children()[page]->Get<PetPowerUpProgressMenuItem>());
    Frames(10, 0.05f);
  }
  static std::string PageOf(Component& popup) { return At(popup, "Page/Name").Get<Label>()->text; }

  std::string asked;
};

TEST_F(PetPowerUpPopupsTest, StartsPowerUps) {
  KnowAll();
  PetProgressPopup& popup = OpenProgress();
  Save("Progress");
  Press(popup, "Page/Activate");
  EXPECT_EQ(std::exchange(asked, {}), "Maple uses IncreasedWins. ");

  PetData& pet = Pets().pets[0];
  pet.PowerUpsData[0].AssignedToPet = true;
  // Of 900 seconds 600 are left, which the menu shows as "10:00".
  pet.PowerUpsData[0].StartingDuration = 900'000;
  pet.PowerUpsData[0].ExpirationTime = TestPetCasino::now + 600'000;
  // The current power-up is a copy, so it is taken only after the entry in the list has been
  // changed.
  pet.CurrentPowerUp = pet.PowerUpsData[0];
  popup.UpdatePetData(Pets().pets);
  Frames(10, 0.05f);
  Save("ProgressRunning");
  const auto left = [&] {
    return At(*At(popup, "Menu").Children()[0]->Get<PetPowerUpProgressMenuItem>(), "Times/Running").Get<Label>()->text;
  };
  EXPECT_EQ(left(), "10:00");
  // Only the clock moves, the data stays the same. One frame has to be enough for the label to
  // follow.
  TestPetCasino::now += 1000;
  Frames(1);
  EXPECT_EQ(left(), "09:59") << "it goes on while the player looks";

  // Only one at a time.
  popup.ShowPowerUpPage(ExtraVIPExperience);
  Press(popup, "Page/Activate");
  Save("ProgressSwitch");
  EXPECT_TRUE(IsShown(popup, "Switch") && asked.empty());
  Press(popup, "Switch/Accept");
  EXPECT_EQ(std::exchange(asked, {}), "Maple uses ExtraVIPXP. ");

  // Without minutes, more can be bought.
  popup.UpdatePetData(Pets().pets);
  // The third power-up is made with a count of 0, because 3 % 3 is 0, so activating it leads to
  // the shop instead.
  popup.ShowPowerUpPage(IncreasedPlayerExperience);
  Press(popup, "Page/Activate");
  Save("ProgressShop");
  EXPECT_TRUE(IsShown(popup, "BuyPowerUp") && asked.empty());
}

// The time of the one that runs takes turns with what is left of it, unless its page is open.
TEST_F(PetPowerUpPopupsTest, MarksInTheMenuWhatRuns) {
  PetProgressPopup& popup = OpenProgress();
  auto& item = *At(popup, "Menu").Children()[0]->Get<PetPowerUpProgressMenuItem>();
  // The first four fields go into the item, the last two are expected of it. An empty frame name
  // stands for neither frame.
  const struct {
    bool runs, isPaused, hasMore, isOpen;
    const char *frame, *state;
  } cases[] = {{true, false, true, false, "Active", "ActiveCycle"}, {true, false, false, false, "Active", "Active"},
               {true, true, true, true, "Paused", "Default"},       {true, true, false, true, "Paused", "Deactive"},
               {false, false, true, false, "", "Default"},          {false, false, false, false, "", "Deactive"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.frame << ", " << each.state);
    PetPowerUpData powerUp = Pets().pets[0].PowerUpsData[0];
    powerUp.AssignedToPet = each.runs;
    powerUp.Paused = each.isPaused;
    // True becomes a count of 1 and false a count of 0.
    powerUp.AvailableCount = each.hasMore;
    powerUp.TimePerUse = 300'000;
    // The two times differ so that the label tells which one was used: 299 seconds give "04:59"
    // while paused, 720 seconds until the end give "12 mins" while running.
    powerUp.TimeRemaining = 299'000;
    powerUp.ExpirationTime = TestPetCasino::now + 720'000;
    item.SetData(powerUp);
    item.SetAsCurrentlySelectedPage(each.isOpen);
    for (const std::string frame : {"Active", "Paused"}) EXPECT_EQ(IsShown(item, frame), frame == each.frame);
    EXPECT_EQ(At(item, "Times").Get<Animator>()->CurrentState().name, NameHash(each.state));
    const std::string left = At(item, "Times/Running").Get<Label>()->text;
    // An item that doesn't run may hold any text, as the label is then not compared.
    EXPECT_TRUE(!each.runs || left == (each.isPaused ? "04:59" : "12 mins")) << left;
  }
}

TEST_F(PetPowerUpPopupsTest, RaisesThem) {
  KnowAll();
  PetProgressPopup& popup = OpenProgress();
  Press(popup, "Page/LevelUp");
  // Only one request may come of two presses, so the button has to stay quiet while the first is
  // open.
  Press(popup, "Page/LevelUp");  // until the server has answered
  EXPECT_EQ(std::exchange(asked, {}), "Maple raises IncreasedWins. ");

  PetData& pet = Pets().pets[0];
  // Plays the server's answer: the level is at its highest and the experience is spent.
  pet.PowerUpsData[0].Level = pet.PowerUpsData[0].MaxLevel;
  pet.CurrentPowerUpExperience = 0;
  popup.ShowPowerUpLevelUpSequence(pet);
  Frames(60, 0.05f);
  // The sign for the highest level and the button must never be seen together, so both are
  // checked.
  const auto isHighest = [&] { return IsShown(popup, "Page/Highest") && !IsShown(popup, "Page/LevelUp"); };
  EXPECT_TRUE(isHighest());
  // Bubbles still has this power-up at level 1 of 5, so the button has to come back.
  Press(popup, "Pet/Select/Right");
  EXPECT_FALSE(isHighest()) << "of another pet";
  Press(popup, "Pet/Select/Left");
  EXPECT_TRUE(isHighest());

  // Who has no experience left can buy some.
  popup.ShowPowerUpPage(ExtraVIPExperience);
  // The experience was set to 0 above and this power-up still needs 70, so the popup offers to
  // sell some.
  Press(popup, "Page/LevelUp");
  EXPECT_TRUE(IsShown(popup, "BuyExperience") && asked.empty());
  Save("ProgressExperience");
}

TEST_F(PetPowerUpPopupsTest, BeginWithOneThatThePetHas) {
  KnowAll();
  // Takes IncreasedWins away from Maple before the popup opens, although OpenProgress still asks
  // for that page.
  Pets().pets[0].PowerUpsData.erase(Pets().pets[0].PowerUpsData.begin());
  PetProgressPopup& popup = OpenProgress();
  EXPECT_EQ(PageOf(popup), "Extra VIP XP");
  // Counts active items only, since the menu may keep others switched off.
  const auto menu = [&] {
    return std::ranges::count_if(At(popup, "Menu").Children(), [](const auto& item) { return item->Active(); });
  };
  const auto ownOnes = menu();
  Press(popup, "Pet/Select/Right");
  // Bubbles still has all five power-ups, one more than Maple.
  EXPECT_EQ(menu(), ownOnes + 1);
  Press(popup, "Pet/Select/Left");
  EXPECT_EQ(menu(), ownOnes) << "it doesn't get that of the other";
}

// A tour through the first power-up. The player can do nothing but what it speaks of, or leave.
TEST_F(PetPowerUpPopupsTest, ExplainsTheFirstOne) {
  PetProgressPopup& popup = OpenProgress();
  const auto mayLeave = [&] {
    const auto works = [&](const char* button) { return At(popup, button).Get<Foundation::AnalyticButton>(); };
    return works("Close")->EnabledState() && works("Pet/Return")->EnabledState();
  };
  // Joins the names of the active animated parts of the tour, so two steps at once would not
  // match. Each call also saves a picture named after the step.
  const auto step = [&] {
    std::string shown;
    for (const auto& each : At(popup, "Tour").Children()) {
      if (each->Active() && each->Get<Foundation::AnimatedComponent>()) shown += each->name;
    }
    Save("Tour" + shown);
    return shown;
  };
  // Touches the overlay itself rather than a button, which is how the player moves past the steps
  // that only explain.
  const auto touch = [&] {
    Click(*At(popup, "Tour").Get<PetProgressPopupTutorialOverlay>());
    Frames(10, 0.05f);
    return step();
  };
  EXPECT_EQ(step(), "Activate");
  // This step can't be touched away. It waits until the power-up has been started.
  EXPECT_EQ(touch(), "Activate");
  // The tour speaks of activating, so raising the level must ask for nothing yet.
  Press(popup, "Page/LevelUp");
  EXPECT_EQ(asked, "");
  PetData& pet = Pets().pets[0];
  // Stands in for the server's answer. With the power-up running, the tour can go on.
  pet.PowerUpsData[0].AssignedToPet = true;
  pet.CurrentPowerUp = pet.PowerUpsData[0];
  popup.UpdatePetData(Pets().pets);
  Frames(10, 0.05f);
  EXPECT_EQ(step(), "Active");
  EXPECT_TRUE(mayLeave());
  EXPECT_EQ(touch(), "LevelUp");
  EXPECT_TRUE(mayLeave());
  // Turning to the other pet must have no effect here. The request below still names Maple, which
  // shows that it had none.
  Press(popup, "Pet/Select/Right");
  Press(popup, "Page/LevelUp");
  EXPECT_EQ(asked, "Maple raises IncreasedWins. ");
  EXPECT_FALSE(IsShown(popup, "Tour/LevelUp"));
  // The answer to the request brings the last step, and a touch then ends the tour.
  popup.ShowPowerUpLevelUpSequence(pet);
  Frames(60, 0.05f);
  EXPECT_EQ(step(), "LevelledUp");
  EXPECT_EQ(touch(), "");
  // With the tour over, the menu works again.
  TurnTo(popup, 1);
  EXPECT_EQ(PageOf(popup), "Extra VIP XP");
}

// It would take what the pet has learnt, and leave the power-up as it was.
TEST_F(PetPowerUpPopupsTest, AsksForALevelOnlyWhoCanPayForIt) {
  PetData& pet = Pets().pets[0];
  // The power-up has 30 of 100, so it needs 70 more. With 40 the pet can't pay, while the usual
  // 240 would be enough.
  pet.CurrentPowerUpExperience = 40;
  PetProgressPopup& popup = OpenProgress();
  pet.PowerUpsData[0].AssignedToPet = true;
  pet.CurrentPowerUp = pet.PowerUpsData[0];
  popup.UpdatePetData(Pets().pets);
  Frames(10, 0.05f);
  Save("ProgressSaveUp");
  EXPECT_TRUE(IsShown(popup, "Tour/Active"));
  Click(*At(popup, "Tour").Get<PetProgressPopupTutorialOverlay>());
  Frames(10, 0.05f);
  // After the touch the tour ends without its LevelUp step, as there is no level to be had.
  EXPECT_FALSE(IsShown(popup, "Tour/Active") || IsShown(popup, "Tour/LevelUp"));
  EXPECT_TRUE(IsShown(popup, "Page/LevelUp/Part")) << "it is no level yet";
}

// The tour begins with a power-up that can be started.
TEST_F(PetPowerUpPopupsTest, ExplainsOnlyWhatThePlayerHas) {
  // The first power-up normally has one use. Without it the tour stays away until the player turns
  // to the second, which has two.
  Pets().pets[0].PowerUpsData[0].AvailableCount = 0;
  PetProgressPopup& popup = OpenProgress();
  EXPECT_FALSE(IsShown(popup, "Tour/Activate"));
  TurnTo(popup, 1);
  EXPECT_EQ(PageOf(popup), "Extra VIP XP");
  EXPECT_TRUE(IsShown(popup, "Tour/Activate"));
  popup.EndTutorial();  // the server has refused to start it
  // The same data once more must not start the tour again after it has been ended.
  popup.UpdatePetData(Pets().pets);
  Frames(10, 0.05f);
  EXPECT_FALSE(IsShown(popup, "Tour/Activate"));
}

TEST_F(PetPowerUpPopupsTest, PointsOnceAtTheNextLevel) {
  // Only the first half of the tour is known, so the popup opens with the hint about levels alone.
  Pets().tutorial.FirstPowerUpActivated = true;
  PetProgressPopup& popup = OpenProgress();
  EXPECT_TRUE(IsShown(popup, "Tour/LevelUp"));
  Input::Release(0, {});  // anywhere
  Frames(20, 0.05f);
  EXPECT_FALSE(IsShown(popup, "Tour/LevelUp") || IsShown(popup, "Tour/Highlight"));
}

TEST_F(PetPowerUpPopupsTest, TheBackKeyLeadsOutOfTheTour) {
  PetProgressPopup& popup = OpenProgress();
  EXPECT_TRUE(IsShown(popup, "Tour/Activate"));
  // The key closes the whole popup, not just the step in view.
  popup.HandleBackKey();
  Frames(20, 0.05f);
  EXPECT_FALSE(popup.ShownOrShowing());
}

// The server may tell along with it how many the player has now.
TEST_F(PetPowerUpPopupsTest, CountsWhatASaleHasBrought) {
  TriggerPetPowerUpSelectAwardPopupEvent sale;
  // The two numbers differ, so taking the new total of 9 for the award of 2 would be noticed.
  sale.ParseData(FromJson(R"({"powerUpAdded": 2, "powerUp": 9})"));
  EXPECT_EQ(sale.PowerUpsAwarded, 2);
}

TEST_F(PetPowerUpPopupsTest, SharesOutAPresent) {
  PetPowerUpSelectPopup& popup = *Copy("Popup_PowerUpSelect", canvas).Get<PetPowerUpSelectPopup>();
  const auto event = MakeCounted<TriggerPetPowerUpSelectAllocatePopupEvent>();
  // Seven for five kinds can't be shared equally, so two kinds have to get one more.
  event->PowerUpsAwarded = 7;
  popup.SetData(event);
  popup.Show();
  Frames(30, 0.05f);
  // Writes one digit for each kind and a "!" once the present can be sent. No count can pass 7, so
  // the digits can't run together.
  const auto shares = [&] {
    std::string counts;
    for (const auto& [type, count] : popup.PowerUpSelections()) counts += std::to_string(count);
    const bool canGo = At(popup, "Share").Get<Foundation::AnalyticButton>()->EnabledState();
    return counts + (canGo ? "!" : "");
  };
  const auto after = [&](const char* button) {
    Press(popup, button);
    return shares();
  };
  EXPECT_EQ(after("VIP/More"), "01000");
  Save("Share");
  // Replaces the earlier choice: everyone gets 7 / 5 = 1, and the 2 left over go to the first two
  // kinds.
  EXPECT_EQ(after("Evenly"), "22111!");
  EXPECT_EQ(after("VIP/More"), "22111!");  // nothing is left
  // Only 6 of the 7 are given now, so sharing is closed until the last one is placed again.
  EXPECT_EQ(after("Wins/Less"), "12111");
  EXPECT_EQ(after("VIP/More"), "13111!");
  EXPECT_EQ(after("Clear"), "00000");
  // A count of 0 stays at 0.
  EXPECT_EQ(after("Wins/Less"), "00000");
}

TEST_F(PetPowerUpPopupsTest, OffersTheSuperWhistle) {
  ProductData whistle;
  whistle.ProductId = "whistle", whistle.Price = "10";
  PopupCTAComponent& popup = *Copy("Popup_SuperWhistleOffer", canvas).Get<PopupCTAComponent>();
  popup.SetProductData(whistle);
  popup.Show();
  Frames(30, 0.05f);
  Save("SuperWhistle");
  // The button shows the price text just as the product gives it.
  EXPECT_EQ(popup.Owner().Child("Button")->GetBelow<Label>()->text, "10");
}

}  // namespace Vorq::Casino

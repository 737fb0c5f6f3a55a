/*
 * Tests the small views that the pet screens are built of: meters, bars, the whistle, menus, packs
 * for sale and the stand that a pet appears on. Each test loads one view from a short piece of
 * JSON, feeds it data or clicks, and reads the result from labels, fill amounts and switched-on
 * children. Time comes from two places: TestPetCasino::now is the casino's clock in milliseconds,
 * set by hand, while Frames() moves the animations. A view that depends on both needs its clock
 * set first and its frames run after.
 */
#include "PetViewsTest.h"
#include "casino/features/pets/animator/PetStand.h"
#include "casino/features/pets/common/PetButtons.h"
#include "casino/features/pets/common/PetMenu.h"
#include "casino/features/pets/common/PetMeters.h"
#include "casino/features/pets/common/PetMinutes.h"
#include "casino/features/pets/dash/PetDash.h"

namespace Vorq::Casino {

class PetCommonTest : public PetViewsTest {
 protected:
  // A tooltip that shows and hides.
  static std::string Tooltip(const std::string& name) {
    return R"({ "name": ")" + name +
           R"(", "components": [ { "Engine.Animator": { "controller": "View" } }, { "Foundation.SelfClosingAnimatedComponent": { "ComponentAnimator": "." } } ] })";
  }
  // Gives the names of the open or opening tooltips in the order of the tree, with a space after
  // each, such as "Super WakeUp ". The expected texts therefore end with a space.
  std::string Shown() {
    std::string shown;
    for (const auto* each : canvas.AllBelow<Foundation::SelfClosingAnimatedComponent>()) {
      if (each->ShownOrShowing()) shown += each->Owner().name + " ";
    }
    return shown;
  }
};

TEST_F(PetCommonTest, TellsTimeInWholeMinutes) {
  // A half goes to the even neighbour: 90'000 ms are 1.5 minutes and give 2, 4.5 give 4, and 7.5
  // give 8. Plain rounding up would give 5 for the second.
  EXPECT_EQ(PetMinutes(1 * 90'000), "2");
  EXPECT_EQ(PetMinutes(3 * 90'000), "4");
  EXPECT_EQ(PetMinutes(5 * 90'000), "8");
  EXPECT_EQ(PetMinutes(0), "0");
}

TEST_F(PetCommonTest, FoodGrowsLess) {
  auto& meter = Load<PetResourceMeter>(
      R"({ "components": [ { "Vorq.Casino.PetResourceMeter": { "ProgressBar": "Bar", "MeterActiveIcon": "Full", "MeterDepletedIcon": "Empty" } } ],
           "children": [ { "name": "Bar", "components": [ { "Engine.Image": {} }, { "Vorq.Casino.BaseProgressBar": { "ProgressBar": "." } } ] }, { "name": "Full" }, { "name": "Empty" } ] })");
  PetData pet = Pet("Rex");
  pet.FoodData.StartingPercentage = 0.8f;
  pet.FoodData.LastUpdatedTime = 1'000'000;
  pet.FoodData.ExpirationTime = 1'600'000;
  const auto bar = [&] {
    // The bar gets a second to move to its new place before it is read.
    Frames(10, 0.1f);
    return meter.Owner().Child("Bar")->Get<Image>()->fillAmount;
  };
  meter.SetData(pet, pet.FoodData);
  // The data was set before the clock moved, so the meter has to follow the time by itself. Half
  // of the 600'000 ms are gone, which leaves half of the 0.8 it started with.
  TestPetCasino::now = 1'300'000;
  EXPECT_NEAR(bar(), 0.4f, 0.001f);
  EXPECT_TRUE(meter.Owner().Child("Full")->Active());
  TestPetCasino::now = 1'600'001;
  EXPECT_EQ(bar(), 0);
  EXPECT_TRUE(meter.Owner().Child("Empty")->Active());
  // Food does not shrink for a pet that is not active: the bar is back at the starting 0.8,
  // although the expiration time has passed.
  pet.Active = false;
  meter.SetData(pet, pet.FoodData);
  EXPECT_NEAR(bar(), 0.8f, 0.001f);
  // Sleep counts for more than the stored percentage and empties the bar.
  pet.Awake = false;
  meter.SetData(pet, pet.FoodData);
  EXPECT_EQ(bar(), 0);
}

TEST_F(PetCommonTest, SaysWhyAPowerUpRests) {
  auto& meter = Load<PetPowerUpResourceMeter>(
      R"({ "components": [ { "Vorq.Casino.PetPowerUpResourceMeter": { "bingoPausedTooltip": "Bingo", "bingoMaxBallsTooltip": "TooManyBalls", "tournamentPausedTooltip": "Tournament", "increasedWinsPausedTooltip": "Wins" } } ],
           "children": [ )" +
      Tooltip("Bingo") + ", " + Tooltip("TooManyBalls") + ", " + Tooltip("Tournament") + ", " + Tooltip("Wins") +
      "] }");
  int clicks = 0;
  meter.ClickEvent.Add({&meter, [&](Foundation::IAnalyticButton&) { ++clicks; }});
  // Sets up one case, taps, notes what has opened and taps again to close it. `clicks` runs on
  // over all cases, so it tells which taps were passed on to the listener.
  const auto after = [&](PetPowerUpType type, PetPowerUpPauseReason reason, bool paused) {
    PetPowerUpData powerUp;
    powerUp.PowerUpType = type;
    powerUp.PauseReason = reason;
    powerUp.AssignedToPet = true;
    powerUp.Paused = paused;
    powerUp.StartingDuration = 180'000;
    powerUp.TimeRemaining = 90'500;
    meter.SetData(powerUp);
    Click(meter);
    Frames(1, 0.1f);
    const std::string shown = Shown();
    Click(meter);
    EXPECT_EQ(Shown(), "") << "the second tap puts it away";
    // Gives the tooltip 0.4 seconds to finish hiding, so that it does not disturb the next case.
    Frames(4, 0.1f);
    return shown;
  };
  using enum PetPowerUpPauseReason;
  EXPECT_EQ(after(PetPowerUpType::ExtraBingoBalls, InvalidBet, true), "Bingo ");
  // The same power-up as before, but another reason: for bingo balls the reason chooses the
  // tooltip.
  EXPECT_EQ(after(PetPowerUpType::ExtraBingoBalls, DeliverableAtMaximum, true), "TooManyBalls ");
  EXPECT_EQ(after(PetPowerUpType::IncreasedTournamentPoints, InvalidTournamentState, true), "Tournament ");
  EXPECT_EQ(after(PetPowerUpType::IncreasedWins, UserInitiated, true), "Wins ");
  // Half full, at about 0.503, from the times that the last case set.
  EXPECT_NEAR(meter.CalculateCurrentMeterPercentage(), 90'500 / 180'000.0f, 0.001f);
  // A tap that has a pause to explain is not reported to the listener, neither on opening nor on
  // closing.
  EXPECT_EQ(clicks, 0);
  // This type has no tooltip of its own, and in the next case nothing is paused. Both times the
  // two taps go to the listener, which makes the four clicks below.
  EXPECT_EQ(after(PetPowerUpType::ExtraVIPExperience, UserInitiated, true), "");
  EXPECT_EQ(after(PetPowerUpType::IncreasedWins, UserInitiated, false), "");
  EXPECT_EQ(clicks, 4);
}

TEST_F(PetCommonTest, FillsTheBarOfALevelBeforeTheNext) {
  auto& bar = Load<PetProgressBar>(
      R"({ "components": [ { "Engine.Image": {} }, { "Vorq.Casino.PetProgressBar": { "progressBar": ".", "levelText": "Level", "maxLevelBar": "Max" } } ],
           "children": [ { "name": "Level", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} } ] }, { "name": "Max" } ] })");
  PetPowerUpData powerUp;
  // The bar shows 80 / 100 = 0.8.
  powerUp.Level = 2, powerUp.MaxLevel = 3, powerUp.CurrentExperience = 80, powerUp.NextLevelExperience = 100;
  bar.SetData(powerUp, 0);
  const auto looks = [&] {
    return bar.Owner().Child("Level")->Get<Label>()->text + " " + FormatNumber(bar.Get<Image>()->fillAmount, "0.0") +
           (bar.Owner().Child("Max")->Active() ? " max" : "");
  };
  EXPECT_EQ(looks(), "L2 0.8");
  powerUp.Level = 3, powerUp.CurrentExperience = 20;
  // Spread over one second, the way leads from 0.8 to the end of level 2 in the first half and
  // from 0 to 0.2 of level 3 in the second. After 0.25 seconds it is therefore at 0.9 of the old
  // level, and after 0.75 at 0.1 of the new one.
  bar.SetData(powerUp, 1);
  Frames(25, 0.01f);
  EXPECT_EQ(looks(), "L2 0.9");
  Frames(50, 0.01f);
  // Level and "max" change only when the bar starts afresh, not when the data comes in, so the
  // player sees the old level fill up first.
  EXPECT_EQ(looks(), "L3 0.1 max");
  Frames(30, 0.01f);
  EXPECT_EQ(looks(), "L3 0.2 max");
  PetData pet;
  pet.CurrentLevel = 5;
  bar.SetData(pet);
  // The level of a pet is written with a space, unlike the "L2" of a power-up.
  EXPECT_EQ(looks().substr(0, 3), "L 5");
}

TEST_F(PetCommonTest, WhistlesOnlyNowAndThen) {
  auto& whistle = Load<PetWhistleButton>(
      R"({ "components": [ { "Vorq.Casino.PetWhistleButton": { "enabledState": "Ready", "disabledState": "Rests", "activeStateParticleSystem": "Sparkles", "countdownClock": "Clock", "tooltip": "Awake", "superWhistleTooltip": "Super", "wakePetUpTooltip": "WakeUp" } } ],
           "children": [ { "name": "Ready" }, { "name": "Rests" }, { "name": "Sparkles" }, { "name": "Clock", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} }, { "Vorq.Casino.CountdownClock": {} } ] }, )" +
      Tooltip("Awake") + ", " + Tooltip("Super") + ", " + Tooltip("WakeUp") + "] }");
  const auto looks = [&] {
    std::string look;
    for (const char* part : {"Ready", "Rests", "Sparkles"}) {
      if (whistle.Owner().Child(part)->Active()) look += std::string(part) + " ";
    }
    return look;
  };
  // The countdown takes the moment when the rest ends, not a duration. This moment is already
  // past, so the whistle is ready.
  whistle.UpdateCountdown(900'000);
  whistle.UpdateActiveState(false);
  EXPECT_EQ(looks(), "Ready Sparkles ");
  whistle.UpdateCountdown(1'030'000);
  EXPECT_EQ(looks(), "Rests ");
  // While the whistle rests, the request to wake the pet opens the tooltip of the super whistle
  // instead.
  whistle.ShowWakeUpTooltip();
  EXPECT_EQ(Shown(), "Super ");
  // One millisecond past the end. Nobody calls UpdateCountdown() again, so the whistle has to
  // notice by itself that its rest is over.
  TestPetCasino::now = 1'030'001;
  Frames(2);
  EXPECT_EQ(looks(), "Ready Sparkles ");
  whistle.ShowWakeUpTooltip();
  // Super is still open from before. WakeUp is the new one, since the whistle is ready now.
  EXPECT_EQ(Shown(), "Super WakeUp ");
  whistle.UpdateActiveState(true);
  // With the active state on, a tap does not whistle but explains, through the tooltip Awake.
  Click(whistle);
  EXPECT_EQ(Shown(), "Awake Super WakeUp ");
}

TEST_F(PetCommonTest, LeadsFromPetToPet) {
  auto& menu = Load<PetSelectMenu>(
      R"({ "components": [ { "Vorq.Casino.PetSelectMenu": { "iconContainer": ".", "leftArrow": "Left", "rightArrow": "Right" } } ],
                                        "children": [ { "name": "Left", "components": [ { "Foundation.AnalyticButton": {} } ] }, { "name": "Right", "components": [ { "Foundation.AnalyticButton": {} } ] } ] })");
  std::vector<PetData> pets{Pet("A"), Pet("B"), Pet("Later"), Pet("C")};
  // A locked pet stays in the list but must be skipped by the arrows.
  pets[2].Unlocked = false;
  std::string chosen;
  menu.PetSelectedEvent.Add({&menu, [&](const std::string& pet) { chosen += pet; }});
  const auto press = [&](const char* arrow) { Click(*menu.Owner().Child(arrow)->Get<Foundation::AnalyticButton>()); };
  menu.UpdatePetData(pets, "C");
  // From C, the last, right leads round to A. The menu does not move on by itself, so left then
  // starts from C again and gives B, passing over the locked pet.
  press("Right");
  press("Left");
  menu.Disable();
  press("Left");
  EXPECT_EQ(chosen, "AB");
  // With a single pet there is nowhere to go, and the whole menu is switched off.
  menu.UpdatePetData({Pet("A")}, "A");
  EXPECT_FALSE(menu.Owner().Active());
}

TEST_F(PetCommonTest, SellsPacks) {
  auto& menu = Load<PetResourcePurchaseMenu>(
      R"({ "components": [ { "Engine.Animator": { "controller": "View" } }, { "Vorq.Casino.PetResourcePurchaseMenu": { "ComponentAnimator": ".", "ThumbnailContainer": "Tiles", "thumbnailPrefab": "@Tile" } } ], "children": [ { "name": "Tiles" } ] })");
  ProductData pack;
  pack.Deliverables[ProductDeliverableType::PetPowerUp].Value = 5;
  PetPowerUpData powerUp;
  powerUp.TimePerUse = 90'000;
  powerUp.AvailableCount = 3;
  // The first product holds 5 uses of 90'000 ms, 7.5 minutes, shown as 8. The second delivers
  // nothing, so its tile counts the 3 uses already owned, 4.5 minutes, shown as 4.
  menu.UpdateMenuData({pack, ProductData()}, powerUp);
  // Passing true also finds tiles that are switched off.
  const auto tiles = menu.Owner().AllBelow<PetResourceThumbnail>(true);
  ASSERT_EQ(tiles.size(), 2);
  EXPECT_EQ(tiles[0]->Owner().Child("Count")->Get<Label>()->text, "8 mins");
  EXPECT_EQ(tiles[1]->Owner().Child("Count")->Get<Label>()->text, "4 mins");
  int sold = 0;
  menu.PetResourceSelectedEvent.Add({&menu, [&](const ProductData& product, const auto& bought) {
                                       // Product and second argument are folded into one number: 1
                                       // means one call, with the pack of one deliverable and
                                       // `bought` set. A call without it would add 100, and one
                                       // for the empty product 0.
                                       sold += static_cast<int>(product.Deliverables.size()) * (bought ? 1 : 100);
                                     }});
  menu.Show();
  Frames(3, 0.1f);
  Click(*tiles[0]);
  EXPECT_EQ(sold, 1);
  // The tiles are used again: the one left over is switched off and not destroyed, so the pointers
  // in `tiles` are still good.
  menu.UpdateMenuData({pack});
  EXPECT_TRUE(tiles[0]->Owner().Active() && !tiles[1]->Owner().Active()) << "it is sold no more";
}

TEST_F(PetCommonTest, ShowsTheHeapThatWasBought) {
  std::vector<PetResourceIcon> heaps;
  // The heaps are not in order of size, so the search must not count on that.
  for (const int from : {5, 50, 20}) heaps.push_back({from, &canvas.AddChild(std::to_string(from))});
  // The heap with the largest threshold not above the count is taken, so 30 gives "20" and 900
  // gives "50". A count below all thresholds, such as 0, still gets the smallest heap.
  for (const auto& [count, heap] : {std::pair(0, "5"), {5, "5"}, {30, "20"}, {50, "50"}, {900, "50"}}) {
    EXPECT_EQ(PetResourceIcon::For(heaps, count)->name, heap) << count;
  }
  EXPECT_FALSE(PetResourceIcon::For({}, 5));
}

// Other views of the dash bring no menus, but templates of them.
TEST_F(PetCommonTest, MakesItsMenusOfTemplates) {
  auto& dash = Load<PetDash>(
      R"({ "components": [ { "Vorq.Casino.PetDash": { "menuContainer": "Menus", "toyMenuTemplate": "@Menu", "trickMenuTemplate": "@Menu" } } ], "children": [ { "name": "Menus" } ] })");
  // Opening one menu makes both from their templates, so the trick menu is there too, but closed.
  dash.ShowToyMenu();
  const auto menus = dash.Owner().Child("Menus")->AllBelow<PetItemMenu>(true);
  ASSERT_EQ(menus.size(), 2);
  EXPECT_TRUE(dash.AnyMenuOpen());
  // Different answers from the two mean that exactly one is open.
  EXPECT_NE(menus[0]->ShownOrShowing(), menus[1]->ShownOrShowing()) << "one at a time";
}

TEST_F(PetCommonTest, KeepsThePlaceOfAPetWhosePicturesComeLate) {
  auto& stand = Load<PetStand>(
      R"({ "components": [ { "Vorq.Casino.PetStand": { "placeholder": "Basket" } } ], "children": [ { "name": "Basket" } ] })");
  // Puts a template where the test bundles look for it, under the name that the asset list of Rex
  // gives below. Nobody gets none.
  SceneObject& rex = TestCasinoBundles::Templates().AddChild("Pet_Rex_Animator");
  rex.Load(R"({ "components": [ { "Vorq.Casino.PetAnimator": { "petId": "Rex" } } ] })");
  PetData pet = Pet("Rex"), unknown = Pet("Nobody");
  pet.AssetList.PetAnimator = {"casino_pet_rex_unlocked", "Pet_Rex_Animator"};
  unknown.AssetList.PetAnimator = {"nowhere", "Pet_Nobody_Animator"};
  // The pet and its placeholder must never be seen together, so both are checked.
  const auto isThere = [&] { return stand.Pet() && !stand.Owner().Child("Basket")->Active(); };
  int arrivals = 0;
  stand.PetArrivedEvent.Add({&stand, [&](PetAnimator&) { ++arrivals; }});
  stand.Show(pet);
  EXPECT_FALSE(isThere());
  EXPECT_EQ(TestCasinoBundles::requested, "casino_pet_rex_unlocked");
  const auto bundles = Integration::ICasinoAssetBundleManager::Instance();
  // The load fails. The basket stays, and a new Show() has to be able to try again.
  bundles->ImmediateAssetBundleLoadCompleteEvent(TestCasinoBundles::requested, false);
  EXPECT_FALSE(isThere());
  stand.Show(pet);
  bundles->ImmediateAssetBundleLoadCompleteEvent(TestCasinoBundles::requested, true);
  EXPECT_TRUE(isThere());
  // The pet already stands there, so showing it again must not announce a second arrival.
  stand.Show(pet);
  EXPECT_EQ(arrivals, 1);
  // A pet that cannot be found still takes the place of Rex: he goes and the basket comes back, so
  // the wrong pet is not left standing.
  stand.Show(unknown);
  EXPECT_FALSE(isThere());
}

}  // namespace Vorq::Casino

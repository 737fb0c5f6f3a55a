/*
 * Drives a PetAnimator frame by frame and checks which animation wins when another is playing,
 * what the pet does when left alone, how it offers toys and how it wears cosmetics. MakePet()
 * builds the pet from JSON, with clips out of a bundle held in memory, and After() makes a request
 * and reads what plays next. Time moves through Frames(), so the expectations rest on clips of one
 * second and on the fixed random seed.
 */
#include "WorldTest.h"
#include "casino/features/pets/animator/PetAnimator.h"
#include "engine/input/Input.h"

namespace Vorq::Casino {

// A pet with three parts to whom each animation takes a second.
class PetAnimatorTest : public WorldTest {
 protected:
  PetAnimatorTest() {
    Random::Shared() = Random(7);  // else it plays with a toy just when the test wants to give it one
    Screen::Set({400, 400});
    stage.AddChild("View").Add<Camera>();
    canvas.Add<Canvas>();
  }

  // Pets made with different names stand side by side on the canvas, so a test can compare two
  // views of one pet. Names such as "Bubble/Toy" are paths below the pet, and "@Icon" is the
  // prefab in the bundle. Drum alone has a preview animation, Sit, which lets a test tell a
  // preview from the toy itself.
  PetAnimator& MakePet(const std::string& name) {
    SceneObject& place = canvas.AddChild(name);
    place.EnsureRect();
    place.Load(R"({ "components": [
        { "Engine.Skeleton": { "slots": [ "hat", "ear" ], "skin": [ { "name": "CosmeticHat", "slot": 0, "sprite": "hat" }, { "name": "CosmeticHood", "slot": 0, "sprite": "hood" } ] } },
        { "Vorq.Casino.AttachmentConflictResolver": { "conflicts": [ { "attachment": "CosmeticHood", "hides": [ "ear" ] } ] } },
        { "Vorq.Casino.PetAnimator": { "petId": "Rex", "attachmentConflictResolver": ".",
            "eatFoodAnimation": "EatFood", "fallAsleepAnimation": "FallAsleep", "sleepingAnimation": "Sleeping", "wakeUpAnimation": "WakeUp", "askForFoodAnimation": "AskForFood",
            "idleAnimationCount": 3, "idleAnimationIds": [ "Sit", "Look", "Yawn" ], "idleAnimations": [ "Sit", "Look", "Yawn" ],
            "celebrationAnimationCount": 2, "celebrationAnimationIds": [ "Jump", "Dance" ], "celebrationAnimations": [ "Jump", "Dance" ],
            "loveAnimationCount": 2, "loveAnimationIds": [ "Cuddle", "Kiss" ], "loveAnimations": [ "Cuddle", "Kiss" ],
            "watchReelsAnimationCount": 1, "watchReelsAnimationIds": [ "Watch" ], "watchReelsAnimations": [ "Watch" ],
            "winAnimationCount": 1, "winAnimationIds": [ "Clap" ], "winAnimations": [ "Clap" ],
            "toyAnimationCount": 3, "toyAnimationIds": [ "Ball", "Kite", "Drum" ], "toyAnimations": [ { "CoreAnimation": "Ball" }, { "CoreAnimation": "Kite" }, { "CoreAnimation": "Drum", "PreviewAnimation": "Sit" } ],
            "toyIcon": "Bubble", "toyIconButton": "Bubble", "toyIconContainer": "Bubble/Toy", "toyIconIds": [ "Ball", "Kite", "Drum" ], "toyIcons": [ "@Icon", "@Icon", "@Icon" ] } } ],
      "children": [ { "name": "hat", "components": [ { "Engine.SpriteRenderer": {} } ] }, { "name": "ear" },
        { "name": "Bubble", "components": [ { "Engine.Image": {} }, { "Engine.Animator": { "controller": "Bubble" } }, { "Foundation.AnimatedComponent": { "ComponentAnimator": "." } }, { "Foundation.AnalyticButton": {} } ],
          "children": [ { "name": "Toy" } ] } ] })",
               &bundle);
    return *place.Get<PetAnimator>();
  }
  // A request that is turned down gives back the animation that was playing before, so an
  // unchanged name means "not allowed now".
  static std::string After(PetAnimator& pet, const char* request) {
    pet.PlayAnimation(request, false);
    return pet.CurrentAnimation();
  }
  // Both are needed: an icon has been put into the bubble, and the bubble itself is switched on.
  static bool OffersToy(const PetAnimator& pet) {
    return !pet.Owner().Child("Bubble")->Child("Toy")->Children().empty() && pet.Owner().Child("Bubble")->Active();
  }

  static Bundle::Files Files() {
    Bundle::Files files{
        {"hat.svg", R"(<svg width="10" height="10"/>)"},
        {"hood.svg", R"(<svg width="10" height="10"/>)"},
        {"Icon.prefab.json", "{}"},
        {"Bubble.animator.json",
         R"({ "states": [ { "name": "Idle" }, { "name": "Show", "clip": "Step" }, { "name": "Hide", "clip": "Step" } ] })"},
        {"Step.clip.json", R"({ "events": [ [0.1, "AnimationComplete"] ] })"}};
    // One body serves for all the clips: in one second the ear rises from 0 to 5, so the ear's
    // height tells how far a clip has come.
    for (const char* clip : {"EatFood", "FallAsleep", "Sleeping", "WakeUp", "AskForFood", "Sit", "Look", "Yawn", "Jump",
                             "Dance", "Cuddle", "Kiss", "Watch", "Clap", "Ball", "Kite", "Drum"}) {
      files.emplace(std::string(clip) + ".clip.json",
                    R"({ "length": 1, "tracks": { "ear": { "position.y": [ [0, 0], [1, 5] ] } } })");
    }
    return files;
  }
  const Bundle bundle{"pet", Files()};
  SceneObject& canvas = stage.AddChild("Canvas");
};

// The order of the lines matters, since each expectation starts from the animation that the one
// before it left playing.
TEST_F(PetAnimatorTest, KnowsWhatMayInterruptWhat) {
  PetAnimator& pet = MakePet("Pet");
  Frames(1);
  EXPECT_EQ(After(pet, "Watch"), "Watch");
  // What stands before the bar is dropped: "PetToy|Kite" asks for Kite.
  EXPECT_EQ(After(pet, "PetToy|Kite"), "Kite");
  pet.AddUnlockedToyAnimationsToShuffles("", {"Kite"});
  EXPECT_TRUE(pet.ToyAnimationPlaying());
  // Love does not break in on a toy, but hunger does, as the next line shows; hunger in turn is
  // not disturbed by the reels.
  EXPECT_EQ(After(pet, "LoveReceived"), "Kite");
  EXPECT_EQ(After(pet, "AskForFood"), "AskForFood");
  EXPECT_EQ(After(pet, "WatchReels"), "AskForFood");
  EXPECT_EQ(After(pet, "LoveReceived"), "Kiss");
  EXPECT_EQ(After(pet, "LoveReceived"), "Kiss");
  // A pet that is awake has nothing to wake from, so the request changes nothing.
  EXPECT_EQ(After(pet, "WakeUp"), "Kiss");
  // The suffix asks for the toy's PreviewAnimation, which MakePet() sets to Sit for the Drum.
  EXPECT_EQ(After(pet, "Drum_Preview"), "Sit");
  EXPECT_EQ(After(pet, "no such thing"), "Sit");
  EXPECT_EQ(After(pet, "FallAsleep"), "FallAsleep");
  EXPECT_EQ(After(pet, "Win"), "FallAsleep");
  EXPECT_EQ(After(pet, "Sleeping"), "Sleeping");
  // None of these may wake a sleeper, not even food. WakeUp at the end of the test does.
  for (const char* request :
       {"Win", "Celebration", "SmallCelebrationAnimation", "LoveReceived", "WatchReels", "EatFood"}) {
    EXPECT_EQ(After(pet, request), "Sleeping") << request;
  }
  // Three seconds are three times the length of the clip, so sleep must go on by itself and not
  // give way to an idle animation.
  Frames(30, 0.1f);
  EXPECT_EQ(pet.CurrentAnimation(), "Sleeping");
  EXPECT_EQ(After(pet, "WakeUp"), "WakeUp");
}

TEST_F(PetAnimatorTest, IsOnePetWhereverItIsSeen) {
  PetAnimator &one = MakePet("One"), &other = MakePet("Other");
  Frames(1);
  const std::string first = After(one, "Celebration");
  // A second request during a celebration does not move on to the other one.
  EXPECT_EQ(After(one, "Celebration"), first);
  // There are two celebrations, so the other pet must get the one that the first did not. Picks
  // made for each pet on its own could be the same.
  EXPECT_NE(After(other, "Celebration"), first);
  EXPECT_NE(After(one, "LoveReceived"), After(other, "LoveReceived"));
}

// In the panel and the popup also with its toys, elsewhere without.
TEST_F(PetAnimatorTest, FindsSomethingToDoByItself) {
  PetAnimator& pet = MakePet("Pet");
  // Drum is named apart as well as in the list, and must come up more often than Ball, which is
  // only in the list.
  pet.AddUnlockedToyAnimationsToShuffles("Drum", {"Ball", "Drum"});
  pet.ConfigureForLocation(PetAnimator::AnimatorLocationDash);
  std::map<std::string, int> seen;
  std::string before;
  const auto watch = [&] {
    seen.clear();
    for (int i = 0; i < 400; ++i) {
      pet.PlayIdleAnimation(false);
      const std::string now = pet.CurrentAnimation();
      // An idle animation must not follow itself, while a toy may. `before` is kept from one watch
      // to the next, so the rule also holds across the change of location.
      EXPECT_TRUE(now != before || now == "Drum" || now == "Ball");
      ++seen[before = now];
    }
  };
  watch();
  // Sit, Look and Yawn; a fourth name would mean that a toy got into the dash.
  EXPECT_EQ(seen.size(), 3);
  pet.ConfigureForLocation(PetAnimator::AnimatorLocationPetPopup);
  watch();
  EXPECT_GT(seen["Drum"], seen["Ball"]);
  EXPECT_GT(seen["Ball"], 0);
  EXPECT_EQ(After(pet, "Drum"), "Drum");
  // This is 1.2 seconds, just past the end of the one-second Drum, so the pet has already gone on
  // to an idle animation of its own.
  Frames(12, 0.1f);
  EXPECT_TRUE(pet.CurrentAnimation() == "Sit" || pet.CurrentAnimation() == "Look" || pet.CurrentAnimation() == "Yawn");
}

// The shop may have toys that came after its drawing.
TEST_F(PetAnimatorTest, IsNeverAtALossWithAToyThatItCannotPlayWith) {
  PetAnimator& pet = MakePet("Pet");
  // MakePet() gives no animation for Rocket, so the shuffle holds a toy that cannot be played.
  pet.AddUnlockedToyAnimationsToShuffles("Rocket", {"Rocket"});
  pet.ConfigureForLocation(PetAnimator::AnimatorLocationPetPopup);
  int things = 0;
  pet.StartEvent.Add({&pet, [&](TrackEntry&) { ++things; }});
  // In 100 seconds a pet with one-second clips starts about 100 of them. One that got stuck on
  // Rocket would stay far below 90.
  Frames(1000, 0.1f);
  EXPECT_GT(things, 90);
}

TEST_F(PetAnimatorTest, IsFoundAsleep) {
  PetAnimator& pet = MakePet("Pet");
  pet.Owner().SetActive(false);
  Frames(1);
  // Both requests come while the pet is switched off, so they have to be remembered until it is
  // switched on again.
  pet.PlayAnimation("Ball", false);
  pet.PlayAnimation("FallAsleep", false);
  pet.Owner().SetActive(true);
  // No time passes in this frame. A clip begins with the ear at 0, so the 5 below shows that the
  // pose was taken from a clip's end and not played up to it.
  Frames(1, 0);
  EXPECT_EQ(pet.CurrentAnimation(), "Sleeping");
  EXPECT_EQ(pet.Owner().Child("ear")->localPosition.y, 5);
}

TEST_F(PetAnimatorTest, OffersItsToysInTurn) {
  PetAnimator& pet = MakePet("Pet");
  pet.AddUnlockedToyAnimationsToShuffles("", {"Ball", "Kite"});
  std::vector<std::string> clicked;
  pet.ToyIconClickedEvent.Add({&pet, [&](const std::string& toy) { clicked.push_back(toy); }});
  pet.ConfigureForLocation(PetAnimator::AnimatorLocationDash);
  // Three seconds in the dash bring no offer, while half that time in the panel does.
  Frames(30, 0.1f);
  EXPECT_FALSE(OffersToy(pet));
  pet.ConfigureForLocation(PetAnimator::AnimatorLocationWidgetPanel);
  Frames(15, 0.1f);
  EXPECT_TRUE(OffersToy(pet));
  auto& button = static_cast<IPointerHandler&>(*pet.Owner().Child("Bubble")->Get<Foundation::AnalyticButton>());
  button.OnPointerClick({});
  // One offer gives one toy: the second click on the same bubble is not reported.
  button.OnPointerClick({});
  ASSERT_EQ(clicked.size(), 1);
  EXPECT_EQ(After(pet, clicked[0].c_str()), clicked[0]);
  Frames(5, 0.1f);
  EXPECT_FALSE(OffersToy(pet));
  Frames(20, 0.1f);
  EXPECT_TRUE(OffersToy(pet));
  button.OnPointerClick({});
  ASSERT_EQ(clicked.size(), 2);
  EXPECT_NE(clicked[0], clicked[1]);

  // The same one wherever the pet is seen.
  Frames(5, 0.1f);
  // The first pet has been waiting for about a minute when the second is made, and still both must
  // offer the same toy.
  Frames(59, 1);
  PetAnimator& other = MakePet("Other");
  other.AddUnlockedToyAnimationsToShuffles("", {"Ball", "Kite"});
  other.ConfigureForLocation(PetAnimator::AnimatorLocationPetPopup);
  std::string offered;
  other.ToyIconClickedEvent.Add({&other, [&](const std::string& toy) { offered = toy; }});
  Frames(15, 0.1f);
  static_cast<IPointerHandler&>(*other.Owner().Child("Bubble")->Get<Foundation::AnalyticButton>()).OnPointerClick({});
  // The other bubble was clicked first, and that must not change what this one already offers.
  button.OnPointerClick({});
  ASSERT_EQ(clicked.size(), 3);
  EXPECT_EQ(offered, clicked[2]);
}

TEST_F(PetAnimatorTest, WearsOneHatAtATime) {
  PetAnimator& pet = MakePet("Pet");
  // The slot was free, so nothing is given back. When something had to make room, its id is
  // returned, as the hood shows below.
  EXPECT_EQ(pet.ApplyCosmeticById("PetCosmetic|CosmeticHat"), "");
  Frames(1);
  const auto hat = [&] { return pet.Owner().Child("hat")->Get<SpriteRenderer>()->sprite; };
  EXPECT_TRUE(hat());
  EXPECT_EQ(pet.ApplyCosmeticById("CosmeticHood"), "CosmeticHat");
  EXPECT_EQ(pet.CurrentCosmetics(), std::vector<std::string>{"CosmeticHood"});
  // The conflict list of MakePet() says that the hood hides the ear, so the ear is switched off as
  // long as the hood is worn.
  EXPECT_FALSE(pet.Owner().Child("ear")->Active());
  // The hat is no longer worn. Both share slot 0, so removing by slot instead of by name would
  // take off the hood.
  pet.RemoveCosmeticById("CosmeticHat");
  EXPECT_TRUE(hat());
  pet.RemoveCosmeticById("CosmeticHood");
  EXPECT_FALSE(hat());
  EXPECT_TRUE(pet.Owner().Child("ear")->Active());
}

}  // namespace Vorq::Casino

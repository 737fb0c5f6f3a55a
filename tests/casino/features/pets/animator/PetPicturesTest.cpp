#include <list>

#include "PictureSheet.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "casino/features/pets/animator/PetAnimator.h"

namespace Vorq::Casino {

class PetPicturesTest : public WorldTest, public testing::WithParamInterface<const char*> {};

// All that a pet can do. Each movement finds the parts that it names. To be looked at: build/figures/Pet_*.png.
TEST_P(PetPicturesTest, ComeAlive) {
  std::vector<std::shared_ptr<const Platform::BundleArchive>> archives;
  std::list<Bundle> bundles;
  std::string own = GetParam();
  std::transform(own.begin(), own.end(), own.begin(),
                 [](char letter) { return static_cast<char>(std::tolower(letter)); });
  for (const std::string& name :
       {std::string("application"), std::string("casino_shared_sprites"), std::string("casino_shared_audio"),
        std::string("casino_shared_fonts"), std::string("casino_pet"), "casino_pet_" + own + "_unlocked"}) {
    archives.push_back(Platform::BundleArchive::Load("practice/content/" + name));
    bundles.emplace_back(name, archives.back()->Contents(), archives.back());
  }
  Screen::Set({180, 198});
  stage.AddChild("View").Add<Camera>();
  SceneObject& canvas = stage.AddChild("Canvas");
  canvas.Add<Canvas>();
  SceneObject& place = canvas.AddChild("Place");
  place.EnsureRect().SetSize({160, 180});
  const auto pet =
      bundles.back().Template("Pet_" + std::string(GetParam()) + "_Animator")->Copy(place).Get<PetAnimator>();
  ASSERT_TRUE(pet);
  pet->Owner().SetActive(true);
  pet->ConfigureForLocation(PetAnimator::AnimatorLocationDash);
  Frames(2);
  PictureSheet sheet(20);
  for (const char* animation : {"Breathe",
                                "LookAround",
                                "WagTail",
                                "Yawn",
                                "Wave",
                                "Cuddle",
                                "Blush",
                                "Jump",
                                "Dance",
                                "Clap",
                                "Cheer",
                                "WatchCalmly",
                                "WatchClosely",
                                "AskForSpin",
                                "AskForFood",
                                "AskForLove",
                                "AskForPowerUp",
                                "EatFood",
                                "PowerUpActivated",
                                "PowerUpContribute",
                                "PowerUpExpired",
                                "ToyBall",
                                "ToyPinwheel",
                                "TrickFlip",
                                "TrickTwirl",
                                "FallAsleep",
                                "Sleeping"}) {
    pet->PlayAnimation(animation, true);
    EXPECT_EQ(pet->CurrentAnimation(), animation);
    for (int i = 0; i < 4; ++i) {
      Frames(10, 0.08f);
      sheet.Add();
    }
  }
  std::filesystem::create_directories("build/figures");
  sheet.Save("build/figures/Pet_" + std::string(GetParam()) + ".png");
}

INSTANTIATE_TEST_SUITE_P(Pets, PetPicturesTest, testing::Values("Maple", "Bubbles"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace Vorq::Casino

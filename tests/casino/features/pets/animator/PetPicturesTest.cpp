/*
 * Plays the real content of a pet, as it is packed in the practice bundles, once for each pet
 * named at the end. One test runs through the movements and saves pictures of them for a person to
 * look at; the other walks through the server's own table of goods and checks that the pet can
 * wear or play each of them. The constructor loads the shared bundles before the pet's own, and
 * both tests count on the pet's bundle being the last.
 */
#include <list>

#include "PictureSheet.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "casino/features/pets/animator/PetAnimator.h"
#include "practice/server/Json.h"

namespace Vorq::Casino {

class PetPicturesTest : public WorldTest, public testing::WithParamInterface<const char*> {
 protected:
  PetPicturesTest() {
    // Bundles are named in small letters and templates are not: "Maple" lives in
    // casino_pet_maple_unlocked as Pet_Maple_Animator.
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
    // The last bundle is the pet's own, so its name must stay at the end of the list above.
    pet = bundles.back().Template("Pet_" + std::string(GetParam()) + "_Animator")->Copy(place).Get<PetAnimator>();
    pet->Owner().SetActive(true);
    pet->ConfigureForLocation(PetAnimator::AnimatorLocationDash);
    Frames(2);
  }

  std::vector<std::shared_ptr<const Platform::BundleArchive>> archives;
  // Adding to a list does not move what is already in it, so pointers into earlier bundles stay
  // good while the later ones are loaded.
  std::list<Bundle> bundles;
  Ref<PetAnimator> pet;
};

// All that a pet can do. Each movement finds the parts that it names. To be looked at: build/figures/Pet_*.png.
TEST_P(PetPicturesTest, ComeAlive) {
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
    // Passing true makes the movement take over at once, whatever is still playing. Otherwise the
    // name below could still be that of the one before.
    pet->PlayAnimation(animation, true);
    EXPECT_EQ(pet->CurrentAnimation(), animation);
    // Four pictures, 10 * 0.08 = 0.8 seconds apart, follow a movement for 3.2 seconds. With 27
    // movements the sheet gets 108 pictures.
    for (int i = 0; i < 4; ++i) {
      Frames(10, 0.08f);
      sheet.Add();
    }
  }
  std::filesystem::create_directories("build/figures");
  sheet.Save("build/figures/Pet_" + std::string(GetParam()) + ".png");
}

// The player pays for it.
TEST_P(PetPicturesTest, ShowAllThatTheCasinoSellsForThem) {
  // This is the table that the server sells from, so an item added there is tested here without
  // any change to the test.
  const auto table = Practice::Json::Read("practice/server/data/play/pets.json");
  for (const char* kind : {"cosmetics", "toys", "tricks"}) {
    for (const auto& [id, item] : table[kind].Members()) {
      EXPECT_TRUE(bundles.back().Template(id)) << "the shelf has no picture of " << id;
    }
  }
  const auto* const figure = pet->Owner().GetBelow<Skeleton>();
  for (const auto& [id, item] : table["cosmetics"].Members()) {
    pet->ApplyCosmeticById(id);
    // A cosmetic is found by its id among the attachments of the skin. The entry also tells the
    // slot, where its own sprite must now be seen.
    const auto worn = std::ranges::find(figure->skin, id, &Skeleton::Attachment::name);
    // An ASSERT, because `worn` is read in the next line and must not be the end of the skin.
    ASSERT_TRUE(worn != figure->skin.end()) << "the pet has no place for " << id;
    EXPECT_EQ(figure->GetAttachment(worn->slot), worn->sprite) << id;
  }
  for (const char* kind : {"toys", "tricks"}) {
    for (const auto& [id, item] : table[kind].Members()) {
      // The id of a toy or trick serves as the name of its animation too.
      pet->PlayAnimation(id, true);
      EXPECT_EQ(pet->CurrentAnimation(), id);
    }
  }
}

// The parameter also becomes the end of the test's name, as in
// Pets/PetPicturesTest.ComeAlive/Maple, where letters, digits and underscores are allowed.
INSTANTIATE_TEST_SUITE_P(Pets, PetPicturesTest, testing::Values("Maple", "Bubbles"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace Vorq::Casino

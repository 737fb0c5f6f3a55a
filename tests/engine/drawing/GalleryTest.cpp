#include "WorldTest.h"
#include "engine/drawing/Picture.h"
#include "platform/bundles/BundleArchive.h"

namespace {

class GalleryTest : public WorldTest {
 protected:
  static Bundle Load(const std::string& name) {
    const auto files = Platform::BundleArchive::Load("practice/content/" + name);
    return Bundle(name, files->Contents(), files);
  }
  const Bundle settings = Load("settings"), gallery = Load("engine_gallery");
};

}  // namespace

// To be looked at: build/gallery-1334x750.png and its larger sisters.
TEST_F(GalleryTest, ShowsEverythingOnAllScreens) {
  Scenes::Instance().Load("Gallery");
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size);
    Frames(4);
    Picture::OfScreen().Save("build/gallery-" + std::to_string(size.x) + "x" + std::to_string(size.y) + ".png");
  }
}

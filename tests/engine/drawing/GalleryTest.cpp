#include <SDL_events.h>

#include "Leaks.h"
#include "TestContent.h"
#include "WorldTest.h"
#include "engine/screen/AppWindow.h"

namespace {

class GalleryTest : public WorldTest {
 protected:
  const Bundle settings = LoadContent("settings"), gallery = LoadContent("engine_gallery");
};

}  // namespace

// To be looked at: build/gallery-1334x750.png and its larger sisters.
TEST_F(GalleryTest, ShowsEverythingOnAllScreens) {
  Scenes::Instance().Load("Gallery");
  for (const glm::ivec2 size : {glm::ivec2(1334, 750), {2048, 1536}, {2960, 1440}}) {
    Screen::Set(size);
    Frames(4);
    const Picture picture = Picture::OfScreen();
    picture.Save("build/gallery-" + std::to_string(size.x) + "x" + std::to_string(size.y) + ".png");

    const SceneObject& canvas = *Scenes::Instance().Find("Gallery")->Child("Screen");
    const auto colorAt = [&](const SceneObject& object, glm::vec2 share) {
      const glm::vec3 place = Camera::Main()->WorldToScreen(object.ToWorld({object.Rect()->LocalRect().At(share), 0}));
      return picture.At({static_cast<int>(place.x), size.y - static_cast<int>(place.y)});
    };
    const SceneObject& bar = *canvas.Child("Top")->Child("Bar")->Child("Filled");
    EXPECT_EQ(colorAt(bar, {0.6f, 0.2f}), Pixel(0xF0, 0x4F, 0xA0, 255));
    EXPECT_EQ(colorAt(bar, {0.7f, 0.2f}), Pixel(0x1D, 0x11, 0x47, 255));
    const SceneObject& fills = *canvas.Child("Fills");
    EXPECT_GT(colorAt(*fills.Child("Clock"), {0.9f, 0.4f}).r, 200);
    EXPECT_LT(colorAt(*fills.Child("Clock"), {0.3f, 0.8f}).r, 100);
    const SceneObject& window = *canvas.Child("Window");
    EXPECT_EQ(colorAt(window, {0.12f, 0.99f}), colorAt(window, {0.88f, 0.99f})) << "the list is cut off at its frame";
  }
}

// The offscreen driver draws like a graphics card does, without a display.
TEST_F(GalleryTest, LooksTheSameInAWindow) {
  const __lsan::ScopedDisabler driverKeepsMemory;
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  setenv("SDL_RENDER_DRIVER", "opengl", 1);
  setenv("SDL_RENDER_BATCHING", "1", 1);  // as where nobody has asked for a driver
  const auto window = Make<AppWindow>("Gallery", glm::ivec2(1334, 750));
  Scenes::Instance().Load("Gallery");
  // As large as the background of a game, and not as whole pixels are.
  Sprite background(R"(<svg width="1920" height="900"><path d="M0 0H960V450H1920V900H0z" fill="#00CC4455"/></svg>)");
  SceneObject& veil = stage.AddChild("Veil");
  veil.localScale = {0.96f, 0.96f, 1};
  veil.Add<SpriteRenderer>().sprite = &background;
  veil.Get<SpriteRenderer>()->sortingOrder = 1;
  for (int i = 0; i < 4; ++i) EXPECT_TRUE(window->Step());
  SDL_Event loss{.type = SDL_RENDER_DEVICE_RESET};
  SDL_PushEvent(&loss);
  EXPECT_TRUE(window->Step());
  const Picture shown = window->Shown(), painted = Picture::OfScreen();
  shown.Save("build/gallery-window.png");
  ASSERT_EQ(shown.Size(), painted.Size());
  int different = 0;
  for (int y = 0; y < shown.Size().y; ++y) {
    for (int x = 0; x < shown.Size().x; ++x) {
      const Pixel one = shown.At({x, y}), two = painted.At({x, y});
      different += std::abs(one.r - two.r) > 8 || std::abs(one.g - two.g) > 8 || std::abs(one.b - two.b) > 8;
    }
  }
  EXPECT_LT(different, 100);
}

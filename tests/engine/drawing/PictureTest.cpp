/*
 * Draws small scenes onto a screen of 8 x 8 and compares the pixels that come out, so placing,
 * tinting, repeating, clipping and masking are judged by their result. Look draws the screen anew
 * at each call and turns its middle into four words of letters, the top row first, which lets a
 * test change an object and look again at once. Where blending matters, single pixels are read
 * from a Picture instead. The stretched line needs no scene object: it fills a DrawList by hand
 * and paints that.
 */
#include "WorldTest.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Picture.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/ui/ClipRect.h"
#include "engine/ui/ColorRect.h"
#include "engine/ui/RawImage.h"

namespace {

// What is drawn in the middle of an 8 x 8 screen, as letters.
class PictureTest : public WorldTest {
 protected:
  // The origin falls between the four middle pixels, (3, 3) to (4, 4), so a sprite of 4 x 4 that
  // stands there covers rows and columns 2 to 5, just what Look reads.
  PictureTest() {
    Screen::Set({8, 8});
    stage.AddChild("Camera").Add<Camera>();
  }

  static std::string Look() {
    const Picture picture = Picture::OfScreen();
    std::string rows;
    for (int y = 2; y < 6; ++y) {
      for (int x = 2; x < 6; ++x) {
        const Pixel pixel = picture.At({x, y});
        rows += pixel.r > 127 ? pixel.g > 127 ? 'y' : 'r' : pixel.g > 127 ? 'g' : pixel.b > 127 ? 'b' : '.';
      }
      rows += ' ';
    }
    return rows;
  }

  // Red and yellow above green and blue.
  Sprite sprite{
      R"(<svg width="4" height="4"><rect width="2" height="2" fill="#f00"/><rect x="2" width="2" height="2" fill="#ff0"/>
      <rect y="2" width="2" height="2" fill="#0f0"/><rect x="2" y="2" width="2" height="2" fill="#00f"/></svg>)"};
};

}  // namespace

TEST_F(PictureTest, PlacesSprites) {
  SceneObject& object = stage.AddChild("");
  object.Add<SpriteRenderer>().sprite = &sprite;
  EXPECT_EQ(Look(), "rryy rryy ggbb ggbb ");
  object.localPosition = {1, -1, 0};
  EXPECT_EQ(Look(), ".... .rry .rry .ggb ");
  object.localPosition = {};
  object.SetLocalAngles({0, 0, 90});
  EXPECT_EQ(Look(), "yybb yybb rrgg rrgg ");
  object.SetLocalAngles({});
  object.localScale = {-1, 0.5f, 1};
  EXPECT_EQ(Look(), ".... yyrr bbgg .... ");
  object.localScale = {1, 1, 1};
  // The colour is multiplied into the sprite: yellow keeps its green and reads as g, while red and
  // blue have none and turn black.
  object.Get<SpriteRenderer>()->color = {0, 1, 0, 1};
  EXPECT_EQ(Look(), "..gg ..gg gg.. gg.. ");
}

// It has four pixels, and is drawn a little larger: they aren't smeared over their neighbours.
TEST_F(PictureTest, KeepsPixelsSharpThatNearlyFit) {
  SceneObject& object = stage.AddChild("");
  object.Add<SpriteRenderer>().sprite = &sprite;
  // The centre of a screen pixel beside the middle is 0.5 / 1.1 = 0.45 sprite pixels away from it.
  // Plain blending would take about 5 % from the neighbour across the middle, some 12 of 255, and
  // the exact comparisons would fail.
  object.localScale = {1.1f, 1.1f, 1};
  const Picture picture = Picture::OfScreen();
  EXPECT_EQ(picture.At({3, 3}), Pixel(255, 0, 0, 255));
  EXPECT_EQ(picture.At({4, 4}), Pixel(0, 0, 255, 255));
}

// It is too long to share a texture, and has no neighbours in its own to be mixed with.
TEST_F(PictureTest, StretchesALine) {
  for (const glm::ivec2 size : {glm::ivec2(1, 1500), glm::ivec2(1500, 1)}) {
    const auto line = Patch::Make(size, std::vector(1500, Pixel(255, 0, 0, 255)).data());
    const auto corner = [&](float x, float y) {
      return DrawList::Vertex{{8 * x, 8 * y}, {255, 255, 255, 255}, line->area.At({x, 1 - y})};
    };
    const DrawList::Vertex corners[] = {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)};
    const int triangles[] = {0, 1, 2, 2, 3, 0};
    DrawList list;
    list.Add(line->texture, {{0, 0}, {8, 8}}, corners, triangles);
    Picture picture({8, 8});
    picture.Paint(list);
    for (int place = 0; place < 8; ++place) EXPECT_EQ(picture.At({place, 7 - place}), Pixel(255, 0, 0, 255)) << place;
  }
}

// As drawing programs write them.
TEST_F(PictureTest, SeesThroughColoursThatSaySo) {
  // Both stops of the gradient are alike, so it has one colour all over. White with an alpha of
  // 0x40 leaves 0x40 on the black screen, give or take rounding; an alpha that was overlooked
  // would leave 0xFF.
  Sprite shadow(R"(<svg width="8" height="8"><defs><linearGradient id="g"><stop offset="0" stop-color="#FFFFFF80"/>
      <stop offset="1" stop-color="#FFFFFF80"/></linearGradient></defs><rect width="8" height="4" fill="#ffffff40"/>
      <rect y="4" width="4" height="4" fill='url(#g)'/><rect x="4" y="4" width="4" height="4" fill="#FFFFFF"/></svg>)");
  stage.AddChild("").Add<SpriteRenderer>().sprite = &shadow;
  const Picture picture = Picture::OfScreen();
  EXPECT_NEAR(picture.At({4, 2}).r, 0x40, 2);
  EXPECT_NEAR(picture.At({2, 6}).r, 0x80, 2);
  EXPECT_EQ(picture.At({6, 6}).r, 0xFF);
}

TEST_F(PictureTest, RepeatsAPictureBeyondItsEdges) {
  RawImage& image = stage.AddChild("").Add<RawImage>();
  image.sprite = &sprite;
  image.Owner().Rect()->SetSizeDelta({4, 4});
  EXPECT_EQ(Look(), "rryy rryy ggbb ggbb ");
  image.uvRect = {{0.5f, 0}, {1.5f, 1}};
  EXPECT_EQ(Look(), "yyrr yyrr bbgg bbgg ");
  // From -3.5 to -2.5 is the same as from 0.5 to 1.5, so the lower half of the image shows the
  // upper half of the sprite. Negative places have to repeat too.
  image.uvRect = {{0, -3.5f}, {1, -2.5f}};
  EXPECT_EQ(Look(), "ggbb ggbb rryy rryy ");
  image.Destroy();
  Frames(1);

  MeshRenderer& mesh = stage.AddChild("").Add<MeshRenderer>();
  mesh.sprite = &sprite;
  mesh.vertices = {{-2, -2, 0}, {-2, 2, 0}, {2, 2, 0}, {2, -2, 0}};
  mesh.uv = {{0, 0.5f}, {0, 1.5f}, {1, 1.5f}, {1, 0.5f}};
  mesh.triangles = {0, 1, 2, 2, 3, 0};
  EXPECT_EQ(Look(), "ggbb ggbb rryy rryy ");
  // The vertices are numbered 0 to 3, so 4 names none, and nothing may be drawn for this triangle.
  mesh.triangles = {0, 1, 4};
  EXPECT_EQ(Look(), ".... .... .... .... ");
}

TEST_F(PictureTest, CutsOffWhatLeavesARectangle) {
  // The window reaches from -2 to 0 across and from -1 to 2 upwards. The inner object undoes the
  // window's shift and stands at the origin, so two columns and three rows of its sprite remain.
  SceneObject& window = stage.AddChild("Window");
  window.EnsureRect().SetSizeDelta({2, 3});
  window.localPosition = {-1, 0.5f, 0};
  window.Add<ClipRect>();
  SceneObject& inner = window.AddChild("Inner");
  inner.localPosition = {1, -0.5f, 0};
  inner.Add<SpriteRenderer>().sprite = &sprite;
  EXPECT_EQ(Look(), "rr.. rr.. gg.. .... ");
}

TEST_F(PictureTest, ShowsAGroupOnlyWithinItsMask) {
  // Its colours don't count, only where it is painted: the black bar lets the group through just
  // as the white one does.
  Sprite shape(R"(<svg width="4" height="4"><rect x="1" width="3" height="1" fill="#fff"/>
      <rect x="1" y="1" width="1" height="3" fill="#000"/></svg>)");
  stage.Load(R"({ "children": [
      { "name": "Shape", "components": [ { "Engine.SpriteMask": {} } ] },
      { "components": [ { "Engine.SortingGroup": { "mask": "../Shape", "sortingOrder": 1 } } ],
        "children": [ { "name": "Inside", "components": [ { "Engine.SpriteRenderer": {} } ] } ] },
      { "name": "Behind", "position": [0, -2], "components": [ { "Engine.SpriteRenderer": { "color": "#FF00FF" } } ] } ] })");
  const auto show = [&](const char* name) -> Ref<Sprite>& {
    for (const auto renderer : stage.AllBelow<SpriteRenderer>()) {
      if (renderer->Owner().name == name) return renderer->sprite;
    }
    throw std::logic_error(name);
  };
  show("Inside") = &sprite;
  show("Behind") = &sprite;
  EXPECT_EQ(Look(), ".... .... rrrr rrrr ") << "an empty mask hides all";
  stage.GetBelow<SpriteMask>()->sprite = &shape;
  // In the lower two rows the green of the group stands in front of Behind, because of its sorting
  // order of 1. Behind is red all along there, since its magenta tint takes the green out of
  // yellow.
  EXPECT_EQ(Look(), ".ryy .r.. rgrr rgrr ");
}

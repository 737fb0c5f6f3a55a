/*
 * Checks which drawables the View of a camera lists and in what order, without painting them.
 * Scenes are loaded from JSON text, and Seen runs the names of the listed objects together, so
 * that a string such as "bca" tells both the choice and the order, the farthest first. No renderer
 * or image here is given a sprite, and they are listed all the same. The order of the cameras
 * among themselves is checked as well.
 */
#include "WorldTest.h"
#include "engine/assets/Bundle.h"
#include "engine/drawing/View.h"

namespace {

class ViewTest : public WorldTest {
 protected:
  // The names of what a camera shows, from the farthest to the nearest.
  static std::string Seen(const Camera& camera) {
    std::string names;
    const View view(camera);
    for (size_t i = 0; i < view.Size(); ++i) names += view[i].drawable->Owner().name;
    return names;
  }

  // Low and High are known as sorting layers through this bundle, in this order from far to near.
  // What names no layer comes before both.
  const Bundle settings{
      "settings", {{"Drawing.data.json", R"({ "Engine.DrawingSettings": { "sortingLayers": ["Low", "High"] } })"}}};
  Camera& camera = stage.AddChild("Camera").Add<Camera>();
};

}  // namespace

// From the strongest to the weakest, the rules are layer, order, z and place in the tree, and the
// first cases set neighbouring rules against each other. A group is sorted from outside as one
// thing: e has order 0, the group 1 and d 2. Inside it c, a and b follow by -9, 0 and 9, which
// gives "ecabd".
TEST_F(ViewTest, SortsByLayerOrderDepthAndTree) {
  // In the canvas case the outer canvas has order 1 and its contents keep to the tree, so the z of
  // a changes nothing. The inner canvas with overrideSorting goes by its own 3, while the 7 of the
  // other is passed over. So f has 0, then a, c and d share 1, e has 2 and b has 3.
  const struct {
    const char* rule;
    const char* children;
    const char* seen;
  } cases[] = {
      {"later ones in the tree are nearer",
       R"({ "name": "a", "components": [ { "Engine.SpriteRenderer": {} } ], "children": [
            { "name": "b", "components": [ { "Engine.SpriteRenderer": {} } ] } ] },
          { "name": "c", "components": [ { "Engine.SpriteRenderer": {} } ] })",
       "abc"},
      {"a smaller z goes before the tree",
       R"({ "name": "a", "position": [0, 0, -5], "components": [ { "Engine.SpriteRenderer": {} } ] },
          { "name": "b", "position": [0, 0, 5], "components": [ { "Engine.SpriteRenderer": {} } ] },
          { "name": "c", "components": [ { "Engine.SpriteRenderer": {} } ] })",
       "bca"},
      {"the order goes before z",
       R"({ "name": "a", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": 1 } } ] },
          { "name": "b", "position": [0, 0, -5], "components": [ { "Engine.SpriteRenderer": {} } ] },
          { "name": "c", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": -1 } } ] })",
       "cba"},
      {"the layer goes before the order",
       R"({ "name": "a", "components": [ { "Engine.SpriteRenderer": { "sortingLayer": "High", "sortingOrder": -9 } } ] },
          { "name": "b", "components": [ { "Engine.SpriteRenderer": { "sortingLayer": "Low" } } ] },
          { "name": "c", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": 9 } } ] })",
       "cba"},
      {"nothing comes between the parts of a group",
       R"({ "name": "a", "components": [ { "Engine.SpriteRenderer": {} }, { "Engine.SortingGroup": { "sortingOrder": 1 } } ],
            "children": [ { "name": "b", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": 9 } } ] },
                          { "name": "c", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": -9 } } ] } ] },
          { "name": "d", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": 2 } } ] },
          { "name": "e", "components": [ { "Engine.SpriteRenderer": {} } ] })",
       "ecabd"},
      {"a canvas goes by the tree, and one inside it only where it says so",
       R"({ "components": [ { "Engine.Canvas": { "sortingOrder": 1 } } ], "children": [
              { "name": "a", "position": [0, 0, -5], "components": [ { "Engine.Image": {} } ] },
              { "components": [ { "Engine.Canvas": { "overrideSorting": true, "sortingOrder": 3 } } ],
                "children": [ { "name": "b", "components": [ { "Engine.Image": {} } ] } ] },
              { "components": [ { "Engine.Canvas": { "sortingOrder": 7 } } ],
                "children": [ { "name": "c", "components": [ { "Engine.Image": {} } ] } ] },
              { "name": "d", "components": [ { "Engine.SpriteRenderer": {} } ] } ] },
          { "name": "e", "components": [ { "Engine.SpriteRenderer": { "sortingOrder": 2 } } ] },
          { "name": "f", "components": [ { "Engine.SpriteRenderer": {} } ] })",
       "facdeb"},
      {"what is switched off, cut off or without a picture of its own is not there",
       R"({ "name": "a", "active": false, "components": [ { "Engine.SpriteRenderer": {} } ] },
          { "rect": { "sizeDelta": [0, 0] }, "components": [ { "Engine.ClipRect": {} } ],
            "children": [ { "name": "b", "components": [ { "Engine.SpriteRenderer": {} } ] } ] },
          { "name": "c", "components": [ { "Engine.SpriteRenderer": {} } ] })",
       "c"},
      {"a window that stands on its corner is as wide as it looks",
       R"({ "rect": { "sizeDelta": [2, 2] }, "angle": 45, "components": [ { "Engine.ClipRect": {} } ],
            "children": [ { "name": "a", "components": [ { "Engine.SpriteRenderer": {} } ] } ] })",
       "a"},
  };
  for (const auto& c : cases) {
    // Each scene hangs below an object of its own that is destroyed with it, or the names of one
    // case would turn up in the next.
    SceneObject& scene = stage.AddChild("");
    scene.Load(std::string(R"({ "children": [)") + c.children + "] }");
    // The last case needs all four corners of the window. Turned by 45 degrees, the opposite
    // corners (-1, -1) and (1, 1) land on (0, -1.4) and (0, 1.4), which alone would make a window
    // without any width, and a would be cut off.
    EXPECT_EQ(Seen(camera), c.seen) << c.rule;
    scene.Destroy();
    Frames(1);
  }
}

TEST_F(ViewTest, EachCameraSeesItsLayersAndItsCanvases) {
  Camera& front = stage.AddChild("Front").Add<Camera>();
  front.depth = 75;
  front.layers = {5};
  stage.Load(R"({ "children": [
      { "name": "a", "components": [ { "Engine.SpriteRenderer": {} } ] },
      { "name": "b", "layer": 5, "components": [ { "Engine.SpriteRenderer": {} } ] },
      { "layer": 5, "components": [ { "Engine.Canvas": { "camera": "../Front" } } ],
        "children": [ { "name": "c", "layer": 5, "components": [ { "Engine.Image": {} } ] } ] } ] })");
  // The first camera sees b in layer 5 too, but not c, whose canvas belongs to Front. Front in
  // turn misses a, which isn't in its layer.
  EXPECT_EQ(Seen(camera), "ab");
  EXPECT_EQ(Seen(front), "bc");
  camera.depth = 80;
  EXPECT_EQ(Camera::InOrder(), (std::vector{&front, &camera}));
  camera.SwitchOn(false);
  EXPECT_EQ(Camera::InOrder(), std::vector{&front});
  EXPECT_EQ(Camera::Main(), &front);
}

TEST_F(ViewTest, GoesAlongWithObjectsThatMoveBelowOthers) {
  SceneObject& shelf = stage.AddChild("Shelf", false);
  SceneObject& symbol = stage.AddChild("s");
  symbol.Add<SpriteRenderer>();
  EXPECT_EQ(Seen(camera), "s");
  symbol.SetParent(shelf);
  EXPECT_EQ(Seen(camera), "");
  shelf.SetActive(true);
  symbol.Copy(stage).name = "t";
  EXPECT_EQ(Seen(camera), "st");
  // With equal order and z, the names tell the place in the tree: a new parent takes an object in
  // behind its other children, so s now follows t. It has left the shelf before that is destroyed,
  // and stays.
  symbol.SetParent(stage);
  shelf.Destroy();
  Frames(1);
  EXPECT_EQ(Seen(camera), "ts");
}

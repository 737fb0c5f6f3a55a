#include "WorldTest.h"

namespace {

// Hears the events of the clips beside it.
class Listener : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(frame, label, sign));
    fields("Note", &Listener::Note);
    fields("Mark", &Listener::Mark);
    fields("End", &Listener::End);
    fields("SwitchOff", &Listener::SwitchOff);
    fields("Again", &Listener::Again);
  }
  void OnAnimated() override { ++animated; }

  void Note(std::string text) { diary += text; }
  void Mark(Ref<Clip> clip) { diary += clip->name; }
  void End() {
    diary += "end ";
    Owner().Destroy();
  }
  void SwitchOff() { Owner().SetActive(false); }
  void Again() { Get<ClipPlayer>()->Play("Again"); }

  float frame = 0;
  std::string label;
  Ref<SceneObject> sign;
  int animated = 0;
  static inline std::string diary;
};
const Registered<Listener> registeredListener;

class ClipPlayerTest : public WorldTest {
 protected:
  ClipPlayerTest() {
    Listener::diary.clear();
    for (const char* name : {"Notes", "End", "Off", "Again", "Move", "Low", "High"}) player.Add(bundle.Get<Clip>(name));
  }
  std::string TakeDiary() { return std::exchange(Listener::diary, ""); }

  const Bundle bundle{
      "clips",
      {{"Notes.clip.json", R"({ "length": 1, "events": [ [0, "Note", "0"], [0.25, "Note", "1"], [0.5, "Mark", "Move"],
                                                         [1, "Note", "E"] ] })"},
       {"End.clip.json", R"({ "events": [ [0.1, "End"], [0.1, "Note", "same moment "], [0.2, "Note", "later"] ] })"},
       {"Off.clip.json", R"({ "events": [ [0.1, "SwitchOff"], [0.2, "Note", "later"] ] })"},
       {"Again.clip.json", R"({ "events": [ [0, "Note", "0"], [0.1, "Again"] ] })"},
       {"Move.clip.json", R"({ "tracks": {
          ".": { "position.x": [ [0, 0], [1, 100], [2, 50, "OutSine"] ], "frame": [ [0, 0], [2, 20] ],
                 "Listener.label": [ [0, "a"], [1.5, "b"] ] },
          "Child": { "position": [ [0, [0, 0]], [1, [10, 20]] ], "scale": [ [0, 1], [1, 3] ], "angle": [ [0, 0], [1, 90] ],
                     "active": [ [0, true], [1, false] ], "color.a": [ [0, 1], [1, 0.5] ] } } })"},
       {"Low.clip.json", R"({ "tracks": { ".": { "position": [ [0, [1, 1]] ] } } })"},
       {"High.clip.json", R"({ "tracks": { ".": { "position.y": [ [0, 5] ] } } })"}}};
  Listener& listener = stage.Add<Listener>();
  ClipPlayer& player = stage.Add<ClipPlayer>();
};

}  // namespace

TEST_F(ClipPlayerTest, CallsWhatItPasses) {
  const struct {
    const char* name;
    float time, speed, frame;
    int frames;
    bool loops;
    const char* calls;
  } cases[] = {
      {"forwards", 0, 1, 0.25f, 6, false, "01MoveE"},
      {"all in one frame", 0, 1, 9, 2, false, "01MoveE"},
      {"faster", 0, 2, 0.25f, 2, false, "01MoveE"},
      {"from a time", 0.25f, 1, 0.25f, 4, false, "MoveE"},
      {"backwards from the end", 1, -1, 0.25f, 6, false, "Move10"},
      {"backwards from nowhere", 0, -1, 0.25f, 6, false, "Move10"},
      {"held", 0, 0, 0.25f, 3, false, ""},
      {"in rounds", 0, 1, 0.5f, 5, true, "01MoveE01MoveE01Move"},
      {"several rounds in one frame", 0.75f, 1, 1.5f, 1, true, "E01MoveE01"},
      {"rounds backwards", 0.75f, -1, 1, 1, true, "Move10E"},
  };
  const auto state = player.State("Notes");
  for (const auto& c : cases) {
    state->time = c.time;
    state->speed = c.speed;
    state->loops = c.loops;
    player.Play("Notes");
    Frames(c.frames, c.frame);
    EXPECT_EQ(TakeDiary(), c.calls) << c.name;
    EXPECT_EQ(player.IsPlaying(), c.loops || c.speed == 0) << c.name;
    player.Stop();
  }
}

TEST_F(ClipPlayerTest, CallsNothingWhenItJumps) {
  player.Play("Notes");
  Frames(1, 0.1f);
  EXPECT_EQ(TakeDiary(), "0");
  player.State("Notes")->time = 0.6;
  player.Sample();
  Frames(1, 0.1f);
  EXPECT_EQ(TakeDiary(), "");
  player.Pose("Notes");
  Frames(1, 0.1f);
  EXPECT_EQ(TakeDiary(), "");
}

TEST_F(ClipPlayerTest, StandsWhateverAnEventDoes) {
  const Ref<Listener> life = &listener;
  player.Play("Off");
  Frames(1, 0.5f);
  EXPECT_FALSE(player.IsPlaying());
  stage.SetActive(true);
  player.Play("Again");
  Frames(3, 0.1f);
  EXPECT_TRUE(player.IsPlaying("Again"));
  player.Play("End");
  Frames(1, 0.5f);
  EXPECT_EQ(TakeDiary(), "000end same moment later");
  EXPECT_FALSE(life);
}

TEST_F(ClipPlayerTest, MovesNumbersAndLetsTheRestJump) {
  SceneObject& child = stage.AddChild("Child");
  auto& sprite = child.Add<SpriteRenderer>();
  stage.localPosition.y = 7;
  player.Play("Move");
  Frames(1, 0.5f);
  EXPECT_EQ(stage.localPosition, glm::vec3(50, 7, 0));
  EXPECT_EQ(listener.frame, 5);
  EXPECT_EQ(listener.label, "a");
  EXPECT_EQ(listener.animated, 1);
  EXPECT_EQ(child.localPosition, glm::vec3(5, 10, 0));
  EXPECT_EQ(child.localScale, glm::vec3(2));
  EXPECT_NEAR(child.LocalAngles().z, 45, 0.001f);
  EXPECT_EQ(sprite.color.a, 0.75f);
  Frames(1, 1.2f);
  EXPECT_LT(stage.localPosition.x, 60);  // it arrives gently
  EXPECT_EQ(listener.label, "b");
  EXPECT_FALSE(child.Active());
}

TEST_F(ClipPlayerTest, PosesAlsoWhatIsSwitchedOff) {
  stage.AddChild("Child").Add<SpriteRenderer>();
  const auto state = player.State("Move");
  state->loops = true;
  for (const bool active : {true, false}) {
    stage.SetActive(active);
    player.Pose("Move");
    EXPECT_EQ(stage.localPosition.x, 50);
    player.Pose("Move", 1);
    EXPECT_EQ(stage.localPosition.x, 100);
    EXPECT_FALSE(player.IsPlaying());
    EXPECT_TRUE(state->loops);
  }
  EXPECT_FALSE(player.Play("Move"));
}

TEST_F(ClipPlayerTest, PosesAgainWhatCodeHasChangedMeanwhile) {
  stage.AddChild("Child").Add<SpriteRenderer>();
  const auto state = player.State("Move");
  for (const char* when : {"stopped", "playing", "switched off"}) {
    if (when == std::string("playing")) player.Play("Move");
    if (when == std::string("switched off")) stage.SetActive(false);
    player.Pose("Move");
    listener.label = "changed";
    stage.localPosition.x = 3;
    if (when == std::string("playing")) player.Play("Move");
    player.Pose("Move");
    EXPECT_EQ(listener.label, "b") << when;
    EXPECT_EQ(stage.localPosition.x, 50) << when;
  }
}

// As if it had had the time to end, whatever the next one leaves alone.
TEST_F(ClipPlayerTest, ShowsTheEndOfWhatItCutsOff) {
  SceneObject& child = stage.AddChild("Child");
  child.Add<SpriteRenderer>();
  for (const bool loops : {false, true}) {
    player.State("Move")->loops = loops;
    player.Play("Move");
    Frames(1, 0.5f);
    stage.localPosition.y = 7;
    player.Play("High");
    EXPECT_EQ(stage.localPosition, glm::vec3(50, 7, 0)) << loops;
    EXPECT_EQ(listener.label, loops ? "a" : "b");
    EXPECT_EQ(child.Active(), loops);
    EXPECT_EQ(child.localScale, glm::vec3(loops ? 2 : 3));
  }
}

TEST_F(ClipPlayerTest, TurnsAboutEveryAxis) {
  const struct {
    const char* tracks;
    glm::vec3 right, up;  // where they point in the end
  } cases[] = {
      {R"("angle": [ [0, 0], [1, 90] ])", {0, 1, 0}, {-1, 0, 0}},
      {R"("angle.z": [ [0, 0], [1, 90] ])", {0, 1, 0}, {-1, 0, 0}},
      {R"("angle.x": [ [0, 0], [1, 90] ])", {1, 0, 0}, {0, 0, 1}},
      {R"("angle.y": [ [0, 0], [1, 180] ])", {-1, 0, 0}, {0, 1, 0}},
      {R"("angle": [ [0, [0, 0, 0]], [1, [0, 270, 0]] ])", {0, 0, 1}, {0, 1, 0}},
      {R"("angle.x": [ [0, 180] ], "angle.y": [ [0, 0], [1, 180] ])", {-1, 0, 0}, {0, -1, 0}},
  };
  for (const auto& c : cases) {
    const std::string file = std::string(R"({ "tracks": { ".": { )") + c.tracks + " } } }";
    const Bundle turns("turns", {{"Turn.clip.json", file}});
    player.Add(turns.Get<Clip>("Turn"));
    player.Play("Turn");
    Frames(21, 0.05f);
    EXPECT_LT(glm::distance(stage.localRotation * glm::vec3(1, 0, 0), c.right), 0.001f) << c.tracks;
    EXPECT_LT(glm::distance(stage.localRotation * glm::vec3(0, 1, 0), c.up), 0.001f) << c.tracks;
  }
}

TEST_F(ClipPlayerTest, LetsTheHigherLayerWin) {
  player.State("High")->layer = 1;
  for (const char* name : {"High", "Low"}) {
    player.State(name)->loops = true;
    player.Play(name);
  }
  Frames(1);
  EXPECT_EQ(stage.localPosition, glm::vec3(1, 5, 0));
  player.Play("Notes");  // takes the place of what is on its layer
  EXPECT_FALSE(player.IsPlaying("Low"));
  EXPECT_TRUE(player.IsPlaying("High"));
}

TEST_F(ClipPlayerTest, SaysOnceWhatItCannotMove) {
  player.Pose("Move", 0);
  player.Pose("Move", 1);
  EXPECT_EQ(TakeLog(),
            "The clip Move finds no position on Stage/Child\nThe clip Move finds no scale on Stage/Child\n"
            "The clip Move finds no angle on Stage/Child\nThe clip Move finds no active on Stage/Child\n"
            "The clip Move finds no color on Stage/Child\n");
  const Bundle wrong("wrong", {{"Wrong.clip.json", R"({ "events": [ [0, "Dance"], [0, "Note"], [0, "Note", 3] ] })"}});
  player.Add(wrong.Get<Clip>("Wrong"));
  player.Play("Wrong");
  Frames(2);
  EXPECT_EQ(TakeCaught(),
            "Engine::ClipPlayer on Stage, clip event: nothing here has the operation Dance\n"
            "Engine::ClipPlayer on Stage, clip event: nothing here has the operation Note\n");
}

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ClipRun.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Event.h"
#include "engine/objects/Owned.h"
#include "engine/scenes/Component.h"

namespace Engine {

// An animation that a skeleton plays, until another one takes its place. It ends with that, so a reference to it tells
// whether it still plays.
class TrackEntry final : public Object, public ClipRun {
 public:
  TrackEntry(Ref<Clip> animation, bool loop) : ClipRun(animation) { loops = loop; }

  float timeScale = 1;
  // Its end has been reached, or its beginning when it runs backwards.
  bool IsComplete() const { return isComplete; }

 private:
  friend class Skeleton;
  bool isComplete = false;
};

// A figure made of parts that move together: a pet, a symbol that comes alive. Its parts are the objects below it, and
// its animations are clips. Each plays on a track; where two tracks move the same part, the higher one wins.
//
// The parts come with the scene, or out of a drawing whose groups have names (see Figure):
//
//   { "Engine.SpriteRenderer": { "sprite": "parrot" } }, { "Engine.Skeleton": { "still": ".", "animations": ["Talk"] }
//   }
//
//   Talk.clip.json: { "easing": "InOutSine", "tracks": { "beak": { "angle": [ [0, 0], [0.1, -12], [0.2, 0] ] } } }
//
// Where a part shows a picture there is a slot, so that the figure can be dressed: the skin lists what fits where. An
// empty group of a drawing is a place for a hat, or for what a paw holds: a clip shows its "sprite" there.
class Skeleton final : public Component {
 public:
  struct Attachment {
    std::string name;
    int slot = 0;
    std::string part;  // that is the slot, where the figure is made of a drawing
    Ref<Sprite> sprite;
    void Describe(Fields& fields) { fields(NAMED(name, slot, part, sprite)); }
  };

  void Describe(Fields& fields) override;

  // A picture that vanishes while the figure is there. Without parts below it, the figure is made of it.
  Ref<SpriteRenderer> still;
  std::vector<Ref<Clip>> animations;
  Ref<Clip> setupPose;          // how it stands when nothing plays
  Ref<Clip> startingAnimation;  // plays from the beginning on track 0
  bool loop = false;            // that one, and others that leave it to the skeleton
  float timeScale = 1;
  float mixDuration = 0;  // for which the parts of a drawing glide from one animation into the next
  std::vector<Ref<SceneObject>> slots;
  std::vector<Attachment> skin;

  // Empty when there is none of that name.
  Ref<Clip> FindAnimation(std::string_view name) const;

  // Ends what the track has played. Without an animation the track takes the figure back to its setup pose.
  TrackEntry& SetAnimation(int track, Ref<Clip> animation, bool loops);
  TrackEntry& SetEmptyAnimation(int track) { return SetAnimation(track, nullptr, false); }
  // The setup pose follows when the animation of the track is complete.
  void AddEmptyAnimation(int track);
  // The figure stays as it is.
  void ClearTrack(int track);
  void ClearTracks();
  Ref<TrackEntry> Current(int track) const;

  // Goes on at once and shows it; with 0 seconds it only shows it.
  void Advance(float seconds);

  Event<TrackEntry&> Started;
  Event<TrackEntry&> Interrupted;  // another one takes its place
  Event<TrackEntry&> Ended;        // it plays no more, for whatever reason
  Event<TrackEntry&> Completed;    // in each round, when it loops
  Event<TrackEntry&, const ClipEvent&> KeyFrame;

  // The picture of a slot, empty when it shows none.
  Ref<Sprite> GetAttachment(int slot) const;
  void SetAttachment(int slot, Ref<Sprite> sprite);

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Animate() override;

 private:
  struct Track {
    Owned<TrackEntry> entry;
    bool emptyFollows = false;
  };

  void MakeParts(const Figure& figure);
  void AdvanceTrack(int track, float seconds);

  struct Pose {
    glm::vec3 position{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec3 scale{1};
  };
  // What was made of the drawing, and how it stands there.
  struct Part {
    Ref<SceneObject> object;
    Pose drawn;
    Ref<Sprite> picture;  // drawn there, or put on since
    Pose before;          // when the last animation ended
  };
  void StandAsDrawn();
  void Mix(float seconds);
  std::vector<Part> parts;
  float mixLeft = 0;
  std::vector<Track> tracks;
};

}  // namespace Engine

#pragma once

#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/sprites/Sprite.h"

namespace Engine {

// One coin of a burst, one spark of a trail.
struct Particle {
  glm::vec3 position{};  // in the space in which they fly
  glm::vec3 velocity{};
  float startLifetime = 1;
  float remainingLifetime = 1;
  float size = 1;   // width of the picture, in units
  float angle = 0;  // degrees
  float spin = 0;   // degrees a second
  float flip = 0;
  Color color;
  std::uint32_t randomSeed = 0;  // no two have the same
};

// Throws out many small pictures: coins that burst from a chest, sparkles, the stream of coins to the balance.
//
// Values with two numbers are drawn anew for each particle, between the first and the second. Values over life are
// passed one after another: "sizeOverLife": [0, 1, 1, 0] makes particles grow, stay and shrink.
//
// What is said to a system also goes to those on the objects below it, unless it is told otherwise.
class ParticleSystem final : public Renderer {
 public:
  struct Burst {
    float time = 0;
    int count = 10;
    void Describe(Fields& fields);
  };

  void Describe(Fields& fields) override;

  Ref<Sprite> sprite;
  bool shines = false;  // adds light to what lies behind
  bool playOnEnable = true;

  // How long particles are thrown out, and how many.
  float duration = 1;
  bool loops = false;
  float rateOverTime = 0;      // a second
  float rateOverDistance = 0;  // for each unit that the object moves
  std::vector<Burst> bursts;
  int maxParticles = 1000;

  // Where they begin: somewhere in a circle or a rectangle around the object.
  float radius = 0;
  glm::vec2 area{0};
  // Where they go: to the right at 0 degrees, upwards at 90, and up to half the spread to both sides of it.
  float direction = 90;
  float spread = 360;

  glm::vec2 lifetime{1};
  glm::vec2 speed{100};
  glm::vec2 size{20};
  glm::vec2 angle{0};
  glm::vec2 spin{0};
  glm::vec2 flip{0};  // turns a second about the upright axis, as coins do
  glm::vec2 gravity{0};
  std::vector<Color> startColors{{}};  // one, or two between which each has its own
  std::vector<float> sizeOverLife;
  std::vector<Color> colorOverLife;
  // The object in whose space they fly; when there is none, they go along with their own.
  Ref<SceneObject> space;

  void Play(bool withChildren = true);
  void Pause(bool withChildren = true);
  // What flies either finishes its life or vanishes.
  enum class StopMode { Emitting, EmittingAndClear };
  void Stop(bool withChildren = true, StopMode mode = StopMode::Emitting);
  void Clear(bool withChildren = true);
  // Throws out that many at once, whether it plays or not.
  void Emit(int count);

  // From Play until nothing flies any more.
  bool IsPlaying() const { return !isPaused && (isEmitting || !particles.empty()); }
  bool IsStopped() const { return !isEmitting && particles.empty(); }
  bool IsEmitting() const { return isEmitting && !isPaused; }
  bool IsAlive(bool withChildren = true) const;
  // How much of the duration is over, in seconds.
  float Time() const { return time; }

  // Those in flight. Code may change them.
  std::vector<Particle>& Particles() { return particles; }

  void Draw(Brush& brush) const override;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void Animate() override;

 private:
  template <class Code>
  void ForAll(bool withChildren, Code code);
  void Advance(float seconds);
  void EmitFor(float seconds);
  void Move(float seconds);
  Particle MakeParticle() const;

  std::vector<Particle> particles;
  bool isEmitting = false;
  bool isPaused = false;
  float time = 0;
  float due = 0;             // particles that are owed, in parts of one
  glm::vec3 lastPosition{};  // in the world
};

}  // namespace Engine

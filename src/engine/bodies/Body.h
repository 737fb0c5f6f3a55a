#pragma once

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <optional>

#include "engine/objects/Event.h"
#include "engine/scenes/Component.h"

namespace Engine {

// Makes its object fall, roll and knock against others: a coin, a die, the pointer of a wheel and the pegs that it
// ticks on. Bodies move in the fixed steps, right after FixedUpdate, and take their objects along. In between, the
// objects are seen on the way that the last step has taken.
//
// Code may steer a body at any time: it moves the object, or writes the fields. Lengths are in units, turns in radians.
class Body final : public Component {
 public:
  enum class Shape { Box, Capsule, Sphere, Hull };

  // What a body swings on.
  struct Hinge {
    void Describe(Fields& fields);

    glm::vec3 axis{0};  // none, no hinge
    glm::vec3 point{0};
    Ref<Body> on;  // when there is none, it hangs in the air
    // How far it swings clockwise (below 0) and counterclockwise from where it hung at first, in degrees.
    bool isLimited = false;
    glm::vec2 limits{0};
  };

  void Describe(Fields& fields) override;

  // Lies around the object's origin. A capsule stands upright; the hull is that of the object's mesh, whatever the
  // size.
  Shape shape = Shape::Box;
  glm::vec3 size{100};
  // What has no mass stays where its object is put, and others give way to it: a floor, the pegs on a turning wheel.
  float mass = 1;
  // For a while the body is treated as if it had no mass.
  bool isHeld = false;
  // Others fall through what is not solid.
  bool isSolid = true;
  bool canTurn = true;

  glm::vec3 gravity{0, -981, 0};
  // How much of its speed and spin the air takes.
  float drag = 0;
  float spinDrag = 0.05f;
  // Where two bodies touch, their values are multiplied.
  float friction = 0.7f;
  float bounce = 0;

  Hinge hinge;

  // By the second.
  glm::vec3 velocity{0};
  glm::vec3 spin{0};

  // Act during the next step.
  void Push(glm::vec3 force);
  void Twist(glm::vec3 torque);

  // The body begins to touch that other one.
  Event<Body&> Touched;

  // The first point of a solid body on the way from one point of the world to another.
  static std::optional<glm::vec3> Hit(glm::vec3 from, glm::vec3 to);

  static constexpr float step = 1 / 50.0f;  // of the fixed steps, in seconds
  static void MoveAll(float seconds);
  // Puts the objects on their way through the last step: 0 is its beginning, 1 its end.
  static void ShowAll(float share);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct Twin;

  bool Moves() const { return mass > 0 && !isHeld; }
  void Prepare();
  void Hang();
  void TakeObjectAlong();
  bool IsMovedByOthers() const;
  void PutObject(float share);

  std::shared_ptr<Twin> twin;  // Bullet's side of the body, while it is switched on
};

}  // namespace Engine

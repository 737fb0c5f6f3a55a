#include "Body.h"

#include <btBulletDynamicsCommon.h>

#include <algorithm>
#include <cmath>
#include <tuple>
#include <utility>
#include <vector>

#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/SceneObject.h"

namespace Engine {

static const Registered<Body> registeredBody;

// Bullet is at its best with things from five centimetres to ten metres. A power of two converts there and back without
// rounding.
static constexpr float unitsPerMetre = 16;

static btVector3 ToBullet(glm::vec3 v) { return {v.x, v.y, v.z}; }
static glm::vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }

struct Body::Twin {
  btRigidBody rigid{0, nullptr, nullptr};
  std::unique_ptr<btCollisionShape> shape;
  std::unique_ptr<btHingeConstraint> joint;
  // Where a hinge in the air is, seen from the parent: it moves with the scene.
  glm::vec3 jointPoint{0};
  glm::quat jointRotation{};
  std::tuple<Shape, glm::vec3, glm::vec3, bool, float, bool> madeOf;
  // Where the object was put last.
  glm::vec3 position{NAN};
  glm::quat rotation{};
  btTransform before;  // the last step
  bool isUnderWay = false;
};

namespace {

// Where bodies meet. It begins with the first and ends with the last, so that the same scene always takes the same
// course.
struct Space {
  // Room for as many as usually touch. By default it would be 4 MB, which take longer than a frame to set up.
  static btDefaultCollisionConstructionInfo Small() {
    btDefaultCollisionConstructionInfo info;
    info.m_defaultMaxPersistentManifoldPoolSize = info.m_defaultMaxCollisionAlgorithmPoolSize = 64;
    return info;
  }

  btDefaultCollisionConfiguration configuration{Small()};
  btCollisionDispatcher dispatcher{&configuration};
  btDbvtBroadphase pairs;
  btSequentialImpulseConstraintSolver solver;
  btDiscreteDynamicsWorld world{&dispatcher, &pairs, &solver, &configuration};
  std::vector<Ref<Body>> bodies;
  std::vector<std::pair<Ref<Body>, Ref<Body>>> touches;  // that have begun in this step
};
std::unique_ptr<Space> space;

void NoteTouch(btPersistentManifold* const& contact) {
  const auto first = static_cast<Body*>(contact->getBody0()->getUserPointer());
  const auto second = static_cast<Body*>(contact->getBody1()->getUserPointer());
  if (first->isSolid && second->isSolid) space->touches.emplace_back(first, second);
}

glm::vec3 WorldScale(const SceneObject& object) {
  return object.Parent() ? WorldScale(*object.Parent()) * object.localScale : object.localScale;
}

std::unique_ptr<btCollisionShape> MakeShape(const Body& body, glm::vec3 scale) {
  const glm::vec3 size = glm::abs(body.size * scale);  // it may stand as in a mirror
  switch (body.shape) {
    case Body::Shape::Box:
      return std::make_unique<btBoxShape>(ToBullet(size / 2.0f));
    case Body::Shape::Capsule:
      return std::make_unique<btCapsuleShape>(size.x / 2, std::max(size.y - size.x, 0.0f));
    case Body::Shape::Sphere:
      return std::make_unique<btSphereShape>(size.x / 2);
    case Body::Shape::Hull:
      break;
  }
  auto hull = std::make_unique<btConvexHullShape>();
  if (const auto mesh = body.Get<MeshRenderer>()) {
    for (const glm::vec3 vertex : mesh->vertices) hull->addPoint(ToBullet(vertex * scale), false);
    hull->recalcLocalAabb();
  }
  return hull;
}

// Whatever lay on a body that has changed or gone has to move again.
void WakeAll() {
  for (int i = 0; i < space->world.getNumCollisionObjects(); ++i) space->world.getCollisionObjectArray()[i]->activate();
}

}  // namespace

void Body::Hinge::Describe(Fields& fields) { fields(NAMED(axis, point, on, isLimited, limits)); }

void Body::Describe(Fields& fields) {
  fields(NAMED(shape, size, mass, isHeld, isSolid, canTurn, gravity, drag, spinDrag, friction, bounce, hinge, velocity,
               spin));
}

void Body::Push(glm::vec3 force) {
  if (!twin) return;
  twin->rigid.applyCentralForce(ToBullet(force / unitsPerMetre));
  twin->rigid.activate();
}

void Body::Twist(glm::vec3 torque) {
  if (!twin) return;
  twin->rigid.applyTorque(ToBullet(torque / (unitsPerMetre * unitsPerMetre)));
  twin->rigid.activate();
}

void Body::OnEnabled() {
  if (!space) {
    space = std::make_unique<Space>();
    gContactStartedCallback = NoteTouch;
  }
  space->bodies.push_back(this);
  twin = std::make_shared<Twin>();
  twin->rigid.setUserPointer(this);
  twin->rigid.setSleepingThresholds(0.5f, 0.5f);
}

void Body::OnDisabled() {
  for (const Ref<Body>& each : space->bodies) {
    auto& joint = each->twin->joint;
    if (!joint || (&joint->getRigidBodyA() != &twin->rigid && &joint->getRigidBodyB() != &twin->rigid)) continue;
    space->world.removeConstraint(joint.get());
    joint.reset();
  }
  space->world.removeRigidBody(&twin->rigid);
  WakeAll();
  twin.reset();
  std::erase(space->bodies, Ref<Body>(this));
  if (space->bodies.empty()) space.reset();
}

std::optional<glm::vec3> Body::Hit(glm::vec3 from, glm::vec3 to) {
  if (!space) return {};
  const btVector3 start = ToBullet(from / unitsPerMetre), end = ToBullet(to / unitsPerMetre);
  btCollisionWorld::ClosestRayResultCallback ray(start, end);
  space->world.rayTest(start, end, ray);
  return ray.hasHit() ? std::optional(FromBullet(ray.m_hitPointWorld) * unitsPerMetre) : std::nullopt;
}

void Body::MoveAll(float seconds) {
  if (!space) return;
  for (const Ref<Body>& body : space->bodies) body->Prepare();
  for (const Ref<Body>& body : space->bodies) body->Hang();
  space->world.stepSimulation(seconds, 2, seconds / 2);  // in one go, a heap of coins would shiver
  for (const Ref<Body>& body : space->bodies) body->TakeObjectAlong();
  for (const auto& [first, second] : std::exchange(space->touches, {})) {
    first->Touched(*second);
    second->Touched(*first);
  }
}

// Tells Bullet what code or a clip has changed since the last step.
void Body::Prepare() {
  btRigidBody& rigid = twin->rigid;
  if (!Running()) return rigid.forceActivationState(DISABLE_SIMULATION);  // its scene stands still
  if (rigid.getActivationState() == DISABLE_SIMULATION) {
    rigid.forceActivationState(twin->joint ? DISABLE_DEACTIVATION : ACTIVE_TAG);
  }
  if (IsMovedByOthers()) {
    const glm::vec3 position = twin->position = Owner().WorldPosition();
    const glm::quat rotation = twin->rotation = Owner().WorldRotation();
    rigid.setCenterOfMassTransform(
        btTransform(btQuaternion(rotation.x, rotation.y, rotation.z, rotation.w), ToBullet(position / unitsPerMetre)));
    rigid.activate(true);
  }
  twin->before = rigid.getWorldTransform();

  const glm::vec3 scale = WorldScale(Owner()) / unitsPerMetre;
  if (const auto parts = std::tuple(shape, size, scale, isSolid, mass, isHeld); parts != twin->madeOf) {
    twin->madeOf = parts;
    space->world.removeRigidBody(&rigid);
    twin->shape = MakeShape(*this, scale);
    btVector3 inertia(0, 0, 0);
    if (Moves()) twin->shape->calculateLocalInertia(mass, inertia);
    rigid.setCollisionShape(twin->shape.get());
    rigid.setMassProps(Moves() ? mass : 0, inertia);
    rigid.setCollisionFlags((Moves() ? 0 : btCollisionObject::CF_KINEMATIC_OBJECT) |
                            (isSolid ? 0 : btCollisionObject::CF_NO_CONTACT_RESPONSE));
    space->world.addRigidBody(&rigid);
    WakeAll();
  }
  rigid.setFriction(friction);
  rigid.setRestitution(bounce);
  if (!Moves()) return;

  const btVector3 newVelocity = ToBullet(velocity / unitsPerMetre), newSpin = ToBullet(spin);
  if (newVelocity != rigid.getLinearVelocity() || newSpin != rigid.getAngularVelocity()) {
    rigid.setLinearVelocity(newVelocity);
    rigid.setAngularVelocity(newSpin);
    rigid.activate();
  }
  rigid.setGravity(ToBullet(gravity / unitsPerMetre));
  rigid.setDamping(1 - std::exp(-drag), 1 - std::exp(-spinDrag));
  rigid.setAngularFactor(canTurn ? 1.0f : 0.0f);
}

void Body::Hang() {
  if (!Running() || hinge.axis == glm::vec3(0) || (hinge.on && !hinge.on->twin)) return;
  auto& joint = twin->joint;
  // Bullet's hinges turn about the z axis of a frame that both bodies share.
  const btTransform frame(shortestArcQuat(btVector3(0, 0, 1), ToBullet(glm::normalize(hinge.axis))),
                          ToBullet(hinge.point * WorldScale(Owner()) / unitsPerMetre));
  const SceneObject* const parent = Owner().Parent();
  if (!joint) {
    btRigidBody& other = hinge.on ? hinge.on->twin->rigid : btTypedConstraint::getFixedBody();
    const btTransform otherFrame = other.getWorldTransform().inverse() * twin->rigid.getWorldTransform() * frame;
    joint = std::make_unique<btHingeConstraint>(twin->rigid, other, frame, otherFrame);
    space->world.addConstraint(joint.get(), true);
    twin->rigid.setActivationState(DISABLE_DEACTIVATION);  // it would fall asleep hanging askew
    if (parent) {
      const btQuaternion rotation = otherFrame.getRotation();
      twin->jointPoint = parent->ToLocal(FromBullet(otherFrame.getOrigin()) * unitsPerMetre);
      twin->jointRotation =
          glm::inverse(parent->WorldRotation()) * glm::quat(rotation.w(), rotation.x(), rotation.y(), rotation.z());
    }
  } else if (parent && !hinge.on) {
    const glm::quat rotation = parent->WorldRotation() * twin->jointRotation;
    joint->setFrames(frame, btTransform(btQuaternion(rotation.x, rotation.y, rotation.z, rotation.w),
                                        ToBullet(parent->ToWorld(twin->jointPoint) / unitsPerMetre)));
  }
  const glm::vec2 range = hinge.isLimited ? glm::radians(hinge.limits) : glm::vec2(1, -1);
  joint->setLimit(range.x, range.y, 0.9f, 0.3f, 0);
}

void Body::TakeObjectAlong() {
  const btRigidBody& rigid = twin->rigid;
  twin->isUnderWay = Moves() && rigid.isActive();
  if (!Moves()) return;
  velocity = FromBullet(rigid.getLinearVelocity()) * unitsPerMetre;
  spin = FromBullet(rigid.getAngularVelocity());
  if (twin->isUnderWay) PutObject(1);
}

void Body::ShowAll(float share) {
  if (!space) return;
  std::vector<Body*> shown;
  for (const Ref<Body>& body : space->bodies) {
    if (body->twin->isUnderWay && !body->IsMovedByOthers()) shown.push_back(body.Get());
  }
  for (Body* body : shown) body->PutObject(share);
}

bool Body::IsMovedByOthers() const {
  return Owner().WorldPosition() != twin->position || Owner().WorldRotation() != twin->rotation;
}

void Body::PutObject(float share) {
  const btTransform& after = twin->rigid.getWorldTransform();
  btVector3 position = after.getOrigin();
  btQuaternion rotation = after.getRotation();
  if (share < 1) {
    position = twin->before.getOrigin().lerp(position, share);
    rotation = twin->before.getRotation().slerp(rotation, share);
  }
  Owner().SetWorldPosition(FromBullet(position) * unitsPerMetre);
  Owner().SetWorldRotation({rotation.w(), rotation.x(), rotation.y(), rotation.z()});
  twin->position = Owner().WorldPosition();
  twin->rotation = Owner().WorldRotation();
}

}  // namespace Engine

#pragma once

#include "engine/Engine.h"

namespace Vorq::Cabinet {
class SpinButton;
}

namespace Games::Shared::UnitTesting {

// Somebody in a hurry who plays the open game by himself.
class ITestInputHelper {
 public:
  virtual ~ITestInputHelper() = default;

  virtual bool Enabled() const = 0;
  virtual void SetEnabled(bool enabled) = 0;
  // Looks at what there is in the game. What comes later he does not see.
  virtual void Initialize() = 0;
  // One frame of it.
  virtual void SimulateInput() = 0;
  // Objects that he is not to touch, by their names.
  virtual void IgnoreColliders(const std::vector<std::string>& names) = 0;
};

// Takes what the game offers. Where it offers nothing he presses whatever can be pressed in it, and SPIN twice a
// second. He keeps his hands off the casino around the game, where he would buy coins or sign out.
class TestInputHelper : public Object, public virtual ITestInputHelper {
 public:
  bool Enabled() const override { return enabled; }
  void SetEnabled(bool value) override { enabled = value; }
  void Initialize() override;
  void SimulateInput() override;
  void IgnoreColliders(const std::vector<std::string>& names) override;

 protected:
  virtual bool IsValidCollider(const Component& collider) const;
  virtual void ExecuteRandomGameCollider();
  void FindColliders();
  std::vector<Ref<Component>> ActiveColliders() const;

 private:
  Ref<Vorq::Cabinet::SpinButton> spinButton;
  std::vector<Ref<Component>> colliders;  // all that can be pressed, if it is switched on
  std::vector<SceneObject*> gameScenes;   // while they are looked through
  std::vector<std::string> ignoredColliders;
  float spinTimer = 0;
  bool colliderHitLastFrame = false;
  bool enabled = false;
};

// The same for a scene, which says what he is not to touch there.
class TestInputHelperComponent final : public Component, public virtual ITestInputHelper {
 public:
  void Describe(Fields& fields) override { fields(NAMED(ignoredColliders)); }

  bool Enabled() const override { return testInputHelper->Enabled(); }
  void SetEnabled(bool value) override { testInputHelper->SetEnabled(value); }
  void Initialize() override;
  void SimulateInput() override { testInputHelper->SimulateInput(); }
  void IgnoreColliders(const std::vector<std::string>& names) override { testInputHelper->IgnoreColliders(names); }

 private:
  std::vector<std::string> ignoredColliders;
  Owned<TestInputHelper> testInputHelper = Make<TestInputHelper>();
};

}  // namespace Games::Shared::UnitTesting

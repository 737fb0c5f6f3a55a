#pragma once

#include "ITransitionScene.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// What a transition scene shows on the way from one scene of the game to another.
class ITransitionElement {
 public:
  virtual ~ITransitionElement() = default;

  virtual std::string FromScene() const = 0;
  virtual std::string ToScene() const = 0;
  virtual SceneSwapTime FromSceneSwapTime() const = 0;
  virtual SceneSwapTime ToSceneSwapTime() const = 0;
  virtual std::vector<Ref<SceneObject>> Content() const = 0;  // moves into the panel that covers the screen

  virtual void Preload() = 0;
  virtual void Cleanup() = 0;
  // Tells once when the scenes may be swapped, and then once that it is over.
  virtual void Perform(const Event<>& sceneSwapReady, const Event<>& transitionComplete) = 0;
};

class TransitionElementBase : public Component, public virtual ITransitionElement {
 public:
  void Describe(Fields& fields) override;

  std::string FromScene() const override { return fromScene; }
  std::string ToScene() const override { return toScene; }
  SceneSwapTime FromSceneSwapTime() const override { return fromSceneSwapTime; }
  SceneSwapTime ToSceneSwapTime() const override { return toSceneSwapTime; }
  std::vector<Ref<SceneObject>> Content() const override { return content; }

  void Preload() override;
  void Cleanup() override;
  void Perform(const Event<>& sceneSwapReady, const Event<>& transitionComplete) override;

  std::string fromScene, toScene;
  SceneSwapTime fromSceneSwapTime = SceneSwapTime::MidTransition;
  SceneSwapTime toSceneSwapTime = SceneSwapTime::MidTransition;
  std::vector<Ref<SceneObject>> content;
  std::vector<Ref<AudioClip>> audioToPreLoad;

 protected:
  virtual void Perform() = 0;
  void InvokeSceneSwapReady() { sceneSwapHandler.Take()(); }
  void InvokeTransitionComplete() { transitionCompleteHandler.Take()(); }

 private:
  Event<> sceneSwapHandler, transitionCompleteHandler;
  std::vector<int> loadedClips;
};

// One flow, during which the scenes are swapped.
class SingleFlowTransitionElement : public TransitionElementBase {
 public:
  using TransitionElementBase::Perform;
  void Describe(Fields& fields) override;

  DelayObject transitionDelay;
  float timeBeforeSceneSwap = 0;  // in seconds; the end of the flow when that comes first

 protected:
  void Perform() override;

 private:
  void TransitionDelayFinished(IDelayElement&);
  Routine SwapScenes();

  bool sceneSwapOccured = false;
};

// One flow until the scenes are swapped, and one after that.
class MultiFlowTransitionElement : public TransitionElementBase {
 public:
  using TransitionElementBase::Perform;
  void Describe(Fields& fields) override;

  DelayObject preSceneSwapDelay, postSceneSwapDelay;

 protected:
  void Perform() override;

 private:
  void PreSceneSwapDelayFinished(IDelayElement&);
  void PostSceneSwapDelayFinished(IDelayElement&) { InvokeTransitionComplete(); }
};

}  // namespace Games::Shared

#pragma once

#include "engine/Engine.h"

// Clips that move nothing. Those of the animator "View" last a second and call what the clips of every view call; those
// of a reel last half a second.
inline const Bundle& TestClips() {
  static const Bundle clips("test_clips",
                            {{"View.animator.json", R"({ "parameters": [ { "name": "Direction", "value": 1 } ],
                                "states": [ { "name": "Idle" },
                                            { "name": "Show", "clip": "ViewShow", "speedParameter": "Direction" },
                                            { "name": "Hide", "clip": "ViewHide", "speedParameter": "Direction" } ] })"},
                             {"ViewShow.clip.json", R"({ "events": [ [1, "AnimationComplete"] ] })"},
                             {"ViewHide.clip.json", R"({ "events": [ [1, "AnimationComplete"] ] })"},
                             {"ReelWind.clip.json", R"({ "length": 0.5 })"},
                             {"ReelBounce.clip.json", R"({ "length": 0.5 })"}});
  return clips;
}

// Gives an object the animator of a view, which shows and hides it in that many seconds.
inline Animator& AddViewAnimator(SceneObject& object, float seconds) {
  auto& animator = object.Add<Animator>();
  animator.SetController(TestClips().Get<AnimatorController>("View"));
  animator.speed = 1 / seconds;
  return animator;
}

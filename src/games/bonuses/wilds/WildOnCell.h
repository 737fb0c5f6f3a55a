#pragma once

#include "engine/Engine.h"

namespace Games::Shared {

// A wild that lies over one cell of the reels. It lands with a clip and rests as that ends, moves in its wins, where it
// may have a frame, and is dim while it belongs to another bet than the player has chosen.
class WildOnCell : public Component {
 public:
  // Something of it that comes forward with the frame.
  struct OverlaySubObjectDepth {
    Ref<SceneObject> subObject;
    float defaultZ = 0;
    void Describe(Fields& fields) { fields(NAMED(subObject, defaultZ)); }
    void SetDepth(float shift) const {
      if (subObject) subObject->localPosition.z = defaultZ + shift;
    }
  };

  void Describe(Fields& fields) override;

  // Without its landing it has been there all the time. One that is there stays as it is.
  void Activate(bool playLandAnimations);
  void Deactivate();
  bool IsThere() const { return Owner().Active(); }
  void SetLit(bool lit);

  void PlayWinAnimation();
  virtual void StopWin();
  void ShowWinBox(const Color& color);
  void HideWinBox();

  Ref<ClipPlayer> animationPlayer;
  Ref<Clip> landedClip;
  Ref<Clip> winIntroClip, winLoopClip;  // the second goes on as long as the win is shown
  Ref<SpriteRenderer> winBox;
  Ref<SceneObject> litParent, dimParent;  // one of them is seen
  float boxedOffset = 0;
  std::vector<OverlaySubObjectDepth> shiftObjects;

 private:
  Routine Win();
  void SetDepths(float shift) const;

  bool playingWinAnimation = false;
};

}  // namespace Games::Shared

#pragma once

#include "engine/Engine.h"

namespace Games::CorVandi {

// A donkey that lies over the reels, or a cell of a reel that is wild all over. It wears how many times its wins pay,
// and has a frame in them.
class CRVWildOverlayHolder : public Component {
 public:
  void Describe(Fields& fields) override;

  // Does nothing where there is no such badge.
  void DisplayMultiplier(int multiplierValue, bool dim, bool instant);
  void HideMultiplier(bool instant);
  void DisableAllMultipliers();
  // The badge as it is at rest. A wild that multiplies nothing has none.
  void RestWithMultiplier(int multiplierValue);
  void DimMultiplier(bool dim, bool snap);

  void DisplayWildWinBox(const Color& color, bool displayWithText);
  void HideWildWinBox();

  // Takes what the scene has not set from the objects below, by their names.
  void FindWildObjects();

  Ref<ClipPlayer> winBoxAnimation;
  Ref<SceneObject> winBoxWithTextObject, winBoxWithoutTextObject;
  Ref<ClipPlayer> multiplierAnimation;
  std::vector<Ref<SceneObject>> multiplierObjects;  // their names begin with the number: "2x"
  bool isExpandingWild = false;
  bool doNotChangePosition = false;  // else it leaves the window when it is switched off along with those above it

 protected:
  void OnDisabled() override;

 private:
  Ref<SceneObject> BadgeFor(int multiplierValue) const;
  void HideBadges() const;
  Routine HideWhenSmall();
};

}  // namespace Games::CorVandi

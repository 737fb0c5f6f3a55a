#pragma once

#include "foundation/buttons/AnalyticButton.h"
#include "games/core/data/wins/WinsForwarder.h"
#include "games/core/steps/Step.h"
#include "games/core/wins/legacy/WinCycleController.h"

namespace Games::JorvaneProg {

// The list of all that pays, which hangs beside the reels. The player pulls it up and down, or steps through it with
// two arrows. After a win it rolls to what has won, and that flashes each time the win is shown.
class VerticalPaytableDragComponent : public Shared::Step, public virtual IPointerHandler {
 public:
  static constexpr int PAYTABLE_ITEMS_TO_SCROLL = 3;  // with a press of an arrow

  struct WinAnimation {
    std::string winName;  // "M1.3": the win, and how many symbols it has
    Ref<ClipPlayer> animation;
    void Describe(Fields& fields) {
      fields("WinName", winName);
      fields("Animation", animation);
    }
  };
  // Where lines between the entries stand. Older lists have them, and nobody reads them.
  struct SeparatorLineResetInfo {
    std::vector<glm::vec3> positions;
    void Describe(Fields& fields) { fields("Positions", positions); }
  };

  void Describe(Fields& fields) override;

  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

  // Back to the top.
  virtual void ResetScrollPosition();
  // The last win is over.
  virtual void ResetPayAnimation();

  Ref<Camera> camera;  // through which the list is seen
  Ref<Shared::WinsForwarder> winsForwarder;
  float maxScrollDistance = 825;
  float autoScrollTime = 1;  // in seconds
  std::vector<SeparatorLineResetInfo> separatorLineResetInfos;
  Ref<Clip> winAnimationClip;
  Ref<Clip> progressiveAnimationClip;  // of entries with "prog" in their name
  Ref<Clip> winAnimationOff;
  std::vector<WinAnimation> winsByName;  // from the top
  Ref<Foundation::AnalyticButton> upArrow, downArrow;
  float arrowDisableThreshold = 30;  // so near to its end the list has no arrow there
  float centeredItemYOffset = -45;   // where an entry stands in the middle, seen from the parent
  int itemsUntilCentered = 2;        // entries above the first one that can stand there
  int elementsInWindow = -1;         // how many entries there are; -1: as many as are listed
  Ref<Shared::WinCycleController> winCycleController;

 protected:
  void OnStarted() override;
  void OnDisabled() override { closestIndex = -1; }
  void Perform() override;
  void Rest() override { StopRoutines(); }

  virtual void WinDisplayed(const std::string& text, int alignment);
  virtual void UpArrow_ClickEvent(Foundation::IAnalyticButton&);
  virtual void DownArrow_ClickEvent(Foundation::IAnalyticButton&);
  virtual int FindClosestIndex() const;

  int closestIndex = -1;  // from which the arrows go on; -1 after the list has been pulled

 private:
  void ForwardWinsHandler(const Shared::WinList& wins);
  // That of the greatest win. An unknown one leaves a word in the log.
  Ref<ClipPlayer> WinningEntry() const;
  float Y() const { return Owner().localPosition.y; }
  void Move(float distance);
  void UpdateArrows();
  void StepBy(int entries);
  void ScrollTo(const Ref<ClipPlayer>& entry);
  Routine Scroll(Ref<ClipPlayer> entry);

  glm::vec2 prevMousePosition{};
  std::map<std::string, Ref<ClipPlayer>> winsByNameDictionary;
  Shared::WinList currentWins;
};

// Puts the list back before the next spin.
class JorvaneProgResetPatableScrollDelay : public Shared::Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paytable)); }

  Ref<VerticalPaytableDragComponent> paytable;

 protected:
  void Perform() override;
};

}  // namespace Games::JorvaneProg

#pragma once

#include "ColorsContainer.h"
#include "WinCyclePresentation.h"
#include "games/core/steps/DelayObject.h"

namespace Games::Shared {

// One line across the reels. It is seen while a win on it is shown.
class Payline : public Component {
 public:
  void Describe(Fields& fields) override;

  // False when it is so already.
  virtual bool ShowPayline(Color paylineColor);
  virtual bool HidePayline();
  bool Displaying() const { return displaying; }
  Color CurrentColor() const;

  int paylineNumber = -1;
  Ref<LineRenderer> outline;  // comes and goes with the line, in colours of its own
  // Where it stands while it is shown, as against its place at rest.
  glm::vec3 enableOffset{};
  int enableOrderInLayerOffset = 0;

 protected:
  virtual void SetPaylineColor(Color paylineColor);
  virtual void ChangeDisplay(bool displayStatus);

  bool displaying = false;

 private:
  glm::vec3 initialLocation{};
  int initialOrderInLayer = 0;
  bool isPlaced = false;  // the two above are known
};

// Tells which lines are lit, by their numbers.
class IPaylineEvents {
 public:
  virtual ~IPaylineEvents() = default;

  Event<int> PaylineShown;
  Event<int> PaylineHidden;
};

// The lines of a game, whichever kind they are.
template <class Line>
class PaylineContainerBase : public Component, public virtual IPaylineEvents {
 public:
  // False when it isn't shown.
  virtual bool HidePayline(int paylineNumber) {
    const Ref<Line> line = Find(paylineNumber);
    if (!line || !line->HidePayline()) return false;
    PaylineHidden(paylineNumber);
    return true;
  }

  Event<> AllPaylinesShown;
  Event<> AllPaylinesHidden;

  std::vector<Ref<Line>> paylines;  // in the order of their numbers

 protected:
  // Empty when there is none of that number.
  Ref<Line> Find(int paylineNumber) const {
    const bool exists = paylineNumber >= 0 && paylineNumber < static_cast<int>(paylines.size());
    return exists ? paylines[static_cast<size_t>(paylineNumber)] : nullptr;
  }
  // Whether any of them has changed, which the event then tells.
  template <class Change>
  bool ChangeAll(const Event<>& changed, Change&& change) {
    bool any = false;
    for (int number = 0; number < static_cast<int>(paylines.size()); ++number) any |= change(number);
    if (any) changed();
    return any;
  }
};

// Lights the line of a win.
class PaylineContainer : public PaylineContainerBase<Payline>, public virtual IWinCyclePresentationElement {
 public:
  void Describe(Fields& fields) override { fields(NAMED(paylineColors, paylines)); }

  void Display(const Counted<IWinData>& win, const WinCyclePresentationCallback& complete) override;
  void Stop(const Counted<IWinData>& win) override;

  // False when nothing changes.
  virtual bool ShowPayline(int paylineNumber);
  virtual bool ShowAllPaylines();
  virtual bool HideAllPaylines();

  Ref<ColorsContainer> paylineColors;

 protected:
  virtual Color GetPaylineColor(int winIndex) const;
};

// Does more for some lines than to light them: a lamp beside the reels, a step that is performed.
class PaylineDisplayAction : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<IPaylineEvents> paylineContainer;
  DelayObject paylineShownDelay;
  DelayObject paylineHiddenDelay;
  std::vector<Ref<SceneObject>> associatedObjects;  // switched on with the line of that number

 protected:
  void OnCreated() override;

 private:
  void SwitchObject(int paylineNumber, bool on);
  void PaylineShownHandler(int paylineNumber);
  void PaylineHiddenHandler(int paylineNumber);
};

}  // namespace Games::Shared

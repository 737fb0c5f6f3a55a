#pragma once

#include "games/bonuses/respins/HoldAndRespinOrbSymbol.h"
#include "games/core/steps/DelayObject.h"

namespace Games::SgrBx_15 {

using namespace Shared;

// Aunt Eater's mouth. Her tongue reaches for things on the reels, and what sticks to it comes along. A box is too much
// for her: with a hiccup it flies back to where she has taken it, twice as heavy.
class Mouth : public Component {
 public:
  void Describe(Fields& fields) override {
    fields(NAMED(tongue, parcel, label, eats, hiccups, lands, flightTime, bend));
  }

  // So far on the way from her mouth to that place. With 0 the tongue is in.
  void Reach(const Ref<SceneObject>& place, float part, const Ref<SceneObject>& morsel);

  // "lettering" is what stands on the box as she eats it, "worth" what it holds when it is back.
  Routine Swallow(Ref<HoldAndRespinOrbSymbol> box, std::string lettering, IHoldAndRespinSymbolData worth);
  Routine GiveBack();
  // The box is in its place again, however far she has got with it.
  void Shut();

  std::vector<Ref<LineRenderer>> tongue;  // its edge and itself. They begin in her mouth
  Ref<SceneObject> parcel;                // the box on its way
  Ref<Label> label;                       // what stands on it
  DelayObject eats, hiccups, lands;       // nobody waits for them
  float flightTime = 0.55f, bend = 130;

 private:
  Ref<HoldAndRespinOrbSymbol> swallowed;
  IHoldAndRespinSymbolData worth;
};

}  // namespace Games::SgrBx_15

#pragma once

#include "foundation/texts/TallyMeter.h"
#include "foundation/views/ReversableAnimatedComponent.h"

namespace Vorq::Casino {

// The balance once more, on its own. It lies over popups while coins come in, and stays on the screen where a game has
// the top HUD out of the way.
class GlobalPlayerCoinBalance : public Foundation::ReversableAnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  // With autoHide it goes when it has counted.
  void SetBalance(std::int64_t balance, float duration, bool playSounds, bool autoHide);
  std::int64_t RenderedBalance() const { return tallyMeter ? tallyMeter->RenderedBalance() : 0; }
  bool RollupActive() const { return tallyMeter && tallyMeter->RollupActive(); }
  // In front of the other panels, or among them.
  void SetOverrideSortingValue(bool enable);

  Rect CoinIconBounds() const;  // in the world
  // How far it stands from the edges of the screen in a corner: left and bottom, right and top.
  Rect Padding() const;

  Event<> RollupCompleteEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void BalanceSetHandler();

  Ref<TallyMeter> tallyMeter;
  Ref<RectTransform> coinIcon, flushBarBounds;
  bool hideOnRollupComplete = true;
  bool overrideSorting = true;
};

}  // namespace Vorq::Casino

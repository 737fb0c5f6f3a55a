#pragma once

#include "GiftBoxButtonController.h"
#include "GiftBoxDataForwarder.h"
#include "games/core/media/GameLayerAudioPlayer.h"
#include "integration/cabinet/ICabinetManager.h"

namespace Games::Shared {

// What the screens of a gift-box bonus have in common.
class GiftBoxScreenBase : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(buttonController, giftBoxDataForwarder)); }

  Ref<GiftBoxButtonController> buttonController;
  Ref<GiftBoxDataForwarder> giftBoxDataForwarder;

 protected:
  static auto& Cabinet() { return *Integration::CabinetInterface::ICabinetManager::Instance(); }
  // Puts a win on the meter of the dash: 0 clears it, -1 stands for the offer on the table.
  virtual void SetWinMeter(bool rollup, std::int64_t value);
};

// Music that comes and goes.
class FadingMusic : public GameLayerAudioPlayer {
 public:
  // Ends the music when it has become silent.
  Routine Fade(float duration, float startVolume, float endVolume);
};

}  // namespace Games::Shared

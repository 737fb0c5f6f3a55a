#pragma once

#include "casino/texts/CountdownClock.h"
#include "engine/Engine.h"

namespace Vorq::Casino {

// One place on a sticker card.
class Sticker final : public Component {
 public:
  static constexpr char showCollected[] = "ShowCollectedSticker";                        // some time ago
  static constexpr char showCollectedThisSession[] = "ShowCollectedThisSessionSticker";  // not long ago
  static constexpr char showImmediate[] = "ShowImmediate";                               // there already
  static constexpr char showPending[] = "ShowPendingSticker";                            // it comes now

  void Describe(Fields& fields) override { fields(NAMED(animator)); }

  // After so many seconds. Without delay as soon as it is switched on.
  void PlayAnimation(const std::string& state, float delay);
  std::optional<float> GetAnimationDuration(const std::string& state) const;

 protected:
  void OnEnabled() override;

 private:
  Routine PlayLater(std::string state, float delay);

  Ref<Animator> animator;
  RoutineHandle play;
  std::string animationToPlayOnEnable;
};

// How a sticker card looks, with all its places.
class StickerCardTheme final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(stickers)); }

  // Those that this card doesn't need are not seen.
  void SetPlaces(int count);
  // Nothing happens where the card has no place.
  void Show(int index, const std::string& state, float delay) const;
  std::optional<float> GetAnimationDuration(int index, const std::string& state) const;

 private:
  Sticker* GetSticker(int index) const;

  std::vector<Ref<Sticker>> stickers;
};

// The time that a card has left: in days, and in hours when it becomes short.
class StickerCardCountdown final : public CountdownClock {
 public:
  void Describe(Fields& fields) override;

 protected:
  void RenderClockText(double remaining) override;

 private:
  std::string labelDays;
};

}  // namespace Vorq::Casino

#pragma once

#include "ProgressiveMeterBase.h"

namespace Integration::ProgressiveInterface {

// A jackpot on an odometer. Its wheels turn as fast as the jackpot grows, and take each other along from 9 to 0. Those
// that would turn too fast to be read only whirl.
//
// What the wheels show is never more than the jackpot holds, and less by one coin at most, apart from those that whirl.
// It goes backwards only when the jackpot does.
class RollingMeter : public ProgressiveMeterBase {
 public:
  static constexpr float FASTEST_SPIN_SPEED = 17;     // of wheels that whirl, in numerals a second
  static constexpr float MAX_GROWTH_PER_SECOND = 10;  // of a wheel that can be read
  static constexpr size_t DIGITS_BETWEEN_SEPARATOR = 3;

  void Describe(Fields& fields) override;

  void SetMeter(std::int64_t resetAmount) override;
  void ChangeMeter(std::int64_t currentAmount, float growthPerSecond, std::int64_t knownFinalAmount) override;

  // The row is never wider than its place. Meters that stand together agree on the scale of the widest.
  virtual void AdjustGroupScaling(float groupScale);
  float Scale() const { return currentScale; }
  Event<RollingMeter&, float> ScalingAdjusted;  // what this one needs, up to 1

  void LateUpdate() override;

 protected:
  struct Wheel {
    int numeral = 0;
    float turned = 0;  // on the way to the next one, from 0 to below 1
  };

  void OnEnabled() override;

  // Numbers in short are shown in other ways.
  virtual void ReadWheels();
  virtual bool HasSeparatorAfter(size_t wheel) const;

  // Whether everything is there that it is drawn with.
  virtual bool CanShow() = 0;
  virtual float Room() const = 0;
  virtual float WheelWidth() const = 0;
  virtual float SeparatorWidth() const = 0;
  virtual float SuffixWidth() const { return 0; }
  // The wheels have their places in the row, from its middle; or they have turned.
  virtual void PlaceWheels() = 0;
  virtual void ShowWheels() = 0;

  std::vector<Wheel> wheels;           // from the left
  std::vector<float> wheelPlaces;      // their left edges
  std::vector<float> separatorPlaces;  // those of the separators
  float suffixPlace = 0;
  float currentScale = 1;
  size_t arrangedWheels = 0;  // for so many the places were made; 0 makes them anew

  bool useCommaSeparation = false;
  float horizontalPositionOffset = 1;  // stretches all distances in the row
  std::int64_t amount = 0;

 private:
  size_t FirstReadable() const;
  void Arrange();
  void Place();

  float arrangedRoom = 0;  // the screen may turn
  double shown = 0;        // follows the amount
  float growthPerSecond = 0;
  double whirled = 0;  // how far the wheels have whirled
  bool isTurning = false;
};

}  // namespace Integration::ProgressiveInterface

#pragma once

#include "MaterialTools.h"
#include "QVXAudioPlayer.h"
#include "games/bonuses/wheels/WheelRing.h"

namespace Games::SharedBonuses::QVX {

enum class SegmentBrightness { FullyDim, MidDim, Normal, OverBright };

// The light in a piece of glass: its own colour, that of what it mirrors, and that of its sparkle, which are objects
// below it called "Reflection" and "Specular".
class QVXSegmentBrightnessAdjuster : public Component {
 public:
  void Describe(Fields& fields) override;

  void SetBrightness(SegmentBrightness level);
  // From its own colours at 0 to the brightest at 1.
  virtual void InterpolateSegmentOverBright(float brightnessRatio);
  virtual void BlinkSegmentThreeTimes(int numberOfBlinks, float singleBlinkDuration);

  float dimmedColorBrightness = 0.5f, dimmedReflectionBrightness = 0.5f, dimmedSpecularBrightness = 0.5f;
  float midDimColorBrightness = 0.5f, midDimReflectionBrightness = 0.5f, midDimSpecularBrightness = 0.5f;
  float overBrightColorBrightness = 0.5f, overBrightReflectionBrightness = 0.5f, overBrightSpecularBrightness = 0.5f;

 protected:
  void OnCreated() override;
  void OnDestroyed() override { VorqSharedMaterialManager::CleanMaterialInstances(Owner()); }

 private:
  struct Shine {
    Ref<Material> material;
    Color initial, dim, midDim, overBright;
  };

  void Add(SceneObject* object, float dimmed, float midDimmed, float overBright);
  Routine Blink(int numberOfBlinks, float singleBlinkDuration);

  std::vector<Shine> shines;
};

// One of the twelve pieces of a ring, with its value on it.
class QVXWheelSegment : public WheelSegment, public virtual IQVXAudioUser {
 public:
  void Describe(Fields& fields) override { fields(NAMED(segmentGeometry, segmentValue)); }

  void DisplayGeometry(bool enable) override;
  void DisplayValue(const std::string& value, bool enable, bool displayInstantly, std::int64_t numericValue) override;
  void SetBrightness(SegmentBrightness level);
  void InterpolateSegmentOverBright(float brightnessRatio) { dimmer->InterpolateSegmentOverBright(brightnessRatio); }
  void BlinkSegmentThreeTimes(int numberOfBlinks, float singleBlinkDuration) {
    dimmer->BlinkSegmentThreeTimes(numberOfBlinks, singleBlinkDuration);
  }
  void SetSegmentValueActive(bool valueActive) { segmentValue->Owner().SetActive(valueActive); }
  // Whether it clicks: once each time that it comes to the pointer.
  virtual bool PlayWheelDingSound(float pointerProximity, float proximityThreshold);

  std::int64_t NumericValue = 0;

  Ref<SceneObject> segmentGeometry;
  Ref<Label> segmentValue;

 protected:
  void OnCreated() override;

 private:
  void TintValue(SegmentBrightness level);

  Ref<QVXSegmentBrightnessAdjuster> dimmer;
  Ref<MaterialRotator> segmentValueMaterialRotator;
  bool dingSoundPlayed = false;
};

}  // namespace Games::SharedBonuses::QVX

/*
 * Shows one piece of glass, with its light and its value, and decides when it clicks. The
 * brightness adjuster saves the first colour of each material and works out the others from it
 * once. Later changes are set from these saved colours and not from the current one, so they do
 * not add up. The segment hands a level to the adjuster and gives the text a material to match.
 */
#include "QVXWheelSegment.h"

namespace Games::SharedBonuses::QVX {

static const Registered<QVXSegmentBrightnessAdjuster> registeredQVXSegmentBrightnessAdjuster;
static const Registered<QVXWheelSegment> registeredQVXWheelSegment;

// The light

void QVXSegmentBrightnessAdjuster::Describe(Fields& fields) {
  fields(NAMED(dimmedColorBrightness, dimmedReflectionBrightness, dimmedSpecularBrightness, midDimColorBrightness,
               midDimReflectionBrightness, midDimSpecularBrightness, overBrightColorBrightness,
               overBrightReflectionBrightness, overBrightSpecularBrightness));
}

void QVXSegmentBrightnessAdjuster::OnCreated() {
  // The piece's own material is required and is added before the check, so that a child's material
  // cannot stand in for it. The two children may be absent.
  Add(&Owner(), dimmedColorBrightness, midDimColorBrightness, overBrightColorBrightness);
  if (shines.empty()) {
    throw std::logic_error(Owner().name +
                           ": QVXSegmentBrightnessAdjuster requires that the segment material have a color property.");
  }
  Add(Owner().Child("Reflection"), dimmedReflectionBrightness, midDimReflectionBrightness,
      overBrightReflectionBrightness);
  Add(Owner().Child("Specular"), dimmedSpecularBrightness, midDimSpecularBrightness, overBrightSpecularBrightness);
}

void QVXSegmentBrightnessAdjuster::Add(SceneObject* object, float dimmed, float midDimmed, float overBright) {
  const Ref<Material> material = object ? VorqSharedMaterialManager::CreateMaterialInstance(*object) : nullptr;
  if (!material) return;
  const Color initial = material->color;
  // The share scales all four channels, alpha included: 0.5 halves each. The bright colour is not
  // scaled but mixed from the initial one towards a default Color.
  const auto darker = [&](float share) { return initial * Color{share, share, share, share}; };
  shines.push_back({material, initial, darker(dimmed), darker(midDimmed), Color::Mix(initial, {}, overBright)});
}

void QVXSegmentBrightnessAdjuster::SetBrightness(SegmentBrightness level) {
  for (const Shine& each : shines) {
    // The order must be that of SegmentBrightness, whose value is the index.
    const Color colors[] = {each.dim, each.midDim, each.initial, each.overBright};
    if (each.material) each.material->color = colors[static_cast<size_t>(level)];
  }
}

void QVXSegmentBrightnessAdjuster::InterpolateSegmentOverBright(float brightnessRatio) {
  for (const Shine& each : shines) {
    if (each.material)
      each.material->color = Color::Mix(each.initial, each.overBright, std::clamp(brightnessRatio, 0.0f, 1.0f));
  }
}

void QVXSegmentBrightnessAdjuster::BlinkSegmentThreeTimes(int numberOfBlinks, float singleBlinkDuration) {
  StartRoutine(Blink(numberOfBlinks, singleBlinkDuration));
}

Routine QVXSegmentBrightnessAdjuster::Blink(int numberOfBlinks, float singleBlinkDuration) {
  for (int blink = 0; blink < numberOfBlinks; ++blink) {
    for (float elapsed = 0; elapsed <= singleBlinkDuration; elapsed += Clock::FrameTime()) {
      // The light rises and falls evenly. In a blink of 1 second it is 0.5 at 0.25, 1 at 0.5 and
      // 0.5 again at 0.75. In one of 2 seconds the clamp holds it at 1 from 0.5 to 1.5.
      InterpolateSegmentOverBright(2 * std::min(elapsed, singleBlinkDuration - elapsed));
      co_await EndOfFrame();
    }
  }
  // The last frame seldom falls just on the end of a blink, so the first colours are put back
  // exactly.
  SetBrightness(SegmentBrightness::Normal);
}

// The segment

void QVXWheelSegment::OnCreated() {
  dimmer = segmentGeometry->Get<QVXSegmentBrightnessAdjuster>();
  if (!dimmer) {
    throw std::logic_error("In QVX, " + segmentGeometry->name +
                           " requires a QVXSegmentBrightnessAdjuster to function properly.");
  }
  segmentValueMaterialRotator = segmentValue->Get<MaterialRotator>();
  if (!segmentValueMaterialRotator) {
    throw std::logic_error("In QVX, " + segmentValue->Owner().name +
                           " requires a MaterialRotator to function properly.");
  }
}

void QVXWheelSegment::DisplayGeometry(bool enable) {
  segmentGeometry->SetActive(enable);
  // Showing or hiding the glass clears the value in both cases, and DisplayValue must bring it
  // back.
  SetSegmentValueActive(false);
  NumericValue = 0;
}

void QVXWheelSegment::DisplayValue(const std::string& value, bool enable, bool displayInstantly,
                                   std::int64_t numericValue) {
  SetSegmentValueActive(enable);
  // The number is stored even when the value is hidden, while the text then stays as it was.
  NumericValue = numericValue;
  if (!enable) return;
  // The text must be set before the tint, which looks for an 'x' in it.
  segmentValue->text = value;
  TintValue(SegmentBrightness::Normal);
  if (!displayInstantly) PlayAudio(AudioType::WheelReveal);
}

void QVXWheelSegment::SetBrightness(SegmentBrightness level) {
  dimmer->SetBrightness(level);
  TintValue(level);
}

// The names of the materials say what they are for. Values that multiply have their own.
void QVXWheelSegment::TintValue(SegmentBrightness level) {
  const bool multiplies = segmentValue->text.find('x') != std::string::npos;
  // "x5" at FullyDim asks for "_Mult_Dim_MAX", and "25" at MidDim for "_Dim_MID". "25" at Normal
  // leaves nothing, which means the default material. OverBright is treated like Normal.
  const std::string part = std::string(multiplies ? "_Mult" : "") + (level == SegmentBrightness::FullyDim ? "_Dim_MAX"
                                                                     : level == SegmentBrightness::MidDim ? "_Dim_MID"
                                                                                                          : "");
  if (part.empty()) return segmentValueMaterialRotator->DefaultMaterial();
  if (segmentValueMaterialRotator->SetMaterialUsingPartialName(part, true)) return;
  throw std::logic_error("Could not find a material \"" + part + "\" for " + segmentValue->Owner().name + ".");
}

bool QVXWheelSegment::PlayWheelDingSound(float pointerProximity, float proximityThreshold) {
  const bool isNear = pointerProximity > proximityThreshold;
  // It clicks on coming near and not while it stays. With a threshold of 0.7, nearness of 0.5,
  // 0.8, 0.9, 0.2 and 0.8 clicks at the second and the fifth.
  return !std::exchange(dingSoundPlayed, isNear) && isNear;
}

}  // namespace Games::SharedBonuses::QVX

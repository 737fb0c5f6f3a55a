#pragma once

#include "DigitObjectTemplate.h"
#include "RollingMeter.h"
#include "foundation/formats/NumberAbbreviationUtility.h"

namespace Integration::ProgressiveInterface {

// An odometer whose wheels carry texts, so that it can have any font. It can also stand still and show a large number
// in short: 12.3 Million. It has no wheels before it is told an amount.
class OdoRollupMeter : public RollingMeter {
 public:
  void Describe(Fields& fields) override;

  void ChangeMeter(std::int64_t currentAmount, float growthPerSecond, std::int64_t knownFinalAmount) override {
    isTold = true;
    RollingMeter::ChangeMeter(currentAmount, growthPerSecond, knownFinalAmount);
  }

 protected:
  void OnCreated() override;
  void ReadWheels() override;
  bool HasSeparatorAfter(size_t wheel) const override;
  bool CanShow() override {
    return isTold && root && root->Rect() && digitObjectTemplate && digitObjectTemplate->Ready();
  }
  float Room() const override { return root->Rect()->Size().x; }
  float WheelWidth() const override { return digitObjectTemplate->DigitWidth(); }
  float SeparatorWidth() const override { return digitObjectTemplate->WidthOf(Separator()); }
  float SuffixWidth() const override;
  void PlaceWheels() override;
  void ShowWheels() override;

 private:
  const char* Separator() const { return usingAbbreviation ? "." : ","; }

  Ref<SceneObject> root;                         // the place of the row
  Ref<DigitObjectTemplate> digitObjectTemplate;  // the one beside the meter, when there is none
  std::int64_t digitsToAbbreviate = 7;
  bool usingAbbreviation = false;
  Ref<Label> abbreviatedText;  // for the word behind the number
  glm::vec3 abbreviationScale{1};

  std::vector<Ref<OdoTextController>> digitTextObjects;
  std::vector<Ref<Label>> separatorObjects;
  size_t pointAfter = 0;  // so many wheels, in a number in short
  bool isTold = false;
};

}  // namespace Integration::ProgressiveInterface

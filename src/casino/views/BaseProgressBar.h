#pragma once

#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino {

// A bar that fills up to a share, with a text on it where there is one: the way to the next level.
class BaseProgressBar : public Component {
 public:
  void Describe(Fields& fields) override;

  virtual void SetProgressBar(float percent);  // from 0 to 1
  // Moves there in that time. The bar may begin anew when it would have to go back, as after a level-up.
  virtual void SetProgressBar(float percent, float duration, bool resetMeterOnDecrease);

  virtual void SetProgressText(const std::string& text);
  virtual void SetProgressText(const std::string& placeholder, const std::string& value, bool initialize);

 protected:
  void OnDisabled() override;

 private:
  Routine Fill(float from, float to, float duration);

  Ref<Image> progressBar;
  Ref<PlaceholderText> progressText;
  RoutineHandle filling;
  std::optional<float> target;
};

}  // namespace Vorq::Casino

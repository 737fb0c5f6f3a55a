#pragma once

#include "foundation/buttons/AnalyticButton.h"

namespace Vorq::Casino {

// A button that leads out of the app, to a page.
class UrlButton final : public Foundation::AnalyticButton {
 public:
  void Describe(Fields& fields) override;
  void SetUrl(const std::string& value) { url = value; }

 protected:
  void OnInputClick() override;

 private:
  std::string url;
};

}  // namespace Vorq::Casino

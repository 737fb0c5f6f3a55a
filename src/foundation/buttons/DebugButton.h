#pragma once

#include "AnalyticButton.h"
#include "engine/text/Label.h"

namespace Foundation {

// A button of a menu that the server makes up. It knows which entry it stands for.
class DebugButton final : public AnalyticButton {
 public:
  void Describe(Fields& fields) override;

  void SetData(const std::string& label, const std::string& newId, const std::string& newType = "");
  const std::string& Id() const { return id; }
  const std::string& Type() const { return type; }

 private:
  Ref<Label> buttonLabel;
  std::string id, type;
};

}  // namespace Foundation

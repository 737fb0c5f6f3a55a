#pragma once

#include "engine/Engine.h"
#include "foundation/buttons/DebugButton.h"
#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino::Debug {

using Foundation::DebugButton;
using Foundation::IAnalyticButton;

// Starts and stops the log of a tester's session, and shows its id.
class DebugSessionLog final : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(logButton, sessionId)); }

  void UpdateView();
  void LogButtonOnClickEvent(IAnalyticButton&);

 protected:
  void OnCreated() override;

 private:
  Ref<DebugButton> logButton;
  Ref<PlaceholderText> sessionId;
};

}  // namespace Vorq::Casino::Debug

#pragma once

#include "GenericDialog.h"
#include "casino/texts/CountdownClock.h"

namespace Vorq::Casino {

// Tells players who have shut themselves out how long that lasts.
class SelfExclusionDialog final : public GenericDialog {
 public:
  void Describe(Fields& fields) override;

  // By the server's clock, in milliseconds. The dialog goes when the time has come; below 1 it never does.
  void SetExclusionExpiration(std::int64_t expiration);
  void ShowDeleteAccountButton(bool show) {
    if (deleteAccountButton) deleteAccountButton->SetActive(show);
  }

  Event<> DeleteAccountEvent;

 protected:
  void OnCreated() override;

 private:
  void DeleteAccountClickHandler(Foundation::IAnalyticButton&) { DeleteAccountEvent(); }

  Ref<Foundation::AnalyticButton> deleteAccountButton;
  Ref<CountdownClock> exclusionDuration;
  Ref<SceneObject> foreverText;
};

}  // namespace Vorq::Casino

#include "SelfExclusionDialog.h"

namespace Vorq::Casino {

static const Registered<SelfExclusionDialog> registeredSelfExclusionDialog;

void SelfExclusionDialog::Describe(Fields& fields) {
  GenericDialog::Describe(fields);
  fields(NAMED(deleteAccountButton, exclusionDuration, foreverText));
}

void SelfExclusionDialog::OnCreated() {
  if (deleteAccountButton) deleteAccountButton->ClickEvent.Add(this, &SelfExclusionDialog::DeleteAccountClickHandler);
  GenericDialog::OnCreated();
}

void SelfExclusionDialog::SetExclusionExpiration(std::int64_t expiration) {
  const bool isForever = expiration < 1;
  if (foreverText) foreverText->SetActive(isForever);
  if (!exclusionDuration) return;
  exclusionDuration->Owner().SetActive(!isForever);
  if (isForever) return;
  CountDown(exclusionDuration, expiration);
  exclusionDuration->TimeExpiredEvent.AddUnique(this, &SelfExclusionDialog::Hide);
}

}  // namespace Vorq::Casino

#pragma once

#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino {

// The small number on a button: so many gifts wait, so many cards are new.
class NotificationCount : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(countText)); }

  // Up to the threshold there is nothing to tell.
  virtual void SetCount(int count, int threshold = 0);
  int Count() const { return count; }

  void Show() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }

 private:
  Ref<Foundation::TextFieldWrapper> countText;
  int count = 0;
};

}  // namespace Vorq::Casino

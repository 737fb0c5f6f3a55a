#pragma once

#include "ToastBase.h"
#include "foundation/texts/TextFieldWrapper.h"

namespace Vorq::Casino {

// The player has reached the next level, and this is what it brings.
class LevelUpToast : public ToastBase {
 public:
  void Describe(Fields& fields) override;
  void SetDataModel(const ToastData& toastData) override;

 protected:
  void ComponentShowing() override;

 private:
  Ref<Foundation::TextFieldWrapper> betIncreaseText, coinAmountText, levelText, vipXPText;
  std::string initialBetIncreaseString, initialCoinAmountString, initialLevelString, initialVipXPString;
  Ref<SceneObject> betIncreaseContainer, highLimitContainer, coinContainer;
};

}  // namespace Vorq::Casino

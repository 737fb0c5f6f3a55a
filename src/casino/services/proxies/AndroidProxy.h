#pragma once

#include "IAndroidProxy.h"
#include "engine/Engine.h"
#include "platform/services/ReviewPrompt.h"

namespace Vorq::Casino {

class AndroidProxy : public Object, public virtual IAndroidProxy {
 public:
  void ShowInAppReviews() override {
    prompt->Show([] {});
  }

 private:
  const std::unique_ptr<Platform::ReviewPrompt> prompt = Platform::ReviewPrompt::Make();
};

}  // namespace Vorq::Casino

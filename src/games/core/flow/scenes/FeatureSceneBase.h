#pragma once

#include "SceneBase.h"
#include "games/core/flow/features/IFeature.h"

namespace Games::Shared {

// A scene that is itself a feature.
class FeatureSceneBase : public SceneBase, public virtual IFeature {
 public:
  void Describe(Fields& fields) override {
    SceneBase::Describe(fields);
    fields(NAMED(featureName));
  }

  std::string FeatureName() const override { return featureName; }
  bool HasControl() const override { return hasControl; }

  std::string featureName;

 protected:
  virtual void InvokeFeatureComplete() { onFeatureComplete(featureName); }

  bool hasControl = false;
};

}  // namespace Games::Shared

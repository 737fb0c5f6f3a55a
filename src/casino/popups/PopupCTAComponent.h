#pragma once

#include "PopupComponent.h"
#include "casino/events/IEventData.h"

namespace Vorq::Casino {

// A popup with a button that does what the popup is about: collect, buy, play now, try again.
class PopupCTAComponent : public PopupComponent {
 public:
  void Describe(Fields& fields) override;

  virtual void SetData(const Counted<IEventData>&) {}
  // Fills one of the texts that the content names.
  void SetText(const std::string& id, const std::string& value);

  Event<PopupCTAComponent&> CTAClickEvent;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void CTAClickHandler(Foundation::IAnalyticButton& button);
  virtual void DispatchCTAClickEvent() { CTAClickEvent(*this); }

  Ref<Foundation::AnalyticButton> CTAButton;

 private:
  std::vector<std::string> textKeys;
  std::vector<Ref<Label>> textValues;  // in the order of their keys
};

}  // namespace Vorq::Casino

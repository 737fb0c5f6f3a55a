/*
 * Two steps that hold a string and the components it goes to. The string is either described as
 * data or handed over through SetParameter, which only stores it, so it has to arrive before the
 * step writes it out.
 */
#pragma once

#include "games/core/media/ParameterizedTextArea.h"
#include "games/core/steps/IParameterizedDelayElement.h"
#include "games/core/steps/TimedStep.h"

namespace Games::Shared {

class DelayedSetText : public Step, public virtual IParameterizedDelayElement<std::string> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(newTextValue, textComponents)); }
  void SetParameter(std::string value) override { newTextValue = value; }

  std::string newTextValue;
  std::vector<Ref<Label>> textComponents;

 protected:
  void Perform() override;
};

// Fills a value into texts such as "WIN {0}!".
class DelayedSetParameterizedText final : public Step, public virtual IParameterizedDelayElement<std::string> {
 public:
  void Describe(Fields& fields) override { fields(NAMED(newTextValue, textComponents)); }
  void SetParameter(std::string value) override { newTextValue = value; }

  std::string newTextValue;
  std::vector<Ref<ParameterizedTextArea>> textComponents;

 protected:
  // Nothing is written here; the value reaches the areas in Rest.
  void Perform() override { Finish(); }
  void Rest() override;
};

}  // namespace Games::Shared

#pragma once

#include "engine/Engine.h"

namespace Integration {

// Testers may say how the next spin ends. Nobody else has this.
class IOutcomeChooser {
 public:
  virtual ~IOutcomeChooser() = default;

  // The player has pressed SPIN. Gives one of the codes that the machine's info lists; none when the server may draw.
  virtual std::optional<int> ChooseOutcome() = 0;
  // Whether something is chosen for the next spin.
  virtual bool HasChosen() const = 0;
  // The next spin ends so, whatever has been chosen for it.
  virtual void PlayNext(int cheatIndex) = 0;

  static inline Ref<IOutcomeChooser> instance;
};

}  // namespace Integration

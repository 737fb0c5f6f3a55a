#pragma once

#include "PaylineContainer.h"
#include "WinBoxContainer.h"
#include "games/core/data/reels/PaylinesForwarder.h"

namespace Games::Shared {

// Lines that nobody has to draw: they run from box to box as the server describes them.
class DrawnPaylines : public PaylineContainer {
 public:
  void Describe(Fields& fields) override;

  Ref<IPaylinesForwarder> paylinesForwarder;
  Ref<WinBoxContainer> winBoxes;
  Ref<Payline> line;  // which all are copies of

 protected:
  void OnCreated() override;
  // The points begin and end at the edges of the reels.
  virtual void Draw(Payline& payline, const std::vector<glm::vec2>& points) const;

 private:
  void PaylinesChangedHandler(const PaylinePatterns& patterns);
};

}  // namespace Games::Shared

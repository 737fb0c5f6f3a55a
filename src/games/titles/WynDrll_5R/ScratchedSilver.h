#pragma once

#include "ScratchCardDataForwarder.h"
#include "engine/input/Collider2D.h"
#include "games/bonuses/picks/buttons/IPickButton.h"
#include "games/core/media/AudioHolder.h"

namespace Games::WynDrll_5R {

// The silver on a spot of a scratch card. A finger that rubs it leaves traces and soon has it off; a tap has it off at
// once. Players are faster than the animals: what they scratch meanwhile is kept, and comes out when its turn has come.
class ScratchedSilver : public Component {
 public:
  void Describe(Fields& fields) override;

  Ref<ScratchCardDataForwarder> dataForwarder;
  Ref<IPickButtonContainer> spots;  // all of the card
  Ref<Image> cover;
  std::vector<Ref<Image>> traces;
  Ref<AudioHolder> sound;
  float toughness = 200;  // for how long a way a finger has to rub it

 protected:
  void Update() override;

 private:
  void Renew();
  void FollowFinger();
  void Rub(glm::vec2 from, glm::vec2 to);

  std::optional<glm::vec2> lastPoint;  // where the finger rubs
  glm::vec2 lastTrace{};
  size_t traceCount = 0;
  float rubbed = 0;
  bool isPressed = false;  // the touch has begun here
  bool isOff = false;
};

}  // namespace Games::WynDrll_5R

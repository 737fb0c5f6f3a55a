#pragma once

#include "casino/lobby/SlotItem.h"

namespace Vorq::Casino {

// A game in the list of a tournament. It looks as in the lobby, and takes taps itself.
class GameListThumbnail final : public SlotItem {
 public:
  void Describe(Fields& fields) override;
  void ResetState() override;
  // An advert opens the game for good. The lobby's records know it, too.
  void Unlock();

  // The player has tapped on a game that is not locked.
  Event<const CarouselSlotItemData&> ClickEvent;

 protected:
  void OnRectChanged() override { FitMarks(); }
  void OnPointerClick(const PointerEvent&) override;

 private:
  void FitMarks();

  glm::vec2 nativeThumbnailSize{};  // for which its marks are drawn
};

}  // namespace Vorq::Casino

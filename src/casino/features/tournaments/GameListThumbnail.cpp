#include "GameListThumbnail.h"

namespace Vorq::Casino {

static const Registered<GameListThumbnail> registeredGameListThumbnail;

void GameListThumbnail::Describe(Fields& fields) {
  SlotItem::Describe(fields);
  fields(NAMED(nativeThumbnailSize));
}

void GameListThumbnail::ResetState() {
  SlotItem::ResetState();
  FitMarks();  // there may be a new one
}

void GameListThumbnail::FitMarks() {
  if (nativeThumbnailSize.x > 0) ScaleMarks(Owner().EnsureRect().Size().x / nativeThumbnailSize.x);
}

void GameListThumbnail::Unlock() {
  const auto game = CarouselItemData().As<CarouselSlotItemData>();
  if (!game || game->State != game->StateLocked) return;
  game->State = game->StatePlayable;
  ShowUnlocking();
}

void GameListThumbnail::OnPointerClick(const PointerEvent&) {
  const auto game = CarouselItemData().As<CarouselSlotItemData>();
  if (!game || !CarouselItem::ReactsToPointer() || !OnItemClick()) return;
  if (game->State != game->StateLocked) ClickEvent(*game);
}

}  // namespace Vorq::Casino

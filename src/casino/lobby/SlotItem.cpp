#include "SlotItem.h"

#include "CarouselTiles.h"
#include "foundation/views/AnimatorSynchronizer.h"

namespace Vorq::Casino {

static const Registered<SlotItem> registeredSlotItem;
static const Registered<SlotItemCollection> registeredSlotItemCollection;

static constexpr char BorderAnimationId[] = "CarouselSlotItemBorder";
static constexpr char BorderAnimation[] = "Carousel_Frame_Global";

static void Show(const Ref<SceneObject>& object, bool shown) {
  if (object) object->SetActive(shown);
}

void SlotItem::Describe(Fields& fields) {
  LockableItem::Describe(fields);
  fields("FeaturedGameBorderPrefab, LastPlayedBorderPrefab", featuredGameBorder.prefab, lastPlayedBorder.prefab);
  fields("NewGameBorderPrefab, OpenToAllBorderPrefab", newGameBorder.prefab, openToAllBorder.prefab);
  fields("DownloadStateIcon, LoadingAnimation", downloadStateIcon, loadingAnimation);
  fields("EarlyAccessIcon, NewGameIcon, OpenToAllIcon", earlyAccessIcon, newGameIcon, openToAllIcon);
}

bool SlotItem::ReactsToPointer() const {
  const auto game = Game();
  return LockableItem::ReactsToPointer() && game && game->State == CarouselSlotItemData::StatePlayable;
}

void SlotItem::ResetState() {
  LockableItem::ResetState();
  const auto game = Game();
  if (!game) return;
  Show(loadingAnimation, false);
  Show(downloadStateIcon, game->State == CarouselSlotItemData::StatePlayable && !game->Downloaded);
  ShowSash();
  ShowBorder();
}

void SlotItem::ShowSash() {
  const auto game = Game();
  const std::string& sash = game->PromoSashType;
  const bool isOpen = game->State != CarouselSlotItemData::StateUnderMaintenance;
  const bool isForAll = isOpen && sash == CarouselSlotItemData::SashOpenToAll;
  Show(earlyAccessIcon, isOpen && (sash == CarouselSlotItemData::SashEarlyAccess ||
                                   sash == CarouselSlotItemData::SashEarlyAccessLocked));
  Show(newGameIcon, isForAll && game->NewGame);
  Show(openToAllIcon, isForAll && !game->NewGame);
}

SlotItem::Part* SlotItem::BorderOf(const CarouselSlotItemData& game) {
  const std::string& sash = game.PromoSashType;
  if (game.State == CarouselSlotItemData::StateUnderMaintenance) return nullptr;
  if (game.LastPlayed) return &lastPlayedBorder;
  if (sash == CarouselSlotItemData::SashFeaturedGame) return &featuredGameBorder;
  if (sash == CarouselSlotItemData::SashEarlyAccess || sash == CarouselSlotItemData::SashEarlyAccessLocked)
    return &newGameBorder;
  if (sash == CarouselSlotItemData::SashOpenToAll) return game.NewGame ? &newGameBorder : &openToAllBorder;
  return nullptr;
}

// All borders of the lobby pulse in step.
void SlotItem::ShowBorder() {
  const auto game = Game();
  Part* const chosen = BorderOf(*game);
  for (Part* const border : {&featuredGameBorder, &lastPlayedBorder, &newGameBorder, &openToAllBorder}) {
    border->Show(Owner(), border == chosen);
  }
  const auto animator = chosen && chosen->object ? chosen->object->Get<Animator>() : nullptr;
  if (!animator || !game->PlayPulseAnimation) return;
  auto& synchronizer = Utils::AnimatorSynchronizer::Instance();
  synchronizer.RegisterAnimator(BorderAnimationId, chosen->prefab, BorderAnimation);
  animator->Play(BorderAnimation, synchronizer.GetSynchronizedPlaybackTime(BorderAnimationId));
}

void SlotItem::ShowLoadingAnimation() {
  Show(downloadStateIcon, false);
  Show(loadingAnimation, true);
}

void SlotItem::FinalizeLoadingAnimation() {
  if (const auto game = Game()) game->Downloaded = true;
  Show(loadingAnimation, false);
  Show(downloadStateIcon, false);
}

void SlotItemCollection::Describe(Fields& fields) {
  CarouselItem::Describe(fields);
  fields("Containers", containers);
}

// A game without a tile takes no place.
void SlotItemCollection::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  CarouselItem::SetDataModel(dataModel);
  const auto collection = dataModel.As<CarouselSlotCollectionItemData>();
  if (!collection) return;
  size_t place = 0;
  for (const auto& game : collection->SlotItems) {
    if (place == containers.size()) break;
    if (CreateCarouselItem(game, *containers[place], "_Inset")) ++place;
  }
}

void SlotItemCollection::Activate() {
  CarouselItem::Activate();
  for (SlotItem* const game : Owner().AllBelow<SlotItem>(true)) game->Activate();
}

void SlotItemCollection::Deactivate() {
  CarouselItem::Deactivate();
  for (SlotItem* const game : Owner().AllBelow<SlotItem>(true)) game->Deactivate();
}

}  // namespace Vorq::Casino

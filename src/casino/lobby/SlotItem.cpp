/*
 * Draws a game's tile from its record, and hosts tiles that hold several games. ResetState is the
 * centre: once the base class has done its part, it sets the icons, the sash, one border and the
 * advert icon from the record. Between resets, ShowAdvert also runs by itself when the
 * availability of adverts changes, and the loading methods touch just their own two icons.
 * SlotItemCollection spreads a collection's games over its containers and passes activation on to
 * them.
 */
#include "SlotItem.h"

#include "CarouselTiles.h"
#include "ICarouselController.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IIntegratedAdsModel.h"
#include "casino/services/proxies/IIntegratedAdsProxy.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/Switch.h"
#include "foundation/views/AnimatorSynchronizer.h"

namespace Vorq::Casino {

static const Registered<SlotItem> registeredSlotItem;
static const Registered<SlotItemCollection> registeredSlotItemCollection;

static constexpr char BorderAnimationId[] = "CarouselSlotItemBorder";

void SlotItem::Describe(Fields& fields) {
  LockableItem::Describe(fields);
  fields("FeaturedGameBorderPrefab, LastPlayedBorderPrefab", featuredGameBorder.prefab, lastPlayedBorder.prefab);
  fields("NewGameBorderPrefab, OpenToAllBorderPrefab", newGameBorder.prefab, openToAllBorder.prefab);
  fields("WatchAdIconPrefab, SpecialAccessBorderPrefab", watchAdIcon.prefab, specialAccessBorder.prefab);
  fields("DownloadStateIcon, LoadingAnimation", downloadStateIcon, loadingAnimation);
  fields("EarlyAccessIcon, NewGameIcon, OpenToAllIcon", earlyAccessIcon, newGameIcon, openToAllIcon);
  fields.Formerly("featuredGameBorderPrefab", featuredGameBorder.prefab);
  fields.Formerly("lastPlayedBorderPrefab", lastPlayedBorder.prefab);
  fields.Formerly("newGameBorderPrefab", newGameBorder.prefab);
  fields.Formerly("openToAllBorderPrefab", openToAllBorder.prefab);
}

bool SlotItem::ReactsToPointer() const {
  const auto game = Game();
  return LockableItem::ReactsToPointer() && game && game->State == CarouselSlotItemData::StatePlayable;
}

// Without a game's record nothing after the base call runs. ShowSash and ShowBorder rely on that
// and use the record unchecked.
void SlotItem::ResetState() {
  LockableItem::ResetState();
  const auto game = Game();
  if (!game) return;
  Switch(loadingAnimation, false);
  // Marks a game that could be played but still has to be loaded. A locked one shows no such icon,
  // whatever Downloaded says.
  Switch(downloadStateIcon, game->State == CarouselSlotItemData::StatePlayable && !game->Downloaded);
  ShowSash();
  ShowBorder();
  ShowAdvert();
}

// Games that an advert has opened

// Until when it is, by the server's clock. In another room the same game may be open anyway.
static std::optional<std::int64_t> OpenByAdvertUntil(const CarouselSlotItemData& game) {
  const auto adverts = ICasinoModel::Instance()->IntegratedAdsModel();
  // All four must hold. With an UnlockLevel of 20, a player at level 12 may get an end, but one at
  // level 20 gets none, since the level alone opens the game.
  const bool isIt = adverts && game.OpenByAdvert &&
                    game.UnlockLevel > ICasinoModel::Instance()->PlayerModel()->Level() &&
                    adverts->ActiveGameUnlockId() == game.Id;
  const auto end = isIt ? adverts->GameUnlockExpirationTime() : std::nullopt;
  // An empty optional compares as less than any number, so this one test turns away both a missing
  // end and one that has passed.
  return end > ICasinoModel::Instance()->ServerTime() ? end : std::nullopt;
}

void WatchAdIcon::FindParts() {
  button = Owner().GetBelow<Foundation::AnalyticButton>(true);
  timer = Owner().Child("Content_Timer");
}

void WatchAdIcon::Offer() {
  button->SetActive(true);
  Switch(timer, false);
}

void WatchAdIcon::CountDown(std::int64_t end) {
  button->SetActive(false);
  if (!timer) return;
  timer->SetActive(true);
  Casino::CountDown(timer->GetBelow<CountdownClock>(true), end);
}

void SlotItem::OnEnabled() {
  LockableItem::OnEnabled();
  if (const auto adverts = IIntegratedAdsProxy::Instance())
    adverts->AdAvailabilityChanged.AddUnique(this, &SlotItem::ShowAdvert);
}

void SlotItem::OnDisabled() {
  LockableItem::OnDisabled();
  if (const auto adverts = IIntegratedAdsProxy::Instance())
    adverts->AdAvailabilityChanged.Remove(this, &SlotItem::ShowAdvert);
}

void SlotItem::ShowAdvert() {
  const auto game = Game();
  if (!game) return;
  const auto end = OpenByAdvertUntil(*game);
  const bool isLocked = game->State == CarouselSlotItemData::StateLocked;
  const bool isOffered = isLocked && IIntegratedAdsProxy::Offers(AdvertType());
  watchAdIcon.Show(LockPlace(), isOffered || end);
  if (!watchAdIcon.object) return;
  const Ref<WatchAdIcon> icon = &watchAdIcon.object->Ensure<WatchAdIcon>();
  icon->FindParts();
  if (!icon->button) return;
  icon->Owner().SetSiblingIndex(static_cast<int>(LockPlace().Children().size()) - 1);  // the lock may have come later
  icon->button->ClickEvent.AddUnique(this, &SlotItem::WatchAdHandler);
  if (isOffered) icon->Offer();
  // If both hold, the countdown comes last and wins: it hides the button that Offer has just
  // shown.
  if (end) icon->CountDown(*end);
}

void SlotItem::WatchAdHandler(Foundation::IAnalyticButton&) {
  ICarouselController::Instance()->CarouselItemWatchAdEvent(Id(), AdvertType());
}

// What is special about the game

void SlotItem::ShowSash() {
  const auto game = Game();
  const std::string& sash = game->PromoSashType;
  const bool isOpen = game->State != CarouselSlotItemData::StateUnderMaintenance;
  // SashOpenToAll leads to one of two marks: NewGame picks newGameIcon, otherwise it is
  // openToAllIcon. Under maintenance all three icons go off.
  const bool isForAll = isOpen && sash == CarouselSlotItemData::SashOpenToAll;
  Switch(earlyAccessIcon, isOpen && (sash == CarouselSlotItemData::SashEarlyAccess ||
                                     sash == CarouselSlotItemData::SashEarlyAccessLocked));
  Switch(newGameIcon, isForAll && game->NewGame);
  Switch(openToAllIcon, isForAll && !game->NewGame);
}

// The first match wins, so the order is the ranking. A featured game that was also played last
// gets lastPlayedBorder, and an opening by advert outranks both. Maintenance is tested before them
// and leaves the tile without a border.
SlotItem::Part* SlotItem::BorderOf(const CarouselSlotItemData& game) {
  const std::string& sash = game.PromoSashType;
  if (game.State == CarouselSlotItemData::StateUnderMaintenance) return nullptr;
  if (OpenByAdvertUntil(game)) return &specialAccessBorder;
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
  // Goes through all five, not just the chosen one, because the border of an earlier reset has to
  // vanish. With no choice, all are turned off.
  for (Part* const border :
       {&featuredGameBorder, &lastPlayedBorder, &newGameBorder, &openToAllBorder, &specialAccessBorder}) {
    border->Show(Owner(), border == chosen);
  }
  if (!chosen || !chosen->object) return;
  // In front of the game's picture, and behind its marks, which the glow would wash out.
  const SceneObject* marks = newGameIcon.Get();
  while (marks && marks->Parent() != &Owner()) marks = marks->Parent();
  // Sibling indices compare only under one parent, hence the climb from the icon to the tile's
  // direct child. A border at 5 with the marks at 3 moves to 3; one that is lower already stays.
  if (marks && chosen->object->SiblingIndex() > marks->SiblingIndex())
    chosen->object->SetSiblingIndex(marks->SiblingIndex());
  const auto animator = chosen->object->Get<Animator>();
  if (!animator || !game->PlayPulseAnimation) return;
  auto& synchronizer = Utils::AnimatorSynchronizer::Instance();
  std::string state = chosen == &lastPlayedBorder ? "Carousel_Frame_LastPlayed" : "Carousel_Frame_Global";
  if (!animator->HasState(state)) state += "_TIcon";  // around the games of a tournament
  synchronizer.RegisterAnimator(BorderAnimationId, chosen->prefab, state);
  // One id for all borders gives them a common time. Play starts from that time, so a border that
  // appears late joins the pulse of the others.
  animator->Play(state, synchronizer.GetSynchronizedPlaybackTime(BorderAnimationId));
}

void SlotItem::ShowLoadingAnimation() { Switch(loadingAnimation, true); }

void SlotItem::FinalizeLoadingAnimation() {
  // Written into the record, so that the next ResetState does not bring the download icon back.
  if (const auto game = Game()) game->Downloaded = true;
  Switch(loadingAnimation, false);
  Switch(downloadStateIcon, false);
}

void SlotItemCollection::Describe(Fields& fields) {
  CarouselItem::Describe(fields);
  fields("Containers", containers);
}

// A game without a tile takes no place, nor does what is no game.
void SlotItemCollection::SetDataModel(const Counted<Casino::CarouselItemData>& dataModel) {
  CarouselItem::SetDataModel(dataModel);
  const auto collection = dataModel.As<CarouselSlotCollectionItemData>();
  if (!collection) return;
  // Counts filled containers, not games. If the second of three games gets no tile, the third goes
  // into container 1.
  size_t place = 0;
  for (const auto& game : collection->SlotItems) {
    if (place == containers.size()) break;
    if (game->Type != CarouselItemType::Slot && game->Type != CarouselItemType::ComingSoon) continue;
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

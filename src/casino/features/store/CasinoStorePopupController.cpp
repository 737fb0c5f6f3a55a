/*
 * Keeps the open store in step with the casino models and turns what the player does there into
 * purchases and further popups. Init ties the popup to the events of the store, the queue, the
 * promotions and the sticker card; after that the handlers do the work. OpenSection makes a
 * section on its first visit, keeps it in the map and shows it alone. Refill gives a section its
 * present data, and sales and promotions that begin or end reach the shelves by the same way.
 * Diamonds and stickers are set again once the popups over the store have run out.
 */
#include "CasinoStorePopupController.h"

#include "StoreKeeper.h"
#include "base/commands/offers/BigWinner.h"
#include "base/commands/offers/Stickers.h"
#include "base/commands/play/Cards.h"
#include "base/commands/play/Pets.h"
#include "base/commands/rewards/Presents.h"
#include "base/commands/rewards/Vip.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/features/diamonds/DiamondEvents.h"
#include "casino/model/features/IBingoModel.h"
#include "casino/model/features/ICardCollectModel.h"
#include "integration/ICasinoAssetBundleManager.h"
#include "platform/Log.h"

namespace Vorq::Casino {

using enum CasinoStoreSection;

static const PopupControllerFor<CasinoStorePopupController> store(PopupLayerComponentType::CasinoStore);

static Ref<ICasinoStoreModel> Store() { return ICasinoModel::Instance()->CasinoStoreModel(); }

// Types of events that are presented over the store. Those that this class puts into the queue
// itself, such as the sticker card and the progress of the big winner bonus, are named here too,
// so a new one of that kind needs its entry.
std::vector<std::string> CasinoStorePopupController::EventsProcessedAsChildPopups() const {
  using namespace ServerCommands;
  return {"TriggerCardCollectPopup",
          "TriggerPromoBigWinnerBonusProgress",
          CardCollectPendingAlbumReward,
          CardCollectPendingSetReward,
          CardCollectPromoActivatedEvent,
          TriggerAwardSequencePresentationEvent,
          TriggerCardCollectExpirationPopup,
          TriggerDiamondCrashout,
          TriggerPetResourceAllocationPopup,
          TriggerPetSaleAwardPopup,
          TriggerPromoBigWinnerBonusActivatedPopup,
          TriggerPromoBigWinnerBonusInfoPopup,
          TriggerPromoSaleInfoPopup,
          TriggerSalePopup,
          TriggerStickerCardPopup,
          TriggerPetUnlockedPopup,
          VIPLevelUp};
}

void CasinoStorePopupController::Init(Ref<IPopupLayerComponent> popupComponent, bool isRootLevelPopup,
                                      Counted<IEventData> event) {
  PurchasePopupComponentController::Init(popupComponent, isRootLevelPopup, event);
  popup = popupComponent.As<CasinoStorePopup>();
  // Nothing below runs for a popup of another kind, so no handler is attached that would work on
  // an empty popup.
  if (!popup) return LogIncompatibleComponentError();
  const auto casino = ICasinoModel::Instance();
  // Comes before a section opens, because Refill hands the popup's number of active buttons on to
  // the section, which picks its background by it.
  ShowTabs();
  casino->BingoModel()->BingoLockedStateChanged.Add(this, &CasinoStorePopupController::ShowTabs);
  // The state that comes with the event is dropped, as ShowTabs reads both features afresh from
  // their models.
  casino->PetModel()->PetLockedStateChangedEvent.Add({this, [this](bool) { ShowTabs(); }});
  // Stands before the popup's own events are subscribed to, so that a selection raised while this
  // first section opens does not come back through CasinoStoreSectionSelectedHandler.
  OpenWishedSection();
  popup->CasinoStoreSectionSelectedEvent.Add(this, &CasinoStorePopupController::CasinoStoreSectionSelectedHandler);
  popup->ComponentShownEvent.Add(this, &CasinoStorePopupController::CasinoStorePopupComponentShownHandler);

  Store()->CasinoStoreSaleEndedEvent.Add(this, &CasinoStorePopupController::CasinoStoreSaleEndedHandler);
  Store()->DataUpdateEvent.Add(this, &CasinoStorePopupController::StoreModelUpdateHandler);
  casino->EventQueueModel()->DataUpdateEvent.Add(this, &CasinoStorePopupController::EventQueueModelUpdateHandler);
  casino->CardCollectModel()->ActivePromotionStateChangedEvent.Add(
      this, &CasinoStorePopupController::PromoCardCollectStateChangedHandler);
  IAnimationOverlayController::Instance()->StreamAnimationStartedEvent.Add(
      this, &CasinoStorePopupController::StreamAnimationStartedHandler);
  casino->StickerCardModel()->StickerCardExpiredEvent.Add(this, &CasinoStorePopupController::StickerCardExpiredHandler);
}

void CasinoStorePopupController::OpenWishedSection() {
  // Section, page and pet come from the event that opened the popup. Without such an event nothing
  // opens here and currentStoreSection stays empty, which StoreModelUpdateHandler takes as a sign
  // to try again.
  const auto wish = EventData().As<TriggerCasinoStorePopupEvent>();
  if (wish) OpenSection(wish->CasinoStoreSection, wish->CasinoStorePage, wish->PetId);
}

// A level that comes with a purchase may open more.
void CasinoStorePopupController::ShowTabs() {
  const auto bingo = ICasinoModel::Instance()->BingoModel();
  const auto pets = ICasinoModel::Instance()->PetModel();
  ShowTab(BingoStore, WidgetType::Bingo, bingo->Unlocked(), bingo->UnlockLevel());
  // Pets may come without an unlock level; the tab is then given 0.
  ShowTab(PetStore, WidgetType::Pet, pets->Unlocked(), pets->UnlockLevel().value_or(0));
}

// A section belongs to a feature that the server offers as a button, in the lobby or beside the games.
void CasinoStorePopupController::ShowTab(CasinoStoreSection section, WidgetType widget, bool unlocked,
                                         int unlockLevel) {
  const auto widgets = ICasinoModel::Instance()->WidgetModel();
  std::optional<WidgetData> offered;
  for (const auto& buttons : {widgets->FooterWidgetButtons(), widgets->WidgetPanelMenuButtons()}) {
    const auto found = std::ranges::find(buttons, widget, &WidgetData::Type);
    // The first button found counts, unless the second list has one under maintenance. If the
    // footer offers Bingo as usual and the panel offers it under maintenance, the panel's entry is
    // kept and the tab is marked.
    if (found != buttons.end() && (!offered || found->IsUnderMaintenance)) offered = *found;
  }
  // Being locked and not being offered are told apart: a player of a high enough level may still
  // find no button in either list.
  popup->SetSectionLockedState(section, unlocked, !offered, unlockLevel);
  if (offered && offered->IsUnderMaintenance) popup->SetSectionUnderMaintenance(section, true);
}

// Sections

Ref<CasinoStorePopupSection> CasinoStorePopupController::SectionView(CasinoStoreSection section) const {
  // Looks up without adding, since an empty entry in the map would be dereferenced by the loops
  // over the sections. Null means that the section has not been opened yet, and callers then leave
  // it alone.
  const auto found = sections.find(section);
  return found == sections.end() ? nullptr : found->second;
}

Ref<CasinoStorePopupSection> CasinoStorePopupController::CreateSection(const CasinoStoreSectionData& data) {
  const auto view =
      Integration::ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CasinoStorePopupSection>(data.AssetData);
  // The prefab could not be had; OpenSection treats this like a section that the model does not
  // know.
  if (!view) return nullptr;
  const auto section = view->Owner().Copy(*popup->StoreSectionContainer()).Get<CasinoStorePopupSection>();
  // Subscribed to once for each section, because OpenSection keeps the copy in the map and comes
  // here only when there is none.
  section->PageChangedEvent.Add(this, &CasinoStorePopupController::PageChangedHandler);
  section->PurchaseProductEvent.Add(this, &CasinoStorePopupController::PurchaseProductHandler);
  section->ShowStickerCardProgressEvent.Add(this, &CasinoStorePopupController::ShowStickerCardProgressHandler);
  return section;
}

// Whoever asks for a section that cannot be shown stays where he is, or sees the coins.
void CasinoStorePopupController::OpenSection(CasinoStoreSection section, std::optional<CasinoStorePage> page,
                                             const std::string& petId) {
  // A section seen before is used again with its tiles and its page; the model is asked only on
  // the first visit.
  Ref<CasinoStorePopupSection> view = SectionView(section);
  if (!view && Store()->HasSection(section)) view = CreateSection(Store()->GetCasinoStoreSectionData(section));
  if (!view) {
    Platform::Log::Warning("The store has no section " + std::string(NameOf(section)));
    // Falls back only while nothing is open, and not from the coins themselves, or a store without
    // coins would call this without end. The page and the pet belonged to the other section and
    // are not passed on.
    if (!currentStoreSection && section != CoinStore) OpenSection(CoinStore, {});
    return;
  }
  sections[section] = view;
  // A page asked for by name becomes the default before Refill reads the section's data from the
  // model.
  if (page) Store()->SetDefaultPage(section, *page);
  // Done before Refill, since the section lays out its grid and plays its level animation only
  // while it is active in the scene.
  for (const auto& [id, each] : sections) each->Owner().SetActive(id == section);
  currentStoreSection = view;
  // Not every section has a keeper. The one that has is told of the pet before the shelves are
  // filled.
  if (StoreKeeper* const keeper = view->Keeper()) keeper->OpenSection(*popup, petId);
  Refill(section, page);
  // A duration of 0 puts the meter at the balance straight away; only a stream of diamonds makes
  // it count.
  view->SetDiamondBalance(ICasinoModel::Instance()->PlayerModel()->DiamondBalance(), 0);
  popup->SetSelectedSection(section);
}

// The page on which the player was last may be gone.
static CasinoStorePage PageOf(const CasinoStoreSectionData& section, CasinoStorePage wanted) {
  // With the pages A and B on sale and C wanted, this gives A. A section without pages keeps the
  // wish, and ShowStoreSectionPage then finds no such page and puts up no tiles.
  const bool isGone = !section.FindPage(wanted) && !section.StoreSectionPages.empty();
  return isGone ? section.StoreSectionPages.front().CasinoStorePage : wanted;
}

static void ShowStickerCard(CasinoStorePopupSection& section) {
  section.SetStickerCard(ICasinoModel::Instance()->StickerCardModel()->StickerCardData());
}

// With what the server sells there now.
void CasinoStorePopupController::Refill(CasinoStoreSection section, std::optional<CasinoStorePage> page) {
  // Events may concern a section that was never opened. There is nothing to fill then, and
  // OpenSection will fetch fresh data when it is.
  const Ref<CasinoStorePopupSection> view = SectionView(section);
  if (!view) return;
  view->ConfigureForTopHudSectionCount(popup->ActiveCasinoStoreSectionButtons());
  // Must come before the page is shown: the tiles are built from this data and from the look of
  // the sale that SetData loads.
  view->SetData(Store()->GetCasinoStoreSectionData(section));
  if (const auto coins = view.As<CasinoStorePopupSectionCoins>()) {
    coins->UpdatePlayerVipLevel(ICasinoModel::Instance()->PlayerModel()->VipLevel());
  }
  ShowStickerCard(*view);
  // Refers to the section's own copy, which SetData has just replaced, so the default page read
  // from it is the new one.
  const CasinoStoreSectionData& shelves = view->SectionData();
  view->ShowStoreSectionPage(PageOf(shelves, page.value_or(shelves.DefaultPage)), false);
  // SetData has removed whatever marquee stood there, a promotion's included, so it has to be put
  // back after each filling.
  if (section == CoinStore) CheckPromotionsForCoinStoreMarquee();
}

void CasinoStorePopupController::CasinoStoreSectionSelectedHandler(CasinoStoreSection section,
                                                                   std::optional<CasinoStorePage> page) {
  // The page is empty when only a tab was tapped; Refill then takes the section's default page.
  OpenSection(section, page);
  CheckForAndShowSectionSpecificPresentation();
}

void CasinoStorePopupController::CheckForAndShowSectionSpecificPresentation() {
  const auto player = ICasinoModel::Instance()->PlayerModel();
  AccountFlags flags = player->AccountFlags();
  // Must be asked before the comparison below, where a missing coin section would otherwise equal
  // a missing current one.
  if (!currentStoreSection) return;
  if (currentStoreSection == SectionView(CoinStore) && !flags.CoinStoreLevelTooltipShown) {
    currentStoreSection->ShowLevelTooltip();
    flags.CoinStoreLevelTooltipShown = true;
    // Returns so that two tooltips do not open together. The sticker card's turn comes with the
    // next call, when the flag for this one is set.
    return player->UpdateAccountFlags(flags, true);
  }
  const auto card = ICasinoModel::Instance()->StickerCardModel();
  // A card that ran out in this session counts as well, though it may hold no stickers any more.
  const bool hasCard = card->StickerCardData().StickerCount > 0 || card->CardExpiredThisSession();
  if (hasCard && !player->DailySessionFlags().StickerCardTooltipShown) ShowStickerCardTooltip();
}

// Once a day, and when the card runs out before the player's eyes.
void CasinoStorePopupController::ShowStickerCardTooltip() {
  const auto module = currentStoreSection ? currentStoreSection->StickerCardModule() : nullptr;
  // Leaves before the flag is set, so a section without a sticker card does not use up the tooltip
  // of the day.
  if (!module) return;
  module->SetData(ICasinoModel::Instance()->StickerCardModel()->StickerCardData());
  module->ShowTooltip();
  const auto player = ICasinoModel::Instance()->PlayerModel();
  auto flags = player->DailySessionFlags();
  flags.StickerCardTooltipShown = true;
  player->UpdateDailySessionFlags(flags, true);
}

void CasinoStorePopupController::StickerCardExpiredHandler() {
  // Does not ask whether the tooltip was shown today, but keeps still while another popup lies
  // over the store.
  if (!CurrentChildEventPopupComponent()) ShowStickerCardTooltip();
}

void CasinoStorePopupController::ShowStickerCardProgressHandler() {
  const auto progress = MakeCounted<LaunchPopupEvent>(ServerCommands::TriggerStickerCardPopup);
  // The look of the card lies in a bundle of its own, which the event names besides its popup.
  progress->AddSecondaryAssetBundle(ICasinoModel::Instance()->StickerCardModel()->StickerCardData().AssetData.BundleId);
  Queue(progress);
}

void CasinoStorePopupController::PageChangedHandler(CasinoStoreSection section, CasinoStorePage page) {
  Store()->SetDefaultPage(section, page);
}

// When the shelves change, the player begins at the first of them.
static std::optional<CasinoStorePage> FirstPage(CasinoStoreSection section) {
  switch (section) {
    case BingoStore:
      return CasinoStorePage::BingoDefault;
    case CoinStore:
      return CasinoStorePage::CoinDefault;
    case DiamondStore:
      return CasinoStorePage::DiamondDefault;
    case PetStore:
      // An empty result makes Refill take the default page.
      break;  // whoever looks at things for pets stays with them
  }
  return {};
}

// The shelves change; what is being paid for keeps its price.
void CasinoStorePopupController::CasinoStoreSaleEndedHandler(CasinoStoreSection section) {
  // Does nothing for a section that has not been opened, as Refill finds no view for it.
  Refill(section, FirstPage(section));
}

// Whoever reads of a sale over the open store buys at once, and is to get what it promises. What is sold only once must
// not be paid for twice.
void CasinoStorePopupController::StoreModelUpdateHandler() {
  if (!currentStoreSection) return OpenWishedSection();  // the player was there before the goods
  // Goes through hidden sections too, so that none shows old goods when the player returns to it.
  // Refill adds nothing to the map, which keeps this loop valid.
  for (const auto& [section, view] : sections) {
    // A reference into the view, which Refill overwrites; it is not read again after that.
    const CasinoStoreSectionData& shown = view->SectionData();
    const CasinoStoreSectionData now = Store()->GetCasinoStoreSectionData(section);
    // A sale that has just begun leads to the first page, while other changes keep the player on
    // the page he is on. If neither the sale has begun nor the pages differ, the tiles are left as
    // they are.
    if (!shown.SaleActive && now.SaleActive) {
      Refill(section, FirstPage(section));
    } else if (shown.StoreSectionPages != now.StoreSectionPages) {
      Refill(section, view->CurrentPage());
    }
  }
}

void CasinoStorePopupController::EventQueueModelUpdateHandler() {
  const auto events = ICasinoModel::Instance()->EventQueueModel();
  const auto wish = events->GetQueuedEventByType("TriggerCasinoStorePopup", true);
  // A wish for the store while it is open is granted in place, by changing the section of this
  // popup.
  if (const auto other = wish.As<TriggerCasinoStorePopupEvent>()) {
    OpenSection(other->CasinoStoreSection, other->CasinoStorePage, other->PetId);
    CheckForAndShowSectionSpecificPresentation();
  }
  // What was bought may come after the player has read the thanks for it.
  const bool isExpected = events->CheckEventQueueForType(ServerCommands::TriggerStickerCardPopup) ||
                          events->CheckEventQueueForType(ServerCommands::TriggerAwardSequencePresentationEvent);
  // The event stays for a later call if the store is not yet on screen or a dialog is up.
  const bool isFree = popup->ShownOrShowing() && !IDialogController::Instance()->DialogShown();
  if (isExpected && isFree) CheckForAndShowNextQueuedEvent();
}

// Purchases

void CasinoStorePopupController::PurchaseProductHandler(const ProductData& product, CasinoStorePopupSection& section) {
  // Diamonds are spent at once, with the places of the meter and of the tapped button passed
  // along. Other currencies go through the queue to the checkout.
  if (product.CurrencyType == ProductCurrencyType::Diamonds) {
    return BuyForDiamonds(product, section.DiamondBalanceBounds(), section.LastClickedBuyButtonBounds());
  }
  Queue(MakeCounted<InitiatePurchaseCheckoutEvent>(product));
}

void CasinoStorePopupController::StreamAnimationStartedHandler(AnimationOverlayType animationType) {
  if (animationType != AnimationOverlayType::DiamondStream) return;
  const std::int64_t diamonds = ICasinoModel::Instance()->PlayerModel()->DiamondBalance();
  // A section that is not running is set at once with 0, as there is no one to watch it count; a
  // running one takes 0.5.
  for (const auto& [id, section] : sections) section->SetDiamondBalance(diamonds, section->Running() ? 0.5f : 0);
}

// And not into a second store over this one. The offer may come only after the purchase was refused.
static void LetDiamondOfferLeadHere() {
  const auto shortage =
      ICasinoModel::Instance()->EventQueueModel()->GetQueuedEventByType(ServerCommands::TriggerDiamondCrashout, false);
  const auto offer = shortage.As<TriggerDiamondCrashoutEvent>();
  // Marks the offer while it is still in the queue; when there is none, nothing happens.
  if (offer) offer->ForceClosePopupWhenStoreButtonClicked = true;
}

void CasinoStorePopupController::HandleEventQueue(IEventQueueModel& eventQueueModel) {
  // Before the base class is given the queue, as the mark must be on the offer by the time it is
  // presented.
  LetDiamondOfferLeadHere();
  PurchasePopupComponentController::HandleEventQueue(eventQueueModel);
}

void CasinoStorePopupController::HandleDialogClosed(DialogType dialogType) {
  // Asked again here, since the refusal may have put the offer into the queue while the dialog was
  // open.
  LetDiamondOfferLeadHere();
  const auto card = currentStoreSection ? currentStoreSection->StickerCardModule() : nullptr;
  const bool hasNewStickers = ICasinoModel::Instance()->StickerCardModel()->PendingStickerCount() > 0;
  // Only a successful purchase with stickers still pending lights up the card, and only in a
  // section that has one.
  if (dialogType == DialogType::PurchaseSuccess && card && hasNewStickers) card->ShowHighlightAnimation(true);
  PurchasePopupComponentController::HandleDialogClosed(dialogType);
}

void CasinoStorePopupController::ChildEventPopupHidingHandler(Foundation::IVisualComponent& child) {
  // The base class goes first, and the rest looks at the child popup that is still current after
  // it.
  PurchasePopupComponentController::ChildEventPopupHidingHandler(child);
  if (!CurrentChildEventPopupComponent()) return;
  const auto type = CurrentChildEventPopupComponent()->PopupLayerComponentType();
  // A new pet is presented alone.
  const bool hasNewPet = ICasinoModel::Instance()->PetModel()->PetUnlockPresentationQueued();
  // The store makes way only if the presentation of a new pet is waiting in the queue.
  if (type == PopupLayerComponentType::PetUnlocked && hasNewPet) popup->Hide();
  const bool changesCoins =
      type == PopupLayerComponentType::PromoCardCollectActivated || type == PopupLayerComponentType::VipLevelUp;
  const Ref<CasinoStorePopupSection> coins = SectionView(CoinStore);
  // Both may change what the coin section shows, the VIP level among it, so it is filled again on
  // the same page. A section never opened is skipped.
  if (changesCoins && coins) Refill(CoinStore, coins->CurrentPage().value_or(CasinoStorePage::CoinDefault));
  if (type == PopupLayerComponentType::PromoBigWinnerBonusProgress) CheckPromotionsForCoinStoreMarquee();
}

void CasinoStorePopupController::ChildEventPopupQueueExhausted(const std::vector<Counted<IEventData>>& events) {
  PurchasePopupComponentController::ChildEventPopupQueueExhausted(events);
  if (!currentStoreSection) return;
  // The keeper learns of the events only now, when the player has seen them.
  if (StoreKeeper* const keeper = currentStoreSection->Keeper()) keeper->EventsPresented(events);
  currentStoreSection->SetDiamondBalance(ICasinoModel::Instance()->PlayerModel()->DiamondBalance(), 0);
  ShowStickerCard(*currentStoreSection);  // purchases bring stickers
  CheckForAndShowSectionSpecificPresentation();
}

// The marquee

void CasinoStorePopupController::CheckPromotionsForCoinStoreMarquee() {
  const Ref<CasinoStorePopupSection> coins = SectionView(CoinStore);
  if (!coins) return;
  const auto casino = ICasinoModel::Instance();
  const auto bigWinner = casino->PromoBigWinnerBonusModel();
  const auto cards = casino->CardCollectModel();
  // The big winner bonus goes before the cards: while its model exists, a card promotion is not
  // announced.
  const bool areCardsPromoted = !bigWinner && cards->ActivePromotionType();
  if (bigWinner) {
    // AddUnique, because this runs with each filling of the coins and one end of the promotion
    // must be handled once.
    bigWinner->PromotionEndedEvent.AddUnique(this, &CasinoStorePopupController::PromotionEndedHandler);
  }
  // A marquee that already stands, such as that of a sale, is kept and only brought up to date
  // below.
  if (!coins->CurrentSaleMarquee()) {
    const auto view = bigWinner          ? std::optional(bigWinner->StoreMarqueeAssetData())
                      : areCardsPromoted ? cards->ActivePromotionStoreMarqueeAssetData()
                                         : std::nullopt;
    if (view) coins->AddPromotionMarquee(*view);
  }
  const Ref<CasinoStoreSaleMarquee>& marquee = coins->CurrentSaleMarquee();
  if (!marquee) return;
  const auto promotion = marquee.As<CasinoStorePromoMarquee>();
  // The cast decides by the kind of marquee that really stands there, so a sale's marquee is not
  // given the times of a promotion.
  if (promotion && areCardsPromoted) promotion->UpdatePromotionState(true, cards->ActivePromotionExpirationTime());
  const auto winMarquee = marquee.As<PromoBigWinnerBonusCasinoStoreMarquee>();
  if (winMarquee && bigWinner) winMarquee->UpdateActivePromotionValues(*bigWinner);
  marquee->CTAButtonClickedEvent.AddUnique(this, &CasinoStorePopupController::MarqueeClickedHandler);
}

// Tells more of what is on.
void CasinoStorePopupController::MarqueeClickedHandler() {
  const auto casino = ICasinoModel::Instance();
  const auto bigWinner = casino->PromoBigWinnerBonusModel();
  const auto cards = casino->CardCollectModel();
  // The coin section exists here, since this handler is attached only to its marquee and the map
  // keeps what was opened.
  const bool isOfCards(SectionView(CoinStore)->CurrentSaleMarquee().As<CasinoStorePromoMarquee>());
  Counted<IEventData> news;
  // A bonus that is running shows its progress; one that exists but is not active shows its
  // information instead. Cards come next, and the sale is what remains.
  if (bigWinner && bigWinner->PromotionActive()) {
    news = MakeCounted<LaunchPopupEvent>("TriggerPromoBigWinnerBonusProgress");
  } else if (bigWinner) {
    news = bigWinner->InfoPopupData();
  } else if (isOfCards && cards->ActivePromotionType()) {
    news = cards->ActivePromotionInfoPopupData();
  } else {
    news = Store()->SaleInfoPopupEventData();
  }
  // A model may have nothing to tell. The queue is still looked at afterwards, for an event that
  // was waiting already.
  if (news) Queue(news);
  CheckForAndShowNextQueuedEvent();
}

// The next promotion takes its place, or a sale, which may have come with other packs. Its model has gone already.
void CasinoStorePopupController::PromotionEndedHandler() {
  // Fills the whole section and not just the marquee: CheckPromotionsForCoinStoreMarquee keeps one
  // that stands, so the old one goes only through SetData.
  if (const Ref<CasinoStorePopupSection> coins = SectionView(CoinStore)) Refill(CoinStore, coins->CurrentPage());
}

void CasinoStorePopupController::PromoCardCollectStateChangedHandler() {
  const bool goesOn = ICasinoModel::Instance()->CardCollectModel()->ActivePromotionType().has_value();
  if (!goesOn) return PromotionEndedHandler();
  // A promotion that begins leaves the packs alone, so the marquee is enough.
  CheckPromotionsForCoinStoreMarquee();
}

}  // namespace Vorq::Casino

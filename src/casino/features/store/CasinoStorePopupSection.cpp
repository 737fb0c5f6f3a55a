/*
 * Shows one section of the store: its tabs, its level, its marquee and the tiles of one page.
 * SetData takes what the server says and ShowStoreSectionPage builds the tiles from it, so the
 * data must come first. Tiles are kept by template name in a pool and used again when the page
 * changes, except after a sale, when they are destroyed. Work that needs an active section is
 * skipped while it is hidden and made up for in OnEnabled. Taps leave as events that the owner of
 * the section handles.
 */
#include "CasinoStorePopupSection.h"

#include "engine/input/PointerDispatcher.h"
#include "engine/scenes/Switch.h"
#include "integration/ICasinoAssetBundleManager.h"

namespace Vorq::Casino {

using Foundation::IAnalyticButton;
using Integration::ICasinoAssetBundleManager;

static const Registered<CasinoStorePopupSection> registeredCasinoStorePopupSection;
static const Registered<CasinoStorePopupSectionCoins> registeredCasinoStorePopupSectionCoins;

void CasinoStorePopupSection::CasinoStorePageConfiguration::Describe(Fields& fields) {
  CasinoStorePageLook::Describe(fields);
  fields(NAMED(MenuItem, GridColumnCount, GridCellAspectRatio));
}

void CasinoStorePopupSection::Describe(Fields& fields) {
  // These names begin with a capital where the members do not, so they are written out and not
  // left to NAMED.
  fields("PrimaryProductContainer, SecondaryProductContainer", primaryProductContainer, secondaryProductContainer);
  fields("ProductListContainer, MarqueeContainer, CarouselMenu", productListContainer, marqueeContainer, carouselMenu);
  fields(NAMED(diamondMeter, scrollRect, pageConfigurations, twoTabBackground, threeTabBackground, fourTabBackground));
  fields(NAMED(storeSectionLevelAnimator, storeSectionLevelTooltip, storeSectionLevelText));
  fields(NAMED(storeSectionLevelNextUnlockText, stickerCardModule, stickerCardButton));
}

void CasinoStorePopupSectionCoins::Describe(Fields& fields) {
  CasinoStorePopupSection::Describe(fields);
  fields(NAMED(vipIcon));
}

void CasinoStorePopupSection::OnCreated() {
  for (const CasinoStorePageConfiguration& page : pageConfigurations) {
    // The id must be the text that CasinoStorePages converts, for SelectTab finds the item by it
    // and CarouselMenuItemSelectedHandler turns it back into a page.
    if (page.MenuItem) page.MenuItem->SetId(page.PageIdString);
  }
  if (carouselMenu) {
    carouselMenu->MenuItemSelectedEvent.Add(this, &CasinoStorePopupSection::CarouselMenuItemSelectedHandler);
  }
  if (stickerCardButton) {
    stickerCardButton->ClickEvent.Add(this, &CasinoStorePopupSection::StickerCardButtonClickedHandler);
  }
}

void CasinoStorePopupSection::OnEnabled() {
  PointerDispatcher::Renew(this);  // diamonds are spent without a question, and this tap was for what is covered now
  // Makes up for the layout and the level animation, both of which are skipped when the section is
  // filled while hidden.
  StartRoutine(LayOutOnNextFrame());
  ShowLevel();
}

void CasinoStorePopupSection::SetStickerCard(const StickerCardData& card) {
  Switch(stickerCardButton, card.RequiredStickersToComplete > 0);  // the server need not have stickers
  if (stickerCardModule) stickerCardModule->SetData(card);
}

void CasinoStorePopupSection::StickerCardButtonClickedHandler(IAnalyticButton&) {
  if (stickerCardModule) stickerCardModule->ShowHighlightAnimation(false);
  ShowStickerCardProgressEvent();
}

// What the server says of the section

void CasinoStorePopupSection::SetData(const CasinoStoreSectionData& data) {
  // Looks at the sale shown so far, so it must stand before ShowSaleMarquee replaces it. The tiles
  // themselves are destroyed only when the next page is shown.
  if (currentSaleConfiguration && !data.SaleActive) clearThumbnailObjectPoolOnNextPageSwitch = true;
  sectionData = data;
  ShowTabs();
  if (data.SectionLevel && storeSectionLevelText) {
    storeSectionLevelText->SetText("%DT%", std::to_string(*data.SectionLevel), true);
  }
  for (const auto& text : storeSectionLevelNextUnlockText) {
    // A section at its highest level has no next unlock, and the text is left as it was.
    if (data.SectionLevelNextUnlock) text->SetText("%DT%", std::to_string(*data.SectionLevelNextUnlock), true);
  }
  ShowLevel();
  ShowSaleMarquee();
}

// Those that the server sells nothing under would lead to an empty page.
void CasinoStorePopupSection::ShowTabs() {
  int count = 0;
  for (const CasinoStorePageConfiguration& page : pageConfigurations) {
    // A tab needs both a configuration here and a page from the server. With two pages sold the
    // menu is shown; with one there is nothing to choose and it is hidden.
    const bool isSold = sectionData.FindPage(page.CasinoStorePage()) != nullptr;
    count += isSold;
    if (page.MenuItem) page.MenuItem->Owner().SetActive(isSold);
  }
  if (carouselMenu) carouselMenu->Owner().SetActive(count > 1);
}

void CasinoStorePopupSection::ShowLevel() {
  // Hidden sections are passed over; OnEnabled calls this again when they appear.
  if (!storeSectionLevelAnimator || !Owner().ActiveInScene()) return;
  storeSectionLevelAnimator->Play(sectionData.SectionLevelNextUnlock ? "NotMaxLevel" : "MaxLevel");
}

void CasinoStorePopupSection::ShowSaleMarquee() {
  // Takes away a promotion's marquee too. Without a sale none follows, and that gap tells the
  // controller that it may add one.
  RemovePromotionMarquee();
  const auto& look = sectionData.SaleConfigurationAssetData;
  // Kept beyond the marquee, because CreatePageThumbnails takes the templates of the sale from it.
  // Empty when the server names no look or the prefab cannot be had.
  currentSaleConfiguration =
      look ? ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CasinoStoreSaleConfiguration>(*look)
           : Ref<CasinoStoreSaleConfiguration>();
  if (!currentSaleConfiguration) return;
  ShowMarquee(currentSaleConfiguration->CasinoStoreSaleMarquee());
  if (currentSaleMarquee) currentSaleMarquee->SetData(sectionData);
}

void CasinoStorePopupSection::ShowMarquee(const Ref<CasinoStoreSaleMarquee>& marquee) {
  if (!marquee || !marqueeContainer) return;
  // Both callers remove the old marquee first, so no copy is lost by overwriting it here.
  currentSaleMarquee = marquee->Owner().Copy(*marqueeContainer).Get<CasinoStoreSaleMarquee>();
}

Ref<CasinoStoreSaleMarquee> CasinoStorePopupSection::AddPromotionMarquee(const Integration::AssetData& view) {
  RemovePromotionMarquee();
  ShowMarquee(ICasinoAssetBundleManager::Instance()->LoadPrefabFromBundle<CasinoStoreSaleMarquee>(view));
  return currentSaleMarquee;
}

void CasinoStorePopupSection::RemovePromotionMarquee() {
  if (currentSaleMarquee) currentSaleMarquee->Owner().Destroy();
  currentSaleMarquee = nullptr;
}

void CasinoStorePopupSection::ShowLevelTooltip() {
  if (storeSectionLevelTooltip) storeSectionLevelTooltip->Show(true);
}

void CasinoStorePopupSection::ConfigureForTopHudSectionCount(int count) {
  // The four-tab background serves the other counts as well: 1 or 4 tabs get it, and so do 2 or 3
  // in a section that has neither of the narrower ones.
  const bool hasOwn = (count == 2 || count == 3) && (twoTabBackground || threeTabBackground);
  if (twoTabBackground) twoTabBackground->SetActive(count == 2);
  if (threeTabBackground) threeTabBackground->SetActive(count == 3);
  if (fourTabBackground) fourTabBackground->SetActive(!hasOwn);
}

void CasinoStorePopupSection::SetDiamondBalance(std::int64_t balance, float duration) {
  if (diamondMeter) diamondMeter->SetBalance(balance, duration);
}

Rect CasinoStorePopupSection::DiamondBalanceBounds() const {
  // A section without a meter gives its own bounds, so that the caller has a place on screen in
  // either case.
  return (diamondMeter ? diamondMeter->Owner() : Owner()).EnsureRect().WorldRect();
}

void CasinoStorePopupSection::EnableScroll() {
  if (scrollRect) scrollRect->SwitchOn(true);
}

void CasinoStorePopupSection::DisableScroll() {
  if (scrollRect) scrollRect->SwitchOn(false);
}

// Pages

const CasinoStorePopupSection::CasinoStorePageConfiguration* CasinoStorePopupSection::FindConfiguration(
    CasinoStorePage page) const {
  // The pointer leads into pageConfigurations and is good only as long as that list is not
  // changed.
  const auto found = std::ranges::find(pageConfigurations, page, &CasinoStorePageLook::CasinoStorePage);
  return found == pageConfigurations.end() ? nullptr : &*found;
}

void CasinoStorePopupSection::ShowStoreSectionPage(CasinoStorePage page, bool animate) {
  // The flag is taken and reset in one step, so the pool is emptied once after a sale and filled
  // again from the next page on.
  if (std::exchange(clearThumbnailObjectPoolOnNextPageSwitch, false)) {
    ClearAllThumbnails();
  } else {
    ClearCurrentThumbnails(true);
  }
  // The old tiles are gone by now. A page without configuration or goods leaves the section empty,
  // and currentPage still names the one before.
  if (!FindConfiguration(page) || !sectionData.FindPage(page)) return;
  currentPage = page;
  // When the carousel itself brought the player here, its item is selected already.
  if (!animate) SelectTab();
  if (scrollRect) scrollRect->ResetMenuPosition();
  CreatePageThumbnails();
  LayoutThumbnailGrid();
  // The grid is measured once more when the frame ends, with the new tiles in it. A hidden section
  // is left to OnEnabled.
  if (Owner().ActiveInScene()) StartRoutine(LayOutAtEndOfFrame());
}

// The player has not chosen the page there.
void CasinoStorePopupSection::SelectTab() {
  if (!currentPage || !carouselMenu) return;
  carouselMenu->SelectMenuItem(CasinoStorePages::ConvertCasinoStoreSectionEnumToString(*currentPage), false);
}

void CasinoStorePopupSection::CarouselMenuItemSelectedHandler(const std::string& pageId) {
  const CasinoStorePage page = CasinoStorePages::ConvertCasinoStoreSectionStringToEnum(pageId);
  ShowStoreSectionPage(page, true);
  // Sent only for a choice of the player, after the page is up; pages shown by Refill do not
  // report back.
  PageChangedEvent(sectionData.CasinoStoreSection, page);
}

// The first pack and the second have places of their own where the section has them.
void CasinoStorePopupSection::CreatePageThumbnails() {
  if (!currentPage) return;
  // Not checked for null, as ShowStoreSectionPage sets currentPage only after it has found both
  // the configuration and the goods.
  const CasinoStorePageConfiguration& page = *FindConfiguration(*currentPage);
  const CasinoStorePageLook* const sale =
      currentSaleConfiguration ? currentSaleConfiguration->FindPage(*currentPage) : nullptr;
  // A sale changes the templates, but the shape of the grid stays that of the page.
  const CasinoStorePageLook& look = sale ? *sale : page;
  ShapeThumbnailGrid(page.GridColumnCount, page.GridCellAspectRatio);
  currentlyShownGridThumbnailCount = 0;
  size_t place = 0;
  for (const ProductData& product : sectionData.FindPage(*currentPage)->Products) {
    const size_t number = place++;
    // With both places present, five packs give one primary, one secondary and three in the grid.
    // Where a place or its template is missing, that pack joins the grid, so the count of the grid
    // is kept apart from the number.
    if (number == 0 && primaryProductContainer && look.PrimaryThumbnailTemplate) {
      CreateThumbnail(look.PrimaryThumbnailTemplate, *primaryProductContainer, product,
                      look.PrimaryThumbnailBackgroundTemplate);
    } else if (number == 1 && secondaryProductContainer && look.SecondaryThumbnailTemplate) {
      CreateThumbnail(look.SecondaryThumbnailTemplate, *secondaryProductContainer, product,
                      look.SecondaryThumbnailBackgroundTemplate);
    } else if (!look.ListThumbnailTemplates.empty()) {
      const auto next = static_cast<size_t>(currentlyShownGridThumbnailCount++);
      const auto& tiles = look.ListThumbnailTemplates;
      const auto& backgrounds = look.ListThumbnailBackgroundTemplates;
      // With two tiles and three backgrounds, the fourth pack in the grid has next = 3 and takes
      // tile 1. In a sale it gets background 1, the partner of that tile; otherwise the
      // backgrounds go round by themselves and it gets 3 % 3 = 0.
      const size_t behind = sale ? next % tiles.size() : next;  // a sale has a background for each of its tiles
      CreateThumbnail(tiles[next % tiles.size()], *productListContainer, product,
                      backgrounds.empty() ? nullptr : backgrounds[behind % backgrounds.size()]);
    }
  }
}

void CasinoStorePopupSection::ShapeThumbnailGrid(int columns, glm::vec2 cellAspectRatio) {
  // LayoutThumbnailGrid later divides by this count to find the number of rows.
  if (const auto grid = productListContainer->Get<GridLayoutGroup>()) grid->constraintCount = columns;
  if (const auto sizer = productListContainer->Get<Foundation::GridLayoutCellSizeWidthAdjuster>()) {
    sizer->SetCellAspectRatio(cellAspectRatio);
    sizer->AdjustCellSizes();
  }
}

Ref<CasinoStoreThumbnail> CasinoStorePopupSection::CreateThumbnail(const Ref<CasinoStoreThumbnail>& thumbnail,
                                                                   SceneObject& container, const ProductData& product,
                                                                   const Ref<SceneObject>& background) {
  if (!thumbnail) return {};
  // The key must be the name that a copy bears, as ClearCurrentThumbnails files tiles under their
  // own name. With another ending no idle tile would be found again.
  auto& idle = thumbnailObjectPool[thumbnail->Owner().name + "(Clone)"];
  Ref<CasinoStoreThumbnail> tile;
  if (idle.empty()) {
    tile = thumbnail->Owner().Copy(container).Get<CasinoStoreThumbnail>();
  } else {
    tile = idle.front();
    idle.pop_front();
    tile->Owner().SetParent(container);
    // An idle tile is not taken out of its container and may still have its old place there. With
    // six children, itself included, it gets index 5.
    tile->Owner().SetSiblingIndex(static_cast<int>(container.Children().size()) - 1);  // behind those placed before
  }
  tile->SetData(product,
                currentSaleConfiguration ? currentSaleConfiguration->SecondaryDeliverableModuleTemplate()
                                         : Ref<ProductDetailsSecondaryDeliverablesModule>(),
                background);
  tile->SetActive(true);  // only now, or it would show again what it has brought before
  // A tile from the pool has the handler already, and a second one would start the purchase twice.
  tile->ClickEvent.AddUnique(this, &CasinoStorePopupSection::CasinoStoreThumbnailClickHandler);
  currentThumbnails.push_back(tile);
  return tile;
}

void CasinoStorePopupSection::CasinoStoreThumbnailClickHandler(IAnalyticButton& button) {
  const auto tile = dynamic_cast<CasinoStoreThumbnail*>(&button);
  if (!tile) return;
  // Set before the event goes out, because the controller reads these bounds while it handles the
  // purchase.
  lastClickedBuyButtonBounds = tile->PriceFieldBounds();
  PurchaseProductEvent(ProductData(tile->ProductData()), *this);  // the tile may have another one by the end
}

void CasinoStorePopupSection::ClearCurrentThumbnails(bool addToObjectPool) {
  // The list is emptied before the loop, so the tiles are no longer counted as shown while they
  // are put away.
  for (const auto& tile : std::exchange(currentThumbnails, {})) {
    tile->SetActive(false);
    if (addToObjectPool) {
      thumbnailObjectPool[tile->Owner().name].push_back(tile);
    } else {
      tile->Owner().Destroy();
    }
  }
}

void CasinoStorePopupSection::ClearAllThumbnails() {
  // The tiles on show go first and past the pool, which is then emptied in turn.
  ClearCurrentThumbnails(false);
  for (const auto& [name, idle] : std::exchange(thumbnailObjectPool, {})) {
    for (const auto& tile : idle) tile->Owner().Destroy();
  }
}

// The grid grows downwards with its rows.
void CasinoStorePopupSection::LayoutThumbnailGrid() {
  const auto grid = productListContainer->Get<GridLayoutGroup>();
  if (!currentPage || !grid || !Owner().ActiveInScene()) return;
  // At least one column, or the division below would be by zero.
  const int columns = std::max(1, grid->constraintCount);
  // Rounds up: seven tiles in three columns give (7 + 2) / 3 = 3 rows, the last with one tile. No
  // tiles give no height.
  const int rows = (currentlyShownGridThumbnailCount + columns - 1) / columns;
  productListContainer->EnsureRect().SetSize(1, grid->cellSize.y * static_cast<float>(rows));
}

Routine CasinoStorePopupSection::LayOutAtEndOfFrame() {
  co_await EndOfFrame();
  LayoutThumbnailGrid();
  if (scrollRect) scrollRect->UpdateMenuLayout(true);  // it may be held still
}

Routine CasinoStorePopupSection::LayOutOnNextFrame() {
  co_await NextFrame();
  if (scrollRect) scrollRect->ResetMenuPosition();
  // Selects the tab again, now that the menu has been active for a frame.
  SelectTab();
  LayoutThumbnailGrid();
}

}  // namespace Vorq::Casino

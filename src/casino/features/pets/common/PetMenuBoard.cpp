/*
 * Ties the menus of one pet together and turns their choices into events for playing or buying.
 * OnCreated puts the menus in place and subscribes to them, and UpdateCurrentPetData and
 * OfferProducts fill them. Opening one hides the others. A choice of something the player lacks
 * leads from a list to a purchase menu, and closing that one can lead back. This way back and the
 * tutorials hang on the showing and hiding events of the menus, so the order of steps matters when
 * opening and closing.
 */
#include "PetMenuBoard.h"

#include "casino/model/ICasinoModel.h"
#include "casino/model/features/ICasinoStoreModel.h"

namespace Vorq::Casino {

using Foundation::IVisualComponent;

static const Registered<PetMenuBoard> registeredPetMenuBoard;

void PetMenuBoard::Describe(Fields& fields) {
  fields(NAMED(menuContainer));
  fields(NAMED(powerUpMenu, purchaseFoodMenu, purchasePowerUpMenu, purchaseItemMenu, toyMenu, trickMenu));
  fields.Formerly("powerUpMenuTemplate", powerUpMenu);
  fields.Formerly("purchaseFoodMenuTemplate", purchaseFoodMenu);
  fields.Formerly("purchasePowerUpMenuTemplate", purchasePowerUpMenu);
  fields.Formerly("purchaseItemMenuTemplate", purchaseItemMenu);
  fields.Formerly("toyMenuTemplate", toyMenu);
  fields.Formerly("trickMenuTemplate", trickMenu);
}

void PetMenuBoard::OnCreated() {
  const auto unpack = [this]<class Menu>(Ref<Menu>& menu) {
    // A menu without a parent is a template, and the reference is turned to its copy.
    if (!menu || menu->Owner().Parent()) return;  // it stands in the view
    menu = menu->Owner().Copy(menuContainer ? *menuContainer : Owner()).template Get<Menu>();
  };
  // This must come before the subscriptions below, or they would go to the templates and the
  // copies would stay silent.
  unpack(powerUpMenu), unpack(purchaseFoodMenu), unpack(purchasePowerUpMenu);
  unpack(purchaseItemMenu), unpack(toyMenu), unpack(trickMenu);
  for (const auto& menu : All()) {
    if (!menu) continue;
    menu->ComponentShowingEvent.Add(this, &PetMenuBoard::MenuShowingHandler);
    menu->ComponentHidingEvent.Add(this, &PetMenuBoard::MenuHidingHandler);
    menu->SetActive(false);
  }
  if (powerUpMenu) powerUpMenu->PetPowerUpSelectedEvent.Add(this, &PetMenuBoard::PowerUpSelectedHandler);
  for (const auto& list : {toyMenu, trickMenu}) {
    if (list) list->PetItemSelectedEvent.Add(this, &PetMenuBoard::ItemSelectedHandler);
  }
  if (purchaseItemMenu) {
    purchaseItemMenu->PetItemSelectedEvent.Add(this, &PetMenuBoard::BuyItemHandler);
    purchaseItemMenu->ComponentHiddenEvent.Add(
        {this, [this](IVisualComponent&) { PurchaseItemMenuHiddenEvent(purchaseItemMenu->CurrentItem()); }});
  }
  if (purchaseFoodMenu) {
    purchaseFoodMenu->PetResourceSelectedEvent.Add(this, &PetMenuBoard::BuyFoodHandler);
    purchaseFoodMenu->SeeMoreOffersSelectedEvent.Add(
        {this, [this](const auto&) { LaunchPetStorePopupEvent(CasinoStorePage::PetFood); }});
  }
  if (purchasePowerUpMenu) {
    purchasePowerUpMenu->PetResourceSelectedEvent.Add(this, &PetMenuBoard::BuyPowerUpHandler);
    purchasePowerUpMenu->SeeMoreOffersSelectedEvent.Add(
        {this, [this](const auto&) { LaunchPetStorePopupEvent(CasinoStorePage::PetPowerUps); }});
  }
}

// What is in them

void PetMenuBoard::UpdateCurrentPetData(const PetData& pet) {
  // BuyItemHandler later takes the pet's Id from here.
  currentPetData = pet;
  if (powerUpMenu) powerUpMenu->UpdateMenuData(pet.PowerUpsData);
  if (toyMenu) toyMenu->UpdateMenuData(pet.ToyItemsData);
  if (trickMenu) trickMenu->UpdateMenuData(pet.TrickItemsData);
}

void PetMenuBoard::OfferProducts() {
  // One call is enough to follow the shop, as each update of its data runs this method again.
  // AddUnique keeps those runs from subscribing once more.
  ICasinoModel::Instance()->CasinoStoreModel()->DataUpdateEvent.AddUnique(this, &PetMenuBoard::OfferProducts);
  const auto offer = [](const Ref<PetResourcePurchaseMenu>& menu, CasinoStorePage page) {
    if (!menu) return;
    const auto store = ICasinoModel::Instance()->CasinoStoreModel();
    std::vector<ProductData> products = store->GetCasinoStorePageData(CasinoStoreSection::PetStore, page).Products;
    // At most three packs are offered: five become three, and two stay two. Without the min,
    // resize would pad a short list with empty products.
    products.resize(std::min<size_t>(products.size(), 3));
    menu->UpdateMenuData(products);
  };
  offer(purchaseFoodMenu, CasinoStorePage::PetFood);
  offer(purchasePowerUpMenu, CasinoStorePage::PetPowerUps);
}

// Opening and closing

bool PetMenuBoard::IsAnyOpen(const Menus& menus) {
  return std::ranges::any_of(menus, [](const auto& menu) { return menu && menu->ShownOrShowing(); });
}

void PetMenuBoard::Hide(const Menus& menus) {
  for (const auto& menu : menus) {
    if (menu && menu->ShownOrShowing()) menu->Hide();
  }
}

void PetMenuBoard::Open(const Ref<PetMenu>& menu) {
  if (!menu) return;
  // The menu moves to the last place among its siblings, index 5 of 6. It needs a parent for this,
  // which the copies get in OnCreated.
  menu->Owner().SetSiblingIndex(static_cast<int>(menu->Owner().Parent()->Children().size()) - 1);
  // The new menu is shown before the others are hidden. In the other order MenuHidingHandler could
  // find nothing open and bring back a list that nobody asked for.
  menu->Show();
  Menus others = All();
  std::erase(others, menu);
  Hide(others);
}

void PetMenuBoard::ShowPurchaseItemMenu(const PetItemData& item) {
  // The item goes in before the menu opens, because TeachFirstUse reads its type during the
  // showing to choose the tooltip.
  if (purchaseItemMenu) purchaseItemMenu->UpdateMenuData(item);
  Open(purchaseItemMenu);
}

void PetMenuBoard::OpenListOf(PetItemType type) {
  // Other types have no list, so nothing opens for them.
  if (type == PetItemType::Toy) ShowToyMenu();
  if (type == PetItemType::Trick) ShowTrickMenu();
}

void PetMenuBoard::HideAllMenus(bool animate) {
  if (!animate) {
    for (const auto& menu : All()) {
      if (menu) menu->SetActive(false);
    }
    return;
  }
  // While this is set, MenuHidingHandler does not take the way back. Otherwise the last menu to
  // close could open a list again.
  isClosingAll = true;
  Hide(All());
  isClosingAll = false;
}

// The purchase menu goes first: hiding it may bring back the list of power-ups, which the second
// step then hides.
void PetMenuBoard::HidePowerUpMenus() { Hide({purchasePowerUpMenu, powerUpMenu}); }

void PetMenuBoard::HidePurchaseMenus() { Hide(PurchaseMenus()); }

void PetMenuBoard::PreventPurchaseMenusClosingOnClick(bool preventClose) {
  for (const auto& menu : PurchaseMenus()) {
    if (menu) menu->PreventMenuCloseOnClick(preventClose);
  }
}

void PetMenuBoard::MenuShowingHandler(IVisualComponent& view) {
  if (const auto menu = dynamic_cast<const PetMenu*>(&view)) TeachFirstUse(*menu);
  MenusChangedEvent();
}

void PetMenuBoard::MenuHidingHandler(IVisualComponent& view) {
  const auto menu = dynamic_cast<const PetMenu*>(&view);
  // Closing the purchase menu of a toy leads back to the toys, but not when another menu has
  // already taken its place.
  if (MayComeBack() && !isClosingAll && !AnyMenuOpen()) {
    if (menu == purchaseItemMenu.Get()) OpenListOf(purchaseItemMenu->CurrentItem().ItemType);
    if (menu == purchasePowerUpMenu.Get()) ShowPowerUpMenu();
  }
  MenuHiding();
}

// Each menu says once what it is for.
void PetMenuBoard::TeachFirstUse(const PetMenu& menu) {
  // This is a copy, so a flag set below gets out only through TutorialStateChangedEvent.
  PetTutorialStateData seen = ICasinoModel::Instance()->PetModel()->TutorialState();
  const bool sells = &menu == purchaseItemMenu.Get();
  // Perk stands here for no sale at all, since no tooltip below asks for it.
  const PetItemType sold = sells ? purchaseItemMenu->CurrentItem().ItemType : PetItemType::Perk;
  const auto teach = [&](bool applies, bool PetTutorialStateData::*flag, const auto& show) {
    if (!applies || seen.*flag) return;
    seen.*flag = true;
    show();
    TutorialStateChangedEvent(seen);
  };
  teach(&menu == toyMenu.Get(), &PetTutorialStateData::ToyMenuShown, [&] { toyMenu->ShowTutorialTooltip(); });
  teach(&menu == trickMenu.Get(), &PetTutorialStateData::TrickMenuShown, [&] { trickMenu->ShowTutorialTooltip(); });
  teach(sold == PetItemType::Toy, &PetTutorialStateData::ToyPurchaseMenuShown,
        [&] { purchaseItemMenu->ShowTutorialToysTooltip(); });
  teach(sold == PetItemType::Trick, &PetTutorialStateData::TrickPurchaseMenuShown,
        [&] { purchaseItemMenu->ShowTutorialTricksTooltip(); });
}

// Choices

void PetMenuBoard::PowerUpSelectedHandler(const PetPowerUpData& powerUp) {
  LastSelectedPowerUpBounds = powerUpMenu->LastSelectedPowerUpBounds;
  // With one or more in stock the choice is passed on at once. With 0 the menu that sells this
  // power-up opens instead.
  if (powerUp.AvailableCount >= 1) return PetPowerUpSelectedEvent(powerUp);
  if (purchasePowerUpMenu) purchasePowerUpMenu->UpdateMenuData(powerUp);
  Open(purchasePowerUpMenu);
}

void PetMenuBoard::ItemSelectedHandler(const PetItemData& item) {
  if (!item.Unlocked) return ShowPurchaseItemMenu(item);
  PlayPetItemAnimationEvent(item);
}

void PetMenuBoard::BuyItemHandler(const PetItemData& item) {
  // The bounds are taken before the event, so that whoever handles the purchase can read where the
  // click was.
  BuyButtonBounds = purchaseItemMenu->BuyButtonBounds();
  PurchasePetItemEvent(currentPetData.Id, item);
}

void PetMenuBoard::BuyFoodHandler(const ProductData& product, const std::optional<PetPowerUpData>&) {
  BuyButtonBounds = purchaseFoodMenu->BuyButtonBounds;
  PurchasePetFoodEvent(product);
}

void PetMenuBoard::BuyPowerUpHandler(const ProductData& product, const std::optional<PetPowerUpData>& powerUp) {
  BuyButtonBounds = purchasePowerUpMenu->BuyButtonBounds;
  // Without a power-up nothing is bought, as the event has to name the one that the pack is for.
  if (powerUp) PurchasePetPowerUpEvent(product, *powerUp);
}

}  // namespace Vorq::Casino

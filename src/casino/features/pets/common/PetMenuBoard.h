#pragma once

#include "PetMenu.h"
#include "integration/casino/CasinoStorePages.h"

namespace Vorq::Casino {

// The menus beside a pet, on the dash and in its home: toys, tricks and power-ups, and what can be bought of them. One
// is open at a time. From one that sells something the player comes back to the one that he came from.
class PetMenuBoard : public Component {
 public:
  void Describe(Fields& fields) override;

  void UpdateCurrentPetData(const PetData& pet);
  // The food and the power-ups that the store has in front, from now on.
  void OfferProducts();

  void ShowPowerUpMenu() { Open(powerUpMenu); }
  void ShowPurchaseFoodMenu() { Open(purchaseFoodMenu); }
  void ShowPurchaseItemMenu(const PetItemData& item);
  void ShowToyMenu() { Open(toyMenu); }
  void ShowTrickMenu() { Open(trickMenu); }

  // None of them comes back. Without an animation nobody hears of it either.
  void HideAllMenus(bool animate);
  void HidePowerUpMenus();
  void HidePurchaseMenus();
  void PreventPurchaseMenusClosingOnClick(bool preventClose);  // while something is being bought

  bool AnyMenuOpen() const { return IsAnyOpen(All()); }
  bool AnyPurchaseMenuOpen() const { return IsAnyOpen(PurchaseMenus()); }

  Rect BuyButtonBounds;            // with which something was bought last, in the world
  Rect LastSelectedPowerUpBounds;  // likewise

  // What the player has chosen, and can have at once
  Event<const PetPowerUpData&> PetPowerUpSelectedEvent;
  Event<const PetItemData&> PlayPetItemAnimationEvent;  // the pet may be asleep
  // What he wants to buy
  Event<const ProductData&> PurchasePetFoodEvent;
  Event<const std::string& /*pet*/, const PetItemData&> PurchasePetItemEvent;
  Event<const ProductData&, const PetPowerUpData&> PurchasePetPowerUpEvent;
  Event<CasinoStorePage> LaunchPetStorePopupEvent;
  // He has been told what a menu is for.
  Event<const PetTutorialStateData&> TutorialStateChangedEvent;
  Event<> MenusChangedEvent;  // one opens or closes
  Event<const PetItemData&> PurchaseItemMenuHiddenEvent;

 protected:
  void OnCreated() override;
  // Whether a menu that was left may open again.
  virtual bool MayComeBack() const { return true; }
  virtual void MenuHiding() { MenusChangedEvent(); }

 private:
  using Menus = std::vector<Ref<PetMenu>>;
  Menus All() const {
    return {powerUpMenu, purchasePowerUpMenu, purchaseFoodMenu, purchaseItemMenu, toyMenu, trickMenu};
  }
  Menus PurchaseMenus() const { return {purchaseFoodMenu, purchaseItemMenu, purchasePowerUpMenu}; }
  static bool IsAnyOpen(const Menus& menus);
  static void Hide(const Menus& menus);

  void Open(const Ref<PetMenu>& menu);
  void OpenListOf(PetItemType type);
  void MenuShowingHandler(Foundation::IVisualComponent& menu);
  void MenuHidingHandler(Foundation::IVisualComponent& menu);
  void TeachFirstUse(const PetMenu& menu);

  void PowerUpSelectedHandler(const PetPowerUpData& powerUp);
  void ItemSelectedHandler(const PetItemData& item);
  void BuyItemHandler(const PetItemData& item);
  void BuyFoodHandler(const ProductData& product, const std::optional<PetPowerUpData>&);
  void BuyPowerUpHandler(const ProductData& product, const std::optional<PetPowerUpData>& powerUp);

  // Menus of the view, or templates of them that get a place in the container.
  Ref<SceneObject> menuContainer;
  Ref<PetPowerUpMenu> powerUpMenu;
  Ref<PetResourcePurchaseMenu> purchaseFoodMenu, purchasePowerUpMenu;
  Ref<PetItemPurchaseMenu> purchaseItemMenu;
  Ref<PetItemMenu> toyMenu, trickMenu;

  PetData currentPetData;
  bool isClosingAll = false;
};

}  // namespace Vorq::Casino

/*
 * Lets a scene run a menu pick through steps: the lines and the dishes answer to one interface,
 * and a cook shows the ordered food. Menu holds the pick data and the choice, and its lines stand
 * between it and the dishes. The order is DelayedResetMenu, DelayedStartMenuPick,
 * DelayedShrimpShackPick and DelayedShrimpShackSummary, with DelayedSlamShrimpShack to cut it
 * short. Pick indices and values arrive through listener calls and must be there before the step
 * that reads them.
 */
#pragma once

#include "games/bonuses/picks/buttons/PickButton.h"
#include "games/bonuses/picks/cycles/PickListeners.h"
#include "games/core/meters/RollupMeterBase.h"
#include "games/core/steps/Step.h"

// The player orders a dish from the menu, Ferrick cooks it, and then it turns out what each would have paid.
namespace Games::GimboRella {

using namespace Shared;

enum class MenuItems { Bisque, FriedShrimp, Gumbo, Zazedaz, ZazedazTail, ShrimpBarbie, ShrimpCocktail };

// Both a dish and a line on the menu are one, so a line can pass calls down unchanged and raise
// the same events upward. The events are members here, so a line and its dish each have their own.
class IMenuItem {
 public:
  virtual ~IMenuItem() = default;

  virtual MenuItems Item() const = 0;
  virtual Ref<SceneObject> DisplayObject() const = 0;
  virtual void Idle() = 0;
  virtual void Pick() = 0;
  virtual void Dim() = 0;
  virtual void Rollup(std::int64_t finalAmount) = 0;
  virtual void DimReveal(std::int64_t value) = 0;
  virtual void FlashFinalResult() = 0;
  virtual void ResetItem() = 0;
  virtual void Slam() = 0;

  Event<> RollupComplete;
  Event<> FlashFinalResultComplete;
};

// A dish. Each thing that it does is a step of the scene.
class MenuItem final : public Component, public virtual IMenuItem {
 public:
  void Describe(Fields& fields) override;

  MenuItems Item() const override { return item; }
  Ref<SceneObject> DisplayObject() const override { return displayObject; }
  void Idle() override { Play(idleDelay); }
  void Pick() override { Play(pickDelay); }
  void Dim() override { Play(dimDelay); }
  void Rollup(std::int64_t finalAmount) override;
  void DimReveal(std::int64_t value) override;
  void FlashFinalResult() override;
  void ResetItem() override;
  void Slam() override;

  MenuItems item = MenuItems::Bisque;
  Ref<SceneObject> displayObject;
  DelayObject idleDelay, pickDelay, dimDelay, rollupDelay, dimRevealDelay, flashFinalResultDelay, resetDelay;
  Ref<RollupMeterBase> rollupMeter;
  Ref<Label> dimRevealValueText;

 private:
  void OnRollupComplete(IDelayElement&) { RollupComplete(); }
  void OnFlashFinalResultsComplete(IDelayElement&) { FlashFinalResultComplete(); }
  void Play(const DelayObject& step, const DelayCallback& finished = {});

  // In order of beginning, with a step once for each time it was played; resetDelay is not among
  // them.
  std::vector<DelayObject> played;  // since the menu was opened
};

// A line of the menu, on which a dish stands as long as the menu is open. It does what its dish does.
class SelectableMenuItem final : public PickButton, public virtual IMenuItem {
 public:
  // A null dish empties the line and ends its listening.
  void SetMenuItem(const Ref<MenuItem>& dish);
  void ClearMenuItem(const Ref<SceneObject>& defaultParent);

  // An empty line answers Bisque too, so the result does not tell whether a dish stands here.
  MenuItems Item() const override { return menuItem ? menuItem->Item() : MenuItems::Bisque; }
  Ref<SceneObject> DisplayObject() const override { return menuItem ? menuItem->DisplayObject() : nullptr; }
  void Idle() override { Tell(&IMenuItem::Idle); }
  void Pick() override { Tell(&IMenuItem::Pick); }
  void Dim() override { Tell(&IMenuItem::Dim); }
  void Rollup(std::int64_t finalAmount) override;
  void DimReveal(std::int64_t value) override;
  void FlashFinalResult() override { Tell(&IMenuItem::FlashFinalResult); }
  void ResetItem() override { Tell(&IMenuItem::ResetItem); }
  void Slam() override { Tell(&IMenuItem::Slam); }

 private:
  // Calls through the interface, so the dish's own override runs; an empty line does nothing.
  // Methods with an amount check for themselves, since this passes no argument.
  void Tell(void (IMenuItem::*what)()) {
    if (menuItem) ((*menuItem).*what)();
  }
  void DishRolledUp() { RollupComplete(); }
  void DishFlashed() { FlashFinalResultComplete(); }

  // Changed by SetMenuItem alone, because the line's listeners hang on this dish.
  Ref<MenuItem> menuItem;
};

class Menu final : public Component,
                   public virtual IPickValueDataListener<std::int64_t>,
                   public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override;

  void UpdatePickValueData(const Picks& picksData) override { savedPicksData = picksData; }
  // Unlike the pick step, this takes over an empty list too; the award then rolls up to 0.
  void UpdatedPickedIndices(const std::vector<int>& pickIndices) override { savedPickedIndices = pickIndices; }

  void ResetMenu();
  void StartMenuPickSequence();
  // Nothing where that is no line of the menu.
  std::optional<MenuItems> PickButtonPressed(int pickIndex);
  // First what has been won, then what has been missed, line by line.
  void RollupAward();
  void Slam();

  Event<> FlashFinalResultComplete;

  Ref<SceneObject> possibleMenuItemsParent;
  DelayObject revealDelay;
  // Paired with the lines by position; what is left over on either side is not touched by the
  // pairing.
  std::vector<Ref<MenuItem>> possibleMenuItems;
  std::vector<Ref<SelectableMenuItem>> selectableMenuItems;  // by pick index

 protected:
  void OnDisabled() override;

 private:
  void UpdateCurrentMenuItems();
  void HearNoMore();
  void Forget();
  void SelectedMenuItem_RollupComplete();
  void OnRevealDelayComplete(IDelayElement&) { DisplayNextDimCredits(); }
  void DisplayNextDimCredits();
  void SelectedMenuItem_FlashFinalResultComplete();
  std::int64_t GetPickValue(int pickIndex) const;

  // Null until a pick is made, and again after ResetMenu or OnDisabled. Slam does not clear it.
  Ref<SelectableMenuItem> selectedMenuItem;
  Picks savedPicksData;
  std::vector<int> savedPickedIndices;
  int nextToReveal = 0;
};

class ShrimpShackFerrickController final : public Component {
 public:
  struct MenuItemMapping {
    void Describe(Fields& fields) { fields(NAMED(item, itemParent)); }
    MenuItems item = MenuItems::Bisque;
    Ref<SceneObject> itemParent;
  };

  void Describe(Fields& fields) override { fields(NAMED(makeFoodDelay, bringFoodDelay, possibleMenuItems)); }

  void MakeFood(MenuItems item);
  void DeactivateFood() { ShowFood(false); }
  void Slam();

  Event<> MakeFoodComplete;

  DelayObject makeFoodDelay, bringFoodDelay;
  std::vector<MenuItemMapping> possibleMenuItems;

 private:
  void OnMakeFoodComplete(IDelayElement&);
  void ShowFood(bool isShown);

  // Stays set when the food is hidden, and is null until the first dish is found.
  Ref<SceneObject> currentItem;
};

// Steps

template <void (Menu::*Operation)()>
class MenuStep : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(menu)); }
  Ref<Menu> menu;

 protected:
  // The operation is part of the type, so the steps below need no code of their own. It does not
  // wait for the delays that the operation starts.
  void Perform() override {
    if (menu) ((*menu).*Operation)();
    Finish();
  }
};
class DelayedResetMenu final : public MenuStep<&Menu::ResetMenu> {};
class DelayedStartMenuPick final : public MenuStep<&Menu::StartMenuPickSequence> {};

// Over when the dish is cooked.
class DelayedShrimpShackPick final : public Step, public virtual IPickedIndicesListener {
 public:
  void Describe(Fields& fields) override { fields(NAMED(menu, ferrickController)); }
  void UpdatedPickedIndices(const std::vector<int>& pickIndices) override {
    if (!pickIndices.empty()) pickedIndex = pickIndices.front();
  }

  Ref<Menu> menu;
  Ref<ShrimpShackFerrickController> ferrickController;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void FoodMade() { Finish(); }

  // An empty list leaves the last index in place, and 0 stands before the first.
  int pickedIndex = 0;
};

// Over when the flash of the chosen dish has ended, or at once when there is no menu or no choice.
class DelayedShrimpShackSummary final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(menu)); }
  Ref<Menu> menu;

 protected:
  void Perform() override;
  void Rest() override;

 private:
  void Flashed() { Finish(); }
};

// Cuts short the menu, if a pick has been made, and the cook in either case, and is over at once.
class DelayedSlamShrimpShack final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(menu, ferrickController)); }
  Ref<Menu> menu;
  Ref<ShrimpShackFerrickController> ferrickController;

 protected:
  void Perform() override;
};

class DelayedDeactivateFood final : public Step {
 public:
  void Describe(Fields& fields) override { fields(NAMED(ferrickController)); }
  Ref<ShrimpShackFerrickController> ferrickController;

 protected:
  void Perform() override;
};

}  // namespace Games::GimboRella

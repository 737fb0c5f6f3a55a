/*
 * Opens the pet section of the store with a shelf for each page and checks layout, trying on,
 * buying and the first free present. The fixture fills the store data from the packs and from
 * Maple's items, and Open passes data, pets and tutorial state to the section before it shows a
 * page. Prices and items are copied into the shelves by the constructor, so a later change to a
 * pet doesn't reach them. Purchases and worn items come back through events, and the test answers
 * in place of the server by calling the section again.
 */
#include "casino/features/pets/common/PetContentTest.h"
#include "casino/features/pets/store/CasinoStorePopupSectionPet.h"
#include "casino/lobby/LobbyTest.h"

namespace Vorq::Casino {

class PetStoreTest : public PetContentTest {
 protected:
  using enum CasinoStorePage;

  PetStoreTest() {
    Screen::Set({1334, 750});
    Integration::INetworkManager::Use<TestLobbyServer>();
    // Both pets count as unlocked later in the game. The test of the first present sets this to 1
    // for Maple.
    for (PetData& pet : Pets().pets) pet.UnlockLevel = 5;
    data.CasinoStoreSection = CasinoStoreSection::PetStore;
    data.DefaultPage = PetFood;
    Sell(PetFood, Packs(ProductDeliverableType::PetFood, {20, 8, 3}));
    Sell(PetPowerUps, Packs(ProductDeliverableType::PetPowerUp, {12, 4, 1}));
    Sell(PetExperience, Packs(ProductDeliverableType::PetExperience, {1000, 300, 80}));
    const PetData& pet = Pets().pets[0];
    Sell(PetCosmetics, ProductsFor(pet.CosmeticItemsData));
    Sell(PetToys, ProductsFor(pet.ToyItemsData));
    Sell(PetTricks, ProductsFor(pet.TrickItemsData));
    Sell(PetPerks, ProductsFor(pet.PerkItemsData));
  }

  // Each call adds one shelf, so the shelves stand in the order of the calls.
  void Sell(CasinoStorePage page, std::vector<ProductData> products) {
    CasinoStorePageData& shelf = data.StoreSectionPages.emplace_back();
    shelf.CasinoStorePage = page;
    shelf.Products = std::move(products);
  }
  // Carries over key, id and price, in the order of the items. The first product therefore belongs
  // to the first item.
  static std::vector<ProductData> ProductsFor(const std::vector<PetItemData>& items) {
    std::vector<ProductData> products;
    for (const PetItemData& item : items) {
      products.emplace_back().ProductKey = item.ProductKey;
      products.back().ProductId = item.Id, products.back().Price = item.Price;
    }
    return products;
  }

  // Changes to the data, the pets or the tutorial state have to be made before this call if the
  // section is to open with them.
  CasinoStorePopupSectionPet& Open(CasinoStorePage page) {
    CasinoStorePopupSectionPet& section =
        *Copy("StoreSection_Pet", canvas, "casino_store_pet").Get<CasinoStorePopupSectionPet>();
    section.SetData(data);
    // Connected before the first updates, so a state that the section changes while it opens also
    // gets into the model.
    section.TutorialStateChangedEvent.Add(
        {&section, [this](const PetTutorialStateData& state, bool) { Pets().tutorial = state; }});
    section.UpdatePetData(Pets().pets);
    section.UpdateTutorialState(Pets().tutorial);
    section.ShowStoreSectionPage(page, false);
    Frames(30, 0.05f);
    return section;
  }

  // Every pet item that can be touched, by its name.
  void Tap(CasinoStorePopupSectionPet& section, const std::string& item) {
    for (auto* each : section.Owner().AllBelow<CasinoStoreThumbnailPet>()) {
      if (each->PetItemData.Id == item) return Press(*each);
    }
    ADD_FAILURE() << item << " is not there";
  }
  void Press(Component& button) {
    Click(button);
    Frames(15, 0.05f);
  }
  // Reads the cosmetics from the animated pet, so what is only tried on counts as well.
  static std::string Worn(CasinoStorePopupSectionPet& section) {
    std::string worn;
    for (const std::string& each : section.Owner().GetBelow<PetAnimator>()->CurrentCosmetics()) worn += each + " ";
    return worn;
  }
  // Gives the menu in view, or null if nothing is on offer. Tests use the null to show that a tap
  // was refused.
  static PetItemPurchaseMenu* Offer(CasinoStorePopupSectionPet& section) {
    for (auto* menu : section.Owner().AllBelow<PetItemPurchaseMenu>()) {
      if (menu->ShownOrShowing()) return menu;
    }
    return nullptr;
  }
  // Has to be called before Open, so that no introduction of a page gets in the way of the taps.
  void KnowAllPages() {
    PetTutorialStateData& known = Pets().tutorial;
    known.PetStoreCosmeticsPageShown = known.PetStoreFoodPageShown = known.PetStorePowerUpsPageShown = true;
    known.PetStoreToysPageShown = true;
  }

  CasinoStoreSectionData data;
};

TEST_F(PetStoreTest, HasRoomForEachPage) {
  CasinoStorePopupSectionPet& section = Open(PetFood);
  Save("StoreFood");
  ExpectToFit(section.Owner());
  for (const auto& [page, name] : {std::pair{PetPowerUps, "PowerUps"},
                                   {PetToys, "Toys"},
                                   {PetCosmetics, "Outfits"},
                                   {PetPerks, "Perks"},
                                   {PetExperience, "Experience"}}) {
    section.ShowStoreSectionPage(page, false);
    Frames(80, 0.05f);
    Save(std::string("Store") + name);
    ExpectToFit(section.Owner());
  }
}

TEST_F(PetStoreTest, LetsThePetTryOnWhatItsPlayerLooksAt) {
  KnowAllPages();
  CasinoStorePopupSectionPet& section = Open(PetCosmetics);
  std::string told;
  section.CosmeticsAppliedEvent.Add({&section, [&](const std::string& pet, const std::vector<std::string>& worn) {
                                       told += pet + " wears " + std::to_string(worn.size()) + ". ";
                                     }});
  section.PurchasePetItemEvent.Add(
      {&section, [&](const std::string& pet, const PetItemData& item) { told += pet + " gets " + item.Id + ". "; }});
  // Five cosmetics need two rows of four, so there are eight thumbnails, three of them without an
  // item.
  EXPECT_EQ(section.Owner().AllBelow<CasinoStoreThumbnailPet>().size(), 4 * 2u) << "no row breaks off";
  EXPECT_EQ(Worn(section), "CosmeticBowTie ");
  Tap(section, "CosmeticPartyHat");
  Save("StoreOffer");
  EXPECT_EQ(Worn(section), "CosmeticBowTie CosmeticPartyHat ");
  // Tapping the item that is tried on must leave its offer open.
  Tap(section, "CosmeticPartyHat");
  ASSERT_TRUE(Offer(section)) << "the second tap means it as well";
  // A new item to try takes the place of the last one, while the bow tie, which is really worn,
  // stays on.
  Tap(section, "CosmeticSunglasses");
  EXPECT_EQ(Worn(section), "CosmeticBowTie CosmeticSunglasses ");
  EXPECT_EQ(Offer(section)->CurrentItem().Id, "CosmeticSunglasses");
  // Closing without buying takes the tried item off again. None of this may be reported, which the
  // empty text below proves.
  section.HidePurchaseMenu(false);
  Frames(15, 0.05f);
  EXPECT_EQ(Worn(section), "CosmeticBowTie ");
  EXPECT_EQ(told, "");

  // The bow tie is owned and worn, so one tap takes it off, and this is reported at once with
  // nothing left on.
  Tap(section, "CosmeticBowTie");
  EXPECT_EQ(std::exchange(told, {}), "Maple wears 0. ");
  Tap(section, "CosmeticCrown");
  for (auto* button : Offer(section)->Owner().AllBelow<Foundation::AnalyticButton>()) {
    if (button->Owner().name == "Buy") Press(*button);
  }
  EXPECT_EQ(std::exchange(told, {}), "Maple gets CosmeticCrown. ");
  // Plays the answer to the purchase: the crown is put on for good, then the menu is closed as
  // after a sale. The bow tie was taken off before, so one item is worn.
  section.ApplyCosmetic("Maple", "CosmeticCrown");
  section.HidePurchaseMenu(true);
  Frames(15, 0.05f);
  EXPECT_EQ(Worn(section), "CosmeticCrown ");
  EXPECT_EQ(told, "Maple wears 1. ");
}

TEST_F(PetStoreTest, LetsThePetGoOnAfterAToy) {
  KnowAllPages();
  CasinoStorePopupSectionPet& section = Open(PetToys);
  Tap(section, "ToyPinwheel");
  section.HidePurchaseMenu(false);
  int things = 0;
  // Counts the animations that start after the offer has been closed. Over 900 frames of 0.05,
  // which is 45 seconds, a pet stuck with the toy would start too few.
  section.Owner().GetBelow<PetAnimator>()->StartEvent.Add({&section, [&](TrackEntry&) { ++things; }});
  Frames(900, 0.05f);
  EXPECT_GT(things, 2);
}

TEST_F(PetStoreTest, SellsTimeWithOnePowerUpAtATime) {
  KnowAllPages();
  CasinoStorePopupSectionPet& section = Open(PetPowerUps);
  std::string bought;
  section.PurchasePetPowerUpEvent.Add({&section, [&](const ProductData& product, PetPowerUpType type) {
                                         bought += product.ProductId + std::string(NameOf(type));
                                       }});
  // The page first shows kinds of power-ups only. Packs appear after a kind has been picked, and
  // the kinds then go away.
  EXPECT_FALSE(section.Owner().GetBelow<CasinoStoreThumbnailPet>());
  Press(*section.Owner().AllBelow<CasinoStorePetPowerUpTypeThumbnail>()[1]);
  Save("StorePowerUpPacks");
  EXPECT_FALSE(section.Owner().GetBelow<CasinoStorePetPowerUpTypeThumbnail>());
  Press(*section.Owner().GetBelow<CasinoStoreThumbnailPet>());
  // The first pack is the one of 12, and the kind is the second one, picked above.
  EXPECT_EQ(bought, "12ExtraVIPExperience");
  Press(*section.Owner().Child("Back")->Get<Foundation::AnalyticButton>());
  EXPECT_TRUE(section.Owner().GetBelow<CasinoStorePetPowerUpTypeThumbnail>());
}

// With his first pet a player is led to a present. Until he has it he can touch nothing else.
TEST_F(PetStoreTest, GivesTheFirstPetSomethingToWear) {
  Pets().pets[0].UnlockLevel = 1;
  PetItemData& bowTie = Pets().pets[0].CosmeticItemsData[0];
  // The bow tie is normally owned and worn. It has to be neither, or there would be nothing to
  // give.
  bowTie.Unlocked = bowTie.Enabled = false;
  bowTie.Price = "0";
  // The shelves hold their own copies of the prices, so making the item free on the pet is not
  // enough.
  for (CasinoStorePageData& shelf : data.StoreSectionPages) shelf.Products[0].Price = "0";
  CasinoStorePopupSectionPet& section = Open(PetCosmetics);
  const SceneObject& price = *section.Owner().GetBelow<CasinoStoreThumbnailPet>()->Owner().Child("Price");
  EXPECT_TRUE(price.Child("Free")->Active());
  EXPECT_FALSE(price.Child("Text")->Active()) << "a diamond stands beside it";
  // Joins the names of all hints in view, so two at once would not match.
  const auto hint = [&] {
    std::string shown;
    for (auto* each : section.Owner().AllBelow<Foundation::AnimatedComponent>()) {
      if (each->ShownOrShowing() && each->Owner().name.ends_with("Hint")) shown += each->Owner().name;
    }
    return shown;
  };
  // Closes the hint as a touch would and tells which one follows.
  const auto touch = [&] {
    section.Owner().GetBelow<Foundation::SelfClosingAnimatedComponent>()->Hide();
    Frames(15, 0.05f);
    return hint();
  };
  EXPECT_EQ(hint(), "OutfitHint");
  // While the first hint is open even the present itself can't be picked.
  Tap(section, "CosmeticBowTie");
  EXPECT_FALSE(Offer(section));
  EXPECT_EQ(touch(), "FreeHint");
  // The second hint lets the player pick the present, but still nothing else.
  Tap(section, "CosmeticCrown");
  EXPECT_FALSE(Offer(section));
  Tap(section, "CosmeticBowTie");
  ASSERT_TRUE(Offer(section));
  Save("StoreFirstPresent");
  EXPECT_TRUE(Offer(section)->PreventClose);

  // Stands in for the server: the present is marked as collected, the menu closes as after a sale,
  // and the section hears of the new state.
  Pets().tutorial.FreeItemCollected = true;
  section.HidePurchaseMenu(true);
  section.UpdateTutorialState(Pets().tutorial);
  Frames(15, 0.05f);
  EXPECT_EQ(hint(), "CollectedHint");
  EXPECT_EQ(touch(), "");
  // The crown was refused before. That it is offered now shows that the store is open to the
  // player again.
  Tap(section, "CosmeticCrown");
  EXPECT_TRUE(Offer(section));
}

}  // namespace Vorq::Casino

#include "WorldTest.h"

namespace {

// A price list, as data that several objects share.
class Prices : public DataAsset {
 public:
  void Describe(Fields& fields) override { fields(NAMED(coins)); }
  std::vector<int> coins;
};
const RegisteredData<Prices> registeredPrices;

class Shelf : public Component {
 public:
  void Describe(Fields& fields) override { fields(NAMED(prices, goods, width, neighbour, signs, boards)); }
  Ref<Prices> prices;
  Ref<SceneObject> goods;
  int width = 1;
  Ref<Shelf> neighbour;
  std::vector<std::string> signs;
  std::vector<Ref<Shelf>> boards;
};
const Registered<Shelf> registeredShelf;

class Rack : public Shelf {
 public:
  void Describe(Fields& fields) override {
    Shelf::Describe(fields);
    fields(NAMED(depth));
  }
  int depth = 1;
};
const Registered<Rack> registeredRack{"Old.Rack"};

class BundleTest : public WorldTest {
 protected:
  const Bundle shared{"shared",
                      {{"Prices.data.json", R"({ "(anonymous namespace).Prices": { "coins": [1, 2] } })"},
                       {"Loop.prefab.json", R"({ "children": [ { "template": "Loop" } ] })"},
                       {"Broken.data.json", R"({ "Nobody": {} })"}}};
  const Bundle shop{
      "shop",
      {{"shelves/Shelf.prefab.json",
        R"({ "components": [ { "(anonymous namespace).Shelf": { "prices": "shared/Prices", "width": 5 } } ],
             "children": [ { "name": "Board" }, { "name": "Board" } ] })"},
       {"shelves/Wide.prefab.json",
        R"({ "template": "Shelf", "components": [ { "(anonymous namespace).Shelf": { "width": 9, "neighbour": "." } } ],
             "children": [ { "name": "Board", "position": [1, 2] } ] })"},
       {"Shop.scene.json",
        R"({ "children": [
              { "name": "Left", "template": "Shelf",
                "components": [ { "(anonymous namespace).Shelf": { "goods": "@Shelf", "neighbour": "../Right" } } ],
                "children": [ { "name": "Board", "position": [1, 2] }, { "name": "Sign" } ] },
              { "name": "Right", "template": "shop/Shelf" } ] })"}}};
};

}  // namespace

TEST_F(BundleTest, LoadsAScenesTemplatesAndData) {
  std::string told;
  class Listener : public Object {
   public:
    explicit Listener(std::string& told) : told(told) {}
    void Loaded(const std::string& name) { told += "loaded " + name + " "; }
    void Unloaded(const std::string& name) { told += "unloaded " + name + " "; }
    std::string& told;
  } listener(told);
  Scenes& scenes = Scenes::Instance();
  scenes.SceneLoaded.Add(&listener, &Listener::Loaded);
  scenes.SceneUnloaded.Add(&listener, &Listener::Unloaded);
  EXPECT_FALSE(scenes.Load("Nowhere"));
  EXPECT_TRUE(scenes.Load("Shop"));
  EXPECT_EQ(scenes.Find("Shop"), nullptr);
  Frames(1);
  SceneObject& left = *scenes.Find("Shop")->Child("Left");
  const Shelf& shelf = *left.Get<Shelf>();
  EXPECT_EQ(shelf.prices->coins, (std::vector{1, 2}));
  EXPECT_EQ(shelf.width, 5);
  EXPECT_EQ(shelf.goods, shop.Template("Shelf.prefab"));
  EXPECT_EQ(shelf.neighbour->Owner().name, "Right");
  ASSERT_EQ(left.Children().size(), 3u);
  EXPECT_EQ(left.Children()[0]->localPosition, glm::vec3(1, 2, 0));
  EXPECT_EQ(left.Children()[2]->name, "Sign");
  scenes.Unload("Shop");
  Frames(2);
  EXPECT_EQ(scenes.Find("Shop"), nullptr);
  EXPECT_EQ(told, "loaded Shop unloaded Shop ");
}

TEST_F(BundleTest, ATemplateMayBeginWithAnother) {
  const SceneObject& wide = *shop.Template("Wide");
  const Shelf& shelf = *wide.Get<Shelf>();
  EXPECT_EQ(wide.name, "Wide");
  EXPECT_EQ(shelf.width, 9);
  EXPECT_EQ(shelf.prices->coins, (std::vector{1, 2}));
  ASSERT_EQ(wide.Children().size(), 2u);
  EXPECT_EQ(wide.Children()[0]->localPosition, glm::vec3(1, 2, 0));
  const SceneObject& copy = wide.Copy(stage);
  EXPECT_EQ(copy.Get<Shelf>()->neighbour.Get(), copy.Get<Shelf>());
  EXPECT_EQ(shop.Template("Shelf")->Get<Shelf>()->width, 5);
}

// In whatever folders they are.
TEST_F(BundleTest, ATemplateMayUseDataOfItsOwnName) {
  const Bundle stall{
      "stall",
      {{"Stall.prefab.json", R"({ "components": [ { "(anonymous namespace).Shelf": { "prices": "Stall" } } ] })"},
       {"data/Stall.data.json", R"({ "(anonymous namespace).Prices": { "coins": [3] } })"}}};
  EXPECT_EQ(stall.Template("Stall")->Get<Shelf>()->prices->coins, (std::vector{3}));
}

// What it has of its own counts: a picture, a template, a value, a step in a list.
TEST_F(BundleTest, ABundleChangesWhatItTakesFromAnother) {
  const Bundle branch{"branch",
                      {{"Prices.data.json", R"({ "(anonymous namespace).Prices": { "coins": [7] } })"},
                       {"Board.prefab.json", R"({ "template": "store/Board", "layer": 3 })"},
                       {"Store.prefab.json", R"({ "template": "store/Store",
          "components": [ { "(anonymous namespace).Shelf": { "signs": [ "...Bread", "Cake", "..." ] } } ],
          "children": [ { "name": "Board", "copies": 2 }, { "name": "Board1", "active": false }, { "name": "Sign", "copies": 0 },
                        { "name": "Lamp", "components": [ { "(anonymous namespace).Shelf": null } ] } ] })"}}};
  const Bundle store{
      "store",
      {{"Prices.data.json", R"({ "(anonymous namespace).Prices": { "coins": [1] } })"},
       {"Board.prefab.json", R"({ "components": [ { "(anonymous namespace).Shelf": { "prices": "Prices" } } ] })"},
       {"Store.prefab.json", R"({
          "components": [ { "(anonymous namespace).Shelf": { "signs": [ "Open", "Bread", "Exit" ], "boards": [ "Board*" ] } } ],
          "children": [ { "name": "Board", "template": "Board", "copies": [2, 2], "step": [10, -4], "position": [1, 0],
                          "scale": "{copy}", "components": [ { "(anonymous namespace).Shelf": { "signs": [ "Shelf {copy}" ] } } ] },
                        { "name": "Sign" }, { "name": "Lamp", "components": [ { "(anonymous namespace).Shelf": {} } ] } ] })"}}};
  const SceneObject& original = *store.Template("Store");
  ASSERT_EQ(original.Get<Shelf>()->boards.size(), 4u);
  EXPECT_EQ(original.Get<Shelf>()->boards[1]->Owner().name, "Board01");
  EXPECT_EQ(original.Child("Board01")->localPosition, glm::vec3(-4, -2, 0));
  EXPECT_EQ(original.Child("Board11")->localScale, glm::vec3(3));
  EXPECT_EQ(original.Child("Board11")->Get<Shelf>()->signs, std::vector<std::string>{"Shelf 11"});
  EXPECT_EQ(original.Child("Board01")->Get<Shelf>()->prices->coins, (std::vector{1}));

  const SceneObject& changed = *branch.Template("Store");
  EXPECT_EQ(changed.Get<Shelf>()->signs, (std::vector<std::string>{"Open", "Bread", "Cake", "Exit"}));
  ASSERT_EQ(changed.Get<Shelf>()->boards.size(), 2u);
  const SceneObject& last = *changed.Child("Board1");
  EXPECT_EQ(last.localPosition, glm::vec3(6, -2, 0));
  EXPECT_EQ(last.Layer(), 3);
  EXPECT_EQ(last.Get<Shelf>()->prices->coins, (std::vector{7}));
  EXPECT_FALSE(last.Active());
  EXPECT_TRUE(changed.Child("Board0")->Active());
  EXPECT_EQ(changed.Child("Sign"), nullptr);
  EXPECT_EQ(changed.Child("Lamp")->Get<Shelf>(), nullptr);
}

TEST_F(BundleTest, AClassOfOnesOwnTakesThePlaceOfATemplates) {
  const Bundle cellar{"cellar",
                      {{"Room.prefab.json", R"({ "children": [
          { "name": "Left", "template": "shop/Shelf", "components": [ { "(anonymous namespace).Shelf": { "signs": [ "Open" ], "neighbour": "." } } ] },
          { "name": "Right", "components": [ { "(anonymous namespace).Shelf": { "neighbour": "../Left:Shelf" } } ] } ] })"},
                       {"Cellar.prefab.json", R"({ "template": "Room", "children": [ { "name": "Left", "components": [
          { "(anonymous namespace).Rack : (anonymous namespace).Shelf": { "signs": [ "...", "Wine" ], "depth": 2 } } ] } ] })"},
                       {"Vault.prefab.json", R"({ "template": "Cellar", "children": [ { "name": "Left", "components": [
          { "Old.Rack": { "depth": 3 } } ] } ] })"},
                       {"Racks.prefab.json", R"({ "template": "shop/Shelf", "components": [
          { "(anonymous namespace).Rack : (anonymous namespace).Shelf": {} } ] })"},
                       {"Wide.prefab.json", R"({ "template": "Racks", "components": [
          { "(anonymous namespace).Shelf": { "width": 6 } } ] })"},
                       {"Shelves.prefab.json", R"({ "template": "Wide", "components": [
          { "(anonymous namespace).Shelf : (anonymous namespace).Rack": {} } ] })"},
                       {"Wrong.prefab.json", R"({ "template": "shop/Shelf", "components": [
          { "Nobody : (anonymous namespace).Shelf": {} }, { "(anonymous namespace).Rack : Nobody": {} } ] })"}}};
  const SceneObject& vault = cellar.Template("Vault")->Copy(stage);
  const SceneObject& left = *vault.Child("Left");
  ASSERT_EQ(left.Components().size(), 1u);
  const Rack& rack = *left.Get<Rack>();
  EXPECT_EQ(rack.width, 5);
  EXPECT_EQ(rack.depth, 3);
  EXPECT_EQ(rack.signs, (std::vector<std::string>{"Open", "Wine"}));
  EXPECT_EQ(rack.neighbour.Get(), &rack);
  EXPECT_EQ(vault.Child("Right")->Get<Shelf>()->neighbour.Get(), &rack);

  EXPECT_TRUE(cellar.Template("Wide")->Get<Rack>());
  EXPECT_FALSE(cellar.Template("Shelves")->Get<Rack>()) << "a shelf has its place again";
  EXPECT_EQ(cellar.Template("Shelves")->Get<Shelf>()->width, 6);

  EXPECT_EQ(cellar.Template("Wrong")->Get<Shelf>()->width, 5);
  EXPECT_EQ(TakeLog(),
            "cellar/Wrong.prefab.json: Wrong wants a Nobody, but nobody has registered that class\n"
            "cellar/Wrong.prefab.json: Wrong wants a Nobody, but nobody has registered that class\n");
}

// Each of these templates takes the one before it. What the last one says counts, also where the first has it from
// another bundle.
TEST_F(BundleTest, TheLastOfSeveralLayersCounts) {
  const Bundle house{"house",
                     {{"First.prefab.json", R"({ "children": [ { "name": "Left", "template": "shop/Shelf",
          "components": [ { "(anonymous namespace).Rack": {} } ] }, { "name": "Right", "template": "shop/Shelf" } ] })"},
                      {"Second.prefab.json", R"({ "template": "First", "children": [
          { "name": "Left", "components": [ { "(anonymous namespace).Shelf": null } ] },
          { "name": "Right", "components": [ { "(anonymous namespace).Rack : (anonymous namespace).Shelf": { "width": 6, "depth": 2 } } ] },
          { "name": "Lamp", "position": [1, 0] }, { "name": "Lamp", "position": [2, 0] } ] })"},
                      {"Third.prefab.json", R"({ "template": "Second", "children": [
          { "name": "Right", "components": [ { "(anonymous namespace).Shelf": { "width": 7 } } ] },
          { "name": "Lamp" }, { "name": "Lamp", "position": [3, 0] } ] })"}}};
  const SceneObject& third = *house.Template("Third");
  const SceneObject& left = *third.Child("Left");
  ASSERT_EQ(left.Components().size(), 1u);
  EXPECT_TRUE(left.Get<Rack>());
  const SceneObject& right = *third.Child("Right");
  ASSERT_EQ(right.Components().size(), 1u);
  EXPECT_EQ(right.Get<Rack>()->width, 7);
  EXPECT_EQ(right.Get<Rack>()->depth, 2);
  ASSERT_EQ(third.Children().size(), 4u);
  EXPECT_EQ(third.Children()[2]->localPosition.x, 1);
  EXPECT_EQ(third.Children()[3]->localPosition.x, 3);
}

// Most who write "Reles" mean the template's "Reels", and would wonder why nothing changes.
TEST_F(BundleTest, DoubtsNamesThatATemplateDoesNotHave) {
  const Bundle games{"games",
                     {{"Machine.prefab.json",
                       R"({ "components": [ { "(anonymous namespace).Shelf": { "signs": [ "Open", "Exit" ] } } ],
             "children": [ { "name": "Reels" }, { "name": "Light" }, { "name": "Bet" }, { "name": "Wedge1" } ] })"},
                      {"Own.prefab.json", R"({ "template": "Machine",
          "components": [ { "(anonymous namespace).Shelf": { "signs": [ "...Bread", "Cake", "..." ] } } ], "children": [
          { "name": "Reles" }, { "name": "Lights" }, { "name": "light" }, { "name": "Best" }, { "name": "Wedge2" }, { "name": "Sounds" }, {} ] })"}}};
  EXPECT_EQ(games.Template("Own")->Children().size(), 11u);
  EXPECT_EQ(TakeLog(),
            "\"...Bread\" is all that is left of the list: there is no \"Bread\"\n"
            "\"Reles\" is one more child, beside the \"Reels\" of its template\n"
            "\"Lights\" is one more child, beside the \"Light\" of its template\n"
            "\"light\" is one more child, beside the \"Light\" of its template\n");
}

TEST_F(BundleTest, SaysWhatIsWrongAndGoesOn) {
  EXPECT_TRUE(shared.Template("Loop"));
  EXPECT_EQ(TakeLog(), "shared/Loop.prefab.json is part of itself\n");
  EXPECT_FALSE(shared.Get<Prices>("Broken"));
  EXPECT_FALSE(shared.Get<Prices>("Broken"));
  EXPECT_EQ(TakeLog(), "shared/Broken.data.json cannot be read: unknown class Nobody\n");
  EXPECT_FALSE(shared.Template("Prices"));
  EXPECT_FALSE(shared.Contains("Nothing"));
}

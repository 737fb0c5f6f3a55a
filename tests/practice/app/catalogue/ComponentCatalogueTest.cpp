#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "platform/Files.h"
#include "practice/app/catalogue/ComponentCatalogue.h"

namespace Kitchen {

enum class Sound { None, Whistle };

struct Pot : Component {
  void Describe(Fields& fields) override { fields(NAMED(litres)); }
  float litres = 0.5f;
};
static const Registered<Pot> registeredPot;

struct Kettle : Pot {
  Kettle() { litres = 1.5f; }
  void Describe(Fields& fields) override {
    Pot::Describe(fields);
    fields(NAMED(sound, beside));
    fields("Label", label);
  }
  Sound sound = Sound::Whistle;
  std::vector<Ref<Pot>> beside;
  std::string label;
};
static const Registered<Kettle> registeredKettle{"Cellar.Kettle"};

}  // namespace Kitchen

TEST(ComponentCatalogueTest, TellsWhatThereIsAndWhoHasIt) {
  const TemporaryFolder project;
  Platform::WriteFile(project.path / "src/kitchen/Pots.h", R"(
namespace Kitchen {

class Kettle;

class Pot : public Component {
  float litres = 0.5f;  // of water
};

// Boils water
// for tea:
//
//   { "Kitchen.Kettle": {} }
class Kettle final : public Pot {
  void Describe(Fields& fields) override;  // no label is meant
  Sound sound = Sound::Whistle;            // when it boils
  // In the order of their size.
  std::vector<Ref<Pot>> beside;
  std::string label;
};
)");
  const std::filesystem::path content = project.path / "practice/content";
  Platform::WriteFile(content / "games/Tea/game_tea/BaseGame.scene.json", R"(// Tea for Two: a hotel
// with one bed. Whoever wins a kettle gets it.
{ "Own.Pot : Cellar.Kettle": {} })");
  Platform::WriteFile(project.path / "practice/server/data/machines/README.md", R"(
| word | what it says |
|---|---|
| `boils` | so many kettles are ready |
| `cools` | `true`: it is too late |
)");
  Platform::WriteFile(content / "games/Tea/game_tea/Kitchen.prefab.json", R"({ "template": "games_shared/Stove" })");
  Platform::WriteFile(content / "games_shared/hot/Stove.prefab.json", R"(// Keeps a kettle
// warm. The game brings "flame".
{ "Kitchen.Kettle": {} })");
  Platform::WriteFile(content / "games_shared/hot/Oven.prefab.json", R"(// Bakes, too.
{ "children": [ { "template": "Stove" } ] })");

  const std::string folder = "practice/content/games_shared/hot\n", oven = R"(games_shared/Oven: Bakes, too.
    used by nobody yet
)",
                    stove = R"(games_shared/Stove: Keeps a kettle warm. The game brings "flame".
    used by games_shared/Oven, Tea
)",
                    file = "src/kitchen/Pots.h\n", pot = R"(Kitchen.Pot: Component
    litres: 0.5  // of water
    used by nobody yet
)",
                    kettle = R"(Kitchen.Kettle: Boils water for tea:
    litres: 1.5  // of water
    sound: "Whistle" | "None"  // when it boils
    beside: [ Pot, … ]  // In the order of their size.
    Label: ""
    used by games_shared/Stove, Tea
)";
  EXPECT_EQ(Practice::ComponentCatalogue(project.path, "kitchen."), file + kettle + pot);
  EXPECT_EQ(Practice::ComponentCatalogue(project.path, "FOR TEA"), file + kettle);
  EXPECT_EQ(Practice::ComponentCatalogue(project.path, "games_shared/hot"), folder + oven + stove);
  EXPECT_EQ(Practice::ComponentCatalogue(project.path, "kettle"), folder + stove + R"(
practice/content/games
Tea: Tea for Two: a hotel with one bed. Whoever wins a kettle gets it.

practice/server/data/machines/README.md
`boils`: so many kettles are ready

)" + file + kettle);
  EXPECT_EQ(Practice::ComponentCatalogue(project.path, "cattle"), "Nothing here has to do with \"cattle\".\n");
  EXPECT_EQ(Practice::GameTable(project.path, "KETTLE"), "Tea for Two  Tea  a hotel with one bed.\n");
}

/*
 * Replaces the casino model with one whose pets, clock and tutorial state are plain fields, and
 * sets up a small scene with a camera and a canvas for pet views. A test changes the fields
 * through Pets() and the views read them back through the model interface. Changing a field raises
 * no event, so a test that wants a view to hear of it has to raise the event itself. The clock is
 * static and shared by all tests, which is why the fixture resets it each time.
 */
#pragma once

#include "TestCasinoBundles.h"
#include "WorldTest.h"
#include "casino/model/ICasinoModel.h"
#include "casino/model/features/IPetModel.h"

namespace Vorq::Casino {

// The pets of a player, as a test wants to have them.
class TestPets : public Object, public virtual IPetModel {
 public:
  PetData CurrentPetData() const override { return pets.empty() ? PetData() : pets[0]; }
  std::vector<PetData> PetDataList() const override { return pets; }
  // An unknown id gives an empty pet rather than an error.
  PetData GetPetDataById(const std::string& petId) const override {
    const auto found = std::ranges::find(pets, petId, &PetData::Id);
    return found == pets.end() ? PetData() : *found;
  }
  bool Unlocked() const override { return unlocked; }
  std::optional<int> UnlockLevel() const override { return 5; }
  std::optional<std::int64_t> WhistleAvailableTime() const override { return whistle; }
  PetSettingsData Settings() const override { return {}; }
  PetTutorialStateData TutorialState() const override { return tutorial; }
  // Keeps each new state, but counts only those meant for the server, as the flag adds 1 or 0.
  void UpdateTutorialStateData(const PetTutorialStateData& state, bool writeToServer) override {
    tutorial = state;
    told += writeToServer;
  }
  std::int64_t ConvertPetPowerUpCountToTime(std::int64_t count) const override { return count * 90'000; }
  // The threshold itself still counts: with 0.9 as the limit, 0.9 can be refilled and 1 cannot.
  bool CheckIfResourceCanBeReplenished(const PetResourceData& resource) const override {
    return resource.StartingPercentage <= resource.ReplenishThreshold;
  }

  std::vector<PetData> pets;
  bool unlocked = true;
  std::optional<std::int64_t> whistle;
  PetTutorialStateData tutorial;
  int told = 0;
};

class TestPetCasino : public Object, public virtual ICasinoModel {
 public:
  Ref<IPetModel> PetModel() const override { return pets.get(); }
  std::int64_t ServerTime() const override { return now; }

  // Static, so that pets can be built from it without a model at hand. It moves only when a test
  // moves it.
  static inline std::int64_t now = 1'000'000;
  Owned<TestPets> pets = Make<TestPets>();
};

class PetViewsTest : public WorldTest {
 protected:
  PetViewsTest() {
    TestPetCasino::now = 1'000'000;
    ICasinoModel::Use<TestPetCasino>();
    Integration::ICasinoAssetBundleManager::Use<TestCasinoBundles>();
    Screen::Set({400, 400});
    stage.AddChild("View").Add<Camera>();
    canvas.Add<Canvas>();
  }

  // Below the canvas, of the content given.
  template <class T>
  T& Load(const std::string& content) {
    SceneObject& made = canvas.AddChild("View");
    made.Load(content, &bundle);
    return *made.Get<T>();
  }
  // Calls the handler directly, without asking what lies under the pointer, so a covered button is
  // clicked as well. A component that takes no clicks makes the cast throw.
  static void Click(Component& button) { dynamic_cast<IPointerHandler&>(button).OnPointerClick({}); }
  static PetData Pet(const std::string& id) {
    PetData pet;
    pet.Id = pet.Name = id;
    pet.Active = pet.Awake = pet.Unlocked = true;
    return pet;
  }
  // Gives the list that the model itself reads. The cast throws if another model has been
  // installed.
  TestPets& Pets() { return dynamic_cast<TestPets&>(*ICasinoModel::Instance()->PetModel()); }

  // Show and Hide play the same clip, whose event at 0.1 reports that the animation is complete.
  const Bundle bundle{
      "views",
      {{"View.animator.json",
        R"({ "parameters": [ { "name": "Direction", "value": 1 } ], "states": [ { "name": "Idle" }, { "name": "Show", "clip": "Step" }, { "name": "Hide", "clip": "Step" } ] })"},
       {"Step.clip.json", R"({ "events": [ [0.1, "AnimationComplete"] ] })"},
       {"Menu.prefab.json",
        R"({ "components": [ { "Engine.Animator": { "controller": "View" } }, { "Vorq.Casino.PetItemMenu": { "ComponentAnimator": "." } } ] })"},
       {"Tile.prefab.json",
        R"({ "components": [ { "Engine.Image": {} }, { "Vorq.Casino.PetResourceThumbnail": { "CountTextField": "Count", "CountTextFieldContainer": "Count", "IconContainer": "Icon" } } ],
                          "children": [ { "name": "Icon" }, { "name": "Count", "components": [ { "Engine.Label": {} }, { "Vorq.Casino.CasinoTextFieldTMP": {} } ] } ] })"}}};
  // Made before the constructor's body runs, so the canvas already exists when components are
  // added to it there.
  SceneObject& canvas = stage.AddChild("Canvas");
};

}  // namespace Vorq::Casino

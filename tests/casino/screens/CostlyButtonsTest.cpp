#include <list>

#include "TestContent.h"
#include "WorldTest.h"
#include "engine/input/AfterPause.h"
#include "foundation/buttons/AnalyticButton.h"
#include "foundation/texts/PlaceholderText.h"

namespace {

// All screens of the casino, as content has them.
class CostlyButtonsTest : public WorldTest {
 protected:
  struct Screens {
    Screens(const std::string& name, std::filesystem::path folder)
        : bundle(LoadContent(name)), folder(std::move(folder)) {}

    std::vector<Ref<SceneObject>> All() const {
      static constexpr std::string_view ending = ".prefab.json";
      std::vector<Ref<SceneObject>> all;
      for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        const std::string name = file.path().filename();
        if (name.ends_with(ending)) all.push_back(bundle.Template(name.substr(0, name.size() - ending.size())));
      }
      return all;
    }
    const Bundle bundle;
    const std::filesystem::path folder;
  };

  CostlyButtonsTest() {
    Platform::Log::prints = false;  // some parts of a screen lack what only the whole brings along
    for (const auto& [name, folder] : Practice::ContentFolders("practice/content").bundles) {
      if (folder.string().find("/games") == std::string::npos) bundles.emplace_back(name, folder);
    }
  }

  ~CostlyButtonsTest() override { TakeLog(), TakeCaught(); }

  // What a field of content leads to, if it is for a T.
  template <class T>
  static SceneObject* Target(Component& component, const Fields::Field& field) {
    if (field.write(field.In(&component)) != WriteField(Ref<T>())) return nullptr;
    const auto& target = *static_cast<const Ref<T>*>(field.In(&component));
    return target ? &target->Owner() : nullptr;
  }
  // Where a component shows a price, or asks whether the player is sure.
  static SceneObject* CostlyPart(Component& component, const Fields::Field& field) {
    const auto is = [&](const char* part) { return field.name.find(part) != field.name.npos; };
    if (is("rice") || is("SkipAmount")) {
      SceneObject* const text = Target<Vorq::Casino::PlaceholderText>(component, field);
      return text ? text : Target<Foundation::TextFieldWrapper>(component, field);
    }
    const bool isQuestion = is("confirmButton") || (is("AcceptButton") && CanDecline(component));
    return isQuestion ? Target<Foundation::AnalyticButton>(component, field) : nullptr;
  }
  static bool CanDecline(Component& question) {
    const Fields::Field* const cancel = question.AllFields().Find("CancelButton");
    return cancel && Target<Foundation::AnalyticButton>(question, *cancel);
  }
  static const SceneObject* ButtonAround(const SceneObject* object) {
    const auto hears = [](const auto& component) {
      return component->HasPointerHook(PointerHook::Click) || component->HasPointerHook(PointerHook::Down);
    };
    while (object && std::ranges::none_of(object->Components(), hears)) object = object->Parent();
    return object;
  }

  std::list<Screens> bundles;
};

}  // namespace

// Whoever taps on and on would buy, delete or give away what comes up under his finger.
TEST_F(CostlyButtonsTest, AreHeardAfterAPause) {
  int found = 0;
  for (const Screens& screens : bundles) {
    for (const Ref<SceneObject>& screen : screens.All()) {
      for (Component* const component : screen->AllBelow<Component>(true)) {
        for (const Fields::Field& field : component->AllFields().All()) {
          const SceneObject* const button = ButtonAround(CostlyPart(*component, field));
          if (!button) continue;
          ++found;
          EXPECT_TRUE(button->Get<AfterPause>())
              << screens.bundle.Name() << "/" << screen->name << ": " << button->name << " needs an Engine.AfterPause";
        }
      }
    }
  }
  EXPECT_GT(found, 30);
}

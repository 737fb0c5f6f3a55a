#include <filesystem>

#include "engine/text/Format.h"
#include "games/core/GameTest.h"
#include "games/core/conditions/IConditional.h"
#include "games/core/steps/ICleanup.h"
#include "games/core/steps/IDelayElement.h"
#include "platform/Files.h"

namespace Games::Shared {
namespace {

// Everything that a scene of a game can name. Whoever adds a class finds it here.
class EveryComponentTest : public GameTest {
 protected:
  static std::vector<std::string> Names() {
    static const std::string space = "namespace Games::", registered = "static const Registered<";
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src/games")) {
      if (file.path().extension() != ".cpp") continue;
      const std::string code = Platform::ReadFile(file.path());
      const auto wordAt = [&](size_t at) { return code.substr(at, code.find_first_of(" >", at) - at); };
      for (size_t at = 0; (at = code.find(registered, at)) != code.npos; ++at) {
        const std::string owner = wordAt(code.rfind(space, at) + std::string_view("namespace ").size());
        names.push_back(ReplaceAll(owner + "::" + wordAt(at + registered.size()), "::", "."));
      }
    }
    return names;
  }

  // False when it lacks what it needs for that, and says so.
  template <class F>
  static bool Can(F action) {
    try {
      action();
      return true;
    } catch (const std::exception&) {
      return false;
    }
  }

  // Who waits for a step is told once, by its end or by whoever ends it; and never when it was ended in silence.
  void ExpectItsWord(IDelayElement& step) {
    for (const bool callsBack : {true, false}) {
      told = 0;
      const bool isPerformed = Can([&] { step.PerformDelayAction({&stage, [this](IDelayElement&) { ++told; }}); });
      Frames(2);
      const bool isOver = told > 0;
      const bool isEnded = Can([&] { step.InterruptReset(callsBack); });
      Frames(3, 0.5f);
      if (isPerformed && isEnded) {
        EXPECT_EQ(told, isOver || callsBack) << (callsBack ? "" : "in silence");
      }
    }
  }

 private:
  int told = 0;
};

}  // namespace

// Whatever its scene leaves out, none takes the app down.
TEST_F(EveryComponentTest, LivesOnItsOwn) {
  Platform::Log::prints = false;  // most say what they lack
  for (const std::string& name : Names()) {
    SCOPED_TRACE(name);
    ASSERT_TRUE(ComponentClass::Find(name));
    SceneObject& object = stage.AddChild("Bare", false);
    object.Load(R"({ "components": [ { ")" + name + R"(": {} } ] })");
    object.SetActive(true);
    Frames(2);
    if (const auto condition = object.Get<IConditional>()) Can([&] { condition->Passes(); });
    if (const auto step = object.Get<IDelayElement>()) ExpectItsWord(*step);
    if (const auto cleanup = object.Get<ICleanup>()) Can([&] { cleanup->Cleanup(); });
    object.SetActive(false);
    object.Destroy();
    Frames(1);
    TakeLog(), TakeCaught();
  }
}

}  // namespace Games::Shared

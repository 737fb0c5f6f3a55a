/*
 * Loads a label, a text field and one placeholder component from JSON, fills in words or numbers
 * and reads the outcome back from the label. Load makes a new object and keeps it in the fixture,
 * so Shown must come after a Load and speaks of the latest one.
 */
#include "WorldTest.h"
#include "foundation/texts/CasinoTextFields.h"
#include "foundation/texts/PlaceholderText.h"

using namespace Vorq::Casino;

namespace {

class PlaceholderTextTest : public WorldTest {
 protected:
  // The class T gives its own content name as the JSON key, so one template serves both kinds of
  // placeholder. The settings follow a comma and must not be empty.
  template <class T>
  T& Load(const std::string& settings) {
    object = &stage.AddChild("Text");
    object->Load(R"({ "components": [ { "Engine.Label": {}, "Vorq.Casino.CasinoTextFieldTMP": {} }, { ")" +
                 ContentName(typeid(T)) + R"(": { "textfield": ".", )" + settings + " } } ] }");
    return *object->Get<T>();
  }
  const std::string& Shown() const { return object->Get<Label>()->text; }

  SceneObject* object = nullptr;
};

}  // namespace

TEST_F(PlaceholderTextTest, FillsOneTokenAfterTheOther) {
  auto& text = Load<PlaceholderText>(R"("initialText": "%DT% for %DT2%\\n%DT%, %RoomSize%")");
  EXPECT_THROW(text.SetText("%DT%", "1"), std::logic_error);
  text.SetText("%DT%", "1", true);
  text.SetText("%DT2%", "2");
  text.SetText("%RoomSize%", "3");
  EXPECT_EQ(Shown(), "1 for 2\n1, 3");
  // The short form starts again from the initial text: both places of %DT% become 4, and the
  // tokens filled before are back.
  text.SetText("4");
  EXPECT_EQ(Shown(), "4 for %DT2%\n4, %RoomSize%");
}

TEST_F(PlaceholderTextTest, WritesNumbers) {
  for (const auto& [format, expected] : std::map<std::string, std::string>{
           {"None", "x1234567"}, {"ConvertToCoinString", "x1,234,567"}, {"GetAbbreviatedNumber", "x1.2 Million"}}) {
    auto& text = Load<PlaceholderNumberText>(R"("initialText": "x%DT%", "formatString": ")" + format + "\"");
    text.SetText(1234567);
    EXPECT_EQ(Shown(), expected);
  }
}

// Servers leave out what they don't pay.
TEST_F(PlaceholderTextTest, SpeaksOfNoCoinsWhereThereAreNone) {
  auto& number = Load<PlaceholderNumberText>(R"("initialText": "VIDEO +%DT%", "textWithoutNumber": "VIDEO")");
  for (const auto& [coins, expected] : std::map<int, std::string>{{-1, "VIDEO"}, {0, "VIDEO"}, {3, "VIDEO +3"}}) {
    // The amounts come in rising order, so 3 also proves that the number returns after the text
    // without one.
    number.SetText(coins);
    EXPECT_EQ(Shown(), expected);
  }
  object->Load(R"({ "components": [ { "Vorq.Casino.DynamicTextImage": {
                    "Textfield": ".", "InitialTextString": "EMAIL +%DT%", "TextWithoutNumber": "EMAIL" } } ] })");
  for (const auto& [coins, expected] : std::map<std::string, std::string>{{"0", "EMAIL"}, {"500", "EMAIL +500"}}) {
    object->Get<DynamicTextImage>()->SetText(coins);
    EXPECT_EQ(Shown(), expected);
  }
}

/*
 * Checks how coin amounts are written, read back and counted up or down on a label. The counting
 * is a routine that the label runs: it shows its first step as soon as it is started and moves on
 * with each frame. The frame run before a start therefore matters, as its length is what the first
 * step counts with.
 */
#include "WorldTest.h"
#include "foundation/formats/CoinUtils.h"

using Integration::CoinUtils;

namespace {

class CoinUtilsTest : public WorldTest {
 protected:
  // What the label shows in each frame.
  std::string Shown(int frames, float seconds) {
    std::string shown;
    for (int i = 0; i < frames; ++i) {
      Frames(1, seconds);
      shown += label.text + " ";
    }
    return shown;
  }

  Label& label = stage.Add<Label>();
  int completions = 0;
};

}  // namespace

TEST_F(CoinUtilsTest, WritesAndReadsAmounts) {
  EXPECT_EQ(CoinUtils::ConvertNumberToCoinString(0), "0");
  EXPECT_EQ(CoinUtils::ConvertNumberToCoinString(-1234567), "-1,234,567");
  EXPECT_EQ(CoinUtils::ConvertNumberToCoinString(1234.99), "1,234");
  struct Case {
    const char* text;
    std::int64_t asCoins, asDigits;
  };
  // Reading as coins wants the whole text to be one integer, so "1.5" gives 0. The other way
  // gathers the digits and drops the rest, sign included, which makes it 15. A number too large
  // for 64 bits gives 0 both ways.
  for (const auto& [text, asCoins, asDigits] : std::initializer_list<Case>{{"1,234,567", 1234567, 1234567},
                                                                           {" -1,234 ", -1234, 1234},
                                                                           {"+5", 5, 5},
                                                                           {"1.5", 0, 15},
                                                                           {"-1,234 coins", 0, 1234},
                                                                           {"99999999999999999999", 0, 0},
                                                                           {"", 0, 0}}) {
    EXPECT_EQ(CoinUtils::ConvertCoinStringToNumber(text), asCoins) << text;
    EXPECT_EQ(CoinUtils::ConvertStringToNumber(text), asDigits) << text;
  }
}

TEST_F(CoinUtilsTest, CountsUpAndDown) {
  // Makes the first step half a second long: a quarter of the two seconds, hence 250 of 1000 at
  // once.
  Frames(1, 0.5f);
  label.StartRoutine(CoinUtils::IterateCoinChange(label, 0, 1000, 2, {&label, [this] { ++completions; }}));
  EXPECT_EQ(label.text, "250");
  EXPECT_EQ(Shown(5, 0.5f), "500 750 1,000 1,000 1,000 ");
  EXPECT_EQ(completions, 1);
  // Counts down from 10 to 4, so half of the second shows 7. The number replaces %DT% in the text,
  // and the last argument adds the x.
  label.StartRoutine(
      CoinUtils::IterateCoinChange(label, 10, 4, 1, {}, CoinUtils::Ease::None, "Win %DT%!", "%DT%", true));
  EXPECT_EQ(label.text, "Win 7!x");
  EXPECT_EQ(Shown(2, 0.5f), "Win 4!x Win 4!x ");
}

TEST_F(CoinUtilsTest, ShowsTheExactAmountInTheEnd) {
  // This is 2^53 + 1, the first whole number a double has to round, so the end must come from the
  // integer itself.
  static constexpr std::int64_t much = 9'007'199'254'740'993;  // more than a fraction can hold
  Frames(1, 0.5f);
  label.StartRoutine(CoinUtils::IterateCoinChange(label, -much, much, 0.1f));
  EXPECT_EQ(Shown(1, 0.1f), CoinUtils::ConvertNumberToCoinString(much) + " ");
  // Even without any duration the start is shown first, and the end comes with the next frame.
  label.StartRoutine(CoinUtils::IterateCoinChange(label, 3, much, 0));
  EXPECT_EQ(label.text, "3");
  EXPECT_EQ(Shown(1, 0.1f), CoinUtils::ConvertNumberToCoinString(much) + " ");
}

TEST_F(CoinUtilsTest, EasesInWithMostOfTheWay) {
  Frames(1, 1);
  label.StartRoutine(CoinUtils::IterateCoinChange(label, 0, 1000, 3, {}, CoinUtils::Ease::EaseIn));
  // The first of three seconds covers 900 of the 1000, the second only 73 more.
  EXPECT_EQ(label.text, "900");
  EXPECT_EQ(Shown(3, 1), "973 1,000 1,000 ");
}

#include "Birthday.h"

#include <charconv>
#include <chrono>

#include "platform/device/WallClock.h"

namespace Vorq::Casino {

static int NumberOf(const std::string& text) {
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : -1;
}

// Many type two digits only: the last year that ends so. Nobody who plays is older than "1900".
static int YearOf(const std::string& text, int thisYear) {
  const int year = NumberOf(text);
  if (year < 0 || text.size() != 2) return year < 1900 ? -1 : year;
  return thisYear - (thisYear - year) % 100;
}

bool IsOfAge(const Birthday& birthday) {
  static constexpr int leastYears = 18;
  using namespace std::chrono;
  const std::tm here = Platform::WallClock::LocalTime(Platform::WallClock::Now());
  const int thisYear = here.tm_year + 1900;
  const int year = YearOf(birthday.Year, thisYear), month = NumberOf(birthday.Month), day = NumberOf(birthday.Day);
  if (year < 1 || month < 1 || day < 1) return false;
  const year_month_day born{std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                            std::chrono::day(static_cast<unsigned>(day))};
  if (!born.ok()) return false;
  const int years = thisYear - year;
  const bool isBeforeBirthday = here.tm_mon + 1 < month || (here.tm_mon + 1 == month && here.tm_mday < day);
  return years - isBeforeBirthday >= leastYears;
}

}  // namespace Vorq::Casino

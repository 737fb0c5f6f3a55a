/*
 * Writes two texts for the hole picking: how many picks are left, as soon as that changes, and the
 * sum of the earlier rounds, when its step is performed.
 */
#include "CACDisplays.h"

#include <numeric>

#include "games/core/WriteInto.h"

namespace Games::MidvoLarro {

static const Registered<SetPickHolesMeterDisplay> registeredSetPickHolesMeterDisplay;
static const Registered<PowerHitWinAmountDelay> registeredPowerHitWinAmountDelay;

void SetPickHolesMeterDisplay::UpdatePicksRemaining(int picksRemaining) {
  // With no picks left the last text stays.
  if (picksRemaining < 1) return;
  Shared::WriteInto(textAreas, Format(picksRemaining > 1 ? "SELECT {0} HOLES" : "SELECT {0} HOLE", picksRemaining));
}

void PowerHitWinAmountDelay::Perform() {
  SetWinAmount();
  Finish();
}

void PowerHitWinAmountDelay::SetWinAmount() {
  // The current round is left out: amounts of 100, 250 and 400 in cycle 2 give 350. The clamp
  // makes the initial -1 a sum of 0 and keeps the range inside the list.
  const auto rounds = std::clamp<std::ptrdiff_t>(currentCycle, 0, std::ssize(winAmounts));
  const std::int64_t sum = std::accumulate(winAmounts.begin(), winAmounts.begin() + rounds, std::int64_t{0});
  const std::string number = FormatNumber(sum, "n0");
  formats.resize(textAreas.size());
  for (size_t place = 0; place < textAreas.size(); ++place) {
    const auto& [label, useFormattedString] = textAreas[place];
    if (!label) continue;
    // Kept before the first overwrite, because afterwards the label holds a number and no longer
    // the place for one.
    if (formats[place].empty()) formats[place] = label->text;
    label->text = useFormattedString ? Format(formats[place], number) : number;
  }
}

}  // namespace Games::MidvoLarro

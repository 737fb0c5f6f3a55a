#include "TrophyIcon.h"

namespace Vorq::Casino {

static const Registered<TrophyIcon> registeredTrophyIcon;

void TrophyIcon::Describe(Fields& fields) {
  fields("First, Second, Third", first, second, third);
  fields(NAMED(currentRank));
}

void TrophyIcon::SetRank(int rank) {
  currentRank = rank;
  const auto image = Get<Image>();
  if (!image) return;
  image->SwitchOn(rank >= 1 && rank <= 3);
  if (rank == 1) image->sprite = first;
  if (rank == 2) image->sprite = second;
  if (rank == 3) image->sprite = third;
}

}  // namespace Vorq::Casino

#include "TrophyIcon.h"

namespace Vorq::Casino {

static const Registered<TrophyIcon> registeredTrophyIcon;

void TrophyIcon::Describe(Fields& fields) { fields(NAMED(iconSprites, currentRank)); }

void TrophyIcon::SetRank(int rank) {
  currentRank = rank;
  const auto image = Get<Image>();
  if (!image) return;
  image->SwitchOn(rank >= 1 && rank <= 3);
  if (rank == 1) image->sprite = iconSprites.First;
  if (rank == 2) image->sprite = iconSprites.Second;
  if (rank == 3) image->sprite = iconSprites.Third;
}

}  // namespace Vorq::Casino

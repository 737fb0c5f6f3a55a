/*
 * Fills a tournament's tile from its record on each reset and answers taps, with a sound of its
 * own for a locked tournament. The sound is loaded when the tile is enabled and unloaded when it
 * is disabled; the other work is left to LockableItem.
 */
#include "LockableItem.h"
#include "foundation/texts/PlaceholderText.h"

namespace Vorq::Casino {

// The way into a tournament, with how many compete there, and how many of them win.
class TournamentSelectItem final : public LockableItem {
 public:
  void Describe(Fields& fields) override {
    LockableItem::Describe(fields);
    fields("AudioLocked, InfoContainer", audioLocked.clip, infoContainer);
    fields("UserCountText, WinnerCountText", userCountText, winnerCountText);
  }

  void ResetState() override {
    LockableItem::ResetState();
    const auto tournament = CarouselItemData().As<CarouselTournamentSelectItemData>();
    if (!tournament) return;
    // A template may leave out any of the three parts, hence the check before each use.
    if (infoContainer) {
      infoContainer->SetActive(tournament->State != CarouselTournamentSelectItemData::StateUnderMaintenance);
    }
    if (userCountText) userCountText->SetText(std::to_string(tournament->RoomSize));
    if (winnerCountText) winnerCountText->SetText(tournament->PayoutPlacings);
  }

  // The sound comes on top: the base class still handles the tap and decides the result.
  bool OnItemClick() override {
    const auto tournament = CarouselItemData().As<CarouselTournamentSelectItemData>();
    if (tournament && tournament->State == CarouselTournamentSelectItemData::StateLocked) audioLocked.Play();
    return LockableItem::OnItemClick();
  }

 protected:
  void OnEnabled() override {
    LockableItem::OnEnabled();
    audioLocked.Load();
  }
  void OnDisabled() override {
    LockableItem::OnDisabled();
    audioLocked.Unload();
  }

 private:
  Foundation::Sound audioLocked;
  Ref<SceneObject> infoContainer;
  Ref<PlaceholderText> userCountText, winnerCountText;
};
static const Registered<TournamentSelectItem> registeredTournamentSelectItem;

}  // namespace Vorq::Casino

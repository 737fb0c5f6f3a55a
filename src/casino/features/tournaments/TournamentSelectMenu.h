#pragma once

#include "casino/menus/ScrollingMenu.h"
#include "casino/model/features/ITournamentModel.h"
#include "foundation/buttons/SkinnableButton.h"
#include "foundation/texts/SimpleTextField.h"
#include "foundation/texts/TextFieldWrapper.h"
#include "foundation/views/AnimatedComponent.h"

namespace Vorq::Casino {

// The way into a tournament, with how the player stands to it: he is in it, has left it for a while, or has not reached
// its level yet.
class TournamentSelectImageButton final : public Foundation::ImageButton {
 public:
  void Describe(Fields& fields) override;

  Casino::TournamentType TournamentType() const { return TournamentTypes::ConvertTypeStringToEnum(tournamentId); }
  void SetConfiguration(const TournamentConfiguration& configuration, bool isCurrent);
  // What is closed for a while says so when it is tapped.
  bool LeadsSomewhere() const { return !isLocked; }

 protected:
  void Update() override;

 private:
  std::string tournamentId;  // as the server calls it
  Ref<SceneObject> lockedIcon, currentlyEnteredIcon, pausedIcon, underMaintenanceIcon;
  Ref<Foundation::TextFieldWrapper> unlockLevelText;
  std::int64_t currentExpirationTime = 0;  // until then he may come back; 0 when there is nothing to come back to
  bool isLocked = false;
};

// The tournaments that can be played in this room, in the column beside the reels. It folds up behind a button.
class TournamentSelectMenu final : public Foundation::AnimatedComponent {
 public:
  void Describe(Fields& fields) override;

  void SetModel(const Ref<ITournamentModel>& model);
  void UpdateTournamentAvailability(const std::vector<TournamentType>& availableTournaments);
  void EnableInteraction();
  void DisableInteraction();
  void MaximizeMenu() { Fold(false); }
  void MinimizeMenu() { Fold(true); }

  void SetActive(bool active) override;
  using AnimatedComponent::Show;
  void Show(bool autoHide) override;

  Event<> ExitTournamentButtonClickedEvent;
  Event<TournamentType> TournamentSelectedEvent;

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void Fold(bool minimize);
  void ShowFoldedAtOnce();
  void Refresh();
  void TournamentUnlockedHandler(TournamentType) { Refresh(); }
  void ExitClickHandler(Foundation::IAnalyticButton&) { ExitTournamentButtonClickedEvent(); }
  void MinimizeClickHandler(Foundation::IAnalyticButton&) { MinimizeMenu(); }
  void OpenClickHandler(Foundation::IAnalyticButton&) { MaximizeMenu(); }
  void TournamentClickHandler(Foundation::IAnalyticButton& button);

  Ref<Foundation::AnalyticButton> exitTournamentButton, minimizeMenuButton, openButton;
  Ref<AnimatedComponent> openButtonContainer, subMenuAnimator;
  Ref<VerticalScrollingMenu> scrollingMenu;
  std::vector<Ref<TournamentSelectImageButton>> tournamentButtons;
  std::vector<Ref<SceneObject>> tournamentButtonGameObjects;  // with what stands around each, where it has something

  Ref<ITournamentModel> tournamentModel;
  bool enabledState = false;
  bool minimized = false;
};

}  // namespace Vorq::Casino

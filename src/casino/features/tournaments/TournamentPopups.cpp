/*
 * Holds two popups: one prints the rules of a single tournament, the other lets the player pick
 * the tournament in which a game is launched. The content fills their fields through Describe. The
 * first reads the model by itself on creation, while the second waits for its owner to call
 * SetGameId and SetConfigurationData, and answers once through LaunchGameEvent.
 */
#include "TournamentSelectMenu.h"
#include "casino/events/ClientEvents.h"
#include "casino/features/Feature.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

// The rules of a tournament.
class TournamentInfoPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(type, infoText));
  }

  void SetConfigurationData(const ITournamentModel& model) {
    if (!infoText) return;
    // The type comes from the popup's own fields and not from the model, so the rules shown need
    // not be those of the tournament the player is in.
    const TournamentConfiguration rules = model.GetTournamentConfigurationByType(type);
    infoText->SetText("%RoomSize%", std::to_string(rules.RoomSize), true);
    infoText->SetText("%PayoutPlacings%", rules.WinnersText());
    infoText->SetText("%MaxNumPlacings%", std::to_string(rules.MaxNumPlacings));
    infoText->SetText("%RoomThreshold%", std::to_string(rules.RoomThreshold));
    infoText->SetText("%MinNumPlacings%", std::to_string(rules.MinNumPlacings));
  }

 protected:
  void OnCreated() override {
    PopupComponent::OnCreated();
    SetConfigurationData(*ICasinoModel::Instance()->TournamentModel());
  }

 private:
  TournamentType type = TournamentType::BrimVolt;
  Ref<PlaceholderText> infoText;
};
static const Registered<TournamentInfoPopup> registeredTournamentInfoPopup;

// Asks in which tournament the player wants to play a game.
class TournamentSelectPopup final : public PopupComponent {
 public:
  struct TournamentSelectComponents {
    TournamentType Type = TournamentType::None;
    Ref<SceneObject> CurrentlyEnteredIcon;
    Ref<TournamentSelectImageButton> TournamentSelectButton;
    Ref<Foundation::TextFieldWrapper> TournamentInfoText;  // "%DT%" players, of whom "%DT%" win
    void Describe(Fields& fields) {
      fields(NAMED(Type, CurrentlyEnteredIcon, TournamentSelectButton, TournamentInfoText));
    }
  };

  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields("TournamentTypes", rows);
  }

  void SetGameId(const std::string& id) { gameId = id; }
  void SetConfigurationData(const ITournamentModel& model, int playerLevel) {
    for (const TournamentSelectComponents& row : rows) {
      TournamentConfiguration rules = model.GetTournamentConfigurationByType(row.Type);
      // Worked out here from the level handed in, on a copy, so the model keeps its own value.
      // With an UnlockLevel of 20, level 20 is open and level 19 is locked.
      rules.Unlocked = rules.UnlockLevel <= playerLevel;
      Switch(row.CurrentlyEnteredIcon, rules.CurrentlyEntered);
      // Being entered is passed as being current, so an entered tournament gets the entered icon
      // here and not the paused one.
      if (row.TournamentSelectButton) row.TournamentSelectButton->SetConfiguration(rules, rules.CurrentlyEntered);
      if (!row.TournamentInfoText) continue;
      std::string text = row.TournamentInfoText->GetText();
      // Each number takes the first mark still left, so their order must match the text: with 50
      // places and 10 winners, "%DT% players, %DT% win" becomes "50 players, %DT% win" and then
      // "50 players, 10 win". The marks are used up, so a second call would leave the old numbers.
      for (const std::string& number : {std::to_string(rules.RoomSize), rules.WinnersText()}) {
        const size_t place = text.find("%DT%");
        if (place != std::string::npos) text.replace(place, 4, number);
      }
      row.TournamentInfoText->SetText(text);
    }
  }

  Event<const std::string& /*game*/, TournamentType> LaunchGameEvent;

 protected:
  void OnCreated() override {
    PopupComponent::OnCreated();
    for (const auto& row : rows) {
      const auto& button = row.TournamentSelectButton;
      if (button) button->ClickEvent.Add(this, &TournamentSelectPopup::ClickHandler);
    }
  }

 private:
  // One choice is enough.
  void ClickHandler(Foundation::IAnalyticButton& clicked) {
    // The handler is added only to buttons of this class, so the cast to a reference holds; with
    // another class it would throw.
    const auto& chosen = dynamic_cast<TournamentSelectImageButton&>(clicked);
    // A locked choice leaves the handlers in place, so the player can still tap another row.
    if (!chosen.LeadsSomewhere()) return;
    for (const auto& row : rows) {
      const auto& button = row.TournamentSelectButton;
      if (button) button->ClickEvent.Remove(this, &TournamentSelectPopup::ClickHandler);
    }
    LaunchGameEvent(gameId, chosen.TournamentType());
  }

  std::string gameId;
  std::vector<TournamentSelectComponents> rows;
};
static const Registered<TournamentSelectPopup> registeredTournamentSelectPopup;

}  // namespace Vorq::Casino

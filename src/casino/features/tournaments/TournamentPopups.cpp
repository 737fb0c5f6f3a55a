#include "TournamentSelectMenu.h"
#include "casino/features/Feature.h"

namespace Vorq::Casino {

// The rules of a tournament.
class TournamentInfoPopup final : public PopupComponent {
 public:
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields(NAMED(type, infoText));
  }

  void SetConfigurationData(const ITournamentModel& model) {
    const TournamentConfiguration rules = model.GetTournamentConfigurationByType(type);
    infoText->SetText("%RoomSize%", std::to_string(rules.RoomSize), true);
    infoText->SetText("%PayoutPlacings%", std::to_string(rules.PayoutPlacings));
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
  void Describe(Fields& fields) override {
    PopupComponent::Describe(fields);
    fields("TournamentSelectButtons, TournamentInfoTexts", buttons, infoTexts);
  }

  void SetGameId(const std::string& id) { gameId = id; }
  void SetConfigurationData(const ITournamentModel& model, int playerLevel) {
    for (size_t i = 0; i < buttons.size(); ++i) {
      TournamentConfiguration rules = model.GetTournamentConfigurationByType(buttons[i]->TournamentType());
      rules.Unlocked = rules.UnlockLevel <= playerLevel;
      buttons[i]->SetConfiguration(rules, rules.CurrentlyEntered);
      if (i >= infoTexts.size()) continue;
      infoTexts[i]->SetText("%DT%", std::to_string(rules.RoomSize), true);
      infoTexts[i]->SetText("%DT2%", std::to_string(rules.PayoutPlacings));
    }
  }

  Event<const std::string& /*game*/, TournamentType> LaunchGameEvent;

 protected:
  void OnCreated() override {
    PopupComponent::OnCreated();
    for (const auto& button : buttons) button->ClickEvent.Add(this, &TournamentSelectPopup::ClickHandler);
  }

 private:
  // One choice is enough.
  void ClickHandler(Foundation::IAnalyticButton& clicked) {
    const auto& chosen = dynamic_cast<TournamentSelectImageButton&>(clicked);
    if (!chosen.LeadsSomewhere()) return;
    for (const auto& button : buttons) button->ClickEvent.Remove(this, &TournamentSelectPopup::ClickHandler);
    LaunchGameEvent(gameId, chosen.TournamentType());
  }

  std::string gameId;
  std::vector<Ref<TournamentSelectImageButton>> buttons;
  std::vector<Ref<PlaceholderText>> infoTexts;  // in the order of the buttons
};
static const Registered<TournamentSelectPopup> registeredTournamentSelectPopup;

}  // namespace Vorq::Casino

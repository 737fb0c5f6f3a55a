#pragma once

#include "base/ServerTexts.h"
#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

// The tournaments of the casino. Whoever spins in the games of one competes in it.
enum class TournamentType { BrimVolt, TrellVane, ZephRinn, QuarroRace, None };

struct TournamentTypes {
  static TournamentType ConvertTypeStringToEnum(std::string_view type) {
    return Integration::FromServerText(names, type, TournamentType::None);
  }

 private:
  static constexpr std::string_view names[] = {"Default", "TrellVane", "ZephRinn", "QuarroRace"};
};

enum class TournamentState { Idle, Active, CalculatingResults, Intermission };

struct TournamentConfiguration {
  std::int64_t PayoutPlacings = 0;  // how many win something
  int RoomSize = 0;                 // how many compete
  int UnlockLevel = 0;              // of the player
};

class ITournamentModel : public virtual IDataUpdateModel {
 public:
  virtual TournamentState CurrentState() const { return TournamentState::Idle; }
  virtual TournamentConfiguration GetTournamentConfigurationByType(TournamentType type) const { return {}; }
  virtual void SetTournamentTypeUnderMaintenance(TournamentType type, bool isUnderMaintenance,
                                                 const std::string& message) {}

  Event<> TournamentEnteredIntermissionEvent;
};

}  // namespace Vorq::Casino

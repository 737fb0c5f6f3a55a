#pragma once

#include "casino/model/IDataUpdateModel.h"

namespace Vorq::Casino {

enum class DailyChallengeSetType { Default, Additional };
enum class DailyChallengeStatus { InProgress, CollectAvailable, Collected };

class IDailyChallengesModel : public virtual IDataUpdateModel {
 public:
  virtual bool IsUnderMaintenance() const { return false; }
  virtual std::string UnderMaintenanceMessage() const { return {}; }

  virtual DailyChallengeSetType SetType() const { return DailyChallengeSetType::Default; }
  virtual DailyChallengeStatus State() const { return DailyChallengeStatus::InProgress; }
  virtual bool Completed() const { return false; }  // all of the set
  virtual bool Collected() const { return false; }  // and their rewards
  virtual int DailyChallengesCompleted() const { return 0; }
  virtual int DailyChallengesCollected() const { return 0; }
  virtual std::optional<std::int64_t> ExpiryTime() const { return {}; }
  // What the button of the challenges has to tell.
  virtual std::string Message() const { return {}; }
  virtual bool ShowCountdown() const { return false; }
};

}  // namespace Vorq::Casino

#pragma once

#include "engine/Engine.h"

namespace Vorq::Casino {

// Tells when a while has passed, in real time, to anyone who asked:
//
//   timer = TimeManager::AddListener(30);   // and OnTimeComplete comes with this id
class TimeManager : public Component {
 public:
  static inline Event<const std::string&> OnTimeComplete;  // the id of what has come due

  // Without a duration it is due in every frame until it is removed.
  static std::string AddListener(float duration);
  static void RemoveListener(const std::string& id);

 protected:
  void Update() override;

 private:
  struct Timer {
    std::string id;
    std::optional<double> deadline;
  };
  static inline std::vector<Timer> timers;
};

}  // namespace Vorq::Casino

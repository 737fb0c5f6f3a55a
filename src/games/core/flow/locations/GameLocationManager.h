#pragma once

#include "GameLocationData.h"
#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Keeps a game's location. A reply names the next one; the player gets there when the spin has been presented. Simple
// games do without this manager.
class GameLocationManager : public Component {
 public:
  static Ref<GameLocationManager> Instance() { return instance; }

  // Nothing before the first reply.
  const std::optional<GameLocationData>& Data() const { return data; }

  void SetGameLocation(const std::string& previous, const std::string& current, const std::string& next);
  void SetGameLocation(const std::string& current, const std::string& next, bool updatePreviousLocation);
  void SetNextLocation(const std::string& next, bool updatePreviousLocation);
  void MoveToNextLocation();

  // Only the forwarder that reports first is listened to.
  using Forwarder = Ref<IDataReceived<GameLocationData>>;
  void UpdateLocationFromForwarder(const Forwarder& forwarder, const GameLocationData& location);
  void UpdateNextLocationFromForwarder(const Forwarder& forwarder, const std::string& next);

  static inline Event<const GameLocationData&> OnGameLocationChanged;

 protected:
  void OnCreated() override { instance = this; }

 private:
  bool VerifyForwarder(const Forwarder& forwarder);

  static inline Ref<GameLocationManager> instance;

  std::optional<GameLocationData> data;
  Forwarder dataForwarder;
};

}  // namespace Games::Shared

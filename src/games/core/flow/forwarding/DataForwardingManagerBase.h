#pragma once

#include "games/core/conditions/IDataParsingConditional.h"
#include "games/core/data/IDataForwardedListener.h"
#include "games/core/data/IDataForwarder.h"

namespace Games::Shared {

// Hands the game server's replies to those parts of a game that want something of them. Each scene of a game has a
// manager. The game's controller hears the server, and for every reply all managers keep step:
//
//   1. the pre-forwarded listeners of all managers
//   2. manager by manager, as they were started: conditions that read the reply, then the forwarders
//   3. the all-forwarded listeners of all managers
//   4. the scene controllers
//
// so that a listener of one scene finds the values of all scenes in place. In 1, 3 and 4 managers of a higher priority
// come first. One part that fails is reported, and the others get theirs.
class DataForwardingManagerBase : public Component {
 public:
  void Describe(Fields& fields) override;

  // Goes through all steps with those managers that want the message. One that has it already is passed over.
  static void ForwardToAll(const INetworkData& message);
  // Goes through all steps for this manager alone. For a scene that came when the reply had already been there.
  void ManuallyUpdateData(const INetworkData& message);
  // The last message that was forwarded here.
  const INetworkData& ReceivedData() const { return receivedData; }

  bool operateInactive = true;  // also while the object is switched off
  int priority = 0;

  // Comes before all of that, for whoever keeps something of each message by itself.
  static inline Event<const INetworkData&> MessageArrives;

 protected:
  void OnStarted() override;
  void OnDestroyed() override;

  // Whether this manager forwards replies to that command.
  virtual bool ValidataCommand(const std::string& command) const = 0;
  virtual std::vector<Ref<IPreDataForwardedListener>> PreDataForwardedListeners() const = 0;
  virtual std::vector<Ref<IAllDataForwardedListener>> AllDataForwardedListeners() const = 0;
  // The conditions that decide what is forwarded, as far as they read replies.
  virtual std::vector<Ref<IDataParsingConditional>> ParsingConditions() const = 0;
  virtual void UpdateForwarders(const std::string& command, const INetworkData& message) = 0;
  // When all listeners have been told.
  virtual void AllManagersForwarded(const std::string& command) {}

  // Whose scene, the parent of a manager, that object is in, also while that one still sleeps. Nullptr when it is in
  // none.
  static const DataForwardingManagerBase* ManagerOf(const SceneObject& object);
  // The scene of a location in a reply. Not every server names it. Then the game knows where it plays what.
  static std::string SceneOf(const INetworkData& location);

 private:
  using Managers = std::vector<Ref<DataForwardingManagerBase>>;
  bool Accepts(const std::string& command, const INetworkData& message);
  void Forward(const std::string& command, const INetworkData& message);
  void InvokePreDataForwarded(const std::string& command);
  void InvokeAllDataForwarded(const std::string& command);

  static inline Managers managers;  // as they were started

  INetworkData receivedData;
  std::string lastRequestId;
};

}  // namespace Games::Shared

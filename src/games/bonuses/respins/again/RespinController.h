#pragma once

#include <optional>

#include "games/core/conditions/ConditionalBase.h"
#include "games/core/data/IDataForwarder.h"
#include "games/core/reels/ReelController.h"
#include "games/core/reels/symbols/Symbol.h"

namespace Games::Shared {

// What the server says of reels that turn once more.
struct IRespinData {
  std::vector<int> EligibleReels;
  bool RespinTriggered = false;  // they will, with the next spin
  bool RespinActive = false;     // they have, with this one
  bool LastSpin = false;         // the player comes back to it
};

class RespinForwarder : public Component, public virtual IDataForwarder {
 public:
  void ForwardData(const INetworkData& networkData) override;
  void ForwardParsedData(const IRespinData& parsedRespinData);

  // Nothing, when the reply tells of no spin.
  Event<const std::optional<IRespinData>&> ForwardRespinData;

 private:
  static std::optional<IRespinData> ExtractRespinData(const INetworkData& data);
};

// A symbol that stands out while other reels turn again.
class IRespinSymbol {
 public:
  virtual ~IRespinSymbol() = default;
  virtual Ref<ClipPlayer> RespinAnimationComponent() const = 0;
  virtual Ref<ClipPlayer> DefaultAnimationComponent() const = 0;  // moves the symbol itself
};

class RespinSymbol : public Symbol, public virtual IRespinSymbol {
 public:
  void Describe(Fields& fields) override;

  Ref<ClipPlayer> RespinAnimationComponent() const override { return respinAnimationComponent; }
  Ref<ClipPlayer> DefaultAnimationComponent() const override { return Get<ClipPlayer>(); }

  Ref<ClipPlayer> respinAnimationComponent;
};

enum class RespinState { Triggered, Active, Inactive };

// Knows whether some reels are about to turn once more, and lets that happen by itself. It passes meanwhile. The steps
// before a spin say when the respin is being played.
class RespinController : public ConditionalBase {
 public:
  void Describe(Fields& fields) override;

  bool RespinTriggered() const { return newState == RespinState::Triggered; }
  // From here on it is played, or no longer.
  bool CheckForRespinTriggered();
  bool IsPlaying() const { return isPlaying; }
  // In the one that is played. Its reply may be there before they turn, and names those of the next one.
  const std::vector<int>& GetRespinningReels() const { return respinningReels; }
  // The game was closed before they turned.
  bool ActivateAutoPlay() const { return activateAutoPlay; }

  virtual void PlayRespinSymbolReposition();
  virtual void ResetRespinSymbolReposition() { Move({topBack, midBack, bottomBack}); }
  // Only while it is played.
  virtual void PlayRespinAnimation(const std::string& animationName);
  virtual void StopRespinAnimation(const std::string& animationName);

  Ref<RespinForwarder> respinForwarder;
  Ref<ReelController> reelController;
  std::vector<int> applicableReels;  // whose symbols stand out
  // How the first, the second and the third of these symbols come to the front, and go back.
  Ref<Clip> topFront, midFront, bottomFront;
  Ref<Clip> topBack, midBack, bottomBack;

 protected:
  void OnStarted() override;
  virtual void RespinForwarder_ForwardRespinData(const std::optional<IRespinData>& data);

  bool activateAutoPlay = false;

 private:
  // Those that the reels show now.
  void SetRespinSymbols();
  void ReelController_AllReelsStopped();
  void StopHandler();
  void Move(const std::vector<Ref<Clip>>& clips) const;

  RespinState newState = RespinState::Inactive;
  bool isPlaying = false;
  std::vector<int> reelsToRespin;
  std::vector<int> respinningReels;
  std::vector<Ref<IRespinSymbol>> currentRespinSymbols;
};

// For scenes: how a respin stands at the moment of the question.
class RespinCondition : public Component, public virtual IConditional {
 public:
  enum class Checks { Playing, Triggered };

  void Describe(Fields& fields) override { fields(NAMED(respinController, check)); }
  bool Passes() const override {
    return check == Checks::Playing ? respinController->IsPlaying() : respinController->RespinTriggered();
  }

  Ref<RespinController> respinController;
  Checks check = Checks::Playing;
};

}  // namespace Games::Shared

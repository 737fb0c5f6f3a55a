#pragma once

#include "games/bonuses/picks/cycles/PickBonusHosts.h"

// The stall at which the player puts his free games together. He picks several times there, each time among other
// things.
namespace Games::SorelLinne {

using namespace Shared;

// Lets him pick one after another. Whoever comes back goes on where he was.
class FreeGamesPickBonusSceneController : public PickBonusSceneController {
 public:
  void Describe(Fields& fields) override;

  void ShowScene() override;
  void HideScene() override;
  void PerformSceneOutro(Ref<IScene> nextScene, const Event<>& transitionFinished) override;

  void OnPowerHitGameLoaded(const std::string& powerhitFeature, const INetworkData& powerhitData,
                            const INetworkData& persistentData) override;
  void OnPowerHitGameReceivedControl(const std::string& powerhitFeature, const INetworkData& powerhitData,
                                     const INetworkData& persistentData) override;

  std::vector<Ref<IPickBonusPresentation>> MultiplePickPresentations;  // none: there is only the usual one

 protected:
  void OnTransitionInFlowComplete(IDelayElement& step) override;
  void OnPowerHitLoadFlowComplete(IDelayElement& step) override;
  void OnPowerHitControlFlowComplete(IDelayElement& step) override;

 private:
  bool IsAlone() const { return MultiplePickPresentations.empty(); }
  bool IsHere(const std::string& location) const { return location == sceneName || location == featureName; }
  // False when there is none left.
  bool PlayPickPresentation(int pickPresentationIndex);
  void PickPresentationComplete();

  int playingPickPresentationIndex = 0;
};

// What the server keeps for all picks of the stall together, by their names.
class SorelLinnePickPowerhitHelper : public Component {
 public:
  using Items = std::vector<INetworkData>;

  void AddPowerhitData(const std::string& name, Items networkData);
  virtual Items GeneratePowerHitData() const;
  void ResetPowerHitData(const std::string& name);

 private:
  std::vector<std::pair<std::string, Items>> powerhitNetworkData;  // in the order in which they came
};

// One of the picks. Its object's name is that under which the server keeps it.
class MultiPowerhitPickDataHolder : public PickDataHolder {
 public:
  void Describe(Fields& fields) override;

  void ResetData() override;

  Ref<SorelLinnePickPowerhitHelper> PickPowerhitHelper;

 protected:
  void SavePowerHitData(bool startSummary) override;
  bool ParsePowerhitData(const INetworkData& gameData) override;
  INetworkData PickState() const override;

 private:
  Items StateOfAll(bool startSummary) const;
};

}  // namespace Games::SorelLinne

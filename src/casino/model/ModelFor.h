#pragma once

#include <stdexcept>

#include "IDataUpdateModel.h"

namespace Vorq::Casino {

// Makes the model behind a contract, beside the root model. Empty in a casino that goes without it.
template <class Contract>
inline Contract& (*makeModel)(SceneObject& owner) = nullptr;

// Says which class stands behind a contract of the casino's models. The class's .cpp has one:
//
//   static const ModelFor<IBingoModel, BingoModel> bingo;
//
// Without one the contract itself answers, as for a new account; a promotion is not there. Two classes for one contract
// are refused.
template <class Contract, std::derived_from<Contract> Model>
class ModelFor {
 public:
  ModelFor() {
    if (makeModel<Contract>) throw std::logic_error("two features want " + ContentName(typeid(Contract)));
    makeModel<Contract> = [](SceneObject& owner) -> Contract& { return owner.Add<Model>(); };
  }
};

// The models that only their own features know.
inline auto& OwnModels() {
  static std::vector<IDataUpdateModel& (*)(SceneObject & owner)> makers;
  return makers;
}

// A model that nobody asks but its own feature. It needs no contract and no place in ICasinoModel:
//
//   static const OwnModel<TenthSpinModel> model;
//   ICasinoModel::Instance()->Find<TenthSpinModel>()->SpinsLeft();
template <std::derived_from<IDataUpdateModel> Model>
class OwnModel {
 public:
  OwnModel() {
    OwnModels().push_back([](SceneObject& owner) -> IDataUpdateModel& { return owner.Add<Model>(); });
  }
};

}  // namespace Vorq::Casino

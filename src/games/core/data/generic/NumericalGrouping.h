#pragma once

#include <numeric>

#include "games/core/data/IDataReceived.h"

namespace Games::Shared {

// Several numbers of a game as one, of which some are added and some taken away: the total without what has been shown.
// It tells its value whenever one of them tells a new one; those that only hold a value are read when it is wanted.
template <class T>
class NumericalGrouping : public Component, public virtual IDataReceived<T>, public virtual IDataContainer<T> {
 public:
  void Describe(Fields& fields) override {
    fields("_itemsToAdd", itemsToAdd);
    fields("_itemsToSubtract", itemsToSubtract);
  }

  std::vector<T> ItemsToAdd() const { return ValuesOf(added); }
  std::vector<T> ItemsToSubtract() const { return ValuesOf(subtracted); }

  std::vector<Ref<SceneObject>> itemsToAdd;
  std::vector<Ref<SceneObject>> itemsToSubtract;

 protected:
  void OnCreated() override {
    Take(itemsToAdd, added);
    Take(itemsToSubtract, subtracted);
  }

 private:
  struct Items {
    std::vector<Ref<IDataContainer<T>>> containers;
    std::vector<T> received;  // what each of the others has told last
  };

  void Take(const std::vector<Ref<SceneObject>>& objects, Items& items) {
    for (const auto& object : objects) {
      if (!object) continue;
      if (const auto source = object->template Get<IDataReceived<T>>()) {
        items.received.emplace_back();
        source->DataReceived.Add({this, [this, &items, index = items.received.size() - 1](DataArgument<T> value) {
                                    items.received[index] = value;
                                    this->DataReceived(this->Data());
                                  }});
      } else if (const auto container = object->template Get<IDataContainer<T>>()) {
        items.containers.emplace_back(container);
      }
    }
  }

  static std::vector<T> ValuesOf(const Items& items) {
    std::vector<T> values;
    for (const auto& container : items.containers) values.push_back(container ? container->Data() : T());
    values.insert(values.end(), items.received.begin(), items.received.end());
    return values;
  }

  Items added, subtracted;
};

class LongGrouping : public NumericalGrouping<std::int64_t> {
 public:
  std::int64_t Data() const override { return SumOf(ItemsToAdd()) - SumOf(ItemsToSubtract()); }

 private:
  static std::int64_t SumOf(const std::vector<std::int64_t>& values) {
    return std::accumulate(values.begin(), values.end(), std::int64_t{0});
  }
};

}  // namespace Games::Shared

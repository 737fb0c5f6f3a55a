#pragma once

#include <vector>

#include "Scrollbar.h"
#include "engine/scenes/FindBelow.h"

namespace Engine {

// A row of a LongList. It shows one item after another: what leaves the list on one side comes back on the other.
class ListRow : public Component {
 public:
  // Which item it shows.
  int ItemIndex() const { return itemIndex; }

 protected:
  friend class LongList;

  // Finds the parts of the row. Once, when it has been made from its template.
  virtual void CollectViews() {}
  // The first T on the object at a path below the row, such as "Images/Text_Name", even while that is switched off.
  template <class T>
  T* Part(std::string_view path) const {
    const SceneObject* const object = FindBelow(Owner(), path);
    return object ? object->Get<T>() : nullptr;
  }

 private:
  int itemIndex = -1;
};

// What flies on when the player lets it go. The next touch stops it, and is no tap on what lies in it.
class IFlyingList {
 public:
  virtual ~IFlyingList() = default;
  // Whether that can be seen now.
  virtual bool IsFlying() const = 0;
};

// A column of any length, of which only what can be seen exists: a thousand gifts take as many rows as fit into the
// rectangle of the list, and one more. The player pulls it, throws it, turns the wheel of the mouse or drags its bar.
//
//   class PrizeList final : public LongList {
//     ListRow& CreateViewsHolder(int) override { return MakeRow<PrizeRow>(rowTemplate); }
//     void UpdateViewsHolder(ListRow& row) override { dynamic_cast<PrizeRow&>(row).Show(prizes[row.ItemIndex()]); }
//   };
//   prizeList->ResetItems(prizes.size());
//
// A ClipRect beside it cuts off what stands over, and a graphic there takes touches between the rows.
class LongList : public Component, public virtual IPointerHandler, public virtual IFlyingList {
 public:
  void Describe(Fields& fields) override;

  // Shows that many items from now on. The list stays where it is, as far as it still reaches.
  void ResetItems(size_t count);
  size_t ItemCount() const { return sizes.size(); }
  // Shows the items in sight anew, for those who have changed them.
  void Refresh();

  // Brings an item to the top, as far as the list reaches: within that time, or at once.
  void ScrollTo(int itemIndex, float duration = 0);
  // How much lies above what can be seen.
  float Offset() const { return offset; }
  bool IsFlying() const override;

  // The list has moved, whoever moved it.
  Event<> ScrollPositionChanged;

  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;
  void OnRectChanged() override;
  void Update() override;

  // Makes a row that can show this item.
  virtual ListRow& CreateViewsHolder(int itemIndex) = 0;
  // Shows the row's item in it.
  virtual void UpdateViewsHolder(ListRow& row) = 0;
  // Whether a row that has left the list may show this item next.
  virtual bool IsRecyclable(const ListRow& /*row*/, int /*itemIndex*/) const { return true; }
  // The height of each item, where they differ.
  virtual void CollectItemsSizes(std::vector<float>& /*sizes*/) const {}

  // A copy of the template that is a T.
  template <class T>
  T& MakeRow(const Ref<SceneObject>& rowTemplate) {
    SceneObject& object = rowTemplate->Copy(Owner());
    object.SetActive(true);
    return object.Ensure<T>();
  }

 private:
  float WindowLength() const;
  float MaxOffset() const;
  void MoveTo(float newOffset);
  // Takes care that exactly the items in sight have rows, and that these stand where they belong.
  void ShowRows();
  ListRow& RowFor(int itemIndex);
  void Place(const ListRow& row) const;
  void ScrollbarHandler(float position);
  void Stop();
  void Fly(float seconds);
  void Glide(float seconds);
  void FollowWheel();

  Ref<Scrollbar> scrollbar;
  float rowHeight = 100, spacing = 0, margin = 0;

  std::vector<float> sizes, starts;  // starts has one more: where the next would be
  std::vector<Ref<ListRow>> rows;    // in sight, in their order
  std::vector<Ref<ListRow>> spare;   // switched off, until an item of their kind comes into sight
  int showRuns = 0;
  float offset = 0;

  int finger = -1;
  float fingerPlace = 0, pull = 0;  // since the last frame
  float speed = 0;                  // in units a second, when it has been thrown
  struct {
    float from = 0, to = 0, time = 0, duration = 0;
  } glide;
};

}  // namespace Engine

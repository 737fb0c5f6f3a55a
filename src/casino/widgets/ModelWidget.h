#pragma once

#include "casino/model/ICasinoModel.h"
#include "casino/texts/CountdownClock.h"
#include "casino/views/Switch.h"

namespace Vorq::Casino {

// A button or panel that shows how its feature stands, for as long as it can be seen.
//
//   class BingoWidgetButton : public ModelWidget<CasinoWidgetButton, IBingoModel> { … };
template <class Widget, class Model>
class ModelWidget : public Widget {
 public:
  void FindModel() override {
    const auto found = ICasinoModel::Instance()->Find<Model>();
    if (found && found != model) SetModel(found);
  }
  void SetModel(const Ref<IDataUpdateModel>& value) override {
    ClearModelReference();
    model = value.template As<Model>();
    if (!model) return;
    model->DataUpdateEvent.Add(this, &ModelWidget::Refresh);
    ListenTo(*model);
    Refresh();
  }
  void ClearModelReference() override {
    if (model) model->DataUpdateEvent.Remove(this, &ModelWidget::Refresh);
    model = nullptr;
  }

 protected:
  // To what else the model says. Called again and again, so it adds its handlers with AddUnique.
  virtual void ListenTo(Model& /*model*/) {}
  // Shows the model. There is one, and the widget can be seen.
  virtual void ModelUpdateHandler() = 0;

  void OnEnabled() override {
    Widget::OnEnabled();
    Refresh();
  }
  // One whose template lacks a part shows less, and the others are as they should be.
  void Refresh() {
    if (model && Widget::Running()) Guard(*this, "ModelUpdateHandler", [this] { ModelUpdateHandler(); });
  }

  Ref<Model> model;
};

}  // namespace Vorq::Casino

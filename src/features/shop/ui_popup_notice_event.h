#pragma once
#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"

class Label;
class Picture;
struct TableDataProductNotice;

// Shows a product, and leads to its place in the shop.
class UI_PopupNoticeEvent : public Component {
 public:
  static void Describe(Kind<UI_PopupNoticeEvent>& kind);
  void OnStart() override { InitObjectLink(); }
  void OnEnable() override;

  // Without a row it shows the one that it has.
  static void Open(const TableDataProductNotice* row);

 private:
  static inline Ref<UI_PopupNoticeEvent> instance;

  void SetProductData(const TableDataProductNotice* row);
  // Begins with the notice of the hero's level.
  void InitObjectLink();
  void OnClickGoShop();
  void OnClickBackButton() { backEntry.Close(); }

  BackEntry backEntry;
  Ref<SceneObject> btn_shop;
  Ref<Picture> texture;
  Ref<Label> lbl_title;
  const TableDataProductNotice* table = nullptr;
  int ShopCategory = 0;
};

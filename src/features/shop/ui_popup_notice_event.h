#pragma once
#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"

class Label;
class Picture;
struct TableDataProductNotice;

// Advertises a product, with a button that leads to its place in the shop.
class UI_PopupNoticeEvent : public Component {
 public:
  static void Describe(Kind<UI_PopupNoticeEvent>& kind);
  void OnStart() override { SetUpOnce(); }
  void OnEnable() override;

  // Keeps the product on display if `row` is null.
  static void Open(const TableDataProductNotice* row);

 private:
  static inline Ref<UI_PopupNoticeEvent> instance;

  void SetProductData(const TableDataProductNotice* row);
  // Chooses the product to show first: the one for the hero's level, or else the first in the table.
  void SetUpOnce();
  void OnClickGoShop();
  void OnClickBackButton() { backEntry.Close(); }

  BackEntry backEntry;
  Ref<SceneObject> shopButton;
  Ref<Picture> texture;
  Ref<Label> titleLabel;
  const TableDataProductNotice* table = nullptr;
  int shopCategory = 0;
};

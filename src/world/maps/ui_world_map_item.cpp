#include "world/maps/ui_world_map_item.h"

#include "engine/widgets/label.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/support_manager.h"
#include "ui/widgets/ui_utility.h"

COMPONENT(UI_WorldMapItem);

using enum WorldMapItemType;

UI_WorldMapItem& UI_WorldMapItem::MakeUnder(SceneObject& look, Ref<SceneObject> parent,
                                            WorldMapItemType type) {
  UI_WorldMapItem& item = *look.CopyUnder(parent, SceneObject::Place::Zero)->Get<UI_WorldMapItem>();
  item.TYPE = type;
  return item;
}

void UI_WorldMapItem::Describe(Kind<UI_WorldMapItem>& kind) {
  kind.Operation("ButtonClick", &UI_WorldMapItem::ButtonClick);
  kind.Operation("InfoButtonClick", &UI_WorldMapItem::InfoButtonClick);
  kind.Operation("MoveButtonClick", &UI_WorldMapItem::MoveButtonClick);
}

void UI_WorldMapItem::OnCreate() {
  if (const auto move = FindWidget<Label>(Object(), "btn_Move/txt_Move"))
    move->SetText(Text("IDS_Party_Teleport_Btn"));
  if (const auto info = FindWidget<Label>(Object(), "btn_Info/txt_Info"))
    info->SetText(Text("IDS_System_Chat_Title_009"));
}

int UI_WorldMapItem::Id() const {
  const bool isRow =
      (TYPE == NPC_Item || TYPE == WayPoint_Item) && worldmapRegionType != WorldMapRegionType::CASTLE;
  return std::stoi(isRow ? Object().name : Object().Parent()->name);
}

void UI_WorldMapItem::ButtonClick() {
  const auto hub = SupportManager::instance;
  if (!hub) return;
  if (worldmapRegionType == WorldMapRegionType::CASTLE) return hub->CastleMoveButtonClick(Id());
  switch (TYPE) {
    case MainWorld_Item:
      return hub->MainWorldMapItemClick(Id());
    case World_Item:
      return hub->WorldMapItemClick(Id());
    case Region_Item:
      return hub->RegionMapItemClick(Id());
    case NPC_Item:
      return hub->ListItemClick(Id());
    case WayPoint_Item:
      return hub->WayListItemClick(Id());
    default:
      return;
  }
}

void UI_WorldMapItem::InfoButtonClick() {
  if (TYPE == NPC_Item && SupportManager::instance) SupportManager::instance->OnClick_MonsterInfo(Id());
}

void UI_WorldMapItem::MoveButtonClick() {
  const auto hub = SupportManager::instance;
  if (!hub) return;
  if (TYPE == WayPoint_Item) hub->WayMoveButtonClick(Id());
  if (TYPE == NPC_Item || TYPE == World_Icon) hub->WorldMapItemMoveButtonClick(Id());
  if (TYPE == World_Icon) hub->ListItemClick(Id());
}

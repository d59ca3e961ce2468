#pragma once
#include "engine/scene/kind.h"
#include "protocol/guild/guild_kinds.h"
#include "stage/guild_war/ui_guild_war_data.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Label;
class UI_GuildWarAllocatedMercenaryItem;
class UI_GuildWarAllocatedTower;
class UI_GuildWarDraggingItem;
class UI_GuildWarPanelSelectGeneral;
class UI_GuildWarPreparedScrollItem;

// A guild's defence: six towers, each with a soldier, and three generals. Until the battle begins, leaders
// can change the defence of their own guild. They select a unit in the list and tap its place, or drag it
// there.
class UI_GuildWarPanelDefenceAllocate : public Component {
 public:
  using Unit = UI_GuildWarData::SharedMercenary;

  static void Describe(Kind<UI_GuildWarPanelDefenceAllocate>& kind);

  static bool MayBePlaced(); // returns true if the player can change his guild's defence now
  void Open(bool ofEnemy);

  void ClickedPreparedMercenary(const Unit& unit);
  void ClickedAllocatedTower(std::int32_t place);
  void ClickedAllocatedGeneral(int place);
  bool PlacesSoldiers() const { return defenceAllocateType == GuildStrengthType::Soldier; }
  // Call `DragPreparedMercenary` while a finger drags a unit of the list, and `DropPreparedMercenary` when it
  // lets go.
  void DragPreparedMercenary(const Unit& unit, Vec2 pixel);
  void DropPreparedMercenary(std::int32_t place); // 0 if the finger is over no place
  void Refresh();

  void OnClickSwitch();
  void OnClickAutoAllocate();
  void OnClickSettingComplete();
  void OnClickClose() { backEntry.Close(); }

  Ref<UI_GuildWarDraggingItem> dragged;

 private:
  void Hide();
  void ShowPreparedUnits();

  Ref<Label> guildName, switchLabel;
  Ref<SceneObject> placing, grid; // only visible to players who can change the defence
  std::vector<Ref<UI_GuildWarAllocatedTower>> towers;
  std::vector<Ref<UI_GuildWarAllocatedMercenaryItem>> generals;
  Ref<UI_GuildWarPanelSelectGeneral> selectGeneral;
  RowPool<UI_GuildWarPreparedScrollItem> rows;

  GuildStrengthType defenceAllocateType = GuildStrengthType::Tower; // kind of unit that is being placed
  bool isOfEnemy = false, isPlacing = false;
  BackEntry backEntry;
};

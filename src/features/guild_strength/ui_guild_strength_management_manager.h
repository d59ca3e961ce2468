#pragma once
#include "engine/scene/kind.h"
#include "features/guild_strength/mercenary_manager.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class ScrollView;
class UI_GuildStrengthMernenaryInfoFrame;
class UI_GuildStrengthPanelMaterialInjection;
class UI_GuildStrengthPanelMercenaryReinforce;
class UI_GuildStrengthPanelTowerChange;
class UI_GuildStrengthScrollItem;
class UI_InvenTap;

// The strength of the guild: its towers, soldiers and generals, which every member can feed. The leaders
// bring them up a level, win new ones, and choose which of each kind the guild develops.
class UI_GuildStrengthManagementManager : public Component {
 public:
  static inline Ref<UI_GuildStrengthManagementManager> instance;

  static void Describe(Kind<UI_GuildStrengthManagementManager>& kind);

  // With what the server last told, unless the guild is at war. With a unit's id, that one is chosen.
  static void Open(GuildStrengthType type, std::int32_t unitId);
  void Refresh(); // the server has told more

  void ClickedGuildStrengthTab(int tab);
  void ClickedScrollItem(std::int32_t unitId, bool isLongPress);
  void OnClickReinforce();
  void OnClickChangeTower();
  void OnClickBack() { backEntry.Close(); }

 private:
  void EventOpen(const MercenaryManager& units, GuildStrengthType type);
  void Close();
  void ShowTab(GuildStrengthType type);
  void Show();
  void AskForTarget(std::int32_t unitId);

  Ref<UI_InvenTap> tabs;
  Ref<ScrollView> scroll_view;
  Ref<SceneObject> grid;
  Ref<UI_GuildStrengthMernenaryInfoFrame> infoFrame;
  Ref<UI_GuildStrengthPanelMercenaryReinforce> reinforcePanel;
  Ref<UI_GuildStrengthPanelMaterialInjection> injectionPanel;
  Ref<UI_GuildStrengthPanelTowerChange> changePanel;
  RowPool<UI_GuildStrengthScrollItem> rows;

  MercenaryManager mercenary_manager;
  GuildStrengthType shownType{};
  BackEntry backEntry;
};

// Asks the server how strong the guild is, then opens the window at that kind.
void OpenGuildStrength(GuildStrengthType type = GuildStrengthType::Tower, std::int32_t unitId = 0);
// What was refused about a unit shows that the window is out of date, and what got lost may have been done
// all the same.
void ReadStrengthAnew();

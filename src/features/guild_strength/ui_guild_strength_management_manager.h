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

// The window with the guild's towers, soldiers and generals. Every member can give them material. The leaders
// raise their levels, win new units, and choose a target of each kind, which the guild develops.
class UI_GuildStrengthManagementManager : public Component {
 public:
  static inline Ref<UI_GuildStrengthManagementManager> instance;

  static void Describe(Kind<UI_GuildStrengthManagementManager>& kind);
  void OnCreate() override;

  // Opens the window with the server's last data, unless the guild is at war. Selects the unit if `unitId`
  // isn't 0.
  static void Open(GuildStrengthType type, std::int32_t unitId);
  void Refresh(); // call this when the server has sent new data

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
  Ref<ScrollView> scrollView;
  Ref<SceneObject> grid;
  Ref<UI_GuildStrengthMernenaryInfoFrame> infoFrame;
  Ref<UI_GuildStrengthPanelMercenaryReinforce> reinforcePanel;
  Ref<UI_GuildStrengthPanelMaterialInjection> injectionPanel;
  Ref<UI_GuildStrengthPanelTowerChange> changePanel;
  RowPool<UI_GuildStrengthScrollItem> rows;

  MercenaryManager mercenaryManager;
  GuildStrengthType shownType{};
  BackEntry backEntry;
};

// Requests the state of the guild's units, and then opens the window with that kind.
void OpenGuildStrength(GuildStrengthType type = GuildStrengthType::Tower, std::int32_t unitId = 0);
// Requests the state of the guild's units again. The window is out of date if the server has refused
// something, and a lost request may have been carried out all the same.
void ReadStrengthAnew();

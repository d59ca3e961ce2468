#pragma once
#include "stage/guild_war/ui_guild_war_data.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

class Label;
class Sprite;

// Row for a general who can be placed, or for the player himself.
class UI_GuildWarPreparedGeneralScrollItem : public Component {
 public:
  static void Describe(Kind<UI_GuildWarPreparedGeneralScrollItem>& kind);
  void SetInfo(const UI_GuildWarData::SharedMercenary& unit);
  void OnClick();

 private:
  std::int32_t id = 0;
  Ref<Sprite> icon;
  Ref<Label> levelName, desc;
  Ref<SceneObject> allocated, selected;
};

// Panel in which a leader chooses the general for a place.
class UI_GuildWarPanelSelectGeneral : public Component {
 public:
  static void Describe(Kind<UI_GuildWarPanelSelectGeneral>& kind);
  void Open(std::int32_t place);
  void ClickedPreparedGeneral(std::int32_t id);
  void OnClickDecision();
  void Close() { backEntry.Close(); }

 private:
  void Hide();
  void Show();

  Ref<SceneObject> grid;
  RowPool<UI_GuildWarPreparedGeneralScrollItem> rows;
  BackEntry backEntry;
};

#pragma once
#include "engine/widgets/control.h"
#include "stage/guild_war/ui_guild_war_data.h"

class Label;
class Sprite;

// Shows a placed unit: a tower, the soldier on it, or a general. Shows nothing for an empty place.
class UI_GuildWarAllocatedMercenaryItem : public Component {
 public:
  static void Describe(Kind<UI_GuildWarAllocatedMercenaryItem>& kind);
  void SetInfo(const UI_GuildWarData::SharedMercenary& unit);

 private:
  Ref<SceneObject> shown; // hidden if the place is empty
  Ref<Sprite> icon;
  Ref<Label> level, name;
};

// A place for a tower with its soldier.
class UI_GuildWarAllocatedTower : public Component {
 public:
  static void Describe(Kind<UI_GuildWarAllocatedTower>& kind);
  void SetInfo(std::int32_t place, const UI_GuildWarData::Location* location); // null if the place is empty
  // The arrow shows that the selected unit can be placed here.
  void SetArrow(bool invites) { arrow->SetActive(invites); }
  std::int32_t Place() const { return index; }
  void OnClick();
  void OnClickSoldier();

 private:
  std::int32_t index = 0;
  Ref<SceneObject> arrow;
  Ref<Sprite> glow;
  Ref<UI_GuildWarAllocatedMercenaryItem> tower, soldier;
};

// Row for a tower or soldier that can be placed. A tap selects the unit. If the player holds the row, the
// unit follows his finger.
class UI_GuildWarPreparedScrollItem : public Control {
 public:
  static void Describe(Kind<UI_GuildWarPreparedScrollItem>& kind);
  void SetInfo(const UI_GuildWarData::SharedMercenary& unit, bool isBright);

  void OnPress(const Touch& touch) override;
  void OnFrame() override;
  bool OnDrag(const Touch& touch) override;
  void OnRelease(const Touch& touch) override;
  void OnClick() override;

 private:
  UI_GuildWarData::SharedMercenary mercenary;
  Ref<UI_GuildWarAllocatedMercenaryItem> view;
  Ref<Label> combatPower;
  // RealTime() of the press; `nullopt` once the finger scrolls the list or lets go.
  std::optional<double> pressed;
  Vec2 finger{0};
  bool isDragged = false;
};

// The unit that a finger drags to its place.
class UI_GuildWarDraggingItem : public Component {
 public:
  static void Describe(Kind<UI_GuildWarDraggingItem>& kind);
  void Show(const UI_GuildWarData::SharedMercenary& unit, Vec2 pixel);
  void Follow(Vec2 pixel);

 private:
  Ref<Sprite> icon;
};

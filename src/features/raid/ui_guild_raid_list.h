/*
 * Declares the window with the guild's raids and the row that stands for one raid in it. The
 * window holds its rows in a pool; a row takes its raid through InitDataGuildRaid and can tell
 * through Now which of three states applies. Both classes are components that list their widgets
 * in Describe.
 */
#pragma once
#include <memory>
#include <optional>

#include "engine/scene/object.h"
#include "ui/hub/back_entry.h"
#include "ui/lists/row_pool.h"

template <class T>
class Kind;
class Label;
class Sprite;
class Tween;
struct TableDataGuildRaid;

// A raid of the guild: its leader unlocks and opens it, and then every member can enter.
class UI_GuildRaid_Slot : public Component {
 public:
  static void Describe(Kind<UI_GuildRaid_Slot>& kind);
  void OnFrame() override;

  void InitDataGuildRaid(const TableDataGuildRaid& raid);
  void OnClicked_Enter() const;

 private:
  enum class State { Locked, Closed, Open };

  State Now() const;
  void UnlockEffectOn();
  void UnlockEffectEnd();
  void SetDesc(State state) const;
  static void SendUnlockPacket(std::int32_t id);
  static void SendOpenRaid(std::int32_t id, int costType);
  void UnlockPopup() const;
  void BuyPopup() const;
  void EntryGuildRaid() const;

  Ref<Sprite> pictureSprite;
  Ref<Label> titleLabel, guildRaidDescLabel, timeLabel;
  Ref<SceneObject> lockObject, chainObject, effectObject;
  Ref<Tween> lockFades;
  // The row doesn't own the raid, so the table row behind it must outlive this pointer. A new row
  // has none.
  const TableDataGuildRaid* raid = nullptr;
  // Empty in a new row, so it equals none of the three states until one is stored.
  std::optional<State> shown;
};

// The list of the guild's raids, in the guild's lobby.
class UI_GuildRaidList : public Component {
 public:
  static inline Ref<UI_GuildRaidList> instance;
  static void Open();

  static void Describe(Kind<UI_GuildRaidList>& kind);
  void OnCreate() override;
  void EventCloseRaidList() { backEntry.Close(); }

 private:
  void Close();

  BackEntry backEntry;
  Ref<SceneObject> grid;
  Ref<Tween> fades, slides;
  RowPool<UI_GuildRaid_Slot> rows;
};

/*
 * Offers a field's window calls as a component whose setters do nothing, and whose sign board is a
 * null reference that callers must check.
 */
#pragma once
#include "engine/component.h"
#include "stage/ui_dungeon_sign_board.h"

// The root of a field's windows.
class UI_WorldMap : public Component {
 public:
  static inline Ref<UI_WorldMap> instance;

  void VisibleOff() {}
  void ClearUI() {}
  bool GetActiveSelf_GlobalUIBG() const { return false; }
  void SetVisible_BG(bool /*visible*/) {}
  void SetCastleOccupation(bool /*occupied*/) {}
  Ref<UI_DungeonSignBoard> GetDungeonSignBoard() const { return {}; }
};

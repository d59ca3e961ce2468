#pragma once
#include "engine/scene/object.h"
#include "protocol/field/player_kills.h"
#include "ui/popups/popup.h"

// Modes that decide which players the hero may attack.
enum class E_PK_MODE : std::int32_t { NORMAL, JUDGEMENT, PARTY_GUILD, MURDERER };

// The window for choosing one of these modes. It also shows the hero's penalties and rivals.
class UI_WorldMap_PK : public Popup {
 public:
  static constexpr int MAX_PK_RECORD = 5;
  static constexpr float MAX_HISTORY_UPDATE_TIME = 1; // seconds
  static constexpr std::int32_t REVENG_MOVE_TICKET_ITEM_ID = 57001001, REVENG_MOVE_TICKET_COUNT = 1;

  static void Describe(Kind<UI_WorldMap_PK>& kind);
  void OnFrame() override;

  void Initialize(int pkMode, int pkState, int pkPoint);

  void OnClickPKNormal() { Choose(E_PK_MODE::NORMAL); }
  void OnClickPKJudgement() { Choose(E_PK_MODE::JUDGEMENT); }
  void OnClickPKPartyAndGuild() { Choose(E_PK_MODE::PARTY_GUILD); }
  void OnClickPKMurderer() { Choose(E_PK_MODE::MURDERER); }
  void OnClickPKDesc() { popupObject->SetActive(true); }
  void OnCickDescClose() { popupObject->SetActive(false); }
  void OnClickTeleport(int slot);
  void OnClickPlayersNearby();
  void OnClickClose();

 private:
  void CloseEvent();
  void Choose(E_PK_MODE mode);
  void OnClickPopupTeleport(int slot, const CSPACKET_CNPKRANK_BASIC& rival);
  void UpdatePKPoint(int point);
  void UpdatePkPenalty(int point);
  void ShowPenalties(int againstPlayers, int againstMonsters); // in hundredths of a percent
  void UpdateSelectPosition(int mode);
  void UpdatePKState(int state);
  void UpdatePKRecord();
  SceneObject& Slot(int index) const;

  Ref<SceneObject> popupObject, modeMark;
  // copy of the shown list, because the player's own may be newer
  std::vector<CSPACKET_CNPKRANK_BASIC> shownRivals;
  double historyUpdateTime = 0;
};

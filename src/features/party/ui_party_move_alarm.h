#pragma once
#include <optional>
#include <string>

#include "engine/base/date.h"
#include "engine/scene/object.h"

template <class T>
class Kind;
class Label;
struct Receive_PortalWarp_PartyMove_Ask;

enum class eALARM_TYPE : std::int32_t { DEFAULT, SIMPLE }; // DEFAULT: to another region; SIMPLE: into a raid

// Asks the party whether it follows one of its members through a portal. While this is shown, menus and other
// portals can't be used.
class UI_PartyMove_Alarm : public Component {
 public:
  static constexpr int DIALOGTIME_SEC = 60;

  static inline Ref<UI_PartyMove_Alarm> instance;
  static bool IsMoving() { return instance && instance->IsVisible(); }

  static void Describe(Kind<UI_PartyMove_Alarm>& kind);
  void OnCreate() override;

  bool IsVisible() const { return Object().Active(); } // also true if a window covers this one
  void Received_PartyMove_Ask(const Receive_PortalWarp_PartyMove_Ask& ask);
  void Received_Reject(float waitTime);
  void HandleTimeout();
  void OnClicked_Alarm(); // folds the answers away, or shows them
  void ResetAlarm(); // call this when the move is over, whatever the result is
  void SetVisible_PopUpRaid(bool visible); // called when the alarm's turn begins and ends

 private:
  void EndMove() { ResetAlarm(); }
  void UpdateLimitTime();
  double SecondsLeft() const;
  void InitAlarmInfo(int portal);
  std::optional<Vec3> ShowDungeonSignBoard(int portal) const;
  void CloseNotice();

  Ref<SceneObject> popupCommonObject, popupRaidObject;
  Ref<Label> contentsLabel;
  eALARM_TYPE eCurrentType = eALARM_TYPE::DEFAULT;
  DateTime limitTimeDay{};
  std::string alarmMessage;
  int portalIndex = 0;
  bool hasBegun = false; // the player himself has started the move
  double remainEventRaidTime = 0; // seconds for which the raid was still open when the question came
};

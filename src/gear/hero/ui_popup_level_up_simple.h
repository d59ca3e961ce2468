#pragma once
#include <vector>

#include "core/events/event_params.h"
#include "ui/popups/common_popup.h"

class Label;
class Widget;

// Shows what a level-up has given: stats, points and power. Events open and close it.
class UI_Popup_LevelUp_Simple : public CommonPopup {
 public:
  static void Describe(Kind<UI_Popup_LevelUp_Simple>& kind);

 private:
  void OnCreate() override;
  void RegisterEventObject() override;
  void EventOpenPopup(const EventParamPopupLevelUpSimple& param);
  void EventClosePopup();

  void SetContentAbility();
  void SetContentPoint();
  Routine PlayMovingParts();

  EventParamPopupLevelUpSimple data;
  Ref<Label> levelLabel, textLabel, powerLabel, increaseLabel;
  std::vector<Ref<Label>> abilities; // strength, dexterity, intelligence, vitality
  std::vector<Ref<SceneObject>> pluses;
  Ref<SceneObject> statusRow, skillRow;
  Ref<Label> pointStatusLabel, pointSkillLabel;
  // All their tweens play when the popup opens. Their fades play backwards before it closes.
  std::vector<Ref<SceneObject>> movingParts;
  std::vector<Ref<Widget>> backgrounds;
  std::vector<Ref<SceneObject>> belowPoints;
  RoutineHandle steps, counting;
};

namespace CommonMethod {

// Opens the popup and updates the hero's action buttons. Does nothing if the hero's id is 0.
void CreateEventOpenPopupLevelUpSimple(const LevelUpParam& levelupInfo, std::int32_t leadCharacterID,
                                       OnClickConfirm onConfirm = {});

} // namespace CommonMethod

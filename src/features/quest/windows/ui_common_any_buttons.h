#pragma once
#include "core/events/popup_types.h"
#include "engine/scene/component.h"

template <class T>
class Kind;
class Label;
class Sprite;
struct EventParamUICommonAnyButtons;

// Card of the NPC next to the hero. Its button opens the NPC's service, such as the smithy.
class UI_CommonAnyButtons : public Component {
 public:
  static void Describe(Kind<UI_CommonAnyButtons>& kind);
  void OnCreate() override;

  void EventOpenAnyButton(const EventParamUICommonAnyButtons& param);
  void EventCloseAnyButton(ButtonType type);
  void EventOnOffMakeNPCPush(bool shown);
  void OpenPopup();
  void OpenMakeItem() const;
  void OpenBossInfo() const;

 private:
  void SlideCard(bool in);

  ButtonType typeButton = ButtonType::All;
  int npcID = 0;
  bool isOffered = false; // the hero is next to an NPC who has a card
  Ref<SceneObject> card;
  Ref<Sprite> portrait, icon;
  Ref<Label> title, content;
};

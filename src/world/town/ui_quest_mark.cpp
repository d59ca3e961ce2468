/*
 * Shows a sign above an NPC and keeps it over his head on the screen. SetMark, Visible_NPCAlarm
 * and Visible_NPCReaction set what is visible and where, and OnLateFrame projects that place
 * through the camera. reactionMark decides between the two uses: NONE means a quest, any other
 * value a service, and the quest's calls then no longer change the sprites or the button.
 */
#include "world/town/ui_quest_mark.h"

#include "engine/animation/tween.h"
#include "engine/drawing/camera.h"
#include "engine/widgets/sprite.h"
#include "ui/hub/page.h"
#include "ui/widgets/sprites_and_widgets.h"
#include "world/town/npc_lobby_controller.h"

COMPONENT(UI_QuestMark);

using enum NPC_REACTION;

namespace {

constexpr Vec3 aboveAnchor{0, 0.3f, 0};

struct NpcButton {
  NPC_REACTION reaction;
  int icon;
  // Stays 0 for buttons that open no shop, and is handed to UseNpcButton on a click.
  int shopCategory = 0;
};
constexpr NpcButton npcButtons[] = {{NONE, 1},           {MAKEITEM, 2},         {BOSSINFO, 8},
                                    {STORAGE, 9},        {POTIONSTORE, 11, 31}, {EQUIPMENTSTORE, 12, 11},
                                    {GOLDSTORE, 10, 21}, {GUILDSTORE, 10, 8}};

const NpcButton& ButtonOf(NPC_REACTION reaction) {
  const auto found = std::ranges::find(npcButtons, reaction, &NpcButton::reaction);
  // An unlisted reaction gets the quest's button, so NONE has to remain the first row.
  return found == std::end(npcButtons) ? npcButtons[0] : *found;
}

void Show(SceneObject& widget, bool visible) {
  // Without this check, repeated calls with the same state would restart the animation each time.
  if (widget.Active() == visible) return;
  widget.SetActive(visible);
  if (const auto tween = widget.Get<Tween>(); tween && visible) tween->Restart();
}

} // namespace

void UI_QuestMark::Describe(Kind<UI_QuestMark>& kind) {
  kind.Widget("Frame", &UI_QuestMark::frameObject);
  kind.Widget("Frame/spt_suggest", &UI_QuestMark::suggestSprite);
  kind.Widget("Frame/spt_reward", &UI_QuestMark::rewardSprite);
  kind.Widget("Frame/btn_alarm", &UI_QuestMark::alarmButton);
  kind.Widget("Frame/btn_alarm/spt_icon_bg", &UI_QuestMark::iconSprite);
  kind.Member("placeAboveSign", &UI_QuestMark::placeAboveSign);
  kind.Operation("OnClicked_NPCAlarm", &UI_QuestMark::OnClicked_NPCAlarm);
}

void UI_QuestMark::OnLateFrame() {
  const auto world = Camera::Main();
  const auto interface = InterfaceCamera::Of(Object());
  if (!world || !interface || !markPosition) return;
  const Vec3 seen = world->ToViewport(*markPosition);
  frameObject->SetPosition(interface->FromViewport(seen));
  // A negative depth means the NPC is behind the camera, where his projected place would be
  // misleading.
  frameObject->SetActive(seen.z >= 0);
}

void UI_QuestMark::SetMark(const Vec3& npcPos, NPC_STATUS npcMark) {
  markPosition = npcPos + aboveAnchor;
  // The position above is updated in either case, but a service button must not be replaced by
  // quest signs.
  if (reactionMark != NONE) return;
  questMark = npcMark;
  Show(*suggestSprite, questMark == NPC_STATUS::QUEST_SUGGEST);
  Show(*rewardSprite, questMark == NPC_STATUS::QUEST_REWARD);
  // The quest's button stays hidden until Visible_NPCAlarm shows it.
  Show(*alarmButton, false);
}

void UI_QuestMark::Visible_NPCAlarm(bool visible) {
  if (reactionMark == NONE) ShowButton(visible, placeAboveSign);
}

void UI_QuestMark::Visible_NPCReaction(bool visible, NPC_REACTION reaction, const Vec3& questMarkPos) {
  // Set even when the button is being hidden, so the sign stays in service mode until NONE is
  // passed.
  reactionMark = reaction;
  markPosition = questMarkPos + aboveAnchor;
  ShowButton(visible, Vec3(0));
}

void UI_QuestMark::ShowButton(bool visible, const Vec3& place) {
  alarmButton->SetLocalPosition(place);
  // The number is padded to two digits: MAKEITEM has icon 2 and gives npc/icon_02, while
  // POTIONSTORE gives npc/icon_11.
  CommonMethod::SetSprite(iconSprite, fmt::format("npc/icon_{:02}", ButtonOf(reactionMark).icon));
  Show(*alarmButton, visible);
}

void UI_QuestMark::OnClicked_NPCAlarm() {
  UseNpcButton(reactionMark, ButtonOf(reactionMark).shopCategory);
}

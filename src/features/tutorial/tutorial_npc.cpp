/*
 * Shows the guard's name plate and the arrow that leads to him, and tells a running tutorial when
 * the player enters or leaves his trigger. OnStart creates the arrow hidden. After ShowWay has
 * switched it on, OnLateFrame keeps it at the hero's position and turned towards IconPos.
 */
#include "features/tutorial/tutorial_npc.h"

#include "combat/team/stage_hero.h"
#include "core/helpers/copy_of.h"
#include "engine/physics/collider.h"
#include "engine/scene/scene.h"
#include "features/tutorial/tutorial_manager.h"
#include "tables/local_text.h"
#include "world/windows/ui_world_map_nick_name.h"

COMPONENT(TutorialNPC);

void TutorialNPC::Describe(Kind<TutorialNPC>& kind) {
  kind.Widget("IconPos", &TutorialNPC::IconPos);
  kind.Widget("NickName", &TutorialNPC::nickName);
}

void TutorialNPC::OnStart() {
  guidePoint = CopyOf("Prefabs/Effect/FX_Map_GuideArrow001");
  ShowWay(false);
  // The plate is optional. If its parent in the HUD or its template is missing, the guard has no
  // plate, but the arrow still works.
  const auto hud = FindObject("UI_InGame");
  const auto plates = hud ? hud->FindNamed("UI_InGameMonsterHP") : nullptr;
  const auto pattern = plates ? LoadTemplate("Prefabs/OutGame/CommonLobby/NPCNickName") : nullptr;
  const auto plate = pattern ? pattern->CopyUnder(plates)->Get<UI_WorldMapNickName>() : nullptr;
  if (!plate) return;
  plate->SetInfo(UI_WorldMapNickName::NpcInfo{Text("IDS_NPC_Name_Guard_06"), Text("IDS_NPC_Title_Guard_01")});
  plate->SetTargetPos(nickName);
}

void TutorialNPC::ShowWay(bool shown) {
  if (guidePoint) guidePoint->SetActive(shown);
}

void TutorialNPC::OnLateFrame() {
  const auto hero = StageHero();
  if (!hero || !guidePoint || !guidePoint->Active()) return;
  guidePoint->SetPosition(hero->Position());
  guidePoint->LookAt(IconPos->Position());
  // Keep only the turn about the vertical axis, or the arrow would tilt whenever IconPos is higher
  // than the hero.
  guidePoint->SetEuler({0, guidePoint->Euler().y, 0});
}

void TutorialNPC::OnTriggerEnter(Collider& other) {
  if (other.Object().tag == "Player" && TutorialManager::Running())
    TutorialManager::instance->NPC_TalkBoxActive(true);
}

void TutorialNPC::OnTriggerExit(Collider& other) {
  if (other.Object().tag == "Player" && TutorialManager::Running())
    TutorialManager::instance->NPC_TalkBoxActive(false);
}

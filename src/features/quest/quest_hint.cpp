#include "features/quest/quest_hint.h"

#include "core/global_util.h"
#include "core/settings/edition.h"
#include "engine/scene/assets.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "features/quest/quest_guide_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "hud/hud_hooks.h"
#include "hud/ui_buttons.h"
#include "hud/ui_shinmu.h"
#include "hud/ui_use_skill_tutorial.h"
#include "tables/local_text.h"
#include "tables/rows/kinds/quest_ids.h"
#include "ui/widgets/ui_utility.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/auto_under_way.h"
#include "world/messages/receivers.h"

namespace {

Ref<SceneObject> FormButton() {
  return UI_Shinmu::instance ? UI_Shinmu::instance->Object().Find("btn_Shinmu") : nullptr;
}

// A hint at a button, which shows how the quest is done.
struct Guidance {
  std::int32_t quest;
  Ref<SceneObject> (*button)();
  std::string_view text; // empty: the hint is only a finger
  Vec3 place;
  Vec2 textPlace{0}; // relative to the button; left of the pad, or the text would hide other buttons
  Vec3 scale{1};
};

template <E_BUTTONS button>
Ref<SceneObject> PadButton() {
  return UI_Buttons::instance ? UI_Buttons::GetBtnObject(button) : nullptr;
}

using namespace eQuestIdTutorial;
const Guidance guidances[] = {
    {USE_SKILL_CHARGE, PadButton<E_BUTTONS::CHARGE>, "", {0, -30, 0}},
    {USE_SKILL_THRICE, PadButton<E_BUTTONS::SKILL1>, "IDS_Tutorial_Notice_11", {110, 132, 0}, {-300, 160}},
    {USE_SKILL_SPECIAL, PadButton<E_BUTTONS::SKILL1>, "IDS_Tutorial_Notice_12", {110, 132, 0}, {-300, 160}},
    {USE_SKILL_DEMON, FormButton, "IDS_SuperPower_Button_Desc", {150, 217, 0}, {-121, 157}, {1.6f, 1.6f, 0}},
};

Ref<SceneObject> TemplateOf(const Guidance& guidance) {
  if (guidance.text.empty()) return LoadTemplate("Prefabs/TutorialObj/Finger");
  const bool isSkill = guidance.quest != USE_SKILL_DEMON;
  return LoadTemplate(isSkill && IsKwEdition() ? "Prefabs/TutorialObj/UseSkillTutorial_KW"
                                               : "Prefabs/TutorialObj/UseSkillTutorial");
}

// Places the finger on the button, whatever the layout's own position and scale are.
void LayParts(const SceneObject& guide, const Guidance& guidance) {
  const Vec2 scale(guidance.scale);
  for (const auto& [name, place] : {std::pair("Finger", Vec2(0)), {"ButtonBox", guidance.textPlace}}) {
    const Ref<SceneObject> part = guide.Find(name);
    if (!part) continue;
    part->SetLocalPosition({(place - Vec2(guidance.place)) / scale, 0});
    part->SetLocalScale({1.0f / scale, 1});
  }
}

// Creates the hint at its button. Returns null if the button isn't there.
Ref<SceneObject> MakeGuide(const Guidance& guidance) {
  const auto pattern = TemplateOf(guidance);
  const auto button = guidance.button();
  if (!pattern || !button) return nullptr;
  const auto guide = pattern->CopyUnder(button, SceneObject::Place::Zero);
  const bool isSkillLesson = guide->Get<UI_UseSkillTutorial>() != nullptr;
  guide->SetLocalPosition(isSkillLesson ? Vec3(0) : guidance.place);
  guide->SetLocalScale(guidance.scale);
  if (!isSkillLesson) LayParts(*guide, guidance);
  if (const auto text = FindWidget<Label>(*guide, "ButtonBox/txt_ButtonBox"))
    text->SetText(Text(guidance.text));
  return guide;
}

// Shows the hint only while a monster is near, so that the player doesn't waste the skill. On AUTO, the hint
// disappears after `secondsOnAuto`, because the player doesn't need to use the skill himself.
Routine ShowBesidePrey(Ref<SceneObject> guide) {
  constexpr double beat = 0.2, secondsOnAuto = 20;
  for (double seenOnAuto = 0; guide; co_await Seconds(beat)) {
    const auto hero = FieldHero();
    const bool isOnAuto = hero && hero->IsAuto();
    const bool isShown = IsPreyNear() && !(isOnAuto && seenOnAuto > secondsOnAuto);
    if (isOnAuto && isShown) seenOnAuto += beat;
    guide->SetActive(isShown);
  }
}

const DefineHook demonFormGuide(EndDemonFormGuide, [] {
  if (QuestGuideManager::instance) QuestGuideManager::instance->Exception_ShowGuideUI(false, USE_SKILL_DEMON);
});

} // namespace

void QuestHint::Update(QuestGuideManager& guide) {
  const auto counts = [](const auto& quest) { return quest && quest->Proceeding && !quest->Complete; };
  const bool isInLesson = TutorialManager::IsRunning();
  if (shown && (isInLesson || !counts(guide.GetCurrentQuestInfo(quest)))) Remove();
  const bool mayFight = GlobalUtil::GetApplicationLoaded_SceneType() == E_SceneType::FIELD;
  if (shown || isInLesson || !mayFight) return;
  for (const auto& tracked : guide._resultQInfo) {
    const auto* guidance = std::ranges::find(guidances, tracked->QuestID, &Guidance::quest);
    if (guidance == std::end(guidances) || !counts(tracked) ||
        std::ranges::count(usedQuests, tracked->QuestID) > 0)
      continue;
    shown = MakeGuide(*guidance);
    if (!shown) return;
    guide.StartRoutine(ShowBesidePrey(shown));
    quest = tracked->QuestID;
    return;
  }
}

void QuestHint::ButtonUsed(std::int32_t questID) {
  if (!shown || questID != quest) return;
  Remove();
  usedQuests.push_back(questID);
}

void QuestHint::Reset() {
  Remove();
  usedQuests.clear();
}

void QuestHint::Remove() {
  if (const auto old = std::exchange(shown, {})) old->Destroy();
  quest = 0;
}

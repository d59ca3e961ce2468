/*
 * Keeps the one object under which common popups are made, and offers helpers to create, change
 * and remove what is below it. When it starts, it posts the closing events of the common popups
 * and creates the state that belongs to their events. When it ends, it releases both the listeners
 * and that state. Duplicates of the root are destroyed, while a second UI_Common stays without a
 * role.
 */
#include "ui/popups/ui_common.h"

#include "core/events/common_event_bus.h"
#include "core/events/event_manager.h"
#include "core/events/popup_types.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/assets.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "ui/widgets/ngui_container.h"

COMPONENT(UI_RootCommon);
COMPONENT(UI_Common);

using enum CommonEvent;

namespace {

// Events that close the common popups, in this order.
constexpr CommonEvent closing[] = {
    ClosePopup_Victory,
    CloseTooltip,
    CloseTooltipItem,
    CloseTooltipTwoBtn,
    ClosePopupOneBtn,
    ClosePopupTwoBtn,
    CloseTitlePopupOneBtn,
    CloseTitlePopupTwoBtn,
    CloseTitlePopupTwoBtnWithItem,
    CloseControllInputLimitation,
    ClosePopup_TwoButton_Cost,
    ClosePopup_Defeat,
    ClosePopup_SelectPlayerForPK,
    ClosePopup_AdPopcorn,
    ClosePopup_StageStart,
    ClosePopup_Reward,
    CloseConversation,
    CloseDirect_GetItem_Roulette,
    CloseDirect_GetItem,
    ClosePopup_LevelUp,
    ClosePopup_CombineResult,
    CloseQuestReward,
    CloseQuestReward_Simple,
    CloseMail,
    CloseSendMail,
    ClosePopup_UserInfo,
    ClosePopup_UserInfo_Detail,
    ClosePopup_DetailItem,
    ClosePopup_SimpleItem,
    ClosePopup_AreaName,
    CloseAnyButtons,
    ClosePopup_IconDesc,
    CloseTooltip_Purple,
    CloseTooltip_Hilight,
    CloseImmediatelyEquipItem,
    CloseCombatPowerIncrease,
    CloseAchievement,
    CloseRankBoard,
    CloseEventBoard,
    CloseSystemNotice,
    CloseNotice,
    CloseCenterNotice,
    CloseLeftNotice,
    CloseMonsterAdvent,
    ClosePopupUnlockPush,
    CloseUnLock,
    CloseGuildWarNotice,
    ClosePopup_LevelUp_Simple,
    CloseLoading,
    CloseTooltip_RandomBossBeforShow,
    CloseTooltip_RandomBossShow,
    CloseAttendance,
    ClosePopupEvent,
    ClosePopupWebView,
    ClosePopupSelectUseItem,
    CloseGuildAttendance,
    CloseGuildInfo,
};

// Most closing events carry nothing. For a question with a name, such as the tooltip with two
// buttons, that means an empty name, which closes it whoever has asked. The two exceptions need a
// value of their own.
Value ClosingValue(CommonEvent event) {
  if (event == CloseAnyButtons) return ButtonType::All;
  if (event == CloseRankBoard) return false;
  return {};
}

} // namespace

void UI_RootCommon::OnCreate() {
  LogMgr::Log(LogEnum::Default, KindName());
  // The first root stays. A later one goes on to be switched off and destroyed with everything
  // below it.
  if (BecomeLastingInstance(*this, instance)) return;
  Object().SetActive(false); // or its panels would register, and answer events until the frame ends
  Object().Destroy();
}

void UI_Common::OnCreate() {
  LogMgr::Log(LogEnum::Default, KindName());
  // Only the first one does the setup. A second would close popups that are in use and create the
  // event state again.
  if (instance) return;
  instance = *this;
  ui_container = std::make_shared<NGUIContainer>(Object());
  AllClosePopUp();
  CreateEventState();
  // One stand-by widget for each type, looked up by its typeid. The container must exist by now.
  fallbacks[typeid(Sprite)] = ui_container->GetNGUI<Sprite>(SPRITE_EXCEPTION);
  fallbacks[typeid(Label)] = ui_container->GetNGUI<Label>(LABEL_EXCEPTION);
}

void UI_Common::OnDestroy() {
  // A duplicate never became `instance`. If it released the events, the popups of the real one
  // would stop answering.
  if (instance.Get() != this) return;
  EventManager::instance().ReleaseEventObject(eEventMainKey::EMK_COMMON_UI);
  EventManager::instance().ReleaseEventState(EventOwner<CommonEvent>());
}

void UI_Common::CreateEventState() {
  EventManager::instance().CreateEventState(EventOwner<CommonEvent>(), 0, 0, Object(), [] { return true; });
}

// Posts events and closes nothing itself, so a new popup needs its closing event in `closing` to
// be included.
void UI_Common::AllClosePopUp() {
  for (const CommonEvent event : closing) Post(event);
}

void UI_Common::Post(CommonEvent event) {
  PostCommonEvent(event, ClosingValue(event));
}

// Returns an empty Ref if the layout can't be loaded, so test the result before using it. Position
// and scale are relative to `parent`.
Ref<SceneObject> UI_Common::CreateUIPrefab(std::string_view path, std::string_view name,
                                           Ref<SceneObject> parent, const Vec3& pos, const Vec3& scale) {
  const Ref<SceneObject> layout = LoadTemplate(path);
  if (!layout) {
    LogMgr::LogError(LogEnum::Default, "[UI_Common : CreateUIPrefab] Fail Instantiate. Prefab Path = {}",
                     path);
    return {};
  }
  const Ref<SceneObject> made = layout->CopyUnder(parent);
  made->SetLocalPosition(pos);
  made->SetLocalScale(scale);
  // The copy gets the caller's name, by which DestroyChild can find it if it was made under this
  // object.
  made->name = name;
  return made;
}

void UI_Common::ChangeLabelText(std::string_view label, std::string_view text) {
  // Don't search with the container: it would remember a label of a window that has closed since.
  const Ref<SceneObject> found = NGUIContainer::FindTransform(Object(), label);
  // Does nothing if there is no such object, or if it has no label.
  if (const Ref<Label> widget = found ? found->Get<Label>() : nullptr) widget->SetText(text);
}

// A missing child is no error, so callers needn't check whether it is still there.
void UI_Common::DestroyChild(std::string_view name) {
  if (const Ref<SceneObject> child = Object().Find(name)) child->Destroy();
}

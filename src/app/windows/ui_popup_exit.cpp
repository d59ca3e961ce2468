/*
 * Shows a single popup for quitting, for a lost connection and for notices before or at login, and
 * carries out the player's answer. Other code reaches it through hooks, which reuse the popup on
 * screen or create one. Init stores the type, fills in the texts and puts the popup on the window
 * stack. The buttons and the back key then branch on `currType`, so it has to be set before Fill
 * or Stack runs.
 */
#include "ui/hub/ui_popup_exit.h"

#include "core/helpers/log_mgr.h"
#include "engine/host/application.h"
#include "engine/host/host.h"
#include "engine/widgets/label.h"
#include "entry/steps/entry_manager.h"
#include "features/tutorial/tutorial_manager.h"
#include "net/connection_hooks.h"
#include "net/world_map_packet_manager.h"
#include "stage/run/in_game_manager.h"
#include "tables/local_text.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/support_manager.h"
#include "ui/hub/tap_reply.h"
#include "ui/popups/alerts.h"

COMPONENT(UI_PopupExit);

namespace {

// All fields are keys of texts. A button without a key is hidden.
struct Form {
  std::string_view title;
  std::vector<std::string_view> lines;
  std::string_view left, right, center;
};

// Types without a case of their own, such as UNDER_CHECKING_EXIT, get the three-line notice with
// one button in the center.
Form FormOf(EXIT_POPUP_TYPE type) {
  using enum EXIT_POPUP_TYPE;
  constexpr auto notice = "IDS_System_Chat_Notice_001", accept = "IDS_System_Button_Accept";
  switch (type) {
    case EXIT:
      return {"IDS_Option_Category_01", {"IDS_Game_Exit_Message"}, "SysMsg_Yes", "SysMsg_No", ""};
    case RECONNECT:
      return {notice, {"IDS_System_Msg_ServerConnect"}, accept, "IDS_System_Button_Cancel", ""};
    case RECONECT_FAIL:
      return {notice, {"SysMsg_Notification"}, "", "", accept};
    case CHECK_VERSION:
      return {notice, {"IDS_Login_Message_101"}, "", "", accept};
    default:
      return {notice,
              {"IDS_Login_Message_103", "IDS_Login_Message_104", "IDS_Login_Message_102"},
              "",
              "",
              accept};
  }
}

// The caption is a child of its button, so the parent is switched to hide the whole button and not
// just its text.
void SetButton(Label& caption, std::string_view key) {
  caption.Object().Parent()->SetActive(!key.empty());
  if (!key.empty()) caption.SetText(Text(key));
}

const DefineHook exitPopup(UI_PopupExit::Open, [](EXIT_POPUP_TYPE type) {
  auto& instance = UI_PopupExit::instance;
  TapReply::Note();
  // A notice that reconnecting has failed is not replaced by a later request, whatever its type.
  if (instance && instance->currType == EXIT_POPUP_TYPE::RECONECT_FAIL) return;
  // Don't close the windows of a stage, because it may be paused or offer a revival.
  if (!InGameManager::instance && SupportManager::instance) SupportManager::instance->ExceptionCloseUI();
  // Reuse the popup on screen: Init changes its type and texts in place, so two exit popups never
  // lie on top of each other.
  if (instance) return instance->Init(type, true);
  const Ref<SceneObject> popup = CreateWindow("Prefabs/ETC/UI_PopupExit");
  // If the window can't be created, `instance` stays null, and IsExitPopupOpen goes on returning
  // false.
  if (popup) instance = popup->Get<UI_PopupExit>();
  if (instance) instance->Init(type, false);
});

const DefineHook reconnection(AskToReconnect, [] { UI_PopupExit::Open(EXIT_POPUP_TYPE::RECONNECT); });
const DefineHook unreachable(TellServerUnreachable,
                             [] { UI_PopupExit::Open(EXIT_POPUP_TYPE::RECONECT_FAIL); });
const DefineHook open(IsExitPopupOpen, [] { return bool(UI_PopupExit::instance); });

} // namespace

void UI_PopupExit::Describe(Kind<UI_PopupExit>& kind) {
  kind.Widget("Frame/LabelTitle", &UI_PopupExit::titleLabel);
  kind.Widget("Frame/LabelContent", &UI_PopupExit::contentLabel);
  kind.Widget("Frame/Left/Label", &UI_PopupExit::leftButtonLabel);
  kind.Widget("Frame/Right/Label", &UI_PopupExit::rightButtonLabel);
  kind.Widget("Frame/Center/Label", &UI_PopupExit::centerButtonLabel);
  kind.Operation("LeftButtonClick", &UI_PopupExit::LeftButtonClick);
  kind.Operation("RightButtonClick", &UI_PopupExit::RightButtonClick);
  kind.Operation("CenterButtonClick", &UI_PopupExit::CenterButtonClick);
}

// The type comes first, because Fill and Stack both read `currType`. NONE leaves the texts and
// buttons as they are.
void UI_PopupExit::Init(EXIT_POPUP_TYPE type, bool /*isOpenAlready*/) {
  currType = type;
  if (type != EXIT_POPUP_TYPE::NONE) Fill();
  if (const auto tutorial = TutorialManager::Running()) tutorial->AbortForPopup();
  if (type == EXIT_POPUP_TYPE::RECONECT_FAIL) UncoverScene();
  Stack();
}

void UI_PopupExit::Stack() {
  // The question whether to reconnect outlasts the scene, because the connection is lost in the next one,
  // too.
  const Stays stays = currType == EXIT_POPUP_TYPE::EXIT        ? Stays::Never
                      : currType == EXIT_POPUP_TYPE::RECONNECT ? Stays::Always
                                                               : Stays::InItsScene;
  // The same delegate serves for closing and for `dropped`, so both paths clear `instance` and
  // give the answer that belongs to the type.
  const EventDelegate close(this, &UI_PopupExit::CloseEvnet);
  Popup::Stack(UI_POPUP_STATE::EXIT, {this, &UI_PopupExit::CloseByBackKey}, close,
               {.dropped = close, .stays = stays});
}

// For types other than RECONNECT, the back key counts as closing. RECONNECT goes back on the stack
// with a hint, so the player has to choose a button.
void UI_PopupExit::CloseByBackKey() {
  if (currType != EXIT_POPUP_TYPE::RECONNECT) return CloseEvnet();
  // The popup has appeared by itself, and "no" ends the stage. The player may have wanted to pause.
  Stack();
  ShowTooltipText("IDS_Popup_Choose");
}

void UI_PopupExit::Fill() {
  const Form form = FormOf(currType);
  std::string content;
  // The line break depends on the text so far, not on the index: three lines get two breaks, and
  // there is none before the first text.
  for (const std::string_view line : form.lines) content += (content.empty() ? "" : "\n") + Text(line);
  titleLabel->SetText(Text(form.title));
  contentLabel->SetText(content);
  SetButton(*leftButtonLabel, form.left);
  SetButton(*rightButtonLabel, form.right);
  SetButton(*centerButtonLabel, form.center);
}

// FormOf gives a left caption to EXIT and RECONNECT alone, so the other types need no branch here.
void UI_PopupExit::LeftButtonClick() {
  if (currType == EXIT_POPUP_TYPE::EXIT) ExitLeftButton();
  if (currType == EXIT_POPUP_TYPE::RECONNECT) ReConnectLeftButton();
}

void UI_PopupExit::CenterButtonClick() {
  using enum EXIT_POPUP_TYPE;
  CloseOwn(bySubCloseEvent);
  if (currType == CHECK_VERSION || currType == UNDER_CHECKING_EXIT) applicationQuits = true;
  if (currType == RECONECT_FAIL) EntryManager::GoToLogin();
}

// Closing counts as "no": EXIT and RECONNECT do the same as their right button. For RECONNECT,
// that means going back to the login.
void UI_PopupExit::CloseEvnet() {
  Dismiss();
  if (currType == EXIT_POPUP_TYPE::EXIT) return ExitRightButton();
  if (currType == EXIT_POPUP_TYPE::RECONNECT) return ReConnectRightButton();
  ReConnetFailButton();
}

void UI_PopupExit::ExitLeftButton() {
  LogMgr::Log(LogEnum::Default, "Quit");
  ThisHost().channel->Exit();
}

void UI_PopupExit::ReConnectLeftButton() {
  Dismiss(); // close this popup first, because it opens again if reconnecting fails at once
  // Without a packet manager, the answer just closes the popup.
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->DefaultReconnect();
}

void UI_PopupExit::ReConnectRightButton() {
  if (WorldMap_PacketManager::instance) WorldMap_PacketManager::instance->GoToLogin();
  if (const auto tutorial = TutorialManager::Running()) tutorial->TutorialCriticalExit();
}

// Clears `instance` before destroying the object, so that a popup opened by the answer is created
// anew instead of reusing the dying one. CloseEvnet still reads `currType` after this call.
void UI_PopupExit::Dismiss() {
  Unstack();
  instance = {};
  Object().Destroy();
}

/*
 * Changes scenes, and leads the player back to the login scene if the connection fails.
 */
#include "core/common_method.h"
#include "engine/scene.h"
#include "net/cmd_result.h"
#include "net/network_manager.h"
#include "player/user_info.h"

void CommonMethod::LoadLevel(std::string_view scene, bool /*showLoadingPage*/) {
  LoadScene(scene);
}

void CommonMethod::GoToLogin() {
  UserInfo::instance().SetCurrentQuestID(-1);
  LoadLevel("Login", true);
  NetworkManager::instance().isreconnet = false;
}

void CommonMethod::WebRevonnect(Ref_CmdResult code) {
  // Other result codes show no popup here.
  if (code != Ref_CmdResult::SERVER_TIMEOUT && code != Ref_CmdResult::CONNECT_ERROR) return;
  const bool late = code == Ref_CmdResult::SERVER_TIMEOUT;
  const std::string text = GetLocalText(late ? "IDS_System_NotConnect02" : "IDS_System_NotConnect01");
  // Both handlers are `GoToLogin`, so either way of answering the popup ends at the login scene.
  if (!text.empty()) CreateEventOpenTitlePopup_OneBtn(text, "알림", false, GoToLogin, GoToLogin, {}, 0);
}

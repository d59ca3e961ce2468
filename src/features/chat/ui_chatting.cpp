#include "features/chat/ui_chatting.h"

#include "combat/cameras/hero_camera.h"
#include "core/global_util.h"
#include "core/helpers/lasting_instance.h"
#include "core/helpers/log_mgr.h"
#include "engine/scene/kind.h"
#include "engine/scene/scene.h"
#include "engine/widgets/widget.h"
#include "features/chat/chatting_manager.h"
#include "features/chat/ui_chat_user_menu.h"
#include "features/chat/ui_chatting_detail.h"
#include "features/chat/ui_chatting_global.h"
#include "features/chat/ui_chatting_simple.h"
#include "features/chat/ui_chatting_user_info.h"
#include "hud/ui_joystick.h"
#include "net/chat_packet_manager.h"
#include "net/client_network.h"
#include "player/reset_on_sign_in.h"
#include "ui/menu/ui_main_category.h"
#include "ui/widgets/ui_utility.h"
#include "world/field/world_map_field_manager.h"
#include "world/town/world_map_lobby.h"
#include "world/travel/quest_guide.h"

COMPONENT(UI_Chatting);

using enum e_chatting_type;
using enum e_Chat_Size;

namespace {

constexpr double drainInterval = 0.5;
// How far the area that closes the chat is moved up, so that the movement pad stays free.
constexpr float closeAreaHeight = 460;

bool HasChat(std::string_view scene) {
  using enum E_SceneType;
  const E_SceneType type = GlobalUtil::GetApplicationLoaded_SceneType(scene);
  return type == LOBBY || type == GUILDLOBBY || type == BASE || type == FIELD || type == DUNGEON ||
         type == GUILD_RAID;
}

bool IsQuestWindowOpen() {
  return QuestGuide::instance && QuestGuide::instance->IsQuestWindowOpen();
}

// Returns true if the main menu is visible. The chat can't be shown then. This also happens after a window
// closes: if it was opened from the menu, the menu reappears.
bool IsMenuOpen() {
  return UI_MainCategory::instance && UI_MainCategory::instance->Object().Shown();
}

bool HasPad() {
  const E_SceneType type = GlobalUtil::GetApplicationLoaded_SceneType();
  return type == E_SceneType::DUNGEON || type == E_SceneType::FIELD;
}

// Returns true for the tabs in which the player can write without choosing a partner.
bool IsForTalk(e_chatting_type tab) {
  return tab == CHATTING_ALL || tab == CHATTING_COMMON || tab == CHATTING_PARTY || tab == CHATTING_GUILD;
}

void SayAloud(const ChatMessage& line) {
  if (WorldMapLobby::instance) WorldMapLobby::instance->SetSpeechBubble(line.m_user_nick, line);
  if (WorldMap_FieldManager::instance)
    WorldMap_FieldManager::instance->SetSpeechBubble(line.m_user_nick, line);
}

void MoveCamera(bool aside) {
  if (const auto camera = HeroCamera::Current()) camera->SetChatMovePos(aside);
}

const ResetOnSignIn nothingHeard([] {
  if (UI_Chatting::instance) UI_Chatting::instance->Forget();
});

} // namespace

void UI_Chatting::Describe(Kind<UI_Chatting>& kind) {
  kind.Widget("Panel_Detail", &UI_Chatting::chatDetail);
  kind.Widget("Panel_Simple", &UI_Chatting::chatSimple);
  kind.Widget("Panel_Detail_global", &UI_Chatting::chatGlobal);
  kind.Widget("Panel_UserMenu", &UI_Chatting::userMenu);
  kind.Widget("Panel_UserInfo", &UI_Chatting::userInfo);
  kind.Widget("Panel_CloseArea/Group_CloseArea", &UI_Chatting::closeAreaObject);
  kind.Operation("OnClick_ShowChat_Big", &UI_Chatting::OnClick_ShowChat_Big);
  kind.Operation("OnClick_ShowChat_Small", &UI_Chatting::OnClick_ShowChat_Small);
  kind.Operation("OnClick_ChangeGlobalChat", &UI_Chatting::OnClick_ChangeGlobalChat);
  kind.Operation("OnClick_ChangeDetailChat", &UI_Chatting::OnClick_ChangeDetailChat);
  kind.Operation("UpdateChatting", &UI_Chatting::UpdateChatting);
}

void UI_Chatting::OnCreate() {
  if (!BecomeLastingInstance(*this, instance)) return Object().Destroy();
  ChattingManager& chat = Object().GetOrAdd<ChattingManager>();
  chat.InitChattingManager();
  chat.RegistProhibitedWords();
  if (chatGlobal) chatGlobal->InitChatting();
  HidePanels();
}

void UI_Chatting::StartConnect() {
  if (!Chat_PacketManager::instance) return;
  LogMgr::Log(LogEnum::Default, "UI_Chatting : StartConnect() -> SEND - Connect");
  Chat_PacketManager::instance->ChatJoin();
}

void UI_Chatting::ClearList() {
  ChattingManager::instance->ClearList(CHATTING_ALL);
  UpdateChatting();
}

// Hides the chat while a new scene is covered by a picture. The chat is drawn over that picture.
void UI_Chatting::OnFrame() {
  const auto pad = UI_Joystick::instance;
  const bool covers = pad && pad->Object().Shown() && pad->GetActiveSelf_joystickBG();
  if (std::exchange(isCovered, covers) != covers) Object().Get<InterfacePart>()->SetAlpha(covers ? 0 : 1);
}

void UI_Chatting::Forget() {
  StopChat_UI();
  selectUserData.reset();
  curTab = CHATTING_ALL;
  punishmentEnd = {};
  ClientNetwork::Instance().chat.Disconnect(); // or the next account would receive this account's whispers
  if (chatDetail) chatDetail->ClearInput();
  if (chatGlobal) chatGlobal->Forget();
  ChattingManager::instance->Forget();
  ChattingManager::instance->PrecautionNotice();
}

void UI_Chatting::StartChat_UI(std::string_view scene) {
  if (isActivate || IsQuestWindowOpen() || IsMenuOpen() || !HasChat(scene)) return;
  isActivate = true;
  ChattingManager::instance->TakeBubbles(); // drop them, because they are minutes old
  SetChatState(SIMPLE);
  CallRepeating("UpdateChatting", 0, drainInterval);
}

void UI_Chatting::StopChat_UI() {
  if (!isActivate) return;
  isActivate = false;
  CancelCalls("UpdateChatting");
  backEntry.Remove();
  curChatSizeType = SIMPLE; // or the hub would wait for a closed window
  MoveCamera(false);
  HidePanels();
}

void UI_Chatting::HidePanels() {
  SetShown(chatDetail, false);
  SetShown(closeAreaObject, false);
  SetShown(chatSimple, false);
  SetShown(chatGlobal, false);
  SetShown(userMenu, false);
  SetShown(userInfo, false);
}

void UI_Chatting::SetChattingState(std::string_view scene) {
  HasChat(scene) ? StartChat_UI(scene) : StopChat_UI();
}

void UI_Chatting::ShowChat(std::string_view nextScene) {
  following.Stop();
  following = StartRoutine(FollowScene(std::string(nextScene)));
}

Routine UI_Chatting::FollowScene(std::string name) {
  co_await Until([&name] { return ActiveScene() == name; });
  SetChattingState(name);
}

void UI_Chatting::SetChatState(e_Chat_Size size) {
  const bool wasOpen = IsOpenDetailChatting(), isOpen = size != SIMPLE;
  curChatSizeType = size;
  isPress = false;
  if (size == DETAIL) curTab = CHATTING_ALL;
  if (size == DETAIL_GLOBAL) curTab = CHATTING_GLOBAL_COMMON;
  if (!isOpen && !IsForTalk(curTab) && !(curTab == CHATTING_WHISPER && selectUserData)) curTab = CHATTING_ALL;
  if (!isOpen) megaPhoneMode = MEGAPHONEMODE::NONE;

  SetShown(chatSimple, !isOpen); // the window would cover half of the strip
  if (chatSimple) chatSimple->UpdateSimpleMessage();
  SetShown(chatDetail, isOpen);
  SetShown(chatGlobal, size == DETAIL_GLOBAL);
  if (size == DETAIL && chatDetail) chatDetail->EnableRefreshScroll();
  if (size == DETAIL_GLOBAL && chatGlobal) chatGlobal->EnableRefreshScroll();
  SetShown(closeAreaObject, isOpen);
  if (closeAreaObject) closeAreaObject->SetLocalPosition({0, HasPad() ? closeAreaHeight : 0, 0});
  if (isOpen != wasOpen) MoveCamera(isOpen);
  SetShown(userMenu, false);
  SetShown(userInfo, false);
}

void UI_Chatting::OnClick_ShowChat_Big() {
  if (chatGlobal) chatGlobal->ConnectGameChat();
  SetChatState(DETAIL);
  backEntry.Open(UI_STATE::CHAT, {this, &UI_Chatting::CloseEvent});
}

void UI_Chatting::UpdateChatting() {
  ChattingManager& chat = *ChattingManager::instance;
  if (chat.UpdateQueueChatMessage() && chatSimple) chatSimple->UpdateSimpleMessage();
  // Update the lists even without new lines: they may have waited until the player let go of a line.
  if (curChatSizeType == DETAIL && chatDetail) chatDetail->UpdateScroll();
  if (curChatSizeType == DETAIL_GLOBAL && chatGlobal) chatGlobal->UpdateScroll();
  for (const SharedChatMessage& line : chat.TakeBubbles()) SayAloud(*line);
}

void UI_Chatting::SetChannel(int channel) {
  if (chatDetail) chatDetail->SetChannel(channel);
}

void UI_Chatting::UpdateBlockList() {
  if (curTab == CHATTING_BLACK_LIST && chatDetail) chatDetail->UpdateBlockListScroll();
}

void UI_Chatting::OpenMenu(const OtherPlayer& player) {
  if (userMenu) userMenu->EnableCharMenu(player);
}

void UI_Chatting::OpenUserInfo(const ChatUserInfoData& partner) {
  if (userInfo) userInfo->InitUserInfo(partner.character_type, partner.user_nick);
}

// Opens the conversation when the chat server has found the partner. The player may have asked for it in any
// window.
void UI_Chatting::CompleteWhisperInfo(const ChatUserInfoData& partner) {
  ChattingManager::instance->SetWhisperId_number(partner);
  if (!chatDetail) return;
  StartChat_UI(ActiveScene());
  if (!isActivate) return;
  if (curChatSizeType != DETAIL) OnClick_ShowChat_Big();
  chatDetail->OpenConversation(partner);
  SetShown(userMenu, false);
  SetShown(userInfo, false);
}

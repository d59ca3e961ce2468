// The publisher's numbers, the store's callbacks, and the question whether quests go on by themselves.

#include <pugixml.hpp>

#include "core/common_method.h"
#include "core/helpers/log_mgr.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "features/quest/quest_guide_manager.h"
#include "net/send_request.h"
#include "player/account/user_info.h"
#include "protocol/account/account.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/map_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/begining_notice_manager.h"
#include "ui/hub/support_manager.h"

using CM = CommonMethod;

namespace {

// The number in the first node of the file that the query selects; -1 without file, node or number.
std::int32_t ConfiguredNumber(std::string_view asset, const char* query) {
  const auto file = FindAssetFile(asset, ".xml");
  pugi::xml_document configuration;
  if (!file || !configuration.load_file(file->c_str(), pugi::parse_default | pugi::parse_trim_pcdata))
    return -1;
  std::int32_t number = -1;
  ReadNumber(configuration.select_node(query).node().text().get(), number);
  return number;
}

std::string_view ChannelConfiguration() {
  using enum GameSetting::CONNECT_SERVER_ID;
  switch (GameSetting::GetInstance().connectServerID) {
    case TOVREN:
      return "NotBundle/Sdk/ChannelRegional";
    case DEV_SERVER_INCHINA:
    case DEV_SERVER_INCHINA_KW:
      return "NotBundle/Sdk/ChannelDevelopment";
    default:
      return "NotBundle/Sdk/Channel";
  }
}

// Its numbers: whether to ask, and for how many seconds.
const TableDataSystemClientCommand* AutoQuestCommand() {
  return ClientCommand(16);
}

} // namespace

std::int32_t SupportManager::GetChannelSdkProductKey() {
  if (const std::int32_t set = GameSetting::GetInstance().quickSdkProductKey; set != -1) return set;
  return ConfiguredNumber(ChannelConfiguration(), "/resources/string[product_key][1]/product_key[last()]");
}

void SupportManager::ResultBuyItem(const std::string& Result) {
  LogMgr::Log(LogEnum::Default, "{}",
              Result == "faileIAP"    ? "Fail"
              : Result == "cancelIAP" ? "Cancle"
                                      : Result);
}

void SupportManager::ResultBuyItemIdentifier(const std::string& ProductID) {
  LogMgr::Log(LogEnum::Default, "BuyItemIdentifier : {}", ProductID);
}

void SupportManager::ResultRestoreItem(const std::string& ProductId) {
  LogMgr::Log(LogEnum::Default, "ResultRestoreItem : {}", ProductId);
}

void SupportManager::ReferrSetting(int startRow) {
  if (!IsKwEdition()) return;
  Request_Supporter_Info request(WorldMap_CM_Protocol::CM_SUPPORTER_INFO);
  request.nStartRow = static_cast<std::uint16_t>(startRow);
  SendRequest(request);
}

std::string SupportManager::GetNotifyAutoQuestProcessKey() {
  const auto& account = UserInfo::instance().data;
  return fmt::format("notifAutoQuestProcess_{}_{}", account ? account->NickName : "",
                     account ? account->LeaderCharater : 0);
}

bool SupportManager::CheckOneTimePerCharacter() {
  const auto* command = AutoQuestCommand();
  return command && command->listParams[0] == 1 && !Store().Has(GetNotifyAutoQuestProcessKey());
}

void SupportManager::ShowAutoQuestProcessMessageBox() {
  const Ref<SupportManager> hub = *this;
  CM::CreateEventOpenTitlePopup_TwoBtn(
      Text("IDS_Login_Title_Guide"), Text("IDS_Function_Desc_01"), Text("IDS_Option_Off_01"),
      Text("IDS_Option_on_1"), [hub] { hub->OnOkAutoQutoQuestProcess(); },
      [hub] { hub->OnCancelAutoQutoQuestProcess(); });
  StartRoutine("FinishAutoQuestProcessMessageBox");
}

Routine SupportManager::FinishAutoQuestProcessMessageBox() {
  const auto* command = AutoQuestCommand();
  if (!command) co_return;
  co_await Seconds(command->listParams[1]);
  OnOkAutoQutoQuestProcess();
  CM::CreateEventCloseTitlePopup_TwoBtn();
}

void SupportManager::AnswerAutoQuestProcess(bool on) {
  StopRoutine("FinishAutoQuestProcessMessageBox");
  Store().SetInt(GetNotifyAutoQuestProcessKey(), 1);
  if (GameOption::instance) GameOption::instance->SetAutoQuestProcess(on);
  if (on && QuestGuideManager::instance) QuestGuideManager::instance->BeginByItself();
  if (BeginingNoticeManager::instance) CM::CreateEventImplementNextBeginingNotice();
}

void SupportManager::EnterGame() {
  if (!BeginingNoticeManager::instance && CheckOneTimePerCharacter()) ShowAutoQuestProcessMessageBox();
}

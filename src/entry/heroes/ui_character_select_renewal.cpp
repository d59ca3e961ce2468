/*
 * Runs the window that creates, chooses or changes a hero. OnCreate fills the cards with defaults,
 * then offers the first hero or requests the hero list. SetCharacterInfomation applies such a list
 * and sets CurrScene, which decides what the select button does. Every choice of a class goes
 * through SelectCharacterSetting, which moves camera, effect and texts to it. A confirmed choice
 * is sent by a routine that locks the button until a failure or a time limit. One class index
 * serves the widget lists, the animators and characterData, so their order must match the class
 * table.
 */
#include "entry/heroes/ui_character_select_renewal.h"

#include <fmt/format.h>

#include "combat/heroes/player_parts.h"
#include "combat/units/unit_controller.h"
#include "core/events/common_event.h"
#include "core/events/event_manager.h"
#include "core/events/loading.h"
#include "core/events/notices.h"
#include "core/events/on_event.h"
#include "core/helpers/scene_name.h"
#include "core/settings/edition.h"
#include "core/settings/game_option.h"
#include "core/sound/sound_define.h"
#include "core/sound/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/base/text_parts.h"
#include "engine/base/unicode.h"
#include "engine/host/application.h"
#include "engine/scene/kind.h"
#include "engine/widgets/button.h"
#include "engine/widgets/input_field.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "entry/heroes/job_steps_ui_group.h"
#include "entry/sign_in/quick_sdk_event_handler.h"
#include "entry/steps/entry_manager.h"
#include "net/ask_once.h"
#include "net/client_network.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/account_record.h"
#include "player/account/auto_party.h"
#include "player/account/new_hero.h"
#include "player/account/random_nickname_builder.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "player/stats/number_texts.h"
#include "protocol/account/channels.h"
#include "protocol/account/sign_in.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "tables/rows/character_tables.h"
#include "tables/rows/system_tables.h"
#include "tables/system_values.h"
#include "tables/table_manager.h"
#include "ui/hub/scene_change.h"
#include "ui/popups/questions.h"

COMPONENT(UI_CharacterSelect_Renewal);

using enum WorldMap_CM_Protocol;

namespace {

// MAX follows the last class, so its value, 4, is the number of classes.
constexpr int classCount = static_cast<int>(CharacterType::MAX);
constexpr double secondsToAnswer = 30;
constexpr auto mainKey = eEventMainKey::EMK_SELECT_MAIN_CHARACTER;

// The first two numbers of this row are the shortest and the longest length of a nickname.
const TableDataSystemClientCommand* NicknameRule() {
  return ClientCommand(15);
}

// OnClickNickNameOk fills in the account and marks the hero as made before the server has
// answered; a failure takes both back here.
void EventResultAddCharacterFail(EventParam&) {
  UserInfo::instance().ForgetAccount(); // or the client would believe that this player has heroes
  ThisAccount().Of<NewHero>() = {};
}

// The scale isn't touched, so a caller that needs a certain one sets it afterwards, as
// SelectEffectPosSetting does.
void Hang(SceneObject& object, Ref<SceneObject> parent, const Vec3& degrees) {
  object.SetParent(parent, KeepPose::Local);
  object.SetLocalPosition(Vec3(0));
  object.SetLocalEuler(degrees);
}

} // namespace

void UI_CharacterSelect_Renewal::Describe(Kind<UI_CharacterSelect_Renewal>& kind) {
  using Self = UI_CharacterSelect_Renewal;
  kind.Member("Page", &Self::Page);
  kind.Member("CharacterObj", &Self::CharacterObj);
  kind.Member("CharacterCamera", &Self::CharacterCamera);
  kind.Member("JobIcon", &Self::JobIcon);
  kind.Member("LvLabel", &Self::LvLabel);
  kind.Member("BattlePowerLabel", &Self::BattlePowerLabel);
  kind.Member("InfoName", &Self::InfoName);
  kind.Member("InfoSubIcon", &Self::InfoSubIcon);
  kind.Member("InfoSubValueLabel", &Self::InfoSubValueLabel);
  kind.Member("JobStepsUI", &Self::JobStepsUI);
  kind.Member("InputButtons", &Self::InputButtons);
  kind.Member("highPower", &Self::highPower);
  kind.Member("higherPower", &Self::higherPower);
  kind.Member("lockedText", &Self::lockedText);
  kind.Member("okAlone", &Self::okAlone);
  kind.Member("okBesideRandom", &Self::okBesideRandom);

  kind.Widget("Panel_SelectInfo/SelectEffect", &Self::selectEffect);
  kind.Widget("Panel_SelectInfo/Info/Diagram", &Self::diagramImage);
  kind.Widget("Panel_SelectInfo/Info/Btn_JobInfo", &Self::jobInfoButton);
  kind.Widget("Panel_SelectInfo/Btn_Select", &Self::selectButton);
  kind.Widget("Panel_SelectInfo/Btn_Select/txt_BtnSelect", &Self::selectLabel);
  kind.Widget("Panel_SelectInfo/Btn_ServerTest", &Self::serverTestButton);
  kind.Widget("Panel_SelectInfo/CharacterNickname", &Self::nickNameObj);
  kind.Widget("Panel_SelectInfo/CharacterNickname/Top/Position/Label", &Self::nickNameLabel);
  kind.Widget("Panel_JobStep/Frame/Story", &Self::jobStepInfoStoryLabel);
  kind.Widget("Panel_Nickname/Frame/Input", &Self::inputName);

  kind.Operation("OnClickWarrior", &Self::OnClickWarrior);
  kind.Operation("OnClickTanker", &Self::OnClickTanker);
  kind.Operation("OnClickArchor", &Self::OnClickArchor);
  kind.Operation("OnClickSorcerer", &Self::OnClickSorcerer);
  kind.Operation("OnClickJobStepInfo", &Self::OnClickJobStepInfo);
  kind.Operation("OnClickSelect", &Self::OnClickSelect);
  kind.Operation("OnClickClose", &Self::OnClickClose);
  kind.Operation("OnClickNickNameOk", &Self::OnClickNickNameOk);
  kind.Operation("OnClickRandomNickname", &Self::OnClickRandomNickname);
  // SetCharacterInfomation uses the same method to pass over the intro without a click.
  kind.Operation("OnClickSkip", &Self::SkipSetting);
  kind.Operation("OnClickBack", &Self::OnClickBack);
  kind.Operation("OnClickServerTestButton", &Self::OnClickServerTestButton);
  kind.Operation("TweeningPage", &Self::TweeningPage); // no layout calls this
}

// Init has to come first, because choosing a class needs the animator lists and class data that it
// fills. With an account, no class is chosen here: currentChar stays at MAX until a class button
// or SetCharacterInfomation picks one.
void UI_CharacterSelect_Renewal::OnCreate() {
  Init();
  if (!UserInfo::instance().HasAccount()) return OfferFirstHero();
  SendRequest(Request_CharacterList(CM_HERO_CHARACTER_LIST));
}

// Also reached when an account exists but its hero list is empty. If the warrior is already shown,
// Choose returns early and only CurrScene changes.
void UI_CharacterSelect_Renewal::OfferFirstHero() {
  CurrScene = SceneType::MAKE;
  Choose(CharacterType::WARRIOR);
}

// Must name the same key and events as EventSetting. One of those handlers captures this, so it
// mustn't outlive the window.
void UI_CharacterSelect_Renewal::OnDestroy() {
  EventManager::instance().ReleaseEventObject(mainKey, CommonEvent::ResultAddCharacterFail);
  EventManager::instance().ReleaseEventObject(mainKey, CommonEvent::ResultCharacterChangeFail);
}

void UI_CharacterSelect_Renewal::Init() {
  ObjectInit();
  EventSetting();
  SelectInfoLabelSetting();
  InputNameLabelSetting();
  CharacterDataInit();
  if (SoundManager::instance)
    SoundManager::instance->PlayConnection(SoundDefine::ConnectionName::BGM_CharacterSelect, true);
  if (QuickSDKEventHandler::instance) QuickSDKEventHandler::instance->enterGame = false;
  // Stays hidden until SetCharacterInfomation has heroes to show and calls ShowNickname.
  nickNameObj->SetActive(false);
}

// The three lists grow in the order of CharacterObj, so an index means the same class in each. The
// second child of a display's Camera object is the place where CameraPosSetting hangs the shared
// camera.
void UI_CharacterSelect_Renewal::ObjectInit() {
  for (const Ref<SceneObject>& display : CharacterObj) {
    const Ref<SceneObject> camera = display->Find("Camera");
    modelAnimators.push_back(display->Find("Model")->Get<Animator>());
    cameraAnimators.push_back(camera->Get<Animator>());
    cameraParents.push_back(camera->Children().at(1));
  }
}

void UI_CharacterSelect_Renewal::EventSetting() {
  OnEvent(*this, mainKey, CommonEvent::ResultAddCharacterFail, EventResultAddCharacterFail);
  OnEvent(*this, mainKey, CommonEvent::ResultCharacterChangeFail,
          [this](EventParam&) { EventResultCharacterChangeFail(); });
}

// The entry must be stored before SetCharacterNetworkData runs, which looks it up with at and
// would throw if it were missing. Job step 1 is the default for a class in which the player has no
// hero.
void UI_CharacterSelect_Renewal::CharacterDataInit() {
  for (int index = 0; index < classCount; ++index) {
    characterData[index] = CharacterDataSetting(ClassIdAt(index));
    SetCharacterNetworkData(ClassIdAt(index), 1);
  }
}

void UI_CharacterSelect_Renewal::SelectInfoLabelSetting() {
  for (int index = 0; index < classCount; ++index) {
    // Level 1 and power 0 remain for classes without a hero; the hero list overwrites the others.
    LevelLabelSetting(index, 1);
    BattlePowerLabelSetting(index, 0);
  }
  if (IsKwEdition()) jobInfoButton->SetActive(false);
  serverTestButton->SetActive(hasDeveloperTools && IsKwEdition());
}

void UI_CharacterSelect_Renewal::InputNameLabelSetting() {
  // Without the rule the field keeps the limit it has, while CheckInputName falls back to lengths
  // from 2 to 8.
  if (const auto* rule = NicknameRule()) inputName->limit = rule->listParams[1];
  RandomNicknameBuilder::Build();
  // Asked only after Build, since the answer decides whether the random button is shown and where
  // the OK button stands.
  const bool offersNames = RandomNicknameBuilder::IsValid();
  InputButtons.at(OK)->SetLocalPosition(offersNames ? okBesideRandom : okAlone);
  InputButtons.at(RANDOM_NICKNAME)->SetActive(offersNames);
}

// Fills the cards first, then settles the mode. With id 0 and no account the mode stays as it is,
// which is MAKE if OnCreate found no account. An empty list in the other cases forgets the account
// and offers the first hero. Otherwise the mode becomes CHANGESELECT or STARTSELECT.
void UI_CharacterSelect_Renewal::SetCharacterInfomation(
    const std::vector<CSPACKET_CHARACTERLIST_CHARINFO>& list, std::uint32_t preCharacterId,
    const std::string& nickname) {
  const auto connection = WorldMap_PacketManager::instance;
  const bool changes = connection && connection->isCharacterChangeSelect;
  for (const auto& hero : list) {
    const auto classId = static_cast<std::int32_t>(hero.characterType);
    // GetCharacterIndex answers 0 for an unknown class, so without this check such a hero would
    // overwrite the labels of the first class.
    if (GetCharacterName(classId).empty()) continue;
    LevelLabelSetting(GetCharacterIndex(classId), TableManager::instance->GetExpToLevel(hero.characterExp));
    BattlePowerLabelSetting(GetCharacterIndex(classId), hero.characterBattlePower);
    SetCharacterNetworkData(classId, hero.characterJobStep);
    Dress(classId, hero.characterJobStep, changes);
  }

  UserInfo& user = UserInfo::instance();
  if (preCharacterId == 0 && !user.HasAccount()) return;
  if (list.empty()) {
    user.ForgetAccount(); // the connection was lost before the server received the first hero
    return OfferFirstHero();
  }
  PreCharId = preCharacterId != 0 ? static_cast<std::int32_t>(preCharacterId) : user.Account().LeaderCharater;
  // A player who has just created his first hero has no game to which he could return.
  const bool isInGame = changes && connection->preSceneName != SceneName::LOGIN;
  CurrScene = isInGame ? SceneType::CHANGESELECT : SceneType::STARTSELECT;
  SelectCharacterSetting(GetCharacterIndex(PreCharId));
  CurrCharacterUISetting(currentChar); // the hero may have been shown before the list arrived
  // Has to follow the selection, which resets the animators, shows the skip button and starts the
  // routine that hides it.
  if (changes) SkipSetting();
  ShowNickname(nickname);
}

void UI_CharacterSelect_Renewal::LevelLabelSetting(int index, std::int32_t level) {
  LvLabel.at(index)->SetText(Text("IDS_Indun_ChaLv", fmt::format("{:02}", level)));
}

void UI_CharacterSelect_Renewal::BattlePowerLabelSetting(int index, std::uint32_t power) {
  Label& label = *BattlePowerLabel.at(index);
  label.SetText(CommonMethod::GetCommaText(power));
  // Up to 9,999 the colour is the default one, from 10,000 to 99,999 highPower, from 100,000 to
  // 999,999 higherPower, and from 1,000,000 the default again.
  label.color = power < 10'000 || power >= 1'000'000 ? Color() : power < 100'000 ? highPower : higherPower;
}

// A job step without a table row leaves icon and name as they were. The icon widget is set
// directly, but the new name reaches its label only when CurrCharacterUISetting next runs for this
// class.
void UI_CharacterSelect_Renewal::SetCharacterNetworkData(std::int32_t classId, int jobStep) {
  const auto* row = TableManager::instance->tableDataJobStep.GetData(classId, jobStep);
  if (!row) return;
  const int index = GetCharacterIndex(classId);
  JobIcon.at(index)->SetName(row->stepIcon);
  characterData.at(index).jobName = Text(row->stepName);
}

// Dresses a hero. The equipment is only known for a player who comes from the game, and only for his own
// hero. The others wear the standard clothes of their class.
void UI_CharacterSelect_Renewal::Dress(std::int32_t classId, int jobStep, bool comesFromGame) {
  PlayerParts& figure = *CharacterObj.at(GetCharacterIndex(classId))->Find("Model")->Get<PlayerParts>();
  const CharacterStatus& player = UserInfo::instance().GetCurrentCharacterStatus();
  std::array<std::uint32_t, PlayerParts::partCount> worn{};
  if (comesFromGame && player.ID == classId) worn = player.GetCurrentCharEquipInfo();
  figure.ChangeWingEffect(WingOfJobStep(jobStep), false);
  figure.ChangeParts(E_CHARACTER{classId}, worn);
}

void UI_CharacterSelect_Renewal::ShowNickname(const std::string& nickname) {
  nickNameObj->SetActive(true);
  nickNameLabel->SetText(nickname);
}

// A click on the class already shown does nothing, so its intro doesn't start again. The initial
// value MAX equals no class index, which lets the first choice through. currentChar has to change
// before the camera and effect methods run, because they read it.
void UI_CharacterSelect_Renewal::SelectCharacterSetting(int index) {
  if (index == currentChar) return;
  currentChar = index;
  CurrCharId = ClassIdAt(index);
  CameraPosSetting();
  for (int each = 0; each < classCount; ++each) CharacterObj.at(each)->SetActive(each == index);
  // Play the intro from the start, even if it was skipped before.
  modelAnimators[index]->Reset();
  cameraAnimators[index]->Reset();
  CurrCharacterUISetting(index);
  SelectEffectPosSetting();

  // A routine left from the previous class would hide the button in the middle of the new intro.
  // The new one waits for the length of the model's animator.
  hidingSkip.Stop();
  Page.at(SKIP)->SetActive(true);
  hidingSkip = StartRoutine(HideSkipButton(modelAnimators[index]->Length()));
}

void UI_CharacterSelect_Renewal::CurrCharacterUISetting(int index) {
  const CharacterData& data = characterData.at(index);
  diagramImage->SetName(data.diagram);
  InfoName.at(JOB_NAME)->SetText(data.jobName);
  InfoName.at(CHARACTER_NAME)->SetText(data.CharacterName);
  // Both arrays and both widget lists share one order: main status, attack style, special skill,
  // job skill.
  const std::array icons{data.mainStatusIcon, data.attackStyleIcon, data.specialSkillIcon,
                         data.specialJobSkillIcon};
  const std::array values{data.mainStatus, data.attackStyle, data.specialSkill, data.specialJobSkill};
  for (std::size_t row = 0; row < icons.size(); ++row) {
    InfoSubIcon.at(row)->SetName(icons[row]);
    InfoSubValueLabel.at(row)->SetText(values[row]);
  }
  jobStepInfoStoryLabel->SetText(data.story);
  for (std::size_t step = 0; step < data.jobstep.size(); ++step)
    JobStepsUI.at(step)->Show(data.jobstep[step]);
}

// The classes share one camera. Hung below the display's Camera object, it moves with the animator
// there.
void UI_CharacterSelect_Renewal::CameraPosSetting() {
  Hang(*CharacterCamera, cameraParents[currentChar], {0, -90, 0});
}

void UI_CharacterSelect_Renewal::SelectEffectPosSetting() {
  Hang(*selectEffect, JobIcon.at(currentChar)->Object(), Vec3(0));
  selectEffect->SetLocalScale(Vec3(1.2f));
  selectEffect->SetActive(true);
}

Routine UI_CharacterSelect_Renewal::HideSkipButton(float seconds) {
  co_await Seconds(seconds);
  Page.at(SKIP)->SetActive(false);
}

// Ends the intro. Model and camera get the same parameter so that they leave it together, and the
// routine is stopped because the button is already hidden. A class must have been chosen: while
// currentChar is still MAX, at throws.
void UI_CharacterSelect_Renewal::SkipSetting() {
  PageSetting(SELECT_INFO);
  Page.at(SKIP)->SetActive(false);
  hidingSkip.Stop();
  if (SoundManager::instance) SoundManager::instance->AllStopSFX();
  modelAnimators.at(currentChar)->Set("Skip", true);
  cameraAnimators.at(currentChar)->Set("Skip", true);
}

// SELECT_INFO is never switched off here: the other pages are switched on in addition to it, and
// going back only switches those off. To change between JOBSTEP and NICKNAME, go through
// SELECT_INFO, because opening one doesn't close the other. SKIP is shown and hidden elsewhere,
// without touching currentPage.
void UI_CharacterSelect_Renewal::PageSetting(PageType page) {
  if (page == currentPage) return;
  // Set before FadeIn, which fades whatever page this names.
  currentPage = page;
  if (page != SELECT_INFO) {
    Page.at(page)->SetActive(true);
    return FadeIn(0.3f);
  }
  Page.at(JOBSTEP)->SetActive(false);
  Page.at(NICKNAME)->SetActive(false);
}

void UI_CharacterSelect_Renewal::FadeIn(float seconds) {
  SceneObject& page = *Page.at(currentPage);
  // A page that was open before has ended its last fade at 1, so each fade must start from 0
  // again.
  page.Get<Panel>()->SetAlpha(0);
  BeginTween<AlphaTween>(page, 1, seconds);
}

void UI_CharacterSelect_Renewal::OnClickJobStepInfo() {
  PageSetting(JOBSTEP);
  pageEntry.Open(UI_POPUP_STATE::CHARACTER_SELECT_JOBSTEPINFO,
                 {this, &UI_CharacterSelect_Renewal::CloseEvent});
}

// Closes the back entry instead of calling CloseEvent, which was handed to the entry when the page
// opened and does the actual change of page.
void UI_CharacterSelect_Renewal::OnClickClose() {
  pageEntry.Close();
}

void UI_CharacterSelect_Renewal::CloseEvent() {
  // Checked before PageSetting overwrites currentPage. An unfinished nickname is dropped with its
  // page.
  if (currentPage == NICKNAME) inputName->SetText("");
  PageSetting(SELECT_INFO);
}

// In MAKE the button only opens the nickname page; the hero is requested from there. In
// CHANGESELECT, confirming the class that was played last returns to the previous scene without a
// request. MAX is the value before the mode is known, so a click then does nothing.
void UI_CharacterSelect_Renewal::OnClickSelect() {
  switch (CurrScene) {
    case SceneType::MAKE:
      PageSetting(NICKNAME);
      inputName->OnClick(); // begin the input at once, or the first letters would be lost
      return pageEntry.Open(UI_POPUP_STATE::CHARACTER_SELECT_NICKNAME,
                            {this, &UI_CharacterSelect_Renewal::CloseEvent});
    case SceneType::CHANGESELECT:
      return CurrCharId == PreCharId ? CommonMethod::GoPreScene() : CharacterSelect();
    case SceneType::STARTSELECT:
      return CharacterSelect();
    case SceneType::MAX:
      return;
  }
}

void UI_CharacterSelect_Renewal::CharacterSelect() {
  if (isCharacterSelectLock) return;
  // Only a STARTSELECT request raises this count, and only a failure event resets it. After 30
  // seconds without an answer the button works again, but the count is still 1, so the next click
  // goes to the title instead of sending a second request. Changes of hero can be sent again.
  if (characterSelectCount > 0) return WorldMap_PacketManager::instance->GoTitle();
  choosing = StartRoutine(OnCharacterSelectClicked());
}

// Sends the choice, and waits for the answer. An answer changes the scene, which ends this routine.
Routine UI_CharacterSelect_Renewal::OnCharacterSelectClicked() {
  if (CurrScene == SceneType::STARTSELECT) {
    ++characterSelectCount;
    Request_Account_Character_Select request(CM_ACCOUNT_CHARACTER_SELECT);
    request.nCharacter = CurrCharId;
    SendRequest(request);
  } else {
    ++characterChangeCount;
    Request_Channel_Change request(CM_HERO_CHARACTER_CHANGE);
    // This request carries the class id in its channelID field.
    request.channelID = CurrCharId;
    SendRequest(request);
  }
  // The lock and the loading display last until EndChoice, which is called after the wait or by
  // the failure event, whichever comes first.
  SetEnableCharacterSelectButton(false);
  CommonMethod::CreateEventOpenLoading();
  co_await Seconds(secondsToAnswer);
  EndChoice();
}

void UI_CharacterSelect_Renewal::EventResultCharacterChangeFail() {
  // Otherwise the time limit would still run out and call EndChoice again, which could unlock the
  // button during a later attempt.
  choosing.Stop();
  characterSelectCount = 0; // allow another attempt
  EndChoice();
}

// Shared by the time limit and the failure event. characterSelectCount isn't reset here, because
// only the failure event allows another first choice.
void UI_CharacterSelect_Renewal::EndChoice() {
  SetEnableCharacterSelectButton(true);
  CommonMethod::CreateEventCloseLoading();
  ThisAccount().Of<AutoParty>() = {};
}

void UI_CharacterSelect_Renewal::SetEnableCharacterSelectButton(bool enable) {
  selectButton->SetTouchable(enable);
  selectLabel->color = enable ? Color() : lockedText;
  // CharacterSelect checks this flag itself, so the lock holds even for a call that doesn't come
  // from a touch.
  isCharacterSelectLock = !enable;
}

void UI_CharacterSelect_Renewal::OnClickRandomNickname() {
  inputName->Suggest(RandomNicknameBuilder::GetRandomNickname());
}

// Lengths count UTF-16 units, so an emoji outside the basic plane counts as 2, and four of them
// fill the fallback limit of 8. With the fallback rule one letter gets the message about the
// limits, while an empty input gets its own.
bool UI_CharacterSelect_Renewal::CheckInputName() const {
  const auto* rule = NicknameRule();
  const int least = rule ? rule->listParams[0] : 2, most = rule ? rule->listParams[1] : 8;
  const auto length = static_cast<int>(Utf16Length(inputName->Text()));
  // The test for 0 refuses an empty name even if the table's shortest length is 0.
  if (length > 0 && length >= least && length <= most) return true;
  CommonMethod::CreateEventOpenTooltip(length == 0 ? Text("IDS_System_CreateName")
                                                   : Text("IDS_System_LimitName", least, most));
  return false;
}

void UI_CharacterSelect_Renewal::OnClickNickNameOk() {
  // Trimming before the check turns an input of nothing but spaces into an empty one, which is
  // refused as a missing name.
  inputName->SetText(std::string(Trim(inputName->Text()))); // phones add a space after each word
  if (!CheckInputName()) return;
  Request_Character_create request(CM_CHARACTER_CREATE);
  request.info.nCharacter = CurrCharId;
  request.info.wstrNickName = inputName->Text();
  request.info.nReferralCode = ClientNetwork::Instance().referralCode;
  // Nothing below may run unless the request went out, because it records the hero as if the
  // server had agreed. EventResultAddCharacterFail clears the account and the mark if it didn't.
  if (!AskOnce(request, NoCallbacks())) return; // the page stays open, in case the name is refused

  ThisAccount().Of<NewHero>().isMade = true;
  RES_INIT& account = UserInfo::instance().Account();
  account.LeaderCharater = CurrCharId;
  account.NickName = request.info.wstrNickName;
  // With this flag SetCharacterInfomation skips the intro. If the previous scene is the login, the
  // mode still becomes STARTSELECT.
  WorldMap_PacketManager::instance->isCharacterChangeSelect = true;
}

void UI_CharacterSelect_Renewal::OnClickBack() {
  const bool isNew = CurrScene == SceneType::MAKE;
  CommonMethod::CreateEventOpenTitlePopup_TwoBtn(
      {.title = Text(isNew ? "IDS_Character_Select" : "IDS_Character_Change"),
       .text = Text(isNew ? "IDS_Character_Back" : "IDS_Character_ChangeDesc"),
       .yes = Text("SysMsg_Yes"),
       .no = Text("SysMsg_No"),
       .onYes = [isNew] { isNew ? EntryManager::GoToLogin() : CommonMethod::GoPreScene(); }});
}

void UI_CharacterSelect_Renewal::OnClickServerTestButton() {
  using enum GameSetting::PUBLISHER_DATA_TYPE;
  auto& data = GameSetting::GetInstance().publisherDataType;
  // Other publisher types stay as they are, but the server mode below changes in either case.
  if (data == PDT_KESTRIX_KW) data = PDT_KESTRIX;
  GameOption::instance->servermode = e_Server_Mode::GLOBAL;
  serverTestButton->SetActive(false);
}

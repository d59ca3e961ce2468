/*
 * Checks how the game picks a language and turns text ids into words. The tests set a device
 * language or a language code, let GameOption apply it and read the result back through Text or
 * CommonMethod. The applied language is static state, and texts from the tables need a
 * TableManager, so it matters when a test adds its managers. Where a lookup is meant to log an
 * error, ExpectError announces it first.
 */
#include <gmock/gmock.h>

#include "core/resources/asset_bundle_manager.h"
#include "core/settings/config_reader.h"
#include "core/settings/game_option.h"
#include "core/settings/language_helper.h"
#include "engine/host/device.h"
#include "engine/host/store.h"
#include "engine/scene/assets.h"
#include "kit/headless_game.h"
#include "net/err_packet.h"
#include "net/web/cmd_result.h"
#include "tables/local_text.h"
#include "tables/rows/text_tables.h"
#include "tables/table_manager.h"

#include <nlohmann/json.hpp>
#include <set>

using enum e_Game_language;

namespace {

class SpeakingDevice : public Device {
 public:
  explicit SpeakingDevice(Locale locale) : locale(std::move(locale)) {}
  Locale SystemLanguage() const override { return locale; }

 private:
  Locale locale;
};

class Language : public HeadlessGame {
 protected:
  // Replaces the whole device, so only language queries made after this call see the new locale.
  // Without a country, the locale's country is empty.
  static void LetDeviceSpeak(std::string language, std::string country = {}) {
    SetDevice(std::make_unique<SpeakingDevice>(Locale{std::move(language), std::move(country)}));
  }
};

} // namespace

TEST_F(Language, NamesTheFilesOfItsTexts) {
  EXPECT_EQ(GameOption::GetNationCode(KOREA), "kr");
  // The code for ENGLISH can't be derived from its name. A value outside the enum falls back to
  // "kr", and so does the reverse lookup, which is case-sensitive: "th" is found, "TH" is not.
  EXPECT_EQ(GameOption::GetNationCode(ENGLISH), "ch");
  EXPECT_EQ(GameOption::GetNationCode(e_Game_language{99}), "kr");
  EXPECT_EQ(GameOption::GetLanguage("th"), THAILAND);
  EXPECT_EQ(GameOption::GetLanguage("TH"), KOREA);
}

TEST_F(Language, FollowsTheDeviceWhereItIsOffered) {
  struct Case {
    std::string language, country, code;
    e_Game_language game;
  };
  // Chinese is the one language here that the country splits: CN gives CHINA and TW gives TAIWAN.
  // Languages that the game doesn't offer keep their own code but play in English, while the
  // unknown "xx" also gets the code "en".
  for (const auto& [language, country, code, game] : std::vector<Case>{{"ko", "KR", "ko", KOREA},
                                                                       {"en", "GB", "en", ENGLISH},
                                                                       {"zh", "CN", "zh", CHINA},
                                                                       {"zh", "TW", "zh_tw", TAIWAN},
                                                                       {"he", "IL", "iw", ENGLISH},
                                                                       {"be", "BY", "by", ENGLISH},
                                                                       {"ja", "JP", "ja", ENGLISH},
                                                                       {"xx", "", "en", ENGLISH}}) {
    LetDeviceSpeak(language, country);
    EXPECT_EQ(LanguageHelper::Get2LetterISOCodeFromSystemLanguage(), code);
    EXPECT_EQ(GameOption::GetSystemLanguage(), game) << language;
  }

  LetDeviceSpeak("es");
  GameOption::SetAppliedLanguage();
  EXPECT_EQ(GameOption::appliedLanguage, ENGLISH); // the list of languages isn't loaded yet
  auto& bundles = NewObject("Bundles").Add<AssetBundleManager>();
  EXPECT_EQ(GameOption::appliedLanguage, SPAIN);
  // The list now offers Korean alone, so Spanish is dropped for ENGLISH, not for the one language
  // in the list. The numeric id 1 becomes the string key "1".
  bundles.LoadSelectLanguageTable(nlohmann::json{{"selectLanguages", {{1, "kr", "IDS_Language_Korean"}}}});
  EXPECT_EQ(GameOption::appliedLanguage, ENGLISH);
  EXPECT_EQ(bundles.tableDataSelectLanguage->GetData("1")->localTextID, "IDS_Language_Korean");
}

TEST_F(Language, ChangesAllTextsAndIsKept) {
  NewObject("Tables").Add<TableManager>();
  EXPECT_EQ(Text("IDS_System_Button_Cancel"), "취소");
  GameOption::ChangeLanguage("en");
  EXPECT_EQ(Text("IDS_System_Button_Cancel"), "Cancel");
  // Overwrites only the value in memory. SetAppliedLanguage then has to bring back the choice that
  // ChangeLanguage stored.
  GameOption::appliedLanguage = KOREA;
  GameOption::SetAppliedLanguage();
  EXPECT_EQ(GameOption::appliedLanguage, ENGLISH);
  EXPECT_EQ(Text("IDS_System_Button_Cancel"), "Cancel");
  GameOption::ResetLanguage();
  EXPECT_EQ(GameOption::GetNationCashCode(), "￦");
  EXPECT_FALSE(Store().Has("LANGUAGE"));
}

TEST_F(Language, HasItsFilesInEveryEdition) {
  auto& folders = GameSetting::GetInstance().publisherDataPathList;
  const auto before = folders;
  auto shipped = GameSetting().publisherDataPathList;
  const auto setting = LoadAssetAs<TextAsset>("NotBundle/GameSettingData");
  ConfigReader(nlohmann::json::parse(setting->text))("publisherDataPathList", shipped);
  // The set drops folders listed twice. Filling each slot with one folder makes the game read that
  // edition, whichever slot it uses.
  for (const auto& folder : std::set(shipped.begin(), shipped.end())) {
    folders.fill(folder);
    SceneObject& managers = NewObject("Managers");
    managers.Add<AssetBundleManager>();
    managers.Add<TableManager>();
    for (const auto language : {KOREA, ENGLISH}) GameOption::ChangeLanguage(language);
    EXPECT_FALSE(Logged("is not exist")) << folder;
    // The next round needs new managers that load from its own folder.
    managers.DestroyNow();
  }
  folders = before;
}

TEST_F(Language, HasWordsForEachRefusalOfTheServers) {
  ExpectError("there is no text SUCCESS");
  NewObject("Tables").Add<TableManager>();
  for (const auto language : {KOREA, ENGLISH}) {
    GameOption::ChangeLanguage(language);
    for (const auto& [name, number] : EnumTableOf<E_ERR_PACKET>().Entries())
      EXPECT_NE(CommonMethod::GetLocalTextPacketError(static_cast<std::int32_t>(number)), "") << name;
    // Results are looked up by name here, and SUCCESS is the one name without a text.
    for (const auto& [name, number] : EnumTableOf<Ref_CmdResult>().Entries())
      EXPECT_EQ(CommonMethod::GetLocalTextPacketError(name).empty(), name == "SUCCESS") << name;
    EXPECT_EQ(CommonMethod::GetLocalTextPacketError(0), "");
  }
}

TEST_F(Language, HasTextsBeforeTheTablesAreThere) {
  ExpectError("there is no text IDS_Nothing");
  EXPECT_EQ(Text("IDS_System_Loading_Tables"), "게임 정보를 불러오는 중");
  // Without tables an unknown id gives "undefined"; once they are loaded it gives "".
  EXPECT_EQ(Text("IDS_Nothing"), "undefined");
  EXPECT_EQ(CommonMethod::GetLocalTextPacketError(108), "");
}

TEST_F(Language, FillsThePlaceholdersOfATextInOrder) {
  ExpectError("there is no text IDS_Nothing");
  const auto fill = [](std::string_view text, std::vector<std::string> values) {
    return CommonMethod::GetLocalTextDirect(text, values);
  };
  // "^" becomes a comma, and placeholders without a value stay as they are.
  EXPECT_EQ(fill("[n1] of [n2]^ [n3] [n]", {"3", "5"}), "3 of 5, [n3] [n]");
  // [n10] is the tenth value, not [n1] followed by a 0. A "^" inside a value is replaced too.
  EXPECT_EQ(fill("[n1][n10]", {"a", "", "", "", "", "", "", "", "", "^"}), "a,");
  EXPECT_EQ(fill("", {"a"}), "");

  const auto withParticles = [&](const std::string& word) {
    return fill("[n1]을(를) [n1]이(가) [n1](으)로", {word});
  };
  // The last sound decides: a final consonant takes 을, 이 and 으로, a vowel 를, 가 and 로. A final ㄹ, as
  // in 칼, takes 로. Quotes and colour tags are skipped, and 10 counts as it is read aloud.
  EXPECT_EQ(withParticles("검"), "검을 검이 검으로");
  EXPECT_EQ(withParticles("바위"), "바위를 바위가 바위로");
  EXPECT_EQ(withParticles("\"칼\""), "\"칼\"을 \"칼\"이 \"칼\"로");
  EXPECT_EQ(withParticles("[FF0000]10[-]"), "[FF0000]10[-]을 [FF0000]10[-]이 [FF0000]10[-]으로");
  EXPECT_EQ(withParticles("Sword"), "Sword을(를) Sword이(가) Sword(으)로");
  EXPECT_EQ(withParticles(""), "을(를) 이(가) (으)로");
  // The whole number decides, not its last digit: 11 and 1,001 are plural.
  for (const auto& [number, expected] : {std::pair("1", "1 point for 1 day"),
                                         {"11", "11 points for 11 days"},
                                         {"1^001", "1,001 points for 1,001 days"}})
    EXPECT_EQ(fill("[n1] point(s) for [n1] day(s)", {number}), expected);

  NewObject("Tables").Add<TableManager>();
  EXPECT_EQ(Text("IDS_Party_Invite", "Aru"), "Aru님에게 파티 초대를 보냅니다.");
  const std::vector<std::string> values{"Aru", "2", "Sword"};
  EXPECT_EQ(Text("IDS_Notice_ItemMade", values), "Aru님이 Sword을(를) 만들었습니다.");
  EXPECT_EQ(Text("IDS_Party_Invite", values), "Aru님에게 파티 초대를 보냅니다.");
  EXPECT_EQ(Text("IDS_Nothing"), "");
  EXPECT_EQ(Text(0), "");
  EXPECT_EQ(CommonMethod::GetLocalTextPacketError(108),
            CommonMethod::GetLocalTextPacketError("CONNECT_ERROR"));
  EXPECT_EQ(CommonMethod::GetQuestLocalText("IDS_Quest_11001_Title"), "새로운 얼굴");
}

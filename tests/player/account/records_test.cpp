/*
 * Checks that account, mail, quest, shop and skill records keep their values when they are
 * converted. Some are built from a message of the wire protocol, some are read from JSON text, and
 * skills and options change between number ids and text ids. Most checks look at the written JSON,
 * since that shows which fields are null.
 */
#include <gmock/gmock.h>

#include "net/web/json_fields.h"
#include "player/account/account_record.h"
#include "player/account/skill_record.h"
#include "player/items/base_items.h"
#include "player/records/mail_records.h"
#include "player/records/quest_records.h"
#include "player/records/shop_sale_records.h"
#include "player/records/text_keyed_records.h"
#include "player/stats/character_status.h"
#include "protocol/social/mail.h"
#include "protocol/wire/protocol_ids.h"

using nlohmann::json;

TEST(RecordsTest, APageOfMailBecomesRecords) {
  Receive_Post_List page(WorldMap_SM_Protocol::SM_POST_LIST);
  CSPACKET_POST_INFO& mail = page.listPost.emplace_back();
  mail.wstrSenderGuildName = "Wolves";
  // Unix time in seconds: 86,400 is exactly one day, so the date below is January 2, 1970.
  mail.nExpireDateUnix = 86'400;
  page.lstNewPost = {{3, 5}};
  page.nExistMessage = true;
  RES_PostDataContainer records(page);
  const json written = JsonFields::Write(records);
  EXPECT_EQ(written["postList"][0]["expireDate"], "01/02/1970 00:00:00");
  EXPECT_EQ(written["postList"][0]["guildName"], "");
  // The pair {3, 5} becomes a record with the type 3 and the count 5.
  EXPECT_EQ(written["postTypeNotReadCountList"], json::parse(R"([{"postType": 3, "totCount": 5}])"));
  EXPECT_EQ(written["nExistMessage"], true);
}

// Texts, objects and lists that were never set are null, but a date has no null form here and is
// written as the first day of year 1.
TEST(RecordsTest, WhatWasNeverSetIsNullOrTheFirstDate) {
  RES_INIT account;
  EXPECT_TRUE(JsonFields::Write(account).at("NickName").is_null());
  RES_QUEST_REWARD reward;
  EXPECT_TRUE(JsonFields::Write(reward).at("Character").is_null());
  EXPECT_TRUE(JsonFields::Write(reward).at("RewardItem").is_null());
  RES_QUEST_INFO quests;
  EXPECT_EQ(JsonFields::Write(quests)["ResetDay"], "01/01/0001 00:00:00");
}

TEST(RecordsTest, DatesMapsAndHeroesAreRead) {
  RES_POST_BOX_INFO box;
  // JSON keys are texts, so "3" must become the number 3 in the map and a text again when written.
  // The unknown key "Other" is skipped. The "$U" after the date is accepted and leaves the time as
  // it stands.
  JsonFields::Read(
      json::parse(
          R"({"PostCount": {"3": 7}, "Other": 1, "PostList": [{"ReceiveDate": "12/16/2026 13:05:09$U"}]})"),
      box);
  EXPECT_EQ(box.PostCount->at(3), 7);
  EXPECT_EQ(JsonFields::Write(box)["PostCount"]["3"], 7);
  EXPECT_EQ(FormatDate(box.PostList.at(0).ReceiveDate, "yyyy-MM-dd HH:mm:ss"), "2026-12-16 13:05:09");
  // A date that can't be parsed throws a JSON exception, so callers can handle it like any other
  // malformed input.
  EXPECT_THROW(JsonFields::Read(json::parse(R"({"PostList": [{"ReceiveDate": "soon"}]})"), box),
               json::exception);

  RES_INIT account;
  JsonFields::Read(
      json::parse(R"({"Character": [{"Level": 9, "StatusAbility": {"206": 50}, "Equip": [{"ItemID": 4}]}]})"),
      account);
  EXPECT_EQ(account.Character.at(0)->StatusAbility.at(206), 50);
  EXPECT_EQ(account.Character.at(0)->Equip.at(0)->ItemID, 4);
}

TEST(RecordsTest, WhatTheWebServerSellsIsReadAndCopied) {
  RES_SHOP_SALE_LIST shop;
  JsonFields::Read(json::parse(R"({"SaleList": [{"ID": 3, "CashAos": 1.5}],
                                   "SalePackageList": [{"ID": 7, "PackageGoods": [{"ID": 101, "Value": 2}]}]})"),
                   shop);
  EXPECT_EQ(shop.SaleList.at(0).CashAos, 1.5f);
  // The copy must own its goods. If it shared them with the shop, the 9 set below would show up in
  // the shop's JSON instead of the 2.
  ShopSalePackageItem copy = shop.SalePackageList->at(0);
  copy.PackageGoods.at(0).Value = 9;
  EXPECT_EQ(JsonFields::Write(shop)["SalePackageList"][0]["PackageGoods"][0]["Value"], 2);
  EXPECT_TRUE(JsonFields::Write(shop)["CategoryList"].is_null());
}

TEST(RecordsTest, SkillsAndOptionsKeepTheirValuesWithTextsForIds) {
  // The number 3106 becomes the text "3106" and, through back, a number again. The runes keep
  // their order, so 9 is still the second.
  const CSkill skill = CSkillV(3106, 4, {{7, 2}, {9, 1}}).ToCSkill();
  EXPECT_EQ(skill.ID, "3106");
  EXPECT_EQ(skill.Rune.at(1).ID, "9");
  const CSkillV back(skill);
  EXPECT_EQ(back.ID, 3106);
  EXPECT_EQ(back.Lv, 4);
  EXPECT_EQ(back.Rune.at(0).ID, 7);
  EXPECT_EQ(back.Rune.at(0).Value, 2);

  const RStatV option(RStatV(12, 2.5f, 3).ToRStatInfo());
  EXPECT_EQ(option.ID, 12);
  EXPECT_EQ(option.Extra, 3);
}

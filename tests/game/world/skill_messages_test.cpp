/*
 * Checks that the client's account record and skill set follow the server's messages. The first
 * test hands messages to the client directly; the second sends a real request and watches the
 * number before and after the answer.
 */
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "player/account/cool_times.h"
#include "player/account/skill_record.h"
#include "player/account/user_info.h"
#include "player/records_of.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "world/windows/ui_world_map.h"

using enum WorldMap_SM_Protocol;
using SkillMessages = TownGame;

TEST_F(SkillMessages, LevelsAndPointsAreKept) {
  UserInfo& user = UserInfo::instance();
  Receive_Skill_LevelUp improved(SM_SKILL_LEVELUP);
  // Copied from a skill the hero really knows, so that FindEquipSkill() has a record to find when
  // its result is used below.
  improved.skill_info = Client().player->Leader().skills.known.front();
  improved.skill_info.skillLevel = 7;
  improved.skill_point = 41;
  Handle(improved);
  EXPECT_EQ(user.FindEquipSkill(improved.skill_info.skillID)->Lv, 7);
  EXPECT_EQ(user.GetCurrentCharacterStatus().SkillPoint, 41);

  Receive_Skill_Point_Init reset(SM_SKILL_POINT_INIT); // resets one skill, but doesn't contain its id
  reset.cur_skill_point = 50;
  Handle(reset);
  EXPECT_EQ(user.FindEquipSkill(improved.skill_info.skillID)->Lv, 7);
  EXPECT_EQ(user.GetCurrentCharacterStatus().SkillPoint, 50);
}

TEST_F(SkillMessages, TheSetChangesWhenTheServerHasAgreed) {
  ASSERT_TRUE(InTime([] { return !ThisHero().Of<CoolTimes>().IsAnyCooling(); }));
  UI_WorldMap::instance->OnClickNextSkillSet();
  // No frame has passed since the click, so no answer can have been handled yet. The label counts
  // from 1 but the index from 0, so set 2 is index 1.
  EXPECT_EQ(TextAt("SkillSet/Number"), "1");
  Frame(3);
  EXPECT_EQ(TextAt("SkillSet/Number"), "2");
  EXPECT_EQ(UserInfo::instance().selectedSkillSetIndex, 1);
}

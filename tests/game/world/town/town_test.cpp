/*
 * Puts a hero into a town of a practice server and checks how the client's picture follows moves,
 * new names, guilds, levels, warps and lost connections. News comes in two ways: SendRequest and a
 * neighbour's world.Send go to the server, whose answers need some frames, while Handle gives the
 * client a packet directly. Client().player is what the server holds about the player; Hero() and
 * Figure() are what the client shows, and the two can differ until a packet joins them. A kept
 * reference to a figure turns empty when that figure is destroyed, and several tests wait for just
 * that.
 */
#include <gmock/gmock.h>

#include "engine/drawing/camera.h"
#include "features/shortcuts/ui_shortcut_mmo.h"
#include "gear/bag/ui_char_management.h"
#include "kit/town_game.h"
#include "kit/window_game.h"
#include "net/network_manager.h"
#include "net/send_request.h"
#include "net/world_map_packet_manager.h"
#include "player/account/quick_slots.h"
#include "player/account/user_info.h"
#include "player/items/game_item.h"
#include "player/records_of.h"
#include "player/social/chat_records.h"
#include "player/social/guild_data.h"
#include "practice/world/travel/travel.h"
#include "protocol/field/moves.h"
#include "protocol/field/travel.h"
#include "protocol/guild/castles.h"
#include "protocol/guild/guild_info.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skills.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/hub/scene_change.h"
#include "ui/hub/ui_popup_exit.h"
#include "world/town/npc_lobby_controller.h"
#include "world/windows/ui_speech_bubble.h"
#include "world/windows/ui_world_map_channel.h"

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

class TownTest : public TownGame {
 protected:
  // Waits until the hero stands in another town.
  static bool Arrives() {
    // Must be taken while the old town still stands, so call Arrives straight after the request
    // that leads away. The reference turns empty when that town is destroyed; without it, the hero
    // of the old town would satisfy the wait at once.
    const Ref<WorldMapLobby> left = WorldMapLobby::instance;
    return InTime([left] { return !left && Hero(); });
  }

  void UsePortalAt(float x, float z) {
    // The request carries no position, so the place is set in the server's record. The figure on
    // the screen stays where it was.
    Client().player->location.position = {x, z};
    SendRequest(Request_MapPortalWarp(LOBBY_CM_MAP_PORTALWARP));
  }
};

} // namespace

TEST_F(TownTest, TheHeroArrivesWithAllHeHasAmongTheTownsPeople) {
  EXPECT_LT(DistanceTo(Hero(), 100, 100), 0.1f);
  EXPECT_EQ(Town().dic_players.size(), 1u); // the list contains his own name, too
  EXPECT_EQ(UserInfo::instance().GetLevel(), 50);
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterStatus().Equip.size(), 9u);
  EXPECT_EQ(UserInfo::instance().GetCurrentCharacterSkill()[0], 3106);

  EXPECT_EQ(Town().npcs.dic_npcs.size(), 8u);
  // The two places lie on either side of the edge of an NPC's reach: at z 105 nobody is near
  // enough, which is -1, and half a unit further 9002 answers.
  for (const auto& [z, nearest] : {std::pair{105.f, -1}, {105.5f, 9002}}) {
    Hero()->Object().SetPosition({86, 0, z});
    EXPECT_EQ(Town().GetNPCID_PlayerCloser(), nearest) << z;
  }
}

TEST_F(TownTest, TheRampartStopsTheHeroAndLeavesTheCameraWhereItIs) {
  Hero()->Object().SetPosition({80, 0, 10});
  Press("VAREdodiz");
  Move({0, -20});
  Wait(1.5);
  const Vec3 hero = Hero()->Object().Position();
  EXPECT_NEAR(hero.z, 8, 0.4);
  // A camera that the wall had pushed towards the hero would be nearer than this.
  EXPECT_GT(glm::distance(hero, Camera::Main()->Object().Position()), 13);
}

TEST_F(TownTest, ANeighbourComesRunsChangesHisNameAndLeaves) {
  auto other = Neighbour("Bori");
  const auto figure = Figure("Bori");
  ASSERT_TRUE(figure);
  EXPECT_FALSE(figure->isLocalPlayer);

  Request_Move move(LOBBY_CM_HERO_MAPMOVE);
  // Four steps, 0.2 seconds apart, with the direction (1, 0) for 101 to 103 and (0, 0) for 104.
  // The last one tells the figure to stop, so a second later it must stand at 104 and not have run
  // past it.
  for (const float x : {101, 102, 103, 104}) {
    move.pos = {x, 100};
    move.dir = {x < 104 ? 1.f : 0.f, 0};
    other->world.Send(move);
    Wait(0.2);
  }
  Wait(1);
  EXPECT_LT(DistanceTo(figure, 104, 100), 0.15f);
  Receive_Move warp(SM_HERO_WARP);
  warp.objectID = figure->objectID;
  warp.pos = {120, 100};
  Handle(warp);
  // No time passes between the packet and this check, so the figure has to jump the 16 units from
  // 104 to 120; if it walked there, it would still be near 104.
  EXPECT_LT(DistanceTo(figure, 120, 100), 0.15f);

  Client("Bori").player->Leader().bag.AddToStack(58001003, 1); // the ticket for a new name
  Request_Hero_Nickname_Change rename(CM_HERO_NICKNAME_CHANGE);
  rename.wstrNewNickName = "Dori";
  other->world.Send(rename);
  rename.wstrNewNickName = "Elder";
  SendRequest(rename);
  Frame(3);
  // It must be the same object under a new key: the entry for the old name goes, and the figure
  // isn't built again. The hero's own new name has to reach localUserNickName, too.
  EXPECT_EQ(Figure("Dori"), figure);
  EXPECT_FALSE(Figure("Bori"));
  EXPECT_EQ(Figure("Elder"), Hero());
  EXPECT_EQ(Town().localUserNickName, "Elder");

  other.reset(); // disconnects without a check-out
  EXPECT_TRUE(InTime([&] { return !figure; }));
  EXPECT_EQ(Town().dic_players_nick.size(), 1u);
}

TEST_F(TownTest, TagAndBubbleStayOverANeighbourWhoRuns) {
  auto other = Neighbour("Bori");
  const auto figure = Figure("Bori");
  Town().SetSpeechBubble("Bori", ChatMessage{.m_message = "Follow me"});
  const auto bubble = UI_SpeechBubbleManager::instance->GetSpeechBubble(0);
  ASSERT_TRUE(bubble);

  Request_Move move(LOBBY_CM_HERO_MAPMOVE);
  move.pos = {103, 101};
  other->world.Send(move);
  Wait(1.5);
  const Vec2 head(Camera::Main()->ToViewport(figure->Object().Find("NickName")->Position()));
  // Makes sure that the neighbour really has left the middle of the view. Otherwise a tag and a
  // bubble that never moved could pass the comparison below.
  EXPECT_GT(head.x, 0.55f);
  // The head is seen by the main camera, but tag and bubble by the camera that the figure names.
  // Their positions can be compared only as viewport coordinates, where 0.002 is a fifth of a
  // percent of the screen.
  for (const auto& follower : {figure->nickNameLabel, bubble})
    EXPECT_LT(glm::distance(Vec2(figure->GetCamera()->ToViewport(follower->Position())), head), 0.002f);

  other.reset();
  EXPECT_TRUE(InTime([&] { return !bubble->Active(); }));
}

TEST_F(TownTest, GuildsAndCastlesFollowTheHeroWhomTheyName) {
  const auto other = Neighbour("Bori");
  Receive_HeroGuildInfo_For_Other guild(SM_HERO_GUILD_INFO_FOR_OTHER);
  guild.sInfo = {Client("Bori").player->location.objectId, "Owls", 0, 7};
  Handle(guild);
  // The hero holds the castle first, so that the news about the winner has to do two things: give
  // castle 1 to Bori, whose guild has the winner's name, and take it from the hero.
  Hero()->guildOccupyCastleID = 1;
  Receive_CastleOccupyWarWinnerInfo winner;
  winner.castleID = 1;
  winner.guildName = "Owls";
  Town().UpdateCastleTitle(winner);
  EXPECT_EQ(Figure("Bori")->guildOccupyCastleID, 1);
  EXPECT_EQ(Hero()->guildOccupyCastleID, 0);

  GuildData::AddHostileGuild(9);
  Receive_HeroGuild_Leave leave(SM_HERO_GUILD_LEAVE);
  // The same packet is handled twice. With Bori's ID it clears the guild name on his figure but
  // must leave the player's list of hostile guilds alone; with the player's own ID it empties that
  // list.
  leave.objectID = guild.sInfo.nObjectID;
  Handle(leave);
  EXPECT_EQ(Figure("Bori")->guildName, "");
  EXPECT_TRUE(GuildData::IsHostileGuild(9));
  leave.objectID = Town().localUserObjectID;
  Handle(leave);
  EXPECT_FALSE(GuildData::IsHostileGuild(9));
}

TEST_F(TownTest, AnEmptyPotionButtonOpensTheBag) {
  ThisHero().Of<QuickSlots>().Clear();
  Hero()->BtnEventUsePotion();
  EXPECT_TRUE(
      InTime([] { return UI_CharManagement::instance && UI_CharManagement::instance->Object().Shown(); }));
}

TEST_F(TownTest, EachLevelUpIsOneMore) {
  const int before = Hero()->level;
  Receive_Hero_Levelup levelUp(LOBBY_SM_HERO_LEVELUP);
  levelUp.objectID = Town().localUserObjectID;
  // No level is filled in here, so the client has to count from the level it shows: two packets
  // make two levels.
  for (int level = 0; level < 2; ++level) Handle(levelUp);
  EXPECT_EQ(Hero()->level, before + 2);
}

TEST_F(TownTest, NewGoodsAreToldOfOnceTheNewLevelHasBeenSeen) {
  // One below level 32, at which some offers open. The button shows within three frames of the
  // level-up, but the popup has to hold back until later.
  Hero()->level = 31;
  Receive_Hero_Levelup levelUp(LOBBY_SM_HERO_LEVELUP);
  levelUp.objectID = Town().localUserObjectID;
  Handle(levelUp);
  Frame(3);
  EXPECT_TRUE(IsShown("btn_ProductNotice"));
  EXPECT_FALSE(IsShown("PopupNoticeEvent"));
  Wait(10);
  EXPECT_TRUE(InTime([] { return IsShown("PopupNoticeEvent"); }));
}

TEST_F(TownTest, WhoRisesSeveralLevelsAtOnceHearsOfTheGoodsOfEach) {
  const auto reach = [this](int level) {
    Receive_Hero_ExpLevel_Info reached(SM_HERO_EXPLEVEL_INFO);
    reached.characterLevel = static_cast<std::uint16_t>(level);
    reached.totalExp = practice::ExpOfLevel(level);
    Handle(reached);
  };
  ThisHero().Forget();
  reach(29);
  EXPECT_FALSE(IsShown("btn_ProductNotice"));
  // The step from 29 to 33 passes over 32. Whoever looked just for offers that open at exactly the
  // level reached would find none for 33 and miss those of 32.
  reach(33); // some offers open at level 32
  EXPECT_TRUE(IsShown("btn_ProductNotice"));
}

TEST_F(TownTest, ANoticeAboutRewardsIsMarkedUntilThePlayerHasOpenedIt) {
  UI_Shortcut_MMO& menu = *UI_Shortcut_MMO::instance;
  UserInfo::instance().GetCurrentCharacterStatus().Level = 10;
  menu.ShowLevelRewardNoticeIcon(10);
  EXPECT_TRUE(IsShown("btn_LevelRewardNotice/spt_dirty"));
  menu.OnClickLevelRewardNotice();
  ThisHero().Forget(); // at the next sign-in
  menu.ShowLevelRewardNoticeIcon(10);
  EXPECT_TRUE(IsShown("btn_LevelRewardNotice"));
  // The mark stays away although the records in memory were dropped, so the fact that the notice
  // was opened has to outlast them.
  EXPECT_FALSE(IsShown("btn_LevelRewardNotice/spt_dirty"));
}

TEST_F(TownTest, AfterAReconnectEverybodyIsThereOnce) {
  const auto other = Neighbour("Bori");
  const auto hero = Hero(), before = Figure("Bori");
  hero->SetIsWarp(true, 0); // the answer to this warp is lost
  Client().Close();
  ASSERT_TRUE(InTime([] { return static_cast<bool>(UI_PopupExit::instance); }));
  WorldMap_PacketManager::instance->DefaultReconnect();
  // Bori's old figure must go before a new one is looked for, or Figure would find the one from
  // before the break. The hero is treated otherwise: his object is kept and just freed from the
  // warp.
  ASSERT_TRUE(InTime([&] { return !before; }));
  EXPECT_FALSE(hero->isWarp);
  EXPECT_EQ(Hero(), hero);
  EXPECT_TRUE(Figure("Bori"));
  EXPECT_EQ(Town().playersPool->Children().size(), 2u);

  CSPACKET_LOBBY_HEROINFO renumbered;
  // The same character comes under a new object ID. His old figure has to be replaced; if its
  // entry stayed under the old ID, the list would hold three players instead of two.
  renumbered.object_id = 4000;
  renumbered.character = Client().player->leader;
  Town().CreatePlayer(renumbered, true);
  Frame();
  EXPECT_FALSE(hero);
  EXPECT_EQ(Town().dic_players.size(), 2u);
}

TEST_F(TownTest, PortalsLeadToTheGuildLobbyOnAnotherPortAndBack) {
  UsePortalAt(100, 100);
  // The flag is set as soon as the request is sent and holds the hero until the answer comes. A
  // refusal has to clear it as well, or he could not move on.
  EXPECT_TRUE(Hero()->isWarp);
  Frame(3);
  EXPECT_FALSE(Hero()->isWarp); // refused, because there is no such warp

  // The gate at x 11 leads to x 180 in the guild lobby, and the one at 189 back to x 20, so he
  // arrives some way off the gate that leads back.
  UsePortalAt(11, 100);
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "Level_GuildLobby_A(KW)");
  EXPECT_EQ(NetworkManager::instance().worldMap_Lobby_Port, server.world.Port(1));
  EXPECT_LT(DistanceTo(Hero(), 180, 100), 0.1f);
  EXPECT_TRUE(Town().npcs.dic_npcs.empty());

  UsePortalAt(189, 100);
  ASSERT_TRUE(Arrives());
  EXPECT_EQ(ActiveScene(), "Level_ComLobby_A");
  EXPECT_LT(DistanceTo(Hero(), 20, 100), 0.1f);
}

TEST_F(TownTest, InTheGuildLobbyOnlyWhoLeavesTheGuildLosesItsGold) {
  UsePortalAt(11, 100);
  ASSERT_TRUE(Arrives());
  Frame(5);
  UserInfo::instance().SetGoods(WealthType::guild_gold, 500);
  Receive_HeroGuild_Leave leave(SM_HERO_GUILD_LEAVE);
  const std::uint32_t own = Town().localUserObjectID;
  // The other player's ID has to come first: after the hero's own, the gold is 0 and a wrong
  // deletion would no longer show.
  for (const auto& [id, gold] : {std::pair{own + 1, 500}, {own, 0}}) {
    leave.objectID = id;
    Handle(leave);
    EXPECT_EQ(UserInfo::instance().GetGuildGold(), gold);
  }
}

TEST_F(TownTest, AnotherChannelHasOtherPeople) {
  const auto other = Neighbour("Bori");
  UI_WorldMap_Channel::instance->channelChange = true;
  Request_Channel_Change change(LOBBY_CM_CHANNEL_CHANGE);
  change.channelID = 2;
  SendRequest(change);
  server.world.botCount = 2;
  ASSERT_TRUE(Arrives());
  Wait(0.5);
  EXPECT_EQ(Client().place->channel, 2u);
  EXPECT_FALSE(Figure("Bori"));
  const auto bot = Figure(server.realm.bots.back()->nickname);
  ASSERT_TRUE(bot);
  const Vec3 start = bot->Object().Position();
  // That is 120 frames of 0.1 seconds, or 12 seconds of the game, in which the bot should have set
  // out.
  Frame(120, 0.1);
  EXPECT_NE(bot->Object().Position(), start);
}

TEST_F(TownTest, ARefusedCheckInEndsAtTheTitle) {
  // The warp is under way on the server, and its entrance is changed before the client checks in,
  // so the check-in is refused.
  practice::SendRegionWarp(server.world, Client(), townRegion, {100, 106});
  Client().player->warp->entrance = 2; // a place to which the client can't go
  ASSERT_TRUE(InTime([] { return static_cast<bool>(UI_PopupExit::instance); }));
  EXPECT_EQ(ShownExitPopup(), EXIT_POPUP_TYPE::RECONECT_FAIL);
  EXPECT_FALSE(Hero());
  CommonMethod::LoadLevel("Level_ComLobby_A", true); // as if a warp had been in progress
  EXPECT_TRUE(InTime([] { return ActiveScene() == "Login"; }));
}

TEST_F(TownTest, ATownThatFindsTheLockHeldAsksForItsPlayersAndKeepsItsPeople) {
  WorldMap_PacketManager::instance->preSceneName = "CharacterSelect_Renewal";
  // The lock is taken before the scene loads, so that the new town already finds it held when it
  // starts.
  WorldMap_PacketManager::instance->PacketProcessLock(true);
  LoadScene("Level_ComLobby_A");
  ASSERT_TRUE(Arrives());
  EXPECT_TRUE(Town().GetNPCController(9002));
}

TEST_F(TownTest, RestBringsRewardsUntilTheHeroWalksAway) {
  const auto exp = Client().player->Leader().totalExp;
  Request_HeroRest rest(CM_HERO_RESTGAME);
  rest.bisRest = true;
  SendRequest(rest);
  Frame(22, 0.5);
  EXPECT_TRUE(Hero()->isRest);
  EXPECT_GT(Client().player->Leader().totalExp, exp);
  // Moves him in the server's record alone; the server has to notice that he left his place and
  // end the rest.
  Client().player->location.position.x += 2;
  Frame(3);
  EXPECT_FALSE(Hero()->isRest);
  // Read after the rest, since the experience gained may have raised it. The text holds 5 and 3
  // for each level, which is 250 and 150 at level 50.
  const int level = Client().player->Leader().Level();
  EXPECT_EQ(TextAt("UI_TitlePopup_OneButton/Frame/SpriteFrame/LabelContent"),
            Text("IDS_ChRestReward_ExpGold", 5 * level, 3 * level));
}

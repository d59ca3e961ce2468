/*
 * Ties groups of toggle buttons to the game's settings through two tables, one for general options
 * and one for battle. Each row pairs a function that reads the current value with one that applies
 * a new one, and both use the position of a toggle as the value. Plain settings go straight to
 * GameOption through the templates Get and Set, while choices that also need a message, a server
 * request or the hero in the field have a function of their own. Callers receive the tables as
 * spans and work through the function pointers.
 */
#include "features/settings/option_rows.h"

#include "core/settings/game_option.h"
#include "entry/steps/entry_manager.h"
#include "features/notices/auto_quest_question.h"
#include "net/send_request.h"
#include "player/account/auto_party.h"
#include "player/records_of.h"
#include "protocol/hero/hero.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/local_text.h"
#include "ui/popups/alerts.h"
#include "world/hero/errands.h"
#include "world/hero/world_map_pc_controller.h"
#include "world/hunting/world_map_pc_auto_hunting.h"
#include "world/messages/receivers.h"

namespace {

using O = GameOption;
using enum ClientUserOptionSwitch;
using enum OptionRow::Acts;

// The field is a template argument so that each use becomes a plain function that fits
// OptionRow::shown. A bool becomes 0 or 1, which is why the "off" toggle has to come first in its
// row.
template <auto field>
int Get(const GameOption& options) {
  return static_cast<int>(options.*field);
}

// The counterpart of Get for OptionRow::choose. The int converts to whatever the setter takes, so
// for a bool setter every value except 0 means on.
template <auto setter>
void Set(GameOption& options, int value) {
  (options.*setter)(value);
}

void Notify(std::string_view text) {
  ShowAlert(Text(text));
}

void ChooseGraphics(GameOption& options, int level) {
  options.ChangeGrpahics(level, true);
}

void ChooseResolution(GameOption& options, int step) {
  options.SetResolution(step);
  Notify("IDS_Option_Game_setting");
}

void ChooseFrameRate(GameOption& options, int type) {
  // The position of "FrameRateTypeHighToggle" in its row, counted from 0. It has to change if the
  // toggles are reordered; the automatic type is 3 and gives no warning.
  constexpr int high = 2;
  options.SetFrameRateType(type);
  if (type == high) Notify("IDS_Option_Warning_TargetFrameRate_High");
}

// Returns the player's own choice. The effective level may be lower while many heroes are near.
int ChosenEffects(const GameOption& options) {
  // The effective type serves as the fallback for a player who hasn't chosen yet.
  return O::GetPlayerPrefToInt(E_OptionKeyName::EFFECT_OPTION, static_cast<int>(options.GetEffectDrawType()));
}

void ChooseEffects(GameOption& options, int type) {
  options.SetEffectDrawType(EffectDrawType{type});
}

int AgreedPush(const GameOption&) {
  return O::GetPush();
}

// Leaves GameOption alone and only sends the agreement; AgreedPush reads the value back through
// GetPush.
void ChoosePush(GameOption&, int agreement) {
  EntryManager::SendAccountPushSetting(EntryManager::PushSetting{agreement});
}

void ChooseAutoParty(GameOption& options, int on) {
  options.SetAutoParty(on);
  // Switching off ends a running search at once. Switching on only marks the automatic party as
  // begun and tells the player that it comes later.
  if (!on) return EndAutomaticSearch();
  ThisAccount().Of<AutoParty>().hasBegun = true;
  ShowTooltipText("IDS_Option_AutoParty_Later");
}

// Switches automatic quests. Starts with the current quest when switched on.
void SwitchAutoQuests(GameOption& options, int on) {
  // Has to be read before ChooseAutoQuests, which may change the flag. Choosing "on" again while
  // it is already on doesn't send the hero off a second time.
  const bool begins = on && !options.isAutoQuestProcess;
  ChooseAutoQuests(on);
  if (begins) ThisHero().Of<Errands>().GoOn();
}

// The server stores what to hide, so the value is inverted. The local setting changes when the server has
// answered.
template <ClientUserOptionSwitch option>
void SendHeroOptionSwitchChange(GameOption&, int allowed) {
  Request_Hero_Option_Switch_Change request(WorldMap_CM_Protocol::CM_HERO_OPTION_SWITCH_CHANGE);
  request.optionID = option;
  // Choosing the "on" toggle passes 1 and sends enable = false, because the options on the server
  // are named for what they disable; "off" passes 0 and sends true.
  request.enable = !allowed;
  SendRequest(request);
}

void ChooseTargets(GameOption& options, int type) {
  options.SetFindTargetType(type);
  // The setting is stored in any case. A hero who is in the field and has a hunting controller
  // also gets the new mode at once, instead of keeping the old one.
  if (const auto hero = FieldHero(); hero && hero->hunting)
    hero->hunting->SetFindTargetMode(AutoHuntingFindTarget{type});
}

// The order of the names is the value, not the order of strength: for effects, Middle is 0, High
// 1, Guild 2 and Low 3. Moving a name changes what a stored value means. Rows that name no moment
// act WhenMarked.
const OptionRow gameRows[] = {
    {{"GraphicsLowToggle", "GraphicsMiddleToggle", "GraphicsHighToggle"},
     Get<&O::graphicsOption>,
     ChooseGraphics},
    {{"ResolutionLowToggle", "ResolutionMiddleToggle", "ResolutionHighToggle"},
     Get<&O::resolution_num>,
     ChooseResolution},
    {{"FrameRateTypeLowToggle", "FrameRateTypeMiddleToggle", "FrameRateTypeHighToggle",
      "FrameRateTypeAutoToggle"},
     Get<&O::frameRateType>,
     ChooseFrameRate},
    {{"EffectMiddleToggle", "EffectHighToggle", "EffectGuildToggle", "EffectLowToggle"},
     ChosenEffects,
     ChooseEffects},
    {{"ShowUltimateSkillOff", "ShowUltimateSkillOn"},
     Get<&O::isShowUltimateSkill>,
     Set<&O::SetShowUltimateSkill>},
    {{"SleepModeOff", "SleepModeOn"}, Get<&O::isSleepMode>, Set<&O::SetSleepMode>},
    {{"HDROffToggle", "HDROnToggle"}, Get<&O::isHDR>, Set<&O::SetHDR>},
    {{"SightLowToggle", "SightMiddleToggle", "SightHighToggle"},
     Get<&O::maxPlayer_step>,
     Set<&O::SetMaxPlayer>,
     OnEveryChange},
    {{"WingOff", "WingMine", "WingAll"}, Get<&O::visibleWing>, Set<&O::SetVisibleWing>},
    {{"ShadowOffToggle", "ShadowOnToggle"}, Get<&O::Shadow_option>, Set<&O::SetShadow>},
    {{"PushSmsOffToggle", "PushSmsOnToggle"}, AgreedPush, ChoosePush},
    {{"AutoPartyOffToggle", "AutoPartyOnToggle"}, Get<&O::isAutoParty>, ChooseAutoParty},
    {{"AllowCharacterViewOffToggle", "AllowCharacterViewOnToggle"},
     Get<&O::isAllowCharacterView>,
     SendHeroOptionSwitchChange<CUOS_CHARACTER_INFO_SHOW_DISABLE>},
    {{"AllowCharacterNameOffToggle", "AllowCharacterNameOnToggle"},
     Get<&O::isAllowCharacterName>,
     SendHeroOptionSwitchChange<CUOS_ITEM_COLLECT_NICK_SHOW_DISABLE>},
    {{"VibrationOffToggle", "VibrationOnToggle"}, Get<&O::vibration>, Set<&O::Setvibration>},
    {{"InvitationOffToggle", "InvitationOnToggle"}, Get<&O::invitation>, Set<&O::SetInvitation>},
};

// The target row's positions, from 0 for near to 3 for most health, are also cast to
// AutoHuntingFindTarget in ChooseTargets, so both orders must agree.
const OptionRow battleRows[] = {
    {{"AutoBattleTypeAToggle", "AutoBattleTypeBToggle"},
     Get<&O::autoBattleType>,
     Set<&O::SetAutoBattleType>,
     OnClick},
    {{"BattleTypeAToggle", "BattleTypeBToggle"}, Get<&O::BattleType>, Set<&O::SetBattleType>, OnClick},
    {{"QuestMonsterFindOff", "QuestMonsterFindOn"}, Get<&O::questMonsterFind>, Set<&O::SetQuestMonsterFind>},
    {{"BattleCatchOff", "BattleCatchOn"}, Get<&O::isBattleCatch>, Set<&O::SetBattleCatch>},
    {{"AutoQuestScrollOff", "AutoQuestScrollOn"}, Get<&O::isAutoQuestScroll>, Set<&O::SetAutoQuestScroll>},
    {{"AutoQuestProcessOff", "AutoQuestProcessOn"}, Get<&O::isAutoQuestProcess>, SwitchAutoQuests},
    {{"AutoBuffItemOff", "AutoBuffItemOn"}, Get<&O::isAutoBuffItem>, Set<&O::SetAutoBuffItem>},
    {{"AutoRevengeOff", "AutoRevengeOn"}, Get<&O::isAutoRevenge>, Set<&O::SetAutoRevenge>},
    {{"FindTargetNearToggle", "FindTargetFarToggle", "FindTargetHpLessToggle", "FindTargetHpMoreToggle"},
     Get<&O::findTargetType>,
     ChooseTargets},
};

} // namespace

// The span views a static table that lives as long as the program. The table is filled during
// static initialization, so other static objects must not call this while they are being
// constructed.
std::span<const OptionRow> GameRows() {
  return gameRows;
}

std::span<const OptionRow> BattleRows() {
  return battleRows;
}

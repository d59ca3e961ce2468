/*
 * Translates names that the game uses for sounds into names of clips, with two fixed tables.
 * ClipsOfGroup returns all clips of an effect group, from which SoundManager::LoadFromGroup picks
 * one at random. MusicOf returns the single clip for a piece of music, and
 * SoundManager::PlayConnection loads it. They treat unknown names differently: an effect group
 * without an entry gives an empty list and stays silent, while an unknown music name is itself
 * taken for a clip. Neither function loads anything or checks that a clip exists.
 */
#include "core/sound/sound_define.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/unicode.h"

// Looks the group up exactly as it is given, without the change to lower case that MusicOf makes.
// The result points into the table instead of copying it. It stays valid after the call, because
// the table is static and constant, so callers may keep it but can't change it.
std::span<const SoundDefine::Name> SoundDefine::ClipsOfGroup(Name group) {
  // The table is built at the first call and then kept. Each group may have only one entry,
  // because a map ignores a second one with the same key, and its clips would never be heard.
  // Groups may differ in size: HIT has six clips to choose from, while TICK has one and therefore
  // sounds the same each time.
  static const std::map<Name, std::vector<Name>> clips{
      {FX_GROUP::TICK, {"Tick"}},
      {FX_GROUP::HIT,
       {"Impact_Beshot_Hard1", "Impact_Beshot_Hard2", "Impact_Beshot_Normal1", "Impact_Beshot_Normal2",
        "Impact_Beshot_Soft1", "Impact_Beshot_Soft2"}},
      {FX_GROUP::DIE,
       {"mon_ghostwarrior_die_voice_01", "mon_ghostwarrior_die_voice_02", "mon_ghostwarrior_die_voice_03",
        "mon_ghostwarrior_die_voice_04"}},
      {FX_GROUP::WARRIOR_HIT_VOICE, {"Voice_Warrior_Beshot1", "Voice_Warrior_Beshot2"}},
      {FX_GROUP::MACHO_HIT_VOICE, {"Voice_Macho_Beshot1", "Voice_Macho_Beshot2"}},
      {FX_GROUP::BOW_HIT_VOICE, {"Voice_Archer_Beshot1", "Damage_Voice_2"}},
      {FX_GROUP::SORCERER_HIT_VOICE, {"Voice_Sorcerer_Beshot1", "Voice_Sorcerer_Beshot2"}},
      {FX_GROUP::MON_SMALL1_CASTING, {"Voice_Mon_Small1_Casting_a", "Voice_Mon_Small1_Casting_b"}},
      {FX_GROUP::MON_SMALL1_DIE, {"Voice_Mon_Small1_Die_a", "Voice_Mon_Small1_Die_b"}},
      {FX_GROUP::MON_SMALL2_CASTING, {"Voice_Mon_Small2_Casting_a", "Voice_Mon_Small2_Casting_b"}},
      {FX_GROUP::MON_SMALL2_DIE, {"Voice_Mon_Small2_Die_a", "Voice_Mon_Small2_Die_b"}},
      {FX_GROUP::MON_SMALL3_CASTING, {"Voice_Mon_Small3_Casting_a", "Voice_Mon_Small3_Casting_b"}},
      {FX_GROUP::MON_SMALL3_DIE, {"Voice_Mon_Small3_Die_a", "Voice_Mon_Small3_Die_b"}},
      {FX_GROUP::MON_LARGE1_CASTING, {"Voice_Mon_Large1_Casting_a", "Voice_Mon_Large1_Casting_b"}},
      {FX_GROUP::MON_LARGE1_DIE, {"Voice_Mon_Large1_Die_a", "Voice_Mon_Large1_Die_b"}},
      {FX_GROUP::MON_LARGE2_CASTING, {"Voice_Mon_Large2_Casting_a", "Voice_Mon_Large2_Casting_b"}},
      {FX_GROUP::MON_LARGE2_DIE, {"Voice_Mon_Large2_Die_a", "Voice_Mon_Large2_Die_b"}},
      {FX_GROUP::MON_LARGE3_CASTING, {"Voice_Mon_Large3_Casting_a", "Voice_Mon_Large3_Casting_b"}},
      {FX_GROUP::MON_LARGE3_DIE, {"Voice_Mon_Large3_Die_a", "Voice_Mon_Large3_Die_b"}},
      {FX_GROUP::MON_BIG1_CASTING, {"Voice_Mon_Big1_Casting_a", "Voice_Mon_Big1_Casting_b"}},
      {FX_GROUP::MON_BIG1_DIE, {"Voice_Mon_Big1_Die_a", "Voice_Mon_Big1_Die_b"}},
      {FX_GROUP::MON_BIG2_CASTING, {"Voice_Mon_Big2_Casting_a", "Voice_Mon_Big2_Casting_b"}},
      {FX_GROUP::MON_BIG2_DIE, {"Voice_Mon_Big2_Die_a", "Voice_Mon_Big2_Die_b"}},
      {FX_GROUP::MON_BIG3_CASTING, {"Voice_Mon_Big3_Casting_a", "Voice_Mon_Big3_Casting_b"}},
      {FX_GROUP::MON_BIG3_DIE, {"Voice_Mon_Big3_Die_a", "Voice_Mon_Big3_Die_b"}},
      {FX_GROUP::MON_MAGICIAN1_CASTING, {"Voice_Mon_Magician1_Casting_a", "Voice_Mon_Magician1_Casting_b"}},
      {FX_GROUP::MON_MAGICIAN1_DIE, {"Voice_Mon_Magician1_Die_a", "Voice_Mon_Magician1_Die_b"}},
      {FX_GROUP::MON_MAGICIAN2_CASTING, {"Voice_Mon_Magician2_Casting_a", "Voice_Mon_Magician2_Casting_b"}},
      {FX_GROUP::MON_MAGICIAN2_DIE, {"Voice_Mon_Magician2_Die", "Voice_Mon_Magician2_Die_b"}},
      {FX_GROUP::MON_MAGICIAN3_CASTING, {"Voice_Mon_Magician3_Casting_a", "Voice_Mon_Magician3_Casting_b"}},
      {FX_GROUP::MON_MAGICIAN3_DIE, {"Voice_Mon_Magician3_Die_a", "Voice_Mon_Magician3_Die_b"}},
      {FX_GROUP::MON_HUMANMALE1_CASTING,
       {"Voice_Mon_HumanMale1_Casting_a", "Voice_Mon_HumanMale1_Casting_b"}},
      {FX_GROUP::MON_HUMANMALE1_DIE, {"Voice_Mon_HumanMale1_Die_a", "Voice_Mon_HumanMale1_Die_b"}},
      {FX_GROUP::MON_HUMANMALE2_CASTING,
       {"Voice_Mon_HumanMale2_Casting_a", "Voice_Mon_HumanMale2_Casting_b"}},
      {FX_GROUP::MON_HUMANMALE2_DIE, {"Voice_Mon_HumanMale2_Die_a", "Voice_Mon_HumanMale2_Die_b"}},
      {FX_GROUP::MON_HUMANMALE3_CASTING,
       {"Voice_Mon_HumanMale3_Casting_a", "Voice_Mon_HumanMale3_Casting_b"}},
      {FX_GROUP::MON_HUMANMALE3_DIE, {"Voice_Mon_HumanMale3_Die_a", "Voice_Mon_HumanMale3_Die_b"}},
      {FX_GROUP::MON_HUMANFEMALE1_CASTING,
       {"Voice_Mon_HumanFemale1_Casting_a", "Voice_Mon_HumanFemale1_Casting_b"}},
      {FX_GROUP::MON_HUMANFEMALE1_DIE, {"Voice_Mon_HumanFemale1_Die_b"}},
      {FX_GROUP::MON_HUMANFEMALE2_CASTING,
       {"Voice_Mon_HumanFemale2_Casting_a", "Voice_Mon_HumanFemale2_Casting_b"}},
      {FX_GROUP::MON_HUMANFEMALE2_DIE, {"Voice_Mon_HumanFemale2_Die_a", "Voice_Mon_HumanFemale2_Die_b"}},
      {FX_GROUP::MON_HUMANFEMALE3_CASTING,
       {"Voice_Mon_HumanFemale3_Casting_a", "Voice_Mon_HumanFemale3_Casting_b"}},
      {FX_GROUP::MON_HUMANFEMALE3_DIE, {"Voice_Mon_HumanFemale3_Die_a", "Voice_Mon_HumanFemale3_Die_b"}},
      {FX_GROUP::MON_MONKEY1_A_CASTING, {"Voice_Mon_Monkey1_Casting_a", "Voice_Mon_Monkey1_Casting_a-01"}},
      {FX_GROUP::MON_MONKEY1_A_DIE, {"Voice_Mon_Monkey1_Die_a", "Voice_Mon_Monkey1_Die_a-01"}},
      {FX_GROUP::MON_MONKEY1_B_CASTING, {"Voice_Mon_Monkey1_Casting_b", "Voice_Mon_Monkey1_Casting_b-01"}},
      {FX_GROUP::MON_MONKEY1_B_DIE, {"Voice_Mon_Monkey1_Die_b", "Voice_Mon_Monkey1_Die_b-01"}},
      {FX_GROUP::MON_MONKEY2_CASTING, {"Voice_Mon_Monkey2_Casting_a", "Voice_Mon_Monkey2_Casting_b"}},
      {FX_GROUP::MON_MONKEY2_DIE, {"Voice_Mon_Monkey2_Die_a", "Voice_Mon_Monkey2_Die_b"}},
      {FX_GROUP::MON_ATTACK_SWORD_1, {"Impact_Sword_Swing9", "Impact_Sword_Swing10", "Impact_Sword_Swing11"}},
      {FX_GROUP::MON_ATTACK_LANDSTOMP, {"Impact_Land_Stomp1", "Impact_Land_Stomp2"}},
      {FX_GROUP::MON_ATTACK_BOW, {"Impact_Mon_Bow_Shooting1", "Impact_Mon_Bow_Shooting2"}},
  };
  const auto found = clips.find(group);
  // Callers must check for an empty result before they pick a clip, as LoadFromGroup does.
  return found == clips.end() ? std::span<const Name>() : found->second;
}

// Finds the clip by going through the table from top to bottom, ignoring upper and lower case. The
// first match wins, so of two names that differ only in case, the lower one in the table would
// never be reached.
SoundDefine::Name SoundDefine::MusicOf(Name group) {
  // Several names may share a clip. BGM, INGAME, BGM_InGamePlay and EPILOGUE_1 all lead to
  // BGM_Common_GamePlay. Because PlayConnection compares clips and not names, the music goes on
  // without a break when the game changes from one of these to another. Giving one of them its own
  // clip makes the music start anew at that change.
  static const std::pair<Name, Name> music[]{
      {ConnectionName::BGM, "BGM_Common_GamePlay"},
      {ConnectionName::BOSS, "BGM_FightBoss"},
      {ConnectionName::INGAME, "BGM_Common_GamePlay"},
      {ConnectionName::LOBBY_BGM, "BGM_MMOLobby1_BlossomTown"},
      {ConnectionName::MISSION_CLEAR, "BGM_Impact_StageClear"},
      {ConnectionName::MISSION_FAIL, "BGM_Impact_MissionFail"},
      {ConnectionName::LOGIN, "BGM_Login"},
      {ConnectionName::BGM_BaseCamp, "BGM_Common_Lobby"},
      {ConnectionName::BGM_MMOLobby_BlossomTown, "BGM_MMOLobby1_BlossomTown"},
      {ConnectionName::BGM_GuildLobby, "BGM_Guild_Lobby"},
      {ConnectionName::BGM_InGamePlay, "BGM_Common_GamePlay"},
      {ConnectionName::BGM_MMOField_Mountain, "BGM_MMOField1_Mountain"},
      {ConnectionName::BGM_MMOField_Desert, "BGM_MMOField2_Desert"},
      {ConnectionName::BGM_MMOField_Hell, "BGM_MMOField3_Hell"},
      {ConnectionName::BGM_BossRaid_1, "BGM_Single_PVE"},
      {ConnectionName::BGM_CharacterSelect, "BGM_CharacterSelect"},
      {ConnectionName::BGM_Tutorial, "BGM_Tutorial"},
      {ConnectionName::PROLOGUE, "BGM_Guild_Lobby"},
      {ConnectionName::EPILOGUE_1, "BGM_Common_GamePlay"},
      {ConnectionName::EPILOGUE_2, "BGM_MMOField3_Hell"},
  };
  // The wanted name is converted once, before the loop, and each name of the table when its turn
  // comes.
  const std::string wanted = LowerCase(group);
  for (const auto& [name, clip] : music) {
    if (LowerCase(name) == wanted) return clip;
  }
  // Returns the name with its own upper and lower case, not the converted one, because
  // SoundManager::Load builds the path of the file from it. This lets callers of PlayConnection
  // pass the name of a clip directly.
  return group;
}

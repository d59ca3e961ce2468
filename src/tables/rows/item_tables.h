#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "tables/rows/table_data.h"

// A piece of equipment.
struct TableDataBaseItem : ITableData {
  std::int32_t id = 0;
  std::int32_t item_category = 0;
  std::int32_t item_type = 0;
  std::string name_eng;
  std::string name_kor;
  std::int32_t job = 0; // hero class that can wear it
  std::int32_t grade = 0;
  std::int32_t furyMode = 0;
  std::int32_t atkDmg_min = 0;
  std::int32_t atkDmg_max = 0;
  std::int32_t option_main_type = 0;
  std::int32_t option_main_value = 0;
  std::array<std::int32_t, 3> option_sub_type{};
  std::array<std::int32_t, 3> option_sub_value{};
  std::int32_t setGroup = 0; // item set
  std::int32_t randoption_cost = 0;
  std::int32_t price = 0; // gold for selling it
  std::int32_t exp_id = 0; // this id plus the item's level is the id of its row of experience
  std::string spriteName;
  std::string prefabname; // model part that a hero wears
  std::int32_t maxlv = 0;
  std::int32_t rand_wealth_type = 0;
  std::string bg_small;
  std::string bg_big;
  std::string item_material;
  std::int32_t item_group = 0;
  std::int32_t item_group_sub = 0;
  std::int32_t attribution_prob = 0;
  std::int32_t enchant_max_level = 0;
  std::int32_t enchant_item_id = 0;
  std::int32_t enchant_protect_item_id = 0;
  std::int32_t enchant_plus_enchant_item_id = 0;
  std::int32_t enchant_guard_item_id = 0;
  std::int32_t item_variety = 0;
  std::string sub_name;
  std::int32_t warehouse_use = 0;
  std::int32_t transcendence_condition_type = 0;
  std::int32_t transcendence_rate = 0;
  std::int32_t transcendence_rate_item_id = 0;
  std::int32_t transcendence_protect_item_id = 0;
  std::int32_t transcendence_rank_min = 0;
  std::int32_t transcendence_rank_max = 0;
  std::int32_t not_equip_rate = 0;
  std::int32_t message_notification = 0;
  std::int32_t transcendence_level = 0;
  std::int32_t disassemble_item = 0; // the item that taking it apart gives
  std::int32_t disassemble_count_min = 0;
  std::int32_t disassemble_count_max = 0;
  std::int32_t needTrade_Greenruby = 0; // lowest price on the market
  std::int32_t gacha_display_grade = 0; // grade that draws are sorted by
  std::int32_t safe_enchant_grade = 0;
  std::array<std::int32_t, 3> apply_option_enchantlevel{};
  std::int32_t useNft = 0; // the conditions for turning it into a token
  std::int32_t useNftValue1 = 0;
  std::int32_t useNftValue2 = 0;
  std::int32_t useNftValue3 = 0;
  std::string unEquipItem_Desc;
  std::int32_t randoption_cost_cashB = 0;
  std::int32_t dropitem_link = 0; // group of places that drop it
  std::int32_t randoption_cost_cashC = 0;
  std::int32_t randomoption_maxgrade = 0;
  std::int32_t item_equiplevel = 0;
  void Columns(Cells& cells) override;
};

// A material or consumable.
struct TableDataMaterialItem : ITableData {
  std::int32_t id = 0;
  std::string name_eng;
  std::string name_kor;
  std::string spriteName;
  std::int32_t type = 0;
  std::int32_t level = 0;
  std::int32_t mount = 0;
  std::int32_t cost_gold = 0; // gold for selling it
  std::int32_t maxCount = 0; // most that the inventory holds
  std::string get_type;
  std::int32_t get_id = 0;
  std::string sprite_name_bg_small;
  std::string sprite_name_bg_big;
  std::int32_t item_category = 0;
  std::string item_desc;
  std::int32_t consum_time = 0;
  std::int32_t consum_statusID = 0;
  std::int32_t consum_value = 0;
  std::int32_t consum_coolTime = 0;
  std::int32_t questID = 0;
  std::int32_t LimitPersons = 0;
  std::int32_t item_group = 0;
  std::int32_t item_group_sub = 0;
  std::int32_t attribution_prob = 0;
  std::int32_t plus_enchant_rate = 0; // success rate that a scroll adds
  std::int32_t JopId1 = 0;
  std::int32_t JopId2 = 0;
  std::int32_t JopId3 = 0;
  std::int32_t JopId4 = 0;
  std::int32_t Fatory_Type = 0;
  std::string Specal_Materia_Localize;
  std::string sub_name;
  std::int32_t Sell_Type = 0;
  std::int32_t warehouse_use = 0;
  std::string make_local;
  std::int32_t limit_lv = 0;
  std::array<std::int32_t, 3> GuildType{};
  std::array<std::int32_t, 3> GuildValue{};
  std::int32_t MovePortal = 0;
  std::int32_t needTrade_Greenruby = 0;
  std::int32_t gacha_display_grade = 0;
  std::int32_t UseLv_Min = 0;
  std::int32_t UseLv_Max = 0;
  std::int32_t enchant_ItemGroup = 0;
  std::int32_t infiniteDungeon_Num = 0; // floor of a dungeon, which the item's name contains; 0: none
  void Columns(Cells& cells) override;
};

// A gem or a soul stone.
struct TableDataUpgradeItem : ITableData {
  std::int32_t id = 0;
  std::string name_eng;
  std::string name_kor;
  std::int32_t type = 0;
  std::int32_t grade = 0;
  std::int32_t upgrade_id = 0; // stone that it becomes
  std::int32_t upgrade_amount = 0; // number of these stones that are needed for it
  std::int32_t upgrade_goldcost = 0;
  std::int32_t price = 0;
  std::int32_t option_type = 0;
  std::int32_t option_value = 0;
  std::int32_t give_exp = 0;
  std::int32_t max_slot_amount = 0;
  std::int32_t max_amount = 0;
  std::string sprite_name;
  std::string sprite_fullpath; // the icon
  std::string sprite_bg_small;
  std::string sprite_bg_big;
  std::int32_t item_category = 0;
  std::string item_desc;
  std::int32_t item_group = 0;
  std::int32_t item_group_sub = 0;
  std::int32_t attribution_prob = 0;
  std::int32_t option_rate = 0;
  std::string sub_name;
  std::int32_t warehouse_use = 0;
  std::int32_t needTrade_Greenruby = 0;
  std::int32_t gacha_display_grade = 0;
  std::int32_t sub_type = 0; // family of gems
  void Columns(Cells& cells) override;
};

// A currency.
struct TableDataWealth : ITableData {
  std::string belong_type;
  std::string name_kor;
  std::string name_eng;
  std::int32_t init_amount = 0;
  std::int32_t max_ap = 0;
  std::int64_t max_amount = 0;
  std::string refill_type;
  std::int32_t refill_time = 0;
  std::int32_t refill_amount = 0;
  std::string IconImage;
  std::string small_bg;
  std::string big_bg;
  bool use_max_masseage = false; // the chat warns the player from 80 % of max_amount on
  std::string wealth_usage; // text key of the warning, in which [n] stands for the percentage
  std::string wealth_usage100; // text key of the warning at 100 %
  std::string desc_idx;
  void Columns(Cells& cells) override;
};

// A box found in the field.
struct TableDataGachaItem : ITableData {
  std::string name;
  std::string sprite_name;
  std::string bg_sprite_name;
  std::string desc;
  void Columns(Cells& cells) override;
};

// The bonus for wearing several pieces of one set; the second key is the number of pieces.
struct TableDataSetOption : ITableDataTwokey {
  std::int32_t option_id = 0;
  std::int32_t option_value = 0;
  std::vector<std::int32_t> list_equip_types; // the parts of the set
  void Columns(Cells& cells) override;
};

// A kind of item, by hero class; the second key is its own number.
struct TableDataItemCategory : ITableDataTwokey {
  std::int32_t Index = 0;
  std::int32_t Req_Job = 0;
  std::int32_t ItemTable_Group_Idx = 0; // item group that the market searches
  std::string Name_Kor;
  std::string Item_Desc;
  std::string Item_Sprite_Name;
  std::string Bg_Sprite_Name;
  void Columns(Cells& cells) override;
};

// The price of the next slot or point; the second key is the highest number to which the price applies.
struct TableDataWealthCost : ITableDataTwokey {
  std::int32_t wealth_type = 0;
  std::int32_t cost_value = 0;
  std::int32_t cost_count = 0;
  void Columns(Cells& cells) override;
};

// The price of a renewal; the second key is the number of earlier renewals.
struct TableDataResetWealth : ITableDataTwokey {
  std::int32_t wealth_type = 0;
  std::int32_t wealth_value = 0;
  void Columns(Cells& cells) override;
};

// The name of a kind of product, and the table with its rows.
struct TableDataProductItemType : ITableData {
  std::int32_t productID = 0;
  std::string description_Title;
  std::string tableName;
  void Columns(Cells& cells) override;
};

// Equipment in an older, shorter layout.
struct TableDataBaseItem_2nd : ITableData {
  std::int32_t id = 0;
  std::string item_type;
  std::string name_eng;
  std::string name_kor;
  std::int32_t job = 0;
  std::int32_t grade = 0;
  std::int32_t furyMode = 0;
  std::int32_t atkDmg_min = 0;
  std::int32_t atkDmg_max = 0;
  std::string option_main_type;
  std::int32_t option_main_value = 0;
  std::array<std::string, 3> option_sub_type{};
  std::array<std::int32_t, 3> option_sub_value{};
  std::int32_t setGroup = 0;
  std::int32_t randoption_cost = 0;
  std::int32_t price = 0;
  std::string spriteName;
  std::string prefabname;
  void Columns(Cells& cells) override;
};

// Stats of an item, in XML: each value is an element of its own.
struct TableDataItemInfo : ITableData {
  static constexpr std::array<const char*, 14> elements{"id",
                                                        "id_code",
                                                        "Lv_Start",
                                                        "Lv_End",
                                                        "ATKDmg_min",
                                                        "ATKDmg_max",
                                                        "Attack_Speed",
                                                        "DP",
                                                        "Critical_Probability",
                                                        "Move_Speed",
                                                        "HP",
                                                        "STM",
                                                        "MP",
                                                        "STM_Recover_Mount"};

  std::int32_t startLevel = 0;
  std::int32_t endLevel = 0;
  float minAttackPower = 0;
  float maxAttackPower = 0;
  float attackSpeed = 0;
  float defencePoint = 0;
  float criticalChance = 0;
  float moveSpeed = 0;
  float healthPoint = 0;
  float staminaPoint = 0;
  float manaPoint = 0;
  float recoveryStaminaPoint = 0;
  // No element fills these.
  std::int32_t index = 0;
  std::string name;
  float minCriticalPower = 0;
  float maxCriticalPower = 0;
  float decreaseStaminaPoint = 0;
  float attributeChance = 0;
  float attributeDamage = 0;
  float resistFire = 0;
  float resistIce = 0;
  float resistLightning = 0;
  float resistPoison = 0;
  void Columns(Cells& cells) override;
};

#pragma once
#include "engine/scene/assets.h"
#include "engine/widgets/tap_target.h"
#include "kit/field_game.h"
#include "kit/window_game.h"
#include "net/send_request.h"
#include "practice/player/hero_stats.h"
#include "practice/shared_tables.h"
#include "practice/shop/shop.h"
#include "practice/world/trade.h"
#include "protocol/hero/hero_look.h"
#include "protocol/hero/skills.h"
#include "protocol/items/equipment_upgrade.h"
#include "protocol/items/inventory.h"
#include "protocol/shop/shop_purchases.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "tables/rows/status_tables.h"
#include "ui/hub/open_windows.h"
#include "ui/hub/page.h"

namespace curve {

// Begins a program that plays heroes. Its output appears line by line, also in a file.
inline void Begin(int& count, char** words) {
  testing::InitGoogleTest(&count, words);
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  SetAssetFolders({ASSETS, "bundles"});
}

// Plays a hero's visits to the town, where he becomes stronger at the server's prices.
class Keeper : public FieldGame {
 protected:
  using enum WorldMap_CM_Protocol;
  static constexpr std::string_view no = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonOne",
                                    yes = "UI_TitlePopup_TwoButton/Frame/SpriteFrame/ButtonTwo";
  static constexpr int safeSteps = 5; // beyond this enchant level, a failure can destroy the piece

  practice::WorldClient& Me() { return *server.world.ClientOf(*player); }
  practice::Hero& Self() { return player->Leader(); }
  static bool IsInFightAlone() { // in a stage or trial
    return ActiveScene().starts_with("Stage_") || ActiveScene().starts_with("Trial_");
  }
  // Long frames save time. In stages the client decides the fights, and needs shorter ones.
  static void Pass(double seconds) {
    const double frame = IsInFightAlone() ? 0.05 : 0.1;
    Frame(static_cast<int>(std::ceil(seconds / frame)), frame);
  }
  // Taps the first of these objects that a finger can reach. Returns false if there is none.
  static bool Touch(std::initializer_list<std::string_view> paths) {
    const auto found = std::ranges::find_if(paths, [](auto path) { return TapTarget(path).problem.empty(); });
    if (found != paths.end()) Tap(*found);
    return found != paths.end();
  }
  template <class Request>
  static void Ask(Request request) {
    SendRequest(request);
    Pass(0.5);
  }

  void PlacePoints() {
    practice::Hero& hero = Self();
    Request_Hero_Stat_Set points(CM_HERO_STAT_SET);
    constexpr int stats = 4;
    const auto each = static_cast<std::uint16_t>(
        (practice::EarnedStatPoints(hero) - practice::PlacedStatPoints(hero)) / stats);
    points.alloc_stat_point = {each, each, each, each};
    Ask(points);
    const auto levelOf = [&hero](std::uint32_t id) {
      return id == 0 ? 99 : hero.skills.Find(id)->skillLevel;
    };
    for (auto left = hero.FreeSkillPoints(); left > 0; --left) {
      Request_Skill_LevelUp skill(CM_SKILL_LEVELUP);
      skill.skill_id = std::ranges::min(hero.skills.Chosen(), {}, levelOf);
      Ask(skill);
    }
  }

  static void WearTheBest() {
    Open(Page::Bag);
    Pass(2);
    Touch({"Btn_AutoEquip"});
    Pass(1);
    Touch({yes});
    CloseUIAll();
  }

  // Returns pieces that are no better than what he wears.
  std::vector<std::uint64_t> SparePieces() {
    const practice::Bag& bag = Self().bag;
    std::vector<std::uint64_t> spare;
    for (const auto& [id, piece] : bag.pieces) {
      const auto* row = practice::equipmentTable->GetData(piece.itemID);
      const ItemKind kind{row->item_type};
      const auto* worn = practice::equipmentTable->GetData(bag.WornOn(kind).itemID);
      const bool isForOthers = row->job != 0 && row->job != Self().heroClass;
      if (bag.IsSpare(piece) && !IsCostume(kind) && (isForOthers || (worn && row->grade <= worn->grade)))
        spare.push_back(id);
    }
    return spare;
  }

  // Feeds spare pieces to what he wears there, until it has that level.
  void Feed(ItemKind kind, int level) {
    constexpr std::size_t mostAtOnce = 5;
    while (Self().bag.WornOn(kind).level < level) {
      const auto spare = SparePieces();
      Request_Inven_Equip_LevelUp feed(CM_INVEN_EQUIP_LEVELUP);
      feed.itemDBIndex = Self().bag.WornOn(kind).uniqueID;
      for (const auto id : spare | std::views::take(mostAtOnce)) feed.resourceItems.push_back(id);
      Ask(feed);
      if (SparePieces() == spare) break; // no spare piece was used up, so the hero can't improve this one
    }
  }

  // Tries to give what he wears there that enchant level. If he may buy, he goes on until he succeeds or has
  // no gold left. Otherwise he tries once for each level, with the scrolls that he has.
  void Enchant(ItemKind kind, int steps, bool buysScrolls) {
    constexpr std::uint32_t scroll = 53001001, guard = 53001004;
    constexpr int mostTries = 40;
    const practice::Bag& bag = Self().bag;
    const int before = bag.WornOn(kind).enchant_level, tries = buysScrolls ? mostTries : steps - before;
    for (int i = 0; i < tries && bag.WornOn(kind).enchant_level < steps; ++i) {
      if (bag.Count(scroll) == 0 && (!buysScrolls || !Buy(enchantScrolls, 1))) return;
      Request_Inven_Equip_Enchant enchant(CM_INVEN_EQUIP_ENCHANT);
      enchant.info.item_DB_index = bag.WornOn(kind).uniqueID;
      enchant.info.resource_item_id[0] = scroll;
      if (steps > safeSteps) {
        Self().bag.AddToStack(guard, 1); // boxes and letters bring enough of them
        enchant.info.resource_item_id[3] = guard;
      }
      Ask(enchant);
    }
  }

  // Does what a defeat advises: gives all that he wears each safe enchant level.
  void Strengthen() {
    for (const auto& piece : Self().bag.Worn()) {
      if (const ItemKind kind{piece.equipType}; !IsCostume(kind)) Enchant(kind, safeSteps, true);
    }
  }

  // Spends all gold, and the crystals that an ordinary player has got, on whatever makes him stronger. Begins
  // with what brings most for its price.
  void SpendEverything() {
    constexpr std::uint64_t crystalsPerLevel = 30;
    constexpr int slots = 4, best = 10;
    practice::Purse& purse = Self().purse;
    purse.Spend(WealthType::Crystal, purse.Amount(WealthType::Crystal));
    purse.Add(WealthType::Crystal, crystalsPerLevel * static_cast<std::uint64_t>(Self().Level()));
    const auto forEachPiece = [this](auto act) {
      for (const auto& piece : Self().bag.Worn()) {
        if (!IsCostume(ItemKind{piece.equipType})) act(piece.uniqueID, ItemKind{piece.equipType});
      }
    };
    const auto addOption = [](std::uint64_t id, ItemKind) {
      Request_Inven_Equip_Option_Unlock option(CM_INVEN_EQUIP_OPTION_UNLOCK);
      option.info.item_DB_index = id;
      Ask(option);
    };
    const auto addRuby = [this](std::uint64_t id, ItemKind) { AddRuby(id); };
    forEachPiece(addRuby);
    for (int option = 0; option < slots / 2; ++option) forEachPiece(addOption);
    RaiseMounts();
    Strengthen();
    for (int ruby = 1; ruby < slots; ++ruby) forEachPiece(addRuby);
    for (int option = slots / 2; option < slots; ++option) forEachPiece(addOption);
    forEachPiece([this](std::uint64_t, ItemKind kind) { Enchant(kind, best, true); });
  }

  std::shared_ptr<practice::Player> player;

 private:
  static constexpr std::uint32_t enchantScrolls = 10001; // ware

  // Opens the next socket and puts a Ruby in, if he can pay both.
  void AddRuby(std::uint64_t id) {
    constexpr std::uint32_t ruby = 42001001, rubies = 1; // item and ware
    const auto* piece = Self().bag.FindPiece(id);
    const int sockets = piece->quality_grade;
    if (Self().bag.Count(ruby) == 0 && !Buy(rubies)) return;
    Request_Inven_Equip_Jewel_Unlock socket(CM_INVEN_EQUIP_JEWEL_UNLOCK);
    socket.info.item_DB_index = id;
    Ask(socket);
    if (piece->quality_grade == sockets) return;
    Request_Inven_Equip_Jewel_Mount gem(CM_INVEN_EQUIP_JEWEL_MOUNT);
    gem.info = {id, piece->quality_grade, ruby};
    Ask(gem);
  }

  // Summons the mounts that leather brings, and raises all to the last level of their last grade, or as long
  // as he can pay.
  void RaiseMounts() {
    constexpr std::uint32_t feed = 14003, spiritDust = 14005, leather = 14007; // wares
    constexpr std::int32_t leatherItem = 52001002;
    static const practice::Table<TableDataVehicleInfo> grades("Kestrix/BaseInfo_Vehicle");
    const TableDataVehicleInfo* below = nullptr;
    for (const TableDataVehicleInfo* row : grades->GetDatas()) {
      const auto mount = static_cast<std::uint64_t>(row->groupID);
      if (row->grade > 1) {
        Buy(spiritDust, static_cast<std::uint32_t>(below->upgradeItemCount));
        Request_Vehicle_Upgrade upgrade(CM_VEHICLE_UPGRADE);
        upgrade.vehicleIndex = mount;
        Ask(upgrade);
      } else if (row->unlockItemID == leatherItem && Self().Level() >= row->unlockLevel) {
        Buy(leather, static_cast<std::uint32_t>(row->unlockItemCount));
        Request_Vehicle_Summon summons(CM_VEHICLE_SUMMON);
        summons.vehicleIndex = static_cast<std::uint32_t>(row->id);
        Ask(summons);
      }
      for (int level = 1; level < row->levelLimite; ++level) {
        Buy(feed, row->grade == 1 ? 2 : 1);
        Request_Vehicle_LevelUp meal(CM_VEHICLE_LEVELUP);
        meal.vehicleIndex = mount;
        Ask(meal);
      }
      below = row;
    }
  }

  // Returns false if he can't pay. If the player chooses the number of a ware, `count` isn't 0.
  bool Buy(std::uint32_t ware, std::uint32_t count = 0) {
    const auto money = [this] {
      return Self().purse.Amount(WealthType::Gold) + Self().purse.Amount(WealthType::Crystal);
    };
    const auto before = money();
    Request_Shop_Buy purchase(CM_SHOP_BUY);
    purchase.m_nShopVersion = practice::ShopVersion(server.world);
    purchase.m_nShopID = ware;
    purchase.m_nShopType = ShopType::NORMAL;
    purchase.m_nPayType = 1;
    purchase.m_nBuyQty = count;
    Ask(purchase);
    return money() < before;
  }
};

} // namespace curve

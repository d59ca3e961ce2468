// What a player sees of another one: each change at once, and the same when they meet again.
#include "combat/heroes/enchant_glow.h"
#include "combat/heroes/player_parts.h"
#include "engine/animation/mesh_model.h"
#include "engine/drawing/visual.h"
#include "engine/widgets/label.h"
#include "engine/widgets/sprite.h"
#include "kit/field_game.h"
#include "kit/stand.h"
#include "net/send_request.h"
#include "practice/field/buffs.h"
#include "practice/field/damage.h"
#include "practice/field/gadgets.h"
#include "practice/field/hero_attacks.h"
#include "practice/guilds/guilds.h"
#include "practice/world/hero/hero_load.h"
#include "practice/world/hero/looks.h"
#include "protocol/field/moves.h"
#include "protocol/field/player_kill.h"
#include "protocol/field/player_kills.h"
#include "protocol/hero/hero.h"
#include "protocol/hero/hero_look.h"
#include "protocol/items/equipment_wearing.h"
#include "tables/rows/item_tables.h"
#include "tables/rows/kinds/item_kinds.h"
#include "world/gadgets/world_map_gaget_controller.h"
#include "world/skills/world_map_unit_data.h"
#include "world/windows/ui_world_map_nick_name.h"

namespace {

using enum WorldMap_CM_Protocol;

// The veteran sees Bori, whom another client plays.
class SeenHeroes : public FieldGame {
 public:
  using Changes = std::vector<std::pair<const char*, std::function<void()>>>;

  // The base class is called by name, so an override nearer to this class would be passed over. A
  // fatal failure in there ends just the called function; the macro makes it end this one too,
  // before a neighbour is sought in a town that isn't there.
  void SetUp() override {
    ASSERT_NO_FATAL_FAILURE(TownGame::SetUp());
    client = Neighbour("Bori");
    bori = Client("Bori").player;
  }

  practice::WorldClient& Bori() { return *server.world.ClientOf(*bori); }
  practice::Hero& Leader() { return bori->Leader(); }
  std::uint32_t Id() const { return bori->location.objectId; }
  // Moves him within the veteran's own place, so both must be in the same one beforehand. The five
  // frames give the veteran's client time to show the result.
  void Put(vector2 position) {
    server.world.Move(*Client().place, *bori, position, {0, 1});
    Frame(5);
  }
  // The member pointer settles the type of the request, so a caller names just the field. The
  // value has its own type and is converted on assignment, as "Dori" is.
  template <class Request>
  void Ask(WorldMap_CM_Protocol id, auto Request::* field, auto value) {
    Request request(id);
    request.*field = value;
    client->world.Send(request);
  }
  void ShowCostume(bool shown) {
    Request_Inven_Costume_Setting_Change request(CM_INVEN_COSTUME_SETTING_CHANGE);
    request.nSlotid = static_cast<std::uint8_t>(PartType::Armor);
    request.nShow = shown;
    client->world.Send(request);
  }
  // The whole hero is replaced, but his class is kept. The practice data is changed directly here,
  // not by a request, so ShowEquipment must come last, when the costume is on too.
  void GrowUp() {
    Leader() = practice::GrownHero(Leader().heroClass);
    for (auto& [id, piece] : Leader().bag.pieces) {
      const auto& row = practice::equipmentTable.Row(piece.itemID);
      if (ItemKind{row.item_type} == ItemKind::COSTUME_ARMOR) Leader().bag.Wear(piece, costumeSet);
    }
    ShowEquipment(server.world, Bori());
  }
  // Switches between two levels so that a second call is a change as well: 15 becomes 10, and any
  // other level becomes 15. A weapon must be worn.
  void Enchant() {
    practice::Bag& bag = Leader().bag;
    // WornOn tells which piece it is, and the bag is then searched by its id. The reference lets
    // the next line write into the bag itself.
    auto& level = bag.FindPiece(bag.WornOn(ItemKind::WEAPON).uniqueID)->enchant_level;
    level = level == 15 ? 10 : 15;
    ShowEquipment(server.world, Bori());
  }

  // Changes that are seen in towns and in fields.
  Changes EverydayChanges() {
    constexpr std::uint32_t nameTicket = 58001003;
    // The order counts, because each change builds on those before: the glow needs the grown
    // hero's weapon, a guild must exist before it is renamed or left, and a mount comes before the
    // way on foot. The lambdas run later, so titles.back() is read from the grown hero, who must
    // have a title.
    return {
        {"level", [&] { GiveExp(server.world, Bori(), practice::ExpOfLevel(29)); }},
        {"class", [&] { client->world.Send(Request_JobUpgrade(CM_HERO_JOB_UPGRADE)); }},
        {"equipment", [&] { GrowUp(); }},
        {"glow", [&] { Enchant(); }},
        {"costume hidden", [&] { ShowCostume(false); }},
        {"costume shown", [&] { ShowCostume(true); }},
        {"title", [&] { Ask(CM_TITLE_CHANGE, &Request_TitleChange::title_id, Leader().titles.back()); }},
        {"name",
         [&] {
           // The ticket goes into the bag first, so that the request for a new name finds it
           // there.
           Leader().bag.AddToStack(nameTicket, 1);
           Ask(CM_HERO_NICKNAME_CHANGE, &Request_Hero_Nickname_Change::wstrNewNickName, "Dori");
         }},
        {"guild", [&] { practice::FoundGuild(server.world, "Owls", bori); }},
        {"guild's name",
         [&] {
           // The player holds his guild weakly, hence the lock; the step "guild" has to come
           // before. The name is written straight into the data, so ShowGuild must follow.
           bori->guild.lock()->name = "Rooks";
           ShowGuild(server.world, *bori);
         }},
        {"no guild", [&] { LeaveGuild(server.world, *bori); }},
        {"new guild", [&] { practice::FoundGuild(server.world, "Larks", bori); }},
        {"mount", [&] { client->world.Send(Request_Vehicle_GetOn(CM_VEHICLE_GETON)); }},
        {"on foot", [&] { client->world.Send(Request_Vehicle_GetOff(CM_VEHICLE_GETOFF)); }},
    };
  }

  // Expects that each change is seen at once, and that the hero looks the same when the two meet again.
  void ExpectSeen(const Changes& changes, const std::function<void()>& meetAgain) {
    for (const auto& [what, change] : changes) {
      // Taken anew in each round, since the changes add up and are not undone.
      const std::string before = Seen();
      change();
      Wait(1);
      const std::string seen = Seen();
      // This also fails if Bori isn't shown at all, because both texts are empty then. EXPECT lets
      // the later changes be tried too.
      EXPECT_NE(seen, before) << what;
      meetAgain();
      EXPECT_EQ(Seen(), seen) << what;
    }
  }

  // Returns what the veteran's client shows of Bori, or "" if it doesn't show him.
  std::string Seen() const {
    if (WorldMapLobby::instance) {
      const auto hero = Town().GetPlayerInfo(Id());
      if (!hero) return {};
      return fmt::format("step {} speed {} {}", hero->GetJobStep(), hero->moveSpeed,
                         LookOf(*hero, hero->Object(), *hero->nickNameLabel));
    }
    const auto hero = Players().GetPlayerController(Id());
    if (!hero) return {};
    const UnitData& data = *hero->unitData;
    // Health is given in tenths with a 0 put behind: 1000 of 3000 gives 10000 / 3000 = 3, so
    // "30%". Smaller differences within a tenth don't count as a change.
    return fmt::format("step {} mode {} state {} health {}0% of {} speed {} {} dead {} demon {} {}",
                       data.jobStep, hero->pkMode, hero->pkState, data.hp * 10 / data.maxHp, data.maxHp,
                       data.moveSpeed, data.attackSpeed, hero->IsDie, hero->isDemonForm,
                       LookOf(*hero, hero->Object(), hero->nickCom->Object()));
  }

  std::unique_ptr<WirePlayer> client;
  std::shared_ptr<practice::Player> bori;

 private:
  static std::string LookOf(const CommonHero& hero, const SceneObject& figure, const SceneObject& plate) {
    // A hero on foot can still have a vehicleID, so it counts just while he rides.
    std::string look = fmt::format("level {} mount {}", hero.level, hero.IsRiding() ? hero.vehicleID : 0);
    for (const auto& label : plate.GetAllBelow<Label>()) look += " " + label->Text();
    for (const auto& sprite : plate.GetAllBelow<Sprite>()) look += " " + sprite->Name();
    for (const auto& part : figure.GetAllBelow<MeshModel>()) {
      for (const std::string& mesh : part->Meshes()) look += " " + mesh;
    }
    // Two enchant levels can share the same meshes, so the colours of the glow are added. The
    // figure must have the weapon's bone; without a glow on it nothing is added.
    for (const auto& glow : figure.Find(EnchantGlow::weaponBone)->GetAllBelow<Model>()) {
      const Color color = glow->material.colors["_MainColor"];
      look += fmt::format(" glow {} {} {}", color.r, color.g, color.b);
    }
    return look;
  }
};

TEST_F(SeenHeroes, ChangeInATownForThoseWhoAreThereAndThoseWhoComeLater) {
  ExpectSeen(EverydayChanges(), [] {
    SendRequest(Request_LobbyInfo(LOBBY_CM_LOBBYINFO)); // the list that a newcomer gets
    Frame(5);
  });
}

TEST_F(SeenHeroes, ChangeInAFieldForThoseWhoAreNearAndThoseWhoComeLater) {
  constexpr vector2 near{103, 100}, away{10, 10};
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  // The veteran has travelled alone, so Bori is brought after him, three steps away. The corner at
  // {10, 10} is about 127 from the veteran.
  Stand(server.world, Bori(), meadow, near);
  Frame(5);
  practice::Zone zone = Zone();
  Changes changes = EverydayChanges();
  changes.insert(
      changes.end(),
      {{"mode", [&] { Ask(FIELD_CM_HERO_PKMODE, &Request_Hero_PKMode::pkMode, PKM_PK); }},
       {"wound",
        [&] {
          const auto hero = zone.Find<practice::ZoneHero>(Id());
          // A third of the health shows as 30%, well apart from the full health before.
          hero->SetHp(hero->MaxHp() / 3);
          SendHealth(zone, *hero);
        }},
       {"demon form", [&] { GiveBuff(zone, Id(), {.id = practice::demonFormBuff, .seconds = 50}); }},
       {"level in demon form", [&] { GiveExp(server.world, Bori(), practice::ExpOfLevel(59)); }},
       {"own form", [&] { EndBuff(zone, Id(), practice::demonFormBuff); }},
       {"death", [&] { ApplyDamage(zone, Id(), {.damage = 1e9f, .ignoresDefence = true}); }},
       {"life", [&] { practice::Rise(zone, Id()); }}});
  ExpectSeen(changes, [&] {
    Put(away);
    // An empty text proves that the client has dropped him. Otherwise the second look could come
    // from the old figure and would prove nothing.
    EXPECT_EQ(Seen(), "");
    Put(near);
  });
  const std::string last = Seen();
  // This time the veteran leaves the region while Bori stays, so his client has to build the field
  // and Bori anew. && keeps the two journeys in order.
  ASSERT_TRUE(TravelTo(shore, {100, 100}) && TravelTo(meadow, {100, 100}));
  EXPECT_EQ(Seen(), last);
}

TEST_F(SeenHeroes, WorkBeforeTheEyesOfThoseWhoComeLater) {
  constexpr std::int32_t vein = 1002;
  constexpr vector2 near{103, 100}, away{10, 10};
  ASSERT_TRUE(TravelTo(meadow, {100, 100}));
  Stand(server.world, Bori(), meadow, near);
  practice::Zone zone = Zone();
  const std::uint32_t id = practice::PlaceGadget(zone, vein, near);
  Frame(5);
  Ask(FIELD_CM_USEOBJECT_READY, &Request_Use_Object_Ready::objectID, id);
  // The veteran goes away and comes back, so Bori isn't moved from the vein while he works.
  for (const vector2 place : {away, vector2{100, 100}}) {
    server.world.Move(*Client().place, *Client().player, place, {0, 1}, practice::MoveKind::Silent);
    Frame(5);
  }
  const auto hero = Players().GetPlayerController(Id());
  ASSERT_TRUE(hero);
  // The request was sent before they parted, so the new figure can know of the work just from what
  // is told at the meeting.
  EXPECT_EQ(hero->GetState(), E_PC_State::ACTIVATE_GADGET);
  EXPECT_TRUE(Owner().GetActivateGadget(id)->used);
}

} // namespace

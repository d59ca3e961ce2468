#include "practice/world/party/party.h"

#include "practice/chat_service.h"
#include "practice/field/hero_attacks.h"
#include "practice/world/bots/companions.h"
#include "practice/world/debug_commands.h"
#include "practice/world/friends/blocks.h"
#include "practice/world/trade.h"
#include "practice/world/travel/free_spot.h"
#include "practice/world/travel/travel.h"
#include "protocol/wire/protocol_ids.h"
#include "tables/known_ids.h"

namespace practice {

using enum WorldMap_CM_Protocol;
using enum WorldMap_SM_Protocol;

namespace {

constexpr double healthInterval = 0.5, searchInterval = 3; // seconds
constexpr std::uint64_t secondsToDecide = 60;
constexpr double secondsToReturn = 15; // after which a player without a client counts as gone
constexpr int secondsToDeliver = 600; // after which an answer to an absent inviter is dropped

struct Parties {
  std::vector<std::shared_ptr<Party>> all;
};

// A player's party. Parties end with the server, but `isMember` is saved. A client that is in no place when
// its party ends still shows it, and is notified when it enters one (SendParty).
struct Membership {
  static constexpr std::string_view savedAs = "party";
  void Layout(StateCodec& io) { io(isMember); }

  bool isMember = false; // true if the client shows a party
  std::weak_ptr<Party> party{};
};

// State of another member, as last sent to the client.
struct KnownMember {
  std::uint32_t region = 0, objectId = 0, level = 0;
  std::string name{};
  std::uint32_t hp = 0, maxHp = 0;
  bool operator==(const KnownMember&) const = default;
};

struct KnownMembers {
  std::map<std::uint64_t, KnownMember> byKey;
  double waited = 0;
};

struct Search {
  bool isOn = false;
  std::vector<std::uint32_t> classes{}; // classes that the host wants; other free places are open to all
  std::uint64_t session = 0; // sign-in that began the search: the client forgets it at the next one
  std::uint32_t hero = 0; // class of the player's hero: the client forgets the search with another one
  double waited = 0;
};

struct DismissedMembers {
  std::set<std::uint64_t> keys;
};

struct Invitation {
  std::weak_ptr<Player> from;
  std::uint32_t key = 0;
  bool isByName = false;
  std::uint64_t askedAt = 0;
  bool isAccepted = false; // true while the invited player, who has agreed, waits for the inviter to return
};

std::uint64_t NewKey() {
  static std::uint64_t last = 0;
  return ++last;
}

CSPACKET_PARTYMEMBERINFO MemberRecord(const WorldService& world, Player& member) {
  const auto place = world.PlaceOf(member);
  return {.partyMemberKey = member.key,
          .nickName = member.nickname,
          .charType = member.leader,
          .charLevel = static_cast<std::uint32_t>(member.Leader().Level()),
          .regionCode = place ? static_cast<std::uint32_t>(place->region) : 0,
          .objectID = member.location.objectId};
}

KnownMember StateOf(const WorldService& world, const std::shared_ptr<Player>& member) {
  const auto place = world.PlaceOf(*member);
  if (!place) return {};
  const ZoneHero hero(member);
  return {.region = static_cast<std::uint32_t>(place->region),
          .objectId = hero.objectId,
          .level = static_cast<std::uint32_t>(member->Leader().Level()),
          .name = member->nickname,
          .hp = hero.Hp(),
          .maxHp = hero.MaxHp()};
}

bool CanReceive(WorldService& world, const Player& player) {
  const WorldClient* client = world.ClientOf(player);
  return client && client->place && client->hasEntered;
}

// Call this after the client was notified that its party has ended, if it can receive that now.
void EndMembership(WorldService& world, Player& player) {
  player.Of<Membership>() = {.isMember = player.hasClient && !CanReceive(world, player)};
}

// Sends a message to all members who are in a place. `answer` creates it for each client.
void SendToMembers(WorldService& world, const Party& party, auto answer) {
  for (const auto& member : party.members) {
    if (WorldClient* client = world.ClientOf(*member); client && client->place)
      world.Send(*client, answer(*client));
  }
}

Receive_Party_Leave_Lobby Farewell(const WorldClient& client, ePARTYLEAVE_TYPE reason, std::uint64_t key,
                                   std::uint64_t newHost) {
  Receive_Party_Leave_Lobby farewell(client.Either(LOBBY_SM_PARTY_LEAVE, FIELD_SM_PARTY_LEAVE));
  farewell.reson = reason;
  farewell.partyMemberKey = key;
  farewell.newMasterKey = newHost;
  return farewell;
}

void SendChange(WorldService& world, WorldClient& client, Player& member, const KnownMember& before,
                const KnownMember& now) {
  const auto info = MemberRecord(world, member);
  if (now.region == 0) {
    Receive_Party_Member_CheckOUT gone(
        client.Either(LOBBY_SM_PARTY_MEMBER_CHECKOUT, FIELD_SM_PARTY_MEMBER_CHECKOUT));
    gone.partyMemberKey = info.partyMemberKey;
    return world.Send(client, gone);
  }
  if (before.region == 0) {
    Receive_Party_Member_CheckIN back(
        client.Either(LOBBY_SM_PARTY_MEMBER_CHECKIN, FIELD_SM_PARTY_MEMBER_CHECKIN));
    back.partyMemberKey = info.partyMemberKey;
    back.charType = info.charType;
    back.charLevel = info.charLevel;
    back.regionCode = info.regionCode;
    back.objectID = info.objectID;
    world.Send(client, back);
  } else if (std::tie(before.region, before.objectId, before.level, before.name) !=
             std::tie(now.region, now.objectId, now.level, now.name)) {
    Receive_PartyMemberInfo moved(SM_PARTY_MEMBERINFO);
    moved.info = info;
    world.Send(client, moved);
  }
  Receive_Party_Member_HP_Changed health(SM_PARTY_MEMBER_HP_CHANGED);
  health.partyUserKey = info.partyMemberKey;
  health.HP = now.hp;
  health.MaxHP = now.maxHp;
  world.Send(client, health);
}

// Notifies the client when other members have moved to another region, or when their health has changed.
void ShowMembers(WorldService& world, WorldClient& client, double seconds) {
  const auto party = PartyOf(*client.player);
  if (!party || !client.place) return;
  KnownMembers& known = client.Of<KnownMembers>();
  if ((known.waited += seconds) < healthInterval) return;
  known.waited = 0;
  for (const auto& member : party->members) {
    if (member == client.player) continue;
    const KnownMember now = StateOf(world, member);
    const KnownMember before = std::exchange(known.byKey[member->key], now);
    if (before != now) SendChange(world, client, *member, before, now);
  }
}

bool IsWanted(Player& searcher, const Search& search, const Player& candidate) {
  const auto party = PartyOf(searcher);
  const std::size_t freePlaces = Party::mostMembers - (party ? party->members.size() : 1);
  return search.classes.size() < freePlaces || std::ranges::count(search.classes, candidate.leader) > 0;
}

// Returns another player who searches, if there is one. Otherwise returns the free bot whose level is
// nearest. Those whom the searcher has dismissed from a party come last.
std::shared_ptr<Player> FindPartner(WorldService& world, Player& searcher, const Search& search) {
  std::shared_ptr<Player> found;
  const auto rank = [&searcher](const Player& person) {
    return std::tuple(searcher.Of<DismissedMembers>().keys.contains(person.key), !person.hasClient,
                      std::abs(person.Leader().Level() - searcher.Leader().Level()));
  };
  for (const auto& player : world.realm.PlayersOf(searcher.world)) {
    if (player.get() == &searcher || PartyOf(*player) || !IsWanted(searcher, search, *player) ||
        IsShutOut(world, searcher, *player))
      continue;
    const bool agrees = player->hasClient ? player->Of<Search>().isOn && CanReceive(world, *player)
                                          : !player->isAway && MoodOf(world) == Mood::Agrees;
    if (agrees && (!found || rank(*player) < rank(*found))) found = player;
  }
  return found;
}

std::uint64_t SessionOf(const WorldService& world, const WorldClient& client) {
  return world.realm.accounts.at(client.accountId)->token;
}

void LookForPartners(WorldService& world, WorldClient& client, double seconds) {
  Search& search = client.player->Of<Search>();
  const bool isKnown = search.session == SessionOf(world, client) && search.hero == client.player->leader;
  if (search.isOn && !isKnown) search = {};
  if (!search.isOn || !client.place || (search.waited += seconds) < searchInterval) return;
  search.waited = 0;
  if (const auto partner = FindPartner(world, *client.player, search))
    JoinParty(world, client.player, partner);
  const auto party = PartyOf(*client.player);
  if (party && party->members.size() == Party::mostMembers) search = {};
}

void BeginSearch(WorldService& world, WorldClient& client, const Request_Party_Match& request) {
  if (!Leads(*client.player)) return world.Refuse(client, request, Refusal::NotTheHost);
  Search& search =
      client.player->Of<Search>() = {.isOn = true,
                                     .classes = {request.classType1, request.classType2, request.classType3},
                                     .session = SessionOf(world, client),
                                     .hero = client.player->leader};
  std::erase(search.classes, 0u); // 0: any class, or no free place
}

void EndSearch(WorldService&, WorldClient& client, const Request_Party_Halt&) {
  client.player->Of<Search>() = {};
}

void Leave(WorldService& world, WorldClient& client, const Request_Party_Leave& request) {
  if (!PartyOf(*client.player)) return world.Refuse(client, request, Refusal::NoSuchParty);
  LeaveParty(world, client.player, ePARTYLEAVE_TYPE::LEAVE);
}

// Returns the other party member that the request names. Refuses the request and returns null if the party
// has no such member, or if `asHost` is true and the player isn't the host.
std::shared_ptr<Player> MemberOf(WorldService& world, WorldClient& client, const auto& request, bool asHost) {
  const auto party = PartyOf(*client.player);
  if (party && request.partyMemberKey != client.player->key) {
    const auto member = std::ranges::find(party->members, request.partyMemberKey,
                                          [](const auto& player) { return player->key; });
    const bool mayDecide = !asHost || Leads(*client.player);
    if (member != party->members.end() && mayDecide) return *member;
    if (!mayDecide) return world.Refuse(client, request, Refusal::NotTheHost), nullptr;
  }
  world.Refuse(client, request, Refusal::NoSuchMember);
  return nullptr;
}

void Dismiss(WorldService& world, WorldClient& client, const Request_Party_Deport& request) {
  const auto member = MemberOf(world, client, request, true);
  if (!member) return;
  client.player->Of<DismissedMembers>().keys.insert(member->key);
  LeaveParty(world, member, ePARTYLEAVE_TYPE::REJECT);
}

void MakeHost(WorldService& world, Party& party, const std::shared_ptr<Player>& member) {
  std::ranges::iter_swap(party.members.begin(), std::ranges::find(party.members, member));
  SendToMembers(world, party, [&](const WorldClient& hearer) {
    Receive_Party_Delegate update(hearer.Either(LOBBY_SM_PARTY_DELEGATE, FIELD_SM_PARTY_DELEGATE));
    update.partyMemberKey = member->key;
    return update;
  });
}

void HandOver(WorldService& world, WorldClient& client, const Request_Party_Delegate& request) {
  if (const auto member = MemberOf(world, client, request, true)) MakeHost(world, *PartyOf(*member), member);
}

// Returns the next leader: the online player with the highest level, or the strongest member if nobody is
// online.
std::shared_ptr<Player> NextHost(WorldService& world, const Party& party) {
  return *std::ranges::max_element(party.members, {}, [&world](const auto& member) {
    return std::pair(world.ClientOf(*member) != nullptr, member->Leader().Level());
  });
}

// Replaces a host who has been offline for a while. A bot hands over to a player after a few seconds, because
// a bot that leads invites nobody and stays where it is.
void ReplaceHost(WorldService& world, WorldClient& client, double) {
  constexpr double patience = 60, patienceWithBots = 5; // seconds
  const auto party = PartyOf(*client.player);
  if (!party) return;
  const Player& host = *party->members.front();
  if (world.ClientOf(host)) party->hostSeenAt = world.Uptime();
  if (world.Uptime() > party->hostSeenAt + (host.hasClient ? patience : patienceWithBots))
    MakeHost(world, *party, NextHost(world, *party));
}

void GoToMember(WorldService& world, WorldClient& client, Place& place,
                const Request_Party_Moveto_Member& request) {
  const auto member = MemberOf(world, client, request, false);
  if (!member) return;
  const auto there = world.PlaceOf(*member);
  if (!there) return world.Refuse(client, request, Refusal::MemberIsAway);
  const vector2 spot = FreeSpot(world, *client.player, there->region, member->location.position);
  if (there.get() == &place && place.Kind() == PlaceKind::Field) {
    if (!Trade(world, client, request, {.price = {ItemAmount(teleportTicket)}})) return;
    return Zone(world, place).Warp(client, spot);
  }
  GoByTicket(world, client, request, there->region, there->channel, spot);
}

void CallParty(WorldService& world, Player& caller) {
  const auto place = world.PlaceOf(caller);
  const auto party = PartyOf(caller);
  if (!place || !party) return;
  for (const auto& member : party->members) {
    if (member.get() == &caller) continue;
    if (!member->hasClient) BringTo(world, *place, member, caller.location.position);
    WorldClient* client = world.ClientOf(*member);
    if (!client || !client->place || world.chat.HasBlocked(*member, caller)) continue;
    Receive_PartyCalled call(SM_PARTY_HELP);
    call.info.partyUserKey = caller.key;
    world.Send(*client, call);
  }
}

void Call(WorldService& world, WorldClient& client, const Request_Party_Call& request) {
  if (!PartyOf(*client.player)) return world.Refuse(client, request, Refusal::NoSuchParty);
  CallParty(world, *client.player);
}

// Sends the reply to an invitation: 1 for yes, 0 for no, or the reason why it failed. Tries again each second
// while the inviter is loading a place or plays alone.
void AnswerInviter(WorldService& world, const std::shared_ptr<Player>& inviter,
                   const std::shared_ptr<Player>& invited, bool isByName, std::uint16_t reply,
                   int secondsLeft = secondsToDeliver) {
  if (!CanReceive(world, *inviter)) {
    if (!inviter->hasClient || secondsLeft == 0) return;
    return world.After(1, [&world, inviter, invited, isByName, reply, secondsLeft] {
      AnswerInviter(world, inviter, invited, isByName, reply, secondsLeft - 1);
    });
  }
  WorldClient* client = world.ClientOf(*inviter);
  // A client only knows the names of heroes in its own place.
  if (isByName || world.PlaceOf(*invited) != client->place) {
    Receive_Party_InviteReply_OutServer answer(
        client->Either(LOBBY_SM_PARTY_INVITEREPLY_OUTSERVER, FIELD_SM_PARTY_INVITEREPLY_OUTSERVER));
    answer.nickName = invited->nickname;
    answer.reply = reply;
    return world.Send(*client, answer);
  }
  Receive_Party_InviteReply_InServer answer(
      client->Either(LOBBY_SM_PARTY_INVITEREPLY_INSERVER, FIELD_SM_PARTY_INVITEREPLY_INSERVER));
  answer.destObjectID = invited->location.objectId;
  answer.reply = reply;
  world.Send(*client, answer);
}

void Decide(WorldService& world, const std::shared_ptr<Player>& invited, bool agrees) {
  const Invitation invitation = std::exchange(invited->Of<Invitation>(), {});
  const auto inviter = invitation.from.lock();
  if (!inviter) return;
  // If two players have invited each other, the first answer has brought them together already.
  const auto party = PartyOf(*invited);
  const bool joins = agrees && ((party && party == PartyOf(*inviter)) || JoinParty(world, inviter, invited));
  const auto reply = agrees && !joins ? static_cast<std::uint16_t>(Refusal::PartyFull) : joins ? 1 : 0;
  AnswerInviter(world, inviter, invited, invitation.isByName, reply);
}

void Ask(WorldService& world, const Player& inviter, WorldClient& invited, const Invitation& invitation) {
  if (invitation.isByName) {
    Receive_Party_Invite_OutServer question(
        invited.Either(LOBBY_SM_PARTY_INVITE_OUTSERVER, FIELD_SM_PARTY_INVITE_OUTSERVER));
    question.partyInviteKey = invitation.key;
    question.nickName = inviter.nickname;
    return world.Send(invited, question);
  }
  Receive_Party_Invite_InServer question(
      invited.Either(LOBBY_SM_PARTY_INVITE_INSERVER, FIELD_SM_PARTY_INVITE_INSERVER));
  question.masterObjectID = invitation.key;
  world.Send(invited, question);
}

// Returns the reason why the other player can't be invited now.
std::optional<Refusal> WhyNotInvite(WorldService& world, const std::shared_ptr<Player>& inviter,
                                    Player& invited) {
  if (const auto party = PartyOf(invited))
    return party == PartyOf(*inviter) ? Refusal::MemberAlready : Refusal::HasParty;
  // A player whom the server has just sent elsewhere can't answer any more.
  const bool isAway = invited.hasClient ? !CanReceive(world, invited) || invited.warp : invited.isAway;
  if (isAway || world.chat.HasBlocked(invited, *inviter)) return Refusal::PartnerIsAway;
  const Invitation& open = invited.Of<Invitation>();
  const bool isOpen = !open.from.expired() && world.SecondsSince1970() < open.askedAt + secondsToDecide;
  if (isOpen && open.from.lock() != inviter) return Refusal::IsInvited;
  return {};
}

void Invite(WorldService& world, WorldClient& client, const RequestPacket& request,
            const std::shared_ptr<Player>& invited, bool isByName) {
  const auto party = PartyOf(*client.player);
  if (!invited || invited == client.player) return world.Refuse(client, request, Refusal::NoSuchPartner);
  if (!Leads(*client.player)) return world.Refuse(client, request, Refusal::NotTheHost);
  if (party && party->members.size() == Party::mostMembers)
    return world.Refuse(client, request, Refusal::PartyFull);
  if (const auto reason = WhyNotInvite(world, client.player, *invited))
    return AnswerInviter(world, client.player, invited, isByName, static_cast<std::uint16_t>(*reason));
  Invitation& open = invited->Of<Invitation>();
  // The new question replaces one that another player asked more than a minute ago.
  if (open.from.lock() != client.player) Decide(world, invited, false);
  // If the invited player still sees an earlier question of the same player, his answer counts for that one.
  const std::uint32_t objectId = client.player->location.objectId;
  const bool isSeen = open.from.lock() == client.player && (open.isByName || open.key == objectId);
  if (!isSeen) open = {client.player, isByName ? static_cast<std::uint32_t>(NewKey()) : objectId, isByName};
  open.askedAt = world.SecondsSince1970();
  if (WorldClient* hearer = world.ClientOf(*invited)) return Ask(world, *client.player, *hearer, open);
  AskPerson(world, [&world, invited](bool agrees) { Decide(world, invited, agrees); });
}

void InviteNeighbour(WorldService& world, WorldClient& client, Place& place,
                     const Request_Party_Invite_InServer& request) {
  Invite(world, client, request, place.Find(request.destObjectId), false);
}

void InviteByName(WorldService& world, WorldClient& client, const Request_Party_Invite_OutServer& request) {
  Invite(world, client, request, world.realm.FindPlayer(client.player->world, request.nickName), true);
}

// Brings the invited player and the inviter together, or refuses the request. If one of them has no client,
// he may be loading a place, so the server checks again each second until the deadline.
void Accept(WorldService& world, const std::shared_ptr<Player>& invited, std::uint32_t key,
            WorldMap_CM_Protocol request, double deadline) {
  const Invitation& invitation = invited->Of<Invitation>();
  if (invitation.key != key) return; // the invited player has declined the invitation meanwhile
  const auto inviter = invitation.from.lock();
  const auto party = PartyOf(*invited);
  const bool isTogether = party && inviter && party == PartyOf(*inviter);
  WorldClient* client = world.ClientOf(*invited);
  const bool isGone = !client || (inviter && !isTogether && inviter->hasClient && !world.ClientOf(*inviter));
  if (isGone && world.Uptime() + 1 < deadline)
    return world.After(
        1, [&world, invited, key, request, deadline] { Accept(world, invited, key, request, deadline); });
  std::optional<Refusal> refusal;
  // The inviter may have been deleted or joined another party meanwhile. Only its leader can invite.
  if (!inviter || (!isTogether && !Leads(*inviter))) refusal = Refusal::NoSuchInvitation;
  if (isGone) refusal = Refusal::MemberIsAway;
  Decide(world, invited, !refusal);
  // The place has been taken, or the player has joined another party meanwhile.
  if (!refusal && PartyOf(*invited) != PartyOf(*inviter))
    refusal = party ? Refusal::HasParty : Refusal::PartyFull;
  if (refusal && client) world.Refuse(*client, RequestPacket(request), *refusal);
}

void Reply(WorldService& world, WorldClient& client, const RequestPacket& request, std::uint32_t key,
           std::uint16_t reply) {
  Invitation& invitation = client.player->Of<Invitation>();
  if (key == 0 || invitation.key != key) return world.Refuse(client, request, Refusal::NoSuchInvitation);
  if (reply != 1) return Decide(world, client.player, false);
  if (std::exchange(invitation.isAccepted, true)) return;
  // Restart the invitation's minute. Otherwise, another player could invite this one while he waits.
  invitation.askedAt = world.SecondsSince1970();
  Accept(world, client.player, key, request.protocol, world.Uptime() + secondsToReturn);
}

void ReplyToNeighbour(WorldService& world, WorldClient& client,
                      const Request_Party_InviteReply_InServer& request) {
  Reply(world, client, request, request.masterObjectID, request.reply);
}

void ReplyByKey(WorldService& world, WorldClient& client,
                const Request_Party_InviteReply_OutServer& request) {
  Reply(world, client, request, request.partyInviteKey, request.reply);
}

// Has a free bot invite the player to its party.
void SendInvitation(WorldService& world, WorldClient& client) {
  const auto isFree = [&](const auto& person) {
    return person->world == client.player->world && !PartyOf(*person);
  };
  const auto found = std::ranges::find_if(world.realm.bots, isFree);
  if (found == world.realm.bots.end() || PartyOf(*client.player)) return;
  const Player& inviter = **found;
  const bool isByName = world.PlaceOf(inviter) != client.place;
  const std::uint32_t key = isByName ? static_cast<std::uint32_t>(NewKey()) : inviter.location.objectId;
  Ask(world, inviter, client,
      client.player->Of<Invitation>() = {*found, key, isByName, world.SecondsSince1970()});
}

void CallFromCompanion(WorldService& world, WorldClient& client) {
  if (const auto companion = CompanionOf(client)) CallParty(world, *companion);
}

const WorldFeature parties([](WorldService& world) {
  const auto on = [&world](auto inTown, auto inField, auto handle) {
    world.On(inTown, handle);
    world.On(inField, handle);
  };
  on(LOBBY_CM_REQUEST_PARTY_MATCH, FIELD_CM_REQUEST_PARTY_MATCH, BeginSearch);
  on(LOBBY_CM_PARTY_HALT, FIELD_CM_PARTY_HALT, EndSearch);
  on(LOBBY_CM_PARTY_LEAVE, FIELD_CM_PARTY_LEAVE, Leave);
  on(LOBBY_CM_PARTY_DEPORT, FIELD_CM_PARTY_DEPORT, Dismiss);
  on(LOBBY_CM_PARTY_DELEGATE, FIELD_CM_PARTY_DELEGATE, HandOver);
  on(LOBBY_CM_PARTY_MOVETO_MEMBER, FIELD_CM_PARTY_MOVETO_MEMBER, GoToMember);
  on(LOBBY_CM_PARTY_INVITE_INSERVER, FIELD_CM_PARTY_INVITE_INSERVER, InviteNeighbour);
  on(LOBBY_CM_PARTY_INVITEREPLY_INSERVER, FIELD_CM_PARTY_INVITEREPLY_INSERVER, ReplyToNeighbour);
  on(LOBBY_CM_PARTY_INVITE_OUTSERVER, FIELD_CM_PARTY_INVITE_OUTSERVER, InviteByName);
  on(LOBBY_CM_PARTY_INVITEREPLY_OUTSERVER, FIELD_CM_PARTY_INVITEREPLY_OUTSERVER, ReplyByKey);
  world.On(CM_PARTY_HELP, Call);
  world.OnUpdate(ShowMembers);
  world.OnUpdate(ReplaceHost);
  world.OnUpdate(LookForPartners);
  world.OnDeletion([](WorldService& service, const std::shared_ptr<Player>& player) {
    LeaveParty(service, player, ePARTYLEAVE_TYPE::LEAVE);
  });
});
const DebugCommand invitationNews("party-invitation", SendInvitation);
const DebugCommand call("party-call", CallFromCompanion);

} // namespace

std::shared_ptr<Party> PartyOf(const Player& player) {
  return player.Of<Membership>().party.lock();
}

bool Leads(Player& player) {
  const auto party = PartyOf(player);
  return !party || party->members.front().get() == &player;
}

std::shared_ptr<Player> CompanionOf(const WorldClient& client) {
  const auto party = PartyOf(*client.player);
  if (!party) return nullptr;
  const auto found = std::ranges::find(party->members, false, &Player::hasClient);
  return found == party->members.end() ? nullptr : *found;
}

bool JoinParty(WorldService& world, const std::shared_ptr<Player>& host,
               const std::shared_ptr<Player>& newcomer) {
  auto party = PartyOf(*host);
  if (PartyOf(*newcomer) || host == newcomer || (party && party->members.size() == Party::mostMembers))
    return false;
  if (!party) {
    party = world.Of<Parties>().all.emplace_back(
        std::make_shared<Party>(Party{Player::keys.Next(), {host}, world.Uptime()}));
    host->Of<Membership>() = {true, party};
  }
  for (const auto& member : party->members) MakePartners(*member, *newcomer);
  party->members.push_back(newcomer);
  newcomer->Of<Membership>() = {true, party};
  newcomer->Of<Search>() = {}; // only the host searches from now on
  auto& wanted = host->Of<Search>().classes;
  if (const auto met = std::ranges::find(wanted, newcomer->leader); met != wanted.end()) wanted.erase(met);
  for (const auto& member : party->members) {
    WorldClient* client = world.ClientOf(*member);
    if (!client || !client->place) continue;
    if (party->members.size() == 2 || member == newcomer) {
      SendParty(world, *client);
      continue;
    }
    Receive_Party_MemberEnter enter(client->Either(LOBBY_SM_PARTYMEMBERENTER, FIELD_SM_PARTYMEMBERENTER));
    enter.memberInfo = MemberRecord(world, *newcomer);
    world.Send(*client, enter);
  }
  if (!newcomer->hasClient) SayHello(world, newcomer);
  return true;
}

void LeaveParty(WorldService& world, const std::shared_ptr<Player>& member, ePARTYLEAVE_TYPE reason) {
  const auto party = PartyOf(*member);
  if (!party) return;
  const bool wasHost = Leads(*member);
  const std::uint64_t key = member->key;
  EndMembership(world, *member);
  std::erase(party->members, member);
  const bool goesOn = party->members.size() > 1 && std::ranges::any_of(party->members, &Player::hasClient);
  if (wasHost && goesOn)
    std::ranges::iter_swap(party->members.begin(),
                           std::ranges::find(party->members, NextHost(world, *party)));
  const std::uint64_t newHost = wasHost && goesOn ? party->members.front()->key : 0;
  if (WorldClient* client = world.ClientOf(*member); client && client->place)
    world.Send(*client, Farewell(*client, reason, key, 0));
  SendToMembers(world, *party,
                [&](const WorldClient& client) { return Farewell(client, reason, key, newHost); });
  if (!member->hasClient) GoHome(world, member);
  LeavePartyMove(world, *party, member);
  if (goesOn) return;
  std::erase(world.Of<Parties>().all, party);
  for (const auto& other : party->members) {
    EndMembership(world, *other);
    if (!other->hasClient) GoHome(world, other);
  }
}

void DeclineInvitation(WorldService& world, const std::shared_ptr<Player>& invited) {
  if (!invited->Of<Invitation>().isAccepted) Decide(world, invited, false);
}

void SendParty(WorldService& world, WorldClient& client) {
  const auto party = PartyOf(*client.player);
  if (!party) {
    if (std::exchange(client.player->Of<Membership>().isMember, false))
      world.Send(client, Farewell(client, ePARTYLEAVE_TYPE::BROKEN_PARTY, client.player->key, 0));
    return;
  }
  Receive_PartyInfo info(client.Either(LOBBY_SM_PARTYINFO, FIELD_SM_PARTYINFO));
  info.partyInfo = {party->id, party->members.front()->key};
  KnownMembers& known = client.Of<KnownMembers>() = {};
  for (const auto& member : party->members) {
    const auto& record = info.lst_info.emplace_back(MemberRecord(world, *member));
    known.byKey[member->key] = {record.regionCode, record.objectID, record.charLevel, record.nickName};
  }
  world.Send(client, info);
}

} // namespace practice

/*
 * Answers web commands inside the program with default or sample results. Register ties a handler
 * to commands whose shape names a local answer, while Answer finds a shape by that name directly;
 * both end in AnswerTo. There the request is parsed, NewResult makes an empty record as JSON, and
 * an entry of samples, if there is one, writes example values into it. Samples for won stages read
 * the heroes of the account in UserInfo, so their content depends on that shared state.
 */
#include "player/records/packet_process.h"

#include <algorithm>
#include <map>

#include "net/net_util.h"
#include "net/web/record_shapes.h"
#include "net/web/web_commands.h"
#include "net/web/web_record.h"
#include "player/account/account_record.h"
#include "player/account/user_info.h"
#include "player/records/mail_records.h"
#include "player/records/player_json.h"
#include "player/records/quest_records.h"
#include "player/records/shop_sale_records.h"
#include "player/stats/character_status.h"

using nlohmann::json;

namespace {

using Fill = void (*)(const json& request, json& record);

template <class T>
json Fresh() {
  T record;
  return JsonFields::Write(record);
}

// Creates an empty result. Results that windows read have classes of their own.
json NewResult(const std::string& name) {
  static const std::map<std::string, json (*)(), std::less<>> classes = {
      {"RES_INIT", Fresh<RES_INIT>},
      {"RES_REGIST_NICK", Fresh<RES_REGIST_NICK>},
      {"RES_POST_BOX_INFO", Fresh<RES_POST_BOX_INFO>},
      {"RES_POST_REWARD_ITEM", Fresh<RES_POST_REWARD_ITEM>},
      {"RES_DELETE_POST", Fresh<RES_DELETE_POST>},
      {"RES_QUEST_INFO", Fresh<RES_QUEST_INFO>},
      {"RES_QUEST_ACCEPT", Fresh<RES_QUEST_ACCEPT>},
      {"RES_QUEST_PROGRESS", Fresh<RES_QUEST_PROGRESS>},
      {"RES_QUEST_REWARD", Fresh<RES_QUEST_REWARD>},
      {"RES_QUEST_GRADE_RESET", Fresh<RES_QUEST_GRADE_RESET>},
      {"RES_QUEST_SCROLL_USE", Fresh<RES_QUEST_SCROLL_USE>},
      {"RES_QUEST_SCROLL_CANCEL", Fresh<RES_QUEST_SCROLL_CANCEL>},
      {"RES_SHOP_SALE_LIST", Fresh<RES_SHOP_SALE_LIST>},
  };
  if (const auto found = classes.find(name); found != classes.end()) return found->second();
  ShapedResult result(name);
  return JsonFields::Write(result);
}

// Ids become JSON strings and values become numbers: {"30030002", 10} turns into {"ID":
// "30030002", "value": 10}.
json Values(std::initializer_list<std::pair<const char*, int>> values) {
  json list = json::array();
  for (const auto& [id, value] : values) list.push_back({{"ID", id}, {"value", value}});
  return list;
}

void ListStrength(const json&, json& record) {
  record["MaterialList"] =
      Values({{"30030001", 0}, {"30030002", 10}, {"30030003", 20}, {"30030004", 30}, {"30030005", 40}});
  record["SoldierList"] =
      Values({{"20201093", 1}, {"20202096", 1}, {"20203097", 1}, {"10201011", 1}, {"20201091", 1}});
  record["GeneralList"] = Values({{"10203010", 1}, {"20202094", 10}});
}

void Start(const json& stage, json& record) {
  record["Infos"] = "";
  record["Start"] = true;
  record["StageID"] = stage;
}

// Fills the result of a won stage with sample values. The first hero gains two levels, the second gains one.
// Then the list repeats all heroes, with their positions as values.
void Clear(json& record, json (*gain)(std::int32_t id, int value)) {
  record.update({{"ClearGrade", 3}, {"ClearTime", 98}, {"Exp", 300}, {"Gold", 150}, {"NextExp", 1000}});
  std::vector<std::shared_ptr<CharacterStatus>>& heroes = UserInfo::instance().Account().Character;
  json& gains = record["LevelUpChar"] = json::array();
  // With heroes 7, 8 and 9 this adds 7 with value 2 and 8 with value 1; the next loop then adds 7,
  // 8 and 9 with 1, 2 and 3. The limit covers accounts with one hero or none.
  for (std::size_t i = 0; i < std::min<std::size_t>(heroes.size(), 2); ++i)
    gains.push_back(gain(heroes[i]->ID, 2 - static_cast<int>(i)));
  for (int place = 0; const auto& hero : heroes) gains.push_back(gain(hero->ID, ++place));
  record["LevelUpInfos"] = JsonFields::Write(heroes);
}

void ClearStory(const json&, json& record) {
  // Entries here have a numeric ID, "Value" and "Value2", while TempResult writes the ID as text
  // and uses "value"; that is why Clear takes the builder as a parameter.
  Clear(record, [](std::int32_t id, int value) { return json{{"ID", id}, {"Value", value}, {"Value2", 0}}; });
  WebRecord stage("StageInfo");
  stage["ID"] = 201;
  record["CurrentStage"] = JsonFields::Write(stage);
}

// Keyed by the shape's local answer, not by the result's class. The request is const, so a key
// read here must be present in the written command with the same spelling: StoryStageStart uses
// "Stage", TempStart "stage".
const std::map<std::string_view, Fill> samples = {
    {"GuildStrengthCommand", [](const json& request, json& record) { record["GSCmd"] = request["GSCmd"]; }},
    {"GuildStrengthInfo", ListStrength},
    {"RequestGuildInfo", [](const json&, json& record) { SetMemberPosition(record); }},
    {"StageStartTime", [](const json&, json& record) { record["Start"] = true; }},
    {"StoryStageStart", [](const json& request, json& record) { Start(request["Stage"], record); }},
    {"TempStart", [](const json& request, json& record) { Start(request["stage"], record); }},
    {"TeamChange", [](const json&, json& record) { record["Team"] = json::array(); }},
    {"StoryStageResult", ClearStory},
    {"TempResult",
     [](const json&, json& record) {
       Clear(record,
             [](std::int32_t id, int value) { return json{{"ID", std::to_string(id)}, {"value", value}}; });
     }},
};

CmdResult AnswerTo(const CommandShape& shape, const std::string& request) {
  auto command = NetUtil::ToObject<ShapedCommand>(request, ShapedCommand(shape.name));
  const std::string_view name = shape.localAnswer;
  // CheatSendGuildNotice is the one answer that doesn't use the command's own result name.
  json record = NewResult(name == "CheatSendGuildNotice" ? "RES_CHEAT_ADD_ITEM" : command.ResultName());
  // Without a sample the result goes out with its defaults.
  if (const auto sample = samples.find(name); sample != samples.end())
    sample->second(JsonFields::Write(command), record);
  return {Ref_CmdResult::SUCCESS, record.dump(), {}};
}

} // namespace

void PacketProcess::Register(WebCommands& commands) {
  for (const CommandShape& shape : CommandShapes()) {
    // An empty localAnswer begins with its terminating zero, so the first test skips it. The
    // handler keeps a reference to the shape, so the shapes must outlive the registered handlers.
    if (*shape.localAnswer && shape.command != WebCmd::UNKNOWN)
      commands.Register(shape.command, [&shape](const std::string& json) { return AnswerTo(shape, json); });
  }
}

CmdResult PacketProcess::Answer(std::string_view name, const std::string& request) {
  const auto shapes = CommandShapes();
  const auto found = std::ranges::find(shapes, name, &CommandShape::localAnswer);
  // The empty name is refused separately, since the search could match a shape that has no local
  // answer.
  if (name.empty() || found == shapes.end()) throw std::invalid_argument("no answer " + std::string(name));
  return AnswerTo(*found, request);
}
